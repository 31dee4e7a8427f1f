/*
 * Plays the friends' page, friendly bouts and the mailbox through the real screens, against a
 * local server in the test's reach. A test mostly begins as a named device, opens a page from the
 * system menu, acts by tapping texts or by calling OnClick on a row, and waits until the screen or
 * the client's data show the result. To get stale or refused cases, it changes the player's record
 * on the server behind the client's back, or the client's copy alone. Which of the two is changed
 * decides what a test proves. Errors gathered on the way fail the test at its end.
 */
#include <algorithm>
#include <atomic>

#include "Battles.h"
#include "app/GameFlow.h"
#include "engine/Button.h"
#include "engine/Label.h"
#include "game/GameManagerAccount.h"
#include "game/GameManagerFlow.h"
#include "game/GameManagerItems.h"
#include "layouts/Common/MenuEntry.h"
#include "layouts/Common/TopPanel.h"
#include "layouts/Menu/Friends.h"
#include "layouts/Menu/MailBox.h"
#include "layouts/UIPrefabs/FriendTab.h"
#include "layouts/UIPrefabs/MailEntry.h"
#include "localserver/Player.h"
#include "model/CharTemplate.h"
#include "model/GameData.h"
#include "model/GameValues.h"
#include "screens/battle/UILoseBattle.h"
#include "screens/common/UIRewardPanel.h"
#include "screens/common/UITopPanel.h"
#include "screens/menu/UIFriends.h"
#include "screens/menu/UIMailBox.h"
#include "screens/menu/UIStartMenu.h"
#include "tables/Localization.h"
#include "ui/Confirmation.h"
#include "ui/Popup.h"
#include "ui/UINotification.h"

namespace sorvane {

using layouts::Common::MenuEntry, layouts::Common::TopPanel, layouts::Menu::MailBox, layouts::UIPrefabs::MailEntry, layouts::Menu::Friends,
    layouts::UIPrefabs::FriendTab;

namespace {

// Devices stand for players: Begin("phone"), Begin("tablet") and Begin("phone") again give the
// first player, a second one, and the first once more. Only one of them is in the game at a time,
// so data() and PlayerID() speak of whoever began last. Keep an ID in a variable before the next
// Begin.
struct SocialLife : Play {
    void ReachStartMenu() {
        ASSERT_TRUE(IsInStartMenu());
        driver.Wait(1);
    }
    // A new player on this device, or the one who is there.
    void Begin(const std::string& device) {
        Start(device);
        ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("開始遊戲") || driver.Reach("踏入江湖"); }));
        // A device that has a player offers 開始遊戲. A new one offers 踏入江湖 and has to register first.
        // Both ways end in the start menu.
        if (driver.Reach("開始遊戲"))
            driver.Tap("開始遊戲");
        else
            Register();
        ReachStartMenu();
    }
    void OpenFromMenu(const char* entry) {
        driver.Tap(UITopPanel::Instance->GetSystemButton());
        // The menu needs a moment to open before its entry can be tapped, and so does the page
        // after it.
        driver.Wait(0.6f);
        driver.Tap(entry);
        driver.Wait(0.6f);
    }
    // The back key waits for notes.
    void GoBack() {
        driver.Await("the last note to go", [] { return !UINotification::IsNotificationBusy(); });
        driver.Back();
    }
    ServerData& data() { return NetworkManager::Instance->serverData; }
    int PlayerID() { return data().playerInfo.PLY_ID; }
    // Throws where there is no such row. An unexpected absence so ends the test with a reason, and
    // EXPECT_THROW can ask for an expected one.
    UIElement& RowOf(int player) {
        for (SceneObject* row : UIFriends::Instance->Panel[Friends::List].Children())
            if (auto* tab = row->Get<UIElement>(); tab && tab->EntryID == player) return *tab;
        throw std::runtime_error("this player isn't listed");
    }
    // Runs after a failed ASSERT as well, so errors are reported even for a test that stopped
    // halfway.
    void TearDown() override { EXPECT_EQ(errors, std::vector<std::string>()); }
};

TEST_F(SocialLife, TheDaysGiftsAreShownBeforeTheStartMenu) {
    // Set before Start, so that it holds for this login. Begin can't be used here: it expects the
    // start menu right after registering, and the gifts stand in between.
    wantsGifts = true;
    Start();
    Register();
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Sees("新丁七日") && driver.Reach("繼續"); }));
    driver.Wait(0.5f);
    TakePicture("gifts.png");
    driver.Tap("繼續");
    ReachStartMenu();
}

