/*
 * Runs the battles of the guild's events and the practice battles between two chosen teams. For an
 * event, StartGuildModeBattle checks the request and asks the server, and StartGuildModeBattle_NPC
 * then sets up the fight and keeps the roster in GuildBattleRoster. OnGuildModeBattleConcluded
 * reports with that roster and leads back to the guild's page. For practice, the team pickers fill
 * PCR_List, NPC_List and OpponentIDList, which StartGroupBattle turns into a test battle.
 */
#include <algorithm>
#include <limits>

#include "app/GameFlow.h"
#include "battle/BattleModule.h"
#include "engine/Engine.h"
#include "model/BattleResult.h"
#include "model/GameData.h"
#include "model/GuildCharData.h"
#include "screens/battle/BattleEventManager.h"
#include "screens/battle/UILoseBattle.h"
#include "screens/characters/CharacterTeamSelect.h"
#include "screens/common/UIRewardPanel.h"
#include "screens/guild/UIGuildMode_Event.h"
#include "screens/menu/UIStartMenu.h"
#include "screens/menu/UIStartMenuGuildMode.h"
#include "server/client/ClientData.h"
#include "server/records/ServerData.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/Popup.h"
#include "ui/Transition.h"
#include "ui/UINotification.h"

// Battles of the guild, and those between any two teams for practice.

