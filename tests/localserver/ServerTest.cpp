/*
 * Tests the local server from its messages down to its file. The ServerMessages tests ask numbered
 * requests through messengers and compare error codes, 800 being success, and fields; an answer
 * changes a messenger's credentials only when the test hands it to Take, so an answer can be lost
 * on purpose. The tests of guilds, friends, stamina and adverts skip messages and call an
 * operation directly on the player of a SingleRequest. The Listener test opens real sockets, and
 * the Storage tests open the database file itself.
 */
#include <gtest/gtest.h>

#include <netinet/in.h>
#include <sqlite3.h>
#include <sys/resource.h>
#include <sys/socket.h>
#include <unistd.h>

#include <csignal>
#include <ctime>

#include "ServerMessages.h"
#include "SingleRequest.h"
#include "foundation/DateTimeExtension.h"
#include "foundation/Files.h"
#include "localserver/Rewards.h"
#include "model/BattleResult.h"
#include "model/CharGameSession.h"
#include "server/client/NetClient.h"
#include "server/records/CharacterRecords.h"
#include "server/records/FriendshipRecords.h"
#include "server/records/ShopRecords.h"
#include "tables/CSVEntry.h"

// What the server does with a single message, without a network.

namespace sorvane {

// The cases start from a copy of one joined player and change at most one thing, so the error can
// be put down to that thing. The first case changes nothing and shows that the copy itself is
// served.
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
        // One payload serves all the cases. It has the form of request 702, whose first two fields
        // are the kind of social account and its id, here empty.
        EXPECT_EQ(other.Ask(c.func, "1##system#model#device#0#[]").Error(), c.error) << c.name;
    }
    // Handle has already cut off the last character, so a reply to bytes that are no message must
    // hold something besides it.
    for (const char* bytes : {"", "junk", "M ", "\x03\x03"}) EXPECT_FALSE(Handle(bytes).empty());
}

// The player claims to have the English tables, by their checksums, and request 1400 names those
// that differ in his language. For language 2, which is English, nothing differs; for 0 and 1 at
// least WorkHard does.
TEST_F(ServerMessages, TablesComeInThePlayersLanguage) {
    Messenger player = NewMessenger();
    player.Join();
    const localserver::ServerContent content(kContent);
    OrderedMap<DATAPART_CSV, std::vector<CSVEntry>> english;
    for (const auto& [kind, part] : content.In(LanguageE::EN).TableParts) english[kind] = {{kind, 1, 1, part.CheckSum}};
    auto old = [&](int language) {
        player.language = language;
        return FromJson<OrderedMap<DATAPART_CSV, std::vector<int>>>(player.Ask(1400, "1#" + ToJson(english)).Fields.at(1)).value();
    };
    EXPECT_TRUE(old(2).empty());
    EXPECT_TRUE(old(0).contains(DATAPART_CSV::WorkHard));
    EXPECT_TRUE(old(1).contains(DATAPART_CSV::WorkHard));
    EXPECT_EQ(old(7).size(), old(0).size());  // a language that there is not

    player.language = 2;
    // The texts inside an answer follow the language too, not only the choice of tables.
    EXPECT_NE(player.Ask(1800).Fields.at(0).find("Strength Pills"), std::string::npos);
    player.language = 1;
    EXPECT_EQ(player.Ask(1800).Fields.at(0).find("Strength Pills"), std::string::npos);
}

