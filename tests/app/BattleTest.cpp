/*
 * Plays battles through the whole game and checks that they survive restarts, lost answers,
 * refused reports, new tables and other devices. Most tests call Begin to get a new character into
 * a tournament, then Move or Lose, then Start to close and reopen the game, and look at what the
 * next log-in offers. Two records matter throughout: the battle session saved on the device, and
 * the character and player kept by the server, which tests alter through ChangePlayer. What the
 * server's side was given reaches the game at the following log-in.
 */
#include <algorithm>
#include <iterator>
#include <set>

#include "BadLine.h"
#include "Battles.h"
#include "engine/Button.h"
#include "engine/Input.h"
#include "engine/Label.h"
#include "engine/SceneObjectExtensions.h"
#include "foundation/Json.h"
#include "game/GameManagerAccount.h"
#include "game/GameManagerBattle.h"
#include "game/GameManagerEvents.h"
#include "game/GameManagerFlow.h"
#include "game/GameManagerItems.h"
#include "layouts/Battle/End.h"
#include "layouts/Battle/Revival.h"
#include "layouts/Common/AdWatchOption.h"
#include "layouts/Common/TopPanel.h"
#include "localserver/Player.h"
#include "model/BattleSession.h"
#include "model/CharacterSave.h"
#include "model/GameData.h"
#include "model/GameEventData.h"
#include "model/SinglePlayerData.h"
#include "screens/common/AdWatchOption.h"
#include "screens/common/UIMultiScenePanel.h"
#include "screens/common/UIRewardPanel.h"
#include "screens/common/UITopPanel.h"
#include "screens/store/UIGameStore.h"
#include "screens/store/UIItemInventory.h"
#include "tables/Localization.h"
#include "tables/SystemText.h"
#include "ui/Confirmation.h"
#include "ui/Popup.h"
#include "ui/SliderValueInput.h"
#include "ui/UINotification.h"

namespace sorvane {

using layouts::Battle::End, layouts::Battle::Revival;

namespace {

struct Battles : Play {
    Battles() {
        newClient = [this] { return std::make_unique<BadClient>(trouble); };
    }
    // A tournament is the first thing that a new character does.
    void Begin() {
        Start();
        Register();
        CreateCharacter();
        // The office must be there before the battle is started by a direct call, since no button
        // is tapped for it.
        ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("認真工作"); }, 60));
        GameManagerBattle::Instance->StartTournamentBattle(1);
        ASSERT_TRUE(driver.WaitUntil([] { return BattleSceneUI::IsBattleUIActive(); }, 60));
        EXPECT_FALSE(UINotification::IsNotificationBusy()) << "what it has cost lies over the opponent's name";
        ASSERT_TRUE(Opens());
    }
    // True once the player may move, false after 90 in vain. Tests use it both to wait for a
    // battle to open and to wait for the next turn.
    bool Opens() {
        return driver.WaitUntil([] { return IsPlayersMove(); }, 90);
    }
    void Move() {
        ASSERT_TRUE(Opens()) << testing::PrintToString(driver.Texts());
        TakeFreeSlot(driver);
    }
    void Lose() {
        // The limit of 40 rounds keeps a battle that never ends from hanging the test.
        for (int i = 0; i < 40 && !UILoseBattle::IsShown(); ++i) {
            // Set anew before each move, so that whatever the player regained is gone and the next
            // hit that lands ends the battle.
            Battle().CurrentCombatant(true).HealthCurrent = 1;
            Move();
            ReachMoveOrEnd(driver);
        }
        driver.Wait(2);
    }
    void LogInAgain() {
        ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("開始遊戲"); }, 30)) << testing::PrintToString(driver.Texts());
        driver.Wait(1);
        driver.Tap("開始遊戲");
    }
    // Read afresh at each call, because the ID is known only after the log-in.
    static int PlayerID() { return NetworkManager::Instance->serverData.playerInfo.PLY_ID; }
    // The first event of the office that can be answered with a fight, and that answer. The character stands before it at the next
    // log-in.
    std::pair<int, int> FaceFight() {
        for (const GameEventData* event : GameData::Instance()->GetOfficeEvents()) {
            // The first option that names opponents is the one that leads to a fight; events
            // without such an option are passed over.
            const auto fight =
                std::ranges::find_if(event->Options, [](const EventOption& option) { return option.OpponentList.has_value(); });
            if (fight == event->Options.end()) continue;
            server.ChangePlayer(PlayerID(), [&](localserver::Player& player) {
                std::string& data = player.Characters.front().PCR_CharacterData;
                // The character is kept as JSON text, so it is parsed, changed in a few fields and
                // written back whole. The other fields keep what they had.
                CharDataRaw character = FromJson<CharDataRaw>(data).value();
                character.CurrentGameDayPhase = GameDayPhase::OfficeEvent;
                character.OngoingEvent = event->Type;
                character.OngoingEventID = event->EventID;
                // Only the fight is offered, so the event can't be answered in another way.
                character.OngoingEventOptions = {fight->OptionID};
                data = ToJson(character);
            });
            return {event->EventID, fight->OptionID};
        }
        // A pair of zeros means that no office event has a fight.
        return {};
    }

    Trouble trouble;
};

