/*
 * Carries the guild's requests to the server and answers questions about its state from records
 * already held. Requests go through Ask and Network() and finish in one of two actions. The
 * queries join two sources: Tables() gives the fixed rows for each department, and Server() gives
 * what the player has built, with its level and times. A department without a record is treated as
 * not built, and most queries then answer with 0 or nothing. Costs, limits, yield times and
 * training slots all rest on GetGuildDeptData and the department records.
 */
#include <algorithm>

#include "foundation/DateTimeExtension.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "foundation/StringExtension.h"
#include "game/Requests.h"
#include "model/BattleResult.h"
#include "model/GameData.h"
#include "model/GuildCharData.h"
#include "server/client/ClientData.h"
#include "server/client/CollectionReplies.h"
#include "server/client/GuildReplies.h"
#include "server/records/GuildDepartment.h"
#include "server/records/SavedCharacters.h"
#include "tables/Localization.h"
#include "ui/UINotification.h"

// The guild, which the server calls a sect: what is asked of it, and what the player's records say.

namespace sorvane {

namespace {

// Works for any record with a PCR_CharacterID. The pointer leads into the vector itself, so it
// must not be kept across a change to that vector; null means that the character has no record.
template <class Record>
const Record* FindByCharacter(const std::vector<Record>& records, int pcrID) {
    const auto found = std::ranges::find(records, pcrID, &Record::PCR_CharacterID);
    return found == records.end() ? nullptr : &*found;
}

}  // namespace

// ---- The guild and its departments

void GameManagerGuild::GetGuildData(Done onSuccess, Fail onFail) {
    Network().GenericNetworkConnection_GetSectData(Ask<GetSectDataReplyObj>(
        F::GetSectData, "GetGuildData", [=](const auto&) { Run(onSuccess); }, onFail));
}

void GameManagerGuild::SetPlayerGuildName(const std::string& guildName, Done onSuccess, Fail onFail) {
    Network().GenericNetworkConnection_InitSectName(
        StringExtension::UTF8Encode(guildName), Ask<InitSectNameReplyObj>(
                                                    F::InitSectName, "SetPlayerGuildName", [=](const auto&) { Run(onSuccess); }, onFail));
}

void GameManagerGuild::GuildDept_Upgrade(int id, Done onSuccess, Fail onFail) {
    Network().GenericNetworkConnection_UpgradeSectDepartment(
        GuildDepartmentID{id}, 1,
        Ask<UpgradeSectDepartmentReplyObj>(
            F::UpgradeSectDepartment, "GuildDept_Upgrade", [=](const auto&) { Run(onSuccess); }, onFail));
}

void GameManagerGuild::GuildDept_UpgradeComplete(Done onSuccess, Fail onFail) {
    // The request names no department, so the caller cannot choose which upgrade to finish.
    Network().GenericNetworkConnection_UpgradeSectDepartment_Finish(Ask<UpgradeSectDepartment_FinishReplyObj>(
        F::UpgradeSectDepartment_Finish, "GuildDept_UpgradeComplete", [=](const auto&) { Run(onSuccess); }, onFail));
}

// The id is ignored: the request carries no department, and the call does the same whatever is
// passed. The action gets the reward from the reply.
void GameManagerGuild::GuildDept_ClaimResource(int, Then<const RedeemRewardResult&> onSuccess, Fail onFail) {
    Network().GenericNetworkConnection_RedeemSectDepartment(Ask<RedeemSectDepartment_DailyReplyObj>(
        F::RedeemSectDepartment_Daily, "GuildDept_ClaimResource", [=](const auto& reply) { Run(onSuccess, reply.redeemReward); }, onFail));
}

void GameManagerGuild::GuildDept_CapitalProcurement(const std::vector<int>& pcrIDs, Done onSuccess, Fail onFail) {
    // The department is fixed to HQ; the caller chooses just the characters.
    Network().GenericNetworkConnection_SetSectDepartmentAction_Star(
        GuildDepartmentID::HQ, pcrIDs,
        Ask<SetSectDepartmentAction_StarReplyObj>(
            F::SetSectDepartmentAction_Star, "GuildDept_CapitalProcurement", [=](const auto&) { Run(onSuccess); }, onFail));
}

void GameManagerGuild::GuildDept_SetCombatSkillTrainee(int deptID, int pcrID, int skillID, Done onSuccess, Fail onFail) {
    Network().GenericNetworkConnection_SetSectDepartment_Skill(
        GuildDepartmentID{deptID}, pcrID, skillID,
        Ask<SetSectDepartment_SkillReplyObj>(
            F::SetSectDepartment_Skill, "GuildDept_SetCombatSkillTrainee", [=](const auto&) { Run(onSuccess); }, onFail));
}

// Hands out the table's own rows by reference, so pointers found in them, as in GetGuildDeptData,
// do not point into a temporary copy.
const std::vector<GuildDepartmentData>& GameManagerGuild::TempGuildDeptData() { return Tables().GuildDepartments; }

// Null for an id without a row, which callers have to test before using it.
const GuildDepartmentData* GameManagerGuild::GetGuildDeptData(int id) const {
    const auto& rows = TempGuildDeptData();
    const auto row = std::ranges::find(rows, GuildDepartmentID{id}, &GuildDepartmentData::DepartmentID);
    return row == rows.end() ? nullptr : &*row;
}

// 0 stands for headquarters that are not built, which GetGuildLevelLimit relies on.
int GameManagerGuild::GetGuildHQLevel() const {
    const dbSectPlayerDepartment* headquarters = Server().GetSectDepartment(dbSectPlayerDepartment::GetDepartmentEnum_TotalLevel());
    return headquarters ? headquarters->SPD_Level : 0;
}

// Adds up the levels of all department records, headquarters included: levels 3, 2 and 1 give 6.
int GameManagerGuild::GetGuildLevels() const {
    int levels = 0;
    for (const dbSectPlayerDepartment& built : Server().SectDepartment) levels += built.SPD_Level;
    return levels;
}

int GameManagerGuild::GetGuildLevelLimit() const {
    const GuildDepartmentID id = dbSectPlayerDepartment::GetDepartmentEnum_TotalLevel();
    const GuildDepartmentData* row = GetGuildDeptData(static_cast<int>(id));
    // A level of at least 1 also proves that the record exists, because GetGuildHQLevel gives 0
    // without one. That is what allows the next line to dereference GetSectDepartment.
    if (!row || GetGuildHQLevel() < 1) return 0;
    return GuildDepartment::GetDepartment(id, *row)->GetCapacityBonus(*Server().GetSectDepartment(id)).value_or(0);
}

// Without a guild the capital reads as 0, so the affordability test needs no case of its own.
int GameManagerGuild::GetGuildCapitalCurrent() const { return Server().Sect ? Server().Sect->SEC_Coin : 0; }

int GameManagerGuild::GetDeptUpgradeCost(int deptID) const {
    const GuildDepartmentData* row = GetGuildDeptData(deptID);
    // The price is that of the next level: a department at level 2 asks for the cost of level 3.
    // The 0 for an unknown id means that there is no row, not that the upgrade is free.
    return row ? row->UpgradeCost(GetSectPlayerDepartment(deptID).SPD_Level + 1) : 0;
}

bool GameManagerGuild::IsGuildBuildSlotAvaliable() const {
    // Counts the departments whose building is not free, and each of them takes a slot. With 2
    // slots, one under construction leaves room and two do not. Without a guild the answer is
    // false, and the slot count is not read.
    const auto underConstruction =
        std::ranges::count_if(Server().SectDepartment, [](const auto& built) { return !built.IS_BuildingFree(); });
    return Server().Sect && underConstruction < Server().Sect->SEC_BuildSlotCount;
}

std::optional<int> GameManagerGuild::MinutesToYield(int deptID) const {
    const GuildDepartmentData* row = GetGuildDeptData(deptID);
    const dbSectPlayerDepartment built = GetSectPlayerDepartment(deptID);
    // The last test leans on the order of the enumerators: Pool and whatever follows it give no
    // yield time. A new department therefore has to be placed on the right side of Pool.
    if (!row || built.SPD_Level < 1 || row->DepartmentID >= GuildDepartmentID::Pool) return std::nullopt;
    const auto department = GuildDepartment::GetDepartment(row->DepartmentID, *row);
    return department ? department->MinutesToReward(built, GameManager::ServerTimeRef()) : std::nullopt;
}

// Departments that give no time are skipped. The first time found seeds the minimum through
// value_or: with 30 and then 12, first becomes 30 and then 12. If none gives a time the result is
// 0, which a caller cannot tell from a yield due in 0 minutes.
int GameManagerGuild::MinutesToFirst(const std::vector<GuildDepartmentID>& departments) const {
    std::optional<int> first;
    for (const GuildDepartmentID id : departments)
        if (const std::optional<int> minutes = MinutesToYield(static_cast<int>(id))) first = std::min(first.value_or(*minutes), *minutes);
    return first.value_or(0);
}

int GameManagerGuild::GetGuildTime_DailyRewardGold() const { return MinutesToFirst({GuildDepartmentID::Tech}); }
int GameManagerGuild::GetGuildTime_DailyRewardSoul() const { return MinutesToFirst({GuildDepartmentID::Alchemy}); }
// Two departments feed this timer, and the earlier of them decides. If just one is built, its time
// is used alone.
int GameManagerGuild::GetGuildTime_TimerRewardGold() const {
    return MinutesToFirst({GuildDepartmentID::Purchasing, GuildDepartmentID::Research});
}
int GameManagerGuild::GetGuildTime_TimerRewardSoul() const {
    return MinutesToFirst({GuildDepartmentID::Inventory, GuildDepartmentID::HealthCare});
}

int GameManagerGuild::GetTrainCourseSlotAvaliability(int id, int& maxCount) const {
    const GuildDepartmentData* row = GetGuildDeptData(id);
    const dbSectPlayerDepartment built = GetSectPlayerDepartment(id);
    // Training departments are the enumerators from Recreation to BattleStage, both included, so
    // their order matters here too. Because the row is tested first, the capacity lookup below can
    // dereference it.
    const bool trains = row && built.SPD_Level > 0 && row->DepartmentID >= GuildDepartmentID::Recreation &&
                        row->DepartmentID <= GuildDepartmentID::BattleStage;
    // maxCount is written on every path, and is 0 for a department that does not train or is not
    // built.
    maxCount = trains ? GuildDepartment::GetDepartment(row->DepartmentID, *row)->GetCapacityBonus(built).value_or(0) : 0;
    // Dates are compared, not spans of time, so a slot comes back when the server's date changes
    // rather than 24 hours after its use.
    const CivilDate today = ServerDay(GameManager::ServerTimeRef()).Date();
    // Every character record updated today is counted, whichever department was asked about.
    const auto used = std::ranges::count_if(Server().SectCharacterPlus,
                                            [=](const auto& each) { return ServerDay(each.SPC_LastUpdateTime).Date() == today; });
    // With 3 slots and 2 used, 1 is left. With 3 slots and 4 used the difference is -1, and the
    // result is held at 0.
    return std::max(0, maxCount - static_cast<int>(used));
}

// Returns a copy, and a default record for a department that is not built, so callers can read the
// level without a null test. Changing the copy does not change the server's data.
dbSectPlayerDepartment GameManagerGuild::GetSectPlayerDepartment(int id) {
    const dbSectPlayerDepartment* built = Server().GetSectDepartment(GuildDepartmentID{id});
    return built ? *built : dbSectPlayerDepartment();
}

bool GameManagerGuild::CanAffordGuildPointExchange(int cost, bool playNotification) const {
    // Having exactly the cost is enough: 100 points pay for 100. The note appears just when the
    // points fall short and the caller asked for it.
    const bool canAfford = GetGuildCapitalCurrent() >= cost;
    if (!canAfford && playNotification) UINotification::AddNoficationRequest(Localization::Get("Guild_NotEnoughExPoints"));
    return canAfford;
}

// ---- Events and their battles

void GameManagerGuild::GuildMode_Event_StartBattle(int guildEventID, int guildEventStage, const std::vector<int>& guildCharIDs,
                                                   Then<const dbSectPlayerStage&> onSuccess, Fail onFail) {
    // Of the list only the first character is sent. An empty list makes at(0) throw before any
    // request goes out, so callers must pass at least one id.
    Network().GenericNetworkConnection_SectEventStartBattle(
        guildEventID, guildEventStage, guildCharIDs.at(0),
        Ask<SectEventStartBattleReplyObj>(
            F::SectEventStartBattle, "Start Guild Battle - Self", [=](const auto& reply) { Run(onSuccess, reply.sectStage); }, onFail));
}

void GameManagerGuild::GuildMode_Event_BattleReport(
    const BattleResult& battleResult, int steID, int stageIndex, const std::vector<int>& guildCharIDs,
    Then<const RedeemRewardResult&, const dbSectPlayerStage&, const dbSectPlayerEvent&> onSuccess, Fail onFail) {
    // The same first character is named in the report, so the roster should come in the order used
    // at the start of the battle.
    Network().GenericNetworkConnection_SectEventBattleFinish(
        steID, stageIndex, guildCharIDs.at(0), ToJson(battleResult),
        Ask<SectEventBattleFinishReplyObj>(
            F::SectEventBattleFinish, "Guild Self BattleReport",
            [=](const auto& reply) { Run(onSuccess, reply.rewardResult, reply.sectStage, reply.sectEventPlayer); }, onFail));
}

void GameManagerGuild::GuildMode_Event_GetHelpRequestList(Done onSuccess, Fail onFail) {
    Network().GenericNetworkConnection_GetSectFriendRequestList(Ask<GetSectFriendRequestListReplyObj>(
        F::GetSectFriendRequestList, "Guild Get Help Request List", [=](const auto&) { Run(onSuccess); }, onFail));
}

void GameManagerGuild::GuildMode_Event_SendHelpRequest(int steID, int stageIndex, int frdPlyID, Done onSuccess, Fail onFail) {
    Network().GenericNetworkConnection_RequestSectFriendAessistance(
        steID, stageIndex, frdPlyID,
        Ask<RequestSectFriendAessistanceReplyObj>(
            F::RequestSectFriendAessistance, "Guild Send Help Request", [=](const auto&) { Run(onSuccess); }, onFail));
}

void GameManagerGuild::GuildMode_Event_StartBattleAssist(int assistTargetID, const std::vector<int>& guildCharIDs, Done onSuccess,
                                                         Fail onFail) {
    // An assist is addressed by its target alone, without event or stage, unlike a battle of the
    // player's own.
    Network().GenericNetworkConnection_AttackSectFriendBoss(
        assistTargetID, guildCharIDs.at(0),
        Ask<AttackSectFriendBossReplyObj>(
            F::AttackSectFriendBoss, "Start Guild Battle - Friend Request", [=](const auto&) { Run(onSuccess); }, onFail));
}

void GameManagerGuild::GuildMode_Event_BattleAssistReport(
    int assistPlyID, const std::vector<int>& battleRoster, const BattleResult& battleResult,
    Then<const RedeemRewardResult&, const dbSectPlayerFriendRequestRecord&, const dbSectPlayerEvent&> onSuccess, Fail onFail) {
    Network().GenericNetworkConnection_AttackSectFriendBossFinish(assistPlyID, battleRoster.at(0), ToJson(battleResult),
                                                                  Ask<AttackSectFriendBossFinishReplyObj>(
                                                                      F::AttackSectFriendBossFinish, "Report Battle - Friend Request",
                                                                      [=](const auto& reply) {
                                                                          Run(onSuccess, reply.rewardResult.value_or(RedeemRewardResult()),
                                                                              reply.sectPlayerFriendRequestRecord, reply.sectEventPlayer);
                                                                      },
                                                                      onFail));
}

// ---- Rankings

void GameManagerGuild::GetRanking_CurrentSchedule(Done onSuccess, Fail onFail) {
    Network().GenericNetworkConnection_GetCurrentRankingSchedule(Ask<GetCurrentRankingScheduleReplyObj>(
        F::GetCurrentRankingSchedule, "Get Current Ranking Schedule", [=](const auto&) { Run(onSuccess); }, onFail));
}

void GameManagerGuild::GetRanking_PastSchedule(Done onSuccess, Fail onFail) {
    Network().GenericNetworkConnection_GetRankingSchedule(
        "Dunno", 1,
        Ask<GetRankingScheduleReplyObj>(
            F::GetRankingSchedule, "Get Past Ranking Schedule", [=](const auto&) { Run(onSuccess); }, onFail));
}

void GameManagerGuild::GetRankingDetails(int rankingID, int pageIndex, Done onSuccess, Fail onFail) {
    // The action is told just that the answer has come; the strings in the reply are not handed to
    // it.
    Network().GenericNetworkConnection_GetRankingDetail(
        rankingID, pageIndex,
        Ask<StringsReplyObj>(
            F::GetRankingDetail, "Get Ranking Details", [=](const auto&) { Run(onSuccess); }, onFail));
}

// ---- The player's characters in the guild

std::optional<GuildCharData> GameManagerGuild::GetGuildCharData(int pcrID) {
    const dbPlayerCharacter* character = Server().FindCharacter(pcrID);
    // The comma operator logs first and then returns nullopt, so an unknown id leaves a trace in
    // the log.
    if (!character) return LogError("Invalid PCR_ID " + ToText(pcrID)), std::nullopt;
    const dbSectPlayerCharacterPlus* plus = FindByCharacter(Server().SectCharacterPlus, pcrID);
    // A missing plus record is no failure: the character is converted with an empty detail text.
    return GameSystem::dbPlayerCharacterToGuildCharData(*character, plus ? plus->SPC_Detail : "", Tables());
}

// Follows the order of the player's characters. Each is looked up again by its id, so the list is
// built by the same rules as a single request.
std::vector<GuildCharData> GameManagerGuild::GetGuildCharDataFullList() {
    std::vector<GuildCharData> list;
    for (const dbPlayerCharacter& character : Server().PlayerCharacters)
        if (std::optional<GuildCharData> data = GetGuildCharData(character.PCR_ID)) list.push_back(std::move(*data));
    return list;
}

// A day after it was made, and once it has rested from its last challenge.
bool GameManagerGuild::IsGuildCharAvaliable(int pcrID, int) const {
    const dbPlayerCharacter* character = Server().FindCharacter(pcrID);
    // The limit is 86400 seconds. A character made 23 hours ago, 82800 seconds, is refused, and
    // one made exactly 24 hours ago passes. An unknown id is refused as well.
    if (!character || (GameManager::ServerTimeRef() - character->PCR_CreateDate).TotalSeconds() < 24 * 60 * 60) return false;
    const dbSectPlayerCharacterChallenge* challenge = FindByCharacter(Server().SectPlayerCharacterChallenge, pcrID);
    // Having no challenge record counts as rested, and so does a count of 0.
    return !challenge || challenge->PCC_ChallengeCount <= 0;
}

// The parameter is unused, so the pool is the same for any value: every character that passes
// IsGuildCharAvaliable, in the order of the records.
std::vector<int> GameManagerGuild::GetGuildCharActionSelectionPool(int) const {
    std::vector<int> pool;
    for (const dbPlayerCharacter& character : Server().PlayerCharacters)
        if (IsGuildCharAvaliable(character.PCR_ID)) pool.push_back(character.PCR_ID);
    return pool;
}

// True while the id is absent from the unlocked records, so ask before the unlock is entered
// there; afterwards the answer is false.
bool GameManagerGuild::IsNewObtainNPC(int id) {
    const auto& known = Server().UnlockedNPC;
    return std::ranges::find(known, id, &dbPlayerUnlockNPC::PUN_CharacterID) == known.end();
}

void GameManagerGuild::GetGuildPointExchangeList(Done onSuccess, Fail onFail) {
    Network().GenericNetworkConnection_GetSectExChangeList(
        0, 0, 0,
        Ask<GetSectExChangeListReplyObj>(
            F::GetSectExChangeList, "GetGuildPointExchangeList", [=](const auto&) { Run(onSuccess); }, onFail));
}

void GameManagerGuild::Guild_OnPointExchangePurchase(int sedID, int amount, Then<const RedeemRewardResult&> onSuccess, Fail onFail) {
    // The points are not checked here. A caller that wants to warn the player first can use
    // CanAffordGuildPointExchange.
    Network().GenericNetworkConnection_ExchangeSectExchangeItem(
        sedID, amount,
        Ask<ExchangeSectExchangeItemReplyObj>(
            F::ExchangeSectExchangeItem, "GuildPointExchangeItem", [=](const auto& reply) { Run(onSuccess, reply.rewardResult); }, onFail));
}

}  // namespace sorvane
