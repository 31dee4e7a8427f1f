/*
 * Computes two checksums a byte at a time from tables made at compile time. Both work with the
 * lowest bit first, so the remainder shifts right. The update functions carry a running value that
 * the caller keeps.
 */
#include "foundation/CRC.h"

#include <array>

namespace sorvane::CRC {

namespace {

// Entry i is what eight single-bit steps make of the byte i, so an update needs one lookup.
template <class Number>
constexpr std::array<Number, 256> Table(Number polynomial) {
    std::array<Number, 256> table{};
    for (int i = 0; i < 256; ++i) {
        Number value = static_cast<Number>(i);
        for (int bit = 0; bit < 8; ++bit) value = static_cast<Number>(value >> 1 ^ (value & 1 ? polynomial : 0));
        table[i] = value;
    }
    return table;
}

constexpr auto kTable16 = Table<uint16_t>(0xA001);
constexpr auto kTable32 = Table<uint32_t>(0xEDB88320);

}  // namespace

void update_crc_16(uint16_t& crc, uint8_t c) { crc = static_cast<uint16_t>(crc >> 8 ^ kTable16[(crc ^ c) & 0xFF]); }
void update_crc_32(uint32_t& crc, uint8_t c) { crc = crc >> 8 ^ kTable32[(crc ^ c) & 0xFF]; }

uint16_t ComputeCRC16(std::string_view array) {
    uint16_t crc = 0xFFFF;
    for (char c : array) update_crc_16(crc, static_cast<uint8_t>(c));
    return crc;
}

uint32_t ComputeCRC(std::string_view array) {
    // The update function neither sets this start value nor inverts the end. Empty input returns
    // 0xFFFFFFFF.
    uint32_t crc = 0xFFFFFFFF;
    for (char c : array) update_crc_32(crc, static_cast<uint8_t>(c));
    return crc;
}

}  // namespace sorvane::CRC
