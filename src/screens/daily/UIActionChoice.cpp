/*
 * Builds the day's action list and carries a choice or a refresh from it to GameManagerChoices. A
 * start method sets actionType_, fills the list from the character's stored selection and then
 * opens the page. Each listing clears the old entries, sorts new ones into refreshableTabs_ and
 * lockedTabs_, and lets SetSelectableTab and Arrange fix their order and state. A refresh comes
 * back with a new selection and goes through ListActions again, so actionType_ must still name the
 * kind on show.
 */
#include "screens/daily/UIActionChoice.h"

#include <algorithm>

#include "assets/SpriteMaster.h"
#include "assets/UISoundPlayer.h"
#include "engine/Engine.h"
#include "engine/Layouts.h"
#include "engine/Resources.h"
#include "engine/ScrollView.h"
#include "engine/Sequence.h"
#include "foundation/NumberText.h"
#include "game/GameManagerAdverts.h"
#include "game/GameManagerChoices.h"
#include "game/GameManagerRecords.h"
#include "game/GameManagerStamina.h"
#include "layouts/Daily/ActionChoice.h"
#include "layouts/UIPrefabs/ActionEntry.h"
#include "model/CharData.h"
#include "model/CharReward.h"
#include "model/GameData.h"
#include "model/GameValues.h"
#include "model/GeneralActionData.h"
#include "model/WorkHardAction.h"
#include "screens/common/AdWatchOption.h"
#include "server/client/ClientData.h"
#include "simulation/Resolution.h"
#include "simulation/Selections.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/SlideShow.h"
#include "ui/UIFunction.h"
#include "ui/UIFunctionSteps.h"
#include "ui/UINotification.h"
#include "ui/Widgets.h"

