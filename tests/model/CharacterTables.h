/*
 * Builds a small set of game tables in memory and turns it into the GameData that the character
 * rules read. The constructor lays down the rows that are there from the start: a character
 * template, two companies and two job ranks. The Add methods each merge one more row into Tables
 * through Union, keyed by the id member named beside the row. Build then makes a registry from
 * what Tables holds at that moment, so a test adds its rows first and builds afterwards.
 */
#pragma once

#include "model/CharStatus.h"
#include "model/CharTemplate.h"
#include "model/CombatCharData.h"
#include "model/CompanyData.h"
#include "model/ExpenseData.h"
#include "model/FoundationTechData.h"
#include "model/GameData.h"
#include "model/GameDateEvent.h"
#include "model/HomeItemData.h"
#include "model/InnerStrengthData.h"
#include "model/JobRankData.h"
#include "model/QuestData.h"
#include "model/SpecialStrikeData.h"
#include "model/Talent.h"
#include "model/ValueUpdate.h"
#include "model/VersionData.h"

namespace sorvane {

// Small tables for the tests of the character rules. A test adds the rows that it is about.
struct CharacterTables {
    VersionData Tables;

    CharacterTables() {
        CharTemplate hero;
        hero.CharID = 100;
        hero.CharSpriteID = 7;
        hero.IsMale = true;
        hero.CombatProficency1 = CombatStyle::Blade;
        hero.InnerStrengthPreset = {15002, 1};
        hero.UltimatePreset = {20201, 1};
        hero.SStrike1Preset = {20301, 1};
        hero.SStrike2Preset = {20302, 1};
        // Cost, talent budget, the five attributes, the talent of the grade.
        hero.LevelDatas = {
            {0, 10, 1, 2, 3, 4, 5, 0}, {0, 12, 2, 3, 4, 5, 6, 0}, {0, 14, 3, 4, 5, 6, 7, 301}, {}, {0, 20, 9, 9, 9, 9, 9, 0}};
        // The entries of LevelDatas carry no grade number, so only their position tells them
        // apart. The empty fourth entry keeps the fifth in its place.
        Tables.CharTemplate.Union({{hero}, &CharTemplate::CharID});

        // Company 10 has days off but default scale and competition; company 12 sets those two and
        // has no days off of its own.
        CompanyData start, large;
        start.CompanyID = 10;
        start.Holidays = {6, 7};
        large.CompanyID = 12;
        large.CompanyScale = CompanyScaleType::Large;
        large.Competition = CompetitionType::Heavy;
        Tables.Company.Union({{start, large}, &CompanyData::CompanyID});

        // Ranks 2 and 3 are left without a row. The requirement 180 of rank 4 is the base for the
        // performance cap of 234 that the career test expects.
        JobRankData first, fourth;
        first.JobRank = 1;
        first.PerformanceRequirement = 100;
        fourth.JobRank = 4;
        fourth.PerformanceRequirement = 180;
        Tables.JobRank.Union({{first, fourth}, &JobRankData::JobRank});
    }

    void Add(CharStatus status) { Tables.CharStatus.Union({{std::move(status)}, &CharStatus::StatusID}); }
    void AddStatus(int id, CharStatus::Operation operation, std::vector<ValuePair> effects, int triggers = 0,
                   CharStatus::TriggerDays triggerDay = CharStatus::TriggerDays::Everyday) {
        // The duration is fixed at 3. A test that needs another one fills a CharStatus itself and
        // passes it to Add.
        CharStatus status;
        status.StatusID = id;
        status.OperationType = operation;
        status.EffectValues = std::move(effects);
        status.TriggerCount = triggers;
        status.TriggerDay = triggerDay;
        status.Duration = 3;
        Add(std::move(status));
    }
    void AddTalent(int id, std::vector<TalentEffect> effects) {
        Talent talent;
        talent.TalentID = id;
        talent.Effects = std::move(effects);
        Tables.Talent.Union({{std::move(talent)}, &Talent::TalentID});
    }
    // payCount is the number of instalments, and -1 stands for a payment that has no end.
    void AddExpense(int id, int payCount) {
        ExpenseData expense;
        expense.ExpenseID = id;
        expense.PayCount = payCount;
        Tables.Expense.Union({{std::move(expense)}, &ExpenseData::ExpenseID});
    }
    void AddQuest(int id) {
        QuestData quest;
        quest.QuestID = id;
        Tables.Quest.Union({{std::move(quest)}, &QuestData::QuestID});
    }
    // Raising stops at maxLevel: with 3, a fourth lesson leaves the technique at level 3.
    void AddTechnique(int id, int maxLevel, CombatStyle style = CombatStyle::None, CharReward upgrade = {}, int isSpecialty = 0) {
        FoundationTechData row;
        row.FoundationTechID = id;
        row.MaxLevel = maxLevel;
        row.CombatStyle = style;
        row.SkillUpReward = upgrade;
        row.IsSpeciality = isSpecialty;
        Tables.FoundationTech.Union({{std::move(row)}, &FoundationTechData::FoundationTechID});
    }
    void AddInnerStrength(int id, int maxLevel, CharReward upgrade = {}) {
        InnerStrengthData row;
        row.InnerStrengthID = id;
        row.MaxLevel = maxLevel;
        row.SkillUpReward = upgrade;
        Tables.InnerStrength.Union({{std::move(row)}, &InnerStrengthData::InnerStrengthID});
    }
    void AddStrike(int id, int maxLevel, CharReward upgrade = {}) {
        SpecialStrikeData row;
        row.SpecialStrikeID = id;
        row.MaxLevel = maxLevel;
        row.SkillUpReward = upgrade;
        Tables.SpecialStrike.Union({{std::move(row)}, &SpecialStrikeData::SpecialStrikeID});
    }
    // One level for each effect; the last is paid by instalments.
    void AddHomeItem(int id, std::vector<CharReward> effects, int monthlyPayment = 0) {
        HomeItemData item;
        item.HomeItemID = id;
        for (const CharReward& effect : effects) item.LevelData.emplace_back().HomeItemEffect = effect;
        // effects must hold at least one entry, because back() on an empty vector is undefined.
        // With two effects and a monthlyPayment of 501, the first level keeps its default and the
        // second carries 501.
        item.LevelData.back().MonthlyPaymentID = monthlyPayment;
        Tables.HomeItem.Union({{std::move(item)}, &HomeItemData::HomeItemID});
    }

    // Leaves Tables as it is, so a test can build, add a row and build again.
    GameData Build() const { return GameData::Build(Tables); }
};

}  // namespace sorvane
