#include <algorithm>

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

template <class Record>
const Record* FindByCharacter(const std::vector<Record>& records, int PCR_ID) {
    const auto found = std::ranges::find(records, PCR_ID, &Record::PCR_CharacterID);
    return found == records.end() ? nullptr : &*found;
}

}  // namespace

// ---- The guild and its departments

void GameManagerGuild::GetGuildData(Done OnSuccess, Fail OnFail) {
    Network().GenericNetworkConnection_GetSectData(Ask<GetSectDataReplyObj>(
        F::GetSectData, "GetGuildData", [=](const auto&) { Run(OnSuccess); }, OnFail));
}

void GameManagerGuild::SetPlayerGuildName(const std::string& GuildName, Done OnSuccess, Fail OnFail) {
    Network().GenericNetworkConnection_InitSectName(
        StringExtension::UTF8Encode(GuildName), Ask<InitSectNameReplyObj>(
                                                    F::InitSectName, "SetPlayerGuildName", [=](const auto&) { Run(OnSuccess); }, OnFail));
}

void GameManagerGuild::GuildDept_Upgrade(int ID, Done OnSuccess, Fail OnFail) {
    Network().GenericNetworkConnection_UpgradeSectDepartment(
        GuildDepartmentID{ID}, 1,
        Ask<UpgradeSectDepartmentReplyObj>(
            F::UpgradeSectDepartment, "GuildDept_Upgrade", [=](const auto&) { Run(OnSuccess); }, OnFail));
}

void GameManagerGuild::GuildDept_UpgradeComplete(Done OnSuccess, Fail OnFail) {
    Network().GenericNetworkConnection_UpgradeSectDepartment_Finish(Ask<UpgradeSectDepartment_FinishReplyObj>(
        F::UpgradeSectDepartment_Finish, "GuildDept_UpgradeComplete", [=](const auto&) { Run(OnSuccess); }, OnFail));
}

void GameManagerGuild::GuildDept_ClaimResource(int, Then<const RedeemRewardResult&> OnSuccess, Fail OnFail) {
    Network().GenericNetworkConnection_RedeemSectDepartment(Ask<RedeemSectDepartment_DailyReplyObj>(
        F::RedeemSectDepartment_Daily, "GuildDept_ClaimResource", [=](const auto& reply) { Run(OnSuccess, reply.redeemReward); }, OnFail));
}

void GameManagerGuild::GuildDept_CapitalProcurement(const std::vector<int>& PCR_IDs, Done OnSuccess, Fail OnFail) {
    Network().GenericNetworkConnection_SetSectDepartmentAction_Star(
        GuildDepartmentID::HQ, PCR_IDs,
        Ask<SetSectDepartmentAction_StarReplyObj>(
            F::SetSectDepartmentAction_Star, "GuildDept_CapitalProcurement", [=](const auto&) { Run(OnSuccess); }, OnFail));
}

void GameManagerGuild::GuildDept_SetCombatSkillTrainee(int DeptID, int PCR_ID, int SkillID, Done OnSuccess, Fail OnFail) {
    Network().GenericNetworkConnection_SetSectDepartment_Skill(
        GuildDepartmentID{DeptID}, PCR_ID, SkillID,
        Ask<SetSectDepartment_SkillReplyObj>(
            F::SetSectDepartment_Skill, "GuildDept_SetCombatSkillTrainee", [=](const auto&) { Run(OnSuccess); }, OnFail));
}

const std::vector<GuildDepartmentData>& GameManagerGuild::TempGuildDeptData() { return Tables().GuildDepartments; }

const GuildDepartmentData* GameManagerGuild::GetGuildDeptData(int ID) const {
    const auto& rows = TempGuildDeptData();
    const auto row = std::ranges::find(rows, GuildDepartmentID{ID}, &GuildDepartmentData::DepartmentID);
    return row == rows.end() ? nullptr : &*row;
}

int GameManagerGuild::GetGuildHQLevel() const {
    const dbSectPlayerDepartment* headquarters = Server().GetSectDepartment(dbSectPlayerDepartment::GetDepartmentEnum_TotalLevel());
    return headquarters ? headquarters->SPD_Level : 0;
}

