#include "ui/UIEventClicker.h"

#include "engine/SceneObject.h"
#include "engine/UIElement.h"

namespace sorvane {

void UIEventClicker::OnSceneLoad() {
    Panel->SetOnClickAction([this](UIElement&) { OnClick(); });
}

void UIEventClicker::StartEventClicker(EventNature, Done action) { Run(std::move(action)); }
void UIEventClicker::ForceQuit() { ShowPanel(false); }
void UIEventClicker::OnClick() { RunOnce(nextAction_); }
void UIEventClicker::OnStep(float) {}

}  // namespace sorvane
