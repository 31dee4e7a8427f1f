#include "ui/NameGeneration.h"

#include "assets/UISoundPlayer.h"
#include "engine/Engine.h"
#include "tables/Localization.h"
#include "ui/Widgets.h"

namespace sorvane {

void NameGeneration::OnSceneLoad() {
    Layer = UILayer::UICommon;
    Panel->SetOnClickAction({
        [this](UIElement& panel) { GenerateName(panel); },
        [this](UIElement&) { ConfirmName(); },
    });
}

void NameGeneration::StartNameGenerationPanel(bool IsMaleName, Then<const std::string&> OnConfirm) {
    if (!Instance) return;
    UISoundPlayer::Play(UISound::PanelMidStart);
    Instance->confirmAction_ = std::move(OnConfirm);
    Instance->Panel->ToggleValue = IsMaleName;
    Instance->GenerateName(*Instance->Panel);
    Instance->Panel->GameObjects[1].SetShown(true);
    LayerControl->OpenPopUpPage(*Instance);
}

void NameGeneration::GenerateName(UIElement& entry) {
    UISoundPlayer::Play(UISound::GeneralButton);
    const LanguageE language = Parse<LanguageE>(Localization::Current()->Language()).value_or(LanguageE::ZH);
    name_ = (language == LanguageE::EN ? EnglishNames : NameDatabase).GetName(entry.ToggleValue, language, TheEngine().Random);
    entry.Labels[0].SetText(name_);
}

void NameGeneration::ConfirmName() {
    UISoundPlayer::Play(UISound::Confirm);
    LayerControl->ClosePage(this);
}

void NameGeneration::Open() {
    Panel->GameObjects[2].SetShown(true);
    mShow();
    RunOnce(onLoadComplete_);
}

void NameGeneration::mShow() {
    ShowPanel(true);
    ActivateUIBlur(Panel->Images[0]);
}

void NameGeneration::mClose() {
    ShowPanel(false);
    RunOnce(confirmAction_, name_);
}

void NameGeneration::ForceQuit() {
    ShowPanel(false);
    confirmAction_ = nullptr;
}

void NameGeneration::SetLoadCompleteAction(Done action) {
    if (Instance) Instance->onLoadComplete_ = std::move(action);
}

void NameGeneration::SetTutorialClone(UIElement& clone, Done OnNameGenHit, Done OnConfirm) {
    clone.EntryID = 0;  // 1 once a name was drawn
    clone.Object().SetAnchoredPosition({0, 0});
    clone.Images[0].SetDrawn(false);
    clone.Buttons[1].SetInteractable(false);
    clone.ToggleValue = Panel->ToggleValue;
    clone.SetOnClickAction({
        [this, OnNameGenHit](UIElement& element) {
            GenerateName(element);
            if (std::exchange(element.EntryID, 1) != 0) return;
            element.Buttons[1].SetInteractable(true);
            Run(OnNameGenHit);
        },
        [this, OnConfirm](UIElement&) {
            ConfirmName();
            Run(OnConfirm);
        },
    });
    Panel->GameObjects[2].SetShown(false);
}

}  // namespace sorvane
