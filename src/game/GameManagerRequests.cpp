
/*
 * Holds what requests share on screen: the popup for a failure, an invisible layer that blocks
 * taps, and a loop that repeats a request until it is answered. The loop arms a timer for the next
 * attempt before it runs the current one. LoopProccessID tells the running loop from ended ones,
 * so late timers and answers are dropped.
 */
#include "engine/Canvas.h"
#include "engine/Engine.h"
#include "engine/Image.h"
#include "engine/SceneObject.h"
#include "game/Requests.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/Confirmation.h"
#include "ui/Popup.h"

namespace sorvane {

Fail GameManagerRequests::FailMessage(std::string key, Done exitAction) {
    // Key and exit action are copied, as the failure may come long after this returns. The texts
    // are looked up when it does. An empty key leaves just the error text, without an empty line
    // above it.
    return [=](APIRequestFunc func, APIError error) {
        const std::string what = key.empty() ? "" : Localization::Get(key) + "\n";
        Popup::PopupMessage(Localization::Get(LocalizationKeys::AlertTitle_GeneralError), what + GameText::APIFuncError(func, error),
                            exitAction);
    };
}

bool GameManagerRequests::IsBlockPanelActive() {
    // Without an instance the screen counts as blocked.
    return !Instance || (Instance->UniversalBlockScreen && Instance->UniversalBlockScreen->Shown());
}

void GameManagerRequests::ToggleUniversalBlock(bool isActive) {
    if (!Instance) return;
    Ref<SceneObject>& screen = Instance->UniversalBlockScreen;
    // Built at the first call and then kept; later calls only show or hide it.
    if (!screen) {
        constexpr int overAllPages = 999'999;  // and below the loading panel
        screen = SceneObject::Create("UniversalBlockScreen", Game().Object());
        screen->SetAnchors({0, 0}, {1, 1});
        screen->SetSizeDelta({0, 0});
        screen->Add<Canvas>(overAllPages);
        screen->Add<Image>().SetColor({0, 0, 0, 0});
    }
    screen->SetShown(isActive);
}

// Shared by the timer and the answers of each attempt, which keep it alive. ID is the value of
// LoopProccessID at the start; once they differ, the loop is over.
struct GameManagerRequests::LoopProccess {
    int ID;
    Then<Done, FailText> CallbackAction;
    Done OnSuccess;
    FailText OnFail;
    Done OnTimeOutExit;
    bool AutoRetryOnFail;
};

int GameManagerRequests::NewLoopProccess(Then<Done, FailText> callbackAction, Done onSuccess, FailText onFail, Done onTimeOutExit,
                                         bool autoRetryOnFail) {
    TryCount = 0;
    LoopProccessUntilSuccess(std::make_shared<LoopProccess>(LoopProccess{LoopProccessID, std::move(callbackAction), std::move(onSuccess),
                                                                         std::move(onFail), std::move(onTimeOutExit), autoRetryOnFail}));
    return LoopProccessID;
}

void GameManagerRequests::LoopProccessUntilSuccess(std::shared_ptr<const LoopProccess> loop) {
    constexpr int TryCountBeforeConfirmation = 3;
    constexpr float RetryInterval = 6;
    if (loop->ID != LoopProccessID) return;
    DelayProccessCR.Stop();
    // With a time-out exit, attempts start at about 0, 6, 12 and 18 seconds; the next call finds
    // TryCount at 4 and gives up. Without one the loop goes on.
    if (loop->OnTimeOutExit && TryCount > TryCountBeforeConfirmation) {
        EndLoopProccess();
        return Run(loop->OnTimeOutExit);
    }
    ++TryCount;
    // Armed before the action runs, because the action may answer at once and ending the loop must
    // find this timer to stop it.
    DelayProccessCR = Game().RunLater(RetryInterval, [=, this] { LoopProccessUntilSuccess(loop); });
    LoadPanel::StartLoadingPanel("", "資料傳送中");
    const auto end = [this] {
        // Without an answer to a failed upload no choice would ever be sent again.
        if (Game().CurrentSessionSendStatus != SessionSendStatus::AwaitFailResponse) Confirmation::ForceClose();
        EndLoopProccess();
    };
    // An answer to an attempt of a loop that has ended comes too late.
    Run(
        loop->CallbackAction,
        [=, this] {
            if (loop->ID != LoopProccessID) return;
            // The loop ends before OnSuccess runs, so a new loop started in there is not stopped
            // by this one.
            end();
            Run(loop->OnSuccess);
        },
        [=, this](const std::string& message) {
            // With AutoRetryOnFail a failure changes nothing here; the timer already set brings
            // the next attempt.
            if (loop->ID != LoopProccessID || loop->AutoRetryOnFail) return;
            end();
            Run(loop->OnFail, message);
        });
}

void GameManagerRequests::EndLoopProccess() {
    ++LoopProccessID;
    TryCount = 0;
    DelayProccessCR.Stop();
    LoadPanel::OnLoadingEnd();
}

}  // namespace sorvane
