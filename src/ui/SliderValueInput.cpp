/*
 * Asks for a count with a slider and a text field, where the slider holds the value that counts. A
 * change on either side ends in SetCount, which sets both and tells the caller's listener.
 * Confirming reads the slider, closes the page and then hands the count over; closing in another
 * way hands over nothing.
 */
#include "ui/SliderValueInput.h"

#include <algorithm>

#include "assets/UISoundPlayer.h"
#include "engine/Sprite.h"
#include "foundation/NumberText.h"
#include "foundation/Rounding.h"
#include "layouts/Dialogs/SliderValueInput.h"
#include "tables/Localization.h"
#include "ui/UIElementHelper.h"
#include "ui/Widgets.h"

namespace sorvane {

using Parts = layouts::Dialogs::SliderValueInput;

void SliderValueInput::OnSceneLoad() {
    Layer = UILayer::UICommon;
    Panel->On(Parts::Confirm, [this] { OnConfirm(); });
    Panel->On(Parts::Close, [this] { LayerControl->ClosePage(this); });
    Panel[Parts::Slider].SetWholeNumbers(true);
    Panel[Parts::Slider].SetOnChange([this](float) { OnSliderValueChange(); });
    Panel[Parts::Input].SetOnChange([this](const std::string&) { OnCountInputValueChange(); });
    // When typing ends, the field is written anew from the slider, so that an empty field shows
    // the count that really applies.
    Panel[Parts::Input].SetOnEnd([this](const std::string&) { Panel[Parts::Input].SetText(ToText(Count())); });
}

void SliderValueInput::StartCountInputPanel(const std::string& itemName, Ref<Sprite> iconSprite, int maxCount, Then<int> onConfirm,
                                            Then<int> onCountInputValueChange) {
    // Counts start at 1, so a lower maximum leaves nothing to choose from.
    if (!Instance || maxCount <= 0) return;
    UISoundPlayer::Play(UISound::PanelMidStart);
    UIElement& panel = *Instance->Panel;
    UIElement& itemBlock = panel[Parts::Thing];
    UIElementHelper::ItemTab_SetName(itemBlock, itemName);
    UIElementHelper::ItemTab_SetMainIcon(itemBlock, iconSprite);
    // Set before SetCount puts the slider on 1, so that it isn't held to the range of the previous
    // item.
    panel[Parts::Slider].SetRange(1, static_cast<float>(maxCount));
    panel[Parts::Most].SetText(ToText(maxCount));
    // The line gets its text from a listener through ChangeInputPanelCostLabel; without a listener
    // it would show a stale one.
    panel[Parts::Message].Object().SetShown(onCountInputValueChange != nullptr);
    Instance->countInputMax_ = maxCount;
    Instance->onConfirm_ = std::move(onConfirm);
    Instance->onCountInputValueChange_ = std::move(onCountInputValueChange);
    // After the listener is stored, so that it hears this first count and can fill in the cost
    // before the page opens.
    Instance->SetCount(1);
    panel[Parts::Input].SetProposal("1");
    LayerControl->OpenPopUpPage(*Instance);
}

void SliderValueInput::ChangeInputPanelCostLabel(int diamonds, bool isAffordable) {
    const std::string text = Localization::Get("Diamond") + " " + ToText(diamonds);
    // Only the colour tells that the cost is too high. OnConfirm doesn't look at it, so the caller
    // has to check the price itself.
    if (Instance) Instance->Panel[Parts::Message].SetText(isAffordable ? text : "<color=Red>" + text + "</color>");
}

int SliderValueInput::Count() const { return std::max(1, TruncateToInt(Panel[Parts::Slider].Value())); }

void SliderValueInput::SetCount(int count) {
    Panel[Parts::Slider].SetValue(static_cast<float>(count));
    Panel[Parts::Input].SetText(ToText(count));
    Run(onCountInputValueChange_, count);
}

void SliderValueInput::OnSliderValueChange() {
    UISoundPlayer::Play(UISound::SliderGeneral);
    SetCount(Count());
}

// With a maximum of 20, typing 35 turns into 20 and typing 0 into 1, in the field and on the
// slider alike.
void SliderValueInput::OnCountInputValueChange() {
    UISoundPlayer::Play(UISound::OnTextFieldInput);
    // An empty field, on the way to another number, keeps the last count.
    if (const std::optional<int> count = ParseInt(Panel[Parts::Input].Text())) SetCount(std::clamp(*count, 1, countInputMax_));
}

void SliderValueInput::OnConfirm() {
    UISoundPlayer::Play(UISound::Confirm);
    const int count = Count();
    // Taken out before the page closes, because mClose empties onConfirm_. Running it last also
    // lets it open a page of its own.
    const Then<int> onConfirm = std::move(onConfirm_);
    LayerControl->ClosePage(this);
    Run(onConfirm, count);
}

void SliderValueInput::mClose() {
    UIControl::mClose();
    // Lets go of what the callbacks hold, and keeps a closed panel from telling an old listener
    // about counts.
    onConfirm_ = onCountInputValueChange_ = nullptr;
}

}  // namespace sorvane
