/*
 * Starts practice battles from the start menu with nothing but lists of ids. An empty second side
 * has to end in a message, and a full one leads through the battle and back to the menu. The
 * advert service is replaced first, to record what the battle asks for.
 */
#include "Play.h"
#include "app/GameFlow.h"
#include "engine/services/Services.h"
#include "screens/battle/BattleSceneUI.h"
#include "ui/Popup.h"

namespace sorvane {

namespace {

// Keeps which adverts were asked for.
struct Adverts : RewardedAds {
    std::shared_ptr<RewardedAd> Create(const std::string& unitId) override {
        units.push_back(unitId);
        return RewardedAds::Create(unitId);
    }
    std::vector<std::string> units;
};

struct Developers : Play {};

TEST_F(Developers, FightWithoutTheServer) {
    Start();
    Register();
    ASSERT_TRUE(IsInStartMenu());
    auto network = std::make_unique<Adverts>();
    // The service is owned by the engine after the move, so this reference is the test's way to
    // its list.
    const Adverts& adverts = *network;
    TheEngine().Services.Ads = std::move(network);
    TheEngine().Settings.Set("ads.unit.1", "another try");
    GameFlow::Get().StartInstantBattleMode({2011, 2012}, {});
    driver.Frames(20);
    EXPECT_TRUE(driver.Sees("[Player 2] [Opponent 0]"));
    driver.TapButton(*Popup::Instance->Panel);
    GameFlow::Get().StartInstantBattleMode({2011, 2012}, {2013});
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Sees("--大戰--"); }, 30));
    EXPECT_TRUE(BattleSceneUI::IsBattleUIActive());
    // Exactly one entry: the attempt without an opponent must not have asked for an advert.
    EXPECT_EQ(adverts.units, std::vector<std::string>{"another try"}) << "ready for who loses";
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("確定"); }, 30)) << "the battle begins first";
    TakePicture("test-battle.png");
    driver.Tap("確定");
    GameFlow::Get().ExitTestBattle();
    EXPECT_TRUE(IsInStartMenu());
    driver.Wait(1);
    EXPECT_TRUE(driver.Sees("練習完畢")) << "the way back took it away before anybody could read it";
    EXPECT_EQ(errors, std::vector<std::string>());
}

}  // namespace
}  // namespace sorvane
