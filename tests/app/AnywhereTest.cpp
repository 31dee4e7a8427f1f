/*
 * Plays the whole game as a restless player would, with random taps, drags, typed texts, absences
 * and faults of the line, and holds the game to its own rules after each step. Live draws a step
 * from DoAnything, now and then asks FindsTheWay and LivesADay to lead on to another day, and
 * reports what has gathered in errors, which page checks, comparisons with the server and the log
 * all fill. Random choices come from one seeded generator. A game has to be started before Furnish
 * gives it its store and adverts. Four tests share the fixture: a mixed life, quick page changes,
 * pages compared before and after a new start, and the days of the guide.
 */
#include <array>
#include <deque>
#include <fstream>
#include <iostream>
#include <map>
#include <mutex>
#include <random>
#include <regex>
#include <set>
#include <typeinfo>

#include "BadLine.h"
#include "Days.h"
#include "MoodyPhone.h"
#include "app/GameFlow.h"
#include "battle/BattleModule.h"
#include "engine/Button.h"
#include "engine/Camera.h"
#include "engine/Device.h"
#include "engine/Image.h"
#include "engine/Label.h"
#include "engine/Screen.h"
#include "engine/Sprite.h"
#include "foundation/Json.h"
#include "foundation/NumberText.h"
#include "game/GameManagerAccount.h"
#include "game/GameManagerCharData.h"
#include "game/GameManagerFlow.h"
#include "game/GameManagerItems.h"
#include "game/GameManagerLanguage.h"
#include "game/GameManagerSession.h"
#include "layouts/Daily/EventPanel.h"
#include "layouts/Dialogs/Confirmation.h"
#include "localserver/Player.h"
#include "model/CharacterSave.h"
#include "model/LanguageE.h"
#include "screens/battle/BattleEventManager.h"
#include "screens/battle/BattleMatrixSlot.h"
#include "screens/battle/BattleSceneUI.h"
#include "screens/battle/MatrixFxModule.h"
#include "screens/battle/UILoseBattle.h"
#include "screens/common/UITopPanel.h"
#include "screens/daily/UIDebtCrisis.h"
#include "screens/menu/UICharCreation.h"
#include "screens/menu/UIEndingPanel.h"
#include "screens/menu/UIFieldGuide.h"
#include "screens/menu/UIFriends.h"
#include "screens/menu/UILoginScreen.h"
#include "screens/menu/UIMailBox.h"
#include "screens/menu/UIRepCharSelection.h"
#include "screens/menu/UIStartMenuCharSelect.h"
#include "screens/menu/UIStartMenuGuildMode.h"
#include "screens/menu/UIStartMenuInventory.h"
#include "screens/store/UIGameStore.h"
#include "server/records/SavedCharacters.h"
#include "services/CustomIAP.h"
#include "ui/ApplicationManager.h"
#include "ui/Confirmation.h"
#include "ui/LoadPanel.h"
#include "ui/Popup.h"
#include "ui/TutorialManager.h"

namespace sorvane {

using layouts::Daily::EventPanel;

namespace {

// Somebody who taps anywhere, rather on what is new to him, and then wants to go on.
struct Anywhere : DaysOfPlay {
    Anywhere() {
        // Runs whenever a client is needed, also after a new start, so clients are made with the
        // one trouble that DoAnything changes and EndTroubles clears.
        newClient = [this] { return std::make_unique<BadClient>(trouble); };
        // Kept as it was read, because CloseServer writes over the copy that the server uses and
        // needs this text to open it again.
        notice = ReadFile(server.OwnContent() / "BusyNotice.json").value();
    }
    // From 0 to count - 1, so Random(4) gives 0, 1, 2 or 3. The count must be above 0, as it is
    // the divisor. One more call anywhere shifts all later choices of the same seed.
    int Random(int count) { return static_cast<int>(random() % static_cast<unsigned>(count)); }
    Vector2 Place() {
        const Vector2 page = TheEngine().Screen.Size();
        // The braces fix the order, x before y, so that a seed leads to the same places with any
        // compiler. Both are whole numbers from 0 to one less than the size.
        return {static_cast<float>(Random(static_cast<int>(page.x))), static_cast<float>(Random(static_cast<int>(page.y)))};
    }
    void Note(std::string what) {
        // The flush matters when a run hangs or dies: the last line printed is then the last thing
        // he did.
        if (std::getenv("SORVANE_TRAIL")) std::cout << "  " << what << std::endl;
        trail.push_back(std::move(what));
        // Only the last 60 steps are kept, which TellWhereHeIs prints after a failure.
        if (trail.size() > 60) trail.pop_front();
    }
    // What the phone brings.
    void Furnish() {
        // Says that the address was opened, but opens nothing, so that a tap on a link does not
        // leave the game.
        TheEngine().Device.OpenAddress = [](const std::string&) { return true; };
        TheEngine().Services.Ads = std::make_unique<MoodyAdverts>(random);
        // The purchases lie in the fixture and not in the store, because each new start makes a
        // new store, and what was paid for must still be there.
        TheEngine().Services.Store = std::make_unique<MoodyStore>(random, owned);
        // The flag belongs to the class and so outlives a game that has ended. Left as it was, it
        // would speak of the store that has just been replaced.
        CustomIAP::init = false;
    }
    // What the guide waits for is refused too.
    void CloseServer(bool isClosed) {
        // The comma puts both under the condition: opening the server again is neither noted nor
        // counted as trouble.
        if (isClosed) Note("the server closes"), hadTrouble = true;
        // The new member goes in front of the others, with the old opening brace cut off: {"A": 1}
        // becomes {"Closed": true,"A": 1}. The notice must therefore begin with its brace and hold
        // at least one member, or the comma would stand before nothing.
        WriteFile(server.content / "server/BusyNotice.json", isClosed ? "{\"Closed\": true," + notice.substr(1) : notice);
    }
    // What is chosen now is refused until the next log-in.
    void BringOutNewTables() {
        Note("new tables");
        server.BringOutNewTables();
        hadTrouble = true;
    }
    void EndTroubles() {
        // Ends the faults, but not the memory of them: hadTrouble and hasMissedAnswers stay as
        // they are, since what was lost before can still show later.
        trouble.Clear();
        CloseServer(false);
    }
    void BeginAgain() {
        // The order counts. The faults end first, so that the log-in is not hindered by them, and
        // Furnish comes after Start, because it fits out the engine and the store of the running
        // game.
        EndTroubles();
        hasMissedAnswers = false;
        Start();
        Furnish();
        driver.Wait(2);  // a slow phone has found its server
    }
    // ---- what there is to touch ----

