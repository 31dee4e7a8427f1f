/*
 * Fills the one shared dialog with a character's company and job and opens it as a pop-up page,
 * which its close button closes again.
 */
#include "ui/CompanyInfoViewer.h"

#include "assets/UISoundPlayer.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "layouts/Dialogs/CompanyInfoViewer.h"
#include "model/CharData.h"
#include "model/CompanyData.h"
#include "model/GameData.h"
#include "server/client/ClientData.h"
#include "ui/UIFunctionJobs.h"
#include "ui/Widgets.h"

namespace sorvane {

using Parts = layouts::Dialogs::CompanyInfoViewer;

void CompanyInfoViewer::OnSceneLoad() {
    Layer = UILayer::UICommon;
    Panel->On(Parts::Close, [this] {
        UISoundPlayer::Play(UISound::PanelFullExit);
        LayerControl->ClosePage(this);
    });
}

void CompanyInfoViewer::ViewCompanyInfo(const CharData& charData) {
    if (!Instance) return;
    const CompanyData* company = Tables().GetCompanyData(charData.CompanyID);
    // Checked before the sound and the page, so that an unknown company leaves a log entry and
    // whatever the dialog showed before.
    if (!company) return LogError("there is no company " + ToText(charData.CompanyID));
    UISoundPlayer::Play(UISound::PanelFullStart);
    UIFunction::SetupJobCurrentInfoTab(Instance->Panel[Parts::Company], *company, charData);
    LayerControl->OpenPopUpPage(*Instance);
}

}  // namespace sorvane
