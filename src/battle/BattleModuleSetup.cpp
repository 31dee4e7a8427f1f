/*
 * Prepares a battle from its source, starts it and reports how it ended. Each setup method notes
 * the draw count, has the session saved and passes the fighters to BattleDataSetup, which resets
 * the shared state and builds both teams. LoadNewBattleScene goes on only if that has set
 * isSetUp_, and hands StartBattle to the uncovering of the screen; a resumed battle joins at
 * EnterFirstBoard instead. OnBattleConcluded turns the final state into a result for the host.
 * BattleRandom serves the fight and Unseeded the music, so that a replay can draw the same
 * numbers.
 */
#include <algorithm>

#include "battle/BattleHost.h"
#include "battle/BattleModule.h"
#include "battle/BattlePresentation.h"
#include "battle/effects/StatusEffectRuntime.h"
#include "foundation/Json.h"
#include "foundation/Rounding.h"
#include "foundation/UnseededRandom.h"
#include "model/GameData.h"
#include "model/GameEventData.h"
#include "model/TournamentData.h"
#include "tables/Localization.h"

// Setting a battle up, starting it, and its end.

namespace sorvane {

namespace {

constexpr int kTestCharID = 999;  // battles that are not the raised character's own

}  // namespace

// ---- Who fights

bool BattleModule::SinglePlayBattleSetup(const GameRandom& battleRandom, std::vector<CombatCharData> playerList,
                                         const BattleRequest& request) {
    RandomUseStart = battleRandom.UsedCount();
    SetupBattleSession(host_.Player().CharID, request);
    // Missing data becomes an empty list, which BattleDataSetup answers with the message and
    // false.
    BattleOpponents opponents =
        GetSinglePlayBattleSetupData(request.Type, request.BattleID, request.EventSelection).value_or(BattleOpponents{});
    return BattleDataSetup(battleRandom, opponents.BattlegroundID, std::move(playerList), std::move(opponents.OpponentList), false);
}

// For an event, battleID names the event and eventSelection one of its options; a tournament needs
// only battleID and is fought on battleground 1. Other types, unknown IDs and an option without
// opponents give nullopt. A list whose IDs all lack an NPC gives an empty team instead, so callers
// have to check for that as well.
std::optional<BattleModule::BattleOpponents> BattleModule::GetSinglePlayBattleSetupData(BattleType battleType, int battleID,
                                                                                        int eventSelection) const {
    if (IsEventBattle(battleType)) {
        const GameEventData* event = Data->GetEventData(battleID);
        if (!event) return std::nullopt;
        const auto option = std::ranges::find(event->Options, eventSelection, &EventOption::OptionID);
        if (option == event->Options.end() || !option->OpponentList) return std::nullopt;
        return BattleOpponents{GetOpponents(*option->OpponentList), option->BattlegroundID};
    }
    const TournamentData* tournament = battleType == BattleType::Tournament ? Data->GetTournament(battleID) : nullptr;
    if (!tournament) return std::nullopt;
    return BattleOpponents{GetOpponents(tournament->OpponentIDList), 1};
}

// Unknown IDs are dropped, so the result can be shorter than ids and must not be matched to it by
// position.
std::vector<CombatCharData> BattleModule::GetOpponents(std::span<const int> ids) const {
    std::vector<CombatCharData> opponents;
    for (int ID : ids)
        if (const CombatCharData* npc = Data->GetNPCCombatant(ID)) opponents.push_back(*npc);
    return opponents;
}

bool BattleModule::GuildModeBattleSetup_NPC(const GameRandom& battleRandom, std::vector<CombatCharData> playerList,
                                            const BattleRequest& request, const GuildStage& stage) {
    RandomUseStart = battleRandom.UsedCount();
    SetupBattleSession(kTestCharID, request);

    // The opponents go on with the health that earlier battles left them.
    std::vector<int> health;
    if (stage.STE_RemainHP) {
        // Unreadable health leaves the list empty, so the size test below fails and the opponents
        // keep the health of their own data.
        try {
            health = FromJson<std::vector<int>>(*stage.STE_RemainHP).value_or(std::vector<int>{});
        } catch (const JsonError&) {
        }
    }
    // All or nothing: three enemies with two health values use neither of them.
    const bool hasHPOverride = !stage.EnemyID.empty() && health.size() == stage.EnemyID.size();
    std::vector<CombatCharData> opponents;
    for (size_t i = 0; i < stage.EnemyID.size(); ++i) {
        // The index runs over EnemyID even when an NPC is unknown, so the health stays matched:
        // for three enemies with health 10, 20 and 30 and the second one unknown, the third still
        // gets 30.
        const CombatCharData* npc = Data->GetNPCCombatant(stage.EnemyID[i]);
        if (!npc) continue;
        opponents.push_back(*npc);
        if (hasHPOverride) opponents.back().HealthCurrent = static_cast<float>(health[i]);
    }
    return BattleDataSetup(battleRandom, stage.bg, std::move(playerList), std::move(opponents), hasHPOverride);
}

bool BattleModule::GuildModeBattleSetup_PVP(const GameRandom& battleRandom, std::vector<CombatCharData> playerList,
                                            std::vector<CombatCharData> opponentList, const BattleRequest& request) {
    RandomUseStart = battleRandom.UsedCount();
    // Works on a copy, so that the session stores -1 for the selection whatever the caller's
    // request held.
    BattleRequest own = request;
    own.EventSelection = -1;
    SetupBattleSession(host_.Player().CharID, own);
    return BattleDataSetup(battleRandom, -1, std::move(playerList), std::move(opponentList), false);
}

bool BattleModule::TestBattleSetup(const GameRandom& battleRandom, int battlegroundID, std::vector<CombatCharData> playerList,
                                   std::vector<CombatCharData> opponentList) {
    RandomUseStart = battleRandom.UsedCount();
    BattleHost::Helpers helpers = host_.GetHelperStrikeFriendIDList();
    SetupBattleSession(
        kTestCharID,
        {.Type = BattleType::DevTest, .HelperAvaliable = std::move(helpers.FriendIDs), .DailyHelperUsed = helpers.StrikesUsedToday});
    return BattleDataSetup(battleRandom, battlegroundID, std::move(playerList), std::move(opponentList), false);
}

// ---- The battle's data

bool BattleModule::BattleDataSetup(const GameRandom& battleRandom, int battlegroundID, std::vector<CombatCharData> playerList,
                                   std::vector<CombatCharData> opponentList, bool hasHPOverride) {
    // Cleared first, so that after a failed setup LoadNewBattleScene cannot start the battle of an
    // earlier one.
    isSetUp_ = false;
    if (playerList.empty() || opponentList.empty()) {
        ShowMissingData("");
        return false;
    }

    IsTutorialMode = host_.IsTutorialBattle();
    ResetTutorialCounters();
    CurrentBattleGround = Data->GetBattleground(battlegroundID);
    MatrixEffectDict.fill(MatrixEffect::None);
    MatrixStateDict.fill(MatrixState::Neutral);
    // The battle draws from a copy. The caller's stream moves on by the draws of the result.
    BattleRandom = battleRandom.Clone();
    // A second stream, with the seed's bits inverted. Its draws leave BattleRandom's count alone
    // and so do not appear in RandomUsed, yet they come out the same in a replay.
    CureRandom = GameRandom(~battleRandom.GetSeed(), battleRandom.UsedCount());
    RoundNumber = 1;
    MatrixResetCount = 0;
    isPlayerTurn = hasPlayerMoved = hasOpponentMoved = false;
    DefeatedOpponents.clear();
    // The old fighters are set aside rather than destroyed here, so pointers to them hold until
    // formerCombatants_ is replaced, as by the next setup.
    formerCombatants_ = std::exchange(CombatantDict, {});
    PlayerIDList.clear();
    OpponentIDList.clear();
    CurrentPlayerCombatantID = CurrentOpponentCombatantID = -1;
    PlayerTeamOrders.clear();
    OpponentTeamOrders.clear();

    PlayerTeamCount = static_cast<int>(playerList.size());
    OpponentTeamCount = static_cast<int>(opponentList.size());
    // Players come first, then opponents: with two and three, setUp reads 0 to 1 and then 2 to 4.
    // CombatCharDict.at is called with CurrentPlayerCombatantID later on, so the order has to
    // match the IDs.
    CombatCharDict = std::move(playerList);
    CombatCharDict.insert(CombatCharDict.end(), std::make_move_iterator(opponentList.begin()), std::make_move_iterator(opponentList.end()));
    if (IsTutorialMode) {
        // The lesson needs a special strike, which new characters lack.
        CombatCharData& player = CombatCharDict.front();
        if (player.SpecialStrike1_ID <= 0) player.SpecialStrike1_ID = 20011, player.SpecialStrike1_Level = 1;
    }
    auto setUp = [&](bool isPlayer, int first, int count) {
        // A lone fighter gets -1, the members of a larger team 1, 2 and so on.
        for (int i = 0; i < count; ++i) CombatantsSetup(isPlayer, CombatCharDict[first + i], count < 2 ? -1 : i + 1, hasHPOverride);
    };
    setUp(true, 0, PlayerTeamCount);
    setUp(false, PlayerTeamCount, OpponentTeamCount);
    // Relies on setUp having filled both lists, as front() on an empty one is undefined.
    CurrentPlayerCombatantID = PlayerIDList.front();
    CurrentOpponentCombatantID = OpponentIDList.front();
    isSetUp_ = true;
    return true;
}

// Ends at the login screen, not in a battle. The session is deleted so that it is not resumed into
// the same failure.
void BattleModule::ShowMissingData(const std::string& title) {
    Display().PopupMessage(title, Localization::Get(LocalizationKeys::MissingData), WhileAlive([this] {
                               IsSimulationMode = false;
                               host_.DeleteBattleSession();
                               host_.ForceReturnLoginScreen();
                           }));
}

// ---- The scene

void BattleModule::LoadNewBattleScene(const std::function<void()>& onNewBattleSceneLoaded) {
    BattlePresentation& show = Presentation();
    if (!isSetUp_) {
        // The message that says why has to be seen.
        show.UncoverScreen({});
        return;
    }
    show.ToggleBattleScene(true);
    show.ClearOpponentSprite();
    show.HideAllSlots();
    show.ToggleCommandBlock(true, 130);
    show.UncoverScreen(WhileAlive([this] { StartBattle(); }));
    show.SetupBattleGround(CurrentBattleGround);
    SetBattleBGM();
    show.ShowComboHints({}, {}, {});
    show.ToggleMatrixSlotAlpha(false);
    CurrentGameState = GameState::Ongoing;
    if (onNewBattleSceneLoaded) onNewBattleSceneLoaded();
}

void BattleModule::SetBattleBGM() {
    if (!IsWatched()) return;
    if (CurrentBattleGround && !CurrentBattleGround->BGMList.empty()) {
        const std::vector<int>& tracks = CurrentBattleGround->BGMList;
        // Unseeded, because a draw from BattleRandom would shift all later ones, and a replay,
        // which draws no track, would go another way.
        const BGMTrack track{tracks[Unseeded.Next(0, static_cast<int>(tracks.size()))]};
        if (IsDefined(track)) {
            Presentation().PlayBGMTrack(track, false);
            return;
        }
    }
    // Reached also when the drawn track is not a defined one. The upper bound is left out, as in
    // the draw of an index above, so this gives 201, 202 or 203.
    Presentation().PlayBGMTrack(BGMTrack{Unseeded.Next(201, 204)}, true);
}

void BattleModule::StartBattle() {
    BattlePresentation& show = Presentation();
    // Comes before the first board, so that the lines of that board are in the log.
    InitBattleLog();
    host_.PreloadRestartAd();
    show.ShowComboHints({}, {}, {});
    show.CloseEndgamePanel();
    show.SetPlayerSprite(CombatCharDict.at(CurrentPlayerCombatantID).SpriteID);
    show.StartBattleUI();
    EnterFirstBoard();
    GoOnWithTurn();
}

// Live battles and replays both begin here. A step that draws numbers or changes the battle's
// state belongs here and not in one of the callers, or the two would drift apart.
void BattleModule::EnterFirstBoard() {
    CurrentGameState = GameState::Ongoing;
    BattlePresentation& show = Presentation();
    show.ShowCombatant(CurrentCombatant(true));  // those after the first are shown when the one before has left
    // The player enters first, so any status it gains on entry is already in place when the
    // opponent enters and NewCombatantStageEntry is called.
    CombatantEntrySetup(CurrentCombatant(true));
    CombatantEntrySetup(CurrentCombatant(false));
    show.AddOpponentStageEntryEvent(CurrentCombatant(false), true);
    show.AddStartBattleEvent();
    show.UpdateCombatTurn(RoundNumber, true);
    show.UpdateTeamOrder(true, false);
    show.UpdateTeamOrder(false, false);
    MatrixReset(true, true);
    // Follows MatrixReset, so the mark names the board just laid. IsEndofGame compares it with
    // MatrixResetCount to see a fall on the board of entry.
    CurrentCombatant(false).SetEntryMatrixCount(MatrixResetCount);
}

void BattleModule::RestartBattle() {
    Display().TogglePlayerDimPanel(false);
    if (BattleRestartDataReset()) Display().CoverScreen(WhileAlive([this] { LoadNewBattleScene(); }));
}

bool BattleModule::BattleRestartDataReset() {
    if (host_.Player().OngoingBattleID > 0 && CurrentSession) {
        // Holds copies, since SetupBattleSession replaces CurrentSession while they are in use.
        // HasRestartBattle goes into the new session, where HasRestartedBattle reads it.
        const BattleRequest again{.Type = CurrentSession->Type,
                                  .BattleID = CurrentSession->BattleID,
                                  .EventSelection = CurrentSession->CombatEventSelection,
                                  .HasRestartBattle = true,
                                  .HelperAvaliable = CurrentSession->HelperIDs,
                                  .DailyHelperUsed = CurrentSession->DailyHelperUsed};
        // The character's stream has not moved, so the battle begins as it did before.
        return SinglePlayBattleSetup(host_.BattleRandomer(), {host_.PlayerCombatChar()}, again);
    }
    host_.DeleteBattleSession();
    Display().PopupMessage("戰鬥重啟", host_.IsInternalTest() ? "Current Battle Session." : "未能戰鬥重啟, 請重新登入",
                           WhileAlive([this] { host_.ForceReturnLoginScreen(); }));
    return false;
}

// Without a session the answer is true as well, as there is nothing to restart from.
bool BattleModule::HasRestartedBattle() const { return !CurrentSession || CurrentSession->HasRestartBattle; }

void BattleModule::ExitBattle() {
    // From here on OnBattleConcluded, MatrixSlotHit and EnemyTurn return at once.
    CurrentGameState = GameState::Inactive;
    BattlePresentation& show = Display();
    show.ClearEvents();
    show.CloseBattleUI();
    show.ToggleCommandBlock(false, 130);
    show.ToggleBattleScene(false);
    show.ClearOpponentSprite();
}

// ---- The end

void BattleModule::OnBattleConcluded() {
    // Reports a battle once: the state is Inactive after the first call.
    if (CurrentGameState == GameState::Inactive) return;
    Display().ShowComboHints({}, {}, {});
    const BattleSession& session = CurrentSession.value();
    // Has to come before the state changes, because Resolution is read from CurrentGameState.
    const BattleResult result = GetBattleResult(BattleRandom.UsedCount() - RandomUseStart);
    // Also a battle that was given up is over now.
    CurrentGameState = GameState::Inactive;
    if (IsEventBattle(session.Type)) return host_.OnSinglePlayerBattleConcluded(result, session.ServerActions);
    switch (session.Type) {
        case BattleType::Tournament: host_.OnSinglePlayerBattleConcluded(result, session.ServerActions); break;
        case BattleType::Guild_SelfBattle:
        case BattleType::Guild_FriendRequest: host_.OnGuildModeBattleConcluded(result, session.CombatEventSelection, {}); break;
        case BattleType::FriendPVP: host_.OnFriendBattleConcluded(result); break;
        default: host_.ExitTestBattle(); break;
    }
}

// A battle that is still Ongoing was given up: Resolution keeps its default and HPRemain becomes
// 0. Opponents that never came on stage are listed too, with _HasEntryStage 0.
BattleResult BattleModule::GetBattleResult(int randomUseCount) const {
    const CombatantRuntime& player = CurrentCombatant(true);
    BattleResult result{.BattleID = CurrentSession->BattleID,
                        .RandomUsed = randomUseCount,
                        .HelperID = CurrentSession->HelperPlayerID,
                        .KillRecords = DefeatedOpponents,
                        .RoundElapsed = RoundNumber,
                        .HPRemain = FloorToInt(player.HealthCurrent),
                        .HPMax = FloorToInt(player.HealthMax)};
    if (CurrentGameState == GameState::Wingame) result.Resolution = BattleResolution::Win;
    if (CurrentGameState == GameState::LoseGame) result.Resolution = BattleResolution::Lose;
    if (CurrentGameState == GameState::Ongoing) result.HPRemain = 0;
    for (const auto& combatant : CombatantDict) {
        if (combatant->IsPlayerFaction) continue;
        // EndHP is rounded up but the player's HPRemain down: 0.4 health left reads as 1 for an
        // opponent, so that it does not look fallen, and as 0 for the player.
        result.NPCStatistics.push_back({.ID = combatant->CharacterID,
                                        ._HasEntryStage = combatant->HasEnteredStage ? 1 : 0,
                                        .RoundFought = combatant->RoundFought,
                                        .EndHP = CeilToInt(combatant->HealthCurrent),
                                        .DamageInflicted = FloorToInt(combatant->DamageInflicted),
                                        .DamageReceived = FloorToInt(combatant->DamageReceived),
                                        .DamageHealed = FloorToInt(combatant->DamageHealed)});
    }
    return result;
}

void BattleModule::ResetTutorialCounters() { MatrixResetCounter = EnemyMoveCounter = 0; }

// ---- The log of internal tests

void BattleModule::InitBattleLog() {
    isBattleLogOn_ = host_.IsInternalTest();
    BattleLog.clear();
    if (isBattleLogOn_) DebugHub::AddLogAction(kLogChannel, [this](const std::string& line) { BattleLog.push_back(line); });
}

// PlayerTurnStart shows the text and MatrixSlotHit clears it, so it holds what was logged since
// the player's last move.
void BattleModule::ShowBattleLog() {
    if (!isBattleLogOn_ || BattleLog.empty()) return;
    std::string text;
    for (const std::string& line : BattleLog) text += line + "\n\n";
    Presentation().ShowBattleLog(text);
}

}  // namespace sorvane
