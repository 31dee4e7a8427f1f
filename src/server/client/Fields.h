#pragma once

#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "foundation/Json.h"
#include "foundation/Members.h"
#include "foundation/NumberText.h"
#include "model/NetworkItem.h"
#include "server/client/WireFrame.h"

// How a message carries its values: one field each, in the order in which the members of a plain struct stand. Both ends use
// the same struct, for requests and for replies.

namespace sorvane {

struct GemeralAds_Replyobj;

// ---- members that travel in another form than others of their kind ----

// A name, as the hexadecimal values of its bytes. A text in any other form is read as it stands.
struct EncodedText : std::string {
    EncodedText(std::string text = "") : std::string(std::move(text)) {}
    std::string ToField() const;
    void FromField(std::string_view field);
};

// A text that is JSON already. The marks of the protocol may stand inside its strings: they are escaped.
struct JsonText : std::string {
    JsonText(std::string text = "") : std::string(std::move(text)) {}
    std::string ToField() const;
    void FromField(std::string_view field) { assign(field); }
};

// A flag that travels as "1" or as nothing; others travel as "1" or "0".
struct Tick {
    Tick(bool isSet = false) : IsSet(isSet) {}
    operator bool() const { return IsSet; }
    std::string ToField() const { return IsSet ? "1" : ""; }
    void FromField(std::string_view field) { IsSet = field == "1"; }

    bool IsSet;
};

// A date as people write it, without the quotes of JSON.
struct PlainDate : DateTime {
    PlainDate(DateTime date = {}) : DateTime(date) {}
    std::string ToField() const { return ToText(); }
    void FromField(std::string_view field);
};

// A number or an enumeration that is 0 where the other end sent none.
template <class T>
struct OrZero {
    OrZero(T value = {}) : Value(value) {}
    operator T() const { return Value; }
    std::string ToField() const { return sorvane::ToText(static_cast<int>(Value)); }
    void FromField(std::string_view field) { Value = static_cast<T>(ParseInt(field).value_or(0)); }

    T Value;
};

// A last field that may be missing.
template <class T>
struct LastIfAny : std::optional<T> {
    using std::optional<T>::optional;
    static constexpr bool IsLastIfAny = true;
};

// ---- fields as text ----

template <class T>
concept HasFieldForm = requires(const T& value) {
    value.ToField();
};
// A plain struct whose members are fields of their own.
template <class T>
concept IsGroup = std::is_aggregate_v<T> && !IsRecord<T> && !HasTextForm<T> && !std::is_same_v<T, DateTime>;

// Visits every field of a value, in their order.
template <class T, class Visit>
void ForEachField(T& value, const Visit& visit) {
    if constexpr (IsGroup<std::remove_const_t<T>>)
        std::apply([&](auto&... members) { (ForEachField(members, visit), ...); }, MembersOf(value));
    else
        visit(value);
}

// Texts and numbers as they are, items as item text, all else as JSON.
inline std::string FieldText(const std::string& text) { return text; }
inline std::string FieldText(const char* text) { return text; }
inline std::string FieldText(int number) { return ToText(number); }
inline std::string FieldText(int64_t number) { return ToText(number); }
inline std::string FieldText(bool flag) { return flag ? "1" : "0"; }
inline std::string FieldText(const NetworkItem& item) { return item.ToString(); }
inline std::string FieldText(const std::optional<NetworkItem>& item) { return item ? item->ToString() : ""; }
inline std::string FieldText(const std::vector<NetworkItem>& items) { return NetworkItemFactory::ParseItemsToString(items); }
template <class T>
std::string FieldText(const T& value) {
    if constexpr (HasFieldForm<T>)
        return value.ToField();
    else
        return ToJson(value, {.ForWire = true});
}

// All fields of these values, with the mark between them.
template <class... T>
std::string WriteFields(const T&... values) {
    std::string payload;
    const auto add = [&]<class V>(const V& value) {
        if constexpr (requires { &V::IsLastIfAny; })
            payload += value ? FieldText(*value) + APIString::D2 : "";
        else
            payload += FieldText(value) + APIString::D2;
    };
    (ForEachField(values, add), ...);
    if (!payload.empty()) payload.pop_back();
    return payload;
}

// The fields of a message, read one after the other. Reading throws when the next one is missing or is not what it should be.
class MessageFields {
public:
    // An empty payload has no fields.
    explicit MessageFields(std::string_view payload);
    explicit MessageFields(const std::vector<std::string>& fields) : fields_(fields.begin(), fields.end()) {}

    template <class... T>
    void Read(T&... values) {
        (ForEachField(values, [this](auto& value) { ReadNext(value); }), ...);
    }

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
    void ReadNext(std::optional<NetworkItem>& value);
    void ReadNext(GemeralAds_Replyobj& value);
    void ReadNext(std::vector<NetworkItem>& value);
    static int32_t EnumValue(std::string_view field, const EnumNames& names);

    template <class T>
    void ReadNext(LastIfAny<T>& value) {
        if (HasMore()) ReadNext(static_cast<std::optional<T>&>(value));
    }
    // What has no form of its own is JSON. Where the other end sent nothing, a list is empty; a record must be there.
    template <class T>
    void ReadNext(T& value) {
        if constexpr (HasFieldForm<T>) {
            value.FromField(Next());
        } else if constexpr (NamedEnum<T>) {
            value = static_cast<T>(EnumValue(Next(), NamesOf(T{})));
        } else if (std::optional<std::optional<T>> read = FromJson<std::optional<T>>(Next()); read && *read) {
            value = std::move(**read);
        } else {
            if (IsRecord<T> || std::is_same_v<T, DateTime>) throw JsonError("a record is missing");
            value = T();
        }
    }

    std::vector<std::string_view> fields_;
    size_t next_ = 0;
};

}  // namespace sorvane
