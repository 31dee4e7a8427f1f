#include "server/client/GuildReplies.h"
#include "server/client/NetworkManager.h"

// Requests of the guild mode.

namespace sorvane {

using F = APIRequestFunc;

void NetworkManager::GenericNetworkConnection_GetSectData(Listener<GetSectDataReplyObj> listener) {
    Send(std::move(listener), F::GetSectData);
}
void NetworkManager::GenericNetworkConnection_InitSectName(const std::string& Name_UTF8, Listener<InitSectNameReplyObj> listener) {
    Send(std::move(listener), F::InitSectName, {Name_UTF8});
}
void NetworkManager::GenericNetworkConnection_UpgradeSectDepartment(GuildDepartmentID SPD_ID, int targetLevel,
                                                                    Listener<UpgradeSectDepartmentReplyObj> listener) {
    Send(std::move(listener), F::UpgradeSectDepartment, {SPD_ID, targetLevel});
}
void NetworkManager::GenericNetworkConnection_UpgradeSectDepartment_Finish(Listener<UpgradeSectDepartment_FinishReplyObj> listener) {
    Send(std::move(listener), F::UpgradeSectDepartment_Finish);
}
void NetworkManager::GenericNetworkConnection_RedeemSectDepartment(Listener<RedeemSectDepartment_DailyReplyObj> listener) {
    Send(std::move(listener), F::RedeemSectDepartment_Daily);
}
void NetworkManager::GenericNetworkConnection_SetSectDepartmentAction_Star(GuildDepartmentID SPD_ID, const std::vector<int>& PCR_IDs,
                                                                           Listener<SetSectDepartmentAction_StarReplyObj> listener) {
    Send(std::move(listener), F::SetSectDepartmentAction_Star, {SPD_ID, PCR_IDs});
}
void NetworkManager::GenericNetworkConnection_SetSectDepartment_Skill(GuildDepartmentID SPD_ID, int PCR_ID, int SkillID,
                                                                      Listener<SetSectDepartment_SkillReplyObj> listener) {
    Send(std::move(listener), F::SetSectDepartment_Skill,
         SetSectDepartment_SkillRequest{.SPD_ID = SPD_ID, .PCR_ID = PCR_ID, .SkillID = SkillID});
}
// The server knows which event is on, and takes no argument.
void NetworkManager::GenericNetworkConnection_GetSectEvent(int /*STE_ID*/, Listener<GetSectEventReplyObj> listener) {
    Send(std::move(listener), F::GetSectEvent);
}
void NetworkManager::GenericNetworkConnection_SectEventStartBattle(int STE_ID, int stageIndex, int Character,
                                                                   Listener<SectEventStartBattleReplyObj> listener) {
    Send(std::move(listener), F::SectEventStartBattle,
         SectEventStartBattleRequest{.STE_ID = STE_ID, .StageIndex = stageIndex, .PCR_ID = Character});
}
void NetworkManager::GenericNetworkConnection_SectEventBattleFinish(int STE_ID, int stageIndex, int characterID,
                                                                    const std::string& battlereport,
                                                                    Listener<SectEventBattleFinishReplyObj> listener) {
    Send(std::move(listener), F::SectEventBattleFinish,
         SectEventBattleFinishRequest{.STE_ID = STE_ID, .StageIndex = stageIndex, .PCR_ID = characterID, .Battle = battlereport});
}
void NetworkManager::GenericNetworkConnection_GetSectFriendRequestList(Listener<GetSectFriendRequestListReplyObj> listener) {
    Send(std::move(listener), F::GetSectFriendRequestList);
}
void NetworkManager::GenericNetworkConnection_RequestSectFriendAessistance(int STE_ID, int stageIndex, int ply_id_friend,
                                                                           Listener<RequestSectFriendAessistanceReplyObj> listener) {
    Send(std::move(listener), F::RequestSectFriendAessistance,
         RequestSectFriendAessistanceRequest{.STE_ID = STE_ID, .StageIndex = stageIndex, .PLY_ID_Friend = ply_id_friend});
}
void NetworkManager::GenericNetworkConnection_AttackSectFriendBoss(int BossOwner, int characterID,
                                                                   Listener<AttackSectFriendBossReplyObj> listener) {
    Send(std::move(listener), F::AttackSectFriendBoss, {BossOwner, characterID});
}
void NetworkManager::GenericNetworkConnection_AttackSectFriendBossFinish(int BossOwner, int characterID, const std::string& battleReport,
                                                                         Listener<AttackSectFriendBossFinishReplyObj> listener) {
    Send(std::move(listener), F::AttackSectFriendBossFinish,
         AttackSectFriendBossFinishRequest{.BossOwner = BossOwner, .PCR_ID = characterID, .Battle = battleReport});
}
// The offers are the same for everybody: there is no argument.
void NetworkManager::GenericNetworkConnection_GetSectExChangeList(int /*STE_ID*/, int /*stageIndex*/, int /*ply_id_friend*/,
                                                                  Listener<GetSectExChangeListReplyObj> listener) {
    Send(std::move(listener), F::GetSectExChangeList);
}
void NetworkManager::GenericNetworkConnection_ExchangeSectExchangeItem(int SED_ID, int Amount,
                                                                       Listener<ExchangeSectExchangeItemReplyObj> listener) {
    Send(std::move(listener), F::ExchangeSectExchangeItem, {SED_ID, Amount});
}

void RedeemSectDepartment_DailyReplyObj::ParseStringArray(MessageFields& fields) {
    ReplyOf::ParseStringArray(fields);
    Then([this](ServerData& data) {
        const dbSectPlayerDepartment* department = data.GetSectDepartment(SPD_ID);
        if (!department) throw JsonError("the guild has no such department");
        sectPlayerDepartment = *department;
        sectPlayerDepartment.SPD_LastActionTime = SPD_LastActionTime;
        data.ProcessNetworkItem(redeemReward.GetProcessedItem(false));
        data.UpdateSectDepartment(sectPlayerDepartment);
    });
}

}  // namespace sorvane
