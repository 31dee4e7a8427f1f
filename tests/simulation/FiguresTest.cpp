// Whether the figures of the game's own tables make sense to those who live by them.

#include <gtest/gtest.h>

#include <algorithm>
#include <map>
#include <set>

#include "../Project.h"
#include "battle/BattleModule.h"
#include "battle/effects/StatusEffectHub.h"
#include "battle/strikes/SpecialStrikeRuntime.h"
#include "foundation/Log.h"
#include "foundation/UnseededRandom.h"
#include "localserver/month/Study.h"
#include "model/BookData.h"
#include "model/CharStatus.h"
#include "model/CharTemplate.h"
#include "model/CharacterSave.h"
#include "model/CharacterStatus.h"
#include "model/CombatCharData.h"
#include "model/CombatStats.h"
#include "model/ExpenseData.h"
#include "model/GameData.h"
#include "model/GameEventData.h"
#include "model/GameValues.h"
#include "model/GeneralActionData.h"
#include "model/HomeItemData.h"
#include "model/InnerStrengthData.h"
#include "model/SpecialStrikeData.h"
#include "model/Talent.h"
#include "model/WorkHardAction.h"
#include "tables/TableFolder.h"

namespace sorvane {

// Most tests take the same path: Live plays a character's days by a habit, Fighter turns the last
// save into a combatant, and Takes or HealthLeft measures him in many battles. Seeds are fixed
// numbers throughout, so the two sides of a comparison meet the same series of seeds.
class Figures : public testing::Test {
protected:
    // The habit must be one of Habit::All(), as the search result is dereferenced unchecked.
    LifeStory Live(std::string_view habit, int templateID, int seed, int lastDay = 1826) {
        return LiveLife(data, *std::ranges::find(Habit::All(), habit, &Habit::Name), templateID, 1, seed, lastDay);
    }

    // Without a template of its own the save's is looked up; a test passes another one to change
    // what the character was born with while the save stays the same.
    CombatCharData Fighter(const CharDataRaw& saved, const CharTemplate* born = nullptr) {
        if (!born) born = data->GetCharTemplate(saved.CharTemplateID);
        int statusID = 0;
        return GameSystem::GenerateCombatCharData(GameSystem::AssembleCharDataFromSave(saved, born, 1, *data, statusID, 1), *data, false);
    }

    // The seed goes into the battle's GameRandom. A failed setup is recorded as a test failure but
    // doesn't stop the call, so the battle is started either way.
    void Challenge(BattleModule& battle, const CombatCharData& fighter, int master, int seed) {
        const BattleRequest request{.Type = BattleType::GuildChallenge, .BattleID = master, .EventSelection = 1};
        EXPECT_TRUE(battle.SinglePlayBattleSetup(GameRandom(seed, 0), {fighter}, request));
        battle.StartBattle();
    }

    enum class Blow { Plain, Strike, Wound };

    // The share of health that the player or a guild's fighter takes from the other: by a plain hit, by the first strike, or by
    // a round with a status.
    float Takes(const CombatCharData& fighter, int master, Blow blow, bool isByPlayer = true, int status = 0) {
        // The seeds run from 0 to 49, and the average evens out single lucky hits.
        constexpr int battles = 50;
        float taken = 0;
        for (int i = 0; i < battles; ++i) {
            UnseededRandom unseeded;
            BattleModule battle(data, unseeded);
            Challenge(battle, fighter, master, i);
            // Taken after the battle has started, as they refer to this battle's combatants. Self
            // deals the blow; isByPlayer decides which side that is.
            CombatantRuntime &self = battle.CurrentCombatant(isByPlayer), &other = battle.CurrentCombatant(!isByPlayer);
            // Full mana lets the strike be paid for whatever the start gave, and full health makes
            // the share below count this one blow alone.
            self.ManaCurrent = self.ManaMax;
            other.HealthCurrent = other.HealthMax;
            BattleFxEntries fx(false);
            switch (blow) {
                case Blow::Plain: battle.PerformMatrixAttack(self, fx, false); break;
                case Blow::Strike: self.SpecialStrikes.front()->PerformSStrike(other, fx, false); break;
                // Putting the status on does not yet show its harm; the round that follows is what
                // is measured.
                case Blow::Wound: {
                    StatusEffectHub::AddBattleStatus(self, other, status, nullptr, fx);
                    battle.NextRoundEvents();
                }
            }
            // A share and not a percentage: an opponent left with 90 of 120 adds 0.25.
            taken += 1 - other.HealthCurrent / other.HealthMax;
        }
        return taken / battles;
    }

