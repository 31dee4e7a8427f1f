/*
 * Turns one spoken line into a bubble of single letters and shows them one after another.
 * InitSpeechBubble splits the text, takes a block from the pool for each letter, places the blocks
 * in columns or rows and sizes the bubble around them, still hidden. PlayBubbleDialogue then shows
 * it and starts its clip. Named operations that come in through OnCall drive the rest: the end of
 * one letter asks the bubble for the next, and after the last one CombatSpeechModule takes over.
 * CharCounter is the place in that chain, and ReleaseBlocks gives the letters back.
 */
#include "screens/battle/UISpeechBubble.h"

#include <algorithm>
#include <cmath>

#include "assets/UISoundPlayer.h"
#include "engine/ClipPlayer.h"
#include "engine/Engine.h"
#include "engine/Image.h"
#include "engine/Label.h"
#include "engine/Resources.h"
#include "engine/SceneObject.h"
#include "engine/UIElement.h"
#include "foundation/NumberText.h"
#include "foundation/Utf8.h"
#include "layouts/Battle/Bubble.h"
#include "layouts/Battle/Letter.h"
#include "screens/battle/CombatSpeechModule.h"
#include "screens/battle/ObjectPool.h"

namespace sorvane {

using layouts::Battle::Bubble, layouts::Battle::Letter;

namespace {

constexpr Vector2 kOffset{24, 16};  // how far it may stand from its place
constexpr float kMargin = 12;       // to the edge of the page

// Signs that lie in a row stand upright in a column, where a dash would be read as the number one.
constexpr std::pair<std::string_view, std::string_view> kUpright[] = {{"—", "︱"},  {"…", "︙"}, {"「", "﹁"}, {"」", "﹂"}, {"『", "﹃"},
                                                                      {"』", "﹄"}, {"“", "﹃"}, {"”", "﹄"},  {"（", "︵"}, {"）", "︶"}};

// The object must carry a UIElement, since the result is dereferenced as it is.
UIElement& PartsOf(const Behaviour& behaviour) { return *behaviour.Object().Get<UIElement>(); }

std::vector<std::string> Letters(std::string_view text) {
    std::vector<std::string> letters;
    while (!text.empty()) {
        // At least one byte goes in each round, so a length of 0 can't keep the loop running
        // forever.
        const size_t length = std::max<size_t>(1, FirstCharacterLength(text));
        letters.emplace_back(text.substr(0, length));
        text.remove_prefix(length);
    }
    return letters;
}

}  // namespace

// ---- Letters

void CharBlock::CharBlockSetup(SceneObject& charParent, const std::string& character) {
    // A pooled block still has the parent, scale and visibility of its last use, so all three are
    // set anew.
    Object().SetParent(charParent);
    Object().SetScale(1);
    Object().SetShown(true);
    Label& text = PartsOf(*this)[Letter::Text];
    text.SetText(character);
    // The letter has its place but stays invisible until PlayCharBlock or ForceComplete.
    text.SetAlpha(0);
    text.SetDrawn(false);
}

void CharBlock::PlayCharBlock() {
    PartsOf(*this)[Letter::Text].SetDrawn(true);
    PartsOf(*this)[Letter::Moves].Play("Letter");
}

void CharBlock::AnimationEnd() {
    if (ParentBubble) ParentBubble->PlayNextChar();
}

void CharBlock::ForceComplete() {
    // The clip stops first, so that it can't change the alpha again after it is set to 1.
    PartsOf(*this)[Letter::Moves].Stop();
    PartsOf(*this)[Letter::Text].SetAlpha(1);
    PartsOf(*this)[Letter::Text].SetDrawn(true);
}

void CharBlock::ReleaseBlock() {
    PartsOf(*this)[Letter::Text].SetText("");
    Object().SetShown(false);
    // Moved out of the bubble, so that its letter container holds only the blocks of the current
    // line.
    if (battle::ObjectPool::Instance) Object().SetParent(battle::ObjectPool::Instance->Object());
    IsInUse = false;
}

bool CharBlock::OnCall(std::string_view operation, int) {
    // False tells the caller that the operation isn't one of this block's.
    if (operation != "AnimationEnd") return false;
    AnimationEnd();
    return true;
}

// ---- The bubble

void UISpeechBubble::OnCreated() {
    // Taken once, before any line moves the bubble. Each random offset starts from here, so
    // offsets don't add up from line to line.
    home_ = Object().AnchoredPosition();
    PartsOf(*this).On(Bubble::Skip, [this] { OnSpeechBubbleClick(); });
    Object().SetShown(false);
}

// Up to five letters stand in one column that is as high as their number; nine get two columns of
// five, 124 by 310. Every other count, 0 included, gets three columns of five, and PlaceInColumns
// makes the letters smaller when there are more than 15.
Vector2 UISpeechBubble::SpeechBubbleSetup(int wordCount) {
    constexpr float c = CharSize;
    if (wordCount >= 1 && wordCount <= 5) return {c, static_cast<float>(wordCount) * c};
    if (wordCount >= 6 && wordCount <= 7) return {2 * c, 4 * c};
    if (wordCount >= 8 && wordCount <= 10) return {2 * c, 5 * c};
    if (wordCount >= 11 && wordCount <= 12) return {2 * c, 6 * c};
    return {3 * c, 5 * c};
}

void UISpeechBubble::InitSpeechBubble(const std::string& message, SpeechBubbleStyle speechBubbleStyle) {
    // Without this, a second line would be appended to the letters of the one before.
    ReleaseBlocks();
    UIElement& parts = PartsOf(*this);
    const std::string frame = std::string(Name(speechBubbleStyle)) + ToText(TheEngine().Random.Next(1, 3));
    parts[Bubble::Frame].SetSprite(TheEngine().Resources.LoadSprite("PlaceHolder/SpeechBubble/" + frame));

    CharCounter = 0;
    const std::vector<std::string> letters = Letters(message);
    for (const std::string& letter : letters) {
        CharBlock& block = battle::ObjectPool::GetCharBlock();
        block.ParentBubble = *this;
        block.CharBlockSetup(parts[Bubble::Letters], letter);
        CharBlockList.emplace_back(block);
    }
    // A letter of one byte is ASCII, blanks and digits included. More than half must be so: two of
    // three make rows (4 > 3), one of two makes columns (2 > 2 fails), and so does an empty line.
    const bool isLatin =
        std::ranges::count_if(letters, [](const std::string& letter) { return letter.size() == 1; }) * 2 > static_cast<int>(letters.size());
    if (isLatin)
        PlaceInRows();
    else
        PlaceInColumns(SpeechBubbleSetup(static_cast<int>(letters.size())));

    UnseededRandom& random = TheEngine().Random;
    const float x = home_.x + random.Next(-kOffset.x, kOffset.x);
    // A broad one moves to the middle until all of it is on the page.
    const float farthest = std::max(0.0f, (Object().Parent()->Size().x - Object().Size().x) / 2 - kMargin);
    // Needs the size that SetTextArea has just given the bubble. On a page 600 wide, a bubble of
    // 500 may stand (600 - 500) / 2 - 12 = 38 from the middle. Only the horizontal place is
    // limited.
    Object().SetAnchoredPosition({std::clamp(x, -farthest, farthest), home_.y + random.Next(-kOffset.y, kOffset.y)});
    Object().SetShown(false);
}

void UISpeechBubble::PlaceInColumns(Vector2 area) {
    // A line too long for its area is written smaller.
    const int count = static_cast<int>(CharBlockList.size());
    float size = CharSize;
    int columns = std::max(1, static_cast<int>(std::lround(area.x / size))), rows = static_cast<int>(std::lround(area.y / size));
    // Only rows are added, and the area keeps its height. Twenty letters in 186 by 310 start with
    // 3 x 5 = 15 places and end with 3 x 7 = 21, each letter 310 / 7, about 44, high.
    while (columns * rows < count) {
        ++rows;
        size = area.y / static_cast<float>(rows);
    }
    constexpr std::string_view marks = "，。、！？；：」』”）";
    for (int i = 0, column = 0, next = 0; i < count; ++i, ++next) {
        Label& text = PartsOf(*CharBlockList[i])[Letter::Text];
        // A column doesn't begin with a mark: that stays close below the letter before it.
        const bool hangs = next == rows && marks.find(text.Text()) != std::string_view::npos;
        // A hanging mark leaves next equal to rows, so the letter after it comes with rows + 1 and
        // opens a new column, even if it is a mark too. One mark at most hangs below a column.
        if (next >= rows && !hangs) ++column, next = 0;
        // Comes after the test for marks, because the upright forms aren't in that list.
        if (const auto* sign = std::ranges::find(kUpright, text.Text(), &std::pair<std::string_view, std::string_view>::first);
            sign != std::end(kUpright))
            text.SetText(std::string(sign->second));
        const float row = static_cast<float>(next) - (hangs ? 0.45f : 0);
        SceneObject& letter = CharBlockList[i]->Object();
        letter.SetScale(size / CharSize);
        // Centred on 0, with the first column at the right: three columns stand at 62, 0 and -62.
        // Columns keep their full distance even when the letters are smaller.
        letter.SetAnchoredPosition({(static_cast<float>(columns - 1) / 2 - static_cast<float>(column)) * CharSize,
                                    (static_cast<float>(rows - 1) / 2 - row) * size});
    }
    SetTextArea(area);
}

void UISpeechBubble::PlaceInRows() {
    constexpr float size = 0.72f, widest = 430, height = CharSize * 0.85f;
    std::vector<float> widths;
    for (const Ref<CharBlock>& block : CharBlockList) {
        const Label& text = PartsOf(*block)[Letter::Text];
        // Widths are measured at the scale that the letters get below, so that they fit together
        // without gaps.
        widths.push_back(text.Text() == " " ? CharSize * 0.22f : text.PreferredWidth() * size);
    }
    // Whole words: where each row begins.
    std::vector<size_t> rows{0};
    // x is the width of the current row, sinceBlank the part of it after the last blank, and blank
    // the index where that part begins.
    float x = 0, sinceBlank = 0, broadest = 0;
    size_t blank = 0;
    for (size_t i = 0; i < widths.size(); ++i) {
        x += widths[i];
        sinceBlank += widths[i];
        if (PartsOf(*CharBlockList[i])[Letter::Text].Text() == " ") blank = i + 1, sinceBlank = 0;
        // A row of 400 that ends with a blank, then a word of 50, makes 450: the word moves down,
        // the row counts as 400 and the new one starts with 50. A single word wider than 430 has
        // no blank in its row to break at and stays whole.
        if (x > widest && blank > rows.back()) {
            rows.push_back(blank);
            broadest = std::max(broadest, x - sinceBlank);
            x = sinceBlank;
        }
    }
    // The last row has no break after it, so its width is counted here.
    broadest = std::max(broadest, x);
    for (size_t row = 0; row < rows.size(); ++row) {
        const size_t end = row + 1 < rows.size() ? rows[row + 1] : widths.size();
        // Every row begins at the same left edge, and the broadest one is centred.
        float left = -broadest / 2;
        for (size_t i = rows[row]; i < end; ++i) {
            SceneObject& letter = CharBlockList[i]->Object();
            letter.SetScale(size);
            letter.SetAnchoredPosition(
                {left + widths[i] / 2, (static_cast<float>(rows.size() - 1) / 2 - static_cast<float>(row)) * height});
            left += widths[i];
        }
    }
    SetTextArea({broadest, static_cast<float>(rows.size()) * height});
}

void UISpeechBubble::SetTextArea(Vector2 area) {
    constexpr Vector2 rim{76, 84};
    PartsOf(*this)[Bubble::Letters].SetSize(area);
    // The frame needs room around the letters: an area of 124 by 310 makes a bubble of 200 by 394.
    Object().SetSize({area.x + rim.x, area.y + rim.y});
}

// Plays no letter itself; the first one waits for the operation PlayNextChar.
void UISpeechBubble::PlayBubbleDialogue() {
    Object().SetShown(true);
    UISoundPlayer::Play(UISound::TypeWrite);
    PartsOf(*this)[Bubble::Moves].Play("Bubble");
}

void UISpeechBubble::PlayNextChar() {
    // An empty line goes straight to the next bubble.
    if (CharCounter < static_cast<int>(CharBlockList.size()))
        CharBlockList[CharCounter++]->PlayCharBlock();
    else if (CombatSpeechModule::Instance)
        CombatSpeechModule::Instance->PlayNextBubbleDialogue();
}

void UISpeechBubble::ForceComplete() {
    PartsOf(*this)[Bubble::Moves].Stop();
    // The clip may have been stopped halfway through a change of scale.
    Object().SetScale(1);
    // A PlayNextChar that still comes in then moves on to the next bubble instead of playing a
    // letter again.
    CharCounter = static_cast<int>(CharBlockList.size());
    for (const Ref<CharBlock>& block : CharBlockList)
        if (block) block->ForceComplete();
}

void UISpeechBubble::CloseDialogue() {
    ReleaseBlocks();
    PartsOf(*this)[Bubble::Frame].SetSprite(nullptr);
}

void UISpeechBubble::ReleaseBlocks() {
    // The member is empty before the first block is released, so a second call finds nothing to
    // release.
    for (const Ref<CharBlock>& block : std::exchange(CharBlockList, {}))
        if (block) block->ReleaseBlock();
}

void UISpeechBubble::OnSpeechBubbleClick() {
    if (CombatSpeechModule::Instance) CombatSpeechModule::Instance->OnSpeechBubbleClick();
}

bool UISpeechBubble::OnCall(std::string_view operation, int) {
    if (operation != "PlayNextChar") return false;
    PlayNextChar();
    return true;
}

}  // namespace sorvane
