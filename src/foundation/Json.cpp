#include "foundation/Json.h"

#include <simdjson.h>

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstddef>
#include <limits>
#include <memory>

#include "foundation/NumberText.h"
#include "foundation/Utf8.h"

namespace sorvane {

namespace {

using Kind = ValueType::Kind;
namespace dom = simdjson::dom;

template <class T>
const T& As(const void* value) {
    return *static_cast<const T*>(value);
}

// ---- writing ----

// Appends to a text. The text runs ahead of what is written and is cut to length at the end, which saves
// the bookkeeping of a text for every few characters.
class Writer {
public:
    explicit Writer(std::string& out) : out_(out), used_(out.size()) {}
    ~Writer() { out_.resize(used_); }
    Writer(const Writer&) = delete;

    void Put(char c) { *Room(1) = c, ++used_; }
    void Put(std::string_view text) {
        std::copy_n(text.data(), text.size(), Room(text.size()));
        used_ += text.size();
    }
    template <class T>
    void PutWhole(T value) {
        char* at = Room(24);
        used_ += std::to_chars(at, at + 24, value).ptr - at;
    }

private:
    char* Room(size_t count) {
        if (out_.size() - used_ < count) out_.resize(2 * out_.size() + count + 256);
        return out_.data() + used_;
    }

