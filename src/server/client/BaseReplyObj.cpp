/*
 * Cuts a reply into result, request number, data version and payload, then reads the payload as
 * data or as an error number. Changes to the client's data wait as steps until ApplyTo runs them.
 * Exceptions in either phase turn the reply into a failure.
 */
#include "server/client/BaseReplyObj.h"

#include "foundation/Log.h"
#include "foundation/StringExtension.h"
#include "server/client/NetworkManager.h"

namespace sorvane {

namespace {

int Number(std::string_view text) {
    int number = 0;
    MessageFields(text).Read(number);
    return number;
}

}  // namespace

void BaseReplyObj::Parse(std::string text) {
    // Stored before it is cut, because the parts are views into Msg.
    Msg = std::move(text);
    std::vector<std::string_view> parts = StringExtension::SplitAt(Msg, APIString::D1);
    if (parts.size() < 4) {
        Result = ResultEnum::Fail;
        Error = APIError::E_801;
        return;
    }
    // Read ahead of the payload, so that FailToRead can name the request.
    func = ParseInt(parts[1]).value_or(0);
    dataVersion = ParseInt(parts[2]).value_or(0);
    json = parts[3];
    try {
        Result = static_cast<ResultEnum>(Number(parts[0]));
        if (Result == ResultEnum::Success) ParseJson(json);
        if (Result == ResultEnum::None || Result == ResultEnum::Fail) Error = static_cast<APIError>(Number(json));
    } catch (const std::exception& error) {
        FailToRead(error);
    }
}

void BaseReplyObj::ParseJson(std::string_view payload) {
    MessageFields fields(payload);
    ParseStringArray(fields);
}

void BaseReplyObj::Then(CacheStep step) {
    Then([step = std::move(step)](NetworkManager& server) { step(server.serverData); });
}

// A step that throws stops those after it, but what earlier steps changed remains. The list is
// cleared either way, so a second call repeats nothing.
void BaseReplyObj::ApplyTo(NetworkManager& server) {
    try {
        for (const ServerStep& step : steps_) step(server);
    } catch (const std::exception& error) {
        FailToRead(error);
    }
    steps_.clear();
}

void BaseReplyObj::FailToRead(const std::exception& error) {
    LogWarning("The reply to request " + ToText(func) + " cannot be read: " + error.what());
    Result = ResultEnum::Fail;
    // An error that is already known is kept.
    if (Error == APIError::NoError) Error = APIError::ServerReplyCantRead;
}

void IntsReplyObj::ParseStringArray(MessageFields& fields) {
    // One value per field, each INT32_MIN until it is read.
    values.assign(fields.Count(), INT32_MIN);
    for (int& value : values) fields.Read(value);
    ApplyField();
}

}  // namespace sorvane
