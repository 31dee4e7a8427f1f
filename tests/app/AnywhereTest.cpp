#include <deque>
#include <iostream>
#include <random>

#include "BadLine.h"
#include "Days.h"
#include "engine/Button.h"
#include "engine/Control.h"
#include "engine/Device.h"
#include "engine/Screen.h"
#include "engine/ScrollView.h"
#include "engine/UIElementTouch.h"
#include "foundation/NumberText.h"
#include "model/LanguageE.h"
#include "screens/battle/BattleSceneUI.h"
#include "screens/daily/UIDebtCrisis.h"
#include "screens/menu/UIEndingPanel.h"
#include "ui/Confirmation.h"
#include "ui/Popup.h"

namespace sorvane {
namespace {

// Somebody who taps anywhere, and then wants to go on.
struct Anywhere : DaysOfPlay {
    Anywhere() {
        newClient = [this] { return std::make_unique<BadClient>(trouble); };
    }
    int Random(int count) { return static_cast<int>(random() % static_cast<unsigned>(count)); }
    Vector2 Place() {
        const Vector2 page = TheEngine().Screen.Size();
        return {static_cast<float>(Random(static_cast<int>(page.x))), static_cast<float>(Random(static_cast<int>(page.y)))};
    }
    void Note(std::string what) {
        trail.push_back(std::move(what));
        if (trail.size() > 40) trail.pop_front();
    }
    void BeginAgain() {
        trouble.LostAnswers = trouble.LostRequests = trouble.SentTwice = 0;
        Start();
        TheEngine().Device.OpenAddress = [](const std::string&) { return true; };
        driver.Wait(1);
    }

    static void FindTouchable(SceneObject& object, std::vector<SceneObject*>& found) {
        if (!object.Shown()) return;
        for (const auto& behaviour : object.Behaviours())
            if (dynamic_cast<const UIElementTouch*>(behaviour.get()) ||
                (dynamic_cast<const Control*>(behaviour.get()) && !dynamic_cast<const ScrollView*>(behaviour.get()))) {
                found.push_back(&object);
                break;
            }
        for (SceneObject* child : object.Children()) FindTouchable(*child, found);
    }
    // What a finger can reach, and is made to be touched.
    void TapSomething() {
        std::vector<SceneObject*> found;
        FindTouchable(TheEngine().Page(), found);
        std::erase_if(found, [](const SceneObject* object) { return !Reaches(*object); });
        if (found.empty()) return driver.Tap(Place());
        const SceneObject& object = *found[static_cast<size_t>(Random(static_cast<int>(found.size())))];
        Note("tap " + object.FullName());
        driver.Tap(object.PageRect().Center());
    }
    void DoAnything() {
        const int kind = Random(100);
        if (kind < 60) {
            TapSomething();
        } else if (kind < 72) {
            const Vector2 place = Place();
            Note("tap at " + ToText(place.x) + ", " + ToText(place.y));
            driver.Tap(place);
        } else if (kind < 80) {
            Note("drag");
            driver.Drag(Place(), Place());
        } else if (kind < 88) {
            Note("back");
            driver.Back();
        } else if (kind < 91) {
            const char* texts[] = {"梁", "0", "-1", "99999999999999999999", "{0}<b>\\n", "Ah Ming", " "};
            Note("type");
            driver.Type(texts[Random(7)]);
            TheEngine().Input.TakeKey(Random(2) ? Key::Return : Key::Backspace);
        } else if (kind < 93) {
            const Vector2 shapes[] = {{1080, 1920}, {1920, 1080}, {1080, 2400}, {1440, 1920}, {320, 480}};
            Note("turn the window");
            TheEngine().Screen.SetPixels(shapes[Random(5)]);
        } else if (kind < 97) {
            Note("lose answers");
            std::atomic<int>* troubles[] = {&trouble.LostAnswers, &trouble.LostRequests, &trouble.SentTwice};
            *troubles[Random(3)] = 1 + Random(3);
        } else if (kind < 99) {
            Note("leave and come back");
            TheEngine().SetPaused(true);
            TheEngine().SetPaused(false, static_cast<float>(Random(2) ? 5 : 4000));
        } else {
            Note("start again");
            BeginAgain();
        }
        driver.Wait(static_cast<float>(Random(4)) * 0.4f);
        if (TheEngine().IsQuitting()) Note("quit"), BeginAgain();
    }

