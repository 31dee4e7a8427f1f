/*
 * Plays the first days as a beginner who does what the guide says, and checks that its lessons
 * come to an end also when answers are lost, the server is gone, the phone is turned or the game
 * is killed. At the heart is a loop: FollowUntil asks twice a second whether the goal is reached,
 * and if not lets Obey do the one thing that the screen calls for. A test begins either with a new
 * registration or with a saved account whose day is rewritten on the server while no game runs.
 * The tests then change the shared trouble in the middle of play to disturb the line.
 */
#include <map>
#include <random>
#include <set>

#include "../ui/Covered.h"
#include "BadLine.h"
#include "Days.h"
#include "battle/BattleModule.h"
#include "battle/CombatantRuntime.h"
#include "engine/Button.h"
#include "engine/Image.h"
#include "engine/SceneObject.h"
#include "engine/Screen.h"
#include "engine/services/Services.h"
#include "foundation/Json.h"
#include "foundation/NumberText.h"
#include "game/GameManagerAccount.h"
#include "game/GameManagerFlow.h"
#include "game/GameManagerItems.h"
#include "layouts/Dialogs/MessageBox.h"
#include "layouts/Menu/StartMenu.h"
#include "layouts/Tutorial/Tutorial.h"
#include "localserver/Player.h"
#include "model/CharacterSave.h"
#include "model/GameDayPhase.h"
#include "model/SinglePlayerData.h"
#include "model/TutorialStepManager.h"
#include "screens/battle/BattleEventManager.h"
#include "screens/battle/BattleMatrixSlot.h"
#include "screens/battle/BattleSceneUI.h"
#include "screens/battle/MatrixFxModule.h"
#include "screens/common/UIRewardPanel.h"
#include "screens/common/UITopPanel.h"
#include "screens/store/UIGachaPanel.h"
#include "screens/store/UIItemInventory.h"
#include "tables/Localization.h"
#include "tutorial/TutorialScripts.h"
#include "ui/Confirmation.h"
#include "ui/Popup.h"
#include "ui/SlideShow.h"
#include "ui/UIMessageBox.h"

namespace sorvane {

using layouts::Dialogs::MessageBox, layouts::Tutorial::Tutorial, layouts::Menu::StartMenu;

namespace {

// Does what the guide says: reads on, and taps where the pointer points.
struct Guided : DaysOfPlay {
    // Both are set before any test calls Start, so the first client already has its troubles. They
    // are the fixture's own, and the tests change them while the game runs.
    Guided() {
        hasGuide = true;
        newClient = [this] { return std::make_unique<BadClient>(trouble); };
    }