TEST_F(SocialLife, TwoPlayersBecomeFriendsAndSendGifts) {
    Begin("phone");
    // The first player's ID is needed after the change of device, when PlayerID() already gives
    // the second's.
    const int first = PlayerID();
    Begin("tablet");
    const int second = PlayerID();
    OpenFromMenu("好友");
    TakePicture("friends-new.png");
    driver.Tap("結識好友");
    driver.Wait(0.5f);
    TakePicture("friends-find.png");
    driver.Tap("以 UID 尋人");
    driver.Wait(0.5f);
    driver.Type(std::to_string(first));
    TakePicture("friends-id.png");
    driver.TapButton(*TextInput::Instance->Panel);
    driver.Wait(1);
    // Index 0 belongs to the line that says he was found, so his own row comes second.
    EXPECT_EQ(RowOf(first).Object().SiblingIndex(), 1);
    EXPECT_TRUE(driver.Sees(Localization::Get("Friend_Found"))) << "above him";
    TakePicture("friends-found.png");
    RowOf(first).OnClick(FriendTab::Invite);
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Sees("邀請已送出，靜候佳音！"); }));

    Begin("phone");
    OpenFromMenu("好友");
    driver.Tap("結識好友");
    driver.Wait(0.5f);
    TakePicture("friends-invited.png");
    // The tablet sent the invitation, so on the phone it is the second player's row that accepts
    // it, and later sends the gift.
    RowOf(second).OnClick(FriendTab::Accept);
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Sees("已接受好友邀請"); }));
    driver.Tap("好友名單");
    driver.Frames(5);
    RowOf(second).OnClick(FriendTab::SendGift);
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Sees("今天已送"); }));

    Begin("tablet");
    // Makes room for the gift: stamina that is already full would stand in the way of claiming it.
    data().SyncStamina(NetworkManager::Instance->GetServerTimeAction() + TimeSpan::FromSeconds(6000), 0);
    OpenFromMenu("好友");
    TakePicture("friends-gift.png");
    driver.Tap("全部領取");
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Sees("已領取好友的心意！"); }));
    EXPECT_GT(data().playerInfo.PLY_DailyFSIRedeemStamina, 0);
    driver.Wait(0.5f);
    TakePicture("friends-claimed.png");
    // 全部領取 has already taken this gift. Asking for it again through the friend's own row must find
    // nothing, whichever way was used first.
    RowOf(first).OnClick(FriendTab::ClaimGift);
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Sees("暫時沒有可領取的禮物。"); })) << "a gift is there once";
    GoBack();
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Reach("主頁"); }));
}

TEST_F(SocialLife, TheFriendsPageShowsWhatIsTrueNow) {
    Begin("phone");
    const int other = PlayerID();
    Begin("tablet");
    const int own = PlayerID();
    // A friendship is two records, one with each player, and each names its owner first. Hence the
    // call with (other, own) for one and (own, other) for the other.
    const auto agree = [](int player, int with) {
        return dbFriendshipInfo{.PLY_ID = player, .FSI_FRDPLY_ID = with, .FSI_STATUS = FriendshipInfoStatusEnum::Agree};
    };
    server.ChangePlayer(other, [&](localserver::Player& player) { player.Friendships = {agree(other, own)}; });
    // The tablet is already logged in, so its client knows nothing of these changes. One gift
    // waits, and 7 stamina have been redeemed today; the page shows "7/" only if it asks the
    // server when it opens.
    server.ChangePlayer(own, [&](localserver::Player& player) {
        player.Friendships = {agree(own, other)};
        player.Friendships[0].FSI_DailyRewardReceiveCount = 1;
        player.Info.PLY_DailyFSIRedeemStamina = 7;
    });
    OpenFromMenu("好友");
    EXPECT_TRUE(UIFriends::Instance->Panel[Friends::GiftCount].Text().starts_with("7/")) << "not as it was at log-in";
    EXPECT_FALSE(RowOf(other)[FriendTab::SparButton].Shown()) << "he has no character yet";
    // A detour to the diamonds and back. It must end on the friends' page, and that page must
    // still count as the active one.
    UITopPanel::Instance->Panel->OnClick(TopPanel::BuyDiamonds);
    driver.Wait(1);
    GoBack();
    driver.Wait(1);
    EXPECT_TRUE(UITopPanel::Instance->ActiveSystemPanel == SystemPanelType::Friends) << "the way back leads out of the page again";

    // A new day begins: gifts that nobody took are gone.
    server.ChangePlayer(own, [](localserver::Player& player) { player.Friendships[0].FSI_DailyRewardReceiveCount = 0; });
    // The client still believes in the gift, so the click goes out and the server says no. The
    // refusal must also correct the row: its gift button is gone afterwards.
    RowOf(other).OnClick(FriendTab::ClaimGift);
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Sees(Localization::Get("NoGiftRedeem")); })) << testing::PrintToString(driver.Texts());
    driver.Wait(0.5f);
    driver.TapButton(*Popup::Instance->Panel);
    EXPECT_FALSE(RowOf(other)[FriendTab::GiftButton].Shown());

    // Only the player's own side is cleared, and the client still shows the row. Sending a gift
    // then fails, and the failure must take the row away without the page being opened anew.
    server.ChangePlayer(own, [](localserver::Player& player) { player.Friendships.clear(); });
    RowOf(other).OnClick(FriendTab::SendGift);
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Sees(Localization::Get("Error_NoFriends")); }));
    driver.Wait(0.5f);
    EXPECT_THROW(RowOf(other), std::runtime_error) << "who has parted with the player is gone from the list";
    driver.TapButton(*Popup::Instance->Panel);
    GoBack();

    // The same for an invitation: it has to be there when the page opens, so that its row is
    // drawn, and is withdrawn before the click on Accept.
    server.ChangePlayer(own, [&](localserver::Player& player) {
        player.Friendships = {{.PLY_ID = own, .FSI_FRDPLY_ID = other, .FSI_STATUS = FriendshipInfoStatusEnum::Invited}};
    });
    OpenFromMenu("好友");
    driver.Tap("結識好友");
    driver.Wait(0.5f);
    server.ChangePlayer(own, [](localserver::Player& player) { player.Friendships.clear(); });
    RowOf(other).OnClick(FriendTab::Accept);
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Sees(Localization::Get("Error_NoFriends")); }));
    driver.Wait(0.5f);
    EXPECT_THROW(RowOf(other), std::runtime_error) << "who has taken back his invitation";
    EXPECT_TRUE(driver.Sees("以 UID 尋人")) << "the view stays";
}