    // The health that a fighter has left after challenging the first masters, less that of theirs, in percent. Somebody may
    // lend him a strike now and then.
    float HealthLeft(const CombatCharData& fighter, int lentStrike = 0, int level = 1) {
        // Each of the four masters is fought 40 times, each time with another seed.
        constexpr int masters[] = {300013, 300023, 300033, 300043}, often = 4, fights = 160;
        float sum = 0;
        for (int i = 0; i < fights; ++i) {
            UnseededRandom unseeded;
            BattleModule battle(data, unseeded);
            Challenge(battle, fighter, masters[i % 4], i);
            for (int move = 1; battle.CurrentGameState == BattleModule::GameState::Ongoing; ++move) {
                // Moves count from 1, so the first loan comes on the fourth move, and the slot is
                // still hit afterwards. A lentStrike of 0 means that nobody helps.
                if (lentStrike > 0 && move % often == 0) battle.CommenceReinforcementStrike(lentStrike, level, 0, 0);
                // The first neutral slot is hit on every move, so skill at choosing plays no part
                // in the result. One must be free while the battle goes on, or the index would lie
                // past the last slot.
                const auto free = std::ranges::find(battle.MatrixStateDict, MatrixState::Neutral);
                battle.MatrixSlotHit(static_cast<int>(free - battle.MatrixStateDict.begin()));
            }
            // Winning with 40 percent left adds 40, losing to a master who has 30 left takes 30
            // away, so close defeats count for more than clear ones.
            sum += battle.CurrentCombatant(true).GetHealthPercentage() - battle.CurrentCombatant(false).GetHealthPercentage();
        }
        return sum / fights;
    }

    // What an option gives, by what it is; nothing when it leads on to something that can't be compared.
    std::map<int, int> Gains(const EventOption& option) {
        // The offsets keep IDs apart from the numbers of reward types in one map: skill 15001 is
        // counted under 115001 and status 101 under 200101. The key nextHand has the same number
        // as skills but isn't used as an offset.
        constexpr int skills = 100'000, statuses = 200'000, nextHand = 100'000;
        std::map<int, int> gains;
        // Here an empty map means that the option can't be compared, as its worth also hangs on a
        // fight or on who may choose it.
        if (option.OpponentList || !option.OptionRequirements.empty()) return gains;
        for (const CharReward& reward : option.Rewards) switch (reward.Type) {
                // Returning an empty map also drops what earlier rewards have added, so one such
                // key makes the whole option incomparable.
                case GameRewardType::UnlockKey: return {};
                case GameRewardType::UnlockKeySet:
                    // Setting this one key is passed over without counting as a gain; setting
                    // another one rules the option out.
                    if (reward.Value != nextHand) return {};
                    break;
                case GameRewardType::FoundationTechLevel:
                case GameRewardType::InnerStrengthLevel:
                case GameRewardType::SpecialStrikeLevel: gains[skills + reward.Value] += reward.Value2; break;
                case GameRewardType::StatusEffect: {
                    // A harmful condition counts as minus one, so that being spared it is an
                    // advantage. Only the kind of status matters, not the reward's second value.
                    const StatusEffectNature nature = data->GetCharStatus(reward.Value)->Nature;
                    gains[statuses + reward.Value] += nature == StatusEffectNature::Detrimental ? -1 : 1;
                    break;
                }
                case GameRewardType::Expense: {
                    const ExpenseData& expense = *data->GetExpenseData(reward.Value);
                    // An expense is booked as lost cash over all its payments: 200 paid three
                    // times is 600 less. A PayCount of 0 still counts as one payment.
                    gains[static_cast<int>(GameRewardType::Cash)] -= expense.PaymentAmount * std::max(1, expense.PayCount);
                    break;
                }
                // The amount is in Value2 here, while the types handled by default have it in
                // Value.
                case GameRewardType::Affection: gains[static_cast<int>(reward.Type)] += reward.Value2; break;
                default: gains[static_cast<int>(reward.Type)] += reward.Value;
            }
        return gains;
    }

