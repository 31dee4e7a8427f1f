#include <algorithm>

#include "foundation/StringExtension.h"
#include "localserver/Rewards.h"
#include "model/BattleResult.h"
#include "server/client/GuildReplies.h"
#include "server/records/RecordLists.h"

// The guild: departments, events and their battles, help among friends, and the exchange of guild points.

namespace sorvane::localserver {

using namespace StringExtension;
using F = APIRequestFunc;

namespace {

// A guild is founded at the first look at it.
dbSectPlayer& GuildOf(Player& player) {
    constexpr int startCoin = 500, coinLimit = 10000;
    if (!player.Sect)
        player.Sect = dbSectPlayer{.PLY_ID = player.ID(),
                                   .SEC_Name = player.Info.PLY_Name,
                                   .SEC_Coin = startCoin,
                                   .SEC_CoinLimit = coinLimit,
                                   .SEC_BuildSlotCount = 1};
    return *player.Sect;
}

Reply GetGuild(Request& request) {
    Player& player = request.Own();
    return GetSectDataReplyObj::Write({.sectPlayer = GuildOf(player),
                                       .sectPlayerDepartment = player.SectDepartments,
                                       .sectPlayerCharacterChallenge = player.SectChallenges,
                                       .sectEvent = request.Content.SectEvents,
                                       .sectEventPlayer = player.SectEvents});
}

Reply NameGuild(Request& request) {
    const std::string name = request.Name(0);
    GuildOf(request.Own()).SEC_Name = name;
    return InitSectNameReplyObj::Write({name});
}

// ---- departments: each level costs coins and time ----

const DateTime kNotBuilding = DateTime::FromCivil(2000, 1, 1);

Reply BuildDepartment(Request& request) {
    constexpr int coinsPerLevel = 100, secondsPerLevel = 60, highestLevel = 10;
    Player& player = request.Own();
    dbSectPlayer& guild = GuildOf(player);
    const auto id = static_cast<GuildDepartmentID>(request.Int(0));
    Require(id != GuildDepartmentID::None && IsDefined(id), APIError::SectDepartmentNoActionData);
    for (const dbSectPlayerDepartment& each : player.SectDepartments)
        Require(each.IS_BuildingFree(),
                each.CanBuildingFinish(request.Now) ? APIError::SectDepartmentUpgradeWaitFinish : APIError::SectDepartmentIsUpgrading);
    dbSectPlayerDepartment* department = FindBy(player.SectDepartments, &dbSectPlayerDepartment::SPD_ID, id);
    if (!department)
        department = &player.SectDepartments.emplace_back(dbSectPlayerDepartment{
            .PLY_ID = player.ID(), .SPD_ID = id, .SPD_Type = DepartmentType::Company, .SPD_LastActionTime = request.Now});
    const int level = department->SPD_Level + 1;
    Require(level <= highestLevel, APIError::SectDepartmentMaxLevelRearch);
    Require(guild.ConsumeCoin(level * coinsPerLevel), APIError::CurrencyNotEnough);
    department->SPD_BuildingFreeTime = request.Now + TimeSpan::FromSeconds(level * secondsPerLevel);
    return UpgradeSectDepartmentReplyObj::Write({.department = *department, .sectPlayer = guild});
}

Reply FinishBuilding(Request& request) {
    for (dbSectPlayerDepartment& department : request.Own().SectDepartments) {
        if (department.IS_BuildingFree()) continue;
        Require(department.CanBuildingFinish(request.Now), APIError::SectDepartmentStillBuilding);
        ++department.SPD_Level;
        department.SPD_BuildingFreeTime = kNotBuilding;
        return UpgradeSectDepartment_FinishReplyObj::Write({department});
    }
    Refuse(APIError::SectDepartmentNoActionData);
}

Reply TakeDailyYield(Request& request) {
    Player& player = request.Own();
    for (dbSectPlayerDepartment& department : player.SectDepartments) {
        if (department.SPD_Level < 1 || department.SPD_LastActionTime.Date() == request.Now.Date()) continue;
        department.SPD_LastActionTime = request.Now;
        return RedeemSectDepartment_DailyReplyObj::Write({.SPD_ID = department.SPD_ID,
                                                          .SPD_LastActionTime = request.Now,
                                                          .redeemReward = Grant(request, player, request.Content.Rules.SectDailyReward)});
    }
    Refuse(APIError::SectDepartmentActionTimeNotEnough);
}

// ---- events ----

const dbSectEvent& EventOf(const Request& request, int id) {
    const auto event = std::ranges::find(request.Content.SectEvents, id, &dbSectEvent::STE_ID);
    Require(event != request.Content.SectEvents.end() && event->STE_StartTime <= request.Now && request.Now < event->STE_EndTime,
            APIError::SectEventNotExist);
    return *event;
}

const StageDetail& StageOf(const dbSectEvent& event, int index) {
    const auto stage = std::ranges::find(event.STE_StageDetailObj, index, &StageDetail::StageIndex);
    Require(stage != event.STE_StageDetailObj.end(), APIError::SectStageNoExist);
    return *stage;
}

dbSectPlayerStage& StageOf(Player& player, int event, int index) {
    for (dbSectPlayerStage& stage : player.SectStages)
        if (stage.STE_ID == event && stage.STE_StageIndex == index) return stage;
    return player.SectStages.emplace_back(dbSectPlayerStage{.PLY_ID = player.ID(), .STE_ID = event, .STE_StageIndex = index});
}

dbSectPlayerEvent& ProgressOf(Player& player, int event) {
    if (dbSectPlayerEvent* progress = FindBy(player.SectEvents, &dbSectPlayerEvent::STE_ID, event)) return *progress;
    return player.SectEvents.emplace_back(dbSectPlayerEvent{.PLY_ID = player.ID(), .STE_ID = event});
}

// Each character fights once a day.
const dbSectPlayerCharacterChallenge& BeginChallenge(Request& request, int character) {
    Player& player = request.Own();
    Require(FindBy(player.Characters, &dbPlayerCharacter::PCR_ID, character), APIError::CharacterNotExist);
    dbSectPlayerCharacterChallenge* challenge = FindBy(player.SectChallenges, &dbSectPlayerCharacterChallenge::PCR_CharacterID, character);
    if (!challenge)
        challenge =
            &player.SectChallenges.emplace_back(dbSectPlayerCharacterChallenge{.PLY_ID = player.ID(), .PCR_CharacterID = character});
    Require(challenge->PCC_ChallengeCount == 0, APIError::SectCharacterDailyChallangeLimit);
    ++challenge->PCC_ChallengeCount, ++challenge->PCC_TotalChallengeCount;
    challenge->PCC_LastUpdateTime = request.Now;
    return *challenge;
}

// Only a battle that was begun can be reported, and once.
void EndBattle(Player& player, const GuildBattle& battle) {
    Require(player.SectBattle == battle, APIError::IncorrectData);
    player.SectBattle.reset();
}

// A won battle ends a stage of its owner and brings points and rewards to who fought.
RedeemRewardResult FinishStage(Request& request, Player& owner, dbSectPlayerStage& stage, SectStageStatus status) {
    const dbSectEvent& event = EventOf(request, stage.STE_ID);
    const StageDetail& detail = StageOf(event, stage.STE_StageIndex);
    stage.STE_Finished = status;
    stage.STE_LastUpdate = request.Now;
    dbSectPlayerEvent& progress = ProgressOf(owner, event.STE_ID);
    progress.STE_StageIndex = std::max(progress.STE_StageIndex, stage.STE_StageIndex + 1);
    ProgressOf(request.Own(), event.STE_ID).STE_Point += detail.Point;
    return Grant(request, request.Own(), detail.rewards);
}

Reply BeginStage(Request& request) {
    Player& player = request.Own();
    const auto asked = request.As<SectEventStartBattleRequest>();
    const dbSectEvent& event = EventOf(request, asked.STE_ID);
    const int index = StageOf(event, asked.StageIndex).StageIndex;
    Require(index <= ProgressOf(player, event.STE_ID).STE_StageIndex, APIError::SectStageIndexCantSkip);
    dbSectPlayerStage& stage = StageOf(player, event.STE_ID, index);
    Require(stage.STE_Finished == SectStageStatus::None, APIError::SectStageIndexIsFinish);
    const dbSectPlayerCharacterChallenge& challenge = BeginChallenge(request, asked.PCR_ID);
    ++stage.STE_PLYChallengeCount;
    player.SectBattle = {player.ID(), event.STE_ID, index};
    return SectEventStartBattleReplyObj::Write({.sectStage = stage, .sectPlayerCharacterChallenge = challenge});
}

Reply EndStage(Request& request) {
    Player& player = request.Own();
    const auto asked = request.As<SectEventBattleFinishRequest>();
    const int event = EventOf(request, asked.STE_ID).STE_ID;
    EndBattle(player, {player.ID(), event, asked.StageIndex});
    dbSectPlayerStage& stage = StageOf(player, event, asked.StageIndex);
    RedeemRewardResult rewards;
    if (Request::Json<BattleResult>(asked.Battle).Resolution == BattleResolution::Win && stage.STE_Finished == SectStageStatus::None)
        rewards = FinishStage(request, player, stage, SectStageStatus::Finish);
    return SectEventBattleFinishReplyObj::Write(
        {.sectStage = stage, .sectEventPlayer = ProgressOf(player, event), .rewardResult = rewards});
}

// ---- help among friends ----

Reply AskFriend(Request& request) {
    Player& player = request.Own();
    const auto asked = request.As<RequestSectFriendAessistanceRequest>();
    const dbSectEvent& event = EventOf(request, asked.STE_ID);
    const int index = StageOf(event, asked.StageIndex).StageIndex, friendID = asked.PLY_ID_Friend;
    Player& other = request.Other(friendID);
    const dbFriendshipInfo* link = FindBy(player.Friendships, &dbFriendshipInfo::FSI_FRDPLY_ID, friendID);
    Require(link && link->FSI_STATUS == FriendshipInfoStatusEnum::Agree, APIError::FriendShipNotAgree);
    const auto answer = [&](bool isNew, const dbSectPlayerFriendRequestRecord& record) {
        return RequestSectFriendAessistanceReplyObj::Write(
            {.isNewRequest = isNew, .sectFriendRequest = player.SectRequest, .sectFriendRequestRecord = record});
    };
    for (const dbSectPlayerFriendRequestRecord& sent : player.SectRequestsSent)
        if (sent.PLY_ID_Friend == friendID && sent.STE_ID == event.STE_ID && sent.STE_StageIndex == index) return answer(false, sent);
    Require(player.SectRequest.PSR_Count < event.STE_FriendAssistanceDailyCount, APIError::SectFriendAsisstanceDailyRequestLimit);
    player.SectRequest.PLY_ID = player.ID();
    ++player.SectRequest.PSR_Count, ++player.SectRequest.PSR_TotalCount;
    player.SectRequest.PSR_LastUpdate = request.Now;
    const dbSectPlayerFriendRequestRecord record{
        .PLY_ID = player.ID(), .PLY_ID_Friend = friendID, .STE_ID = event.STE_ID, .STE_StageIndex = index, .PSR_DateTime = request.Now};
    player.SectRequestsSent.push_back(record);
    using Record = dbSectPlayerFriendRequestRecord;
    Put(other.SectRequestsReceived, record, &Record::PLY_ID, &Record::STE_ID, &Record::STE_StageIndex);
    return answer(true, record);
}

Reply ListHelp(Request& request) {
    const Player& player = request.Own();
    return GetSectFriendRequestListReplyObj::Write({.sectFriendRequest = player.SectRequest,
                                                    .sectFriendRequestRecord_sender = player.SectRequestsSent,
                                                    .sectFriendRequestRecord_receive = player.SectRequestsReceived});
}

dbSectPlayerFriendRequestRecord& RequestOf(Player& player, int owner) {
    dbSectPlayerFriendRequestRecord* record = FindBy(player.SectRequestsReceived, &dbSectPlayerFriendRequestRecord::PLY_ID, owner);
    Require(record, APIError::SectFriendRequestNotExistOROutDate);
    return *record;
}

Reply BeginHelp(Request& request) {
    Player& owner = request.Other(request.Int(0));
    const dbSectPlayerFriendRequestRecord& record = RequestOf(request.Own(), owner.ID());
    dbSectPlayerStage& stage = StageOf(owner, record.STE_ID, record.STE_StageIndex);
    const dbSectPlayerCharacterChallenge& challenge = BeginChallenge(request, request.Int(1));
    ++stage.STE_OthersChallengeCount;
    request.Own().SectBattle = {owner.ID(), record.STE_ID, record.STE_StageIndex};
    return AttackSectFriendBossReplyObj::Write({.isBattleAlreadyFinished = stage.STE_Finished != SectStageStatus::None,
                                                .sectPlayerFriendRequestRecord = record,
                                                .sectPlayerCharacterChallenge = challenge,
                                                .sectFriendStage = stage});
}

Reply EndHelp(Request& request) {
    const auto asked = request.As<AttackSectFriendBossFinishRequest>();
    Player& owner = request.Other(asked.BossOwner);
    dbSectPlayerFriendRequestRecord& record = RequestOf(request.Own(), owner.ID());
    EndBattle(request.Own(), {owner.ID(), record.STE_ID, record.STE_StageIndex});
    RedeemRewardResult rewards;
    if (Request::Json<BattleResult>(asked.Battle).Resolution == BattleResolution::Win && !record.PSR_ResponeDateTime)
        rewards = FinishStage(request, owner, StageOf(owner, record.STE_ID, record.STE_StageIndex), SectStageStatus::FinishedByFriend);
    record.PSR_ResponeDateTime = request.Now;
    return AttackSectFriendBossFinishReplyObj::Write(
        {.sectPlayerFriendRequestRecord = record, .sectEventPlayer = ProgressOf(request.Own(), record.STE_ID), .rewardResult = rewards});
}

// ---- the exchange ----

Reply ListExchange(Request& request) {
    std::vector<dbSectExchangePlayerData> counts = request.Own().SectExchanges;
    for (dbSectExchangePlayerData& count : counts)
        for (const dbSectExchangeData& offer : request.Content.SectExchange)
            if (offer.SED_ID == count.SED_ID && !IsSamePeriod(offer.LIMIT_PERIOD, count.SED_LastUpdateTime, request.Now))
                count.SED_Count = 0;
    return GetSectExChangeListReplyObj::Write({.sectExchangeData = request.Content.SectExchange, .sectExchangePlayerData = counts});
}

Reply Exchange(Request& request) {
    Player& player = request.Own();
    GuildOf(player);
    const int id = request.Int(0), amount = request.Int(1);
    const auto offer = std::ranges::find(request.Content.SectExchange, id, &dbSectExchangeData::SED_ID);
    Require(offer != request.Content.SectExchange.end(), APIError::ShopNotExist);
    Require(amount > 0 && amount <= offer->LIMIT_VAL, APIError::ShopWillOverLimit);
    dbSectExchangePlayerData* count = FindBy(player.SectExchanges, &dbSectExchangePlayerData::SED_ID, id);
    if (!count) count = &player.SectExchanges.emplace_back(dbSectExchangePlayerData{.PLY_ID = player.ID(), .SED_ID = id});
    if (!IsSamePeriod(offer->LIMIT_PERIOD, count->SED_LastUpdateTime, request.Now)) count->SED_Count = 0;
    Require(count->SED_Count + amount <= offer->LIMIT_VAL, APIError::ShopWillOverLimit);
    count->SED_Count += amount, count->SED_TotalCount += amount;
    count->SED_LastUpdateTime = request.Now;
    const NetworkItem price{offer->SED_Price.Type, offer->SED_Price.ID, offer->SED_Price.Amount * amount};
    Charge(player, price);
    const NetworkItem left = Balances(player, price).at(0);
    std::vector<NetworkItem> items = offer->SED_Attachment;
    for (NetworkItem& item : items) item.Amount *= amount;
    return ExchangeSectExchangeItemReplyObj::Write(
        {.afterCost = left, .rewardResult = Grant(request, player, items), .sectExchangePlayerData = *count});
}

constexpr Operation kOperations[] = {
    {F::GetSectData, Scope::ChangesOwn, GetGuild},
    {F::InitSectName, Scope::ChangesOwn, NameGuild},
    {F::UpgradeSectDepartment, Scope::ChangesOwn, BuildDepartment},
    {F::UpgradeSectDepartment_Finish, Scope::ChangesOwn, FinishBuilding},
    {F::RedeemSectDepartment_Daily, Scope::ChangesOwn, TakeDailyYield},
    {F::GetSectEvent, Scope::ReadsOwn, [](Request& r) { return Field(r.Content.SectEvents.at(0)); }},
    {F::SectEventStartBattle, Scope::ChangesOwn, BeginStage},
    {F::SectEventBattleFinish, Scope::ChangesOwn, EndStage},
    {F::GetSectFriendRequestList, Scope::ReadsOwn, ListHelp},
    {F::RequestSectFriendAessistance, Scope::ChangesAll, AskFriend},
    {F::AttackSectFriendBoss, Scope::ChangesAll, BeginHelp},
    {F::AttackSectFriendBossFinish, Scope::ChangesAll, EndHelp},
    {F::GetSectExChangeList, Scope::ReadsOwn, ListExchange},
    {F::ExchangeSectExchangeItem, Scope::ChangesOwn, Exchange},
};

}  // namespace

std::span<const Operation> GuildOperations() { return kOperations; }

}  // namespace sorvane::localserver
