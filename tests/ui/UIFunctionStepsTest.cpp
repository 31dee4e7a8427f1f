/*
 * Tests helpers of the user interface. Those that turn data into text or numbers are run through
 * tables of inputs and results. Those that move or change widgets work on elements built by hand,
 * which hold just the slots that the test needs, while a bare engine is advanced frame by frame.
 */
#include "ui/UIFunctionSteps.h"

#include <gtest/gtest.h>

#include "assets/UISound.h"
#include "engine/Engine.h"
#include "engine/Sequence.h"
#include "layouts/Characters/CharSpritePanel.h"
#include "layouts/Characters/RevealStar.h"
#include "layouts/Daily/ActionButton.h"
#include "model/CharData.h"
#include "model/QuestData.h"
#include "model/QuestRecord.h"
#include "ui/Widgets.h"

namespace sorvane {

using layouts::Characters::CharSpritePanel, layouts::Characters::RevealStar, layouts::Daily::ActionButton;

namespace {

using namespace UIFunction;
using Texts = std::vector<std::string>;

// Pages end at line breaks, at '~', and at a zero character, which takes the two digits after it
// along. That case gives its length of 9, as the text would otherwise end at the first zero, and
// splits the literal so that "\0" and "25" aren't read as one octal number. Where there are
// spaces, a page ends at one: with a limit of 10, "Late for work again" is cut after "Late for",
// not within "work". A run without spaces is cut at the limit.
TEST(UIFunctionSteps, CutStoriesIntoPages) {
    const struct {
        std::string Text;
        int Length;
        Texts Pages;
    } cases[] = {
        {"", 80, {}},
        {std::string(170, 'a'), 80, {std::string(80, 'a'), std::string(80, 'a'), std::string(10, 'a')}},
        {std::string(160, 'a'), 80, {std::string(80, 'a'), std::string(80, 'a')}},
        {std::string(80, 'a'), 80, {std::string(80, 'a')}},
        {"a\r\nb~~c", 80, {"a", "b", "c"}},
        {{"a\0"
          "25b\0"
          "36c",
          9},
         80,
         {"a", "b", "c"}},
        {"江 湖 路 遠", 80, {"江湖路遠"}},
        {"江湖路遠", 3, {"江湖路", "遠"}},
        {"𠀀江湖", 3, {"𠀀江", "湖"}},  // the first counts twice
        {"Late for work again", 10, {"Late for", "work again"}},
        {"The café on the quay – “à la carte”", 80, {"The café on the quay – “à la carte”"}},
        {"A new café", 9, {"A new", "café"}},
    };
    for (const auto& test : cases) EXPECT_EQ(ComboSplitText(test.Text, test.Length), test.Pages) << test.Text;
    EXPECT_EQ(IntListToString({1, 20, 3}), "1, 20, 3");
    // Exactly two parts are wanted: one part or three give {-1, -1}. A part that isn't a number
    // counts as 0, so "x~4" gives {0, 4}.
    const std::pair<const char*, std::pair<int, int>> skills[] = {
        {"1203~4", {1203, 4}}, {"1203", {-1, -1}}, {"x~4", {0, 4}}, {"1~2~3", {-1, -1}}, {"", {-1, -1}}};
    for (const auto& [text, skill] : skills) EXPECT_EQ(GetRepresentiveSkillString(text), skill) << text;
}

// The pairs are what is reached and what is wanted. MaintainMood counts days: day 8 less the
// record's 3 gives 5 of 10. GainMoodSpirit wants its goal of 50 twice, hence 100. The combat
// skills add up to 1 + 2 + 3 = 6. Without any progress GainExp starts at 0.
TEST(UIFunctionSteps, SayHowFarQuestsAre) {
    CharData character;
    character.DayElapsed = 8;
    character.Logic = 7;
    character.FoundationUsage = 1, character.InnerStrengthUsage = 2, character.SpecialStrikeUsage = 3;
    const struct {
        QuestObjectiveType Type;
        int Goal, Days;
        std::vector<int> Progress;
        std::pair<int, int> Values;
    } cases[] = {
        {QuestObjectiveType::GainExp, 30, 5, {12}, {12, 30}},
        {QuestObjectiveType::GainExp, 30, 5, {}, {0, 30}},
        {QuestObjectiveType::MaintainMood, 50, 10, {}, {5, 10}},
        {QuestObjectiveType::GainMoodSpirit, 50, 10, {70, 20}, {70, 100}},
        {QuestObjectiveType::None, 50, 10, {70}, {0, 0}},
        {QuestObjectiveType::AbilityCapacityUsage, 12, 30, {}, {7, 12}},
        {QuestObjectiveType::CombatSkillCapacityUsage, 12, 30, {}, {6, 12}},
    };
    for (const auto& test : cases) {
        QuestData quest;
        quest.QuestType = test.Type, quest.ObjectiveValue = test.Goal, quest.QuestTimeLimit = test.Days;
        EXPECT_EQ(GetQuestProgressValues(quest, {1, 3, test.Progress}, character), test.Values);
    }
}

struct Animations : testing::Test {
    sorvane::Engine Engine;
    // Comes after Engine, since members are made in the order they are declared and the engine
    // should be there before the scene's objects.
    Behaviour& owner = SceneObject::Create("Screen").Add<Behaviour>();

