#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/Task.h"
#include "engine/Tween.h"
#include "foundation/Color.h"

namespace sorvane {

class Image;
class Sequence;
class UIElement;
enum class UISound : int32_t;
struct CharData;
struct QuestData;
struct QuestRecord;

// More of how screens drive their elements: animations, long texts in pieces, and small helpers.
namespace UIFunction {

// --- animations, added to the screen's own sequence ---
// A row fades in while it slides to its place from so far to the right.
void SetCanvasGroupInSlideAnim(Sequence& sequence, FadeGroup& cg, float offsetX, float tabAnimTime, float interval);
// The stars of a panel ("CharSpritePanel") fall into place one after another, the last one with a flash.
void SetUpgradeStarPanelAnim(Sequence& sequence, UIElement& starPanel, int lastStar, float animTime, float interval,
                             std::optional<Tween> lastStarJoinTween, UISound starFinal, UISound starRegular);
// What lies beneath the image softens, or clears up, within a second.
Task UIImageBlur(Ref<Image> image, bool toggleOn);

// --- texts. Lengths count as the game's tables do: letters beyond the first 65536 count twice ---
// The pages of a story: a new one at each line end, tab and "~", and wherever a page is full.
std::vector<std::string> ComboSplitText(std::string_view input, int textBlockCharMax);
std::vector<std::string> SplitStringWithTextBoxCapacity(std::string_view input, int textBlockCharMax);
std::string IntListToString(const std::vector<int>& intList);
// Skill and level of "1203~4"; -1 and -1 for anything else.
std::pair<int, int> GetRepresentiveSkillString(std::string_view input);

// --- looks ---
// How far a quest has come, and what it takes.
std::pair<int, int> GetQuestProgressValues(const QuestData& quest, const QuestRecord& questRecord, const CharData& charData);
Color GetDisableGrey();
// Active, or greyed out with its blocker (button 1) over it, which takes the taps.
void SetActionBlocker(UIElement& actionButton, bool isActive);
void SetCharInfoPortraitImageOffset(SceneObject& portraitRect, float offsetX, float offsetY, float size);
void SetImageNativeSize(Image& image);

}  // namespace UIFunction

}  // namespace sorvane