TEST_F(SocialLife, FriendsHaveABout) {
    Start();
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("踏入江湖"); }));
    GameManagerAccount::Instance->TransferCodeLogin("HUNDREDDAYS", [] { GameManagerFlow::Instance->StartGameLogin(); }, {});
    ReachStartMenu();
    OpenFromMenu("好友");
    TakePicture("bout-friends.png");
    // Leads from a character's ID to its sprite, which is what the battle shows of a combatant.
    const auto looks = [](int person) { return GameData::Instance()->GetCharTemplate(person)->CharSpriteID; };
    const int ownLooks = looks(data().FindCharacter(data().playerInfo.PLY_RepresentativeID)->PCR_CharacterID);
    // The rival must look different from the player. With equal sprites, the two checks in the
    // battle would pass even if the sides were swapped.
    const auto rival = std::ranges::find_if(data().Friendships, [&](const FriendshipInfoCollection& each) {
        return looks(each.playerInfo->PLY_RepresentativeCharacterID) != ownLooks;
    });
    ASSERT_NE(rival, data().Friendships.end());
    const int rivalLooks = looks(rival->playerInfo->PLY_RepresentativeCharacterID), rivalID = rival->friendshipInfo.FSI_FRDPLY_ID;
    // Gives the rival's first character a new ID and makes it his representative: with a last ID
    // of 12, both become 13. The client still holds the old ID, so the first challenge is turned
    // down. Only IDs change, so the looks noted above are still expected.
    server.ChangePlayer(rivalID, [](localserver::Player& player) {
        player.Info.PLY_RepresentativeID = player.Characters.front().PCR_ID = ++player.LastCharacterID;
    });
    RowOf(rivalID).OnClick(FriendTab::Spar);
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Sees("對方已換了代表角色"); })) << testing::PrintToString(driver.Texts());
    driver.Wait(0.5f);
    driver.TapButton(*Popup::Instance->Panel);
    driver.Wait(0.5f);
    // The refusal has brought the new representative to the client, so the same click now leads
    // into the battle.
    RowOf(rivalID).OnClick(FriendTab::Spar);
    ASSERT_TRUE(driver.WaitUntil([] { return IsPlayersMove(); }, 60)) << testing::PrintToString(driver.Texts());
    EXPECT_EQ(Battle().CurrentCombatant(true).CharacterSpriteID, ownLooks);
    EXPECT_EQ(Battle().CurrentCombatant(false).CharacterSpriteID, rivalLooks);
    driver.Wait(0.5f);
    TakePicture("bout.png");
    // Atomic, so that a log line written on another thread can set it. Once true it stays true,
    // however many lines follow.
    std::atomic<bool> isRefused = false;
    // Listening starts here, after the refusal that was provoked above, which therefore can't
    // count. From now until the end of the test, a line with " refused " means that the server
    // didn't take something, such as the report of the bout.
    const LogCapture refusals([&](LogLevel, std::string_view line) { isRefused = isRefused || line.find(" refused ") != line.npos; });
    FightToTheEnd(driver);
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("點擊離開"); }));
    EXPECT_FALSE(isRefused) << "the report names whom it was against";
    TakePicture("bout-end.png");
    driver.Tap("點擊離開");
    ReachStartMenu();
    TakePicture("bout-after.png");
    EXPECT_EQ(Music(), "StartMenu");
}

