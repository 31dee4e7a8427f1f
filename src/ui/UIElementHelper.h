#pragma once

#include <optional>
#include <string>

#include "engine/Ref.h"

namespace sorvane {

class Image;
class Sprite;
class UIElement;
enum class GeneralSprite : int32_t;
enum class LocalizationKeys : int32_t;

// The parts of an element that is built as an item tab, by name: UIPrefabs/ItemEntryBlock and its like.
namespace UIElementHelper {

void ItemTab_TabGlow(UIElement& tab, bool isGlowing);
void ItemTab_SetName(UIElement& tab, const std::string& name);
void ItemTab_SetName(UIElement& tab, LocalizationKeys localKey);
Image& ItemTab_MainIcon(UIElement& tab);
void ItemTab_SetMainIcon(UIElement& tab, Ref<Sprite> sprite);
void ItemTab_SetMainIcon(UIElement& tab, GeneralSprite generalSprite);
// Shown only above 0.
void ItemTab_SetAmount(UIElement& tab, std::optional<int> count);
// What it costs, for a thing that the player doesn't have.
void ItemTab_SetPrice(UIElement& tab, std::optional<int> diamonds);
void ItemTab_SetStars(UIElement& tab, std::optional<int> starCount);
void ItemTab_IsClaimed(UIElement& tab, bool isClaimed);
void ItemTab_DimPanel(UIElement& tab, bool toggleOn);

}  // namespace UIElementHelper

}  // namespace sorvane
