/*
 * Sends the requests about friends, from invitations and gifts to friendly fights. Most methods
 * just hand their arguments to Send with the caller's listener. Accepting and deleting a friend
 * also pass a callback, which brings the friend list in serverData into line once the reply is
 * there. No local friend data changes before that.
 */
#include "model/APIRequestFunc.h"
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
// The status becomes Agree through the callback, not when the request leaves. The friend's id is
// taken from the reply rather than from otherplyid, so the entry changed is the one the server
// names.
void NetworkManager::AcceptFriendship(Listener<FriendshipUpdateReplyobj> listener, int otherplyid) {
    Send(std::move(listener), F::AcceptFriendship, {otherplyid},
         [this](const auto& reply) { serverData.UpdateFriendship(reply.frdply_id, FriendshipInfoStatusEnum::Agree); });
}
void NetworkManager::DeleteFriendship(Listener<FriendshipUpdateReplyobj> listener, int otherplyid) {
    // The callback captures this, so the manager must outlive the request. As in AcceptFriendship,
    // the id comes from the reply.
    Send(std::move(listener), F::DeleteFriendship, {otherplyid},
         [this](const auto& reply) { serverData.DeleteFriendship(reply.frdply_id); });
}
// One friend's gift has the code of all friends' gifts too.
void NetworkManager::RedeemFriendshipDailyReward(Listener<RedeemFriendshipReplyobj> listener, int otherplyid) {
    // Shares the request code with the method for many friends, but sends one id and expects its
    // own reply type.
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
    // Two character ids travel here: PCR_ID is the other player's and OwnPCR_ID the caller's. Both
    // are ints, so the field names are what keeps them from being mixed up.
    Send(std::move(listener), F::FriendShipCombat,
         FriendShipCombatRequest{.PLY_ID = otherplayerid, .PCR_ID = otherplayercharacter, .OwnPCR_ID = playercharacter});
}
void NetworkManager::FriendShipCombatReport(Listener<StringsReplyObj> listener, int otherplayerid, int otherplayercharacter, bool win,
                                            const std::string& battledetail) {
    // Names the same opponent and character as FriendShipCombat, then adds the result and the
    // battle text. The player's own character is not sent again.
    Send(std::move(listener), F::FriendShipCombatReport,
         FriendShipCombatReportRequest{.PLY_ID = otherplayerid, .PCR_ID = otherplayercharacter, .Win = win, .Battle = battledetail});
}
void NetworkManager::GetFriendshipInfoList_Random(Listener<GetFriendshipInfoList_RandomReplyobj> listener) {
    Send(std::move(listener), F::GetFriendshipInfoList_Random);
}

}  // namespace sorvane