    // Days count from 0, and -1 means that no life is loaded yet. So Day() == 0 tells that the
    // character exists, and Day() > 0 that his first day is over.
    int Day() const {
        const SinglePlayerData* player = SinglePlayerData::Instance;
        return player && player->CharData ? player->CharData->DayElapsed : -1;
    }
    static bool Says(std::string_view text) {
        const UIMessageBox* box = UIMessageBox::Instance;
        return box && box->IsPanelShown() && box->Panel[MessageBox::Message].Text().find(text) != std::string::npos;
    }
    // What lies beyond the page, as on one that slides away, can't be tapped.
    void TapAtPointer() {
        const SceneObject* pointer = Pointer();
        if (pointer && TheEngine().Page().PageRect().Contains(pointer->PageRect().Center())) driver.Tap(pointer->PageRect().Center());
    }
    // One thing that a player would do now, if there is one.
    void Obey() {
        // The order decides. A question comes first, then a message, and only then the pointer,
        // which may already be there while the guide still talks. The day's own choice comes last,
        // when nothing else wants an answer. If no case fits, nothing is done and FollowUntil asks
        // again later.
        if (Confirmation::Instance && Confirmation::Instance->IsPanelShown())
            driver.TapButton(*Confirmation::Instance->Panel);
        else if (UIMessageBox::Instance && UIMessageBox::Instance->IsPanelShown())
            TakeWhatIsNew(), driver.Tap(Vector2{540, 960});
        else if (Pointer())
            TakeWhatIsNew(), TapAtPointer();
        else if (BattleSceneUI::Instance && BattleSceneUI::IsBattleUIActive())
            Fight();
        else if (UIControl::LayerControl->Current() == Popup::Instance)
            driver.TapButton(*Popup::Instance->Panel);
        else if (driver.Reach("開始遊戲"))
            driver.Tap("開始遊戲");
        else if ((UIRewardPanel::Instance && UIRewardPanel::Instance->IsPanelShown()) ||
                 (UIGachaPanel::Instance && UIGachaPanel::Instance->IsPanelShown()))
            driver.Tap(Vector2{540, 200});  // below the things, which tell about themselves
        else if (IsFree())                  // the guide has gone for the day
            Choose(driver.Reach("認真工作") ? "認真工作" : "休閒時光");
    }
    // For people to look at: everything that the guide says and points at.
    void TakeWhatIsNew() {
        const std::vector<std::string> texts = driver.Texts();
        // Puts the new texts in place of the old and compares the two in one step, so there is one
        // picture for each change and not one for each poll.
        if (std::exchange(seen_, texts) == texts) return;
        // Counting from 100 keeps the names the same length, Guide100.png, Guide101.png and so on,
        // so they sort in the order of play.
        const std::string number = std::to_string(100 + taken_++);
        TakePicture(("Guide" + number + ".png").c_str());
    }
    // The guide lets only one slot pass; whoever doesn't listen tries them all.
    void Fight() {
        // What ends or continues the fight is tapped before the board is looked at, and ends this
        // call.
        for (const char* text : {"點擊離開", "輕觸繼續"})
            if (const SceneObject* button = driver.Reach(text)) return driver.Tap(*button);
        const BattleModule& battle = BattleEventManager::Instance->Battle();
        if (BattleEventManager::Instance->IsPlaying() || !battle.isPlayerTurn) return;
        // Moves on by one slot per call and comes round after the ninth: 1, 2, up to 8, then 0. A
        // slot that the guide refuses costs only this call, as the next one tries its neighbour.
        slot_ = (slot_ + 1) % 9;
        if (battle.MatrixStateDict.at(slot_) == MatrixState::Neutral)
            driver.Tap(MatrixFxModule::Instance->Slots[slot_]->Object().PageRect().Center());
    }
    // In the bag, on the tenth day.
    bool IsShownHisFirstThing() {
        Start();
        Register();
        return FollowUntil([&] { return IsAskedForHisFirstThing(); }, 2400);
    }
    // Pointer() is asked first, so the message box is used only once the guide is at work. All
    // three must hold: he points, has finished talking, and the thing can be tapped.
    bool IsAskedForHisFirstThing() { return Pointer() && !UIMessageBox::Instance->IsPanelShown() && driver.Reach("凍檸茶"); }
    // A pupil, on this day.
    void BeginDay(int day, GameDayPhase phase, const std::function<void(localserver::Player&)>& change) {
        // The saved account stands at day 9. Waiting for it shows that the log-in is through and
        // the id below is valid.
        LogInWith("STORELESSON");
        ASSERT_TRUE(driver.WaitUntil([&] { return Day() == 9; }, 60));
        const int id = NetworkManager::Instance->serverData.playerInfo.PLY_ID;
        // The game is closed before its record is changed, so it can't send its own state over the
        // new one. The id was read before, as it comes from the running game.
        game.reset();
        server.ChangePlayer(id, [&](localserver::Player& player) {
            std::string& data = player.Characters.front().PCR_CharacterData;
            // The life is stored as a text of JSON within the player's record: it is read, given a
            // new day and phase, and written back. value() throws if the text can't be read. The
            // caller's change comes last and so has the final word.
            CharDataRaw life = FromJson<CharDataRaw>(data).value();
            life.DayElapsed = day, life.CurrentGameDayPhase = phase;
            data = ToJson(life);
            change(player);
        });
        Start();
        driver.Tap("開始遊戲");
    }
    // Before the lessons of bag and store, with these things in the bag.
    void BeginTenthDay(const std::vector<int>& things, int step = 1) {
        // Day 9 is the tenth, as the first is 0. The bag is emptied before the things go in, so a
        // test knows exactly what it holds. With step 1 the present is still to come; with step 2
        // he has had it.
        BeginDay(9, GameDayPhase::OfficeStart, [&](localserver::Player& player) {
            player.Info.PLY_TUTO_STEP = step;
            player.Items.clear();
            for (const int thing : things) player.Items.push_back({.PLY_ID = player.ID(), .ITM_ItemID = thing, .ITM_ItemAmount = 1});
        });
    }
    // The goal is asked before Obey, so nothing more is tapped once it is reached; tests that wait
    // for a question count on this, as Obey would answer it. The seconds are those of the driver:
    // 240 of them make 480 rounds. The picture is taken on every way out, an exception included.
    bool FollowUntil(const std::function<bool()>& goal, float seconds) {
        AtExit picture([this] { TakePicture("guided.png"); });
        for (float t = 0; t < seconds; t += 0.5f) {
            if (goal()) return true;
            Obey();
            driver.Wait(0.5f);
        }
        return false;
    }
    Trouble trouble;
    int slot_ = 0, taken_ = 0;
    std::vector<std::string> seen_;
};

TEST_F(Guided, LeadsThroughTheFirstDays) {
    // Stands in for the service that events are reported to, and keeps only the values named
    // tutorial_step, in the order in which they come.
    struct Counter : Attribution {
        explicit Counter(std::vector<std::string>& steps) : Steps(steps) {}
        void LogEvent(const std::string&, const std::vector<std::pair<std::string, std::string>>& parameters) override {
            for (const auto& [key, value] : parameters)
                if (key == "tutorial_step") Steps.push_back(value);
        }
        std::vector<std::string>& Steps;
    };
    std::vector<std::string> steps;
    std::set<std::string> covered;
    std::map<int, GameDayPhase> sent;  // with the day's choice
    // Wraps the connection made by the fixture. Whenever the game opens a new client, the actions
    // still waiting to be sent are looked through first. emplace keeps the first phase found for a
    // day and ignores later ones.
    newClient = [&, connect = newClient] {
        if (const SinglePlayerData* player = SinglePlayerData::Instance; player && player->GameSession)
            for (const GameAction& action : player->GameSession->AwaitSyncActions)
                if (action.Type == GameActionType::GameTurnActon) sent.emplace(action.ElapseDay, action.GameDayPhase);
        return connect();
    };
    // Runs after every frame, so a cover that lasts for a single frame is found too. What is as
    // large as the guide itself is left out. The day is added to the name, to tell in which lesson
    // it happened.
    driver.AfterFrame = [&] {
        if (!UINotification::Instance || !TutorialManager::Instance) return;
        const UIElement& guide = *TutorialManager::Instance->Panel;
        std::vector<SceneObject*> things = guide[Tutorial::Copies].Children();  // her pointer, and what there is to choose
        things.push_back(&guide[Tutorial::Guide]);
        for (const SceneObject* thing : things)
            if (thing->Size() != guide.Object().Size() && IsCovered(*thing)) covered.insert(thing->Name() + ToText(Day()));
    };
    Start();
    // Put in after Start and before Register, so the events of the character's creation are
    // counted as well.
    TheEngine().Services.Attribution = std::make_unique<Counter>(steps);
    Register();
    EXPECT_TRUE(driver.WaitUntil([&] { return UIMessageBox::Instance && UIMessageBox::Instance->IsPanelShown(); }, 30));
    TakePicture("guide.png");
    // Every day has 240 seconds of its own, so a guide that is stuck is reported with the day on
    // which it stopped.
    for (int day = 0; day <= 11; ++day)
        ASSERT_TRUE(FollowUntil([&] { return Day() >= day; }, 240))
            << "day " << day << " " << testing::PrintToString(errors) << testing::PrintToString(driver.Texts());
    const std::vector<std::string> told = {"CharCreation_Start", "CharCreation_Final", "Day1_Office_Completed", "Day2_Office_Completed"};
    ASSERT_GE(steps.size(), 18u) << testing::PrintToString(steps);
    EXPECT_EQ(std::vector(steps.begin(), steps.begin() + 4), told) << "of the first two days";
    EXPECT_EQ(covered, std::set<std::string>()) << "by notes";
    EXPECT_EQ(sent[5], GameDayPhase::OfficeStart);
    EXPECT_EQ(sent[6], GameDayPhase::OfficeEvent) << "the first one at work";
    EXPECT_EQ(errors, std::vector<std::string>());
}

// A second character, or none, would lock him out.
TEST_F(Guided, HasOneLifeWhateverHappensOnHisFirstDay) {
    // Thrown from within a frame, to leave the game at a point that no test could reach by
    // tapping.
    struct Killed {};
    std::mt19937 random(static_cast<unsigned>(Setting("SORVANE_SEED", 1)));
    // Gives 1 up to and including the most: for 20, the remainder is 0 to 19 and the result 1 to
    // 20. The same seed gives the same frames again.
    const auto chance = [&](int most) { return 1 + static_cast<int>(random() % static_cast<unsigned>(most)); };
    int frames = 0, last = 0;
    driver.AfterFrame = [&] {
        // The count is raised before it is compared, so it is at least 1, and a last of 0 means
        // that nobody is killed.
        if (++frames == last) throw Killed();
    };
    // One whole first day, from the title to day 1. It must work for a new phone and for one that
    // was killed halfway, so it registers only if the title still offers that.
    const auto live = [&] {
        Start();
        const auto isAtTitle = [&] {
            if (Popup::Instance && driver.Reach("確定")) driver.Tap("確定");  // that the server couldn't be reached
            return driver.Reach("踏入江湖") || driver.Reach("開始遊戲");
        };
        driver.Await("the title", isAtTitle, 60);
        if (driver.Reach("踏入江湖")) Register();
        return FollowUntil([&] { return Day() > 0; }, 240);
    };
    ASSERT_TRUE(live());
    // The first run goes undisturbed and measures the day in frames. A later one is killed within
    // the first nine tenths: for 1000 frames, somewhere from 1 to 900.
    const int mostOfTheDay = frames * 9 / 10;  // what follows it is no longer his
    for (int run = 0; run < Setting("SORVANE_RUNS", 3); ++run) {
        game.reset();
        // Without its files the phone knows no account, so every run begins with a new player.
        std::filesystem::remove_all(server.Device("phone"));
        frames = 0;
        // Even runs are killed and lose no answer. Odd ones aren't killed, but two answers are
        // lost after 1 to 20 have got through. With the usual three runs that is killed, lost,
        // killed.
        last = run % 2 ? 0 : chance(mostOfTheDay);
        trouble.Spared = run % 2 ? chance(20) : 0;
        trouble.LostAnswers = run % 2 ? 2 : 0;
        SCOPED_TRACE("killed in frame " + std::to_string(last) + ", answers lost after " + std::to_string(trouble.Spared));
        bool isThrough = false;
        try {
            isThrough = live();
        } catch (Killed) {
            Kill();
            // The frames count on from where he was killed and are past last already, so the
            // second attempt isn't killed as well.
            isThrough = live();
        }
        EXPECT_TRUE(isThrough) << testing::PrintToString(driver.Texts());
        EXPECT_EQ(NetworkManager::Instance->serverData.PlayerCharacters.size(), 1u);
    }
}

// What he lifts above the shade stands where its button went.
TEST_F(Guided, LeavesTheStartMenuWhole) {
    Start();
    Register();
    // Set before the wait below, which looks for the button that skips the lessons.
    GameManagerAccount::Instance->IsInternalTest = true;
    ASSERT_TRUE(FollowUntil([&] { return driver.Reach("跳過"); }, 60));
    driver.Tap("跳過");
    EXPECT_TRUE(IsInStartMenu());
    // Skipping has to leave the player at step 5, the same one that he reaches when all lessons
    // are over.
    EXPECT_EQ(TutorialManager::CurrentSinglePlayerStep(), 5);
    EXPECT_TRUE(UIStartMenu::Instance->Panel[StartMenu::Hero].Drawn());
}

TEST_F(Guided, PointsWhereItIsWhenThePhoneIsTurned) {
    ASSERT_TRUE(IsShownHisFirstThing());
    // Upright, across and upright again, so the lifted thing has to follow each turn and not only
    // the first.
    for (const Vector2 shape : {Vector2{1080, 2400}, Vector2{1920, 1080}, Vector2{1080, 1920}}) {
        TheEngine().Screen.SetPixels(shape);
        driver.Wait(0.5f);
        const Rect thing = UIItemInventory::Instance->GetTutorialItem()->Object().PageRect();
        // The guide shows a lifted copy of the thing above its shade, and that is what a tap
        // reaches. It has to stand over the real one in the bag: at most 2 off in x, and with its
        // centre inside.
        const SceneObject* lifted = driver.Reach("凍檸茶");
        ASSERT_TRUE(lifted) << shape.x;
        EXPECT_NEAR(lifted->PageRect().Center().x, thing.Center().x, 2) << shape.x;
        EXPECT_TRUE(thing.Contains(lifted->PageRect().Center())) << shape.x;
    }
}

TEST_F(Guided, TapsWhatIsShownAlsoWhenThePhoneIsTurned) {
    BeginDay(1, GameDayPhase::OfficeStart, [](localserver::Player&) {});
    // The lesson begins with the phone held across and is turned only once the pointer is there.
    // The tap then goes where the pointer is now, so a place kept from before the turn would miss.
    TheEngine().Screen.SetPixels({2400, 1080});
    ASSERT_TRUE(FollowUntil([&] { return Pointer() && !UIMessageBox::Instance->IsPanelShown(); }, 60));
    TheEngine().Screen.SetPixels({1080, 2400});
    driver.Wait(0.5f);
    TapAtPointer();
    EXPECT_TRUE(driver.WaitUntil([] { return UIActionChoice::Instance->IsPanelShown(); }, 5)) << testing::PrintToString(driver.Texts());
}

// A second one would lock him out at the next log-in.
TEST_F(Guided, HasOneCharacterWhoseAnswerIsLost) {
    Start();
    Register();
    const auto isReady = [&] { return Pointer() && !UIMessageBox::Instance->IsPanelShown() && driver.Reach("出道！"); };
    ASSERT_TRUE(FollowUntil(isReady, 240)) << testing::PrintToString(driver.Texts());
    // Set just before the tap, so that the lost answers are those about the creation and not about
    // the log-in.
    trouble.LostAnswers = 4;
    driver.Tap("出道！");
    ASSERT_TRUE(FollowUntil([&] { return Day() == 0; }, 60)) << testing::PrintToString(driver.Texts());
    // A second log-in, because that is where two characters would show: he must be led on into his
    // one life.
    Start();
    driver.Tap("開始遊戲");
    EXPECT_TRUE(FollowUntil([&] { return Day() > 0; }, 240)) << testing::PrintToString(driver.Texts());
}

// The guide waits with him, and both go on when the line is back.
TEST_F(Guided, TriesAgainUntilTheLifeBegins) {
    Start();
    Register();
    const auto isReady = [&] { return Pointer() && !UIMessageBox::Instance->IsPanelShown() && driver.Reach("出道！"); };
    ASSERT_TRUE(FollowUntil(isReady, 240)) << testing::PrintToString(driver.Texts());
    trouble.IsServerGone = true;
    // Failing twice shows that the first refusal leaves the guide as it was: after each closed
    // message it points at the same button again, and that button works.
    for (int i = 0; i < 2; ++i) {
        driver.Tap("出道！");
        ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach(Localization::Get("UI_OK")); }, 60))
            << testing::PrintToString(driver.Texts());
        driver.Wait(0.5f);
        TakePicture("guide-creation-failed.png");
        driver.TapButton(*Popup::Instance->Panel);
        driver.Wait(0.5f);
        EXPECT_TRUE(isReady());
    }
    trouble.IsServerGone = false;
    // Kept before the first tap, since the button may be gone after it. The five taps stand for an
    // impatient player, and must still make only one character.
    const Vector2 place = driver.Reach("出道！")->PageRect().Center();
    for (int i = 0; i < 5; ++i) driver.Tap(place);
    EXPECT_TRUE(FollowUntil([&] { return Day() > 0; }, 240)) << testing::PrintToString(driver.Texts());
    EXPECT_EQ(NetworkManager::Instance->serverData.PlayerCharacters.size(), 1u);
}

