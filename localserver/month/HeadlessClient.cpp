/*
 * Runs the game's NetworkManager without a display and makes its listener calls usable one after
 * the other. StepUntil drives the manager until a flag is set, sleeping between steps. The
 * manager's connections are made here as well, so a given number of exchanges can be made to fail;
 * a failure sets hasLost_, and StepUntil then moves the clock forward to shorten the wait for the
 * next attempt. LogIn fetches what a player needs and calls UpdateTables on the way, which keeps
 * the table texts and asks only for what has changed.
 */
#include "localserver/month/HeadlessClient.h"

#include <algorithm>
#include <chrono>
#include <thread>

#include "foundation/Crypto.h"
#include "foundation/StringExtension.h"
#include "model/GameData.h"
#include "model/GameDataManager.h"
#include "model/VersionData.h"
#include "server/client/AccountReplies.h"
#include "server/client/CharacterReplies.h"
#include "server/client/CollectionReplies.h"
#include "server/client/ConfigReplies.h"
#include "server/client/FriendReplies.h"
#include "server/client/MailReplies.h"
#include "server/client/TableReplies.h"
#include "tables/CSVEntry.h"
#include "tables/TableFolder.h"
#include "tables/TableParts.h"

namespace sorvane {

class HeadlessClient::LossyClient : public NetClient {
public:
    // Making a new connection clears the flag, which ends the skipping of time in StepUntil.
    explicit LossyClient(HeadlessClient& owner) : owner_(owner), client_(NewSocketClient()) { owner_.hasLost_ = false; }

