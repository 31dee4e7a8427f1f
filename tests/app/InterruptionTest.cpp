/*
 * Plays the same two days once undisturbed, then again and again with a disturbance, and expects
 * the server to keep the same player in the end. The fixture prepares a save folder once; Begin
 * puts it back before a run, and Live calls GoOn until the last day is reached and returns the
 * stored player as text. GoOn takes one step from what the screen and the state show, so play can
 * resume after an interruption. Disturbances come from a hook after each frame or from the Trouble
 * given to the network client, which must be set after Begin, since Begin clears it.
 */
#include <random>
#include <regex>

#include "BadLine.h"
#include "Battles.h"
#include "Days.h"
#include "engine/Button.h"
#include "foundation/Json.h"
#include "foundation/NumberText.h"
#include "game/GameManagerEvents.h"
#include "game/GameManagerFlow.h"
#include "game/GameManagerItems.h"
#include "game/GameManagerStore.h"
#include "layouts/Dialogs/Confirmation.h"
#include "localserver/Player.h"
#include "localserver/Storage.h"
#include "model/CharacterSave.h"
#include "screens/menu/UILoginOptions.h"
#include "ui/Confirmation.h"
#include "ui/LoadPanel.h"
#include "ui/Popup.h"

namespace sorvane {

using layouts::Daily::EventPanel;

namespace {

// Two days with a bit of everything: an event that leads to a fight, a bill, something from the store, and work. The player only
// knows what he sees, and so finds his way from wherever he is thrown.
struct Interruptions : DaysOfPlay {
    // Not derived from std::exception, so the catch in Live lets it through and it reaches the
    // test from the midst of play.
    struct Killed {};

    Interruptions() {
        newClient = [this] { return std::make_unique<BadClient>(trouble); };
        LogInWith("HUNDREDDAYS");
        driver.Await(
            "the start menu", [&] { return driver.Reach("角色"); }, 30);
        playerID = NetworkManager::Instance->serverData.playerInfo.PLY_ID;
        // The ids are taken while the game is up; the reset below ends it before its player is
        // changed on the server.
        const auto [event, fight] = FindFight();
        game.reset();
        // The day begins inside an office event whose one offered option is the fight, with one
        // expense open. lastDay lies two days on: a character at day 100 is done at day 102.
        server.ChangePlayer(playerID, [&](localserver::Player& player) {
            std::string& data = player.Characters.front().PCR_CharacterData;
            CharDataRaw character = FromJson<CharDataRaw>(data).value();
            character.CurrentGameDayPhase = GameDayPhase::OfficeEvent;
            character.OngoingEvent = GameEventType::Office;
            character.OngoingEventID = event;
            character.OngoingEventOptions = {fight};
            character.Expenses = {{1, 700}};
            lastDay = character.DayElapsed + 2;
            data = ToJson(character);
        });
        // Copied after the change, so Begin starts from the edited player and not from the one who
        // logged in above.
        server.Restart([&] { std::filesystem::copy(server.folder.Path, Kept(), std::filesystem::copy_options::recursive); });
    }
    ~Interruptions() override { std::filesystem::remove_all(Kept()); }
    // Beside the server's folder and not inside it, because Begin deletes that folder whole.
    std::filesystem::path Kept() const { return server.folder.Path.string() + "-kept"; }

    // Takes the first office event with an option that has opponents, and the id of that option.
    // Without such an event both ids are 0.
    static std::pair<int, int> FindFight() {
        for (const GameEventData* event : GameData::Instance()->GetOfficeEvents())
            for (const EventOption& option : event->Options)
                if (option.OpponentList) return {event->EventID, option.OptionID};
        return {};
    }

    // The same player at the same moment, again and again.
    void Begin() {
        // The game goes first, so that nothing of the previous run talks to the server while its
        // folder is replaced.
        game.reset();
        server.Restart([&] {
            // Without this, files that only the previous run had written would survive the copy.
            std::filesystem::remove_all(server.folder.Path);
            std::filesystem::copy(Kept(), server.folder.Path, std::filesystem::copy_options::recursive);
        });
        trouble.Clear();
        hasBegun = false;
        Start();
    }

    // ---- the player ----