TEST_F(SocialLife, ABoutInTheMiddleOfADayLeadsBackIntoIt) {
    Start();
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("踏入江湖"); }));
    GameManagerAccount::Instance->TransferCodeLogin("HUNDREDDAYS", [] { GameManagerFlow::Instance->StartGameLogin(); }, {});
    ReachStartMenu();
    // The bout is to start from within a day, so a character's game is loaded first. 認真工作 within
    // reach shows that the day has begun.
    GameManagerFlow::Instance->StartLoadGame(data().PlayerCharacters.front().PCR_ID);
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("認真工作"); }, 60)) << testing::PrintToString(driver.Texts());
    driver.Wait(1);
    OpenFromMenu("好友");
    driver.Tap("切磋");
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("撤退"); }, 60)) << testing::PrintToString(driver.Texts());
    driver.Wait(4);
    // His friends may help there too.
    driver.Tap(Localization::Get("BattleScene_Help"));
    driver.Wait(0.5f);
    EXPECT_FALSE(driver.Sees(Localization::Get("BattleScene_HelpNone")));
    // One friend's name within reach is enough; the list need not show them all.
    EXPECT_TRUE(std::ranges::any_of(data().Friendships, [&](const auto& each) { return driver.Reach(each.playerInfo->PLY_Name); }));
    TakePicture("bout-helpers.png");
    driver.Tap(Localization::Get("UI_Close"));
    driver.Tap("撤退");
    driver.Wait(0.5f);
    EXPECT_TRUE(driver.Sees("走為上着"));
    EXPECT_FALSE(driver.Sees("逃命傷身")) << "a bout has no price";
    driver.Tap("取消");
    // Forces a defeat. Before each move the player is put down to 1 health and the rival back to
    // full, so neither healing nor a lucky blow can turn the fight. If neither a move nor the end
    // is reached, the ASSERT leaves the test instead of looping on.
    while (!UILoseBattle::IsShown()) {
        Battle().CurrentCombatant(true).HealthCurrent = 1;
        Battle().CurrentCombatant(false).HealthCurrent = Battle().CurrentCombatant(false).HealthMax;
        TakeFreeSlot(driver);
        ASSERT_TRUE(ReachMoveOrEnd(driver)) << testing::PrintToString(driver.Texts());
    }
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("點擊離開"); }, 10)) << "a lost bout needs no pills";
    driver.Tap("點擊離開");
    // The way out leads back to the day's work and not to the start menu, from where the other
    // bout began.
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Reach("認真工作"); }, 60)) << testing::PrintToString(driver.Texts());
    driver.Wait(1);
    TakePicture("bout-back-at-work.png");
}

