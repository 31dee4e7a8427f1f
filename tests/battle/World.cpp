/*
 * Builds the tables that battles in tests read, in memory and with few rows. The constructor fills
 * patterns, strikes, statuses and items; SetOpponents adds the fighters and the event that names
 * them, so it has to run before a battle of that event is set up. Rows go in through Put, which
 * copies the table and swaps the pointer, so whoever holds the former table sees no change.
 * Fighter gives the common values that tests then adjust.
 */
#include "World.h"

#include "model/BattleStatusData.h"
#include "model/InnerStrengthData.h"
#include "model/ItemData.h"
#include "model/SpecialStrikeData.h"

namespace sorvane {

World::World() {
    // Lines launch ultimate strikes; every other three slots make a pattern for special strikes.
    const std::vector<std::vector<int>> lines = {{0, 1, 2}, {3, 4, 5}, {6, 7, 8}, {0, 3, 6}, {1, 4, 7}, {2, 5, 8}, {0, 4, 8}, {2, 4, 6}};
    for (const auto& line : lines) Data->BasicCombos.push_back({"line", static_cast<int>(Data->BasicCombos.size()), line});
    for (int a = 0; a < 9; ++a)
        for (int b = a + 1; b < 9; ++b)
            for (int c = b + 1; c < 9; ++c)
                if (std::find(lines.begin(), lines.end(), std::vector{a, b, c}) == lines.end())
                    Data->AddOnCombos.push_back({"pattern", 100 + static_cast<int>(Data->AddOnCombos.size()), {a, b, c}});
    // The tutorial's lesson launches these two.
    Data->AddOnCombos[28].Combination = {2, 6, 8};
    // The index is the place in the order made above: entry 19 was {0, 5, 6} and keeps its id 119.
    // {0, 4, 7} is also entry 18, so the list now holds it twice.
    Data->AddOnCombos[19].Combination = {0, 4, 7};

    auto strike = [&](int id, float damage, int manaCost) {
        return SpecialStrikeData{.SpecialStrikeName = "Strike " + std::to_string(id),
                                 .SpecialStrikeID = id,
                                 .LibraryID = 1,
                                 .CombatStyle = CombatStyle::Chi,
                                 .X = 1,
                                 .Y = damage,
                                 .ManaCost = manaCost,
                                 .DamageType = DamageType::Fixed};
    };
    Put(Data->SpecialStrikeDict, kHit, strike(kHit, 200, 60));
    Put(Data->SpecialStrikeDict, kLesson, strike(kLesson, 200, 40));
    Put(Data->SpecialStrikeDict, kKill, strike(kKill, 100000, 0));
    SpecialStrikeData doubleKill = strike(kDoubleKill, 100, 0);
    doubleKill.LibraryID = 8;
    doubleKill.Stat1 = CombatStat::HealthCurrent;
    Put(Data->SpecialStrikeDict, kDoubleKill, doubleKill);

    Put(Data->InnerStrengthDict, 15001, {.InnerStrengthName = "Calm", .InnerStrengthID = 15001, .LibraryID = 1001});
    Put(Data->BattleStatusDict, 8001, {.StatusName = "Toggle", .StatusID = 8001, .ArchTypeID = 8001});
    Put(Data->BattleStatusDict, 9901, {.StatusName = "Boost", .StatusID = 9901, .ArchTypeID = 9901, .X = 10});
    Put(Data->ItemDict, kRevival, {.ItemName = "Pill", .ItemID = kRevival, .BattleRewards = {{BattleItemType::Revival, 40}}});
    Put(Data->ItemDict, kBoost, {.ItemName = "Tonic", .ItemID = kBoost, .BattleRewards = {{BattleItemType::MultiStatBoost, 9901}}});
}

void World::SetOpponents(const std::vector<CombatCharData>& opponents) {
    EventOption option{.OptionID = kOption, .OpponentList = std::vector<int>{}, .BattlegroundID = -1};
    for (CombatCharData opponent : opponents) {
        // Fighter gives the same id to whoever it makes, and NPCDict is keyed by id, so opponents
        // are renumbered 5001, 5002 and so on; otherwise a later one would replace an earlier one.
        opponent.CombatantID = 5001 + static_cast<int>(option.OpponentList->size());
        option.OpponentList->push_back(opponent.CombatantID);
        Put(Data->NPCDict, opponent.CombatantID, opponent);
    }
    Put(Data->EventDict, kEvent, {.EventName = "Quarrel", .EventID = kEvent, .Options = {option}});
}

CombatCharData Fighter(const char* name, float health, float attack) {
    CombatCharData fighter;
    fighter.DisplayName = name;
    fighter.CombatantID = 12;
    fighter.HealthMax = health;
    fighter.ManaMax = 100;
    fighter.ManaCurrent = 0;
    fighter.Attack = attack;
    fighter.Accuracy = fighter.Evasion = 50;
    fighter.CritDamageMod = 150;
    fighter.Initiative = 10;
    fighter.UltimateStrikeID = World::kHit;
    return fighter;
}

}  // namespace sorvane
