/*
 * Draws the state of shared interface pieces from plain numbers: which tab is chosen, how many
 * marks are lit, how full a bar is. Marks that count up go through SetMarks with a rule for the
 * sprite at each position; SetTabs and OnTabPanelSelect both end in OnTabSelect, which sets images
 * and captions. Which tab of a list is open is kept in its ToggleValue and in a reference that the
 * caller holds.
 */
#include "ui/UIFunction.h"

#include <algorithm>
#include <cmath>

#include "assets/SpriteMaster.h"
#include "assets/UISoundPlayer.h"
#include "engine/ScrollView.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "foundation/Utf8.h"
#include "layouts/Characters/Usage.h"
#include "layouts/UIPrefabs/TalentTab.h"
#include "ui/UIObjectPool.h"
#include "ui/Widgets.h"

namespace sorvane::UIFunction {

using layouts::Characters::Usage, layouts::UIPrefabs::TalentTab;

namespace {

constexpr Color kBlack{0, 0, 0, 1}, kWhite{1, 1, 1, 1}, kGrey{0.5f, 0.5f, 0.5f, 1};

// Shows the first `max` images, each with the sprite that `look` gives it; false when there are not as many.
template <class Look>
bool SetMarks(const UIElement& panel, int max, Look&& look) {
    // Too few images are logged and nothing changes. With 5 images and a max of 3 the last two are
    // hidden; a panel without images passes as done.
    const int count = panel.Images.Count();
    if (count > 0 && count < max) {
        LogInfo(panel.Object().Name() + " max star count input " + ToText(max) + " exceed star panel array size: " + ToText(count));
        return false;
    }
    for (int i = 0; i < count; ++i) {
        Image& image = panel.Images[i];
        image.Object().SetShown(i < max);
        if (i < max) look(image, i);
    }
    return true;
}

void Show(Image& image, GeneralSprite sprite) { image.SetSprite(SpriteMaster::GetGeneralSprite(sprite)); }

void SetCaptions(const UIElement& tabControl, int selection) {
    const int count = tabControl.Labels.Count();
    if (selection >= count) return LogError("Tab Panel Label color change failed: Tab Panel Label count less than selection value");
    // Labels and outlines share an index, so a control that has outlines needs one for each label.
    // The chosen caption goes without its outline.
    for (int i = 0; i < count; ++i) {
        Label& caption = tabControl.Labels[i];
        caption.SetColor(i == selection ? kBlack : kWhite);
        caption.SetFontSize(i == selection ? 50 : 45);
        if (tabControl.Outlines.Count() == 0)
            LogError("[Tab Control Outlines not set] " + tabControl.Object().FullName());
        else
            tabControl.Outlines[i].SetEnabled(i != selection);
    }
}

// What opens at the foot of its list doesn't do so out of sight.
Task FollowTab(Ref<UIElement> tab) {
    do {
        co_await NextFrame();
        ScrollView::ShowWhole(tab->Object());
    } while (tab[TalentTab::Moves].IsPlaying());
}

}  // namespace

void ShowParts(UIElement& element, std::initializer_list<Slot<SceneObject>> parts, bool shown) {
    for (const Slot<SceneObject> part : parts) element[part].SetShown(shown);
}

void OnTabSelect(UIElement& tabControl, int selection) {
    const auto& images = tabControl.Images;
    const bool isPaired = images.Count() >= 2 && LowerCase(images[1].Object().Name()).find("inactive") != std::string::npos;
    if (selection >= images.Count())
        return LogInfo("Tab Panel Error: Selection " + ToText(selection) + " exceed Tab Panel size: " + ToText(tabControl.Labels.Count()) +
                       " (label array length)");
    SetCaptions(tabControl, selection);
    // Paired images lie as active, inactive for each tab. With four of them and selection 1,
    // images 1 and 2 show: the inactive one of the first tab and the active one of the second.
    for (int i = 0; i < images.Count(); ++i) images[i].Object().SetShown(isPaired ? (i / 2 == selection) == (i % 2 == 0) : i == selection);
}

void OnTabPanelSelect(UIElement& tabControl, const std::vector<Ref<UIElement>>& tabPanels, int selection) {
    const int count = static_cast<int>(tabPanels.size());
    // Both checks come before any change, so a call that they refuse leaves panels and tabs as
    // they were. More images than panels are accepted, as paired tabs have two each.
    if (tabControl.Images.Count() < count)
        return LogInfo("Inconsistent Tab Panel [" + ToText(count) + "] and Tab Control Image [" + ToText(tabControl.Images.Count()) +
                       "] count");
    if (selection >= count) return LogInfo("Selection index " + ToText(selection) + " exceed Tab Panel size: " + ToText(count));
    for (int i = 0; i < count; ++i) tabPanels[static_cast<size_t>(i)]->Object().SetShown(i == selection);
    OnTabSelect(tabControl, selection);
}

void TabSelectColorChange(int selected, const Slots<Image>& tabImages, const Color& selectedColor, const Color& idleColor) {
    for (int i = 0; i < tabImages.Count(); ++i) tabImages[i].SetColor(i == selected ? selectedColor : idleColor);
}

void TabSelectActiveToggle(int selected, const Slots<SceneObject>& tabObjects) {
    for (int i = 0; i < tabObjects.Count(); ++i) tabObjects[i].SetShown(i == selected);
}

void SetTabs(UIElement& tabControl, std::vector<std::function<void()>> onSelect) {
    // Each handler keeps a reference to tabControl, which must outlive it. An empty action is
    // allowed; a tap then only changes the look of the tabs.
    for (int i = 0; i < static_cast<int>(onSelect.size()); ++i)
        tabControl.On(i, [&tabControl, i, action = std::move(onSelect[static_cast<size_t>(i)])] {
            UISoundPlayer::Play(UISound::TabControlHit);
            OnTabSelect(tabControl, i);
            if (action) action();
        });
    OnTabSelect(tabControl, 0);
}

void OnExpandibleTabHit(UIElement& tab, Ref<UIElement>& currentExpandedTab, std::string_view expandAnim, std::string_view minimizeAnim) {
    if (tab[TalentTab::Moves].IsPlaying()) return;
    UISoundPlayer::Play(UISound::GeneralButton);
    if (tab.ToggleValue) {
        tab[TalentTab::Moves].Play(minimizeAnim);
    } else {
        // currentExpandedTab may also name a tab that was closed since, so its ToggleValue
        // decides. With A open, a tap on B minimizes A, clears its flag and makes B the current
        // one.
        if (currentExpandedTab && currentExpandedTab->ToggleValue) {
            currentExpandedTab[TalentTab::Moves].Play(minimizeAnim);
            currentExpandedTab->ToggleValue = false;
        }
        currentExpandedTab = tab;
        tab[TalentTab::Moves].Play(expandAnim);
        tab.StartTask(FollowTab(tab));
    }
    tab.ToggleValue = !tab.ToggleValue;
}

void SetStarPanel(UIElement& starPanel, int starCount, int maxStarCount) {
    starPanel.Object().SetShown(true);
    SetMarks(starPanel, maxStarCount,
             [&](Image& image, int i) { Show(image, i < starCount ? GeneralSprite::Star : GeneralSprite::NoStar); });
}

void SetDecimalStarPanel(UIElement& starPanel, float starCount, int maxStarCount) {
    const bool hasPart = starCount != std::floor(starCount);
    SetMarks(starPanel, maxStarCount, [&](Image& image, int i) {
        // For 2.5 of 5 the values of left are 2.5, 1.5, 0.5, -0.5 and -1.5: two full stars, a half
        // one and two empty. The size of the fraction doesn't matter; 2.1 and 2.9 both give a half
        // star.
        const float left = starCount - static_cast<float>(i);
        Show(image, left <= 0 ? GeneralSprite::NoStar : left < 1 && hasPart ? GeneralSprite::HalfStar : GeneralSprite::Star);
    });
}

// Each star follows its own entry instead of a count: true, false, true lights the first and the
// third. The panel needs three images, and entries past the third are ignored.
void SetRegionTripleStarPanel(UIElement& starPanel, const std::vector<bool>& starToggle) {
    starPanel.Object().SetShown(starToggle.size() >= 3);
    if (starToggle.size() < 3) return LogError("Invalid Triple Star input");
    for (int i = 0; i < 3; ++i)
        Show(starPanel.Images[i], starToggle[static_cast<size_t>(i)] ? GeneralSprite::StarBig : GeneralSprite::NoStarBig);
}

void SetDifficultyPanel(UIElement& difficultyPanel, int difficultyLevel, int levelMax) {
    SetMarks(difficultyPanel, levelMax,
             [&](Image& image, int i) { Show(image, i < difficultyLevel ? GeneralSprite::Icon_Danger : GeneralSprite::Icon_DangerNull); });
}

void SetTalentDotPanel(UIElement& dotPanel, int dotCount, int maxDotCount) {
    static const Color active = ParseColor("#F084F2FF").value_or(Color{1, 0, 1, 1});
    dotPanel.Object().SetShown(true);
    SetMarks(dotPanel, maxDotCount, [&](Image& image, int i) {
        Show(image, i < dotCount ? GeneralSprite::Dot_Active : GeneralSprite::Dot_Idle);
        // Set for idle dots too, or one that was active before would keep its tint.
        image.SetColor(i < dotCount ? active : kGrey);
    });
}

void SetBookMarkDot(const Slots<Image>& dots, int target, int current) {
    const int count = dots.Count();
    if (target > count) return;
    // Going from dot 1 to dot 2 repaints just these, so current must be the dot that is really
    // lit, or the old one stays lit. With -1 all dots are set.
    const bool hasBoth = current >= 0 && current < count && target >= 0 && target < count;
    for (int i = 0; i < count; ++i)
        if (!hasBoth || i == current || i == target) Show(dots[i], i == target ? GeneralSprite::Dot_Active : GeneralSprite::Dot_Idle);
}

UIElement& CreateUIElement(const UIElement& prefab, SceneObject& parent) { return *prefab.Object().Copy(parent).Get<UIElement>(); }

void SetUsage(UIElement& bar, int used, int capacity) {
    bar[Usage::Figures].SetText(ToText(used) + "/" + ToText(capacity));
    // 5 of 20 fills a quarter. A capacity of 0 or less gives an empty bar instead of a division by
    // zero.
    bar[Usage::Used].SetFill(capacity > 0 ? static_cast<float>(used) / static_cast<float>(capacity) : 0);
}

void FitScrolledText(SceneObject& scroll, const Label& text, float letterWidth, float highest) {
    constexpr float lowest = 120, rims = 30;
    // With a highest of 400, a text of 50 gives 80 and is raised to 120, one of 200 gives 230, and
    // one of 500 is held at 400. std::clamp requires that highest is not below 120.
    scroll.SetHeight(std::clamp(text.PreferredHeight(letterWidth) + rims, lowest, highest));
}

void ClearList(SceneObject& listParent, int exemption) {
    const std::vector<SceneObject*> children = listParent.Children();
    // Works from the last child down to the first ones, which are kept: of five children with an
    // exemption of 2, numbers 4, 3 and 2 go, counted from 0. A negative exemption counts as 0.
    for (size_t i = children.size(); i > static_cast<size_t>(std::max(exemption, 0)); --i) children[i - 1]->Destroy();
}

void ClearList(SceneObject& listParent, std::span<SceneObject* const> exemptions) {
    for (SceneObject* child : listParent.Children())
        if (std::ranges::find(exemptions, child) == exemptions.end()) child->Destroy();
}

void RecycleElements(std::vector<Ref<UIElement>>& targets) {
    // The caller's list is emptied before the elements go back, so it keeps none that now belong
    // to the pool. Empty references are skipped.
    for (const Ref<UIElement>& element : std::exchange(targets, {}))
        if (element) UIObjectPool::Recycle(*element);
}

void RecycleElements(SceneObject& listParent) {
    // Children without a UIElement stay in the list.
    for (SceneObject* child : listParent.Children())
        if (auto* element = child->Get<UIElement>()) UIObjectPool::Recycle(*element);
}

}  // namespace sorvane::UIFunction
