#pragma once

#include <memory>
#include <string>

#include "engine/Task.h"
#include "foundation/OrderedMap.h"
#include "game/GameManagerChapter.h"

namespace sorvane {

class BaseReplyObj;
class SceneObject;

// What all requests have in common. Each shows the loading panel and then runs one of its two answers, once.
class GameManagerRequests {
public:
    static inline Ref<GameManagerRequests> Instance;

    // The usual answer to a failed request: a message with the text of this key and that of the error.
    static Fail FailMessage(std::string key, Done exitAction = {});
    // A layer over all pages that takes every tap.
    static void ToggleUniversalBlock(bool isActive);
    static bool IsBlockPanelActive();
    // Calls the action again, every six seconds, until one attempt succeeds; with a time-out exit at most four times.
    int NewLoopProccess(Then<Done, FailText> callbackAction, Done onSuccess, FailText onFail, Done onTimeOutExit, bool autoRetryOnFail);

    // --- for the other chapters ---
    // The answers that wait, by request: those of a second call take the place of the first one's, and each runs once.
    struct Answers {
        Then<const BaseReplyObj&> OnSuccess;
        Fail OnFail;
    };
    OrderedMap<APIRequestFunc, Answers> WaitingAnswers;

protected:
    void EndLoopProccess();

private:
    struct LoopProccess;
    void LoopProccessUntilSuccess(std::shared_ptr<const LoopProccess> loop);
    Ref<SceneObject> UniversalBlockScreen;
    int LoopProccessID = 0, TryCount = 0;
    TaskHandle DelayProccessCR;
};

}  // namespace sorvane
