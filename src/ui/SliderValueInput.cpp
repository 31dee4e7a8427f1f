#include "ui/SliderValueInput.h"

#include <algorithm>

#include "assets/UISoundPlayer.h"
#include "engine/Sprite.h"
#include "foundation/NumberText.h"
#include "foundation/Rounding.h"
#include "ui/UIElementHelper.h"
#include "ui/Widgets.h"

namespace sorvane {

void SliderValueInput::OnSceneLoad() {
    Layer = UILayer::UICommon;
    Panel->SetOnClickAction({
        [this](UIElement&) { OnConfirm(); },
        [this](UIElement&) { LayerControl->ClosePage(this); },
    });
    Panel->Sliders[0].SetWholeNumbers(true);
    Panel->Sliders[0].SetOnChange([this](float) { OnSliderValueChange(); });
    Panel->InputFields[0].SetOnChange([this](const std::string&) { OnCountInputValueChange(); });
    Panel->InputFields[0].SetOnEnd([this](const std::string&) { Panel->InputFields[0].SetText(ToText(Count())); });
}

void SliderValueInput::StartCountInputPanel(const std::string& itemName, Ref<Sprite> iconSprite, int MaxCount, Then<int> OnConfirm,
                                            Then<int> OnCountInputValueChange) {
    if (!Instance || MaxCount <= 0) return;
    UISoundPlayer::Play(UISound::PanelMidStart);
    UIElement& panel = *Instance->Panel;
    UIElement& itemBlock = panel.SubLists[0][0];
    UIElementHelper::ItemTab_SetName(itemBlock, itemName);
    UIElementHelper::ItemTab_SetMainIcon(itemBlock, iconSprite);
    panel.Sliders[0].SetRange(1, static_cast<float>(MaxCount));
    panel.Labels[0].SetText(ToText(MaxCount));
    panel.Labels[2].Object().SetShown(OnCountInputValueChange != nullptr);
    Instance->countInputMax_ = MaxCount;
    Instance->onConfirm_ = std::move(OnConfirm);
    Instance->onCountInputValueChange_ = std::move(OnCountInputValueChange);
    Instance->SetCount(1);
    panel.InputFields[0].SetProposal("1");
    LayerControl->OpenPopUpPage(*Instance);
}

void SliderValueInput::ChangeInputPanelCostLabel(const std::string& Message) {
    if (Instance) Instance->Panel->Labels[2].SetText(Message);
}

int SliderValueInput::Count() const { return std::max(1, TruncateToInt(Panel->Sliders[0].Value())); }

void SliderValueInput::SetCount(int count) {
    Panel->Sliders[0].SetValue(static_cast<float>(count));
    Panel->InputFields[0].SetText(ToText(count));
    Run(onCountInputValueChange_, count);
}

void SliderValueInput::OnSliderValueChange() {
    UISoundPlayer::Play(UISound::SliderGeneral);
    SetCount(Count());
}

void SliderValueInput::OnCountInputValueChange() {
    UISoundPlayer::Play(UISound::OnTextFieldInput);
    // An empty field, on the way to another number, keeps the last count.
    if (const std::optional<int> count = ParseInt(Panel->InputFields[0].Text())) SetCount(std::clamp(*count, 1, countInputMax_));
}

void SliderValueInput::OnConfirm() {
    UISoundPlayer::Play(UISound::Confirm);
    const int count = Count();
    const Then<int> onConfirm = std::move(onConfirm_);
    LayerControl->ClosePage(this);
    Run(onConfirm, count);
}

void SliderValueInput::mClose() {
    UIControl::mClose();
    onConfirm_ = onCountInputValueChange_ = nullptr;
}

}  // namespace sorvane
