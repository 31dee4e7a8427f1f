/*
 * Works out how many stars and which events each region of the guide has, and apart from that
 * applies raw value updates to a saved character. The total of all regions adds up the count of
 * one region over a fixed range of ids. The event lists all filter the event table through one
 * helper. The updates look up their type in tables that lead from a CharValues to a field, so a
 * new plain field needs just a new row there.
 */
#include "simulation/FieldGuideProgress.h"

#include <algorithm>

#include "model/GameEventData.h"
#include "model/GameValues.h"
#include "simulation/ActionFailure.h"
#include "simulation/Regions.h"

namespace sorvane::FieldGuideProgress {

namespace {

// Keeps the order of the table. The pointers are followed without a test, so the list must hold no
// null.
template <class Wanted>
std::vector<int> IDsOf(const std::vector<const GameEventData*>& events, Wanted isWanted) {
    std::vector<int> ids;
    for (const GameEventData* event : events)
        if (isWanted(*event)) ids.push_back(event->EventID);
    return ids;
}

// Int fields that an update adds to. The names don't match everywhere: CritMod changes
// CritDamageMod, Mood changes MoodIndex. The search takes the first row of a type, so a second row
// for it would have no effect.
const std::pair<CharValues, int CharDataRaw::*> kNumbers[] = {
    {CharValues::Attack, &CharDataRaw::Attack},
    {CharValues::Initiative, &CharDataRaw::Initiative},
    {CharValues::Evasion, &CharDataRaw::Evasion},
    {CharValues::Accuracy, &CharDataRaw::Accuracy},
    {CharValues::MeleeDefence, &CharDataRaw::MeleeDefence},
    {CharValues::WeaponDefence, &CharDataRaw::WeaponDefence},
    {CharValues::CritMod, &CharDataRaw::CritDamageMod},
    {CharValues::DamageReduction, &CharDataRaw::DamageReduction},
    {CharValues::Strength, &CharDataRaw::Strength},
    {CharValues::Constitution, &CharDataRaw::Constitution},
    {CharValues::Dexerity, &CharDataRaw::Dexerity},
    {CharValues::Insight, &CharDataRaw::Insight},
    {CharValues::Fortune, &CharDataRaw::Fortune},
    {CharValues::Cash, &CharDataRaw::Cash},
    {CharValues::Exp, &CharDataRaw::Exp},
    {CharValues::Veterancy, &CharDataRaw::Veterancy},
    {CharValues::Performance, &CharDataRaw::Performance},
    {CharValues::SalaryToDate, &CharDataRaw::SalaryToDate},
    {CharValues::JobRank, &CharDataRaw::JobRank},
    {CharValues::Mood, &CharDataRaw::MoodIndex},
    {CharValues::Encounter, &CharDataRaw::EncounterIndex},
    {CharValues::Evaluation, &CharDataRaw::EvaluationIndex},
    {CharValues::Spirit, &CharDataRaw::SpiritIndex},
    {CharValues::Health, &CharDataRaw::HealthIndex},
    {CharValues::Smartness, &CharDataRaw::Smartness},
    {CharValues::Logic, &CharDataRaw::Logic},
    {CharValues::Creativity, &CharDataRaw::Creativity},
    {CharValues::Solving, &CharDataRaw::Solving},
    {CharValues::Communications, &CharDataRaw::Communications},
    {CharValues::Charisma, &CharDataRaw::Charisma},
    {CharValues::Frugality, &CharDataRaw::Frugality},
    {CharValues::CombatLore, &CharDataRaw::CombatLore},
    {CharValues::Hardiness, &CharDataRaw::Hardiness},
    {CharValues::HealthCare, &CharDataRaw::HealthCare},
    {CharValues::JobHopper, &CharDataRaw::JobHopper},
};

// A table of its own because a pointer to a float member has another type than one to an int
// member. ManaMax changes the field Mana.
const std::pair<CharValues, float CharDataRaw::*> kPools[] = {
    {CharValues::HPCurrent, &CharDataRaw::HealthCurrent},
    {CharValues::HPMax, &CharDataRaw::HealthMax},
    {CharValues::ManaMax, &CharDataRaw::Mana},
    {CharValues::ManaStart, &CharDataRaw::ManaStart},
};

// Tables of ids and how often or how high.
const std::pair<CharValues, OrderedMap<int, int> CharDataRaw::*> kCounts[] = {
    {CharValues::HomeItems, &CharDataRaw::HomeItems},
    {CharValues::Book, &CharDataRaw::Books},
    {CharValues::FoundationTech, &CharDataRaw::FoundationTechs},
    {CharValues::Specialty, &CharDataRaw::FoundationTechs},
    {CharValues::InnerStrength, &CharDataRaw::InnerStrengths},
    {CharValues::SpecialStrike, &CharDataRaw::SpecialStrikes},
    {CharValues::TournamentRecord, &CharDataRaw::TournamentData},
    {CharValues::EventRecord, &CharDataRaw::EventRecord},
    {CharValues::ItemUseRecord, &CharDataRaw::ItemUsed},
    {CharValues::QuestCompleted, &CharDataRaw::CompletedQuests},
};

// Gives a null member pointer for a type without a row, which counts as false in the conditions of
// Change. The row type is read from the table, so one function serves all three.
template <class Rows>
auto MemberOf(const Rows& rows, CharValues type) -> decltype(rows[0].second) {
    const auto* row = std::ranges::find(rows, type, [](const auto& entry) { return entry.first; });
    return row == std::end(rows) ? nullptr : row->second;
}

// Looks through the tables in the order numbers, pools, counts, and only then tries the types that
// need code of their own. A type in an earlier table hides the same type further down.
void Change(CharDataRaw& charData, const ValueUpdate& update) {
    const CharValues type = update.Type;
    // Both ends of a quest take it off the ongoing list. An expired one stops here, since no table
    // has a row for it and it would end in Fail. A completed one goes on to kCounts: with Value 7
    // the entry that begins with 7 goes, and the count of CompletedQuests[7] rises by one.
    if (type == CharValues::QuestExpired || type == CharValues::QuestCompleted) {
        auto& quests = charData.OngoingQuests;
        // The first number of an entry is the quest's id. Empty entries are passed over because
        // they have no first number to read, and a quest that isn't found is no error.
        const auto quest =
            std::ranges::find_if(quests, [&](const auto& numbers) { return !numbers.empty() && numbers[0] == update.Value; });
        if (quest != quests.end()) quests.erase(quest);
        if (type == CharValues::QuestExpired) return;
    }
    if (auto number = MemberOf(kNumbers, type)) {
        // Adds and doesn't set: Attack 10 with Value -3 becomes 7. No limit is applied here.
        charData.*number += update.Value;
    } else if (auto pool = MemberOf(kPools, type)) {
        charData.*pool += static_cast<float>(update.Value);
    } else if (auto counts = MemberOf(kCounts, type)) {
        // Value is the key here, not an amount: Value 12 raises the count of id 12 by one, not by
        // 12.
        ++(charData.*counts)[update.Value];
    } else if (type == CharValues::CompanyID) {
        // An id, so it is replaced where the numbers above are added to.
        charData.CompanyID = update.Value;
    } else if (type == CharValues::ExpenseEntries) {
        if (const auto* expenses = std::get_if<std::vector<ValuePair>>(&update.ObjectValue))
            charData.Expenses.insert(charData.Expenses.end(), expenses->begin(), expenses->end());
    } else {
        Fail("Undefined Value Update Operation: {0} Value:{1}", type, update.Value);
    }
}

}  // namespace

int GetFieldGuideRegionStarCount(const GameData& data, const OrderedMap<int, int>& eventRecords, int regionID) {
    // Without any records no region can have a star, so the rule for stars isn't asked.
    if (eventRecords.empty()) return 0;
    const auto stars = GameSystem::GetRegionTripleStar(eventRecords, regionID, data);
    return static_cast<int>(std::ranges::count(stars, true));
}

// The end of the range counts too, so a range from 1 to 3 would ask for three regions.
int GetTotalFieldGuideRegionProgress(const GameData& data, const OrderedMap<int, int>& eventRecords) {
    int total = 0;
    for (int id = GameValues::RegionFieldGuildRangeStart; id <= GameValues::RegionFieldGuildRangeEnd; ++id)
        total += GetFieldGuideRegionStarCount(data, eventRecords, id);
    return total;
}

// An event can be both rare and of the exploration type, so the second list adds just what the
// first lacks: rare {5, 9} and exploration {9, 12} give {5, 9, 12}.
std::vector<int> GetFieldGuideRegionEventIDs(int regionID, const std::vector<const GameEventData*>& eventDatas) {
    std::vector<int> ids = GetRegionRareEvents(eventDatas, regionID);
    for (int id : GetRegionEventsByType(eventDatas, regionID, GameEventType::Exploration))
        if (std::ranges::find(ids, id) == ids.end()) ids.push_back(id);
    return ids;
}

// A region's id is compared with the event's PoolID, here and in GetRegionEventsByType.
std::vector<int> GetRegionRareEvents(const std::vector<const GameEventData*>& eventDatas, int regionID) {
    return IDsOf(eventDatas, [&](const GameEventData& event) { return event.IsRareEvent && event.PoolID == regionID; });
}

std::vector<int> GetRegionEventsByType(const std::vector<const GameEventData*>& eventDatas, int regionID, GameEventType eventType) {
    return IDsOf(eventDatas, [&](const GameEventData& event) { return event.Type == eventType && event.PoolID == regionID; });
}

// Works on the caller's character in the given order. If the third update fails, the first two
// have already been applied.
void TestCharDataRawValueUpdate(const std::vector<ValueUpdate>& statChanges, CharDataRaw& charData) {
    RunStep(
        [&] {
            for (const ValueUpdate& update : statChanges) Change(charData, update);
        },
        "CharDataRaw value update failed: {0}");
}

}  // namespace sorvane::FieldGuideProgress
