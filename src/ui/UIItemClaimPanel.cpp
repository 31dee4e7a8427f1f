#include "ui/UIItemClaimPanel.h"

#include "assets/SpriteMaster.h"
#include "foundation/NumberText.h"
#include "model/GameData.h"
#include "model/ItemData.h"
#include "server/client/ClientData.h"
#include "ui/Widgets.h"

namespace sorvane {

void UIItemClaimPanel::InitItemClaimPanel() {
    Panel->SetOnClickAction([this](UIElement& entry) { ClaimItems(entry); });
}

void UIItemClaimPanel::SetupAccountItemTab(UIElement& tab, int ItemID, int Count) {
    const ItemData* item = Tables().GetAccountItem(ItemID);
    if (!item) return;
    tab.Labels[0].SetText(item->ItemName);
    tab.Labels[1].SetText(ToText(Count));
    tab.Images[1].SetSprite(SpriteMaster::GetItemIconSprite(item->SpriteID));
}

}  // namespace sorvane
