#pragma once

#include <vector>

#include "ui/UIControl.h"

namespace sorvane {

class UIElement;
enum class GuideTypeEnum : int32_t;
enum class RewardClaimStatus : int32_t;
struct GameEventData;
struct dbFieldGuideReward;

// The player's collection book. Each of its tabs, places, people, martial arts, events and endings, lists groups with a
// reward for whoever completes them, and above them the next milestone of all. A group opens a panel with what is in it.
class UIFieldGuide : public UIControl {
public:
    static inline Ref<UIFieldGuide> Instance;

    void StartFieldGuidePanel();
    void ExitFieldGuidePanel() { ShowPanel(false); }
    static RewardClaimStatus GetClaimStatus(int progress, int requirement, bool rewardClaimed);

    void OnSceneLoad() override;
    void mClose() override;
    void ForceQuit() override;
    // With a panel open, that one closes instead.
    bool CanBeClosePage() override;

    // --- nothing in the game calls this ---
    // A row as it was made: whole, and free to claim.
    static void ResetFGEntryTab(UIElement& tab);

private:
    void OnTabSelect(GuideTypeEnum mode);
    void SetupFGEntryTab(UIElement& tab, const dbFieldGuideReward& data);
    void SetMileStonePanel();
    void OnFGRewardClaim(int fgrID);
    void OnMilestoneRewardClaim(int fgrID);
    void RefreshFGTabControlAlerts();
    const dbFieldGuideReward* FindEntry(int fgrID) const;
    void CloseAllPanels();

    // --- what a group shows of itself, and what it opens: UIFieldGuidePanels.cpp ---
    // Only what the player knows already. False for a group without a picture.
    static bool ShowPicture(Image& image, const dbFieldGuideReward& data);
    void SetupPanels();
    void OpenEntry(const dbFieldGuideReward& data);
    // In the order in which the way back closes them.
    std::vector<UIElement*> DetailPanels() const;
    UIElement& SkillPanel() const;
    void ExitPanel(UIElement& panel);
    void ViewRegionInfo(const dbFieldGuideReward& data);
    void StartNPCCollectionRosterPanel(const dbFieldGuideReward& data);
    void ViewCollectionMember(int combatantID);
    void ViewSkillCollectionList(const dbFieldGuideReward& data);
    void OnSkillSelected(UIElement& entry);
    void ViewLevelDetail(int step);
    void HighlightSelection(int skillID);
    void CloseDetailPanelCheck();
    void StartEventCollectionPanel(const dbFieldGuideReward& data);
    void SetupEventTab(UIElement& tab, const GameEventData& data);
    void StartEndingPanel(const dbFieldGuideReward& data);
    void ReplayEnding(int endingID);

    GuideTypeEnum CurrentViewMode{};
    int CurrentSkillID = -1, CurrentViewLevel = 1;
    float PreviousScrollRectY = 0;
    Ref<UIElement> CurrentExpandedEvent;
};

}  // namespace sorvane
