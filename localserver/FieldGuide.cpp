#include <algorithm>

#include "foundation/Clock.h"
#include "foundation/DataPathManager.h"
#include "localserver/Collection.h"
#include "localserver/Rewards.h"
#include "model/GuideTypeEnum.h"
#include "server/records/RecordLists.h"
#include "server/records/ServerData.h"
#include "simulation/FieldGuideProgress.h"

// The field guide: what a player has collected, and the rewards for it.

namespace sorvane::localserver {

using F = APIRequestFunc;

void Collect(Player& player, const std::vector<ValuePair>& entries) {
    const int id = player.ID();
    for (const auto& [type, subject] : entries) {
        if (type == static_cast<int>(GuideTypeEnum::Endings)) {
            dbPlayerEnding* ending = FindBy(player.Endings, &dbPlayerEnding::PED_ID, subject);
            if (!ending) ending = &player.Endings.emplace_back(dbPlayerEnding{.PLY_ID = id, .PED_ID = subject});
            ++ending->PED_COUNT;
        } else if (type == static_cast<int>(GuideTypeEnum::Events)) {
            dbPlayerEvent* event = FindBy(player.Events, &dbPlayerEvent::PEN_ID, subject);
            if (!event) event = &player.Events.emplace_back(dbPlayerEvent{.PLY_ID = id, .PEN_ID = subject});
            ++event->PEN_COUNT;
        } else if (type == static_cast<int>(GuideTypeEnum::MartialArts)) {
            CollectMartialArts(player, {subject});
        }
    }
}

void CollectMartialArts(Player& player, const std::vector<int>& ids) {
    for (int id : ids)
        if (dbPlayerMartialArts* known = FindBy(player.MartialArts, &dbPlayerMartialArts::PMA_MAT_ID, id))
            known->PMA_LEARN = 1;
        else
            player.MartialArts.push_back({.PLY_ID = player.ID(), .PMA_MAT_ID = id, .PMA_LEARN = 1, .PMA_LEVEL = 1, .PMA_Grade = 1});
}

void CollectOpponents(Player& player, const std::vector<EnemyKillRecord>& records, bool isWon) {
    for (const EnemyKillRecord& record : records) {
        dbPlayerUnlockNPC* npc = FindBy(player.NPCs, &dbPlayerUnlockNPC::PUN_CharacterID, record.ID);
        if (!npc) npc = &player.NPCs.emplace_back(dbPlayerUnlockNPC{.PLY_ID = player.ID(), .PUN_CharacterID = record.ID});
        ++(isWon ? npc->PUN_Win : npc->PUN_Lose);
        npc->PUN_KO += record.IsKOKill();
    }
}

namespace {

bool IsReached(const Request& request, const Player& player, const dbFieldGuideReward& entry) {
    if (entry.FGR_Type == GuideTypeEnum::Region) {
        const OrderedMap<int, int> records = FieldGuideProgress::PlayerEventsToRecords(player.Events);
        const GameData& tables = *request.Content.Tables;
        const int stars = entry.FGR_Condition_Type == GuideConditionTypeEnum::TotalGuide
                              ? FieldGuideProgress::GetTotalFieldGuideRegionProgress(tables, records)
                              : FieldGuideProgress::GetFieldGuideRegionStarCount(tables, records, entry.IDList.at(0));
        return stars >= entry.RequireCount;
    }
    // Everything else is counted by the cache that the client counts with.
    const Clock clock;
    const DataPathManager nowhere({});
    ServerData cache(clock, nowhere);
    cache.SetUnlockCharacterList(player.UnlockedCharacters);
    cache.SetUnlockedNPCList(player.NPCs);
    cache.SetMartialArts(player.MartialArts);
    cache.SetEventList(player.Events);
    cache.SetEndingList(player.Endings);
    int count = 0, needed = 0;
    cache.GetFieldGuideDetail(entry, count, needed);
    return needed > 0 && count >= needed;
}

Reply ListGuide(Request& request) {
    const Player& player = request.Own();
    return Fields(request.Content.FieldGuide, player.CompletedGuides, player.NPCs, player.MartialArts, player.Events, player.Endings);
}

Reply TakeReward(Request& request) {
    Player& player = request.Own();
    const int id = request.Int(0);
    const auto entry = std::ranges::find(request.Content.FieldGuide, id, &dbFieldGuideReward::FGR_ID);
    Require(entry != request.Content.FieldGuide.end(), APIError::IncorrectData);
    Require(!FindBy(player.CompletedGuides, &dbPlayerFieldGuideComplete::FGR_ID, id), APIError::FieldGuideRewardRedeemed);
    Require(IsReached(request, player, *entry), APIError::FieldGuideConditionNotMatch);
    player.CompletedGuides.push_back({.PLY_ID = player.ID(), .FGR_ID = id, .FGC_CompeteDate = request.Now});
    return Fields(id, Grant(request, player, entry->FGR_Reward.networkItems));
}

constexpr Operation kOperations[] = {
    {F::GetFieldGuideList, Scope::ReadsOwn, ListGuide},
    {F::RedeemFieldGuideReward, Scope::ChangesOwn, TakeReward},
    {F::GetUnlockedMartialArtList, Scope::ReadsOwn, [](Request& r) { return Fields(r.Own().MartialArts); }},
    {F::GetUnlockedNPCList, Scope::ReadsOwn, [](Request& r) { return Fields(r.Own().NPCs); }},
    {F::GetUnlockedEventList, Scope::ReadsOwn, [](Request& r) { return Fields(r.Own().Events); }},
    {F::GetUnlockedEndingList, Scope::ReadsOwn, [](Request& r) { return Fields(r.Own().Endings); }},
};

}  // namespace

std::span<const Operation> FieldGuideOperations() { return kOperations; }

}  // namespace sorvane::localserver
