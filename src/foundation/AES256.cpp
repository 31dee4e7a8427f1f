/*
 * Puts a Base64 layer around the Rijndael256 cipher. Texts from outside are decoded before the
 * cipher sees them, and its output is encoded again on the way out. Only the plain text stays
 * outside that layer, passing through ReadUtf8 after deciphering.
 */
#include "foundation/AES256.h"

#include "foundation/Base64.h"
#include "foundation/Crypto.h"
#include "foundation/Utf8.h"

namespace sorvane::AES256 {

namespace {

std::string Bytes(std::string_view base64) {
    std::optional<std::string> bytes = FromBase64(base64);
    if (!bytes) throw CipherError("the text is not Base64");
    return std::move(*bytes);
}

}  // namespace

Rijndael256 CreateAES(std::string_view key, std::string_view iv) { return {Bytes(key), Bytes(iv)}; }

Rijndael256 CreateAES() { return {RandomBytes(Rijndael256::kKeySize), RandomBytes(Rijndael256::kBlockSize)}; }

Rijndael256 GenerateKey(std::string& key, std::string& iv) {
    key = ToBase64(RandomBytes(Rijndael256::kKeySize));
    iv = ToBase64(RandomBytes(Rijndael256::kBlockSize));
    // Building from the texts just written ties the returned cipher to what the other side will
    // decode.
    return CreateAES(key, iv);
}

std::string Encrypt(const Rijndael256& aes, std::string_view input) { return ToBase64(aes.Encrypt(input)); }
std::string Decrypt(const Rijndael256& aes, std::string_view input) { return ReadUtf8(aes.Decrypt(Bytes(input))); }

}  // namespace sorvane::AES256