    void Wait(float seconds) {
        // Turns seconds into whole frames: 0.6 gives 36. The added half rounds to the nearest, as
        // the product may come out a little below the whole number and lose a frame.
        for (int i = 0; i < static_cast<int>(seconds * 60 + 0.5f); ++i) Engine.Advance(1 / 60.0f);
    }
};

TEST_F(Animations, BringRowsInAndStarsDown) {
    SceneObject& row = SceneObject::Create("Row", owner.Object());
    row.SetAnchoredPosition({30, 40});
    auto& group = row.Add<FadeGroup>();
    // The row is moved and made clear before any time passes: x goes from 30 to 530 at once. The
    // place it had before the call is where it must end.
    SetCanvasGroupInSlideAnim(owner.StartSequence(), group, 500, 0.4f, 0.1f);
    EXPECT_EQ(row.AnchoredPosition(), (Vector2{530, 40}));
    EXPECT_EQ(group.Alpha(), 0);
    Wait(0.6f);
    EXPECT_EQ(row.AnchoredPosition(), (Vector2{30, 40}));
    EXPECT_EQ(group.Alpha(), 1);

    auto& panel = SceneObject::Create("Stars", owner.Object()).Add<UIElement>();
    for (int i = 0; i < 5; ++i) {
        auto& star = SceneObject::Create("Star", panel.Object()).Add<UIElement>();
        // A star needs both images, since the test looks at the star itself and at its glow.
        for (const Slot image : {RevealStar::Star, RevealStar::Glow})
            star.Images.Set(image.Number, SceneObject::Create("Image", star.Object()).Add<Image>());
        panel.SubLists.Add(CharSpritePanel::Stars.Number, star);
    }
    // Three of five stars are earned: 0, 1 and 2 are drawn, and the glow remains on number 2, the
    // last of them. Colour and scale are compared for these three alone.
    SetUpgradeStarPanelAnim(owner.StartSequence(), panel, 3, 0.3f, 0.02f, {}, UISound::StarFinal, UISound::StarRegular);
    Wait(3.5f);
    for (int i = 0; i < 5; ++i) {
        const UIElement& star = panel[CharSpritePanel::Stars][i];
        EXPECT_EQ(star[RevealStar::Star].Drawn(), i < 3) << i;
        EXPECT_EQ(star[RevealStar::Glow].Drawn() && star[RevealStar::Glow].Object().Shown(), i == 2) << i;
        if (i >= 3) continue;
        EXPECT_EQ(star[RevealStar::Star].Color().a, 1);
        EXPECT_EQ(star[RevealStar::Star].Object().Scale(), (Vector2{1, 1}));
    }
}

TEST_F(Animations, SoftenWhatLiesBeneath) {
    Image& image = SceneObject::Create("Blur", owner.Object()).Add<Image>();
    owner.StartTask(UIImageBlur(image, true));
    // The blur grows to 3 in about a second, so it is near 1.5 halfway. The tolerance allows for
    // the steps between frames; at the end the value must be exact, and so must the 0 on the way
    // back.
    Wait(0.5f);
    EXPECT_NEAR(image.Blur(), 1.5f, 0.1f);
    Wait(0.6f);
    EXPECT_EQ(image.Blur(), 3);
    owner.StartTask(UIImageBlur(image, false));
    Wait(1.1f);
    EXPECT_EQ(image.Blur(), 0);
}

TEST_F(Animations, BlockButtons) {
    auto& element = SceneObject::Create("Action", owner.Object()).Add<UIElement>();
    // Slots have to be filled before the call, as an element made by hand has none of its parts
    // yet.
    for (const Slot button : {ActionButton::Button, ActionButton::Blocker})
        element.Buttons.Set(button.Number, SceneObject::Create("Button", element.Object()).Add<Button>());
    element.Images.Set(ActionButton::Paper.Number, SceneObject::Create("Image", element.Object()).Add<Image>());
    // Blocked first and then released on the same element, so the second call also has to undo
    // what the first one did.
    for (const bool active : {false, true}) {
        SetActionBlocker(element, active);
        EXPECT_EQ(element[ActionButton::Button].Interactable(), active);
        EXPECT_EQ(element[ActionButton::Blocker].Object().Shown(), !active);
        EXPECT_EQ(element[ActionButton::Paper].Color().r == 1, active);
    }
}

}  // namespace
}  // namespace sorvane
