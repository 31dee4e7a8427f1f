/*
 * Builds a character from a template, a star grade and a choice of talents, then turns it into the
 * texts to be stored. CreateNewCharData fills in the template values, the fixed start values, the
 * first skills and the first offers, in that order, since later steps read what earlier ones set.
 * GetNewCharacterJson wraps it: it creates the random streams, applies the culture of the start
 * company and saves how far each stream has been used. The same inputs and game data therefore
 * lead to the same character.
 */
#include "simulation/NewCharacter.h"

#include "foundation/Json.h"
#include "foundation/RuleError.h"
#include "model/CharTemplate.h"
#include "model/CharacterSave.h"
#include "model/CombatStats.h"
#include "model/CombatStyles.h"
#include "model/CompanyData.h"
#include "model/DerivedValues.h"
#include "model/FoundationTechData.h"
#include "model/GameData.h"
#include "model/GameValues.h"
#include "model/Talents.h"
#include "simulation/Events.h"
#include "simulation/Selections.h"
#include "simulation/SystemActions.h"

namespace sorvane::GameSystem {

using namespace GameValues;

namespace {

// These values are the same for every template. CompanyID matters beyond this function:
// GetNewCharacterJson uses it to find the company culture.
void SetStartValues(CharData& charData) {
    charData.CompanyID = StartCompanyID;
    charData.JobRank = NewCharJobRank;
    charData.SetPerformance(NewCharPerformance);
    charData.Veterancy = NewCharVeterancy;
    charData.SetCash(NewCharMoney);
    charData.SetExp(NewCharExp);
    charData.HPMax = NewCharHPMax;
    charData.ManaMax = NewCharManaMax;
    charData.ManaStart = NewCharStartMana;
    charData.Attack = NewCharAttackBase;
    charData.Initiative = NewCharInitiativeBase;
    charData.Evasion = NewCharEvasion;
    charData.Accuracy = NewCharAccuracyBase;
    charData.MeleeDefence = NewCharMeleeDefence;
    charData.WeaponDefence = NewCharWeaponDefence;
    charData.CritDamageMod = NewCharCritDamageMod;
    charData.DamageReduction = NewCharDamageReduction;
    charData.EvaluationIndex = NewCharEvaluation;
    charData.MoodIndex = NewCharMood;
    charData.SpiritIndex = NewCharSpirit;
    charData.EncounterIndex = NewCharEncounter;
    charData.HealthIndex = NewCharHealth;
    // Each of these home items starts at level 1. They must be in place before ApplyHomeItemsStats
    // runs.
    for (int id : {HomeItem_HouseID, HomeItem_ReadingRoomID, HomeItem_TrainingEqID, HomeItem_GymRoomID, HomeItem_ChiRoomID})
        charData.HomeItems[id] = 1;
}

// Needs StarGrade and CombatStyles to be set already. Inner strengths and special strikes go into
// the field guide as they are learned; the basic techniques do not.
void LearnStartSkills(CharData& charData, const CharTemplate& charTemplate, const GameData& gameData, std::vector<int>& fieldGuide) {
    // A template may leave a preset out, or name a skill twice.
    auto learn = [&](OrderedMap<int, int>& skills, int id) {
        // An ID of 0 or less is a preset left out. insert reports false for a skill already known,
        // so an ultimate that equals NewPlayerSStrikeID is learned once, at level 1, and listed
        // once.
        if (id > 0 && skills.insert({id, 1}).second) fieldGuide.push_back(id);
    };
    learn(charData.InnerStrengths, charTemplate.InnerStrengthPreset.SubjectID);
    learn(charData.SpecialStrikes, charTemplate.UltimatePreset.SubjectID);
    learn(charData.SpecialStrikes, NewPlayerSStrikeID);
    // The two extra strikes of the template depend on the star grade. Below the threshold they are
    // neither learned nor shown in the field guide.
    if (charData.StarGrade >= CharTempSS1Unlock) learn(charData.SpecialStrikes, charTemplate.SStrike1Preset.SubjectID);
    if (charData.StarGrade >= CharTempSS2Unlock) learn(charData.SpecialStrikes, charTemplate.SStrike2Preset.SubjectID);
    // The equipped slots take the IDs straight from the template, without the check in learn, so a
    // preset of 0 leaves 0 in the slot.
    charData.InnerStrengthID = charTemplate.InnerStrengthPreset.SubjectID;
    charData.UltimateStrikeID = charTemplate.UltimatePreset.SubjectID;
    charData.SpecialStrike1_ID = NewPlayerSStrikeID;

    // Everyone knows the basic techniques; a specialty takes its combat style.
    for (const auto& [id, technique] : *gameData.FoundationTechDict)
        if (technique->IsSpeciality == 0 || (technique->IsSpeciality == 1 && HasCombatStyle(charData.CombatStyles, technique->CombatStyle)))
            charData.FoundationTechs[id] = 1;
}

// The order of these draws is part of every character: the same seeds must give the same offers.
void DrawFirstOffers(CharData& charData, const GameData& gameData, GameRandom& actionSelection, GameRandom& eventSelection) {
    // Actions, quests, books and jobs share one stream; romance, guild and exploration events
    // share the other. Adding a draw to one stream shifts just the later offers of that stream.
    charData.ActionSelection = GetNewTurnActionSelection(GetNewTurnActionOptions(charData, gameData), charData, actionSelection, gameData);
    charData.QuestSelection = GetQuestSelections(charData, actionSelection, gameData);
    charData.RomanceEvents = GetRomanceEventSelections(charData, eventSelection, gameData);
    charData.RegionGuildEvents = GetNewTurnRegionGuildEvent(charData, eventSelection, gameData);
    charData.RegionExplorationEvents = GetNewTurnExplorationEvent(charData, eventSelection, gameData);
    // Takes no random stream, so its place among the draws does not matter.
    charData.RegionExplorationForecast = GetNewTurnAdventureEventForcast();
    charData.BookSelections = GetBookOptions(*gameData.BookDict, charData, actionSelection);
    charData.JobChangeSelections = GetJobChangeOptions(gameData.GetCompanyFullList(), charData, actionSelection);
}

}  // namespace

// The template is checked before any stream is created. A start company that is not in the data is
// treated as an error and throws, while an unknown template just gives no result.
std::optional<NewCharacterTexts> GetNewCharacterJson(const GameData& gameData, int charTemplateID, int starGrade, std::string_view setting,
                                                     const CharacterSeeds& seeds, std::vector<int>& martialArtFieldGuide,
                                                     bool enableTutorial) {
    // Text that cannot be read as a list of numbers counts as no talents, not as a failure.
    const std::vector<int> talents = FromJson<std::vector<int>>(setting).value_or(std::vector<int>{});
    martialArtFieldGuide.clear();
    const CharTemplate* charTemplate = gameData.GetCharTemplate(charTemplateID);
    if (!charTemplate) return std::nullopt;

    // Both streams start with a use count of 0. The action result and battle streams are not
    // needed yet, so they are saved below with their seed and 0.
    GameRandom actionSelection(seeds.ActionSelection, 0), eventSelection(seeds.EventSelection, 0);
    CharData charData = CreateNewCharData(*charTemplate, starGrade, talents, "", actionSelection, eventSelection, gameData,
                                          martialArtFieldGuide, enableTutorial);
    const CompanyData* company = gameData.GetCompanyData(charData.CompanyID);
    if (!company) throw RuleError("New Character Creation Failed [Invalid Company ID: " + std::to_string(charData.CompanyID) + "]");
    int statusAutoID = 0;
    // A company whose culture has no status data is passed over. The effect receives the action
    // stream, so it has to be applied before the use count is read.
    if (const CharStatus* culture = gameData.GetCharStatus(company->CompanyCulture))
        ApplyNewStatusEffect(charData, *culture, statusAutoID, gameData, actionSelection);

    // Seed and use count together mark a position in a stream: seed 7 after 12 draws is saved as 7
    // and 12, so that later play can go on from there.
    const CharDataRaw saved = ConvertCharDataToRaw(charData, {seeds.ActionResult, 0}, {seeds.ActionSelection, actionSelection.UsedCount()},
                                                   {seeds.EventSelection, eventSelection.UsedCount()}, {seeds.Battle, 0});
    // An ultimate with ID 305 is written as "305~1"; the 1 is the level at which LearnStartSkills
    // teaches it.
    return NewCharacterTexts{ToJson(saved), ToJson(GenerateCombatCharData(charData, gameData, true)),
                             std::to_string(charTemplate->UltimatePreset.SubjectID) + "~1"};
}

CharData CreateNewCharData(const CharTemplate& charTemplate, int starLevel, const std::vector<int>& talentSelection,
                           const std::string& charName, GameRandom& actionSelectionRandomer, GameRandom& eventSelectionRandomer,
                           const GameData& gameData, std::vector<int>& martialArtFieldGuide, bool enableTutorial) {
    // Grades count from 1 and the list from 0. With three levels, grade 3 reads index 2, while 0
    // and 4 throw before anything is built.
    if (starLevel < 1 || starLevel > static_cast<int>(charTemplate.LevelDatas.size()))
        throw RuleError("Invalid star level " + std::to_string(starLevel));
    const CharTemplate::LevelData& level = charTemplate.LevelDatas[starLevel - 1];

    CharData charData;
    charData.CharacterName = charName;
    charData.CharTemplateID = charTemplate.CharID;
    charData.CharSpriteID = charTemplate.CharSpriteID;
    charData.IsMale = charTemplate.IsMale;
    charData.CombatStyles = GetCharCombatStyles(charTemplate);
    charData.StarGrade = starLevel;
    charData.CharProperty = level.PropertyID;
    charData.Talents = talentSelection;
    charData.TalentCapacity = level.TalentMax;
    charData.CurrentDayPhase = GameDayPhase::NewGameStart;
    // Any value above 0 makes OnActionPhaseEndEvent follow the tutorial rules for office events.
    charData.TutorialStep = enableTutorial ? 1 : 0;
    charData.AddOnStrength = level.Strength;
    charData.AddOnConstitution = level.Constitution;
    charData.AddOnDexerity = level.Dexerity;
    charData.AddOnInsight = level.Insight;
    charData.AddOnFortune = level.Fortune;
    SetStartValues(charData);
    // Cleared here as well, because this function can be called directly with a list that already
    // holds something.
    martialArtFieldGuide.clear();
    LearnStartSkills(charData, charTemplate, gameData, martialArtFieldGuide);

    // Comes before the first offers, since the romance events among them are drawn from charData.
    CheckForNewRomanceTarget(charData, gameData);
    DrawFirstOffers(charData, gameData, actionSelectionRandomer, eventSelectionRandomer);
    CheckForNewRomanceTarget(charData, gameData);
    // The bonuses of talents and home are applied after the draws, so the first offers are made
    // from the plain start values. Moving them up could change the offers that a seed gives.
    ApplyCharInitTalentBonus(charData, GetTalentList(charData), gameData, true);
    ApplyHomeItemsStats(charData, gameData);
    return charData;
}

}  // namespace sorvane::GameSystem
