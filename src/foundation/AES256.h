#pragma once

#include <string>
#include <string_view>

#include "foundation/Rijndael256.h"

// Deciphers the table parts that the game server sends; key, IV and cipher text travel as Base64.
// Despite the name it is the cipher with blocks of 256 bits. Malformed input throws CipherError.
namespace sorvane::AES256 {

Rijndael256 CreateAES(std::string_view key, std::string_view iv);
// With a fresh random key and IV; GenerateKey also gives them as the texts that travel.
Rijndael256 CreateAES();
Rijndael256 GenerateKey(std::string& key, std::string& iv);

std::string Encrypt(const Rijndael256& aes, std::string_view input);
std::string Decrypt(const Rijndael256& aes, std::string_view input);

}  // namespace sorvane::AES256
