/*
 * Covers the screen during a wait, with a text, a gem or turning sign, and a progress bar. Ending
 * a wait only marks it as over, and the next late step takes the cover away, so a request that
 * comes in between keeps it up. While OverridePanelClose is set, an ordinary end leaves the cover
 * standing and only a forced one lifts it.
 */
#include "ui/LoadPanel.h"

#include <algorithm>

#include "foundation/NumberText.h"
#include "foundation/Rounding.h"
#include "layouts/Dialogs/LoadPanel.h"
#include "tables/Localization.h"
#include "ui/Widgets.h"

namespace sorvane {

using Parts = layouts::Dialogs::LoadPanel;

namespace {

constexpr float kDim = 0.55f;

// Does nothing while there is no panel, so callers that only show or hide a part need no check of
// their own.
void Show(Slot<SceneObject> part, bool shown) {
    if (LoadPanel::Instance) LoadPanel::Instance->Panel[part].SetShown(shown);
}

}  // namespace

void LoadPanel::OnSceneLoad() {
    StayInFront();
    ShowPanel(true);
    for (const Slot part : {Parts::Cover, Parts::Turning, Parts::Progress}) Show(part, false);
    OverridePanelClose = false;
}

void LoadPanel::StartLoadingPanel(const std::string& content, const std::string& header, bool defaultColor, bool forceShowLabel) {
    if (!Instance) return;
    UIElement& panel = *Instance->Panel;
    // Read before the gem is shown below, because afterwards a quiet wait could no longer be told
    // from a full one.
    const bool wasQuiet = !panel[Parts::Gem].Shown();
    if (defaultColor) {
        panel[Parts::Behind].SetAlpha(kDim);
        Show(Parts::Gem, true);
    }
    panel[Parts::Title].SetText(header);
    panel[Parts::Message].SetText(content);
    panel[Parts::Title].Object().SetShown(forceShowLabel);
    panel[Parts::Message].Object().SetShown(forceShowLabel);
    // The exchange also takes back an end that is still pending; otherwise the next late step
    // would lift the cover from this new wait.
    if (std::exchange(Instance->isOver_, false) && wasQuiet) Show(Parts::Cover, false);  // nobody saw it yet
    Show(Parts::Cover, true);
}

void LoadPanel::SessionSyncLoadingPanel(const std::string& content, const std::string& header) {
    if (!Instance) return;
    Instance->Panel[Parts::Behind].SetAlpha(0);
    Show(Parts::Gem, false);
    Show(Parts::Turning, true);
    // Passing false for the colour keeps the clear background and hidden gem that were set just
    // above.
    StartLoadingPanel(content, header, false);
}

void LoadPanel::OnLoadingEnd(bool forceClose) {
    if (forceClose) OverridePanelClose = false;
    if (Instance && !OverridePanelClose) Instance->isOver_ = true;
    Show(Parts::Turning, false);
    Show(Parts::Progress, false);
}

// One request after another is one wait: the cover stays, instead of fading in anew for each.
void LoadPanel::OnLateStep(float) {
    if (std::exchange(isOver_, false)) Show(Parts::Cover, false);
}

// A wait that is over counts as inactive even while its cover still shows, so SetLoadProgress then
// starts a new one.
bool LoadPanel::IsPanelActive() { return Instance && !Instance->isOver_ && Instance->Panel && Instance->Panel[Parts::Cover].ShownInTree(); }

void LoadPanel::StartBGSyncPanel() { Show(Parts::Turning, true); }
void LoadPanel::OnBGSyncEnd() { Show(Parts::Turning, false); }

void LoadPanel::SetLoadProgress(float progress) {
    if (!Instance) return;
    if (!IsPanelActive()) StartLoadingPanel("", Localization::Get("資料傳送中"));
    Show(Parts::Progress, true);
    Instance->Panel[Parts::Bar].SetValue(progress);
    // A progress of 0.256 reads 26, and 1.2 reads 100; only the text is capped here, the bar gets
    // the value as it is.
    Instance->Panel[Parts::Percent].SetText(ToText(RoundHalfAway(std::min(progress, 1.0f) * 100)));
}

void LoadPanel::ForceQuit() {
    Show(Parts::Cover, false);
    Show(Parts::Turning, false);
}

}  // namespace sorvane
