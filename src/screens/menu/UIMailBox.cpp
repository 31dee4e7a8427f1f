/*
 * Lists the player's letters and opens one at a time over the list. StartMailBoxPanel gets letters
 * from the device or the server, RefreshMails builds the rows from Server().playermails, and
 * CountMails passes on the totals. A tapped row goes to StartMailPanel, which has an unread letter
 * marked as read before ShowMailContent fills the panel. CurrentMailID names the opened letter for
 * later actions, while MailIDs and MailTabDict describe the listed rows and are rebuilt with them.
 */
#include "screens/menu/UIMailBox.h"

#include <algorithm>

#include "assets/SpriteMaster.h"
#include "assets/UISoundPlayer.h"
#include "foundation/NumberText.h"
#include "foundation/Utf8.h"
#include "game/GameManagerClock.h"
#include "game/GameManagerLanguage.h"
#include "game/GameManagerMail.h"
#include "game/GameManagerRequests.h"
#include "layouts/Menu/MailBox.h"
#include "layouts/UIPrefabs/MailEntry.h"
#include "model/GameValues.h"
#include "screens/common/UITopPanel.h"
#include "screens/menu/PlayersTime.h"
#include "server/client/ClientData.h"
#include "server/records/ServerData.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/Lists.h"
#include "ui/SlideShow.h"
#include "ui/UIFunction.h"
#include "ui/UIFunctionItems.h"
#include "ui/UINotification.h"
#include "ui/Widgets.h"

