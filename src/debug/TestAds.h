#pragma once

#include <memory>
#include <string>

#include "debug/Gui.h"
#include "engine/services/RewardedAds.h"
#include "foundation/Enumeration.h"
#include "services/AdManager.h"

namespace sorvane {

// The game's advert manager, for scenes that try it out: add it to an object, and it does not become the game's own.
using Test_RewardAd_SSV = AdManager;

// Loads and shows adverts of one place after the other, with what the server is to be told, and notes how long each step
// took. The numbers of the places are settings: "ads.unit.test" and those of the advert manager.
class TestAds : public Behaviour {
public:
    SORVANE_NESTED_ENUM(Status, NotReady = 0, Loading = 1, Ready = 2, Showing = 3)
    SORVANE_NESTED_ENUM(AdUnitID, Test = 0, Gacha = 1, RestartBattle = 2, RandomReward = 3, StaminaRestore = 4)

    Status CurrentStatus = Status::NotReady;
    AdUnitID CurrentType = AdUnitID::Test;
    int FailLoadCount = 0;
    bool AutoReload = false;
    std::string uid, customData, LogText;

    void NextUnit();
    void Reload();
    void Show();
    // Its panel, in every frame.
    void Draw(Gui& gui);

private:
    std::string TestAD_ID() const;
    // Milliseconds since the last step, in brackets.
    std::string Elapsed() const;
    void OnFailed();
    void OnClosed();

    std::shared_ptr<RewardedAd> ad_;
    double startTime_ = 0;
};

// Loads an advert and shows it as soon as it is there.
class RewardAdSample : public Behaviour {
public:
    void Draw(Gui& gui);

private:
    void Show(const char* unitKey);
    std::shared_ptr<RewardedAd> ad_;
};

}  // namespace sorvane
