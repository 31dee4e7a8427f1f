#pragma once

#include "server/client/BaseReplyObj.h"
#include "server/records/CharacterRecords.h"
#include "server/records/FieldGuideRecords.h"
#include "server/records/RankingRecords.h"
#include "server/records/ServerData.h"
#include "server/records/ShopRecords.h"

// Replies to the requests for the item bag, the field guide and the rankings.

namespace sorvane {

// ---- the item bag ----

struct ItemBag {
    std::vector<dbPlayerItem> dbPlayerItems;

    void UpdateToServerData(ServerData& data) const { data.SetPlayerItems(dbPlayerItems); }
};
struct GetPlayerItemListReplyObj : ReplyOf<ItemBag> {};

struct UseItemCharacterUnlockReplyObj : BaseReplyObj {
    int Item_ID = 0, Item_RemainAmount = 0;  // the ticket
    int RepresentativeID = 0;
    dbPlayerCharacter characterrecord;

    void ParseStringArray(ReplyFields& fields) override;
};

struct ExchangedTicket {
    int Item_ID = 0, Item_RemainAmount = 0;  // the ticket
    dbPlayerItem Clip;

    void UpdateToServerData(ServerData& data) const {
        data.SyncPlayerItemAmount(Item_ID, Item_RemainAmount);
        data.SyncPlayerItemAmount(Clip);
    }
};
struct UseItemCharacterUnlockExchangeChipReplyObj : ReplyOf<ExchangedTicket> {};

// ---- the field guide ----

struct GetFieldGuideRewardListReplyObj : BaseReplyObj {
    OrderedMap<GuideTypeEnum, dbFieldGuideRewardCollection> RewardsCollection;
    std::vector<dbPlayerFieldGuideComplete> Complete;
    std::vector<dbPlayerUnlockNPC> NPCs;
    std::vector<dbPlayerMartialArts> MartialArts;
    std::vector<dbPlayerEvent> Events;
    std::vector<dbPlayerEnding> Endings;

    void ParseStringArray(ReplyFields& fields) override;
};

struct RedeemFieldGuideReplyObj : BaseReplyObj {
    int FGR_id = 0;
    RedeemRewardResult Reward_;
    std::optional<dbFieldGuideReward> NewFieldGuide;

    void ParseStringArray(ReplyFields& fields) override;
};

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

struct RankingSchedule {
    dbRankingSchedule rankingSchedule;

    void UpdateToServerData(ServerData& data) const { data.AddRankingSchedule(rankingSchedule); }
};
struct GetRankingScheduleReplyObj : ReplyOf<RankingSchedule> {};

}  // namespace sorvane
