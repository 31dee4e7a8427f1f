/*
 * Turns messages into frames and back. Both encoders end the frame with EndSign, while Decrypt
 * expects text from which it has been taken off. A leading LargeDataSplit tells Decrypt that a
 * plain tail follows the scrambled head.
 */
#include "server/client/WireFrame.h"

#include <algorithm>

#include "foundation/Base64.h"
#include "foundation/Utf8.h"

namespace sorvane {

using namespace APIString;

std::string WireFrame::Encrypt(std::string_view message) const { return scrambler_.EncodeStr(ToBase64(message)) + EndSign; }

std::string WireFrame::EncryptWithTail(std::string_view message, std::string_view tail) const {
    std::string frame = LargeDataSplit + scrambler_.EncodeStr(ToBase64(message)) + LargeDataSplit;
    frame.reserve(frame.size() + tail.size() + 1);
    return frame.append(tail) += EndSign;
}

std::string WireFrame::Decrypt(std::string text) const {
    // Text that is not Base64 reads as empty, which callers take as unreadable.
    auto read = [&](std::string_view scrambled) { return ReadUtf8(FromBase64(scrambler_.DecodeStr(scrambled)).value_or("")); };
    if (!text.starts_with(LargeDataSplit)) return read(text);
    const size_t middle = text.find(LargeDataSplit, 1);
    if (middle == std::string::npos) return "";
    const std::string head = read(std::string_view(text).substr(1, middle - 1));
    if (head.empty()) return "";
    // The tail is large: it stays where it is, and the head takes the place of its scrambled form.
    text.resize(std::min(text.size(), text.find(LargeDataSplit, middle + 1)));
    // Replaces both marks and the scrambled head between them: with middle at 9, the first 10
    // characters. The cut above comes first because middle counts in the old text.
    text.replace(0, middle + 1, head + D2);
    return text;
}

}  // namespace sorvane
