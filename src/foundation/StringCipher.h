#pragma once

#include <string>
#include <string_view>

// Enciphers a text under a pass phrase; the player identity file keeps its texts so.
namespace sorvane::StringCipher {

// Base64 of a random salt, a random IV and the cipher text: equal texts never look alike.
std::string Encrypt(std::string_view plainText, std::string_view passPhrase);
// Throws CipherError for a malformed text and, nearly always, for a wrong pass phrase.
std::string Decrypt(std::string_view cipherText, std::string_view passPhrase);

}  // namespace sorvane::StringCipher
