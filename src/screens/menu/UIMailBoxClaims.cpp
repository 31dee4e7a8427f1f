/*
 * Claims what letters enclose and deletes letters, for the whole list or for the one that is open.
 * For the whole list, GetAllAttachments marks the listed unread letters as read, ClaimAllMails
 * picks those with something to redeem and warns when room is short, and ClaimMailAttachments
 * sends the request and leads through its messages. The open letter has its own shorter path,
 * which refuses at once when there is no room. A successful deletion ends in RefreshMails, so the
 * rows follow the stored letters.
 */
#include <algorithm>

#include "assets/UISoundPlayer.h"
#include "foundation/NumberText.h"
#include "game/GameManagerItems.h"
#include "game/GameManagerMail.h"
#include "game/GameManagerRequests.h"
#include "layouts/Menu/MailBox.h"
#include "layouts/UIPrefabs/ItemEntryBlock.h"
#include "model/APIError.h"
#include "model/APIRequestFunc.h"
#include "screens/common/UIRewardPanel.h"
#include "screens/menu/UIMailBox.h"
#include "server/client/ClientData.h"
#include "server/records/ServerData.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/Confirmation.h"
#include "ui/Popup.h"
#include "ui/UINotification.h"
#include "ui/Widgets.h"

namespace sorvane {

using layouts::Menu::MailBox, layouts::UIPrefabs::ItemEntryBlock;

namespace {

std::string Counted(const char* key, size_t count) {
    return GameText::InsertValues(Localization::Get(key), {ToText(static_cast<int>(count))});
}

std::string Error() { return Localization::Get("AlertTitle_GeneralError"); }

// Returns ids, not pointers, since a request may change the stored letters before its answer is
// used.
template <class Condition>
std::vector<int> MailsWhere(Condition&& holds) {
    std::vector<int> mails;
    for (const dbplayermail& mail : Server().playermails)
        if (holds(mail)) mails.push_back(mail.PMA_PLYMAIL_ID);
    return mails;
}

// A failed redemption is taken in again, so claiming once more is the way to retry it.
std::vector<int> GetRedeemableMailIDs() {
    return MailsWhere([](const dbplayermail& mail) {
        const MailStatus status = mail.PMA_MailStatus;
        return !mail.AttachmentItem().empty() &&
               (status == MailStatus::None || status == MailStatus::Read || status == MailStatus::RedeemError);
    });
}

// A read letter with enclosures is spared until it is redeemed, so clearing up loses no gift; an
// important one is spared in either state.
std::vector<int> GetAllMailIDForDeletion() {
    return MailsWhere([](const dbplayermail& mail) {
        const bool isRead = mail.PMA_MailStatus == MailStatus::Read && mail.AttachmentItem().empty();
        return !mail.Important() && (isRead || mail.PMA_MailStatus == MailStatus::Redeemed);
    });
}

void ShowRewards(const std::vector<RedeemRewardResult>& rewards, Done next = {}) {
    UIRewardPanel::StartMultiRewardPanel(rewards, std::move(next), Localization::Get("MailBox_MailAttachment"));
}

}  // namespace

// ---- all letters ----

void UIMailBox::GetAllAttachments() {
    std::vector<int> unread;
    for (const int id : MailIDs)
        if (const dbplayermail* mail = Server().GetDbplayermail(id); mail && mail->PMA_MailStatus == MailStatus::None) unread.push_back(id);
    GameManagerMail::Instance->SetMailRead(unread, WhileHere([this, unread] {
                                               // The rows change before claiming starts, so they
                                               // show as read even if the player stops at the
                                               // capacity window.
                                               for (const int id : unread) SetMailTabRead(id);
                                               CountMails();
                                               ClaimAllMails();
                                           }),
                                           {});
}

void UIMailBox::ClaimAllMails() {
    const std::vector<int> mails = GetRedeemableMailIDs();
    if (mails.empty()) return UINotification::AddNoficationRequest(Localization::Get("MailBox_NoMailForClaim"));
    const Done claim = WhileHere([this, mails] { ClaimMailAttachments(mails); });
    // Counts the letters that don't fit: of 5 to redeem with 3 that fit, the window speaks of 2.
    // Agreeing still claims all 5, and what finds no room is sent back by mail.
    const size_t tooMuch = mails.size() - FilterExceedItemCapMails(mails).size();
    if (tooMuch == 0) return claim();
    Popup::PopupMessage("", Counted("MailBox_AttachmentExceedItemCapacity", tooMuch), claim);
}

std::vector<int> UIMailBox::FilterExceedItemCapMails(const std::vector<int>& source) const {
    std::vector<int> mails;
    // One pending list goes through the whole loop, so a letter is judged together with those
    // before it: with room for 10, a letter of 6 passes and a following one of 5 doesn't, though
    // it would fit alone.
    std::vector<NetworkItem> pending, exceeding;
    for (const int id : source) {
        const dbplayermail* mail = std::ranges::find(MailIDs, id) != MailIDs.end() ? Server().GetDbplayermail(id) : nullptr;
        if (mail && !GameManagerItems::HasItemsReachMaxCount(mail->AttachmentItem(), exceeding, &pending)) mails.push_back(id);
    }
    return mails;
}

void UIMailBox::ClaimMailAttachments(const std::vector<int>& mails) {
    // Redrawing the list is enough when nothing was sent back; otherwise the page starts again, to
    // fetch the new letters.
    const Done list = WhileHere([this] { RefreshMails(); }), fetch = WhileHere([this] { StartMailBoxPanel(); });
    GameManagerMail::Instance->GetMailAttachments(
        mails,
        [=](int claimed, const std::vector<dbplayermail>& failed, const std::vector<RedeemRewardResult>& rewards) {
            // What found no room has come back in new letters.
            const Done refresh = std::ranges::any_of(rewards, &RedeemRewardResult::AnySendToMail) ? fetch : list;
            if (failed.empty()) return ShowRewards(rewards, refresh);
            // With 3 claimed and 2 failed, the text names both numbers; with none claimed, it
            // names the failures alone.
            const std::string success = claimed > 0 ? Counted("MailBox_ClaimMailSuccessCount", static_cast<size_t>(claimed)) : "";
            // Runs after the reward panel, to name the failures once more before the refresh.
            const Done remind = [refresh, count = failed.size()] {
                Popup::PopupMessage(Error(), Counted("MailBox_ClaimMailFailCount", count), refresh);
            };
            Popup::PopupMessage(Error(), success + Counted("MailBox_ClaimMailAttachmentFailCount", failed.size()),
                                [refresh, remind, rewards] {
                                    // With no reward to show there is no reminder either, as this
                                    // window has just told of the failures.
                                    if (rewards.empty()) return refresh();
                                    ShowRewards(rewards, remind);
                                });
        },
        GameManagerRequests::FailMessage("MailBox_ClaimMailAttachementFail"));
}

// ---- the open letter ----

void UIMailBox::OnClickClaimItems() {
    const dbplayermail* mail = Server().GetDbplayermail(CurrentMailID);
    if (!mail) return;
    std::vector<NetworkItem> exceeding;
    // The pending list is null, as no other letter takes room before this one. Unlike for the
    // whole list, a lack of room ends the attempt here.
    if (GameManagerItems::HasItemsReachMaxCount(mail->AttachmentItem(), exceeding, nullptr))
        return Popup::PopupMessage(
            Error(), Localization::Get("MailBox_ClaimMailAttachementFail") + "\n" + Localization::Get("Inventory_MaxItemCapacityReached"));
    GameManagerMail::Instance->GetMailAttachments(
        {CurrentMailID}, WhileHere([this](int, const std::vector<dbplayermail>& failed, const std::vector<RedeemRewardResult>& rewards) {
            // The letter stays open, so its button and ticks are set by hand; the list follows
            // when it closes.
            ShowClaimed(failed.empty());
            if (failed.empty()) return ShowRewards(rewards);
            Popup::PopupMessage("", Localization::Format("未能領取{0}封信的附件", {ToText(static_cast<int>(failed.size()))}),
                                [rewards] { ShowRewards(rewards); });
        }),
        GameManagerRequests::FailMessage("MailBox_ClaimMailAttachementFail"));
}

void UIMailBox::ShowClaimed(bool isClaimed) {
    MailPanel()[MailBox::ClaimButton].SetShown(!isClaimed);
    for (const Ref<UIElement>& tab : ItemAttachments)
        if (tab) (*tab)[ItemEntryBlock::Checked].SetShown(isClaimed);
}

// ---- deleting ----

void UIMailBox::AskToDelete() {
    const dbplayermail* mail = Server().GetDbplayermail(CurrentMailID);
    if (!mail) return;
    // Enclosures not yet redeemed get a question of their own, since they would go with the
    // letter.
    const bool isUnclaimed = !mail->AttachmentItem().empty() && mail->PMA_MailStatus != MailStatus::Redeemed;
    Confirmation::StartConfirmationWindow(
        "", Localization::Get(isUnclaimed ? "MailPanel_DeleteMailWithUnclaimItem" : "MailPanel_DeleteMailGeneral"),
        WhileHere([this] { DeleteMail(); }));
}

void UIMailBox::DeleteMail() {
    GameManagerMail::Instance->SetMailDelete({CurrentMailID}, WhileHere([this] {
                                                 UINotification::AddNoficationRequest(Localization::Get("MailBox_DeleteMailSuccess"));
                                                 UISoundPlayer::Play(UISound::GeneralDelete);
                                                 // Hidden before the refresh; ExitMailPanel would do
                                                 // the same but add its own closing sound.
                                                 MailPanel().Object().SetShown(false);
                                                 RefreshMails();
                                             }),
                                             GameManagerRequests::FailMessage("MailPanel_DeleteMailFail"));
}

void UIMailBox::DeleteAllReadMail() {
    UISoundPlayer::Play(UISound::GeneralButton);
    const std::vector<int> mails = GetAllMailIDForDeletion();
    // Chosen before the request, since afterwards the same search may find a different set. Both
    // notes are string literals, so the pointer stays valid until the answer.
    const char* const note = mails.empty() ? "MailBox_NoMailForDelete" : "MailBox_DeleteMailSuccess";
    GameManagerMail::Instance->SetMailDelete(mails, WhileHere([this, note] {
                                                 UISoundPlayer::Play(UISound::GeneralDelete);
                                                 UINotification::AddNoficationRequest(Localization::Get(note));
                                                 RefreshMails();
                                             }),
                                             [](APIRequestFunc, APIError) {
                                                 UISoundPlayer::Play(UISound::GeneralFailure);
                                                 Popup::PopupMessage(Error(), Localization::Get("MailPanel_DeleteMailFail"));
                                             });
}

}  // namespace sorvane
