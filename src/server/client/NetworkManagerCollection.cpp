#include "server/client/CollectionReplies.h"
#include "server/client/NetworkManager.h"

// Requests for the item bag, the field guide and the rankings.

namespace sorvane {

using F = APIRequestFunc;

void NetworkManager::GetPlayerItemList(Listener<GetPlayerItemListReplyObj> listener) { Send(std::move(listener), F::GetPlayerItemList); }
void NetworkManager::UseItemCharacterUnlock(Listener<UseItemCharacterUnlockReplyObj> listener, int item_id, const std::string& name,
                                            const std::string& setting, const std::string& Skill_ID, bool ShowGuide) {
    Send(std::move(listener), F::UseItemCharacterUnlock, {item_id, name, JsonArgument(setting), Skill_ID, ShowGuide ? "1" : ""});
}
void NetworkManager::UseItemCharacterUnlockExchangeChip(Listener<UseItemCharacterUnlockExchangeChipReplyObj> listener, int item_id,
                                                        int useamount) {
    Send(std::move(listener), F::UseItemCharacterUnlockExchangeChip, {item_id, useamount});
}
void NetworkManager::GetFieldGuideRewardList(Listener<GetFieldGuideRewardListReplyObj> listener, bool GetNPC, bool GetMartialArt,
                                             bool GetEvent, bool GetEnding) {
    auto flag = [](bool isSet) { return isSet ? "1" : ""; };
    Send(std::move(listener), F::GetFieldGuideList, {flag(GetNPC), flag(GetMartialArt), flag(GetEvent), flag(GetEnding)});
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

// ---- what the replies hold and change ----

void UseItemCharacterUnlockReplyObj::ParseStringArray(ReplyFields& fields) {
    std::vector<int> learned;
    fields.Read(Item_ID, Item_RemainAmount, RepresentativeID, characterrecord, learned);
    Then([this, learned](ServerData& data) {
        data.SyncPlayerItemAmount(Item_ID, Item_RemainAmount);
        data.AddCharacter(characterrecord);
        data.AddNewMartialArt_Learned(learned);
        data.SetRepresentative(RepresentativeID);
    });
}

void GetFieldGuideRewardListReplyObj::ParseStringArray(ReplyFields& fields) {
    std::vector<dbFieldGuideReward> rewards;
    fields.Read(rewards, Complete, NPCs, MartialArts, Events, Endings);
    for (GuideTypeEnum type : ValuesOf<GuideTypeEnum>()) RewardsCollection[type] = dbFieldGuideRewardCollection(type, rewards);
    Then([this](ServerData& data) {
        data.SetFieldGuideList(RewardsCollection);
        data.SetCompleteFieldGuideList(Complete);
        data.SetUnlockedNPCList(NPCs);
        data.SetMartialArts(MartialArts);
        data.SetEventList(Events);
        data.SetEndingList(Endings);
    });
}

void RedeemFieldGuideReplyObj::ParseStringArray(ReplyFields& fields) {
    fields.Need(2);
    fields.Read(FGR_id);
    Then([this](ServerData& data) { data.AddCompleteFieldGuide(FGR_id); });
    fields.Read(Reward_);
    Then([this](ServerData& data) { data.ProcessNetworkItem(Reward_.GetProcessedItem(false)); });
    if (fields.HasMore()) fields.Read(NewFieldGuide);
    if (NewFieldGuide) Then([this](ServerData& data) { data.AddFieldGuideToList(*NewFieldGuide); });
}

}  // namespace sorvane
