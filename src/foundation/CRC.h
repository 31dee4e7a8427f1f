#pragma once

#include <cstdint>
#include <string_view>

// Cyclic redundancy checks.
namespace sorvane::CRC {

void update_crc_16(uint16_t& crc, uint8_t c);
void update_crc_32(uint32_t& crc, uint8_t c);

// CRC-16/MODBUS.
uint16_t ComputeCRC16(std::string_view array);
// CRC-32/JAMCRC: the common CRC-32 with every bit turned over.
uint32_t ComputeCRC(std::string_view array);

}  // namespace sorvane::CRC
