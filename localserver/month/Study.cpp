#include "localserver/month/Study.h"

#include <algorithm>
#include <future>
#include <map>
#include <numeric>
#include <stdexcept>

#include "foundation/NumberText.h"
#include "foundation/UnseededRandom.h"
#include "localserver/month/Fight.h"
#include "localserver/month/ServerCharacter.h"
#include "model/CharTemplate.h"
#include "model/CharacterSave.h"
#include "model/GameData.h"
#include "model/GameDays.h"
#include "model/GameEventData.h"
#include "model/GameValues.h"
#include "model/TournamentData.h"

namespace sorvane {

namespace {

// Grows with everything that a player would tell a friend of.
int Achieved(const CharDataRaw& c) {
    int sum = c.JobRank + c.Veterancy + static_cast<int>(c.CompletedQuests.size() + c.TournamentData.size() + c.Books.size());
    for (const auto* levels : {&c.FoundationTechs, &c.SpecialStrikes, &c.InnerStrengths, &c.HomeItems})
        for (const auto& [id, level] : *levels) sum += level;
    return sum;
}

}  // namespace

LifeStory LiveLife(const std::shared_ptr<const GameData>& data, const Habit& habit, int templateID, int starGrade, int seed, int lastDay) {
    UnseededRandom shuffler(static_cast<unsigned>(seed));
    const GameSessionSimulation rules(*data, &shuffler);
    ServerCharacter character = ServerCharacter::Create(*data, templateID, starGrade, {seed, seed + 1, seed + 2, seed + 3}, "[101,301]");
    HabitualLife life(*data, habit, seed);
    LifeStory story;
    const CharDataRaw& c = character.Saved;
    auto billOf = [&] {
        return std::accumulate(c.Expenses.begin(), c.Expenses.end(), 0, [](int sum, const ValuePair& e) { return sum + e.Value; });
    };
    auto send = [&](const Choice& choice) {
        const SimulateSession session = character.Send(rules, choice);
        if (session.ActionProcessed == 0) throw std::runtime_error(session.ErrorLog.value_or("a choice was not taken"));
        if (session.GameEndString)
            for (std::string_view rest = *session.GameEndString; !rest.empty();) {
                const size_t end = std::min(rest.find(GameSessionSimulation::EndingDelimiter), rest.size());
                story.Endings.push_back(std::stoi(std::string(rest.substr(0, end))));
                rest.remove_prefix(std::min(end + 1, rest.size()));
            }
    };
    int day = c.DayElapsed, salary = 0, achieved = Achieved(c);
    while (c.CurrentGameDayPhase != GameDayPhase::GameEndReached && c.DayElapsed < lastDay) {
        if (c.CurrentGameDayPhase == GameDayPhase::DebtCrisis) {
            story.Crises.push_back({c.DayElapsed, billOf(), c.Cash});
            send(BailOut{});
        } else {
            int statusID = 0;
            const CharData now = GameSystem::AssembleCharDataFromSave(c, data->GetCharTemplate(templateID), starGrade, *data, statusID, 1);
            if (c.OngoingBattle == BattleType::None) {
                const GameAction action = life.Next(c, now);
                if (action.Type == GameActionType::GameTurnActon && c.OngoingEventID > 0) story.Events.push_back(c.OngoingEventID);
                send(action);
            } else {
                const BattleResult result = FightBattle(data, now, c, !habit.IsCareless()).Result;
                story.Bouts.push_back({c.OngoingBattle, c.OngoingBattleID, c.EventCombatSelection, c.DayElapsed, c.Veterancy,
                                       result.RoundElapsed, result.Resolution == BattleResolution::Win});
                send(result);
            }
        }
        if (const int now = Achieved(c); now != achieved) {
            if (now > achieved) story.Achievements.push_back(day);
            achieved = now;
        }
        if (c.DayElapsed == day) continue;
        day = c.DayElapsed;
        constexpr int weary = 20;
        story.WearyDays += std::min({c.MoodIndex, c.SpiritIndex, c.HealthIndex}) < weary;
        if (GameSystem::FindGameDate(day).Day() == 1)
            story.Months.push_back({c.Cash, billOf(), salary, c.Exp, c.JobRank, c.Veterancy,
                                    (c.Strength + c.Constitution + c.Dexerity + c.Insight + c.Fortune) / 5, c.Fortune});
        salary = c.SalaryToDate;
    }
    story.Last = c;
    return story;
}

namespace {

constexpr int kTwoMonths = 62;

// Middle values and shares of a list of lives.
class Crowd {
public:
    explicit Crowd(std::vector<const LifeStory*> lives) : lives_(std::move(lives)) {}

