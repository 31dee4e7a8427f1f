#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "foundation/DateTime.h"
#include "model/APIError.h"
#include "model/LanguageE.h"
#include "server/client/WireFrame.h"

namespace sorvane {

enum class APIRequestFunc : int32_t;

// A request as the game server reads it.
struct ServerRequest {
    std::string ApplicationVersion;
    std::optional<int> DataVersion;  // none while the client has no tables
    int PLY_ID = 0;                  // 0 before the player has an account
    std::string PLY_Password, PLY_Session;
    int RandomNumber = 0;
    std::string Platform, DeviceModel, DeviceID;
    DateTime Time;  // the client's clock, UTC+8
    std::string OperatingSystem;
    LanguageE Language{};

    // Both attempts at a request have the same one, and no two requests do.
    std::string Header;
    APIRequestFunc Func{};
    std::vector<std::string> Arguments;
};

// What a client sent, without the end mark. None when it is no request.
std::optional<ServerRequest> ReadRequest(const WireFrame& frame, std::string_view received);

// The frame of a reply. The payload's fields are joined by "#", and JSON in them is written for the wire.
std::string WriteReply(const WireFrame& frame, APIRequestFunc func, int dataVersion, std::string_view payload);
// The same with a last field that is large and plain ASCII, as the cipher text of a table part.
std::string WriteReply(const WireFrame& frame, APIRequestFunc func, int dataVersion, std::string_view payload, std::string_view tail);
std::string WriteFailure(const WireFrame& frame, APIRequestFunc func, int dataVersion, APIError error);

}  // namespace sorvane