TEST_F(SocialLife, AllLettersAreClaimedWithAFullBagToo) {
    Begin("phone");
    server.ChangePlayer(PlayerID(), [](localserver::Player& player) {
        // The letter is taken by value because a changed copy is added to the same list. Adding
        // may move the list's elements, so the loop must not go on afterwards: the return right
        // after it is needed. The bag gets 999 less the letter's amount: for 5 pieces it holds
        // 994, the first letter fills it to 999, and its twin finds no room.
        for (dbplayermail mail : player.Mails)
            for (const NetworkItem& item : mail.AttachmentItem())
                if (item.Type == NetworkItemEnum::Item) {
                    // There is room for one of two such letters.
                    player.Items.push_back({.PLY_ID = player.ID(), .ITM_ItemID = item.ID, .ITM_ItemAmount = 999 - item.Amount});
                    // The copy needs an ID of its own, as letters are looked up by it.
                    mail.PMA_PLYMAIL_ID = ++player.LastID;
                    player.Mails.push_back(mail);
                    return;
                }
    });
    // Logs in again, so that the client loads the fuller bag and the added letter.
    Begin("phone");
    EXPECT_EQ(UITopPanel::Instance->Panel[TopPanel::Menu][TopPanel::Mail][MenuEntry::Count].Text(),
              std::to_string(data().CurrentUnreadMailCount));
    OpenFromMenu("信箱");
    ASSERT_TRUE(driver.WaitUntil([&] { return UIMailBox::Instance->IsPanelShown(); }));
    driver.Wait(0.6f);
    TakePicture("mail.png");
    const SceneObject& list = UIMailBox::Instance->Panel[MailBox::Letters];
    // The ID is kept rather than the row, as the list is drawn anew while letters change.
    const int dear = list.Child(0)->Get<UIElement>()->EntryID;
    driver.Tap(*list.Child(0));
    driver.Wait(0.6f);
    TakePicture("mail-letter.png");
    // Keep is a switch. Pressing it three times tries both directions and leaves the letter
    // important, which the deletion further down relies on.
    for (const bool isKept : {true, false, true}) {
        UIMailBox::Instance->Panel[MailBox::Letter].OnClick(MailBox::Keep);
        EXPECT_TRUE(driver.WaitUntil([&] { return data().GetDbplayermail(dear)->Important() == isKept; }));
    }
    GoBack();
    driver.Wait(0.3f);
    driver.Tap("全部領取");
    driver.Wait(0.6f);
    TakePicture("mail-full.png");
    EXPECT_TRUE(driver.Sees("封信的附件超出物品上限"));
    driver.TapButton(*Popup::Instance->Panel);
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Sees("信件附件"); }));
    driver.Wait(0.6f);
    TakePicture("mail-claimed.png");
    // Rewards may come on several panels, one after the other, and each takes a step back. The
    // limit of 20 keeps a panel that won't close from holding the test forever.
    for (int i = 0; i < 20 && UIRewardPanel::Instance->IsPanelShown(); ++i) {
        GoBack();
        driver.Wait(0.6f);
    }
    // A letter with attachments must no longer be merely read, whether its claim went well or
    // found no room.
    for (const dbplayermail& mail : data().playermails)
        EXPECT_TRUE(mail.AttachmentItem().empty() || mail.PMA_MailStatus != MailStatus::Read) << mail.PMA_PLYMAIL_ID;
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Sees("背包滿了"); }, 3)) << "what found no room is still there";
    driver.Tap("刪除已讀");
    driver.Wait(0.6f);
    // Null if the client has dropped the letter; a letter can also remain with the status Delete.
    // Both would mean that it was thrown away.
    const dbplayermail* left = data().GetDbplayermail(dear);
    EXPECT_TRUE(left && left->PMA_MailStatus != MailStatus::Delete) << "it is important";
    TakePicture("mail-after.png");
    GoBack();
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Reach("主頁"); }));
}

TEST_F(SocialLife, LettersThatAreNotGrantedAreCounted) {
    Begin("phone");
    OpenFromMenu("信箱");
    ASSERT_TRUE(driver.WaitUntil([&] { return UIMailBox::Instance->IsPanelShown(); }));
    driver.Wait(0.6f);
    EXPECT_TRUE(driver.Sees("入職通知")) << "its text comes apart from the letter";
    // Another device was faster.
    server.ChangePlayer(PlayerID(), [](localserver::Player& player) {
        // Marks the first letter with attachments as redeemed on the server alone. The client
        // still counts it among those to claim, so exactly one claim is turned down while the
        // others go through.
        const auto gift = std::ranges::find_if(player.Mails, [](const dbplayermail& mail) { return !mail.AttachmentItem().empty(); });
        gift->PMA_MailStatus = MailStatus::Redeemed;
    });
    driver.Tap("全部領取");
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Sees("有1封信的附件未能領取"); })) << testing::PrintToString(driver.Texts());
    driver.Wait(0.6f);
    driver.TapButton(*Popup::Instance->Panel);
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Sees("信件附件"); }));
    driver.Wait(0.6f);
    // Steps back through the reward panels until the note about the remaining letter appears, at
    // most 20 times.
    for (int i = 0; i < 20 && !driver.Sees("還有1封信的附件留在信箱"); ++i) {
        GoBack();
        driver.Wait(0.6f);
    }
    driver.TapButton(*Popup::Instance->Panel);
    driver.Wait(0.6f);
    EXPECT_TRUE(driver.Reach("刪除已讀")) << testing::PrintToString(driver.Texts());
}

