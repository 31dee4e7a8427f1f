/*
 * Tests friends, letters, login gifts and the ranking with data put straight into the client's
 * copy of the server data, since no server answers here. A test first fills that data, then starts
 * a panel, and after that acts through taps or through OnClick with the layout's codes. Many
 * panels are opened by a small function kept in a variable, because TakePictures takes the same
 * function to bring the panel up again. Texts, row order and the visibility of single parts are
 * then compared with what the data should lead to.
 */
#include "../../Project.h"
#include "Menu.h"
#include "engine/Image.h"
#include "engine/InputField.h"
#include "engine/SceneObject.h"
#include "engine/UIElementTimer.h"
#include "game/GameManagerClock.h"
#include "game/GameManagerMail.h"
#include "layouts/Dialogs/TextInput.h"
#include "layouts/Menu/Friends.h"
#include "layouts/Menu/LoginGift.h"
#include "layouts/Menu/MailBox.h"
#include "layouts/UIPrefabs/FriendTab.h"
#include "layouts/UIPrefabs/ItemEntryBlock.h"
#include "layouts/UIPrefabs/MailEntry.h"
#include "localserver/ServerContent.h"
#include "screens/common/UIRewardPanel.h"
#include "screens/menu/UIFriends.h"
#include "screens/menu/UILoginGift.h"
#include "screens/menu/UIMailBox.h"
#include "screens/menu/UIRanking.h"
#include "ui/SlideShow.h"

namespace sorvane {

using layouts::Menu::MailBox, layouts::UIPrefabs::MailEntry, layouts::UIPrefabs::FriendTab, layouts::Menu::Friends,
    layouts::Menu::LoginGift, layouts::UIPrefabs::ItemEntryBlock;

namespace {

using Status = FriendshipInfoStatusEnum;

// Friends, letters and gifts as a server has sent them. None answers.
struct Social : testing::Test, GameStage {
    Social()
        : GameStage([](SceneInitializer& scene) {
              scene.AddScreen<UITopPanel>("Common/TopPanel");
              scene.AddScreen<UISettings>("Menu/Settings");
              scene.AddScreen<UIFriends>("Menu/Friends");
              scene.AddScreen<UIMailBox>("Menu/MailBox");
              scene.AddScreen<UIRanking>("Menu/Ranking");
              scene.AddScreen<UILoginGift>("Menu/LoginGift");
              scene.AddScreen<UIRewardPanel>("Common/RewardPanel");
              scene.AddScreen<TextInput>("Dialogs/TextInput");
              scene.AddScreen<SlideShow>("Dialogs/SlideShow");
          }) {
        texts.SetLanguage("ZH");
        data().playerInfo.PLY_ID = 100000001;
        data().configGame.MaxReceiveFSI_DailyRewardStamina = 50;
    }
    void TearDown() override { EXPECT_EQ(errors, std::vector<std::string>()); }

