/*
 * Describes the messages about items, discoveries and rankings, and how their answers reach the
 * cache. Most answers hand a whole list to a Set method of ServerData; the others add or sync
 * single records. The steps run in the order of the parts, after the reply has been read. A
 * LastIfAny member takes no field when it is empty, so it can only stand at the very end of a
 * message.
 */
#pragma once

#include "server/client/BaseReplyObj.h"
#include "server/records/CharacterRecords.h"
#include "server/records/FieldGuideRecords.h"
#include "server/records/RankingRecords.h"
#include "server/records/ServerData.h"
#include "server/records/ShopRecords.h"

// What the requests for the item bag, the field guide and the rankings ask and answer. The members of these structs travel in their
// order.

namespace sorvane {

// ---- the item bag ----

struct ItemBag {
    std::vector<dbPlayerItem> dbPlayerItems;

    void UpdateToServerData(ServerData& data) const { data.SetPlayerItems(dbPlayerItems); }
};
struct GetPlayerItemListReplyObj : ReplyOf<ItemBag> {};

struct UseItemCharacterUnlockRequest {
    int Item_ID = 0;   // the ticket
    std::string Name;  // of the new character
    JsonText Setting;  // the talents
    std::string Skill_ID;
    Tick ShowGuide;
};
struct CharacterOfTicket {
    int Item_ID = 0, Item_RemainAmount = 0;  // the ticket
    int RepresentativeID = 0;
    dbPlayerCharacter characterrecord;
    std::vector<int> MartialArts;  // new to the player

    // The ticket's new amount goes in first, and the representative is set only after the
    // character has been added, since it may be that very one.
    void UpdateToServerData(ServerData& data) const {
        data.SyncPlayerItemAmount(Item_ID, Item_RemainAmount);
        data.AddCharacter(characterrecord);
        data.AddNewMartialArt_Learned(MartialArts);
        data.SetRepresentative(RepresentativeID);
    }
};
struct UseItemCharacterUnlockReplyObj : ReplyOf<CharacterOfTicket> {};

struct ExchangedTicket {
    int Item_ID = 0, Item_RemainAmount = 0;  // the ticket
    dbPlayerItem Clip;

    // Both amounts are balances after the exchange: the ticket's as a pair of numbers, the other
    // one as a full record.
    void UpdateToServerData(ServerData& data) const {
        data.SyncPlayerItemAmount(Item_ID, Item_RemainAmount);
        data.SyncPlayerItemAmount(Clip);
    }
};
struct UseItemCharacterUnlockExchangeChipReplyObj : ReplyOf<ExchangedTicket> {};

// ---- the field guide ----

// What to send of what the player knows.
struct GetFieldGuideListRequest {
    // Four flags, four fields: asking for NPC and Ending alone gives "1", "", "", "1". The empty
    // ones must stay, because a flag is known only by its position.
    Tick NPC, MartialArt, Event, Ending;
};
struct FieldGuide {
    std::vector<dbFieldGuideReward> Rewards;
    std::vector<dbPlayerFieldGuideComplete> Complete;
    std::vector<dbPlayerUnlockNPC> NPCs;
    std::vector<dbPlayerMartialArts> MartialArts;
    std::vector<dbPlayerEvent> Events;
    std::vector<dbPlayerEnding> Endings;

    // Passes on five of the six lists, empty ones included. Rewards is left out: it stays in the
    // reply, where RewardsCollection is made of it.
    void UpdateToServerData(ServerData& data) const {
        data.SetCompleteFieldGuideList(Complete);
        data.SetUnlockedNPCList(NPCs);
        data.SetMartialArts(MartialArts);
        data.SetEventList(Events);
        data.SetEndingList(Endings);
    }
};
struct GetFieldGuideRewardListReplyObj : ReplyOf<FieldGuide> {
    OrderedMap<GuideTypeEnum, dbFieldGuideRewardCollection> RewardsCollection;  // made of the list

    void ParseStringArray(MessageFields& fields) override;
};

struct CompletedGuide {
    int FGR_id = 0;

    void UpdateToServerData(ServerData& data) const { data.AddCompleteFieldGuide(FGR_id); }
};
struct GuideReward {
    RedeemRewardResult Reward_;

    void UpdateToServerData(ServerData& data) const { data.ProcessNetworkItem(Reward_.GetProcessedItem(false)); }
};
// The last guide of a series may have no successor, so this field may be missing. The cache then
// gets nothing to add, and the answer is still a success.
struct NextGuide {
    LastIfAny<dbFieldGuideReward> NewFieldGuide;

    void UpdateToServerData(ServerData& data) const {
        if (NewFieldGuide) data.AddFieldGuideToList(*NewFieldGuide);
    }
};
// Completion, reward and next guide are three steps in this order. WholeReplyOf demands the fields
// of the first two before anything is written down, but does not count NewFieldGuide. If handing
// out the reward throws, the completion stands and the next guide is not added.
struct RedeemFieldGuideReplyObj : WholeReplyOf<CompletedGuide, GuideReward, NextGuide> {};

struct KnownNPCs {
    std::vector<dbPlayerUnlockNPC> NPCs;

    void UpdateToServerData(ServerData& data) const { data.SetUnlockedNPCList(NPCs); }
};
struct GetUnlockedNPCReplyObj : ReplyOf<KnownNPCs> {};

struct KnownMartialArts {
    std::vector<dbPlayerMartialArts> MartialArts;

    void UpdateToServerData(ServerData& data) const { data.SetMartialArts(MartialArts); }
};
struct GetUnlockedMartialArtsReplyObj : ReplyOf<KnownMartialArts> {};

struct KnownEvents {
    std::vector<dbPlayerEvent> Event_;

    void UpdateToServerData(ServerData& data) const { data.SetEventList(Event_); }
};
struct GetUnlockedEventReplyObj : ReplyOf<KnownEvents> {};

struct KnownEndings {
    std::vector<dbPlayerEnding> Endings;

    void UpdateToServerData(ServerData& data) const { data.SetEndingList(Endings); }
};
struct GetUnlockedEndingsReplyObj : ReplyOf<KnownEndings> {};

// ---- rankings ----

struct CurrentRankings {
    std::vector<dbRankingSchedule> rankingSchedules;

    void UpdateToServerData(ServerData& data) const { data.SetRankingSchedule(rankingSchedules); }
};
struct GetCurrentRankingScheduleReplyObj : ReplyOf<CurrentRankings> {};

// A single schedule to add, while CurrentRankings hands over the whole list.
struct RankingSchedule {
    dbRankingSchedule rankingSchedule;

    void UpdateToServerData(ServerData& data) const { data.AddRankingSchedule(rankingSchedule); }
};
struct GetRankingScheduleReplyObj : ReplyOf<RankingSchedule> {};

struct RankingPage {
    int RKS_ID = 0;
    int PageIndex = 0;
    std::vector<dbRanking> Rankings;
    // Must stay the last member: it is read only if a field is left after Rankings.
    LastIfAny<dbRanking> Own;  // the player's place

    void UpdateToServerData(ServerData& data) const {
        data.UpdateRankingDetail_Player(RKS_ID, Rankings);
        // Without a place of the player's own in the answer, SetRankingDetail_player is not
        // called.
        if (Own) data.SetRankingDetail_player(RKS_ID, *Own);
    }
};
struct GetRankingDetailReplyObj : ReplyOf<RankingPage> {};

}  // namespace sorvane
