#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace sorvane {

// Scrambles the text of every message between client and game server. Both hold the same key strings in
// the same order. It hides a message from a casual glance; it protects nothing. Safe from any thread.
class PubF {
public:
    // Throws std::invalid_argument unless there are 50 texts of at least 60 printable ASCII characters.
    explicit PubF(std::vector<std::string> keyStrings);

    // "M ", the scrambled text, key number (2 digits), checksum, its length (1 digit), start position (2 digits).
    // Restores exactly what holds only the characters 28 to 126, as Base64 does. The empty text stays empty, and
    // one of 8 million characters or more can outgrow the form and is then lost.
    std::string EncodeStr(std::string_view lOldStr) const;
    // The empty text for a malformed frame.
    std::string DecodeStr(std::string_view lEncodeStr) const;

    // Key string 1 to 50; the empty text for other numbers.
    std::string_view getEncodeRndNo(int lRndNo) const;

    // ---- small text functions; positions count from 1 and nothing fails ----

    static std::string_view Mid(std::string_view lStr, int lStart, int lNoofChar);
    static std::string_view Left(std::string_view lStr, int lPos);
    static std::string_view Right(std::string_view lStr, int lPos);
    // -1 when it does not occur or either text is empty.
    static int inStr(std::string_view lStr, std::string_view lDelimitor);
    // What stands before and after the first delimiter; both empty without one.
    static std::pair<std::string_view, std::string_view> getData(std::string_view lData, std::string_view lDelimitor);
    static int Val(std::string_view lStr);
    static int Int(float lValue);
    static int Len(std::string_view lStr) { return static_cast<int>(lStr.size()); }
    static int Asc(std::string_view lStr);
    static std::string Chr(int lAscii);
    static std::string CStr(int lVal);
    // From 0 to 0.999, in thousandths.
    static float Rnd();
    // UTF-8 as digits: the number of bytes less one, a blank, three digits a byte, character 29.
    static std::string gStrToUTF8(std::string_view lStr);
    // Also takes a text that is not in this form, and returns it unchanged.
    static std::string gUTF8ToStr(std::string_view lUTF8Str);

private:
    std::vector<std::string> keyStrings_;
};

}  // namespace sorvane