// Sends the very same bytes again with Say and Send, where Ask would make a new message. The
// second answer must equal the first, and the effect must have come once.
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
    const std::string sync = player.Say(601);
    // The answer to 601 is a time, and it is worked out anew for a repeated message: six hours
    // later it is 21,600 seconds more. A remembered answer would set the player's clock back.
    const int then = std::stoi(player.Send(sync)->Fields[0]);
    Restart();
    clock.Advance(6 * 3600);  // the player is asked whether to try again, and takes his time
    EXPECT_EQ(std::stoi(player.Send(sync)->Fields[0]), then + 6 * 3600) << "a clock must not go back";
    // Ten other requests and a restart now lie between the purchase and its repeat, so its answer
    // has to be remembered on disk and for longer than the last message.
    for (int i = 0; i < 10; ++i) player.Ask(713, "54-6F-6D");
    EXPECT_EQ(player.Send(purchase)->Fields, bought->Fields);
    // This is a new message and buys two more. The count is just 2 above the first purchase,
    // whereas each repeat that had acted would have added another 2.
    EXPECT_EQ(player.Ask(1103, "201#2").Fields[1], ToText(std::stoi(bought->Fields[1]) + 2));

    // An upload is known by the actions it holds, also when the player sends it anew.
    const auto character = FromJson<dbPlayerCharacter>(player.Ask(1200, "1001#54#[]#20103#").Fields[1]).value();
    const std::string upload = ToText(character.PCR_ID) + "#" + ToJson(CharGameSession{.AwaitSyncActions = {{}, {}}}) + "#10000";
    // These are two messages with the same two actions inside. The character ends with an action
    // count of 2, not 4.
    EXPECT_EQ(player.Ask(1201, upload).Fields, player.Ask(1201, upload).Fields);
    EXPECT_EQ(FromJson<std::vector<dbPlayerCharacter>>(player.Ask(1203).Fields[0])->at(0).PCR_ActionCount, 2);
    const auto chosenBy = [&](int tables) {
        // The session goes on from the two actions counted above. The number before the dash is
        // the version of the tables the player played with.
        const CharGameSession session{.VersionID = ToText(tables) + "-1.0", .AwaitSyncActions = {{}}, .ActionCompleted = 2};
        return player.Ask(1201, ToText(character.PCR_ID) + "#" + ToJson(session) + "#10000").Error();
    };
    const int tables = FromJson<dbConfigGame>(player.Ask(500).Fields[0])->DataVersion;
    // The refused upload comes first: it adds no action, so the one after it can still start from
    // 2.
    EXPECT_EQ(chosenBy(tables - 1), 806);
    EXPECT_EQ(chosenBy(tables), 800);
    // Claims that one action is done, though the server has counted further by now, and holds an
    // action the server has not seen at that place. It is neither a repeat nor a continuation.
    const std::string stale =
        ToText(character.PCR_ID) + "#" + ToJson(CharGameSession{.AwaitSyncActions = {{}}, .ActionCompleted = 1}) + "#10000";
    EXPECT_EQ(player.Ask(1201, stale).Error(), 1914);
}

// Each has a password of its own, and the oldest one gives way.
TEST_F(ServerMessages, FiveDevicesShareAnAccount) {
    // The first device makes one, and the loop adds numbers 2 to 6. The check at the top of each
    // round comes before the new device, so in the last round five share the account and the first
    // still gets in. The sixth then pushes it out, and its log-in gives 810.
    Messenger first = NewMessenger();
    first.Join();
    first.Ask(704, "2#id9#[]");
    for (int devices = 2; devices <= 6; ++devices) {
        EXPECT_EQ(first.Ask(701, "system#model#device").Error(), 800) << devices;
        Messenger next = NewMessenger();
        // The new messengers say the same thing, so their times must differ, or the server would
        // take the second for a repeat of the first.
        next.time += devices * 1000;
        EXPECT_EQ(next.Ask(702, "2#id9#system#model#device#1#[]").Error(), 800);
    }
    EXPECT_EQ(first.Ask(701, "system#model#device").Error(), 810);
}

// Of each answer here, the device never hears.
TEST_F(ServerMessages, ALostAnswerShutsNobodyOut) {
    Messenger player = NewMessenger();
    player.Join();
    player.Ask(704, "2#id9#[]");
    Messenger tablet = NewMessenger();
    tablet.Take(tablet.Ask(702, "2#id9#system#model#device#1#[]"));
    // The answer to 715 holds a new password, which is dropped here. The player can still use the
    // old one, also to log in, but the tablet has lost the account.
    EXPECT_EQ(player.Ask(715).Error(), 800);
    EXPECT_EQ(player.Ask(1203).Error(), 800);
    player.Take(player.Ask(701, "system#model#device"));
    EXPECT_EQ(tablet.Ask(701, "system#model#device").Error(), 810);

    const std::string code = FromJson<dbTransferCode>(player.Ask(710).Fields.at(0))->TransferCode + "#system#model#device";
    // The first answer to the code is lost as well. The player is shut out from then on, yet the
    // tablet can give the same code again and take the account over.
    EXPECT_EQ(tablet.Ask(711, code).Error(), 800);
    EXPECT_EQ(player.Ask(1203).Error(), 810);
    tablet.Take(tablet.Ask(711, code));
    tablet.Take(tablet.Ask(701, "system#model#device"));
    EXPECT_EQ(tablet.id, player.id);
    // Once the tablet has taken the answer and logged in, the code is spent, even for the device
    // that asked for it.
    EXPECT_EQ(player.Ask(711, code).Error(), 1105);
}

// Looks for the plain text of both passwords and the session in the files of the data folder,
// while the server still has them open, and in the lines logged so far.
TEST_F(ServerMessages, SecretsAreNeitherStoredNorLogged) {
    Messenger player = NewMessenger();
    player.Join();
    player.Ask(708, "my-own-password");
    player.Ask(9999);
    for (const std::string& secret : {player.password, player.session, std::string("my-own-password")}) {
        EXPECT_EQ(FilesWith(secret), 0);
        EXPECT_EQ(log.find(secret), std::string::npos);
    }
    // Other devices lose the account, also one that has a code for it; this one goes on.
    Messenger other = player;
    // The code is made before the password changes, so that the end can show that the change takes
    // it away.
    const std::string code = FromJson<dbTransferCode>(player.Ask(709).Fields.at(0))->TransferCode;
    player.password = player.Ask(715, "").Fields[0];
    // This request is the first with the new password and has to come before the next check: until
    // then the old one may still serve, as in ALostAnswerShutsNobodyOut.
    EXPECT_EQ(player.Ask(601).Error(), 800);
    EXPECT_EQ(other.Ask(1203).Error(), 810);
    EXPECT_EQ(other.Ask(711, code + "#system#model#device").Error(), 1105);
}

