#include "ui/CompanyInfoViewer.h"

#include "assets/UISoundPlayer.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "model/CharData.h"
#include "model/CompanyData.h"
#include "model/GameData.h"
#include "server/client/ClientData.h"
#include "ui/UIFunctionJobs.h"
#include "ui/Widgets.h"

namespace sorvane {

void CompanyInfoViewer::OnSceneLoad() {
    Layer = UILayer::UICommon;
    Panel->SetOnClickAction([this](UIElement&) {
        UISoundPlayer::Play(UISound::PanelFullExit);
        LayerControl->ClosePage(this);
    });
}

void CompanyInfoViewer::ViewCompanyInfo(const CharData& charData) {
    if (!Instance) return;
    const CompanyData* company = Tables().GetCompanyData(charData.CompanyID);
    if (!company) return LogError("there is no company " + ToText(charData.CompanyID));
    UISoundPlayer::Play(UISound::PanelFullStart);
    UIFunction::SetupJobCurrentInfoTab(Instance->Panel->SubLists[0][0], *company, charData);
    LayerControl->OpenPopUpPage(*Instance);
}

}  // namespace sorvane