TEST_F(Battles, GoOnAfterTheGameWasClosed) {
    Begin();
    for (int i = 0; i < 3; ++i) Move();
    ASSERT_TRUE(Opens());
    // Round and health are noted while the player is to move, a point at which the resumed battle
    // also stops. Taken in the middle of a turn they could differ without any error.
    const int round = Battle().RoundNumber;
    const float health = Battle().CurrentCombatant(true).HealthCurrent;
    TakePicture("tournament.png");

    Start();
    driver.Tap("開始遊戲");
    // No character is chosen after the restart: the log-in itself must lead back into the battle.
    ASSERT_TRUE(Opens()) << testing::PrintToString(errors);
    EXPECT_EQ(Battle().RoundNumber, round);
    EXPECT_EQ(Battle().CurrentCombatant(true).HealthCurrent, health);
    driver.Wait(1);
    TakePicture("tournament-resumed.png");

    FightToTheEnd(driver);
    driver.Wait(2);
    TakePicture("tournament-end.png");
    // The fight may go either way. The button 放棄 is there only after a loss, so it tells which of
    // the two reports to expect.
    const bool isLost = driver.Reach("放棄");
    if (isLost) driver.Tap("放棄");
    const std::string note = Localization::Get(isLost ? SystemText::Combat_Loss_Unconsious : SystemText::Combat_Win_MoodReward);
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Sees(note); }, 20)) << testing::PrintToString(driver.Texts());
    driver.Wait(1);
    TakePicture("tournament-report.png");
    driver.Tap("點擊離開");
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("認真工作"); }, 60)) << testing::PrintToString(driver.Texts());
    EXPECT_FALSE(GameManagerBattle::Instance->LoadBattleSession()) << "the next battle begins with nothing of this one";
    EXPECT_EQ(errors, std::vector<std::string>());
}

