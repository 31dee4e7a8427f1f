/*
 * Holds a character as plain values that can be written to text and read back, without anything
 * that the tables can supply again. Statuses and quests are flattened into lists of numbers, whose
 * positions carry the meaning. Some members have another name in CharData, so the code that loads
 * and saves has to pair them by hand.
 */
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "model/ActionType.h"
#include "model/BattleType.h"
#include "model/CharCombatSkills.h"
#include "model/GameDayPhase.h"
#include "model/GameEventType.h"
#include "model/ValuePair.h"

namespace sorvane {

struct CombatCharData;

// The saved and transmitted form of a raised character: the JSON text that the game server keeps, with
// the four random seeds and their draw counts. Loading turns it into a CharData. Its short keys are data.
struct CharDataRaw : CharCombatSkills {
    // Unset when a CharData is saved; loading reads an unset name as an empty one.
    std::optional<std::string> CharacterName;
    int CharTemplateID = 0, CharSpriteID = 0, ActionResultSeed = 0, ActionSelectionSeed = 0, EventSelectionSeed = 0, BattleSeed = 0;
    // Each count belongs to the seed of the same name and must be saved with it.
    int ActionResultSeedUse = 0, ActionSelectionSeedUse = 0, EventSelectionSeedUse = 0, BattleSeedUse = 0;
    BattleType OngoingBattle = BattleType::None;
    // -1 stands for none, as 0 could be taken for an id.
    int OngoingBattleID = -1, EventCombatSelection = -1;
    GameEventType OngoingEvent = GameEventType::None;
    int OngoingEventID = -1, OngoingEventValue1 = 0;
    std::vector<int> OngoingEventOptions;
    // Saved for the record: loading takes the star grade from its caller instead.
    int EventRefreshCount = 0, RefreshableEventCount = 0, ActionChoiceRefreshCount = 0, FixedEvent = -1, TutorialStep = 0, StarGrade = -1;
    bool AppliedTakeLeave = false;
    // Saving sets LastSyncTurn to DayElapsed.
    int DayElapsed = 0, LastSyncTurn = 0;
    GameDayPhase CurrentGameDayPhase = GameDayPhase::None;
    GameDayPhase LastSyncPhase = GameDayPhase::None;
    DateTime CreationDate;
    DateTime LastPlayDate;
    bool CompletedSinglePlay = false;
    int CombatStyles = 0;
    std::vector<int> Talents;
    int TalentCapacity = 0, Smartness = 0, Logic = 0, Creativity = 0, Solving = 0, Communications = 0;
    int Charisma = 0, Frugality = 0, CombatLore = 0, Hardiness = 0, HealthCare = 0, JobHopper = 0;
    int Exp = 0, Cash = 0;
    std::vector<ValuePair> Payables;
    std::vector<ValuePair> Expenses;
    std::vector<std::vector<ValuePair>> ExpenseRecords;
    int SalaryToDate = 0, MoodIndex = 0, SpiritIndex = 0, EncounterIndex = 0, HealthIndex = 0, EvaluationIndex = 0;
    int Strength = 0, Constitution = 0, Dexerity = 0, Insight = 0, Fortune = 0;
    // HealthMax and Mana are HPMax and ManaMax in CharData.
    float HealthCurrent = 0, HealthMax = 0, Mana = 0, ManaStart = 0;
    // The two NextDay members count only when both are above 0.
    int CompanyID = 0, JobRank = 0, Performance = 0, NextDayJobRank = 0, NextDayCompanyID = 0, JobChangeCoolDown = 0;
    int Veterancy = 0, Attack = 0, CritDamageMod = 0, Evasion = 0, Accuracy = 0, MeleeDefence = 0;
    int WeaponDefence = 0, Initiative = 0, DamageReduction = 0;
    // One list of exactly three numbers per status: id, turns left, value.
    std::vector<std::vector<int>> CharStatus;
    OrderedMap<int, int> HomeItems;
    OrderedMap<int, int> Books;
    OrderedMap<int, int> ActionTaken;
    OrderedMap<int, int> RomanceProgress;
    OrderedMap<int, int> TournamentData;
    OrderedMap<int, int> EventRecord;
    OrderedMap<int, int> UnlockKeys;
    OrderedMap<int, int> CompletedQuests;
    // One list per quest: id, day acquired, then its progress numbers.
    std::vector<std::vector<int>> OngoingQuests;
    int OfficeEventCount = 0, AdventerEventCount = 0, NotWorkingCount = 0, ReadingCount = 0, HomePurchaseCount = 0;
    OrderedMap<int, int> ItemUsed;
    int TakeLeaveSuccessCount = 0;
    std::vector<int> BookSelections;
    int LastBookRefreshDayElapsed = 0;
    std::vector<ValuePair> JobChangeSelections;
    OrderedMap<ActionType, std::vector<int>> ActionSelection;
    OrderedMap<int, int> RegionGuildEvent;
    OrderedMap<int, int> RegionExplorationEvents;
    OrderedMap<int, bool> RegionExplorationForecast;
    OrderedMap<int, int> RomanceEvents;
    std::vector<int> QuestSelection;
    // 64 bits wide, because the totals add up every change of values that are themselves int.
    int64_t TotalCashGain = 0, TotalCashUsed = 0, TotalExpGain = 0, TotalExpUsed = 0, TotalPerformanceGain = 0, TotalPerformanceLoss = 0;
    std::vector<ValuePair> JobChangeRecord;

    // The base of a guild character that stands on an opponent: its combat skills alone.
    static CharDataRaw CreateFromNPC(const CombatCharData& npc);
};
const RecordInfo& RecordOf(const CharDataRaw*);

}  // namespace sorvane
