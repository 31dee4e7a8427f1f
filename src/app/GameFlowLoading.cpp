/*
 * Loads a character and opens the game at the point where its day was left. StartLoadGame loads a
 * saved character and hands over to StartGame, which new characters use too. StartGame brings the
 * top panel up to date, fills in what a new day lacks, and chooses a page or a battle by the
 * character's CurrentDayPhase. The character must be loaded before StartGame is called.
 */
#include "app/GameFlow.h"
#include "model/CharData.h"
#include "model/CombatCharData.h"
#include "model/CombatStats.h"
#include "model/GameData.h"
#include "model/GameDays.h"
#include "screens/common/UITopPanel.h"
#include "screens/daily/UIAdventurePanel.h"
#include "screens/daily/UIDebtCrisis.h"
#include "screens/menu/UIStartMenu.h"
#include "screens/menu/UIStartMenuCharSelect.h"
#include "server/client/ClientData.h"
#include "ui/Popup.h"
#include "ui/Transition.h"

namespace sorvane {

namespace {

// An ongoing event of the day comes first.
GameDayPhase FirstPhaseOf(const CharData& character, bool isWorkingDay) {
    // A pending day event on a working day gives DayEventOffice, and without one the same day
    // gives OfficeStart. Other days give the matching phases at home.
    if (character.OngoingEvent == GameEventType::DayEvent) return isWorkingDay ? GameDayPhase::DayEventOffice : GameDayPhase::DayEventHome;
    return isWorkingDay ? GameDayPhase::OfficeStart : GameDayPhase::HomeStart;
}

}  // namespace

void GameFlow::StartLoadGame(int charID, const BattleSession* battleSession) {
    // StartGame reads Character() straight away, so a failed load has to stop here.
    if (!LoadCharacter(charID)) return ForceReturnStartMenu({});
    StartGame(battleSession, [] {
        if (UIStartMenuCharSelect::Instance) UIStartMenuCharSelect::Instance->ExitCharSelect();
        if (UIStartMenu::Instance) UIStartMenu::Instance->ExitStartMenu();
    });
}

void GameFlow::StartGame(const BattleSession* battleSession, Done onTransitionEnd) {
    CharData& character = Character();
    const GameData& tables = Tables();
    CurrentGameDate = GameSystem::FindGameDate(character.DayElapsed);
    UITopPanel::Instance->UpdateGameDate(CurrentGameDate);
    UITopPanel::Instance->SetMoneyExpInstant(character.Cash(), character.Exp());
    // Drawn only when empty, so loading a day again keeps the selections it already had.
    if (character.ActionSelection.empty()) DrawMissingSelections(character);

    const bool isWorkingDay = GameSystem::IsWorkingDay(character, tables);
    // NewGameStart has no page of its own in the switch below and must be replaced first. The new
    // phase is stored in the character.
    if (character.CurrentDayPhase == GameDayPhase::NewGameStart) character.CurrentDayPhase = FirstPhaseOf(character, isWorkingDay);

    // The order matters: the scene is loaded, the menus are closed by onTransitionEnd and the page
    // is opened behind the cover. What happens on that page, such as the start of an event, waits
    // until the screen is uncovered.
    const auto openPage = [=, this](Done page, Done whenUncovered) {
        LoadHomeOfficeScene([=] {
            Transition::SetTransitionScreen(true, [=] {
                Run(onTransitionEnd);
                Run(page);
            });
            Transition::SetTransitionScreen(false, whenUncovered);
        });
    };
    const auto open = [=, this](SceneChangeAction scene, Done whenUncovered) { openPage([=, this] { OpenScene(scene); }, whenUncovered); };
    // Captures by reference, so it may be called only before StartGame returns, as the two combat
    // cases do. A given session is resumed, and without one the battle starts anew from the IDs.
    const auto fight = [&](int battleID, int selection) {
        std::vector<CombatCharData> team = {GameSystem::GenerateCombatCharData(character, tables, false)};
        if (battleSession) return ResumeExistingBattle(*battleSession, std::move(team), onTransitionEnd);
        StartNewBattle(character.OngoingBattle, battleID, selection, std::move(team), onTransitionEnd);
    };
    const Done startPhase = [this] { OnActionPhaseStart(); };
    // Day events start with -1 as their extra value, while the other events get back the value
    // saved with them. Both copy the ID now, as they run later.
    const Done startDayEvent = [this, id = character.OngoingEventID] { StartGameEvent(id, -1); };
    const Done startEvent = [this, id = character.OngoingEventID, value = character.OngoingEventValue1] { StartGameEvent(id, value); };
    using enum SceneChangeAction;
    switch (character.CurrentDayPhase) {
        case GameDayPhase::OfficeStart: return open(Office, startPhase);
        case GameDayPhase::HomeStart: return open(Home, startPhase);
        case GameDayPhase::DayEventHome: return open(Home, startDayEvent);
        case GameDayPhase::DayEventOffice: return open(Office, startDayEvent);
        case GameDayPhase::RomanceEvent:
        case GameDayPhase::FixedEventHome: return open(Home, startEvent);
        case GameDayPhase::OfficeEvent:
        case GameDayPhase::FixedEventOffice: return open(Office, startEvent);
        case GameDayPhase::AdventureEvent: return openPage([] { UIAdventurePanel::Instance->StartAdventurePanel(); }, startEvent);
        case GameDayPhase::DebtCrisis:
            return open(isWorkingDay ? Office : Home, [] {
                Popup::UniversalBlock(false);
                UIDebtCrisis::Instance->StartLatePaymentPanel();
            });
        // A tournament is found by its battle ID and has no selection, hence the -1. A fight that
        // came from an event is found by the event's ID and the choice made in it.
        case GameDayPhase::TournamentCombat: return fight(character.OngoingBattleID, -1);
        case GameDayPhase::EventCombat: return fight(character.OngoingEventID, character.EventCombatSelection);
        // An unlisted phase is named in a message, and the office opens so that loading still ends
        // on a page.
        default: Popup::PopupMessage("Undefine Day Phased ", Name(character.CurrentDayPhase)); return open(Office, startPhase);
    }
}

}  // namespace sorvane