// Two friends are stored, the record of one is cut short in the database, and the server starts
// again. It must start, serve the other friend and new players, and treat the damaged one as
// unknown.
TEST_F(ServerMessages, ADamagedPlayerLocksNobodyElseOut) {
    Messenger first = NewMessenger(), second = NewMessenger(), third = NewMessenger();
    second.time += 1000;  // or it would be the same message
    third.time += 2000;
    first.Join();
    second.Join();
    ASSERT_EQ(first.Ask(1001, ToText(second.id)).Error(), 800);
    ASSERT_EQ(second.Ask(1002, ToText(first.id)).Error(), 800);
    // The higher number is damaged on purpose. If the server forgot players it cannot read, the
    // next to join would be given this number again; the last check wants the one after it.
    const int damaged = std::max(first.id, second.id);
    Messenger &gone = first.id == damaged ? first : second, &other = first.id == damaged ? second : first;

    // The server has to let go of the file before the test changes it, and Restart then reads the
    // changed record.
    server.reset();
    sqlite3* database = nullptr;
    ASSERT_EQ(sqlite3_open((folder.Path / "players.db").c_str(), &database), SQLITE_OK);
    const std::string cut = "UPDATE Players SET Record = substr(Record, 1, 1000) WHERE ID = " + ToText(damaged);
    EXPECT_EQ(sqlite3_exec(database, cut.c_str(), nullptr, nullptr, nullptr), SQLITE_OK);
    sqlite3_close(database);
    Restart();

    EXPECT_EQ(gone.Ask(1203).Error(), 808);
    EXPECT_EQ(other.Ask(701, "system#model#device").Error(), 800);
    other.Take(other.Ask(701, "system#model#device"));
    // The friend's number must not turn up anywhere in the answer, and the request after this one,
    // which names him, must still succeed.
    for (const std::string& field : other.Ask(1000).Fields) EXPECT_EQ(field.find(ToText(damaged)), std::string::npos);
    EXPECT_EQ(other.Ask(1003, ToText(damaged)).Error(), 800);
    third.Join();
    EXPECT_EQ(third.id, damaged + 1);
}

