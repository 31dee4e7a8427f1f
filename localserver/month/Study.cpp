/*
 * Simulates whole lives without a server and prints tables about them. LiveLife is the one game
 * loop: it lets a HabitualLife choose, sends the choice to a ServerCharacter and notes what
 * happens in a LifeStory. The constructor of Study plays its lives on three threads and waits for
 * them; after that the Tell methods read lives_ and pass lines to the caller's function.
 * TellFirstMonths and TellCareers also play further lives of their own. StudyLives builds the
 * Study and calls the tables in the order in which they are printed.
 */
#include "localserver/month/Study.h"

#include <algorithm>
#include <cstdio>
#include <future>
#include <map>
#include <set>
#include <stdexcept>

#include "foundation/NumberText.h"
#include "foundation/UnseededRandom.h"
#include "localserver/month/Fight.h"
#include "localserver/month/ServerCharacter.h"
#include "model/CharTemplate.h"
#include "model/CharacterSave.h"
#include "model/CombatCharData.h"
#include "model/GameData.h"
#include "model/GameDays.h"
#include "model/GameEventData.h"
#include "model/GameValues.h"
#include "model/TournamentData.h"

namespace sorvane {

namespace {

// In days, with the last one included: a story told on day 10 counts as told again on day 24, but
// not on day 25.
constexpr int kSoon = 14;

// Grows with everything that a player would tell a friend of.
int Achieved(const CharDataRaw& c) {
    // Levels are summed, not just counted, so raising a technique from 2 to 3 adds 1 just as a new
    // book does.
    int sum = c.JobRank + c.Veterancy + static_cast<int>(c.CompletedQuests.size() + c.TournamentData.size() + c.Books.size());
    for (const auto* levels : {&c.FoundationTechs, &c.SpecialStrikes, &c.InnerStrengths, &c.HomeItems})
        for (const auto& [id, level] : *levels) sum += level;
    return sum;
}

}  // namespace

// Plays until the game's end or until DayElapsed reaches lastDay, whichever comes first, so
// lastDay itself is not played. Each round makes one choice, and the notes on a day are taken when
// the day changes.
LifeStory LiveLife(const std::shared_ptr<const GameData>& data, const Habit& habit, int templateID, int starGrade, int seed, int lastDay,
                   const std::string& talents) {
    // Each life has a generator of its own, so lives on different threads do not share one. The
    // rules get its address, so it is declared before them.
    UnseededRandom shuffler(static_cast<unsigned>(seed));
    const GameSessionSimulation rules(*data, &shuffler);
    // Four neighbouring seeds go to the character: 1007 gives 1007, 1008, 1009 and 1010.
    ServerCharacter character = ServerCharacter::Create(*data, templateID, starGrade, {seed, seed + 1, seed + 2, seed + 3}, talents);
    HabitualLife life(*data, habit, seed);
    LifeStory story;
    // A reference into the character, so it shows the new state after each send. Whatever has to
    // be noted from before a choice must be read before sending.
    const CharDataRaw& c = character.Saved;
    auto send = [&](const Choice& choice) {
        const SimulateSession session = character.Send(rules, choice);
        // Without this check a refused choice would leave the state as it was, and the loop could
        // make the same choice for ever.
        if (session.ActionProcessed == 0) throw std::runtime_error(session.ErrorLog.value_or("a choice was not taken"));
        if (session.GameEndString)
            for (std::string_view rest = *session.GameEndString; !rest.empty();) {
                // Takes one ending after the other. With the endings 12 and 7, end is 2 at first
                // and three characters go; then no delimiter is found, end becomes the length 1,
                // and the second min keeps the removal within the text.
                const size_t end = std::min(rest.find(GameSessionSimulation::EndingDelimiter), rest.size());
                story.Endings.push_back(std::stoi(std::string(rest.substr(0, end))));
                rest.remove_prefix(std::min(end + 1, rest.size()));
            }
    };
    // An evening of -1 matches no day, so the first evening is noted too. The first sum of
    // achievements is the starting mark and counts as no achievement.
    int day = c.DayElapsed, evening = -1, salary = 0, achieved = Achieved(c);
    while (c.CurrentGameDayPhase != GameDayPhase::GameEndReached && c.DayElapsed < lastDay) {
        if (c.CurrentGameDayPhase == GameDayPhase::DebtCrisis) {
            // Noted before the plea is sent, because the answer changes the cash and the bill that
            // c shows.
            story.Crises.push_back({c.DayElapsed, DailyLife::BillOf(c), c.Cash});
            send(BailOut{});
        } else {
            int statusID = 0;
            const CharData now = GameSystem::AssembleCharDataFromSave(c, data->GetCharTemplate(templateID), starGrade, *data, statusID, 1);
            // HomeStart can come up in several rounds of one day, and evening lets the notes be
            // taken in the first of them only.
            if (c.CurrentGameDayPhase == GameDayPhase::HomeStart && evening != day) {
                evening = day;
                const auto lessons = HabitualLife::Lessons(*data, c, now);
                const auto isTooDear = [&](const HabitualLife::Lesson& lesson) { return lesson.Cost > c.Exp; };
                // A lean day needs lessons on offer that all cost too much. With 250 experience,
                // prices of 300 and 500 make one; with 300 they do not, and neither does an empty
                // list.
                if (!lessons.empty() && std::ranges::all_of(lessons, isTooDear)) story.LeanDays.push_back(day);
                // Conditions are looked at in the evening only, so one that comes and goes between
                // two evenings stays unseen.
                for (const CharStatusEntry& status : now.CharStatus) story.Conditions.insert(status.StatusID);
                story.Jobs.emplace(c.CompanyID, c.JobRank);
            }
            if (c.OngoingBattle == BattleType::None) {
                const GameAction action = life.Next(c, now);
                // A turn action while an event is open is the answer to that event, and so the
                // moment at which the story counts as met.
                if (action.Type == GameActionType::GameTurnActon && c.OngoingEventID > 0) {
                    const bool isAgain = std::ranges::any_of(story.Events, [&](const LifeStory::Tale& earlier) {
                        return earlier.EventID == c.OngoingEventID && day - earlier.Day <= kSoon;
                    });
                    story.Events.push_back({day, c.OngoingEventID, isAgain});
                }
                // Overwritten each time, so the last purchase remains.
                if (action.ActionType == ActionType::HomeImprovement) story.LastPurchase = day;
                send(action);
            } else {
                const BattleResult result = FightBattle(data, now, c, !habit.IsCareless()).Result;
                // Day and veterancy are those from before the result is sent, so a veterancy
                // gained by the fight itself does not show here.
                story.Bouts.push_back({c.OngoingBattle, c.OngoingBattleID, c.EventCombatSelection, c.DayElapsed, c.Veterancy,
                                       result.RoundElapsed, result.Resolution == BattleResolution::Win});
                send(result);
            }
        }
        // Compared after each choice, and noted under the day on which the choice was made, as day
        // is moved on further down. A fall lowers the mark: going from 30 to 28 notes nothing, and
        // climbing back to 30 counts as an achievement.
        if (const int now = Achieved(c); now != achieved) {
            if (now > achieved) story.Achievements.push_back(day);
            achieved = now;
        }
        // What follows is done once per change of day, on the first state of the new day.
        if (c.DayElapsed == day) continue;
        day = c.DayElapsed;
        constexpr int weary = 20;
        // The lowest of the three decides, so one value below 20 is enough for a weary day.
        story.WearyDays += std::min({c.MoodIndex, c.SpiritIndex, c.HealthIndex}) < weary;
        // On the first of a month, salary still holds what was noted at the previous change of
        // day, while the other values are those of the new month's first day.
        if (GameSystem::FindGameDate(day).Day() == 1)
            story.Months.push_back({c.Cash, DailyLife::BillOf(c), salary, c.Exp, c.JobRank, c.Veterancy,
                                    (c.Strength + c.Constitution + c.Dexerity + c.Insight + c.Fortune) / 5, c.Fortune});
        // Has to stay behind the snapshot, which would otherwise get the new day's figure.
        salary = c.SalaryToDate;
    }
    // Copied, because c refers to a character that ends with this function.
    story.Last = c;
    return story;
}

namespace {

// Two months are taken as 31 + 31 days.
constexpr int kTwoMonths = 62, kYear = 365;

// Middle values and shares of a list of lives.
class Crowd {
public:
    // Holds pointers only, so the stories must stay where they are for as long as the crowd is
    // used.
    explicit Crowd(std::vector<const LifeStory*> lives) : lives_(std::move(lives)) {}

