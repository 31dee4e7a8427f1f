#include "ui/Popup.h"

#include "assets/UISoundPlayer.h"
#include "layouts/Dialogs/Popup.h"
#include "tables/GameText.h"
#include "ui/UIFunction.h"
#include "ui/Widgets.h"

namespace sorvane {

using Parts = layouts::Dialogs::Popup;

void Popup::OnSceneLoad() {
    Layer = UILayer::UICommon;
    Panel->On(Parts::Confirm, [this] { ExitPopupMessagePanel(); });
    ShowPanel(true);  // for the cover, which belongs to it
    Panel[Parts::Dialog].SetShown(false);
    Panel[Parts::Cover].SetShown(false);
}

void Popup::PopupMessage(const std::string& Header, const std::string& Content, Done ExitAction, bool playSound, bool UseDetailPanel) {
    if (!Instance) return Run(std::move(ExitAction));
    if (playSound) UISoundPlayer::Play(UISound::PopupMessage);
    UIElement& panel = *Instance->Panel;
    panel[Parts::Title].SetText(Header);
    panel[Parts::Title].Object().SetShown(!Header.empty());
    panel[UseDetailPanel ? Parts::LongMessage : Parts::Message].SetText(GameText::InsertFontColorSizeProperties(Content));
    panel[Parts::LongScroll].SetShown(UseDetailPanel);
    if (UseDetailPanel) UIFunction::FitScrolledText(panel[Parts::LongScroll], panel[Parts::LongMessage], 758, 860);
    panel[Parts::Message].Object().SetShown(!UseDetailPanel);
    Instance->confirmAction_ = std::move(ExitAction);
    Instance->mShow();  // also when it is on top already
    LayerControl->OpenPopUpPage(*Instance);
}

void Popup::ExitPopupMessagePanel() {
    UISoundPlayer::Play(UISound::Confirm);
    LayerControl->ClosePage(this);
}

bool Popup::IsPanelShown() const { return Panel && Panel[Parts::Dialog].ShownInTree(); }
void Popup::mShow() { Panel[Parts::Dialog].SetShown(true); }

void Popup::mClose() {
    Panel[Parts::Dialog].SetShown(false);
    RunOnce(confirmAction_);
}

void Popup::ForceQuit() {
    Panel[Parts::Dialog].SetShown(false);
    confirmAction_ = nullptr;
}

void Popup::UniversalBlock(bool IsActive) {
    if (Instance && Instance->Panel) Instance->Panel[Parts::Cover].SetShown(IsActive);
}

}  // namespace sorvane
