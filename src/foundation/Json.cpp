#include "foundation/Json.h"

#include <simdjson.h>

#include <charconv>
#include <cmath>
#include <limits>
#include <memory>

#include "foundation/NumberText.h"

namespace sorvane {

namespace {

using Kind = ValueType::Kind;
namespace dom = simdjson::dom;

template <class T>
const T& As(const void* value) {
    return *static_cast<const T*>(value);
}

// ---- writing ----

void AppendText(std::string& out, std::string_view text, JsonStyle style) {
    static constexpr char kHex[] = "0123456789abcdef";
    out += '"';
    size_t plain = 0;
    for (size_t i = 0; i < text.size(); ++i) {
        unsigned char c = static_cast<unsigned char>(text[i]);
        if (c >= 0x20 && c != '"' && c != '\\' && !(style.ForWire && (c == '#' || c == '$'))) continue;
        out.append(text, plain, i - plain);
        plain = i + 1;
        out += '\\';
        switch (c) {
            case '"': out += '"'; break;
            case '\\': out += '\\'; break;
            case '\n': out += 'n'; break;
            case '\r': out += 'r'; break;
            case '\t': out += 't'; break;
            default:
                out += "u00";
                out += kHex[c >> 4];
                out += kHex[c & 15];
        }
    }
    out.append(text, plain, text.size() - plain);
    out += '"';
}

template <class T>
void AppendWhole(std::string& out, T value) {
    char buffer[24];
    out.append(buffer, std::to_chars(buffer, buffer + sizeof buffer, value).ptr);
}

// With at least one digit after the point, so that the number stays a fraction for every reader.
template <class T>
void AppendFraction(std::string& out, T value) {
    if (!std::isfinite(value)) throw JsonError("a number that is not finite cannot be written");
    std::string text = ToText(value);
    out += text;
    if (text.find('.') == std::string::npos) out += ".0";
}

bool IsAbsent(const void* value, const ValueType& type) { return type.kind == Kind::Optional && type.size(value) == 0; }

bool IsEmpty(const void* value, const ValueType& type) {
    switch (type.kind) {
        case Kind::Bool: return !As<bool>(value);
        case Kind::Int:
        case Kind::Enum: return As<int32_t>(value) == 0;
        case Kind::Long: return As<int64_t>(value) == 0;
        case Kind::Float: return As<float>(value) == 0;
        case Kind::Double: return As<double>(value) == 0;
        case Kind::Text: return As<std::string>(value).empty();
        case Kind::Date: return As<DateTime>(value).Ticks == 0;
        case Kind::Span: return As<TimeSpan>(value).Ticks == 0;
        case Kind::List:
        case Kind::Map: return type.size(value) == 0;
        case Kind::Optional: return type.size(value) == 0 || IsEmpty(type.at(value, 0), type.item());
        default: return false;
    }
}

void AppendValue(std::string& out, const void* value, const ValueType& type, JsonStyle style, bool keysByName = false);

void AppendMapKey(std::string& out, const void* key, const ValueType& type, JsonStyle style, bool byName) {
    if (type.kind == Kind::Text) return AppendText(out, As<std::string>(key), style);
    int64_t number = type.kind == Kind::Long ? As<int64_t>(key) : As<int32_t>(key);
    const std::string* name = byName && type.names ? type.names().Find(static_cast<int32_t>(number)) : nullptr;
    out += '"';
    name ? out += * name : out += ToText(number);
    out += '"';
}

void AppendRecord(std::string& out, const void* record, const RecordInfo& info, JsonStyle style) {
    out += '{';
    bool first = true;
    auto append = [&](const Member& member, const void* value) {
        if ((member.SkipsAbsent && IsAbsent(value, *member.Type)) || (member.SkipsEmpty && IsEmpty(value, *member.Type))) return;
        if (!first) out += ',';
        first = false;
        out += '"';
        out += member.Key;
        out += "\":";
        AppendValue(out, value, *member.Type, style, member.HasKeysByName);
    };
    for (const Member& member : info.Members) {
        if (member.IsNotInJson && !style.AllMembers) continue;
        if (member.Compute)
            member.Compute(record, [&](const void* value) { append(member, value); });
        else
            append(member, static_cast<const char*>(record) + member.Offset);
    }
    out += '}';
}

void AppendValue(std::string& out, const void* value, const ValueType& type, JsonStyle style, bool keysByName) {
    switch (type.kind) {
        case Kind::Bool: out += As<bool>(value) ? "true" : "false"; return;
        case Kind::Int:
        case Kind::Enum: return AppendWhole(out, As<int32_t>(value));
        case Kind::Long: return AppendWhole(out, As<int64_t>(value));
        case Kind::Float: return AppendFraction(out, As<float>(value));
        case Kind::Double: return AppendFraction(out, As<double>(value));
        case Kind::Text: return AppendText(out, As<std::string>(value), style);
        case Kind::Date: return AppendText(out, As<DateTime>(value).ToText(), style);
        case Kind::Span: return AppendText(out, As<TimeSpan>(value).ToText(), style);
        case Kind::AsText: return AppendText(out, type.textForm().Write(value), style);
        case Kind::Record: return AppendRecord(out, value, type.record(), style);
        case Kind::Optional:
            if (type.size(value) == 0) {
                out += "null";
                return;
            }
            return AppendValue(out, type.at(value, 0), type.item(), style, keysByName);
        case Kind::List:
        case Kind::Map: {
            const ValueType& item = type.item();
            out += type.kind == Kind::List ? '[' : '{';
            for (size_t i = 0, count = type.size(value); i < count; ++i) {
                if (i > 0) out += ',';
                if (type.kind == Kind::Map) {
                    AppendMapKey(out, type.keyAt(value, i), type.key(), style, keysByName);
                    out += ':';
                }
                AppendValue(out, type.at(value, i), item, style);
            }
            out += type.kind == Kind::List ? ']' : '}';
            return;
        }
    }
}

// ---- reading ----

[[noreturn]] void Fail(std::string_view expected) { throw JsonError("JSON: expected " + std::string(expected)); }

int64_t WholeNumber(dom::element json) {
    int64_t whole;
    if (json.get(whole) == simdjson::SUCCESS) return whole;
    double fraction;
    if (json.get(fraction) == simdjson::SUCCESS && std::trunc(fraction) == fraction && std::fabs(fraction) < 9e15)
        return static_cast<int64_t>(fraction);
    Fail("a whole number");
}

int32_t Narrow(int64_t whole) {
    if (whole < std::numeric_limits<int32_t>::min() || whole > std::numeric_limits<int32_t>::max()) Fail("a 32-bit number");
    return static_cast<int32_t>(whole);
}

// A member name or a number.
int32_t EnumFromText(std::string_view text, const ValueType& type) {
    if (std::optional<int32_t> value = type.names().Find(text)) return *value;
    if (std::optional<int32_t> value = ParseInt(text)) return *value;
    Fail("a member of " + type.names().Type());
}

std::string_view TextOf(dom::element json) {
    std::string_view text;
    if (json.get(text) != simdjson::SUCCESS) Fail("a text");
    return text;
}

void ReadValue(dom::element json, void* value, const ValueType& type, JsonStyle style);

void ReadRecord(dom::element json, void* record, const RecordInfo& info, JsonStyle style) {
    dom::object object;
    if (json.get(object) != simdjson::SUCCESS) Fail("an object for " + std::string(info.Name));
    const std::vector<Member>& members = info.Members;
    auto matches = [](const Member& member, std::string_view key) {
        return member.Key == key || (!member.OtherKeys[0].empty() && (member.OtherKeys[0] == key || member.OtherKeys[1] == key));
    };
    // Texts hold the members in the order of the list, so the next one is nearly always the right one.
    size_t next = 0;
    for (auto [key, item] : object) {
        size_t at = next;
        for (size_t tried = 0; tried < members.size() && !matches(members[at], key); ++tried)
            if (++at == members.size()) at = 0;
        if (at >= members.size() || !matches(members[at], key)) continue;
        next = at + 1 < members.size() ? at + 1 : 0;
        const Member& member = members[at];
        if (member.Compute || member.IsWriteOnly || (member.IsNotInJson && !style.AllMembers)) continue;
        ReadValue(item, static_cast<char*>(record) + member.Offset, *member.Type, style);
    }
    if (info.AfterReading) info.AfterReading(record);
}

void ReadMap(dom::element json, void* map, const ValueType& type, JsonStyle style) {
    dom::object object;
    if (json.get(object) != simdjson::SUCCESS) Fail("an object");
    const ValueType& key = type.key();
    const ValueType& item = type.item();
    type.clear(map);
    for (auto [name, element] : object) {
        std::string text;
        int32_t number;
        int64_t longNumber;
        const void* at = &number;
        if (key.kind == Kind::Text) {
            text = name;
            at = &text;
        } else if (key.kind == Kind::Enum) {
            number = EnumFromText(name, key);
        } else if (std::optional<int64_t> whole = ParseLong(name); !whole) {
            Fail("a number as key");
        } else if (key.kind == Kind::Long) {
            longNumber = *whole;
            at = &longNumber;
        } else {
            number = Narrow(*whole);
        }
        ReadValue(element, type.add(map, at), item, style);
    }
}

void ReadValue(dom::element json, void* value, const ValueType& type, JsonStyle style) {
    if (type.kind == Kind::AsText) {
        std::optional<std::string_view> text;
        if (!json.is_null()) text = TextOf(json);
        if (!type.textForm().Read(text, value)) Fail("a well-formed text");
        return;
    }
    if (json.is_null()) {
        // Where a value cannot be absent, null leaves its default.
        if (type.kind == Kind::Optional) type.clear(value);
        return;
    }
    switch (type.kind) {
        case Kind::Bool: {
            bool flag;
            *static_cast<bool*>(value) = json.get(flag) == simdjson::SUCCESS ? flag : WholeNumber(json) != 0;
            return;
        }
        case Kind::Int: *static_cast<int32_t*>(value) = Narrow(WholeNumber(json)); return;
        case Kind::Enum:
            *static_cast<int32_t*>(value) = json.is_string() ? EnumFromText(TextOf(json), type) : Narrow(WholeNumber(json));
            return;
        case Kind::Long: *static_cast<int64_t*>(value) = WholeNumber(json); return;
        case Kind::Float:
        case Kind::Double: {
            double number;
            if (json.get(number) != simdjson::SUCCESS) Fail("a number");
            if (type.kind == Kind::Double)
                *static_cast<double*>(value) = number;
            else
                *static_cast<float*>(value) = static_cast<float>(number);
            return;
        }
        case Kind::Text: *static_cast<std::string*>(value) = TextOf(json); return;
        case Kind::Date: {
            std::optional<DateTime> date = DateTime::Parse(TextOf(json));
            if (!date) Fail("a date");
            *static_cast<DateTime*>(value) = *date;
            return;
        }
        case Kind::Span: {
            std::optional<TimeSpan> span = TimeSpan::Parse(TextOf(json));
            if (!span) Fail("a length of time");
            *static_cast<TimeSpan*>(value) = *span;
            return;
        }
        case Kind::Record: return ReadRecord(json, value, type.record(), style);
        case Kind::Optional: return ReadValue(json, type.add(value, nullptr), type.item(), style);
        case Kind::Map: return ReadMap(json, value, type, style);
        case Kind::List: {
            dom::array array;
            if (json.get(array) != simdjson::SUCCESS) Fail("an array");
            const ValueType& item = type.item();
            type.clear(value);
            for (dom::element element : array) ReadValue(element, type.add(value, nullptr), item, style);
            return;
        }
        case Kind::AsText: return;
    }
}

// The length of the first object or array of a text that goes on after it.
size_t FirstValueLength(std::string_view text) {
    int depth = 0;
    bool inText = false;
    for (size_t i = 0; i < text.size(); ++i) {
        char c = text[i];
        if (inText) {
            if (c == '\\') ++i;
            if (c == '"') inText = false;
        } else if (c == '"') {
            inText = true;
        } else if (c == '{' || c == '[') {
            ++depth;
        } else if ((c == '}' || c == ']') && --depth <= 0) {
            return i + 1;
        }
    }
    return text.size();
}

}  // namespace

void WriteJson(std::string& out, const void* value, const ValueType& type, JsonStyle style) { AppendValue(out, value, type, style); }

void ReadJson(std::string_view text, void* value, const ValueType& type, JsonStyle style) {
    // A record's step after reading may read JSON of its own, so a parser in use is never shared.
    thread_local std::unique_ptr<dom::parser> spare;
    std::unique_ptr<dom::parser> own = spare ? std::move(spare) : std::make_unique<dom::parser>();
    dom::parser& parser = *own;
    dom::element root;
    simdjson::error_code error = parser.parse(text.data(), text.size()).get(root);
    if (error != simdjson::SUCCESS) {
        size_t length = FirstValueLength(text);
        if (length < text.size()) error = parser.parse(text.data(), length).get(root);
    }
    if (error != simdjson::SUCCESS) throw JsonError(std::string("JSON: ") + simdjson::error_message(error));
    ReadValue(root, value, type, style);
    spare = std::move(own);
}

}  // namespace sorvane
