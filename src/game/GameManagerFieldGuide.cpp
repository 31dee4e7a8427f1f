#include <algorithm>

#include "foundation/Log.h"
#include "foundation/OrderedSet.h"
#include "game/DeviceRecords.h"
#include "game/GameManager.h"
#include "model/GameData.h"
#include "model/GameEventData.h"
#include "server/client/NetworkManager.h"
#include "simulation/FieldGuideProgress.h"
#include "simulation/Regions.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/UINotification.h"

// What the server's answers bring for the field guide: notes about rewards that can be claimed, and their number.

namespace sorvane {

namespace {

const ServerData& Data() { return NetworkManager::Instance->serverData; }

OrderedMap<int, int> EventRecords() { return FieldGuideProgress::PlayerEventsToRecords(Data().UnlockedEvents); }

bool IsClaimed(const dbFieldGuideReward& fgr) {
    return std::ranges::find(Data().PlayerFieldGuideCompletes, fgr.FGR_ID, &dbPlayerFieldGuideComplete::FGR_ID) !=
           Data().PlayerFieldGuideCompletes.end();
}

// Both are 0 for a region, whose stars are counted elsewhere.
std::pair<int, int> ProgressOf(const dbFieldGuideReward& fgr) {
    int count = 0, require = 0;
    if (fgr.FGR_Type != GuideTypeEnum::Region) Data().GetFieldGuideDetail(fgr, count, require);
    return {count, require};
}

// The region that an event has just completed, or none.
std::optional<int> CompletedRegion(int EventID) {
    const GameData& tables = *GameData::Instance();
    const GameEventData* event = tables.GetEventData(EventID);
    if (!event || !GameSystem::HasEventCompleteRegionFG(EventRecords(), event->PoolID, tables, EventID)) return {};
    return event->PoolID;
}

bool IsReached(const dbFieldGuideReward& fgr) {
    if (fgr.FGR_Type != GuideTypeEnum::Region) {
        const auto [count, require] = ProgressOf(fgr);
        return count >= require;
    }
    constexpr int starsOfRegion = 3;
    const GameData& tables = *GameData::Instance();
    if (fgr.FGR_Condition_Type == GuideConditionTypeEnum::TotalGuide)
        return FieldGuideProgress::GetTotalFieldGuideRegionProgress(tables, EventRecords()) >= fgr.RequireCount;
    return !fgr.IDList.empty() &&
           FieldGuideProgress::GetFieldGuideRegionStarCount(tables, EventRecords(), fgr.IDList.front()) >= starsOfRegion;
}

int CountClaimable(GuideTypeEnum type) {
    const dbFieldGuideRewardCollection* collection = Find(Data().FieldGuideCollection, type);
    if (!collection) return 0;
    const auto canBeClaimed = [](const dbFieldGuideReward& fgr) { return !IsClaimed(fgr) && IsReached(fgr); };
    const auto& milestones = collection->TotalGuideList;
    const auto next = std::ranges::find_if_not(milestones, IsClaimed);
    return static_cast<int>(std::ranges::count_if(collection->ObjectTypeList, canBeClaimed) +
                            std::ranges::count_if(collection->IDListList, canBeClaimed)) +
           (next != milestones.end() && IsReached(*next) ? 1 : 0);
}

}  // namespace

int GameManager::GetFieldGuideClaimable() {
    int count = 0;
    for (const GuideTypeEnum type : {GuideTypeEnum::Region, GuideTypeEnum::CharacterGrade, GuideTypeEnum::Endings})
        count += CountClaimable(type);
    Show(GameChange::FieldGuide, count);
    return count;
}

void GameManager::SetFieldGuideObtainMessage(const std::vector<ValuePair>& FGEntries) {
    for (const ValuePair& entry : FGEntries) QueueFieldGuideMessage(entry);
}

void GameManager::QueueFieldGuideMessage(const ValuePair& FGEntry) {
    const auto addMessages = [this](GuideTypeEnum type, int member) {
        const dbFieldGuideRewardCollection* collection = Find(Data().FieldGuideCollection, type);
        if (!collection) return LogInfo("Field Guild Collection not found [" + Name(type) + "] (ID: " + ToText(member) + ")");
        for (const auto* rewards : {&collection->IDListList, &collection->ObjectTypeList})
            for (const dbFieldGuideReward& fgr : *rewards)
                if (std::ranges::find(fgr.IDList, member) != fgr.IDList.end() && IsFGRReadyForClaim(fgr))
                    FieldGuildMessageCache.push_back(GameText::InsertValues(Localization::Get(SystemText::NewFieldGuildUnlock),
                                                                            {GameText::GetFieldGuideType(fgr.FGR_Type)}));
    };
    const auto type = static_cast<GuideTypeEnum>(FGEntry.SubjectID);
    addMessages(type, FGEntry.Value);
    if (type == GuideTypeEnum::Events)
        if (const std::optional<int> region = CompletedRegion(FGEntry.Value)) addMessages(GuideTypeEnum::Region, *region);
}

bool GameManager::IsFGRReadyForClaim(const dbFieldGuideReward& fgr) {
    const auto [count, require] = ProgressOf(fgr);
    if (count < require || IsClaimed(fgr)) return false;
    if (count == require) return true;
    // More than enough: the player hears of it once.
    const std::string file = ToText(Data().playerInfo.PLY_ID) + "_NewFGFlag.log";
    OrderedSet<int> told = Records().Get<OrderedSet<int>>(file);
    if (!told.insert(fgr.FGR_ID).second) return false;
    Records().Set(file, std::move(told));
    return true;
}

bool GameManager::PlayFieldGuideObtainMessage(Done NextAction) {
    if (FieldGuildMessageCache.empty()) return false;
    UINotification::StartBlockScreenNotifications(std::move(NextAction));
    for (const std::string& message : std::exchange(FieldGuildMessageCache, {}))
        UINotification::AddNoficationRequest(message, NoteColor::System, false);
    UINotification::PlayNextMessage("Obtain Field Guide");
    return true;
}

}  // namespace sorvane