// What he says of a slot is what it does, and he lets no other one pass.
TEST_F(Guided, TellsTheTruthAboutTheBoard) {
    Start();
    Register();
    const auto isMyTurn = [] {
        return BattleSceneUI::Instance && BattleSceneUI::IsBattleUIActive() && !BattleEventManager::Instance->IsPlaying() &&
               BattleEventManager::Instance->Battle().isPlayerTurn && !UIMessageBox::Instance->IsPanelShown() &&
               TutorialScripts::Instance->Panel[Tutorial::Board].ShownInTree();
    };
    const auto take = [&](int slot) { driver.Tap(MatrixFxModule::Instance->Slots[slot]->Object().PageRect().Center()); };
    ASSERT_TRUE(FollowUntil([] { return BattleSceneUI::Instance && BattleSceneUI::IsBattleUIActive(); }, 600));
    // Before the lesson starts, the back key is pressed every quarter of a second, for at most 15
    // seconds. It must never bring up the question whether to run away.
    for (int i = 0; i < 60 && !TutorialManager::Instance->IsTutorialOngoing(); ++i) {
        driver.Back();
        driver.Wait(0.25f);
        ASSERT_FALSE(Confirmation::Instance->IsPanelShown()) << "nobody runs away before the lesson";
    }
    // The numbers of these names are the places in isTrue below, so the two have to stay in the
    // same order.
    enum Effect { Hits, Strikes, GathersMana, Heals };
    // The lesson's eight rounds: the slot he points at and what he says it does. Slots count from
    // 0 to 8. One slot may promise different things in different rounds, as 8 first strikes and
    // later heals.
    const struct {
        int Slot;
        Effect Promised;
    } rounds[] = {{2, Hits}, {6, GathersMana}, {8, Strikes}, {5, Strikes}, {1, Hits}, {8, Heals}, {5, Hits}, {6, GathersMana}};
    int round = 0;
    for (const auto& [slot, promised] : rounds) {
        SCOPED_TRACE(++round);
        ASSERT_TRUE(FollowUntil([&] { return isMyTurn(); }, 600)) << testing::PrintToString(driver.Texts());
        const BattleModule& battle = BattleEventManager::Instance->Battle();
        const CombatantRuntime &hero = *battle.GetCombatant(battle.CurrentPlayerCombatantID),
                               &opponent = *battle.GetCombatant(battle.CurrentOpponentCombatantID);
        ASSERT_EQ(battle.RoundNumber, round);
        // Taps every other free slot in turn. If one were taken the turn would be over, and the
        // check that follows would see it.
        for (int other = 0; other < 9; ++other)
            if (other != slot && battle.MatrixStateDict.at(other) == MatrixState::Neutral) take(other);
        EXPECT_TRUE(isMyTurn()) << "another slot was taken";
        driver.Tap(Localization::Get("BattleScene_Leave"));
        driver.Wait(0.5f);
        EXPECT_FALSE(Confirmation::Instance->IsPanelShown()) << "nobody runs away from the lesson";
        // Copied before the move, as hero and opponent are references and show the new values as
        // soon as the slot is taken.
        const float health = hero.HealthCurrent, mana = hero.ManaCurrent, theirs = opponent.HealthCurrent;
        take(slot);
        EXPECT_FALSE(isMyTurn());
        // A hit and a strike both cost the opponent health; the difference is that only the strike
        // uses up mana. Gathering has to bring more than 50: from 40 mana, 90 is not enough.
        const bool isTrue[] = {opponent.HealthCurrent < theirs && hero.ManaCurrent >= mana,
                               opponent.HealthCurrent < theirs && hero.ManaCurrent<mana, hero.ManaCurrent> mana + 50,
                               hero.HealthCurrent > health};
        EXPECT_TRUE(isTrue[promised]) << health << " " << mana << " " << theirs << " became " << hero.HealthCurrent << " "
                                      << hero.ManaCurrent << " " << opponent.HealthCurrent;
    }
}