namespace sorvane {

using layouts::Menu::MailBox, layouts::UIPrefabs::MailEntry;

namespace {

constexpr int kMostUnread = 100;
constexpr int kPreviewLength = 20, kEnglishPreviewLength = 44;  // its letters are narrow
constexpr float kLetterWidth = 812;
constexpr Color UnreadColor{1, 1, 1, 1}, DefaultColor{0.89f, 0.85f, 0.77f, 1};

bool IsOver(DateTime end) { return end < GameManagerClock::ServerTimeRef(); }
bool IsKept(const dbplayermail& mail) { return mail.PMA_MailStatus != MailStatus::Delete && !IsOver(mail.PMA_MailExpireDate); }

// Cuts by characters, not bytes, so that no UTF-8 sequence is split. For 25 characters of three
// bytes and a length of 20, end stops at 60 of 75 bytes and the dots follow; a text of exactly 20
// characters reaches its end and stays whole.
std::string Preview(const std::string& body) {
    size_t end = 0;
    const int length = GameManagerLanguage::CurrentLanguage() == LanguageE::EN ? kEnglishPreviewLength : kPreviewLength;
    for (int i = 0; i < length && end < body.size(); ++i)
        end += std::max<size_t>(1, FirstCharacterLength(std::string_view(body).substr(end)));
    return end < body.size() ? body.substr(0, end) + "..." : body;
}

void NoteNewMails(int count) {
    if (count <= 0) return;
    UINotification::AddNoficationRequest(GameText::InsertValues(Localization::Get("MailBox_NewMailCount"), {ToText(count)}));
}

// Whether there is time left; the label shows how much.
bool ShowTimeLeft(UIElement& tab, TimeSpan remainTime) {
    bool hasExpired = false;
    tab[MailEntry::TimeLeft].SetText(GameText::GetTimeRemain(remainTime, hasExpired, "0s"));
    return !hasExpired;
}

}  // namespace

void UIMailBox::OnSceneLoad() {
    Layer = UILayer::TopPanelSubPages;
    // A reloaded scene starts over with the full fetch; GetNewMail is used once this flag is set.
    GameManagerMail::HasGetAllMail = false;
    Panel->On(MailBox::Back, [this] { LayerControl->ClosePage(this); });
    Panel->On(MailBox::Help, [] { SlideShow::StartSlideShowByID(HelpPage::Mail); });
    Panel->On(MailBox::ClaimAll, [this] {
        UISoundPlayer::Play(UISound::GeneralButton);
        GetAllAttachments();
    });
    Panel->On(MailBox::DeleteRead, [this] { DeleteAllReadMail(); });
    UIElement& letter = MailPanel();
    letter.On(MailBox::Close, [this] { ExitMailPanel(); });
    letter.On(MailBox::Keep, [this] { ToggleImportant(); });
    letter.On(MailBox::Delete, [this] { AskToDelete(); });
    letter.On(MailBox::Claim, [this] { OnClickClaimItems(); });
}

// ---- as a page ----

void UIMailBox::StartMailBoxPanel(bool hasGetMailText) {
    GameManagerMail& game = *GameManagerMail::Instance;
    // What this run has fetched is newer than what the device keeps.
    if (!GameManagerMail::HasGetAllMail && !Server().LoadMailFromFile() && !hasGetMailText)
        return game.GetMailText(0, WhileHere([this] { StartMailBoxPanel(true); }), GameManagerRequests::FailMessage("MailBox_GetMailFail"));
    if (UITopPanel::Instance) UITopPanel::Instance->SetTopPanelMode(TopPanelMode::SystemPanels, SystemPanelType::MailBox);
    const Done refresh = WhileHere([this] { RefreshMails(); });
    const Fail onFail = GameManagerRequests::FailMessage("MailBox_FindMailFail", refresh);
    if (GameManagerMail::HasGetAllMail)
        game.GetNewMail(
            [refresh](const std::vector<dbplayermail>& mails) {
                NoteNewMails(static_cast<int>(mails.size()));
                refresh();
            },
            onFail);
    else
        game.GetAllMail(
            [refresh] {
                // Read before the refresh, as CountMails then sets this number anew.
                NoteNewMails(Server().CurrentUnreadMailCount);
                refresh();
            },
            onFail);
}

void UIMailBox::mShow() {
    ShowPanel(true);
    if (IsMailOpen() && UITopPanel::Instance) UITopPanel::Instance->ForceSetReturnButton(SystemPanelType::MailBox);
}

// Asking has an effect: with a letter open, the first call closes it and answers false, so the
// page stays, and the next call answers true.
bool UIMailBox::CanBeClosePage() {
    if (!IsMailOpen()) return true;
    ExitMailPanel();
    return false;
}

void UIMailBox::mClose() {
    UISoundPlayer::Play(UISound::PanelFullExit);
    ForceQuit();
    if (UITopPanel::Instance) UITopPanel::Instance->OnClickReturnBtn(nullptr);
}

void UIMailBox::ForceQuit() {
    // The letter is hidden too, or IsMailOpen would still hold when the page comes back.
    MailPanel().Object().SetShown(false);
    ShowPanel(false);
}

// ---- the list ----

void UIMailBox::RefreshMails() {
    std::vector<dbplayermail> unread, read;
    std::vector<dbplayermail> mails = Server().playermails;
    // Sorted oldest first, so the limit below takes the oldest unread letters. Those of the same
    // date keep their stored order here and have it turned round by the reversal: A and C of day 2
    // and B of day 1 are listed as C, A, B.
    std::ranges::stable_sort(mails, {}, &dbplayermail::PMA_MailCreateDate);
    for (const dbplayermail& mail : mails) {
        if (!IsKept(mail)) continue;
        if (mail.PMA_MailStatus != MailStatus::None)
            read.push_back(mail);
        else if (std::ssize(unread) < kMostUnread)
            unread.push_back(mail);
    }
    std::ranges::reverse(unread);  // newest first
    std::ranges::reverse(read);
    std::vector<dbplayermail> listed = std::move(unread);
    listed.insert(listed.end(), read.begin(), read.end());

    MailIDs.clear();
    MailTabDict.clear();
    // The ids are taken before listed is moved into FillList.
    for (const dbplayermail& mail : listed) MailIDs.push_back(mail.PMA_PLYMAIL_ID);
    SceneObject &list = Panel[MailBox::Letters], &splitter = Panel[MailBox::ReadDivider];
    splitter.SetShown(!read.empty());
    // It starts on top, which is its place when there is no unread row to push it down.
    splitter.SetSiblingIndex(0);
    FillList(list, UIPrefabType::MailEntry, std::move(listed), [this, &splitter](UIElement& tab, const dbplayermail& mail) {
        MailTabDict[mail.PMA_PLYMAIL_ID] = tab;
        SetupMailEntryTab(static_cast<UIElementTimer&>(tab), mail);
        // It stays below the last unread one.
        if (mail.PMA_MailStatus == MailStatus::None) splitter.SetSiblingIndex(tab.Object().SiblingIndex());
    });
    CountMails();
    ShowPanel(true);
    LayerControl->OpenPopUpPage(*this);
}

void UIMailBox::SetupMailEntryTab(UIElementTimer& tab, const dbplayermail& data) {
    const bool isUnread = data.PMA_MailStatus == MailStatus::None;
    tab.EntryID = data.PMA_PLYMAIL_ID;
    tab[MailEntry::Title].SetText(Server().GetMailTitle(data, GameManagerLanguage::CurrentLanguage()));
    tab[MailEntry::Tag].SetText(GameText::GetMailTag(data.PMA_Tag));
    tab[MailEntry::Preview].SetText(Preview(Server().GetMailBody(data, GameManagerLanguage::CurrentLanguage())));
    tab[MailEntry::Date].SetText(PlayersDate(data.PMA_MailExpireDate));
    tab[MailEntry::Paper].SetColor(isUnread ? UnreadColor : DefaultColor);
    tab[MailEntry::Star].SetShown(!isUnread && data.Important());
    tab.ToggleValue = !isUnread && !data.Important();  // it stays when its time is over
    tab[MailEntry::Gift].Object().SetShown(!data.AttachmentItem().empty());
    tab[MailEntry::Gift].SetColor(data.PMA_MailStatus == MailStatus::Redeemed ? Color{0.5f, 0.5f, 0.5f, 0.5f} : Color{1, 1, 1, 1});
    tab.On(MailEntry::Open, [this, &tab] { StartMailPanel(tab); });
    // The end is copied, since the action runs long after the data reference is gone. The label
    // goes by the remaining time, the removal by the server's clock. ToggleValue holds a row in
    // place: StartMailPanel sets it, so that a letter being read doesn't vanish from the list.
    tab.SetTimerUpdateAction(
        [this, end = data.PMA_MailExpireDate](UIElementTimer& element, TimeSpan remaining) {
            ShowTimeLeft(element, remaining);
            if (IsOver(end) && !element.ToggleValue) OnMailExpired(element);  // by the clock that counts it
        },
        GameManagerClock::GetTimeSpanDifference(data.PMA_MailExpireDate));
}

// Takes the row out without building the list anew. Once its id is gone from MailIDs,
// GetAllAttachments no longer marks it as read, and CountMails drops it because IsKept no longer
// holds.
void UIMailBox::OnMailExpired(UIElementTimer& tab) {
    tab.SetStepping(false);
    tab.Object().SetShown(false);
    std::erase(MailIDs, tab.EntryID);
    CountMails();
}

void UIMailBox::SetMailBoxCapacityBar(int totalMailCount, int unreadMail) {
    const std::string unread = unreadMail > 0 ? "  " + Localization::Format("MailBox_Unread", {ToText(unreadMail)}) : "";
    Panel[MailBox::Count].SetText(ToText(totalMailCount) + "/" + ToText(GameValues::MailCapacity) + unread);
    // The cast keeps the fraction: with room for 200, 50 letters would fill 0.25 of the bar.
    Panel[MailBox::Fullness].SetFill(static_cast<float>(totalMailCount) / GameValues::MailCapacity);
}

// Counts the stored letters, not the rows, so unread ones past kMostUnread are included. The one
// unread number goes to the bar, the client's data and the top panel, which keeps them in step.
void UIMailBox::CountMails() {
    int count = 0, unread = 0;
    for (const dbplayermail& mail : Server().playermails) {
        count += IsKept(mail);
        unread += IsKept(mail) && mail.PMA_MailStatus == MailStatus::None;
    }
    SetMailBoxCapacityBar(count, unread);
    Server().SetCurrentUnreadMailCount(unread);
    if (UITopPanel::Instance) UITopPanel::Instance->UpdateUnreadMailCount(unread);
}

// Changes the row's look and place, not the letter's status. The divider must show now that there
// is a read letter, and the row moves to it. A letter without a row, such as one past the limit,
// is passed over.
void UIMailBox::SetMailTabRead(int mail) {
    const Ref<UIElement>* tab = Find(MailTabDict, mail);
    if (!tab || !*tab) return;
    SceneObject& splitter = Panel[MailBox::ReadDivider];
    splitter.SetShown(true);
    (*tab)->Object().SetSiblingIndex(splitter.SiblingIndex());
    (*tab)[MailEntry::Paper].SetColor(DefaultColor);
}

// ---- one letter ----

UIElementTimer& UIMailBox::MailPanel() const { return static_cast<UIElementTimer&>(Panel[MailBox::Letter]); }
bool UIMailBox::IsMailOpen() const { return MailPanel().Object().Shown(); }

void UIMailBox::StartMailPanel(UIElement& entry) {
    const dbplayermail* mail = Server().GetDbplayermail(entry.EntryID);
    if (!mail) return;
    CurrentMailID = entry.EntryID;
    // Set before the request, so that the row can't run out while the answer is awaited.
    entry.ToggleValue = true;
    if (mail->PMA_MailStatus != MailStatus::None) return ShowMailContent(*mail);
    GameManagerMail::Instance->SetMailRead({CurrentMailID}, WhileHere([this] {
                                               SetMailTabRead(CurrentMailID);
                                               // Looked up again, as the record found above may
                                               // have changed or moved by the time of the answer.
                                               if (const dbplayermail* read = Server().GetDbplayermail(CurrentMailID))
                                                   ShowMailContent(*read);
                                               CountMails();
                                           }),
                                           GameManagerRequests::FailMessage("MailPanel_CannotReadMail"));
}

void UIMailBox::ShowMailContent(const dbplayermail& data) {
    UIElementTimer& panel = MailPanel();
    panel[MailBox::Title].SetText(Server().GetMailTitle(data, GameManagerLanguage::CurrentLanguage()));
    panel[MailBox::Tag].SetText(GameText::GetMailTag(data.PMA_Tag));
    Label& body = panel[MailBox::Body];
    body.SetText(Server().GetMailBody(data, GameManagerLanguage::CurrentLanguage()));
    UIFunction::FitScrolledText(panel[MailBox::BodyScroll], body, kLetterWidth, 640);
    ShowImportance(data);
    LoadAttactmentList(data);
    UISoundPlayer::Play(UISound::PanelFullStart);
    panel.Object().SetShown(true);
}

// An important letter stays for a year: no clock ticks on it.
void UIMailBox::ShowImportance(const dbplayermail& data) {
    // Also called by ToggleImportant on the open panel, so star and clock are set for both states,
    // not just for one.
    UIElementTimer& panel = MailPanel();
    panel[MailBox::Date].SetText(PlayersDate(data.PMA_MailExpireDate));
    panel[MailBox::Star].SetSprite(SpriteMaster::GetGeneralSprite(data.Important() ? GeneralSprite::Star : GeneralSprite::NoStar));
    panel[MailBox::Clock].Object().SetShown(!data.Important());
    panel[MailBox::TimeLeft].Object().SetShown(!data.Important());
    panel.SetTimerUpdateAction(
        [](UIElementTimer& element, TimeSpan remaining) {
            if (!ShowTimeLeft(element, remaining)) element.SetStepping(false);
        },
        GameManagerClock::GetTimeSpanDifference(data.PMA_MailExpireDate));
}

void UIMailBox::LoadAttactmentList(const dbplayermail& data) {
    UIElement& panel = MailPanel();
    // The last letter's items go back before the list is filled again; ShowClaimed later ticks the
    // items held here.
    UIFunction::RecycleElements(ItemAttachments);
    const std::vector<NetworkItem> items = data.AttachmentItem();
    const bool isClaimed = data.PMA_MailStatus == MailStatus::Redeemed;
    panel[MailBox::Enclosures].SetShown(!items.empty());
    panel[MailBox::ClaimButton].SetShown(!items.empty() && !isClaimed);
    UIFunction::SetupNetworkItemList(items, {}, panel[MailBox::Items], ItemAttachments, isClaimed);
}

void UIMailBox::ExitMailPanel() {
    UISoundPlayer::Play(UISound::PanelFullExit);
    MailPanel().Object().SetShown(false);
    // Puts a letter that was read or claimed meanwhile in its new place, with its new star or gift
    // colour.
    RefreshMails();
}

void UIMailBox::ToggleImportant() {
    const dbplayermail* mail = Server().GetDbplayermail(CurrentMailID);
    if (!mail) return;
    // The request carries the opposite of the current state, and the answer brings the updated
    // letter. The row behind it gets its star from the refresh when the letter closes.
    GameManagerMail::Instance->SetMailImportant(CurrentMailID, !mail->Important(), WhileHere([this](const dbplayermail& updated) {
                                                    UISoundPlayer::Play(UISound::GeneralToggleOn);
                                                    ShowImportance(updated);
                                                }),
                                                GameManagerRequests::FailMessage("ActionFailPleaseRetry"));
}

}  // namespace sorvane