    // Held by a shared pointer because that is what each BattleModule is given.
    const std::shared_ptr<const GameData> data = std::make_shared<const GameData>(LoadGameData(InProject("content/tables")));
    LogCapture quiet{[](LogLevel, std::string_view) {}};
};

// Each habit is lived ten times, by two characters with five seeds each, and not one of these
// lives may have a crisis.
TEST_F(Figures, BadLuckAloneBringsNobodyIntoDebtInTheFirstMonths) {
    constexpr int twoMonths = 63;
    for (const Habit& habit : Habit::All())
        for (int templateID : {1001, 1005})
            for (int seed = 1; seed <= 5; ++seed)
                EXPECT_TRUE(Live(habit.Name, templateID, seed, twoMonths).Crises.empty()) << habit.Name << " " << templateID << " " << seed;
}

// The three lives share character and seed, so the habit alone sets them apart.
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
    // A set keeps equal lists once, so three entries mean that no two habits came to the same
    // endings.
    EXPECT_EQ(endings.size(), 3u);
    EXPECT_GT(rank["careful"], rank["greedy"]) << "who never rests gets less done";
}

// The first level of the study is held against what was learned in 95 days, the last level against
// a whole life. Usage must stay strictly below the room, so that something is left for lessons of
// choice.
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
    // Gathers the reward types of great results at work and in general actions, and those of
    // books.
    std::set<GameRewardType> learned;
    const auto add = [&](const std::vector<CharReward>& rewards) {
        for (const CharReward& reward : rewards) learned.insert(reward.Type);
    };
    for (const auto& [id, work] : *data->WorkHardActions) add(work->GreatRewards);
    for (const GeneralActionData* action : data->GetGeneralActionFullList()) add(action->GreatReward);
    // A unique book is no way to learn something again, so what it teaches doesn't count.
    for (const auto& [id, book] : *data->BookDict)
        if (!book->IsUnique) add(book->Rewards);
    // Goes through the enumerators by number, so a type put between Smartness and JobHopper is
    // tested too and needs a source among the above.
    for (int ability = static_cast<int>(GameRewardType::Smartness); ability <= static_cast<int>(GameRewardType::JobHopper); ++ability)
        EXPECT_TRUE(learned.contains(GameRewardType{ability})) << Name(GameRewardType{ability});
}

// It takes the place of the slot's own hit, and costs mana.
TEST_F(Figures, AStrikeDoesMoreThanAPlainHitAtAnyAge) {
    constexpr int firstMaster = 300013, hardOne = 300063, lastMaster = 300163;
    // An early fighter meets an easy and a hard master, and one at the end of his life the last.
    // Each strike must win in all three cases, not just on average.
    for (const auto& [lastDay, master] : {std::pair(95, firstMaster), std::pair(95, hardOne), std::pair(1826, lastMaster)}) {
        CharDataRaw c = Live("careful", 1001, 3, lastDay).Last;
        for (const auto& [id, strike] : *data->SpecialStrikeDict) {
            // Strikes without damage are measured in a test of their own, by whole fights.
            if (strike->SpecialStrikeType != SpecialStrikeType::Damage) continue;
            // The strike under test is put into the first slot, as Takes performs the front one.
            // Both measurements use the same save and seeds, and differ only in the blow.
            c.SpecialStrike1_ID = id;
            c.SpecialStrikes[id] = 2;
            EXPECT_GT(Takes(Fighter(c), master, Blow::Strike), Takes(Fighter(c), master, Blow::Plain))
                << strike->SpecialStrikeName << " on day " << lastDay << " against " << master;
        }
    }
}

