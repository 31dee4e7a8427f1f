#pragma once

#include <string>
#include <vector>

#include "game/GameManagerChapter.h"

namespace sorvane {

struct RedeemRewardResult;
struct ValuePair;
struct dbFieldGuideReward;

// The field guide, and the notes about its rewards.
class GameManagerFieldGuide {
public:
    static inline Ref<GameManagerFieldGuide> Instance;

    void GetFieldGuideCollection(Done onSuccess, Fail onFail);
    void RedeemFieldGuideReward(int fieldGuideRewardID, Then<int, const RedeemRewardResult&> onSuccess, Fail onFail);
    // Tells the top panel too.
    int GetFieldGuideClaimable();

    // --- for the other chapters ---
    // Notes about rewards that can be claimed in the field guide. They play last; false when there are none.
    void SetFieldGuideObtainMessage(const std::vector<ValuePair>& fgEntries);

protected:
    bool PlayFieldGuideObtainMessage(Done nextAction);
    std::vector<std::string> FieldGuildMessageCache;

private:
    void QueueFieldGuideMessage(const ValuePair& fgEntry);
    bool IsFGRReadyForClaim(const dbFieldGuideReward& fgr);
};

}  // namespace sorvane
