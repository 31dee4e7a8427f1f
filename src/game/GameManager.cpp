#include "game/GameManager.h"

#include "engine/Canvas.h"
#include "engine/Engine.h"
#include "engine/Image.h"
#include "engine/SceneObject.h"
#include "foundation/DataPathManager.h"
#include "game/DeviceRecords.h"
#include "model/GameValues.h"
#include "server/client/ClientData.h"
#include "server/client/NetworkManager.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/Confirmation.h"
#include "ui/GameAnnoucement.h"
#include "ui/LoadPanel.h"
#include "ui/Popup.h"

namespace sorvane {

void GameManager::OnCreated() { CurrentGameDate = GameValues::GetGameDateStart(); }

DeviceRecords& GameManager::Records() {
    if (!records_) records_ = std::make_unique<DeviceRecords>(NetworkManager::Instance->Paths().persistentDataPath());
    return *records_;
}

void GameManager::OnStep(float) {
    if (NetworkManager::Instance) NetworkManager::Instance->Step();
}

void GameManager::DropRequests() {
    if (NetworkManager::Instance) NetworkManager::Instance->Dispose();
    answers_.clear();
    EndLoopProccess();
    OnSendSessionNextAction = nullptr;
    CurrentSessionSendStatus = SessionSendStatus::Idle;
    FailSyncCount = 0;
    ClearClientActoinQueue();
    FieldGuildMessageCache.clear();
    LoadPanel::OnLoadingEnd(true);
}

Fail GameManager::FailMessage(std::string key, Done ExitAction) {
    return [=](APIRequestFunc func, APIError error) {
        const std::string what = key.empty() ? "" : Localization::Get(key) + "\n";
        Popup::PopupMessage(Localization::Get(LocalizationKeys::AlertTitle_GeneralError), what + GameText::APIFuncError(func, error),
                            ExitAction);
    };
}

DateTime GameManager::ServerTimeRef() { return TheEngine().Clock.LocalNow() + TimeSpan::FromSeconds(ServerClientSecondOffset); }

TimeSpan GameManager::GetTimeSpanDifference(DateTime targetServerTime) {
    return TimeSpan::FromSeconds((targetServerTime - ServerTimeRef()).TotalSeconds() + TheEngine().RealTime());
}

int GameManager::GetCurrentStamina() { return Server().GetCurrentStamina(); }
int GameManager::GetCurrentStaminaMax() { return Server().GetMaxStamina(); }
std::array<int, 3> GameManager::RefreshStaminValues() {
    return {GetCurrentStamina(), GetCurrentStaminaMax(), Server().GetRecoverStaminaPeriod()};
}

bool GameManager::IsBlockPanelActive() { return !Instance || (Instance->UniversalBlockScreen && Instance->UniversalBlockScreen->Shown()); }

void GameManager::ToggleUniversalBlock(bool IsActive) {
    if (!Instance) return;
    Ref<SceneObject>& screen = Instance->UniversalBlockScreen;
    if (!screen) {
        constexpr int overAllPages = 999'999;  // and below the loading panel
        screen = SceneObject::Create("UniversalBlockScreen", Instance->Object());
        screen->SetAnchors({0, 0}, {1, 1});
        screen->SetSizeDelta({0, 0});
        screen->Add<Canvas>(overAllPages);
        screen->Add<Image>().SetColor({0, 0, 0, 0});
    }
    screen->SetShown(IsActive);
}

bool GameManager::SkipAnnoucementToday() { return GameAnnoucement::IsSkippedToday(); }

// ---- what is tried until it succeeds ----

struct GameManager::LoopProccess {
    int ID;
    Then<Done, FailText> CallbackAction;
    Done OnSuccess;
    FailText OnFail;
    Done OnTimeOutExit;
    bool AutoRetryOnFail;
};

int GameManager::NewLoopProccess(Then<Done, FailText> CallbackAction, Done OnSuccess, FailText OnFail, Done OnTimeOutExit,
                                 bool AutoRetryOnFail) {
    TryCount = 0;
    LoopProccessUntilSuccess(std::make_shared<LoopProccess>(LoopProccess{LoopProccessID, std::move(CallbackAction), std::move(OnSuccess),
                                                                         std::move(OnFail), std::move(OnTimeOutExit), AutoRetryOnFail}));
    return LoopProccessID;
}

void GameManager::LoopProccessUntilSuccess(std::shared_ptr<const LoopProccess> loop) {
    constexpr int TryCountBeforeConfirmation = 3;
    constexpr float RetryInterval = 6;
    if (loop->ID != LoopProccessID) return;
    DelayProccessCR.Stop();
    if (loop->OnTimeOutExit && TryCount > TryCountBeforeConfirmation) {
        EndLoopProccess();
        return Run(loop->OnTimeOutExit);
    }
    ++TryCount;
    DelayProccessCR = RunLater(RetryInterval, [=, this] { LoopProccessUntilSuccess(loop); });
    LoadPanel::StartLoadingPanel("", "資料傳送中");
    const auto end = [this] {
        // Without an answer to a failed upload no choice would ever be sent again.
        if (CurrentSessionSendStatus != SessionSendStatus::AwaitFailResponse) Confirmation::ForceClose();
        EndLoopProccess();
    };
    // An answer to an attempt of a loop that has ended comes too late.
    Run(
        loop->CallbackAction,
        [=, this] {
            if (loop->ID != LoopProccessID) return;
            end();
            Run(loop->OnSuccess);
        },
        [=, this](const std::string& message) {
            if (loop->ID != LoopProccessID || loop->AutoRetryOnFail) return;
            end();
            Run(loop->OnFail, message);
        });
}

void GameManager::EndLoopProccess() {
    ++LoopProccessID;
    TryCount = 0;
    DelayProccessCR.Stop();
    LoadPanel::OnLoadingEnd();
}

}  // namespace sorvane
