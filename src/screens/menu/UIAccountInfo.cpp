/*
 * Fills a popup with the name and id that NetworkManager holds for the account, then opens it.
 */
#include "screens/menu/UIAccountInfo.h"

#include "engine/Label.h"
#include "engine/UIElement.h"
#include "foundation/Log.h"
#include "layouts/Menu/AccountInfo.h"
#include "server/client/NetworkManager.h"
#include "tables/Localization.h"

namespace sorvane {

using layouts::Menu::AccountInfo;

void UIAccountInfo::OnSceneLoad() {
    Layer = UILayer::UICommon;
    Panel->On(AccountInfo::Help, [] { LogInfo("Account Info Help selected"); });
    Panel->On(AccountInfo::Close, [this] { LayerControl->ClosePage(this); });
}

void UIAccountInfo::StartAccountInfoPanel() {
    const NetworkManager& server = *NetworkManager::Instance;
    // Both texts are written at each opening, before the page comes up, so they follow a change of
    // account.
    Panel[AccountInfo::Name].SetText(Localization::Get("AccountNameLabel") + server.user_name());
    Panel[AccountInfo::ID].SetText("UID: " + server.user_id());
    LayerControl->OpenPopUpPage(*this);
}

}  // namespace sorvane