    template <class ValueOf>
    int Middle(ValueOf valueOf) const {
        std::vector<int> values;
        for (const LifeStory* life : lives_) values.push_back(valueOf(*life));
        std::ranges::sort(values);
        return values.empty() ? 0 : values[values.size() / 2];
    }
    template <class Holds>
    int Percent(Holds holds) const {
        return static_cast<int>(std::ranges::count_if(lives_, [&](const LifeStory* life) { return holds(*life); }) * 100 /
                                std::max<std::ptrdiff_t>(1, std::ssize(lives_)));
    }

private:
    std::vector<const LifeStory*> lives_;
};

std::string Cell(const std::string& text, int width) { return std::string(std::max(1, width - static_cast<int>(text.size())), ' ') + text; }

struct Tries {
    const LifeStory::Bout* First = nullptr;
    bool IsWonOnce = false;
};

struct Lived {
    const Habit* Kind;
    int TemplateID, StarGrade;
    LifeStory Story;
};

std::vector<Lived> LiveAll(const std::shared_ptr<const GameData>& data, int livesOfEach) {
    std::vector<Lived> lives;
    for (const Habit& habit : Habit::All())
        for (const auto& [templateID, charTemplate] : *data->CharTemplates)
            for (int starGrade : {1, 3})
                for (int i = 0; i < livesOfEach; ++i) lives.push_back({&habit, templateID, starGrade, {}});
    constexpr size_t workers = 3;
    std::vector<std::future<void>> work;
    for (size_t first = 0; first < workers; ++first)
        work.push_back(std::async(std::launch::async, [&, first] {
            for (size_t i = first; i < lives.size(); i += workers)
                lives[i].Story = LiveLife(data, *lives[i].Kind, lives[i].TemplateID, lives[i].StarGrade, 1000 + static_cast<int>(i) * 7);
        }));
    for (std::future<void>& part : work) part.get();
    return lives;
}

void TellFirstMonths(const std::shared_ptr<const GameData>& data, const std::function<void(const std::string& line)>& tell) {
    constexpr int lives = 20, weeks = 9;
    tell("\nThe first two months of " + ToText(lives) +
         " lives with each new player's character: bills left open, lowest cash after a bill, and"
         " how often a week passes without anything achieved, in percent");
    for (const Habit& habit : Habit::All()) {
        int all = 0, crises = 0, lowest = GameValues::CashMax;
        std::array<int, weeks> empty{};
        for (int templateID : {1001, 1005})
            for (int i = 0; i < lives; ++i) {
                const LifeStory life = LiveLife(data, habit, templateID, 1, 50 + i * 13, kTwoMonths + 1);
                ++all;
                crises += !life.Crises.empty();
                for (const LifeStory::Snapshot& month : life.Months) lowest = std::min(lowest, month.Cash - month.Bill);
                for (int week = 0; week < weeks; ++week)
                    empty[week] += std::ranges::none_of(life.Achievements, [&](int day) { return day / 7 == week; });
            }
        std::string line =
            Cell(std::string(habit.Name), 12) + ":" + Cell(ToText(crises * 100 / all), 4) + "%" + Cell(ToText(lowest), 7) + " |";
        for (int count : empty) line += Cell(ToText(count * 100 / all), 4);
        tell(line);
    }
}

}  // namespace

void StudyLives(const std::shared_ptr<const GameData>& data, int livesOfEach, const std::function<void(const std::string& line)>& tell) {
    const std::vector<Lived> lives = LiveAll(data, livesOfEach);
    auto crowdOf = [&](const Habit& habit, int starGrade) {
        std::vector<const LifeStory*> found;
        for (const Lived& life : lives)
            if (life.Kind == &habit && life.StarGrade == starGrade) found.push_back(&life.Story);
        return Crowd(std::move(found));
    };

    tell("Middle values of " + ToText(livesOfEach) + " lives with each character. A crisis is a month's bill left open.");
    tell("                  | cash after months            | rank after years | veterancy after years  | won | weary | crises  | endings");
    tell("                  |     1     2     6    24    60 |  1  2  3  4  5   |   1   2   3   4   5    |   % |  days | 2 m all |");
    for (const Habit& habit : Habit::All())
        for (int starGrade : {1, 3}) {
            const Crowd crowd = crowdOf(habit, starGrade);
            std::string line = Cell(std::string(habit.Name), 12) + Cell(ToText(starGrade) + "*", 4) + "  |";
            auto at = [](const LifeStory& life, size_t month) { return life.Months.at(std::min(month, life.Months.size()) - 1); };
            for (size_t month : {1, 2, 6, 24, 60}) line += Cell(ToText(crowd.Middle([&](auto& life) { return at(life, month).Cash; })), 6);
            line += " |";
            for (size_t year = 1; year <= 5; ++year)
                line += Cell(ToText(crowd.Middle([&](auto& life) { return at(life, year * 12).JobRank; })), 3);
            line += "   |";
            for (size_t year = 1; year <= 5; ++year)
                line += Cell(ToText(crowd.Middle([&](auto& life) { return at(life, year * 12).Veterancy; })), 4);
            line += "    |" + Cell(ToText(crowd.Middle([](auto& life) {
                                       return static_cast<int>(std::ranges::count(life.Bouts, true, &LifeStory::Bout::IsWon) * 100 /
                                                               std::max<size_t>(1, life.Bouts.size()));
                                   })),
                                   4);
            line += " |" + Cell(ToText(crowd.Middle([](auto& life) { return life.WearyDays; })), 6) + " |";
            line +=
                Cell(ToText(crowd.Percent([](auto& life) { return !life.Crises.empty() && life.Crises[0].Day < kTwoMonths; })), 3) + "%";
            line += Cell(ToText(crowd.Percent([](auto& life) { return !life.Crises.empty(); })), 4) + "% |";
            line += Cell(ToText(crowd.Middle([](auto& life) { return static_cast<int>(life.Endings.size()); })), 3);
            tell(line);
        }

    tell(
        "\nMoney: a month's salary, its bill, the experience that is not spent, the five values and fortune, after 2 months and after "
        "years");
    for (const Habit& habit : Habit::All()) {
        const Crowd crowd = crowdOf(habit, 1);
        std::string line = Cell(std::string(habit.Name), 12) + ":";
        for (size_t month : {2, 12, 24, 36, 48, 60}) {
            auto middle = [&](int LifeStory::Snapshot::*value) {
                return ToText(crowd.Middle([&](auto& life) { return life.Months.at(std::min(month, life.Months.size()) - 1).*value; }));
            };
            line += Cell(middle(&LifeStory::Snapshot::Salary), 8) + Cell("-" + middle(&LifeStory::Snapshot::Bill), 7) +
                    Cell(middle(&LifeStory::Snapshot::Exp), 7) + Cell(middle(&LifeStory::Snapshot::Five), 3) +
                    Cell(middle(&LifeStory::Snapshot::Fortune), 3) + " |";
        }
        tell(line);
    }

    tell("\nWhat they are like in the end");
    const struct {
        std::string_view Name;
        int (*Value)(const CharDataRaw& c);
    } traits[] = {
        {"smartness", [](const CharDataRaw& c) { return c.Smartness; }},
        {"logic", [](const CharDataRaw& c) { return c.Logic; }},
        {"creativity", [](const CharDataRaw& c) { return c.Creativity; }},
        {"charisma", [](const CharDataRaw& c) { return c.Charisma; }},
        {"frugality", [](const CharDataRaw& c) { return c.Frugality; }},
        {"lore", [](const CharDataRaw& c) { return c.CombatLore; }},
        {"hardiness", [](const CharDataRaw& c) { return c.Hardiness; }},
        {"health care", [](const CharDataRaw& c) { return c.HealthCare; }},
        {"five", [](const CharDataRaw& c) { return (c.Strength + c.Constitution + c.Dexerity + c.Insight + c.Fortune) / 5; }},
        {"fortune", [](const CharDataRaw& c) { return c.Fortune; }},
        {"encounter", [](const CharDataRaw& c) { return c.EncounterIndex; }},
        {"mood", [](const CharDataRaw& c) { return c.MoodIndex; }},
        {"health", [](const CharDataRaw& c) { return c.HealthIndex; }},
        {"days off", [](const CharDataRaw& c) { return c.NotWorkingCount; }},
        {"tournaments", [](const CharDataRaw& c) { return static_cast<int>(c.TournamentData.size()); }},
        {"home items", [](const CharDataRaw& c) { return static_cast<int>(c.HomeItems.size()); }},
        {"new jobs", [](const CharDataRaw& c) { return static_cast<int>(c.JobChangeRecord.size()); }},
        {"quests", [](const CharDataRaw& c) { return static_cast<int>(c.CompletedQuests.size()); }},
    };
    std::string head = Cell("", 13);
    for (const auto& trait : traits) head += " " + std::string(trait.Name);
    tell(head);
    for (const Habit& habit : Habit::All()) {
        const Crowd crowd = crowdOf(habit, 1);
        std::string line = Cell(std::string(habit.Name), 12) + ":";
        for (const auto& trait : traits)
            line += Cell(ToText(crowd.Middle([&](auto& life) { return trait.Value(life.Last); })), static_cast<int>(trait.Name.size()) + 1);
        tell(line);
    }

    tell("\nBills left open: day, bill, cash");
    for (const Habit& habit : Habit::All()) {
        std::string line = Cell(std::string(habit.Name), 12) + ":";
        for (const Lived& life : lives)
            if (life.Kind == &habit && !life.Story.Crises.empty()) {
                const LifeStory::Crisis& crisis = life.Story.Crises[0];
                line += " " + ToText(crisis.Day) + " -" + ToText(crisis.Bill) + " $" + ToText(crisis.Cash) + ";";
            }
        tell(line);
    }

    TellFirstMonths(data, tell);

    tell("\nEndings of each kind of player, in percent");
    for (const Habit& habit : Habit::All()) {
        std::map<int, int> counts;
        int number = 0;
        for (const Lived& life : lives) {
            if (life.Kind != &habit) continue;
            ++number;
            for (int ending : life.Story.Endings) ++counts[ending];
        }
        std::string line = Cell(std::string(habit.Name), 12) + ":";
        for (const auto& [ending, count] : counts) line += " " + ToText(ending) + " " + ToText(count * 100 / number) + "%";
        tell(line);
    }

    tell("\nBattles: lives that fought it, won at the first try and at all in percent (one star, three stars), veterancy and rounds then");
    std::map<std::tuple<BattleType, int, int>, std::vector<std::pair<const Lived*, Tries>>> battles;
    for (const Lived& life : lives) {
        std::map<std::tuple<BattleType, int, int>, Tries> own;
        for (const LifeStory::Bout& bout : life.Story.Bouts) {
            Tries& tries = own[{bout.Type, bout.ID, bout.Option}];
            if (!tries.First) tries.First = &bout;
            tries.IsWonOnce |= bout.IsWon;
        }
        for (const auto& [battle, tries] : own) battles[battle].emplace_back(&life, tries);
    }
    for (const auto& [key, fought] : battles) {
        const auto& [type, id, option] = key;
        auto won = [&](int starGrade) {
            int all = 0, first = 0, once = 0;
            for (const auto& [life, tries] : fought)
                if (life->StarGrade == starGrade) ++all, first += tries.First->IsWon, once += tries.IsWonOnce;
            return all == 0 ? Cell("-", 5) + Cell("-", 5) : Cell(ToText(first * 100 / all), 5) + Cell(ToText(once * 100 / all), 5);
        };
        auto middle = [&](int LifeStory::Bout::*value) {
            std::vector<int> values;
            for (const auto& [life, tries] : fought) values.push_back(tries.First->*value);
            std::ranges::sort(values);
            return ToText(values[values.size() / 2]);
        };
        const TournamentData* tournament = type == BattleType::Tournament ? data->GetTournament(id) : nullptr;
        const GameEventData* event = tournament ? nullptr : data->GetEventData(id);
        tell(Cell(Name(type), 20) + Cell(ToText(id), 8) + Cell(ToText(option), 3) + Cell(ToText(static_cast<int>(fought.size())), 5) +
             " |" + won(1) + " |" + won(3) + " |" + Cell(middle(&LifeStory::Bout::Veterancy), 5) +
             Cell(middle(&LifeStory::Bout::Rounds), 4) + "  " +
             (tournament ? tournament->TournamentName
              : event    ? event->EventName
                         : ""));
    }

    tell("\nEvents that no life met:");
    std::map<int, int> met;
    for (const Lived& life : lives)
        for (int event : life.Story.Events) ++met[event];
    std::string missed;
    for (const auto& [id, event] : *data->EventDict)
        if (!met.contains(id)) missed += " " + ToText(id);
    tell(missed);
}

}  // namespace sorvane