// His question can be answered, also by who has waited for it.
TEST_F(Guided, AsksForStaminaBeforeItIsSpent) {
    Start();
    Register();
    ASSERT_TRUE(FollowUntil([&] { return Day() == 0 && UIMessageBox::Instance->IsPanelShown(); }, 600));
    ServerData& data = NetworkManager::Instance->serverData;
    // A time 30 days ahead at which stamina will be full means that there is none now. The old
    // value is kept, to give the stamina back below.
    const DateTime before = std::exchange(data.playerInfo.PLY_FullStaminaTime, data.Now() + TimeSpan::FromDays(30));
    const auto isAsked = [&] { return driver.Reach("再試一次") != nullptr; };
    ASSERT_TRUE(FollowUntil(isAsked, 60)) << testing::PrintToString(driver.Texts());
    driver.Wait(0.5f);
    driver.Tap("再試一次");
    driver.Wait(0.5f);
    // Trying again without stamina has to bring the same question back, and not let the lesson go
    // on or leave him without an answer.
    EXPECT_TRUE(isAsked()) << "there is none yet";
    data.playerInfo.PLY_FullStaminaTime = before;
    driver.Tap("再試一次");
    ASSERT_TRUE(driver.WaitUntil([&] { return Pointer(); }, 10)) << "the lesson goes on";
}

