#include <gtest/gtest.h>

#include "Game.h"
#include "Messenger.h"
#include "model/CharGameSession.h"
#include "server/records/CharacterRecords.h"
#include "server/records/ShopRecords.h"

// What the server does with a single message, without a network.

namespace sorvane {

class ServerMessages : public testing::Test {
protected:
    std::string Handle(const std::string& frame) {
        std::string reply = server->Handle(frame);
        reply.pop_back();
        return reply;
    }
    Messenger NewMessenger() {
        return {ReadDeployment(kContent / "deployment/development.json").KeyStrings,
                [this](const std::string& frame) { return Handle(frame); }};
    }
    void Restart() {
        server.reset();
        server.emplace(kContent, folder.Path, clock);
    }
    int FilesWith(const std::string& text) {
        int count = 0;
        for (const auto& file : std::filesystem::directory_iterator(folder.Path)) count += ReadFile(file)->find(text) != std::string::npos;
        return count;
    }

    Folder folder;
    std::string log;
    LogCapture capture{[this](LogLevel, std::string_view line) { log += line; }};
    ManualClock clock{DateTime::FromCivil(2026, 1, 5, 0, 0, 0, DateTimeKind::Utc)};
    std::optional<localserver::Server> server{std::in_place, kContent, folder.Path, clock};
};

TEST_F(ServerMessages, OnlyThePlayerIsServed) {
    Messenger player = NewMessenger();
    player.Join();
    const struct {
        const char* name;
        int func, error;
        std::function<void(Messenger&)> change;
    } cases[] = {
        {"the player", 1203, 800, [](Messenger&) {}},
        {"an unknown player", 1203, 808, [](Messenger& m) { m.id = 5; }},
        {"nobody", 1203, 808, [](Messenger& m) { m.id = 0; }},
        {"a wrong password", 1203, 810, [](Messenger& m) { m.password += "x"; }},
        {"a wrong password at log-in", 701, 810, [](Messenger& m) { m.password = "0"; }},
        {"a wrong session", 1203, 811, [](Messenger& m) { m.session = "nologin"; }},
        {"an old application", 1203, 805, [](Messenger& m) { m.version = "0.9"; }},
        {"a request that there is not", 999, 803, [](Messenger&) {}},
        {"a social id that was never bound", 702, 1102, [](Messenger&) {}},
        {"a transfer code that was never given", 711, 1105, [](Messenger&) {}},
    };
    for (const auto& c : cases) {
        Messenger other = player;
        other.time += 1000;
        c.change(other);
        EXPECT_EQ(other.Ask(c.func, "1##system").Error(), c.error) << c.name;
    }
    for (const char* bytes : {"", "junk", "M ", "\x03\x03"}) EXPECT_FALSE(Handle(bytes).empty());
}

TEST_F(ServerMessages, ARepeatedMessageActsOnce) {
    Messenger player = NewMessenger();
    const std::string registration = player.Say(700, "54-6F-6D#system#model#device#2");
    const auto first = player.Send(registration), second = player.Send(registration);
    EXPECT_EQ(first->Fields, second->Fields);
    player.Take(*first);
    player.Take(player.Ask(701, "system#model#device"));

    const std::string purchase = player.Say(1103, "201#2");
    const auto bought = player.Send(purchase);
    ASSERT_EQ(bought->Error(), 800);
    EXPECT_EQ(player.Send(purchase)->Fields, bought->Fields);
    Restart();
    EXPECT_EQ(player.Send(purchase)->Fields, bought->Fields);
    EXPECT_EQ(player.Ask(1103, "201#2").Fields[1], ToText(std::stoi(bought->Fields[1]) + 2));

    // An upload is known by the actions it holds, also when the player sends it anew.
    const auto character = FromJson<dbPlayerCharacter>(player.Ask(1200, "1001#54#[]#20103#").Fields[1]).value();
    const std::string upload = ToText(character.PCR_ID) + "#" + ToJson(CharGameSession{.AwaitSyncActions = {{}, {}}});
    EXPECT_EQ(player.Ask(1201, upload).Fields, player.Ask(1201, upload).Fields);
    EXPECT_EQ(FromJson<std::vector<dbPlayerCharacter>>(player.Ask(1203).Fields[0])->at(0).PCR_ActionCount, 2);
    const std::string stale = ToText(character.PCR_ID) + "#" + ToJson(CharGameSession{.AwaitSyncActions = {{}}, .ActionCompleted = 1});
    EXPECT_EQ(player.Ask(1201, stale).Error(), 1914);
}

TEST_F(ServerMessages, SecretsAreNeitherStoredNorLogged) {
    Messenger player = NewMessenger();
    player.Join();
    player.Ask(708, "my-own-password");
    player.Ask(9999);
    for (const std::string& secret : {player.password, player.session, std::string("my-own-password")}) {
        EXPECT_EQ(FilesWith(secret), 0);
        EXPECT_EQ(log.find(secret), std::string::npos);
    }
    // Other devices lose the account, this one goes on.
    Messenger other = player;
    player.password = player.Ask(715, "").Fields[0];
    EXPECT_EQ(player.Ask(1203).Error(), 800);
    EXPECT_EQ(other.Ask(1203).Error(), 810);
}

TEST_F(ServerMessages, ADamagedFileCostsItsPlayerAlone) {
    Messenger first = NewMessenger(), second = NewMessenger();
    first.Join();
    second.time += 1000;  // or it would be the same message
    second.Join();
    const std::filesystem::path file = folder.Path / (ToText(first.id) + ".player");
    WriteFile(file, ReadFile(file)->substr(0, 1000));
    WriteFile(folder.Path / "100009.player.1-1.new", "left behind by a stop");
    Restart();
    EXPECT_EQ(first.Ask(1203).Error(), 808);
    EXPECT_EQ(second.Ask(1203).Error(), 800);
    EXPECT_TRUE(std::filesystem::exists(file.string() + ".damaged"));
    EXPECT_FALSE(std::filesystem::exists(folder.Path / "100009.player.1-1.new"));
}

TEST_F(ServerMessages, AFailureChangesNothing) {
    Messenger player = NewMessenger();
    player.Join();
    const std::string before = player.Ask(1705).Fields[0];
    EXPECT_EQ(player.Ask(1103, "201#1000").Error(), 1309);
    EXPECT_EQ(player.Ask(1103, "501#2").Error(), 1309);
    EXPECT_EQ(player.Ask(1103, "462#20").Error(), 1305);  // too dear
    EXPECT_EQ(player.Ask(1601, "100001#1").Error(), 1301);
    EXPECT_EQ(player.Ask(1101, "201#1").Error(), 1310);
    EXPECT_EQ(player.Ask(1209, "1001x").Error(), 823);
    EXPECT_EQ(player.Ask(1705).Fields[0], before);
}

TEST_F(ServerMessages, GiftsComeOnceADay) {
    Messenger player = NewMessenger();
    player.Join();
    auto gold = [&] { return FromJson<dbPlayerInfo>(player.Ask(701, "system#model#device").Fields[2])->PLY_FreeGold; };
    auto logIn = [&] {
        const auto answer = player.Ask(701, "system#model#device");
        player.Take(answer);
        return FromJson<dbPlayerInfo>(answer.Fields[2])->PLY_FreeGold;
    };
    const int first = logIn();
    EXPECT_EQ(gold(), first);
    clock.Advance(7 * 86400);  // the first of seven days again after a week of log-ins; here the second one
    logIn();
    const auto items = FromJson<std::vector<dbPlayerItem>>(player.Ask(1705).Fields[0]).value();
    const auto tea = std::ranges::find(items, 202, &dbPlayerItem::ITM_ItemID);
    EXPECT_EQ(tea->ITM_ItemAmount, 3 + 2);
}

}  // namespace sorvane
