#include "foundation/FileEncryption.h"

#include "foundation/Crypto.h"
#include "foundation/Log.h"
#include "foundation/StringCipher.h"
#include "foundation/StringCipherRSA.h"
#include "foundation/StringExtension.h"

namespace sorvane {

namespace {

template <class Decipher>
std::string OrEmpty(Decipher decipher) {
    try {
        return decipher();
    } catch (const std::exception& error) {
        LogError(error.what());
        return "";
    }
}

}  // namespace

void FileEncryption::GetKey() {
    std::optional<std::string> text = resources_("MCP");
    if (!text) throw CipherError("the resource \"MCP\" is missing");
    size_t comma = text->find(',');
    if (comma == std::string::npos) throw CipherError("the resource \"MCP\" holds no IV");
    encryptedKey_ = text->substr(0, comma);
    encryptedIV_ = text->substr(comma + 1, text->find(',', comma + 1) - comma - 1);
}

std::string FileEncryption::DecryptedKey() {
    if (encryptedKey_.empty()) GetKey();
    return StringCipherRSA::Decrypt(encryptedKey_, publicKey_);
}

std::string FileEncryption::DecryptedIV() {
    if (encryptedKey_.empty()) GetKey();
    return StringCipherRSA::Decrypt(encryptedIV_, publicKey_);
}

std::string FileEncryption::aesDecryptFile(std::string_view key, std::string_view iv, std::string_view encryptFile) const {
    std::optional<std::string> bytes = encryptFile.empty() ? std::nullopt : resources_(encryptFile);
    return bytes ? aesDecryptBytes(key, iv, *bytes) : "";
}

std::string FileEncryption::aesDecryptBytes(std::string_view key, std::string_view iv, std::string_view bytes) {
    return OrEmpty([&] { return StringExtension::TryUTF8Decode(DecryptAes(bytes, Sha256(key), Md5(iv)), "", '-'); });
}

std::string FileEncryption::RfcDecryptBytes(std::string_view key, std::string_view bytes) {
    return OrEmpty([&] { return StringCipher::Decrypt(bytes, key); });
}

std::string FileEncryption::RSADecryptBytes(std::string_view key, std::string_view bytes) {
    return OrEmpty([&] { return StringCipherRSA::Decrypt(bytes, key); });
}

}  // namespace sorvane
