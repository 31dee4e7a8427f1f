/*
 * Records the endings, events, martial arts and opponents that a player has met, and pays out the
 * guide's rewards. The Collect functions add to the lists in Player, and IsReached works out from
 * those lists, at the moment of asking, whether an entry's condition is met. TakeReward joins the
 * two: it finds the entry, refuses one already redeemed or not yet reached, notes it in
 * CompletedGuides and grants its items.
 */
#include <algorithm>

#include "localserver/Collection.h"
#include "localserver/Rewards.h"
#include "model/GuideTypeEnum.h"
#include "server/client/CollectionReplies.h"
#include "server/records/FieldGuideCount.h"
#include "server/records/RecordLists.h"
#include "simulation/FieldGuideProgress.h"

// The field guide: what a player has collected, and the rewards for it.

namespace sorvane::localserver {

using F = APIRequestFunc;

void Collect(Player& player, const std::vector<ValuePair>& entries) {
    for (const auto& [type, subject] : entries) switch (static_cast<GuideTypeEnum>(type)) {
            // Endings and events are passed on with a count of 1 per pair, so a pair that occurs
            // twice in the list is added twice.
            case GuideTypeEnum::Endings: AddEndingCount(player.Endings, player.ID(), subject, 1); break;
            case GuideTypeEnum::Events: AddEventCount(player.Events, player.ID(), subject, 1); break;
            case GuideTypeEnum::MartialArts: CollectMartialArts(player, {subject}); break;
            // Other guide types are passed over without an error.
            default: break;
        }
}

// Serves Collect with one id at a time and MakeCharacter with all that a new character brings. An
// empty list changes nothing.
void CollectMartialArts(Player& player, const std::vector<int>& ids) {
    for (int id : ids) AddNewMartialArt(player.MartialArts, player.ID(), id, true);
}

// The outcome belongs to the whole fight, so each opponent in it is entered as either won or lost,
// while the knockout is read from its own record.
void CollectOpponents(Player& player, const std::vector<EnemyKillRecord>& records, bool isWon) {
    for (const EnemyKillRecord& record : records)
        AddUnlockedNPCCount(player.NPCs, player.ID(), record.ID, isWon, !isWon, record.IsKOKill());
}

namespace {

bool IsReached(const Request& request, const Player& player, const dbFieldGuideReward& entry) {
    const GameData& tables = *request.Content.Tables;
    if (entry.FGR_Type == GuideTypeEnum::Region) {
        const OrderedMap<int, int> records = FieldGuideProgress::PlayerEventsToRecords(player.Events);
        // Regions are measured in stars, either over all of them or for the one region that comes
        // first in the entry's IDList.
        const int stars = entry.FGR_Condition_Type == GuideConditionTypeEnum::TotalGuide
                              ? FieldGuideProgress::GetTotalFieldGuideRegionProgress(tables, records)
                              : FieldGuideProgress::GetFieldGuideRegionStarCount(tables, records, entry.IDList.at(0));
        return stars >= entry.RequireCount;
    }
    // The milestones of the talent store.
    if (entry.FGR_Type == GuideTypeEnum::TalentExchangePoint && entry.FGR_Condition_Type == GuideConditionTypeEnum::TotalGuide)
        return player.Info.PLY_TalentExchangePoint >= entry.RequireCount;
    // Both are filled in by GetFieldGuideDetail, which gets the player's records and the tables to
    // count from.
    int count = 0, needed = 0;
    CollectedRecords{player.UnlockedCharacters, player.NPCs, player.MartialArts, player.Events, player.Endings, &tables}
        .GetFieldGuideDetail(entry, count, needed);
    // An entry that needs nothing is not reached, though 0 >= 0 would hold. With 10 needed, a
    // count of 10 or 12 is enough and 9 isn't.
    return needed > 0 && count >= needed;
}

// Sends the rewards beside the player's records, without saying which are reached; that is decided
// only when one is redeemed.
Reply ListGuide(Request& request) {
    const Player& player = request.Own();
    return GetFieldGuideRewardListReplyObj::Write({.Rewards = request.Content.FieldGuide,
                                                   .Complete = player.CompletedGuides,
                                                   .NPCs = player.NPCs,
                                                   .MartialArts = player.MartialArts,
                                                   .Events = player.Events,
                                                   .Endings = player.Endings});
}

Reply TakeReward(Request& request) {
    Player& player = request.Own();
    const int id = request.Int(0);
    const auto entry = std::ranges::find(request.Content.FieldGuide, id, &dbFieldGuideReward::FGR_ID);
    // The id comes from the client, so the entry may be used only after this check.
    Require(entry != request.Content.FieldGuide.end(), APIError::IncorrectData);
    // Asked before the condition, so a reward taken earlier is reported as redeemed whatever the
    // records say now.
    Require(!FindBy(player.CompletedGuides, &dbPlayerFieldGuideComplete::FGR_ID, id), APIError::FieldGuideRewardRedeemed);
    Require(IsReached(request, player, *entry), APIError::FieldGuideConditionNotMatch);
    // This entry is what makes a second request for the same reward fail.
    player.CompletedGuides.push_back({.PLY_ID = player.ID(), .FGR_ID = id, .FGC_CompeteDate = request.Now});
    return RedeemFieldGuideReplyObj::Write({id}, {Grant(request, player, entry->FGR_Reward.networkItems)}, {});
}

// Only TakeReward changes the player here; the other requests return stored lists and stand under
// ReadsOwn.
constexpr Operation kOperations[] = {
    {F::GetFieldGuideList, Scope::ReadsOwn, ListGuide},
    {F::RedeemFieldGuideReward, Scope::ChangesOwn, TakeReward},
    {F::GetUnlockedMartialArtList, Scope::ReadsOwn, [](Request& r) { return Field(r.Own().MartialArts); }},
    {F::GetUnlockedNPCList, Scope::ReadsOwn, [](Request& r) { return Field(r.Own().NPCs); }},
    {F::GetUnlockedEventList, Scope::ReadsOwn, [](Request& r) { return Field(r.Own().Events); }},
    {F::GetUnlockedEndingList, Scope::ReadsOwn, [](Request& r) { return Field(r.Own().Endings); }},
};

}  // namespace

// The table lives as long as the program, so the span stays valid for whoever keeps it.
std::span<const Operation> FieldGuideOperations() { return kOperations; }

}  // namespace sorvane::localserver
