/*
 * Loads the game's content once and runs consistency checks over it, mostly by walking the tables
 * with the fixture's Check overloads. Each overload turns one kind of list, such as rewards,
 * requirements or items, into lookups, and notes in the fixture's sets what was referred to. Two
 * tests then read those sets backwards at their end, to find rows that nothing refers to, so their
 * closing loops must stay after all the walks. Other tests call the game's own rules for job
 * offers, event draws and new characters, or work out by repeated passes which events can be
 * reached.
 */
#include <gtest/gtest.h>

#include <array>
#include <map>
#include <set>

#include "Game.h"
#include "foundation/NumberText.h"
#include "model/BattleChatterData.h"
#include "model/BookData.h"
#include "model/CharTemplate.h"
#include "model/CharacterSave.h"
#include "model/CombatCharData.h"
#include "model/CompanyData.h"
#include "model/EndingData.h"
#include "model/FoundationTechData.h"
#include "model/GameDateEvent.h"
#include "model/GameEventData.h"
#include "model/GameValues.h"
#include "model/GeneralActionData.h"
#include "model/HomeItemData.h"
#include "model/InnerStrengthData.h"
#include "model/JobRankData.h"
#include "model/QuestData.h"
#include "model/RegionData.h"
#include "model/RomanceTargetData.h"
#include "model/SpecialStrikeData.h"
#include "model/Talent.h"
#include "model/TournamentData.h"
#include "model/TutorialStepManager.h"
#include "model/WorkHardAction.h"
#include "server/records/CharacterRecords.h"
#include "simulation/Economy.h"
#include "simulation/Events.h"
#include "simulation/NewCharacter.h"
#include "simulation/Selections.h"

// The game's own tables and the server's rows: whatever a row names exists, and whatever is drawn has enough to draw from.

namespace sorvane {

// The content is shared by the whole suite, while the sets below belong to the fixture object,
// which GoogleTest builds anew for each test. What one test collects is therefore not visible to
// another.
class Content : public testing::Test {
protected:
    static void SetUpTestSuite() {
        // The handler drops every message it is given, and the capture lives until this function
        // returns, so it spans the whole load.
        const LogCapture quiet([](LogLevel, std::string_view) {});
        content = new localserver::ServerContent(kContent);
    }
    static void TearDownTestSuite() { delete content; }

    // Bound when a test's fixture is built, which is after SetUpTestSuite has filled the pointer
    // it goes through.
    const GameData& tables = *content->Tables;

    template <class Row>
    void Check(const GameData::Table<Row>& table, const char* kind, int id, const std::string& row) {
        // EXPECT rather than ASSERT, so that one run lists every broken reference instead of
        // stopping at the first.
        EXPECT_TRUE(table->contains(id)) << row << " names " << kind << " " << id;
        // The id is noted even if the lookup failed. The map's keys are views, which is fine for
        // the string literals passed as kind; a temporary string would leave the key dangling.
        named[kind].insert(id);
    }
    // Many rows have 0 or less where they name nothing.
    template <class Row>
    void CheckIfAny(const GameData::Table<Row>& table, const char* kind, int id, const std::string& row) {
        // Use this for optional columns and plain Check for required ones: with an id of 0 Check
        // looks the row up and reports it as absent, while this passes over it.
        if (id > 0) Check(table, kind, id, row);
    }