int GameManagerGuild::GetGuildCapitalCurrent() const { return Server().Sect ? Server().Sect->SEC_Coin : 0; }

int GameManagerGuild::GetDeptUpgradeCost(int DeptID) const {
    const GuildDepartmentData* row = GetGuildDeptData(DeptID);
    return row ? row->UpgradeCost(GetSectPlayerDepartment(DeptID).SPD_Level + 1) : 0;
}

bool GameManagerGuild::IsGuildBuildSlotAvaliable() const {
    const auto underConstruction =
        std::ranges::count_if(Server().SectDepartment, [](const auto& built) { return !built.IS_BuildingFree(); });
    return Server().Sect && underConstruction < Server().Sect->SEC_BuildSlotCount;
}

std::optional<int> GameManagerGuild::MinutesToYield(int DeptID) const {
    const GuildDepartmentData* row = GetGuildDeptData(DeptID);
    const dbSectPlayerDepartment built = GetSectPlayerDepartment(DeptID);
    if (!row || built.SPD_Level < 1 || row->DepartmentID >= GuildDepartmentID::Pool) return std::nullopt;
    const auto department = GuildDepartment::GetDepartment(row->DepartmentID, *row);
    return department ? department->MinutesToReward(built, GameManager::ServerTimeRef()) : std::nullopt;
}

int GameManagerGuild::MinutesToFirst(const std::vector<GuildDepartmentID>& departments) const {
    std::optional<int> first;
    for (const GuildDepartmentID id : departments)
        if (const std::optional<int> minutes = MinutesToYield(static_cast<int>(id))) first = std::min(first.value_or(*minutes), *minutes);
    return first.value_or(0);
}

int GameManagerGuild::GetGuildTime_DailyRewardGold() const { return MinutesToFirst({GuildDepartmentID::Tech}); }
int GameManagerGuild::GetGuildTime_DailyRewardSoul() const { return MinutesToFirst({GuildDepartmentID::Alchemy}); }
int GameManagerGuild::GetGuildTime_TimerRewardGold() const {
    return MinutesToFirst({GuildDepartmentID::Purchasing, GuildDepartmentID::Research});
}
int GameManagerGuild::GetGuildTime_TimerRewardSoul() const {
    return MinutesToFirst({GuildDepartmentID::Inventory, GuildDepartmentID::HealthCare});
}

int GameManagerGuild::GetTrainCourseSlotAvaliability(int ID, int& MaxCount) const {
    const GuildDepartmentData* row = GetGuildDeptData(ID);
    const dbSectPlayerDepartment built = GetSectPlayerDepartment(ID);
    const bool trains = row && built.SPD_Level > 0 && row->DepartmentID >= GuildDepartmentID::Recreation &&
                        row->DepartmentID <= GuildDepartmentID::BattleStage;
    MaxCount = trains ? GuildDepartment::GetDepartment(row->DepartmentID, *row)->GetCapacityBonus(built).value_or(0) : 0;
    const CivilDate today = GameManager::ServerTimeRef().Date();
    const auto used =
        std::ranges::count_if(Server().SectCharacterPlus, [=](const auto& each) { return each.SPC_LastUpdateTime.Date() == today; });
    return std::max(0, MaxCount - static_cast<int>(used));
}

dbSectPlayerDepartment GameManagerGuild::GetSectPlayerDepartment(int ID) {
    const dbSectPlayerDepartment* built = Server().GetSectDepartment(GuildDepartmentID{ID});
    return built ? *built : dbSectPlayerDepartment();
}

bool GameManagerGuild::CanAffordGuildPointExchange(int Cost, bool PlayNotification) const {
    const bool canAfford = GetGuildCapitalCurrent() >= Cost;
    if (!canAfford && PlayNotification) UINotification::AddNoficationRequest(Localization::Get("Guild_NotEnoughExPoints"));
    return canAfford;
}

// ---- Events and their battles

