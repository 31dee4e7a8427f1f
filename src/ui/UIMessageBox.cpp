#include "ui/UIMessageBox.h"

#include "engine/SceneObject.h"
#include "engine/UIElement.h"

namespace sorvane {

void UIMessageBox::OnSceneLoad() {
    Panel->SetOnClickAction([this](UIElement&) { OnClick(); });
}

void UIMessageBox::DisplayText(const std::string& message, Done onClick, const std::string&, float PositionY, Done OnTextEnd) {
    messageLog_ = message;
    onMessageBoxClickAction_ = std::move(onClick);
    SetMessageBoxPositionY(PositionY);
    ShowPanel(true);
    Run(std::move(OnTextEnd));
}

void UIMessageBox::CloseMessageBox() { ShowPanel(false); }
void UIMessageBox::SetMessageBoxPositionY(float positionY) { Panel->RectTrans[1].SetAnchoredPosition({0, positionY}); }
void UIMessageBox::OnClick() { RunOnce(onMessageBoxClickAction_); }
void UIMessageBox::OnStep(float) {}

}  // namespace sorvane
