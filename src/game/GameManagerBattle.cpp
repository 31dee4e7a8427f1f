/*
 * Keeps the battle under way in a device record for each account, tells the server of its start
 * and its end, picks the friends who may help, and fills the teams of a test group battle. A
 * tournament start writes the record first and then queues its action; a successful report deletes
 * the record and clears the battle flag that the start had set. Requests answer through callbacks,
 * which carry copies of what they need because the calling method has returned by then. The group
 * battle stands apart: its three ID lists are changed first, and the panel is then drawn from
 * them.
 */
#include <algorithm>

#include "engine/Engine.h"
#include "engine/Label.h"
#include "engine/UIElement.h"
#include "foundation/Log.h"
#include "foundation/StringExtension.h"
#include "game/DeviceRecords.h"
#include "game/Requests.h"
#include "layouts/Menu/GuildMode.h"
#include "model/BattleResult.h"
#include "model/BattleSession.h"
#include "model/CombatCharData.h"
#include "model/GameData.h"
#include "server/client/CharacterReplies.h"
#include "server/client/ClientData.h"
#include "server/records/SavedCharacters.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/Popup.h"
#include "ui/UINotification.h"

// Battles as the server and the device know them, and the friends who may help in them.

namespace sorvane {

using layouts::Menu::GuildMode;

namespace {

// Holds no player ID, unlike the name of the session's file, so this code doesn't keep the count
// apart by account.
constexpr const char* ResumeBattleKey = "ResumeBattleAttemptCount";

// One file for each account: player 42 gets the Base64 form of "42_Batt", followed by ".dat".
std::string FileOfPlayer(int plyID) { return StringExtension::Base64Encode(ToText(plyID) + "_Batt") + ".dat"; }
// Built at each call from the player signed in at that moment, so after a change of account the
// same calls reach the other player's file.
std::string GetBattleSessionFileName() { return FileOfPlayer(Server().playerInfo.PLY_ID); }

}  // namespace

// ---- The battle under way, on the device

void GameManagerBattle::SaveBattleSession(const BattleSession& battlesession) {
    // For these two types the call does nothing at all: a record already on the device is neither
    // replaced nor deleted.
    const bool isKept = battlesession.Type != BattleType::DevTest && battlesession.Type != BattleType::FriendPVP;
    if (isKept) Game().Records().Set(GetBattleSessionFileName(), battlesession);
}

std::optional<BattleSession> GameManagerBattle::LoadBattleSession() {
    return Game().Records().Find<BattleSession>(GetBattleSessionFileName());
}

void GameManagerBattle::DeleteBattleSession() { Game().Records().Delete(GetBattleSessionFileName()); }
void GameManagerBattle::DeleteBattleSessionOf(int plyID) { Game().Records().Delete(FileOfPlayer(plyID)); }

// Replaces the player's record with a fresh one. Members of BattleSession that aren't named here
// take their defaults, and the battle itself is read from charData, so its ongoing-battle fields
// must be set before the call.
void GameManagerBattle::ResetBattleSession(const CharData& charData) {
    int helperStrikesUsed = 0;
    // Has to run before the session is built, since it also fills helperStrikesUsed, which goes
    // into DailyHelperUsed.
    std::vector<int> helpers = GetHelperStrikeFriendIDList(helperStrikesUsed);
    SaveBattleSession({.DataVersion = Server().configGame.DataVersion,
                       .PlayerAccountID = Server().playerInfo.PLY_ID,
                       .PlayerCharID = charData.CharID,
                       .Type = charData.OngoingBattle,
                       .BattleID = charData.OngoingBattleID,
                       .CombatEventSelection = charData.EventCombatSelection,
                       .HelperIDs = std::move(helpers),
                       .DailyHelperUsed = helperStrikesUsed});
}

int GameManagerBattle::ResumeBattleAttemptCount() const { return TheEngine().Settings.GetInt(ResumeBattleKey); }
void GameManagerBattle::SetResumeBattleAttemptCount(int count) { TheEngine().Settings.Set(ResumeBattleKey, count); }
void GameManagerBattle::ResetResumeBattleAttempCount() { SetResumeBattleAttemptCount(0); }

// ---- Requests

void GameManagerBattle::StartTournamentBattle(int tournamentID) {
    CharData& character = Character();
    // ResetBattleSession copies these three fields into the record, so they are set first. The -1
    // overwrites an event selection that an earlier battle may have left.
    character.OngoingBattle = BattleType::Tournament;
    character.OngoingBattleID = tournamentID;
    character.EventCombatSelection = -1;
    ResetBattleSession(character);  // before the server hears of it, so that it is there whatever happens to the answer
    // The battle type goes out as None here, although the character's own field says Tournament;
    // the action type and the tournament ID tell the battle.
    SendBattleStart(MidTurnActionType::InitTournamentBattle, BattleType::None, tournamentID, 0, [] { Game().ClientActionExecuteSwitch(); });
}

// Sends the start and no more: unlike StartTournamentBattle it neither sets the character's battle
// fields nor writes a record to the device.
void GameManagerBattle::UpdateEventBattleStart(int eventID, BattleType battleType, int eventSelection, Done nextAction) {
    SendBattleStart(MidTurnActionType::InitEventBattle, battleType, eventID, eventSelection, std::move(nextAction));
}

void GameManagerBattle::SendBattleStart(MidTurnActionType start, BattleType battleType, int value1, int value2, Done nextAction) {
    // AddMidTurnAction gives back the queued action itself, and its battle type must be in place
    // before the next call sends the session.
    Game().AddMidTurnAction(start, value1, value2).BattleType = battleType;
    // The ID is taken when the request goes out, so the flag lands on the character who began the
    // battle even if another is current when the answer comes. The flag is set before nextAction
    // runs, which may therefore rely on it.
    Game().SendCurrentSession([nextAction, id = Character().CharID] {
        Server().SetBattleFlag(id, dbPlayerInfo::BattleFlag::Breed);
        Run(nextAction);
    });
}

void GameManagerBattle::BattleReport_SinglePlayer(int charID, const BattleResult& battleResult, int actionComplete, Done onSuccess,
                                                  Fail onFail, bool isForfietBattle) {
    // Drops the actions still waiting. A successful reply brings its own, which
    // OnBattleReportSPSuccess parses.
    Game().ClearClientActoinQueue();
    SinglePlayerData& player = *SinglePlayerData::Instance;
    // Counted before the character is looked up and not taken back on failure. Success adds one
    // more for the report itself: with actionComplete 3 the session's count ends 4 higher.
    if (player.GameSession) player.GameSession->ActionCompleted += actionComplete;
    // An unknown ID fails at once through onFail, without a request.
    if (!Server().FindCharacter(charID)) {
        LogInfo("Battle Report failed PRC_ID " + ToText(charID));
        return Run(std::move(onFail), F::UpdateCharacterBattleEnd_Breed, APIError::CharacterNotExist);
    }
    // Looks up the character being played, which need not be charID. Its action count goes with
    // the report for the server to compare; without a record -1 is sent.
    const dbPlayerCharacter* current = player.CharData ? Server().FindCharacter(player.CharData->CharID) : nullptr;
    Network().UpdateCharacterBattleEnd_Breed(
        Ask<UpdateCharacterBattleEnd_BreedActionReply>(
            F::UpdateCharacterBattleEnd_Breed, "戰鬥報告",
            [=, this](const auto& reply) { OnBattleReportSPSuccess(reply, onSuccess, isForfietBattle); },
            [=, this](APIRequestFunc func, APIError error) {
                // This one error never reaches onFail: the player gets a message and returns to
                // the log-in screen. Other errors go to the caller.
                if (error != APIError::CharacterActionCountNotSync) return Run(onFail, func, error);
                // The next log-in tells whether the server waits for this battle still. Then it goes on from its record.
                Popup::PopupMessage(Localization::Get(LocalizationKeys::AlertTitle_GeneralError),
                                    Localization::Get("BattleReport_ActionNotSync") + "\n" + GameText::APIFuncError(func, error),
                                    [] { Game().ForceReturnLoginScreen(); });
            }),
        charID, ToJson(battleResult), current ? current->PCR_ActionCount : -1, NetworkManager::GetClientLogicVersion(),
        Network().IsOldLogicVersion());
}

void GameManagerBattle::OnBattleReportSPSuccess(const UpdateCharacterBattleEnd_BreedActionReply& reply, Done onSuccess,
                                                bool isForfietBattle) {
    if (isForfietBattle) UINotification::AddNoficationRequest(Localization::Get(LocalizationKeys::UnfinishedBattle_ForfietSuccess));
    // Deleted only on a successful reply. After a failed report this code leaves the record, so
    // the battle can still be taken up from it.
    DeleteBattleSession();
    if (SinglePlayerData::Instance->GameSession) ++SinglePlayerData::Instance->GameSession->ActionCompleted;
    // Undoes the flag set in SendBattleStart, for the character the reply names.
    Server().SetBattleFlag(reply.PCR_ID, dbPlayerInfo::BattleFlag::Empty);
    Game().SetFieldGuideObtainMessage(reply.breedData.UpdatedFieldGuide);
    // Kills come as records of their own, so they are turned into pairs of guide type and ID, the
    // form the message call takes.
    std::vector<ValuePair> fallen;
    for (const EnemyKillRecord& record : reply.breedData.EnemyKillRecords)
        fallen.push_back({static_cast<int>(GuideTypeEnum::NPC), record.ID});
    Game().SetFieldGuideObtainMessage(fallen);
    Game().GetFieldGuideClaimable();
    // The reply is only a reference and may be gone when this callback runs, hence the copies. The
    // actions are parsed once the table update is through, and onSuccess comes last.
    Game().UpdateCSVPart(reply.breedData.PartUpdate, [actions = reply.breedData.clientActionsJson, onSuccess] {
        Game().ParseClientActionJson(actions);
        Run(onSuccess);
    });
}

void GameManagerBattle::AdRewardBattleRestart(bool payGold, Done onSuccess, Fail onFail) {
    // Character() is asked only when there is a current character; otherwise the request carries
    // ID 0.
    const int id = SinglePlayerData::Instance->CharData ? Character().CharID : 0;
    Network().UpdateCharacterAction_Breed_RestartBattle(
        Ask<UpdateCharacterAction_Breed_RestartBattle_Replyobj>(
            F::UpdateCharacterAction_Breed_RestartBattle, "Battle Restart", [=](const auto&) { Run(onSuccess); }, onFail),
        id, "", payGold, NetworkManager::GetClientLogicVersion(), Network().IsOldLogicVersion());
}

// ---- Friends who lend a strike

int GameManagerBattle::GetHelperCount(int perBattleHelpUsed) const {
    // The smaller of what this battle and this day still allow. With 3 a battle and 1 used, 2 are
    // left; with 5 a day and 4 used, the answer is 1.
    const dbConfigGame& config = Server().configGame;
    const int left = config.MaxBattleHelperCountInSameGame - perBattleHelpUsed;
    // Also keeps std::clamp valid, which needs an upper bound not below the lower one.
    if (left <= 0) return 0;
    return std::clamp(config.PlayerMaxDailyBattleHelperCount - Server().playerInfo.PLY_DailyBattleHelperCount, 0, left);
}

// The pointers lead into Server().Friendships and hold only as long as its elements stay where
// they are.
std::vector<const FriendshipInfoCollection*> GameManagerBattle::GetHelperStrikeFriendList(int& helperStrikesUsed) const {
    helperStrikesUsed = 0;
    std::vector<const FriendshipInfoCollection*> helpers;
    for (const FriendshipInfoCollection& friendship : Server().Friendships) {
        const int used = friendship.friendshipInfo.FSI_DailyBattleHelperCount;
        // Added up before the filter, so strikes by friends who can't help any more today still
        // count.
        helperStrikesUsed += used;
        // A helper needs player data, an agreed friendship, strikes left for the day, and a
        // representative skill; the pair of -1 stands for having none.
        if (friendship.playerInfo && friendship.friendshipInfo.FSI_STATUS == FriendshipInfoStatusEnum::Agree &&
            used < Server().configGame.FriendShipDailyBattleHelperCount &&
            GetRepresentiveSkillString(friendship.RepresentativeSkill()) != std::pair(-1, -1))
            helpers.push_back(&friendship);
    }
    return helpers;
}

// Copies the IDs out, so unlike the pointers they stay valid when the friend list changes.
std::vector<int> GameManagerBattle::GetHelperStrikeFriendIDList(int& helperStrikesUsed) const {
    std::vector<int> ids;
    for (const FriendshipInfoCollection* helper : GetHelperStrikeFriendList(helperStrikesUsed)) ids.push_back(helper->FRD_PLY_ID());
    return ids;
}

// ---- The developers' battle of groups

namespace {

// Draws without putting back, from its own copy, so the caller's list stays whole. A short list
// ends the draw early: 6 out of four IDs gives all four in random order.
std::vector<int> RandomSelection(std::vector<int> input, int count) {
    std::vector<int> picked;
    for (; count > 0 && !input.empty(); --count) {
        // Relies on Next leaving out its upper bound, since an index equal to the size would point
        // past the last element.
        const auto pick = input.begin() + TheEngine().Random.Next(0, static_cast<int>(input.size()));
        picked.push_back(*pick);
        input.erase(pick);
    }
    return picked;
}

}  // namespace

void GameManagerBattle::SetRandomTeams(UIElement& entry) {
    // The NPCs alone fill the own team up to kOwnTeam, so player characters left in it would
    // exceed the limit.
    PCR_List.clear();
    const std::vector<int> all = Tables().GetNPCFullListID();
    NPC_List = RandomSelection(all, kOwnTeam);
    // Drawn from the full list again, so the same NPC may stand on both sides.
    OpponentIDList = RandomSelection(all, kOtherTeam);
    RefreshTeamBattlePanel(entry);
}

void GameManagerBattle::SetDefaultTeams(UIElement& entry) {
    PCR_List.clear();
    NPC_List = {13010, 16020, 23020, 25030};
    // Four opponents, within the six that kOtherTeam allows.
    OpponentIDList = {11010, 12040, 16050, 19060};
    RefreshTeamBattlePanel(entry);
}

void GameManagerBattle::ClearTeams(UIElement& entry) {
    // Goes over pointers, since a list of the vectors themselves would clear copies.
    for (std::vector<int>* list : {&PCR_List, &NPC_List, &OpponentIDList}) list->clear();
    RefreshTeamBattlePanel(entry);
}

// Reads the three lists and changes none of them, so it has to be called after each change for the
// panel to match.
void GameManagerBattle::RefreshTeamBattlePanel(UIElement& entry) {
    // Puts the separator before each name but the first.
    const auto add = [](std::string& team, const std::string& name) {
        team += (team.empty() ? "" : Localization::Get("Guild_NameSeparator")) + name;
    };
    const auto addNPCs = [&](std::string& team, const std::vector<int>& ids, const std::string& kind) {
        for (int id : ids)
            if (const CombatCharData* npc = Tables().GetNPCCombatant(id)) add(team, kind + npc->DisplayName);
    };
    std::string players, opponents;
    for (int id : PCR_List)
        if (const dbPlayerCharacter* character = Server().FindCharacter(id))
            add(players, "[PC]" + GameSystem::NameOf(*character, Tables()));
    addNPCs(players, NPC_List, "[NPC]");
    addNPCs(opponents, OpponentIDList, "");
    // Also appears when a list has IDs but none of them could be found, since unknown IDs add no
    // name.
    const std::string none = Localization::Get("點擊以選擇隊伍");
    entry[GuildMode::OwnTeam].SetText(players.empty() ? none : players);
    entry[GuildMode::OtherTeam].SetText(opponents.empty() ? none : opponents);
}

}  // namespace sorvane
