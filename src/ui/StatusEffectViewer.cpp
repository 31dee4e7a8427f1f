/*
 * Shows a single status on a card, whichever of three kinds it is. Each public call looks up the
 * table row and passes View a function that knows how to fill the card; View does the checks, the
 * sound and the opening for all of them.
 */
#include "ui/StatusEffectViewer.h"

#include "assets/UISoundPlayer.h"
#include "battle/effects/StatusEffectRuntime.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "layouts/Dialogs/StatusEffectViewer.h"
#include "model/BattleStatusData.h"
#include "model/CharStatusEntry.h"
#include "model/GameData.h"
#include "server/client/ClientData.h"
#include "ui/UIFunctionJobs.h"
#include "ui/Widgets.h"

namespace sorvane {

using Parts = layouts::Dialogs::StatusEffectViewer;

namespace {

// Fills the card with a row that may be missing.
template <class Row, class Fill>
void View(const Row* row, Fill&& fill) {
    // Without a viewer the request is silently dropped.
    StatusEffectViewer* viewer = StatusEffectViewer::Instance;
    if (!viewer) return;
    // An ID without a row is logged and opens no page, so the card never shows an earlier status
    // in its place.
    if (!row) return LogError("there is no such status to view");
    UISoundPlayer::Play(UISound::GeneralButton);
    // Filled before the page opens, so that the player doesn't see the last card first.
    fill(viewer->Panel[Parts::Status], *row);
    UIControl::LayerControl->OpenPopUpPage(*viewer);
}

}  // namespace

void StatusEffectViewer::OnSceneLoad() {
    Layer = UILayer::UICommon;
    Panel->On(Parts::Close, [this] {
        UISoundPlayer::Play(UISound::PanelFullExit);
        LayerControl->ClosePage(this);
    });
}

void StatusEffectViewer::ViewCompanyCulture(int statusID) {
    LogInfo("Attempt to view company culture ID: " + ToText(statusID));
    // A culture is a row of the character status table, and the row alone fills its card.
    View(Tables().GetCharStatus(statusID), UIFunction::SetupCompanyCultureTab);
}

void StatusEffectViewer::ViewCharStatusEffect(const CharStatusEntry& status) {
    // The card needs both the entry and its table row. Capturing the entry by reference works
    // because View calls the function before it returns.
    View(Tables().GetCharStatus(status.StatusID),
         [&](UIElement& card, const CharStatus& row) { UIFunction::SetupCharStatusEntry(card, status, row); });
}

void StatusEffectViewer::ViewBattleStatus(const StatusEffectRuntime& status) {
    View(Tables().GetBattleStatus(status.BattleStatusID),
         [&](UIElement& card, const BattleStatusData& row) { UIFunction::SetupBattleStatusEntry(card, status, row); });
}

}  // namespace sorvane
