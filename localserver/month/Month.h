#pragma once

#include <filesystem>
#include <functional>
#include <string>

#include "localserver/month/Diary.h"
#include "localserver/month/Habit.h"
#include "localserver/month/HeadlessClient.h"
#include "model/CharData.h"

namespace sorvane {

// A player's first month, from the registration to the log-in after it, over the wire. It needs a server that listens and
// a folder for the device's files, and tells each day as a diary would. Whatever goes wrong throws std::runtime_error.
class Month {
public:
    using Teller = std::function<void(const std::string& line)>;

    Month(
        std::filesystem::path contentFolder, const std::filesystem::path& deviceFolder, int port, std::string playerName, int seed,
        Teller tell = [](const std::string&) {});

    // The first bills come on the first of the second month, which is day 32.
    void Live(int days = 32);

    // What the month brought.
    int Battles = 0, BattlesWon = 0, Bills = 0, Uploads = 0;
    HeadlessClient& Client() { return client_; }

private:
    void CreateCharacter();
    void LiveDay();
    void Upload(const GameAction& action);
    void Fight();
    void VisitStore();
    void ReadMail();
    void UseItem();
    void LogInAgain();
    void SumUp();
    std::string Standing(const CharDataRaw& c) const;

    const dbPlayerCharacter& Character();
    CharDataRaw Saved();
    CharData Myself();
    void Say(const std::string& text) { tell_(text); }

    HeadlessClient client_;
    std::string playerName_;
    int seed_;
    Teller tell_;
    std::shared_ptr<const GameData> tables_;
    std::unique_ptr<HabitualLife> life_;
    std::unique_ptr<Diary> diary_;
    int characterID_ = 0;
};

}  // namespace sorvane
