/*
 * Parses one XML file and hands out the attributes of its elements as checked values. LayoutSource
 * owns the text and the parsed document; a LayoutTag only points into them, so the source has to
 * outlive its tags. The typed getters go through Text, which notes the attribute as known and
 * takes it from the node or else from its style. A missing attribute gives an empty result, and a
 * value of the wrong form throws a LayoutError with file name and line. Finish compares what
 * stands there with what was asked for, so it belongs after the last getter.
 */
#include "engine/LayoutTag.h"

#include <algorithm>

#include "engine/Layouts.h"
#include "engine/Look.h"
#include "engine/Slot.h"
#include "foundation/NumberText.h"
#include "foundation/Utf8.h"

namespace sorvane {

namespace {

constexpr std::string_view kName = "name";

bool IsBlank(char c) { return c == ' ' || c == '\t' || c == '\n' || c == '\r'; }

}  // namespace

// The words are views into `text`, which must outlive them. With two blanks in a row the second
// one starts a round in which `at` stays at `from`, so no empty word comes out.
std::vector<std::string_view> SplitWords(std::string_view text) {
    std::vector<std::string_view> words;
    for (size_t at = 0; at < text.size();) {
        const size_t from = at;
        while (at < text.size() && !IsBlank(text[at])) ++at;
        if (at > from) words.push_back(text.substr(from, at - from));
        if (at < text.size()) ++at;
    }
    return words;
}

// The text is kept after parsing because Where counts the lines in it.
LayoutSource::LayoutSource(std::string name, std::string text, const sorvane::Look* look)
    : name_(std::move(name)), text_(std::move(text)), look_(look) {
    const pugi::xml_parse_result result = document_.load_buffer(text_.data(), text_.size());
    if (!result) Fail(result.offset, result.description());
    if (!Root()) Fail(0, "the file is empty");
}

std::string LayoutSource::Where(ptrdiff_t offset) const {
    const ptrdiff_t end = std::clamp<ptrdiff_t>(offset, 0, static_cast<ptrdiff_t>(text_.size()));
    return name_ + ":" + std::to_string(1 + std::count(text_.begin(), text_.begin() + end, '\n'));
}

void LayoutSource::Fail(ptrdiff_t offset, const std::string& fault) const { throw LayoutError(Where(offset) + ": " + fault); }

LayoutTag::LayoutTag(const LayoutSource& source, pugi::xml_node node) : source_(&source), node_(node) {
    // Without a look `style` is not asked for, so it stays unknown to Finish. style_ is still
    // empty here, so Text can find the attribute on the node alone.
    const std::optional<std::string> style = source.Look() ? Text("style") : std::nullopt;
    if (!style) return;
    style_ = source.Look()->StyleOf(*style);
    if (!style_) Fail("there is no style \"" + *style + "\"");
}

std::string LayoutTag::Content() const {
    std::string text;
    for (const pugi::xml_node& part : node_) {
        // CDATA keeps its blanks, except those at the very end of the content, which are cut
        // below.
        if (part.type() == pugi::node_cdata) text += part.value();
        if (part.type() != pugi::node_pcdata) continue;
        // A run of blanks, line breaks included, shrinks to one space, and none is put at the
        // start.
        for (const char* c = part.value(); *c; ++c)
            if (!IsBlank(*c))
                text += *c;
            else if (!text.empty() && text.back() != ' ')
                text += ' ';
    }
    while (!text.empty() && IsBlank(text.back())) text.pop_back();
    // This replaces a written backslash and n. It comes after the trimming, so a line break
    // written this way at the end is kept.
    for (size_t at = 0; (at = text.find("\\n", at)) != std::string::npos;) text.replace(at, 2, "\n");
    return text;
}

std::vector<LayoutTag> LayoutTag::Children() const {
    std::vector<LayoutTag> children;
    for (const pugi::xml_node& child : node_.children())
        if (child.type() == pugi::node_element) children.emplace_back(*source_, child);
    return children;
}

// An attribute on the tag itself wins over the style's, even when its value is empty.
pugi::xml_attribute LayoutTag::Find(const char* attribute) const {
    const pugi::xml_attribute found = node_.attribute(attribute);
    return found || attribute == kName ? found : style_.attribute(attribute);  // that name is the style's own
}

std::optional<std::string> LayoutTag::Text(const char* attribute) {
    // Only a view is kept, so the name passed in has to outlive the tag, as a literal does.
    known_.emplace_back(attribute);
    const pugi::xml_attribute found = Find(attribute);
    return found ? std::optional<std::string>(found.value()) : std::nullopt;
}

// An attribute that is blank gives an empty list, not nullopt, so callers check the count before
// they take a number.
std::optional<std::vector<float>> LayoutTag::Numbers(const char* attribute) {
    const std::optional<std::string> text = Text(attribute);
    if (!text) return std::nullopt;
    std::vector<float> numbers;
    for (const std::string_view word : SplitWords(*text)) {
        const std::optional<float> number = ParseFloat(word);
        if (!number) FailAt(attribute, "numbers");
        numbers.push_back(*number);
    }
    return numbers;
}

std::optional<float> LayoutTag::Number(const char* attribute) {
    const auto numbers = Numbers(attribute);
    if (!numbers) return std::nullopt;
    if (numbers->size() != 1) FailAt(attribute, "one number");
    return numbers->front();
}

std::optional<int> LayoutTag::Whole(const char* attribute) {
    const std::optional<std::string> text = Text(attribute);
    if (!text) return std::nullopt;
    const std::optional<int32_t> number = ParseInt(*text);
    if (!number) FailAt(attribute, "a whole number");
    return number;
}

std::vector<int> LayoutTag::Slots(const char* attribute) {
    const std::optional<std::string> text = Text(attribute);
    if (!text) return {};
    std::vector<std::string_view> words = SplitWords(*text);
    const std::optional<int32_t> number = words.empty() ? std::nullopt : ParseInt(words.front());
    // "Title 2" fails here: there are two words, but the first is no number. Blank text fails too.
    if (words.size() != 1 && !(number && words.size() == 2)) FailAt(attribute, "a number or a name");
    std::vector<int> slots;
    // With the number taken off, only names remain: "2 Title" gives 2 and then the number of
    // Title.
    if (number) slots.push_back(*number), words.erase(words.begin());
    for (const std::string_view name : words) KeepName(name), slots.push_back(NumberOfName(name));
    return slots;
}

std::optional<int> LayoutTag::Slot(const char* attribute) {
    const std::vector<int> slots = Slots(attribute);
    return slots.empty() ? std::nullopt : std::optional(slots.front());
}

std::optional<bool> LayoutTag::Flag(const char* attribute) {
    const std::optional<std::string> text = Text(attribute);
    if (!text) return std::nullopt;
    if (*text != "true" && *text != "false") FailAt(attribute, "true or false");
    return *text == "true";
}

std::optional<Color> LayoutTag::Color(const char* attribute) {
    const std::optional<std::string> text = Text(attribute);
    if (!text) return std::nullopt;
    // The look is asked first, so a name it defines wins over the same word in ParseColor.
    if (const auto* named = source_->Look() ? source_->Look()->ColorOf(*text) : nullptr) return *named;
    const std::optional<sorvane::Color> color = ParseColor(*text);
    if (!color) FailAt(attribute, "a colour such as #FFD800 or white");
    return color;
}

std::optional<Vector2> LayoutTag::Pair(const char* attribute) {
    const auto numbers = Numbers(attribute);
    if (!numbers) return std::nullopt;
    if (numbers->empty() || numbers->size() > 2) FailAt(attribute, "one or two numbers");
    // With one number, front and back are the same element: "3" gives 3 and 3.
    return Vector2{numbers->front(), numbers->back()};
}

std::optional<std::array<float, 4>> LayoutTag::Sides(const char* attribute) {
    const auto numbers = Numbers(attribute);
    if (!numbers) return std::nullopt;
    const std::vector<float>& n = *numbers;
    switch (n.size()) {
        case 1: return std::array{n[0], n[0], n[0], n[0]};
        // "8 4" gives left 8, top 4, right 8 and bottom 4.
        case 2: return std::array{n[0], n[1], n[0], n[1]};
        case 4: return std::array{n[0], n[1], n[2], n[3]};
        default: FailAt(attribute, "one, two or four numbers");
    }
}

std::optional<int32_t> LayoutTag::Choice(const char* attribute, const EnumNames& names) {
    const std::optional<std::string> text = Text(attribute);
    if (!text) return std::nullopt;
    std::string choices;
    for (const EnumNames::Entry& entry : names.Entries()) {
        // Case does not matter. The names passed over are gathered for the message below.
        if (LowerCase(entry.Name) == LowerCase(*text)) return entry.Value;
        choices += (choices.empty() ? "" : ", ") + entry.Name;
    }
    FailAt(attribute, "one of " + choices);
}

void LayoutTag::Finish() const {
    const auto check = [this](pugi::xml_node node, std::string_view exception) {
        for (const pugi::xml_attribute& attribute : node.attributes())
            if (attribute.name() != exception && std::find(known_.begin(), known_.end(), attribute.name()) == known_.end())
                Fail("<" + std::string(Name()) + "> knows no attribute " + attribute.name());
    };
    check(node_, "");
    // The style's attributes must be known to this tag as well, so a style shared by different
    // tags can only hold what each of them asks for.
    check(style_, kName);
}

// Find is used again so that the message shows the value in use, even one that comes from the
// style.
void LayoutTag::FailAt(const char* attribute, const std::string& wanted) const {
    Fail(std::string(attribute) + "=\"" + Find(attribute).value() + "\" should be " + wanted);
}

}  // namespace sorvane
