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

void TellMissingData() { Popup::PopupMessage("", Localization::Get("資料不完整。請重新登入或留意公告。")); }

// What choosing an option of an event is recorded as.
ActionType ActionTypeOf(GameEventType type) {
    const bool isWorkingDay = GameSystem::IsWorkingDay(Character(), Tables());
    switch (type) {
        case GameEventType::Office: return ActionType::OfficeEvent;
        case GameEventType::Exploration:
        case GameEventType::MainCampaign: return ActionType::ExplorationEvent;
        case GameEventType::GuildChallenge: return ActionType::GuildChallengeEvent;
        case GameEventType::Romance: return ActionType::RomanceEvent;
        case GameEventType::DayEvent: return isWorkingDay ? ActionType::DayEventOffice : ActionType::DayEventHome;
        case GameEventType::Fixed: return isWorkingDay ? ActionType::FixedEventOffice : ActionType::FixedEventHome;
        default: return {};
    }
}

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

void GameManagerEvents::UpdateInitEventAction(ActionType actionType, int EventID, int ExtraValue) {
    Game().AddMidTurnAction(MidTurnActionType::InitEvent, EventID, ExtraValue, actionType);
    Game().SendCurrentSession([] { Game().ClientActionExecuteSwitch(); });
}

void GameManagerEvents::StartMainCampaignEvent(int EventID, int) { UpdateInitEventAction(ActionType::MainCampaignEvent, EventID, -1); }

bool GameManagerEvents::StartRegionGuildChallengeEvent(int regionID) {
    const int* event = Find(Character().RegionGuildEvents, regionID);
    if (!event) return TellMissingData(), false;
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
    if (*event <= 0) return UINotification::AddNoficationRequest(Localization::Get("NoExplorationEvent"));
    UpdateInitEventAction(ActionType::ExplorationEvent, *event, regionID);
}

void GameManagerEvents::UnveilExplorationEvent(int regionID) {
    Game().AddMidTurnAction(MidTurnActionType::UnveilSingleExplorationEvent, regionID);
    Game().SendCurrentSession([] { Game().ClientActionExecuteSwitch(); });
}

void GameManagerEvents::StartRomanceEvent(int RomanceTarget, int RomanceEventID) {
    UpdateInitEventAction(ActionType::RomanceEvent, RomanceEventID, RomanceTarget);
}

// ---- and go on ----

void GameManagerEvents::OnEventChoiceSelect(const GameEventData& gameEventData, int optionID, int ExtraValue, Done NonCombatResolution) {
    UINotification::ClearDisplayNotificationQueue(false);
    Game().UpdateGameTurnAction(
        [=, name = gameEventData.EventName] {
            SinglePlayerData::Instance->AddNotifcationToPlayerLog(
                {.Message = GameText::InsertValues(Localization::Get("觸發事件「$1$」"), {name}), .Subject = CharValues::EventRecord});
            UINotification::PlayNextMessage("Event Choice");  // nothing blocks the screen any more
            Run(NonCombatResolution);
        },
        ActionTypeOf(gameEventData.Type), gameEventData.EventID, optionID, ExtraValue);
}

void GameManagerEvents::OnEventCombatStart(const GameEventData& gameEventData, int Selection) {
    CharData& character = Character();
    character.OngoingBattle = BattleTypeOf(gameEventData.Type);
    character.OngoingBattleID = gameEventData.EventID;
    character.EventCombatSelection = Selection;
    if (character.OngoingBattle == BattleType::None)
        return LogError("Invalid Game Event Type for Event Battle " + Name(gameEventData.Type) +
                        " [Event ID: " + ToText(gameEventData.EventID) + "]");
    Game().ResetBattleSession(character);  // as before a tournament
    OnEventChoiceSelect(gameEventData, Selection, -1, [] { Game().ClientActionExecuteSwitch(); });
}

void GameManagerEvents::RefreshEvent(const GameEventData& eventData, int ExtraValue, bool PayGold) {
    MidTurnActionType kind{};
    switch (eventData.Type) {
        case GameEventType::Office: kind = MidTurnActionType::RefreshOfficeEvent; break;
        case GameEventType::Exploration: kind = MidTurnActionType::RefreshExplorationEvent; break;
        case GameEventType::Romance: kind = MidTurnActionType::RefreshRomanceEvent; break;
        default: return LogWarning("not valid event type for refresh");
    }
    Game().AddMidTurnAction(kind, ExtraValue, 0, ActionTypeOf(eventData.Type));
    // The day's first one is paid by advert or gold, the others with stamina.
    const bool isFirst = Character().EventRefreshCount++ <= 0;
    Game().SendCurrentSession(
        [] {
            TouchParticle::PlayRefreshPS();
            Game().ClientActionExecuteSwitch();
        },
        true, isFirst ? AdGoldSessionSync::EventRefresh : AdGoldSessionSync::None, PayGold);
}

bool GameManagerEvents::HasEventsForRefresh(GameEventType type, int ValueID) {
    return GameSystem::HasRefreshEventOptions(Tables(), Character(), type, ValueID) > 1;
}

bool GameManagerEvents::PassGeneralEventRequirements(const GameData& gameData, const CharData& charData,
                                                     const std::vector<EventRequirement>& requirements) {
    return GameSystem::PassGeneralEventRequirements(gameData, charData, requirements, false);
}

// ---- bills ----

int GameManagerEvents::GetCurrentBillAmount() {
    int amount = 0;
    for (const ValuePair& expense : Character().Expenses) amount += expense.Value;
    return amount;
}

bool GameManagerEvents::CanPlayerPaybill() { return Character().Cash() >= GetCurrentBillAmount(); }
int GameManagerEvents::GetNextMonthExpense() { return GameSystem::GetNextMonthExpense(Tables(), Character()); }
int GameManagerEvents::GetNextMonthlyPayments() { return GameSystem::GetMonthlyPaymentTotal(Tables(), Character()); }

void GameManagerEvents::PayBill() {
    Game().AddMidTurnAction(MidTurnActionType::PayBill, 0);
    Game().SendCurrentSession([] { Game().ClientActionExecuteSwitch(); });
}

// ---- how a life ends ----

void GameManagerEvents::OnCharRaisingComplete(int CharID, Then<const RedeemRewardResult&> OnSuccess, Fail OnFail) {
    Network().CharacterBreedEnd(
        Ask<CharacterBreedEndReplyobj>(
            F::CharacterBreedEnd, "Character End", [=](const CharacterBreedEndReplyobj& reply) { Run(OnSuccess, reply.Reward); }, OnFail),
        CharID);
}

void GameManagerEvents::OnCharRaisingGameOver(int CharID, Done OnSuccess, Fail OnFail) {
    Network().CharacterBreedFail(Ask<CharacterBreedFail_Replyobj>(
                                     F::CharacterBreedFail, "Character End", [=](const auto&) { Run(OnSuccess); }, OnFail),
                                 CharID);
}

void GameManagerEvents::PaymentOverdueBailOut(int CharID, Done OnSuccess, Fail OnFail) {
    NetworkManager& network = Network();
    network.CharacterBreedFail_Continue(Ask<CharacterBreedFail_ContinueReplyobj>(
                                            F::CharacterBreedFail_Continue, "清除債務",
                                            [=](const CharacterBreedFail_ContinueReplyobj& reply) {
                                                if (auto& session = SinglePlayerData::Instance->GameSession) ++session->ActionCompleted;
                                                Game().TakeBreedData(reply.breedData, OnSuccess);
                                            },
                                            OnFail),
                                        CharID, NetworkManager::GetClientLogicVersion(), network.IsOldLogicVersion());
}

}  // namespace sorvane
