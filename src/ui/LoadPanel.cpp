#include "ui/LoadPanel.h"

#include <algorithm>

#include "foundation/NumberText.h"
#include "foundation/Rounding.h"
#include "tables/Localization.h"
#include "ui/Widgets.h"

namespace sorvane {

namespace {

enum Part { Body, SyncMarker, Logo, ProgressGroup };
constexpr float kDim = 0.55f;

void Show(Part part, bool shown) {
    if (LoadPanel::Instance) LoadPanel::Instance->Panel->GameObjects[part].SetShown(shown);
}

}  // namespace

void LoadPanel::OnSceneLoad() {
    StayInFront();
    ShowPanel(true);
    for (const Part part : {Body, SyncMarker, ProgressGroup}) Show(part, false);
    OverridePanelClose = false;
}

void LoadPanel::StartLoadingPanel(const std::string& Content, const std::string& Header, bool DefaultColor, bool ForceShowLabel) {
    if (!Instance) return;
    UIElement& panel = *Instance->Panel;
    if (DefaultColor) {
        panel.Images[0].SetAlpha(kDim);
        Show(Logo, true);
    }
    panel.Labels[0].SetText(Header);
    panel.Labels[1].SetText(Content);
    panel.Labels[0].Object().SetShown(ForceShowLabel);
    panel.Labels[1].Object().SetShown(ForceShowLabel);
    Show(Body, true);
}

void LoadPanel::SessionSyncLoadingPanel(const std::string& Content, const std::string& Header) {
    if (!Instance) return;
    Instance->Panel->Images[0].SetAlpha(0);
    Show(Logo, false);
    Show(SyncMarker, true);
    StartLoadingPanel(Content, Header, false);
}

void LoadPanel::OnLoadingEnd(bool ForceClose) {
    if (ForceClose) OverridePanelClose = false;
    if (!OverridePanelClose) Show(Body, false);
    Show(SyncMarker, false);
    Show(ProgressGroup, false);
}

bool LoadPanel::IsPanelActive() { return Instance && Instance->Panel && Instance->Panel->GameObjects[Body].ShownInTree(); }

void LoadPanel::StartBGSyncPanel() { Show(SyncMarker, true); }
void LoadPanel::OnBGSyncEnd() { Show(SyncMarker, false); }

void LoadPanel::SetLoadProgress(float progress) {
    if (!Instance) return;
    if (!IsPanelActive()) StartLoadingPanel("", Localization::Get("資料傳送中"));
    Show(ProgressGroup, true);
    Instance->Panel->Sliders[0].SetValue(progress);
    Instance->Panel->Labels[2].SetText(ToText(RoundHalfAway(std::min(progress, 1.0f) * 100)));
}

void LoadPanel::ForceQuit() {
    Show(Body, false);
    Show(SyncMarker, false);
}

}  // namespace sorvane
