// What the game manager keeps on the device, and what it tries until it succeeds.

#include <gtest/gtest.h>

#include "../localserver/Game.h"
#include "../screens/Stage.h"
#include "engine/Device.h"
#include "engine/services/Services.h"
#include "game/LocalNoteTimeStamp.h"
#include "model/ActionType.h"
#include "model/BattleSession.h"

namespace sorvane {
namespace {

struct Records : testing::Test, GameStage {
    Records() : GameStage([](SceneInitializer&) {}) {}
};

TEST_F(Records, MarksBelongToThePlayerOrTheCharacter) {
    GameManager& game = manager();
    // The result tells whether the mark is new: true the first time, false once it was already
    // there.
    EXPECT_TRUE(game.MarkInspectedTalent(5));
    EXPECT_FALSE(game.MarkInspectedTalent(5));
    // The same number as the talent above; the marks of different kinds don't mix.
    EXPECT_TRUE(game.MarkInspectedRegion(5));
    game.MarkInspectedItem(5, true);
    EXPECT_TRUE(game.HasItemBeenInspected(5));
    // Announcing an item as new takes its mark away, so it counts as not looked at again.
    game.SetNewItemAlert({{NetworkItemEnum::Item, 5, 1}, {NetworkItemEnum::Gold, 6, 1}});
    EXPECT_FALSE(game.HasItemBeenInspected(5));

    // Another character of the same player: the talent's mark belongs to the player and stays, the
    // region's belonged to the character before.
    player.CharData->CharID = 8;
    EXPECT_TRUE(game.HasTalentBeenInspected(5));
    EXPECT_FALSE(game.HasRegionBeenInspected(5));
    // For another player even the talent's mark is missing.
    network.serverData.playerInfo.PLY_ID = 77;
    EXPECT_FALSE(game.HasTalentBeenInspected(5));
}

TEST_F(Records, NothingToChooseFromIsNothingNew) {
    CharData& character = *player.CharData;
    // An empty selection counts as looked at. With one quest in it the action is new until it is
    // marked, and an alert makes it new once more.
    character.QuestSelection.clear();
    EXPECT_TRUE(manager().HasActionBeenInspected(character, ActionType::GetQuest));
    character.QuestSelection = {1};
    EXPECT_FALSE(manager().HasActionBeenInspected(character, ActionType::GetQuest));
    manager().MarkInspectedAction(ActionType::GetQuest, true);
    EXPECT_TRUE(manager().HasActionBeenInspected(character, ActionType::GetQuest));
    manager().SetNewActionAlert({ActionType::GetQuest});
    EXPECT_FALSE(manager().HasActionBeenInspected(character, ActionType::GetQuest));
}

// The button of the tournaments is marked while one can be entered that the player hasn't looked at.
TEST_F(Records, AnOpenTournamentIsNewUntilItIsLookedAt) {
    CharData& character = *player.CharData;
    // With all three at zero nothing but the first tournament is open.
    character.Veterancy = character.DayElapsed = character.JobRank = 0;
    EXPECT_TRUE(manager().HasNewTournamentAlert(character)) << "the first cup is open to everybody";
    manager().MarkInspectedTournament(1);
    EXPECT_FALSE(manager().HasNewTournamentAlert(character)) << "the others come later";
    // By day 20 a further tournament has opened that nobody has looked at.
    character.DayElapsed = 20;
    EXPECT_TRUE(manager().HasNewTournamentAlert(character));
    // Tournament 4 is the one that had opened. Winning it ends the alert even though it was never
    // marked as looked at.
    character.TournamentData[4] = 1;
    EXPECT_FALSE(manager().HasNewTournamentAlert(character)) << "it is won";
}

// Half an hour after the player left at the earliest, and never before it is true.
TEST_F(Records, ThePhoneTellsWhenStaminaIsFull) {
    // Takes the place of the phone's notifications and keeps the latest delay of each note, in
    // minutes, instead of showing anything.
    struct Phone : Notifications {
        void Schedule(const Note& note) override { delays[note.Id] = note.DelayMilliseconds / 60000; }
        void Cancel(int id) override { delays.erase(id); }
        OrderedMap<int, int64_t> delays;
    };
    auto owned = std::make_unique<Phone>();
    // Taken before the pointer is handed over. The object itself doesn't move, so the reference
    // stays good while the engine owns it.
    Phone& phone = *owned;
    engine.Services.Notifications = std::move(owned);
    // Minutes until stamina is full, and minutes until the note. Full since five minutes gives no
    // note, 10 is raised to 30, and 120 stays as it is.
    for (const auto& [untilFull, told] : {std::pair(-5, 0), {10, 30}, {120, 120}}) {
        network.serverData.playerInfo.PLY_FullStaminaTime = network.GetServerTimeAction() + TimeSpan::FromSeconds(untilFull * 60);
        manager().SetLocalNoteOnApplication();
        const int64_t* delay = Find(phone.delays, 10001);
        // No scheduled note reads as 0, which no real delay here can be.
        EXPECT_EQ(delay ? *delay : 0, told) << untilFull;
    }
}

TEST_F(Records, ABattleIsKeptUntilItIsOver) {
    EXPECT_FALSE(manager().LoadBattleSession());
    manager().SaveBattleSession({.BattleID = 31});
    // Stops the test if nothing was kept, as the next line dereferences the result. That line also
    // shows that loading doesn't use the session up.
    ASSERT_TRUE(manager().LoadBattleSession());
    EXPECT_EQ(manager().LoadBattleSession()->BattleID, 31);
    manager().DeleteBattleSession();
    EXPECT_FALSE(manager().LoadBattleSession());
}

TEST_F(Records, ANoteOfThePhoneRests) {
    constexpr int note = 10001;
    EXPECT_TRUE(manager().IsLocalNoteReady(note, 10)) << "it never came";
    const DateTime now = engine.Clock.LocalNow();
    // The note rests for 10 minutes by the phone's local clock, so one that came 9 minutes ago is
    // still too early and one from 11 minutes ago isn't.
    for (const auto& [minutes, isReady] : {std::pair(9, false), {11, true}}) {
        manager().SaveLocalNoteTimeStamp(note, {note, now - TimeSpan::FromSeconds(minutes * 60)});
        EXPECT_EQ(manager().IsLocalNoteReady(note, 10), isReady) << minutes;
    }
}

TEST_F(Records, AnAttemptIsRepeatedEverySixSeconds) {
    // Each outcome starts with the number of attempts. An answer after 7 seconds finds the second
    // attempt, begun at 6, already under way, and the second attempt's own answer must not count
    // again. Without an answer, or with refusals that are passed over, four attempts are made
    // before the time out.
    const struct {
        const char* Name;
        float AnswerAfter;  // seconds; 0 for none
        bool Succeeds, RetriesOnFail;
        const char* Outcome;
    } cases[] = {
        {"at once", 1, true, false, "1 success"},    {"after the second attempt began", 7, true, false, "2 success"},
        {"refused", 1, false, false, "1 no"},        {"refused, but never mind", 1, false, true, "4 time out"},
        {"no answer", 0, true, false, "4 time out"},
    };
    for (const auto& test : cases) {
        SCOPED_TRACE(test.Name);
        int attempts = 0;
        std::string outcome;
        manager().NewLoopProccess(
            [&](Done succeed, FailText fail) {
                ++attempts;
                // The callbacks are copied because they are needed after this function has
                // returned. The case is held by reference and outlives the wait, since it belongs
                // to the table.
                if (test.AnswerAfter > 0) manager().RunLater(test.AnswerAfter, [=, &test] { test.Succeeds ? succeed() : fail("no"); });
            },
            [&] { outcome += " success"; }, [&](const std::string& message) { outcome += " " + message; }, [&] { outcome += " time out"; },
            test.RetriesOnFail);
        EXPECT_TRUE(LoadPanel::IsPanelActive());
        // Long enough for four attempts and the time out. The outcome is appended to, so a
        // callback that ran twice would show.
        driver.Wait(40);
        EXPECT_EQ(std::to_string(attempts) + outcome, test.Outcome);
        EXPECT_FALSE(LoadPanel::IsPanelActive());
    }
}

// Where the game keeps what outlives it.
TEST(Language, FollowsTheDeviceUntilThePlayerChooses) {
    const Folder folder;
    GameStage stage([](SceneInitializer&) {});
    // The language file goes into a folder of this test's own, so no earlier choice is found
    // there.
    DataPathManager paths{{.PersistentDataFolder = folder.Path}};
    NetworkManager network{
        {stage.engine.Clock, stage.engine.Random, stage.engine.Settings, stage.deployment, paths, {"1.0", "test", "", ""}}};
    // The static language methods find the folder through this instance.
    NetworkManager::Instance = &network;
    for (const auto& [device, language] : {std::pair("zh-CN", LanguageE::CN), {"zh-TW", LanguageE::ZH}, {"en", LanguageE::EN}}) {
        stage.engine.Device.Language = device;
        EXPECT_EQ(GameManager::LoadLanguageSetting(), language) << device;
    }
    // Following the device stores nothing; only a choice of the player does.
    EXPECT_FALSE(GameManager::HasLanguageSettings());
    stage.manager().SetLanguage(LanguageE::CN, false);
    EXPECT_TRUE(GameManager::HasLanguageSettings());
    // The device still says English, so the stored choice goes before it.
    EXPECT_EQ(GameManager::LoadLanguageSetting(), LanguageE::CN);
    EXPECT_EQ(GameManager::GetCurrentLauguage(), LanguageE::CN);
    // It changes also where it can't be stored.
    std::filesystem::remove(paths.persistentDataPath() / "language.dat");
    // A folder with something in it bears the file's name, so the choice can't be written there.
    // The language must change all the same, without counting as stored.
    std::filesystem::create_directories(paths.persistentDataPath() / "language.dat" / "in the way");
    stage.manager().SetLanguage(LanguageE::EN, false);
    EXPECT_EQ(GameManager::GetCurrentLauguage(), LanguageE::EN);
    EXPECT_FALSE(GameManager::HasLanguageSettings());
}

}  // namespace
}  // namespace sorvane
