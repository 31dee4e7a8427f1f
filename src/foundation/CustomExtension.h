#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "foundation/EncryptInt.h"
#include "foundation/Vector.h"

// Small conversions of numbers.
namespace sorvane::CustomExtension {

constexpr int BoolToInt(bool b) { return b ? 1 : 0; }
constexpr bool IntToBool(int i) { return i != 0; }

// org + change, within min and max; max is looked at first. For a value alone use Clamp of Rounding.h.
float Clamp(float org, float change, float min, float max);

// Quarter turns about the y axis.
inline Vector3 TurnLeft(Vector3 org) { return {-org.z, org.y, org.x}; }
inline Vector3 TurnRight(Vector3 org) { return {org.z, org.y, -org.x}; }

// Upper-case hexadecimal digits without leading zeros, after "-" for a negative value.
std::string ToHexString(int32_t value);
std::string ToHexString(int64_t value);
// Either letter case, blanks around, "-" in front; no prefix. Eight (16) digits read as two's complement.
std::optional<int32_t> HexToInt(std::string_view hexValue);
std::optional<int64_t> HexToLong(std::string_view hexValue);

inline std::vector<EncryptInt> ToEncryptIntArray(const std::vector<int>& value) { return {value.begin(), value.end()}; }
inline std::vector<int> ToIntArray(const std::vector<EncryptInt>& value) { return {value.begin(), value.end()}; }

// ---- nothing calls it: a number is read by ParseInt in NumberText.h ----

// Digits only, wrapping around beyond 32 bits; the empty text is 0.
std::optional<int32_t> IntParseFast(std::string_view s);

}  // namespace sorvane::CustomExtension
