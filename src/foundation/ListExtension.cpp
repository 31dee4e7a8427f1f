#include "foundation/ListExtension.h"

#include "foundation/Json.h"
#include "foundation/Utf8.h"

namespace sorvane::ListExtension {

namespace {

using Kind = ValueType::Kind;

std::string ValueText(const void* value, const ValueType& type) {
    switch (type.kind) {
        case Kind::Text: return *static_cast<const std::string*>(value);
        case Kind::Bool: return ElementText(*static_cast<const bool*>(value));
        case Kind::Float: return ToText(*static_cast<const float*>(value));
        case Kind::Double: return ToText(*static_cast<const double*>(value));
        case Kind::Enum:
            if (const std::string* name = type.names().Find(*static_cast<const int32_t*>(value))) return *name;
            break;
        case Kind::Optional: return type.size(value) == 0 ? "nil" : ValueText(type.first(value), type.item());
        default: break;
    }
    std::string text;
    WriteJson(text, value, type);
    return text;
}

}  // namespace

std::string ToNestedCSV(const std::vector<std::string>& list) {
    std::string text;
    for (std::string_view rest : list) {
        for (bool first = true; !rest.empty(); first = false) {
            size_t length = std::max<size_t>(FirstCharacterLength(rest), 1);
            if (!first) text += ',';
            text += rest.substr(0, length);
            rest.remove_prefix(length);
        }
        text += '\n';
    }
    return text;
}

std::string ToCSVByReflection(const void* record, const RecordInfo& info, std::string_view separator) {
    std::string text;
    for (const Member& member : info.Members) {
        if (member.Compute) continue;
        text += ValueText(static_cast<const char*>(record) + member.Offset, *member.Type);
        text += separator;
    }
    if (text.size() > 1) text.pop_back();
    return text;
}

}  // namespace sorvane::ListExtension