    NetClientStatus Send(const std::string& address, int port, std::string_view frame, int timeout, std::string& received) override {
        // Once the losses are used up, everything passes straight through.
        if (owner_.losses_ <= 0) return client_->Send(address, port, frame, timeout, received);
        --owner_.losses_;
        const Loss loss = owner_.loss_;
        constexpr int shortly = 20;  // milliseconds
        // A lost request is cut to its first half, 50 bytes of 100, so the server never gets the
        // whole frame and a short wait is enough. In the other case the full frame is sent with
        // the normal timeout, so the server can act on it although its answer is dropped.
        if (loss == Loss::Request) frame = frame.substr(0, frame.size() / 2);
        client_->Send(address, port, frame, loss == Loss::Request ? shortly : timeout, received);
        // Nothing of an answer may reach the caller, which sees the same error for both kinds of
        // loss.
        received.clear();
        owner_.hasLost_ = true;
        return NetClientStatus::ReceiveError;
    }
    void Reset() override { client_->Reset(); }

private:
    HeadlessClient& owner_;
    std::unique_ptr<NetClient> client_;
};

HeadlessClient::HeadlessClient(const std::filesystem::path& contentFolder, const std::filesystem::path& dataFolder, int port,
                               const Clock& calendar)
    : contentFolder_(contentFolder),
      clock_(calendar),
      deployment_(ReadDeployment(contentFolder, {})),
      paths_({.PersistentDataFolder = dataFolder}) {
    settings_.Set("ServerHost", "127.0.0.1");
    settings_.Set("ServerPort", port);
    // Made after the host and port are set. The factory keeps this pointer, so the object must
    // stay where it is for as long as the manager makes connections.
    manager_ = std::make_unique<NetworkManager>(
        NetworkManager::Environment{clock_, random_, settings_, deployment_, paths_, {"1.0", "headless", "none", "none"}, [this] {
                                        return std::make_unique<LossyClient>(*this);
                                    }});
    manager_->SetLanguage(LanguageE::EN);  // as the months are told
}

void HeadlessClient::StepUntil(const bool& isDone) {
    constexpr double step = 0.5;  // seconds of the pause before the next attempt
    // Most answers come at once; whoever waits longer looks less often.
    for (std::chrono::microseconds pause(50);; pause = std::min(2 * pause, std::chrono::microseconds(2000))) {
        // The flag is a reference and is read again after each step, because a step may set it.
        // The pauses run 50, 100, 200 and so on to 1600 microseconds, then stay at 2000. There is
        // no limit on the number of rounds.
        manager_->Step();
        if (isDone) return;
        std::this_thread::sleep_for(pause);
        // Only the clock given to the manager jumps ahead, half a second per round, so its pause
        // passes in little real time.
        if (hasLost_) clock_.Skip(step);
    }
}

void HeadlessClient::Start() {
    Ask([&](auto listener) { manager_->GetConfigServerAction(listener); });
    Ask([&](auto listener) { manager_->GetConfig(listener); });
}

void HeadlessClient::Register(const std::string& name) {
    Ask([&](auto listener) { manager_->RegisterActionMono(listener, name, manager_->GetLanguage()); });
}

void HeadlessClient::LogIn() {
    NetworkManager& m = *manager_;
    Ask([&](auto listener) { m.LoginAction(listener); });
    Ask([&](auto listener) { m.SyncClockAction(listener); });
    Ask([&](auto listener) { m.GetOtherData_Daily(listener); });
    // The tables are brought up to date before characters, talents and items are asked for.
    UpdateTables();
    Ask([&](auto listener) { m.GetUnlockedCharacters(listener); });
    Ask([&](auto listener) { m.GetCharacterList(listener); });
    Ask([&](auto listener) { m.GetUnlockedTalents(listener); });
    Ask([&](auto listener) { m.GetFriendshipInfoList(listener); });
    Ask([&](auto listener) { m.GetFieldGuideRewardList(listener, true, true, true, true); });
    Ask([&](auto listener) { m.GetUnreadMailCountTag(listener); });
    Ask([&](auto listener) { m.GetPlayerItemList(listener); });
}

void HeadlessClient::UpdateTables() {
    ServerData& data = Data();
    std::vector<CSVEntry> held;
    // The hash of each text kept lets the server tell which parts are out of date.
    for (const auto& [kind, text] : parts_) held.push_back({kind, 1, data.configGame.DataVersion, StringExtension::UTF8Encode(Md5(text))});
    OrderedMap<DATAPART_CSV, std::vector<int>> updates;
    Ask([&](auto listener) {
        manager_->GetCSVRaw_Login(
            [&, listener](const CSVLogin_ReplyObj& reply) {
                // Copied before the reply is passed on, so the list is complete when the wait
                // ends.
                updates = reply.UpdateList;
                listener(reply);
            },
            data.configGame.DataVersion, held);
    });
    // On the first run the tables are built even if the server has nothing new.
    if (tables_ && updates.empty()) return;
    // Parts that are still valid are read from the texts kept; the others are fetched below.
    for (const auto& [kind, text] : parts_)
        if (!updates.contains(kind)) ReadTablePart(kind, text, 1, data.VersionData->Version)(*data.VersionData);
    for (const auto& [kind, parts] : updates) {
        Ask([&](auto listener) { manager_->GetCSVRaw_General(listener, kind, 1, ""); });
        // Keeps the text of part 1, the one asked for, to be hashed at the next login.
        if (const CSVData_Base* table = GetBaseData(*data.VersionData, kind)) parts_[kind] = table->Raws.at(1);
    }
    // Built apart and put in place only at the end, so tables_ never holds a half-filled set.
    auto tables = std::make_shared<GameData>(GameData::Build(*data.VersionData));
    LoadOwnTables(contentFolder_ / "tables", {}, manager_->GetLanguage()).LoadLocalDatabase(*tables, false);
    // Items come from the server's data and not from the table texts, so they are copied into a
    // table of their own.
    auto items = std::make_shared<GameTable<ItemData>>();
    for (const auto& [id, item] : data.ItemDatas) items->Set(id, std::make_shared<const ItemData>(item));
    tables->ItemDict = items;
    tables_ = std::move(tables);
}

}  // namespace sorvane
