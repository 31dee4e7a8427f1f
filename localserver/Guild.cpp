/*
 * Runs a player's guild: building departments, collecting their yield, using characters for work,
 * training and battles, and trading in the exchange. Department levels feed CapacityOf, which sets
 * the building slots, the coin limit, the sum of levels and the places for training. A battle
 * takes two requests: the first checks the stage, uses up the character's turn in BeginChallenge
 * and notes the battle in SectBattle; the second takes the note out again and has EndFight pay for
 * a win or keep the wounds. Help for a friend runs the same way, but on the stage of the friend
 * who asked.
 */
#include <algorithm>
#include <utility>

#include "foundation/DateTimeExtension.h"
#include "foundation/Json.h"
#include "foundation/StringExtension.h"
#include "localserver/Rewards.h"
#include "model/BattleResult.h"
#include "model/GameData.h"
#include "model/SpecialStrikeData.h"
#include "server/client/GuildReplies.h"
#include "server/records/GuildDepartment.h"
#include "server/records/RecordLists.h"
#include "server/records/SavedCharacters.h"

// The guild: departments, events and their battles, help among friends, and the exchange of guild points.

namespace sorvane::localserver {

using namespace StringExtension;
using F = APIRequestFunc;

namespace {

constexpr int kCoinLimit = 10000;  // without a department that stores more

// A guild is founded at the first look at it.
dbSectPlayer& GuildOf(Player& player) {
    constexpr int startCoin = 500;
    // Only a missing guild is filled in; afterwards the same one comes back with its name and
    // coins. A handler that calls this may therefore write to the player even if it otherwise only
    // reads, as GetGuild does.
    if (!player.Sect)
        player.Sect = dbSectPlayer{.PLY_ID = player.ID(),
                                   .SEC_Name = player.Info.PLY_Name,
                                   .SEC_Coin = startCoin,
                                   .SEC_CoinLimit = kCoinLimit,
                                   .SEC_BuildSlotCount = 1};
    return *player.Sect;
}

Reply GetGuild(Request& request) {
    Player& player = request.Own();
    return GetSectDataReplyObj::Write({.sectPlayer = GuildOf(player),
                                       .sectPlayerDepartment = player.SectDepartments,
                                       .sectPlayerCharacterChallenge = player.SectChallenges,
                                       .sectEvent = request.Content.SectEvents,
                                       .sectEventPlayer = player.SectEvents,
                                       .sectPlayerCharacterPlus = player.SectTraining});
}

Reply NameGuild(Request& request) {
    const std::string name = request.Name(0);
    GuildOf(request.Own()).SEC_Name = name;
    return InitSectNameReplyObj::Write({name});
}

// ---- departments: the game's table says what a level costs and brings ----

const DateTime kNotBuilding = DateTime::FromCivil(2000, 1, 1);

// Also the check for ids that come straight from a request: a number without a row in the table is
// refused here.
const GuildDepartmentData& RowOf(const Request& request, GuildDepartmentID id) {
    const auto& rows = request.Content.Tables->GuildDepartments;
    const auto row = std::ranges::find(rows, id, &GuildDepartmentData::DepartmentID);
    Require(row != rows.end(), APIError::SectDepartmentNoActionData);
    return *row;
}

// None for rooms that only please.
std::optional<GuildDepartment> EffectOf(const Request& request, GuildDepartmentID id) {
    // This leans on the order of the enum: ids from Pool on have no effect, and their rows aren't
    // looked up. A new department with an effect has to stand before Pool.
    return id < GuildDepartmentID::Pool ? GuildDepartment::GetDepartment(id, RowOf(request, id)) : std::nullopt;
}

int CapacityOf(Request& request, GuildCapacityType type) {
    int capacity = 0;
    // Adds up the bonuses of one type over all departments. One at level 0 is still in its first
    // building and brings nothing yet. The value() relies on a department of the matching type
    // having a bonus.
    for (const dbSectPlayerDepartment& department : request.Own().SectDepartments)
        if (const auto effect = EffectOf(request, department.SPD_ID);
            department.SPD_Level > 0 && effect && effect->CapacityBonusType() == type)
            capacity += effect->GetCapacityBonus(department).value();
    return capacity;
}

Reply BuildDepartment(Request& request) {
    Player& player = request.Own();
    dbSectPlayer& guild = GuildOf(player);
    const GuildDepartmentData& row = RowOf(request, static_cast<GuildDepartmentID>(request.Int(0)));
    Require(GuildDepartment::CanBeBuilt(row), APIError::SectDepartmentCantAction);
    int levels = 0, building = 0;
    // One pass gathers the levels and the sites at work, and refuses if this very department is
    // one of them. A site whose time is up stays busy until FinishBuilding has been called for it.
    for (const dbSectPlayerDepartment& each : player.SectDepartments) {
        levels += each.SPD_Level;
        building += !each.IS_BuildingFree();
        if (each.SPD_ID == row.DepartmentID)
            Require(each.IS_BuildingFree(),
                    each.CanBuildingFinish(request.Now) ? APIError::SectDepartmentUpgradeWaitFinish : APIError::SectDepartmentIsUpgrading);
    }
    Require(building < guild.SEC_BuildSlotCount, APIError::SectDepartmentBuilderLimit);
    const bool isHeadquarters = row.DepartmentID == GuildDepartmentID::HQ;
    const dbSectPlayerDepartment* headquarters = FindBy(player.SectDepartments, &dbSectPlayerDepartment::SPD_ID, GuildDepartmentID::HQ);
    // A missing headquarters counts as level 0, so without one only rows that require no level can
    // be built.
    Require((headquarters ? headquarters->SPD_Level : 0) >= row.UnlockRequirement, APIError::SectDepartmentLevelCantUnlockYet);
    // Each site counts as the level it will bring: with a capacity of 10, levels of 8 and one site
    // make 9 and pass, two sites make 10 and are refused. The headquarters is exempt because a
    // guild without departments has a capacity of 0 and could never start its first one.
    Require(isHeadquarters || levels + building < CapacityOf(request, GuildCapacityType::DepartmentLevelMax),
            APIError::SectDepartmentTotalLevelLimitRearch);
    dbSectPlayerDepartment* department = FindBy(player.SectDepartments, &dbSectPlayerDepartment::SPD_ID, row.DepartmentID);
    const int level = (department ? department->SPD_Level : 0) + 1;
    Require(level <= row.MaxLevel, APIError::SectDepartmentMaxLevelRearch);
    // Paying is the last condition, so none of the refusals above costs coins.
    Require(guild.ConsumeCoin(row.UpgradeCost(level)), APIError::CurrencyNotEnough);
    // The new entry gets no level here; FinishBuilding raises it when the time is up. Adding it
    // can move the list, so pointers taken from it earlier, such as headquarters, must not be used
    // below.
    if (!department)
        department = &player.SectDepartments.emplace_back(
            dbSectPlayerDepartment{.PLY_ID = player.ID(), .SPD_ID = row.DepartmentID, .SPD_Type = row.Type});
    // UpgradeTime is in minutes: 90 becomes 5400 seconds.
    department->SPD_BuildingFreeTime = request.Now + TimeSpan::FromSeconds(60 * row.UpgradeTime(level));
    return UpgradeSectDepartmentReplyObj::Write({.department = *department, .sectPlayer = guild});
}

Reply FinishBuilding(Request& request) {
    Player& player = request.Own();
    bool isBuilding = false;
    // Finishes one department for each request, the first whose time is up; others need another
    // call. Meanwhile isBuilding notes whether any site is at work, which picks the refusal at the
    // end.
    for (dbSectPlayerDepartment& department : player.SectDepartments) {
        isBuilding |= !department.IS_BuildingFree();
        if (!department.CanBuildingFinish(request.Now)) continue;
        // The first level starts the clock for the yield. Later levels leave it alone, so an
        // upgrade doesn't throw away time already waited.
        if (++department.SPD_Level == 1) department.SPD_LastActionTime = request.Now;
        department.SPD_BuildingFreeTime = kNotBuilding;
        dbSectPlayer& guild = GuildOf(player);
        // Slots and coin limit are worked out anew from all departments, not added to, so the
        // level must have been raised before. With bonuses that add up to 2 there are 3 slots.
        guild.SEC_BuildSlotCount = 1 + CapacityOf(request, GuildCapacityType::UpgradeOrderMax);
        guild.SEC_CoinLimit = kCoinLimit + CapacityOf(request, GuildCapacityType::CapitalStorageLimit);
        return UpgradeSectDepartment_FinishReplyObj::Write({department});
    }
    Refuse(isBuilding ? APIError::SectDepartmentStillBuilding : APIError::SectDepartmentNoActionData);
}

// That of the first department which has one.
Reply TakeYield(Request& request) {
    Player& player = request.Own();
    for (dbSectPlayerDepartment& department : player.SectDepartments) {
        const auto effect = EffectOf(request, department.SPD_ID);
        if (!effect || effect->MinutesToReward(department, request.Now) != 0) continue;
        int wait = 0;
        const std::optional<NetworkItem> daily = effect->GetDailyRewardItem(department);
        // A daily item goes first. Only a department without one is asked for its timer reward,
        // and value() relies on there being one once no minutes are left.
        const NetworkItem reward = daily ? *daily : effect->OnTimerRewardItem(department, wait).value();
        // The clock restarts only after the reward was worked out from the department's earlier
        // state.
        department.SPD_LastActionTime = request.Now;
        return RedeemSectDepartment_DailyReplyObj::Write(
            {.SPD_ID = department.SPD_ID, .SPD_LastActionTime = request.Now, .redeemReward = Grant(request, player, std::vector{reward})});
    }
    Refuse(APIError::SectDepartmentActionTimeNotEnough);
}

// ---- events ----

const dbSectEvent& EventOf(const Request& request, int id) {
    const auto event = std::ranges::find(request.Content.SectEvents, id, &dbSectEvent::STE_ID);
    // The start belongs to the event, the end doesn't. The end of a battle passes through here
    // too, so a fight that outlasts its event is refused.
    Require(event != request.Content.SectEvents.end() && event->STE_StartTime <= request.Now && request.Now < event->STE_EndTime,
            APIError::SectEventNotExist);
    return *event;
}

const StageDetail& StageOf(const dbSectEvent& event, int index) {
    // Found by its StageIndex, not by its position in the list.
    const auto stage = std::ranges::find(event.STE_StageDetailObj, index, &StageDetail::StageIndex);
    Require(stage != event.STE_StageDetailObj.end(), APIError::SectStageNoExist);
    return *stage;
}

// A missing record is made, never refused, so the event and stage must have been checked before.
// Today and yesterday have separate lists. The reference holds only until another record is added
// to the same list.
dbSectPlayerStage& StageOf(Player& player, int event, int index, bool isOfToday = true) {
    std::vector<dbSectPlayerStage>& stages = isOfToday ? player.SectStages : player.SectStagesOfYesterday;
    for (dbSectPlayerStage& stage : stages)
        if (stage.STE_ID == event && stage.STE_StageIndex == index) return stage;
    return stages.emplace_back(dbSectPlayerStage{.PLY_ID = player.ID(), .STE_ID = event, .STE_StageIndex = index});
}

// STE_StageIndex in here is the highest stage open to the player, and FinishStage moves it on. A
// missing record is made on the spot, and adding one can invalidate references to others.
dbSectPlayerEvent& ProgressOf(Player& player, int event) {
    if (dbSectPlayerEvent* progress = FindBy(player.SectEvents, &dbSectPlayerEvent::STE_ID, event)) return *progress;
    return player.SectEvents.emplace_back(dbSectPlayerEvent{.PLY_ID = player.ID(), .STE_ID = event});
}

// Each character fights once a day, from its second one on.
const dbSectPlayerCharacterChallenge& BeginChallenge(Request& request, int character) {
    Player& player = request.Own();
    const dbPlayerCharacter* own = FindBy(player.Characters, &dbPlayerCharacter::PCR_ID, character);
    Require(own, APIError::CharacterNotExist);
    // A full 24 hours since its creation, not just a change of date.
    Require(request.Now - own->PCR_CreateDate >= TimeSpan::FromDays(1), APIError::SectDepartmentNotMeetActionReqestment);
    dbSectPlayerCharacterChallenge* challenge = FindBy(player.SectChallenges, &dbSectPlayerCharacterChallenge::PCR_CharacterID, character);
    if (!challenge)
        challenge =
            &player.SectChallenges.emplace_back(dbSectPlayerCharacterChallenge{.PLY_ID = player.ID(), .PCR_CharacterID = character});
    // Work, training, own battles and help all come through here, so they share this one turn.
    Require(challenge->PCC_ChallengeCount == 0, APIError::SectCharacterDailyChallangeLimit);
    ++challenge->PCC_ChallengeCount, ++challenge->PCC_TotalChallengeCount;
    challenge->PCC_LastUpdateTime = request.Now;
    // Refers into the player's list, which the next new record can move. Whoever begins several
    // challenges has to copy, as RaiseCapital does.
    return *challenge;
}

// Who works for the guild doesn't fight for it that day. Nobody works for a chest that is full.
Reply RaiseCapital(Request& request) {
    constexpr int coinsPerStar = 100;
    dbSectPlayer& guild = GuildOf(request.Own());
    std::vector<dbSectPlayerCharacterChallenge> challenges;
    for (const int id : request.Json<std::vector<int>>(1)) {
        // Measured again for each character. With a limit of 10000 and 9850 coins, a character of
        // grade 3 brings min(150, 300) = 150; the next one finds no room and keeps its turn.
        const int room = guild.SEC_CoinLimit - guild.SEC_Coin;
        if (room <= 0) break;
        challenges.push_back(BeginChallenge(request, id));
        // Can't be null here, as BeginChallenge has already refused an unknown character.
        const int grade = FindBy(request.Own().Characters, &dbPlayerCharacter::PCR_ID, id)->PCR_CurrentGrade;
        guild.AddCoin(std::min(room, coinsPerStar * std::max(1, grade)));
    }
    // Nobody worked: either the chest was full from the start or the list was empty.
    Require(!challenges.empty(), APIError::SectDepartmentCapactiyRearch);
    return SetSectDepartmentAction_StarReplyObj::Write({.sectPlayer = guild, .challenges = challenges});
}

// A level more of a strike that the character knows, up to its highest. The department says how many characters may train a day.
Reply TrainSkill(Request& request) {
    const auto [departmentID, characterID, skillID] = request.As<SetSectDepartment_SkillRequest>();
    Player& player = request.Own();
    // A character has a single training record, so records touched today are characters trained
    // today. The day is the server's, not the last 24 hours.
    const auto trained = std::ranges::count_if(player.SectTraining, [&](const dbSectPlayerCharacterPlus& each) {
        return ServerDay(each.SPC_LastUpdateTime).Date() == ServerDay(request.Now).Date();
    });
    Require(departmentID == GuildDepartmentID::BattleStage, APIError::SectDepartmentCantAction);
    Require(trained < CapacityOf(request, GuildCapacityType::GuilTrainingSlot_CombatSkill), APIError::SectDepartmentCapactiyRearch);
    const dbSectPlayerCharacterChallenge challenge = BeginChallenge(request, characterID);

    dbSectPlayerCharacterPlus* plus = FindBy(player.SectTraining, &dbSectPlayerCharacterPlus::PCR_CharacterID, characterID);
    if (!plus) plus = &player.SectTraining.emplace_back(dbSectPlayerCharacterPlus{.PLY_ID = player.ID(), .PCR_CharacterID = characterID});
    const GameData& tables = *request.Content.Tables;
    // The trainee is put together from the character and from SPC_Detail, which carries the
    // earlier training. It is a separate object: changes to it count only once they are written
    // back below.
    std::optional<GuildCharData> trainee = GameSystem::dbPlayerCharacterToGuildCharData(
        *FindBy(player.Characters, &dbPlayerCharacter::PCR_ID, characterID), plus->SPC_Detail, tables);
    Require(trainee.has_value(), APIError::DataError);
    const SpecialStrikeData* strike = tables.GetSpecialStrike(skillID);
    const int level = trainee->GetSSComboLevel(skillID);
    // Level 0 means that the character doesn't know the strike. With a highest level of 5, 4 may
    // still rise and 5 may not.
    Require(strike && level > 0 && level < strike->MaxLevel, APIError::IncorrectData);
    dbSectPlayer& guild = GuildOf(player);
    int& trainedLevels = trainee->SSLevels[skillID];
    // The price follows the levels trained so far, and the same expression adds the new one: with
    // 2 trained, the price for 2 is asked and 3 is kept. trainedLevels refers into trainee, so the
    // JSON must be written after this.
    Require(guild.ConsumeSoul(GameSystem::GetGuildTrainingPrice(trainedLevels++)), APIError::CurrencyNotEnough);
    plus->SPC_Detail = ToJson(*trainee);
    plus->SPC_LastUpdateTime = request.Now;
    return SetSectDepartment_SkillReplyObj::Write({.sectPlayer = guild, .challenge = challenge, .characterPlus = *plus});
}

// Only a battle that was begun can be reported, and once.
GuildBattle EndBattle(Player& player, int owner) {
    // Taking the battle out while reading it is what makes a second report fail: it finds nothing
    // begun.
    const std::optional<GuildBattle> begun = std::exchange(player.SectBattle, std::nullopt);
    Require(begun && begun->Owner == owner, APIError::IncorrectData);
    return *begun;
}

// Opponents who aren't all beaten keep their wounds for the next attempt.
void KeepWounds(const Request& request, dbSectPlayerStage& stage, const BattleResult& result) {
    const std::vector<int>& opponents = StageOf(EventOf(request, stage.STE_ID), stage.STE_StageIndex).EnemyID;
    // Health that is missing, unreadable or of another length starts over at INT32_MAX, which
    // stands for unhurt because no reported value can exceed it.
    auto health = FromJson<std::vector<int>>(stage.STE_RemainHP).value_or(std::vector<int>());
    if (health.size() != opponents.size()) health.assign(opponents.size(), INT32_MAX);
    // Opponents are matched by position, so a report with another number of them can't be assigned
    // and leaves the stage as it was.
    if (result.NPCStatistics.size() != health.size()) return;
    // Wounds never heal between attempts: with 500 kept, a report of 700 stays 500, and one of -20
    // becomes 0. Kept values are therefore never negative, which the bounds of clamp depend on.
    for (size_t i = 0; i < health.size(); ++i) health[i] = std::clamp(result.NPCStatistics[i].EndHP, 0, health[i]);
    // If no opponent has health left, nothing is written and the earlier wounds stand.
    if (std::ranges::any_of(health, [](int left) { return left > 0; })) stage.STE_RemainHP = ToJson(health);
}

// A won battle brings points and rewards to who fought, and ends a stage of its owner unless somebody was quicker. The last stage
// also brings its owner the event's reward.
RedeemRewardResult FinishStage(Request& request, Player& owner, dbSectPlayerStage& stage, SectStageStatus status, bool isOfToday) {
    const dbSectEvent& event = EventOf(request, stage.STE_ID);
    const StageDetail& detail = StageOf(event, stage.STE_StageIndex);
    // Points and stage rewards go to whoever sent the request, even if the stage had been finished
    // meanwhile.
    ProgressOf(request.Own(), event.STE_ID).STE_Point += detail.Point;
    // A copy, because the event's reward may be added to it and the event's own lists are shared
    // by all players.
    std::vector<NetworkItem> rewards = detail.rewards;
    // Only the first win closes the stage, so the owner's progress and the event's reward can't
    // come twice from one stage record. The status tells whether the owner or a friend did it.
    if (stage.STE_Finished == SectStageStatus::None) {
        stage.STE_Finished = status;
        stage.STE_LastUpdate = request.Now;
        int& next = ProgressOf(owner, event.STE_ID).STE_StageIndex;
        // Winning an earlier stage must not set progress back: with 4 open, finishing stage 2
        // gives max(4, 3) = 4. A stage of yesterday opens nothing today.
        if (isOfToday) next = std::max(next, stage.STE_StageIndex + 1);
        // Relies on stages numbered from 0 without gaps: of 5 stages, 4 is the last, as 4 + 1 = 5.
        const bool isLast = stage.STE_StageIndex + 1 == std::ssize(event.STE_StageDetailObj);
        // An owner who fought gets the event's reward together with the others and sees it in the
        // reply. If a friend fought, the owner is paid separately and the friend's reply leaves it
        // out.
        if (isLast && owner.ID() == request.Own().ID())
            rewards.insert(rewards.end(), event.STE_CompleteReward.begin(), event.STE_CompleteReward.end());
        else if (isLast)
            Grant(request, owner, event.STE_CompleteReward);
    }
    return Grant(request, request.Own(), rewards);
}

// What counts is the stage of the day on which the fight began.
RedeemRewardResult EndFight(Request& request, Player& owner, const GuildBattle& battle, const JsonText& report, SectStageStatus status) {
    dbSectPlayerStage& stage = StageOf(owner, battle.STE_ID, battle.STE_StageIndex, battle.IsOfToday);
    const auto result = Request::Json<BattleResult>(report);
    // Whatever isn't a win keeps the wounds and returns an empty result.
    if (result.Resolution == BattleResolution::Win) return FinishStage(request, owner, stage, status, battle.IsOfToday);
    KeepWounds(request, stage, result);
    return {};
}

Reply BeginStage(Request& request) {
    Player& player = request.Own();
    const auto asked = request.As<SectEventStartBattleRequest>();
    const dbSectEvent& event = EventOf(request, asked.STE_ID);
    const int index = StageOf(event, asked.StageIndex).StageIndex;
    // Equal is allowed: that is the stage which is next in turn.
    Require(index <= ProgressOf(player, event.STE_ID).STE_StageIndex, APIError::SectStageIndexCantSkip);
    dbSectPlayerStage& stage = StageOf(player, event.STE_ID, index);
    Require(stage.STE_Finished == SectStageStatus::None, APIError::SectStageIndexIsFinish);
    // The character's turn is used only once the stage is known to be open and unfinished.
    const dbSectPlayerCharacterChallenge& challenge = BeginChallenge(request, asked.PCR_ID);
    ++stage.STE_PLYChallengeCount;
    // Replaces a battle that was begun but never reported, which can't be reported after this.
    player.SectBattle = {player.ID(), event.STE_ID, index};
    return SectEventStartBattleReplyObj::Write({.sectStage = stage, .sectPlayerCharacterChallenge = challenge});
}

Reply EndStage(Request& request) {
    Player& player = request.Own();
    const auto asked = request.As<SectEventBattleFinishRequest>();
    // Asking for the player as owner keeps a battle fought for a friend out of here; that one
    // belongs to EndHelp.
    const GuildBattle battle = EndBattle(player, player.ID());
    // The report must name the stage that was begun, or an easy fight could be turned in for
    // another stage.
    Require(battle.STE_ID == asked.STE_ID && battle.STE_StageIndex == asked.StageIndex, APIError::IncorrectData);
    const RedeemRewardResult rewards = EndFight(request, player, battle, asked.Battle, SectStageStatus::Finish);
    return SectEventBattleFinishReplyObj::Write({.sectStage = StageOf(player, battle.STE_ID, battle.STE_StageIndex),
                                                 .sectEventPlayer = ProgressOf(player, battle.STE_ID),
                                                 .rewardResult = rewards});
}

// ---- help among friends ----

Reply AskFriend(Request& request) {
    Player& player = request.Own();
    const auto asked = request.As<RequestSectFriendAessistanceRequest>();
    const dbSectEvent& event = EventOf(request, asked.STE_ID);
    const int index = StageOf(event, asked.StageIndex).StageIndex, friendID = asked.PLY_ID_Friend;
    Require(index <= ProgressOf(player, event.STE_ID).STE_StageIndex, APIError::SectStageIndexCantSkip);
    Player& other = request.Other(friendID);
    const dbFriendshipInfo* link = FindBy(player.Friendships, &dbFriendshipInfo::FSI_FRDPLY_ID, friendID);
    Require(link && link->FSI_STATUS == FriendshipInfoStatusEnum::Agree, APIError::FriendShipNotAgree);
    // Reads SectRequest when it is called, so the reply to a new request already shows the raised
    // counts.
    const auto answer = [&](bool isNew, const dbSectPlayerFriendRequestRecord& record) {
        return RequestSectFriendAessistanceReplyObj::Write(
            {.isNewRequest = isNew, .sectFriendRequest = player.SectRequest, .sectFriendRequestRecord = record});
    };
    // Asking the same friend about the same stage again returns the earlier record. This stands
    // before the daily limit, so a repeat neither uses up a request nor fails when none is left.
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
    // The friend gets a copy in the list where RequestOf will look for it. The keys leave out
    // PLY_ID_Friend, since everything in that list is addressed to the same player.
    Put(other.SectRequestsReceived, record, &Record::PLY_ID, &Record::STE_ID, &Record::STE_StageIndex);
    return answer(true, record);
}

Reply ListHelp(Request& request) {
    const Player& player = request.Own();
    return GetSectFriendRequestListReplyObj::Write({.sectFriendRequest = player.SectRequest,
                                                    .sectFriendRequestRecord_sender = player.SectRequestsSent,
                                                    .sectFriendRequestRecord_receive = player.SectRequestsReceived});
}

// What this friend still waits for.
dbSectPlayerFriendRequestRecord& RequestOf(Player& player, int owner) {
    // Answered requests stay in the list with the time of their answer, so an empty time is what
    // marks an open one. Only the sender is compared: of several open requests, the one nearest
    // the front is served first.
    const auto record = std::ranges::find_if(player.SectRequestsReceived,
                                             [&](const auto& each) { return each.PLY_ID == owner && !each.PSR_ResponeDateTime; });
    Require(record != player.SectRequestsReceived.end(), APIError::SectFriendRequestNotExistOROutDate);
    return *record;
}

Reply BeginHelp(Request& request) {
    Player& owner = request.Other(request.Int(0));
    // The open request is the permission to fight on the owner's stage, so it is looked up before
    // anything is written.
    const dbSectPlayerFriendRequestRecord& record = RequestOf(request.Own(), owner.ID());
    dbSectPlayerStage& stage = StageOf(owner, record.STE_ID, record.STE_StageIndex);
    const dbSectPlayerCharacterChallenge& challenge = BeginChallenge(request, request.Int(1));
    ++stage.STE_OthersChallengeCount;
    // The owner noted is the friend, not the player; by this EndStage and EndHelp tell their
    // battles apart.
    request.Own().SectBattle = {owner.ID(), record.STE_ID, record.STE_StageIndex};
    // A finished stage is no refusal, only reported: a win there still earns the helper points and
    // the stage's rewards.
    return AttackSectFriendBossReplyObj::Write({.isBattleAlreadyFinished = stage.STE_Finished != SectStageStatus::None,
                                                .sectPlayerFriendRequestRecord = record,
                                                .sectPlayerCharacterChallenge = challenge,
                                                .sectFriendStage = stage});
}

Reply EndHelp(Request& request) {
    const auto asked = request.As<AttackSectFriendBossFinishRequest>();
    Player &own = request.Own(), &owner = request.Other(asked.BossOwner);
    const GuildBattle battle = EndBattle(own, owner.ID());
    const RedeemRewardResult rewards = EndFight(request, owner, battle, asked.Battle, SectStageStatus::FinishedByFriend);
    dbSectPlayerFriendRequestRecord past{
        .PLY_ID = owner.ID(), .PLY_ID_Friend = own.ID(), .STE_ID = battle.STE_ID, .STE_StageIndex = battle.STE_StageIndex};
    // A battle from before the change of day looks for no request: past, filled from the battle,
    // goes into the reply and isn't stored. Otherwise record refers to the stored request, and the
    // time written next closes it.
    dbSectPlayerFriendRequestRecord& record = battle.IsOfToday ? RequestOf(own, owner.ID()) : past;
    record.PSR_ResponeDateTime = request.Now;
    return AttackSectFriendBossFinishReplyObj::Write(
        {.sectPlayerFriendRequestRecord = record, .sectEventPlayer = ProgressOf(own, battle.STE_ID), .rewardResult = rewards});
}

// ---- the exchange ----

Reply ListExchange(Request& request) {
    // A copy, because this request only reads. Counts of a past period are shown as 0 here, while
    // Exchange resets the stored ones.
    std::vector<dbSectExchangePlayerData> counts = request.Own().SectExchanges;
    for (dbSectExchangePlayerData& count : counts)
        for (const dbSectExchangeData& offer : request.Content.SectExchange)
            if (offer.SED_ID == count.SED_ID && !IsSamePeriod(offer.LIMIT_PERIOD, count.SED_LastUpdateTime, request.Now))
                count.SED_Count = 0;
    return GetSectExChangeListReplyObj::Write({.sectExchangeData = request.Content.SectExchange, .sectExchangePlayerData = counts});
}

Reply Exchange(Request& request) {
    Player& player = request.Own();
    // Called only for its effect: a guild that doesn't exist yet is founded before anything is
    // charged.
    GuildOf(player);
    const int id = request.Int(0), amount = request.Int(1);
    const auto offer = std::ranges::find(request.Content.SectExchange, id, &dbSectExchangeData::SED_ID);
    Require(offer != request.Content.SectExchange.end(), APIError::ShopNotExist);
    constexpr int mostAtOnce = 1000;
    // A limit of 0 or less means none. Even then a single request stays within mostAtOnce, which
    // also bounds the products of price and items below.
    const int most = offer->LIMIT_VAL > 0 ? offer->LIMIT_VAL : INT32_MAX;
    Require(amount > 0 && amount <= std::min(most, mostAtOnce), APIError::ShopWillOverLimit);
    dbSectExchangePlayerData* count = FindBy(player.SectExchanges, &dbSectExchangePlayerData::SED_ID, id);
    if (!count) count = &player.SectExchanges.emplace_back(dbSectExchangePlayerData{.PLY_ID = player.ID(), .SED_ID = id});
    // The stored reset happens here, at the first exchange in a new period. SED_TotalCount runs on
    // over all periods.
    if (!IsSamePeriod(offer->LIMIT_PERIOD, count->SED_LastUpdateTime, request.Now)) count->SED_Count = 0;
    // Subtracting avoids the overflow that adding amount to the count could bring, and amount is
    // at most most by now. With a limit of 5 and 3 taken, 2 more pass as 3 <= 3, but 3 more fail
    // as 3 > 2.
    Require(count->SED_Count <= most - amount, APIError::ShopWillOverLimit);
    count->SED_Count += amount, count->SED_TotalCount += amount;
    count->SED_LastUpdateTime = request.Now;
    const NetworkItem price{offer->SED_Price.Type, offer->SED_Price.ID, offer->SED_Price.Amount * amount};
    Charge(player, price);
    // Read after Charge, so that the reply shows what is left.
    const NetworkItem left = Balances(player, price).at(0);
    // Copied before multiplying, since the offer itself is shared by all players.
    std::vector<NetworkItem> items = offer->SED_Attachment;
    for (NetworkItem& item : items) item.Amount *= amount;
    return ExchangeSectExchangeItemReplyObj::Write(
        {.afterCost = left, .rewardResult = Grant(request, player, items), .sectExchangePlayerData = *count});
}

// GetSectData has a changing scope because its handler may found the guild. Asking for help and
// giving it write to the other player as well and need ChangesAll, while own stages get by with
// ChangesOwn.
constexpr Operation kOperations[] = {
    {F::GetSectData, Scope::ChangesOwn, GetGuild},
    {F::InitSectName, Scope::ChangesOwn, NameGuild},
    {F::UpgradeSectDepartment, Scope::ChangesOwn, BuildDepartment},
    {F::UpgradeSectDepartment_Finish, Scope::ChangesOwn, FinishBuilding},
    {F::RedeemSectDepartment_Daily, Scope::ChangesOwn, TakeYield},
    {F::SetSectDepartment_Skill, Scope::ChangesOwn, TrainSkill},
    {F::SetSectDepartmentAction_Star, Scope::ChangesOwn, RaiseCapital},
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
