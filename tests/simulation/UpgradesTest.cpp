/*
 * Checks what a character may use or buy and what that costs: items, home levels, strikes, books
 * and tickets. The functions under test mostly return a list of actions, which a test either
 * inspects or runs through Execute to see the effect on charData. Some of them also change
 * charData while building the list, before anything is executed, so calling one merely to preview
 * a purchase is not free of effects. Values kept up to date step by step must agree with those
 * worked out afresh after a reload.
 */
#include "simulation/Upgrades.h"

#include "DayTables.h"
#include "foundation/RuleError.h"
#include "model/Capacities.h"
#include "model/DerivedValues.h"
#include "model/GameValues.h"
#include "simulation/SystemActions.h"

namespace sorvane {

using namespace GameSystem;
using Reward = GameRewardType;
using Validity = ItemUseValidityStatus;

class Upgrades : public DayRules {
protected:
    std::vector<ValuePair> Execute(const GameData& gameData, const std::vector<SystemAction>& actions) {
        return ExecuteSystemActions(gameData, charData, actions, autoID, random);
    }

    GameRandom random{1, 0};
};

TEST_F(Upgrades, AnItemMustHaveAnEffect) {
    CompanyData company;
    company.CompanyID = 10;
    company.MaxJobRank = 8;
    Add(Tables.Company, &CompanyData::CompanyID, {company});
    for (int id : {30001, 30003}) AddTechnique(id, 5);
    const GameData gameData = Build();
    // The values sit at or just below their limits: mood 99 is refused, while spirit 98 may still
    // take a reward of 5, although only part of it may fit.
    charData.MoodIndex = 99;
    charData.SpiritIndex = 98;
    charData.Strength = 60;
    charData.Logic = 100;
    charData.JobRank = 7;
    charData.PerformanceCap = 10;
    charData.FoundationTechs = {{30001, 5}, {30003, 4}};
    charData.RegionExplorationForecast = {{1, true}, {2, true}};

    const struct {
        CharReward reward;
        Validity validity;
    } cases[] = {
        {{Reward::MoodIndex, 5, 0}, Validity::ExceedIndexCap},
        {{Reward::SpiritIndex, 5, 0}, Validity::Valid},
        {{Reward::Strength, 1, 0}, Validity::ExceedIndexCap},
        {{Reward::AllFive, 1, 0}, Validity::ExceedStatCap},
        {{Reward::Logic, 1, 0}, Validity::ExceedSkillLevelCap},
        {{Reward::Performance, 1, 0}, Validity::Valid},
        {{Reward::JobRank, 1, 0}, Validity::Valid},
        {{Reward::JobRank, 2, 0}, Validity::ExceedCompanyJobRankMax},
        {{Reward::FoundationTechLevel, 30001, 0}, Validity::ExceedSkillLevelCap},
        {{Reward::FoundationTechLevel, 30002, 0}, Validity::Valid},
        {{Reward::FoundationTechLevel, 30003, 0}, Validity::Valid},
        {{Reward::UnvielAllRegionEvents, 0, 0}, Validity::AllRumorsAlreadyUnlocked},
        {{Reward::ClearExpense, 0, 0}, Validity::NoExpenseToBeClear},
        {{Reward::Cash, 1, 0}, Validity::Valid},
    };
    ItemData item;
    item.ItemID = 281;
    for (const auto& c : cases) {
        // The Exp reward in front is usable each time, so the result shows that one useless reward
        // is enough to refuse the whole item.
        item.CharRewards = {{Reward::Exp, 1, 0}, c.reward};
        EXPECT_EQ(CanItemBeUsed(1, gameData, &charData, item, ItemUsagePoint::CharRaising, true), c.validity) << Name(c.reward.Type);
    }
    item.CharRewards = {{Reward::UnvielAllRegionEvents, 0, 0}};
    // Without the last argument the panel is missing, and that is reported before the fact that
    // both regions are already unveiled.
    EXPECT_EQ(CanItemBeUsed(1, gameData, &charData, item, ItemUsagePoint::CharRaising), Validity::NotAtRumorPanel);
    // From here to the inventory check each obstacle is added while the earlier ones stay, which
    // fixes the order of the answers: no inventory, use count, job change lock, highest rank.
    item.CharRewards = {{Reward::JobRank, 9, 0}};
    charData.JobRank = GameValues::JobRankMax;
    EXPECT_EQ(CanItemBeUsed(1, gameData, &charData, item, ItemUsagePoint::CharRaising), Validity::ExceedJobRankMax);
    charData.JobChange = {12, 5};
    EXPECT_EQ(CanItemBeUsed(1, gameData, &charData, item, ItemUsagePoint::CharRaising), Validity::NaturalJobRankChangeLock);

    item.MaxUsePerChar = 1;
    charData.ItemUsed[281] = 1;
    EXPECT_EQ(CanItemBeUsed(1, gameData, &charData, item, ItemUsagePoint::CharRaising), Validity::MaxItemUseCount);
    EXPECT_EQ(CanItemBeUsed(0, gameData, &charData, item, ItemUsagePoint::CharRaising), Validity::NoInventory);
    // The start menu has no character.
    EXPECT_EQ(CanItemBeUsed(1, gameData, nullptr, item, ItemUsagePoint::CharRaising), Validity::Valid);
    item.Usage = ItemUsagePoint::CharRaising;
    EXPECT_EQ(CanItemBeUsed(1, gameData, nullptr, item, ItemUsagePoint::CharRaising), Validity::NoCharacterPresent);
}

TEST_F(Upgrades, ALevelOfTheHomeTakesThePlaceOfTheOneBefore) {
    AddHomeItem(11, {{Reward::HomeItemsCapacity, 5, 0}, {Reward::HomeItemsCapacity, 8, 0}});
    AddHomeItem(15, {{Reward::AbilityCapacity, 10, 0}, {Reward::AbilityCapacity, 25, 0}, {Reward::AbilityCapacity, 45, 0}});
    AddHomeItem(21, {{Reward::TempStrength, 1, 0}, {Reward::TempStrength, 3, 0}, {Reward::TempStrength, 6, 0}}, 301);
    AddExpense(301, 12);
    const GameData gameData = Build();
    // The second number is the level counted from 1, while the purchase index below counts from 0.
    // Level 1 of each item gives the capacities of 5 and 10 set here.
    charData.HomeItems = {{11, 1}, {15, 1}};
    charData.HomeItemCap = 5;
    charData.AbilityCap = 10;
    for (auto [id, index] : {std::pair{11, 1}, {15, 1}, {15, 2}, {21, 0}, {21, 1}, {21, 2}})
        Execute(gameData, GetHomeItemPurchaseActions(*gameData.GetHomeItemByID(id), index));

    // What a reload finds.
    CharData reloaded = charData;
    // Cleared first because the stats are added up again from the owned home items; a leftover
    // value would distort the comparison.
    reloaded.TempStrength = 0;
    ApplyHomeItemsStats(reloaded, gameData);
    EXPECT_EQ(charData.TempStrength, reloaded.TempStrength);
    // The last level replaces the ones before, so the result is 6 and not 1 + 3 + 6 = 10. The
    // expense of 12 is likewise owed once, not three times.
    EXPECT_EQ(charData.TempStrength, 6);
    EXPECT_EQ(charData.Payables, (std::vector<ValuePair>{{301, 12}}));
    EXPECT_EQ(charData.AbilityCap, GetCharAbilityCapacity(charData, gameData));
    EXPECT_EQ(charData.HomeItemCap, GetCharHomeItemCapacity(charData, gameData));
    HomeItemData lamp;
    lamp.HomeItemID = 27;
    lamp.LevelData.resize(1);
    lamp.LevelData[0].ItemCost = 600;
    // The price must appear exactly once among the updates, or the buyer would pay twice.
    EXPECT_EQ(std::ranges::count(UpdatesIn(GetHomeItemPurchaseActions(lamp, 0)), ValueUpdate{CharValues::Cash, -600, {}}), 1);
    // Item 21 has three levels, so 0 to 2 are valid and the indexes on either side must throw.
    for (int index : {-1, 3}) EXPECT_THROW(GetHomeItemPurchaseActions(*gameData.GetHomeItemByID(21), index), RuleError);
}

TEST_F(Upgrades, SkillsRiseForExperience) {
    SpecialStrikeData strike;
    strike.SpecialStrikeID = 20101;
    strike.MaxLevel = 5;
    strike.ExpBase = 100;
    strike.ExpIncrement = 30;
    strike.SkillUpReward = {Reward::TempAttack, 2, 0};
    charData.SpecialStrikes = {{20101, 4}};
    // The same strike fills two slots, one set to level 3 and one to its current level 4, so the
    // two can be told apart after the upgrade.
    charData.UltimateStrikeID = charData.SpecialStrike2_ID = 20101;
    charData.USLevel = 3;
    charData.SS2Level = 4;
    const std::vector<SystemAction> actions = GetUpgradeSpecialStrikeActions(charData, strike);
    EXPECT_EQ(KindsOf(actions), (std::vector{SystemActionType::TempValueUpdate, SystemActionType::ValueUpdate}));
    // Going from level 4 to 5 costs 100 + 3 * 30 = 190. The TempAttack reward travels in its own
    // action, and the value updates hold a default entry in the middle, so code reading them must
    // accept one.
    EXPECT_EQ(UpdatesIn(actions), (std::vector<ValueUpdate>{{CharValues::SpecialStrike, 20101, {}}, {}, {CharValues::Exp, -190, {}}}));
    EXPECT_EQ(charData.USLevel, 3);
    // The slot that stood at the current level is set to -1 while the actions are being built; the
    // one kept at 3 is left alone.
    EXPECT_EQ(charData.SS2Level, -1);
    charData.SpecialStrikes[20101] = 5;
    // At the top level, and below for a strike not learned, the list is empty, so nothing is
    // charged.
    EXPECT_TRUE(GetUpgradeSpecialStrikeActions(charData, strike).empty());
    charData.SpecialStrikes.clear();
    EXPECT_TRUE(GetUpgradeSpecialStrikeActions(charData, strike).empty());
}

TEST_F(Upgrades, BooksItemsAndTickets) {
    BookData magazine;
    magazine.BookID = 3;
    magazine.Cost = 50;
    magazine.Rewards = {{Reward::Logic, 1, 0}};
    charData.BookSelections = {2, 3};
    EXPECT_EQ(UpdatesIn(GetUpgradeBookReadingActions(charData, magazine)),
              (std::vector<ValueUpdate>{{CharValues::Logic, 1, {}}, {CharValues::Cash, -50, {}}}));
    // The book leaves the selection during the call itself, without Execute.
    EXPECT_EQ(charData.BookSelections, std::vector{2});
    magazine.Rewards = {{Reward::StatusEffect, 5, 0}};
    EXPECT_EQ(std::ranges::count(KindsOf(GetUpgradeBookReadingActions(charData, magazine)), SystemActionType::AddStatusEffect), 1);
    magazine.IsUnique = true;
    // A unique book is recorded by its ID ahead of its rewards and cost.
    EXPECT_EQ(UpdatesIn(GetUpgradeBookReadingActions(charData, magazine))[0], (ValueUpdate{CharValues::Book, 3, {}}));

    ItemData item;
    item.ItemID = 104;
    const std::vector<SystemAction> use = GetUseItemCharRewardActions(item);
    // Even an item without rewards is used up: the action holds its ID and the amount 1.
    EXPECT_EQ(KindsOf(use), std::vector{SystemActionType::RemoveInventoryItem});
    EXPECT_EQ(std::get<std::vector<int>>(use[0].ObjectValue), (std::vector{104, 1}));
    item.CharRewards = {{Reward::StatusEffect, 5, 0}};
    EXPECT_EQ(KindsOf(GetUseItemCharRewardActions(item)),
              (std::vector{SystemActionType::RemoveInventoryItem, SystemActionType::ValueUpdate, SystemActionType::AddStatusEffect}));

    // Both ends of the ticket range are shut out: 8000000 and 9000000 are no tickets, their inner
    // neighbours are.
    for (auto [id, isTicket] : {std::pair{8000000, false}, {8000001, true}, {8999999, true}, {9000000, false}})
        EXPECT_EQ(IsOneTimeCharacterItem(id), isTicket) << id;
    int templateID = 0, starGrade = 0;
    // The last four digits of 8051001 give the template 1001, and the digit before them the grade
    // 5.
    EXPECT_TRUE(GetTicketCharData(8051001, templateID, starGrade));
    EXPECT_EQ(templateID, 1001);
    EXPECT_EQ(starGrade, 5);
    // On failure templateID is overwritten with -1, so a caller cannot count on keeping its old
    // value.
    EXPECT_FALSE(GetTicketCharData(805100, templateID, starGrade));
    EXPECT_EQ(templateID, -1);
}

}  // namespace sorvane
