/*
 * Runs the first battle as a lesson of eight rounds. StartBattleTutorialCheck picks the coroutine
 * for the round, which explains one thing and ends by storing the slot to take and highlighting
 * it. IsTutorialPlayerMoveBlock then holds the player's choice against the stored slot and answers
 * a wrong one with the round's hint. The right slot in the last round switches the battle's
 * tutorial mode off.
 */
#include "battle/BattleModule.h"
#include "engine/Engine.h"
#include "engine/Image.h"
#include "engine/Layouts.h"
#include "engine/SceneObject.h"
#include "engine/UIElement.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "layouts/Tutorial/Tutorial.h"
#include "screens/battle/BattleEventManager.h"
#include "screens/battle/BattleSceneUI.h"
#include "screens/battle/MatrixFxModule.h"
#include "tables/Localization.h"
#include "tutorial/TutorialScripts.h"
#include "ui/UIMessageBox.h"

namespace sorvane {

using layouts::Tutorial::Tutorial;

namespace {

// Rounds count from 1. kSlots has one entry more than there are rounds, so the round number is the
// index: entry 0 is a filler, and round 3 asks for slot 8. Slots 8, 5 and 6 are asked for again in
// rounds 6 to 8.
constexpr int kRounds = 8;
constexpr float kAboveBoard = 1120;  // where a message hides neither slots nor patterns
// The slot that each round asks for.
constexpr int kSlots[kRounds + 1] = {-1, 2, 6, 8, 5, 1, 8, 5, 6};

// Round 3 gives the key "TutorialPlayerMoveBlock3". The same text is the standing hint and the
// notice after a wrong slot.
std::string MoveHint(int roundNumber) {
    const std::string key = "TutorialPlayerMoveBlock" + ToText(roundNumber);
    return Localization::Get(key);
}

}  // namespace

// The first battle: one thing about the board each round, and one slot to take.
Task TutorialScripts::BeginBattleTutorial_Day4() {
    LogEvent_Tutorial("Day4_Battle_Start");
    HidePanel();
    co_await Enter(2);
    co_await Say("Battle_Day4_Msg1");
    co_await AnyManExit();
    co_await TutorialPanelTransition(false, false, 1);
    MatrixFxModule::Instance->ToggleFullMatrixPS(true);
    for (const char* step : {"Battle_Day4_Msg2", "Battle_Day4_Msg3", "Battle_Day4_Msg4"}) co_await Say(step, 200);
    MatrixFxModule::Instance->ToggleFullMatrixPS(false);
    co_await ShowBoard("Attack", "Battle_Day4_Msg5");
    BattleTutorial_ForceClickSlot(kSlots[1], 1);
}

// What a slot of this kind does, with its picture.
Task TutorialScripts::ShowBoard(std::string picture, std::string key) {
    // Both strings come by value, so the coroutine owns them through all its waits.
    UIMessageBox::Instance->CloseMessageBox();
    ClearHint();
    co_await TutorialPanelTransition(true, false, 0.5f);
    SceneObject& board = TheEngine().Layouts.Load("Tutorial/" + picture + "MatrixInfo")->Build(Panel[Tutorial::Copies]);
    // Entered in copies_ so that the ClearCopies below covers the picture too.
    copies_.emplace_back(board);
    co_await Say(key, 200);
    UIMessageBox::Instance->CloseMessageBox();
    ClearCopies();
    co_await TutorialPanelTransition(false, false, 0.5f);
}

Task TutorialScripts::BattleRound(int roundNumber) {
    ClearHint();
    BattleSceneUI& battle = *BattleSceneUI::Instance;
    const std::string step = "Battle_Day4_Round" + ToText(roundNumber);
    // StartBattleTutorialCheck sends rounds 2 to 8 here, so default means round 8. Rounds 2, 6 and
    // 7 explain with a picture; the others speak above the board itself.
    switch (roundNumber) {
        case 2: co_await ShowBoard("Mana", step); break;
        case 6: co_await ShowBoard("Rest", step); break;
        case 7: co_await ShowBoard("HeavyAttack", step); break;
        case 3:
            co_await TutorialPanelTransition(false, true, 0.1f);
            // Left on while the messages run; BattleTutorial_ForceClickSlot turns it off.
            battle.ToggleAllSkillPatternFlash(true);
            co_await Say(step, kAboveBoard);
            co_await Say(step + "_2", kAboveBoard);
            break;
        case 4:
            co_await TutorialPanelTransition(false, true, 0.1f);
            battle.ToggleMPBarTutorialBlinkLoop(true);
            co_await Say(step, kAboveBoard);
            co_await Say(step + "_2", kAboveBoard);
            co_await Say(step + "_3", kAboveBoard);
            battle.ToggleMPBarTutorialBlinkLoop(false);
            break;
        case 5:
            co_await TutorialPanelTransition(false, true, 0.1f);
            battle.ToggleHPBarTutorialBlinkLoop(true);
            co_await Say(step, kAboveBoard);
            co_await Say(step + "_2", kAboveBoard);
            co_await Say(step + "_3", kAboveBoard);
            battle.ToggleHPBarTutorialBlinkLoop(false);
            // Set before the round's slot is offered, so the handler is there if the player's move
            // brings on the reset. It gets goOn from the reset and must run it in the end.
            MatrixFxModule::Instance->OnMatrixResetAction = [this](Done goOn) { Play(Battle_Day4_OnMatrixReset(std::move(goOn))); };
            break;
        default:
            co_await TutorialPanelTransition(false, true, 0.1f);
            co_await Say(step, kAboveBoard);
            LogEvent_Tutorial("Day4_Battle_Round8_End");
            co_await Say(step + "_2", kAboveBoard);
    }
    BattleTutorial_ForceClickSlot(kSlots[roundNumber], roundNumber);
}

// Every slot was taken, and the board begins anew.
Task TutorialScripts::Battle_Day4_OnMatrixReset(Done goOn) {
    ClearHint();
    co_await TutorialPanelTransition(false, true, 0.1f);
    co_await Say("Battle_Day4_OnMatrixReset", kAboveBoard);
    co_await Say("Battle_Day4_OnMatrixReset_2", kAboveBoard);
    UIMessageBox::Instance->CloseMessageBox();
    ShowLayer(false, true);
    // Comes last, when both messages have been read and the box is closed; run earlier, it would
    // let things go on behind the message.
    Run(goOn);
}

// The board is the player's, and only this slot counts.
void TutorialScripts::BattleTutorial_ForceClickSlot(int slotID, int roundNumber) {
    ClearCopies();
    // IsTutorialPlayerMoveBlock compares the player's choice with this, so it has to be set anew
    // for each round.
    tutorialMatrixSelection_ = slotID;
    BattleSceneUI::Instance->ToggleAllSkillPatternFlash(false);
    UIMessageBox::Instance->CloseMessageBox();
    MatrixFxModule::Instance->ForceHighlightSlot(slotID);
    ShowLayer(false, true);
    SetHint(MoveHint(roundNumber));
}

bool TutorialScripts::IsTutorialPlayerMoveBlock(int selectedSlot, int roundNum) {
    // A result of true means the move is refused. In round 3, with slot 8 stored, slot 5 is
    // refused and slot 8 passes.
    if (selectedSlot == tutorialMatrixSelection_) {
        ClearCopies();
        ClearHint();
        if (roundNum == kRounds) {
            LogInfo("End of Day4 Tutorial, Toggle off BattleModule.IsTutorialMode");
            BattleEventManager::Instance->Battle().IsTutorialMode = false;
        }
        return false;
    }
    // Outside rounds 1 to 8 there is no hint to show, and the choice is left free.
    if (roundNum < 1 || roundNum > kRounds) return false;
    Notice(MoveHint(roundNum));
    return true;
}

void TutorialScripts::StartBattleTutorialCheck(const CharData&, int roundNumber) {
    if (!IsTutorialBattle()) return Panel[Tutorial::Board].SetShown(false);
    if (roundNumber == 1)
        Play(BeginBattleTutorial_Day4());
    else if (roundNumber <= kRounds)
        Play(BattleRound(roundNumber));
    else {
        // A battle that reaches round 9 goes on without lessons.
        BattleEventManager::Instance->Battle().IsTutorialMode = false;
        HidePanel();
    }
}

// Covers a battle that ends while the board is still up, in whichever round that happens.
void TutorialScripts::OnBattleEnd() { Panel[Tutorial::Board].SetShown(false); }

}  // namespace sorvane
