/*
 * Lists the guild's events from the server data and starts a battle for the chosen one.
 * RefreshEventList joins each event with the player's own record, if there is one, to find the
 * stage reached. Joining leads from the row to the team selection, and from there to
 * OnConfirmGuildBattle, with the event ID and stage passed along. A finished event is refused at
 * the first step.
 */
#include "screens/guild/UIGuildMode_Event.h"

#include <algorithm>
#include <array>

#include "engine/Engine.h"
#include "engine/Layouts.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "game/GameManagerFlow.h"
#include "layouts/Guild/Event.h"
#include "layouts/Guild/EventTab.h"
#include "screens/characters/CharacterTeamSelect.h"
#include "server/client/ClientData.h"
#include "server/records/ServerData.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/Popup.h"
#include "ui/UIFunction.h"
#include "ui/UINotification.h"
#include "ui/Widgets.h"

namespace sorvane {

using layouts::Guild::Event, layouts::Guild::EventTab;

namespace {

// Skips empty rewards, and puts the separator in front only when something has already been
// written, so none stands at the start: two real rewards around an empty one read "A · B".
std::string TextOf(const std::vector<NetworkItem>& rewards) {
    std::string text;
    for (const NetworkItem& reward : rewards)
        if (!reward.IsNothing()) text += (text.empty() ? "" : " · ") + GameText::GetNetworkItemNameAmount(reward);
    return text;
}

}  // namespace

void UIGuildMode_Event::OnSceneLoad() {
    Layer = UILayer::StartMenuSubPages;
    Panel->On(Event::Back, [this] { LayerControl->ClosePage(this); });
}

void UIGuildMode_Event::TestStartGuildEventPanel() {
    // The list is filled before the page opens, as this class does not rebuild it on opening.
    RefreshEventList();
    LayerControl->OpenFullPage(*this);
}

// Boss hunts stand below the first caption, all other events below the second.
void UIGuildMode_Event::RefreshEventList() {
    // The row it points to is about to be cleared.
    CurrentExpanded = nullptr;
    SceneObject& list = Panel[Event::List];
    SceneObject &boss = Panel[Event::BossDivider], &team = Panel[Event::TeamDivider];
    UIFunction::ClearList(list, std::array{&boss, &team});
    const std::vector<dbSectEvent>& events = Server().SectEvent;
    LogInfo(ToText(static_cast<int>(events.size())) + " Guild Events total");

    const Ref<Template> layout = TheEngine().Layouts.Load("Guild/EventTab");
    for (SceneObject* splitter : {&boss, &team}) {
        // Moves the caption to the end, so the rows built next follow it. After clearing, the boss
        // caption goes last and gets its rows; then the team caption moves behind them and gets
        // its own.
        splitter->SetSiblingIndex(static_cast<int>(list.Children().size()) - 1);
        bool hasEvent = false;
        for (const dbSectEvent& event : events) {
            // Each pass keeps one kind: both sides are true for a boss event in the boss pass, and
            // both are false for other events in the team pass.
            if ((event.STE_Type == "Boss") != (splitter == &boss)) continue;
            hasEvent = true;
            const auto played = std::ranges::find(Server().SectEventPlayer, event.STE_ID, &dbSectPlayerEvent::STE_ID);
            SetupGuildEventTab(*layout->Build(list).Get<UIElement>(), event, played == Server().SectEventPlayer.end() ? nullptr : &*played);
        }
        // A caption without events below it is hidden.
        splitter->SetShown(hasEvent);
    }
}

void UIGuildMode_Event::SetupGuildEventTab(UIElement& tab, const dbSectEvent& eventData, const dbSectPlayerEvent* playerData) {
    const std::vector<StageDetail>& stages = eventData.STE_StageDetailObj;
    // Turns the player's progress into a valid index. No record gives stage 0; with 5 stages, a
    // finished index of 5 becomes 4 and reads 5/5. The inner max keeps the upper bound at 0 when
    // there are no stages.
    const int stage = std::clamp(playerData ? playerData->STE_StageIndex : 0, 0, std::max(0, static_cast<int>(stages.size()) - 1));
    tab.EntryID = eventData.STE_ID;
    tab[EventTab::Title].SetText(Localization::Get(eventData.STE_Title));
    tab[EventTab::Description].SetText(Localization::Get(eventData.STE_Descrpition));
    tab[EventTab::Rewards].SetText(TextOf(eventData.STE_CompleteReward));
    tab[EventTab::Points].SetText(stages.empty() ? "" : ToText(stages[stage].Point));
    tab[EventTab::Progress].SetText(stages.empty() ? "" : ToText(stage + 1) + "/" + ToText(static_cast<int>(stages.size())));
    tab.On(EventTab::Open,
           [this](UIElement& hit) { UIFunction::OnExpandibleTabHit(hit, CurrentExpanded, "TabExpand220_500", "TabMinimize500_220"); });
    // Uses the index as recorded, since the clamped one could not tell the last stage from a
    // finished event.
    const bool isWon = playerData && playerData->STE_StageIndex >= static_cast<int>(stages.size());
    // Stage and result are copied when the row is built, so new progress reaches the button only
    // through RefreshEventList.
    tab.On(EventTab::Join, [this, stage, isWon](UIElement& hit) {
        if (isWon) return UINotification::Refuse(Localization::Get("Guild_Event_Won"));
        OnGuildEventStartBattle(hit.EntryID, stage);
    });
}

void UIGuildMode_Event::OnGuildEventStartBattle(int steID, int stageIndex) {
    const auto event = std::ranges::find(Server().SectEvent, steID, &dbSectEvent::STE_ID);
    CharacterTeamSelect::Instance->StartGuildCharSelection(
        1, {}, WhileHere([=, this](const std::vector<int>& pcrIDs) { OnConfirmGuildBattle(steID, stageIndex, pcrIDs); }),
        Localization::Get(event->STE_Title));
}

// Who may fight, the server says: an event has its own rules on that.
void UIGuildMode_Event::OnConfirmGuildBattle(int steID, int stageIndex, const std::vector<int>& pcrIDs) {
    // An empty selection means nobody was chosen, so no battle is requested.
    if (pcrIDs.empty()) return;
    GameManagerFlow::Instance->StartGuildModeBattle(steID, stageIndex, pcrIDs, {},
                                                    [] { Popup::PopupMessage("", Localization::Get("Fail to start Guild Battle")); });
}

}  // namespace sorvane
