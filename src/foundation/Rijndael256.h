#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>

namespace sorvane {

// Rijndael with blocks and keys of 256 bits, in CBC mode with PKCS#7 padding: the cipher of the table
// parts and of the player identity file. (AES is the same cipher with blocks of 128 bits.)
class Rijndael256 {
public:
    static constexpr size_t kBlockSize = 32, kKeySize = 32;

    // Raw bytes, 32 each; throws CipherError for other lengths.
    Rijndael256(std::string_view key, std::string_view iv);

    std::string Encrypt(std::string_view plain) const;
    // Throws CipherError when the text is no row of whole blocks or its padding is wrong.
    std::string Decrypt(std::string_view cipher) const;

private:
    static constexpr size_t kRounds = 14;
    using Block = std::array<uint32_t, 8>;
    using RoundKeys = std::array<Block, kRounds + 1>;

    RoundKeys encryptKeys_, decryptKeys_;
    Block iv_;
};

}  // namespace sorvane
