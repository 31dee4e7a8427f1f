/*
 * Starts events, records the options chosen in them, refreshes them, and handles the bills and the
 * end of a character's life. Starting, unveiling, refreshing and paying each queue a mid-turn
 * action and send the session, whose callback starts the playback. Choosing an option is a turn
 * action instead, and a fight first sets up the battle on the character and then takes that same
 * path. The requests that end or rescue a life go straight to the network.
 */
#include "foundation/Log.h"
#include "game/Requests.h"
#include "model/CharValues.h"
#include "model/GameData.h"
#include "model/GameDays.h"
#include "model/GameEventData.h"
#include "server/client/CharacterReplies.h"
#include "server/client/ClientData.h"
#include "simulation/Economy.h"
#include "simulation/Events.h"
#include "simulation/Requirements.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/Popup.h"
#include "ui/TouchParticle.h"
#include "ui/UINotification.h"

namespace sorvane {

namespace {

// For a region without any entry in the character's data, as opposed to one whose entry says there
// is no event.
void TellMissingData() { Popup::PopupMessage("", Localization::Get("資料不完整。請重新登入或留意公告。")); }

// What choosing an option of an event is recorded as.
ActionType ActionTypeOf(GameEventType type) {
    // Matters only for DayEvent and Fixed, which are recorded as office or home depending on the
    // day.
    const bool isWorkingDay = GameSystem::IsWorkingDay(Character(), Tables());
    switch (type) {
        case GameEventType::Office: return ActionType::OfficeEvent;
        // Options of the main campaign are recorded as exploration ones, although
        // StartMainCampaignEvent begins the event under a type of its own.
        case GameEventType::Exploration:
        case GameEventType::MainCampaign: return ActionType::ExplorationEvent;
        case GameEventType::GuildChallenge: return ActionType::GuildChallengeEvent;
        case GameEventType::Romance: return ActionType::RomanceEvent;
        case GameEventType::DayEvent: return isWorkingDay ? ActionType::DayEventOffice : ActionType::DayEventHome;
        case GameEventType::Fixed: return isWorkingDay ? ActionType::FixedEventOffice : ActionType::FixedEventHome;
        // The zero value of ActionType, for event types without a case above.
        default: return {};
    }
}

// Keeps exploration and the main campaign apart, unlike ActionTypeOf. None marks a type without a
// battle, and OnEventCombatStart stops on it.
BattleType BattleTypeOf(GameEventType type) {
    switch (type) {
        case GameEventType::Office: return BattleType::OfficeEvent;
        case GameEventType::Exploration: return BattleType::ExplorationEncounter;
        case GameEventType::GuildChallenge: return BattleType::GuildChallenge;
        case GameEventType::MainCampaign: return BattleType::MainCampaign;
        case GameEventType::Romance: return BattleType::RomanceEvent;
        case GameEventType::DayEvent: return BattleType::DayEvent;
        case GameEventType::Fixed: return BattleType::FixedEvent;
        default: return BattleType::None;
    }
}

}  // namespace

// ---- events begin ----

void GameManagerEvents::UpdateInitEventAction(ActionType actionType, int eventID, int extraValue) {
    Game().AddMidTurnAction(MidTurnActionType::InitEvent, eventID, extraValue, actionType);
    Game().SendCurrentSession([] { Game().ClientActionExecuteSwitch(); });
}

// The second parameter is ignored; -1 goes out as the extra value, where the region and romance
// events send their target.
void GameManagerEvents::StartMainCampaignEvent(int eventID, int) { UpdateInitEventAction(ActionType::MainCampaignEvent, eventID, -1); }

bool GameManagerEvents::StartRegionGuildChallengeEvent(int regionID) {
    // Null when the region has no entry at all, which is told apart from an entry of 0 or less.
    const int* event = Find(Character().RegionGuildEvents, regionID);
    if (!event) return TellMissingData(), false;
    // An ID of 0 or less means no event, and an ID that the tables don't know is answered the same
    // way. Only past this point is the event started and true returned.
    if (*event <= 0 || !Tables().GetEventData(*event)) {
        Popup::PopupMessage("", Localization::Get("NoGuildChallengeEvent"));
        return false;
    }
    UpdateInitEventAction(ActionType::GuildChallengeEvent, *event, regionID);
    return true;
}

void GameManagerEvents::StartRegionExplorationEvent(int regionID) {
    const int* event = Find(Character().RegionExplorationEvents, regionID);
    if (!event) return TellMissingData();
    // Only the number is tested here; unlike the guild challenge, the ID is not looked up in the
    // tables.
    if (*event <= 0) return UINotification::AddNoficationRequest(Localization::Get("NoExplorationEvent"));
    UpdateInitEventAction(ActionType::ExplorationEvent, *event, regionID);
}

void GameManagerEvents::UnveilExplorationEvent(int regionID) {
    Game().AddMidTurnAction(MidTurnActionType::UnveilSingleExplorationEvent, regionID);
    Game().SendCurrentSession([] { Game().ClientActionExecuteSwitch(); });
}

void GameManagerEvents::StartRomanceEvent(int romanceTarget, int romanceEventID) {
    UpdateInitEventAction(ActionType::RomanceEvent, romanceEventID, romanceTarget);
}

// ---- and go on ----

void GameManagerEvents::OnEventChoiceSelect(const GameEventData& gameEventData, int optionID, int extraValue, Done nonCombatResolution) {
    // Comes before the choice is recorded, so that older notices don't run into what the choice
    // brings.
    UINotification::ClearDisplayNotificationQueue(false);
    // The callback copies just the event's name, because gameEventData is a reference that may be
    // gone by the time it runs. The action type is worked out now, not in the callback.
    Game().UpdateGameTurnAction(
        [=, name = gameEventData.EventName] {
            // Logged before the next message plays and before nonCombatResolution goes on.
            SinglePlayerData::Instance->AddNotifcationToPlayerLog(
                {.Message = GameText::InsertValues(Localization::Get("觸發事件「$1$」"), {name}), .Subject = CharValues::EventRecord});
            UINotification::PlayNextMessage("Event Choice");  // nothing blocks the screen any more
            Run(nonCombatResolution);
        },
        ActionTypeOf(gameEventData.Type), gameEventData.EventID, optionID, extraValue);
}

void GameManagerEvents::OnEventCombatStart(const GameEventData& gameEventData, int selection) {
    CharData& character = Character();
    // These three fields describe the battle and are filled in before ResetBattleSession is given
    // the character.
    character.OngoingBattle = BattleTypeOf(gameEventData.Type);
    character.OngoingBattleID = gameEventData.EventID;
    character.EventCombatSelection = selection;
    // A type without a battle stops here: the battle session is not reset and no option is
    // recorded.
    if (character.OngoingBattle == BattleType::None)
        return LogError("Invalid Game Event Type for Event Battle " + Name(gameEventData.Type) +
                        " [Event ID: " + ToText(gameEventData.EventID) + "]");
    Game().ResetBattleSession(character);  // as before a tournament
    // The option itself is recorded like any other, with the playback as its resolution and -1 as
    // the extra value.
    OnEventChoiceSelect(gameEventData, selection, -1, [] { Game().ClientActionExecuteSwitch(); });
}

void GameManagerEvents::RefreshEvent(const GameEventData& eventData, int extraValue, bool payGold) {
    MidTurnActionType kind{};
    switch (eventData.Type) {
        case GameEventType::Office: kind = MidTurnActionType::RefreshOfficeEvent; break;
        case GameEventType::Exploration: kind = MidTurnActionType::RefreshExplorationEvent; break;
        case GameEventType::Romance: kind = MidTurnActionType::RefreshRomanceEvent; break;
        // Only the three types above can be refreshed. Others leave before anything is queued and
        // before EventRefreshCount goes up, so they use up no refresh.
        default: return LogWarning("not valid event type for refresh");
    }
    // The extra value comes first here, while InitEvent has the event's ID in that place.
    Game().AddMidTurnAction(kind, extraValue, 0, ActionTypeOf(eventData.Type));
    // The day's first one is paid by advert or gold, the others with stamina.
    const bool isFirst = Character().EventRefreshCount++ <= 0;
    // The count was raised as it was read: 0 makes this refresh the first and leaves 1, so the
    // next one is sent with None.
    Game().SendCurrentSession(
        [] {
            TouchParticle::PlayRefreshPS();
            Game().ClientActionExecuteSwitch();
        },
        true, isFirst ? AdGoldSessionSync::EventRefresh : AdGoldSessionSync::None, payGold);
}

bool GameManagerEvents::HasEventsForRefresh(GameEventType type, int valueID) {
    // A single option is not enough; the answer is yes from two on.
    return GameSystem::HasRefreshEventOptions(Tables(), Character(), type, valueID) > 1;
}

bool GameManagerEvents::PassGeneralEventRequirements(const GameData& gameData, const CharData& charData,
                                                     const std::vector<EventRequirement>& requirements) {
    return GameSystem::PassGeneralEventRequirements(gameData, charData, requirements, false);
}

// ---- bills ----

int GameManagerEvents::GetCurrentBillAmount() {
    // Stays 0 when there are no expenses.
    int amount = 0;
    for (const ValuePair& expense : Character().Expenses) amount += expense.Value;
    return amount;
}

// Cash equal to the bill is enough. Without expenses the bill is 0, so any cash that isn't
// negative passes.
bool GameManagerEvents::CanPlayerPaybill() { return Character().Cash() >= GetCurrentBillAmount(); }
int GameManagerEvents::GetNextMonthExpense() { return GameSystem::GetNextMonthExpense(Tables(), Character()); }
int GameManagerEvents::GetNextMonthlyPayments() { return GameSystem::GetMonthlyPaymentTotal(Tables(), Character()); }

// Only records the payment: the cash is neither checked nor lowered in this method.
void GameManagerEvents::PayBill() {
    Game().AddMidTurnAction(MidTurnActionType::PayBill, 0);
    Game().SendCurrentSession([] { Game().ClientActionExecuteSwitch(); });
}

// ---- how a life ends ----

void GameManagerEvents::OnCharRaisingComplete(int charID, Then<const RedeemRewardResult&> onSuccess, Fail onFail) {
    // Only the reward is taken out of the reply for onSuccess.
    Network().CharacterBreedEnd(
        Ask<CharacterBreedEndReplyobj>(
            F::CharacterBreedEnd, "Character End", [=](const CharacterBreedEndReplyobj& reply) { Run(onSuccess, reply.Reward); }, onFail),
        charID);
}

// Unlike a completed life, this one hands nothing from the reply to onSuccess.
void GameManagerEvents::OnCharRaisingGameOver(int charID, Done onSuccess, Fail onFail) {
    Network().CharacterBreedFail(Ask<CharacterBreedFail_Replyobj>(
                                     F::CharacterBreedFail, "Character End", [=](const auto&) { Run(onSuccess); }, onFail),
                                 charID);
}

void GameManagerEvents::PaymentOverdueBailOut(int charID, Done onSuccess, Fail onFail) {
    NetworkManager& network = Network();
    // The request carries the client's logic version and whether it is an old one, next to the
    // character's ID.
    network.CharacterBreedFail_Continue(Ask<CharacterBreedFail_ContinueReplyobj>(
                                            F::CharacterBreedFail_Continue, "清除債務",
                                            [=](const CharacterBreedFail_ContinueReplyobj& reply) {
                                                // Counts the bail-out as a completed action, if a
                                                // session is running; without one there is nothing
                                                // to count.
                                                if (auto& session = SinglePlayerData::Instance->GameSession) ++session->ActionCompleted;
                                                // The debt is cleared locally before the reply's
                                                // data is taken over. onSuccess is not run here but
                                                // passed on to TakeBreedData.
                                                GameSystem::DebtBailOut(Character());
                                                Game().TakeBreedData(reply.breedData, onSuccess);
                                            },
                                            onFail),
                                        charID, NetworkManager::GetClientLogicVersion(), network.IsOldLogicVersion());
}

}  // namespace sorvane
