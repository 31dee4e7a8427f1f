/*
 * Reads requests and writes replies on the game server's side of the protocol. A request is
 * deciphered by WireFrame and split at D1 into header, function number and arguments, then the
 * header and arguments at D2. Replies and failures share one layout, built by Message, and differ
 * in the result number and the payload before WireFrame frames them.
 */
#include "server/client/ServerFrame.h"

#include "foundation/EnumExtension.h"
#include "foundation/StringExtension.h"
#include "model/APIRequestFunc.h"
#include "server/client/BaseReplyObj.h"

namespace sorvane {

using namespace APIString;
using namespace StringExtension;

namespace {

// Four parts joined by D1: function 12 at data version 7 with the payload "a#b" gives the result's
// number followed by "$12$7$a#b".
std::string Message(ResultEnum result, APIRequestFunc func, int dataVersion, std::string_view payload) {
    std::string message = ToText(EnumExtension::ToInt(result)) + D1 + ToText(EnumExtension::ToInt(func)) + D1 + ToText(dataVersion) + D1;
    return message.append(payload);
}

}  // namespace

std::optional<ServerRequest> ReadRequest(const WireFrame& frame, std::string_view received) {
    const std::string message = frame.Decrypt(std::string(received));
    const std::vector<std::string_view> parts = SplitAt(message, D1);
    const std::vector<std::string_view> header = SplitAt(parts[0], D2);
    // The header is read by position below, so its 12 fields must all be there. A frame that
    // Decrypt cannot read comes back empty and is turned away here too.
    if (parts.size() != 3 || header.size() != 12) return std::nullopt;
    const std::optional<int> func = ParseInt(parts[1]);
    if (!func) return std::nullopt;
    // Numbers that do not parse become 0, except DataVersion, which stays none. The fields are
    // copied because the views point into message, which ends with this call.
    ServerRequest request{
        .ApplicationVersion = std::string(header[0]),
        .DataVersion = ParseInt(header[1]),
        .PLY_ID = ParseInt(header[2]).value_or(0),
        .PLY_Password = std::string(header[3]),
        .PLY_Session = std::string(header[4]),
        .RandomNumber = ParseInt(header[5]).value_or(0),
        .Platform = std::string(header[6]),
        .DeviceModel = std::string(header[7]),
        .DeviceID = std::string(header[8]),
        .Time = {ParseLong(header[9]).value_or(0)},
        .OperatingSystem = std::string(header[10]),
        .Language = static_cast<LanguageE>(ParseInt(header[11]).value_or(0)),
        .Header = std::string(parts[0]),
        .Func = static_cast<APIRequestFunc>(*func),
    };
    // No argument and one empty argument look the same.
    if (!parts[2].empty())
        for (std::string_view argument : SplitAt(parts[2], D2)) request.Arguments.emplace_back(argument);
    return request;
}

std::string WriteReply(const WireFrame& frame, APIRequestFunc func, int dataVersion, std::string_view payload) {
    return frame.Encrypt(Message(ResultEnum::Success, func, dataVersion, payload));
}

// The tail stays out of the scrambled message. Decrypt puts it back behind a D2, so it reads as
// one more field of the payload.
std::string WriteReply(const WireFrame& frame, APIRequestFunc func, int dataVersion, std::string_view payload, std::string_view tail) {
    return frame.EncryptWithTail(Message(ResultEnum::Success, func, dataVersion, payload), tail);
}

// The payload of a failure is the error's number alone.
std::string WriteFailure(const WireFrame& frame, APIRequestFunc func, int dataVersion, APIError error) {
    return frame.Encrypt(Message(ResultEnum::Fail, func, dataVersion, ToText(EnumExtension::ToInt(error))));
}

}  // namespace sorvane