    bool IsInBattle() { return BattleSceneUI::Instance && BattleSceneUI::IsBattleUIActive(); }
    // One step of a battle: press a button that leads out if one is within reach, otherwise take
    // the first neutral slot on the player's move. Out of turn, or with no slot free, it does
    // nothing and leaves the rest to the next call.
    void Fight() {
        for (const char* text : {"放棄", "點擊離開"})
            if (const SceneObject* button = driver.Reach(text)) return driver.Tap(*button);
        if (UILoseBattle::IsShown() || !IsPlayersMove()) return;
        const auto& slots = Battle().MatrixStateDict;
        const auto free = std::ranges::find(slots, MatrixState::Neutral);
        if (free == slots.end()) return;
        // The position in MatrixStateDict serves as the index in Slots, so both must keep the same
        // order: if the third entry is the first neutral one, Slots[2] is tapped.
        const SceneObject& slot = MatrixFxModule::Instance->Slots[static_cast<size_t>(free - slots.begin())]->Object();
        if (Reaches(slot)) driver.Tap(slot);
    }
    void AnswerEvent() {
        const UIEventPanel& event = *UIEventPanel::Instance;
        // Takes the first option that has faded in fully and can be reached, once the options
        // accept input. Until then DaysOfPlay::GoOn carries the event on.
        for (const Ref<UIElement>& option : event.GetEventChoice().All())
            if (event.Panel[EventPanel::OptionsFade].Interactable() && (*option)[layouts::Daily::EventOption::Fade].Alpha() == 1 &&
                Reaches(option->Object()))
                return driver.Tap(option->Object());
        DaysOfPlay::GoOn();
    }
    // One step for each call, chosen from what the player has now: the item, then the bill, then
    // free time or work. After an interruption a step that took effect is passed over, and one
    // that did not is tried again.
    void SpendTheDay() {
        constexpr int thing = 101;
        if (!GameManagerItems::GetItemAmount(thing)) return GameManagerStore::Instance->BuyItemShortCut(thing, 1, {}, {}, {});
        if (!Today().Expenses.empty()) return GameManagerEvents::Instance->PayBill();
        Choose(driver.Reach("休閒時光") ? "休閒時光" : "認真工作");
    }
    void GoOn() {
        if (!UIControl::LayerControl || LoadPanel::IsPanelActive() || Transition::IsTransitionBusy()) return;
        const UIControl* top = UIControl::LayerControl->Current();
        // Comes before the check for a waiting network, so that a question asked while a request
        // is pending still gets its answer.
        if (top == Confirmation::Instance || top == Popup::Instance) {
            using Question = layouts::Dialogs::Confirmation;
            // The first Confirmation uses givesUp up: he says no once and yes from then on. A
            // Popup leaves it set, since && stops before the exchange.
            const bool isRefused = top == Confirmation::Instance && std::exchange(givesUp, false);
            const Slot answer = isRefused ? Question::NoButton : Question::Button;
            if (Reaches(top->Panel[answer].Object())) driver.TapButton(*top->Panel, answer);
        } else if (NetworkManager::Instance->IsWaiting()) {
            return;
        } else if (top == UILoginOptions::Instance) {
            driver.Back();
        } else if (driver.Reach("開始遊戲")) {
            hasBegun = true;
            driver.Tap("開始遊戲");
        } else if (IsInBattle()) {
            Fight();
        } else if (driver.Reach("角色")) {
            GameManagerFlow::Instance->StartLoadGame(NetworkManager::Instance->serverData.PlayerCharacters.front().PCR_ID);
        } else if (UIEventClicker::IsPanelActive() || (UIEventPanel::Instance && UIEventPanel::Instance->IsPanelShown())) {
            UIEventClicker::IsPanelActive() ? DaysOfPlay::GoOn() : AnswerEvent();
        } else if (IsFree() && Today().DayElapsed < lastDay) {
            SpendTheDay();
        }
    }
    // A request still on its way could change the player after the last day, so being free is not
    // enough.
    bool IsThrough() { return Today().DayElapsed == lastDay && IsFree() && !NetworkManager::Instance->IsWaiting(); }

    // What the server keeps of him in the end.
    std::string Live() {
        driver.FrameTime = 0.1f;
        const auto goOn = [&] {
            try {
                GoOn();
            } catch (const std::exception&) {  // what he wanted to touch has moved on
            }
        };
        // IsThrough is asked before each step, so nothing more is done once the last day is
        // reached.
        if (!driver.WaitUntil([&] { return IsThrough() || (goOn(), false); }, 400))
            return "stuck: " + testing::PrintToString(driver.Texts());
        game.reset();
        std::string kept;
        server.Restart([&] {
            std::vector<localserver::Player> players = localserver::Storage(server.Data()).ReadPlayers();
            localserver::Player& player = *std::ranges::find(players, playerID, &localserver::Player::ID);
            // New with each log-in.
            player.Passwords.clear(), player.LastPassword.reset(), player.Session.clear(), player.Login.PLY_TodayLoginCount = 0;
            kept = ToJson(player);
        });
        // 12:00:05.123Z becomes 12:00:05Z, so fractions of a second do not count as a difference.
        kept = std::regex_replace(kept, std::regex("[.][0-9]+Z"), "Z");  // to the second
        // With its values on separate lines, a failed comparison can show just those that differ.
        return std::regex_replace(kept, std::regex(",\""), ",\n\"");     // a line for each value
    }

