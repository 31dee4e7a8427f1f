/*
 * Draws random names into a panel and hands the last one over when the panel closes. The panel and
 * its tutorial copy both go through GenerateName and ConfirmName and share name_, so the latest
 * draw counts, whichever of them made it. The kind of name comes from the ToggleValue of the
 * element that is drawn into, which must be set before a draw.
 */
#include "ui/NameGeneration.h"

#include "assets/UISoundPlayer.h"
#include "engine/Engine.h"
#include "layouts/Dialogs/NameGeneration.h"
#include "tables/Localization.h"
#include "ui/Widgets.h"

namespace sorvane {

using Parts = layouts::Dialogs::NameGeneration;

void NameGeneration::OnSceneLoad() {
    Layer = UILayer::UICommon;
    Panel->On(Parts::Draw, [this](UIElement& panel) { GenerateName(panel); });
    Panel->On(Parts::Confirm, [this] { ConfirmName(); });
}

void NameGeneration::StartNameGenerationPanel(bool isMaleName, Then<const std::string&> onConfirm) {
    if (!Instance) return;
    UISoundPlayer::Play(UISound::PanelMidStart);
    Instance->confirmAction_ = std::move(onConfirm);
    Instance->Panel->ToggleValue = isMaleName;
    // Drawn before the page opens, so that closing it straight away still has a name to give.
    Instance->GenerateName(*Instance->Panel);
    Instance->Panel[Parts::NamePlate].SetShown(true);
    LayerControl->OpenPopUpPage(*Instance);
}

void NameGeneration::GenerateName(UIElement& entry) {
    UISoundPlayer::Play(UISound::GeneralButton);
    // A language that can't be parsed counts as ZH; EN alone uses the second database.
    const LanguageE language = Parse<LanguageE>(Localization::Current()->Language()).value_or(LanguageE::ZH);
    name_ = (language == LanguageE::EN ? EnglishNames : NameDatabase).GetName(entry.ToggleValue, language, TheEngine().Random);
    entry[Parts::Name].SetText(name_);
}

void NameGeneration::ConfirmName() {
    UISoundPlayer::Play(UISound::Confirm);
    LayerControl->ClosePage(this);
}

void NameGeneration::Open() {
    // SetTutorialClone may have hidden the box during an earlier showing.
    Panel[Parts::Box].SetShown(true);
    mShow();
    // After mShow, so that the action finds the panel already on screen.
    RunOnce(onLoadComplete_);
}

void NameGeneration::mShow() {
    ShowPanel(true);
    ActivateUIBlur(Panel[Parts::Behind]);
}

void NameGeneration::mClose() {
    ShowPanel(false);
    RunOnce(confirmAction_, name_);
}

void NameGeneration::ForceQuit() {
    ShowPanel(false);
    // No name is handed over on a forced quit.
    confirmAction_ = nullptr;
}

void NameGeneration::SetLoadCompleteAction(Done action) {
    if (Instance) Instance->onLoadComplete_ = std::move(action);
}

void NameGeneration::SetTutorialClone(UIElement& clone, Done onNameGenHit, Done onConfirm) {
    clone.EntryID = 0;  // 1 once a name was drawn
    clone.Object().SetAnchoredPosition({0, 0});
    clone[Parts::Behind].SetDrawn(false);
    clone[Parts::Button].SetInteractable(false);
    clone.ToggleValue = Panel->ToggleValue;
    clone.On(Parts::Draw, [this, onNameGenHit](UIElement& element) {
        GenerateName(element);
        // The first draw finds 0, leaves 1 and goes on to unlock the button and tell the tutorial.
        // Later draws find 1 and stop here, with just the new name shown.
        if (std::exchange(element.EntryID, 1) != 0) return;
        element[Parts::Button].SetInteractable(true);
        Run(onNameGenHit);
    });
    // The copy has no page of its own: confirming in it closes the real one, and then the
    // tutorial's action runs.
    clone.On(Parts::Confirm, [this, onConfirm] {
        ConfirmName();
        Run(onConfirm);
    });
    // The page stays open behind the copy, only its box is out of sight until Open shows it again.
    Panel[Parts::Box].SetShown(false);
}

}  // namespace sorvane
