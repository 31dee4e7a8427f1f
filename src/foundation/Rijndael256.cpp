#include "foundation/Rijndael256.h"

#include <bit>
#include <cstring>
#include <future>
#include <vector>

#include "foundation/Crypto.h"

namespace sorvane {

namespace {

using Bytes = std::array<uint8_t, 256>;
// One table for each byte of a word; a word holds one column of the block, its first row lowest.
using Words = std::array<std::array<uint32_t, 256>, 4>;
using Block = std::array<uint32_t, 8>;

// Multiplication in the field of 2^8 elements.
constexpr uint8_t Times(uint8_t a, uint8_t b) {
    uint8_t product = 0;
    for (; b != 0; b >>= 1, a = static_cast<uint8_t>(a << 1 ^ (a & 0x80 ? 0x1B : 0)))
        if (b & 1) product ^= a;
    return product;
}

constexpr Bytes kSubstitute = [] {
    Bytes table{};
    // p runs through all elements but 0 as the powers of 3, q through their inverses.
    uint8_t p = 1, q = 1;
    do {
        p = Times(p, 3);
        q = Times(q, 0xF6);
        table[p] = static_cast<uint8_t>(q ^ std::rotl(q, 1) ^ std::rotl(q, 2) ^ std::rotl(q, 3) ^ std::rotl(q, 4) ^ 0x63);
    } while (p != 1);
    table[0] = 0x63;
    return table;
}();

constexpr Bytes kRestore = [] {
    Bytes table{};
    for (int i = 0; i < 256; ++i) table[kSubstitute[i]] = static_cast<uint8_t>(i);
    return table;
}();

// What one byte adds to its column once it is substituted and multiplied by the four factors.
constexpr Words MixTables(const Bytes& substitute, std::array<uint8_t, 4> factors) {
    Words tables{};
    for (int i = 0; i < 256; ++i) {
        uint32_t word = 0;
        for (int row = 0; row < 4; ++row) word |= static_cast<uint32_t>(Times(substitute[i], factors[row])) << 8 * row;
        for (int row = 0; row < 4; ++row) tables[row][i] = std::rotl(word, 8 * row);
    }
    return tables;
}

constexpr Words kEncrypt = MixTables(kSubstitute, {2, 1, 1, 3});
constexpr Words kDecrypt = MixTables(kRestore, {14, 9, 13, 11});

// How far the rows of a block are moved against each other; the other way round to decipher.
constexpr std::array<int, 4> kForward{0, 1, 3, 4}, kBackward{0, 7, 5, 4};

constexpr uint8_t Byte(uint32_t word, int row) { return static_cast<uint8_t>(word >> 8 * row); }

template <const Words& tables, const std::array<int, 4>& shifts>
inline Block MixRound(const Block& block, const Block& key) {
    Block next;
#pragma GCC unroll 8
    for (int column = 0; column < 8; ++column)
        next[column] = tables[0][Byte(block[column], 0)] ^ tables[1][Byte(block[(column + shifts[1]) % 8], 1)] ^
                       tables[2][Byte(block[(column + shifts[2]) % 8], 2)] ^ tables[3][Byte(block[(column + shifts[3]) % 8], 3)] ^
                       key[column];
    return next;
}

// The last round does not mix the columns.
template <const Bytes& substitute, const std::array<int, 4>& shifts>
inline Block LastRound(const Block& block, const Block& key) {
    Block next;
    for (int column = 0; column < 8; ++column) {
        uint32_t word = 0;
        for (int row = 0; row < 4; ++row)
            word |= static_cast<uint32_t>(substitute[Byte(block[(column + shifts[row]) % 8], row)]) << 8 * row;
        next[column] = word ^ key[column];
    }
    return next;
}

inline Block operator^(Block a, const Block& b) {
    for (int i = 0; i < 8; ++i) a[i] ^= b[i];
    return a;
}

template <const Words& tables, const Bytes& substitute, const std::array<int, 4>& shifts, class RoundKeys>
inline Block Run(const Block& input, const RoundKeys& keys) {
    Block block = input ^ keys.front();
    for (size_t round = 1; round + 1 < keys.size(); ++round) block = MixRound<tables, shifts>(block, keys[round]);
    return LastRound<substitute, shifts>(block, keys.back());
}

Block Load(const char* bytes) {
    Block block;
    std::memcpy(block.data(), bytes, sizeof block);
    if constexpr (std::endian::native == std::endian::big)
        for (uint32_t& word : block) word = __builtin_bswap32(word);
    return block;
}

void Store(Block block, char* bytes) {
    if constexpr (std::endian::native == std::endian::big)
        for (uint32_t& word : block) word = __builtin_bswap32(word);
    std::memcpy(bytes, block.data(), sizeof block);
}

constexpr size_t kPieceSize = 1 << 20;

uint32_t SubstituteWord(uint32_t word) {
    uint32_t result = 0;
    for (int row = 0; row < 4; ++row) result |= static_cast<uint32_t>(kSubstitute[Byte(word, row)]) << 8 * row;
    return result;
}

}  // namespace

Rijndael256::Rijndael256(std::string_view key, std::string_view iv) {
    if (key.size() != kKeySize || iv.size() != kBlockSize) throw CipherError("key and IV must have 32 bytes each");
    iv_ = Load(iv.data());
    encryptKeys_[0] = Load(key.data());
    uint8_t constant = 1;
    for (size_t round = 1; round <= kRounds; ++round, constant = Times(constant, 2)) {
        const Block& before = encryptKeys_[round - 1];
        Block& next = encryptKeys_[round];
        next[0] = before[0] ^ SubstituteWord(std::rotr(before[7], 8)) ^ constant;
        for (int column = 1; column < 8; ++column)
            next[column] = before[column] ^ (column == 4 ? SubstituteWord(next[3]) : next[column - 1]);
    }
    for (size_t round = 0; round <= kRounds; ++round) {
        decryptKeys_[round] = encryptKeys_[kRounds - round];
        if (round == 0 || round == kRounds) continue;
        // The middle keys are mixed as the columns are; substituting first undoes the table's own step.
        for (uint32_t& word : decryptKeys_[round])
            word = kDecrypt[0][kSubstitute[Byte(word, 0)]] ^ kDecrypt[1][kSubstitute[Byte(word, 1)]] ^
                   kDecrypt[2][kSubstitute[Byte(word, 2)]] ^ kDecrypt[3][kSubstitute[Byte(word, 3)]];
    }
}

std::string Rijndael256::Encrypt(std::string_view plain) const {
    size_t padding = kBlockSize - plain.size() % kBlockSize;
    std::string cipher;
    cipher.reserve(plain.size() + padding);
    cipher = plain;
    cipher.append(padding, static_cast<char>(padding));
    Block chain = iv_;
    for (size_t at = 0; at < cipher.size(); at += kBlockSize) {
        chain = Run<kEncrypt, kSubstitute, kForward>(Load(&cipher[at]) ^ chain, encryptKeys_);
        Store(chain, &cipher[at]);
    }
    return cipher;
}

std::string Rijndael256::Decrypt(std::string_view cipher) const {
    if (cipher.empty() || cipher.size() % kBlockSize != 0) throw CipherError("the cipher text has no whole blocks");
    std::string plain(cipher.size(), '\0');
    auto decrypt = [&](size_t from, size_t to) {
        Block chain = from == 0 ? iv_ : Load(&cipher[from - kBlockSize]);
        for (size_t at = from; at < to; at += kBlockSize) {
            Block block = Load(&cipher[at]);
            Store(Run<kDecrypt, kRestore, kBackward>(block, decryptKeys_) ^ chain, &plain[at]);
            chain = block;
        }
    };
    // A block needs no more than the cipher text before it, so a long text is deciphered in pieces side by side.
    std::vector<std::future<void>> pieces;
    size_t from = 0;
    for (; cipher.size() - from > 2 * kPieceSize; from += kPieceSize)
        pieces.push_back(std::async(std::launch::async, decrypt, from, from + kPieceSize));
    decrypt(from, cipher.size());
    for (std::future<void>& piece : pieces) piece.get();
    size_t padding = static_cast<uint8_t>(plain.back());
    if (padding == 0 || padding > kBlockSize || plain.find_last_not_of(plain.back()) + 1 + padding > plain.size())
        throw CipherError("the cipher text does not fit the key");
    plain.resize(plain.size() - padding);
    return plain;
}

}  // namespace sorvane