    int playerID = 0, lastDay = 0;
    bool givesUp = false, hasBegun = false;
    // One for all clients that newClient makes, so its counts go on when the game is started anew
    // within a run.
    Trouble trouble;
};

// SORVANE_RUNS and SORVANE_SEED make more of them, and others; SORVANE_CASE and SORVANE_WHEN name one to be looked at.
TEST_F(Interruptions, LeaveThePlayerWithWhatHeWouldHave) {
    constexpr int never = 1'000'000;
    int frames = 0, moment = never;
    std::function<void()> happens;
    driver.AfterFrame = [&] {
        // Equal and not greater, so it happens once: after a kill the count is already past the
        // moment, and the second life goes undisturbed.
        if (++frames == moment) happens();
    };
    Begin();
    trouble.Spared = never;
    const std::string kept = Live();
    // Spared goes down with each request: if 999,960 are left, the undisturbed run made 40, and a
    // disturbed one picks its moment among these.
    const int lastFrame = frames, requests = never - trouble.Spared;
    // Other runs are measured by this one, and two that got stuck alike would pass for equal.
    ASSERT_FALSE(kept.starts_with("stuck")) << kept;

    const struct {
        const char* Name;
        std::function<void()> InAFrame;
        int LostAnswers = 0, LostRequests = 0, SentTwice = 0, LateAnswers = 0;
        bool GivesUp = false;  // when he is asked whether to try again
    } cases[] = {
        {.Name = "the game is killed", .InAFrame = [] { throw Killed(); }},
        {.Name = "an answer is lost", .LostAnswers = 1},
        {.Name = "an answer is lost, and again", .LostAnswers = 2},
        {.Name = "an answer is lost, and he leaves", .LostAnswers = 2, .GivesUp = true},
        {.Name = "he is sent to the title",
         .InAFrame =
             [&] {
                 if (hasBegun) GameManagerFlow::Instance->ForceReturnLoginScreen();  // else he is there already
             }},
        {.Name = "a request is lost, and he leaves", .LostRequests = 2, .GivesUp = true},
        {.Name = "a request comes twice", .SentTwice = 1},
        {.Name = "an answer is late", .LateAnswers = 1},
    };
    std::mt19937 random(static_cast<unsigned>(Setting("SORVANE_SEED", 1)));
    const int runs = Setting("SORVANE_RUNS", 16);
    for (int i = 0; i < runs; ++i) {
        // With the default of 16 runs each of the eight cases comes up twice. SORVANE_CASE has to
        // lie between 0 and 7.
        const auto& test = cases[Setting("SORVANE_CASE", i % static_cast<int>(std::size(cases)))];
        const int last = test.InAFrame ? lastFrame : requests;
        // Lies between 1 and last: a draw of 47 with 40 requests gives 1 + 47 % 40 = 8. The draw
        // is made even if SORVANE_WHEN overrides it.
        const int when = Setting("SORVANE_WHEN", 1 + static_cast<int>(random() % static_cast<unsigned>(last)));
        SCOPED_TRACE(test.Name + std::string(test.InAFrame ? ", frame " : ", request ") + ToText(when));
        frames = 0, moment = test.InAFrame ? when : never, happens = test.InAFrame;
        errors.clear();
        Begin();
        // With when at 8, seven requests go through and the eighth meets the trouble.
        trouble.Spared = when - 1;
        trouble.LostAnswers = test.LostAnswers, trouble.LostRequests = test.LostRequests;
        trouble.SentTwice = test.SentTwice, trouble.LateAnswers = test.LateAnswers;
        givesUp = test.GivesUp;
        std::string now;
        try {
            now = Live();
        } catch (Killed) {
            // The folder is not put back here: the second life has to go on from what the server
            // had stored when the first one ended.
            Kill();
            Start();
            now = Live();
        }
        EXPECT_EQ(now, kept);
        EXPECT_EQ(errors, std::vector<std::string>());
    }
}

}  // namespace
}  // namespace sorvane
