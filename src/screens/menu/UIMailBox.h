#pragma once

#include <vector>

#include "foundation/OrderedMap.h"
#include "ui/UIControl.h"

namespace sorvane {

class UIElement;
class UIElementTimer;
enum class APIError : int32_t;
enum class APIRequestFunc : int32_t;
struct RedeemRewardResult;
struct dbplayermail;

// The player's letters: the unread ones first, each with what is left of its time. One that is opened shows its whole text
// and what is enclosed, to be claimed here or, for all letters, from the list.
class UIMailBox : public UIControl {
public:
    static inline Ref<UIMailBox> Instance;

    // Fetches first what the player hasn't seen yet.
    void StartMailBoxPanel(bool hasGetMailText = false);

    void OnSceneLoad() override;
    void mShow() override;
    void mClose() override;
    void ForceQuit() override;
    // With a letter open, that one closes instead.
    bool CanBeClosePage() override;

private:
    // --- the list ---
    void RefreshMails();
    void SetupMailEntryTab(UIElementTimer& tab, const dbplayermail& data);
    void SetMailBoxCapacityBar(int totalMailCount, int unreadMail);
    // All letters and, in red, the unread ones among them: here and in the menu.
    void CountMails();
    void SetMailTabRead(int mail);
    void OnMailExpired(UIElementTimer& tab);

    // --- one letter ---
    UIElementTimer& MailPanel() const;
    bool IsMailOpen() const;
    void StartMailPanel(UIElement& entry);
    void ShowMailContent(const dbplayermail& data);
    void ShowImportance(const dbplayermail& data);
    void LoadAttactmentList(const dbplayermail& data);
    void ExitMailPanel();
    void ToggleImportant();

    // --- claiming and deleting: UIMailBoxClaims.cpp ---
    void GetAllAttachments();
    void ClaimAllMails();
    void ClaimMailAttachments(const std::vector<int>& mailIDs);
    void OnClickClaimItems();
    // Of the letters in this order, those whose enclosures can all be held one after another.
    std::vector<int> FilterExceedItemCapMails(const std::vector<int>& source) const;
    void ShowClaimed(bool isClaimed);
    void AskToDelete();
    void DeleteMail();
    void DeleteAllReadMail();

    std::vector<int> MailIDs;  // of the listed letters
    OrderedMap<int, Ref<UIElement>> MailTabDict;
    int CurrentMailID = -1;
    std::vector<Ref<UIElement>> ItemAttachments;
};

}  // namespace sorvane
