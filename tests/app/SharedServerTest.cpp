// Friends on one server, which is a process of its own.

#include "../localserver/ServerProcess.h"
#include "Battles.h"
#include "game/GameManagerAccount.h"
#include "game/GameManagerBattle.h"
#include "game/GameManagerFlow.h"
#include "layouts/Menu/Friends.h"
#include "layouts/UIPrefabs/FriendTab.h"
#include "layouts/UIPrefabs/ReinforcementEntry.h"
#include "screens/menu/UIFriends.h"

namespace sorvane {

using layouts::Battle::Battle, layouts::Menu::Friends, layouts::UIPrefabs::FriendTab, layouts::UIPrefabs::ReinforcementEntry;

namespace {

// The server is a process that outlives each login, so what one device does is there when the
// other comes. The base class and its server.folder are built first, then process, which needs
// that folder, and only then the constructor's body, which hands the process's port to the app.
// Keep process a member: it must be ready before that body runs.
struct SharedServer : Play {
    SharedServer() { port = process.Port; }

    // The player of this data folder, a hundred days old when he first comes.
    int Enter(const std::string& device) {
        Start(device);
        // The title offers one of two ways in. Where 開始遊戲 stands, a tap is enough; otherwise the
        // transfer code brings the player, and the game login starts from its success callback, so
        // not before the transfer is through.
        driver.Await("the title", [&] { return driver.Reach("開始遊戲") || driver.Reach("踏入江湖"); });
        if (driver.Reach("開始遊戲"))
            driver.Tap("開始遊戲");
        else
            GameManagerAccount::Instance->TransferCodeLogin("HUNDREDDAYS", [] { GameManagerFlow::Instance->StartGameLogin(); }, {});
        // An ASSERT needs a method that returns void, and this one returns the player's ID. So a
        // failed login is noted here, and the run goes on.
        EXPECT_TRUE(IsInStartMenu()) << testing::PrintToString(driver.Texts());
        driver.Wait(1);
        return data().playerInfo.PLY_ID;
    }
    static ServerData& data() { return NetworkManager::Instance->serverData; }
    // Takes the first row whose EntryID is the player's. Children without a UIElement are passed
    // over, and null means that he isn't listed.
    static UIElement* RowOf(int player, const SceneObject& list) {
        for (SceneObject* row : list.Children())
            if (auto* tab = row->Get<UIElement>(); tab && tab->EntryID == player) return tab;
        return nullptr;
    }
    // On the friends' page, or on the one that finds others.
    void Tell(int player, int action, bool isFriend) {
        UIFriends::Instance->StartFriendsPanel();
        driver.Wait(1);
        if (!isFriend) driver.Tap("結識好友");
        driver.Wait(0.5f);
        UIElement* row = RowOf(player, UIFriends::Instance->Panel[Friends::List]);
        // This ASSERT leaves Tell, not the test that called it. The caller then goes on to its own
        // wait for the result, which fails in turn.
        ASSERT_TRUE(row) << testing::PrintToString(driver.Texts());
        row->OnClick(action);
    }
    // For players whose friendship record is already there, as after an invitation: the pointer is
    // followed at once.
    const dbFriendshipInfo& With(int player) { return *data().GetFriendshipInfo(player); }

    const ServerProcess process{server.folder.Path / "shared"};
};

TEST_F(SharedServer, FriendsFindEachOtherSendGiftsFightAndHelp) {
    // The tablet enters last and is therefore the one that sends the invitation below. Both use
    // the same transfer code, yet must come out as two players.
    const int phone = Enter("phone"), tablet = Enter("tablet");
    ASSERT_NE(phone, tablet);
    UIFriends::Instance->SubmitFriendInvitation(phone, "");
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Sees(Localization::Get("Friend_InvitationSuccess")); }));

    Enter("phone");
    Tell(tablet, FriendTab::Accept, false);
    ASSERT_TRUE(driver.WaitUntil([&] { return With(tablet).FSI_STATUS == FriendshipInfoStatusEnum::Agree; }));
    driver.Wait(1);
    driver.Tap("好友名單");
    driver.Wait(0.5f);
    RowOf(tablet, UIFriends::Instance->Panel[Friends::List])->OnClick(FriendTab::SendGift);
    ASSERT_TRUE(driver.WaitUntil([&] { return With(tablet).FSI_DailyRewardSendCount == 1; }));

    Enter("tablet");
    // The gift was sent from the phone; this count came with the tablet's own login.
    EXPECT_EQ(With(phone).FSI_DailyRewardReceiveCount, 1);
    data().SyncStamina(NetworkManager::Instance->GetServerTimeAction() + TimeSpan::FromSeconds(6000), 0);  // room for the gift
    Tell(phone, FriendTab::ClaimGift, true);
    ASSERT_TRUE(driver.WaitUntil([&] { return data().playerInfo.PLY_DailyFSIRedeemStamina > 0; }))
        << testing::PrintToString(driver.Texts());
    driver.Wait(1);
    RowOf(phone, UIFriends::Instance->Panel[Friends::List])->OnClick(FriendTab::Spar);
    FightToTheEnd(driver);
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("點擊離開"); }, 20)) << testing::PrintToString(driver.Texts());
    driver.Tap("點擊離開");
    ASSERT_TRUE(IsInStartMenu());

    GameManagerFlow::Instance->StartLoadGame(data().PlayerCharacters.front().PCR_ID);
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("認真工作"); }, 60)) << testing::PrintToString(driver.Texts());
    GameManagerBattle::Instance->StartTournamentBattle(1);
    ASSERT_TRUE(driver.WaitUntil([] { return IsPlayersMove(); }, 90)) << testing::PrintToString(driver.Texts());
    driver.Tap(Localization::Get("BattleScene_Help"));
    driver.Wait(1);
    UIElement* helper = nullptr;
    // The helper's row may not be among the first ones shown. Each miss asks for others and waits
    // 2 seconds, so 20 misses take about 40 seconds before the test gives up.
    for (int i = 0; !helper && i < 20; ++i) {
        helper = RowOf(phone, BattleSceneUI::Instance->Panel[Battle::Helpers][Battle::HelperList]);
        if (!helper) BattleSceneUI::Instance->Panel[Battle::Helpers].OnClick(Battle::ShowOthers), driver.Wait(2);
    }
    ASSERT_TRUE(helper) << testing::PrintToString(driver.Texts());
    helper->OnClick(ReinforcementEntry::Open);
    FightToTheEnd(driver);
    driver.Wait(2);
    // This button isn't there after each outcome, so it is tapped only when it can be reached. The
    // way out must appear in both cases.
    if (driver.Reach("放棄")) driver.Tap("放棄");
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("點擊離開"); }, 20)) << testing::PrintToString(driver.Texts());

    Enter("phone");
    // Both counts are read after a new login, one on the helper's side and one on the caller's, so
    // they show what the server has kept and not what the app remembers.
    EXPECT_EQ(With(tablet).FSI_DailyBattleHelperReceiveCount, 1) << "his friend has called him";
    Enter("tablet");
    EXPECT_EQ(data().playerInfo.PLY_DailyBattleHelperCount, 1) << "and remembers it";
    EXPECT_EQ(errors, std::vector<std::string>());
}

}  // namespace
}  // namespace sorvane
