#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "foundation/DateTime.h"
#include "model/ActionType.h"
#include "model/BattleType.h"
#include "model/CharCombatSkills.h"
#include "model/CharStatusEntry.h"
#include "model/GameDayPhase.h"
#include "model/GameEventType.h"
#include "model/QuestRecord.h"
#include "model/TalentMods.h"
#include "model/ValuePair.h"

namespace sorvane {

struct CharDataRaw;

// The working form of a raised character: what was saved, and a layer of values that loading derives
// from the tables. The rules change it through value updates, status effects and talents only.
struct CharData : CharCombatSkills {
    // Who it is.
    std::string CharacterName;
    int CharID = 0;  // the server's record id
    int CharTemplateID = 0;
    int CharSpriteID = 0;
    bool IsMale = false;
    int TutorialStep = 0;
    int CombatStyles = 0;  // bit n stands for style n
    int StarGrade = 0;     // from 1
    int CharProperty = 0;  // the talent that the star level brings; 0 for none
    std::vector<int> Talents;
    int TalentCapacity = 0;

    // Where in its life it stands.
    int DayElapsed = 0;
    int LastSyncTurn = 0;  // DayElapsed at the last save
    GameDayPhase CurrentDayPhase = GameDayPhase::None;
    DateTime CreationDate, LastPlayDate;
    bool CompletedSinglePlay = false;
    bool AttemptedTakeLeave = false;
    BattleType OngoingBattle = BattleType::None;
    int OngoingBattleID = -1;
    int EventCombatSelection = -1;  // the event option that led to the battle
    GameEventType OngoingEvent = GameEventType::None;
    int OngoingEventID = -1;
    int RefreshableEventCount = -1;  // how many other events the one in progress could become
    int OngoingEventValue1 = 0;
    std::vector<int> OngoingEventOptions;
    int EventRefreshCount = 0, ActionChoiceRefreshCount = 0;
    int FixedEvent = -1;

    // Abilities, attributes and base combat values: the character's own part.
    int Smartness = 0, Logic = 0, Creativity = 0, Solving = 0, Communications = 0, Charisma = 0, Frugality = 0, CombatLore = 0,
        Hardiness = 0, HealthCare = 0, JobHopper = 0;
    int Strength = 0, Constitution = 0, Dexerity = 0, Insight = 0, Fortune = 0;
    float HealthCurrent = 0, HPMax = 0, ManaMax = 0, ManaStart = 0;
    int Attack = 0, CritDamageMod = 0, Evasion = 0, Accuracy = 0, MeleeDefence = 0, WeaponDefence = 0, Initiative = 0, DamageReduction = 0;
    int Veterancy = 0;
    int MoodIndex = 50, SpiritIndex = 50, EncounterIndex = 50, HealthIndex = 99, EvaluationIndex = 99;

    // Work and money.
    int CompanyID = 0;
    int JobRank = 0;
    ValuePair JobChange;  // company id and job rank that begin the next day
    int JobChangeCoolDown = 0;
    int SalaryToDate = 0;
    std::vector<ValuePair> Payables;  // expense id and instalments still due
    std::vector<ValuePair> Expenses;
    std::vector<std::vector<ValuePair>> ExpenseRecords;
    std::vector<ValuePair> JobChangeRecord;

    // Experience, cash and performance keep running totals of their rises and falls.
    int Exp() const { return exp_; }
    int Cash() const { return cash_; }
    int Performance() const { return performance_; }
    void SetExp(int value) { Track(exp_, value, TotalExpGain, TotalExpUsed); }
    void SetCash(int value) { Track(cash_, value, TotalCashGain, TotalCashUsed); }
    void SetPerformance(int value) { Track(performance_, value, TotalPerformanceGain, TotalPerformanceLoss); }
    int64_t TotalCashGain = 0, TotalCashUsed = 0, TotalExpGain = 0, TotalExpUsed = 0, TotalPerformanceGain = 0, TotalPerformanceLoss = 0;
    void InitStatistics(const CharDataRaw& raw);

    // What it owns and has done. Maps lead from an id to a level, a count or an event.
    std::vector<CharStatusEntry> CharStatus;
    int GuildID = 0;
    std::string GuildName = "No Guild";
    OrderedMap<int, int> HomeItems, UniqueBooks, ActionTaken, RomanceProgress, TournamentData, EventRecord, CompletedQuests, ItemUsed,
        UnlockKeys;
    std::vector<QuestRecord> OngoingQuest;
    int OfficeEventCount = 0, AdventureEventCount = 0, TakeLeaveSuccessCount = 0, NotWorkingCount = 0, ReadingCount = 0,
        HomePurchaseCount = 0;

    // What the current day offers.
    OrderedMap<ActionType, std::vector<int>> ActionSelection;
    std::vector<ValuePair> JobChangeSelections;  // company id and job rank
    std::vector<int> BookSelections, QuestSelection;
    int LastBookRefreshDayElapsed = 0;
    OrderedMap<int, int> RegionGuildEvents, RegionExplorationEvents, RomanceEvents;
    OrderedMap<int, bool> RegionExplorationForecast;  // regions whose exploration event is known

