// Texts in lines: where they break, and what tags do.

#include <gtest/gtest.h>

#include "Samples.h"
#include "engine/Engine.h"
#include "engine/Font.h"
#include "engine/TextLayout.h"

namespace sorvane {
namespace {

// The lines as text, parted by "|".
std::string Lines(const TextLayout& layout) {
    std::u32string letters;
    // Runs on through all lines: End is the place behind a line's last letter, counted from the
    // start of the text.
    size_t at = 0;
    for (const TextLayout::Line& line : layout.Lines) {
        // Set before each line but the first, so an empty line shows as two bars in a row and an
        // empty last line as a bar at the end.
        if (&line != &layout.Lines.front()) letters += U'|';
        for (; at < line.End; ++at) letters += layout.Letters[at].Code;
    }
    std::string text;
    for (const char32_t letter : letters) {
        // One byte for ASCII, three for anything else, which is right from U+0800 to U+FFFF only;
        // keep the test texts within that. U+4E00 becomes E4 B8 80.
        if (letter < 0x80)
            text += static_cast<char>(letter);
        else
            text += {static_cast<char>(0xE0 | letter >> 12), static_cast<char>(0x80 | (letter >> 6 & 63)),
                     static_cast<char>(0x80 | (letter & 63))};
    }
    return text;
}

TEST(TextLayout, BreaksWhereReadersExpectIt) {
    // A Chinese letter is as wide as its size: ten of them fit.
    const struct {
        // With ten to a line, a full stop in eleventh place takes the letter before it down as
        // well: nine stay, and the next line begins with that letter.
        const char *Name, *Text, *Lines;
    } cases[] = {
        {"fits", "一二三四五六七八九十", "一二三四五六七八九十"},
        {"between any Chinese letters", "一二三四五六七八九十甲乙丙", "一二三四五六七八九十|甲乙丙"},
        {"not before a full stop", "一二三四五六七八九甲。乙丙", "一二三四五六七八九|甲。乙丙"},
        {"no letter alone", "一二三四五六七八九十甲。", "一二三四五六七八九|十甲。"},
        {"not behind an opening mark", "一二三四五六七八九「十」", "一二三四五六七八九|「十」"},
        {"between words, with the blank", "Sorvane goes to the office", "Sorvane goes to the |office"},
        {"behind a hyphen", "A great Thousand-Year root", "A great Thousand-|Year root"},
        {"not behind a minus", "It costs exactly -12345", "It costs exactly |-12345"},
        {"a word beside Chinese stays whole", "一二三四五六七八Office", "一二三四五六七八|Office"},
        {"a word longer than the line", "abcdefghijklmnopqrstuvwxyzabcdefghijk", "abcdefghijklmnopqr|stuvwxyzabcdefghijk"},
        {"line ends of the text", "一\n\n二\n", "一||二|"},
        {"nothing", "", ""},
    };
    for (const auto& test : cases) {
        SCOPED_TRACE(test.Name);
        const TextLayout layout = LayOutText(test.Text, {.Size = 40, .WrapWidth = 400});
        EXPECT_EQ(Lines(layout), test.Lines);
        // Half a unit more than the wrap width, for rounding.
        EXPECT_LE(layout.Size.x, 400.5f);
        EXPECT_FLOAT_EQ(layout.Size.y, static_cast<float>(layout.Lines.size()) * 40 * Font::Shared().LineHeight());
    }
}

TEST(TextLayout, OpeningMarksStandWhereTheirLineBegins) {
    // The mark opens the text in the first case; in the second, ten letters fill a line and push
    // it to the start of the next.
    for (const char* text : {"「一」", "一二三四五六七八九十「一」"}) {
        const TextLayout layout = LayOutText(text, {.Size = 40, .WrapWidth = 400});
        // Third from the end is the opening mark in both texts. It moves left by half its width of
        // 40, so the line is 120 - 20 = 100 wide.
        EXPECT_FLOAT_EQ(layout.Letters[layout.Letters.size() - 3].X, -20) << text;
        EXPECT_FLOAT_EQ(layout.Lines.back().Width, 100) << text;
    }
    // Even lines keep the full width of the mark, and an ASCII bracket is not moved either.
    EXPECT_FLOAT_EQ(LayOutText("「一」", {.Size = 40, .Even = true}).Lines.back().Width, 120);
    EXPECT_FLOAT_EQ(LayOutText("(1)", {.Size = 40}).Letters.front().X, 0);
}

// Fourteen letters break 7 and 7, not 10 and 4. A punctuation mark nearby outweighs exact halves:
// twelve letters break 7 and 5 behind the full stop. Each paragraph is balanced for itself.
TEST(TextLayout, LinesInTheMiddleAreEven) {
    const struct {
        const char *Name, *Text, *Lines;
    } cases[] = {
        {"alike", "一二三四五六七八九十甲乙丙丁", "一二三四五六七|八九十甲乙丙丁"},
        {"behind a mark, where there is one", "一二三四五六。七八九十甲", "一二三四五六。|七八九十甲"},
        {"each paragraph", "一二三四五六七八九十甲乙\n一", "一二三四五六|七八九十甲乙|一"},
        {"between words rather than at a hyphen", "Ordinary-looking Chip", "Ordinary-looking |Chip"},
        {"words stay whole", "Extraordinarinesses of it", "Extraordinarinesses |of it"},
        {"one line", "一二三四五六七八九十", "一二三四五六七八九十"},
    };
    for (const auto& test : cases)
        EXPECT_EQ(Lines(LayOutText(test.Text, {.Size = 40, .WrapWidth = 400, .Even = true})), test.Lines) << test.Name;
}

TEST(TextLayout, TagsSetColourSizeAndWeight) {
    const TextLayout layout = LayOutText("a<color=Red>b<size=80>c</size><b>d</b></color>e<color=#11223344>f</color></b><i>", {.Size = 40});
    // A closing tag that nothing opened and a tag that is not known stay in the text as letters.
    EXPECT_EQ(Lines(layout), "abcdef</b><i>");
    const auto letter = [&](size_t i) { return layout.Letters[i]; };
    // No colour at all, rather than a default one, for letters outside a colour tag.
    EXPECT_FALSE(letter(0).Color || letter(4).Color);
    EXPECT_EQ(letter(1).Color, (Color{1, 0, 0, 1}));
    EXPECT_EQ(letter(2).Size, 80);
    EXPECT_EQ(letter(3).Size, 40);
    EXPECT_TRUE(letter(3).Bold && !letter(4).Bold);
    // The last two of eight hex digits are the opacity.
    EXPECT_FLOAT_EQ(letter(5).Color->a, 0x44 / 255.0f);
    // The largest letter sets the height of the whole line.
    EXPECT_FLOAT_EQ(layout.Size.y, 80 * Font::Shared().LineHeight());
    EXPECT_EQ(Lines(LayOutText("<b>a</b> < b", {.Tags = false})), "<b>a</b> < b");
    // A "<" that begins no tag stays; a colour tag with an unknown name disappears without
    // colouring anything.
    EXPECT_EQ(Lines(LayOutText("1 < 2 <color=nonsense>x</color>", {})), "1 < 2 x");
}

TEST(TextLayout, TagsCanBeReadOnAnyGround) {
    // The second argument of TagColor is the text's own colour, from which the ground is judged:
    // ink, with a brightness of about 0.22, stands on something light, cream, with 0.95, on
    // something dark.
    constexpr Color ink{0.3f, 0.2f, 0.1f, 1}, cream{1, 0.95f, 0.8f, 0.5f};
    const Color yellow = *ParseColor("yellow"), green = *ParseColor("green"), red = *ParseColor("red");
    const auto brightness = [](const Color& color) { return 0.3f * color.r + 0.59f * color.g + 0.11f * color.b; };
    EXPECT_LT(brightness(TagColor(yellow, ink)), 0.55f);
    EXPECT_LT(TagColor(red, ink).r, 0.9f);
    EXPECT_GT(brightness(TagColor(green, cream)), 0.5f);
    // Already bright enough beside cream, so it stays as it is; only the opacity comes from the
    // text.
    EXPECT_EQ(TagColor(yellow, cream).g, yellow.g);
    EXPECT_EQ(TagColor(yellow, cream).a, 0.5f);
}

TEST(Font, IsThatOfTheGameIfItHasOne) {
    const SampleFolder content;
    content.Write("fonts/README.txt", "none yet");
    {
        // A file in the fonts folder that is no font by its ending does not count as the game's
        // own. Each engine is gone before the next begins.
        const Engine engine({.Content = content.Root});
        EXPECT_GT(Font::Shared().Advance('x', false), 0);
    }
    content.Write("fonts/Game.TTF", "no font");
    {
        const Engine engine({.Content = content.Root});
        // The ending is recognised in capitals too, and a damaged font of the game is an error,
        // not a reason to fall back quietly.
        EXPECT_THROW(Font::Shared(), std::runtime_error);
    }
    const Engine engine;
    EXPECT_GT(Font::Shared().Advance('x', false), 0);
}

TEST(TextLayout, SurvivesBrokenLetters) {
    // The letter breaks off after two of its three bytes and counts as one, next to the "a".
    EXPECT_EQ(LayOutText("a\xE4\xB8", {}).Letters.size(), 2u);
    // The text ends right behind "<", where a search for the rest of the tag must find nothing.
    EXPECT_EQ(LayOutText("\xFF<", {}).Letters.size(), 2u);
}

}  // namespace
}  // namespace sorvane
