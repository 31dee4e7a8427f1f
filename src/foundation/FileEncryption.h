#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

namespace sorvane {

// Deciphers resource files. Their key and IV lie in the resource "MCP", wrapped with the private half of
// the deployment's key pair and joined by a comma. Deciphering never throws: a failure is logged and gives
// the empty text.
class FileEncryption {
public:
    // The bytes of a resource by name; none when it does not exist.
    using Resources = std::function<std::optional<std::string>(std::string_view name)>;

    FileEncryption(std::string publicKey, Resources resources) : publicKey_(std::move(publicKey)), resources_(std::move(resources)) {}

    // The unwrapped texts; throws CipherError when "MCP" is missing or does not fit the public key.
    std::string DecryptedKey();
    std::string DecryptedIV();
    // Forgets what was read from "MCP", so that the next request reads it again.
    void Clear() { encryptedKey_ = encryptedIV_ = ""; }

    std::string aesDecryptFile(std::string_view key, std::string_view iv, std::string_view encryptFile) const;

    static std::string aesDecryptBytes(std::string_view key, std::string_view iv, std::string_view bytes);
    // With the key as pass phrase of StringCipher, or as key of StringCipherRSA.
    static std::string RfcDecryptBytes(std::string_view key, std::string_view bytes);
    static std::string RSADecryptBytes(std::string_view key, std::string_view bytes);

private:
    void GetKey();

    std::string publicKey_;
    Resources resources_;
    std::string encryptedKey_, encryptedIV_;
};

}  // namespace sorvane