namespace sorvane {

using layouts::Daily::ActionChoice, layouts::UIPrefabs::ActionEntry;

namespace {

constexpr float kBetweenRedraws = 0.5f;  // so that two quick taps pay once

// Title is a key that StartPanel passes to Localization::Get, so it must match the text table
// exactly, whatever language it is written in.
struct ActionKind {
    ActionType Type;
    const char* Title;
    HelpPage Help;
};
// StartActionPanel uses the row it finds without a test, so each type passed to it needs one here.
constexpr ActionKind kKinds[] = {
    {ActionType::WorkHard, "認真工作", HelpPage::Work},       {ActionType::Slackoff, "休閒娛樂", HelpPage::SlackOff},
    {ActionType::Socialize, "同事聯誼", HelpPage::Network},   {ActionType::Mediation, "冥想練武", HelpPage::Meditation},
    {ActionType::TakeLeave, "請假離開", HelpPage::TakeLeave}, {ActionType::Leisure, "Leisure", HelpPage::Leisure},
};

bool Contains(const std::vector<int>& ids, int id) { return std::ranges::find(ids, id) != ids.end(); }

// Follows a pointer to member from the kind's row to its table. The type must be among
// GeneralActionKinds, as the search result is used directly.
const GameTable<GeneralActionData>& TableOf(ActionType type) {
    const auto kind = std::ranges::find(GameData::GeneralActionKinds, type, &GameData::GeneralActionKind::Type);
    return *(Tables().*(kind->Actions));
}

// The draws know chances below none and above certain.
std::string RateText(int rate) {
    // A rate of 130 after bonuses reads 100%, and one of -5 reads 0%. The same bounded number goes
    // to GetSuccessRateText, so the words and the figure agree.
    const int shown = std::clamp(rate, 0, 100);
    return GameText::GetSuccessRateText(shown, ToText(shown) + "%");
}

// What can't be taken today has a pale picture on darker paper. Its words stay as clear as the others.
void ShowAsOpen(UIElement& tab, bool isOpen) {
    // Changes only the look. Whether the entry can be pressed is set apart from this, through its
    // Button.
    tab[ActionEntry::Shade].SetShown(!isOpen);
    tab[ActionEntry::Icon].SetAlpha(isOpen ? 1 : 0.45f);
}

// What an action brings, with its losses in red.
std::string RewardText(const std::vector<CharReward>& rewards) {
    std::string text;
    for (const CharReward& reward : rewards) {
        const std::string part = GameText::GetRewardDescription(reward);
        if (!text.empty()) text += Localization::Get(", ");
        // A minus sign anywhere in a part marks it as a loss, so each reward is described alone
        // and the colour doesn't spread to its neighbours.
        text += part.find('-') == part.npos ? part : "<color=#B0402A>" + part + "</color>";
    }
    // With no rewards, or with none that gives any text, the description of the whole list stands
    // in.
    return text.empty() ? GameText::GetRewardDescription(rewards) : text;
}

}  // namespace

// ---- as a page ----

void UIActionChoice::OnSceneLoad() {
    // The dividers move into the list itself, because Arrange orders them and the entries together
    // by sibling index.
    Layer = UILayer::GameAction;
    for (SceneObject* splitter : {&RefreshSpliter(), &UnlockedSplitter(), &LockedSplitter()}) splitter->SetParent(ListParent());
}

// One panel serves every kind of action as well as quests and jobs, so title, help and refresh are
// set at each start. The list should be filled before this call, since it ends by opening the
// page.
void UIActionChoice::StartPanel(const std::string& title, HelpPage help, Done refresh) {
    Panel[ActionChoice::Title].SetText(Localization::Get(title));
    Panel->On(ActionChoice::Back, [this] { ExitActionChoicePanel(); });
    Panel->On(ActionChoice::Help, [help] { SlideShow::StartSlideShowByID(help); });
    Panel->On(ActionChoice::Refresh, [this, refresh] {
        // A tap that comes too soon is dropped before the refresh runs, so it neither checks
        // stamina nor sends a request.
        if (ButtonActionTimeLimit(kBetweenRedraws, false)) Run(refresh);
    });
    LayerControl->OpenPopUpPage(*this);
}

// Scrolling comes after mShow and also happens when the panel was already shown, so a new kind of
// action starts at its top.
void UIActionChoice::Open() {
    UINotification::ClearDisplayNotificationQueue();
    mShow();
    if (ScrollView* view = ListParent().Parent()->Get<ScrollView>()) view->ScrollToTop();
}

// The early return keeps a second call from starting the fade again on a panel that is already in
// sight.
void UIActionChoice::mShow() {
    if (IsPanelShown()) return;
    ShowPanel(true);
    CanvasGroupStart(Panel[ActionChoice::Fade]);
}

// The list stays until the page has faded, unless it has opened again by then.
void UIActionChoice::mClose() {
    // Only the fade starts here. The entries and their Refs live on until the delayed step, so a
    // start within that time must clear the list itself, as ListActions does.
    CanvasGroupExit(Panel[ActionChoice::Fade]);
    RunLater(0.3f, [this] {
        if (IsPanelShown()) return;
        ClearList();
        TheEngine().Resources.FreeUnused();
    });
}

// Leaves out the fade and the wait of mClose: the panel is hidden and its entries are gone when
// this returns.
void UIActionChoice::ForceQuit() {
    ShowPanel(false);
    ClearList();
    TheEngine().Resources.FreeUnused();
}

void UIActionChoice::ExitActionChoicePanel() {
    UISoundPlayer::Play(UISound::PanelFullExit);
    LayerControl->ClosePage(this);
}

// ---- the list ----

void UIActionChoice::ClearList() {
    // The dividers are handed over as the objects to keep, because they belong to the panel and
    // serve the next list too. The two vectors are emptied along with the entries they refer to,
    // and an empty order then hides all three dividers.
    SceneObject* const splitters[] = {&RefreshSpliter(), &UnlockedSplitter(), &LockedSplitter()};
    UIFunction::ClearList(ListParent(), splitters);
    refreshableTabs_.clear();
    lockedTabs_.clear();
    Arrange({});
}

// The new entry is only built under the list. The caller has to add it to the order for Arrange
// and, where it matters, to one of the tab vectors.
UIElement& UIActionChoice::AddEntry(const char* layout) { return *TheEngine().Layouts.Load(layout)->Build(ListParent()).Get<UIElement>(); }

// Works on its own copy of the order, which it may shorten. Entries A and B with the refresh
// divider between them get the indices 0, 1 and 2, and the two dividers not named are hidden.
void UIActionChoice::Arrange(std::vector<SceneObject*> order) {
    // Callers may add this heading before they know whether anything follows. With A and the
    // heading as the whole order, only A is left and the heading is hidden below.
    if (!order.empty() && order.back() == &UnlockedSplitter()) order.pop_back();  // a heading of nothing
    for (SceneObject* splitter : {&RefreshSpliter(), &UnlockedSplitter(), &LockedSplitter()})
        splitter->SetShown(std::ranges::find(order, splitter) != order.end());
    for (size_t i = 0; i < order.size(); ++i) order[i]->SetSiblingIndex(static_cast<int>(i));
}

// The action runs exactly once for a call that completes: at once if there is nothing to move,
// otherwise when the sequence ends. Both groups share one sequence, with the refreshable entries
// added before the locked ones.
void UIActionChoice::SlideAnimTabs(Done action) {
    if (refreshableTabs_.empty() && lockedTabs_.empty()) return Run(std::move(action));
    Sequence& sequence = StartSequence();
    for (const auto* tabs : {&refreshableTabs_, &lockedTabs_})
        for (const Ref<UIElement>& tab : *tabs) UIFunction::SetCanvasGroupInSlideAnim(sequence, (*tab)[ActionEntry::Fade], 500, 0.5f, 0.1f);
    sequence.OnComplete(std::move(action));
}

// Reads the state that SetSelectableTab left on the buttons, so it must follow a listing. Locked
// entries are not looked at, and an empty Ref is passed over.
std::vector<UIElement*> UIActionChoice::GetActiveChoice() const {
    std::vector<UIElement*> active;
    for (const Ref<UIElement>& tab : refreshableTabs_)
        if (tab && (*tab)[ActionEntry::Button].Interactable()) active.push_back(tab);
    return active;
}

// ---- work and general actions ----

void UIActionChoice::StartWorkActionPanel() { StartActionPanel(ActionType::WorkHard); }
void UIActionChoice::StartSlackOffActionPanel() { StartActionPanel(ActionType::Slackoff); }
void UIActionChoice::StartSocializeActionPanel() { StartActionPanel(ActionType::Socialize); }
void UIActionChoice::StartOfficeMeditationPanel() { StartActionPanel(ActionType::Mediation); }
void UIActionChoice::StartOfficeTakeLeavePanel() { StartActionPanel(ActionType::TakeLeave); }
void UIActionChoice::StartLeisureActionPanel() { StartActionPanel(ActionType::Leisure); }

// The type is stored first because ListActions chooses the table and the layout by it. The refresh
// divider's price is set last, from the character's count for today.
void UIActionChoice::StartActionPanel(ActionType type) {
    actionType_ = type;
    const ActionKind& kind = *std::ranges::find(kKinds, type, &ActionKind::Type);
    ListActions(Character().ActionSelection[type]);
    Panel[ActionChoice::MonthlyPart].SetShown(false);
    Panel[ActionChoice::WorkPart].SetShown(type == ActionType::WorkHard);
    StartPanel(kind.Title, kind.Help, [this] { AdGoldActionRefresh(); });
    SetRefreshSplitter();
}

void UIActionChoice::ListActions(const std::vector<int>& selection) {
    // The argument may be the very entry of ActionSelection that is written next, or belong to the
    // caller, so the listing works from a copy of its own.
    const std::vector<int> ids = selection;
    Character().ActionSelection[actionType_] = ids;
    ClearList();
    if (actionType_ == ActionType::WorkHard)
        ListWorkHardActionChoice(ids);
    else
        ListGeneralActionChoice(ids);
}

// Lists only the drawn actions, so SetSelectableTab finds all of them selectable and no heading
// for others appears. An id without a row in the table is left out.
void UIActionChoice::ListWorkHardActionChoice(const std::vector<int>& selection) {
    const GameData& tables = Tables();
    const CharData& character = Character();
    for (const int id : selection) {
        const WorkHardAction* work = tables.GetWorkHardAction(id);
        if (!work) continue;
        // The talent's part is worked out first because the great success bonus is computed from
        // it. Their sum with the base rate may leave the range of 0 to 100, which RateText bounds
        // for display.
        const float talentMod = GameSystem::GetWorkHardTalentSuccessMod(work->ActionType, character);
        UIElement& tab = AddEntry("UIPrefabs/ActionEntry");
        refreshableTabs_.emplace_back(tab);
        SetupWorkHardActionTab(tab, *work,
                               work->GreatSuccessRate + GameSystem::GetWorkHardGreatSuccessRateMod(tables, character, talentMod));
    }
    SetSelectableTab(selection);
}

void UIActionChoice::SetupWorkHardActionTab(UIElement& tab, const WorkHardAction& data, int rate) {
    // OnActionSelect gets only the entry, so this id is its way back to the data.
    tab.EntryID = data.ActionID;
    tab.On(ActionEntry::Open, [this, &tab] { OnActionSelect(tab); });
    tab[ActionEntry::Name].SetText(data.ActionName);
    tab[ActionEntry::Tag].SetText(GameText::GetWorkActionType(data.ActionType));
    tab[ActionEntry::Effect].SetText(RewardText(data.Rewards));
    tab[ActionEntry::Description].SetText(data.Description);
    tab[ActionEntry::Chance].SetText(RateText(rate));
    tab[ActionEntry::Requirement].Object().SetShown(false);
    tab[ActionEntry::Icon].SetSprite(SpriteMaster::GetWorkActionIconSprite(data.SpriteID));
    tab[ActionEntry::Lock].Object().SetShown(false);
    tab[ActionEntry::New].SetShown(false);
}

// Walks the whole table, unlike the work list. If the rows are 1 to 4, the valid ids 1 and 3 and
// the selection 3 and 4, then 1, 3 and 4 become refreshable and 2 is locked. SetSelectableTab then
// leaves 3 and 4 open to choice and puts 1 under the other heading.
void UIActionChoice::ListGeneralActionChoice(const std::vector<int>& selection) {
    GameManagerRecords& game = *GameManagerRecords::Instance;
    const std::vector<int> valid = GameSystem::GetActionOption(Tables(), Character(), actionType_);
    for (const auto& [id, action] : TableOf(actionType_)) {
        // What the morning has drawn stays, though a status of the same morning may ask for more.
        const bool canBeTaken = Contains(valid, id) || Contains(selection, id);
        UIElement& tab = AddEntry("UIPrefabs/ActionEntry");
        (canBeTaken ? refreshableTabs_ : lockedTabs_).emplace_back(tab);
        SetupGeneralActionTab(tab, *action, canBeTaken);
        // The mark goes once OnActionSelect has recorded the action as inspected. Locked entries
        // never carry it.
        tab[ActionEntry::New].SetShown(canBeTaken && !game.HasGeneralActionBeenInspected(id));
    }
    SetSelectableTab(selection);
}

void UIActionChoice::SetupGeneralActionTab(UIElement& tab, const GeneralActionData& data, bool canBeTaken) {
    tab.EntryID = data.ActionID;
    // A locked entry gets no handler and shows its requirement in place of effect, description and
    // chance.
    if (canBeTaken) tab.On(ActionEntry::Open, [this, &tab] { OnActionSelect(tab); });
    tab[ActionEntry::Name].SetText(data.ActionName);
    tab[ActionEntry::Effect].SetText(canBeTaken ? RewardText(data.Reward) : "");
    tab[ActionEntry::Effect].Object().SetShown(canBeTaken);
    tab[ActionEntry::Description].SetText(data.Description);
    tab[ActionEntry::Description].Object().SetShown(canBeTaken);
    tab[ActionEntry::Chance].SetText(
        RateText(GameSystem::GetGeneralActionSuccessRate(data.ActionType, data.GreatSuccessRate, Tables(), Character())));
    // A leave is given or not.
    if (data.ActionType == ActionType::TakeLeave) tab[ActionEntry::ChanceTitle].SetText(Localization::Get("ActionChoice_Granted"));
    tab[ActionEntry::Requirement].SetText(data.RequriementText);
    tab[ActionEntry::Requirement].Object().SetShown(!canBeTaken);
    tab[ActionEntry::Icon].SetSprite(SpriteMaster::GetGeneralActionIconSprite(data.ActionType, data.SpriteID));
    tab[ActionEntry::Lock].Object().SetShown(!canBeTaken);
    // Final for a locked entry. For the others SetSelectableTab sets look and button again, since
    // being possible is not the same as being drawn today.
    ShowAsOpen(tab, canBeTaken);
    tab[ActionEntry::TagPlate].SetShown(false);
    tab[ActionEntry::ChancePlate].SetShown(canBeTaken);
    tab[ActionEntry::Button].SetInteractable(canBeTaken);
    // Under its cover one that another day may bring keeps its colours.
    tab[ActionEntry::Button].SetDisabledTint({1, 1, 1, 1});
}

// Expects both tab vectors to be filled. From top to bottom come today's entries, the refresh
// divider if a refresh is available, the others under their heading, and the locked ones under
// theirs.
void UIActionChoice::SetSelectableTab(const std::vector<int>& selectables) {
    std::vector<SceneObject*> today, others;
    for (const Ref<UIElement>& tab : refreshableTabs_) {
        const bool isToday = Contains(selectables, tab->EntryID);
        ShowAsOpen(*tab, isToday);
        (*tab)[ActionEntry::Button].SetInteractable(isToday);
        (isToday ? today : others).push_back(&tab->Object());
    }
    // Both groups run against the order in which they were listed: entries 3 and 4 appear as 4,
    // then 3. Locked entries keep their order.
    std::ranges::reverse(today);
    std::ranges::reverse(others);
    // Asked anew here because the selection alone doesn't tell whether a refresh has anything else
    // to offer.
    const std::vector<int> valid = GameSystem::GetActionOption(Tables(), Character(), actionType_);
    const int slots = GameSystem::GetSelectableActionCount(actionType_, Character());

    std::vector<SceneObject*> order = std::move(today);
    if (GameSystem::IsRefreshAvaliable(valid, slots, 1)) order.push_back(&RefreshSpliter());
    if (!others.empty()) {
        Panel[ActionChoice::OthersTitle].SetText(Localization::Get("Splitter_PossibleEncounter"));
        order.push_back(&UnlockedSplitter());
        order.insert(order.end(), others.begin(), others.end());
    }
    // Arrange drops only a trailing heading of the others, so this one is added only when locked
    // entries follow.
    if (!lockedTabs_.empty()) order.push_back(&LockedSplitter());
    for (const Ref<UIElement>& tab : lockedTabs_) order.push_back(&tab->Object());
    Arrange(order);
}

// Without stamina the page stays open and nothing is sent. Otherwise the page closes before the
// choice is confirmed, and the id is read beforehand so that nothing later depends on the entry.
void UIActionChoice::OnActionSelect(UIElement& entry) {
    if (!GameManagerStamina::HasStamina(1)) return;
    const GameData& tables = Tables();
    const int id = entry.EntryID;
    UISoundPlayer::Play(UISound::ActionChoice);
    ExitActionChoicePanel();
    if (actionType_ == ActionType::WorkHard)
        return GameManagerChoices::Instance->ConfirmWorkHardActionChoice(*tables.GetWorkHardAction(id));
    // Work actions have returned by now. They need no such record, as their New mark is always
    // hidden.
    GameManagerRecords::Instance->MarkInspectedGeneralAction(id);
    GameManagerChoices::Instance->ConfirmGeneralActionChoice(actionType_, *tables.GetGeneralActionByTypeID(actionType_, id));
}

// ---- others for today ----

void UIActionChoice::AdGoldActionRefresh() {
    // The day's count decides the way. At 0 the advert panel opens and reports whether gold is
    // paid instead, from 1 up to below the maximum the count is what the stamina check is given,
    // and at the maximum the refresh is refused.
    const int count = Character().ActionChoiceRefreshCount;
    if (count <= 0) {
        UISoundPlayer::Play(UISound::GeneralButton);
        return AdWatchOption::StartAdWatchPanel(AdRewardType::RefreshActionChoice, -1,
                                                WhileHere([this](bool payGold) { RefreshActions(payGold); }));
    }
    if (count >= GameValues::MaxActionChoiceRefreshCount)
        return UINotification::Refuse(Localization::Get("ActionChoice_RefreshMaxCountReach"));
    if (GameManagerStamina::HasStaminaForRefreshAction(count)) RefreshActions(false);
}

// The new selection arrives through the callback, which stores and lists it. Stamina and limits
// are checked by AdGoldActionRefresh, not here.
void UIActionChoice::RefreshActions(bool payGold) {
    UISoundPlayer::Play(UISound::ActionRefresh);
    GameManagerChoices::Instance->RefreshGeneralActionSelection(
        actionType_, WhileHere([this](const std::vector<int>& selection) { ListActions(selection); }), payGold);
    SetRefreshSplitter();
}

// Must agree with AdGoldActionRefresh. A count of 0 shows the advert sign, and a count of 2 below
// the maximum shows the price 2. At the maximum the price part stays but its text is empty.
void UIActionChoice::SetRefreshSplitter() {
    const int count = Character().ActionChoiceRefreshCount;
    Panel[ActionChoice::Price].SetText(count > 0 && count < GameValues::MaxActionChoiceRefreshCount ? ToText(count) : "");
    Panel[ActionChoice::Advert].SetShown(count <= 0);
    Panel[ActionChoice::PricePart].SetShown(count > 0);
}

// The same path serves both, because ListActions tells work from general actions by actionType_.
void UIActionChoice::RefreshWorkHardTabs(const std::vector<int>& newSelection, Done onRefreshComplete) {
    RefreshGeneralActionTabs(newSelection, std::move(onRefreshComplete));
}

void UIActionChoice::RefreshGeneralActionTabs(const std::vector<int>& selectables, Done onRefreshComplete) {
    // A hidden panel gets no new entries, but the action still runs, so whatever waits for it goes
    // on.
    if (!IsPanelShown()) return Run(std::move(onRefreshComplete));
    ListActions(selectables);
    SlideAnimTabs(std::move(onRefreshComplete));
}

}  // namespace sorvane