void GameManagerGuild::GuildMode_Event_StartBattle(int GuildEventID, int GuildEventStage, const std::vector<int>& GuildCharIDs,
                                                   Then<const dbSectPlayerStage&> OnSuccess, Fail OnFail) {
    Network().GenericNetworkConnection_SectEventStartBattle(
        GuildEventID, GuildEventStage, GuildCharIDs.at(0),
        Ask<SectEventStartBattleReplyObj>(
            F::SectEventStartBattle, "Start Guild Battle - Self", [=](const auto& reply) { Run(OnSuccess, reply.sectStage); }, OnFail));
}

void GameManagerGuild::GuildMode_Event_BattleReport(
    const BattleResult& battleResult, int STE_ID, int StageIndex, const std::vector<int>& GuildCharIDs,
    Then<const RedeemRewardResult&, const dbSectPlayerStage&, const dbSectPlayerEvent&> OnSuccess, Fail OnFail) {
    Network().GenericNetworkConnection_SectEventBattleFinish(
        STE_ID, StageIndex, GuildCharIDs.at(0), ToJson(battleResult),
        Ask<SectEventBattleFinishReplyObj>(
            F::SectEventBattleFinish, "Guild Self BattleReport",
            [=](const auto& reply) { Run(OnSuccess, reply.rewardResult, reply.sectStage, reply.sectEventPlayer); }, OnFail));
}

void GameManagerGuild::GuildMode_Event_GetHelpRequestList(Done OnSuccess, Fail OnFail) {
    Network().GenericNetworkConnection_GetSectFriendRequestList(Ask<GetSectFriendRequestListReplyObj>(
        F::GetSectFriendRequestList, "Guild Get Help Request List", [=](const auto&) { Run(OnSuccess); }, OnFail));
}

void GameManagerGuild::GuildMode_Event_SendHelpRequest(int STE_ID, int stageIndex, int FRD_PLY_ID, Done OnSuccess, Fail OnFail) {
    Network().GenericNetworkConnection_RequestSectFriendAessistance(
        STE_ID, stageIndex, FRD_PLY_ID,
        Ask<RequestSectFriendAessistanceReplyObj>(
            F::RequestSectFriendAessistance, "Guild Send Help Request", [=](const auto&) { Run(OnSuccess); }, OnFail));
}

void GameManagerGuild::GuildMode_Event_StartBattleAssist(int AssistTargetPLY_ID, const std::vector<int>& GuildCharIDs, Done OnSuccess,
                                                         Fail OnFail) {
    Network().GenericNetworkConnection_AttackSectFriendBoss(
        AssistTargetPLY_ID, GuildCharIDs.at(0),
        Ask<AttackSectFriendBossReplyObj>(
            F::AttackSectFriendBoss, "Start Guild Battle - Friend Request", [=](const auto&) { Run(OnSuccess); }, OnFail));
}

void GameManagerGuild::GuildMode_Event_BattleAssistReport(
    int Assist_PLY_ID, const std::vector<int>& BattleRoster, const BattleResult& battleResult,
    Then<const RedeemRewardResult&, const dbSectPlayerFriendRequestRecord&, const dbSectPlayerEvent&> OnSuccess, Fail OnFail) {
    Network().GenericNetworkConnection_AttackSectFriendBossFinish(Assist_PLY_ID, BattleRoster.at(0), ToJson(battleResult),
                                                                  Ask<AttackSectFriendBossFinishReplyObj>(
                                                                      F::AttackSectFriendBossFinish, "Report Battle - Friend Request",
                                                                      [=](const auto& reply) {
                                                                          Run(OnSuccess, reply.rewardResult.value_or(RedeemRewardResult()),
                                                                              reply.sectPlayerFriendRequestRecord, reply.sectEventPlayer);
                                                                      },
                                                                      OnFail));
}

// ---- Rankings

void GameManagerGuild::GetRanking_CurrentSchedule(Done OnSuccess, Fail OnFail) {
    Network().GenericNetworkConnection_GetCurrentRankingSchedule(Ask<GetCurrentRankingScheduleReplyObj>(
        F::GetCurrentRankingSchedule, "Get Current Ranking Schedule", [=](const auto&) { Run(OnSuccess); }, OnFail));
}

