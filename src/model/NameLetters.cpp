#include "model/NameLetters.h"

#include <algorithm>
#include <utility>

#include "foundation/Utf8.h"

namespace sorvane {

namespace {

// Blanks, and letters that only keep a place.
constexpr std::u32string_view kUnseen = U" \u00A0\u00AD\u034F\u115F\u1160\u2002\u2003\u2800\u3000\u3164\uFFA0";

// First and last letters.
constexpr std::pair<char32_t, char32_t> kScripts[] = {
    {0x20, 0x7E},       {0xA0, 0x52F},      {0x1E00, 0x1FFF},                                        // Latin, Greek, Cyrillic
    {0x2002, 0x2003},   {0x2010, 0x2027},   {0x2030, 0x205E}, {0x2070, 0x2E7F},                      // no mark that ends a line or turns it
    {0x2E80, 0xA4CF},   {0xF900, 0xFB06},   {0xFE10, 0xFE6F}, {0xFF00, 0xFFEF}, {0x1B000, 0x1B16F},  // Chinese, Japanese and Korean
    {0x1F100, 0x1F2FF}, {0x20000, 0x3FFFF}, {0x1100, 0x11FF}, {0xA960, 0xA97F}, {0xAC00, 0xD7FF},
};

bool IsInScripts(char32_t letter) {
    return std::ranges::any_of(kScripts, [letter](const auto& script) { return letter >= script.first && letter <= script.second; });
}

}  // namespace

bool HasVisibleLetters(std::string_view name) {
    while (!name.empty())
        if (kUnseen.find(TakeLetter(name)) == std::u32string_view::npos) return true;
    return false;
}

bool IsWritable(std::string_view name) {
    while (!name.empty())
        if (!IsInScripts(TakeLetter(name))) return false;
    return true;
}

}  // namespace sorvane
