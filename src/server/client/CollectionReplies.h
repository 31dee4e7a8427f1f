#pragma once

#include "server/client/BaseReplyObj.h"
#include "server/records/CharacterRecords.h"
#include "server/records/FieldGuideRecords.h"
#include "server/records/RankingRecords.h"
#include "server/records/ShopRecords.h"

// Replies to the requests for the item bag, the field guide and the rankings.

namespace sorvane {

// ---- the item bag ----

struct GetPlayerItemListReplyObj : BaseReplyObj {
    std::vector<dbPlayerItem> dbPlayerItems;

    void ParseStringArray(ReplyFields& fields) override;
};

struct UseItemCharacterUnlockReplyObj : BaseReplyObj {
    int Item_ID = 0, Item_RemainAmount = 0;  // the ticket
    int RepresentativeID = 0;
    dbPlayerCharacter characterrecord;

    void ParseStringArray(ReplyFields& fields) override;
};

struct UseItemCharacterUnlockExchangeChipReplyObj : BaseReplyObj {
    int Item_ID = 0, Item_RemainAmount = 0;  // the ticket
    dbPlayerItem Clip;

    void ParseStringArray(ReplyFields& fields) override;
};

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

struct GetUnlockedNPCReplyObj : BaseReplyObj {
    std::vector<dbPlayerUnlockNPC> NPCs;

    void ParseStringArray(ReplyFields& fields) override;
};

struct GetUnlockedMartialArtsReplyObj : BaseReplyObj {
    std::vector<dbPlayerMartialArts> MartialArts;

    void ParseStringArray(ReplyFields& fields) override;
};

struct GetUnlockedEventReplyObj : BaseReplyObj {
    std::vector<dbPlayerEvent> Event_;

    void ParseStringArray(ReplyFields& fields) override;
};

struct GetUnlockedEndingsReplyObj : BaseReplyObj {
    std::vector<dbPlayerEnding> Endings;

    void ParseStringArray(ReplyFields& fields) override;
};

// ---- rankings ----

struct GetCurrentRankingScheduleReplyObj : BaseReplyObj {
    std::vector<dbRankingSchedule> rankingSchedules;

    void ParseStringArray(ReplyFields& fields) override;
};

struct GetRankingScheduleReplyObj : BaseReplyObj {
    dbRankingSchedule rankingSchedule;

    void ParseStringArray(ReplyFields& fields) override;
};

}  // namespace sorvane