    template <class ValueOf>
    int Middle(ValueOf valueOf) const {
        std::vector<int> values;
        for (const LifeStory* life : lives_) values.push_back(valueOf(*life));
        std::ranges::sort(values);
        // With an even number of lives this is the upper of the two middle values: 1, 3, 8, 9
        // gives 8. An empty crowd gives 0.
        return values.empty() ? 0 : values[values.size() / 2];
    }
    template <class Holds>
    int Percent(Holds holds) const {
        // Rounded down, so 2 of 3 lives are 66. The max keeps an empty crowd from dividing by zero
        // and gives 0.
        return static_cast<int>(std::ranges::count_if(lives_, [&](const LifeStory* life) { return holds(*life); }) * 100 /
                                std::max<std::ptrdiff_t>(1, std::ssize(lives_)));
    }

private:
    std::vector<const LifeStory*> lives_;
};

// Aligns to the right and puts at least one space in front. "career" in a width of 12 gets six; a
// text as wide as its column or wider pushes the rest of the line to the right.
std::string Cell(std::string_view text, int width) {
    return std::string(std::max(1, width - static_cast<int>(text.size())), ' ') + std::string(text);
}
std::string Cell(int value, int width) { return Cell(ToText(value), width); }

// Months count from 1. A life that ended earlier is represented by its last snapshot: with 3 of
// them, month 6 reads index 2. There has to be at least one, as at() throws on an empty list.
LifeStory::Snapshot At(const LifeStory& life, size_t month) { return life.Months.at(std::min(month, life.Months.size()) - 1); }

// What is told of a character in the end.
const struct Trait {
    // Serves as the column's heading too, and its length sets the column's width in TellTraits.
    std::string_view Name;
    int (*Value)(const CharDataRaw& c);
} kTraits[] = {
    {"smartness", [](const CharDataRaw& c) { return c.Smartness; }},
    {"logic", [](const CharDataRaw& c) { return c.Logic; }},
    {"creativity", [](const CharDataRaw& c) { return c.Creativity; }},
    {"charisma", [](const CharDataRaw& c) { return c.Charisma; }},
    {"frugality", [](const CharDataRaw& c) { return c.Frugality; }},
    {"lore", [](const CharDataRaw& c) { return c.CombatLore; }},
    {"health care", [](const CharDataRaw& c) { return c.HealthCare; }},
    {"encounter", [](const CharDataRaw& c) { return c.EncounterIndex; }},
    {"health", [](const CharDataRaw& c) { return c.HealthIndex; }},
    {"days off", [](const CharDataRaw& c) { return c.NotWorkingCount; }},
    {"tournaments", [](const CharDataRaw& c) { return static_cast<int>(c.TournamentData.size()); }},
    {"home items", [](const CharDataRaw& c) { return static_cast<int>(c.HomeItems.size()); }},
    {"new jobs", [](const CharDataRaw& c) { return static_cast<int>(c.JobChangeRecord.size()); }},
    {"quests", [](const CharDataRaw& c) { return static_cast<int>(c.CompletedQuests.size()); }},
};

// Many whole lives, and one table for each question that a designer has.
class Study {
public:
    Study(std::shared_ptr<const GameData> data, int livesOfEach, const std::function<void(const std::string& line)>& tell)
        : data_(std::move(data)), tell_(tell) {
        // The list is complete before a thread starts, so no element moves while the threads
        // write. A life's place in it also decides its seed, so another order or number of lives
        // changes the lives that are played.
        for (const Habit& habit : Habit::All())
            for (const auto& [templateID, charTemplate] : *data_->CharTemplates)
                for (int starGrade : {1, 3})
                    for (int i = 0; i < livesOfEach; ++i) lives_.push_back({&habit, templateID, starGrade, {}});
        // Worker 0 takes lives 0, 3, 6, worker 1 takes 1, 4, 7, and so on. No element belongs to
        // two workers, so the stories need no lock.
        constexpr size_t workers = 3;
        std::vector<std::future<void>> work;
        for (size_t first = 0; first < workers; ++first)
            work.push_back(std::async(std::launch::async, [this, first] {
                for (size_t i = first; i < lives_.size(); i += workers) {
                    Lived& life = lives_[i];
                    // Steps of 7 keep the four seeds of each life apart from the next one's: 1000
                    // to 1003, then 1007 to 1010.
                    life.Story = LiveLife(data_, *life.Kind, life.TemplateID, life.StarGrade, 1000 + static_cast<int>(i) * 7);
                }
            }));
        // Waits for the workers, and throws here what LiveLife threw on one of them.
        for (std::future<void>& part : work) part.get();
    }