// The server has agreed to a battle, and the game ends or the player leaves before it is there.
TEST_F(Battles, OneBeginsWhateverHappensToItsAnswer) {
    Start();
    Register();
    CreateCharacter();
    // This reads the game's own copy of the character, not the server's, so a change in it shows
    // that an answer has arrived.
    const auto record = [] { return NetworkManager::Instance->serverData.PlayerCharacters.front().PCR_CharacterData; };
    // Kept from before any battle, to put the character back after each case.
    const std::string data = record();
    const struct {
        const char* Name;
        bool IsTournament, IsKilled;
    } cases[] = {
        {"a tournament, and the game is killed", true, true},
        {"an event, and its answer is lost", false, false},
    };
    for (const auto& test : cases) {
        SCOPED_TRACE(test.Name);
        // FaceFight changes the server's record, so it has to come before the Start and log-in
        // that load it. The tournament needs no event and gets zeros.
        const auto [event, fight] = test.IsTournament ? std::pair(0, 0) : FaceFight();
        Start();
        LogInAgain();
        ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("角色"); }, 30));
        GameManagerFlow::Instance->StartLoadGame(NetworkManager::Instance->serverData.PlayerCharacters.front().PCR_ID);
        ASSERT_TRUE(driver.WaitUntil([] { return UIOfficeScene::Instance && UIOfficeScene::Instance->IsPanelShown(); }, 60));
        driver.Wait(1);
        if (!test.IsTournament) driver.Tap(Vector2{540, 960});  // the event opens
        // Taken after the event has opened, so that a later difference comes from the start of the
        // battle.
        const std::string before = record();
        if (!test.IsKilled) trouble.LostAnswers = 2;
        if (test.IsTournament)
            GameManagerBattle::Instance->StartTournamentBattle(1);
        else
            GameManagerEvents::Instance->OnEventCombatStart(*GameData::Instance()->GetEventData(event), fight);
        if (!test.IsKilled) {
            ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("要再試一次嗎？"); }, 60));
            driver.Wait(0.5f);
            driver.Tap("取消");
        } else {
            // The game is closed as soon as its copy of the record changes: the server has agreed
            // by then, but the battle has not been waited for.
            ASSERT_TRUE(driver.WaitUntil([&] { return record() != before; }));
            Start();
        }
        LogInAgain();
        ASSERT_TRUE(Opens()) << testing::PrintToString(driver.Texts());
        // The battle was never played, so it must open at its first round in both cases.
        EXPECT_EQ(Battle().RoundNumber, 1);
        // The battle is wiped from the server, character and flag alike. Otherwise the next case
        // would log in to this battle instead of the office.
        server.ChangePlayer(PlayerID(), [&](localserver::Player& player) {
            player.Characters.front().PCR_CharacterData = data;
            player.Info.PLY_BattleFlag = dbPlayerInfo::BattleFlag::Empty;
        });
    }
    EXPECT_EQ(errors, std::vector<std::string>());
}

// The server refuses it, though it waits for it: the next log-in takes the battle up at its end.
TEST_F(Battles, ARefusedReportIsNotLost) {
    const struct {
        const char* Name;
        void (*Change)(localserver::Player&);
    } cases[] = {
        {"another action was counted", [](localserver::Player& player) { ++player.Characters.front().PCR_ActionCount; }},
        {"a log-in on another device", [](localserver::Player& player) { player.Session = "another"; }},
    };
    Begin();
    for (const auto& test : cases) {
        SCOPED_TRACE(test.Name);
        // Nothing restores the battle between the cases: the second begins at the end which the
        // first one took up again.
        FightToTheEnd(driver);
        const int round = Battle().RoundNumber;
        const bool isWon = Battle().CurrentGameState == BattleModule::GameState::Wingame;
        // Changed before the wait and the tap below, so that the report meets a record that no
        // longer fits.
        server.ChangePlayer(PlayerID(), test.Change);
        driver.Wait(2);
        if (driver.Reach("放棄")) driver.Tap("放棄");
        ASSERT_TRUE(driver.WaitUntil([&] { return driver.Sees("未能上傳戰果"); }, 20)) << testing::PrintToString(driver.Texts());
        driver.Wait(0.5f);
        driver.TapButton(*Popup::Instance->Panel);
        LogInAgain();
        // This screen is expected whichever way the battle went, and the outcome itself is
        // compared below.
        ASSERT_TRUE(driver.WaitUntil([] { return UILoseBattle::IsShown(); }, 60)) << testing::PrintToString(driver.Texts());
        EXPECT_EQ(Battle().RoundNumber, round);
        EXPECT_EQ(Battle().CurrentGameState == BattleModule::GameState::Wingame, isWon);
    }
}

// A battle that ends the game each time it opens must not lock the player out.
TEST_F(Battles, WhatCantBeResumedTwiceIsAskedAbout) {
    Begin();
    const auto attempts = [] { return GameManagerBattle::Instance->ResumeBattleAttemptCount(); };
    // The count before each restart is attempt - 1. The first pass goes from 0 to 1; the second
    // moves, which must bring the 1 back to 0, and ends at 1 again; the third doesn't move and
    // goes from 1 to 2. The start after the loop then has to ask.
    for (const int attempt : {1, 1, 2}) {  // whoever has moved again wasn't locked out
        if (attempt == 1) Move();
        EXPECT_EQ(attempts(), attempt - 1);
        Start();
        driver.Tap("開始遊戲");
        // Waits for the count and not for the battle, so the next restart comes before any move,
        // as it would if opening the battle ended the game.
        ASSERT_TRUE(driver.WaitUntil([&] { return attempts() == attempt; }, 60)) << attempt;
    }
    Start();
    driver.Tap("開始遊戲");
    const std::string giveUp = Localization::Get(LocalizationKeys::UnfinishedBattle_Abort);
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach(giveUp); }, 60)) << testing::PrintToString(driver.Texts());
    driver.Wait(0.5f);
    TakePicture("battle-given-up.png");
    driver.Tap(giveUp);
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("角色"); }, 60)) << testing::PrintToString(driver.Texts());
    // Giving up has to last: one more start must reach the characters without the question.
    Start();
    driver.Tap("開始遊戲");
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Reach("角色"); }, 60)) << "it is over: " << testing::PrintToString(driver.Texts());
    EXPECT_EQ(errors, std::vector<std::string>());
}

