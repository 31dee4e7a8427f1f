#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/Signal.h"
#include "ui/TutorialManager.h"

namespace sorvane {

struct NetworkItem;
enum class APIError : int32_t;

// The guided first days. A shade lies over all pages; the guide speaks, and where the player shall tap, a copy of the real
// button lies above the shade and does what that button does.
//
// Each script is one task that reads as the lesson does. Its texts are keys of the text table, named like the steps. A step
// after which the player may leave the game has a name of its own, for it is where the script is taken up again.
class TutorialScripts final : public TutorialManager {
public:
    void OnSceneLoad() override;
    void UpdateBGScreenSize(Vector2 screenArea) override;

    // ---- the overlay: TutorialOverlay.cpp ----
    bool IsTutorialOngoing() const override;
    bool IsButtonClearToClick() override;
    void ForceClose() override;

    // ---- where scripts begin and go on: TutorialEntries.cpp ----
    bool StartMenuTutorialCheck() override;
    bool StartSinglePlayTutorialSwitch(const CharData& charData) override;
    void StartBattleTutorialCheck(const CharData& charData, int roundNumber) override;
    bool IsTutorialPlayerMoveBlock(int selectedSlot, int roundNum) override;
    void OnBattleEnd() override;
    void Home_Day5_OnSkillClicked(int skillID) override;
    void Home_Day5_OnFTListLoad() override;
    void Adventure_Day4_OnExplorationClicked() override;
    void GameStoreGacha_OnTutorialGachaClaimed() override;

private:
    friend struct GuideTrials;  // the developers'

    // ---- words of the scripts: TutorialOverlay.cpp ----
    enum class Pointer { Gold, White };

    // One script at a time; a new one ends the one before.
    void Play(Task script);
    using Lesson = Task (TutorialScripts::*)();
    void Begin(Lesson lesson);
    Task TutorialPanelTransition(bool panelDim, bool clearStart, float transitionTime);
    // The shade comes, and then the guide.
    Task Enter(float transitionTime, bool clearsNotes = true);
    Task AnyManEntry(bool isJumpIn = false, float posY = 0);
    Task AnyManExit();
    // Until the player taps on. With a hint below it where the text table has one of this name and "_Mini".
    Task Say(std::string key, float positionY = 600, std::string text = {});
    void CloseSpeech();  // the guide and her message box
    static void Notice(const std::string& text);
    // A notice that comes again whenever the player taps elsewhere.
    void SetHint(const std::string& text);
    void SetHintKey(const std::string& key);
    void ClearHint();
    Task StaminaActionCheck(int staminaNeeded);
    // Asks until the server has noted the step, and keeps what it gave for it. Whoever doesn't try again leaves the game.
    Task CompleteStep(int step, std::string title, std::string question, bool saysWhy,
                      std::shared_ptr<std::optional<NetworkItem>> gift = {});
    void LeaveGame(APIError error);
    Task DelayAction(float delaySeconds) { co_await Seconds(delaySeconds); }
    static void LogEvent_Tutorial(const std::string& stepName);

    // Copies above the shade. The insert action is the script's part of a tap.
    SceneObject& DupObject(SceneObject& original);
    SceneObject& PictureOf(SceneObject& original);  // to look at: its buttons do nothing
    SceneObject& DuplicateButton(SceneObject& part, Done insertAction);
    UIElement& DuplicateUIElement(UIElement& origin, Done insertAction);
    UIElement& DuplicateMapUIElement(UIElement& origin, Done insertAction);
    void SetPointer(SceneObject& target, float rotationZ, Pointer kind = Pointer::Gold, float rectSize = 100);
    void ClearCopies();
    void Place(std::function<void()> place);
    // Copies gone, hint gone, and the shade too, though it still takes all taps.
    Task Clicked();
    // The action runs before the choice is made.
    Task HighlightActionChoices(std::string noteMessage, Signal onChoiceClicked, Done action = {});
    Task TutorialPanelFadeExit(bool closePanel);
    void HidePanel();
    // The lesson of the day is over, and the day check doesn't begin it again.
    void EndLesson();
    void OnTutorialPanelClick();
    bool IsLeftAlone();
    void ShowLayer(bool isShade, bool isBoard);

    // ---- the scripts, one source a place ----
    Task BeginTutorial_StartMenu();     // StartMenuScript.cpp
    Task BeginTutorial_CharCreation();  // CharCreationScript.cpp

    Task BeginTutorialOffice_Day1();  // OfficeScripts.cpp
    Task BeginTutorialOffice_Day2();
    Task BeginTutorialOffice_Day3();
    Task BeginTutorialOffice_Day6();
    Task BeginTutorialOffice_Day7();
    Task BeginTutorialOffice_Day8();
    Task BeginTutorialOffice_Day9();
    Task FirstAction(UIElement* button, std::string highlight, std::string choiceText, std::string messages, std::string event);
    Task HighlightActionButtons(std::string key, Done beforeChoice = {});
    Task ActionChoicesOpen();  // the page comes a moment after the tap, and over the shade
    void HighlightMultiPanel();
    Task FreeAction();

    Task Office_Day10_StartSwitch();  // OfficeDay10Script.cpp
    Task BeginTutorialOffice_Day10();
    Task Office_Day10FT_RequestTutorialItem();
    Task Office_Day10FT_HighlightItemInventory();

    Task BeginTutorialGameStoreGacha();  // GameStoreGachaScript.cpp
    Task GameStoreGacha_HighlightTopPanelSystemButton();
    Task GameStoreGacha_End();

    Task BeginTutorialHome_Day4();  // HomeScripts.cpp
    Task BeginTutorialHome_Day5();
    void Home_Day5_OnSkillUpgrade();
    Task BeginTutorialHome_Day11();
    Task TutorialEndStepUpdate();
    // The lesson takes place on the training page itself, above the shade.
    bool IsTrainingLesson() const { return IsTutorialOngoing() && !home_Day5_HasUpgradedSkill_ && isTraining_; }
    void SetTrainingLesson(bool isOn);

    Task AdventureDay4_OnTransitionFromHome();  // AdventureScript.cpp
    Task Adventure_Day4_OnEventChoicePrompted();

    Task BeginBattleTutorial_Day4();  // BattleScript.cpp
    Task BattleRound(int roundNumber);
    Task ShowBoard(std::string picture, std::string key);
    void BattleTutorial_ForceClickSlot(int slotID, int roundNumber);
    Task Battle_Day4_OnMatrixReset(Done goOn);

    TaskHandle script_;
    Lesson lesson_ = nullptr;  // which may begin again, on its page; none once it has
    Ref<UIControl> lessonPage_;
    std::string onClickMessage_;
    std::vector<Ref<SceneObject>> copies_;
    std::vector<std::function<void()>> places_;  // put the copies where their originals are
    std::optional<double> firstVainTap_;         // on the shade since the guide's last step
    int tutorialMatrixSelection_ = 0;
    std::pair<int, int> learned_{-1, -1};  // whose lesson of which day is over
    bool home_Day5_HasUpgradedSkill_ = false, isTraining_ = false;
};

}  // namespace sorvane
