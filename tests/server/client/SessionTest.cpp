/*
 * Checks what the client keeps after the server has answered: the stored identity, the ports it
 * asks, its clock, the cached game data and the joined tables. A typical test sets answers on the
 * peer of a TestClient, calls an operation of its NetworkManager and steps the client until the
 * listener has run. It then reads serverData, or builds a second NetworkManager over the same
 * paths to see what reached the disk. Tests about addresses replace the socket client with
 * DirectClient, so that they see where each request goes.
 */
#include <gtest/gtest.h>

#include "Operations.h"
#include "TestClient.h"
#include "foundation/Base64.h"
#include "foundation/DataPathCenter.h"
#include "foundation/Files.h"
#include "model/APIRequestFunc.h"
#include "model/VersionData.h"

// What replies do to the identity, the ports, the clock and the cache.

namespace sorvane {

using F = APIRequestFunc;

namespace {

// Hands each request to a function of the test's, without a network.
struct DirectClient : NetClient {
    using Peer = std::function<NetClientStatus(const std::string& address, int port, std::string_view frame, std::string& received)>;

    explicit DirectClient(Peer peer) : peer_(std::move(peer)) {}
    // The peer fills received and its return value becomes the outcome of the send. The unnamed
    // number is ignored.
    NetClientStatus Send(const std::string& address, int port, std::string_view frame, int, std::string& received) override {
        return peer_(address, port, frame, received);
    }
    // There is no connection to drop.
    void Reset() override {}

private:
    Peer peer_;
};

}  // namespace

// ---- identity ----

TEST(Identity, SurvivesARestart) {
    TestClient client;
    const std::filesystem::path file = DataPathCenter::GetPath_PlayerFile(client.paths);
    client.manager.setUserData(42, "p#w", "林", true);
    const std::string first = ReadFile(file).value();
    client.manager.setUserData(42, "p#w", "林", true);
    EXPECT_EQ(ReadFile(file), first);  // nothing new to store
    // Changing the name and changing it back forces two more writes. The identity is then the same
    // as at first, yet the bytes of the file must differ, so equal files cannot be used as a sign
    // of equal identities.
    client.manager.setUserData(42, "p#w", "Tom", true);
    client.manager.setUserData(42, "p#w", "林", true);
    EXPECT_NE(ReadFile(file), first);
    // The password must not stand in the file as plain text, and users other than the owner and
    // group may not read the file.
    EXPECT_EQ(first.find("p#w"), std::string::npos);
    EXPECT_EQ(std::filesystem::status(file).permissions() & std::filesystem::perms::others_read, std::filesystem::perms::none);
    // A directory named after the player's number stands beside the identity file.
    EXPECT_TRUE(std::filesystem::is_directory(file.parent_path() / "42"));
    // Both forms of the file have to give back the same identity, the first one and the one
    // written after the name went to Tom and back.
    for (const std::string& stored : {first, ReadFile(file).value()}) {
        WriteFile(file, stored);
        NetworkManager manager({client.clock, client.random, client.settings, client.deployment, client.paths, client.device});
        EXPECT_EQ(manager.user_id(), "42");
        EXPECT_EQ(manager.password(), "p#w");
        EXPECT_EQ(manager.user_name(), "林");
    }
    // The number -1 clears the identity. A later start must then read an empty id, not the text
    // "-1".
    client.manager.setUserData(-1, "", "", true);
    NetworkManager cleared({client.clock, client.random, client.settings, client.deployment, client.paths, client.device});
    EXPECT_EQ(cleared.user_id(), "");
    EXPECT_EQ(cleared.password(), "");
}

// A failed write must not cost the running client its identity: the id is known in memory, and the
// log tells of the failure without giving away the password.
TEST(Identity, IsKnownWhereNothingCanBeStored) {
    TestClient client;
    std::string log;
    LogCapture capture([&](LogLevel, std::string_view line) { log += line; });
    // Puts a directory where the file belongs. As it is not empty, it can be neither opened for
    // writing nor replaced by renaming a file onto it.
    std::filesystem::create_directories(DataPathCenter::GetPath_PlayerFile(client.paths) / "in the way");
    client.manager.setUserData(42, "secret", "Tom", true);
    EXPECT_EQ(client.manager.user_id(), "42");
    EXPECT_NE(log.find("cannot be written"), std::string::npos);
    EXPECT_EQ(log.find("secret"), std::string::npos);
}

// Whatever is wrong with the file, a new manager starts as if no identity had been stored, and
// takes over no part of the damaged one.
TEST(Identity, ADamagedFileLeavesTheStartValues) {
    TestClient client;
    LogCapture silence([](LogLevel, std::string_view) {});
    const std::filesystem::path file = DataPathCenter::GetPath_PlayerFile(client.paths);
    client.manager.setUserData(42, "pw", "Tom", true);
    const std::string whole = ReadFile(file).value();
    std::string changed = whole;
    // Flips the lowest bit of one character shortly after the field's name. The file keeps its
    // length and its outer shape, so the damage has to be noticed from the content.
    changed[changed.find("en_PLY_ID") + 20] ^= 1;
    // The four files are an empty one, one of another format, the first half of a good one, and
    // the good one with a single bit changed.
    for (const std::string& stored : {std::string(), std::string("junk"), whole.substr(0, whole.size() / 2), changed}) {
        WriteFile(file, stored);
        NetworkManager manager({client.clock, client.random, client.settings, client.deployment, client.paths, client.device});
        // Id, password and name are joined so that one comparison covers all three. Any trace of
        // 42, pw or Tom would show.
        EXPECT_EQ(manager.user_id() + manager.password() + manager.user_name(), "0User");
    }
}

// The answer to a log-in replaces the password and name held before. The request that follows it
// shows which identity is really sent.
TEST(Identity, ComesWithTheLogIn) {
    TestClient client;
    // Takes the sample payload for code 701 from the shared table of operations, which spares this
    // test a full log-in answer of its own.
    for (const Operation& operation : AllOperations())
        if (operation.Code == 701) client.peer.Answer(F::Login, operation.Payload);
    client.peer.Answer(F::GetCharacterList, "[]");
    client.manager.setUserData(42, "his old password", "his old name", false);
    ASSERT_TRUE(client.Ask([&](auto listener) { client.manager.LoginAction(listener); }));
    ASSERT_TRUE(client.Ask([&](auto listener) { client.manager.GetCharacterList(listener); }));
    // The peer records requests in the order they arrive, so the last one is the character list,
    // sent after the log-in was answered.
    const ServerRequest next = client.peer.Requests().back();
    EXPECT_EQ(next.PLY_ID, 42);
    EXPECT_EQ(next.PLY_Password, "pw");
    EXPECT_EQ(next.PLY_Session, "key");
    EXPECT_EQ(client.manager.user_name(), "Tom");
    EXPECT_EQ(client.manager.serverData.playerInfo.PLY_Name, "Tom");
}

// A log-in answer may lack the identity or name another player. In either case the stored id and
// password have to stay as they were.
TEST(Identity, IsNotReplacedByAnAnswerWithoutItOrWithAnother) {
    TestClient client;
    LogCapture silence([](LogLevel, std::string_view) {});
    client.manager.setUserData(42, "pw", "Tom", true);
    std::string payload = std::ranges::find(AllOperations(), 701, &Operation::Code)->Payload;
    // Cuts off the first part of the sample but keeps the separator, so that each text below can
    // take its place in front of the other parts.
    payload.erase(0, payload.find(APIString::D2));
    // The first answer has no identity, the second has an id without a password, and the third has
    // the right password under the id of someone else.
    for (const char* login : {"{}", R"({"PLY_ID":42})", R"({"PLY_ID":7,"PLY_Password":"pw"})"}) {
        client.peer.Answer(F::Login, login + payload);
        ASSERT_TRUE(client.Ask([&](auto listener) { client.manager.LoginAction(listener); }));
        // A new manager shows what is stored on disk, not what the first one holds in memory.
        NetworkManager restarted({client.clock, client.random, client.settings, client.deployment, client.paths, client.device});
        EXPECT_EQ(restarted.user_id() + restarted.password(), "42pw") << login;
    }
}

// A new account exists on the server once it has answered. Its id and password must therefore be
// stored even if the remainder of the answer is unreadable, or the player could not get back in.
TEST(Identity, IsKeptWhenTheRestOfARegistrationCannotBeRead) {
    TestClient client;
    LogCapture silence([](LogLevel, std::string_view) {});
    // The payload ends after its first part, so reading fails once the identity has been taken.
    // The name travels as hexadecimal text: 41 is the code of the letter A.
    client.peer.Answer(F::CreatePlayer, R"({"PLY_ID":42,"PLY_Name":"41","PLY_Password":"pw"})");
    APIError error{};
    ASSERT_TRUE(client.Ask([&](auto listener) {
        // Notes the error first and then passes the reply on, since Ask waits for its own listener
        // to be called.
        client.manager.RegisterActionMono([&, listener](const BaseReplyObj& reply) { error = reply.Error, listener(reply); }, "A",
                                          LanguageE::ZH);
    }));
    EXPECT_EQ(error, APIError::ServerReplyCantRead);
    NetworkManager restarted({client.clock, client.random, client.settings, client.deployment, client.paths, client.device});
    EXPECT_EQ(restarted.user_id(), "42");
    EXPECT_EQ(restarted.user_name(), "A");  // decoded exactly once
}

// The payload is the new password itself. It has to reach both the cached log-in data and the
// identity sent with later requests, otherwise the two would disagree.
TEST(Identity, TakesANewPasswordWhenOtherDevicesAreLoggedOut) {
    TestClient client;
    client.manager.serverData.SetloginInfo(dbLoginInfo{.PLY_ID = 42, .PLY_Name = "Tom", .PLY_Password = "old"});
    client.peer.Answer(F::LogoutOtherDevices, "new");
    ASSERT_TRUE(client.Ask([&](auto listener) { client.manager.LogoutOtherDevices(listener); }));
    EXPECT_EQ(client.manager.serverData.loginInfo.PLY_Password, "new");
    EXPECT_EQ(client.manager.password(), "new");
}

// ---- ports and clock ----

TEST(ServerConfiguration, DecidesWhereRequestsGo) {
    std::vector<std::string> asked;
    std::mutex mutex;
    // Filled in after the client has been built, because the frame belongs to the client. The
    // lambda below reads it when a request is sent, which must not happen earlier.
    const WireFrame* frame = nullptr;
    TestClient client([&] {
        return std::make_unique<DirectClient>([&](const std::string& address, int port, std::string_view sent, std::string& received) {
            // The last character is the end mark. ReadRequest takes the text without it, as it
            // does in ScriptedPeer, and the reply below loses its own mark for the same reason.
            const ServerRequest request = ReadRequest(*frame, sent.substr(0, sent.size() - 1)).value();
            std::lock_guard lock(mutex);
            asked.push_back(ToText(static_cast<int>(request.Func)) + " " + address + ":" + ToText(port));
            // Everything except the configuration request fails, so each other call goes through
            // all its attempts and leaves their ports in the list.
            if (request.Func != F::Get_Config_Server) return NetClientStatus::ConnectionError;
            // Offers two ranges of ports and the number 2. The expected list below starts at 5102,
            // which is 5100 plus 2.
            received = WriteReply(*frame, request.Func, 0, R"({"ServerRedirect":"game.test","PortString":"5100-5105;5200-5202"}#2)");
            received.pop_back();
            return NetClientStatus::Complete;
        });
    });
    frame = &client.frame;
    client.settings.Set("ServerPort", 5051);
    NetworkManager& manager = client.manager;
    ASSERT_TRUE(client.Ask([&](auto listener) { manager.GetConfigServerAction(listener); }));
    // Each of these fails for good after two attempts and two pauses.
    auto fail = [&](auto call) {
        bool isDone = false;
        call([&](const BaseReplyObj&) { isDone = true; });
        // Moves the clock past the pause that follows each failed attempt. Without this the next
        // attempt, or the final failure, would not come.
        for (int attempt = 0; attempt < 2 && client.AwaitFailure(); ++attempt) client.clock.Advance(7);
        return client.StepUntil([&] { return isDone; });
    };
    ASSERT_TRUE(fail([&](auto listener) { manager.GetCharacterList(listener); }));
    ASSERT_TRUE(fail([&](auto listener) { manager.GetCharacterList(listener); }));
    ASSERT_TRUE(fail([&](auto listener) { manager.GetInAppProductBuyStatus_X(listener, 1); }));
    // A wrong redirect can be put right.
    ASSERT_TRUE(client.Ask([&](auto listener) { manager.GetConfigServerAction(listener); }));
    // The first and last entries are the configuration requests. Both go to the configured
    // address, the last one even though a redirect is in force by then.
    for (const std::string& first : {asked.front(), asked.back()}) EXPECT_EQ(first, "600 127.0.0.1:5051");
    // Between them are three calls with two attempts each. Both attempts of a call use the same
    // port, and the next character list moves on from 5102 to 5103. Code 10004 is sent to the
    // second range.
    EXPECT_EQ(std::vector<std::string>(asked.begin() + 1, asked.end() - 1),
              (std::vector<std::string>{"1203 game.test:5102", "1203 game.test:5102", "1203 game.test:5103", "1203 game.test:5103",
                                        "10004 game.test:5200", "10004 game.test:5200"}));
}

// With every send failing, the listener still has to be called with an error, so that a start
// without a network does not wait forever.
TEST(ServerConfiguration, AnswersEvenWithoutAServer) {
    TestClient client([] { return std::make_unique<DirectClient>([](auto&&...) { return NetClientStatus::ConnectionError; }); });
    APIError error{};
    client.manager.GetConfigServerAction([&](const GetConfigServerReplyobj& reply) { error = reply.Error; });
    // A second call, with an empty listener, is made while the first may still be under way. It
    // must neither crash nor keep the first listener from being called.
    client.manager.GetConfigServerAction({});
    // Each check first moves the clock by half a second, which lets the pauses between attempts
    // run out, and then looks for the error.
    ASSERT_TRUE(client.StepUntil([&] { return client.clock.Advance(0.5), error != APIError{}; }));
    EXPECT_EQ(error, APIError::E_801);
}

// The server sends seconds counted from the start of 2021, so 90 becomes half past one minute
// after midnight on 1 January.
TEST(ServerClock, CountsFrom2021) {
    TestClient client;
    client.peer.Answer(F::SyncClock, "90");
    DateTime time;
    client.manager.SyncClockAction([&](const SyncClockReplyObj& reply) { time = reply.server_t; });
    // A time that differs from the default one is the sign that the listener has run.
    ASSERT_TRUE(client.StepUntil([&] { return time != DateTime(); }));
    EXPECT_EQ(time, DateTime::FromCivil(2021, 1, 1, 0, 1, 30));
    EXPECT_EQ(client.manager.GetServerTimeAction(), time);
}

// Time in the background is the span between a pause and the first return after it.
TEST(ServerClock, HearsOfTimeInTheBackground) {
    TestClient client;
    const DateTime start = DateTime::FromCivil(2026, 1, 5);
    client.manager.SetBackGroundTime(false, start);  // never paused
    client.manager.SetBackGroundTime(true, start);
    client.manager.SetBackGroundTime(false, start + TimeSpan::FromSeconds(90));
    // This return has no pause before it and must add nothing. Counted again from the start, the
    // total would be 500 or 590 instead of 90.
    client.manager.SetBackGroundTime(false, start + TimeSpan::FromSeconds(500));
    EXPECT_EQ(client.manager.serverData.ClientBackGroundCorrectionTime, 90);
}

// ---- the cache ----

TEST(Replies, ChangeTheCacheInTheirOrder) {
    // Grants 5 gold among other goods. Cases that also carry balances use it to tell the order of
    // the steps: gold ends at 95 if the balance of 90 is written first, and at 90 if it is written
    // last.
    const std::string reward = R"({"RW":"gld5|itm104~2","FI":{"1":{"R":"itm104~2","S":1000000}},"AT":true})";
    const std::string breed = R"({"PI":7,"AC":2,"SE":1,"EK":[{"ID":8}]})";
    // The balances after the cost are 90 and 8, and these must win over the 5 gold of the reward
    // that comes before them.
    const std::string adverts = R"({"playerAdsDaily":{"A":3},"ConsumeGold":5,"AfterCostGold":90,"AfterCostFreeGold":8})";
    const struct {
        const char* name;
        // Chooses both the answer set on the peer and the operation that is called.
        int code;
        std::string payload;
        // Tells whether the cache is as it should be after the reply.
        std::function<bool(ServerData&)> holds;
    } cases[] = {
        {"store: balances, then the goods", 1501, "5#" + reward + "#2#gld90",
         [](auto& data) {
             // The balance sets gold to 90, then the goods add 5, which makes 95. The 2 is the
             // number of times entry 5 has been bought.
             return data.playerInfo.PLY_Gold == 95 && data.PlayerItems.empty() && data.ShopDataPurchasedCount.at(5).SHC_Count == 2;
         }},
        {"an offer of the day", 1503, reward + "#90#8#1",
         [](auto& data) {
             // Here the goods come first: 100 plus 5 is overwritten by the balance of 90. The last
             // number marks offer 1 as bought.
             return data.playerInfo.PLY_Gold == 90 && data.playerInfo.PLY_FreeGold == 8 && data.ShopRandomItem_Player.isPurchased(1);
         }},
        {"items for gold", 1103, "104#5#8#75",
         [](auto& data) {
             // Free gold comes before gold in this answer, 8 and then 75. The answer for stamina
             // bought with gold has them the other way round.
             return data.PlayerItems.at(0).ITM_ItemAmount == 5 && data.playerInfo.PLY_FreeGold == 8 && data.playerInfo.PLY_Gold == 75;
         }},
        {"stamina for an item", 1101, "104#3#639000000000000000#5",
         [](auto& data) { return data.PlayerItems.at(0).ITM_ItemAmount == 3 && data.playerInfo.PLY_StaminaValueAddon == 5; }},
        {"stamina for gold", 1102, "80#8#639000000000000000#5",
         [](auto& data) { return data.playerInfo.PLY_Gold == 80 && data.playerInfo.PLY_FreeGold == 8; }},
        {"an upgrade with gold", 1209, "12#3#10#5#itm20012~4#95#50",
         [](auto& data) { return data.playerInfo.PLY_Gold == 95 && data.playerInfo.PLY_FreeGold == 50; }},
        {"an item for the character", 1700, "104#4#7#" + breed, [](auto& data) { return data.PlayerItems.at(0).ITM_ItemAmount == 4; }},
        {"a ticket for chips", 1704, R"(104#3#{"II":20012,"IA":6})",
         [](auto& data) { return data.PlayerItems.at(0).ITM_ItemAmount == 3 && data.PlayerItems.size() == 2; }},
        {"a gift to a friend", 1006, "43#2", [](auto& data) { return data.GetFriendshipInfo(43)->FSI_DailyRewardSendCount == 2; }},
        {"the guild", 2000, R"({"SEC_Coin":5}#[{"I":101}]#[{"PCR_CharacterID":7}]#[{"STE_ID":1}]#[{"STE_Point":9}]#[])",
         [](auto& data) {
             // Looks at the first, second, fourth and fifth parts, so a part read from the wrong
             // place would show.
             return data.Sect->SEC_Coin == 5 && data.SectDepartment.size() == 1 && data.SectEvent.size() == 1 &&
                    data.SectEventPlayer.at(0).STE_Point == 9;
         }},
        {"gacha: the goods, then balances", 1601, "gld90#" + reward, [](auto& data) { return data.playerInfo.PLY_Gold == 90; }},
        {"guild exchange: balances, then the goods", 2061, "gld90#" + reward + "#{}",
         [](auto& data) { return data.playerInfo.PLY_Gold == 95; }},
        {"an advert paid with gold", 1602, reward + "#" + adverts,
         [](auto& data) { return data.playerInfo.PLY_Gold == 90 && data.playerInfo.PLY_FreeGold == 8 && data.AdsPlayer.contains(3); }},
        {"an upgrade without gold leaves it", 1209, "12#3#10#0#itm20012~4#1#1",
         [](auto& data) { return data.playerInfo.PLY_Gold == 100 && data.PlayerItems.at(0).ITM_ItemAmount == 4; }},
        {"a lost battle: only 1 is a victory", 1218, "7#" + breed + "#true#43",
         [](auto& data) {
             // The text "true" is not 1, so the battle counts as lost. The middle part carries
             // action count 2 for character 7. Friend 43 lent a helper, which raises the daily
             // count of that friend and of the player by one each.
             return data.UnlockedNPC.at(0).PUN_Lose == 1 && data.PlayerCharacters.at(0).PCR_ActionCount == 2 &&
                    data.PlayerCharacters.at(0).Fail() && data.GetFriendshipInfo(43)->FSI_DailyBattleHelperCount == 1 &&
                    data.playerInfo.PLY_DailyBattleHelperCount == 1;
         }},
        {"the reward of an unknown character", 1215, "99#8#" + reward,
         [](auto& data) { return data.playerInfo.PLY_Gold == 105 && data.PlayerCharacters.at(0).PCR_Status == PCRStatusEnum::None; }},
        {"a purchase that went to the mailbox", 10004, "5#5#",
         [](auto& data) { return data.playerInfo.PLY_Gold == 100 && data.ShopDataPurchasedCount.at(5).SHC_Count == 1; }},
        {"a purchase still under way", 10004, "-1", [](auto& data) { return data.ShopDataPurchasedCount.empty(); }},
        {"a tutorial step that grants nothing", 716, "3#2#itm104~1", [](auto& data) { return data.PlayerItems.empty(); }},
        {"a name that is not encoded", 713, "Tom", [](auto& data) { return data.playerInfo.PLY_Name.empty(); }},
        {"an empty mailbox", 906, "", [](auto& data) { return data.playermails.empty(); }},
        {"a field guide without records", 1300, "[]#[]####",
         [](auto& data) { return data.UnlockedNPC.empty() && data.FieldGuideCollection.size() == ValuesOf<GuideTypeEnum>().size(); }},
        {"stamina from friends", 1005, "43#20#5#2026-01-05T08:30:00#3",
         [](auto& data) {
             // The parts read here are the friend, the 20 stamina redeemed today, the time at
             // which stamina is full and the addon of 3. The friend's own daily count goes from 0
             // to 1.
             return data.playerInfo.PLY_FullStaminaTime == DateTime::FromCivil(2026, 1, 5, 8, 30) &&
                    data.playerInfo.PLY_StaminaValueAddon == 3 && data.playerInfo.PLY_DailyFSIRedeemStamina == 20 &&
                    data.GetFriendshipInfo(43)->FSI_DailyRewardCount == 1;
         }},
        {"a friend accepted", 1002, "43#2",
         [](auto& data) { return data.GetFriendshipInfo(43)->FSI_STATUS == FriendshipInfoStatusEnum::Agree; }},
    };
    for (const auto& c : cases) {
        // Each case gets a fresh client, so balances and counts start from the values below and
        // not from what the case before left behind.
        TestClient client;
        ServerData& data = client.manager.serverData;
        // Gold starts at 100, the number that cases without a change of gold expect to find again.
        data.SetplayerInfo({.PLY_ID = 42, .PLY_Name = "Ann", .PLY_Gold = 100});
        data.SetCharacterList({{.PCR_ID = 7}});
        data.SetPlayerFriendshipInfos({{.FSI_FRDPLY_ID = 43}}, {{.PLY_ID = 43}});
        data.SetPlayerMails({{.PMA_PLYMAIL_ID = 9}});
        // Entry 5 of the store contains 10 gold. A purchase that went to the mailbox must
        // therefore leave 100 and not 110.
        data.SetShopData({{.SHP_ID = 5, .ATTACHMENT = {{NetworkItemEnum::Gold, 0, 10}}}}, {});
        client.peer.Answer(static_cast<F>(c.code), c.payload);
        const auto& all = AllOperations();
        // The result is used without a check against the end, so a code added to the cases must
        // also be in AllOperations().
        auto operation = std::find_if(all.begin(), all.end(), [&](const Operation& one) { return one.Code == c.code; });
        ResultEnum result{};
        operation->Call(client.manager, [&](const BaseReplyObj& reply) { result = reply.Result; });
        // None means that no reply has come yet. Success is checked separately below, so a failed
        // reply ends the wait too.
        ASSERT_TRUE(client.StepUntil([&] { return result != ResultEnum::None; }));
        EXPECT_EQ(result, ResultEnum::Success) << c.name;
        EXPECT_TRUE(c.holds(data)) << c.name;
    }
}

// A reply that becomes unreadable halfway is reported as an error, but what was written before the
// bad field is not rolled back. Other cases have their fault ahead of the first write, or must be
// checked as a whole, and those leave the cache alone.
TEST(Replies, WritesBeforeABadFieldStay) {
    LogCapture silence([](LogLevel, std::string_view) {});
    const struct {
        const char* name;
        F func;
        std::string payload;
        // Calls the operation directly, with arguments that suit the payload, such as character 7
        // or friends 43 and 44.
        std::function<void(NetworkManager&, Listener<BaseReplyObj>)> call;
        std::function<bool(const ServerData&)> holds;
    } cases[] = {
        {"balances of a continued run", F::CharacterBreedFail_Continue, "7#0#gld77",
         [](auto& m, auto l) { m.CharacterBreedFail_Continue(l, 7, 10000, false); },
         [](auto& data) { return data.playerInfo.PLY_Gold == 77; }},
        {"a completed entry of the field guide", F::RedeemFieldGuideReward, "1#broken",
         [](auto& m, auto l) { m.RedeemFieldGuideReward(l, 1); }, [](auto& data) { return data.PlayerFieldGuideCompletes.size() == 1; }},
        {"a log-in that lacks a field changes nothing", F::Login, R"({"PLY_ID":43}#[]#{"I":43}#{}#{}#)",
         [](auto& m, auto l) { m.LoginAction(l); }, [](auto& data) { return data.playerInfo.PLY_ID == 42; }},
        {"an unreadable balance grants nothing", F::BuyShopItem, R"(5#{"RW":"gld5"}#1#err0~1)",
         [](auto& m, auto l) { m.BuyShopItem(l, 5); }, [](auto& data) { return data.playerInfo.PLY_Gold == 100; }},
        {"two counts of one entry of the store", F::GetShopItemList, R"([{"SHP_ID":5}]#[{"SHP_ID":5},{"SHP_ID":5}]#[]#[])",
         [](auto& m, auto l) { m.GetShopItemList(l); }, [](auto& data) { return data.ShopDatas.empty(); }},
        {"a department that is not there grants nothing", F::RedeemSectDepartment_Daily, R"(101#"2026-01-05T08:00:00"#{"RW":"gld5"})",
         [](auto& m, auto l) { m.GenericNetworkConnection_RedeemSectDepartment(l); },
         [](auto& data) { return data.playerInfo.PLY_Gold == 100; }},
        {"gifts to friends before the missing count", F::SendFriendshipReward_All, "[43,44]#[2]",
         [](auto& m, auto l) {
             // Two friends but a single count: friend 43 takes the 2, and reading fails at the
             // missing count for 44.
             m.SendFriendshipReward_All(l, {43, 44});
         },
         [](auto& data) { return data.Friendships.at(0).friendshipInfo.FSI_DailyRewardSendCount == 2; }},
    };
    for (const auto& c : cases) {
        TestClient client;
        ServerData& data = client.manager.serverData;
        // Id 42 and gold 100 are what the cases that change nothing look for afterwards.
        data.SetplayerInfo(dbPlayerInfo{.PLY_ID = 42, .PLY_Gold = 100});
        data.SetPlayerFriendshipInfos({{.FSI_FRDPLY_ID = 43}}, {{.PLY_ID = 43}});
        client.peer.Answer(c.func, c.payload);
        APIError error{};
        c.call(client.manager, [&](const BaseReplyObj& reply) { error = reply.Error; });
        ASSERT_TRUE(client.StepUntil([&] { return error != APIError{}; }));
        EXPECT_EQ(error, APIError::ServerReplyCantRead) << c.name;
        EXPECT_TRUE(c.holds(data)) << c.name;
    }
}

// Malformed input of many kinds, from endless nesting to wrong keys, has to end in the same read
// error, with the cache as it was before.
TEST(Replies, TheNastiestOnesChangeNothing) {
    LogCapture silence([](LogLevel, std::string_view) {});
    // Thirty-two equal bytes in Base64. The cases use it as key, as start vector and as cipher
    // text, so that the length is acceptable where something else is meant to fail.
    const std::string key = ToBase64(std::string(32, 'k'));
    const struct {
        const char* name;
        int code;
        // Some values lie just past a limit: 2147483648 is one more than the largest signed 32-bit
        // number.
        std::string payload;
    } cases[] = {
        {"brackets without end", 1203, std::string(100'000, '[')},
        {"an object for a list", 1203, "{}"},
        {"a list of nulls and numbers", 1203, "[null,7]"},
        {"a number beyond 32 bits", 1203, R"([{"RI":2147483648}])"},
        {"a number beyond all bits", 1203, R"([{"RI":1e999}])"},
        {"half a surrogate", 1203, R"([{"CN":"\ud800"}])"},
        {"bytes that are no text", 1203, "[{\"CN\":\"\xff\xfe\"}"},
        {"a date that never was", 1203, R"([{"CDT":"2026-02-30T25:00:00"}])"},
        {"an item that is no text", 1500, R"([{"PRICE_OTHER":7}]#[]#[]#[])"},
        {"a month card nobody knows", 1602, R"({"RW":"mth99~1|gld5"}#{})"},
        {"an advert part cut short", 1104, R"(5#0##{"A":3}#1#5)"},
        {"a port range without an end", 600, R"({"ServerRedirect":"x","PortString":"5100"}#0)"},
        {"key of the wrong length", 1401, "7#1#13#a2V5#" + key + "#" + key},
        {"cipher text that is no row of blocks", 1401, "7#1#13#" + key + "#" + key + "#AAAA"},
        {"cipher text under another key", 1401, "7#1#13#" + key + "#" + key + "#" + key},
        {"a table that has no name", 1401, "7#1#Nothing#" + key + "#" + key + "#" + key},
        {"fewer parts than listed", 1411, R"(12#[{"r":102},{"r":102}]#["AAAA"])"},
        {"a template that is no JSON", 903, R"([{"Key":1,"Value":"{"}]#1)"},
        {"a clock that is none", 601, "now"},
    };
    // One client goes through all the cases, so a change that slips in with one of them would also
    // fail those after it.
    TestClient client;
    ServerData& data = client.manager.serverData;
    // The payloads for code 1401 begin with the same 7, so a different version is not what makes
    // them fail.
    data.SetconfigDataVersion({.DataVersion = 7});
    data.SetCharacterList({{.PCR_ID = 7}});
    data.playerInfo.PLY_Gold = 100;
    for (const auto& c : cases) {
        // Replaces the answer of the case before when both have the same code.
        client.peer.Answer(static_cast<F>(c.code), c.payload);
        const auto& all = AllOperations();
        auto operation = std::find_if(all.begin(), all.end(), [&](const Operation& one) { return one.Code == c.code; });
        APIError error{};
        operation->Call(client.manager, [&](const BaseReplyObj& reply) { error = reply.Error; });
        ASSERT_TRUE(client.StepUntil([&] { return error != APIError{}; }));
        EXPECT_EQ(error, APIError::ServerReplyCantRead) << c.name;
        // One character and 100 gold were set above. An emptied list, an added character or a
        // granted reward would show here.
        EXPECT_EQ(data.PlayerCharacters.size(), 1u) << c.name;
        EXPECT_EQ(data.playerInfo.PLY_Gold, 100) << c.name;
        // Store, mail texts and server configuration were never filled, so they must still be
        // empty. The half-readable redirect in particular must not be kept.
        EXPECT_TRUE(data.ShopDatas.empty() && data.mailtexts.empty() && !data.configServer) << c.name;
    }
}

// The configuration itself is accepted, but its ports are unusable. Later requests must end in an
// ordinary failure, not in a crash or a wait without end.
TEST(Replies, PortsOutOfRangeFailLikeAnyOther) {
    TestClient client;
    // The first range runs from below zero to beyond 65535, the highest port there is, and the
    // second ends before it begins. The start number is the smallest 32-bit integer, which has no
    // positive counterpart of the same width.
    client.peer.Answer(F::Get_Config_Server, R"({"ServerRedirect":"127.0.0.1","PortString":"-1-70000;1-0"}#-2147483648)");
    ASSERT_TRUE(client.Ask([&](auto listener) { client.manager.GetConfigServerAction(listener); }));
    // Code 1203 uses the first range and 10004 the second, so both are tried.
    for (int code : {1203, 10004}) {
        bool isDone = false;
        auto listener = [&](const BaseReplyObj& reply) { isDone = reply.Result == ResultEnum::Fail; };
        code == 1203 ? client.manager.GetCharacterList(listener) : client.manager.GetInAppProductBuyStatus_X(listener, 1);
        EXPECT_TRUE(client.StepUntil([&] { return client.clock.Advance(0.5), isDone; }));
    }
}

// Changes asked of the server are applied to the cache when it agrees, not when the request is
// sent.
TEST(Replies, AFailureChangesNothing) {
    TestClient client;  // whose peer refuses what it has no answer for
    client.manager.serverData.SetCharacterList({{.PCR_ID = 7, .PCR_CharacterSkill = "5~1"}});
    client.manager.serverData.SetPlayerMails({{.PMA_PLYMAIL_ID = 9}});
    // Ask waits for any reply, so a refusal counts as an answer here. The character must still be
    // there, or the lookup by position below would throw.
    ASSERT_TRUE(client.Ask([&](auto listener) { client.manager.DeleteCharacter(listener, 7); }));
    ASSERT_TRUE(client.Ask([&](auto listener) { client.manager.SetCharacterSkill(listener, 7, "6~1"); }));
    ASSERT_TRUE(client.Ask([&](auto listener) { client.manager.SetMailsRead(listener, {9}); }));
    EXPECT_EQ(client.manager.serverData.PlayerCharacters.at(0).PCR_CharacterSkill, "5~1");
    EXPECT_EQ(client.manager.serverData.playermails.at(0).PMA_MailStatus, MailStatus::None);
}

// The single item on offer is the error item, so there is nothing to ask the server for. The
// client is not stepped: the listener has to run before the call returns.
TEST(Replies, AnOfferThatCannotBeBoughtAnswersAtOnce) {
    TestClient client;
    APIError error{};
    client.manager.BuyShopRandomItem([&](const BuyShopRandomItemReplyObj& reply) { error = reply.Error; },
                                     {.ShopItemList = {{.Item = NetworkItemFactory::ErrorItem}}}, 0);
    EXPECT_EQ(error, APIError::ItemNotOpenToBuy);
}

// ---- game tables ----

TEST(TableParts, JoinTheirTable) {
    TestClient client;
    // The head of every part sent below starts with the same version, 7.
    client.manager.serverData.SetconfigDataVersion({.DataVersion = 7});
    auto ask = [&](const std::string& kind, int part, const std::string& text) {
        // Runs on the peer's thread. Name, number and text are captured as copies because the
        // parameters end with this call, while the client outlives it.
        client.peer.Expect([=, &client](ScriptedPeer::Connection& c) {
            // The request is read although its content does not matter. Closing a socket with
            // unread input can reset the connection and lose the reply.
            c.Read();
            const EncipheredPart sent(text);
            // The head gives version, part number, table, key and start vector. The cipher text is
            // passed separately.
            const std::string head = "7#" + ToText(part) + "#" + kind + "#" + sent.key + "#" + sent.iv;
            c.Write(WriteReply(client.frame, F::GetCSVRaw_General, 7, head, sent.cipher));
        });
        // The request names Talent each time, while the table named in the answer varies.
        return client.Ask([&](auto listener) { client.manager.GetCSVRaw_General(listener, DATAPART_CSV::Talent, part, ""); });
    };
    const std::string one = "101,101,1,2,one,2,,,1,1,800,,\n", two = "102,102,1,2,two,2,,,1,1,800,,\n";
    // The table may be given by number or by name: 13 and Talent both lead to the same one.
    ASSERT_TRUE(ask("13", 1, one));
    ASSERT_TRUE(ask("Talent", 2, two));
    // An answer for an unknown table still reaches the listener, but must not replace part 1 or
    // add a row.
    ASSERT_TRUE(ask("100", 1, one));  // no table
    const auto& talents = client.manager.serverData.VersionData->Talent;
    // One row from each of the two parts.
    EXPECT_EQ(talents.Datas->size(), 2u);
    // The raw parts are kept under their part number, as Base64 of the deciphered text.
    EXPECT_EQ(talents.Raws.at(1), ToBase64(one));
    EXPECT_EQ(talents.Raws.at(2), ToBase64(two));
}

}  // namespace sorvane
