/*
 * Carries the answers to guild requests into the client's ServerData. A payload struct holds the
 * records of one answer, and its UpdateToServerData hands them to the ServerData it is given; a
 * thin struct derived from ReplyOf of that payload gives the answer a type of its own. Whole lists
 * go through the Set methods, single records mostly through the Update ones. Applying a payload is
 * const, so a listener can still read the same records from the reply afterwards. Argument structs
 * such as SectEventStartBattleRequest have no such method.
 */
#pragma once

#include "server/client/BaseReplyObj.h"
#include "server/records/RedeemRewardResult.h"
#include "server/records/SectRecords.h"
#include "server/records/ServerData.h"

// What the requests of the guild mode ask and answer. The members of these structs travel in their order.

namespace sorvane {

struct GuildData {
    dbSectPlayer sectPlayer;
    std::vector<dbSectPlayerDepartment> sectPlayerDepartment;
    std::vector<dbSectPlayerCharacterChallenge> sectPlayerCharacterChallenge;
    std::vector<dbSectEvent> sectEvent;
    std::vector<dbSectPlayerEvent> sectEventPlayer;
    std::vector<dbSectPlayerCharacterPlus> sectPlayerCharacterPlus;

    // All six parts are handed over without a condition, so an empty list is passed on as well and
    // not skipped.
    void UpdateToServerData(ServerData& data) const {
        data.SetSect(sectPlayer);
        data.SetSectPlayerDepartment(sectPlayerDepartment);
        data.SetSectCharacterChallenge(sectPlayerCharacterChallenge);
        data.SetSectEvent(sectEvent);
        data.SetSectEventPlayer(sectEventPlayer);
        data.SetSectCharacterPlus(sectPlayerCharacterPlus);
    }
};
struct GetSectDataReplyObj : ReplyOf<GuildData> {};

struct GuildName {
    EncodedText Name;

    void UpdateToServerData(ServerData& data) const { data.SetSectName(Name); }
};
struct InitSectNameReplyObj : ReplyOf<GuildName> {};

// ---- departments ----

struct UpgradedDepartment {
    dbSectPlayerDepartment department;
    dbSectPlayer sectPlayer;

    // An upgrade touches two records, the department and the player's own guild record. Both are
    // applied in the same call, so readers of ServerData don't meet one without the other.
    void UpdateToServerData(ServerData& data) const {
        data.UpdateSectDepartment(department);
        data.SetSect(sectPlayer);
    }
};
struct UpgradeSectDepartmentReplyObj : ReplyOf<UpgradedDepartment> {};

struct FinishedDepartment {
    dbSectPlayerDepartment department;

    void UpdateToServerData(ServerData& data) const { data.UpdateSectDepartment(department); }
};
struct UpgradeSectDepartment_FinishReplyObj : ReplyOf<FinishedDepartment> {};

struct DailyYield {
    // The braces value-initialise the ID, so a payload that hasn't been filled yet holds no
    // indeterminate value.
    GuildDepartmentID SPD_ID{};
    DateTime SPD_LastActionTime;
    RedeemRewardResult redeemReward;
};
// The only reply here that overrides ParseStringArray and has a member beside its payload.
// DailyYield has no UpdateToServerData, unlike the other payloads.
struct RedeemSectDepartment_DailyReplyObj : ReplyOf<DailyYield> {
    dbSectPlayerDepartment sectPlayerDepartment;  // as it is now

    void ParseStringArray(MessageFields& fields) override;
};

struct RaisedCapital {
    dbSectPlayer sectPlayer;
    std::vector<dbSectPlayerCharacterChallenge> challenges;  // of those who have worked

