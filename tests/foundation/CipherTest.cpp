/*
 * Holds the ciphers, digests and checksums against known results and makes sure that damaged input
 * is refused. Known texts prove the formats, and round trips cover the other lengths. The ciphers
 * themselves throw CipherError, while the static helpers of FileEncryption log an error and return
 * an empty text. The RSA tests share one key pair, and the last of them goes the whole way from
 * wrapped keys to an opened resource.
 */
#include <gtest/gtest.h>

#include "foundation/AES256.h"
#include "foundation/Base64.h"
#include "foundation/CRC.h"
#include "foundation/Crypto.h"
#include "foundation/CustomExtension.h"
#include "foundation/FileEncryption.h"
#include "foundation/Log.h"
#include "foundation/StringCipher.h"
#include "foundation/StringCipherRSA.h"
#include "foundation/StringExtension.h"

namespace sorvane {

namespace {

std::string FromHex(std::string_view digits) {
    std::string bytes;
    // Two digits make one byte. A pair that is no hex number makes value() throw.
    for (size_t i = 0; i < digits.size(); i += 2) bytes += static_cast<char>(CustomExtension::HexToInt(digits.substr(i, 2)).value());
    return bytes;
}

// The bytes 00 to 1f.
const std::string kCounting = FromHex("000102030405060708090a0b0c0d0e0f101112131415161718191a1b1c1d1e1f");

}  // namespace

TEST(Rijndael256, GivesTheKnownCipherTexts) {
    // Key, IV and block are 32 bytes each, whereas AES has blocks of 16.
    const struct {
        const char* name;
        std::string key, iv, plain, cipher;
    } cases[] = {
        {"one block without chaining", kCounting, std::string(32, '\0'), kCounting,
         "623d2bd4ca3796dc3d02ecf2f37fb637fd3da58509cebb67ab9265b04db51e7d"},
        {"chained", FromHex("1f262d343b424950575e656c737a81888f969da4abb2b9c0c7ced5dce3eaf1f8"),
         FromHex("1623303d4a5764717e8b98a5b2bfccd9e6f3000d1a2734414e5b6875828f9ca9"),
         FromHex("65686b6e7174777a7d808386898c8f9295989b9ea1a4a7aaadb0b3b6b9bcbfc2"),
         "33aebceb53e93e34080463a32a261db4d155d68338503ec0fcdafbfd8bf4783e"},
        {"three blocks", kCounting, kCounting, kCounting + kCounting + "end",
         "1be9f84767b4c5e66a08e3c9addecda80d6943519ee7370fb30138ff0aaf03e87295f69e4111d8e8404bcdcc05310abf"
         "2c7cacba1e593105b01d56e158123753c0c65580235f03e0ee03be183aaaa2e5ef67ef30b706493ea9d60657d43e3aab"},
    };
    for (const auto& c : cases) {
        Rijndael256 cipher(c.key, c.iv);
        std::string text = cipher.Encrypt(c.plain);
        // Hex takes two digits a byte, hence the half. The first two cases list one block,
        // although a full block of plain text is followed by a block of padding; the third lists
        // all 96 bytes.
        EXPECT_EQ(text.substr(0, c.cipher.size() / 2), FromHex(c.cipher)) << c.name;
        EXPECT_EQ(cipher.Decrypt(text), c.plain) << c.name;
    }
}

TEST(Rijndael256, RestoresEveryLengthAndRefusesWhatDoesNotFit) {
    Rijndael256 cipher(kCounting, kCounting);
    for (size_t length = 0; length < 100; ++length) {
        std::string plain = RandomBytes(length), text = cipher.Encrypt(plain);
        // Padding is added even when the text fills its blocks: 31 bytes give 32, but 32 give 64.
        EXPECT_EQ(text.size(), (length / 32 + 1) * 32);
        ASSERT_EQ(cipher.Decrypt(text), plain) << length;
    }
    // Long texts are deciphered in pieces.
    std::string plain = RandomBytes(5'000'000);
    // Compared outside the macro, so that a failure does not print five million bytes.
    EXPECT_TRUE(cipher.Decrypt(cipher.Encrypt(plain)) == plain);
    EXPECT_THROW(Rijndael256(kCounting.substr(1), kCounting), CipherError);
    EXPECT_THROW(Rijndael256(kCounting, kCounting + "x"), CipherError);
    // A cipher text is one or more whole blocks of 32 bytes. None of these is; the last one is cut
    // to 31.
    for (std::string text : {std::string(), std::string(31, 'x'), std::string(33, 'x'), cipher.Encrypt("x").substr(1)})
        EXPECT_THROW(cipher.Decrypt(text), CipherError) << text.size();
    // The first block of this text ends in what is no padding: too long, none, and uneven.
    for (char last : {'\x21', '\0', '\x02'})
        EXPECT_THROW(cipher.Decrypt(cipher.Encrypt(std::string(31, 'x') + last).substr(0, 32)), CipherError) << int(last);
}

TEST(StringCipher, OpensWithItsPassPhraseOnly) {
    for (std::string plain : {std::string(), std::string(32, 'a'), std::string("林小姐")}) {
        std::string cipher = StringCipher::Encrypt(plain, "pass phrase");
        // Salt and IV are drawn anew, so the same text never looks the same twice.
        EXPECT_NE(cipher, StringCipher::Encrypt(plain, "pass phrase"));
        EXPECT_EQ(StringCipher::Decrypt(cipher, "pass phrase"), plain);
        // Salt, IV, cipher text.
        std::string bytes = FromBase64(cipher).value(), key = DeriveKey("pass phrase", bytes.substr(0, 32), 1000, 32);
        // Builds the result by hand to fix the layout: 32 bytes of salt, 32 of IV, then the cipher
        // text. The key takes 1000 rounds over pass phrase and salt.
        EXPECT_EQ(Rijndael256(key, bytes.substr(32, 32)).Decrypt(bytes.substr(64)), plain);
    }
    // A wrong key mostly shows as bad padding and throws, but by chance the last byte can look
    // right. Then nonsense comes out, so both endings are accepted as long as the secret stays
    // hidden.
    std::string opened;
    try {
        opened = StringCipher::Decrypt(StringCipher::Encrypt("secret", "pass phrase"), "another one");
    } catch (const CipherError&) {
    }
    EXPECT_NE(opened, "secret");
    // In turn: nothing, no Base64, too short for a salt, salt and IV with nothing behind them, and
    // 31 bytes where a block needs 32.
    for (std::string text :
         {std::string(), std::string("no Base64!"), ToBase64("ABC"), ToBase64(std::string(64, 'x')), ToBase64(std::string(95, 'x'))})
        EXPECT_THROW(StringCipher::Decrypt(text, "x"), CipherError) << text;
}

TEST(Crypto, GivesTheKnownDigests) {
    // MD5 comes as hex text, the other two as raw bytes.
    EXPECT_EQ(StringExtension::MD5(""), "d41d8cd98f00b204e9800998ecf8427e");
    EXPECT_EQ(Sha256("abc"), FromHex("ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad"));
    // This is PBKDF2 with HMAC-SHA1. Another hash inside would change the key of every text closed
    // by pass phrase.
    EXPECT_EQ(DeriveKey("password", "salt", 4096, 20), FromHex("4b26e5f19ecd8cad1b1bff6b7839d8b12183b633"));
}

TEST(AES256, DeciphersWhatTravelsWithItsKey) {
    std::string key, iv;
    // GenerateKey fills key and iv with Base64 texts, from which CreateAES builds the same cipher
    // again.
    std::string text = AES256::Encrypt(AES256::GenerateKey(key, iv), "表");
    EXPECT_EQ(FromBase64(key)->size(), 32u);
    EXPECT_EQ(AES256::Decrypt(AES256::CreateAES(key, iv), text), "表");
    // "AAAA" is proper Base64 but only three bytes, while "?" is no Base64 at all.
    EXPECT_THROW(AES256::CreateAES("AAAA", iv), CipherError);
    EXPECT_THROW(AES256::CreateAES(key, "?"), CipherError);
    EXPECT_THROW(AES256::Decrypt(AES256::CreateAES(key, iv), "?"), CipherError);
}

class WrappedKeys : public testing::Test {
protected:
    // Finding the primes for a pair is slow, so it is made at the first call and kept for the
    // tests after it.
    static const RSA& Pair() {
        static const RSA pair;
        return pair;
    }
};

TEST_F(WrappedKeys, ThePublicKeyOpensWhatThePrivateKeyClosed) {
    // A modulus of 2048 bits is 256 bytes or 344 Base64 characters. Tags and exponent make up the
    // other 71.
    EXPECT_EQ(Pair().PublicKey().size(), 415u);
    EXPECT_EQ(StringCipherRSA::KeySizeInBits(Pair().PublicKey()), 2048);
    EXPECT_EQ(Pair().Decrypt(Pair().Encrypt("a key text")), "a key text");
    // The bytes stand for the number 1, which stays 1 under any exponent. The zeros in front are
    // dropped from the result.
    EXPECT_EQ(RSAPrivateEncryption::PublicDecryption(Pair().PublicKey(), std::string("\0\0\1", 3)), "\1");
    // The key has 256 bytes and 6 are kept back, so 250 just fit and 251 do not.
    EXPECT_NO_THROW(RSAPrivateEncryption::PrivateEncryption(Pair().PrivateKey(), std::string(250, 'x')));
    try {
        RSAPrivateEncryption::PrivateEncryption(Pair().PrivateKey(), std::string(251, 'x'));
        FAIL();
    } catch (const CipherError& error) {
        EXPECT_STREQ(error.what(), "Maximum data length for the current key size (2048 bits) is 250 bytes (current length: 251 bytes)");
    }
    // Closing needs the private exponent, which a public key does not carry.
    EXPECT_THROW(StringCipherRSA::Encrypt("x", Pair().PublicKey()), CipherError);
    // No modulus, an empty one, its tags in the wrong order, and one that decodes to a single zero
    // byte.
    for (std::string_view key : {"", "<Modulus></Modulus>", "</Modulus><Modulus>", "<Modulus>AA==</Modulus><Exponent>AQAB</Exponent>"})
        EXPECT_THROW(StringCipherRSA::Decrypt("AAAA", key), CipherError) << key;
}

TEST_F(WrappedKeys, ResourceFilesOpenWithTheKeysOfTheDeployment) {
    int reads = 0;
    // Key and IV are closed one by one and joined by a comma, which does not occur in Base64.
    std::string mcp = Pair().Encrypt("the key") + "," + Pair().Encrypt("the iv");
    // The two texts are not used as they are: SHA-256 makes the 32 bytes of the key, MD5 the 16 of
    // the IV.
    std::string file = EncryptAes(StringExtension::UTF8Encode("文 text"), Sha256("the key"), Md5("the iv"));
    FileEncryption files(Pair().PublicKey(), [&](std::string_view name) -> std::optional<std::string> {
        reads += name == "MCP";
        return name == "MCP" ? std::optional(mcp) : name == "file" ? std::optional(file) : std::nullopt;
    });
    EXPECT_EQ(files.aesDecryptFile(files.DecryptedKey(), files.DecryptedIV(), "file"), "文 text");
    // Key and IV were both asked for, yet the text was read once: it is kept until Clear.
    EXPECT_EQ(reads, 1);
    files.Clear();
    EXPECT_EQ(files.DecryptedIV(), "the iv");
    EXPECT_EQ(reads, 2);
    EXPECT_EQ(files.aesDecryptFile("the key", "the iv", "missing"), "");

    int errors = 0;
    LogCapture capture([&](LogLevel level, std::string_view) { errors += level == LogLevel::Error; });
    // One byte short, so these are no whole blocks any more.
    EXPECT_EQ(FileEncryption::aesDecryptBytes("the key", "the iv", file.substr(1)), "");
    EXPECT_EQ(FileEncryption::RSADecryptBytes("no key", "AAAA"), "");
    EXPECT_EQ(errors, 2);
    // Opens properly, but the content did not pass through UTF8Encode, so there is no text to
    // give. This comes after the count above, which leaves open whether it is logged.
    EXPECT_EQ(FileEncryption::aesDecryptBytes("k", "i", EncryptAes("plain text", Sha256("k"), Md5("i"))), "");
    EXPECT_EQ(FileEncryption::RfcDecryptBytes("k", StringCipher::Encrypt("text", "k")), "text");
}

TEST(CRC, GivesTheKnownChecks) {
    EXPECT_EQ(CRC::ComputeCRC16("123456789"), 0x4B37);
    // The complement of the usual CRC-32 check CBF43926, as the last inversion is left out. For
    // the same reason empty input gives back the start value.
    EXPECT_EQ(CRC::ComputeCRC("123456789"), 0x340BC6D9u);
    EXPECT_EQ(CRC::ComputeCRC16(""), 0xFFFF);
    EXPECT_EQ(CRC::ComputeCRC(""), 0xFFFFFFFFu);
}

}  // namespace sorvane
