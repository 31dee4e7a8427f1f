#pragma once

#include "server/client/BaseReplyObj.h"
#include "server/records/RedeemRewardResult.h"
#include "server/records/SectRecords.h"

// Replies to the requests of the guild mode.

namespace sorvane {

struct GetSectDataReplyObj : BaseReplyObj {
    dbSectPlayer sectPlayer;
    std::vector<dbSectPlayerDepartment> sectPlayerDepartment;
    std::vector<dbSectPlayerCharacterChallenge> sectPlayerCharacterChallenge;
    std::vector<dbSectEvent> sectEvent;
    std::vector<dbSectPlayerEvent> sectEventPlayer;
    std::vector<dbSectPlayerCharacterPlus> sectPlayerCharacterPlus;

    void ParseStringArray(ReplyFields& fields) override;
};

struct InitSectNameReplyObj : BaseReplyObj {
    std::string Name;

    void ParseStringArray(ReplyFields& fields) override;
};

// ---- departments ----

struct UpgradeSectDepartmentReplyObj : BaseReplyObj {
    dbSectPlayerDepartment department;
    dbSectPlayer sectPlayer;

    void ParseStringArray(ReplyFields& fields) override;
};

struct UpgradeSectDepartment_FinishReplyObj : BaseReplyObj {
    dbSectPlayerDepartment department;

    void ParseStringArray(ReplyFields& fields) override;
};

struct RedeemSectDepartment_DailyReplyObj : BaseReplyObj {
    dbSectPlayerDepartment sectPlayerDepartment;
    RedeemRewardResult redeemReward;

    void ParseStringArray(ReplyFields& fields) override;
};

// ---- events and their battles ----

struct GetSectEventReplyObj : BaseReplyObj {
    dbSectEvent sectEvent;

    void ParseStringArray(ReplyFields& fields) override;
};

struct SectEventStartBattleReplyObj : BaseReplyObj {
    dbSectPlayerStage sectStage;
    dbSectPlayerCharacterChallenge sectPlayerCharacterChallenge;

    void ParseStringArray(ReplyFields& fields) override;
};

struct SectEventBattleFinishReplyObj : BaseReplyObj {
    dbSectPlayerStage sectStage;
    dbSectPlayerEvent sectEventPlayer;
    RedeemRewardResult rewardResult;

    void ParseStringArray(ReplyFields& fields) override;
};

// ---- help among friends ----

struct GetSectFriendRequestListReplyObj : BaseReplyObj {
    std::optional<dbSectPlayerFriendRequest> sectFriendRequest;  // none for who never asked
    std::vector<dbSectPlayerFriendRequestRecord> sectFriendRequestRecord_sender, sectFriendRequestRecord_receive;

    void ParseStringArray(ReplyFields& fields) override;
};

struct RequestSectFriendAessistanceReplyObj : BaseReplyObj {
    bool isNewRequest = false;
    dbSectPlayerFriendRequest sectFriendRequest;
    dbSectPlayerFriendRequestRecord sectFriendRequestRecord;

    void ParseStringArray(ReplyFields& fields) override;
};

struct AttackSectFriendBossReplyObj : BaseReplyObj {
    bool isBattleAlreadyFinished = false;
    dbSectPlayerFriendRequestRecord sectPlayerFriendRequestRecord;
    dbSectPlayerCharacterChallenge sectPlayerCharacterChallenge;
    dbSectPlayerStage sectFriendStage;

    void ParseStringArray(ReplyFields& fields) override;
};

struct AttackSectFriendBossFinishReplyObj : BaseReplyObj {
    dbSectPlayerFriendRequestRecord sectPlayerFriendRequestRecord;
    dbSectPlayerEvent sectEventPlayer;
    std::optional<RedeemRewardResult> rewardResult;

    void ParseStringArray(ReplyFields& fields) override;
};

// ---- the exchange of guild points ----

struct GetSectExChangeListReplyObj : BaseReplyObj {
    std::vector<dbSectExchangeData> sectExchangeData;
    std::vector<dbSectExchangePlayerData> sectExchangePlayerData;

    void ParseStringArray(ReplyFields& fields) override;
};

struct ExchangeSectExchangeItemReplyObj : BaseReplyObj {
    NetworkItem afterCost;  // the balance of what was paid
    RedeemRewardResult rewardResult;
    dbSectExchangePlayerData sectExchangePlayerData;

    void ParseStringArray(ReplyFields& fields) override;
};

}  // namespace sorvane
