/*
 * Leads the player to the store, uses items in battle and makes the guide's gacha draw. That draw
 * comes in two forms with the same gacha ID: StartTutorialGacha plays it in the gacha panel and
 * then lets the guide go on, while SkipTutorial first completes the guide's step and then has
 * StartSkipTutorialGacha show the result as a plain reward. Each request has a callback for
 * success and one for failure, and a failure opens a window that offers another try or a way out.
 */
#include "app/GameFlow.h"
#include "battle/BattleModule.h"
#include "model/APIError.h"
#include "model/SinglePlayerData.h"
#include "model/TutorialStepManager.h"
#include "screens/battle/BattleEventManager.h"
#include "screens/common/UIRewardPanel.h"
#include "screens/menu/UIFieldGuide.h"
#include "screens/menu/UIMailBox.h"
#include "screens/store/UIGachaPanel.h"
#include "screens/store/UIGameStore.h"
#include "server/records/RedeemRewardResult.h"
#include "services/LogEventManager.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/Confirmation.h"
#include "ui/SceneController.h"
#include "ui/TutorialManager.h"

namespace sorvane {

namespace {

constexpr int kGachaStep = 4;  // of the guide

int CurrentCharID() {
    // -1 stands for no character, so the log events below can be sent without one.
    const auto& character = SinglePlayerData::Instance->CharData;
    return character ? character->CharID : -1;
}

void CloseGuide() {
    if (TutorialManager::Instance) TutorialManager::Instance->ForceClose();
}

// At the server, whatever the player does.
bool IsDrawOver(APIError error) {
    using enum APIError;
    return error == DrawScheduleNotExist || error == DrawScheduleTimeOut || error == DrawSchedule_DrawNumberZero;
}

}  // namespace

// ---- the store ----

void GameFlow::GameStoreShortCut(GameStorePage page, bool scrollToDiamonds) {
    // Neither comes back under the store.
    for (UIControl* screen : {static_cast<UIControl*>(UIMailBox::Instance), static_cast<UIControl*>(UIFieldGuide::Instance)})
        if (screen && screen->IsPanelShown()) UIControl::LayerControl->ClosePage(screen);
    // Without scrollToDiamonds the callback is an empty Done, and nothing is scrolled.
    UIGameStore::GameStoreShortCut(page, scrollToDiamonds ? Done(UIGameStore::ScrollToDiamondSplitter) : Done());
}

// ---- things ----

void GameFlow::UseBattleItem(const ItemData& itemData, int useCount, Done onSuccess) {
    // With no BattleEventManager nothing is used, and onSuccess doesn't run.
    if (BattleEventManager::Instance) BattleEventManager::Instance->Battle().UseItem(itemData, useCount, onSuccess);
}

void GameFlow::ShowDraw(const RedeemRewardResult& result, Done onEnd) {
    // Copies result and onEnd, since it may run only after the store scene has loaded, when the
    // caller's reference may be gone.
    const Done show = [=] { UIGachaPanel::Instance->StartGachaAnimSequence(UIGachaPanel::GachaAnimType::Default, result, onEnd); };
    // Perhaps nobody has opened the store yet, where its panel is.
    if (UIGachaPanel::Instance) return show();
    SceneController::Instance->LoadScene(GameScene::GameStoreScene, show);
}

// ---- the guide's draw ----

void GameFlow::StartTutorialGacha() {
    const auto show = [this](const RedeemRewardResult& result, const std::vector<NetworkItem>&, const std::vector<NetworkItem>&) {
        // The guide closes before the draw is shown and is told when the draw has ended. Its
        // Instance is tested again there, because the animation takes time.
        CloseGuide();
        ShowDraw(result, [] {
            if (TutorialManager::Instance) TutorialManager::Instance->GameStoreGacha_OnTutorialGachaClaimed();
        });
    };
    // Another try calls the whole function again, with a fresh request.
    GachaDraw(TutorialStepManager::TutorialGachaID, false, show, [this](APIRequestFunc func, APIError error) {
        Confirmation::StartConfirmationWindow(
            "", GameText::APIFuncError(func, error), [this] { StartTutorialGacha(); },
            [=, this] {
                // The guide closes on either way out. After DrawScheduleTimeOut, for instance, the
                // player stays in the game; after an error that IsDrawOver doesn't know, the login
                // screen comes back.
                CloseGuide();
                // Each log-in leads here again, so whoever can't have the draw plays on without it.
                if (!IsDrawOver(error)) ForceReturnLoginScreen({}, error);
            });
    });
}

void GameFlow::SkipTutorial(Done nextAction) {
    // The step has to succeed before the draw is asked for. A failed step repeats the step, but a
    // failed draw repeats only StartSkipTutorialGacha, so a completed step isn't sent again.
    CompleteTutorialStep(
        kGachaStep,
        [=, this](const auto&) {
            LogEventManager::LogEvent_Tutorial("Skip_Tutorial_GetGachaTicketSuccess", CurrentCharID());
            StartSkipTutorialGacha(nextAction);
        },
        [=, this](APIRequestFunc func, APIError error) {
            LogEventManager::LogEvent_Tutorial("Skip_Tutorial_GetGachaTicketFail", CurrentCharID());
            Confirmation::StartConfirmationWindow(
                "", GameText::APIFuncError(func, error) + Localization::Get("重試?"), [=, this] { SkipTutorial(nextAction); },
                [=, this] { ForceReturnLoginScreen({}, error); });
        });
}

void GameFlow::StartSkipTutorialGacha(Done nextAction) {
    const auto show = [=](const RedeemRewardResult& result, const std::vector<NetworkItem>&, const std::vector<NetworkItem>&) {
        // nextAction goes to the reward panel, so it is reached only through a draw that
        // succeeded, be it the first or a later try.
        UIRewardPanel::StartRewardPanel(result, nextAction, Localization::Get("跳過教學獎"));
    };
    GachaDraw(TutorialStepManager::TutorialGachaID, false, show, [=, this](APIRequestFunc, APIError error) {
        Confirmation::StartConfirmationWindow(
            "", Localization::Get("Skip Tutorial Gacha Retry?"), [=, this] { StartSkipTutorialGacha(nextAction); },
            [=, this] {
                // Unlike in StartTutorialGacha, giving up leads to the login screen whatever the
                // error was.
                CloseGuide();
                ForceReturnLoginScreen({}, error);
            });
    });
}

}  // namespace sorvane
