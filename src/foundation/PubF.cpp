#include "foundation/PubF.h"

#include <algorithm>
#include <array>
#include <cstdio>
#include <numeric>
#include <stdexcept>

#include "foundation/NumberText.h"
#include "foundation/Rounding.h"
#include "foundation/UnseededRandom.h"
#include "foundation/Utf8.h"

namespace sorvane {

namespace {

constexpr int kKeyStrings = 50, kStartPositions = 60;
// Scrambled characters stay within these codes; adding or taking a key turns round in steps of 99.
constexpr int kLowest = 28, kHighest = 126, kStep = kHighest - kLowest + 1;
constexpr char kUTF8End = 29;

// The scrambled code of every sum of a character and a key character.
constexpr std::array<uint8_t, 511> kFoldDown = [] {
    std::array<uint8_t, 511> table{};
    for (int sum = 0; sum < 511; ++sum) {
        int code = sum;
        while (code > kHighest) code -= kStep;
        table[sum] = static_cast<uint8_t>(code);
    }
    return table;
}();

// The character of every difference of a scrambled code and a key character, from -255 on.
constexpr std::array<uint8_t, 511> kFoldUp = [] {
    std::array<uint8_t, 511> table{};
    for (int difference = -255; difference <= 255; ++difference) {
        int code = difference;
        while (code < kLowest) code += kStep;
        table[difference + 255] = static_cast<uint8_t>(code);
    }
    return table;
}();

// Appends step(character, key character) for every character of the input. The key begins at a position and
// starts over at its end.
template <class Step>
void AppendWithKey(std::string& output, std::string_view input, std::string_view key, int position, Step step) {
    size_t used = output.size(), from = static_cast<size_t>(position) - 1;
    output.resize(used + input.size());
    char* out = output.data() + used;
    for (size_t done = 0; done < input.size(); from = 0) {
        size_t run = std::min(input.size() - done, key.size() - from);
        for (size_t i = 0; i < run; ++i)
            out[done + i] = static_cast<char>(step(static_cast<uint8_t>(input[done + i]), static_cast<uint8_t>(key[from + i])));
        done += run;
    }
}

int64_t Checksum(std::string_view scrambled) {
    return std::accumulate(scrambled.begin(), scrambled.end(), int64_t{0},
                           [](int64_t sum, char c) { return sum + static_cast<uint8_t>(c); });
}

std::string TwoDigits(int number) { return {static_cast<char>('0' + number / 10), static_cast<char>('0' + number % 10)}; }

// Cuts the last characters off a text and returns them.
std::string_view TakeRight(std::string_view& text, int count) {
    std::string_view taken = PubF::Right(text, count);
    text.remove_suffix(taken.size());
    return taken;
}

}  // namespace

PubF::PubF(std::vector<std::string> keyStrings) : keyStrings_(std::move(keyStrings)) {
    auto isSound = [](const std::string& key) {
        return key.size() >= kStartPositions && std::all_of(key.begin(), key.end(), [](char c) { return c >= ' ' && c <= '~'; });
    };
    if (keyStrings_.size() != kKeyStrings || !std::all_of(keyStrings_.begin(), keyStrings_.end(), isSound))
        throw std::invalid_argument("50 key strings of at least 60 printable ASCII characters are needed");
}

std::string PubF::EncodeStr(std::string_view lOldStr) const {
    int keyNumber = Int(Rnd() * kKeyStrings) + 1;
    int start = Int(Rnd() * kStartPositions) + 1;
    if (lOldStr.empty()) return "";
    std::string frame;
    frame.reserve(lOldStr.size() + 32);
    frame = "M ";
    AppendWithKey(frame, lOldStr, getEncodeRndNo(keyNumber), start,
                  [](uint8_t character, uint8_t key) { return kFoldDown[character + key]; });
    std::string checksum = ToText(Checksum(std::string_view(frame).substr(2)));
    frame += TwoDigits(keyNumber) + checksum + std::to_string(checksum.size()) + TwoDigits(start);
    return frame;
}

std::string PubF::DecodeStr(std::string_view lEncodeStr) const {
    if (lEncodeStr.size() < 7 || Left(lEncodeStr, 2) != "M ") return "";
    std::string_view rest = lEncodeStr.substr(2);
    int start = Val(TakeRight(rest, 2));
    int checksumLength = Val(TakeRight(rest, 1));
    if (start < 1 || start > kStartPositions || checksumLength < 1 || checksumLength >= static_cast<int64_t>(rest.size())) return "";
    int64_t checksum = Val(TakeRight(rest, checksumLength));
    if (rest.size() < 3) return "";
    std::string_view key = getEncodeRndNo(Val(TakeRight(rest, 2)));
    if (key.empty() || checksum != Checksum(rest)) return "";
    std::string text;
    AppendWithKey(text, rest, key, start, [](uint8_t code, uint8_t keyCode) { return kFoldUp[code - keyCode + 255]; });
    return text;
}

std::string_view PubF::getEncodeRndNo(int lRndNo) const {
    return lRndNo >= 1 && lRndNo <= static_cast<int>(keyStrings_.size()) ? std::string_view(keyStrings_[lRndNo - 1]) : std::string_view();
}

std::string_view PubF::Mid(std::string_view lStr, int lStart, int lNoofChar) {
    if (lStart < 1 || static_cast<size_t>(lStart) > lStr.size() || lNoofChar <= 0) return {};
    return lStr.substr(lStart - 1, lNoofChar);
}

std::string_view PubF::Left(std::string_view lStr, int lPos) { return Mid(lStr, 1, lPos); }

std::string_view PubF::Right(std::string_view lStr, int lPos) {
    return lPos <= 0 ? std::string_view() : lStr.substr(lStr.size() - std::min<size_t>(lPos, lStr.size()));
}

int PubF::inStr(std::string_view lStr, std::string_view lDelimitor) {
    size_t at = lDelimitor.empty() ? std::string_view::npos : lStr.find(lDelimitor);
    return at == std::string_view::npos ? -1 : static_cast<int>(at) + 1;
}

std::pair<std::string_view, std::string_view> PubF::getData(std::string_view lData, std::string_view lDelimitor) {
    int at = inStr(lData, lDelimitor);
    if (at < 0) return {};
    return {lData.substr(0, at - 1), lData.substr(at - 1 + lDelimitor.size())};
}

int PubF::Val(std::string_view lStr) { return ParseInt(lStr).value_or(0); }
int PubF::Int(float lValue) { return FloorToInt(lValue); }
int PubF::Asc(std::string_view lStr) { return lStr.empty() ? 0 : static_cast<uint8_t>(lStr.front()); }
std::string PubF::Chr(int lAscii) { return {static_cast<char>(lAscii)}; }
std::string PubF::CStr(int lVal) { return ToText(lVal); }

float PubF::Rnd() {
    thread_local UnseededRandom rnd;
    return static_cast<float>(rnd.Next(0, 1000)) / 1000;
}

std::string PubF::gStrToUTF8(std::string_view lStr) {
    if (lStr.empty()) return "";
    std::string digits = std::to_string(lStr.size() - 1) + " ";
    for (char c : lStr) {
        char group[4];
        std::snprintf(group, sizeof group, "%03d", static_cast<uint8_t>(c));
        digits += group;
    }
    return digits + kUTF8End;
}

std::string PubF::gUTF8ToStr(std::string_view lUTF8Str) {
    if (lUTF8Str.find(kUTF8End) == std::string_view::npos) return std::string(lUTF8Str);
    auto [count, groups] = getData(lUTF8Str, " ");
    std::optional<int> last = ParseInt(count);
    if (!last || *last < 0 || groups.size() / 3 <= static_cast<size_t>(*last)) return "";
    std::string bytes;
    for (int i = 0; i <= *last; ++i) {
        std::optional<int> byte = ParseInt(groups.substr(3 * i, 3));
        if (!byte || *byte < 0 || *byte > 255) return "";
        bytes += static_cast<char>(*byte);
    }
    return ReadUtf8(std::move(bytes));
}

}  // namespace sorvane
