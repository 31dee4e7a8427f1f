/*
 * Derives a key from the pass phrase and a fresh salt, and packs salt, IV and cipher text into one
 * Base64 text. Decrypt cuts the same layout apart and derives the same key from the salt it finds.
 */
#include "foundation/StringCipher.h"

#include "foundation/Base64.h"
#include "foundation/Crypto.h"
#include "foundation/Rijndael256.h"
#include "foundation/Utf8.h"

namespace sorvane::StringCipher {

namespace {

constexpr int DerivationIterations = 1000;
// Decrypt's cut fits only while kBlockSize equals the 32 random bytes that Encrypt takes as IV.
constexpr size_t kSaltSize = 32, kHeadSize = kSaltSize + Rijndael256::kBlockSize;

std::string Generate256BitsOfRandomEntropy() { return RandomBytes(32); }

Rijndael256 Cipher(std::string_view passPhrase, std::string_view salt, std::string_view iv) {
    return {DeriveKey(passPhrase, salt, DerivationIterations, Rijndael256::kKeySize), iv};
}

}  // namespace

std::string Encrypt(std::string_view plainText, std::string_view passPhrase) {
    std::string salt = Generate256BitsOfRandomEntropy(), iv = Generate256BitsOfRandomEntropy();
    return ToBase64(salt + iv + Cipher(passPhrase, salt, iv).Encrypt(plainText));
}

std::string Decrypt(std::string_view cipherText, std::string_view passPhrase) {
    std::optional<std::string> bytes = FromBase64(cipherText);
    // Comes before the views below, which would otherwise reach past a short text.
    if (!bytes || bytes->size() < kHeadSize) throw CipherError("the text is no cipher text");
    std::string_view salt(bytes->data(), kSaltSize), iv(bytes->data() + kSaltSize, Rijndael256::kBlockSize);
    return ReadUtf8(Cipher(passPhrase, salt, iv).Decrypt(std::string_view(*bytes).substr(kHeadSize)));
}

}  // namespace sorvane::StringCipher