void GameManagerGuild::GetRanking_PastSchedule(Done OnSuccess, Fail OnFail) {
    Network().GenericNetworkConnection_GetRankingSchedule(
        "Dunno", 1,
        Ask<GetRankingScheduleReplyObj>(
            F::GetRankingSchedule, "Get Past Ranking Schedule", [=](const auto&) { Run(OnSuccess); }, OnFail));
}

void GameManagerGuild::GetRankingDetails(int RankingID, int PageIndex, Done OnSuccess, Fail OnFail) {
    Network().GenericNetworkConnection_GetRankingDetail(
        RankingID, PageIndex,
        Ask<StringsReplyObj>(
            F::GetRankingDetail, "Get Ranking Details", [=](const auto&) { Run(OnSuccess); }, OnFail));
}

// ---- The player's characters in the guild

std::optional<GuildCharData> GameManagerGuild::GetGuildCharData(int PCR_ID) {
    const dbPlayerCharacter* character = Server().FindCharacter(PCR_ID);
    if (!character) return LogError("Invalid PCR_ID " + ToText(PCR_ID)), std::nullopt;
    const dbSectPlayerCharacterPlus* plus = FindByCharacter(Server().SectCharacterPlus, PCR_ID);
    return GameSystem::dbPlayerCharacterToGuildCharData(*character, plus ? plus->SPC_Detail : "", Tables());
}

std::vector<GuildCharData> GameManagerGuild::GetGuildCharDataFullList() {
    std::vector<GuildCharData> list;
    for (const dbPlayerCharacter& character : Server().PlayerCharacters)
        if (std::optional<GuildCharData> data = GetGuildCharData(character.PCR_ID)) list.push_back(std::move(*data));
    return list;
}

// A day after it was made, and once it has rested from its last challenge.
bool GameManagerGuild::IsGuildCharAvaliable(int PCR_ID, int) const {
    const dbPlayerCharacter* character = Server().FindCharacter(PCR_ID);
    if (!character || (GameManager::ServerTimeRef() - character->PCR_CreateDate).TotalSeconds() < 24 * 60 * 60) return false;
    const dbSectPlayerCharacterChallenge* challenge = FindByCharacter(Server().SectPlayerCharacterChallenge, PCR_ID);
    return !challenge || challenge->PCC_ChallengeCount <= 0;
}

std::vector<int> GameManagerGuild::GetGuildCharActionSelectionPool(int) const {
    std::vector<int> pool;
    for (const dbPlayerCharacter& character : Server().PlayerCharacters)
        if (IsGuildCharAvaliable(character.PCR_ID)) pool.push_back(character.PCR_ID);
    return pool;
}

bool GameManagerGuild::IsNewObtainNPC(int ID) {
    const auto& known = Server().UnlockedNPC;
    return std::ranges::find(known, ID, &dbPlayerUnlockNPC::PUN_CharacterID) == known.end();
}

void GameManagerGuild::GetGuildPointExchangeList(Done OnSuccess, Fail OnFail) {
    Network().GenericNetworkConnection_GetSectExChangeList(
        0, 0, 0,
        Ask<GetSectExChangeListReplyObj>(
            F::GetSectExChangeList, "GetGuildPointExchangeList", [=](const auto&) { Run(OnSuccess); }, OnFail));
}

void GameManagerGuild::Guild_OnPointExchangePurchase(int SED_ID, int Amount, Then<const RedeemRewardResult&> OnSuccess, Fail OnFail) {
    Network().GenericNetworkConnection_ExchangeSectExchangeItem(
        SED_ID, Amount,
        Ask<ExchangeSectExchangeItemReplyObj>(
            F::ExchangeSectExchangeItem, "GuildPointExchangeItem", [=](const auto& reply) { Run(OnSuccess, reply.rewardResult); }, OnFail));
}

}  // namespace sorvane
