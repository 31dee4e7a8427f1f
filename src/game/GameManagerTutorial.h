#pragma once

#include <optional>

#include "foundation/OrderedMap.h"
#include "game/GameManagerChapter.h"

namespace sorvane {

struct NetworkItem;

// How far the player has come with the guide.
class GameManagerTutorial {
public:
    static inline Ref<GameManagerTutorial> Instance;

    void CompleteTutorialStep(int step, Then<const std::optional<NetworkItem>&> onSuccess, Fail onFail);
    bool HasCompletedNewPlayerTutorialStep() const;
    void ForceLoginTutorialCharacter(Done onActionPhaseStart);
    void SkipTutorialNoGift(Done onFail);

    // --- nothing in the game calls these ---
    bool HasSkippedTutorial() const;
    bool HasPerformSkippedTutorialGacha(bool& notClaimTicket) const;
    void SaveTutorialProgress(const OrderedMap<int, int>& progress, int charID);
    std::optional<OrderedMap<int, int>> LoadTutorialProgress(int charID);
    void DeleteTutorialProgress();
};

}  // namespace sorvane
