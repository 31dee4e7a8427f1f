#pragma once

#include <cstddef>
#include <stdexcept>
#include <string>
#include <string_view>

// What the game takes from the crypto library. Digests, keys and cipher texts are raw bytes.

namespace sorvane {

// A key, cipher text or pass phrase that does not fit. Its message holds none of them.
class CipherError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// Bytes that nobody can guess.
std::string RandomBytes(size_t count);

std::string Md5(std::string_view bytes);
std::string Sha256(std::string_view bytes);

// PBKDF2 with HMAC-SHA-1.
std::string DeriveKey(std::string_view passPhrase, std::string_view salt, int iterations, size_t length);

// AES in CBC mode with PKCS#7 padding. The key has 32 bytes, the IV 16.
std::string EncryptAes(std::string_view plain, std::string_view key, std::string_view iv);
std::string DecryptAes(std::string_view cipher, std::string_view key, std::string_view iv);

}  // namespace sorvane
