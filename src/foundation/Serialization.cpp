#include "foundation/Serialization.h"

#include "foundation/NumberText.h"

namespace sorvane::Serialization {

std::string Serialize(const void* value, const ValueType& type) {
    std::string json;
    WriteJson(json, value, type, {.AllMembers = true});
    return TypeName(type) + " " + std::to_string(json.size()) + "\n" + json;
}

bool Deserialize(std::string_view file, void* value, const ValueType& type) {
    size_t end = file.find('\n');
    if (end == std::string_view::npos) return false;
    std::string_view json = file.substr(end + 1);
    if (file.substr(0, end) != TypeName(type) + " " + std::to_string(json.size())) return false;
    try {
        ReadJson(json, value, type, {.AllMembers = true});
        return true;
    } catch (const JsonError&) {
        return false;
    }
}

std::string TypeName(const ValueType& type) {
    using Kind = ValueType::Kind;
    switch (type.kind) {
        case Kind::Bool: return "bool";
        case Kind::Int: return "int";
        case Kind::Long: return "long";
        case Kind::Float: return "float";
        case Kind::Double: return "double";
        case Kind::Text: return "text";
        case Kind::Date: return "date";
        case Kind::Span: return "span";
        case Kind::AsText: return "form";
        case Kind::Enum: return type.names().Type();
        case Kind::Record: return std::string(type.record().Name);
        case Kind::List: return "list<" + TypeName(type.item()) + ">";
        case Kind::Set: return "set<" + TypeName(type.key()) + ">";
        case Kind::Map: return "map<" + TypeName(type.key()) + "," + TypeName(type.item()) + ">";
        case Kind::Optional: return "optional<" + TypeName(type.item()) + ">";
    }
    return "";
}

}  // namespace sorvane::Serialization