namespace sorvane {

namespace {

// Keeps the order of the IDs and leaves out those without guild data, so the team can be shorter
// than the list or empty. Callers have to allow for that.
std::vector<CombatCharData> TeamOf(const std::vector<int>& guildCharIDs) {
    const GameData& tables = Tables();
    std::vector<CombatCharData> team;
    for (int id : guildCharIDs) {
        const std::optional<GuildCharData> data = GameManager::GetGuildCharData(id);
        if (!data) continue;
        team.push_back(GameSystem::ApplyGuildCharData(
            data->BaseCombatant, data->BaseCharData, *data,
            [&](CombatStat stat) { return data->GetStatCurrent(stat, GuildCharData::StatType::Current); }, tables));
        // A saved life doesn't tell what the player called it.
        if (team.back().DisplayName.empty()) team.back().DisplayName = Server().FindCharacter(id)->PCR_CharacterName;
    }
    return team;
}

}  // namespace

// ---- The guild's events

void GameFlow::TestGetGuildEvent() {
    GetGuildData([] { UIGuildMode_Event::Instance->TestStartGuildEventPanel(); }, FailMessage("AlertTitle_GeneralError"));
}

void GameFlow::StartGuildModeBattle(int steID, int stageIndex, std::vector<int> guildCharIDs, Done onSuccess, Done onFail) {
    const auto event = std::ranges::find(Server().SectEvent, steID, &dbSectEvent::STE_ID);
    if (event == Server().SectEvent.end()) return Run(std::move(onFail));
    const DateTime now = ServerTimeRef();
    const auto& stages = event->STE_StageDetailObj;
    // Both ends of the event's time still count as open. With three stages the index may be 0 to
    // 2, and the range is checked here because stages is indexed below. A roster that yields no
    // fighter is turned away before the server is asked.
    if (now > event->STE_EndTime || now < event->STE_StartTime || stageIndex < 0 || stageIndex >= static_cast<int>(stages.size()) ||
        TeamOf(guildCharIDs).empty())
        return Run(std::move(onFail));
    // The stage is copied into the callback: event and stages refer to the server data, which may
    // have changed by the time the answer arrives.
    GuildMode_Event_StartBattle(
        steID, stageIndex, guildCharIDs,
        [=, this, stage = stages[stageIndex]](const dbSectPlayerStage& playerStage) {
            StartGuildModeBattle_NPC(steID, stage, stageIndex, guildCharIDs, playerStage.STE_RemainHP, onSuccess);
        },
        [](APIRequestFunc func, APIError error) {
            Popup::PopupMessage(Localization::Get("Start Guild Battle Failed"), GameText::APIFuncError(func, error));
        });
}

void GameFlow::StartGuildModeBattle_NPC(int steID, const StageDetail& stage, int stageIndex, std::vector<int> playerTeamIDs,
                                        const std::string& remainHP, Done onSceneLoadCompleteAction) {
    using Seed = std::numeric_limits<int>;
    const GameRandom stream(TheEngine().Random.Next(Seed::min(), Seed::max()), 0);
    // Kept for the report, as the battle result is passed on without the roster.
    GuildBattleRoster = playerTeamIDs;
    GuildToBattleScene([=, this] {
        // BattleID carries the event and EventSelection the stage. OnGuildModeBattleConcluded
        // takes BattleID from the result as the event's ID, so the two must stay in step.
        BattleRequest request{.Type = BattleType::Guild_SelfBattle, .BattleID = steID, .EventSelection = stageIndex};
        request.HelperAvaliable = GetHelperStrikeFriendIDList(request.DailyHelperUsed);
        BattleModule& battle = BattleEventManager::Instance->Battle();
        // The team is built again from the IDs at this point, and the scene loads only if the
        // setup accepts it. The stage's remaining HP carries over what earlier fights left.
        if (battle.GuildModeBattleSetup_NPC(stream, TeamOf(playerTeamIDs), request,
                                            {.EnemyID = stage.EnemyID, .bg = stage.bg, .STE_RemainHP = remainHP}))
            battle.LoadNewBattleScene(onSceneLoadCompleteAction);
    });
}

void GameFlow::OnGuildModeBattleConcluded(const BattleResult& battleResult, int stageIndex) {
    // Set before the report is sent, since both of its outcomes end in the exit prompt that leads
    // here.
    OnBattleNotificationEnd = [this] { LeaveBattleForGuild(); };
    GuildMode_Event_BattleReport(
        battleResult, battleResult.BattleID, stageIndex, GuildBattleRoster,
        [](const RedeemRewardResult& rewards, const dbSectPlayerStage&, const dbSectPlayerEvent&) {
            const Done leave = [] { UILoseBattle::Instance->PromptBattleSceneExit(); };
            // Without rewards the panel is skipped and the exit is prompted at once. Otherwise the
            // panel gets leave as its follow-up.
            if (rewards.OriginalRedeemItems.empty()) return leave();
            UIRewardPanel::StartRewardPanel(rewards, leave);
        },
        [](APIRequestFunc func, APIError error) {
            Popup::PopupMessage("", GameText::APIFuncError(func, error), [] { UILoseBattle::Instance->PromptBattleSceneExit(); });
        });
}

// Back to the start menu's page of the guild.
void GameFlow::LeaveBattleForGuild() {
    Transition::SetTransitionScreen(true, [this] {
        // The menu is launched when the battle scene is gone, and the guild's page is opened on
        // top of it before the screen is uncovered.
        UnloadBattleScene([this] {
            UIStartMenu::Instance->LaunchStartMenu();
            GuildModeToStartMenu({});
            Transition::SetTransitionScreen(false, {});
        });
    });
}

void GameFlow::GuildModeToStartMenu(Done) {
    UnloadGuildModeScene([] { UIStartMenuGuildMode::Instance->StartGuildMode(); });
}

// ---- Any two teams, for practice

void GameFlow::SetPlayerTeam(Done onComplete) {
    CharacterTeamSelect::Instance->StartCharacterTeamSelect_SinglePlayTest(
        kOwnTeam, PCR_List, NPC_List,
        [=, this](const std::vector<int>& characters, const std::vector<int>& combatants) {
            PCR_List = characters;
            NPC_List = combatants;
            Run(onComplete);
        },
        true);
}

void GameFlow::SetOpponentTeam(Done onComplete) {
    CharacterTeamSelect::Instance->StartCharacterTeamSelect_SinglePlayTest(
        kOtherTeam, {}, OpponentIDList,
        [=, this](const std::vector<int>&, const std::vector<int>& combatants) {
            OpponentIDList = combatants;
            Run(onComplete);
        },
        false);
}

void GameFlow::StartGroupBattle() {
    // Own characters and NPCs share one limit: two characters and one NPC count as three. The
    // count is of the chosen IDs, before it is known whether each yields a fighter.
    const int count = static_cast<int>(PCR_List.size() + NPC_List.size());
    if (count == 0 || count > kOwnTeam) return UINotification::AddNoficationRequest(Localization::Get("Not enough players"));
    if (OpponentIDList.empty()) return UINotification::AddNoficationRequest(Localization::Get("Not enough opponents"));

    std::vector<CombatCharData> players;
    // The characters come in the order of the full list, not in the order they were picked. The
    // NPCs follow in picked order, and unknown ones are left out. If nobody remains,
    // StartTestBattle refuses the battle.
    for (const CombatCharData& character : CharacterTeamSelect::GetPlayerCharCombatantFullList())
        if (std::ranges::find(PCR_List, character.CombatantID) != PCR_List.end()) players.push_back(character);
    for (int id : NPC_List)
        if (const CombatCharData* npc = Tables().GetNPCCombatant(id)) players.push_back(*npc);
    StartTestBattle(std::move(players), OpponentIDList, false);
}

}  // namespace sorvane