    // ---- Derived from the tables when the character is loaded; never saved. ----

    // Lasting additions of star level, talents and skills.
    int AddOnStrength = 0, AddOnConstitution = 0, AddOnDexerity = 0, AddOnInsight = 0, AddOnFortune = 0;
    int AddOnHPMax = 0, AddOnManaMax = 0, AddOnStartMana = 0, AddOnAttack = 0, AddOnInitiative = 0, AddOnEvasion = 0, AddOnAccuracy = 0,
        AddOnMeleeDefence = 0, AddOnWeaponDefence = 0, AddOnCritDamageMod = 0, AddOnDamageReduction = 0;
    // Temporary changes of home items, statuses and skill slots.
    int TempStrength = 0, TempConstitution = 0, TempDexerity = 0, TempInsight = 0, TempFortune = 0;
    int TempHPMax = 0, TempManaMax = 0, TempStartMana = 0, TempAttack = 0, TempInitiative = 0, TempEvasion = 0, TempAccuracy = 0,
        TempMeleeDefence = 0, TempWeaponDefence = 0, TempCritDamageMod = 0, TempDamageReduction = 0;
    int TempSmartness = 0, TempLogic = 0, TempCreativity = 0, TempSolving = 0, TempCommunications = 0, TempCharisma = 0, TempFrugality = 0,
        TempCombatLore = 0, TempHardiness = 0, TempHealthCare = 0, TempJobHopper = 0;
    int TempMoodIndex = 0, TempSpiritIndex = 0, TempEncounterIndex = 0, TempHealthIndex = 0, TempEvaluationIndex = 0;
    // Caps, locks, capacities and how much of them is used.
    int MoodIndexCap = 99, SpiritIndexCap = 99, EncounterIndexCap = 99, HealthIndexCap = 99, EvaluationIndexCap = 99, PerformanceCap = 0;
    IndexLock MoodIndexLock = IndexLock::None, SpiritIndexLock = IndexLock::None, EncounterIndexLock = IndexLock::None,
              HealthIndexLock = IndexLock::None, EvaluationIndexLock = IndexLock::None;
    LabourStatus LabourLock = LabourStatus::Default;
    int ActiveSStrikeSlots = 0;
    int AbilityCap = 0, FoundationCap = 0, SpecialStrikeCap = 0, InnerStrengthCap = 0, HomeItemCap = 0;
    int FoundationUsage = 0, SpecialStrikeUsage = 0, InnerStrengthUsage = 0, HomeItemUsage = 0;
    sorvane::TalentMods TalentMods;

    // ---- Worked out at every call, within their limits. ----

    int StrengthCurrent() const;
    int ConstitutionCurrent() const;
    int DexerityCurrent() const;
    int InsightCurrent() const;
    int FortuneCurrent() const;
    int HPMaxCurrent() const;
    int ManaMaxCurrent() const;
    int StartManaCurrent() const;
    int AttackCurrent() const;
    int EvasionCurrent() const;
    int AccuracyCurrent() const;
    int InitiativeCurrent() const;
    int MeleeDefenceCurrent() const;
    int WeaponDefenceCurrent() const;
    int CritDamageModCurrent() const;
    int DamageReductionCurrent() const;

    // The same without temporary changes, as guild battles take them.
    int StrengthGuildMode() const;
    int ConstitutionGuildMode() const;
    int DexerityGuildMode() const;
    int InsightGuildMode() const;
    int FortuneGuildMode() const;
    int HPMaxGuildMode() const;
    int ManaMaxGuildMode() const;
    int StartManaGuildMode() const;
    int AttackGuildMode() const;
    int EvasionGuildMode() const;
    int AccuracyGuildMode() const;
    int InitiativeGuildMode() const;
    int MeleeDefenceGuildMode() const;
    int WeaponDefenceGuildMode() const;
    int CritDamageModGuildMode() const;
    int DamageReductionGuildMode() const;

    int SmartnessCurrent() const;
    int LogicCurrent() const;
    int CreativityCurrent() const;
    int SolvingCurrent() const;
    int CommunicationsCurrent() const;
    int CharismaCurrent() const;
    int FrugalityCurrent() const;
    int CombatLoreCurrent() const;
    int HardinessCurrent() const;
    int HealthCareCurrent() const;
    int JobHopperCurrent() const;
    int AbilityUsageCurrent() const;
    int CombatSkillUsage() const { return FoundationUsage + InnerStrengthUsage + SpecialStrikeUsage; }

    // The indices as their locks show them.
    int CurrentMood() const;
    int CurrentSpirit() const;
    int CurrentEncounter() const;
    int CurrentHealth() const;
    int CurrentEvaluation() const;

private:
    static void Track(int& stored, int value, int64_t& rises, int64_t& falls) {
        int64_t change = int64_t{value} - stored;
        (change > 0 ? rises : falls) += change > 0 ? change : -change;
        stored = value;
    }

    int exp_ = 0, cash_ = 0, performance_ = 0;
};

}  // namespace sorvane
