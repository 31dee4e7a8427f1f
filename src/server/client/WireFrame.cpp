#include "server/client/WireFrame.h"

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

std::string WireFrame::Decrypt(std::string_view text) const {
    std::string_view tail;
    const bool hasTail = text.starts_with(LargeDataSplit);
    if (hasTail) {
        text.remove_prefix(1);
        size_t middle = text.find(LargeDataSplit);
        if (middle == std::string_view::npos) return "";
        tail = text.substr(middle + 1);
        tail = tail.substr(0, tail.find(LargeDataSplit));
        text = text.substr(0, middle);
    }
    std::string message = ReadUtf8(FromBase64(scrambler_.DecodeStr(text)).value_or(""));
    if (message.empty()) return "";
    if (hasTail) {
        message.reserve(message.size() + 1 + tail.size());
        (message += D2) += tail;
    }
    return message;
}

}  // namespace sorvane