// Nothing was chosen then, and a leave from his bag still takes him home.
TEST_F(Guided, StaysAtTheOfficeWhenHisChoiceIsRefused) {
    BeginDay(6, GameDayPhase::OfficeStart, [](localserver::Player&) {});
    const auto mayChoose = [&] { return UIActionChoice::Instance && UIActionChoice::Instance->IsPanelShown() && Pointer(); };
    ASSERT_TRUE(FollowUntil(mayChoose, 60)) << testing::PrintToString(driver.Texts());
    ServerData& data = NetworkManager::Instance->serverData;
    // Taken away only when the choice is already offered, so the refusal comes from the choice
    // itself. Obey then taps where the pointer is, and the lesson has to end.
    data.playerInfo.PLY_FullStaminaTime = data.Now() + TimeSpan::FromDays(30);
    ASSERT_TRUE(FollowUntil([&] { return !TutorialManager::Instance->IsTutorialOngoing(); }, 10));
    EXPECT_EQ(SinglePlayerData::Instance->CharData->CurrentDayPhase, GameDayPhase::OfficeStart);
}

// What he opens besides would lie over the training page, or below it, where only the lesson takes taps.
TEST_F(Guided, TrainsWhateverHeTapsMeanwhile) {
    constexpr int day = 4;
    BeginDay(day, GameDayPhase::HomeStart, [](localserver::Player&) {});
    ASSERT_TRUE(FollowUntil([&] { return Pointer(); }, 60)) << testing::PrintToString(driver.Texts());
    // Opens the menu at the top just before the lesson's next step, so its buttons are there to be
    // tapped at the wrong moment.
    UITopPanel::Instance->Dropdown_Expand();
    Obey();
    constexpr Vector2 help{998, 1686}, menu{1002, 1850};
    // Both places are tapped on every poll until the guide speaks. Neither may open a page, as the
    // check for the slide show says.
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Tap(help), driver.Tap(menu), UIMessageBox::Instance->IsPanelShown(); }));
    EXPECT_FALSE(SlideShow::Instance->IsPanelShown());
    const char* last = "拳頭有肉";  // of the list
    ASSERT_TRUE(FollowUntil([&] { return Pointer() && driver.Reach(last); }, 60)) << testing::PrintToString(driver.Texts());
    driver.Tap(last);
    driver.Wait(0.5f);
    constexpr Vector2 levels{136, 177};
    driver.Tap(levels);
    // Turned while the skill's page is open, so the button that closes it is looked up afterwards
    // by its path and not by its place.
    TheEngine().Screen.SetPixels({1080, 2400});
    driver.Wait(0.5f);
    driver.Tap(driver.Find("CombatSkillViewer/Window/Contents/Head/RoundButton"));
    EXPECT_TRUE(FollowUntil([&] { return Day() > day; }, 240)) << testing::PrintToString(driver.Texts());
}

