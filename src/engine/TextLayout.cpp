#include "engine/TextLayout.h"

#include <algorithm>

#include "engine/Font.h"
#include "foundation/NumberText.h"
#include "foundation/Utf8.h"

namespace sorvane {

namespace {

constexpr std::u32string_view kNeverFirst = U"!),.:;?]}%、。，．：；？！）］｝」』】〉》”’…—～·", kNeverLast = U"([{（［｛「『【〈《“‘$",
                              kEndsSentence = U".!?。！？…";

constexpr int kAttempts = 12;  // to make wrapped lines look better

bool IsBlank(char32_t letter) { return letter == ' ' || letter == U'\u3000'; }
bool BreaksAnywhere(char32_t letter) { return letter >= 0x2E80; }

bool MayBreakBetween(char32_t before, char32_t after) {
    if (IsBlank(after)) return false;  // blanks stay at the end of a line
    if (IsBlank(before)) return true;
    if (before == '-' && (after | 0x20) >= 'a' && (after | 0x20) <= 'z') return true;  // "Rubber-Stamp", but not "-12"
    if (kNeverFirst.find(after) != std::u32string_view::npos || kNeverLast.find(before) != std::u32string_view::npos) return false;
    return BreaksAnywhere(before) || BreaksAnywhere(after);
}

constexpr float kLargestTag = 400;  // also in a name that some player made up

// What the open tags say for the letters that follow.
class Tags {
public:
    explicit Tags(const TextStyle& style) : sizes_{style.Size}, bold_(style.Bold ? 1 : 0) {}

    float Size() const { return sizes_.back(); }
    bool Bold() const { return bold_ > 0; }
    const std::optional<Color>& TagColor() const { return colors_.back(); }

    // Takes a tag off the front of the text; false when there is none that it knows.
    bool Take(std::string_view& text) {
        const size_t end = text.find('>');
        if (end == std::string_view::npos || !Apply(text.substr(1, end - 1))) return false;
        text.remove_prefix(end + 1);
        return true;
    }

private:
    bool Apply(std::string_view tag) {
        if (tag == "b") return ++bold_, true;
        if (tag == "/b") return bold_ > 0 && (--bold_, true);
        if (tag == "/color") return colors_.size() > 1 && (colors_.pop_back(), true);
        if (tag == "/size") return sizes_.size() > 1 && (sizes_.pop_back(), true);
        if (tag.starts_with("color=")) {
            const std::optional<Color> color = ParseColor(tag.substr(6));
            return colors_.push_back(color ? color : TagColor()), true;
        }
        if (tag.starts_with("size=")) {
            const std::optional<float> size = ParseFloat(tag.substr(5));
            return sizes_.push_back(size && *size > 0 ? std::min(*size, kLargestTag) : Size()), true;
        }
        return false;
    }

    std::vector<float> sizes_;
    std::vector<std::optional<Color>> colors_{std::nullopt};
    int bold_;
};

// Builds the lines one after another.
class Typesetter {
public:
    Typesetter(TextLayout& layout, const TextStyle& style) : layout_(layout), wrapWidth_(style.WrapWidth), isEven_(style.Even) {}

    void Add(const TextLayout::Letter& letter) {
        auto& letters = layout_.Letters;
        if (letters.size() > lineStart_ && MayBreakBetween(letters.back().Code, letter.Code)) breakAt_ = letters.size();
        const float advance = Font::Shared().Advance(letter.Code, letter.Bold) * letter.Size;
        if (x_ + advance > wrapWidth_ && !IsBlank(letter.Code) && letters.size() > lineStart_)
            EndLine(breakAt_ > lineStart_ ? breakAt_ : letters.size(), letter.Size, true);
        if (letters.size() == lineStart_) x_ = -BlankBefore(letter);
        letters.push_back(letter);
        letters.back().X = x_;
        x_ += advance;
    }

    // The letters behind the break move on to the next line. An empty line is as high as its size says.
    void EndLine(size_t end, float size, bool wraps = false) {
        auto& letters = layout_.Letters;
        Font& font = Font::Shared();
        float width = 0, tallest = end > lineStart_ ? 0 : size;
        for (size_t i = lineStart_; i < end; ++i) {
            tallest = std::max(tallest, letters[i].Size);
            if (!IsBlank(letters[i].Code)) width = letters[i].X + font.Advance(letters[i].Code, letters[i].Bold) * letters[i].Size;
        }
        layout_.Lines.push_back({end, width, layout_.Size.y + font.Ascent() * tallest, wraps});
        layout_.Size = {std::max(layout_.Size.x, width), layout_.Size.y + font.LineHeight() * tallest};

        const float moved = end < letters.size() ? letters[end].X + BlankBefore(letters[end]) : x_;
        for (size_t i = end; i < letters.size(); ++i) letters[i].X -= moved;
        x_ -= moved;
        lineStart_ = end;
    }

private:
    // A Chinese mark that opens something fills the right half of its square. Where a line begins, the left half would look
    // like an indent; in the middle it matches the mark at the end.
    float BlankBefore(const TextLayout::Letter& letter) const {
        const bool opens = !isEven_ && letter.Code > 0x2000 && kNeverLast.find(letter.Code) != std::u32string_view::npos;
        return opens && Font::Shared().Advance(letter.Code, letter.Bold) > 0.9f ? letter.Size / 2 : 0;
    }

