#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "foundation/PubF.h"

namespace sorvane {

// The marks of the protocol. No text inside a message may hold one.
namespace APIString {

inline constexpr char EndSign = '\x04';         // ends every frame
inline constexpr char LargeDataSplit = '\x03';  // in a reply, stands before and after the scrambled part
inline constexpr char D1 = '$';                 // between the parts of a message
inline constexpr char D2 = '#';                 // between the fields of a part

}  // namespace APIString

// How a message looks on the wire, in both directions: its bytes in Base64, scrambled, and the end mark. It hides a
// message from a casual glance and protects nothing. Safe from any thread.
class WireFrame {
public:
    // The key strings of the deployment; client and server hold the same ones.
    explicit WireFrame(std::vector<std::string> keyStrings) : scrambler_(std::move(keyStrings)) {}

    std::string Encrypt(std::string_view message) const;
    // A reply whose last field is large and plain ASCII: it travels as it is, after the scrambled rest.
    std::string EncryptWithTail(std::string_view message, std::string_view tail) const;

    // What was received, without the end mark. The empty text when it cannot be read.
    std::string Decrypt(std::string text) const;

private:
    PubF scrambler_;
};

}  // namespace sorvane