// Whoever left the game with his present in the bag is shown the way to it, and gets no other.
TEST_F(Guided, GoesOnAtTheBagWhereHeStopped) {
    BeginTenthDay({TutorialStepManager::TutorialFreeItemID}, 2);
    // Waits for whichever comes first, the pointer or a message. With the present already in the
    // bag it has to be the pointer.
    ASSERT_TRUE(FollowUntil([&] { return Pointer() || (UIMessageBox::Instance && UIMessageBox::Instance->IsPanelShown()); }, 60));
    EXPECT_FALSE(UIMessageBox::Instance->IsPanelShown()) << "nothing is told again: " << testing::PrintToString(driver.Texts());
    ASSERT_TRUE(FollowUntil([&] { return IsAskedForHisFirstThing(); }, 60));
    EXPECT_EQ(GameManagerItems::GetItemAmount(TutorialStepManager::TutorialFreeItemID), 1);
}

// He has his present, though the game never heard of it.
TEST_F(Guided, ShowsTheFirstThingWhenTheAnswerThatBroughtItIsLost) {
    BeginTenthDay({});
    // Only when he speaks of the present are the next two answers lost, so the server has given it
    // while the game doesn't know.
    ASSERT_TRUE(FollowUntil([&] { return Says("江湖救急的小禮物"); }, 60));
    trouble.LostAnswers = 2;
    ASSERT_TRUE(FollowUntil([&] { return driver.Reach("要再試一次嗎？"); }, 60));
    EXPECT_TRUE(FollowUntil([&] { return Day() > 9; }, 240)) << testing::PrintToString(driver.Texts());
}

