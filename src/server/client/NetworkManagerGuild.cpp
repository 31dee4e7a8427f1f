/*
 * Sends the requests of the guild mode: departments, guild events, friends' bosses and the
 * exchange. The methods take the listener last and move it to the front for Send; they check no
 * arguments and change no local data. Fights come in pairs, one request at the start and one at
 * the end with the battle report. The parser at the end applies a redeemed department to
 * ServerData, both its reward and its new action time.
 */
#include "model/APIRequestFunc.h"
#include "server/client/GuildReplies.h"
#include "server/client/NetworkManager.h"

// Requests of the guild mode.

namespace sorvane {

using F = APIRequestFunc;

void NetworkManager::GenericNetworkConnection_GetSectData(Listener<GetSectDataReplyObj> listener) {
    Send(std::move(listener), F::GetSectData);
}
void NetworkManager::GenericNetworkConnection_InitSectName(const std::string& nameUTF8, Listener<InitSectNameReplyObj> listener) {
    // The name goes out as the caller gives it; its length and encoding are not checked here.
    Send(std::move(listener), F::InitSectName, {nameUTF8});
}
void NetworkManager::GenericNetworkConnection_UpgradeSectDepartment(GuildDepartmentID spdID, int targetLevel,
                                                                    Listener<UpgradeSectDepartmentReplyObj> listener) {
    // The level sent is the one to reach, not the number of steps: to go from 3 to 4 the caller
    // passes 4.
    Send(std::move(listener), F::UpgradeSectDepartment, {spdID, targetLevel});
}
void NetworkManager::GenericNetworkConnection_UpgradeSectDepartment_Finish(Listener<UpgradeSectDepartment_FinishReplyObj> listener) {
    // The request carries no department id, so the caller cannot choose here which upgrade is
    // finished.
    Send(std::move(listener), F::UpgradeSectDepartment_Finish);
}
void NetworkManager::GenericNetworkConnection_RedeemSectDepartment(Listener<RedeemSectDepartment_DailyReplyObj> listener) {
    // No department is named here either. The reply brings the id in SPD_ID, and its parser looks
    // the department up by it.
    Send(std::move(listener), F::RedeemSectDepartment_Daily);
}
void NetworkManager::GenericNetworkConnection_SetSectDepartmentAction_Star(GuildDepartmentID spdID, const std::vector<int>& pcrIDs,
                                                                           Listener<SetSectDepartmentAction_StarReplyObj> listener) {
    // The whole list of characters goes in one request, and an empty list is sent like any other.
    Send(std::move(listener), F::SetSectDepartmentAction_Star, {spdID, pcrIDs});
}
void NetworkManager::GenericNetworkConnection_SetSectDepartment_Skill(GuildDepartmentID spdID, int pcrID, int skillID,
                                                                      Listener<SetSectDepartment_SkillReplyObj> listener) {
    // Two plain ints stand side by side here, the character and the skill, so the fields are named
    // instead of relying on position.
    Send(std::move(listener), F::SetSectDepartment_Skill,
         SetSectDepartment_SkillRequest{.SPD_ID = spdID, .PCR_ID = pcrID, .SkillID = skillID});
}
// The server knows which event is on, and takes no argument.
void NetworkManager::GenericNetworkConnection_GetSectEvent(int /*STE_ID*/, Listener<GetSectEventReplyObj> listener) {
    // The parameter stays in the signature but is left unnamed, so its value has no effect on the
    // request.
    Send(std::move(listener), F::GetSectEvent);
}
void NetworkManager::GenericNetworkConnection_SectEventStartBattle(int steID, int stageIndex, int character,
                                                                   Listener<SectEventStartBattleReplyObj> listener) {
    // SectEventBattleFinish sends the same three values again, so the caller must keep them until
    // the fight is over.
    Send(std::move(listener), F::SectEventStartBattle,
         SectEventStartBattleRequest{.STE_ID = steID, .StageIndex = stageIndex, .PCR_ID = character});
}
void NetworkManager::GenericNetworkConnection_SectEventBattleFinish(int steID, int stageIndex, int characterID,
                                                                    const std::string& battlereport,
                                                                    Listener<SectEventBattleFinishReplyObj> listener) {
    // The event, the stage and the character are repeated beside the report, because this class
    // keeps no record of the fight that was started.
    Send(std::move(listener), F::SectEventBattleFinish,
         SectEventBattleFinishRequest{.STE_ID = steID, .StageIndex = stageIndex, .PCR_ID = characterID, .Battle = battlereport});
}
void NetworkManager::GenericNetworkConnection_GetSectFriendRequestList(Listener<GetSectFriendRequestListReplyObj> listener) {
    Send(std::move(listener), F::GetSectFriendRequestList);
}
void NetworkManager::GenericNetworkConnection_RequestSectFriendAessistance(int steID, int stageIndex, int plyIDFriend,
                                                                           Listener<RequestSectFriendAessistanceReplyObj> listener) {
    // The event and stage say where help is wanted, and PLY_ID_Friend says who is asked. All three
    // are ints, hence the named fields.
    Send(std::move(listener), F::RequestSectFriendAessistance,
         RequestSectFriendAessistanceRequest{.STE_ID = steID, .StageIndex = stageIndex, .PLY_ID_Friend = plyIDFriend});
}
void NetworkManager::GenericNetworkConnection_AttackSectFriendBoss(int bossOwner, int characterID,
                                                                   Listener<AttackSectFriendBossReplyObj> listener) {
    // The boss is identified by its owner, with no event or stage. The owner goes first and the
    // attacking character second; the compiler would not notice a swap.
    Send(std::move(listener), F::AttackSectFriendBoss, {bossOwner, characterID});
}
void NetworkManager::GenericNetworkConnection_AttackSectFriendBossFinish(int bossOwner, int characterID, const std::string& battleReport,
                                                                         Listener<AttackSectFriendBossFinishReplyObj> listener) {
    // Must name the same owner and character as the request that opened the fight.
    Send(std::move(listener), F::AttackSectFriendBossFinish,
         AttackSectFriendBossFinishRequest{.BossOwner = bossOwner, .PCR_ID = characterID, .Battle = battleReport});
}
// The offers are the same for everybody: there is no argument.
void NetworkManager::GenericNetworkConnection_GetSectExChangeList(int /*STE_ID*/, int /*stageIndex*/, int /*ply_id_friend*/,
                                                                  Listener<GetSectExChangeListReplyObj> listener) {
    // None of the three arguments reaches the server, so calls with different values send the same
    // request.
    Send(std::move(listener), F::GetSectExChangeList);
}
void NetworkManager::GenericNetworkConnection_ExchangeSectExchangeItem(int sedID, int amount,
                                                                       Listener<ExchangeSectExchangeItemReplyObj> listener) {
    Send(std::move(listener), F::ExchangeSectExchangeItem, {sedID, amount});
}

void RedeemSectDepartment_DailyReplyObj::ParseStringArray(MessageFields& fields) {
    // Fills SPD_ID, SPD_LastActionTime and the reward, which the step below depends on.
    ReplyOf::ParseStringArray(fields);
    Then([this](ServerData& data) {
        const dbSectPlayerDepartment* department = data.GetSectDepartment(SPD_ID);
        // Thrown before anything is changed, so for an unknown department this step neither grants
        // the reward nor updates a department.
        if (!department) throw JsonError("the guild has no such department");
        // A full copy is taken because the pointer is to const data. Only the action time is then
        // replaced; the other fields keep their local values when the copy is stored again.
        sectPlayerDepartment = *department;
        sectPlayerDepartment.SPD_LastActionTime = SPD_LastActionTime;
        data.ProcessNetworkItem(redeemReward.GetProcessedItem(false));
        data.UpdateSectDepartment(sectPlayerDepartment);
    });
}

}  // namespace sorvane
