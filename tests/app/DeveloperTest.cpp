#include "Play.h"
#include "app/GameFlow.h"
#include "engine/services/Services.h"
#include "game/GameManagerFlow.h"
#include "game/GameManagerItems.h"
#include "layouts/Store/PointExchange.h"
#include "layouts/UIPrefabs/PointExchangeTab.h"
#include "localserver/Player.h"
#include "screens/battle/BattleSceneUI.h"
#include "screens/common/UIRewardPanel.h"
#include "screens/store/UIPointExchange.h"
#include "ui/Confirmation.h"
#include "ui/Popup.h"

namespace sorvane {

using layouts::Store::PointExchange, layouts::UIPrefabs::PointExchangeTab;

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
    EXPECT_EQ(adverts.units, std::vector<std::string>{"another try"}) << "ready for who loses";
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("確定"); }, 30)) << "the battle begins first";
    TakePicture("test-battle.png");
    driver.Tap("確定");
    GameFlow::Get().ExitTestBattle();
    EXPECT_TRUE(IsInStartMenu());
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(Developers, OpenPagesOfTheGuild) {
    Start();
    Register();
    CreateCharacter();
    server.ChangePlayer(NetworkManager::Instance->serverData.playerInfo.PLY_ID, [](localserver::Player& player) {
        if (!player.Sect) player.Sect.emplace();
        player.Sect->SEC_PowerPoint = 100;
    });
    Start();
    driver.Tap("開始遊戲");
    ASSERT_TRUE(IsInStartMenu());
    GameFlow& game = GameFlow::Get();
    game.TestGetGuildPointEx();
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Sees("貢獻兌換"); }, 20));
    driver.Wait(1);
    TakePicture("guild-points.png");
    constexpr int insightTea = 111, price = 40;
    const int owned = GameManagerItems::GetItemAmount(insightTea);
    UIPointExchange::Instance->Panel[PointExchange::Offers].Child(0)->Get<UIElement>()->OnClick(PointExchangeTab::Buy);
    driver.Wait(0.5f);
    driver.TapButton(*Confirmation::Instance->Panel);
    ASSERT_TRUE(driver.WaitUntil([] { return UIRewardPanel::Instance->IsPanelShown(); }));
    EXPECT_EQ(GameManagerItems::GetItemAmount(insightTea), owned + 1);
    driver.Wait(1);
    driver.Back();
    EXPECT_EQ(NetworkManager::Instance->serverData.Sect->SEC_PowerPoint, 100 - price);
    driver.Wait(1);
    driver.Back();

    const dbPlayerCharacter character = NetworkManager::Instance->serverData.PlayerCharacters.front();
    GameFlow::TestCharInfoGuildCharacter(character.PCR_ID);
    driver.Wait(1);
    EXPECT_TRUE(driver.Sees(character.PCR_CharacterName));
    TakePicture("guild-character.png");
    driver.Back();

    game.TestLoadGuildModeScene();
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("確定"); }, 20));
    driver.Tap("確定");
    driver.Wait(1);
    EXPECT_TRUE(driver.Reach("籌集資本"));
    TakePicture("guild-company.png");
    GameManagerFlow::Instance->GuildModeToStartMenu();
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Reach("練武場"); }, 20));
    EXPECT_EQ(errors, std::vector<std::string>());
}

}  // namespace
}  // namespace sorvane