    // The type of a reward decides which table its Value points into. Types without a case here
    // are passed over, so a new type that names a row needs its own case to be covered.
    void Check(const std::vector<CharReward>& rewards, const std::string& row) {
        for (const CharReward& reward : rewards) switch (reward.Type) {
                case GameRewardType::FoundationTechLevel: Check(tables.FoundationTechDict, "technique", reward.Value, row); break;
                case GameRewardType::InnerStrengthLevel:
                    Check(tables.InnerStrengthDict, "inner strength", reward.Value, row);
                    // Inner strengths and strikes share this one set, so an id used in both tables
                    // would count as taught for both.
                    taught.insert(reward.Value);
                    break;
                case GameRewardType::SpecialStrikeLevel:
                    Check(tables.SpecialStrikeDict, "strike", reward.Value, row);
                    taught.insert(reward.Value);
                    break;
                case GameRewardType::Homeequipiement: Check(tables.HomeItemDict, "home item", reward.Value, row); break;
                case GameRewardType::Expense: Check(tables.ExpenseDatas, "expense", reward.Value, row); break;
                case GameRewardType::StatusEffect: Check(tables.CharStatusList, "status", reward.Value, row); break;
                case GameRewardType::Affection: Check(tables.RomanceTargetDict, "romance target", reward.Value, row); break;
                case GameRewardType::UnlockKey:
                // Keys have no table to look in. They are gathered here and compared with
                // keysAsked once all rows have been read.
                case GameRewardType::UnlockKeySet: keysGiven.insert(reward.Value); break;
                default: break;
            }
    }
    // Works like the overload for rewards, with RequirementType choosing the table. Callers that
    // hold a single requirement wrap it in braces to get here.
    void Check(const std::vector<EventRequirement>& requirements, const std::string& row) {
        for (const EventRequirement& each : requirements) switch (each.RequirementType) {
                case RequirementType::Event: Check(tables.EventDict, "event", each.RequirementValue, row); break;
                case RequirementType::CompletedQuest: Check(tables.QuestDict, "quest", each.RequirementValue, row); break;
                case RequirementType::Talent: Check(tables.TalentDict, "talent", each.RequirementValue, row); break;
                case RequirementType::CompanyID: Check(tables.CompanyDict, "company", each.RequirementValue, row); break;
                case RequirementType::HomeMisc: Check(tables.HomeItemDict, "home item", each.RequirementValue, row); break;
                case RequirementType::Book: Check(tables.BookDict, "book", each.RequirementValue, row); break;
                case RequirementType::RomanceAffection:
                    Check(tables.RomanceTargetDict, "romance target", each.RequirementValue, row);
                    break;
                case RequirementType::MainCharacterID: Check(tables.CharTemplates, "character", each.RequirementValue, row); break;
                case RequirementType::UnlockKey:
                    // Of the operators on a key, ContainKey alone is noted. The map keeps one row
                    // per key, the last that asked, which is enough to name a culprit in the
                    // failure message.
                    if (each.BoolOperator == BoolOperator::ContainKey) keysAsked[each.RequirementValue] = row;
                    break;
                default: break;
            }
    }
    // Stricter than the other two overloads: an empty list is a failure, and so is an amount of 0
    // or less. Callers thus also assert that their row gives something.
    void Check(const std::vector<NetworkItem>& items, const std::string& row) {
        EXPECT_FALSE(items.empty()) << row;
        for (const NetworkItem& item : items) {
            EXPECT_GT(item.Amount, 0) << row;
            switch (item.Type) {
                case NetworkItemEnum::Item: Check(tables.ItemDict, "item", item.ID, row); break;
                case NetworkItemEnum::Talent: Check(tables.TalentDict, "talent", item.ID, row); break;
                case NetworkItemEnum::Gacha_NPC: Check(tables.NPCDict, "opponent", item.ID, row); break;
                case NetworkItemEnum::CharacterUnlock: Check(tables.CharTemplates, "character", item.ID, row); break;
                case NetworkItemEnum::MonthCard:
                    // Month cards are rows of the server's content rather than a game table, so
                    // they are searched by their id instead of going through the table lookup.
                    EXPECT_NE(std::ranges::find(content->MonthCards, item.ID, &dbMonthCard::MHC_ID), content->MonthCards.end()) << row;
                    break;
                // Kinds without a lookup must at least have a type above 0, which catches an entry
                // whose type was left at zero.
                default: EXPECT_GT(static_cast<int>(item.Type), 0) << row; break;
            }
        }
    }
    // A pool has no row of its own; it exists through the events that carry its number. One that
    // yields no events counts as a broken reference.
    void CheckPool(int pool, const std::string& row) {
        EXPECT_FALSE(tables.GetEventsByPoolID(pool).empty()) << row << " names pool " << pool;
    }

