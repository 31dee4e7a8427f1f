#include "server/client/BaseReplyObj.h"

#include "foundation/Log.h"
#include "foundation/StringExtension.h"
#include "server/client/NetworkManager.h"
#include "server/records/AdvertRecords.h"

namespace sorvane {

namespace {

template <class T>
T Number(std::optional<T> read) {
    if (!read) throw JsonError("a field is no number");
    return *read;
}

}  // namespace

ReplyFields::ReplyFields(std::string_view payload) {
    if (!payload.empty()) fields_ = StringExtension::SplitAt(payload, APIString::D2);
}

void ReplyFields::Need(size_t count) const {
    if (fields_.size() < count) throw JsonError("a field is missing");
}

std::string_view ReplyFields::Next() {
    Need(next_ + 1);
    return fields_[next_++];
}

int ReplyFields::IntOrZero() { return ParseInt(Next()).value_or(0); }
void ReplyFields::ReadNext(int& value) { value = Number(ParseInt(Next())); }
void ReplyFields::ReadNext(int64_t& value) { value = Number(ParseLong(Next())); }
void ReplyFields::ReadNext(NetworkItem& value) { value = NetworkItemFactory::ParseItem(Next()); }
void ReplyFields::ReadNext(std::vector<NetworkItem>& value) { value = NetworkItemFactory::ParseNetworkStringToArray(Next()); }

// The advert part is the rest of a reply.
void ReplyFields::ReadNext(GemeralAds_Replyobj& value) {
    value = GemeralAds_Replyobj::ParseStringArray(Rest());
    next_ = fields_.size();
}

int32_t ReplyFields::EnumValue(std::string_view field, const EnumNames& names) {
    if (std::optional<int32_t> value = names.Find(field)) return *value;
    if (std::optional<int32_t> value = ParseInt(field)) return *value;
    throw JsonError("no member of " + names.Type());
}

void BaseReplyObj::Parse(std::string text) {
    Msg = std::move(text);
    std::vector<std::string_view> parts = StringExtension::SplitAt(Msg, APIString::D1);
    if (parts.size() < 4) {
        Result = ResultEnum::Fail;
        Error = APIError::E_801;
        return;
    }
    func = ParseInt(parts[1]).value_or(0);
    dataVersion = ParseInt(parts[2]).value_or(0);
    json = parts[3];
    try {
        Result = static_cast<ResultEnum>(Number(ParseInt(parts[0])));
        if (Result == ResultEnum::Success) ParseJson(json);
        if (Result == ResultEnum::None || Result == ResultEnum::Fail) Error = static_cast<APIError>(Number(ParseInt(json)));
    } catch (const std::exception& error) {
        FailToRead(error);
    }
}

void BaseReplyObj::ParseJson(std::string_view payload) {
    ReplyFields fields(payload);
    ParseStringArray(fields);
}

void BaseReplyObj::ReadAdverts(ReplyFields& fields, GemeralAds_Replyobj& adverts) {
    fields.Read(adverts);
    Then([&adverts](ServerData& data) { data.UpdateAds(adverts); });
}

void BaseReplyObj::Then(CacheStep step) {
    Then([step = std::move(step)](NetworkManager& server) { step(server.serverData); });
}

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
    if (Error == APIError::NoError) Error = APIError::ServerReplyCantRead;
}

void IntsReplyObj::ParseStringArray(ReplyFields& fields) {
    values.assign(fields.Count(), INT32_MIN);
    for (int& value : values) fields.Read(value);
    ApplyField();
}

}  // namespace sorvane
