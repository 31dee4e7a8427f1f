#pragma once

#include <functional>
#include <initializer_list>
#include <span>
#include <string_view>
#include <vector>

#include "engine/UIElement.h"
#include "foundation/Color.h"

namespace sorvane {

// How screens drive their elements: tabs, marks that count up, lists. The slots that each of them needs are those of the
// templates in content/layouts/Common/.
namespace UIFunction {

// Parts of an element that come and go together.
void ShowParts(UIElement& element, std::initializer_list<Slot<SceneObject>> parts, bool shown);

// --- tabs: a label and an outline for each, and one image, or two where the second is named "inactive" ---
void OnTabSelect(UIElement& tabControl, int selection);
// Shows the panel of that number alone, too.
void OnTabPanelSelect(UIElement& tabControl, const std::vector<Ref<UIElement>>& tabPanels, int selection);
void TabSelectColorChange(int selected, const Slots<Image>& tabImages, const Color& selectedColor, const Color& idleColor);
void TabSelectActiveToggle(int selected, const Slots<SceneObject>& tabObjects);
// A tap selects one, with its sound, and runs what stands for it. The first is selected at once, and nothing runs for it.
void SetTabs(UIElement& tabControl, std::vector<std::function<void()>> onSelect);
// A tab of a list that opens and closes; another one that is open closes.
void OnExpandibleTabHit(UIElement& tab, Ref<UIElement>& currentExpandedTab, std::string_view expandAnim, std::string_view minimizeAnim);

// --- marks from left to right ---
void SetStarPanel(UIElement& starPanel, int starCount, int maxStarCount);
void SetDecimalStarPanel(UIElement& starPanel, float starCount, int maxStarCount);
void SetRegionTripleStarPanel(UIElement& starPanel, const std::vector<bool>& starToggle);
void SetDifficultyPanel(UIElement& difficultyPanel, int difficultyLevel, int levelMax);
void SetTalentDotPanel(UIElement& dotPanel, int dotCount, int maxDotCount);
// Which page is shown. With the page that was shown before, only these two dots change; -1 when there was none.
void SetBookMarkDot(const Slots<Image>& dots, int target, int current);

// How much of the room for something is used, as a bar with figures.
void SetUsage(UIElement& bar, int used, int capacity);
// A scrolled text is as high as it needs, and no higher than that.
void FitScrolledText(SceneObject& scroll, const Label& text, float letterWidth, float highest);

// --- lists ---
// A copy that is not the pool's.
UIElement& CreateUIElement(const UIElement& prefab, SceneObject& parent);
// Destroys what is in the list, but for its first children, or for some.
void ClearList(SceneObject& listParent, int exemption = 0);
void ClearList(SceneObject& listParent, std::span<SceneObject* const> exemptions);
// Gives elements back to the pool.
void RecycleElements(std::vector<Ref<UIElement>>& targets);
void RecycleElements(SceneObject& listParent);
template <class Map>
void RecycleElements(Map& targetDict) {
    std::vector<Ref<UIElement>> elements;
    for (const auto& [key, element] : targetDict) elements.emplace_back(element);
    RecycleElements(elements);
    targetDict.clear();
}

}  // namespace UIFunction

}  // namespace sorvane
