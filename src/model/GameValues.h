/*
 * Supplies the limits, starting values, ids, rates and grade tables of the rules, and declares the
 * functions that read them. The constants are compiled into the code that uses them, so changing
 * one needs a rebuild; the content-end day is the value that can be set at run time. Several
 * numbers work together: a starting value measured against its base cap decides the grade, and so
 * the table entry, with which a character begins. Table order matters as much as table contents,
 * because the functions pick entries by position.
 */
#pragma once

#include <array>
#include <span>

#include "foundation/DateTime.h"

namespace sorvane {
// Declared without their enumerators, which is enough to pass them by value and spares includers
// the model headers. The int32_t must match the full definitions, or code that sees both won't
// compile.
enum class IndustryType : int32_t;
enum class CompanyScaleType : int32_t;
enum class CompetitionType : int32_t;
enum class WorkActionType : int32_t;
}  // namespace sorvane

namespace sorvane::GameValues {

// The fixed numbers of the rules, and the graded tables that turn a character's condition into modifiers.

// Calendar and version.
constexpr int MaxGameDays = 1826;
constexpr int VersionID = 1;
// Built on each call from a fixed civil date, so it doesn't depend on the clock or on any setting.
DateTime GetGameDateStart();
// The day at which the game's content ends for now. The server's configuration sets it; any thread may read it.
void SetElapseDayBlocker(int day);
int ElapseDayBlocker();
// Looks one day ahead: it is already true on the day before the blocker's number, and stays true
// for all later days.
bool HasElapsedDayContentBlock(int elapsedDay);

// Defaults of the stored settings.
constexpr float BGMVolumeDefault = 0.5f;
constexpr float SFXVolumeDefault = 0.5f;

// Counts and limits.
constexpr int AdWatchRecoveryAmount = 10;  // stamina for an advert
constexpr int MaxActionChoiceRefreshCount = 7;
constexpr int MaxEventRefreshCount = 7;
constexpr int MaxFriendCount = 50;
constexpr int MaxCharSlotCapacity = 300;
constexpr int MailCapacity = 99;
constexpr int WorkHardSelectionCount = 4;
constexpr int BookSelectionCount = 4;
constexpr int QuestSelectionCount = 3;
constexpr int MaxQuestPartakeCount = 2;
constexpr int JobChangeCoolDown = 90;

// Rates of the battle board.
constexpr float MatrixHealthRecoveyRate = 0.1f;
constexpr float MatrixHealthManaRecoveryRate = 0.33f;
constexpr float MatrixHeavyAttackRate = 1.5f;

// Ids of rows that the rules name.
constexpr int MonthCard90DayID = 2000;
// Lies inside the SStrike range below, and has to stay there if its number changes.
constexpr int NewPlayerSStrikeID = 20101;
constexpr int FirstExplorationEventID = 200001;
constexpr int StartCompanyID = 10;
constexpr int HomeItem_HouseID = 11;
constexpr int HomeItem_TrainingEqID = 12;
constexpr int HomeItem_GymRoomID = 13;
constexpr int HomeItem_ChiRoomID = 14;
constexpr int HomeItem_ReadingRoomID = 15;
constexpr int UnvielExplorationEventItemID = 281;
// The same number as UnvielExplorationEventItemID, so both names lead to one id. If that id
// changes, both constants must change together.
constexpr int UnlockAllRumorsItemID = 281;
constexpr int GreaterRevivalItemID = 403;
constexpr int LesserRevivalItemID = 462;
constexpr int ExpenseWaiveItemID = 231;
// This number is also InnerStrIDMax, so a range test on a bare number can't tell this item from an
// inner strength; the caller has to know which kind of id it holds.
constexpr int ExpandCharSlotLimitItemID = 19999;

// Ranges of ids, both ends included.
constexpr int FTechIDMin = 30000;
// The three skill ranges adjoin without overlapping: 10000 to 19999, 20000 to 29999 and 30000 to
// 49999. Widening one at an inner border would make some ids belong to two kinds. Since both ends
// count, tests need >= and <=.
constexpr int FTechIDMax = 49999;
constexpr int InnerStrIDMin = 10000;
constexpr int InnerStrIDMax = 19999;
constexpr int SStrikeIDMin = 20000;
constexpr int SStrikeIDMax = 29999;
constexpr int OneTimeCharTicketIDMin = 8000000;
constexpr int OneTimeCharTicketIDMax = 8999999;
constexpr int RegionFieldGuildRangeStart = 1;
constexpr int RegionFieldGuildRangeEnd = 16;

// Limits of the character values, and what new characters begin with.
constexpr int CashMin = -99999;
// Cash may go below zero, down to CashMin, so code that handles it must not take a negative amount
// for an error.
constexpr int CashMax = 9999999;
constexpr int NewCharMoney = 5000;
constexpr int ExpMin = 0;
constexpr int ExpMax = 999999;
constexpr int NewCharExp = 1000;
constexpr int NewCharPerformance = 0;
constexpr int JobRankMin = 1;
constexpr int JobRankMax = 24;
constexpr int NewCharJobRank = 1;
constexpr int VeterancyMin = 0;
constexpr int VeterancyMax = 999;
constexpr int NewCharVeterancy = 0;

// 50 under the base cap of 99 is 50 % and so grade 2, the middle entry: 0 in
// DailyPerformanceModValues and 10 in DaySalaryBonusValues.
constexpr int NewCharEvaluation = 50;
constexpr int EvaluationBaseCap = 99;
// Also grade 2 under its base cap, but its tables are not centred on zero: the daily evaluation
// entry is -1 and the event rate entry 25.
constexpr int NewCharEncounter = 50;
constexpr int EncounterBaseCap = 99;
// Mood, spirit and health begin at their base caps, so a new character starts at grade 0 in their
// tables, with the full bonuses and no loss in HPMPMaxHeathModValues.
constexpr int NewCharMood = 99;
// Besides being the base cap, this is the cap that AttackInitiativeMoodMod grades against whatever
// cap it is given, so a change here shifts that modifier for every character.
constexpr int MoodBaseCap = 99;
constexpr int NewCharSpirit = 99;
constexpr int SpiritBaseCap = 99;
constexpr int NewCharHealth = 99;
constexpr int HealthBaseCap = 99;

constexpr int StrengthMin = 1;
constexpr int StrengthMax = 60;
constexpr int ConstitutionMin = 1;
constexpr int ConstitutionMax = 60;
constexpr int DexerityMin = 1;
constexpr int DexerityMax = 60;
constexpr int InsightMin = 1;
constexpr int InsightMax = 60;
constexpr int FortuneMin = 1;
constexpr int FortuneMax = 60;

constexpr int HPCapMin = 200;
constexpr int HPCapMax = 99999;
// Equal to HPCapMin, so a new character starts at the bottom of the range. Raising the minimum
// alone would leave this value below it.
constexpr int NewCharHPMax = 200;
constexpr int ManaCapMin = 100;
constexpr int ManaCapMax = 99999;
constexpr int NewCharManaMax = 150;
constexpr int StartManaMin = 25;
constexpr int StartManaMax = 99999;
// Again equal to its minimum, StartManaMin; keep the two in step.
constexpr int NewCharStartMana = 25;
constexpr int AttackBaseMin = 0;
constexpr int AttackBaseMax = 9999;
constexpr int NewCharAttackBase = 20;
constexpr int InitiativeBaseMin = 0;
constexpr int InitiativeBaseMax = 9999;
constexpr int NewCharInitiativeBase = 20;
constexpr int EvasionBaseMin = 0;
constexpr int EvasionBaseMax = 9999;
constexpr int NewCharEvasion = 20;
constexpr int AccuracyBaseMin = 0;
constexpr int AccuracyBaseMax = 9999;
constexpr int NewCharAccuracyBase = 20;
constexpr int MeleeDefenceMin = 0;
constexpr int MeleeDefenceMax = 9999;
constexpr int NewCharMeleeDefence = 20;
constexpr int WeaponDefenceMin = 0;
constexpr int WeaponDefenceMax = 9999;
constexpr int NewCharWeaponDefence = 20;
constexpr int DamageReductionMin = 0;
constexpr int DamageReductionMax = 66;
constexpr int NewCharDamageReduction = 0;
constexpr int CritDamageModMin = 120;
constexpr int CritDamageModMax = 300;
// Starts at the lower limit, so CritDamageModMin can't be raised without raising this too.
constexpr int NewCharCritDamageMod = 120;
constexpr int CritDamageModCurrentMin = 120;
constexpr int CritDamageModCurrentMax = 300;
constexpr int AttackCurrentMin = 0;
constexpr int AttackCurrentMax = 9999;

constexpr int AffectionMin = 0;
constexpr int AffectionMax = 100;
constexpr int SmartnessMax = 100;
constexpr int LogicMax = 100;
constexpr int CreativityMax = 100;
constexpr int SolvingMax = 100;
constexpr int CommunicationMax = 100;
// At 100 points ActionSuccessCharismaMod gives 20. GetAffectionCharismaMod has by then long
// stopped growing, since its table ends at grade 5, reached with 50 points.
constexpr int CharismaMax = 100;
constexpr int FrugalityMax = 100;
// GetBattleExpCombatLoreMod takes half the points, so the full 100 give 50.
constexpr int CombatLoreMax = 100;
// Counts in whole steps of 20 points in GetDailyMoodSpiritHardinessMod, so the full 100 give 5.
constexpr int HardinessMax = 100;
// At this limit GetDailyHealthCareRecovery gives 10, made of a fixed 5 and one more for each full
// 20 points.
constexpr int HealthCareMax = 100;
constexpr int JobHopperMax = 100;

// The star grades from which a character has its template's preset special strikes.
constexpr int CharTempSS1Unlock = 3;
// From this grade on a character has both preset strikes; grades 3 and 4 have only the first.
constexpr int CharTempSS2Unlock = 5;

// Expenses and tax.
constexpr int FamilyExpenseBase = 800;
constexpr int FamilyExpenseMultiplier = 100;
constexpr int FoodExpenseBase = 800;
constexpr int FoodExpenseYearMultiplier = 200;
constexpr int FoodExpenseJobRankMultiplier = 50;
constexpr int FoodExpenseMax = 3000;
constexpr int LivingExpenseBase = 500;
constexpr int LivingExpenseHomeUsageMultiplier = 50;
constexpr int LivingExpenseMax = 3000;
constexpr float ExpenseFoodTransport_FrugalityMod = 0.005f;
constexpr int RentFactor = 400;
constexpr int TaxExempt = 72000;
constexpr float TaxMultiplier = 0.1f;

// Actions, rewards and periodic adjustments.
constexpr int GeneralActionSelectionAccountAbilityFactor = 30;
constexpr float WorkHardGreatSuccessPerformanceBonus = 0.5f;
constexpr int RumorUnveilCost = 200;
constexpr int BattleVeterancyReward = 1;
constexpr int BattleWinGameMoodReward = 40;
constexpr int BattleLoseGameMoodReward = 20;
constexpr int GeneralAPCost = 1;
constexpr int RefreshActionAPCost = 5;
constexpr int WeeklyEncounterAdjustment = -10;
// What one trained level of a guild combat value is worth, the same for every stat: level 4 adds
// 120. The training stores levels and not points, so a change here also rescales training that is
// already stored.
constexpr int GuildCombatStatIncrement = 30;

// What a company's scale and competition add to its values. 0 for a value without a name.
constexpr int CompanyScaleMod_Tiny = 0;
// The scales rise in even steps of 15, and the competition values below use the same step, so a
// Medium company under Medium competition has 30 and 15.
constexpr int CompanyScaleMod_Small = 15;
constexpr int CompanyScaleMod_Medium = 30;
constexpr int CompanyScaleMod_Large = 45;
constexpr int CompanyScaleMod_Huge = 60;
constexpr int CompanyCompetitionMod_Light = 0;
constexpr int CompanyCompetitionMod_Medium = 15;
constexpr int CompanyCompetitionMod_Heavy = 30;
int CompanyScaleMod(CompanyScaleType scaleType);
int CompanyCompetitionMod(CompetitionType competitionType);

// Factors of the combat formulas.
constexpr float EvaAccBaseValue = 50;
constexpr float ConstitutionMaxHPMod = 50;
constexpr float InsightManaMaxMod = 25;
constexpr float InsightManaStartMod = 10;
constexpr int StrengthAttackMod = 5;
constexpr int StrengthCritDamageMod = 1;
constexpr int DexAccuracyMod = 3;
constexpr float ConstitutionMeleeDefMod = 2;
constexpr float FortuneLuckyStatMod = 0.25f;

// When the daily actions open: by elapsed days, veterancy or job rank.
constexpr int MediationUnlock_Veterancy = 5;
constexpr int GetQuestUnlock_JobRank = 2;
constexpr int TakeLeaveUnlock_ElapseDay = 15;
constexpr int JobChangeUnlock_JobRank = 3;
constexpr int TournamentUnlock_Veterancy = 30;
constexpr int ShoppingUnlock_ElapseDay = 30;
constexpr int RumorUnlock_Veterancy = 50;

// How often a company's industry offers a kind of office work.
int GetHardWorkActionWeightMod(IndustryType industryType, WorkActionType workType);

// Modifiers by grade, the best grade first.
inline constexpr std::array DailyPerformanceModValues = {0.8f, 0.4f, 0.f, -0.4f, -0.8f};
// The tables are inline, so all files share one object, and the spans over them stay valid for the
// whole run. Each list needs entries of one type, which is why even the zeros are written as 0.f.
// This one only ever adds: the worst grade gives 0.
inline constexpr std::array DaySalaryBonusValues = {20.f, 15.f, 10.f, 5.f, 0.f};
// Only the best grade gains here. Grade 1 is the neutral one, and an encounter value below 60 % of
// its cap lowers the evaluation.
inline constexpr std::array DailyEvaluationEncounterModValues = {1.f, 0.f, -1.f, -2.f, -3.f};
inline constexpr std::array EventEncounterRateEncounterModValues = {35.f, 30.f, 25.f, 20.f, 15.f};
inline constexpr std::array AttackInitiativeMoodBonusValues = {20.f, 10.f, 0.f, -10.f, -20.f};
// Holds the same numbers as the attack and initiative table but is graded under the caller's cap,
// so the two can give different entries for one mood.
inline constexpr std::array ActionSuccessRateMoodModValues = {20.f, 10.f, 0.f, -10.f, -20.f};
inline constexpr std::array DailyEncounterMoodModValues = {4.f, 2.f, 0.f, -2.f, -4.f};
inline constexpr std::array EvasionAccuracySpiritModValues = {20.f, 10.f, 0.f, -10.f, -20.f};
inline constexpr std::array WorkEfficiencySpiritModValues = {40.f, 20.f, 0.f, -20.f, -40.f};
inline constexpr std::array DailyMoodSpiritModValues = {8.f, 4.f, 0.f, -4.f, -8.f};
// Has no bonus side: health from 80 % of the cap leaves the maximums alone, and each lower grade
// takes off 15 more.
inline constexpr std::array HPMPMaxHeathModValues = {0.f, -15.f, -30.f, -45.f, -60.f};
inline constexpr std::array DailySpiritHealthModValues = {8.f, 4.f, 0.f, -4.f, -8.f};

// The grade of a condition value under its cap: 0 from 80 %, 1 from 60 %, 2 from 40 %, 3 from 20 %, else 4.
int GetIndexGrade(int currentIndex, int currentIndexCap);
// The entry of a grade, limited to the table's ends; 0 of an empty table.
float GetIndexMod(int grade, std::span<const float> table);
// The element type of the table picks the overload, so a list of whole numbers comes here and
// returns int without a conversion.
int GetIndexMod(int grade, std::span<const int> table);

// The entry of the value's grade.
float DailyPerformanceEvaluationMod(int evaluation, int evaluationCap);
float DaySalaryEvaluationMod(int evaluation, int evaluationCap);
float DailyEvaluationEncounterMod(int encounter, int encounterCap);
float EventEncounterRateEncounterMod(int encounter, int encounterCap);
float AttackInitiativeMoodMod(int mood, int moodCap);  // always graded under a cap of 99
float ActionSuccessRateMoodMod(int mood, int moodCap);
float DailyEncounterMoodMod(int mood, int moodCap);
float EvasionAccuracySpiritMod(int spirit, int spiritCap);
float WorkEfficiencySpiritMod(int spirit, int spiritCap);
float DailyMoodSpiritMod(int spirit, int spiritCap);
float HPMPMaxHeathMod(int health, int heatlhCap);
float DailySpiritHealthMod(int health, int healthCap);

// What the abilities of a character add.
constexpr float AbilityBonusIncrementRatio = 10;
// Runs the other way round from the condition tables: entry 0 belongs to the lowest charisma. It
// has six entries, for grades 0 to 5, and higher grades stay at the last one, so charisma can
// remove the penalty but never earns a bonus.
inline constexpr std::array CharismaModValues = {-5.f, -4.f, -3.f, -2.f, -1.f, 0.f};
// One grade for each full ten points, so 37 gives 3. Here a higher grade is better, the reverse of
// GetIndexGrade; a table made for one kind of grade must not be read with the other. The result
// has no upper limit of its own and relies on the lookup to clamp it.
int GetAbilityGrade(int currentAbility);
float GetAbilityModValue(int grade, std::span<const float> modValues);
// Whole-number division drops the rest: 37 gives 7, and anything under 5 gives 0.
int ActionSuccessCharismaMod(int charisma);
// Charisma 37 is grade 3 and gives -2; from 50 upward the result is 0.
float GetAffectionCharismaMod(int charisma);
float GetBattleExpCombatLoreMod(int combatLore);
// Rounded down, so 39 points still give 1 and 40 give 2.
float GetDailyMoodSpiritHardinessMod(int hardiness);
float GetDailyHealthCareRecovery(int healthCare);

// The change of a character's health after a battle, by what is left of its hit points.
int BattleEndHealthPenalty(float battleHPCurrent, float battleEndHPMax);

// Numbers that come with the system and steer nothing: no rule reads them, and a change here changes nothing.
constexpr int WorkhardRefreshMinimumDifference = 1;
constexpr float MatrixDodgeRate = 0.33f;
constexpr int NewCharTalnet1 = 101;
constexpr int NewCharTalnet2 = 301;
constexpr int BattleBoostStatusID = 9901;
constexpr int PerformanceMin = 0;
// The graded functions take their cap as an argument or use MoodBaseCap; they don't consult these
// maximums.
constexpr int EvaluationMaxCap = 159;
constexpr int EncounterMaxCap = 159;
constexpr int MoodMaxCap = 159;
constexpr int SpiritMaxCap = 159;
constexpr int HealthMaxCap = 159;
constexpr int InitiativeCurrentMin = 1;
constexpr int InitiativeCurrentMax = 9999;
constexpr int EvasionRateMin = 5;
constexpr int EvasionRateMax = 95;
constexpr int CritRateMin = 5;
constexpr int CritRateMax = 95;
constexpr int LuckyAccuracyMin = 0;
constexpr int LuckyAccuracyMax = 50;
constexpr int LuckyCritMin = 0;
constexpr int LuckyCritMax = 50;
constexpr int LuckyCritRateMin = 0;
constexpr int LuckyCritRateMax = 50;
constexpr int AbilityCapMax = 500;
constexpr int NewCharAbilityCap = 0;
constexpr int FoundationCapMax = 100;
constexpr int NewCharFoundationCap = 0;
constexpr int SpecialtyCapMax = 100;
constexpr int NewCharSpecialtyCap = 0;
constexpr int SpecialStrikeCapMax = 100;
constexpr int NewCharSpecialStrikeCap = 0;
constexpr int InnerStrengthCapMax = 100;
constexpr int NewCharInnerStrengthCap = 0;
constexpr int HomeItemCapMax = 200;
constexpr int NewCharHomeItemCap = 0;
constexpr int NewCharHomeLevel = 1;
constexpr int NewCharReadingRoomLevel = 0;
constexpr int NewCharTrainingToolLevel = 0;
constexpr int NewCharGymRoomLevel = 0;
constexpr int NewCharChiRoomLevel = 0;
constexpr int FamilyExpenseMax = 3200;
constexpr int RentExpenseMax = 4000;
constexpr int Mortgage = 2000;
constexpr int CarExpense = 1500;
constexpr int PetExpense = 200;
constexpr int CampaignEXPCostFactor = 100;
constexpr int WeeklyEvaluationAdjustment = -7;
constexpr int HomeActionMoodAdjustment = 10;
constexpr int MonthlyRomanceAffectionAdjustment = 8;
constexpr int CritProbabilityMin = 0;
constexpr int CritProbabilityMax = 100;
constexpr int EvasionProbabilityMin = 0;
constexpr int EvasionProbabilityMax = 100;
constexpr float EvasionAccuracyRatio = 0.3f;
constexpr int WorkHardUnlock_ElapseDay = 1;
constexpr int SlackOffUnlock_ElapseDay = 1;
constexpr int SocializeUnlock_ElapseDay = 1;
constexpr int Adventure_ElapseDay = 1;
constexpr int CombatTrainingUnlock_ElapseDay = 1;
constexpr int ReadingUnlock_ElapseDay = 1;
constexpr int RomanceUnlock_Veterancy = 20;
constexpr int LeisureUnlock_ElapseDay = 1;

}  // namespace sorvane::GameValues
