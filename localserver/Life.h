#pragma once

#include <functional>
#include <string>
#include <vector>

#include "localserver/Request.h"
#include "localserver/month/DailyLife.h"
#include "model/CharDataRaw.h"
#include "model/ValueUpdate.h"
#include "simulation/GameSessionSimulation.h"

namespace sorvane::localserver {

// A new character of the player who asks, whose days are lived by the rules and without a client.
class Life {
public:
    // The same seed makes the same choices.
    Life(Request& request, int templateID, int grade, const std::string& name, int seed, bool hasGuide = false);

    const CharDataRaw& Saved() const { return saved_; }
    dbPlayerCharacter& Character();
    void LeaveBillsUnpaid() { life_.PaysBills = false; }

    void LiveUntil(const std::function<bool(const CharDataRaw&)>& isThere);
    // At the office's door, with nothing going on.
    void LiveUntilDay(int day);
    void Choose(const GameAction& action);

    // What would take longer than the days that were lived.
    void Change(const std::vector<ValueUpdate>& updates);
    // The character came to town when its first day was.
    void SetBack();

private:
    void Fight();
    void Keep(const SimulateSession& session);

    Request& request_;
    GameSessionSimulation rules_;
    DailyLife life_;
    CharDataRaw saved_;
    int id_ = 0;
};

}  // namespace sorvane::localserver
