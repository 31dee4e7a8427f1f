/*
 * Turns a saved character into its working form and back. Text becomes a CharDataRaw in
 * AssembleCharDataFromRecord, and AssembleCharDataFromSave then adds what the template, the star
 * level and the tables give. ConvertCharDataToRaw goes the other way and leaves the derived layer
 * out. Plain copies share one list, while members that differ in name or shape are handled by each
 * direction itself. A new saved member therefore needs a line in that list or one in both
 * functions, besides its key in the record table.
 */
#include "model/CharacterSave.h"

#include <algorithm>

#include "foundation/Json.h"
#include "foundation/Log.h"
#include "foundation/Rounding.h"
#include "foundation/RuleError.h"
#include "model/CharTemplate.h"
#include "model/CharacterStatus.h"
#include "model/CombatStyles.h"
#include "model/DerivedValues.h"
#include "model/ExpenseData.h"
#include "model/FoundationTechData.h"
#include "model/GameData.h"
#include "model/GameValues.h"
#include "model/HomeItemData.h"
#include "model/InnerStrengthData.h"
#include "model/SpecialStrikeData.h"
#include "model/Talents.h"

namespace sorvane::GameSystem {

namespace {

// Members that both forms of a character hold alike. Loading and saving copy them by one list.
template <class From, class To>
void CopyCommonMembers(const From& from, To& to) {
    // The cast picks the base that both forms share, so this one assignment carries the learned
    // skills, the skill slots and the bookmarks. Every line below needs a member of the same name
    // on both sides, because the template is used in either direction.
    static_cast<CharCombatSkills&>(to) = from;
    to.CharTemplateID = from.CharTemplateID;
    to.TutorialStep = from.TutorialStep;
    to.OngoingBattle = from.OngoingBattle;
    to.OngoingBattleID = from.OngoingBattleID;
    to.EventCombatSelection = from.EventCombatSelection;
    to.OngoingEvent = from.OngoingEvent;
    to.OngoingEventID = from.OngoingEventID;
    to.OngoingEventValue1 = from.OngoingEventValue1;
    to.OngoingEventOptions = from.OngoingEventOptions;
    to.RefreshableEventCount = from.RefreshableEventCount;
    to.EventRefreshCount = from.EventRefreshCount;
    to.ActionChoiceRefreshCount = from.ActionChoiceRefreshCount;
    to.FixedEvent = from.FixedEvent;
    to.DayElapsed = from.DayElapsed;
    to.CreationDate = from.CreationDate;
    to.CompletedSinglePlay = from.CompletedSinglePlay;
    to.Talents = from.Talents;

    to.Smartness = from.Smartness;
    to.Logic = from.Logic;
    to.Creativity = from.Creativity;
    to.Solving = from.Solving;
    to.Communications = from.Communications;
    to.Charisma = from.Charisma;
    to.Frugality = from.Frugality;
    to.CombatLore = from.CombatLore;
    to.Hardiness = from.Hardiness;
    to.HealthCare = from.HealthCare;
    to.JobHopper = from.JobHopper;
    // The indices are copied as stored, not as CurrentMood and its kin show them, so a temporary
    // lock doesn't become part of the save.
    to.MoodIndex = from.MoodIndex;
    to.SpiritIndex = from.SpiritIndex;
    to.EncounterIndex = from.EncounterIndex;
    to.HealthIndex = from.HealthIndex;
    to.EvaluationIndex = from.EvaluationIndex;
    // Only the character's own part is copied. If an AddOn or Temp value were mixed in here, the
    // next load would add it a second time.
    to.Strength = from.Strength;
    to.Constitution = from.Constitution;
    to.Dexerity = from.Dexerity;
    to.Insight = from.Insight;
    to.Fortune = from.Fortune;
    to.ManaStart = from.ManaStart;
    to.Veterancy = from.Veterancy;
    to.Attack = from.Attack;
    to.CritDamageMod = from.CritDamageMod;
    to.Evasion = from.Evasion;
    to.Accuracy = from.Accuracy;
    to.MeleeDefence = from.MeleeDefence;
    to.WeaponDefence = from.WeaponDefence;
    to.Initiative = from.Initiative;
    to.DamageReduction = from.DamageReduction;

    to.CompanyID = from.CompanyID;
    to.JobRank = from.JobRank;
    to.JobChangeCoolDown = from.JobChangeCoolDown;
    to.SalaryToDate = from.SalaryToDate;
    to.Payables = from.Payables;
    to.Expenses = from.Expenses;
    to.ExpenseRecords = from.ExpenseRecords;
    to.JobChangeRecord = from.JobChangeRecord;

    to.HomeItems = from.HomeItems;
    to.ActionTaken = from.ActionTaken;
    to.RomanceProgress = from.RomanceProgress;
    to.TournamentData = from.TournamentData;
    to.EventRecord = from.EventRecord;
    to.UnlockKeys = from.UnlockKeys;
    to.CompletedQuests = from.CompletedQuests;
    to.ItemUsed = from.ItemUsed;
    to.TakeLeaveSuccessCount = from.TakeLeaveSuccessCount;
    to.OfficeEventCount = from.OfficeEventCount;
    to.NotWorkingCount = from.NotWorkingCount;
    to.ReadingCount = from.ReadingCount;
    to.HomePurchaseCount = from.HomePurchaseCount;

    // The day's offers are kept as drawn, so a character loaded in the middle of a day finds the
    // same choices again.
    to.ActionSelection = from.ActionSelection;
    to.JobChangeSelections = from.JobChangeSelections;
    to.BookSelections = from.BookSelections;
    to.LastBookRefreshDayElapsed = from.LastBookRefreshDayElapsed;
    to.RegionExplorationEvents = from.RegionExplorationEvents;
    to.RegionExplorationForecast = from.RegionExplorationForecast;
    to.RomanceEvents = from.RomanceEvents;
    to.QuestSelection = from.QuestSelection;
}

// A job change is pending only when it names both a company and a rank.
ValuePair PendingJobChange(int companyID, int jobRank) {
    // Used by loading and by saving, so half a change gets through neither way: company 5 with
    // rank 0 becomes the empty pair.
    return companyID > 0 && jobRank > 0 ? ValuePair{companyID, jobRank} : ValuePair{};
}

// Adds the instalments of home items that are not yet among the payments.
void CheckMissingPayment(std::vector<ValuePair>& payables, const OrderedMap<int, int>& homeItems, const GameData& gameData) {
    // The number beside an item's id is its level, and the payment hangs on that level. Suppose
    // item 12 is owned at level 2, whose row names payment 40. If no entry for 40 exists, one is
    // added with the full PayCount of that expense.
    for (const auto& [id, owned] : homeItems) {
        const HomeItemData* item = gameData.GetHomeItemByID(id);
        const HomeItemLevel* level = item ? item->GetLevel(owned) : nullptr;
        // Skips items and levels that the tables don't have, and levels that cost nothing by the
        // month.
        if (!level || level->MonthlyPaymentID <= 0) continue;
        // Compares the payment id alone, so an entry that is partly paid keeps its count. Two
        // items with the same payment id share one entry.
        if (std::ranges::find(payables, level->MonthlyPaymentID, &ValuePair::SubjectID) != payables.end()) continue;
        if (const ExpenseData* expense = gameData.GetExpenseData(level->MonthlyPaymentID))
            payables.push_back({expense->ExpenseID, expense->PayCount});
    }
}

// Brings learned levels into the range of their rows. Skills without a row keep theirs.
template <class FindRow>
void ClampLevels(OrderedMap<int, int>& skills, FindRow findRow) {
    // Writes through value() because the pair behind the iterator is for reading. With a MaxLevel
    // of 10, a saved 12 becomes 10 and a saved 0 becomes 1.
    for (auto skill = skills.begin(); skill != skills.end(); ++skill)
        if (const auto* row = findRow(skill->first)) skill.value() = Clamp(skill->second, 1, row->MaxLevel);
}

// Without those that have left the tables: nobody could ever end them.
std::vector<QuestRecord> ArrayListToQuestRecords(const std::vector<std::vector<int>>& arrays, const GameData& gameData) {
    // The list {7, 30, 0, 2} becomes quest 7, acquired on day 30, with progress {0, 2}. A list
    // with fewer than three numbers is passed over.
    std::vector<QuestRecord> quests;
    for (const std::vector<int>& numbers : arrays)
        if (numbers.size() >= 3 && gameData.GetQuestData(numbers[0]))
            quests.push_back({numbers[0], numbers[1], {numbers.begin() + 2, numbers.end()}});
    return quests;
}

// Writes the layout that ArrayListToQuestRecords reads: id, day acquired, then the progress in its
// order. The two must change together.
std::vector<std::vector<int>> OngoingQuestToArrayList(const std::vector<QuestRecord>& quests) {
    std::vector<std::vector<int>> arrays;
    for (const QuestRecord& quest : quests) {
        std::vector<int>& numbers = arrays.emplace_back(std::vector{quest.QuestID, quest.DayAcquired});
        numbers.insert(numbers.end(), quest.QuestProgress.begin(), quest.QuestProgress.end());
    }
    return arrays;
}

}  // namespace

// The order of the steps matters: saved values come first, then skills and statuses, and last the
// bonuses that build on them. The caller owns the status counter and passes it by reference, so it
// can go on counting after the load.
CharData AssembleCharDataFromSave(const CharDataRaw& rawData, const CharTemplate* charTemplate, int charTemplateStarLevel,
                                  const GameData& gameData, int& statusAutoID, int charID) {
    // A character can't be built without its template row, so an unknown id ends the load with an
    // exception.
    if (!charTemplate) throw RuleError("Invalid char template id " + std::to_string(rawData.CharTemplateID));
    // Checked before the index below. A template with five levels accepts 1 to 5, and grade 3
    // reads the entry at index 2.
    if (charTemplateStarLevel < 1 || charTemplateStarLevel > static_cast<int>(charTemplate->LevelDatas.size()))
        throw RuleError("Invalid star level " + std::to_string(charTemplateStarLevel));
    const CharTemplate::LevelData& starLevel = charTemplate->LevelDatas[charTemplateStarLevel - 1];

    CharData charData;
    CopyCommonMembers(rawData, charData);
    charData.CharacterName = rawData.CharacterName.value_or("");
    charData.CharID = charID;
    // The sprite, the combat styles, the star grade and the talent capacity come from the template
    // and the star level, although the save holds them too. A change in the table thus reaches
    // characters that already exist.
    charData.CharSpriteID = charTemplate->CharSpriteID;
    charData.IsMale = charTemplate->IsMale;
    charData.CombatStyles = GetCharCombatStyles(*charTemplate);
    charData.StarGrade = charTemplateStarLevel;
    charData.CharProperty = starLevel.PropertyID;
    charData.TalentCapacity = starLevel.TalentMax;
    charData.AttemptedTakeLeave = rawData.AppliedTakeLeave;
    charData.CurrentDayPhase = rawData.CurrentGameDayPhase;
    charData.LastSyncTurn = rawData.LastSyncTurn;
    charData.LastPlayDate = rawData.LastPlayDate;
    charData.HPMax = rawData.HealthMax;
    charData.ManaMax = rawData.Mana;
    // These setters count the step from 0 as a gain or a loss: 500 cash adds 500 to TotalCashGain.
    // InitStatistics has to come after them, or the loaded balances would be added on top of the
    // totals it sets.
    charData.SetCash(rawData.Cash);
    charData.SetExp(rawData.Exp);
    charData.SetPerformance(rawData.Performance);
    charData.InitStatistics(rawData);
    charData.JobChange = PendingJobChange(rawData.NextDayCompanyID, rawData.NextDayJobRank);
    charData.UniqueBooks = rawData.Books;
    charData.AdventureEventCount = rawData.AdventerEventCount;
    charData.RegionGuildEvents = rawData.RegionGuildEvent;
    charData.OngoingQuest = ArrayListToQuestRecords(rawData.OngoingQuests, gameData);
    // Needs the payables and home items that CopyCommonMembers has filled in.
    CheckMissingPayment(charData.Payables, charData.HomeItems, gameData);

    // Done before any skill bonus is worked out, so that no level beyond its row reaches
    // ApplyCombatSkillRewards.
    ClampLevels(charData.SpecialStrikes, [&](int id) { return gameData.GetSpecialStrike(id); });
    ClampLevels(charData.InnerStrengths, [&](int id) { return gameData.GetInnerStrength(id); });
    ClampLevels(charData.FoundationTechs, [&](int id) { return gameData.GetFoundationTech(id); });
    // A preset strike enters at level 1, whatever level the preset names. Insert keeps the level
    // of a strike already learned, so loading again never sets it back.
    auto addPreset = [&](const ValuePair& preset, int unlockedFrom) {
        if (charTemplateStarLevel >= unlockedFrom && preset.SubjectID > 0) charData.SpecialStrikes.insert({preset.SubjectID, 1});
    };
    addPreset(charTemplate->SStrike1Preset, GameValues::CharTempSS1Unlock);
    addPreset(charTemplate->SStrike2Preset, GameValues::CharTempSS2Unlock);

    // Takes only the three numbers that saving writes, and only statuses that still have a row.
    // The rest of each entry is rebuilt from that row, with the counter at hand for its new
    // AutoID.
    for (const std::vector<int>& entry : rawData.CharStatus) {
        const CharStatus* charStatus = entry.size() == 3 ? gameData.GetCharStatus(entry[0]) : nullptr;
        if (charStatus) RestoreSaveGameStatusEffect(charData, *charStatus, entry[1], entry[2], statusAutoID);
    }

    ApplyHomeItemsStats(charData, gameData);
    // Added rather than assigned, so that anything an earlier step has put into these sums stays.
    charData.AddOnStrength += starLevel.Strength;
    charData.AddOnConstitution += starLevel.Constitution;
    charData.AddOnDexerity += starLevel.Dexerity;
    charData.AddOnInsight += starLevel.Insight;
    charData.AddOnFortune += starLevel.Fortune;
    // The talent list is drawn from the assembled character, so Talents and CharProperty must be
    // set by now.
    ApplyCharInitTalentBonus(charData, GetTalentList(charData), gameData, false);
    ApplyCombatSkillRewards(charData, gameData);
    // Runs last, when home items, statuses and skills are all in place.
    SetCharDataTempValues(charData, gameData);
    return charData;
}

// Two kinds of failure reach the caller differently: text that can't be read gives an empty
// result, while an unknown template or star grade throws a RuleError from
// AssembleCharDataFromSave.
std::optional<CharData> AssembleCharDataFromRecord(std::string_view savedText, int starGrade, int charID, std::string name,
                                                   DateTime lastUpdate, const GameData& gameData) {
    const std::optional<CharDataRaw> rawData = FromJson<CharDataRaw>(savedText);
    if (!rawData) {
        LogError("player CharDataRaw Json string is null or empty");
        return std::nullopt;
    }
    // Starts at 0 for each character and is dropped on return, since an AutoID has to be unique on
    // its own character only.
    int statusAutoID = 0;
    CharData charData =
        AssembleCharDataFromSave(*rawData, gameData.GetCharTemplate(rawData->CharTemplateID), starGrade, gameData, statusAutoID, charID);
    // The server's record has the last word on the name and the date, so both replace what the
    // saved text supplied.
    charData.CharacterName = std::move(name);
    charData.LastPlayDate = lastUpdate;
    return charData;
}

// The random streams live outside CharData, so the caller hands over their seeds and counts. The
// character is const: its own LastSyncTurn is not moved by saving.
CharDataRaw ConvertCharDataToRaw(const CharData& charData, SavedStream actionResult, SavedStream actionSelection,
                                 SavedStream eventSelection, SavedStream battle) {
    // The name and the time of the last update are left to the server's record of the character.
    CharDataRaw raw;
    CopyCommonMembers(charData, raw);
    raw.ActionResultSeed = actionResult.Seed;
    raw.ActionResultSeedUse = actionResult.UsedCount;
    raw.ActionSelectionSeed = actionSelection.Seed;
    raw.ActionSelectionSeedUse = actionSelection.UsedCount;
    raw.EventSelectionSeed = eventSelection.Seed;
    raw.EventSelectionSeedUse = eventSelection.UsedCount;
    raw.BattleSeed = battle.Seed;
    raw.BattleSeedUse = battle.UsedCount;
    raw.CharSpriteID = charData.CharSpriteID;
    raw.CombatStyles = charData.CombatStyles;
    raw.StarGrade = charData.StarGrade;
    raw.TalentCapacity = charData.TalentCapacity;
    raw.AppliedTakeLeave = charData.AttemptedTakeLeave;
    raw.CurrentGameDayPhase = charData.CurrentDayPhase;
    // The current day becomes the day of the last save, which is why LastSyncTurn is not in the
    // common list.
    raw.LastSyncTurn = charData.DayElapsed;
    raw.HealthCurrent = charData.HealthCurrent;
    raw.HealthMax = charData.HPMax;
    raw.Mana = charData.ManaMax;
    // The balances are private in CharData and are read through their accessors; their totals go
    // along, so that the statistics survive a reload.
    raw.Cash = charData.Cash();
    raw.Exp = charData.Exp();
    raw.Performance = charData.Performance();
    raw.TotalCashGain = charData.TotalCashGain;
    raw.TotalCashUsed = charData.TotalCashUsed;
    raw.TotalExpGain = charData.TotalExpGain;
    raw.TotalExpUsed = charData.TotalExpUsed;
    raw.TotalPerformanceGain = charData.TotalPerformanceGain;
    raw.TotalPerformanceLoss = charData.TotalPerformanceLoss;
    const ValuePair jobChange = PendingJobChange(charData.JobChange.SubjectID, charData.JobChange.Value);
    raw.NextDayCompanyID = jobChange.SubjectID;
    raw.NextDayJobRank = jobChange.Value;
    raw.Books = charData.UniqueBooks;
    raw.AdventerEventCount = charData.AdventureEventCount;
    raw.RegionGuildEvent = charData.RegionGuildEvents;
    raw.OngoingQuests = OngoingQuestToArrayList(charData.OngoingQuest);
    // The order of the three numbers is the one that loading expects. AutoID is left out, because
    // loading numbers the statuses anew.
    for (const CharStatusEntry& entry : charData.CharStatus)
        raw.CharStatus.push_back({entry.StatusID, entry.TurnRemain, entry.StatusValue});
    return raw;
}

// Whatever has no template row counts as an NPC, and that includes an id that no table knows.
bool IsCharacterNPC(int templateID, const GameData& gameData) { return !gameData.GetCharTemplate(templateID); }

}  // namespace sorvane::GameSystem