    bool IsAtTitle() { return driver.Reach("開始遊戲") || driver.Reach("踏入江湖"); }
    // As somebody who reads what is told, agrees to what is asked, goes back, and tries what there is.
    bool FindsTheWay() {
        trouble.LostAnswers = trouble.LostRequests = trouble.SentTwice = 0;
        Note("--- looks for the way");
        for (int i = 0; i < 400; ++i) {
            if (TheEngine().IsQuitting()) return BeginAgain(), true;
            if (GameManager::Instance) GameManager::Instance->SetLanguage(LanguageE::ZH, false);
            if (IsAtTitle() || IsFree()) return true;
            const UIControl* top = UIControl::LayerControl->Current();
            if (i % 4 && top && (top == Popup::Instance || top == Confirmation::Instance) && Reaches(top->Panel->Buttons[0].Object()))
                driver.Tap(top->Panel->Buttons[0].Object());
            else if (i % 2 == 0)
                driver.Back();
            else
                TapSomething();
            driver.Wait(0.5f);
        }
        return false;
    }
    // From the title, or the day, to the next day.
    bool LivesADay() {
        GameManager::Instance->SetLanguage(LanguageE::ZH, false);
        if (driver.Reach("踏入江湖")) return true;
        if (driver.Reach("開始遊戲")) {
            Note("--- plays on");
            driver.Tap("開始遊戲");
            const auto& characters = NetworkManager::Instance->serverData.PlayerCharacters;
            if (!driver.WaitUntil([&] { return GoOn(), IsInBattle() || driver.Reach("角色") || driver.Reach("取消"); }, 30)) return false;
            if (!driver.Reach("角色")) return true;  // a battle that was cut off
            const auto living = std::ranges::find_if(
                characters, [](const dbPlayerCharacter& character) { return character.PCR_Status == PCRStatusEnum::None; });
            if (living == characters.end()) return true;
            GameManager::Instance->StartLoadGame(living->PCR_ID);
        }
        const auto isBusyElsewhere = [] {
            return IsInBattle() || UIEndingPanel::IsEndingActive() || (UIDebtCrisis::Instance && UIDebtCrisis::Instance->IsPanelShown());
        };
        if (!driver.WaitUntil([&] { return IsFree() || isBusyElsewhere(); }, 90)) return false;
        if (isBusyElsewhere() || Random(2)) return true;
        const int day = Today().DayElapsed;
        Note("--- lives a day");
        Choose(driver.Reach("休閒時光") ? "休閒時光" : "認真工作");
        return driver.WaitUntil([&] { return GoOn(), Today().DayElapsed > day || isBusyElsewhere() || driver.Reach("取消"); }, 90);
    }
    static bool IsInBattle() { return BattleSceneUI::Instance && BattleSceneUI::IsBattleUIActive(); }
    void Live(const char* code, unsigned seed, int steps) {
        random.seed(seed);
        SCOPED_TRACE(std::string(code) + " " + std::to_string(seed));
        if (seed / 6 % 2 == 0 && *code && std::string_view(code) != "INBATTLE")
            TakeOver(code);
        else if (*code)
            LogInWith(code);
        else
            Start();
        TheEngine().Device.OpenAddress = [](const std::string&) { return true; };
        for (int i = 1; i <= steps; ++i) {
            bool found = true;
            try {
                DoAnything();
                if (i % 60 == 0) found = FindsTheWay() && LivesADay();
            } catch (const std::exception& error) {
                errors.emplace_back(error.what());
            }
            if (found && errors.empty()) continue;
            TakePicture((std::string("anywhere-") + code + std::to_string(seed) + ".png").c_str());
            ADD_FAILURE() << (found ? "an error" : "stuck") << " at step " << i;
            for (const std::string& line : trail) std::cout << "  " << line << "\n";
            for (const std::string& line : driver.Texts()) std::cout << "| " << line << "\n";
            for (const std::string& line : errors) std::cout << "! " << line << "\n";
            return;
        }
    }

    Trouble trouble;
    std::mt19937 random;
    std::deque<std::string> trail;
};

int Setting(const char* name, int otherwise) {
    const char* text = std::getenv(name);
    return text ? std::atoi(text) : otherwise;
}

// SORVANE_SEED and SORVANE_STEPS make other and longer lives.
TEST_F(Anywhere, TheWayGoesOn) {
    const int seed = Setting("SORVANE_SEED", 1), steps = Setting("SORVANE_STEPS", 120);
    const char* codes[] = {"", "HUNDREDDAYS", "LASTDAYS", "DEBTCRISIS", "INBATTLE", "STORELESSON"};
    Live(codes[seed % 6], static_cast<unsigned>(seed), steps);
}

}  // namespace
}  // namespace sorvane