// The day's gifts wait for the next log-in, and nobody can answer through the shade.
TEST_F(Guided, HasTheFirstWordOnANewDayOfTheServer) {
    LogInWith("STORELESSON");
    const auto isLed = [] { return TutorialManager::Instance && TutorialManager::Instance->IsTutorialOngoing(); };
    ASSERT_TRUE(FollowUntil(isLed, 60));
    // Closes the lesson of this day by hand, so that he gets to the next one, where another lesson
    // is waiting.
    TutorialManager::Instance->ForceClose();
    ASSERT_TRUE(FollowUntil([&] { return Day() == 10; }, 240)) << "a lesson follows";
    const auto isAskedAfter = [&](int hours, float patience) {
        // The server's clock and the game's idea of it move by the same number of hours. From
        // noon, 13 hours lead to one at night, and 4 more to five in the morning. The server's new
        // day thus begins somewhere between these two.
        server.clock.Advance(hours * 3600.);  // from noon on
        ServerData& data = NetworkManager::Instance->serverData;
        data.mServerTime = data.Now() + TimeSpan::FromSeconds(hours * 3600.);
        return FollowUntil([&] { return driver.Sees(Localization::Get("OnServerDayChange")); }, patience);
    };
    EXPECT_FALSE(isAskedAfter(13, 60)) << "midnight brings nothing new";
    // Has a longer patience than the first, because the question has to wait until the lesson is
    // over. That he is no longer led is checked right after.
    ASSERT_TRUE(isAskedAfter(4, 600)) << testing::PrintToString(driver.Texts());
    EXPECT_FALSE(isLed());
    // Has to be set before the message is closed, as the log-in that brings the gifts follows from
    // that tap.
    wantsGifts = true;
    driver.Wait(0.5f);
    driver.TapButton(*Popup::Instance->Panel);
    EXPECT_TRUE(driver.WaitUntil([] { return UILoginGift::Instance->IsPanelShown(); }, 30)) << testing::PrintToString(driver.Texts());
}

// He may tap on the shade as often as he likes, but not for ever.
TEST_F(Guided, IsFreeWhenWhatHeShallTapIsGone) {
    BeginTenthDay({});
    ASSERT_TRUE(FollowUntil([&] { return IsAskedForHisFirstThing(); }, 240));
    const auto tapsOnTheShadeFor = [&](float seconds) {
        return driver.WaitUntil([&] { return driver.Tap(Vector2{540, 1700}), !TutorialManager::Instance->IsTutorialOngoing(); }, seconds);
    };
    // While the thing is there, 20 seconds of tapping beside it don't end the lesson. Once it is
    // hidden, the lesson holds for 10 more seconds and has to be given up within the next 10.
    EXPECT_FALSE(tapsOnTheShadeFor(20));
    TutorialScripts::Instance->Panel[Tutorial::Copies].SetShown(false);
    EXPECT_FALSE(tapsOnTheShadeFor(10));
    EXPECT_TRUE(tapsOnTheShadeFor(10));
}

// The store couldn't open without a line; the guide shows the way there again.
TEST_F(Guided, ComesToTheStoreWhenTheLineIsBack) {
    LogInWith("STORELESSON");
    const auto isShownTheStore = [&] { return Pointer() && UITopPanel::Instance && driver.Reach("商店"); };
    ASSERT_TRUE(FollowUntil(isShownTheStore, 60)) << testing::PrintToString(driver.Texts());
    // The line is cut only when the store's button is shown, so it is the opening of the store
    // that fails and not the log-in.
    trouble.IsServerGone = true;
    driver.Tap("商店");
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("確定"); }, 120)) << testing::PrintToString(driver.Texts());
    trouble.IsServerGone = false;
    driver.Tap("確定");
    // Taps the page on every poll, to read on through whatever he says, until he points again.
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Tap(Vector2{540, 1000}), Pointer(); }, 30));
    EXPECT_TRUE(FollowUntil([&] { return UIGachaPanel::Instance && UIGachaPanel::Instance->IsPanelShown(); }, 60));
}

