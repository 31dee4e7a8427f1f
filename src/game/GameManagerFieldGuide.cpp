/*
 * Turns new field guide entries into notes about rewards, and asks the server for the guide's
 * collection and for single rewards. Entries are matched against the reward collections, and each
 * reward found ready puts a message into FieldGuildMessageCache, where it waits until
 * PlayFieldGuideObtainMessage hands the whole cache to the notifications. Queuing has to come
 * before playing, since an empty cache plays nothing. Readiness is judged from the server's data
 * and, for rewards past their goal, from a list of ids kept in the device records.
 */
#include <algorithm>

#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "foundation/OrderedSet.h"
#include "game/DeviceRecords.h"
#include "game/Requests.h"
#include "model/GameData.h"
#include "model/GameEventData.h"
#include "server/client/ClientData.h"
#include "server/client/CollectionReplies.h"
#include "server/records/FieldGuideClaims.h"
#include "server/records/ServerData.h"
#include "simulation/FieldGuideProgress.h"
#include "simulation/Regions.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/UINotification.h"

// What the server's answers bring for the field guide: notes about rewards that can be claimed, and their number.

namespace sorvane {

namespace {

OrderedMap<int, int> EventRecords() { return FieldGuideProgress::PlayerEventsToRecords(Server().UnlockedEvents); }

// Both are 0 for a region, whose stars are counted elsewhere.
std::pair<int, int> ProgressOf(const dbFieldGuideReward& fgr) {
    int count = 0, require = 0;
    if (fgr.FGR_Type != GuideTypeEnum::Region) Server().GetFieldGuideDetail(fgr, count, require);
    return {count, require};
}

// The region that an event has just completed, or none.
std::optional<int> CompletedRegion(int eventID) {
    const GameData& tables = Tables();
    const GameEventData* event = tables.GetEventData(eventID);
    // The null test must stay first, because PoolID is read from the event. That PoolID doubles as
    // the region's id.
    if (!event || !GameSystem::HasEventCompleteRegionFG(EventRecords(), event->PoolID, tables, eventID)) return {};
    return event->PoolID;
}

}  // namespace

// Counts anew from the server's data on each call and passes the number on through Show, so a
// caller that ignores the result still updates what is displayed.
int GameManagerFieldGuide::GetFieldGuideClaimable() {
    const int count = FieldGuideClaims::GetUnclaimFGCount(Server());
    Game().Show(GameChange::FieldGuide, count);
    return count;
}

void GameManagerFieldGuide::SetFieldGuideObtainMessage(const std::vector<ValuePair>& fgEntries) {
    for (const ValuePair& entry : fgEntries) QueueFieldGuideMessage(entry);
}

void GameManagerFieldGuide::QueueFieldGuideMessage(const ValuePair& fgEntry) {
    const auto addMessages = [this](GuideTypeEnum type, int member) {
        const dbFieldGuideRewardCollection* collection = Find(Server().FieldGuideCollection, type);
        if (!collection) return LogInfo("Field Guild Collection not found [" + Name(type) + "] (ID: " + ToText(member) + ")");
        // Both lists are searched, and a member can belong to several rewards, each adding its own
        // message. Membership is tested before readiness because the readiness test can write to
        // the device records.
        for (const auto* rewards : {&collection->IDListList, &collection->ObjectTypeList})
            for (const dbFieldGuideReward& fgr : *rewards)
                if (std::ranges::find(fgr.IDList, member) != fgr.IDList.end() && IsFGRReadyForClaim(fgr))
                    FieldGuildMessageCache.push_back(GameText::InsertValues(Localization::Get(SystemText::NewFieldGuildUnlock),
                                                                            {GameText::GetFieldGuideType(fgr.FGR_Type)}));
    };
    const auto type = static_cast<GuideTypeEnum>(fgEntry.SubjectID);
    addMessages(type, fgEntry.Value);
    // An event may also finish its region, which then gets a second pass under the Region type.
    if (type == GuideTypeEnum::Events)
        if (const std::optional<int> region = CompletedRegion(fgEntry.Value)) addMessages(GuideTypeEnum::Region, *region);
}

bool GameManagerFieldGuide::IsFGRReadyForClaim(const dbFieldGuideReward& fgr) {
    const auto [count, require] = ProgressOf(fgr);
    // With 10 required, a count of 9 is not ready, 10 is ready on each call until claimed, and 12
    // is ready on the first call alone. A region compares 0 with 0, so it takes the equal branch.
    if (count < require || FieldGuideClaims::IsClaimed(Server(), fgr.FGR_ID)) return false;
    if (count == require) return true;
    // More than enough: the player hears of it once.
    const std::string file = ToText(Server().playerInfo.PLY_ID) + "_NewFGFlag.log";
    OrderedSet<int> told = Game().Records().Get<OrderedSet<int>>(file);
    if (!told.insert(fgr.FGR_ID).second) return false;
    Game().Records().Set(file, std::move(told));
    return true;
}

// On false nextAction has not been run, so the caller has to go on by itself.
bool GameManagerFieldGuide::PlayFieldGuideObtainMessage(Done nextAction) {
    if (FieldGuildMessageCache.empty()) return false;
    UINotification::StartBlockScreenNotifications(std::move(nextAction));
    // The exchange empties the cache as the loop begins, so the same messages are not queued again
    // by a later call.
    for (const std::string& message : std::exchange(FieldGuildMessageCache, {}))
        UINotification::AddNoficationRequest(message, NoteColor::System, false);
    UINotification::PlayNextMessage("Obtain Field Guide");
    return true;
}

void GameManagerFieldGuide::GetFieldGuideCollection(Done onSuccess, Fail onFail) {
    Network().GetFieldGuideRewardList(Ask<GetFieldGuideRewardListReplyObj>(
                                          F::GetFieldGuideList, "圖鑑資料", [=](const auto&) { Run(onSuccess); }, onFail),
                                      true, true, true, true);
}

void GameManagerFieldGuide::RedeemFieldGuideReward(int fieldGuideRewardID, Then<int, const RedeemRewardResult&> onSuccess, Fail onFail) {
    Network().RedeemFieldGuideReward(Ask<RedeemFieldGuideReplyObj>(
                                         F::RedeemFieldGuideReward, "領取圖鑑獎勵",
                                         [=, this](const auto& reply) {
                                             // The count is renewed before the caller's action,
                                             // which therefore runs after the new number has been
                                             // passed on.
                                             GetFieldGuideClaimable();
                                             Run(onSuccess, reply.FGR_id, reply.Reward_);
                                         },
                                         onFail),
                                     fieldGuideRewardID);
}

}  // namespace sorvane
