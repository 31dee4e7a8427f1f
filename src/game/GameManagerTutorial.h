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

    void CompleteTutorialStep(int step, Then<const std::optional<NetworkItem>&> OnSuccess, Fail OnFail);
    bool HasCompletedNewPlayerTutorialStep() const;
    void ForceLoginTutorialCharacter(Done OnActionPhaseStart);
    void SkipTutorialNoGift(Done OnFail);

    // --- nothing in the game calls these ---
    bool HasSkippedTutorial() const;
    bool HasPerformSkippedTutorialGacha(bool& NotClaimTicket) const;
    void SaveTutorialProgress(const OrderedMap<int, int>& progress, int CharID);
    std::optional<OrderedMap<int, int>> LoadTutorialProgress(int CharID);
    void DeleteTutorialProgress();
};

}  // namespace sorvane