// The server's list of draws may lack the one that he is led to.
TEST_F(Guided, PlaysOnWithoutADrawThatIsOver) {
    // Must be written before the restart, which makes the server read it. The empty list means
    // that no draw is on offer.
    WriteFile(server.OwnContent() / "Draws.json", "[]");
    server.Restart();
    LogInWith("STORELESSON");
    // Stops as soon as the question lies on top. One more round of Obey would answer it, while the
    // test wants to say no and leave by the back key.
    ASSERT_TRUE(FollowUntil([&] { return UIControl::LayerControl->Current() == Confirmation::Instance; }, 60));
    driver.Tap(Localization::Get("UI_Cancel"));
    driver.Wait(1);
    driver.Back();
    EXPECT_TRUE(FollowUntil([&] { return Day() > 9; }, 240)) << testing::PrintToString(driver.Texts());
}

// Else the guide would go on over the question, and nobody could answer it.
TEST_F(Guided, AnswersWhetherToTryAgainBeforeTheGuideGoesOn) {
    BeginTenthDay({TutorialStepManager::TutorialFreeItemID}, 2);
    ASSERT_TRUE(FollowUntil([&] { return IsAskedForHisFirstThing(); }, 240));
    TapAtPointer();
    ASSERT_TRUE(driver.WaitUntil([&] { return Pointer() && driver.Reach("使用"); }, 20)) << testing::PrintToString(driver.Texts());
    driver.Wait(0.5f);
    // Set between the two taps: the one on the thing still goes through, and the one that uses it
    // loses its answers.
    trouble.LostAnswers = 2;
    TapAtPointer();
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Sees("要再試一次嗎？"); }, 60)) << testing::PrintToString(driver.Texts());
    // Gives the guide five seconds in which it could go on by itself. The question has to be still
    // there for the tap after it.
    driver.Wait(5);
    driver.Tap("確定");
    EXPECT_TRUE(FollowUntil([&] { return UIGachaPanel::Instance && UIGachaPanel::Instance->IsPanelShown(); }, 120));
}

// The new thing lies below all that he has already, also when the phone is turned.
TEST_F(Guided, ShowsTheFirstThingInAFullBag) {
    // Twenty-four things at step 1, so the present comes as one more and has to be brought into
    // view before he can point at it.
    BeginTenthDay({101, 102, 103, 104, 105, 106, 111, 112, 201, 202, 203, 204, 205, 206, 207, 208, 209, 231, 241, 261, 281, 301, 302, 303});
    ASSERT_TRUE(FollowUntil([&] { return IsAskedForHisFirstThing(); }, 240));
    TheEngine().Screen.SetPixels({1920, 1080});
    driver.Wait(0.5f);
    ASSERT_TRUE(IsAskedForHisFirstThing());
    EXPECT_TRUE(FollowUntil([&] { return Day() > 9; }, 240)) << testing::PrintToString(driver.Texts());
}

// Each log-in leads a new player to his one character: a second one would lock him out.
TEST_F(Guided, HasOneLifeUntilTheLessonsAreOver) {
    constexpr int ticket = 8031001, person = 1001, stars = 3, lastLesson = 10;
    BeginTenthDay({ticket});
    ASSERT_TRUE(FollowUntil([&] { return Day() == lastLesson; }, 240));
    // A reference, so the later checks see the step as it is then. It holds only as long as the
    // game isn't started again.
    const auto& lesson = NetworkManager::Instance->serverData.playerInfo.PLY_TUTO_STEP;
    EXPECT_EQ(lesson, 4);
    GameManagerFlow::Instance->StartTicketCharacterCreation(ticket, person, stars);
    driver.Wait(1);
    // At step 4 the last lesson is still open, and the ticket must not lead to the creation of a
    // second character.
    EXPECT_FALSE(driver.Reach("就是你了"));
    ASSERT_TRUE(driver.WaitUntil([] { return UIMessageBox::Instance->IsPanelShown(); }, 60));
    TutorialManager::Instance->ForceClose();  // so the last lesson is missed
    ASSERT_TRUE(FollowUntil([&] { return Day() > lastLesson && IsFree(); }, 240));
    // The step moves on to 5 although the lesson was closed and never finished. From then on the
    // same call with the same ticket is let through.
    EXPECT_TRUE(driver.WaitUntil([&] { return lesson == 5; }, 10));
    GameManagerFlow::Instance->StartTicketCharacterCreation(ticket, person, stars);
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Reach("就是你了"); }, 10));
}

}  // namespace
}  // namespace sorvane
