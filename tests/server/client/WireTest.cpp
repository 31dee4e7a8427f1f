/*
 * Checks the two layers below the requests: WireFrame, which turns a message into a scrambled
 * frame and back, and the socket client, which carries a frame over a real local connection. The
 * frame tests need just the key strings of a deployment. The socket tests first hand a
 * ScriptedPeer the script for the next connection and then call Send, which returns a status and
 * fills the received text.
 */
#include <gtest/gtest.h>

#include "../../Project.h"
#include "TestClient.h"
#include "foundation/Base64.h"
#include "foundation/Deployment.h"

// Frames, sockets and ports: everything below the requests.

namespace sorvane {

TEST(WireFrame, WritesTheScrambledMessageAndTheEndMark) {
    WireFrame frame(ReadDeployment(InProject("content/deployment/development.json")).KeyStrings);
    EXPECT_EQ(frame.Encrypt(""), "\x04");
    const std::string sent = frame.Encrypt("1$1203$7$林#x");
    // The first mark of either kind is the last character, so the frame holds no \x03 and a single
    // \x04, where a reader stops.
    EXPECT_EQ(sent.find_first_of(std::string{'\x03', '\x04'}), sent.size() - 1);
    EXPECT_EQ(frame.Decrypt(sent.substr(0, sent.size() - 1)), "1$1203$7$林#x");
}

TEST(WireFrame, ReadsWhatItCanAndNothingElse) {
    const Deployment deployment = ReadDeployment(InProject("content/deployment/development.json"));
    const WireFrame frame(deployment.KeyStrings);
    const PubF scrambler(deployment.KeyStrings);
    const std::string head = scrambler.EncodeStr(ToBase64("1$1401$7$a"));
    const struct {
        const char* name;
        std::string received, message;
    } cases[] = {
        {"head and plain tail", "\x03" + head + "\x03" + "AB+/=", "1$1401$7$a#AB+/="},
        {"an empty tail is a field too", "\x03" + head + "\x03", "1$1401$7$a#"},
        {"nothing after a third mark", "\x03" + head + "\x03" + "AB\x03zz", "1$1401$7$a#AB"},
        {"no second mark", "\x03" + head, ""},
        {"unreadable head before a tail",
         "\x03"
         "M junk\x03"
         "1$1$1$1",
         ""},
        {"not scrambled", "1$1203$7$", ""},
        {"not Base64", scrambler.EncodeStr("1$1203$7$"), ""},
        {"one character changed", "M " + std::string(1, head[2] == 'a' ? 'b' : 'a') + head.substr(3), ""},
        {"bytes that are no text", scrambler.EncodeStr(ToBase64("a\xff")), "a\uFFFD"},
        {"nothing", "", ""},
    };
    // Input that can't be read gives an empty message and no error. A tail passes as it came and
    // is joined to the head with #, so an empty one still leaves the #.
    for (const auto& c : cases) EXPECT_EQ(frame.Decrypt(c.received), c.message) << c.name;
}

TEST(SocketClient, ReadsUpToTheEndMark) {
    WireFrame frame(ReadDeployment(InProject("content/deployment/development.json")).KeyStrings);
    ScriptedPeer peer(frame);
    using Connection = ScriptedPeer::Connection;
    const std::string large(300'000, 'x');
    const struct {
        const char* name;
        ScriptedPeer::Script script;
        NetClientStatus status;
        std::string received;
    } cases[] = {
        {"text after the mark in one piece stays",
         [](Connection& c) {
             // The script reads the request before it answers. The literal is in two pieces
             // because \x04cd would be one hexadecimal escape.
             c.Read(), c.Write(
                           "ab\x04"
                           "cd");
         },
         NetClientStatus::Complete, "abcd"},
        {"many pieces", [&](Connection& c) { c.Read(), c.Write(large), c.Write("\x04"); }, NetClientStatus::Complete, large},
        {"bytes beyond ASCII", [](Connection& c) { c.Read(), c.Write("a\xe6\x04"); }, NetClientStatus::Complete, "a?"},
        {"closed before the mark", [](Connection& c) { c.Read(), c.Write("ab"); }, NetClientStatus::ReceiveError, "ab"},
    };
    for (const auto& c : cases) {
        peer.Expect(c.script);
        std::string received;
        EXPECT_EQ(NewSocketClient()->Send("127.0.0.1", peer.Port(), "request\x04", 20000, received), c.status) << c.name;
        // EXPECT_EQ would print both texts on a failure, up to 300,000 characters each.
        EXPECT_TRUE(received == c.received) << c.name;
    }
}

TEST(SocketClient, GivesUp) {
    WireFrame frame(ReadDeployment(InProject("content/deployment/development.json")).KeyStrings);
    std::string received;
    int closedPort = 0;
    {
        ScriptedPeer peer(frame);
        // Needed after the block, when the peer is gone and a connection to its port must fail.
        closedPort = peer.Port();
        peer.Expect([](ScriptedPeer::Connection& c) { c.AwaitClose(); });
        EXPECT_EQ(NewSocketClient()->Send("127.0.0.1", peer.Port(), "x\x04", 1, received), NetClientStatus::SendError) << "time-out";

        peer.Expect([](ScriptedPeer::Connection& c) { c.AwaitClose(); });
        auto client = NewSocketClient();
        // Reset may come before Send has connected or while it waits, so the check rules out
        // Complete and leaves the exact status open.
        std::thread other([&] { client->Reset(); });
        EXPECT_NE(client->Send("127.0.0.1", peer.Port(), "x\x04", 20000, received), NetClientStatus::Complete) << "reset by another thread";
        other.join();

        peer.Expect([](ScriptedPeer::Connection& c) {
            c.Read();
            // Writes without an end mark until a write fails, so the client itself has to stop
            // reading.
            for (const std::string megabyte(1 << 20, 'x'); c.Write(megabyte);) {
            }
        });
        EXPECT_EQ(NewSocketClient()->Send("127.0.0.1", peer.Port(), "x\x04", 20000, received), NetClientStatus::ReceiveError) << "endless";
    }
    // A TCP port has 16 bits: 70000 cut down to them would be 4464, a port that may well exist.
    for (int port : {closedPort, 0, -1, 70000})
        EXPECT_EQ(NewSocketClient()->Send("127.0.0.1", port, "x\x04", 20000, received), NetClientStatus::ConnectionError) << port;
    EXPECT_EQ(NewSocketClient()->Send("", closedPort, "x\x04", 20000, received), NetClientStatus::ConnectionError);
}

}  // namespace sorvane
