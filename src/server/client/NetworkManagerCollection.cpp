#include "server/client/CollectionReplies.h"
#include "server/client/NetworkManager.h"

// Requests for the item bag, the field guide and the rankings.

namespace sorvane {

using F = APIRequestFunc;

void NetworkManager::GetPlayerItemList(Listener<GetPlayerItemListReplyObj> listener) { Send(std::move(listener), F::GetPlayerItemList); }
void NetworkManager::UseItemCharacterUnlock(Listener<UseItemCharacterUnlockReplyObj> listener, int item_id, const std::string& name,
                                            const std::string& setting, const std::string& Skill_ID, bool ShowGuide) {
    Send(std::move(listener), F::UseItemCharacterUnlock,
         UseItemCharacterUnlockRequest{.Item_ID = item_id, .Name = name, .Setting = setting, .Skill_ID = Skill_ID, .ShowGuide = ShowGuide});
}
void NetworkManager::UseItemCharacterUnlockExchangeChip(Listener<UseItemCharacterUnlockExchangeChipReplyObj> listener, int item_id,
                                                        int useamount) {
    Send(std::move(listener), F::UseItemCharacterUnlockExchangeChip, {item_id, useamount});
}
void NetworkManager::GetFieldGuideRewardList(Listener<GetFieldGuideRewardListReplyObj> listener, bool GetNPC, bool GetMartialArt,
                                             bool GetEvent, bool GetEnding) {
    Send(std::move(listener), F::GetFieldGuideList,
         GetFieldGuideListRequest{.NPC = GetNPC, .MartialArt = GetMartialArt, .Event = GetEvent, .Ending = GetEnding});
}
void NetworkManager::RedeemFieldGuideReward(Listener<RedeemFieldGuideReplyObj> listener, int FGR_ID) {
    Send(std::move(listener), F::RedeemFieldGuideReward, {FGR_ID});
}
void NetworkManager::GetUnlockedMartialArts(Listener<GetUnlockedMartialArtsReplyObj> listener) {
    Send(std::move(listener), F::GetUnlockedMartialArtList);
}
void NetworkManager::GetUnlockedNPC(Listener<GetUnlockedNPCReplyObj> listener) { Send(std::move(listener), F::GetUnlockedNPCList); }
void NetworkManager::GetUnlockedEventRecord(Listener<GetUnlockedEventReplyObj> listener) {
    Send(std::move(listener), F::GetUnlockedEventList);
}
void NetworkManager::GetUnlockedEndingRecord(Listener<GetUnlockedEndingsReplyObj> listener) {
    Send(std::move(listener), F::GetUnlockedEndingList);
}
void NetworkManager::GenericNetworkConnection_GetCurrentRankingSchedule(Listener<GetCurrentRankingScheduleReplyObj> listener) {
    Send(std::move(listener), F::GetCurrentRankingSchedule);
}
void NetworkManager::GenericNetworkConnection_GetRankingSchedule(const std::string& RKS_Type, int Season,
                                                                 Listener<GetRankingScheduleReplyObj> listener) {
    Send(std::move(listener), F::GetRankingSchedule, {RKS_Type, Season});
}
void NetworkManager::GenericNetworkConnection_GetRankingDetail(int RKS_ID, int ListRanagePageIndex, Listener<StringsReplyObj> listener) {
    Send(std::move(listener), F::GetRankingDetail, {RKS_ID, ListRanagePageIndex});
}

void GetFieldGuideRewardListReplyObj::ParseStringArray(MessageFields& fields) {
    ReplyOf::ParseStringArray(fields);
    for (GuideTypeEnum type : ValuesOf<GuideTypeEnum>()) RewardsCollection[type] = dbFieldGuideRewardCollection(type, Rewards);
    Then([this](ServerData& data) { data.SetFieldGuideList(RewardsCollection); });
}

}  // namespace sorvane