    static bool IsInWorld(const SceneObject& object) {
        const std::vector<Camera*> cameras = Camera::WithWorlds();
        // Begins with the object itself and climbs to the root, so a camera's world counts as well
        // as anything at any depth below it.
        for (const SceneObject* above = &object; above; above = above->Parent())
            if (std::ranges::find(cameras, above, &Camera::World) != cameras.end()) return true;
        return false;
    }
    // With its place among its siblings, for many buttons have the name of their layout.
    static std::string NameOf(const SceneObject& object) { return object.FullName() + " " + std::to_string(object.SiblingIndex()); }
    // False when something covers it.
    bool Touches(const SceneObject& object) {
        // Taken before the tap, which may change the page, so that nothing has to be read from the
        // object afterwards.
        const std::string name = NameOf(object);
        Note("tap " + name);
        try {
            driver.Tap(object);
        } catch (const std::runtime_error&) {
            // The tap did not happen, so its line leaves the trail again, and it is not counted in
            // taps either.
            trail.pop_back();
            return false;
        }
        // TapSomething reads this count: the more often a name was tapped, the less it draws him.
        ++taps[name];
        return true;
    }
    // At the same time, or nearly.
    void TapWithTwoFingers() {
        Note("tap with two fingers");
        // Both places are drawn before the first touch. In the loops both fingers go down before
        // either is lifted, with 0 to 2 frames after each touch, so that two of them can fall into
        // the same frame.
        const Vector2 places[] = {Place(), Place()};
        for (const TouchPhase phase : {TouchPhase::Began, TouchPhase::Ended})
            for (const int finger : {0, 1}) {
                TheEngine().Input.TakeTouch(finger, phase, places[finger]);
                driver.Frames(Random(3));
            }
    }
    // What this phone asks next is refused.
    void PlaysElsewhere() {
        // A missing or unreadable number becomes 0, which stands for nobody and ends the method in
        // the next line. While an answer is awaited the server's record is left alone too.
        const int id = ParseInt(NetworkManager::Instance->user_id()).value_or(0);
        if (id <= 0 || NetworkManager::Instance->IsWaiting()) return;
        Note("plays on another phone");
        server.ChangePlayer(id, [](localserver::Player& player) { player.Session.clear(); });
        hadTrouble = true;
    }
    // What a finger can reach, and is made to be touched.
    void TapSomething() {
        std::vector<SceneObject*> found;
        FindTouchable(TheEngine().Page(), found);
        // What lies in a camera's world is kept even if Reaches denies it. Whether it can be
        // touched is found out by trying, in Touches.
        std::erase_if(found, [](const SceneObject* object) { return !Reaches(*object) && !IsInWorld(*object); });
        while (!found.empty()) {
            std::vector<double> appeal;
            // Something never tapped weighs 1, something tapped nine times 0.1, so the new one is
            // ten times as likely. The weight never falls to 0, so old things still get their
            // turn.
            for (const SceneObject* object : found) appeal.push_back(1.0 / (1 + taps[NameOf(*object)]));
            // The distribution gives an index into appeal, which has one entry for each in found,
            // in the same order. That is why the weights are built anew after each erase.
            const auto chosen = found.begin() + std::discrete_distribution<ptrdiff_t>(appeal.begin(), appeal.end())(random);
            if (Touches(**chosen)) return;
            found.erase(chosen);  // something lies over this part of the map
        }
        // Reached when nothing touchable was found or all of it was covered. A blind tap may still
        // close or lead on a page.
        driver.Tap(Place());
    }

    // Each part that is shown, but for times, which pass.
    static void Describe(const SceneObject& object, const std::string& path, std::set<std::string>& parts) {
        // A digit followed by a colon or a unit of time, as in 12:30 or 3小時. Two looks at the same
        // page are seconds apart, and a running clock would otherwise count as a difference.
        static const std::regex time("[0-9](:|天|日|小時|分|h|m|s)");
        std::string look;
        if (const Label* label = object.Get<Label>()) look = std::regex_search(label->Text(), time) ? "a time" : label->Text();
        if (const Image* image = object.Get<Image>()) look = (image->Sprite() ? image->Sprite()->Name() : "") + " " + ToText(image->Fill());
        if (const Control* control = object.Get<Control>(); control && !control->Interactable()) look += " locked";
        parts.insert(path + " " + look);
        // The place counts only the children that are shown. With the first of three hidden, the
        // second is number 0, so a hidden sibling does not move the paths of those after it.
        for (int i = 0, place = 0; i < object.ChildCount(); ++i)
            if (object.Child(i)->Shown()) Describe(*object.Child(i), path + "/" + ToText(place++) + object.Child(i)->Name(), parts);
    }

    // ---- what he does ----

