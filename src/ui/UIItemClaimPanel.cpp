/*
 * Ties the open button of the panel's item entries to the claim action, and fills an entry with an
 * account item's name, count and icon.
 */
#include "ui/UIItemClaimPanel.h"

#include "assets/SpriteMaster.h"
#include "foundation/NumberText.h"
#include "layouts/UIPrefabs/ItemEntryBlock.h"
#include "model/GameData.h"
#include "model/ItemData.h"
#include "server/client/ClientData.h"
#include "ui/Widgets.h"

namespace sorvane {

using layouts::UIPrefabs::ItemEntryBlock;

void UIItemClaimPanel::InitItemClaimPanel() {
    Panel->On(ItemEntryBlock::Open, [this](UIElement& entry) { ClaimItems(entry); });
}

void UIItemClaimPanel::SetupAccountItemTab(UIElement& tab, int itemID, int count) {
    const ItemData* item = Tables().GetAccountItem(itemID);
    // An ID without a row leaves the tab as it was, earlier texts and icon included.
    if (!item) return;
    tab[ItemEntryBlock::Name].SetText(item->ItemName);
    tab[ItemEntryBlock::Count].SetText(ToText(count));
    tab[ItemEntryBlock::Icon].SetSprite(SpriteMaster::GetItemIconSprite(item->SpriteID));
}

}  // namespace sorvane
