/*
 * Scrambles texts with PubF, restores and damages them, and checks what ReadDeployment says about
 * a bad deployment. A frame is M, a blank, the scrambled text, two digits for the key string, the
 * sum of the scrambled characters, one digit for the length of that sum and two digits for the
 * start within the key string. Key strings come from the development deployment or from
 * SimpleScrambler, whose uniform strings let a frame be worked out by hand. A frame that breaks
 * the form decodes to an empty text instead of an exception.
 */
#include <gtest/gtest.h>

#include <set>
#include <thread>

#include "../Project.h"
#include "foundation/Base64.h"
#include "foundation/Crypto.h"
#include "foundation/Deployment.h"
#include "foundation/Files.h"
#include "foundation/Json.h"
#include "foundation/PubF.h"

namespace sorvane {

namespace {

const std::filesystem::path kDevelopment = InProject("content/deployment/development.json");

// Every key string is one character over and over: string 1 is all "0", string 2 all "1" and so on.
PubF SimpleScrambler() {
    // The index starts at 0 but the key number in a frame starts at 1, so string 50 holds the
    // character 48 + 49 = 97, which is "a".
    std::vector<std::string> keys;
    for (int i = 0; i < 50; ++i) keys.push_back(std::string(60, static_cast<char>('0' + i)));
    return PubF(keys);
}

}  // namespace

TEST(PubF, RestoresWhatItScrambles) {
    PubF scrambler(ReadDeployment(kDevelopment).KeyStrings);
    EXPECT_EQ(scrambler.EncodeStr(""), "");
    std::string window;
    std::set<std::string> keysInUse;
    // These are the 99 characters from 28 to 126, the range a scrambled text has to stay in; that
    // is why 99 is subtracted from a sum that goes beyond 126.
    for (char c = 28; c < 127; ++c) window += c;
    for (std::string text : {std::string("a"), window, ToBase64(RandomBytes(5000))})
        for (int i = 0; i < 200; ++i) {
            std::string frame = scrambler.EncodeStr(text);
            ASSERT_EQ(scrambler.DecodeStr(frame), text);
            // The scrambled text is as long as the original, so the key number starts at 2 +
            // text.size().
            keysInUse.insert(frame.substr(2 + text.size(), 2));
            std::string body = frame.substr(2, text.size());
            EXPECT_TRUE(std::all_of(body.begin(), body.end(), [](char c) { return c >= 28 && c <= 126; }));
            body = frame;
            // Raising one scrambled character by one makes the real sum one larger than the sum
            // written in the frame.
            ++body[2 + i % text.size()];
            EXPECT_EQ(scrambler.DecodeStr(body), "");
        }
    EXPECT_GT(keysInUse.size(), 40u);
}

// 113 + 75 = 188 has three digits, so 01, 188, 3 and 01 follow the text. In the second frame the
// start is 60, the last place of a key string, so the second character needs a key from beyond the
// end; a uniform string gives 97 wherever reading goes on.
TEST(PubF, SpeaksTheFormOfThePeer) {
    PubF scrambler = SimpleScrambler();
    // "A" is 65; "0" as key is 48: 113 is "q". "~" is 126: 174 - 99 = 75 is "K".
    EXPECT_EQ(scrambler.DecodeStr("M qK01188301"), "A~");
    // The same with key string 50, "a", from position 60 on: 162 - 99 = 63 and 223 - 99 = 124.
    EXPECT_EQ(scrambler.DecodeStr("M ?|50187360"), "A~");
    const struct {
        const char* name;
        std::string_view frame;
    } malformed[] = {
        {"empty", ""},
        {"6 characters", "M q011"},
        {"no blank", "MxqK01188301"},
        {"start 0", "M qK01188300"},
        {"start 61", "M qK01188361"},
        {"start is no number", "M qK011883xx"},
        {"key 0", "M qK00188301"},
        {"key 51", "M qK51188301"},
        {"no checksum length", "M qK01188001"},
        {"checksum longer than the rest", "M qK01188901"},
        {"nothing scrambled", "M 010101"},
        {"another sum", "M qK01189301"},
    };
    // Keys run from 1 to 50 and starts from 1 to 60. A checksum length of 9 would use up all nine
    // characters in front of it and leave none for the key number.
    for (const auto& c : malformed) EXPECT_EQ(scrambler.DecodeStr(c.frame), "") << c.name;
}

TEST(PubF, ScramblesOnManyThreads) {
    PubF scrambler = SimpleScrambler();
    std::vector<std::thread> threads;
    // Mismatches are counted here and judged after the joins, which must come before scrambler and
    // faults go out of scope. The text is built in the starting thread, before i moves on.
    std::atomic<int> faults = 0;
    for (int i = 0; i < 4; ++i)
        threads.emplace_back([&, text = std::string(1000 + i, static_cast<char>('a' + i))] {
            for (int round = 0; round < 500; ++round) faults += scrambler.DecodeStr(scrambler.EncodeStr(text)) != text;
        });
    for (std::thread& thread : threads) thread.join();
    EXPECT_EQ(faults, 0);
}

// Positions count from 1, so position 0 gives nothing, and a length beyond the end is cut to what
// is there.
TEST(PubF, TextFunctionsNeverFail) {
    EXPECT_EQ(PubF::Mid("abcdef", 5, 10), "ef");
    EXPECT_EQ(PubF::Mid("abc", 0, 1), "");
    EXPECT_EQ(PubF::Mid("abc", 4, 1), "");
    EXPECT_EQ(PubF::Left("abc", 5), "abc");
    EXPECT_EQ(PubF::Right("abc", 5), "abc");
    EXPECT_EQ(PubF::Right("abc", 2), "bc");
    EXPECT_EQ(PubF::Right("abc", -1), "");
    EXPECT_EQ(PubF::inStr("abc", "c"), 3);
    EXPECT_EQ(PubF::inStr("abc", "d"), -1);
    EXPECT_EQ(PubF::inStr("abc", ""), -1);
    EXPECT_EQ(PubF::getData("a=b=c", "="), (std::pair<std::string_view, std::string_view>("a", "b=c")));
    EXPECT_EQ(PubF::getData("abc", "="), (std::pair<std::string_view, std::string_view>()));
    // The two bytes 195 and 169 take three digits apiece, and the number in front is one less than
    // the count of bytes.
    EXPECT_EQ(PubF::gStrToUTF8("é"), "1 195169\x1D");
    for (std::string text : {"", "plain", "林小姐"}) EXPECT_EQ(PubF::gUTF8ToStr(PubF::gStrToUTF8(text)), text);
    EXPECT_EQ(PubF::gUTF8ToStr("not in this form"), "not in this form");
    // A text with the closing \x1D is held to the form, while other text comes back unchanged.
    // Refused here are a count beyond the bytes present, a count that is no number, the byte 999
    // and a count at the limit of int, where adding one would overflow.
    for (std::string_view text : {"\x1D", "9 065\x1D", "x 065\x1D", "0 999\x1D", "2147483647 065\x1D"})
        EXPECT_EQ(PubF::gUTF8ToStr(text), "") << text;
}

TEST(Deployment, SaysWhatIsMissingAndNeverWhatItIs) {
    Deployment sound = ReadDeployment(kDevelopment);
    const struct {
        const char* said;
        std::function<void(Deployment&)> spoil;
    } cases[] = {
        {"key strings", [](Deployment& d) { d.KeyStrings.pop_back(); }},
        {"key strings", [](Deployment& d) { d.KeyStrings[7].resize(59); }},
        {"key strings", [](Deployment& d) { d.KeyStrings[7][3] = '\n'; }},
        {"PassPhrase", [](Deployment& d) { d.PassPhrase = "short"; }},
        {"RSA key", [](Deployment& d) { d.PublicKey = ""; }},
        {"PublicKey", [](Deployment& d) { d.PublicKey = "<Modulus>AQAB</Modulus>"; }},
    };
    std::filesystem::path file = std::filesystem::temp_directory_path() / ("sorvane-deployment-" + std::to_string(::getpid()) + ".json");
    // Reads the file anew on each call; "none" contains no expected word, so an accepted
    // deployment fails the check.
    auto failure = [&] {
        try {
            ReadDeployment(file);
            return std::string("none");
        } catch (const std::runtime_error& error) {
            return std::string(error.what());
        }
    };
    EXPECT_NE(failure().find("missing"), std::string::npos);
    for (const auto& c : cases) {
        Deployment spoilt = sound;
        c.spoil(spoilt);
        WriteFile(file, ToJson(spoilt));
        EXPECT_NE(failure().find(c.said), std::string::npos) << c.said << ": " << failure();
        // The spoilt pass phrase is the word "short" itself, so finding it would mean that the
        // message repeats a secret.
        EXPECT_EQ(failure().find("short"), std::string::npos);
    }
    std::filesystem::remove(file);
}

}  // namespace sorvane
