#pragma once

#include <set>
#include <string>
#include <vector>

namespace sorvane {

class GameData;
struct CharDataRaw;
struct ClientAction;
struct GameAction;

// Tells a day in the words of the game's tables, as the screens would.
class Diary {
public:
    explicit Diary(const GameData& data) : data_(data) {}

    // What a choice has led to, by the steps that the server's answer plays back.
    void Add(const GameAction& choice, const std::vector<ClientAction>& outcome, const CharDataRaw& after);
    // How a battle ended, and what came of it.
    void AddFight(const std::string& fight, const std::vector<ClientAction>& outcome, const CharDataRaw& after);
    void Add(std::string paragraph);

    // All that was added since the last time, below a heading.
    std::string TakeDay(const std::string& heading);

    // A text in lines that a terminal has room for. All but the first begin with as many blanks as asked for.
    static std::string Wrap(const std::string& text, size_t indent = 0);

private:
    std::string Told(const GameAction& choice, const std::vector<ClientAction>& outcome, const CharDataRaw& after);
    std::string ToldEvent(const GameAction& choice);
    // A text is told once.
    std::string Titled(const std::string& title, const std::string& text);
    void AddQuestsDone(const CharDataRaw& after);

    const GameData& data_;
    std::vector<std::string> paragraphs_;
    std::set<std::string> told_;
    std::set<int> questsDone_;
};

}  // namespace sorvane
