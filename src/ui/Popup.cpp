/*
 * Shows a message in a short label or, for long content, in a scrolled one, and runs the caller's
 * action when it closes. The dialog and the cover that UniversalBlock switches are separate parts
 * of a panel that stays shown, so either can be there without the other.
 */
#include "ui/Popup.h"

#include "assets/UISoundPlayer.h"
#include "engine/Device.h"
#include "engine/Engine.h"
#include "layouts/Dialogs/Popup.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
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

void Popup::PopupMessage(const std::string& header, const std::string& content, Done exitAction, bool playSound, bool useDetailPanel) {
    // With no popup to show, the action runs at once and the caller isn't left waiting.
    if (!Instance) return Run(std::move(exitAction));
    if (playSound) UISoundPlayer::Play(UISound::PopupMessage);
    UIElement& panel = *Instance->Panel;
    panel[Parts::Title].SetText(header);
    panel[Parts::Title].Object().SetShown(!header.empty());
    // Only the chosen label gets the new text; the other keeps its old one and is hidden below.
    panel[useDetailPanel ? Parts::LongMessage : Parts::Message].SetText(GameText::InsertFontColorSizeProperties(content));
    panel[Parts::LongScroll].SetShown(useDetailPanel);
    // Comes after the text is set, since it is this text that has to fit.
    if (useDetailPanel) UIFunction::FitScrolledText(panel[Parts::LongScroll], panel[Parts::LongMessage], 758, 860);
    panel[Parts::Message].Object().SetShown(!useDetailPanel);
    Instance->confirmAction_ = std::move(exitAction);
    Instance->OpenDialog();
}

void Popup::OpenLink(std::string_view key) {
    const std::string address = Localization::Get(key);
    // When the address can't be opened, the player at least gets to read it.
    if (!TheEngine().Device.OpenAddress(address)) PopupMessage("", Localization::Get("Link_NoBrowser") + "\n" + address);
}

void Popup::ExitPopupMessagePanel() {
    UISoundPlayer::Play(UISound::Confirm);
    LayerControl->ClosePage(this);
}

// Asks the dialog and not the panel, which is shown even when there is no message.
bool Popup::IsPanelShown() const { return Panel && Panel[Parts::Dialog].ShownInTree(); }
void Popup::mShow() { Panel[Parts::Dialog].SetShown(true); }

void Popup::mClose() {
    // Hidden before the action runs: an action that opens the next message would otherwise see it
    // hidden again.
    Panel[Parts::Dialog].SetShown(false);
    RunOnce(confirmAction_);
}

void Popup::ForceQuit() {
    Panel[Parts::Dialog].SetShown(false);
    confirmAction_ = nullptr;
}

// Opens no page and leaves the stored action alone, so a message can come and go while the cover
// stays.
void Popup::UniversalBlock(bool isActive) {
    if (Instance && Instance->Panel) Instance->Panel[Parts::Cover].SetShown(isActive);
}

}  // namespace sorvane