// What was chosen may mean something else by the new tables.
TEST_F(Battles, OneOfOlderTablesBeginsAnew) {
    server.OwnContent();
    Begin();
    const int firstRound = Battle().RoundNumber;
    for (const bool isClosed : {true, false}) {  // the game, or only the way back to the title
        for (int i = 0; i < 2; ++i) Move();
        ASSERT_TRUE(Opens());
        // The battle must have left its first round, or finding it there again at the end would
        // prove nothing.
        ASSERT_GT(Battle().RoundNumber, firstRound);
        server.BringOutNewTables();
        // The second way keeps the game running, so what it still holds in memory must not bring
        // the old moves back either.
        isClosed ? Start() : GameManagerFlow::Instance->ForceReturnLoginScreen({}, APIError::NoError);
        LogInAgain();
        const std::string reason = Localization::Get("UnfinishedBattle_OldVersion");
        ASSERT_TRUE(driver.WaitUntil([&] { return driver.Sees(reason); }, 60)) << testing::PrintToString(driver.Texts());
        driver.Wait(0.5f);
        driver.TapButton(*Popup::Instance->Panel);
        ASSERT_TRUE(Opens()) << testing::PrintToString(driver.Texts());
        EXPECT_EQ(Battle().RoundNumber, firstRound);
    }
    EXPECT_EQ(errors, std::vector<std::string>());
}

// He was raised on this device before.
TEST_F(Battles, TheMovesOfSomebodyElseAreNotRepeated) {
    Begin();
    const int firstRound = Battle().RoundNumber;
    for (int i = 0; i < 2; ++i) Move();
    ASSERT_TRUE(Opens());
    BattleSession saved = GameManagerBattle::Instance->LoadBattleSession().value();
    // Makes the saved moves belong to another character, while the server still has this one in
    // battle.
    ++saved.PlayerCharID;
    GameManagerBattle::Instance->SaveBattleSession(saved);

    Start();
    driver.Tap("開始遊戲");
    // The log-in stops at the characters instead of resuming. Loading the character then opens its
    // battle from the first round, without the two moves made above.
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("角色"); }, 60)) << testing::PrintToString(driver.Texts());
    GameManagerFlow::Instance->StartLoadGame(NetworkManager::Instance->serverData.PlayerCharacters.front().PCR_ID);
    ASSERT_TRUE(Opens()) << testing::PrintToString(driver.Texts());
    EXPECT_EQ(Battle().RoundNumber, firstRound);
    EXPECT_EQ(errors, std::vector<std::string>());
}

// Logging in to a different account must not delete the session, as the first account may come
// back to its battle.
TEST_F(Battles, AnotherAccountOnThisDeviceLeavesItsMoves) {
    Begin();
    Move();
    bool hasCome = false;
    GameManagerAccount::Instance->TransferCodeLogin("HUNDREDDAYS", [&] { hasCome = true; }, {});
    ASSERT_TRUE(driver.WaitUntil([&] { return hasCome; }, 30));
    EXPECT_TRUE(GameManagerBattle::Instance->LoadBattleSession());
}