    // What a player does who wants to see how it goes on: strikes, answers, and takes up what the day offers.
    void PlayOn() {
        if (IsInBattle()) {
            // Ends quietly if none of these comes within five seconds; the next step tries again.
            // IsHisTurn stands last because it needs the stage of a running battle.
            if (!driver.WaitUntil([] { return !IsInBattle() || UILoseBattle::IsShown() || IsHisTurn(); }, 5)) return;
            if (!IsInBattle() || UILoseBattle::IsShown()) return TapSomething();
            // Any of the nine slots, right or wrong. A covered one is no failure here, since
            // Touches only answers false.
            Touches(MatrixFxModule::Instance->Slots[static_cast<size_t>(Random(9))]->Object());
            return;
        }
        const UIEventPanel* event = UIEventPanel::Instance;
        if (event && event->IsPanelShown()) {
            std::vector<SceneObject*> answers;
            for (const Ref<UIElement>& option : event->GetEventChoice().All())
                if (Reaches(option->Object())) answers.push_back(&option->Object());
            // Without an answer in reach, or while the options cannot be used yet, the story has
            // to be read on first.
            if (answers.empty() || !event->Panel[EventPanel::OptionsFade].Interactable()) return GoOn();
            Touches(*answers[static_cast<size_t>(Random(static_cast<int>(answers.size())))]);
            return;
        }
        if (UIActionChoice::Instance && UIActionChoice::Instance->IsPanelShown()) {
            const std::vector<UIElement*> choices = UIActionChoice::Instance->GetActiveChoice();
            if (!choices.empty()) Touches(choices[static_cast<size_t>(Random(static_cast<int>(choices.size())))]->Object());
            return;
        }
        TapSomething();
    }
    // The server's time goes on with his.
    void PassTime() {
        const double now = TheEngine().RealTime();
        // lastTime is not moved here, so the time is only put off. Last seen at 10, waiting at 12
        // and free at 15, the server's clock gets all 5 seconds at once.
        if (NetworkManager::Instance && NetworkManager::Instance->IsWaiting()) return;  // the server reads its clock
        // Where the real time has fallen below lastTime, nothing is taken from the server's clock,
        // and counting goes on from the lower value.
        if (now > lastTime) server.clock.Advance(now - lastTime);
        lastTime = now;
    }
    void DoAnything() {
        wantsGifts = true;
        PassTime();
        // Shares of a thousand. Outside a battle, 450 go to any tap and 250 to playing on. In a
        // battle those 700 go to the battle itself, apart from the taps that SORVANE_FIGHTS mixes
        // in.
        const int kind = Random(1000);
        if (kind < 600 && IsInBattle()) {
            // Random is only asked when he wants to fight, so the same seed leads to another life
            // with SORVANE_FIGHTS than without.
            wantsToFight&& Random(4) == 0 ? TapSomething() : PlayOn();  // what else a battle offers
        } else if (kind < 450) {
            TapSomething();
        } else if (kind < 700) {
            PlayOn();
        } else if (kind < 760) {
            const Vector2 place = Place();
            Note("tap at " + ToText(place.x) + ", " + ToText(place.y));
            driver.Tap(place);
        } else if (kind < 820) {
            Note("drag");
            driver.Drag(Place(), Place());
        } else if (kind < 870) {
            Note("back");
            driver.Back();
        } else if (kind < 900) {
            // One letter, numbers at and beyond the edge, marks that a format, a rich text or a
            // separator could take for its own, a blank, and a width that no field has room for.
            // The long number has twenty nines and does not fit into 64 bits.
            const std::string texts[] = {"梁",      "0", "-1",      "99999999999999999999", "{0}<b>\\n",
                                         "Ah Ming", " ", "🙂#~|", std::string(300, 'W')};
            Note("type");
            driver.Type(texts[Random(std::size(texts))]);
            TheEngine().Input.TakeKey(Random(2) ? Key::Return : Key::Backspace);
        } else if (kind < 920) {
            const Vector2 shapes[] = {{1080, 1920}, {1920, 1080}, {1080, 2400}, {1440, 1920}, {320, 480}};
            Note("turn the window");
            TheEngine().Screen.SetPixels(shapes[Random(5)]);
            driver.Frames();  // no finger is faster than the new layout
        } else if (kind < 960) {
            Note("lose answers");
            // The order fits the constants below: lost is the index of LostAnswers, and held is
            // one past the last entry, so it must be dealt with before the array is used.
            std::atomic<int>* troubles[] = {&trouble.LostAnswers, &trouble.LostRequests, &trouble.SentTwice, &trouble.LateAnswers};
            constexpr int lost = 0, held = 4;
            // Hides the outer kind, which has done its work by now.
            const int kind = Random(5);
            if (kind == held)
                trouble.AreAnswersHeld = !trouble.AreAnswersHeld;
            else
                *troubles[kind] = 1 + Random(3);
            // The other three kinds leave the flag as it was. Once set it stays so until
            // BeginAgain, and keeps ComesBackForHisThings from comparing what the game cannot
            // know.
            hasMissedAnswers = hasMissedAnswers || kind == lost || kind == held;
            hadTrouble = true;
        } else if (kind < 963) {
            Random(2) ? CloseServer(true) : BringOutNewTables();
        } else if (kind < 965) {
            TapWithTwoFingers();
        } else if (kind < 966) {
            // From 400 days behind to 399 days ahead of the right time.
            clock.Wrong = TimeSpan::FromDays(Random(800) - 400);
            Note("sets the clock");
        } else if (kind < 967) {
            PlaysElsewhere();
        } else if (kind < 970) {
            // The note reads the flag before it is turned, so it names the state that comes. The
            // server is started again while it still counts as gone, and only then can be reached.
            Note(trouble.IsServerGone ? "the server is back" : "the server is gone");
            if (trouble.IsServerGone) server.Restart();
            hadTrouble = true;
            trouble.IsServerGone = !trouble.IsServerGone;
        } else if (kind < 990) {
            Note("leave and come back");
            TheEngine().SetPaused(true);
            constexpr float absences[] = {5, 700, 4000, 100000};  // a reward is on offer between ten minutes and forty
            TheEngine().SetPaused(false, absences[Random(4)]);
        } else {
            Note("start again");
            // Half of the new starts come after a Kill, the others directly from the running game.
            if (Random(2)) Kill();
            BeginAgain();
        }
        ComparePagesWithStack();
        // Between 0 and half a second, so that the second comparison falls at different moments of
        // a page change, and the next touch too.
        driver.Wait(static_cast<float>(Random(6)) * 0.1f);
        ComparePagesWithStack();
        // A game that is quitting would take no more steps, so he opens it again.
        if (TheEngine().IsQuitting()) Note("quit"), BeginAgain();
        for (const std::string& screen : Seen()) ++screens[screen];
        CountDays();
    }
    // What is in sight is on the page stack, and its top page is in sight. A cover may lie over both while pages change.
    void ComparePagesWithStack() {
        const UIControl::UILayerControl& stack = *UIControl::LayerControl;
        const UIControl* top = stack.Current();
        // Classes are gathered before the return below, so that a page is known even if it was
        // only on the stack during a change.
        for (const UIControl* page : stack.GetFlowCache()) pages.insert(typeid(*page).name());
        if (top) pages.insert(typeid(*top).name());
        // While pages change, and at the title, stack and sight may differ for a moment, so
        // nothing is held against them.
        if (Transition::IsTransitionBusy() || LoadPanel::IsPanelActive() || IsAtTitle()) return;
        // Only a class that has been on the stack at some time must be there when it is shown.
        // Bars and other panels that are no pages are thus left out, without a list of them.
        ApplicationManager::GlobalUIControlAction([&](const UIControl& screen) {
            const char* name = typeid(screen).name();
            if (screen.IsPanelShown() && pages.contains(name) && !stack.IsPageOpen(screen))
                errors.push_back(std::string("not on the stack: ") + name);
        });
        // The choice of a character lies over the roster and needs it below, so the roster must
        // still be open on the stack.
        const UICharCreation* creation = UICharCreation::Instance;
        if (creation && creation->IsCharTempSelectActive() && !stack.IsPageOpen(*UIStartMenuCharSelect::Instance))
            errors.emplace_back("a character is chosen without the roster");
        // In this mode the bar offers a way back, but on the start menu there is no page to go
        // back from.
        if (top && top == UIStartMenu::Instance && UITopPanel::Instance->CurrentMode == TopPanelMode::SystemPanels)
            errors.emplace_back("the bar leads back from nowhere");
        if (top && !top->IsPanelShown()) errors.push_back(std::string("on top, but not in sight: ") + typeid(*top).name());
    }
    void HearTheLog() {
        // The log may be written by other threads under the same lock. The exchange takes all
        // lines and leaves an empty list, so each line is judged once.
        const std::scoped_lock lock(logGate);
        for (auto& [level, line] : std::exchange(logged, {})) {
            // Nothing here sets hadTrouble back, so after the first trouble this one warning is
            // forgiven for the rest of the life. Any other warning is an error still.
            const bool isExpected = hadTrouble && line.starts_with("The guide waits in vain");  // for what the server never brought
            // The line is copied into errors before the next statement moves it away.
            if (level >= LogLevel::Warning && !isExpected) errors.push_back(line);
            said.push_back(std::move(line));
            if (said.size() > 60) said.pop_front();
        }
    }
    void CountDays() {
        const CharData today = Today();
        // Counts only for the same character as last time: from day 12 to 13 adds 1, a change to
        // somebody else adds nothing. An earlier day than before adds 0 and not less.
        if (today.CharID == lastDay.first) days += std::max(0, today.DayElapsed - lastDay.second);
        if (today.CharID > 0) lastDay = {today.CharID, today.DayElapsed};
    }
    // The screens in sight, by their classes.
    static std::set<std::string> Seen() {
        std::set<std::string> seen;
        ApplicationManager::GlobalUIControlAction([&](const UIControl& screen) {
            if (screen.IsPanelShown()) seen.insert(typeid(screen).name());
        });
        return seen;
    }

