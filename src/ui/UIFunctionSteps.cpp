/*
 * Gives several screens their shared steps: animations queued on a caller's Sequence, a blur that
 * runs as a coroutine, the cutting of long texts into pages, and the figures of a quest's
 * progress. A text goes from ComboSplitText to SplitPages, which cuts at marks, then to
 * SplitStringWithTextBoxCapacity, which cuts by width, and last to WithoutBlanks. That order is
 * needed because the width cut finds whole words by their blanks. The animation functions set the
 * start state at once and play nothing themselves, so the objects they are given must still exist
 * while the sequence runs.
 */
#include "ui/UIFunctionSteps.h"

#include <algorithm>

#include "assets/UISoundPlayer.h"
#include "engine/Engine.h"
#include "engine/Sequence.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "foundation/StringExtension.h"
#include "foundation/Utf8.h"
#include "layouts/Characters/CharSpritePanel.h"
#include "layouts/Characters/RevealStar.h"
#include "layouts/Daily/ActionButton.h"
#include "model/CharData.h"
#include "model/QuestData.h"
#include "model/QuestRecord.h"
#include "server/records/FriendshipRecords.h"
#include "tables/GameText.h"
#include "ui/Widgets.h"

namespace sorvane::UIFunction {

using layouts::Characters::CharSpritePanel, layouts::Characters::RevealStar, layouts::Daily::ActionButton;

namespace {

// Whether the character that this byte belongs to is of a script that parts its words. Chinese ones begin with E3 or more.
bool IsWordLetter(std::string_view text, size_t at) {
    while (at > 0 && (text[at] & 0xC0) == 0x80) --at;
    // The loop above went back over UTF-8 continuation bytes to the lead byte: for é, C3 A9, it
    // goes from A9 to C3, which counts as a letter. The cast matters where char is signed, as C3
    // would be negative there. Digits and ASCII punctuation count too, a blank doesn't.
    const auto first = static_cast<unsigned char>(text[at]);
    return first > ' ' && first < 0xE3;
}

// Line ends, tabs, and two marks that old texts use.
constexpr std::string_view kPageEnds[] = {"\n\r",
                                          "\r\n",
                                          "\t",
                                          "\n",
                                          "\r",
                                          {"\0"
                                           "25",
                                           3},
                                          {"\0"
                                           "36",
                                           3},
                                          "~"};

// The pages are views into the given text and hold no copy, so that text must outlive them.
std::vector<std::string_view> SplitPages(std::string_view text) {
    std::vector<std::string_view> pages;
    for (size_t from = 0, at = 0;;) {
        // The first mark in the list that fits wins, which is why the two-byte line ends stand
        // before their halves. Otherwise a \r\n would add an empty page.
        const auto* end =
            std::ranges::find_if(kPageEnds, [rest = text.substr(at)](std::string_view mark) { return rest.starts_with(mark); });
        // The rest is added even when empty, so "a~" gives "a" and "". The width cut later makes
        // no block of an empty page.
        if (at == text.size()) {
            pages.push_back(text.substr(from));
            return pages;
        }
        if (end == std::end(kPageEnds)) {
            // A step of one byte is enough: the marks are ASCII and can't match inside a longer
            // UTF-8 character.
            ++at;
            continue;
        }
        pages.push_back(text.substr(from, at - from));
        // Both go behind the mark. In "ab~c" it is found at 2 with size 1, so the next page starts
        // at 3.
        from = at += end->size();
    }
}

// Chinese texts have no blanks; those between foreign words stay.
std::string WithoutBlanks(std::string text) {
    // Marks the blanks to keep while RemoveLineEndings runs, and is turned back into a blank after
    // it.
    constexpr char kept = '\x01';
    // Both neighbours are read, so the first and the last byte are left out. Writing i + 1 on the
    // left avoids size() - 1, which would wrap around for an empty text. Of two blanks in a row
    // neither is kept, as each has a blank beside it.
    for (size_t i = 1; i + 1 < text.size(); ++i)
        if (text[i] == ' ' && IsWordLetter(text, i - 1) && IsWordLetter(text, i + 1)) text[i] = kept;
    text = StringCustomExtension::RemoveLineEndings(std::move(text));
    std::ranges::replace(text, kept, ' ');
    return text;
}

}  // namespace

void SetCanvasGroupInSlideAnim(Sequence& sequence, FadeGroup& cg, float offsetX, float tabAnimTime, float interval) {
    SceneObject& row = cg.Object();
    // Set now and not as a step, so the row doesn't show at its final place before the sequence
    // begins.
    cg.SetAlpha(0);
    row.SetOffset({offsetX, 0});
    sequence.Join(FadeTo(cg, 1, tabAnimTime).Delay(interval).Ease(Easing::SineIn));
    // Holds the row by reference, so the row must live as long as the tween. With an offsetX of
    // 200, half the progress leaves it at 100 and the full progress at 0.
    const auto slide = [&row, offsetX](float progress) { row.SetOffset({offsetX * (1 - progress), 0}); };
    sequence.Join(Tween(row, tabAnimTime, [slide] { return slide; }).Ease(Easing::SineOut).AlwaysEnds());
}

// Stars appear one after another, and the last one gets the flash and its own sound. With a
// lastStar of 0 nothing is queued and lastStarJoinTween is dropped.
void SetUpgradeStarPanelAnim(Sequence& sequence, UIElement& starPanel, int lastStar, float animTime, float interval,
                             std::optional<Tween> lastStarJoinTween, UISound starFinal, UISound starRegular) {
    const Slots<UIElement>& stars = starPanel[CharSpritePanel::Stars];
    // With a number above the slots no star would count as the last, and the final sound, the
    // flash and the caller's tween would be missing.
    lastStar = std::min(lastStar, stars.Count());
    for (int i = 0; i < stars.Count(); ++i) {
        if (!stars[i].Object().Shown()) continue;
        Image &star = stars[i][RevealStar::Star], &flash = stars[i][RevealStar::Glow];
        star.SetDrawn(i < lastStar);
        flash.SetDrawn(i < lastStar);
        if (i >= lastStar || !star.Object().Shown()) continue;

        // With a lastStar of 3, the slots 0 and 1 take the short way and slot 2 the long one.
        const bool isLast = i == lastStar - 1;
        // The star starts unseen at three times its size, then shrinks to 1 while it turns and
        // fades in.
        star.SetAlpha(0);
        star.Object().SetScale(3);
        flash.Object().SetShown(isLast);
        sequence.AppendCall([starRegular] { UISoundPlayer::Play(starRegular); });
        sequence.Append(ScaleTo(star.Object(), 1, animTime)).Join(Turn(star.Object(), 360, animTime));
        if (!isLast) {
            sequence.Join(FadeTo(star, 1, animTime)).StartDelay(interval);
            continue;
        }
        flash.Object().SetScale(1);
        flash.SetAlpha(0);
        sequence.Join(Spiral(star.Object(), 20, 1, animTime)).Join(FadeTo(star, 1, animTime));
        sequence.Append(Shake(star.Object(), 5, 1, 20)).Join(FadeTo(flash, 1, 1));
        sequence.AppendCall([starFinal] { UISoundPlayer::Play(starFinal); });
        sequence.Append(ScaleTo(flash.Object(), 2, 0.5f)).Join(FadeTo(flash, 0, 0.5f));
        // The exchange moves the tween out and leaves the optional empty, so it can't be joined
        // twice. It runs beside the fading flash.
        if (lastStarJoinTween) sequence.Join(*std::exchange(lastStarJoinTween, std::nullopt));
    }
}

// Takes one second by the engine's clock, whatever the frame rate. The loop tests the Ref before
// each frame and ends quietly once the image is gone.
Task UIImageBlur(Ref<Image> image, bool toggleOn) {
    constexpr float kStrongest = 3;
    const double start = TheEngine().Time();
    for (float passed = 0; image; co_await NextFrame()) {
        passed = std::min(static_cast<float>(TheEngine().Time() - start), 1.0f);
        // After a quarter of a second the blur is 0.75 when switched on and 2.25 when switched
        // off.
        image->SetBlur(kStrongest * (toggleOn ? passed : 1 - passed));
        // An exact comparison works here, since min returns precisely 1 once the second is over.
        if (passed == 1) co_return;
    }
}

std::vector<std::string> ComboSplitText(std::string_view input, int textBlockCharMax) {
    if (input.empty()) return LogInfo("empty input"), std::vector<std::string>();
    const std::vector<std::string_view> segments = SplitPages(input);
    LogInfo(ToText(static_cast<int>(segments.size())) + " segements splited");
    std::vector<std::string> pages;
    // Segments are cut separately, so no page reaches across a mark. Blanks still count for the
    // width at this point, so a page can end up shorter than the limit.
    for (const std::string_view segment : segments)
        for (const std::string& page : SplitStringWithTextBoxCapacity(segment, textBlockCharMax)) pages.push_back(WithoutBlanks(page));
    return pages;
}

// A word of Latin letters moves on to the next block whole, where a blank stands before it.
std::vector<std::string> SplitStringWithTextBoxCapacity(std::string_view input, int textBlockCharMax) {
    std::vector<std::string> blocks;
    size_t from = 0, blank = std::string_view::npos;
    int length = 0, whole = 0;
    // The blank is forgotten with its block. If kept, the next cut could move back to a place
    // before the new block's start.
    const auto cut = [&](size_t at) {
        blocks.emplace_back(input.substr(from, at - from));
        from = at;
        blank = std::string_view::npos;
    };
    for (size_t at = 0; at < input.size();) {
        // At least one byte, so that a length of 0 can't stop the loop from moving on.
        const size_t bytes = std::max<size_t>(FirstCharacterLength(input.substr(at)), 1);
        // A character of four bytes, such as an emoji, takes the room of two; a Chinese character
        // of three bytes and a Latin letter take one each.
        const int units = bytes == 4 ? 2 : 1;
        // The second condition gives a block at least one character, even if the limit is smaller
        // than that character.
        if (length + units > textBlockCharMax && at > from) {
            const bool isInWord = IsWordLetter(input, at) && IsWordLetter(input, at - 1) && blank != std::string_view::npos;
            // In "hello world" with a limit of 8, the ninth letter, r at 8, doesn't fit and the
            // blank is at 5. So 8 - 5 - 1 = 2 letters move on, and the blocks are "hello " and
            // "world".
            const size_t moved = isInWord ? at - blank - 1 : 0;
            cut(at - moved);
            length = static_cast<int>(moved);
        }
        if (input[at] == ' ') blank = at;
        length += units;
        whole += units;
        at += bytes;
    }
    if (from < input.size()) cut(input.size());
    if (blocks.size() > 1)
        LogInfo("Text Split [" + ToText(textBlockCharMax) + " char blocks] [input length " + ToText(whole) +
                "] Result: " + ToText(static_cast<int>(blocks.size())));
    return blocks;
}

std::string IntListToString(const std::vector<int>& intList) {
    std::string text;
    for (const int number : intList) text += (text.empty() ? "" : ", ") + ToText(number);
    return text;
}

// The qualified name is needed; without it the function would call itself without end.
std::pair<int, int> GetRepresentiveSkillString(std::string_view input) { return sorvane::GetRepresentiveSkillString(input); }

std::pair<int, int> GetQuestProgressValues(const QuestData& quest, const QuestRecord& questRecord, const CharData& charData) {
    // A part that the record doesn't hold yet counts as 0.
    const auto progress = [&questRecord](size_t part) {
        return part < questRecord.QuestProgress.size() ? questRecord.QuestProgress[part] : 0;
    };
    const int goal = quest.ObjectiveValue;
    switch (quest.QuestType) {
        using enum QuestObjectiveType;
        case BattleParticipationCount:
        case DefeatOpponent_TargetStarGrade:
        case DefeatOpponentID:
        case ExploreSpecificRegionCount:
        case PerformActionTypeCount:
        case SuccessfulTakeLeaveCount:
        case GainPerformance:
        case GainCash:
        case GainVeterancy:
        case GainExp:
        case SpendCash:
        case SpendExp:
        case GainMood:
        case GainSpirit:
        case GainEncounter:
        case GainEvaluation:
        case GainHealth: return {progress(0), goal};
        case AbilityCapacityUsage: return {charData.AbilityUsageCurrent(), goal};
        case CombatSkillCapacityUsage: return {charData.CombatSkillUsage(), goal};
        case AvoidActionTypeForDuration:
        case MaintainMood:
        case MaintainHealth:
        case MaintainSpirit:
        // Counted in days since the quest was taken, against its time limit; the record's progress
        // isn't used.
        case MaintainEncounter: return {charData.DayElapsed - questRecord.DayAcquired, quest.QuestTimeLimit};
        case GainMoodHealth:
        case GainMoodSpirit:
        // Each half is capped, so a surplus in one can't make up for the other: with a goal of 10,
        // progress of 14 and 3 gives 13 of 20.
        case GainSpiritHealth: return {std::min(goal, progress(0)) + std::min(goal, progress(1)), 2 * goal};
        // The goal is 0 here, so a caller that divides by it must check first.
        default: LogInfo("Undefine Quest Objective Type"); return {0, 0};
    }
}

// The fallback is a slightly darker grey, for a text that can't be parsed.
Color GetDisableGrey() { return ParseColor("#AAAAAAFF").value_or(Color{0.5f, 0.5f, 0.5f, 1}); }

void SetActionBlocker(UIElement& actionButton, bool isActive) {
    // In an internal test every action is open, whatever the caller asks.
    isActive = isActive || GameText::IsInternalTest();
    actionButton[ActionButton::Blocker].Object().SetShown(!isActive);
    actionButton[ActionButton::Button].SetInteractable(isActive);
    actionButton[ActionButton::Paper].SetColor(isActive ? Color{1, 1, 1, 1} : GetDisableGrey());
}

void SetCharInfoPortraitImageOffset(SceneObject& portraitRect, float offsetX, float offsetY, float size) {
    portraitRect.SetAnchoredPosition({offsetX, offsetY});
    portraitRect.SetSize({size, size});
}

void SetImageNativeSize(Image& image) { image.SetNativeSize(); }

}  // namespace sorvane::UIFunction
