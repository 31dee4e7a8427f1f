/*
 * Writes the state of the field guide to the log, as warnings, from the records in Server() and
 * the game's tables. The region tools count stars out of the completed events through StarsOf,
 * afresh at each press. The entries for people come from the collection the server data already
 * holds. Only TestFGFlagSave changes anything: it adds an entry to a set in the device's records.
 */
#include "debug/Tools.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "game/DeviceRecords.h"
#include "game/GameManagerRecords.h"
#include "model/GameData.h"
#include "server/client/ClientData.h"
#include "server/records/FieldGuideClaims.h"
#include "server/records/ServerData.h"
#include "simulation/Regions.h"

// What the field guide counts, in the log.

namespace sorvane {

namespace {

// Both ends belong to the range, so loops over the regions have to use <=.
constexpr int kFirstRegion = 1, kLastRegion = 16;

// Gives one flag for each of a region's three stars.
std::array<bool, 3> StarsOf(int region) {
    return GameSystem::GetRegionTripleStar(FieldGuideClaims::CompletedEvents(Server()), region, Tables());
}

void TestLogRegion1() {
    std::string text = "Region 1 stars:";
    for (const bool star : StarsOf(kFirstRegion)) text += star ? " True" : " False";
    LogWarning(text);
}

void TestLogRegion1WithProgress() {
    std::vector<int> progress;
    // This overload fills progress; the stars it returns are dropped, because TestLogRegion1 works
    // them out again and logs them first.
    GameSystem::GetRegionTripleStar(FieldGuideClaims::CompletedEvents(Server()), kFirstRegion, Tables(), progress);
    std::string text = "Region 1 progress:";
    for (const int each : progress) text += " " + ToText(each);
    TestLogRegion1();
    LogWarning(text);
}

// The stars of all regions, against what a milestone asks for.
void TestCheckRegionFG(int fgrID) {
    int stars = 0;
    // Sixteen regions with three stars each give 48 at most. The fgrID only marks the line and
    // isn't looked up, so the comparison is left to the reader of the log.
    for (int region = kFirstRegion; region <= kLastRegion; ++region) stars += static_cast<int>(std::ranges::count(StarsOf(region), true));
    LogWarning("[FGR " + ToText(fgrID) + "] " + ToText(stars) + " stars");
}

void LogFGREntries(const std::vector<dbFieldGuideReward>& fgrs) {
    for (const dbFieldGuideReward& entry : fgrs)
        LogWarning("[FGR " + ToText(entry.FGR_ID) + "] " + Name(entry.FGR_Type) + " " + Name(entry.FGR_Condition_Type) + " ");
}

void TestLogNPCFieldGuild() {
    // Uses find, since the index operator of a map would add an empty entry and make the guide
    // look as if it had been asked for.
    const auto people = Server().FieldGuideCollection.find(GuideTypeEnum::NPC);
    if (people == Server().FieldGuideCollection.end()) return LogWarning("The field guide was not asked for yet");
    // An empty list is named in the log, because LogFGREntries below writes nothing at all for it.
    if (people->second.IDListList.empty()) LogWarning("[FG] null ID List List");
    if (people->second.ObjectTypeList.empty()) LogWarning("[FG] null Object Type List");
    LogFGREntries(people->second.IDListList);
}

// The player has heard of this entry.
void TestFGFlagSave(int fgrID) {
    DeviceRecords& records = GameManagerRecords::Instance->Records();
    // The player's number is part of the name, so several accounts on one device keep separate
    // sets.
    const std::string file = ToText(Server().playerInfo.PLY_ID) + "_NewFGFlag.log";
    OrderedSet<int> NewFGFlags = records.Get<OrderedSet<int>>(file);
    // The insert reports whether the number was new. Marking 7 twice therefore writes the set only
    // the first time.
    if (NewFGFlags.insert(fgrID).second) records.Set(file, std::move(NewFGFlags));
}

}  // namespace

std::vector<Tool> FieldGuideTools() {
    return {
        {"Region 1", TestLogRegion1},
        {"Its progress", TestLogRegion1WithProgress},
        {"All stars", [] { TestCheckRegionFG(ToolInput::Number); }},
        {"People", TestLogNPCFieldGuild},
        {"Mark as heard", [] { TestFGFlagSave(ToolInput::Number); }},
    };
}

}  // namespace sorvane
