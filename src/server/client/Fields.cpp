/*
 * Turns single fields of a message into values and back, for the forms that need more than a cast.
 * MessageFields splits the payload once and then moves forward through it; each ReadNext takes its
 * text from there. Whatever is missing or malformed throws JsonError.
 */
#include "server/client/Fields.h"

#include "foundation/StringExtension.h"
#include "server/records/AdvertRecords.h"

namespace sorvane {

namespace {

template <class T>
T Number(std::optional<T> read) {
    if (!read) throw JsonError("a field is no number");
    return *read;
}

}  // namespace

std::string EncodedText::ToField() const { return StringExtension::UTF8Encode(*this); }
// The second argument is the fallback: a field that is not encoded is taken as it stands.
void EncodedText::FromField(std::string_view field) { assign(StringExtension::TryUTF8Decode(field, field)); }

std::string JsonText::ToField() const {
    // The marks can occur only inside JSON strings, where an escape means the same character. A
    // JSON reader undoes it, so FromField has nothing to do.
    std::string text;
    for (char c : *this) c == APIString::D1 ? text += "\\u0024" : c == APIString::D2 ? text += "\\u0023" : text += c;
    return text;
}

void PlainDate::FromField(std::string_view field) {
    DateTime::operator=(StringExtension::ToDateTime(field));
    // The default date stands for failure, so a field that holds exactly that date is refused too.
    if (*this == DateTime()) throw JsonError("a date is malformed");
}

MessageFields::MessageFields(std::string_view payload) {
    if (!payload.empty()) fields_ = StringExtension::SplitAt(payload, APIString::D2);
}

void MessageFields::Need(size_t count) const {
    if (fields_.size() < count) throw JsonError("a field is missing");
}

std::string_view MessageFields::Next() {
    // Checked before next_ moves, so a failed read does not advance.
    Need(next_ + 1);
    return fields_[next_++];
}

void MessageFields::ReadNext(int& value) { value = Number(ParseInt(Next())); }
void MessageFields::ReadNext(int64_t& value) { value = Number(ParseLong(Next())); }
void MessageFields::ReadNext(NetworkItem& value) { value = NetworkItemFactory::ParseItem(Next()); }
void MessageFields::ReadNext(std::optional<NetworkItem>& value) {
    const std::string_view text = Next();
    value = text.empty() ? std::nullopt : std::optional(NetworkItemFactory::ParseItem(text));
}
void MessageFields::ReadNext(std::vector<NetworkItem>& value) { value = NetworkItemFactory::ParseNetworkStringToArray(Next()); }

// The advert part is the rest of a reply.
void MessageFields::ReadNext(GemeralAds_Replyobj& value) {
    value = GemeralAds_Replyobj::ParseStringArray(Rest());
    next_ = fields_.size();
}

// Tries the name first, then a number: for ResultEnum, "Success" gives 1 and "2" gives 2. A number
// is not checked against the members.
int32_t MessageFields::EnumValue(std::string_view field, const EnumNames& names) {
    if (std::optional<int32_t> value = names.Find(field)) return *value;
    if (std::optional<int32_t> value = ParseInt(field)) return *value;
    throw JsonError("no member of " + names.Type());
}

}  // namespace sorvane
