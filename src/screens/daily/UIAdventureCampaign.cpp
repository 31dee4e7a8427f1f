/*
 * Lists the main campaign events of the character's own story and starts the one that is open.
 * StartCampaignPanel returns the old rows to the pool, gives each event a status and places its
 * row by that status. Completed rows unfold on a tap, open ones lead to EnterEvent, and locked
 * ones do nothing. CurrentExpandedTab is shared by those taps and must be cleared whenever the
 * rows are recycled.
 */
#include "screens/daily/UIAdventureCampaign.h"

#include "assets/UISoundPlayer.h"
#include "foundation/NumberText.h"
#include "game/GameManagerEvents.h"
#include "game/GameManagerStamina.h"
#include "layouts/Daily/Campaign.h"
#include "layouts/UIPrefabs/EventTab.h"
#include "model/CharData.h"
#include "model/CharTemplate.h"
#include "model/GameData.h"
#include "model/GameEventData.h"
#include "model/GameValues.h"
#include "server/client/ClientData.h"
#include "simulation/Events.h"
#include "simulation/Regions.h"
#include "tables/Localization.h"
#include "ui/SlideShow.h"
#include "ui/UIFunction.h"
#include "ui/UIFunctionJobs.h"
#include "ui/UINotification.h"
#include "ui/UIObjectPool.h"
#include "ui/Widgets.h"

namespace sorvane {

using layouts::Daily::Campaign, layouts::UIPrefabs::EventTab;

void UIAdventureCampaign::OnSceneLoad() {
    Layer = UILayer::GameAction;
    Panel->On(Campaign::Back, [this] { ExitCampaignPanel(Panel); });
    Panel->On(Campaign::Help, [] { SlideShow::StartSlideShowByID(HelpPage::Campaign); });
}

// A null button closes the page without the sound.
void UIAdventureCampaign::ExitCampaignPanel(UIElement* button) {
    if (button) UISoundPlayer::Play(UISound::PanelFullExit);
    LayerControl->ClosePage(this);
}

// Hides the panel and recycles its rows at once, without going through LayerControl.
void UIAdventureCampaign::ForceQuit() {
    ShowPanel(false);
    ClearList();
}

// The divider stays.
void UIAdventureCampaign::ClearList() {
    // Rows go back to the pool and may return for another event, so the pointer to the unfolded
    // one can't outlive this list.
    CurrentExpandedTab = nullptr;
    for (SceneObject* row : Panel[Campaign::List].Children())
        if (row != &Panel[Campaign::Divider]) UIObjectPool::Recycle(*row->Get<UIElement>());
}

// Builds the page from the character's present state at each call. A campaign that hasn't begun
// brings a notice, but the page still opens.
void UIAdventureCampaign::StartCampaignPanel() {
    UISoundPlayer::Play(UISound::PanelFullStart);
    ClearList();
    const GameData& data = Tables();
    const CharData& character = Character();
    SceneObject& list = Panel[Campaign::List];
    if (!character.UnlockKeys.contains(GameValues::FirstExplorationEventID))
        UINotification::AddNoficationRequest(Localization::Get("Campaign_NotBegun"));

    ShowPanel(true);  // an open chapter unfolds only in sight
    int count = 0, completed = 0;
    const CharTemplate* own = data.GetCharTemplate(character.CharTemplateID);
    for (const GameEventData* event : data.GetMainCampaignEvents(-1)) {
        // Without a template for the character no event matches, so the count stays 0 and the
        // empty sign is shown.
        if (!own || event->PoolID != own->CharID) continue;
        ++count;
        UIElement& tab = UIObjectPool::GetUIObject(UIPrefabType::EventTab, list);
        // Find gives null for an event with no record, which is passed on as 0 times.
        const int* times = Find(character.EventRecord, event->EventID);
        const CampaignEventStatus status = GetCampaignEventStatus(data, *event, character);
        const bool isOngoing = status == CampaignEventStatus::Ongoing;
        // Only an open event gets an action for its button. The others are given an empty one.
        UIFunction::SetCampaignEventTab(tab, *event, status, {}, times ? *times : 0,
                                        isOngoing ? [this, event](UIElement&) { EnterEvent(*event); } : UIElement::Action());
        // Completed ones stand before the divider, and the latest that is open right after it.
        if (isOngoing) {
            // With two completed rows at 0 and 1 the divider is at 2, so this row goes to 3. A
            // later open event takes the same place and pushes the earlier one down.
            tab.Object().SetSiblingIndex(completed + 1);
            tab[EventTab::Moves].Play("TabExpand90_220_WithButton");
        } else if (status == CampaignEventStatus::Completed) {
            // The third completed row takes index 2 and moves the divider to 3, which keeps
            // completed equal to the divider's index. The rows thus keep the order in which the
            // events come.
            tab.Object().SetSiblingIndex(completed++);
            tab.On(EventTab::Open, [this](UIElement& row) { OnCampaignEntrySelected(row); });
        } else {
            tab[EventTab::Moves].Play("TabLocked");
        }
    }
    Panel[Campaign::Empty].SetShown(count == 0);
    Panel[Campaign::Count].SetText(ToText(completed) + "/" + ToText(count));
    // Three of twelve fill 0.25. With no events the bar is empty and nothing is divided by zero.
    Panel[Campaign::Bar].SetFill(count > 0 ? static_cast<float>(completed) / static_cast<float>(count) : 0);
    LayerControl->OpenPopUpPage(*this);
}

// Requirements are tested before the record, so an event that was played but whose requirements
// still pass counts as Ongoing. It is Completed only when they fail and a record exists, and
// Locked when there is none.
CampaignEventStatus UIAdventureCampaign::GetCampaignEventStatus(const GameData& gameData, const GameEventData& event,
                                                                const CharData& charData) {
    if (GameManagerEvents::Instance->PassGeneralEventRequirements(gameData, charData, event.Requirements))
        return CampaignEventStatus::Ongoing;
    return charData.EventRecord.contains(event.EventID) ? CampaignEventStatus::Completed : CampaignEventStatus::Locked;
}

// Too little stamina leaves the page open. Otherwise the cost is derived from the event's place in
// the campaign, and the page closes before the event starts.
void UIAdventureCampaign::EnterEvent(const GameEventData& event) {
    if (!GameManagerStamina::HasStamina(1)) return;
    const int cost = GameSystem::GetCampaignEventExpCost(event.CampaignOrder);
    LayerControl->ClosePage(this);
    GameManagerEvents::Instance->StartMainCampaignEvent(event.EventID, cost);
}

// CurrentExpandedTab is passed along so that a tap can be judged against the row already unfolded.
// Only completed rows come here, as the open one unfolds when the list is built.
void UIAdventureCampaign::OnCampaignEntrySelected(UIElement& tab) {
    UIFunction::OnExpandibleTabHit(tab, CurrentExpandedTab, "TabExpand90_220", "TabMinimize220_90");
}

}  // namespace sorvane