// The list of items is read before and after a row of refused requests and must be the same text.
// A refusal that had already taken the price or given the goods would show in it.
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
    // Refused names are empty, made of spaces or of characters that show nothing, hold a line
    // break or a mark that turns the direction of writing, use an emoji or Thai letters, or are
    // too long.
    for (const char* name : {"", "  　", "\u2800\u034F", "Ah\nMing", "Ah\u202EMing", "阿明😀", "สวัสดี", "AAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAA"})
        EXPECT_EQ(player.Ask(713, StringExtension::UTF8Encode(name)).Error(), 1001) << name;
    EXPECT_EQ(player.Ask(701, "system#model#" + std::string(100'000, 'x')).Error(), 823) << "the device is kept";
    EXPECT_EQ(player.Ask(2022, "1#0#1#" + ToJson(BattleResult{.Resolution = BattleResolution::Win})).Error(), 823);  // never begun
    EXPECT_EQ(player.Ask(1705).Fields[0], before);
}

// The field before the last of request 702 decides: with 0 it only says whose account this is,
// with 1 it also hands out a password and so adds a device.
TEST_F(ServerMessages, LookingUpASocialAccountChangesNothing) {
    Messenger player = NewMessenger();
    player.Join();
    ASSERT_EQ(player.Ask(704, "2#id9#[]").Error(), 800);
    Messenger other = NewMessenger();
    // Six times is one more than the five devices an account has room for. If looking up added a
    // device, the player's own password would have given way by now and 1203 would fail.
    for (int i = 0; i < 6; ++i)
        EXPECT_EQ(FromJson<dbLoginInfo>(other.Ask(702, "2#id9#system#model#device#0#[]").Fields[0])->PLY_ID, player.id);
    EXPECT_EQ(player.Ask(1203).Error(), 800);
    EXPECT_NE(FromJson<dbLoginInfo>(other.Ask(702, "2#id9#system#model#device#1#[]").Fields[0])->PLY_Password, "");
}

// A battle that is not under way, an action from the future, a friend's help.
TEST_F(ServerMessages, DaysAreCheckedBeforeTheyCount) {
    Messenger player = NewMessenger(), helper = NewMessenger();
    helper.time += 1000;
    player.Join();
    helper.Join();
    const std::string id = ToText(FromJson<dbPlayerCharacter>(player.Ask(1200, "1001#54#[]#20103#").Fields[1])->PCR_ID);
    auto report = [&](const BattleResult& result) { return player.Ask(1218, id + "#" + ToJson(result) + "#-1#10000").Error(); };
    const std::clock_t start = std::clock();  // of this process alone, however busy the machine is
    // Battle 77 was never begun, so the report must be refused before RandomUsed counts. Drawing
    // over two thousand million numbers first would take more than the second of processor time
    // allowed below.
    EXPECT_EQ(report({.BattleID = 77, .Resolution = BattleResolution::Win, .RandomUsed = INT32_MAX}), 804);
    EXPECT_LT(std::clock() - start, CLOCKS_PER_SEC);

    GameAction action;
    auto upload = [&](int completed) {
        return player.Ask(1201, id + "#" + ToJson(CharGameSession{.AwaitSyncActions = {action}, .ActionCompleted = completed}) + "#10000");
    };
    // Begins the battle with number 1, which the report further down needs in order to be
    // accepted.
    action.Type = GameActionType::MidTurnActions;
    action.MidTurnActionType = MidTurnActionType::InitTournamentBattle;
    action.Value1 = 1;
    ASSERT_EQ(upload(0).Error(), 800);
    // The two must be friends before the report, since the help is counted on the helper's link to
    // the player.
    player.Ask(1001, ToText(helper.id));
    helper.Ask(1002, ToText(player.id));
    // Even a lost battle counts as help: the helper's side of the friendship then shows one reward
    // to receive.
    ASSERT_EQ(report({.BattleID = 1, .Resolution = BattleResolution::Lose, .HelperID = helper.id}), 800);
    const auto links = FromJson<std::vector<dbFriendshipInfo>>(helper.Ask(1000).Fields[0]).value();
    EXPECT_EQ(std::ranges::find(links, player.id, &dbFriendshipInfo::FSI_FRDPLY_ID)->FSI_DailyBattleHelperReceiveCount, 1);
}

// The same rules hold at creation and later on. A talent is refused if the player has not unlocked
// it, if the character has it already, or if there are more than fit, as with the eight in the
// third list.
TEST_F(ServerMessages, ACharacterHasTheTalentsThatThePlayerHas) {
    Messenger player = NewMessenger();
    player.Join();
    const auto create = [&](const std::string& talents) { return player.Ask(1200, "1001#54#" + talents + "#20103#"); };
    const int refused = static_cast<int>(APIError::IncorrectData);
    EXPECT_EQ(create("[101,104]").Error(), refused) << "never unlocked";
    EXPECT_EQ(create("[101,101]").Error(), refused);
    EXPECT_EQ(create("[101,102,103,105,106,201,202,204]").Error(), refused) << "no room for all";
    const auto made = create("[101]");
    ASSERT_EQ(made.Error(), 800);

    const std::string id = ToText(FromJson<dbPlayerCharacter>(made.Fields[1])->PCR_ID);
    // Adds a talent through an uploaded action instead. The three uploads start from the same
    // count of completed actions, which works because the two refused ones come first and leave
    // that count alone.
    const auto add = [&](int talent) {
        const GameAction action{
            .Type = GameActionType::MidTurnActions, .MidTurnActionType = MidTurnActionType::SetNewTalents, .Value1 = talent};
        return player.Ask(1201, id + "#" + ToJson(CharGameSession{.AwaitSyncActions = {action}}) + "#10000").Error();
    };
    EXPECT_EQ(add(104), refused);
    EXPECT_EQ(add(101), refused);
    EXPECT_EQ(add(401), 800);
}

// Two hundred clients connect and stay open without finishing a message, and one more must still
// get its whole answer.
TEST(Listener, SilentAndSlowClientsHoldNobodyUp) {
    RunningServer game;
    std::vector<int> others;
    const sockaddr_in address{.sin_family = AF_INET, .sin_port = htons(game.Port()), .sin_addr = {htonl(INADDR_LOOPBACK)}, .sin_zero = {}};
    for (int i = 0; i < 200; ++i) {
        others.push_back(socket(AF_INET, SOCK_STREAM, 0));
        ASSERT_EQ(connect(others.back(), reinterpret_cast<const sockaddr*>(&address), sizeof address), 0);
        // Sends between none and all five characters of the text: client 0 says nothing, client 5
        // says "GET /", client 6 nothing again. MSG_NOSIGNAL turns a closed connection into a
        // failed check, where SIGPIPE would end the test program.
        EXPECT_EQ(send(others.back(), "GET /", i % 6, MSG_NOSIGNAL), i % 6);
    }
    constexpr int patience = 20'000;  // milliseconds; the server has more with the others
    std::string received;
    EXPECT_EQ(NewSocketClient()->Send("127.0.0.1", game.Port(), std::string("junk") + APIString::EndSign, patience, received),
              NetClientStatus::Complete);
    for (int socket : others) close(socket);
}

// Files have room for so many bytes, as on a full disk.
struct Room {
    explicit Room(rlim_t bytes) {
        getrlimit(RLIMIT_FSIZE, &before);
        const rlimit now{bytes, before.rlim_max};
        // Only the soft limit is lowered. The hard one stays as it was, or an ordinary process
        // could not raise the limit again in the destructor.
        setrlimit(RLIMIT_FSIZE, &now);
    }
    ~Room() { setrlimit(RLIMIT_FSIZE, &before), std::signal(SIGXFSZ, handler); }
    rlimit before{};
    // Writing past the limit raises SIGXFSZ, which by default ends the process; ignored, the write
    // fails with an error instead. As a member's initialiser this runs before the constructor sets
    // the limit, and the destructor lifts the limit before it gives the old handler back.
    void (*handler)(int) = std::signal(SIGXFSZ, SIG_IGN);
};

// Arrange puts the folder into a bad state, then Storage is opened on it. Its exception must name
// the file and hold the advice that fits the case.
TEST(Storage, SaysAtOnceWhatIsWrongWithItsFileAndWhatToDo) {
    const struct {
        const char* Name;
        rlim_t Room;
        std::function<void(const std::filesystem::path& file)> Arrange;
        const char* Advice;
    } cases[] = {
        {"damaged", RLIM_INFINITY, [](const auto& file) { WriteFile(file, std::string(5000, 'x')); }, "move it elsewhere"},
        {"no room", 1000, [](const auto& file) { localserver::Storage{file.parent_path()}; }, "has room"},
        {"of a newer game", RLIM_INFINITY,
         [](const auto& file) {
             // This Storage lives for one statement: it leaves a proper database behind and has
             // closed it before sqlite opens the file below.
             localserver::Storage{file.parent_path()};
             sqlite3* database = nullptr;
             sqlite3_open(file.c_str(), &database);
             EXPECT_EQ(sqlite3_exec(database, "PRAGMA user_version = 1000000", nullptr, nullptr, nullptr), SQLITE_OK);
             sqlite3_close(database);
         },
         "Update this one"},
        {"no file", RLIM_INFINITY, [](const auto& file) { std::filesystem::create_directories(file); }, "is yours"},
    };
    for (const auto& test : cases) {
        SCOPED_TRACE(test.Name);
        const Folder folder;
        const std::filesystem::path file = folder.Path / "players.db";
        test.Arrange(file);
        std::string said;
        try {
            // The limit covers the opening alone. Arrange has run before it, and the exception
            // lifts it on the way to the handler, before the test writes anything itself.
            const Room room(test.Room);
            localserver::Storage{folder.Path};
        } catch (const std::runtime_error& error) {
            said = error.what();
        }
        // If nothing was thrown, the text is empty and this check fails, so no other check for the
        // exception is needed.
        EXPECT_NE(said.find(file), std::string::npos) << said;
        EXPECT_NE(said.find(test.Advice), std::string::npos) << said;
    }
}

// Takes the place of any member.
struct Anything {
    template <class T>
    operator T() const;
};
template <class T, class... Known>
constexpr size_t CountMembers() {
    // Tries to build T from one value more than is known to fit, and goes on until that no longer
    // compiles. A struct with two members accepts one value and two but not three, which gives 2.
    // T must be an aggregate.
    if constexpr (requires { T{Known{}..., Anything{}}; })
        return CountMembers<T, Known..., Anything>();
    else
        return sizeof...(Known);
}

TEST(Storage, KeepsEveryMemberOfAPlayer) {
    using localserver::Player;
    // Compares the members that the type's description lists with those the struct really has, so
    // a new member that is missing from the list fails here.
    EXPECT_EQ(TypeOf<Player>().record().Members.size(), CountMembers<Player>()) << "what isn't listed is lost at the next start";
}

// Three friends have sent a gift of 5, and friend 1 also has a battle reward of 3. Friends 1 and 2
// bring 10, the battle makes it 13, and that is the day's limit, so friend 3 is left out of the
// answer.
TEST(Friends, GiftsBringSoMuchStaminaADay) {
    localserver::ServerContent content(kContent);
    content.Configuration.FSI_DailyRewardStamina = 5;
    content.Configuration.FSI_DailyRewardStamina_Battle = 3;
    content.Configuration.MaxReceiveFSI_DailyRewardStamina = 13;
    SingleRequest asked(content, {"[1,2,3]"});
    for (int id : {1, 2, 3})
        asked.player.Friendships.push_back({.FSI_FRDPLY_ID = id,
                                            .FSI_STATUS = FriendshipInfoStatusEnum::Agree,
                                            .FSI_DailyRewardReceiveCount = 1,
                                            .FSI_DailyBattleHelperReceiveCount = id == 1});
    const auto reply = localserver::AllOperations().at(APIRequestFunc::RedeemFriendshipDailyReward_All).Answer(asked.request);
    EXPECT_TRUE(reply.Payload.starts_with("[1,2]#[1]#13#13#")) << reply.Payload;
}

// A hundred for each star of who works for it, as long as the chest takes it.
TEST(GuildCapital, IsWorthTheStarsOfWhoRaisesIt) {
    const localserver::ServerContent content(kContent);
    // Grades 2 and 3 are worth 200 and 300. With room for 1000 all 500 go in; with room for 400
    // the second brings only 200 of his 300, but both are tired. With room for 200 the first fills
    // the chest, and the second is not used up.
    const struct { int Room, Raised, Tired; } cases[] = {{1000, 500, 2}, {400, 400, 2}, {200, 200, 1}};
    for (const auto& [room, raised, tired] : cases) {
        SingleRequest asked(content, {"101", "[1,2]"});
        asked.player.Characters = {{.PCR_ID = 1, .PCR_CurrentGrade = 2}, {.PCR_ID = 2, .PCR_CurrentGrade = 3}};
        asked.player.Sect = dbSectPlayer{.SEC_Coin = 50, .SEC_CoinLimit = 50 + room};
        localserver::AllOperations().at(APIRequestFunc::SetSectDepartmentAction_Star).Answer(asked.request);
        EXPECT_EQ(asked.player.Sect->SEC_Coin, 50 + raised) << room;
        EXPECT_EQ(std::ssize(asked.player.SectChallenges), tired) << room;
    }
}

// The player of the request is given no character. Once the daily limit lets him pass, the
// operation therefore ends with CharacterNotExist, which shows that it got beyond the limit.
TEST(GuildTraining, TakesOneCharacterADayAtFirst) {
    const localserver::ServerContent content(kContent);
    const auto refused = [&](DateTime lastTraining) {
        SingleRequest asked(content, {"634", "1", "20103"});
        asked.player.SectDepartments = {{.SPD_ID = GuildDepartmentID::BattleStage, .SPD_Level = 1}};
        asked.player.SectTraining = {{.SPC_LastUpdateTime = lastTraining}};
        try {
            localserver::AllOperations().at(APIRequestFunc::SetSectDepartment_Skill).Answer(asked.request);
        } catch (const localserver::Refusal& refusal) {
            return refusal.Error;
        }
        return APIError::NoError;
    };
    // The day changes at four in the morning, so a training at four counts for the 5th, and one at
    // three still for the 4th.
    EXPECT_EQ(refused(DateTime::FromCivil(2026, 1, 5, 4)), APIError::SectDepartmentCapactiyRearch);
    EXPECT_EQ(refused(DateTime::FromCivil(2026, 1, 5, 3)), APIError::CharacterNotExist) << "that was yesterday";
}

TEST(GuildExchange, AnOfferWithoutALimitIsNeverSoldOut) {
    localserver::ServerContent content(kContent);
    dbSectExchangeData& offer = content.SectExchange.front();
    // Two pieces are asked for: a limit of 0 means none, 2 is just enough and 1 is too few. The
    // player has the points for exactly two, so a refusal cannot come from the price.
    for (const auto& [limit, isSold] : {std::pair{0, true}, {2, true}, {1, false}}) {
        offer.LIMIT_VAL = limit;
        SingleRequest asked(content, {ToText(offer.SED_ID), "2"});
        asked.player.Sect = dbSectPlayer{.SEC_PowerPoint = 2 * offer.SED_Price.Amount};
        const auto buy = [&] { localserver::AllOperations().at(APIRequestFunc::ExchangeSectExchangeItem).Answer(asked.request); };
        if (isSold)
            EXPECT_NO_THROW(buy()) << limit;
        else
            EXPECT_THROW(buy(), localserver::Refusal) << limit;
    }
}

TEST(Adverts, AMonthCardWaivesWhatItSaysAndGoldPaysForTheRest) {
    using Card = dbMonthCard;
    using enum AdsUsage;
    const struct {
        // A pointer to the member, so that one loop can switch any of the card's promises on and
        // off.
        bool Card::*says;
        std::vector<AdsUsage> waived;
    } cases[] = {
        {&Card::MHC_SkipAds_FreeGacha, {GachaCost_Once}},
        {&Card::MHC_SkipAds_RecoverStamina_Random_Item, {RecoverStamina_Random_Item, RecoverStamina_UserActive}},
        {&Card::MHC_SkipAds_RestartBattle, {RestartBattle}},
        {&Card::MHC_SkipAds_ResetEvent, {RefreshEvent}},
        {&Card::MHC_SkipAds_ResetEventSelection, {RefreshEventSelection}},
    };
    localserver::ServerContent content(kContent);
    Card& card = content.MonthCards.at(0);
    for (const auto& c : cases) {
        // Leaves just one promise on the card, so that a skipped advert can only come from the
        // case at hand.
        for (const auto& other : cases) card.*other.says = other.says == c.says;
        SingleRequest asked(content);
        asked.player.MonthCard = dbPlayerMonthCard::Purchase({}, asked.player.ID(), card, asked.request.Now);
        asked.player.Info.PLY_Gold = 1000;
        for (const dbAdsSetting& advert : content.Adverts) {
            const auto use = [&](bool paysGold) { return UseAdvert(asked.request, advert.ADS_Usage, paysGold, advert.ADS_Property); };
            const bool isWaived = std::ranges::count(c.waived, advert.ADS_Usage) > 0;
            // The first use counts as skipped, 1, where the card waives this advert, and as 0
            // elsewhere.
            EXPECT_EQ(use(false).playerAdsDaily->ADS_DailyMonthCardSkipCount, isWaived) << Name(advert.ADS_Usage);
            if (isWaived) continue;
            // One use was made above already, so as many again as the limit allows are one too
            // many: with a limit of 3 the fourth is refused.
            EXPECT_THROW(for (int i = 0; i < advert.ADS_dailyLimit; ++i) use(false), localserver::Refusal) << Name(advert.ADS_Usage);
            // The free uses are gone by now, and gold still buys another at the configured price.
            EXPECT_EQ(use(true).ConsumeGold, content.Configuration.VideoReward_Gold);
        }
    }
}

// The fixture's clock starts at midnight UTC on a Monday, which is eight in the morning in Hong
// Kong. Twenty hours later it is four on Tuesday, where a day begins, and 164 hours later four on
// the next Monday, where a week begins too.
TEST_F(ServerMessages, ADayBeginsAtFourInTheMorning) {
    Messenger player = NewMessenger();
    player.Join();
    const auto logIn = [&] {
        const auto answer = player.Ask(701, "system#model#device");
        player.Take(answer);
        return FromJson<dbLoginInfo>(answer.Fields[0])->PLY_TotalLoginDay;
    };
    const auto uses = [&] { return FromJson<std::vector<dbPlayerAdsDaily>>(player.Ask(1800).Fields[2])->at(0).ADS_DailyCount; };
    const int ofTheWeek = localserver::ServerContent(kContent).Rules.OffersOfTheWeek.front();
    const auto offerBegan = [&] {
        const auto offers = FromJson<std::vector<dbShopData>>(player.Ask(1500).Fields[0]).value();
        return std::ranges::find(offers, ofTheWeek, &dbShopData::SHP_ID)->START_DATE;
    };
    const int first = logIn();
    const DateTime firstWeek = offerBegan();
    // Uses an advert once on the first day. The count must stay 1 past midnight and be 0 again
    // after four.
    ASSERT_EQ(player.Ask(1602, "100000#0#0").Error(), 800);
    const struct {
        double Hours;  // since eight in the morning of a Monday
        int Days, Uses, Weeks;
    } moments[] = {{15.9, 0, 1, 0}, {16.1, 0, 1, 0}, {19.9, 0, 1, 0}, {20.1, 1, 0, 0}, {163.9, 2, 0, 0}, {164.1, 3, 0, 1}};
    double hours = 0;
    for (const auto& moment : moments) {
        // The table holds hours since the start, while the clock wants a step in seconds. The
        // exchange gives the previous moment and stores the new one, so from 15.9 to 16.1 the
        // clock moves by 720 seconds.
        clock.Advance((moment.Hours - std::exchange(hours, moment.Hours)) * 3600);
        EXPECT_EQ(logIn(), first + moment.Days) << hours;
        EXPECT_EQ(uses(), moment.Uses) << hours;
        EXPECT_EQ((offerBegan() - firstWeek).Days(), 7 * moment.Weeks) << hours;
    }
    using localserver::IsSamePeriod;
    const auto at = [](int month, int day, int hour) { return DateTime::FromCivil(2026, month, day, hour); };
    for (const auto period : {ShopLimitPeriod::DAILY, ShopLimitPeriod::WEEKLY, ShopLimitPeriod::MONTHLY}) {  // the 1st was a Monday
        // On that Monday a day, a week and a month begin together at four, so the same two pairs
        // of hours serve all three periods.
        EXPECT_TRUE(IsSamePeriod(period, at(5, 31, 23), at(6, 1, 3))) << Name(period);
        EXPECT_FALSE(IsSamePeriod(period, at(6, 1, 3), at(6, 1, 4))) << Name(period);
    }
}

// As long as his clock was right, or a month ahead.
TEST_F(ServerMessages, ADayBeginsWithNothingUsed) {
    Messenger player = NewMessenger();
    player.Join();
    // A last use that lies in the future, as a clock set wrong would leave it. If a new day were
    // only seen when the time is later than this, the advert would stay used up for a month.
    const DateTime nextMonth = DateTimeWithZoneHK::Now(clock) + TimeSpan::FromDays(30);
    // Puts a 1 into the daily counts, and one entry into the lists of requests, straight in the
    // stored player.
    ChangePlayer(player.id, [&](localserver::Player& stored) {
        stored.Info.PLY_DailyFSIRedeemStamina = stored.Info.PLY_DailyBattleHelperCount = stored.SectRequest.PSR_Count = 1;
        stored.Adverts = {{.ADS_ID = 1, .ADS_LastTime = nextMonth, .ADS_DailyCount = 1, .ADS_DailyMonthCardSkipCount = 1}};
        stored.Friendships = {{.FSI_DailyRewardCount = 1,
                               .FSI_DailyRewardSendCount = 1,
                               .FSI_DailyRewardReceiveCount = 1,
                               .FSI_DailyBattleHelperCount = 1,
                               .FSI_DailyBattleHelperReceiveCount = 1,
                               .FSI_DailyBattleHelperRedeemCount = 1}};
        stored.SectRequestsSent = stored.SectRequestsReceived = {{}};
        stored.SectChallenges = {{.PCC_ChallengeCount = 1}};
    });
    const auto used = [&] {
        player.Ask(713, "54-6F-6D");  // what a request changes is kept
        std::vector<int> counts;
        // ChangePlayer serves for reading here: it closes the server, hands over the stored player
        // and starts the server again.
        ChangePlayer(player.id, [&](const localserver::Player& stored) {
            const dbFriendshipInfo& link = stored.Friendships.at(0);
            const dbPlayerAdsDaily& advert = stored.Adverts.at(0);
            counts = {stored.Info.PLY_DailyFSIRedeemStamina,
                      stored.Info.PLY_DailyBattleHelperCount,
                      stored.SectRequest.PSR_Count,
                      advert.ADS_DailyCount,
                      advert.ADS_DailyMonthCardSkipCount,
                      advert.ADS_LastTime == nextMonth,
                      link.FSI_DailyRewardCount,
                      link.FSI_DailyRewardSendCount,
                      link.FSI_DailyRewardReceiveCount,
                      link.FSI_DailyBattleHelperCount,
                      link.FSI_DailyBattleHelperReceiveCount,
                      link.FSI_DailyBattleHelperRedeemCount,
                      stored.SectChallenges.at(0).PCC_ChallengeCount,
                      static_cast<int>(stored.SectRequestsSent.size()),
                      static_cast<int>(stored.SectRequestsReceived.size())};
        });
        return counts;
    };
    // On the same day the fifteen values stay as they were stored, and a day later they are all 0.
    // The friendship, the advert and the challenge are themselves still there, or at(0) would
    // throw.
    EXPECT_EQ(used(), std::vector<int>(15, 1));
    clock.Advance(86'400);
    EXPECT_EQ(used(), std::vector<int>(15, 0));
}

// The clock was a month ahead when he last spent some.
TEST(Stamina, ComesBackWithinAWholeRefill) {
    const localserver::ServerContent content(kContent);
    SingleRequest asked(content, {"system", "model", "device"});
    // Stamina that is full only in thirty days is further off than a refill from nothing takes.
    // Log-in brings the time back to that longest wait, the full amount times the seconds for one
    // point.
    asked.player.Info.PLY_FullStaminaTime = asked.request.Now + TimeSpan::FromDays(30);
    localserver::AllOperations().at(APIRequestFunc::Login).Answer(asked.request);
    const dbConfigGame& rules = content.Configuration;
    EXPECT_EQ((asked.player.Info.PLY_FullStaminaTime - asked.request.Now).TotalSeconds(),
              rules.MaxNaturalStaminaValue * rules.StaminaRecoverPeriod);
}

TEST_F(ServerMessages, GiftsComeOnceADay) {
    Messenger player = NewMessenger();
    player.Join();
    auto gold = [&] { return FromJson<dbPlayerInfo>(player.Ask(701, "system#model#device").Fields[2])->PLY_FreeGold; };
    int daysInARow = 0;
    auto logIn = [&] {
        const auto answer = player.Ask(701, "system#model#device");
        player.Take(answer);
        daysInARow = FromJson<dbLoginInfo>(answer.Fields[0])->PLY_ConsecutiveLogin;
        return FromJson<dbPlayerInfo>(answer.Fields[2])->PLY_FreeGold;
    };
    const int first = logIn();
    // Logging in again on the same day must leave the gold as the first log-in showed it.
    EXPECT_EQ(gold(), first);
    clock.Advance(86400);
    logIn();
    const auto items = FromJson<std::vector<dbPlayerItem>>(player.Ask(1705).Fields[0]).value();
    // The second day brings exactly one of item 19994, and the run of days goes to 2.
    const auto token = std::ranges::find(items, 19994, &dbPlayerItem::ITM_ItemID);
    ASSERT_NE(token, items.end());
    EXPECT_EQ(token->ITM_ItemAmount, 1);
    EXPECT_EQ(daysInARow, 2);
    // Two days on, one day has passed without a log-in, so the run starts again at 1.
    clock.Advance(2 * 86400);
    logIn();
    EXPECT_EQ(daysInARow, 1);
}

}  // namespace sorvane
