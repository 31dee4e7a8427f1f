#include "ui/LoadPanel.h"

#include "engine/Image.h"
#include "engine/Label.h"
#include "engine/SceneObject.h"
#include "engine/UIElement.h"

namespace sorvane {

void LoadPanel::OnSceneLoad() {
    StayInFront();
    OverridePanelClose = false;
}

void LoadPanel::StartLoadingPanel(const std::string& Content, const std::string& Header, bool DefaultColor, bool ForceShowLabel) {
    if (!Instance) return;
    UIElement& panel = *Instance->Panel;
    if (DefaultColor) panel.Images[0].SetAlpha(0.5f);
    panel.Labels[0].SetText(Header);
    panel.Labels[1].SetText(Content);
    panel.Labels[0].SetDrawn(ForceShowLabel);
    panel.Labels[1].SetDrawn(ForceShowLabel);
    Instance->ShowPanel(true);
}

void LoadPanel::SessionSyncLoadingPanel(const std::string& Content, const std::string& Header) {
    if (!Instance) return;
    Instance->Panel->Images[0].SetAlpha(0);
    StartLoadingPanel(Content, Header, false);
}

void LoadPanel::OnLoadingEnd(bool ForceClose) {
    if (ForceClose) OverridePanelClose = false;
    if (Instance && !OverridePanelClose) Instance->ShowPanel(false);
}

void LoadPanel::OnBGSyncEnd() {}

}  // namespace sorvane
