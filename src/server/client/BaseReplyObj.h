#pragma once

#include <exception>
#include <functional>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "foundation/Json.h"
#include "foundation/Members.h"
#include "foundation/NumberText.h"
#include "model/APIError.h"
#include "model/NetworkItem.h"
#include "server/client/NetClient.h"
#include "server/client/WireFrame.h"

namespace sorvane {

class NetworkManager;
struct GemeralAds_Replyobj;
class ServerData;

SORVANE_ENUM(ResultEnum, None = 0, Success = 1, Fail = 2)

// The fields of a reply's payload, read one after the other. Reading throws when the next one is missing or is not
// what it should be.
class ReplyFields {
public:
    // An empty payload has no fields.
    explicit ReplyFields(std::string_view payload);

    template <class... T>
    void Read(T&... values) {
        (ReadNext(values), ...);
    }
    // A number, or 0 for a field that is none.
    int IntOrZero();

    size_t Count() const { return fields_.size(); }
    // Throws when there are fewer fields in all.
    void Need(size_t count) const;
    // The fields not read yet.
    std::span<const std::string_view> Rest() const { return std::span(fields_).subspan(next_); }
    bool HasMore() const { return next_ < fields_.size(); }

private:
    std::string_view Next();
    void ReadNext(int& value);
    void ReadNext(int64_t& value);
    void ReadNext(bool& value) { value = Next() == "1"; }
    void ReadNext(std::string& value) { value = Next(); }
    void ReadNext(std::string_view& value) { value = Next(); }
    void ReadNext(NetworkItem& value);
    void ReadNext(GemeralAds_Replyobj& value);
    void ReadNext(std::vector<NetworkItem>& value);
    static int32_t EnumValue(std::string_view field, const EnumNames& names);

    template <NamedEnum E>
    void ReadNext(E& value) {
        value = static_cast<E>(EnumValue(Next(), NamesOf(E{})));
    }

    // Everything else is JSON. Where the server sent nothing, a list is empty; a record must be there.
    template <class T>
    void ReadNext(T& value) {
        std::optional<std::optional<T>> read = FromJson<std::optional<T>>(Next());
        if (read && *read) {
            value = std::move(**read);
        } else {
            if (IsRecord<T> || std::is_same_v<T, DateTime>) throw JsonError("a record is missing");
            value = T();
        }
    }

    std::vector<std::string_view> fields_;
    size_t next_ = 0;
};

// One field as a server writes it: texts and numbers as they are, items as item text, all else as JSON.
inline std::string FieldText(const std::string& text) { return text; }
inline std::string FieldText(const char* text) { return text; }
inline std::string FieldText(int number) { return ToText(number); }
inline std::string FieldText(int64_t number) { return ToText(number); }
inline std::string FieldText(bool flag) { return flag ? "1" : "0"; }
inline std::string FieldText(const NetworkItem& item) { return item.ToString(); }
inline std::string FieldText(const std::vector<NetworkItem>& items) { return NetworkItemFactory::ParseItemsToString(items); }
template <class T>
std::string FieldText(const T& record) {
    return ToJson(record, {.ForWire = true});
}

template <class... T>
std::string WriteFields(const T&... values) {
    std::string payload;
    ((payload += FieldText(values), payload += APIString::D2), ...);
    if (!payload.empty()) payload.pop_back();
    return payload;
}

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
    virtual void ParseStringArray(ReplyFields&) {}

    // The advert part, and what it changes.
    void ReadAdverts(ReplyFields& fields, GemeralAds_Replyobj& adverts);

private:
    void FailToRead(const std::exception& error);

    std::vector<ServerStep> steps_;
};

// A reply whose fields are the members of one or more plain structs, in their order: client and server read and write the
// same list. What a struct changes in the cache stands in its UpdateToServerData, and stays when a later one cannot be read.
template <class... Parts>
struct ReplyOf : BaseReplyObj, Parts... {
    // The payload, for a server.
    static std::string Write(const Parts&... parts) {
        return std::apply([](const auto&... members) { return WriteFields(members...); }, std::tuple_cat(MembersOf(parts)...));
    }

protected:
    void ParseStringArray(ReplyFields& fields) override { (Take(fields, static_cast<Parts&>(*this)), ...); }

private:
    template <class Part>
    void Take(ReplyFields& fields, Part& part) {
        std::apply([&](auto&... members) { fields.Read(members...); }, MembersOf(part));
        if constexpr (requires { &Part::UpdateToServerData; }) Then([&part](ServerData& data) { part.UpdateToServerData(data); });
    }
};

// The fields as they are.
struct StringsReplyObj : BaseReplyObj {
    std::vector<std::string> values;

protected:
    void ParseStringArray(ReplyFields& fields) override { values.assign(fields.Rest().begin(), fields.Rest().end()); }
};

// Every field a number.
struct IntsReplyObj : BaseReplyObj {
    // From the first field on that is no number, all are the smallest one.
    std::vector<int> values;

protected:
    void ParseStringArray(ReplyFields& fields) override;
    virtual void ApplyField() {}
};

}  // namespace sorvane