    // As somebody who reads what is told, agrees to what is asked, goes back, and tries what there is.
    bool FindsTheWay() {
        // The search is for a way that exists, so the faults end first. False means that he is
        // stuck, which the callers report as a failure.
        EndTroubles();
        wantsGifts = false;
        Note("--- looks for the way");
        // Without a character the day is -1, so that any day of a character who comes later is
        // greater.
        const auto today = [] { return SinglePlayerData::Instance->CharData ? Today().DayElapsed : -1; };
        const int day = today();        // the guide leads from one to the next
        constexpr int mostSteps = 800;  // a day with the guide and a battle is long
        for (int i = 0; i < mostSteps; ++i) {
            if (TheEngine().IsQuitting()) BeginAgain();
            // Set in each round, because a new start or a tap on the settings may have changed it,
            // and the texts that are looked for here are Chinese.
            if (GameManagerLanguage::Instance) GameManagerLanguage::Instance->SetLanguage(LanguageE::ZH, false);
            // While the guide leads, a free moment is not enough, for it may be a pause between
            // two lessons. Only a later day than at the beginning counts.
            if (IsAtTitle() || (IsLed() ? today() > day : IsFree())) return true;
            const UIControl* top = UIControl::LayerControl->Current();
            // What is agreed to in vain is refused.
            using Question = layouts::Dialogs::Confirmation;
            // In each eight rounds a confirmation is denied once, at 6, 14, 22 and so on. A
            // question that always comes back after a yes would otherwise hold him for good.
            const Slot answer = top == Confirmation::Instance && i % 8 == 6 ? Question::NoButton : Question::Button;
            // With a question in reach, rounds 1, 2, 3, 5 and 7 of eight say yes, 6 says no, and 0
            // and 4 go back instead. With none, the even rounds go back, 7 taps a random place,
            // and 1, 3 and 5 tap whatever there is.
            if (i % 4 && top && (top == Popup::Instance || top == Confirmation::Instance) && Reaches(top->Panel[answer].Object()))
                driver.Tap(top->Panel[answer].Object());
            else if (IsLed() && top && top == BattleSceneUI::Instance)
                TakesHisLesson();
            else if (i % 2 == 0)
                driver.Back();
            else if (i % 8 == 7)
                driver.Tap(Place());  // a large reward lies over the middle of the page, which leads on
            else
                TapSomething();
            // Gives the page time to answer. All 800 rounds thus take at least 400 seconds of the
            // game's time.
            driver.Wait(0.5f);
        }
        return false;
    }
    // Nobody runs away from it. He hears the guide out, and tries which slot is right.
    void TakesHisLesson() {
        // The tap in the middle leads his teacher's words on. Then each slot is tried in turn, and
        // those that are covered are passed over.
        driver.Tap(TheEngine().Screen.Size() * 0.5f);
        for (const auto& slot : MatrixFxModule::Instance->Slots) Touches(slot->Object());
    }
    // By an event that only a fight settles.
    static bool IsChallenged() {
        const UIEventPanel* event = UIEventPanel::Instance;
        if (!event || !event->IsPanelShown() || !event->Panel[EventPanel::OptionsFade].Interactable()) return false;
        const GameEventData* told = GameData::Instance()->GetEventData(Today().OngoingEventID);
        // One option without an opponent is enough for a peaceful way out. An event with no
        // options at all counts as a challenge, since there is nothing that speaks against it.
        return told && std::ranges::all_of(told->Options, [](const EventOption& option) { return option.OpponentList.has_value(); });
    }
    static bool IsLed() { return TutorialManager::Instance && TutorialManager::Instance->IsTutorialOngoing(); }
    void ReadOn() {
        // Either answer leads out of the question, so both are tried in the course of a life.
        if (driver.Reach("再試一次")) driver.Tap(Random(2) ? "再試一次" : "放棄戰鬥");  // a battle that was cut off again and again
        IsLed() ? TapSomething() : GoOn();
    }
    // From the title, or the day, to the next day.
    bool LivesADay() {
        // True means that he got somewhere from which he can go on, even if no day has passed.
        // False comes from a wait that ran out, and is reported as stuck.
        GameManagerLanguage::Instance->SetLanguage(LanguageE::ZH, false);
        if (driver.Reach("踏入江湖")) return BecomesSomebody(), true;
        if (driver.Reach("開始遊戲")) {
            Note("--- plays on");
            driver.Tap("開始遊戲");
            const auto& characters = NetworkManager::Instance->serverData.PlayerCharacters;
            // More than a question: each time it is asked it also taps to read on, so that waiting
            // for it leads him there.
            const auto isThere = [&] {
                ReadOn();
                return IsInBattle() || IsLed() || IsFree() || IsChallenged() || driver.Reach("角色") || driver.Reach("取消") ||
                       UIControl::LayerControl->Current() == Popup::Instance;
            };
            if (!driver.WaitUntil(isThere, 30)) return false;
            if (IsLed() || !driver.Reach("角色")) return true;  // or in a battle that was cut off
            // One time in four he does something else than play, and where that leads is left to
            // the steps that follow.
            if (!Random(4)) return FollowsAWish(), true;
            std::vector<int> living;
            for (const dbPlayerCharacter& character : characters)
                if (character.PCR_Status == PCRStatusEnum::None) living.push_back(character.PCR_ID);
            const bool hasRoom = std::ssize(living) < 3 && std::ssize(characters) < 5;  // and sees it without scrolling
            // With nobody alive he makes a character or becomes another player, each half of the
            // time. With two alive and four in all there is room, and one time in six he makes a
            // new one. With three alive he plays one of them.
            if (living.empty() ? Random(2) : hasRoom && !Random(6)) return CreateCharacter(), true;
            if (living.empty()) return BecomesSomebody(), true;
            GameManagerFlow::Instance->StartLoadGame(living[static_cast<size_t>(Random(static_cast<int>(living.size())))]);
        }
        // A message is the server's: it asks for a new log-in.
        const auto isBusyElsewhere = [] {
            // Things that keep him from a day of his own. They are no failure: the random steps or
            // the next search deal with them.
            return IsInBattle() || IsLed() || IsChallenged() || UIEndingPanel::IsEndingActive() ||
                   UIControl::LayerControl->Current() == Popup::Instance ||
                   (UIDebtCrisis::Instance && UIDebtCrisis::Instance->IsPanelShown());
        };
        if (!driver.WaitUntil([&] { return IsFree() || isBusyElsewhere(); }, 90)) return false;
        if (isBusyElsewhere()) return true;
        // He is free now, so no day is half lived, and the two sides can be compared.
        CompareWithServer();
        if (!hasMissedAnswers && !Random(4)) return ComesBackForHisThings();
        if (wantsToFight && Random(4)) {
            Fight();
            // Goes on by itself: each time the condition is asked, GoOn reads one step further
            // before the rest is looked at.
            return driver.WaitUntil([&] { return GoOn(), isBusyElsewhere() || driver.Reach("取消"); }, 90);
        }
        const char* places[] = {"闖蕩江湖", "比武大會", "閉門練功", "讀書增值", "家居改善"};
        // The place is drawn first, then one time in three he goes there, if it can be reached.
        // Otherwise an ordinary day follows.
        if (const char* place = places[Random(5)]; !Random(3) && driver.Reach(place)) {
            Note(std::string("--- wants ") + place);
            driver.Tap(place);
            return true;
        }
        // Noted before the choice, because the wait below ends when the day has grown beyond it.
        const int day = Today().DayElapsed;
        Note("--- lives a day");
        Choose(driver.Reach("休閒時光") ? "休閒時光" : "認真工作");
        return driver.WaitUntil([&] { return GoOn(), Today().DayElapsed > day || isBusyElsewhere() || driver.Reach("取消"); }, 90);
    }
    // The character in his hands is the one that the server keeps, with the same chances before him.
    void CompareWithServer() {
        const CharData today = Today();
        const dbPlayerCharacter* record = NetworkManager::Instance->serverData.FindCharacter(today.CharID);
        // Nothing to compare if the server's data hold no such character, or while a save is still
        // on its way and the two must differ.
        if (!record || !GameManagerSession::Instance->IsSessionSyncIdle()) return;
        CharDataRaw kept = GameSystem::dbPlayerCharacterToCharDataRaw(*record).value();
        // A stream is kept as its seed and the count of numbers drawn. If both are equal, the next
        // chances are equal too, so a draw made on one side only shows up here.
        const auto place = [](const GameRandom& random) { return GameSystem::SavedStream{random.GetSeed(), random.UsedCount()}; };
        const CharDataRaw own = GameSystem::ConvertCharDataToRaw(today, place(GameManagerCharData::Instance->ActionResultRandomer),
                                                                 place(GameManagerCharData::Instance->ActionSelectionRandomer),
                                                                 place(GameManagerCharData::Instance->EventSelectionRandomer),
                                                                 place(GameManagerCharData::Instance->BattleRandomer));
        // Who has risen in the store, with the strike that this brings, or was just made, is so at the server from the next day on.
        kept.StarGrade = own.StarGrade, kept.TalentCapacity = own.TalentCapacity;
        int statusID = 0;
        // The server's strikes are built again with his own grade, so this must come after the
        // grade has been taken over above. The status is asked for by the call, but not used.
        kept.SpecialStrikes = GameSystem::AssembleCharDataFromSave(kept, GameData::Instance()->GetCharTemplate(kept.CharTemplateID),
                                                                   own.StarGrade, *GameData::Instance(), statusID, today.CharID)
                                  .SpecialStrikes;
        // The server still has a new character at the very start, while the game may already be
        // further in the first day. Other phases must be the same.
        if (kept.CurrentGameDayPhase == GameDayPhase::NewGameStart) kept.CurrentGameDayPhase = own.CurrentGameDayPhase;
        // Compared as text, so that any field that is saved counts, and the error shows both sides
        // in full.
        if (ToJson(kept) != ToJson(own)) errors.push_back("the server has " + ToJson(kept) + "\nand the player " + ToJson(own));
    }
    // All that is his at the server, as far as the game knows of it.
    static std::map<std::string, int> Things() {
        const ServerData& data = NetworkManager::Instance->serverData;
        const dbPlayerInfo& player = data.playerInfo;
        std::map<std::string, int> things{{"diamonds", player.PLY_Gold},
                                          {"free diamonds", player.PLY_FreeGold},
                                          {"coins", player.PLY_Coin},
                                          {"places", player.PLY_CharacterSlotLimit},
                                          {"places in play", player.PLY_CharacterSaveSlotLimit},
                                          {"points for talents", player.PLY_TalentExchangePoint},
                                          {"lesson", player.PLY_TUTO_STEP},
                                          {"friends", static_cast<int>(data.Friendships.size())},
                                          {"rewards of the guide", static_cast<int>(data.PlayerFieldGuideCompletes.size())}};
        // Each list gives its rows by kind and number. The counts of a row are added up, so 3 wins
        // and 2 defeats against 2011 make 5, and rows with the same number add to one entry.
        const auto add = [&](const char* kind, const auto& list, auto id, auto... counts) {
            for (const auto& each : list) things[kind + (" " + ToText(each.*id))] += ((each.*counts) + ... + 0);
        };
        add("item", data.PlayerItems, &dbPlayerItem::ITM_ItemID, &dbPlayerItem::ITM_ItemAmount);
        add("grade of", data.UnlockedCharacters, &dbPlayerUnlockCharacter::PUC_CharacterID, &dbPlayerUnlockCharacter::PUC_CharacterGrade);
        add("wins and defeats against", data.UnlockedNPC, &dbPlayerUnlockNPC::PUN_CharacterID, &dbPlayerUnlockNPC::PUN_Win,
            &dbPlayerUnlockNPC::PUN_Lose);
        add("art", data.MartialArts, &dbPlayerMartialArts::PMA_MAT_ID, &dbPlayerMartialArts::PMA_LEARN);
        add("event", data.UnlockedEvents, &dbPlayerEvent::PEN_ID, &dbPlayerEvent::PEN_COUNT);
        add("ending", data.UnlockedEndings, &dbPlayerEnding::PED_ID, &dbPlayerEnding::PED_COUNT);
        add("actions of", data.PlayerCharacters, &dbPlayerCharacter::PCR_ID, &dbPlayerCharacter::PCR_ActionCount);
        // A talent is there or not, so it is set to 1 and not counted.
        for (const dbPlayerUnlockTalent& talent : data.UnlockedTalents) things["talent " + ToText(talent.PUT_TalentID)] = 1;
        // A row with 0 and no row at all mean the same to him, so they must not look like a
        // difference.
        std::erase_if(things, [](const auto& thing) { return thing.second == 0; });
        return things;
    }
    // The next log-in brings what he had, no more and no less.
    bool ComesBackForHisThings() {
        Note("--- comes back for his things");
        // What is not yet saved would be missing after the log-in and look like a loss.
        if (!driver.WaitUntil([] { return GameManagerSession::Instance->IsSessionSyncIdle(); }, 60)) return false;
        // A copy of its own, since the data it was read from belong to the game that ends in the
        // next line.
        const std::map<std::string, int> had = Things();
        BeginAgain();
        wantsGifts = true;
        driver.Tap("開始遊戲");
        // A gift at the log-in rightly changes what he has, so nothing is compared then.
        const auto isGivenMore = [] { return UILoginGift::Instance && UILoginGift::Instance->IsPanelShown(); };
        if (!driver.WaitUntil([&] { return IsLed() || isGivenMore() || driver.Reach("角色"); }, 60)) return false;
        if (isGivenMore()) return true;
        // Not const, because looking up a thing that is gone adds it with 0, which then differs
        // from what he had. These entries are in had as well, so the second loop passes over them.
        std::map<std::string, int> has = Things();
        for (const auto& [thing, count] : had)
            if (has[thing] != count) errors.push_back(thing + ": had " + ToText(count) + ", has " + ToText(has[thing]));
        for (const auto& [thing, count] : has)
            if (!had.contains(thing) && count) errors.push_back(thing + ": had none, has " + ToText(count));
        return true;
    }
    // What a player has heard of, and goes for. There he does as he likes again.
    void FollowsAWish() {
        // Taps the texts one after the other, each once it is in reach, and stops with false at
        // the first that does not come within three seconds. The pause lets the page that was
        // opened settle.
        const auto go = [&](std::initializer_list<const char*> way) {
            for (const char* text : way) {
                if (!driver.WaitUntil([&] { return driver.Reach(text); }, 3)) return false;
                Note(std::string("--- wants ") + text);
                driver.Tap(text);
                driver.Wait(0.6f);
            }
            return true;
        };
        // Each wish has one chance in nine; 7 has no case of its own and goes to the store.
        switch (Random(9)) {
            case 8: return LosesHisMoney();
            case 0: return GetsAParcel();
            case 1: return LosesHisPhone();
            case 2:
                if (!go({"門派", "門派擂台", "收購戰"})) return;
                driver.Tap(driver.Find("EventTab/button/column/Contents/Button"));
                // A copy of the list, because the taps let the game run on and the name that is
                // passed as a pointer must outlast them.
                if (const std::vector characters = NetworkManager::Instance->serverData.PlayerCharacters; !characters.empty())
                    go({characters.front().PCR_CharacterName.c_str(), "確定"});
                return;
            case 3: go({"門派", "開打"}); return;
            case 4:
                driver.Tap(UITopPanel::Instance->GetSystemButton());
                go({"好友", "切磋"});
                return;
            case 5:
                driver.Tap(UITopPanel::Instance->GetSystemButton());
                go({"信箱"});
                return;
            case 6:
                // He has a ticket only if something brought him one, for example GetsAParcel. The
                // number and the two arguments below belong together: the ticket is for character
                // 1001 with three stars.
                if (!GameManagerItems::GetItemAmount(ticket)) return;
                GameManagerFlow::Instance->StartTicketCharacterCreation(ticket, 1001, 3);
                go({"就是你了", "下一步", "確定", "下一步", "出道！", "確定"});
                return;
            default: GameManagerFlow::Instance->GameStoreShortCut(static_cast<GameStorePage>(Random(5)), false); return;
        }
    }
    // Two of each thing that there is, money, and a present of another kind with each of his letters. His characters are no longer new to
    // the guild either.
    void GetsAParcel() {
        Note("--- gets a parcel");
        const ServerData& data = NetworkManager::Instance->serverData;
        std::vector<int> things{ticket};
        // The numbers are copied while the game still runs: data refers to what belongs to the
        // game, and must not be read after the reset below.
        for (const auto& [id, thing] : data.ItemDatas) things.push_back(id);
        const int id = data.playerInfo.PLY_ID;
        // The game ends before the server's record is changed, and BeginAgain then logs in to the
        // changed one, so the running game cannot disagree with it.
        game.reset();
        server.ChangePlayer(id, [&](localserver::Player& player) {
            player.Info.PLY_Gold += 2000;
            // Only what he does not have is added. Things that he owns keep their amount.
            for (const int thing : things)
                if (std::ranges::find(player.Items, thing, &dbPlayerItem::ITM_ItemID) == player.Items.end())
                    player.Items.push_back({.PLY_ID = id, .ITM_ItemID = thing, .ITM_ItemAmount = 2});
            for (dbplayermail& letter : player.Mails) {
                constexpr const char* presents[] = {"con10",  "gld5",      "fgd50",     "chs1~1",   "css1~1",       "tep1~10|itm101~3",
                                                    "spt1~5", "mth1000~1", "chu1002~1", "tln104~1", "itm8031001~1", "itm21001~5|fgd5"};
                letter.PMA_MailAttachment = presents[Random(std::size(presents))];
                // Letters that were opened before become new, and the far date keeps them from
                // running out, so that their presents can be taken.
                letter.PMA_MailStatus = MailStatus::None;
                letter.PMA_MailExpireDate = DateTime::FromCivil(2090, 1, 1);
            }
            for (dbPlayerCharacter& character : player.Characters) character.PCR_CreateDate = DateTime::FromCivil(2020, 1, 1);
        });
        BeginAgain();
    }
    // None of his characters can pay the next bills.
    void LosesHisMoney() {
        Note("--- loses his money");
        // Copied before the reset, after which the data of the player are gone.
        const int id = NetworkManager::Instance->serverData.playerInfo.PLY_ID;
        game.reset();
        server.ChangePlayer(id, [&](localserver::Player& player) {
            for (dbPlayerCharacter& character : player.Characters)
                if (auto life = FromJson<CharDataRaw>(character.PCR_CharacterData)) {
                    // Only the saved life is changed, and written back as text. A character whose
                    // life cannot be read stays as it is.
                    life->Cash = 0;
                    character.PCR_CharacterData = ToJson(*life);
                }
        });
        BeginAgain();
    }
    // On the new one he is who he was, with the code that he has written down.
    void LosesHisPhone() {
        Note("--- loses his phone");
        // The code comes with an answer of the server, so it is waited for. The reference below
        // sees it appear.
        GameManagerAccount::Instance->GetNewTransferCode({}, {});
        const auto& code = NetworkManager::Instance->serverData.dbtransfercode;
        if (!driver.WaitUntil([&] { return code.has_value(); }, 60)) return;
        // Copied before the game ends, as the reference would then lead nowhere. The phone's
        // folder may only be removed once the game no longer uses it.
        const std::string written = code->TransferCode;
        game.reset();
        std::filesystem::remove_all(server.Device("phone"));
        LogInWith(written.c_str());
        Furnish();
    }
    // Alone in a tournament, against a friend, or with others at his side.
    void Fight() {
        // These two names hide the fixture's own game and server until the end of the method: here
        // the server is what the client knows of it.
        GameFlow& game = GameFlow::Get();
        const ServerData& server = NetworkManager::Instance->serverData;
        const int kind = Random(6);
        // Without a friend or a representative this falls through to a tournament. Of six fights
        // one is in a team and four or five are tournaments.
        if (kind == 0 && !server.Friendships.empty() && server.playerInfo.PLY_RepresentativeID > 0) {
            const auto& other = server.Friendships[static_cast<size_t>(Random(static_cast<int>(server.Friendships.size())))];
            Note("--- fights a friend");
            game.PlayFriendBattle(other.FRD_PLY_ID(), other.RepresentativePCR_ID(), server.playerInfo.PLY_RepresentativeID);
        } else if (kind == 1) {
            Note("--- fights in a team");
            game.StartInstantBattleMode({2011, 2012, 2204}, {2013, 2206, 2211});
        } else {
            // Tournaments count from 1, so this gives 1 to 10.
            const int tournament = 1 + Random(10);
            Note("--- fights in tournament " + ToText(tournament));
            game.StartTournamentBattle(tournament);
        }
    }
    static bool IsHisTurn() {
        // Only to be asked in a battle, for without one there may be no stage to refer to. PlayOn
        // looks at IsInBattle first for this reason.
        BattleEventManager& stage = *BattleEventManager::Instance;
        return !stage.IsPlaying() && stage.Battle().isPlayerTurn;
    }
    static bool IsInBattle() { return BattleSceneUI::Instance && BattleSceneUI::IsBattleUIActive(); }
    // Another player, when this one has left or has nobody to live on with.
    void BecomesSomebody() {
        // From 1 to 5, so the empty code at index 0, which stands for a new player, is left out.
        const char* code = codes[1 + Random(5)];
        Note(std::string("--- becomes ") + code);
        // LogInWith has to succeed here, so the server is opened and the line mended before it.
        EndTroubles();
        LogInWith(code);
        Furnish();
        driver.Await(
            "a battle, a question about it, a day or the start menu",
            [&] { return IsInBattle() || IsLed() || IsFree() || driver.Reach("取消") || driver.Reach("角色"); }, 30);
    }
    void Live(unsigned seed, int steps) {
        // First of all, so that the seed alone decides about what follows.
        random.seed(seed);
        // The seed picks the player by its remainder: 0 is a new one, 1 is HUNDREDDAYS, 7 is
        // HUNDREDDAYS again.
        const std::string code = codes[seed % 6];
        SCOPED_TRACE(code + " " + std::to_string(seed));
        hasGuide = code.empty() || code == "STORELESSON";
        // The way in changes with each block of six seeds: 1 takes the account over, 7 logs in
        // with the same code. Players with the guide and the one in a battle are not taken over.
        if (seed / 6 % 2 == 0 && !hasGuide && code != "INBATTLE")
            TakeOver(code.c_str());
        else if (!code.empty())
            LogInWith(code.c_str());
        else
            Start(), Register();
        // Changes with each three seeds: 1 plays with 60 frames a second, 4 with 30 and 7 with 10.
        driver.FrameTime = 1 / std::array{60.0f, 30.0f, 10.0f}[seed / 3 % 3];  // of fast and slow phones
        Furnish();
        // The real clock and not the game's, to bound how long the test itself may run.
        const auto end = std::chrono::steady_clock::now() + std::chrono::minutes(Setting("SORVANE_MINUTES", 600));
        int i = 1;
        // A life ends with its steps, its time or its twentieth failure, so that one fault that
        // comes again and again does not fill the log without end.
        for (int failures = 0; i <= steps && failures < 20 && std::chrono::steady_clock::now() < end; ++i) {
            bool found = true;
            try {
                DoAnything();
                // He looks for the way each fortieth step, and one time in five while the log-in
                // screen is shown, where random steps lead nowhere for long.
                const bool hasHadEnough = i % 40 == 0 || (UILoginScreen::Instance && UILoginScreen::Instance->IsPanelShown() && !Random(5));
                // A battle is mostly left to go on: only one time in four is he taken out of it.
                if (hasHadEnough && !(IsInBattle() && Random(4))) {
                    found = FindsTheWay() && LivesADay();
                    // LivesADay needs Chinese texts. Afterwards any of three languages is set, so
                    // that the random steps see them all in turn.
                    GameManagerLanguage::Instance->SetLanguage(static_cast<LanguageE>(Random(3)), false);
                }
            } catch (const std::exception& error) {
                // What is thrown becomes an error of this step, and the life goes on.
                errors.emplace_back(error.what());
            }
            HearTheLog();
            if (found && errors.empty()) continue;
            ADD_FAILURE() << (found ? "an error" : "stuck") << " at step " << i;
            TellWhereHeIs();
            TakePicture(("anywhere-" + std::to_string(seed) + "-" + std::to_string(++failures) + ".png").c_str());
            errors.clear();
            // After a mere error he plays on where he is. Only who is stuck needs a new start to
            // get any further.
            if (!found) BeginAgain();
        }
        // i began at 1 and has already been raised after the last step, so one less is the number
        // of steps taken.
        std::cout << code << " " << seed << ": " << i - 1 << " steps, " << days << " days" << std::endl;
    }
    void TellWhereHeIs() {
        // First of all, so that lines which came since the last hearing are in said and errors
        // when these are printed.
        HearTheLog();
        for (const std::string& line : trail) std::cout << "  " << line << "\n";
        for (const std::string& line : driver.Texts()) std::cout << "| " << line << "\n";
        for (const std::string& line : said) std::cout << ". " << line << "\n";
        for (const std::string& line : errors) std::cout << "! " << line << "\n";
        for (const std::string& screen : Seen()) std::cout << "screen " << screen << "\n";
        for (const UIControl* page : UIControl::LayerControl->GetFlowCache()) std::cout << "page " << typeid(*page).name() << "\n";
        if (const UIControl* top = UIControl::LayerControl->Current()) std::cout << "top page " << typeid(*top).name() << "\n";
        if (const SceneObject* top = TheEngine().Input.ObjectAt(TheEngine().Screen.Size() * 0.5f))
            std::cout << "in the middle " << top->FullName() << "\n";
        std::cout.flush();
        // The next failure then shows only what was done after this one.
        trail.clear();
    }