    TextLayout& layout_;
    float wrapWidth_, x_ = 0;
    bool isEven_;
    size_t lineStart_ = 0, breakAt_ = 0;
};

TextLayout Typeset(std::string_view text, const TextStyle& style) {
    TextLayout layout;
    layout.Letters.reserve(text.size());
    Typesetter typesetter(layout, style);
    Tags tags(style);
    while (!text.empty()) {
        if (style.Tags && text.front() == '<' && tags.Take(text)) continue;
        const char32_t letter = TakeLetter(text);
        if (letter == '\n')
            typesetter.EndLine(layout.Letters.size(), tags.Size());
        else if (letter >= ' ')
            typesetter.Add({letter, 0, tags.Size(), tags.Bold(), tags.TagColor()});
    }
    typesetter.EndLine(layout.Letters.size(), tags.Size());
    return layout;
}

// How badly the wrapped lines look: less where they are alike and end with a mark, most where the last has hardly a
// letter or a word is divided at its hyphen.
float Raggedness(const TextLayout& layout, const TextStyle& style) {
    float sum = 0, longest = 0;
    for (size_t i = 0; i < layout.Lines.size(); ++i) {
        const TextLayout::Line& line = layout.Lines[i];
        const bool isLast = !line.Wraps, isWrapped = i > 0 && layout.Lines[i - 1].Wraps;
        if (isLast && isWrapped) {
            if (line.Width < 2.2f * style.Size) sum += 10;
            if (style.Even) sum += 1 - std::min(1.0f, line.Width / longest);
        }
        longest = isLast ? 0 : std::max(longest, line.Width);
        if (!style.Even || !line.Wraps) continue;
        size_t end = line.End;
        while (end > 1 && IsBlank(layout.Letters[end - 1].Code)) --end;
        const char32_t last = layout.Letters[end - 1].Code;
        if (kEndsSentence.find(last) != std::u32string_view::npos)
            sum -= 0.6f;
        else if (kNeverFirst.find(last) != std::u32string_view::npos)
            sum -= 0.4f;
        else if (last == '-')
            sum += 11;
    }
    return sum;
}

// Too long for its line.
bool BreaksWord(const TextLayout& layout) {
    return std::ranges::any_of(layout.Lines, [&](const TextLayout::Line& line) {
        return line.Wraps && line.End < layout.Letters.size() &&
               !MayBreakBetween(layout.Letters[line.End - 1].Code, layout.Letters[line.End].Code);
    });
}

float Brightness(const Color& color) { return 0.3f * color.r + 0.59f * color.g + 0.11f * color.b; }

}  // namespace

Color TagColor(const Color& tag, const Color& letters) {
    Color color = tag;
    if (Brightness(letters) < 0.5f && Brightness(tag) > 0.5f) {
        const bool isPale = std::min({tag.r, tag.g, tag.b}) > 0.6f;
        color = isPale ? letters : Color{tag.r * 0.75f, tag.g * 0.5f, tag.b * 0.5f};
    } else if (Brightness(letters) < 0.5f && tag.r > 0.9f && tag.g + tag.b < 0.1f) {
        color = {0.8f, 0.1f, 0.08f, 1};  // the red of other texts
    } else if (Brightness(letters) > 0.6f && Brightness(tag) < 0.6f) {
        color = tag + (Color{1, 1, 1} - tag) * 0.55f;
    }
    color.a = tag.a * letters.a;
    return color;
}

TextLayout LayOutText(std::string_view text, const TextStyle& style) {
    TextLayout best = Typeset(text, style);
    const auto wraps = [](const TextLayout& layout) { return std::ranges::any_of(layout.Lines, &TextLayout::Line::Wraps); };
    if (!wraps(best)) return best;
    // Narrower ones with as many lines, each the next that breaks elsewhere.
    const size_t lines = best.Lines.size();
    float least = Raggedness(best, style), width = best.Size.x;
    for (int attempt = 0; attempt < kAttempts && (style.Even || least >= 10); ++attempt) {
        TextStyle narrower = style;
        narrower.WrapWidth = width - 0.5f;
        TextLayout layout = Typeset(text, narrower);
        if (layout.Lines.size() > lines || layout.Size.x > narrower.WrapWidth || BreaksWord(layout)) break;
        width = layout.Size.x;
        if (const float raggedness = Raggedness(layout, style); raggedness < least - 0.01f) {
            least = raggedness;
            best = std::move(layout);
        }
    }
    return best;
}

}  // namespace sorvane