    ServerData& data() { return network.serverData; }
    // Adds one friendship seen from player 100000001, together with the other player's own data.
    // The three counts stand in another order than the fields they fill: gifts received, then
    // taken, then sent.
    void Know(int id, Status status, const char* name, int received = 0, int taken = 0, int sent = 0) {
        data().AddFriendship({.PLY_ID = 100000001,
                              .FSI_FRDPLY_ID = id,
                              .FSI_STATUS = status,
                              .FSI_DailyRewardCount = taken,
                              .FSI_DailyRewardSendCount = sent,
                              .FSI_DailyRewardReceiveCount = received},
                             Player(id, name));
    }
    static dbPlayerInfo Player(int id, const char* name) {
        dbPlayerInfo player;
        player.PLY_ID = id;
        player.PLY_Name = name;
        // Spreads the players over the characters 1001 to 1006 by their ID: 900000011 leaves 5
        // when divided by 6 and gets 1006, 900000012 leaves 0 and gets 1001.
        player.PLY_RepresentativeCharacterID = 1001 + id % 6;
        player.PLY_RepresentativeSkill = "20103~4";
        return player;
    }
    // Brings the texts that come with the content into the language the stage has at this moment,
    // with ZH for a name that LanguageE doesn't know. It is called anew at each opening, so that a
    // change of language in between is followed.
    void SetLanguage() { MultiLanguageString::SetLanuage(Parse<LanguageE>(texts.Language()).value_or(LanguageE::ZH)); }
    bool Sees(const char* text) {
        driver.Frames(20);
        return driver.Sees(text);
    }
};

TEST_F(Social, FriendsShowWhatCanBeDoneForThem) {
    Know(900000011, Status::Agree, "Night Shift Ken", 1);
    // One gift received, the same one taken, and one sent back: nothing is left to do for this
    // friend today, while the one above still has a gift to take and can be sent one.
    Know(900000012, Status::Agree, "茶餐廳常客", 1, 1, 1);
    Know(900000013, Status::Invited, "MissChan2001");
    Know(900000014, Status::WaitAgree, "天台釣魚王");
    data().playerInfo.PLY_DailyFSIRedeemStamina = 12;
    const auto open = [this] { UIFriends::Instance->StartFriendsPanel(); };
    open();
    EXPECT_TRUE(Sees("Night Shift Ken[900000011]"));
    // Counts the two friendships with Agree; the invited and the waiting one are left out. The
    // 12/50 below is another count, the stamina redeemed today against the daily maximum set in
    // the constructor.
    EXPECT_TRUE(driver.Sees("2/50"));
    EXPECT_TRUE(driver.Sees("12/50")) << "gifts of today";
    EXPECT_TRUE(driver.Sees("今天已送"));
    EXPECT_FALSE(driver.Sees("MissChan2001[900000013]"));
    EXPECT_EQ(manager().GetRedeemableFriendIDs(), std::vector{900000011});
    // The list can hold rows that are no friend, so a row counts here only if it has a UIElement
    // with an ID of the range used above.
    for (SceneObject* row : UIFriends::Instance->Panel[Friends::List].Children())
        if (auto* tab = row->Get<UIElement>(); tab && tab->EntryID > 900000000) {
            EXPECT_EQ((*tab)[FriendTab::SendButton].Shown(), tab->EntryID == 900000011) << tab->EntryID;
            // Full red stands for an icon in its own colour. Both friends have sent a gift, but
            // the colour is left to the one whose gift is still waiting.
            EXPECT_EQ((*tab)[FriendTab::GiftIcon].Color().r == 1, tab->EntryID == 900000011) << "the other one's was taken";
        }
    TakePictures("Friends", open);
    driver.Tap("刪除好友");
    driver.Frames(10);
    TakePictures("FriendsDelete", [&] {
        open();
        UIFriends::Instance->Panel->OnClick(Friends::RemoveFriends);
    });
}

TEST_F(Social, WhatWouldBeInVainIsRefused) {
    Know(900000011, Status::Agree, "Ken", 1);
    UIFriends::Instance->StartFriendsPanel();
    const auto claim = [](UIElement& page) { page.OnClick(Friends::ClaimAll); };
    claim(*UIFriends::Instance->Panel);
    EXPECT_TRUE(Sees("行動點已滿，精力正旺！"));
    // After this the stamina no longer counts as full, so the next claim gets past the first
    // refusal and meets the second: 50 points redeemed today out of the 50 allowed.
    data().SyncStamina(network.GetServerTimeAction() + TimeSpan::FromSeconds(60000), 0);
    data().playerInfo.PLY_DailyFSIRedeemStamina = 50;
    claim(*UIFriends::Instance->Panel);
    EXPECT_TRUE(Sees("今天從好友領取的行動點已達上限。"));
    for (SceneObject* row : UIFriends::Instance->Panel[Friends::List].Children())
        if (auto* tab = row->Get<UIElement>(); tab && tab->EntryID == 900000011) tab->OnClick(FriendTab::Spar);
    EXPECT_TRUE(Sees(Localization::Get("Friend_NoRepresentative").c_str())) << "nobody stands for him";
}

TEST_F(Social, AnIdIsCheckedBeforeAnybodyIsAsked) {
    Know(900000011, Status::Agree, "Ken");
    // A name can contain markup. The answer below shows its first bracket as a full-width sign, so
    // the name is read as plain text and can't change the size of the message.
    Know(900000012, Status::Agree, "<size=400>I");
    UIFriends::Instance->StartFriendsPanel();
    const struct {
        const char *Input, *Answer;
    } cases[] = {
        {"12345678", "UID 不正確，請核對後再試。"},  {"012345678", "UID 不正確，請核對後再試。"},
        {"no number", "UID 不正確，請核對後再試。"}, {"100000001", "和自己做朋友是好事，但不用邀請。"},
        {"900000011", "Ken已經是你的好友。"},        {"900000012", "＜size=400>I已經是你的好友。"},
    };
    // The cases go from the form of the ID to its meaning: eight digits, nine digits with a
    // leading zero, no digits, the player's own ID, and two who are friends already. In each case
    // the answer must come without a reply from a server.
    for (const auto& test : cases) {
        UIFriends::Instance->Panel->OnClick(Friends::FindByID);
        driver.Wait(0.5f);
        driver.Tap(TextInput::Instance->Panel[layouts::Dialogs::TextInput::Input].Object());
        driver.Type(test.Input);
        driver.TapButton(*TextInput::Instance->Panel);
        EXPECT_TRUE(Sees(test.Answer)) << test.Input;
        // Some answers may come in a Popup, which has to be closed before the next round. Without
        // one, going back would act on the friends page instead.
        if (Popup::Instance->IsPanelShown()) driver.Back();
        // The first three cases share one answer. If it were still on the page, the next round
        // would find the old text and prove nothing.
        driver.Wait(4);
    }
    // IDs 900000100 to 900000148 make 49 friends more, 51 with the two above. The refusal then
    // comes on the click itself, before an ID can be typed.
    for (int id = 900000100; id < 900000149; ++id) Know(id, Status::Agree, "Ken");
    UIFriends::Instance->Panel->OnClick(Friends::FindByID);
    EXPECT_TRUE(Sees("好友名單已滿，先道個別再結識新知吧。"));
}

TEST_F(Social, LettersStandInOrderAndOpen) {
    const localserver::ServerContent content(InProject("content"));
    for (const dbmailtext& text : content.MailTexts) data().mailtexts[text.MT_ID] = text;
    const DateTime now = GameManagerClock::ServerTimeRef();
    int id = 0;
    for (const dbMasterMail& mail : content.Mails) {
        // The ID is raised only on the next line, so the first letter gets now and ID 1, the
        // second one second more and ID 2. Later letters thus have both a higher ID and a later
        // time.
        dbplayermail own = dbplayermail::FromMasterMail(100000001, mail, now + TimeSpan::FromSeconds(id));
        own.PMA_PLYMAIL_ID = ++id;
        // Makes letters 3, 6 and 9 read, 4 redeemed and the others new. Number 3 is also marked
        // important, to see whether that moves it in the list.
        own.PMA_MailStatus = id % 3 == 0 ? MailStatus::Read : id == 4 ? MailStatus::Redeemed : MailStatus::None;
        own.PMA_Important = id == 3;
        data().AddPlayerMail(own);
    }
    // A copy of the first letter, with an ID of its own and an end one second in the past. It is
    // still listed and counted below.
    dbplayermail late = data().playermails.front();
    late.PMA_PLYMAIL_ID = ++id;
    late.PMA_MailExpireDate = now - TimeSpan::FromSeconds(1);
    data().AddPlayerMail(late);
    // Marks the letters as fetched already, as there is no server here to fetch them from.
    GameManagerMail::HasGetAllMail = true;
    // The way back from a letter shows the list anew.
    const auto open = [this] {
        SetLanguage();
        UIMailBox::Instance->Panel[MailBox::Letter].OnClick(MailBox::Close);
    };
    open();
    driver.Wait(1);
    std::vector<int> order;
    for (SceneObject* row : UIMailBox::Instance->Panel[MailBox::Letters].Children()) {
        const auto* tab = row->Get<UIElementTimer>();
        // A row without a UIElementTimer is no letter and is written down as 0, which shows where
        // the list is divided.
        order.push_back(tab ? tab->EntryID : 0);
    }
    // New letters stand before the dividing row, read and redeemed ones after it, with higher IDs
    // first in both groups. Letter 3 stays last although it is important.
    EXPECT_EQ(order, (std::vector{10, 8, 7, 5, 2, 1, 0, 9, 6, 4, 3}));
    const Label& count = UIMailBox::Instance->Panel[MailBox::Count];
    // Ten letters, of which 3, 6 and 9 are read and 4 is redeemed; this leaves six unread, the
    // expired copy among them.
    EXPECT_EQ(count.Text(), "10/99  （未讀6）");
    TakePictures("MailBox", open);
    for (const int mail : {3, 4}) {
        const auto openLetter = [&] {
            open();
            driver.Frames(3);
            for (SceneObject* row : UIMailBox::Instance->Panel[MailBox::Letters].Children())
                if (auto* tab = row->Get<UIElement>(); tab && tab->EntryID == mail) return tab->OnClick(MailEntry::Open);
        };
        openLetter();
        driver.Wait(0.5f);
        EXPECT_TRUE(UIMailBox::Instance->Panel[MailBox::Letter].Object().Shown());
        EXPECT_EQ(count.Text(), "10/99  （未讀6）") << "the same over an open letter";
        TakePictures("Mail" + std::to_string(mail), openLetter);
        UIMailBox::Instance->Panel[MailBox::Letter].OnClick(MailBox::Delete);
        driver.Wait(0.5f);
        EXPECT_TRUE(driver.Sees(Localization::Get("MailPanel_DeleteMailGeneral"))) << "nothing in it is lost";
        // The first step back leaves the question without deleting, the second leaves the letter.
        // The mailbox stays open for the next round and is closed after the loop.
        driver.Back();
        driver.Back();
        EXPECT_FALSE(UIMailBox::Instance->Panel[MailBox::Letter].Object().Shown());
    }
    driver.Back();
    EXPECT_FALSE(UIMailBox::Instance->IsPanelShown());
    data().SetPlayerMails({});
    TakePictures("MailBoxEmpty", open);
}

TEST_F(Social, EachCalendarOfGiftsIsShownOnce) {
    const localserver::ServerContent content(InProject("content"));
    OrderedMap<int, OrderedMap<int, dbLoginGift>> schedules;
    // Sorts the gifts by calendar and then by day, the form the panel takes. A second gift for the
    // same calendar and day would replace the first.
    for (const dbLoginGift& gift : content.LoginGifts) schedules[gift.LGF_Group][gift.LGF_Day] = gift;
    int ends = 0;
    const auto open = [&](OrderedMap<int, dbLoginGift_Player> progress) {
        SetLanguage();
        UILoginGift::Instance->StartLoginGiftPanel(schedules, progress, [&] { ++ends; });
        driver.Wait(1.5f);
    };
    // Calendar 9 is not in the schedules. With nothing to show, the panel has to report its end at
    // once, or whoever waits for it would wait for good.
    open({{9, {.LGP_Day = 1}}});
    EXPECT_EQ(ends, 1) << "there is no such series";
    // Of these three, 1 and 3 are shown one after the other and the unknown 9 is passed over. The
    // end is reported once, after the last, so ends stays at 1 until the second calendar is left.
    open({{1, {.LGP_Day = 3}}, {9, {}}, {3, {.LGP_Day = 16}}});
    EXPECT_TRUE(driver.Sees("準時返工獎"));
    EXPECT_TRUE(driver.Sees(Localization::Get("LoginGift_MonthCardPromo")));
    // Children count from 0 and days from 1: with day 3 reached, child 2 is today's gift and child
    // 3 tomorrow's.
    const UIElement& today = *UILoginGift::Instance->Panel[LoginGift::Days].Child(2)->Get<UIElement>();
    const UIElement& tomorrow = *UILoginGift::Instance->Panel[LoginGift::Days].Child(3)->Get<UIElement>();
    EXPECT_TRUE(today[ItemEntryBlock::Checked].Shown() && !today[ItemEntryBlock::Shade].Shown());
    EXPECT_TRUE(!tomorrow[ItemEntryBlock::Checked].Shown() && tomorrow[ItemEntryBlock::Shade].Shown());
    driver.Back();
    EXPECT_TRUE(Sees("月曆獎"));
    EXPECT_EQ(ends, 1);
    driver.Wait(1.5f);
    driver.Tap("繼續");
    EXPECT_EQ(ends, 2);
    EXPECT_FALSE(UILoginGift::Instance->IsPanelShown());

    // A month card makes more of the gifts that came, or will come, while it is held; other calendars know nothing of it.
    const DateTime now = network.GetServerTimeAction();
    data().SetMonthCard({{.MHC_ID = 5, .MHC_Days = 30, .MHC_LoginBonusScale = 2}});
    // The card runs from two days ago to nine days ahead and doubles the login gifts. With day 3
    // taken now, day 2 was yesterday and day 4 is tomorrow.
    data().SetPlayerMonthCard(
        dbPlayerMonthCard{.MHC_ID = 5, .MHC_ActiveDate = now - TimeSpan::FromDays(2), .MHC_EndDate = now + TimeSpan::FromDays(9)});
    data().EnableNewPlayerMonthCard(data().Monthcards.at(5));
    open({{1, {.LGP_Day = 3, .LGP_LastUpdate = now}}, {3, {.LGP_Day = 1, .LGP_LastUpdate = now}}});
    const auto amount = [](int day) {
        return (*UILoginGift::Instance->Panel[LoginGift::Days].Child(day - 1)->Get<UIElement>())[ItemEntryBlock::Count].Text();
    };
    // The amount expected is the one in the schedule times the scale, so the test holds when the
    // content changes its gifts.
    const auto gift = [&](int day, int scale) { return std::to_string(schedules[1][day].LGF_Attactment.front().Amount * scale); };
    EXPECT_EQ(amount(1), gift(1, 1)) << "taken before";
    EXPECT_EQ(amount(2), gift(2, 2)) << "with the card, which was renewed since";
    EXPECT_EQ(amount(3), gift(3, 2));
    EXPECT_EQ(amount(4), gift(4, 2));
    EXPECT_TRUE(driver.Sees(Localization::Get("LoginGift_MonthCardActive")));
    driver.Back();
    // The next calendar is number 3, which the card doesn't touch: its note is gone and its first
    // gift has the plain amount.
    EXPECT_FALSE(Sees(Localization::Get("LoginGift_MonthCardActive").c_str()));
    EXPECT_EQ(amount(1), std::to_string(schedules[3][1].LGF_Attactment.front().Amount));
    // Calendar 3 is still open from the check above. It has to go first, so that the pictures
    // start from a panel opened anew.
    UILoginGift::Instance->ForceQuit();
    TakePictures("LoginGift", [&] { open({{1, {.LGP_Day = 3}}}); });
    UILoginGift::Instance->ForceQuit();
    TakePictures("LoginGiftMonth", [&] { open({{3, {.LGP_Day = 16}}}); });
}

TEST_F(Social, TheRankingSaysThatNoneHasBegun) {
    const auto open = [] { UIRanking::Instance->StartRankingPanel(); };
    open();
    driver.Tap("公司");
    EXPECT_TRUE(Sees("榜單未開，人人都是第一。"));
    TakePictures("Ranking");
    driver.Back();
    EXPECT_FALSE(UIRanking::Instance->IsPanelShown());
}

}  // namespace
}  // namespace sorvane