    void TellCourse() const;
    void TellMoney() const;
    void TellTraits() const;
    void TellCrises() const;
    void TellFirstMonths() const;
    void TellEndings() const;
    void TellBattles() const;
    void TellGreatFights() const;
    void TellExperience() const;
    void TellStories() const;
    void TellOffice() const;
    void TellCareers() const;
    void TellMissed() const;

private:
    struct Lived {
        // Lives are matched to their habit by this address, so Habit::All() has to hand out the
        // same objects each time.
        const Habit* Kind;
        int TemplateID, StarGrade;
        LifeStory Story;
    };
    // One battle as one life met it.
    struct Tries {
        int StarGrade = 0;
        // Points into the life's own list of bouts, which stays unchanged once the constructor is
        // done.
        const LifeStory::Bout* First = nullptr;
        bool IsWonOnce = false;
    };
    using Battle = std::tuple<BattleType, int, int>;  // with its id and the event's option

    Crowd CrowdOf(const Habit& habit, int starGrade) const {
        std::vector<const LifeStory*> found;
        for (const Lived& life : lives_)
            if (life.Kind == &habit && life.StarGrade == starGrade) found.push_back(&life.Story);
        return Crowd(std::move(found));
    }
    void TellBattle(const Battle& battle, const std::vector<Tries>& fought) const;