    std::string& out_;
    size_t used_;
};

void PutEscaped(Writer& out, char c) {
    static constexpr char kHex[] = "0123456789abcdef";
    switch (c) {
        case '"': return out.Put("\\\"");
        case '\\': return out.Put("\\\\");
        case '\n': return out.Put("\\n");
        case '\r': return out.Put("\\r");
        case '\t': return out.Put("\\t");
        default:
            out.Put("\\u00");
            out.Put(kHex[c >> 4]);
            out.Put(kHex[c & 15]);
    }
}

void PutText(Writer& out, std::string_view text, JsonStyle style) {
    auto isPlain = [&](unsigned char c) { return c >= 0x20 && c != '"' && c != '\\' && !(style.ForWire && (c == '#' || c == '$')); };
    out.Put('"');
    size_t plain = 0;
    for (size_t i = 0; i < text.size();) {
        size_t length = static_cast<unsigned char>(text[i]) < 0x80 ? 1 : FirstCharacterLength(text.substr(i));
        if (length > 0 && isPlain(text[i])) {
            i += length;
            continue;
        }
        out.Put(text.substr(plain, i - plain));
        // A malformed character would make the whole text unreadable.
        length == 0 ? out.Put("\uFFFD") : PutEscaped(out, text[i]);
        plain = ++i;
    }
    out.Put(text.substr(plain));
    out.Put('"');
}

// With at least one digit after the point, so that the number stays a fraction for every reader.
template <class T>
void PutFraction(Writer& out, T value) {
    if (!std::isfinite(value)) throw JsonError("a number that is not finite cannot be written");
    std::string text = ToText(value);
    out.Put(text);
    if (text.find('.') == std::string::npos) out.Put(".0");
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
        case Kind::Set:
        case Kind::Map: return type.size(value) == 0;
        case Kind::Optional: return type.size(value) == 0 || IsEmpty(type.first(value), type.item());
        default: return false;
    }
}

void PutValue(Writer& out, const void* value, const ValueType& type, JsonStyle style, bool keysByName = false);

void PutMapKey(Writer& out, const void* key, const ValueType& type, JsonStyle style, bool byName) {
    if (type.kind == Kind::Text) return PutText(out, As<std::string>(key), style);
    int64_t number = type.kind == Kind::Long ? As<int64_t>(key) : As<int32_t>(key);
    const std::string* name = byName && type.names ? type.names().Find(static_cast<int32_t>(number)) : nullptr;
    out.Put('"');
    name ? out.Put(*name) : out.PutWhole(number);
    out.Put('"');
}

void PutRecord(Writer& out, const void* record, const RecordInfo& info, JsonStyle style) {
    bool first = true;
    auto put = [&](const Member& member, const void* value) {
        // Object files and copies keep everything: an empty value need not be the member's default.
        if (!style.AllMembers && member.SkipsAbsent && IsAbsent(value, *member.Type)) return;
        if (!style.AllMembers && member.SkipsEmpty && IsEmpty(value, *member.Type)) return;
        out.Put(first ? "\"" : ",\"");
        first = false;
        out.Put(member.Key);
        out.Put("\":");
        PutValue(out, value, *member.Type, style, member.HasKeysByName);
    };
    out.Put('{');
    for (const Member& member : info.Members) {
        if (member.IsNotInJson && !style.AllMembers) continue;
        if (member.Compute)
            member.Compute(record, [&](const void* value) { put(member, value); });
        else
            put(member, static_cast<const char*>(record) + member.Offset);
    }
    out.Put('}');
}

void PutContainer(Writer& out, const void* container, const ValueType& type, JsonStyle style, bool keysByName) {
    size_t count = type.size(container);
    const char* key = count > 0 && type.firstKey ? static_cast<const char*>(type.firstKey(container)) : nullptr;
    const char* item = count > 0 && type.first ? static_cast<const char*>(type.first(container)) : nullptr;
    const ValueType& itemType = type.kind == Kind::Set ? type.key() : type.item();
    if (type.kind == Kind::Set) item = key;
    out.Put(type.kind == Kind::Map ? '{' : '[');
    for (size_t i = 0; i < count; ++i, item += type.distance) {
        if (i > 0) out.Put(',');
        if (type.kind == Kind::Map) {
            PutMapKey(out, key + i * type.distance, type.key(), style, keysByName);
            out.Put(':');
        }
        PutValue(out, item, itemType, style);
    }
    out.Put(type.kind == Kind::Map ? '}' : ']');
}

void PutValue(Writer& out, const void* value, const ValueType& type, JsonStyle style, bool keysByName) {
    switch (type.kind) {
        case Kind::Bool: return out.Put(As<bool>(value) ? "true" : "false");
        case Kind::Int:
        case Kind::Enum: return out.PutWhole(As<int32_t>(value));
        case Kind::Long: return out.PutWhole(As<int64_t>(value));
        case Kind::Float: return PutFraction(out, As<float>(value));
        case Kind::Double: return PutFraction(out, As<double>(value));
        case Kind::Text: return PutText(out, As<std::string>(value), style);
        case Kind::Date: return PutText(out, As<DateTime>(value).ToText(), style);
        case Kind::Span: return PutText(out, As<TimeSpan>(value).ToText(), style);
        case Kind::AsText: return PutText(out, type.textForm().Write(value), style);
        case Kind::Record: return PutRecord(out, value, type.record(), style);
        case Kind::List:
        case Kind::Set:
        case Kind::Map: return PutContainer(out, value, type, style, keysByName);
        case Kind::Optional:
            if (type.size(value) == 0) return out.Put("null");
            return PutValue(out, type.first(value), type.item(), style, keysByName);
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

int64_t WholeNumber(std::string_view text) {
    // Nearly always a few digits and nothing else.
    int64_t whole = 0;
    bool isPlain = !text.empty() && text.size() <= 18;
    for (size_t i = 0; isPlain && i < text.size(); ++i) {
        isPlain = text[i] >= '0' && text[i] <= '9';
        whole = whole * 10 + (text[i] - '0');
    }
    if (isPlain) return whole;
    if (std::optional<int64_t> other = ParseLong(text)) return *other;
    Fail("a whole number");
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

void ReadAnyValue(dom::element json, void* value, const ValueType& type, JsonStyle style);

// Most values are plain numbers, which need no more than this.
inline void ReadValue(dom::element json, void* value, const ValueType& type, JsonStyle style) {
    int64_t whole;
    if (type.kind == Kind::Int && json.get(whole) == simdjson::SUCCESS)
        *static_cast<int32_t*>(value) = Narrow(whole);
    else
        ReadAnyValue(json, value, type, style);
}

void ReadRecord(dom::element json, void* record, const RecordInfo& info, JsonStyle style) {
    dom::object object;
    if (json.get(object) != simdjson::SUCCESS) Fail("an object for " + std::string(info.Name));
    const std::vector<Member>& members = info.Members;
    auto matches = [](const Member& member, std::string_view key) {
        return member.Key == key || (!key.empty() && (member.OtherKeys[0] == key || member.OtherKeys[1] == key));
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
        if (member.Compute || (member.IsNotInJson && !style.AllMembers)) continue;
        ReadValue(item, static_cast<char*>(record) + member.Offset, *member.Type, style);
    }
    if (info.AfterReading) info.AfterReading(record);
}

// Room for one key on its way into a set or map.
class KeyRoom {
public:
    explicit KeyRoom(const ValueType& type) : type_(type) {}

    void* At() { return type_.kind == Kind::Text ? static_cast<void*>(&text_) : &number_; }
    void Read(std::string_view key) {
        switch (type_.kind) {
            case Kind::Text: text_ = key; return;
            case Kind::Enum: *static_cast<int32_t*>(At()) = EnumFromText(key, type_); return;
            case Kind::Long: *static_cast<int64_t*>(At()) = WholeNumber(key); return;
            default: *static_cast<int32_t*>(At()) = Narrow(WholeNumber(key));
        }
    }

private:
    const ValueType& type_;
    std::string text_;
    alignas(int64_t) std::byte number_[sizeof(int64_t)] = {};
};

void ReadMap(dom::element json, void* map, const ValueType& type, JsonStyle style) {
    dom::object object;
    if (json.get(object) != simdjson::SUCCESS) Fail("an object");
    const ValueType& item = type.item();
    KeyRoom key(type.key());
    type.clear(map);
    type.reserve(map, object.size());
    for (auto [name, element] : object) {
        key.Read(name);
        ReadValue(element, type.add(map, key.At()), item, style);
    }
}

void ReadArray(dom::element json, void* container, const ValueType& type, JsonStyle style) {
    dom::array array;
    if (json.get(array) != simdjson::SUCCESS) Fail("an array");
    type.clear(container);
    type.reserve(container, array.size());
    if (type.kind == Kind::List) {
        const ValueType& item = type.item();
        for (dom::element element : array) ReadValue(element, type.add(container, nullptr), item, style);
        return;
    }
    KeyRoom key(type.key());
    for (dom::element element : array) {
        ReadValue(element, key.At(), type.key(), style);
        type.add(container, key.At());
    }
}

void ReadAnyValue(dom::element json, void* value, const ValueType& type, JsonStyle style) {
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
            if (type.kind == Kind::Float && std::fabs(number) > std::numeric_limits<float>::max()) Fail("a 32-bit fraction");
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
        case Kind::List:
        case Kind::Set: return ReadArray(json, value, type, style);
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

void WriteJson(std::string& out, const void* value, const ValueType& type, JsonStyle style) {
    Writer writer(out);
    PutValue(writer, value, type, style);
}

void ReadJson(std::string_view text, void* value, const ValueType& type, JsonStyle style) {
    // A record's step after reading may read JSON of its own, so a parser in use is never shared.
    thread_local std::unique_ptr<dom::parser> spare;
    std::unique_ptr<dom::parser> own = spare ? std::move(spare) : std::make_unique<dom::parser>();
    dom::parser& parser = *own;
    dom::element root;
    simdjson::error_code error = parser.parse(text.data(), text.size()).get(root);
    if (error != simdjson::SUCCESS && !style.AllMembers) {
        size_t length = FirstValueLength(text);
        if (length < text.size()) error = parser.parse(text.data(), length).get(root);
    }
    if (error != simdjson::SUCCESS) throw JsonError(std::string("JSON: ") + simdjson::error_message(error));
    ReadValue(root, value, type, style);
    spare = std::move(own);
}

}  // namespace sorvane
