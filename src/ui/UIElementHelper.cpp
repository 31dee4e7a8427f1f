/*
 * Fills in the parts of an item tab through the slots of ItemEntryBlock and keeps no state of its
 * own. Amount, stars and price are optional: without a value their plate is hidden, and the text
 * or stars on it keep what they had.
 */
#include "ui/UIElementHelper.h"

#include "assets/SpriteMaster.h"
#include "foundation/NumberText.h"
#include "layouts/UIPrefabs/ItemEntryBlock.h"
#include "tables/Localization.h"
#include "ui/UIFunction.h"
#include "ui/Widgets.h"

namespace sorvane::UIElementHelper {

using layouts::UIPrefabs::ItemEntryBlock;

void ItemTab_TabGlow(UIElement& tab, bool isGlowing) {
    tab[ItemEntryBlock::Paper].SetSprite(SpriteMaster::GetGeneralSprite(isGlowing ? GeneralSprite::TabBlockGlow : GeneralSprite::TabBlock));
}

void ItemTab_SetName(UIElement& tab, const std::string& name) { tab[ItemEntryBlock::Name].SetText(name); }
void ItemTab_SetName(UIElement& tab, LocalizationKeys localKey) { ItemTab_SetName(tab, Localization::Get(localKey)); }

Image& ItemTab_MainIcon(UIElement& tab) { return tab[ItemEntryBlock::Icon]; }
void ItemTab_SetMainIcon(UIElement& tab, Ref<Sprite> sprite) {
    SpriteMaster::CancelOrder(ItemTab_MainIcon(tab).Object().InstanceId());  // a portrait that its last user still waited for
    ItemTab_MainIcon(tab).SetSprite(std::move(sprite));
}
// Goes through the overload above, so a portrait still on order for this icon is called off here
// as well.
void ItemTab_SetMainIcon(UIElement& tab, GeneralSprite generalSprite) {
    ItemTab_SetMainIcon(tab, SpriteMaster::GetGeneralSprite(generalSprite));
}

void ItemTab_SetAmount(UIElement& tab, std::optional<int> count) {
    tab[ItemEntryBlock::CountPlate].SetShown(count.value_or(0) > 0);
    if (count.value_or(0) > 0) tab[ItemEntryBlock::Count].SetText(ToText(*count));
}

// With 3, three of the five stars are lit; no value and 0 both hide the plate.
void ItemTab_SetStars(UIElement& tab, std::optional<int> starCount) {
    const int count = starCount.value_or(0);
    tab[ItemEntryBlock::StarsPlate].SetShown(count > 0);
    if (count > 0) UIFunction::SetStarPanel(tab[ItemEntryBlock::Stars], count, 5);
}

// Unlike the amount, a price of 0 is shown; only a missing one hides the plate.
void ItemTab_SetPrice(UIElement& tab, std::optional<int> diamonds) {
    tab[ItemEntryBlock::PricePlate].SetShown(diamonds.has_value());
    if (diamonds) tab[ItemEntryBlock::Price].SetText(ToText(*diamonds));
}

void ItemTab_IsClaimed(UIElement& tab, bool isClaimed) { tab[ItemEntryBlock::Checked].SetShown(isClaimed); }
void ItemTab_DimPanel(UIElement& tab, bool toggleOn) { tab[ItemEntryBlock::Shade].SetShown(toggleOn); }

}  // namespace sorvane::UIElementHelper
