/*
 * Fills the collection book: a list of groups for the chosen tab, a milestone above it, and the
 * claiming of rewards. OnTabSelect sets CurrentViewMode and rebuilds the rows from the server's
 * collection; FindEntry and SetMileStonePanel read that same mode, so it has to be set first.
 * Progress and claimed state are read from the server data when a row is set up, so a successful
 * claim just sets up its row, or the milestone, again. The way back closes an open detail panel
 * before the page itself.
 */
#include "screens/menu/UIFieldGuide.h"

#include <algorithm>

#include "assets/SpriteMaster.h"
#include "assets/UISoundPlayer.h"
#include "engine/ScrollView.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "game/GameManagerFieldGuide.h"
#include "layouts/Common/RewardClaim.h"
#include "layouts/Menu/FieldGuide.h"
#include "layouts/UIPrefabs/FieldGuideEntry.h"
#include "model/GameData.h"
#include "model/RegionType.h"
#include "screens/common/UIRewardPanel.h"
#include "screens/common/UITopPanel.h"
#include "server/client/ClientData.h"
#include "server/records/FieldGuideClaims.h"
#include "server/records/ServerData.h"
#include "simulation/Regions.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/Lists.h"
#include "ui/Popup.h"
#include "ui/SlideShow.h"
#include "ui/UIFunction.h"
#include "ui/UIFunctionItems.h"
#include "ui/Widgets.h"