TEST_F(SocialLife, AGiftStaysInItsLetterUntilItIsTaken) {
    Begin("phone");
    OpenFromMenu("信箱");
    ASSERT_TRUE(driver.WaitUntil([&] { return UIMailBox::Instance->IsPanelShown(); }));
    driver.Wait(0.6f);
    constexpr int ticket = 19994;
    // Compares the ID of each attachment with the ticket's, so a letter with other gifts as well
    // is found too.
    const auto hasTickets = [&](const dbplayermail& mail) {
        return std::ranges::count(mail.AttachmentItem(), ticket, &NetworkItem::ID) > 0;
    };
    const int gift = std::ranges::find_if(data().playermails, hasTickets)->PMA_PLYMAIL_ID;
    for (SceneObject* row : UIMailBox::Instance->Panel[MailBox::Letters].Children())
        if (auto* tab = row->Get<UIElement>(); tab && tab->EntryID == gift) {
            tab->OnClick(MailEntry::Open);
            break;
        }
    driver.Wait(1);
    // The true amount is remembered, because the next line fills the bag in the client's data
    // only. At 999 nothing more fits, and the claim must stop with a message. The amount is put
    // back afterwards, as the last check counts from it.
    const int tickets = GameManagerItems::GetItemAmount(ticket);
    data().SyncPlayerItemAmount(ticket, 999);
    UIMailBox::Instance->Panel[MailBox::Letter].OnClick(MailBox::Claim);
    driver.Wait(0.5f);
    EXPECT_TRUE(driver.Sees(Localization::Get("Inventory_MaxItemCapacityReached"))) << testing::PrintToString(driver.Texts());
    data().SyncPlayerItemAmount(ticket, tickets);
    GoBack();
    GoBack();
    // The letter has been opened, but its gift is still inside. It must not count as a read letter
    // that can be deleted, and so there is nothing to delete.
    driver.Tap("刪除已讀");
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Sees("沒有可刪除的已讀信件。"); })) << testing::PrintToString(driver.Texts());

    // It could not be granted before.
    for (dbplayermail& mail : data().playermails)
        mail.PMA_MailStatus = mail.PMA_PLYMAIL_ID == gift ? MailStatus::RedeemError : MailStatus::Redeemed;
    // In the client's data, this letter is now the one whose claim failed and the others are done
    // with. So claiming everything can only bring this one, which shows that a failed letter is
    // tried again.
    driver.Tap("全部領取");
    EXPECT_TRUE(driver.WaitUntil([] { return UIRewardPanel::Instance->IsPanelShown(); })) << testing::PrintToString(driver.Texts());
    // The letter holds two tickets, and they must arrive once.
    EXPECT_EQ(GameManagerItems::GetItemAmount(ticket), tickets + 2);
}

TEST_F(SocialLife, AllFriendsGetAGiftAndOneIsAFriendNoMore) {
    Start();
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("踏入江湖"); }));
    GameManagerAccount::Instance->TransferCodeLogin("HUNDREDDAYS", [] { GameManagerFlow::Instance->StartGameLogin(); }, {});
    ReachStartMenu();
    OpenFromMenu("好友");
    UIElement& page = *UIFriends::Instance->Panel;
    page.OnClick(Friends::SendAll);
    // Looks at the count of gifts sent, so it holds for a friend as soon as the client has taken
    // in the answer for him.
    const auto hasGift = [](const FriendshipInfoCollection& each) { return each.friendshipInfo.FSI_DailyRewardSendCount > 0; };
    EXPECT_TRUE(driver.WaitUntil([&] { return std::ranges::all_of(data().Friendships, hasGift); }));

    // Both are noted before the deletion, which changes the list that they are read from.
    const int friends = static_cast<int>(data().Friendships.size()), leaving = data().Friendships.front().friendshipInfo.FSI_FRDPLY_ID;
    driver.Wait(0.5f);
    EXPECT_FALSE(RowOf(leaving)[FriendTab::SendButton].Shown());
    // Names the friend as one whose gift didn't go out. His button must come back, while the
    // sending itself isn't repeated.
    UIFriends::Instance->RefreshGiftSentStatus({leaving});
    EXPECT_TRUE(RowOf(leaving)[FriendTab::SendButton].Shown());
    // Turns the page to removing friends before a row is asked to delete.
    page.OnClick(Friends::RemoveFriends);
    driver.Wait(0.5f);
    RowOf(leaving).OnClick(FriendTab::Delete);
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Sees(Localization::Get("DeleteFriendCompleted")); }))
        << testing::PrintToString(driver.Texts());
    EXPECT_THROW(RowOf(leaving), std::runtime_error);
    // The head of the page must follow: with 30 friends before, the text now starts with "29/".
    EXPECT_TRUE(page[Friends::Count].Text().starts_with(std::to_string(friends - 1) + "/"));
}

