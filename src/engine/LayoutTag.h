#pragma once

#include <array>
#include <optional>
#include <pugixml.hpp>
#include <string>
#include <string_view>
#include <vector>

#include "foundation/Color.h"
#include "foundation/Enumeration.h"
#include "foundation/Vector.h"

namespace sorvane {

class Look;

// A layout file as it was read. Faults in it are LayoutErrors that begin with its name and the line.
class LayoutSource {
public:
    LayoutSource(std::string name, std::string text, const sorvane::Look* look = nullptr);

    pugi::xml_node Root() const { return document_.document_element(); }
    // Where its colours and styles are named, or none.
    const sorvane::Look* Look() const { return look_; }
    [[noreturn]] void Fail(ptrdiff_t offset, const std::string& fault) const;
    std::string Where(ptrdiff_t offset) const;

private:
    std::string name_, text_;
    pugi::xml_document document_;
    const sorvane::Look* look_;
};

// A tag being read. Attributes that it lacks are those of its style. What it was never asked for, it does not know:
// Finish complains about that.
class LayoutTag {
public:
    LayoutTag(const LayoutSource& source, pugi::xml_node node);

    std::string_view Name() const { return node_.name(); }
    pugi::xml_node Node() const { return node_; }
    // Without blanks around it; "\n" starts a new line.
    std::string Content() const;
    std::vector<LayoutTag> Children() const;

    std::optional<std::string> Text(const char* attribute);
    std::optional<float> Number(const char* attribute);
    std::optional<int> Whole(const char* attribute);
    // The slots to fill: "2" is counted, "Title" has a name, and "2 Title" is found by both.
    std::vector<int> Slots(const char* attribute);
    // An action: the number, or that of its name.
    std::optional<int> Slot(const char* attribute);
    std::optional<bool> Flag(const char* attribute);
    std::optional<sorvane::Color> Color(const char* attribute);
    // Two numbers, or one for both.
    std::optional<Vector2> Pair(const char* attribute);
    // Left, top, right and bottom; or one number for all, or two for across and up.
    std::optional<std::array<float, 4>> Sides(const char* attribute);
    template <NamedEnum E>
    std::optional<E> Choice(const char* attribute) {
        const std::optional<int32_t> value = Choice(attribute, NamesOf(E{}));
        return value ? std::optional<E>(static_cast<E>(*value)) : std::nullopt;
    }

    void Finish() const;
    [[noreturn]] void Fail(const std::string& fault) const { source_->Fail(node_.offset_debug(), fault); }
    // "Office.xml:12"
    std::string Where() const { return source_->Where(node_.offset_debug()); }

private:
    pugi::xml_attribute Find(const char* attribute) const;
    std::optional<std::vector<float>> Numbers(const char* attribute);
    std::optional<int32_t> Choice(const char* attribute, const EnumNames& names);
    [[noreturn]] void FailAt(const char* attribute, const std::string& wanted) const;

    const LayoutSource* source_;
    pugi::xml_node node_, style_;
    std::vector<std::string_view> known_;
};

// Words and numbers, parted by blanks.
std::vector<std::string_view> SplitWords(std::string_view text);

}  // namespace sorvane