namespace sorvane {

using layouts::Common::RewardClaim, layouts::Menu::FieldGuide, layouts::UIPrefabs::FieldGuideEntry;

namespace {

// The order is that of the tab buttons: OnSceneLoad builds their actions from it, and
// RefreshFGTabControlAlerts uses the same index for their marks.
constexpr GuideTypeEnum kTabs[] = {GuideTypeEnum::Region, GuideTypeEnum::NPC, GuideTypeEnum::MartialArts, GuideTypeEnum::Events,
                                   GuideTypeEnum::Endings};

// Shows the first item of the reward alone. Without an item there is nothing to show, and the
// button is left as it was.
void ShowReward(UIElement& button, const dbFieldGuideReward& data, FieldGuideClaims::Progress progress) {
    if (data.FGR_Reward.networkItems.empty()) return LogError("Field guide entry " + ToText(data.FGR_ID) + " has no reward");
    UIFunction::SetupRewardClaimButton(
        button, data.FGR_Reward.networkItems.front(),
        UIFieldGuide::GetClaimStatus(progress.Count, progress.Required, FieldGuideClaims::IsClaimed(Server(), data.FGR_ID)));
}

std::vector<bool> StarsOf(int region) {
    const auto stars = GameSystem::GetRegionTripleStar(FieldGuideClaims::CompletedEvents(Server()), region, Tables());
    return std::vector<bool>(stars.begin(), stars.end());
}

}  // namespace

void UIFieldGuide::OnSceneLoad() {
    Layer = UILayer::TopPanelSubPages;
    Panel->On(FieldGuide::Back, [this] { LayerControl->ClosePage(this); });
    Panel->On(FieldGuide::Help, [] {
        UISoundPlayer::Play(UISound::GeneralButton);
        SlideShow::StartSlideShowByID(HelpPage::FieldGuide);
    });
    std::vector<std::function<void()>> onSelect;
    for (const GuideTypeEnum mode : kTabs) onSelect.push_back([this, mode] { OnTabSelect(mode); });
    UIFunction::SetTabs(Panel[FieldGuide::Tabs], std::move(onSelect));
    SetupPanels();
}

// ---- as a page ----

void UIFieldGuide::StartFieldGuidePanel() {
    if (UITopPanel::Instance) UITopPanel::Instance->SetTopPanelMode(TopPanelMode::SystemPanels, SystemPanelType::Glossary);
    // Marks the first tab while the next call fills it, so index 0 and Region have to agree with
    // kTabs.
    UIFunction::OnTabSelect(Panel[FieldGuide::Tabs], 0);
    OnTabSelect(GuideTypeEnum::Region);
    RefreshFGTabControlAlerts();
    ShowPanel(true);
    LayerControl->OpenPopUpPage(*this);
}

// Answers by acting: the first open panel in the order of DetailPanels is closed and the page
// stays. With a skill's detail over the skill list, going back once closes the detail, twice the
// list, and the third time lets the page go.
bool UIFieldGuide::CanBeClosePage() {
    for (UIElement* panel : DetailPanels())
        if (panel->Object().Shown()) return ExitPanel(*panel), false;
    return true;
}

void UIFieldGuide::mClose() {
    CloseAllPanels();
    ShowPanel(false);
    if (UITopPanel::Instance) UITopPanel::Instance->OnClickReturnBtn(nullptr);
}

void UIFieldGuide::ForceQuit() {
    CloseAllPanels();
    ShowPanel(false);
}

void UIFieldGuide::CloseAllPanels() {
    for (UIElement* panel : DetailPanels()) panel->Object().SetShown(false);
}

// ---- the groups of a tab ----

void UIFieldGuide::OnTabSelect(GuideTypeEnum mode) {
    CurrentViewMode = mode;
    std::vector<dbFieldGuideReward> entries;
    if (const dbFieldGuideRewardCollection* collection = Find(Server().FieldGuideCollection, mode)) {
        entries = collection->ObjectTypeList;
        entries.insert(entries.end(), collection->IDListList.begin(), collection->IDListList.end());
    }
    FillList(Panel[FieldGuide::Groups], UIPrefabType::FieldGuideEntry, std::move(entries),
             [this](UIElement& tab, const dbFieldGuideReward& data) { SetupFGEntryTab(tab, data); });
    Panel[FieldGuide::Groups].Parent()->Get<ScrollView>()->ScrollToTop();
    SetMileStonePanel();
}

// Runs for a fresh row and again after a claim, so the optional parts are set with a yes or a no
// and not just switched on.
void UIFieldGuide::SetupFGEntryTab(UIElement& tab, const dbFieldGuideReward& data) {
    const FieldGuideClaims::Progress progress = FieldGuideClaims::GetProgress(Server(), data);
    const bool isClaimed = FieldGuideClaims::IsClaimed(Server(), data.FGR_ID);
    const bool isEnding = data.FGR_Type == GuideTypeEnum::Endings, isRegion = data.FGR_Type == GuideTypeEnum::Region;
    // OnFGRewardClaim finds the row again by this number.
    tab.EntryID = data.FGR_ID;
    // An ending keeps its title secret until it is reached; one already claimed shows it whatever
    // the progress says.
    tab[FieldGuideEntry::Name].SetText(isEnding && !progress.IsReached() && !isClaimed ? "？？？" : data.FGR_Title.GetString());
    tab[FieldGuideEntry::Progress].SetText(Localization::Get(data.FGR_Type == GuideTypeEnum::NPC ? "人數：" : "數量："));
    tab[FieldGuideEntry::Count].SetText(ToText(progress.Count) + "/" + ToText(progress.Required));
    tab[FieldGuideEntry::Description].SetText(data.FGR_Detail.GetString());
    tab[FieldGuideEntry::Description].Object().SetShown(isEnding);
    // The max keeps a requirement of 0 from dividing by zero; 3 of 12 fill a quarter.
    tab[FieldGuideEntry::Bar].SetFill(static_cast<float>(progress.Count) / static_cast<float>(std::max(1, progress.Required)));
    tab[FieldGuideEntry::Bar].SetDrawn(progress.Count > 0);
    tab[FieldGuideEntry::Claimed].Object().SetShown(isClaimed);
    tab[FieldGuideEntry::InfoButton].SetShown(data.FGR_Type == GuideTypeEnum::NPC);
    tab[FieldGuideEntry::ProgressPart].SetShown(!isRegion && !isEnding);

    // 0 stands for no region here, and leaves the stars hidden.
    const int region = isRegion && !data.IDList.empty() ? data.IDList.front() : 0;
    tab[FieldGuideEntry::Frame].SetShown(ShowPicture(tab[FieldGuideEntry::Picture], data));
    tab[FieldGuideEntry::Stars].Object().SetShown(region > 0);
    if (region > 0) UIFunction::SetRegionTripleStarPanel(tab[FieldGuideEntry::Stars], StarsOf(region));

    UIElement& reward = tab[FieldGuideEntry::Reward];
    ShowReward(reward, data, progress);
    reward.On(RewardClaim::Claim, [this, id = data.FGR_ID] { OnFGRewardClaim(id); });
    // Keeps the id and looks the entry up at the tap, as data belongs to the list built in
    // OnTabSelect and need not live that long.
    tab.On(FieldGuideEntry::Open, [this, id = data.FGR_ID] {
        if (const dbFieldGuideReward* entry = FindEntry(id)) OpenEntry(*entry);
    });
    tab.On(FieldGuideEntry::Info, [title = data.FGR_Title, detail = data.FGR_Detail] {
        Popup::PopupMessage(title.GetString(), detail.GetString(), {}, true, true);
    });
}

// Searches the current tab's collection alone, in the two lists that OnTabSelect shows. The
// pointer leads into the server data, so it is for use at once and not for keeping; for an unknown
// id it is null and an error is logged.
const dbFieldGuideReward* UIFieldGuide::FindEntry(int fgrID) const {
    if (const dbFieldGuideRewardCollection* collection = Find(Server().FieldGuideCollection, CurrentViewMode))
        for (const auto* entries : {&collection->ObjectTypeList, &collection->IDListList})
            for (const dbFieldGuideReward& entry : *entries)
                if (entry.FGR_ID == fgrID) return &entry;
    LogError("Field guide entry " + ToText(fgrID) + " not found");
    return nullptr;
}

void UIFieldGuide::SetMileStonePanel() {
    UIElement& panel = Panel[FieldGuide::Milestone];
    const dbFieldGuideReward* milestone = FieldGuideClaims::GetMilestone(Server(), CurrentViewMode);
    // Hidden before the return below, or the milestone of the tab before would stay in sight.
    panel.Object().SetShown(milestone);
    if (!milestone) return LogError("The field guide has no milestones of type " + Name(CurrentViewMode));
    const FieldGuideClaims::Progress progress = FieldGuideClaims::GetProgress(Server(), *milestone);
    panel[FieldGuide::Title].SetText(milestone->FGR_Title.GetString());
    panel[FieldGuide::Count].SetText(ToText(progress.Count) + "/" + ToText(progress.Required));
    panel[FieldGuide::Bar].SetFill(static_cast<float>(progress.Count) / static_cast<float>(std::max(1, progress.Required)));
    UIElement& reward = panel[FieldGuide::Reward];
    ShowReward(reward, *milestone, progress);
    reward.On(RewardClaim::Claim, [this, id = milestone->FGR_ID] { OnMilestoneRewardClaim(id); });
}

// ---- rewards ----

RewardClaimStatus UIFieldGuide::GetClaimStatus(int progress, int requirement, bool rewardClaimed) {
    // Claimed wins over progress, so a reward once taken isn't offered again even if the
    // requirement is no longer met. Otherwise 10 of 10 awaits the claim and 9 of 10 isn't ready.
    if (rewardClaimed) return RewardClaimStatus::Claimed;
    return progress >= requirement ? RewardClaimStatus::AwaitClaim : RewardClaimStatus::NotReady;
}

void UIFieldGuide::OnFGRewardClaim(int fgrID) {
    GameManagerFieldGuide::Instance->RedeemFieldGuideReward(fgrID, WhileHere([this](int claimed, const RedeemRewardResult& reward) {
                                                                // Another tab may have been chosen before the answer
                                                                // came, so the row is looked for by its number among
                                                                // those now in the list. If none has it, the reward
                                                                // panel still opens and the marks are still counted
                                                                // anew.
                                                                for (SceneObject* row : Panel[FieldGuide::Groups].Children())
                                                                    if (auto* tab = row->Get<UIElement>(); tab && tab->EntryID == claimed)
                                                                        if (const dbFieldGuideReward* data = FindEntry(claimed))
                                                                            SetupFGEntryTab(*tab, *data);
                                                                UIRewardPanel::StartRewardPanel(reward, {}, Localization::Get("圖鑑獎勵"));
                                                                RefreshFGTabControlAlerts();
                                                            }),
                                                            [](APIRequestFunc func, APIError error) {
                                                                Popup::PopupMessage(Localization::Get("圖鑑獎勵領取失敗"),
                                                                                    GameText::APIFuncError(func, error));
                                                            });
}

void UIFieldGuide::OnMilestoneRewardClaim(int fgrID) {
    GameManagerFieldGuide::Instance->RedeemFieldGuideReward(
        fgrID, WhileHere([this](int, const RedeemRewardResult& reward) {
            // Asks for the milestone again, so the panel shows whichever one GetMilestone gives
            // after the claim and not the captured one.
            SetMileStonePanel();
            RefreshFGTabControlAlerts();
            UIRewardPanel::StartRewardPanel(reward);
        }),
        [](APIRequestFunc func, APIError error) {
            Popup::PopupMessage(Localization::Get("AlertTitle_GeneralError"),
                                Localization::Get("FieldGuideRewardClaimFail") + "\n" + GameText::APIFuncError(func, error));
        });
}

// Martial arts and events are claimed without being announced.
void UIFieldGuide::RefreshFGTabControlAlerts() {
    // A type that isn't counted enters as 0, which hides its mark and adds nothing to the total.
    // With 2 unclaimed regions, 1 group of people and no endings, two tabs are marked and the top
    // panel gets 3.
    int total = 0;
    for (int i = 0; i < static_cast<int>(std::size(kTabs)); ++i) {
        const bool isCounted = kTabs[i] != GuideTypeEnum::MartialArts && kTabs[i] != GuideTypeEnum::Events;
        const int count = isCounted ? FieldGuideClaims::GetUnclaimFGCountByType(Server(), kTabs[i]) : 0;
        Panel[FieldGuide::Tabs].GameObjects[i].SetShown(count > 0);
        total += count;
    }
    if (UITopPanel::Instance) UITopPanel::Instance->UpdateFieldGuideCount(total);
}

// Puts back just the parts named here; texts, picture and actions stay until SetupFGEntryTab sets
// them.
void UIFieldGuide::ResetFGEntryTab(UIElement& tab) {
    for (const auto label : {FieldGuideEntry::Progress, FieldGuideEntry::Count}) tab[label].SetDrawn(true);
    for (const auto image : {FieldGuideEntry::Claimed, FieldGuideEntry::Picture}) tab[image].SetDrawn(true);
    tab[FieldGuideEntry::Reward][RewardClaim::Button].SetInteractable(true);
    tab[FieldGuideEntry::InfoButton].SetShown(false);
}

}  // namespace sorvane