TEST_F(SocialLife, ALetterCountsUntilItsTimeIsOver) {
    Begin("phone");
    server.ChangePlayer(PlayerID(), [](localserver::Player& player) {
        // Counted from the server's time, which also decides when the letter ends. The new login
        // and the opening of the mailbox have to fit into these 20 seconds, or the full number is
        // never seen.
        player.Mails.front().PMA_MailExpireDate = NetworkManager::Instance->GetServerTimeAction() + TimeSpan::FromSeconds(20);
    });
    Begin("phone");
    OpenFromMenu("信箱");
    ASSERT_TRUE(driver.WaitUntil([&] { return UIMailBox::Instance->IsPanelShown(); }));
    const int letters = static_cast<int>(data().playermails.size());
    // The slash belongs to the comparison: without it, 1 would also match a text that starts with
    // 12.
    const auto counts = [&](int count) { return UIMailBox::Instance->Panel[MailBox::Count].Text().starts_with(ToText(count) + "/"); };
    EXPECT_TRUE(driver.WaitUntil([&] { return counts(letters); }));
    // Nothing is tapped in between, so the open page has to notice by itself that the time is
    // over. The 30 seconds leave some to spare after the letter's 20.
    EXPECT_TRUE(driver.WaitUntil([&] { return counts(letters - 1); }, 30)) << UIMailBox::Instance->Panel[MailBox::Count].Text();
}

TEST_F(SocialLife, ALetterIsClaimedAndThrownAway) {
    Begin("phone");
    OpenFromMenu("信箱");
    ASSERT_TRUE(driver.WaitUntil([&] { return UIMailBox::Instance->IsPanelShown(); }));
    driver.Wait(0.6f);
    const auto gift = std::ranges::find_if(data().playermails, [](const dbplayermail& mail) { return !mail.AttachmentItem().empty(); });
    ASSERT_NE(gift, data().playermails.end());
    // The ID is kept, since claiming and deleting change the list that gift points into.
    const int letter = gift->PMA_PLYMAIL_ID;
    std::string text = data().GetMailBody(*gift, LanguageE::ZH);
    // Labels show the text without its markup, so only the part before the first tag is compared.
    // Without a '<', find gives npos, and the smaller value is the full size: nothing is cut off.
    text.resize(std::min(text.size(), text.find('<')));  // up to the first colour
    for (SceneObject* row : UIMailBox::Instance->Panel[MailBox::Letters].Children())
        if (const auto* tab = row->Get<UIElement>(); tab && tab->EntryID == letter) driver.Tap(*row);
    driver.Wait(0.6f);
    EXPECT_TRUE(driver.Sees(text)) << text << testing::PrintToString(driver.Texts());
    UIElement& open = UIMailBox::Instance->Panel[MailBox::Letter];
    open.OnClick(MailBox::Claim);
    ASSERT_TRUE(driver.WaitUntil([] { return UIRewardPanel::Instance->IsPanelShown(); })) << testing::PrintToString(driver.Texts());
    EXPECT_EQ(data().GetDbplayermail(letter)->PMA_MailStatus, MailStatus::Redeemed);
    driver.Wait(1);
    // Closes the reward panel only. The letter below it stays open, and the deletion is asked of
    // that same panel.
    GoBack();
    driver.Wait(0.5f);
    open.OnClick(MailBox::Delete);
    driver.Wait(0.5f);
    // The attachments are already redeemed, so the general question is right and no warning about
    // lost gifts is due.
    EXPECT_TRUE(driver.Sees(Localization::Get("MailPanel_DeleteMailGeneral"))) << "nothing in it is lost";
    driver.TapButton(*Confirmation::Instance->Panel);
    EXPECT_TRUE(driver.WaitUntil([&] {
        const dbplayermail* left = data().GetDbplayermail(letter);
        return !left || left->PMA_MailStatus == MailStatus::Delete;
    })) << testing::PrintToString(driver.Texts());
}