    // What he did and saw, for whoever wants to know where the time goes: SORVANE_DIARY names a file.
    ~Anywhere() override {
        if (const char* diary = std::getenv("SORVANE_DIARY")) {
            // Added to the end, so that several lives can write to one diary.
            std::ofstream file(diary, std::ios::app);
            for (const auto& [name, count] : screens) file << "screen " << name << " " << count << "\n";
            for (const auto& [name, count] : taps) file << "tap " << name << ": " << count << "\n";
        }
    }

    static constexpr int ticket = 8'031'001;  // of character 1001 with three stars
    static constexpr const char* codes[] = {"", "HUNDREDDAYS", "LASTDAYS", "DEBTCRISIS", "INBATTLE", "STORELESSON"};
    const bool wantsToFight = Setting("SORVANE_FIGHTS", 0);  // most of his days
    double lastTime = 0;
    bool hadTrouble = false;        // with the line
    bool hasMissedAnswers = false;  // since the last log-in, so the game may not know of all that is his
    int days = 0;                   // lived
    std::pair<int, int> lastDay{};  // whose, and which
    Trouble trouble;
    std::string notice;  // of the closed server
    std::mt19937 random;
    std::vector<StorePurchase> owned;     // paid in the phone's store, and not yet used up
    std::deque<std::string> trail, said;  // his last steps, and the last lines of the log
    std::map<std::string, int> taps, screens;
    std::set<std::string> pages;                           // that the stack has had
    std::vector<std::pair<LogLevel, std::string>> logged;  // by any thread, until he hears of it
    // Stands last among the members, so it is made after the list it fills and ends before it. A
    // line logged while the fixture goes down thus finds the list still there.
    LogCapture lines{[this](LogLevel level, std::string_view line) {
        const std::scoped_lock lock(logGate);
        // The view is copied into a string, since its text need not last longer than the call.
        logged.emplace_back(level, line);
    }};
};

// SORVANE_SEED, SORVANE_STEPS and SORVANE_MINUTES make other and longer lives, SORVANE_FIGHTS one that is full of battles.
TEST_F(Anywhere, TheWayGoesOn) {
    const int seed = Setting("SORVANE_SEED", 1), steps = Setting("SORVANE_STEPS", 120);
    Live(static_cast<unsigned>(seed), steps);
}

// In the pages between two days he is as quick as his fingers, and the store and the top bar lead from any to any.
TEST_F(Anywhere, PagesKeepUpWithHisFingers) {
    random.seed(static_cast<unsigned>(Setting("SORVANE_SEED", 1)));
    LogInWith("HUNDREDDAYS");
    Furnish();
    ASSERT_TRUE(IsInStartMenu());
    // Ends with the first error, unlike Live, so that the trail shows what led to it.
    for (int i = 0, steps = Setting("SORVANE_STEPS", 150); i < steps && errors.empty(); ++i) {
        // All three lie outside the pages between two days, so he logs in afresh instead of
        // finding his way back.
        if (TheEngine().IsQuitting() || IsAtTitle() || IsInBattle()) LogInWith("HUNDREDDAYS"), Furnish(), IsInStartMenu();
        // Five of six times he taps, else he goes back, with no more than half a second between
        // two touches.
        if (Random(6))
            TapSomething();
        else
            Note("back"), driver.Back();
        ComparePagesWithStack();
        driver.Wait(static_cast<float>(Random(6)) * 0.1f);
        ComparePagesWithStack();
        HearTheLog();
        if (!errors.empty()) TellWhereHeIs();
    }
    EXPECT_EQ(errors, std::vector<std::string>());
}

// A page looks as it does after a new start, whatever was done before, there and elsewhere.
TEST_F(Anywhere, PagesKeepNothingOfTheLastOnes) {
    random.seed(static_cast<unsigned>(Setting("SORVANE_SEED", 1)));
    constexpr const char* code = "HUNDREDDAYS";
    const std::pair<const char*, std::function<void()>> pages[] = {
        {"mail", [] { UIMailBox::Instance->StartMailBoxPanel(); }},
        {"friends", [] { UIFriends::Instance->StartFriendsPanel(); }},
        {"guide", [] { UIFieldGuide::Instance->StartFieldGuidePanel(); }},
        {"representative", [] { UIRepCharSelection::Instance->StartRepCharSelection(); }},
        {"bag", [] { UIStartMenuInventory::Instance->StartInventoryPanel(); }},
        {"guild", [] { UIStartMenuGuildMode::Instance->StartGuildMode(); }},
        {"characters", [] { UIStartMenu::Instance->StartCharSelectionPanel(); }},
        {"draws", [] { UIGameStore::GameStoreShortCut(GameStorePage::Gacha); }},
        {"talents", [] { UIGameStore::GameStoreShortCut(GameStorePage::Talents); }},
    };
    const auto isAtMenu = [] { return UIStartMenu::Instance && UIControl::LayerControl->Current() == UIStartMenu::Instance; };
    // Back is pressed only while another page is on top. The comma runs both calls and then gives
    // false, so the menu is looked for again after half a second.
    const auto goBack = [&] { return driver.WaitUntil([&] { return isAtMenu() || (driver.Back(), driver.Wait(0.5f), false); }, 15); };
    // Opens a page from the start menu, describes it and returns to the menu, which must be on top
    // before and is on top after. Without a way back it throws, and that ends the test.
    const auto look = [&](const std::function<void()>& open) {
        open();
        driver.Await("the page", [&] { return !isAtMenu() && !LoadPanel::IsPanelActive(); });
        // Time for lists to fill and for movements to end, so that two looks see the finished
        // page.
        driver.Wait(2);
        std::set<std::string> seen;
        Describe(UIControl::LayerControl->Current()->Panel->Object(), "", seen);
        if (!goBack()) throw std::runtime_error("no way back");
        return seen;
    };
    LogInWith(code);
    Furnish();
    ASSERT_TRUE(IsInStartMenu());
    for (int i = 0, rounds = Setting("SORVANE_STEPS", 15); i < rounds; ++i) {
        for (int k = 0; k < 25; ++k) TapSomething(), driver.Wait(0.5f);
        // The round is given up if the taps have led where no way back reaches the menu, since
        // there is nothing fair to compare then.
        if (TheEngine().IsQuitting() || !goBack()) {  // to another scene, or another account
            LogInWith(code), Furnish();
            ASSERT_TRUE(IsInStartMenu());
            continue;
        }
        const auto& [name, open] = pages[Random(std::size(pages))];
        SCOPED_TRACE(name);
        look(open);  // what is new there is so no longer
        // Only the second look is kept. Marks of novelty vanish with the first, and the page after
        // the new start will not have them either.
        const auto used = look(open);
        BeginAgain();
        driver.Tap(Localization::Get("Login_Start"));
        ASSERT_TRUE(IsInStartMenu());
        // Takes what only one of the two looks has, and needs both in order, which a set gives. A
        // part that shows 5 before and 6 after makes two lines, one for each look.
        std::ranges::set_symmetric_difference(used, look(open), std::back_inserter(errors));
        if (!errors.empty()) TellWhereHeIs();
        ASSERT_EQ(errors, std::vector<std::string>());
    }
}

// Day after day he finds what the guide wants, with nothing to tell him but what can be tapped.
TEST_F(Anywhere, TheGuidesDaysPass) {
    constexpr int lastLesson = 10;
    random.seed(static_cast<unsigned>(Setting("SORVANE_SEED", 1)));
    hasGuide = true;
    Start();
    Register();
    // One round is about a day. Sixty leave room for days that need several rounds, and the loop
    // ends as soon as day 11 is reached.
    for (int i = 0; i < 60 && Today().DayElapsed <= lastLesson; ++i) {
        const bool isFound = FindsTheWay();
        if (isFound && driver.Reach("踏入江湖")) {
            // The game goes before its folder is removed, as it may still use the files in it. The
            // new account begins at the first lesson, and the rounds that were used are not given
            // back.
            game.reset();  // he has left his account, and begins on a new phone
            std::filesystem::remove_all(server.Device("phone"));
            Start();
            Register();
        } else if (!isFound || !LivesADay()) {
            TellWhereHeIs();
            FAIL() << "stuck on day " << Today().DayElapsed;
        }
        driver.Wait(2);
    }
    // The last lines of the log must be judged before errors is looked at.
    HearTheLog();
    EXPECT_GT(Today().DayElapsed, lastLesson);
    EXPECT_EQ(errors, std::vector<std::string>());
}

}  // namespace
}  // namespace sorvane
