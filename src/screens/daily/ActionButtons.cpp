#include "screens/daily/ActionButtons.h"

#include "foundation/NumberText.h"
#include "tables/Localization.h"
#include "ui/UIFunctionSteps.h"
#include "ui/UINotification.h"
#include "ui/Widgets.h"

namespace sorvane::ActionButtons {

void SetRequirement(UIElement& button, const std::string& key, int value) {
    button.AddAction(1, [=](UIElement&) { UINotification::Refuse(Localization::Get(key) + Localization::Get("：") + ToText(value)); });
}

void SetRequirement(UIElement& button, const std::string& key) {
    button.AddAction(1, [=](UIElement&) { UINotification::Refuse(Localization::Get(key)); });
}

void SetNewMark(UIElement& button, bool isNew) { button.Images[1].Object().SetShown(isNew); }

void SetDaysToWait(UIElement& button, int days) {
    const bool isReady = days <= 0;
    button.Buttons[0].SetInteractable(isReady);
    button.Images[0].SetColor(isReady ? Color{1, 1, 1, 1} : UIFunction::GetDisableGrey());
    button.GameObjects[0].SetShown(!isReady);
    button.Labels[0].SetText(Localization::Format("{0}日", {ToText(days)}));
}

Task Emerge(std::vector<Ref<UIElement>> buttons) {
    for (const Ref<UIElement>& button : buttons) button->Object().SetShown(false);
    co_await Seconds(0.4f);
    for (const Ref<UIElement>& button : buttons) {
        if (!button) co_return;
        button->Object().SetShown(true);
        button->Animations[0].Play();
        co_await Seconds(0.1f);
    }
}

}  // namespace sorvane::ActionButtons