TEST_F(SocialLife, AnInvitationIsDeclined) {
    Begin("phone");
    const int first = PlayerID();
    Begin("tablet");
    const int second = PlayerID();
    // Replaces the first player's friends on the server and then invites him from the tablet,
    // which is the one logged in. The list comes by value so that it can be swapped in.
    const auto changeFriends = [&](std::vector<dbFriendshipInfo> friends) {
        server.ChangePlayer(first, [&](localserver::Player& player) { player.Friendships.swap(friends); });
        UIFriends::Instance->SubmitFriendInvitation(first, "");
    };
    // As many agreed friendships as are allowed, so there is no place for one more. The records
    // name nobody, as their number is what matters here.
    changeFriends(std::vector(GameValues::MaxFriendCount, dbFriendshipInfo{.FSI_STATUS = FriendshipInfoStatusEnum::Agree}));
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Sees(Localization::Get("Error_FriendListFull")); })) << "the other's";
    driver.Tap("確定");
    // With an empty list the same invitation goes through, which shows that the full list alone
    // was in the way.
    changeFriends({});
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Sees(Localization::Get("Friend_InvitationSuccess")); }));
    Begin("phone");
    OpenFromMenu("好友");
    driver.Tap("結識好友");
    driver.Wait(0.5f);
    // A missing record counts as not invited, so the wait at the end is content whether declining
    // removes the record or gives it another status.
    const auto isInvited = [&] {
        const dbFriendshipInfo* known = data().GetFriendshipInfo(second);
        return known && known->FSI_STATUS == FriendshipInfoStatusEnum::Invited;
    };
    // Without this check, the wait after declining would also pass if the invitation had never
    // arrived.
    ASSERT_TRUE(isInvited());
    RowOf(second).OnClick(FriendTab::Decline);
    EXPECT_TRUE(driver.WaitUntil([&] { return !isInvited(); })) << testing::PrintToString(driver.Texts());
}

TEST_F(SocialLife, OthersAreProposedAndThenAPause) {
    Begin("phone");
    OpenFromMenu("好友");
    driver.Tap("結識好友");
    driver.Wait(0.5f);
    UIElement& page = *UIFriends::Instance->Panel;
    // The list also has rows that stand for no player. They have no ID above 0 and are left out.
    const auto proposed = [&] {
        std::vector<int> players;
        for (SceneObject* row : page[Friends::List].Children())
            if (auto* tab = row->Get<UIElement>(); tab && tab->EntryID > 0) players.push_back(tab->EntryID);
        return players;
    };
    const std::vector<int> before = proposed();
    ASSERT_FALSE(before.empty());
    page.OnClick(Friends::ProposeOthers);
    // The button rests for 5 seconds after new players were proposed, and the text counts them
    // down.
    ASSERT_TRUE(driver.WaitUntil([&] { return page[Friends::Pause].Text() == "5"; }));
    EXPECT_FALSE(page[Friends::ProposeButton].Interactable());
    const std::vector<int> others = proposed();
    EXPECT_NE(others, before);
    EXPECT_FALSE(others.empty());
    // Slightly more than the pause, so that its last second is over as well.
    driver.Wait(5.1f);
    EXPECT_TRUE(page[Friends::ProposeButton].Interactable());
    EXPECT_EQ(page[Friends::Pause].Text(), "");

    // Cut only now, when the pause has ended and the button can be pressed again. The request then
    // fails, and up to 60 seconds are allowed for the client to give up.
    CutLine();
    page.OnClick(Friends::ProposeOthers);
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Sees(Localization::Get("Please Try again later")); }, 60));
    EXPECT_EQ(proposed(), others) << "they stay";
    // A failed request must start no pause: the button is free at once, unlike after the success
    // above.
    EXPECT_TRUE(page[Friends::ProposeButton].Interactable()) << "to try again at once";
    MendLine();
}

TEST_F(SocialLife, ALetterComesWhileTheGameRuns) {
    Begin("phone");
    // Counts after the mailbox has been opened, as that is when the client learns of new letters.
    // It then steps back, so that the system menu can be used by the next call.
    const auto letters = [&] {
        OpenFromMenu("信箱");
        driver.Await("the letters", [] { return UIMailBox::Instance->IsPanelShown(); });
        driver.Wait(1);
        GoBack();
        driver.Wait(0.5f);
        return data().playermails.size();
    };
    const size_t before = letters();
    bool isRight = false;
    GameManagerAccount::Instance->RedeemPromoCode("GOODMORNING", [&] { isRight = true; }, {});
    ASSERT_TRUE(driver.WaitUntil([&] { return isRight; }));
    EXPECT_EQ(letters(), before + 1);
    // Either request must refill an emptied list completely, including the letter that came with
    // the code. The list is cleared in each round, so the second can't live on what the first has
    // brought.
    for (const auto request : {APIRequestFunc::GetAvailableMail_New, APIRequestFunc::GetAvailableMail_All}) {
        data().playermails.clear();
        bool isThere = false;
        GameFlow::Get().StartMultiRequests([&] { isThere = true; }, {}, {request});
        ASSERT_TRUE(driver.WaitUntil([&] { return isThere; }));
        EXPECT_EQ(data().playermails.size(), before + 1) << Name(request);
    }
}

}  // namespace
}  // namespace sorvane