    void UpdateToServerData(ServerData& data) const {
        data.SetSect(sectPlayer);
        // One call for each record, in list order: three challenges make three updates, and with
        // an empty list only the player's record above is set.
        for (const dbSectPlayerCharacterChallenge& challenge : challenges) data.UpdateSectCharacterChallenge(challenge);
    }
};
struct SetSectDepartmentAction_StarReplyObj : ReplyOf<RaisedCapital> {};

struct SetSectDepartment_SkillRequest {
    GuildDepartmentID SPD_ID{};
    int PCR_ID = 0, SkillID = 0;
};
struct TrainedSkill {
    dbSectPlayer sectPlayer;
    dbSectPlayerCharacterChallenge challenge;
    dbSectPlayerCharacterPlus characterPlus;

    // Training changes three records at once. A new one added to this struct must be handed over
    // here too, or it stays in the reply alone.
    void UpdateToServerData(ServerData& data) const {
        data.SetSect(sectPlayer);
        data.UpdateSectCharacterChallenge(challenge);
        data.UpdateSectCharacterPlus(characterPlus);
    }
};
struct SetSectDepartment_SkillReplyObj : ReplyOf<TrainedSkill> {};

// ---- events and their battles ----

struct GuildEvent {
    dbSectEvent sectEvent;

    // Passes on a single event, where GuildData hands over the whole list through SetSectEvent.
    void UpdateToServerData(ServerData& data) const { data.UpdateSectEvent(sectEvent); }
};
struct GetSectEventReplyObj : ReplyOf<GuildEvent> {};

struct SectEventStartBattleRequest {
    int STE_ID = 0, StageIndex = 0;
    int PCR_ID = 0;
};
struct BegunGuildBattle {
    dbSectPlayerStage sectStage;
    dbSectPlayerCharacterChallenge sectPlayerCharacterChallenge;

    void UpdateToServerData(ServerData& data) const {
        data.UpdateSectPlayerStage(sectStage);
        data.UpdateSectCharacterChallenge(sectPlayerCharacterChallenge);
    }
};
struct SectEventStartBattleReplyObj : ReplyOf<BegunGuildBattle> {};

// Repeats the three keys of SectEventStartBattleRequest and adds the outcome of the battle.
struct SectEventBattleFinishRequest {
    int STE_ID = 0, StageIndex = 0;
    int PCR_ID = 0;
    JsonText Battle;  // BattleResult
};
struct EndedGuildBattle {
    dbSectPlayerStage sectStage;
    dbSectPlayerEvent sectEventPlayer;
    RedeemRewardResult rewardResult;

    void UpdateToServerData(ServerData& data) const {
        data.UpdateSectPlayerStage(sectStage);
        data.UpdateSectEventPlayer(sectEventPlayer);
        // The reward is a plain member, so this runs for each finished battle; EndedGuildHelp has
        // to test for its reward first.
        data.ProcessNetworkItem(rewardResult.GetProcessedItem(false));
    }
};
struct SectEventBattleFinishReplyObj : ReplyOf<EndedGuildBattle> {};

// ---- help among friends ----

struct GuildHelpRequests {
    std::optional<dbSectPlayerFriendRequest> sectFriendRequest;  // none for who never asked
    // Both lists have the same type, so the compiler wouldn't notice if they changed places here
    // or in the two setter calls below.
    std::vector<dbSectPlayerFriendRequestRecord> sectFriendRequestRecord_sender, sectFriendRequestRecord_receive;

    void UpdateToServerData(ServerData& data) const {
        // The setter is called even when there is no request: it then gets a default-constructed
        // record. Skipping the call instead would leave ServerData with whatever it held before.
        data.SetSectPlayerFriendRequest(sectFriendRequest.value_or(dbSectPlayerFriendRequest()));
        data.SetSectPlayerFriendRequestRecord_Sender(sectFriendRequestRecord_sender);
        data.SetSectPlayerFriendRequestRecord_Receive(sectFriendRequestRecord_receive);
    }
};
struct GetSectFriendRequestListReplyObj : ReplyOf<GuildHelpRequests> {};

struct RequestSectFriendAessistanceRequest {
    int STE_ID = 0, StageIndex = 0;
    int PLY_ID_Friend = 0;
};
struct GuildHelpRequest {
    // Not handed to ServerData; whoever needs it must read it from the reply.
    bool isNewRequest = false;
    dbSectPlayerFriendRequest sectFriendRequest;
    dbSectPlayerFriendRequestRecord sectFriendRequestRecord;

