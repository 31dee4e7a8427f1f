/*
 * Sets up the parts of a button element and wires what its blocker says on a tap, keeping no state
 * outside the element.
 */
#include "screens/daily/ActionButtons.h"

#include "foundation/NumberText.h"
#include "layouts/Daily/ActionButton.h"
#include "tables/Localization.h"
#include "ui/UIFunctionSteps.h"
#include "ui/UINotification.h"
#include "ui/Widgets.h"

namespace sorvane::ActionButtons {

using layouts::Daily::ActionButton;

void SetRequirement(UIElement& button, const std::string& key, int value) {
    // The lambda holds its own copy of key, as it runs on a later tap, when the caller's string
    // may be gone.
    button.AddAction(ActionButton::Explain,
                     [=](UIElement&) { UINotification::Refuse(Localization::Get(key) + Localization::Get("：") + ToText(value)); });
}

void SetRequirement(UIElement& button, const std::string& key) {
    button.AddAction(ActionButton::Explain, [=](UIElement&) { UINotification::Refuse(Localization::Get(key)); });
}

void SetNewMark(UIElement& button, bool isNew) { button[ActionButton::New].Object().SetShown(isNew); }

void SetDaysToWait(UIElement& button, int days) {
    // Zero and less count as ready: 0 gives a white button that takes taps, 3 a grey one with the
    // plate showing.
    const bool isReady = days <= 0;
    button[ActionButton::Button].SetInteractable(isReady);
    button[ActionButton::Paper].SetColor(isReady ? Color{1, 1, 1, 1} : UIFunction::GetDisableGrey());
    button[ActionButton::DaysPlate].SetShown(!isReady);
    button[ActionButton::DaysLeft].SetText(Localization::Format("{0}日", {ToText(days)}));
}

Task Emerge(Ref<SceneObject> buttons) {
    for (SceneObject* button : buttons->Children()) button->SetShown(false);
    co_await Seconds(0.4f);
    // The screen may go away during a wait, so the reference and the child count are tested again
    // before the next button.
    for (int i = 0; buttons && i < buttons->ChildCount(); ++i) {
        SceneObject& button = *buttons->Child(i);
        button.SetShown(true);
        (*button.Get<UIElement>())[ActionButton::Moves].Play();
        co_await Seconds(0.1f);
    }
}

}  // namespace sorvane::ActionButtons
