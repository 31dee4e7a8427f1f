#include "foundation/StringExtension.h"
#include "server/client/FriendReplies.h"
#include "server/client/NetworkManager.h"

// Requests that concern friends.

namespace sorvane {

using F = APIRequestFunc;

void NetworkManager::GetFriendshipInfoList(Listener<FriendshipInfoListReplyobj> listener) {
    Send(std::move(listener), F::GetFriendshipInfoList);
}
void NetworkManager::InviteFriendship(Listener<InviteFriendshipReplyobj> listener, int otherplyid) {
    Send(std::move(listener), F::InviteFriendship, {otherplyid});
}
void NetworkManager::AcceptFriendship(Listener<FriendshipUpdateReplyobj> listener, int otherplyid) {
    Send(std::move(listener), F::AcceptFriendship, {otherplyid},
         [this](const auto& reply) { serverData.UpdateFriendship(reply.frdply_id, FriendshipInfoStatusEnum::Agree); });
}
void NetworkManager::DeleteFriendship(Listener<FriendshipUpdateReplyobj> listener, int otherplyid) {
    Send(std::move(listener), F::DeleteFriendship, {otherplyid},
         [this](const auto& reply) { serverData.DeleteFriendship(reply.frdply_id); });
}
// One friend's gift has the code of all friends' gifts too.
void NetworkManager::RedeemFriendshipDailyReward(Listener<RedeemFriendshipReplyobj> listener, int otherplyid) {
    Send(std::move(listener), F::RedeemFriendshipDailyReward_All, {otherplyid});
}
void NetworkManager::RedeemFriendshipDailyReward_All(Listener<RedeemFriendshipAllReplyobj> listener, const std::vector<int>& frdplyids) {
    Send(std::move(listener), F::RedeemFriendshipDailyReward_All, {frdplyids});
}
void NetworkManager::SendFriendshipReward(Listener<SendFriendshipRewardReplyobj> listener, int frdplyid) {
    Send(std::move(listener), F::SendFriendshipReward, {frdplyid});
}
void NetworkManager::SendFriendshipReward_All(Listener<SendFriendshipReward_AllReplyobj> listener, const std::vector<int>& frdplyids) {
    Send(std::move(listener), F::SendFriendshipReward_All, {frdplyids});
}
void NetworkManager::FindPlayer(Listener<OtherPlayerInfoReplyobj> listener, int otherplayerid) {
    Send(std::move(listener), F::FindPlayer, {otherplayerid});
}
void NetworkManager::FriendShipCombat(Listener<BaseReplyObj> listener, int otherplayerid, int otherplayercharacter, int playercharacter) {
    Send(std::move(listener), F::FriendShipCombat, {otherplayerid, otherplayercharacter, playercharacter});
}
void NetworkManager::FriendShipCombatReport(Listener<StringsReplyObj> listener, int otherplayerid, int otherplayercharacter, bool win,
                                            const std::string& battledetail) {
    Send(std::move(listener), F::FriendShipCombatReport, {otherplayerid, otherplayercharacter, win, JsonArgument(battledetail)});
}
void NetworkManager::GetFriendshipInfoList_Random(Listener<GetFriendshipInfoList_RandomReplyobj> listener) {
    Send(std::move(listener), F::GetFriendshipInfoList_Random);
}

// ---- what the replies hold and change ----

void FriendshipUpdateReplyobj::ApplyField() {
    frdply_id = values.at(0);
    status = static_cast<FriendshipInfoStatusEnum>(values.at(1));
}

void RedeemedStamina::Read(ReplyFields& fields) {
    std::string_view time;
    fields.Read(dailyRedeemStamina_new, additiveStamina, time, staminaAddon);
    staminaTime = StringExtension::ToDateTime(time);
    if (staminaTime == DateTime()) throw JsonError("a date is malformed");
}

void RedeemedStamina::UpdateToServerData(ServerData& serverData) const {
    serverData.SetStamina(staminaTime, staminaAddon);
    serverData.SetDailyFSIRedeemStamina(dailyRedeemStamina_new);
}

void RedeemFriendshipReplyobj::ParseStringArray(ReplyFields& fields) {
    fields.Read(frdply_id);
    RedeemedStamina::Read(fields);
    Then([this](ServerData& data) {
        data.AddFriendshipRewardRedeemCount(frdply_id);
        UpdateToServerData(data);
    });
}

void RedeemFriendshipAllReplyobj::ParseStringArray(ReplyFields& fields) {
    fields.Read(frdply_ids_reward, frdply_ids_battle);
    RedeemedStamina::Read(fields);
    Then([this](ServerData& data) {
        data.AddFriendshipRewardRedeemCount(frdply_ids_reward);
        data.AddFriendshipBattleRedeemCount(frdply_ids_battle);
        UpdateToServerData(data);
    });
}

}  // namespace sorvane
