#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "game/GameManagerTutorial.h"
#include "model/CharData.h"
#include "model/GameDayPhase.h"
#include "server/client/ClientData.h"
#include "server/records/ServerData.h"
#include "tutorial/TutorialScripts.h"
#include "ui/Confirmation.h"

namespace sorvane {

void TutorialScripts::Begin(Lesson lesson) {
    Play((this->*lesson)());
    lesson_ = lesson;
    lessonPage_ = LayerControl->Current();
}

// After the log-in: a new player is led to the first character, and whoever was amid the first days goes on there.
bool TutorialScripts::StartMenuTutorialCheck() {
    constexpr int itemUsed = 3, gacha = 4;
    const int step = CurrentSinglePlayerStep();
    if (step < itemUsed && Server().PlayerCharacters.empty()) return Begin(&TutorialScripts::BeginTutorial_StartMenu), true;
    if (step > gacha) return false;
    GameManagerTutorial::Instance->ForceLoginTutorialCharacter([] { LogInfo("Force Tutorial Log in On Action Phase start Action"); });
    return true;
}

// At each office and home phase: the lesson of the day.
bool TutorialScripts::StartSinglePlayTutorialSwitch(const CharData& charData) {
    if (charData.TutorialStep <= 0 || learned_ == std::pair(charData.CharID, charData.DayElapsed)) return false;
    LogInfo("Tutorial Check: [Day: " + ToText(charData.DayElapsed) + "][GamePhase " + Name(charData.CurrentDayPhase) + "]");
    // Whoever missed the last lesson is a new player no more either.
    constexpr int lastLesson = 10, completed = 5;
    if (charData.DayElapsed > lastLesson && CurrentSinglePlayerStep() < completed)
        GameManagerTutorial::Instance->CompleteTutorialStep(completed, {}, {});
    using T = TutorialScripts;
    static constexpr struct {
        int DayElapsed;
        GameDayPhase Phase;
        Lesson Script;
    } lessons[] = {
        {0, GameDayPhase::OfficeStart, &T::BeginTutorialOffice_Day1}, {1, GameDayPhase::OfficeStart, &T::BeginTutorialOffice_Day2},
        {2, GameDayPhase::OfficeStart, &T::BeginTutorialOffice_Day3}, {3, GameDayPhase::HomeStart, &T::BeginTutorialHome_Day4},
        {4, GameDayPhase::HomeStart, &T::BeginTutorialHome_Day5},     {5, GameDayPhase::OfficeStart, &T::BeginTutorialOffice_Day6},
        {6, GameDayPhase::OfficeStart, &T::BeginTutorialOffice_Day7}, {7, GameDayPhase::OfficeStart, &T::BeginTutorialOffice_Day8},
        {8, GameDayPhase::OfficeStart, &T::BeginTutorialOffice_Day9}, {9, GameDayPhase::OfficeStart, &T::Office_Day10_StartSwitch},
        {10, GameDayPhase::HomeStart, &T::BeginTutorialHome_Day11},
    };
    for (const auto& lesson : lessons)
        if (lesson.DayElapsed == charData.DayElapsed && lesson.Phase == charData.CurrentDayPhase) {
            Confirmation::ForceClose();  // whether to leave, asked before the day began: the shade would lie over it
            return Begin(lesson.Script), true;
        }
    return false;
}

}  // namespace sorvane
