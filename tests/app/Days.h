#pragma once

#include <algorithm>

#include "Play.h"
#include "engine/Control.h"
#include "engine/FadeGroup.h"
#include "engine/Input.h"
#include "engine/Label.h"
#include "engine/SceneObjectExtensions.h"
#include "engine/ScrollView.h"
#include "engine/UIElementTouch.h"
#include "game/GameManagerAccount.h"
#include "game/GameManagerFlow.h"
#include "layouts/Daily/EventOption.h"
#include "layouts/Daily/EventPanel.h"
#include "model/GameData.h"
#include "model/GameEventData.h"
#include "model/PCRStatusEnum.h"
#include "model/SinglePlayerData.h"
#include "screens/daily/DayScene.h"
#include "screens/daily/UIActionChoice.h"
#include "screens/daily/UIEventPanel.h"
#include "screens/menu/UILoginScreen.h"
#include "ui/Confirmation.h"
#include "ui/Transition.h"
#include "ui/TutorialManager.h"
#include "ui/UIEventClicker.h"

namespace sorvane {

// Lives the days of a character by taps.
struct DaysOfPlay : Play {
    static CharData Today() { return SinglePlayerData::Instance->CharData.value_or(CharData()); }

    // In whatever language he has chosen.
    bool IsAtTitle() const {
        const auto offers = [&](const char* key) { return driver.Reach(Localization::Get(key)); };
        return UILoginScreen::Instance && UILoginScreen::Instance->IsPanelShown() && (offers("Login_NewGame") || offers("Login_Start"));
    }
    // A player who stands where the code says.
    void LogInWith(const char* code) {
        Start();
        driver.Await("the title", [&] { return IsAtTitle(); });
        GameManagerAccount::Instance->TransferCodeLogin(code, [] { GameManagerFlow::Instance->StartGameLogin(); }, {});
    }
    // The same, with the character whose life isn't over. The guide leads her pupil there.
    void TakeOver(const char* code) {
        LogInWith(code);
        const auto isLed = [] { return TutorialManager::Instance && TutorialManager::Instance->IsTutorialOngoing(); };
        ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("角色") || isLed(); }, 30)) << testing::PrintToString(driver.Texts());
        if (isLed()) return;
        for (const dbPlayerCharacter& character : NetworkManager::Instance->serverData.PlayerCharacters)
            if (character.PCR_Status == PCRStatusEnum::None || character.PCR_Status == PCRStatusEnum::Fail)
                return GameManagerFlow::Instance->StartLoadGame(character.PCR_ID);
        FAIL() << "nobody lives";
    }
    // Where the guide points.
    static const SceneObject* Pointer(const SceneObject& below = TheEngine().Page()) {
        const SceneObject* last = below.Name() == "Pointer" && below.ShownInTree() ? &below : nullptr;
        for (const SceneObject* child : below.Children())
            if (const SceneObject* found = child->Shown() ? Pointer(*child) : nullptr) last = found;
        return last;
    }
    void Work() { Choose("認真工作"); }
    // The first of what the day offers of a kind.
    void Choose(const char* kind) {
        driver.Tap(kind);
        ASSERT_TRUE(driver.WaitUntil([&] { return UIActionChoice::Instance->IsPanelShown(); }));
        driver.Wait(0.3f);
        driver.Tap(UIActionChoice::Instance->GetActiveChoice().at(0)->Object());
    }
    // A tap on what lies over the day: an event is read, answered without a fight, and left.
    void GoOn() {
        if (IsAskedToRate()) return driver.Back();
        if (UIEventClicker::IsPanelActive()) return driver.Tap(UIEventClicker::Instance->Panel->Object().PageRect().Center());
        using Page = layouts::Daily::EventPanel;
        const UIEventPanel* event = UIEventPanel::Instance;
        if (!event || !event->IsPanelShown()) return;
        for (const SceneObject* button : {&event->Panel[Page::ContinueButton], &event->Panel[Page::Story][Page::NextButton]})
            if (Reaches(*button)) return driver.Tap(*button);
        if (event->Panel[Page::OptionsFade].Interactable()) Answer(*event);
    }
    // Happy days end with it.
    bool IsAskedToRate() {
        return Confirmation::Instance && Confirmation::Instance->IsPanelShown() &&
               driver.Reach(Localization::Get("請為我們的遊戲評分，感謝！"));
    }
    bool SeesMorningOf(const char* date) {
        return driver.WaitUntil(
            [&] {
                GoOn();
                return driver.Reach(date) && driver.Reach("認真工作");
            },
            60);
    }
    // In the office or at home, with a choice to make.
    bool IsFree() {
        GoOn();
        // Other pages tell of the same actions.
        return UIControl::LayerControl && dynamic_cast<const DayScene*>(UIControl::LayerControl->Current()) &&
               !Transition::IsTransitionBusy() && (driver.Reach("休閒時光") || driver.Reach("認真工作"));
    }

    // All that is shown and made to be touched, but for lists themselves.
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
    // A finger, and so nothing that still flies in from beyond the screen's edge.
    static bool Reaches(const SceneObject& object) {
        const Vector2 center = object.PageRect().Center();
        return object.ShownInTree() && TheEngine().Page().PageRect().Contains(center) &&
               CustomExtension::IsWithin(TheEngine().Input.ObjectAt(center), object);
    }

private:
    void Answer(const UIEventPanel& event) {
        const GameEventData& told = *GameData::Instance()->GetEventData(Today().OngoingEventID);
        const UIElement* answer = nullptr;
        for (const Ref<UIElement>& option : event.GetEventChoice().All()) {
            if (!Reaches(option->Object()) || (*option)[layouts::Daily::EventOption::Fade].Alpha() < 1) continue;
            if (std::ranges::find(told.Options, option->EntryID, &EventOption::OptionID)->OpponentList) continue;
            if (!answer || option->EntryID < answer->EntryID) answer = option;
        }
        if (answer) driver.Tap(answer->Object());
    }
};

}  // namespace sorvane