TEST_F(Figures, StrikesOfTheFirstOpponentsHurt) {
    // Five challenges, from 300011 to 300051 in steps of 10, are each met by two characters who
    // have lived to day 2.
    constexpr int first = 300011, last = 300051, nextGuild = 10;
    float strikes = 0, plain = 0;
    for (int challenge = first; challenge <= last; challenge += nextGuild)
        for (int character : {1001, 1005}) {
            const CombatCharData newcomer = Fighter(Live("careful", character, 3, 2).Last);
            // The false turns the sides around: here the guild's fighter hits the newcomer. The
            // shares are summed over all ten pairings, so a single weak strike may be made up for
            // by others.
            strikes += Takes(newcomer, challenge, Blow::Strike, false);
            plain += Takes(newcomer, challenge, Blow::Plain, false);
        }
    EXPECT_GT(strikes, plain);
}

// Lent a few times in a fight, and so without its cost, each turns it for the better, and more so after its lessons.
TEST_F(Figures, AStrikeWithoutDamageIsWorthSomethingToo) {
    constexpr int height = 10;
    const CharDataRaw last = Live("careful", 1001, 3, 95).Last;
    // The same fighter without any help is the measure for every strike below.
    const float alone = HealthLeft(Fighter(last));
    for (const auto& [id, strike] : *data->SpecialStrikeDict) {
        if (strike->SpecialStrikeType == SpecialStrikeType::Damage) continue;
        // A fresh copy for each strike, so that one learned earlier doesn't help the next.
        CharDataRaw c = last;
        const auto with = [&](int level) {
            // The level is set in the save and given to the loan as well, so both agree.
            c.SpecialStrikes[id] = level;
            return HealthLeft(Fighter(c), id, level);
        };
        EXPECT_GT(with(1), alone + 3) << strike->SpecialStrikeName;
        // The margins are in percentage points and build on each other: if alone is 10, the first
        // level must come out above 13, and if it reaches 15, the tenth must pass 19.
        EXPECT_GT(with(height), with(1) + 4) << strike->SpecialStrikeName << " at its height";
    }
}

// Opponents grow as everybody does.
TEST_F(Figures, AWoundHurtsTheLastMasterLikeTheFirst) {
    constexpr int firstMaster = 300013, lastMaster = 300163, poison = 101, bleeding = 102;
    const CombatCharData fighter = Fighter(Live("careful", 1001, 3, 95).Last);
    for (int status : {poison, bleeding}) {
        // Has to be above zero, or half of it would ask almost nothing of the last master's wound.
        // If the first loses 10 percent in a round, the last must lose more than 5.
        const float first = Takes(fighter, firstMaster, Blow::Wound, true, status);
        EXPECT_GT(first, 0);
        EXPECT_GT(Takes(fighter, lastMaster, Blow::Wound, true, status), first / 2);
    }
}

TEST_F(Figures, EveryInnerStrengthIsWorthItsLessons) {
    constexpr int ordinaryBreathing = 15001, height = 10;
    CombatCharData fighter = Fighter(Live("careful", 1005, 3, 95).Last);
    // Changes the one fighter in place, but sets both fields on every call, so no measurement
    // depends on the one before.
    const auto with = [&](int id, int level) {
        fighter.InnerStrengthID = id;
        fighter.InnerStrengthLevel = level;
        return HealthLeft(fighter);
    };
    const float usual = with(ordinaryBreathing, 1);  // everybody begins with it
    for (const auto& [id, strength] : *data->InnerStrengthDict) {
        // The ordinary one at level 1 is itself the measure and can't surpass it; at its height it
        // has to, like the others.
        if (id != ordinaryBreathing) {
            EXPECT_GT(with(id, 1), usual + 0.5f) << strength->InnerStrengthName;
        }
        EXPECT_GT(with(id, height), usual + 7) << strength->InnerStrengthName << " at its height";
    }
}

