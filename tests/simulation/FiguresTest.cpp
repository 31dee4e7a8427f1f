// Whether the figures of the game's own tables make sense to those who live by them.

#include <gtest/gtest.h>

#include <algorithm>
#include <map>
#include <set>

#include "../Project.h"
#include "foundation/Log.h"
#include "localserver/month/Study.h"
#include "model/BookData.h"
#include "model/CharStatus.h"
#include "model/CharacterSave.h"
#include "model/ExpenseData.h"
#include "model/GameData.h"
#include "model/GameEventData.h"
#include "model/GameValues.h"
#include "model/GeneralActionData.h"
#include "model/HomeItemData.h"
#include "model/WorkHardAction.h"
#include "tables/TableFolder.h"

namespace sorvane {

class Figures : public testing::Test {
protected:
    LifeStory Live(std::string_view habit, int templateID, int seed, int lastDay = 1826) {
        return LiveLife(data, *std::ranges::find(Habit::All(), habit, &Habit::Name), templateID, 1, seed, lastDay);
    }

    // What an option gives, by what it is; nothing when it leads on to something that can't be compared.
    std::map<int, int> Gains(const EventOption& option) {
        constexpr int skills = 100'000, statuses = 200'000, nextHand = 100'000;
        std::map<int, int> gains;
        if (option.OpponentList || !option.OptionRequirements.empty()) return gains;
        for (const CharReward& reward : option.Rewards) switch (reward.Type) {
                case GameRewardType::UnlockKey: return {};
                case GameRewardType::UnlockKeySet:
                    if (reward.Value != nextHand) return {};
                    break;
                case GameRewardType::FoundationTechLevel:
                case GameRewardType::InnerStrengthLevel:
                case GameRewardType::SpecialStrikeLevel: gains[skills + reward.Value] += reward.Value2; break;
                case GameRewardType::StatusEffect: {
                    const StatusEffectNature nature = data->GetCharStatus(reward.Value)->Nature;
                    gains[statuses + reward.Value] += nature == StatusEffectNature::Detrimental ? -1 : 1;
                    break;
                }
                case GameRewardType::Expense: {
                    const ExpenseData& expense = *data->GetExpenseData(reward.Value);
                    gains[static_cast<int>(GameRewardType::Cash)] -= expense.PaymentAmount * std::max(1, expense.PayCount);
                    break;
                }
                case GameRewardType::Affection: gains[static_cast<int>(reward.Type)] += reward.Value2; break;
                default: gains[static_cast<int>(reward.Type)] += reward.Value;
            }
        return gains;
    }

    const std::shared_ptr<const GameData> data = std::make_shared<const GameData>(LoadGameData(InProject("content/tables")));
    LogCapture quiet{[](LogLevel, std::string_view) {}};
};

TEST_F(Figures, BadLuckAloneBringsNobodyIntoDebtInTheFirstMonths) {
    constexpr int twoMonths = 63;
    for (const Habit& habit : Habit::All())
        for (int templateID : {1001, 1005})
            for (int seed = 1; seed <= 5; ++seed)
                EXPECT_TRUE(Live(habit.Name, templateID, seed, twoMonths).Crises.empty()) << habit.Name << " " << templateID << " " << seed;
}

TEST_F(Figures, KindsOfPlayersEndDifferently) {
    std::set<std::vector<int>> endings;
    std::map<std::string_view, int> rank;
    for (std::string_view habit : {"careful", "careless", "greedy"}) {
        const LifeStory life = Live(habit, 1001, 3);
        EXPECT_GE(life.Endings.size(), 1u) << habit;
        EXPECT_LE(life.Endings.size(), 5u) << habit;
        endings.insert(life.Endings);
        rank[habit] = life.Last.JobRank;
    }
    EXPECT_EQ(endings.size(), 3u);
    EXPECT_GT(rank["careful"], rank["greedy"]) << "who never rests gets less done";
}

TEST_F(Figures, AStudyHasRoomForMoreThanWhatDaysTeach) {
    const auto& studies = data->GetHomeItemByID(GameValues::HomeItem_ReadingRoomID)->LevelData;
    constexpr int threeMonths = 95, life = 1826;
    for (std::string_view habit : {"careful", "careless", "greedy"})
        for (const auto& [lastDay, study] : {std::pair(threeMonths, studies.front()), std::pair(life, studies.back())}) {
            int statusID = 0;
            const CharDataRaw last = Live(habit, 1001, 3, lastDay).Last;
            const CharData c = GameSystem::AssembleCharDataFromSave(last, data->GetCharTemplate(1001), 1, *data, statusID, 1);
            EXPECT_LT(c.AbilityUsageCurrent(), study.HomeItemEffect.Value) << habit << " on day " << lastDay;
        }
}

// Some do nothing below 20 or 30 points, and a story here and there never brings so many.
TEST_F(Figures, EveryAbilityIsLearnedByWhatCanBeDoneAgain) {
    std::set<GameRewardType> learned;
    const auto add = [&](const std::vector<CharReward>& rewards) {
        for (const CharReward& reward : rewards) learned.insert(reward.Type);
    };
    for (const auto& [id, work] : *data->WorkHardActions) add(work->GreatRewards);
    for (const GeneralActionData* action : data->GetGeneralActionFullList()) add(action->GreatReward);
    for (const auto& [id, book] : *data->BookDict)
        if (!book->IsUnique) add(book->Rewards);
    for (int ability = static_cast<int>(GameRewardType::Smartness); ability <= static_cast<int>(GameRewardType::JobHopper); ++ability)
        EXPECT_TRUE(learned.contains(GameRewardType{ability})) << Name(GameRewardType{ability});
}

TEST_F(Figures, NoOptionIsWorseThanAnotherInEveryRespect) {
    for (const auto& [id, event] : *data->EventDict)
        for (const EventOption& worse : event->Options)
            for (const EventOption& better : event->Options) {
                std::map<int, int> less = Gains(worse), more = Gains(better);
                if (less.empty() || more.empty() || less == more) continue;
                for (const auto& [type, value] : more) less[type];
                EXPECT_TRUE(std::ranges::any_of(less, [&](const auto& gain) { return gain.second > more[gain.first]; }))
                    << id << ": " << worse.OptionID << " is worse than " << better.OptionID;
            }
}

}  // namespace sorvane
