/*
 * Plays against a server in a process of its own, over loopback, to see what a server inside the
 * test's process can't show: that it knows its configuration without a client's help, and that
 * what it has answered outlasts a sudden kill. The messengers look up the port at each message, so
 * the same players can go on with the next process. In the kill test a message stays pending until
 * its answer arrives and is sent again unchanged after a restart, while counters of the answered
 * requests are compared with what the server tells.
 */
#include <gtest/gtest.h>

#include <atomic>
#include <cstdlib>
#include <random>
#include <thread>

#include "Game.h"
#include "Messenger.h"
#include "ServerProcess.h"
#include "localserver/month/DailyLife.h"
#include "model/CharGameSession.h"
#include "model/ClientAction.h"
#include "server/client/CharacterReplies.h"
#include "server/client/NetClient.h"
#include "server/records/CharacterRecords.h"
#include "simulation/GameSessionSimulation.h"
#include "tables/TableFolder.h"

namespace sorvane {

namespace {

// To whatever listens there when it speaks.
Messenger MessengerTo(const int& port) {
    constexpr int patience = 60'000;  // milliseconds
    return {ReadDeployment(kContent, {}).KeyStrings, [&port](const std::string& frame) -> std::optional<std::string> {
                std::string received;
                const auto status = NewSocketClient()->Send("127.0.0.1", port, frame + APIString::EndSign, patience, received);
                return status == NetClientStatus::Complete ? std::optional(received) : std::nullopt;
            }};
}

}  // namespace

// The configuration says how many years there are, and no client sets it in this process.
TEST(ServerOfItsOwn, KnowsTheLastYearOfALife) {
    const Folder folder;
    const ServerProcess server(folder.Path);
    Messenger player = MessengerTo(server.Port);
    player.Take(player.Ask(711, "LASTDAYS#system#model#device"));
    player.Take(player.Ask(701, "system#model#device"));
    const auto characters = FromJson<std::vector<dbPlayerCharacter>>(player.Ask(1203).Fields.at(0)).value();
    const dbPlayerCharacter& character = *std::ranges::find(characters, "梁二拳", &dbPlayerCharacter::PCR_CharacterName);
    const GameData tables = LoadGameData(kContent / "tables");
    // Picks what the player does next from the saved character, with a fixed seed so that each run
    // plays the same evening.
    DailyLife life(tables, 1);
    CharDataRaw saved = GameSessionSimulation::GetCharDataRaw(character.PCR_CharacterData);
    const int evening = saved.DayElapsed;
    // Plays until the day changes. The count of completed actions goes up with each answered one,
    // as the server has to see each session follow the one before.
    for (int actions = character.PCR_ActionCount; saved.DayElapsed == evening; ++actions) {
        const CharGameSession session{.AwaitSyncActions = {life.Next(saved)}, .ActionCompleted = actions};
        const auto answer = player.Ask(1201, ToText(character.PCR_ID) + "#" + ToJson(session) + "#10000");
        ASSERT_EQ(answer.Error(), 800);
        const auto days = FromJson<Reply_CharacterBreedData>(answer.Fields.at(1)).value();
        const auto actionsToPlay = FromJson<std::vector<std::string>>(days.clientActionsJson).value();
        for (const std::string& text : actionsToPlay)
            EXPECT_NE(ClientAction::ParseDataString(text).value().Type, ClientActionType::ContentBlocker);
        // The next action is chosen from the character that the server returned, not from a state
        // worked out here.
        saved = GameSessionSimulation::GetCharDataRaw(days.PCR_CharacterData);
    }
}

// SORVANE_KILLS sets the number of kills.
TEST(KilledServer, LosesNoAnsweredRequest) {
    const char* wanted = std::getenv("SORVANE_KILLS");
    const int kills = wanted ? std::atoi(wanted) : 12;
    const Folder folder;
    int port = 0;
    Messenger player = MessengerTo(port);
    // The copy shares the reference to the port, so both follow each restart. Its time is moved
    // far away to keep its messages distinct from the player's.
    Messenger friendly = player;
    friendly.time += 1'000'000;

    constexpr int roomInTheBag = 90;
    int character = 0, actions = 0, purchases = 0, start = 0, links = 0;
    std::string pending;  // sent and not yet answered
    // Chooses by the counters, which move with answers alone. From zero the order is an action,
    // 1001, two actions, a purchase, then 1003. Once the bag has its 90 purchases, actions take
    // their place.
    auto nextMessage = [&] {
        if ((actions + purchases) % 4 == 3 && purchases < roomInTheBag) return player.Say(1103, "201#1");
        // Invitations and their end change two players at once.
        if ((actions + purchases + links) % 4 == 1) return player.Say(links % 2 == 0 ? 1001 : 1003, ToText(friendly.id));
        return player.Say(
            1201, ToText(character) + "#" + ToJson(CharGameSession{.AwaitSyncActions = {{}}, .ActionCompleted = actions}) + "#10000");
    };
    std::mt19937 chance(std::random_device{}());
    // One round more than there are kills: the last one lets the server live, so that the pending
    // message is answered and the sums can be compared.
    for (int round = 0; round <= kills; ++round) {
        ServerProcess server(folder.Path);
        ASSERT_NE(port = server.Port, 0);
        if (round == 0) {
            player.Join();
            friendly.Join();
            character = FromJson<dbPlayerCharacter>(player.Ask(1200, "1001#54#[]#20103#").Fields.at(1))->PCR_ID;
            player.Ask(1900, "R09PRE1PUk5JTkc=");  // money for the purchases
            ASSERT_EQ(player.Ask(902, "[1,2,3,4,5]").Error(), 800);
        }
        // A link has two ends or none.
        const auto own = player.Ask(1000).Fields.at(0), others = friendly.Ask(1000).Fields.at(0);
        // Checked at each start, as the kill may have struck in the middle of a 1001 or 1003.
        // Finding the link with one of the two players alone would mean that half of a change was
        // kept.
        EXPECT_EQ(own.find(ToText(friendly.id)) == std::string::npos, others.find(ToText(player.id)) == std::string::npos);
        const bool isLast = round == kills;
        // Every fourth time already while the server takes its first message, else in the midst of work.
        std::atomic<bool> isAtWork = round % 4 == 1;
        // Waits for the first answer, unless the flag is already set, then up to 20 milliseconds
        // more. The delay is drawn before the thread starts, so the generator isn't used by two
        // threads.
        std::thread killer([&, delay = std::chrono::microseconds(chance() % 20'000)] {
            if (isLast) return;
            isAtWork.wait(false);
            std::this_thread::sleep_for(delay);
            server.Kill();
        });
        while (true) {
            // After a kill the old text is still here and goes out again. Whether the server had
            // stored it before it died is unknown, and either way it must count once.
            if (pending.empty()) pending = nextMessage();
            const auto answer = player.Send(pending);
            if (!answer) break;
            isAtWork = true;
            isAtWork.notify_one();
            auto isA = [&](const char* code) { return pending.find(code) != std::string::npos; };
            EXPECT_EQ(answer->Error(), 800);
            if (isA("$1001$") || isA("$1003$")) {
                ++links;
            } else if (isA("$1103$")) {
                ++purchases;
                // The first answer sets the base: if it says 8, start is 7 and the second purchase
                // must say 9. A purchase that was lost or done twice would shift the number.
                if (start == 0) start = std::stoi(answer->Fields.at(1)) - 1;
                EXPECT_EQ(answer->Fields.at(1), ToText(start + purchases));
            } else {
                ++actions;
            }
            pending.clear();
            if (isLast) break;
        }
        // If no answer came in this round, the killer still waits for the flag, and join would
        // never return.
        isAtWork = true;
        isAtWork.notify_one();
        killer.join();
        if (!isLast) continue;
        EXPECT_EQ(FromJson<std::vector<dbPlayerCharacter>>(player.Ask(1203).Fields.at(0))->at(0).PCR_ActionCount, actions);
        // Guards against a run that passes because hardly anything was done: 12 kills need at
        // least 6 answered actions and purchases.
        EXPECT_GE(actions + purchases, kills / 2);
    }
}

}  // namespace sorvane