    static inline localserver::ServerContent* content = nullptr;
    std::map<std::string_view, std::set<int>> named;  // rows by their kind
    // The strike of a new player starts out as taught, since it would otherwise need some
    // character or reward to name it.
    std::set<int> keysGiven, taught{GameValues::NewPlayerSStrikeID};
    std::map<int, std::string> keysAsked;
};

// Goes through the tables one after another and checks what they refer to. The last loops turn the
// question round and ask whether each strike, inner strength, status and key was reached, so a new
// source of any of these has to be walked before them.
TEST_F(Content, RowsNameRowsThatExist) {
    for (const auto& [id, row] : *tables.CharTemplates) {
        const std::string name = "character " + ToText(id);
        // A playable character must have an inner strength and all three strikes, hence the plain
        // Check; for an opponent's strikes, 0 is allowed.
        Check(tables.InnerStrengthDict, "inner strength", row->InnerStrengthPreset.SubjectID, name);
        taught.insert(row->InnerStrengthPreset.SubjectID);
        for (const ValuePair& preset : {row->UltimatePreset, row->SStrike1Preset, row->SStrike2Preset}) {
            Check(tables.SpecialStrikeDict, "strike", preset.SubjectID, name);
            taught.insert(preset.SubjectID);
        }
        for (const CharTemplate::LevelData& level : row->LevelDatas) CheckIfAny(tables.TalentDict, "talent", level.PropertyID, name);
        EXPECT_NE(std::ranges::find(content->Shop, row->ShopID, &dbShopData::SHP_ID), content->Shop.end()) << name;
    }
    for (const auto& [id, row] : *tables.NPCDict) {
        const std::string name = "opponent " + ToText(id);
        Check(tables.InnerStrengthDict, "inner strength", row->InnerStrengthID, name);
        // What opponents use is not added to taught. A strike known to opponents alone is still
        // reported at the end as taught by nobody.
        for (int strike : {row->UltimateStrikeID, row->SpecialStrike1_ID, row->SpecialStrike2_ID, row->SpecialStrike3_ID})
            CheckIfAny(tables.SpecialStrikeDict, "strike", strike, name);
        for (const auto& [technique, level] : row->FoundationTechs) Check(tables.FoundationTechDict, "technique", technique, name);
        for (int talent : row->Talents) Check(tables.TalentDict, "talent", talent, name);
        CheckIfAny(tables.AIPresetDict, "preset", row->AIPreset, name);
        CheckIfAny(tables.BattleChatterDict, "chatter", row->BattleChatID, name);
    }
    for (const auto& [id, row] : *tables.EventDict) {
        const std::string name = "event " + ToText(id);
        Check(row->Requirements, name);
        EXPECT_FALSE(row->Options.empty()) << name;
        EXPECT_GT(row->EventImage, 0) << name;
        for (const EventOption& option : row->Options) {
            Check(option.OptionRequirements, name);
            Check(option.Rewards, name);
            // The list can be absent, which means that the option has no fight. The battleground
            // is looked at just for options that do have one.
            if (!option.OpponentList) continue;
            for (int opponent : *option.OpponentList) Check(tables.NPCDict, "opponent", opponent, name);
            CheckIfAny(tables.BattlegroundDict, "battleground", option.BattlegroundID, name);
        }
    }
    for (const auto& [id, row] : *tables.TournamentDict) {
        for (int opponent : row->OpponentIDList) Check(tables.NPCDict, "opponent", opponent, "tournament " + ToText(id));
        Check(row->TournamentPrizeItems, "tournament " + ToText(id));
    }
    for (const auto& [id, row] : *tables.QuestDict) {
        Check(row->Requirements, "quest " + ToText(id));
        Check(row->Rewards, "quest " + ToText(id));
        // QuestTargetID changes its meaning with the quest's type: an opponent for one, a region
        // for another. For other types it is not looked up.
        if (row->QuestType == QuestObjectiveType::DefeatOpponentID)
            Check(tables.NPCDict, "opponent", row->QuestTargetID, "quest " + ToText(id));
        if (row->QuestType == QuestObjectiveType::ExploreSpecificRegionCount)
            Check(tables.RegionDataDict, "region", row->QuestTargetID, "quest " + ToText(id));
    }
    for (const auto& [id, row] : *tables.WorkHardActions) {
        // The braces make a list of one, and the type of the element picks the overload for
        // requirements.
        Check({row->Requirement}, "work " + ToText(id));
        Check(row->Rewards, "work " + ToText(id));
        Check(row->GreatRewards, "work " + ToText(id));
    }
    for (const GeneralActionData* row : tables.GetGeneralActionFullList()) {
        Check({row->Requirement}, "action " + ToText(row->ActionID));
        Check(row->Reward, "action " + ToText(row->ActionID));
        Check(row->GreatReward, "action " + ToText(row->ActionID));
    }
    for (const auto& [id, row] : *tables.HomeItemDict)
        for (const HomeItemLevel& level : row->LevelData) {
            CheckIfAny(tables.ExpenseDatas, "expense", level.MonthlyPaymentID, "home item " + ToText(id));
            Check({level.HomeItemEffect}, "home item " + ToText(id));
        }
    for (const auto& [id, row] : *tables.ItemDict) Check(row->CharRewards, "item " + ToText(id));
    for (const auto& [id, row] : *tables.BookDict) Check(row->Rewards, "book " + ToText(id));
    for (const auto& [id, row] : *tables.EndingDict) Check(row->Requirements, "ending " + ToText(id));
    // A company's culture is a status too, so this fills the same set as the status rewards and
    // counts when conditions are checked below.
    for (const auto& [id, row] : *tables.CompanyDict)
        CheckIfAny(tables.CharStatusList, "status", row->CompanyCulture, "company " + ToText(id));
    for (const auto& [id, row] : *tables.GameDateEvents) CheckIfAny(tables.EventDict, "event", row->EventID, "day " + ToText(id));
    for (const auto& [id, row] : *tables.SpecialStrikeDict)
        for (int status : {row->SE1, row->SE2}) CheckIfAny(tables.BattleStatusDict, "battle status", status, "strike " + ToText(id));
    for (const auto& [id, row] : *tables.InnerStrengthDict)
        for (int status : {row->SE1, row->SE2})
            CheckIfAny(tables.BattleStatusDict, "battle status", status, "inner strength " + ToText(id));
    for (const auto& [id, row] : *tables.RegionDataDict) {
        for (int pool : row->ExplorationEventPoolID) CheckPool(pool, "region " + ToText(id));
        CheckPool(row->GuildChallengePoolID, "region " + ToText(id));
    }
    for (const auto& [id, row] : *tables.RomanceTargetDict) {
        Check({row->Requirement}, "romance target " + ToText(id));
        for (int pool : row->EventIDPool) CheckPool(pool, "romance target " + ToText(id));
    }
    // From here on the sets are read, not filled. Opponents, as said, do not count as teachers;
    // characters, rewards and the new player's strike do.
    for (const auto& [id, row] : *tables.SpecialStrikeDict) EXPECT_TRUE(taught.contains(id)) << "nobody teaches strike " << id;
    for (const auto& [id, row] : *tables.InnerStrengthDict) EXPECT_TRUE(taught.contains(id)) << "nobody teaches inner strength " << id;
    for (const auto& [id, row] : *tables.CharStatusList)
        EXPECT_TRUE(named["status"].contains(id)) << "nobody is ever in condition " << id << " " << row->StatusName;
    for (const auto& [key, row] : keysAsked)
        EXPECT_TRUE(keysGiven.contains(key)) << row << " asks for the key " << key << ", which nothing gives";
}

// Asks the game's own job rules for offers instead of reading the table, so a company whose
// conditions can't be met shows up as one that hires nobody.
TEST_F(Content, EveryCompanyHiresAndEveryTitleCanBeHeld) {
    // The starting company counts from the outset, as it need not turn up among the offers.
    std::set<int> hiring{GameValues::StartCompanyID};
    std::array<int, 6> highest{};  // by the column of the title
    for (const auto& [id, company] : *tables.CompanyDict) {
        // StartUp shares column 0, and other industries use their own value as the column. at()
        // throws for a value of 6 or more, so a new industry can't write past the array.
        int& rank = highest.at(company->Industry == IndustryType::StartUp ? 0 : static_cast<int>(company->Industry));
        rank = std::max(rank, company->MaxJobRank);
        CharData employee;
        employee.CompanyID = id;
        // Tries an employee of each company at every rank held there. Ranks 1 to 3, for instance,
        // give 3 times 20 draws. The seeds are fixed numbers, so a failure can be repeated.
        for (employee.JobRank = company->StartJobRank; employee.JobRank <= company->MaxJobRank; ++employee.JobRank)
            for (int seed = 0; seed < 20; ++seed) {
                GameRandom random(seed, 0);
                for (const ValuePair& offer : GameSystem::GetJobChangeOptions(tables.GetCompanyFullList(), employee, random))
                    hiring.insert(offer.SubjectID);
            }
    }
    for (const auto& [id, company] : *tables.CompanyDict) EXPECT_TRUE(hiring.contains(id)) << company->CompanyName << " hires nobody";
    // Each rank needs, in every column, a company that goes at least that high. If a column's
    // highest is 7, the row of rank 8 fails for that column's title. A column without companies
    // stays at 0.
    for (const auto& [rank, row] : *tables.JobRankDict)
        for (size_t i = 0; i < highest.size(); ++i) EXPECT_GE(highest[i], rank) << "nobody becomes " << row->JobTitles[i];
}

TEST_F(Content, EveryTalentHelps) {
    using enum TalentEffectType;
    // No rule asks for these. Reputation, for one, has no weekly loss to be spared.
    constexpr TalentEffectType idle[] = {None,           InnateCharStatus,    HealthCurrent,      WeeklyEvalPenaltyWaiver,
                                         RumorDiscovery, EvaluationRewardMod, EncounterRewardMod, SpiritRewardMod,
                                         MoodOverride};
    // An effect type in the list above fails the test, so a type should leave that list once a
    // rule starts to use it.
    for (const auto& [id, talent] : *tables.TalentDict)
        for (const TalentEffect& effect : talent->Effects)
            EXPECT_EQ(std::ranges::count(idle, effect.Type), 0) << talent->TalentName << ": " << Name(effect.Type);
}

// A second bubble lies over the board, where a tap would end the speech instead of striking.
TEST_F(Content, WhoFightsOnSaysOneLine) {
    using enum BattleChatterData::BattleChatterType;
    // A speaker without a speech for an occasion is fine. One that has the speech needs exactly
    // one line, so an empty list fails as well.
    for (const auto& [id, speaker] : *tables.BattleChatterDict)
        for (const auto occasion : {LowHealth, HighMana, EvadeAttack}) {
            const auto* speech = Find(speaker->BattleChatters, occasion);
            EXPECT_TRUE(!speech || speech->DialogueLines.size() == 1) << id << " " << Name(occasion);
        }
}

// Events ask for other events and for the keys that choices leave behind. No circle of them keeps one from ever being met.
TEST_F(Content, EveryEventCanBeMet) {
    std::set<int> met;
    std::map<int, int> keys;  // the most that somebody can have of each
    // Only some pools are drawn from, and a day's event needs its day.
    std::set<std::pair<GameEventType, int>> pools;
    std::set<int> ofDays;
    // Pools are stored together with the type of event that draws them. The same number under
    // another type is a different entry and doesn't make an event reachable.
    for (const auto& [id, region] : *tables.RegionDataDict) {
        for (int pool : region->ExplorationEventPoolID) pools.emplace(GameEventType::Exploration, pool);
        pools.emplace(GameEventType::GuildChallenge, region->GuildChallengePoolID);
    }
    for (const auto& [id, target] : *tables.RomanceTargetDict)
        for (int pool : target->EventIDPool) pools.emplace(GameEventType::Romance, pool);
    for (const auto& [id, day] : *tables.GameDateEvents) ofDays.insert(day->EventID);
    const auto comesUp = [&](const GameEventData& event) {
        using enum GameEventType;
        // Events of a day are decided by the calendar alone, so this returns before rate and pool
        // are looked at.
        if (event.Type == DayEvent) return ofDays.contains(event.EventID);
        const bool hasPool = event.Type == Exploration || event.Type == GuildChallenge || event.Type == Romance;
        // A negative MaxEncounter passes and just 0 rules an event out. Types without a pool need
        // no more than a rate above 0 and such a limit.
        return event.EncounterRate > 0 && event.MaxEncounter != 0 && (!hasPool || pools.contains({event.Type, event.PoolID}));
    };
    const auto canPass = [&](const EventRequirement& each) {
        if (each.RequirementType == RequirementType::Event) return met.contains(each.RequirementValue);
        const BoolOperator wants = each.BoolOperator;
        // Everything except events and held keys is taken as attainable, and so is lacking a key.
        // The test is about circles among events and keys, not about how hard other conditions
        // are.
        if (each.RequirementType != RequirementType::UnlockKey || wants == BoolOperator::NotHaveKey || wants == BoolOperator::LesserOrNoKey)
            return true;
        const auto key = keys.find(each.RequirementValue);
        // ContainKey is content with the key itself, while the remaining operators compare
        // amounts. If the most anyone gives of a key is 2, a requirement of 3 holds back its event
        // until a choice with 3 or more opens up.
        return key != keys.end() && (wants == BoolOperator::ContainKey || key->second >= each.RequirementValue2);
    };
    // The order of the table doesn't matter thanks to the repetition. If event 1 asks for event 2,
    // the first pass skips 1 and meets 2, the second meets 1, and the third finds nothing new and
    // ends the loop.
    for (bool hasMore = true; hasMore;) {
        hasMore = false;
        for (const auto& [id, event] : *tables.EventDict) {
            if (!comesUp(*event) || !std::ranges::all_of(event->Requirements, canPass)) continue;
            // insert reports true just for a new id. Events already met are still walked again
            // below, because options that were closed in an earlier pass may have opened since.
            hasMore |= met.insert(id).second;
            for (const EventOption& option : event->Options) {
                if (!std::ranges::all_of(option.OptionRequirements, canPass)) continue;
                for (const CharReward& reward : option.Rewards)
                    if (reward.Type == GameRewardType::UnlockKey || reward.Type == GameRewardType::UnlockKeySet) {
                        const auto [key, isNew] = keys.try_emplace(reward.Value, reward.Value2);
                        // The comparison has to come before the update in the next line, or a
                        // raised amount would go unnoticed and the loop could stop too early.
                        hasMore |= isNew || key->second < reward.Value2;
                        key->second = std::max(key->second, reward.Value2);
                    }
            }
        }
    }
    for (const auto& [id, event] : *tables.EventDict) EXPECT_TRUE(met.contains(id)) << "nobody can meet event " << id;
    // Endings use the same test as events, against the finished sets, so this must follow the
    // loop.
    for (const auto& [id, ending] : *tables.EndingDict)
        EXPECT_TRUE(std::ranges::all_of(ending->Requirements, canPass)) << "no life leads to ending " << id;
}

// The field guide tells when an event can be met.
TEST_F(Content, EventsAskForWhatTheySay) {
    constexpr std::string_view years[] = {"第一年", "第二年", "第三年", "第四年", "第五年"};
    for (const auto& [id, event] : *tables.EventDict)
        for (const EventRequirement& each : event->Requirements) {
            if (each.BoolOperator != BoolOperator::GreaterThanOrEqual) continue;
            const std::string& info = event->RequirementInfo;
            const auto says = [&](std::string_view text) { return info.find(text) != std::string::npos; };
            const std::string wanted = ToText(each.RequirementValue);
            bool isTrue = true;
            // The text may name no year at all. If it names one, it must include the year the
            // required day falls in. The list starts at the first year, so year 3 is found at
            // index 2.
            if (each.RequirementType == RequirementType::DayElapsed)
                isTrue = std::ranges::none_of(years, says) || says(years[GameSystem::FindElapsedYear(each.RequirementValue) - 1]);
            if (each.RequirementType == RequirementType::JobRank) isTrue = !says("職級達") || says("職級達" + wanted);
            if (each.RequirementType == RequirementType::Veterancy) isTrue = !says("歷練達") || says("歷練達" + wanted);
            EXPECT_TRUE(isTrue) << id << " " << info << ": " << Name(each.RequirementType) << " " << wanted;
        }
}

// Under "The third year" stands what comes in the third year first.
TEST_F(Content, TheFieldGuideTellsEventsUnderTheirYears) {
    constexpr std::string_view years[] = {"", "第二年", "第三年", "第四年", "第五年"};
    std::map<int, int> firstDays;  // of the events that the calendar brings
    // try_emplace keeps what is already there. Calendar days go in first and so take precedence
    // over the day in an event's requirements, which the next loop adds for the others.
    for (const auto& [day, row] : *tables.GameDateEvents) firstDays.try_emplace(row->EventID, day);
    for (const auto& [id, event] : *tables.EventDict)
        for (const EventRequirement& each : event->Requirements)
            if (each.RequirementType == RequirementType::DayElapsed) firstDays.try_emplace(id, each.RequirementValue - 1);
    int told = 0;
    for (const dbFieldGuideReward& row : content->FieldGuide) {
        const auto year = std::ranges::find(years, row.FGR_Title.GetString(LanguageE::ZH));
        if (row.FGR_Type != GuideTypeEnum::Events || year == std::end(years)) continue;
        // The place in the list plus one is the year: 第三年 stands at index 2 and expects events of
        // year 3. An id without a known day is read as day 0.
        for (int id : row.IDList) EXPECT_EQ(GameSystem::FindElapsedYear(firstDays[id]), year - years + 1) << id;
        ++told;
    }
    // Rows that don't match are skipped silently, so without this count a renamed title would make
    // the test pass with nothing compared.
    EXPECT_EQ(told, 4);
}

// Creates each character in each grade through the same calls that make a new one, then looks at
// the choices of its first turn.
TEST_F(Content, EveryDrawHasEnoughFromTheFirstDayOn) {
    for (const auto& [id, charTemplate] : *tables.CharTemplates)
        for (int grade = 1; grade <= std::ssize(charTemplate->LevelDatas); ++grade) {
            SCOPED_TRACE("character " + ToText(id) + " of grade " + ToText(grade));
            std::vector<int> fieldGuide;
            const auto texts = GameSystem::GetNewCharacterJson(tables, id, grade, "[]", {1, 2, 3, 4}, fieldGuide, false);
            // ASSERT here, because the next line reads through texts; going on without a result
            // would be undefined behaviour.
            ASSERT_TRUE(texts);
            CharData c = *GameSystem::AssembleCharDataFromRecord(texts->SavedCharacter, grade, 1, "Tom", {}, tables);
            const auto options = GameSystem::GetNewTurnActionOptions(c, tables);
            // One more than is offered, so that a refresh can bring something else.
            for (const auto& [type, ids] : options) EXPECT_GT(std::ssize(ids), GameSystem::GetSelectableActionCount(type, c)) << Name(type);
            EXPECT_EQ(options.size(), 6u);
            EXPECT_EQ(c.BookSelections.size(), 4u);
            EXPECT_EQ(c.QuestSelection.size(), 3u);
            // The stories of the office go round in hands.
            constexpr int nextHand = 100'000, hands = 7;
            // hand is a reference into the character's own keys, so counting it up changes what
            // the next GetEventID sees. No copy may be used here.
            for (int& hand = c.UnlockKeys[nextHand]; hand < hands; ++hand) {
                // Made anew with the same seed for each hand, so differing results come from the
                // hand and not from the draws before it.
                GameRandom random(1, 0);
                int choices = 0;
                EXPECT_GT(GameSystem::GetEventID(c, tables.GetOfficeEvents(), tables, random, choices), 0) << hand;
                EXPECT_GT(choices, 1) << hand;
            }
        }
}

// Builds each letter as a player would get it, in three languages, and looks for places that would
// be filled with nothing.
TEST_F(Content, LettersFillEveryPlaceOfTheirTexts) {
    std::map<int, dbmailtext> texts;
    for (const dbmailtext& text : content->MailTexts) texts[text.MT_ID] = text;
    for (const dbMasterMail& letter : content->Mails)
        for (const LanguageE language : {LanguageE::ZH, LanguageE::CN, LanguageE::EN}) {
            const auto [text, parameters] = dbplayermail::FromMasterMail(0, letter, {}).GetBody(language, texts);
            // An empty parameter is a failure just where the text has its place. With an empty
            // second parameter, a text holding {0} alone passes, and one that also holds {1}
            // fails.
            for (int i = 0; i < std::ssize(parameters); ++i)
                EXPECT_TRUE(!parameters[i].empty() || text.find("{" + ToText(i) + "}") == std::string::npos) << text;
        }
}

// Walks everything the server hands out or sells and fills named on the way. The two loops at the
// end depend on that, so a new source of items or talents belongs before them.
TEST_F(Content, TheServerSellsAndGivesWhatExists) {
    named["item"].insert(TutorialStepManager::TutorialGachaItemID);  // the guide's present
    Check(content->Rules.NewPlayerItems, "a new player");
    Check(content->Rules.EndingReward, "an ending");
    Check(content->Rules.RandomAdvertReward, "an advert");
    for (const dbShopData& row : content->Shop) Check(row.ATTACHMENT, "store entry " + ToText(row.SHP_ID));
    for (const dbShopEvent& row : content->ShopEvents) Check(row.ATTACHMENT, "step " + ToText(row.SPE_SubIndex));
    for (const dbShopRandomItemProportion& row : content->RandomShop) {
        Check({row.Item}, "offer " + ToText(row.SRP_ID));
        // A tag is allowed on offers of plain items and on no other type.
        EXPECT_TRUE(!row.Tag || row.Item.Type == NetworkItemEnum::Item) << "nobody sees the praise of offer " << row.SRP_ID;
    }
    for (const dbLoginGift& row : content->LoginGifts) Check(row.LGF_Attactment, "log-in gift " + ToText(row.LGF_Day));
    for (const localserver::DrawLot& row : content->DrawLots) Check(row.Items, "draw " + ToText(row.DDS_ID));
    // A scheduled draw and its contents are separate rows joined by DDS_ID; a schedule without
    // such a lot would have nothing to draw from.
    for (const dbDrawSchedule& row : content->Draws)
        EXPECT_NE(std::ranges::find(content->DrawLots, row.DDS_ID, &localserver::DrawLot::DDS_ID), content->DrawLots.end()) << row.DDS_ID;
    for (const localserver::PromoCode& row : content->PromoCodes) Check(row.Items, "code " + row.Code);
    for (const dbSectExchangeData& row : content->SectExchange) Check(row.SED_Attachment, "exchange " + ToText(row.SED_ID));
    for (const dbSectEvent& row : content->SectEvents)
        for (const StageDetail& stage : row.STE_StageDetailObj) {
            Check(stage.rewards, "guild event " + ToText(row.STE_ID));
            for (int opponent : stage.EnemyID) Check(tables.NPCDict, "opponent", opponent, "guild event " + ToText(row.STE_ID));
        }
    std::set<int> guideEntries;
    for (const dbFieldGuideReward& row : content->FieldGuide) {
        const std::string name = "field-guide entry " + ToText(row.FGR_ID);
        // insert returns false in second if the id was there before, so the later of two equal
        // entries is the one reported.
        EXPECT_TRUE(guideEntries.insert(row.FGR_ID).second) << name << " stands there twice";
        Check(row.FGR_Reward.networkItems, name);
        for (int id : row.IDList) {
            // The entry's type says which table its ids belong to, so the same number can mean an
            // opponent in one entry and a region in another.
            if (row.FGR_Type == GuideTypeEnum::NPC) Check(tables.NPCDict, "opponent", id, name);
            if (row.FGR_Type == GuideTypeEnum::Events) Check(tables.EventDict, "event", id, name);
            if (row.FGR_Type == GuideTypeEnum::Endings) Check(tables.EndingDict, "ending", id, name);
            // Martial arts mix two tables in one list and are told apart by number: 19999 is
            // looked up as an inner strength, 20000 as a strike.
            if (row.FGR_Type == GuideTypeEnum::MartialArts && id < 20000) Check(tables.InnerStrengthDict, "inner strength", id, name);
            if (row.FGR_Type == GuideTypeEnum::MartialArts && id >= 20000) Check(tables.SpecialStrikeDict, "strike", id, name);
            if (row.FGR_Type == GuideTypeEnum::Region) Check(tables.RegionDataDict, "region", id, name);
        }
    }
    // An item needs a price in diamonds or a mention in one of the lists walked above. Prizes
    // checked in another test don't count, as named starts empty here.
    for (const auto& [id, row] : *tables.ItemDict)
        EXPECT_TRUE(row->DiamondPrice > 0 || named["item"].contains(id)) << "nobody gives or sells " << row->ItemName;
    // Talents that cost 0 are exempt; the others must be handed out or sold by one of the server's
    // lists.
    for (const auto& [id, row] : *tables.TalentDict)
        EXPECT_TRUE(row->TalentCost == 0 || named["talent"].contains(id)) << "nobody gives or sells " << row->TalentName;
}

}  // namespace sorvane
