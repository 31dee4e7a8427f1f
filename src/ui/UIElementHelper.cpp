#include "ui/UIElementHelper.h"

#include "assets/SpriteMaster.h"
#include "foundation/NumberText.h"
#include "tables/Localization.h"
#include "ui/UIFunction.h"
#include "ui/Widgets.h"

namespace sorvane::UIElementHelper {

void ItemTab_TabGlow(UIElement& tab, bool IsGlowing) {
    if (tab.Images.Count() < 5) return;
    tab.Images[3].SetSprite(SpriteMaster::GetGeneralSprite(IsGlowing ? GeneralSprite::TabBlockGlow : GeneralSprite::TabBlock));
}

void ItemTab_SetName(UIElement& tab, const std::string& name) { tab.Labels[0].SetText(name); }
void ItemTab_SetName(UIElement& tab, LocalizationKeys localKey) { ItemTab_SetName(tab, Localization::Get(localKey)); }

Image& ItemTab_MainIcon(UIElement& tab) { return tab.Images[1]; }
void ItemTab_SetMainIcon(UIElement& tab, Ref<Sprite> sprite) { ItemTab_MainIcon(tab).SetSprite(std::move(sprite)); }
void ItemTab_SetMainIcon(UIElement& tab, GeneralSprite generalSprite) {
    ItemTab_SetMainIcon(tab, SpriteMaster::GetGeneralSprite(generalSprite));
}

void ItemTab_SetAmount(UIElement& tab, std::optional<int> Count) {
    const int count = Count.value_or(0);
    tab.GameObjects[0].SetShown(count > 0);
    if (count > 0) tab.Labels[1].SetText(ToText(count));
}

void ItemTab_SetStars(UIElement& tab, std::optional<int> StarCount) {
    const int count = StarCount.value_or(0);
    tab.GameObjects[2].SetShown(count > 0);
    if (count > 0) UIFunction::SetStarPanel(tab.SubLists[0][0], count, 5);
}

void ItemTab_SetPrice(UIElement& tab, std::optional<int> diamonds) {
    tab.GameObjects[6].SetShown(diamonds.has_value());
    if (diamonds) tab.Labels[3].SetText(ToText(*diamonds));
}

void ItemTab_IsClaimed(UIElement& tab, bool IsClaimed) { tab.GameObjects[1].SetShown(IsClaimed); }
void ItemTab_DimPanel(UIElement& tab, bool ToggleOn) { tab.GameObjects[3].SetShown(ToggleOn); }

}  // namespace sorvane::UIElementHelper