// Those that a character is born with, but for the one that saves money, and the one for a style, also for those who are born
// to it and know its specialities anyway. Measured with a newcomer's attributes, for whom these fights are hard.
TEST_F(Figures, TalentsForFightsHelpInThem) {
    for (const auto& [templateID, born] : *data->CharTemplates) {
        CharDataRaw c = Live("careful", templateID, 3, 95).Last;
        CharTemplate gifted = *born, plain = *born;
        // A talent hangs on a level of the template. Moving that of the last level to the first
        // lets a character of 95 days have it already, while a property of 0 in the other copy
        // leaves him without.
        gifted.LevelDatas.front().PropertyID = born->LevelDatas.back().PropertyID;
        plain.LevelDatas.front().PropertyID = 0;
        const float without = HealthLeft(Fighter(c, &plain));
        const Talent& own = *data->GetTalent(born->LevelDatas.back().PropertyID);
        // Saving money doesn't show in a fight, so this one talent isn't measured.
        if (own.Operation != TalentOperation::ExpenseMod) {
            EXPECT_GT(HealthLeft(Fighter(c, &gifted)), without + 0.5f) << own.TalentName;
        }

        constexpr int noStyle = static_cast<int>(TalentEffectType::UnlockSpecialtyFist) - 1;
        // Styles count from 1 and their unlocking effects must follow in the same order: noStyle
        // lies one before the first, so style 1 gives UnlockSpecialtyFist.
        const TalentEffectType unlocks{noStyle + static_cast<int>(born->CombatProficency1)};
        for (const auto& [id, talent] : *data->TalentDict) {
            if (talent->Effects.front().Type != unlocks) continue;
            // The plain template is used here, so that the gain comes from the added talents and
            // not from one he was born with.
            c.Talents.push_back(id);
            EXPECT_GT(HealthLeft(Fighter(c, &plain)), without + 0.5f) << talent->TalentName;
        }
    }
}

TEST_F(Figures, NoGoodConditionTakesAnythingFromTheContented) {
    // Pointers to the getters let one loop compare every value before and after; a new value needs
    // only an entry here.
    constexpr int (CharData::*values[])() const = {&CharData::CurrentMood,         &CharData::CurrentSpirit,   &CharData::CurrentEncounter,
                                                   &CharData::CurrentEvaluation,   &CharData::CurrentHealth,   &CharData::StrengthCurrent,
                                                   &CharData::ConstitutionCurrent, &CharData::DexerityCurrent, &CharData::InsightCurrent};
    int statusID = 0;
    GameRandom random(1, 0);
    const CharData before =
        GameSystem::AssembleCharDataFromSave(Live("home lover", 1001, 3, 60).Last, data->GetCharTemplate(1001), 1, *data, statusID, 1);
    for (const auto& [id, status] : *data->CharStatusList) {
        if (status->Nature != StatusEffectNature::Benefitial) continue;
        // Each condition starts from the same state, so that one can't hide what another takes
        // away.
        CharData after = before;
        GameSystem::AddStatusEntry(after, *status, statusID, random);
        // Checked value by value, so a good condition may not pay for one gain with a loss
        // elsewhere.
        for (const auto value : values) EXPECT_GE((after.*value)(), (before.*value)()) << status->StatusName;
    }
}

TEST_F(Figures, NoOptionIsWorseThanAnotherInEveryRespect) {
    for (const auto& [id, event] : *data->EventDict)
        for (const EventOption& worse : event->Options)
            for (const EventOption& better : event->Options) {
                std::map<int, int> less = Gains(worse), more = Gains(better);
                // Options that can't be compared or give the same are passed over, and so is an
                // option paired with itself. Each pair comes up both ways round, so it's enough to
                // test one direction.
                if (less.empty() || more.empty() || less == more) continue;
                // Adds a zero for each gain that only the other option has. Without it, an option
                // that costs nothing would get no credit against one that costs 100: its 0 has to
                // be there to be more than -100.
                for (const auto& [type, value] : more) less[type];
                EXPECT_TRUE(std::ranges::any_of(less, [&](const auto& gain) { return gain.second > more[gain.first]; }))
                    << id << ": " << worse.OptionID << " is worse than " << better.OptionID;
            }
}

}  // namespace sorvane