    std::shared_ptr<const GameData> data_;
    // Only a reference, so the caller's function has to outlive the study.
    const std::function<void(const std::string& line)>& tell_;
    std::vector<Lived> lives_;
};

void Study::TellCourse() const {
    tell_("Middle values by kind of player and stars. A crisis is a month's bill that was left open.");
    tell_(
        "                  | cash after months              | rank after years | veterancy after years  | won | weary | crises  | endings");
    tell_("                  |      1      2      6     24     60 |  1  2  3  4  5 |   1   2   3   4   5 |   % |  days | 2 m all |");
    for (const Habit& habit : Habit::All())
        for (int starGrade : {1, 3}) {
            const Crowd crowd = CrowdOf(habit, starGrade);
            std::string line = Cell(habit.Name, 12) + Cell(ToText(starGrade) + "*", 4) + "  |";
            for (size_t month : {1, 2, 6, 24, 60}) line += Cell(crowd.Middle([&](auto& life) { return At(life, month).Cash; }), 7);
            line += " |";
            for (size_t year = 1; year <= 5; ++year) line += Cell(crowd.Middle([&](auto& life) { return At(life, year * 12).JobRank; }), 3);
            line += " |";
            for (size_t year = 1; year <= 5; ++year)
                line += Cell(crowd.Middle([&](auto& life) { return At(life, year * 12).Veterancy; }), 4);
            // A share is worked out for each life first, and the table shows the middle one of
            // these. A life without a battle counts as 0.
            auto won = [](const LifeStory& life) {
                const auto wins = std::ranges::count(life.Bouts, true, &LifeStory::Bout::IsWon);
                return static_cast<int>(wins * 100 / std::max<std::ptrdiff_t>(1, std::ssize(life.Bouts)));
            };
            line += " |" + Cell(crowd.Middle(won), 4) + " |" + Cell(crowd.Middle([](auto& life) { return life.WearyDays; }), 6) + " |";
            // Crises are noted in the order of the days, so the first entry is the earliest.
            line += Cell(crowd.Percent([](auto& life) { return !life.Crises.empty() && life.Crises[0].Day < kTwoMonths; }), 3) + "%";
            line += Cell(crowd.Percent([](auto& life) { return !life.Crises.empty(); }), 4) + "% |";
            tell_(line + Cell(crowd.Middle([](auto& life) { return static_cast<int>(life.Endings.size()); }), 3));
        }
}

void Study::TellMoney() const {
    using Snapshot = LifeStory::Snapshot;
    tell_(
        "\nA month's salary and bill, experience not yet spent, the five values and fortune, after 2 months and after each year; the day"
        " of the last purchase for the home");
    for (const Habit& habit : Habit::All()) {
        // Lives with one star only, as in the tables of traits and experience.
        const Crowd crowd = CrowdOf(habit, 1);
        std::string line = Cell(habit.Name, 12) + ":";
        for (size_t month : {2, 12, 24, 36, 48, 60}) {
            // Each value is paired with its column's width, so a new column needs just one more
            // pair.
            constexpr std::pair<int Snapshot::*, int> columns[] = {
                {&Snapshot::Salary, 7}, {&Snapshot::Bill, 6}, {&Snapshot::Exp, 7}, {&Snapshot::Five, 3}, {&Snapshot::Fortune, 3}};
            for (const auto& [value, width] : columns)
                line += Cell(crowd.Middle([&](auto& life) { return At(life, month).*value; }), width);
            line += " |";
        }
        tell_(line + Cell(crowd.Middle([](auto& life) { return life.LastPurchase; }), 5));
    }
}

void Study::TellTraits() const {
    tell_("\nWhat they are like in the end");
    // Twelve places for the name and one for the colon, so that the headings stand above their
    // values.
    std::string head = Cell("", 13);
    for (const Trait& trait : kTraits) head += " " + std::string(trait.Name);
    tell_(head);
    for (const Habit& habit : Habit::All()) {
        const Crowd crowd = CrowdOf(habit, 1);
        std::string line = Cell(habit.Name, 12) + ":";
        for (const Trait& trait : kTraits)
            line += Cell(crowd.Middle([&](auto& life) { return trait.Value(life.Last); }), static_cast<int>(trait.Name.size()) + 1);
        tell_(line);
    }
}

void Study::TellCrises() const {
    tell_("\nThe first bill that was left open: day, bill, cash");
    // One line for each life that had a crisis, not a middle value.
    for (const Lived& life : lives_)
        if (!life.Story.Crises.empty()) {
            const LifeStory::Crisis& crisis = life.Story.Crises[0];
            tell_(Cell(life.Kind->Name, 12) + ":" + Cell(crisis.Day, 5) + Cell(crisis.Bill, 7) + Cell(crisis.Cash, 8));
        }
}

void Study::TellFirstMonths() const {
    // Nine weeks are days 0 to 62, which is why the lives below are played with a last day of 63.
    constexpr int lives = 20, weeks = 9;
    tell_(
        "\nThe first two months with a new player's characters: bills left open, the least cash after a bill, and how often each week"
        " passes without anything achieved, in percent");
    for (const Habit& habit : Habit::All()) {
        // Starts at the greatest cash there is, so that the first snapshot replaces it.
        int all = 0, crises = 0, lowest = GameValues::CashMax;
        std::array<int, weeks> empty{};
        // Two characters with 20 lives each make 40 lives for each habit. Both characters get the
        // same 20 seeds.
        for (int templateID : {1001, 1005})
            for (int i = 0; i < lives; ++i) {
                const LifeStory life = LiveLife(data_, habit, templateID, 1, 50 + i * 13, kTwoMonths + 1);
                ++all;
                crises += !life.Crises.empty();
                // The cash on the first of the month less the bill, which falls below zero when
                // the bill cannot be paid in full.
                for (const LifeStory::Snapshot& month : life.Months) lowest = std::min(lowest, month.Cash - month.Bill);
                for (int week = 0; week < weeks; ++week)
                    empty[week] += std::ranges::none_of(life.Achievements, [&](int day) { return day / 7 == week; });
            }
        std::string line = Cell(habit.Name, 12) + ":" + Cell(crises * 100 / all, 4) + "%" + Cell(lowest, 7) + " |";
        for (int count : empty) line += Cell(count * 100 / all, 4);
        tell_(line);
    }
}

void Study::TellEndings() const {
    tell_("\nEndings of each kind of player, in percent");
    for (const Habit& habit : Habit::All()) {
        std::map<int, int> counts;
        int number = 0;
        for (const Lived& life : lives_) {
            if (life.Kind != &habit) continue;
            ++number;
            for (int ending : life.Story.Endings) ++counts[ending];
        }
        std::string line = Cell(habit.Name, 12) + ":";
        // A life can reach several endings, so the shares of a line may add up to more than 100.
        for (const auto& [ending, count] : counts) line += " " + ToText(ending) + " " + ToText(count * 100 / number) + "%";
        tell_(line);
    }
}

void Study::TellBattles() const {
    tell_(
        "\nBattles: lives that fought it, won at the first try and at all in percent (one star | three stars), veterancy and rounds then");
    std::map<Battle, std::vector<Tries>> battles;
    for (const Lived& life : lives_) {
        // Gathers the bouts of one life first, so that a life counts once for a battle however
        // often it fought it. Two defeats and then a win make one entry: lost at the first try,
        // won once.
        std::map<Battle, Tries> own;
        for (const LifeStory::Bout& bout : life.Story.Bouts) {
            Tries& tries = own[{bout.Type, bout.ID, bout.Option}];
            tries.StarGrade = life.StarGrade;
            if (!tries.First) tries.First = &bout;
            tries.IsWonOnce |= bout.IsWon;
        }
        for (const auto& [battle, tries] : own) battles[battle].push_back(tries);
    }
    for (const auto& [battle, fought] : battles) TellBattle(battle, fought);
    TellGreatFights();
}

void Study::TellGreatFights() const {
    constexpr int great = 110, years = 2;
    tell_("\nFights in a life from the third year on against somebody with a veterancy of " + ToText(great) +
          ", and how many percent were won");
    const auto isGreat = [&](const LifeStory::Bout& bout) {
        // The third year starts at day 730. Tournaments are left out because their ID belongs to
        // the table of tournaments, not to that of events.
        if (bout.Day < years * kYear || bout.Type == BattleType::Tournament) return false;
        const auto& options = data_->GetEventData(bout.ID)->Options;
        const auto& opponents = std::ranges::find(options, bout.Option, &EventOption::OptionID)->OpponentList;
        return std::ranges::any_of(*opponents, [&](int id) { return data_->GetNPCCombatant(id)->Veterancy >= great; });
    };
    for (const Habit& habit : Habit::All()) {
        int lives = 0, all = 0, won = 0;
        for (const Lived& life : lives_) {
            if (life.Kind != &habit) continue;
            ++lives;
            for (const LifeStory::Bout& bout : life.Story.Bouts)
                if (isGreat(bout)) ++all, won += bout.IsWon;
        }
        // A habit without such a fight gets no line, which also keeps both divisions from a zero.
        if (all > 0) tell_(Cell(habit.Name, 12) + ":" + Cell(all / lives, 5) + Cell(won * 100 / all, 5) + "%");
    }
}

void Study::TellBattle(const Battle& battle, const std::vector<Tries>& fought) const {
    const auto& [type, id, option] = battle;
    std::string line = Cell(Name(type), 20) + Cell(id, 8) + Cell(option, 3) + Cell(static_cast<int>(fought.size()), 5) + " |";
    for (int starGrade : {1, 3}) {
        int all = 0, first = 0, once = 0;
        for (const Tries& tries : fought)
            if (tries.StarGrade == starGrade) ++all, first += tries.First->IsWon, once += tries.IsWonOnce;
        // A dash means that no life with these stars fought the battle, which a 0 would not tell.
        line += all == 0 ? Cell("-", 5) + Cell("-", 5) : Cell(first * 100 / all, 5) + Cell(once * 100 / all, 5);
        line += " |";
    }
    for (int LifeStory::Bout::*value : {&LifeStory::Bout::Veterancy, &LifeStory::Bout::Rounds}) {
        std::vector<int> values;
        // Taken from the first try of each life, with both star grades together. TellBattles
        // passes on only battles that somebody fought, so there is a middle value.
        for (const Tries& tries : fought) values.push_back(tries.First->*value);
        std::ranges::sort(values);
        line += Cell(values[values.size() / 2], 5);
    }
    tell_(line + "  " + (type == BattleType::Tournament ? data_->GetTournament(id)->TournamentName : data_->GetEventData(id)->EventName));
}

void Study::TellExperience() const {
    tell_("\nExperience of a life: gained, used, and the days of each year on which the cheapest lesson cost more than there was");
    for (const Habit& habit : Habit::All()) {
        const Crowd crowd = CrowdOf(habit, 1);
        std::string line = Cell(habit.Name, 12) + ":";
        for (int64_t CharDataRaw::*value : {&CharDataRaw::TotalExpGain, &CharDataRaw::TotalExpUsed})
            line += Cell(crowd.Middle([&](auto& life) { return static_cast<int>(life.Last.*value); }), 8);
        line += " |";
        for (int year = 0; year < 5; ++year)
            line += Cell(crowd.Middle([&](auto& life) {
                // Days fall into years by whole division: day 364 belongs to year 0, day 365 to
                // year 1.
                return static_cast<int>(std::ranges::count_if(life.LeanDays, [&](int day) { return day / kYear == year; }));
            }),
                         5);
        tell_(line);
    }
}

void Study::TellStories() const {
    // The start belongs to a span, the end does not. The last one is a day longer, so that day
    // 1825 is still counted.
    constexpr std::pair<int, int> times[] = {
        {0, 30}, {30, 91}, {91, kYear}, {kYear, 2 * kYear}, {2 * kYear, 3 * kYear}, {3 * kYear, 4 * kYear}, {4 * kYear, 5 * kYear + 1}};
    tell_(
        "\nStories met in the first month, until the end of the third, in the rest of that year and in each further one, and how many"
        " of them came again within two weeks");
    // Counted over all habits together, while the other numbers start anew for each span.
    std::map<int, int> returns;
    for (const Habit& habit : Habit::All()) {
        std::string line = Cell(habit.Name, 12) + ":";
        for (const auto& [first, end] : times) {
            int lives = 0, all = 0, again = 0;
            for (const Lived& life : lives_) {
                if (life.Kind != &habit) continue;
                ++lives;
                for (const LifeStory::Tale& tale : life.Story.Events)
                    if (tale.Day >= first && tale.Day < end) ++all, again += tale.IsAgain, returns[tale.EventID] += tale.IsAgain;
            }
            line += Cell(all / lives, 6) + Cell(again / lives, 4);
        }
        tell_(line);
    }
    std::vector<std::pair<int, int>> most;
    for (const auto& [id, count] : returns) most.emplace_back(count, id);
    // Pairs with the count in front sort by it, the highest first; equal counts go by the higher
    // ID.
    std::ranges::sort(most, std::greater());
    most.resize(std::min<size_t>(most.size(), 20));
    std::string line = "Most of these:";
    for (const auto& [count, id] : most) line += " " + ToText(id) + " x" + ToText(count);
    tell_(line);
    TellOffice();
}

void Study::TellOffice() const {
    tell_("\nThe office's stories in each year, how many of them were new, and how often a life told its commonest ones");
    std::map<int, int> allLives;
    for (const Habit& habit : Habit::All()) {
        std::array<int, 5> all{}, fresh{};
        std::vector<int> most;  // of every life, the commonest first
        int lives = 0;
        for (const Lived& life : lives_) {
            if (life.Kind != &habit) continue;
            ++lives;
            std::map<int, int> told;
            for (const LifeStory::Tale& tale : life.Story.Events) {
                if (data_->GetEventData(tale.EventID)->Type != GameEventType::Office) continue;
                // Day 1825 would give a sixth year, so it is put into the fifth.
                const size_t year = std::min(tale.Day / kYear, 4);
                // A story is new when a life tells it for the first time, whatever other lives
                // have told.
                ++all[year], fresh[year] += ++told[tale.EventID] == 1;
                ++allLives[tale.EventID];
            }
            std::vector<int> counts;
            for (const auto& [id, count] : told) counts.push_back(count);
            std::ranges::sort(counts, std::greater());
            most.resize(std::max(most.size(), counts.size()));
            // Adds by rank, not by story. Lives with counts of 5, 3 and of 4 give 9, 3, which for
            // two lives is printed as 4 and 1.
            for (size_t i = 0; i < counts.size(); ++i) most[i] += counts[i];
        }
        std::string line = Cell(habit.Name, 12) + ":";
        for (size_t year = 0; year < all.size(); ++year) line += Cell(all[year] / lives, 6) + Cell(fresh[year] / lives, 4);
        line += " |";
        // Shows ranks 0 to 4 one by one and then each eighth, 12, 20 and so on up to 52.
        for (size_t rank = 0; rank < most.size() && rank < 60; rank += rank < 4 ? 1 : 8) line += Cell(most[rank] / lives, 4);
        tell_(line);
    }
    std::vector<std::pair<int, int>> often;
    for (const auto& [id, count] : allLives) often.emplace_back(count, id);
    std::ranges::sort(often, std::greater());
    std::string line = "In all lives:";
    // Only stories told more than twice per life on average are listed: with 100 lives, 200
    // tellings are too few, and 250 are shown as x2.
    for (const auto& [count, id] : often)
        if (const auto lives = std::ssize(lives_); count > 2 * lives) line += " " + ToText(id) + " x" + ToText(count / lives);
    tell_(line);
}

// The best careers there are: five stars, and the talents that help at work.
void Study::TellCareers() const {
    // The search result is used without a check, so a habit of this name has to exist.
    const Habit& career = *std::ranges::find(Habit::All(), "career", &Habit::Name);
    std::map<int, int> ranks;
    // Six further lives for each character, played one after the other on the calling thread. The
    // last day of 1826 covers five years of 365 days.
    for (const auto& [templateID, charTemplate] : *data_->CharTemplates)
        for (int i = 0; i < 6; ++i) ++ranks[LiveLife(data_, career, templateID, 5, 9 + i * 17, 1826, "[104,106,107]").Last.JobRank];
    std::string line = "\nRanks that careerists with five stars and the talents for it reach:";
    for (const auto& [rank, count] : ranks) line += " " + ToText(rank) + " x" + ToText(count);
    tell_(line);
}

void Study::TellMissed() const {
    std::set<int> events, conditions;
    std::map<int, std::pair<int, int>> companies;  // lives that worked there, and the highest rank
    for (const Lived& life : lives_) {
        for (const LifeStory::Tale& tale : life.Story.Events) events.insert(tale.EventID);
        conditions.insert(life.Story.Conditions.begin(), life.Story.Conditions.end());
        std::set<int> own;
        for (const auto& [company, rank] : life.Story.Jobs) {
            auto& [lives, highest] = companies[company];
            // A life may have held several ranks in one company. The set lets it count there once,
            // while the highest rank is taken from all of them.
            lives += own.insert(company).second;
            highest = std::max(highest, rank);
        }
    }
    std::string missed, never, work;
    // Compares with the lives of the constructor only; those played for the first months and the
    // careers are not looked at.
    for (const auto& [id, event] : *data_->EventDict)
        if (!events.contains(id)) missed += " " + ToText(id);
    for (const auto& [id, status] : *data_->CharStatusList)
        if (!conditions.contains(id)) never += " " + ToText(id);
    for (const auto& [id, company] : companies)
        work +=
            " " + ToText(id) + ": " + ToText(company.first * 100 / static_cast<int>(lives_.size())) + "% to rank " + ToText(company.second);
    tell_("\nEvents that no life met:" + missed);
    tell_("Conditions that nobody was in:" + never);
    tell_("Companies, and who worked there:" + work);
}

}  // namespace

// All lives of the constructor are played before the first line is told. At least one life of each
// is needed, as the averages divide by their number.
void StudyLives(const std::shared_ptr<const GameData>& data, int livesOfEach, const std::function<void(const std::string& line)>& tell) {
    const Study study(data, livesOfEach, tell);
    study.TellCourse();
    study.TellMoney();
    study.TellExperience();
    study.TellTraits();
    study.TellCrises();
    study.TellFirstMonths();
    study.TellEndings();
    study.TellBattles();
    study.TellStories();
    study.TellCareers();
    study.TellMissed();
}

}  // namespace sorvane
