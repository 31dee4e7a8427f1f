#pragma once

#include <exception>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "model/APIError.h"
#include "server/client/Fields.h"
#include "server/client/NetClient.h"

namespace sorvane {

class NetworkManager;
class ServerData;

SORVANE_ENUM(ResultEnum, None = 0, Success = 1, Fail = 2)

// What came of a request. A reply is read on a worker and touches nothing but itself there; what it changes in the
// cache it only writes down, and the main thread does that just before the listener is called. Whoever still needs it
// after that keeps it alive with shared_from_this.
class BaseReplyObj : public std::enable_shared_from_this<BaseReplyObj> {
public:
    BaseReplyObj() = default;
    BaseReplyObj(const BaseReplyObj&) = delete;
    virtual ~BaseReplyObj() = default;

    // Anything but Success is a failure. Without an answer from the server, Error stays NoError.
    ResultEnum Result = ResultEnum::None;
    sorvane::NetClientStatus NetClientStatus = sorvane::NetClientStatus::None;
    std::string Msg;  // the whole text; never logged
    APIError Error = APIError::NoError;
    int dataVersion = 0;
    int func = 0;
    std::string_view json;  // the payload, inside Msg

    // Reads the text of a reply. Never throws: what cannot be read becomes a failure.
    void Parse(std::string text);
    // Carries out what the reply changes, in order. A step that fails makes the reply a failure and is the last.
    void ApplyTo(NetworkManager& server);

    using ServerStep = std::function<void(NetworkManager&)>;
    using CacheStep = std::function<void(ServerData&)>;
    // Writes a step down. Steps stay when a later field cannot be read.
    void Then(ServerStep step) { steps_.push_back(std::move(step)); }
    void Then(CacheStep step);

protected:
    // Reads the payload of a success; throws when it cannot.
    virtual void ParseJson(std::string_view payload);
    virtual void ParseStringArray(MessageFields&) {}

private:
    void FailToRead(const std::exception& error);

    std::vector<ServerStep> steps_;
};

// A reply whose fields are the members of one or more plain structs, in their order: client and server read and write the
// same list. What a struct changes stands in its UpdateToServerData, or in UpdateToServer where it is more than the cache, and
// stays when a later struct can't be read.
template <class... Parts>
struct ReplyOf : BaseReplyObj, Parts... {
    // The payload, for a server.
    static std::string Write(const Parts&... parts) { return WriteFields(parts...); }

protected:
    void ParseStringArray(MessageFields& fields) override { (Take<Parts>(fields), ...); }

    template <class Part>
    void Take(MessageFields& fields) {
        Part& part = *this;
        fields.Read(part);
        if constexpr (requires(ServerData & data) { part.UpdateToServerData(data); })
            Then([&part](ServerData& data) { part.UpdateToServerData(data); });
        if constexpr (requires(NetworkManager & server) { part.UpdateToServer(server); })
            Then([&part](NetworkManager& server) { part.UpdateToServer(server); });
    }
};

// The same, and nothing changes unless all fields are there.
template <class... Parts>
struct WholeReplyOf : ReplyOf<Parts...> {
protected:
    void ParseStringArray(MessageFields& fields) override {
        size_t needed = 0;
        const auto count = [&]<class V>(const V&) {
            needed += !requires { &V::IsLastIfAny; };
        };
        (ForEachField(static_cast<const Parts&>(*this), count), ...);
        fields.Need(needed);
        ReplyOf<Parts...>::ParseStringArray(fields);
    }
};

// The fields as they are.
struct StringsReplyObj : BaseReplyObj {
    std::vector<std::string> values;

protected:
    void ParseStringArray(MessageFields& fields) override { values.assign(fields.Rest().begin(), fields.Rest().end()); }
};

// Every field a number.
struct IntsReplyObj : BaseReplyObj {
    // From the first field on that is no number, all are the smallest one.
    std::vector<int> values;

protected:
    void ParseStringArray(MessageFields& fields) override;
    virtual void ApplyField() {}
};

// ---- no request answers with this ----

struct SampleReplyObj : BaseReplyObj {};

}  // namespace sorvane
