#pragma once

#include <deque>
#include <string>

#include "game/GameManagerChapter.h"
#include "model/ClientAction.h"

namespace sorvane {

enum class GameDayPhase : int32_t;
struct Reply_CharacterBreedData;

// What an answer of the server brought to be played, and what waits for its end.
class GameManagerPlayback {
public:
    static inline Ref<GameManagerPlayback> Instance;

    // The player has seen how the battle ended.
    void ConfirmExitBattleScene() { RunOnce(OnBattleNotificationEnd); }
    // Runs once, when the next phase of the day begins.
    void SetOnActionPhaseStart(Then<GameDayPhase> action) { ActionPhaseStartAction = std::move(action); }

    // --- for the other chapters ---
    // What an answer brought besides what is played back: entries of the field guide, and newer tables. Then its playback waits.
    void TakeBreedData(const Reply_CharacterBreedData& breedData, Done nextAction);
    void ParseClientActionJson(const std::string& input);
    void ClearClientActoinQueue() { clientActionQueue.clear(); }

protected:
    std::deque<ClientAction> clientActionQueue;
    Done OnBattleNotificationEnd, PromptReviewAction;
    Then<GameDayPhase> ActionPhaseStartAction;
};

}  // namespace sorvane
