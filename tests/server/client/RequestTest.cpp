/*
 * Checks how a request travels from the call to its listener: what its header says, when an
 * attempt is given up, how long the pause before the next one is, and what the listener hears in
 * the end. Most tests script a peer on a real connection, and some replace the NetClient to
 * control how an attempt ends. Time is a clock that the tests move by hand, and the manager does
 * its work in Step, so a test has to advance the one and call the other before anything happens.
 */
#include <gtest/gtest.h>

#include <atomic>
#include <future>

#include "Operations.h"
#include "TestClient.h"
#include "foundation/ListExtension.h"
#include "foundation/StringExtension.h"
#include "model/APIRequestFunc.h"

// The way of a request: header, attempts, pauses, failures and listeners.

namespace sorvane {

using F = APIRequestFunc;
using Connection = ScriptedPeer::Connection;

namespace {

// What a listener heard.
struct Heard {
    // Counted, not just flagged, so that a listener called twice is noticed.
    int times = 0;
    ResultEnum result{};
    APIError error{};
    NetClientStatus status{};

    // The lambda holds a pointer to this object, so a Heard has to live until its request is over.
    // It takes the base class and therefore fits the listener of any reply.
    auto Listener() {
        return [this](const BaseReplyObj& reply) { ++times, result = reply.Result, error = reply.Error, status = reply.NetClientStatus; };
    }
};

// Answers at once with a text of the test's, without a network.
NetClientFactory AnswerWith(const WireFrame& frame, const std::string& reply) {
    // Doesn't look at the request, so the reply's function code has to match the call that the
    // test makes.
    struct Client : NetClient {
        std::string received;
        NetClientStatus Send(const std::string&, int, std::string_view, int, std::string& text) override {
            text = received;
            return NetClientStatus::Complete;
        }
        void Reset() override {}
    };
    // Holds frame and reply by reference only, so both must outlive the manager. A literal passed
    // as reply would become a temporary that is gone before the client is made.
    return [&] {
        auto client = std::make_unique<Client>();
        client->received = frame.Encrypt(reply);
        // Encrypt's last character is taken off here, while the scripts write the frame whole to
        // the connection.
        client->received.pop_back();
        return client;
    };
}

}  // namespace

TEST(Request, TellsWhoAsksAndFromWhere) {
    TestClient client;
    client.manager.setUserData(42, "pw", "Tom", false);
    client.manager.SetLanguage(LanguageE::EN);
    client.peer.Answer(F::GetCharacterList, "[]");
    ASSERT_TRUE(client.Ask([&](auto listener) { client.manager.GetCharacterList(listener); }));
    const std::string header = client.peer.Requests().at(0).Header;
    const std::vector<std::string_view> fields = StringExtension::SplitAt(header, '#');
    ASSERT_EQ(fields.size(), 12u);
    // The random number is the one field that can't be foretold, so it is checked for its range
    // and then put into the expected header. The second field is empty and still counts towards
    // the 12.
    const int random = ParseInt(fields[5]).value();
    EXPECT_TRUE(random >= 100 && random <= 998) << random;
    const DateTime now = DateTime::FromCivil(2026, 1, 5, 8);
    EXPECT_EQ(header, "1.0.5##42#pw#nologin#" + ToText(random) + "#google#model#device#" + ToText(now.Ticks) + "#system#2");
}

TEST(Request, DeviceTextsCannotShiftTheHeader) {
    TestClient client;
    // Both '#' and '$' have a meaning on the wire, and each becomes one space. "Kernel #1 SMP"
    // thus gets two spaces in a row, and the header keeps its fields.
    DeviceTexts device{"1.0.5", "a$b", "c", "Kernel #1 SMP"};
    NetworkManager manager({client.clock, client.random, client.settings, client.deployment, client.paths, device});
    Heard heard;
    manager.LoginAction(heard.Listener());
    while (heard.times == 0) manager.Step();
    const ServerRequest request = client.peer.Requests().at(0);
    EXPECT_EQ(request.OperatingSystem, "Kernel  1 SMP");
    EXPECT_EQ(request.Arguments, (std::vector<std::string>{"Kernel  1 SMP", "a b", "c"}));
}

TEST(Request, IsTriedAgainAfterACutConnection) {
    TestClient client;
    client.peer.Answer(F::GetCharacterList, R"([{"RI":7}])");
    std::string first;
    // Keeps the header for the comparison at the end, then breaks off in the middle of a reply.
    client.peer.Expect([&](Connection& c) { first = ReadRequest(client.frame, c.Read()).value().Header, c.Write("M half a re"); });
    Heard heard;
    client.manager.GetCharacterList(heard.Listener());
    // Between the attempts lie 2 to 6 seconds.
    std::atomic<bool> hasFailed = false;
    // The flag is set when the second attempt reaches the peer, so it must still be false while
    // the pause lasts.
    client.peer.Expect([&](Connection& c) { hasFailed = true, client.peer.Reply(c); });
    ASSERT_TRUE(client.AwaitFailure());
    client.clock.Advance(1.9);
    // The peer runs in another thread, so these short sleeps give an attempt made too early the
    // time to show up.
    for (int i = 0; i < 50; ++i) client.manager.Step(), std::this_thread::sleep_for(std::chrono::microseconds(100));
    EXPECT_FALSE(hasFailed);
    // 1.9 and 4.2 make 6.1 seconds, just beyond the longest pause.
    client.clock.Advance(4.2);
    ASSERT_TRUE(client.StepUntil([&] { return heard.times > 0; }));
    EXPECT_EQ(heard.result, ResultEnum::Success);
    EXPECT_EQ(client.manager.serverData.PlayerCharacters.at(0).PCR_ID, 7);
    // The server knows a repeat by its header.
    EXPECT_EQ(client.peer.Requests().at(0).Header, first);
}

TEST(Request, IsTriedAgainAfterAnAnswerThatIsGarbledOrToAnotherRequest) {
    TestClient client;
    client.peer.Answer(F::BuyShopItem, "5#{}#2#");
    // The first lacks its payload, the second is empty, and the third is well formed but answers
    // 1203 instead of 1501.
    for (const char* answer : {"1$1501$7", "", "1$1203$7$[]"}) {
        BaseReplyObj garbled;
        garbled.Parse(answer);
        EXPECT_TRUE(garbled.Error == APIError::E_801 || garbled.func == 1203);
        // The answer is captured by value because the script runs after the loop variable is gone.
        client.peer.Expect([&client, answer](Connection& c) { c.Read(), c.Write(client.frame.Encrypt(answer)); });
    }
    int doubts = 0;
    client.manager.OnDoubt = [&] { ++doubts, client.manager.TryAgain(); };
    Heard heard;
    client.manager.BuyShopItem(heard.Listener(), 5);
    ASSERT_TRUE(client.StepUntil([&] { return client.clock.Advance(0.01), heard.times > 0; }));
    EXPECT_EQ(heard.result, ResultEnum::Success);
    // Two bad answers use up the two attempts and raise the doubt. TryAgain starts over, the third
    // bad answer costs one more attempt, and the fourth attempt succeeds.
    EXPECT_EQ(doubts, 1) << "the server may have done it";
}

TEST(Request, FailsAfterTwoTimeOuts) {
    TestClient client;
    client.manager.OnDoubt = [] { ADD_FAILURE() << "what only reads can't have been done by halves"; };
    Heard heard;
    std::atomic<int> attempts = 0;
    // Reads the request but never answers, which is why the status in the end is ReceiveError.
    for (int i = 0; i < 2; ++i) client.peer.Expect([&](Connection& c) { c.Read(), ++attempts, c.AwaitClose(); });
    client.manager.GetCharacterList(heard.Listener());
    for (int attempt = 1; attempt <= 2; ++attempt) {
        ASSERT_TRUE(client.StepUntil([&] { return attempts == attempt; }));
        client.clock.Advance(29.9);
        client.manager.Step();
        // 29.9 and 0.2 make 30.1 seconds, just past the limit of 30.
        client.clock.Advance(0.2);  // now the attempt is given up
        client.manager.Step();
        client.clock.Advance(1.9);
        client.manager.Step();
        // Holds in the second round too: the failure is told only after the pause that follows the
        // last attempt.
        EXPECT_EQ(heard.times, 0);
        client.clock.Advance(4.2);
        client.manager.Step();
    }
    EXPECT_EQ(heard.times, 1);
    EXPECT_EQ(heard.result, ResultEnum::Fail);
    EXPECT_EQ(heard.error, APIError::NoError);
    EXPECT_EQ(heard.status, NetClientStatus::ReceiveError);
    EXPECT_EQ(attempts, 2);
}

TEST(Request, HasFailedOnlyIfItIsSureAndNothingEarnedIsLost) {
    // Goes on until it is told to stop, and ends as it is told beforehand.
    struct Client : NetClient {
        explicit Client(NetClientStatus end) : end_(end) {}
        NetClientStatus Send(const std::string&, int, std::string_view, int, std::string&) override {
            // The future becomes ready when the thread ends, not when Send returns. The promise
            // can be fulfilled only once, so each attempt needs a Client of its own.
            ended_.set_value_at_thread_exit();
            isGivenUp_.wait(false);
            return end_;
        }
        // Lets Send go on and then waits for its thread to end, so the outcome is there when Reset
        // returns and the test needs no polling. It would wait forever if Send were never called.
        void Reset() override {
            isGivenUp_ = true;
            isGivenUp_.notify_all();
            hasEnded_.wait();
        }

    private:
        const NetClientStatus end_;
        std::atomic<bool> isGivenUp_ = false;
        std::promise<void> ended_;
        // Members are initialized in the order of their declaration, so ended_ has to stand above
        // this one.
        const std::shared_future<void> hasEnded_ = ended_.get_future().share();
    };
    using enum NetClientStatus;
    using Ask = void (*)(NetworkManager&, Heard&);
    const Ask buy = [](NetworkManager& manager, Heard& heard) { manager.BuyShopItem(heard.Listener(), 5); };
    const Ask takeAdvert = [](NetworkManager& manager, Heard& heard) { manager.RandomAds_RandomItem(heard.Listener(), 0, false); };
    const Ask endFight = [](NetworkManager& manager, Heard& heard) {
        manager.GenericNetworkConnection_SectEventBattleFinish(1, 0, 7, "{}", heard.Listener());
    };
    // ConnectionError means that the request surely never left, while after SendError the server
    // may have it. One such attempt out of two is enough for a doubt. The last two cases are in
    // doubt even without any, because the reward has already been earned.
    const struct {
        const char* name;
        Ask ask;
        NetClientStatus first, second;
        bool isInDoubt;
    } cases[] = {
        {"without reception", buy, ConnectionError, ConnectionError, false},
        {"the first got through", buy, SendError, ConnectionError, true},
        {"the second got through", buy, ConnectionError, SendError, true},
        {"an advert's reward, without reception", takeAdvert, ConnectionError, ConnectionError, true},
        {"a guild fight's reward, without reception", endFight, ConnectionError, ConnectionError, true},
    };
    for (const auto& c : cases) {
        int attempts = 0, doubts = 0;
        TestClient client([&] { return std::make_unique<Client>(++attempts == 1 ? c.first : c.second); });
        // Only counts and doesn't call TryAgain, so the request stays undecided.
        client.manager.OnDoubt = [&] { ++doubts; };
        Heard heard;
        c.ask(client.manager, heard);
        for (int attempt = 0; attempt < 2; ++attempt) {
            client.clock.Advance(30.1);
            client.manager.Step();
            client.clock.Advance(6.1);
            client.manager.Step();
        }
        EXPECT_EQ(doubts, c.isInDoubt ? 1 : 0) << c.name;
        // None is what Heard starts with: in doubt, the listener has not been told anything yet.
        EXPECT_EQ(heard.result, c.isInDoubt ? ResultEnum::None : ResultEnum::Fail) << c.name;
    }
}

TEST(Request, WaitsLongerForTableParts) {
    // Never answers; says what time-out it was given, and when it was told to give up.
    struct Client : NetClient {
        // The manager owns the client, so what the test reads later lives outside it.
        explicit Client(std::atomic<int>& given, std::atomic<bool>& isGivenUp) : given_(given), isGivenUp_(isGivenUp) {}
        NetClientStatus Send(const std::string&, int, std::string_view, int timeout, std::string&) override {
            given_ = timeout;
            isGivenUp_.wait(false);
            return NetClientStatus::SendError;
        }
        void Reset() override { isGivenUp_ = true, isGivenUp_.notify_all(); }

        std::atomic<int>& given_;
        std::atomic<bool>& isGivenUp_;
    };
    // The time-out given to Send is in milliseconds, the wait on the clock in seconds. For a table
    // part they differ, 90 against 60, so the manager gives up first.
    for (auto [isPart, timeout, wait] : {std::tuple(false, 30000, 30), std::tuple(true, 90000, 60)}) {
        std::atomic<int> given = 0;
        std::atomic<bool> isGivenUp = false;
        TestClient client([&] { return std::make_unique<Client>(given, isGivenUp); });
        Heard heard;
        if (isPart)
            client.manager.GetCSVRaw_General(heard.Listener(), DATAPART_CSV::Event, 1, "");
        else
            client.manager.GetCharacterList(heard.Listener());
        ASSERT_TRUE(client.StepUntil([&] { return given > 0; }));
        EXPECT_EQ(given, timeout);
        client.clock.Advance(wait - 0.1);
        client.manager.Step();
        EXPECT_FALSE(isGivenUp);
        client.clock.Advance(0.2);
        client.manager.Step();
        EXPECT_TRUE(isGivenUp);
    }
}

TEST(Request, ReadsAReplyInSingleBytes) {
    TestClient client;
    client.peer.Answer(F::GetCharacterList, R"([{"RI":7,"CN":"E6-9E-97"}])");
    client.peer.Expect([&](Connection& c) {
        // Each byte is written on its own, so the client has to collect the frame over many reads.
        for (char byte : client.peer.FrameFor(ReadRequest(client.frame, c.Read()).value())) c.Write({&byte, 1});
    });
    ASSERT_TRUE(client.Ask([&](auto listener) { client.manager.GetCharacterList(listener); }));
    EXPECT_EQ(client.manager.serverData.PlayerCharacters.at(0).PCR_CharacterName, "林");
}

TEST(Request, OfAnOlderSessionIsForgotten) {
    TestClient client;
    client.peer.Answer(F::GetCharacterList, R"([{"RI":7}])");
    std::atomic<bool> hasAsked = false, mayAnswer = false;
    // Holds the reply back until the session is over, so that it arrives for a request nobody
    // waits for any more.
    client.peer.Expect([&](Connection& c) {
        const std::string reply = client.peer.FrameFor(ReadRequest(client.frame, c.Read()).value());
        hasAsked = true;
        while (!mayAnswer) std::this_thread::yield();
        c.Write(reply);
    });
    Heard old, next;
    client.manager.GetCharacterList(old.Listener());
    ASSERT_TRUE(client.StepUntil([&] { return hasAsked.load(); }));
    client.manager.Dispose();
    // Only after Dispose, or the reply could still belong to the running session.
    mayAnswer = true;
    client.peer.Answer(F::GetPlayerItemList, "[]");
    client.manager.GetPlayerItemList(next.Listener());
    ASSERT_TRUE(client.StepUntil([&] { return next.times > 0; }));
    EXPECT_EQ(old.times, 0);
    // The late reply must not reach the data either, not just the listener.
    EXPECT_TRUE(client.manager.serverData.PlayerCharacters.empty());
}

TEST(Request, ReadsResultAndErrorOfAReply) {
    TestClient client;
    // The parts are parted by '$': result, function, a number, payload. With result 0 or 2 the
    // payload is read as an error number, with 1 or 5 as the data.
    const struct {
        const char* name;
        std::string reply;
        ResultEnum result;
        APIError error;
    } cases[] = {
        {"success", "1$1203$7$[]", ResultEnum::Success, APIError::NoError},
        {"what follows a fourth mark is not read", "1$1203$7$[]$x", ResultEnum::Success, APIError::NoError},
        {"the server's error", "2$1203$7$1104", ResultEnum::Fail, APIError::IncorrectUserPassword},
        {"no result, but an error", "0$1203$7$814", ResultEnum::None, APIError::ServerBusy},
        {"a result that is no number", "x$1203$7$[]", ResultEnum::Fail, APIError::ServerReplyCantRead},
        {"an error that is no number", "2$1203$7$busy", ResultEnum::Fail, APIError::ServerReplyCantRead},
        {"a payload of another form", "1$1203$7$7", ResultEnum::Fail, APIError::ServerReplyCantRead},
        {"an empty payload has no field", "1$1203$7$", ResultEnum::Fail, APIError::ServerReplyCantRead},
        {"an unknown result stays", "5$1203$7$[]", static_cast<ResultEnum>(5), APIError::NoError},
    };
    for (const auto& c : cases) {
        NetworkManager manager({client.clock, client.random, client.settings, client.deployment, client.paths, client.device,
                                AnswerWith(client.frame, c.reply)});
        Heard heard;
        manager.GetCharacterList(heard.Listener());
        // Even a client that answers at once doesn't get the listener called from within the call,
        // but only from Step.
        EXPECT_EQ(heard.times, 0) << c.name;
        while (heard.times == 0) manager.Step();
        EXPECT_EQ(heard.result, c.result) << c.name;
        EXPECT_EQ(heard.error, c.error) << c.name;
    }
}

TEST(Request, IntegersFailFromTheFirstBadOneOn) {
    IntsReplyObj reply;
    reply.Parse("1$904$7$3#x#5");
    EXPECT_EQ(reply.Error, APIError::ServerReplyCantRead);
    // The 5 could be read, but after the bad x it is not taken: each field from there on becomes
    // INT32_MIN, and the list keeps its length.
    EXPECT_EQ(reply.values, (std::vector<int>{3, INT32_MIN, INT32_MIN}));
}

TEST(Request, AServerWritesWhatTheClientReads) {
    IAPRECLAIMSTATUSReplyObj reply;
    const std::string payload = "3#17#session-1";
    reply.Parse("1$10006$7$" + payload);
    EXPECT_EQ(reply.value, IAPRECLAIMSTATUS::VerifyFailed);
    EXPECT_EQ(reply.buy_auto_id, 17);
    // Write gives the payload alone, without the three parts that stand before it in a reply.
    EXPECT_EQ(reply.Write(reply), payload);
}

TEST(Request, TextsThatWouldBecomeOtherArgumentsAreNotSent) {
    TestClient client;
    // The '#' would make a second argument, and the '$' would end the arguments early.
    for (const char* code : {"T1#other", "T1$701$"}) {
        Heard heard;
        client.manager.UseTransferCodeGetLogin(heard.Listener(), code);
        EXPECT_EQ(heard.times, 0);
        client.manager.Step();
        EXPECT_EQ(heard.times, 1);
        EXPECT_EQ(heard.result, ResultEnum::Fail);
        EXPECT_EQ(heard.error, APIError::IncorrectData);
    }
    client.manager.GetCharacterList({});  // nor is anything without a listener
    ASSERT_TRUE(client.Ask([&](auto listener) { client.manager.Temp(listener); }));
    // Of the four calls only Temp has reached the peer.
    EXPECT_EQ(client.peer.Requests().size(), 1u);
}

TEST(Request, ListenersBeyondTheLastSlotShareTheFirst) {
    ListenerSlots slots;
    std::vector<int> heard;
    // Listener 256 gets slot 0, where the first one still waits, and neither is lost.
    for (int i = 0; i < 257; ++i) EXPECT_EQ(slots.addListener([&, i](const SNotification&) { heard.push_back(i); }), i % 256);
    BaseReplyObj reply;
    slots.postDeleteNotification(0, reply);
    slots.postDeleteNotification(0, reply);
    EXPECT_EQ(heard, (std::vector<int>{0, 256}));
    // Slot 0 is the only free one, as the first post emptied it and 1 to 255 are still taken.
    EXPECT_EQ(slots.addListener([](const SNotification&) {}), 0);

    slots.postWithoutDeleteNotification(5, reply);
    // Bears the number of an earlier session and is dropped. With the post after Dispose unheard
    // too, 5 stands in the list only once.
    slots.postNotification({slots.session_id() - 1, 5, reply});
    slots.Dispose();
    slots.postWithoutDeleteNotification(5, reply);
    EXPECT_EQ(heard, (std::vector<int>{0, 256, 5}));
}

TEST(Request, EveryOperationSendsItsCodeAndArgumentsAndReadsItsReply) {
    TestClient client;
    for (const Operation& operation : AllOperations()) {
        const F func = static_cast<F>(operation.Code);
        // Set anew for each row, since codes such as 1005 and 1400 occur more than once with
        // different payloads.
        client.peer.Answer(func, operation.Payload);
        Heard heard;
        operation.Call(client.manager, heard.Listener());
        // A row that is never answered ends the whole test, while a wrong result or argument lets
        // the other rows go on.
        ASSERT_TRUE(client.StepUntil([&] { return heard.times > 0; }));
        EXPECT_EQ(heard.result, ResultEnum::Success)
            << operation.Code << " " << operation.Arguments << ": " << static_cast<int>(heard.error);
        const ServerRequest request = client.peer.Requests().back();
        EXPECT_EQ(request.Func, func);
        EXPECT_EQ(ListExtension::ToCSV(request.Arguments, "#"), operation.Arguments) << operation.Code;
    }
}

}  // namespace sorvane