// Its moves are on the other device.
TEST_F(Battles, WhatBeganOnAnotherDeviceCanBeGivenUp) {
    Start();
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("踏入江湖"); }));
    // The log-in starts from the callback, after the code has been accepted, so that it is made
    // with the new account.
    GameManagerAccount::Instance->TransferCodeLogin("INBATTLE", [] { GameManagerFlow::Instance->StartGameLogin(); }, {});
    const std::string question = Localization::Get("UnfinishedBattle_Forfiet");
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Sees(question); }, 30)) << testing::PrintToString(driver.Texts());
    driver.Wait(0.5f);
    driver.Tap("確定");
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("角色"); }, 30)) << testing::PrintToString(driver.Texts());
    GameManagerFlow::Instance->StartLoadGame(NetworkManager::Instance->serverData.PlayerCharacters.front().PCR_ID);
    // Either label will do, since the character may go on with work or with free time.
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Sees("認真工作") || driver.Sees("休閒時光"); }, 60)) << "life goes on";
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(Battles, WhoGivesUpACupHasNotWonIt) {
    Begin();
    // The server still has the battle but the device has no moves for it, so the log-in can only
    // offer to give it up.
    GameManagerBattle::Instance->DeleteBattleSession();  // as on another device
    Start();
    LogInAgain();
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Sees(Localization::Get("UnfinishedBattle_Forfiet")); }, 30));
    driver.Wait(0.5f);
    driver.Tap("確定");
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("角色"); }, 30)) << testing::PrintToString(driver.Texts());
    // ChangePlayer serves only to read here. The server's own record is what counts, as the next
    // log-in loads it.
    server.ChangePlayer(PlayerID(), [](localserver::Player& player) {
        const auto character = FromJson<CharDataRaw>(player.Characters.front().PCR_CharacterData);
        EXPECT_EQ(character->OngoingBattle, BattleType::None);
        EXPECT_TRUE(character->TournamentData.empty());
    });
}

// And is used up when it does, whatever the line does and the player answers.
TEST_F(Battles, AThingOfTheBagMakesStronger) {
    constexpr int pill = 463, root = 464;
    Start();
    Register();
    CreateCharacter();
    server.ChangePlayer(PlayerID(), [](localserver::Player& player) {
        for (const int thing : {pill, root}) player.Items.push_back({.PLY_ID = player.ID(), .ITM_ItemID = thing, .ITM_ItemAmount = 1});
    });
    // The things were added on the server alone; the restart and log-in bring them into the bag.
    Start();
    driver.Tap("開始遊戲");
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("角色"); }, 30));
    GameManagerFlow::Instance->StartLoadGame(NetworkManager::Instance->serverData.PlayerCharacters.front().PCR_ID);
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("認真工作"); }, 60));
    GameManagerBattle::Instance->StartTournamentBattle(1);
    // The order matters, because there is one of each thing. The second case must leave the root
    // unused, or the third would have none to use. Lost refers to the counter in trouble itself,
    // so setting it below spoils the next requests.
    const struct {
        const char* Name;
        int Thing;
        std::atomic<int>& Lost;
        const char* Answer;
        bool IsUsed;
    } cases[] = {
        {"its answers are lost, and he tries again", pill, trouble.LostAnswers, "確定", true},
        {"the server never hears of it, and he leaves", root, trouble.LostRequests, "取消", false},
        {"its answers are lost, and he leaves", root, trouble.LostAnswers, "取消", true},
    };
    for (const auto& test : cases) {
        SCOPED_TRACE(test.Name);
        ASSERT_TRUE(Opens());
        // Noted before the use, since the effects are compared after a log-in that rebuilds the
        // battle.
        const size_t effects = Battle().CurrentCombatant(true).BattleStatus.size();
        driver.Tap(Localization::Get("BattleScene_Items"));
        driver.Wait(0.6f);
        UIItemInventory::Instance->SelectItemBySystem(test.Thing);
        driver.Wait(0.5f);
        test.Lost = 2;
        driver.Tap(UIItemInventory::Instance->GetUseItemButton().Object());
        ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach(test.Answer); }, 60)) << testing::PrintToString(driver.Texts());
        driver.Wait(0.5f);
        driver.Tap(test.Answer);
        // Compared as a string_view, because two plain pointers would compare addresses and not
        // the text.
        if (test.Answer == std::string_view("取消"))
            LogInAgain();
        else
            EXPECT_TRUE(driver.WaitUntil([&] { return GameManagerItems::GetItemAmount(test.Thing) == 0; }));
        ASSERT_TRUE(Opens()) << testing::PrintToString(driver.Texts());
        EXPECT_EQ(GameManagerItems::GetItemAmount(test.Thing), test.IsUsed ? 0 : 1);
        // Bag and effect must agree. In the third case the game never hears that the root was
        // used, yet after the log-in the root is gone and its effect is there.
        EXPECT_EQ(Battle().CurrentCombatant(true).BattleStatus.size() > effects, test.IsUsed);
    }
    // The battle must still be playable after the two log-ins.
    Move();
    EXPECT_TRUE(ReachMoveOrEnd(driver));
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(Battles, TheEndIsReportedAfterTheLineWasLost) {
    Begin();
    Lose();
    // Cut before the tap, so the report of the end can't get through and the game has to ask. The
    // line is mended before 確定, which sends it again.
    CutLine();
    driver.Tap("放棄");
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("確定"); }, 60)) << testing::PrintToString(driver.Texts());
    MendLine();
    driver.Tap("確定");
    driver.Tap("點擊離開");
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Reach("認真工作"); }, 60)) << testing::PrintToString(driver.Texts());
}