    void UpdateToServerData(ServerData& data) const {
        data.SetSectPlayerFriendRequest(sectFriendRequest);
        data.UpdateSectPlayerFriendRequestRecord(sectFriendRequestRecord);
    }
};
struct RequestSectFriendAessistanceReplyObj : ReplyOf<GuildHelpRequest> {};

struct BegunGuildHelp {
    // Doesn't steer UpdateToServerData: both records below are applied whether it is true or
    // false, so a listener has to look at it by itself.
    bool isBattleAlreadyFinished = false;
    dbSectPlayerFriendRequestRecord sectPlayerFriendRequestRecord;
    dbSectPlayerCharacterChallenge sectPlayerCharacterChallenge;
    // Left out of UpdateToServerData, unlike the stage in BegunGuildBattle. It can be had from the
    // reply only.
    dbSectPlayerStage sectFriendStage;

    void UpdateToServerData(ServerData& data) const {
        data.UpdateSectPlayerFriendRequestRecord(sectPlayerFriendRequestRecord);
        data.UpdateSectCharacterChallenge(sectPlayerCharacterChallenge);
    }
};
struct AttackSectFriendBossReplyObj : ReplyOf<BegunGuildHelp> {};

struct AttackSectFriendBossFinishRequest {
    int BossOwner = 0;
    int PCR_ID = 0;
    JsonText Battle;  // BattleResult
};
struct EndedGuildHelp {
    dbSectPlayerFriendRequestRecord sectPlayerFriendRequestRecord;
    dbSectPlayerEvent sectEventPlayer;
    LastIfAny<RedeemRewardResult> rewardResult;

    void UpdateToServerData(ServerData& data) const {
        data.UpdateSectPlayerFriendRequestRecord(sectPlayerFriendRequestRecord);
        data.UpdateSectEventPlayer(sectEventPlayer);
        // The reward may be absent, and then must not be dereferenced. The request record and the
        // event record are applied in either case.
        if (rewardResult) data.ProcessNetworkItem(rewardResult->GetProcessedItem(false));
    }
};
struct AttackSectFriendBossFinishReplyObj : ReplyOf<EndedGuildHelp> {};

// ---- the exchange of guild points ----

struct GuildExchange {
    std::vector<dbSectExchangeData> sectExchangeData;
    std::vector<dbSectExchangePlayerData> sectExchangePlayerData;

    // The offers and the player's own records for them arrive together and replace nothing by
    // halves: both setters run on each answer.
    void UpdateToServerData(ServerData& data) const {
        data.SetSectExchangeData(sectExchangeData);
        data.SetSectExchangePlayerData(sectExchangePlayerData);
    }
};
struct GetSectExChangeListReplyObj : ReplyOf<GuildExchange> {};

struct GuildPurchase {
    NetworkItem afterCost;  // the balance of what was paid
    RedeemRewardResult rewardResult;
    dbSectExchangePlayerData sectExchangePlayerData;

    // The payment goes in first, then the goods, then the player's record of the exchange. Since
    // afterCost is the balance that remains and not the price, it is passed on as an amount and
    // nothing is subtracted here.
    void UpdateToServerData(ServerData& data) const {
        data.SyncNetworkItemAmount(afterCost);
        data.ProcessNetworkItem(rewardResult.GetProcessedItem(false));
        data.UpdateSectExchangePlayerData(sectExchangePlayerData);
    }
};
struct ExchangeSectExchangeItemReplyObj : ReplyOf<GuildPurchase> {};

}  // namespace sorvane
