/*
 * Moves the player through the tutorial and tells how far they are. The account's step lives in
 * Server().playerInfo and is raised by the server's replies; the other checks read it together
 * with the player's characters and items. Skipping is itself the completion of a step, so it goes
 * through the same request. Progress for each character is kept apart from that, in the device's
 * records, under a name made of player and character ID.
 */
#include "foundation/Base64.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "game/DeviceRecords.h"
#include "game/Requests.h"
#include "model/TutorialStepManager.h"
#include "server/client/AccountReplies.h"
#include "server/client/ClientData.h"
#include "server/records/SavedCharacters.h"
#include "services/LogEventManager.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/Confirmation.h"
#include "ui/Popup.h"
#include "ui/TutorialManager.h"

namespace sorvane {

namespace {

constexpr int kTutorialGachaStep = 4;  // of the account; above it the new player's tutorial is over

// Player 12 with character 3 gives the text "12_3_TP" before encoding, so accounts that share a
// device keep separate progress.
std::string GetProgressFileName(int charID) { return ToBase64(ToText(Server().playerInfo.PLY_ID) + "_" + ToText(charID) + "_TP") + ".dat"; }

}  // namespace

void GameManagerTutorial::CompleteTutorialStep(int step, Then<const std::optional<NetworkItem>&> onSuccess, Fail onFail) {
    Network().Complete_Tutorial_Step(Ask<Complete_Tutorial_Step_ReplyObj>(
                                         F::Complete_Tutorial_Step, "請稍等",
                                         [=, this](const Complete_Tutorial_Step_ReplyObj& reply) {
                                             // A reference into the player's data, so the line
                                             // below updates it in place. The larger step wins: a
                                             // reply of 3 leaves a player who reached 5 at 5.
                                             int& reached = Server().playerInfo.PLY_TUTO_STEP;
                                             reached = std::max(reached, reply.CurrentTuto_Step);
                                             if (HasCompletedNewPlayerTutorialStep()) Game().ResetRandomRewardTime();
                                             Run(onSuccess, reply.ExtraObj);
                                         },
                                         onFail),
                                     step);
}

bool GameManagerTutorial::HasCompletedNewPlayerTutorialStep() const { return Server().playerInfo.PLY_TUTO_STEP > kTutorialGachaStep; }

void GameManagerTutorial::ForceLoginTutorialCharacter(Done onActionPhaseStart) {
    // Set before the load is requested, so that the handler is in place when the phase starts.
    Game().SetOnActionPhaseStart([onActionPhaseStart](GameDayPhase) { Run(onActionPhaseStart); });
    Game().GetSinglePlayCharDatas(
        [](const std::vector<CharData>& characters, int) {
            // Exactly one character is expected; none or several end in the message and a return
            // to the login screen.
            if (characters.size() == 1) return Game().StartLoadGame(characters.front().CharID);
            Popup::PopupMessage("", Localization::Get("資料不完整。請重新登入或留意公告。"), [] { Game().ForceReturnLoginScreen(); });
        },
        [](APIRequestFunc func, APIError error) {
            Popup::PopupMessage(GameText::APIRequestFunc(func), GameText::GetAPIError(error),
                                [=] { Game().ForceReturnLoginScreen({}, error); });
        });
}

void GameManagerTutorial::SkipTutorialNoGift(Done onFail) {
    // Has to lie above kTutorialGachaStep, or the tutorial wouldn't count as completed.
    constexpr int tutorialCompleted = 5;
    CompleteTutorialStep(
        tutorialCompleted,
        [](const auto&) {
            LogEventManager::LogEvent_Tutorial("SkippedTutorial", -1);
            if (TutorialManager::Instance) TutorialManager::Instance->ForceClose();
        },
        [=, this](APIRequestFunc func, APIError error) {
            // Retrying calls this method again with the same onFail, as often as the player
            // wishes; onFail runs only when they choose to go on without it.
            Confirmation::StartConfirmationWindow(
                "", GameText::APIFuncError(func, error), [=, this] { SkipTutorialNoGift(onFail); }, onFail, Localization::Get("重試"),
                Localization::Get("繼續"));
        });
}

bool GameManagerTutorial::HasSkippedTutorial() const {
    constexpr int daysOfTutorial = 8;
    if (TutorialManager::CurrentSinglePlayerStep() < kTutorialGachaStep) return false;
    // From step 4 on, no character or more than one counts as skipped without a look at any save.
    if (Server().PlayerCharacters.size() != 1) return true;
    const auto saved = GameSystem::dbPlayerCharacterToCharDataRaw(Server().PlayerCharacters.front());
    // A save that can't be read counts as skipped too. Otherwise the day decides: day 8 gives
    // true, day 9 false.
    return !saved || saved->DayElapsed <= daysOfTutorial;
}

bool GameManagerTutorial::HasPerformSkippedTutorialGacha(bool& notClaimTicket) const {
    for (const dbPlayerItem& item : Server().PlayerItems)
        if (item.ITM_ItemID == TutorialStepManager::TutorialGachaItemID) return notClaimTicket = false, item.ITM_ItemAmount <= 0;
    LogInfo("SP Tutorial Step Reached TutorialGacha but has no Gacha Ticket Item Record");
    notClaimTicket = true;
    return false;
}

void GameManagerTutorial::SaveTutorialProgress(const OrderedMap<int, int>& progress, int charID) {
    Game().Records().Set(GetProgressFileName(charID), progress);
}

std::optional<OrderedMap<int, int>> GameManagerTutorial::LoadTutorialProgress(int charID) {
    return Game().Records().Find<OrderedMap<int, int>>(GetProgressFileName(charID));
}

void GameManagerTutorial::DeleteTutorialProgress() {
    // Names are built from the current player ID and character list, so this has to run while both
    // still belong to the account being cleared.
    for (const dbPlayerCharacter& character : Server().PlayerCharacters) Game().Records().Delete(GetProgressFileName(character.PCR_ID));
}

}  // namespace sorvane