TEST_F(Battles, WhoRanAwayIsNotToldThatHeFell) {
    Begin();
    const auto health = [] { return SinglePlayerData::Instance->CharData->HealthIndex; };
    const int before = health();
    std::set<std::string> told;
    // Notes come and go, so the texts of every frame are gathered. A look at the end would miss
    // those that have already vanished.
    driver.AfterFrame = [&] { std::ranges::move(driver.Texts(), std::inserter(told, told.end())); };
    driver.Tap(Localization::Get("BattleScene_Leave"));
    driver.Wait(0.5f);
    TakePicture("battle-retreat.png");
    EXPECT_TRUE(driver.Sees("健康-50"));
    driver.TapButton(*Confirmation::Instance->Panel);
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("點擊離開"); }, 60)) << testing::PrintToString(driver.Texts());
    // The loss must be the same 50 that the question announced.
    EXPECT_EQ(health(), before - 50);
    // A quest's note is put in while the picture is still up, to see that it doesn't open the
    // panel over it.
    UINotification::AddNoficationRequest("1", NoteColor::System, true, CharValues::QuestExpired);
    driver.Wait(3);
    EXPECT_FALSE(UIMultiScenePanel::Instance->IsPanelShown()) << "what is told of a quest stays on the picture";
    driver.Tap("點擊離開");
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("認真工作"); }, 60)) << testing::PrintToString(driver.Texts());
    using enum SystemText;
    for (const SystemText text : {Combat_Retreat_Mood, Combat_Retreat_Breathless, Combat_Retreat_Home})
        EXPECT_TRUE(told.contains(Localization::Get(text))) << Name(text);
    for (const SystemText text : {Combat_Loss_Unconsious, Combat_Loss_DayChangeMemoryLoss})
        EXPECT_FALSE(told.contains(Localization::Get(text))) << Name(text);
}

