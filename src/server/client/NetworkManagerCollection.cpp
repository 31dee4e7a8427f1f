/*
 * Turns calls about the item bag, the field guide and the rankings into server requests. A method
 * passes the caller's listener, an APIRequestFunc code and, where needed, the arguments to Send,
 * and changes no local data itself. The reply parser at the end works on the way back: it groups
 * the field guide rewards by type and hands the groups to ServerData.
 */
#include "model/APIRequestFunc.h"
#include "server/client/CollectionReplies.h"
#include "server/client/NetworkManager.h"

// Requests for the item bag, the field guide and the rankings.

namespace sorvane {

using F = APIRequestFunc;

void NetworkManager::GetPlayerItemList(Listener<GetPlayerItemListReplyObj> listener) { Send(std::move(listener), F::GetPlayerItemList); }
void NetworkManager::UseItemCharacterUnlock(Listener<UseItemCharacterUnlockReplyObj> listener, int itemID, const std::string& name,
                                            const std::string& setting, const std::string& skillID, bool showGuide) {
    // Three of the values are strings, so the fields are named to keep them apart. Designated
    // initialisers must follow the order in which the struct declares its fields.
    Send(std::move(listener), F::UseItemCharacterUnlock,
         UseItemCharacterUnlockRequest{.Item_ID = itemID, .Name = name, .Setting = setting, .Skill_ID = skillID, .ShowGuide = showGuide});
}
void NetworkManager::UseItemCharacterUnlockExchangeChip(Listener<UseItemCharacterUnlockExchangeChipReplyObj> listener, int itemID,
                                                        int useamount) {
    // Both values are ints matched by position, so a swapped pair would still compile.
    Send(std::move(listener), F::UseItemCharacterUnlockExchangeChip, {itemID, useamount});
}
void NetworkManager::GetFieldGuideRewardList(Listener<GetFieldGuideRewardListReplyObj> listener, bool getNPC, bool getMartialArt,
                                             bool getEvent, bool getEnding) {
    // The flags travel unchanged: with getNPC alone set, the request holds NPC true and the other
    // three false.
    Send(std::move(listener), F::GetFieldGuideList,
         GetFieldGuideListRequest{.NPC = getNPC, .MartialArt = getMartialArt, .Event = getEvent, .Ending = getEnding});
}
void NetworkManager::RedeemFieldGuideReward(Listener<RedeemFieldGuideReplyObj> listener, int fgrID) {
    Send(std::move(listener), F::RedeemFieldGuideReward, {fgrID});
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
// The listener comes last in the ranking methods that take arguments, but first in Send.
void NetworkManager::GenericNetworkConnection_GetRankingSchedule(const std::string& rksType, int season,
                                                                 Listener<GetRankingScheduleReplyObj> listener) {
    Send(std::move(listener), F::GetRankingSchedule, {rksType, season});
}
void NetworkManager::GenericNetworkConnection_GetRankingDetail(int rksID, int listRanagePageIndex, Listener<StringsReplyObj> listener) {
    Send(std::move(listener), F::GetRankingDetail, {rksID, listRanagePageIndex});
}

void GetFieldGuideRewardListReplyObj::ParseStringArray(MessageFields& fields) {
    // The base parser has to run first, because the loop below reads Rewards.
    ReplyOf::ParseStringArray(fields);
    // Each guide type gets its own collection, built from the type and the full reward list, so a
    // type without rewards has an entry too.
    for (GuideTypeEnum type : ValuesOf<GuideTypeEnum>()) RewardsCollection[type] = dbFieldGuideRewardCollection(type, Rewards);
    Then([this](ServerData& data) { data.SetFieldGuideList(RewardsCollection); });
}

}  // namespace sorvane