// For diamonds, and once a battle.
TEST_F(Battles, ALostOneBeginsAgain) {
    Begin();
    // Noted before Lose sets it to 1, so the new battle can be compared with the untouched one.
    const float health = Battle().CurrentCombatant(true).HealthCurrent;
    Lose();
    const auto diamonds = [] {
        const dbPlayerInfo& player = NetworkManager::Instance->serverData.playerInfo;
        return player.PLY_Gold + player.PLY_FreeGold;
    };
    const int before = diamonds();
    driver.Tap(Localization::Get("BattleScene_Restart"));
    driver.Wait(0.5f);
    TakePicture("battle-again.png");
    driver.Tap(AdWatchOption::Instance->Panel[layouts::Common::AdWatchOption::Price].Object());
    ASSERT_TRUE(driver.WaitUntil([] { return !UILoseBattle::IsShown(); }, 20)) << testing::PrintToString(driver.Texts());
    ASSERT_TRUE(Opens());
    // The price isn't fixed here; the test asks only that something was paid.
    EXPECT_LT(diamonds(), before);
    EXPECT_EQ(Battle().RoundNumber, 1);
    EXPECT_EQ(Battle().CurrentCombatant(true).HealthCurrent, health);
    Lose();
    // The second loss of the same battle must no longer offer the restart.
    EXPECT_FALSE(driver.Reach(Localization::Get("BattleScene_Restart")));

    EXPECT_EQ(errors, std::vector<std::string>());

    // But who has a pill stands up again.
    UIElement& end = *UILoseBattle::Instance->Panel;
    const int beforePill = diamonds();
    // The store is opened over the lost battle and left again, to see that the end page comes back
    // as it was.
    GameManagerFlow::Instance->GameStoreShortCut(GameStorePage::Tribute);
    ASSERT_TRUE(driver.WaitUntil([] { return UIGameStore::Instance && UIGameStore::Instance->IsPanelShown(); }, 20));
    driver.Wait(1);
    driver.Back();
    driver.Wait(1);
    TakePicture("battle-after-store.png");
    const SceneObject& gems = UITopPanel::Instance->Panel[layouts::Common::TopPanel::DiamondsPlate];
    // Asks what a touch at the middle of the diamonds would hit. If it were the plate, the top bar
    // would have stayed over the page.
    EXPECT_FALSE(CustomExtension::IsWithin(TheEngine().Input.ObjectAt(gems.PageRect().Center()), gems)) << "the bar lies over the page";
    end[End::LesserPill].OnClick(Revival::Choose);
    driver.Wait(0.5f);
    TakePicture("battle-pill.png");
    // Back must close only the pill's detail. The notice that a finished battle can't be left
    // belongs to the page itself and must not show.
    driver.Back();
    EXPECT_FALSE(end[End::Detail].Object().Shown());
    EXPECT_FALSE(driver.Sees(Localization::Get("BattleScene_RetreatBlock_BattleEnded")));
    end[End::LesserPill].OnClick(Revival::Choose);
    driver.Wait(0.5f);
    // Buying and using are separate steps: the amount is confirmed, the reward panel is closed
    // with Back, and only then is the pill used.
    end[End::Detail].OnClick(End::Buy);
    driver.Wait(0.5f);
    driver.TapButton(*SliderValueInput::Instance->Panel);
    ASSERT_TRUE(driver.WaitUntil([] { return UIRewardPanel::Instance->IsPanelShown(); })) << testing::PrintToString(driver.Texts());
    EXPECT_LT(diamonds(), beforePill);
    driver.Wait(1);
    driver.Back();
    driver.Wait(0.5f);
    end[End::Detail].OnClick(End::Use);
    ASSERT_TRUE(driver.WaitUntil([] { return !UILoseBattle::IsShown(); }, 20)) << testing::PrintToString(driver.Texts());
    ASSERT_TRUE(Opens());
    // Lose had put the health at 1 before the last move, so more than 1 means that the pill has
    // healed.
    EXPECT_GT(Battle().CurrentCombatant(true).HealthCurrent, 1);
    EXPECT_TRUE(Music().starts_with("Battle_")) << Music();
}

// Neither asked for diamonds nor kept waiting.
TEST_F(Battles, AMonthCardOpensALostOneAgain) {
    Begin();
    Lose();
    ServerData& data = NetworkManager::Instance->serverData;
    // A copy, while data is a reference: the comparison at the end needs the diamonds as they
    // were.
    const dbPlayerInfo before = data.playerInfo;
    data.MonthCardLastActive = dbMonthCard();
    // The card is put into the game's copy alone and ends a day after the server's time, so it is
    // valid throughout the test.
    data.PlayerMonthCardLastActive =
        dbPlayerMonthCard{.MHC_EndDate = NetworkManager::Instance->GetServerTimeAction() + TimeSpan::FromDays(1)};
    driver.Tap(Localization::Get("BattleScene_Restart"));
    // Nothing is tapped between the restart and the open battle, so a question about the price
    // would make this fail.
    ASSERT_TRUE(Opens()) << testing::PrintToString(driver.Texts());
    EXPECT_EQ(Battle().RoundNumber, 1);
    EXPECT_EQ(data.playerInfo.PLY_FreeGold, before.PLY_FreeGold);
    EXPECT_EQ(errors, std::vector<std::string>());
}

}  // namespace
}  // namespace sorvane
