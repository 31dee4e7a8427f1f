/*
 * Declares the requests that count, fetch and change the player's mails. None of them returns a
 * value: each hands its outcome to one of two callbacks, for success or for failure.
 */
#pragma once

#include <vector>

#include "game/GameManagerChapter.h"

namespace sorvane {

struct RedeemRewardResult;
struct dbplayermail;

// The player's mails.
class GameManagerMail {
public:
    static inline Ref<GameManagerMail> Instance;

    // Static, so it belongs to the class and not to an object: putting another manager in Instance
    // does not reset it.
    static inline bool HasGetAllMail = false;
    void GetUnreadMailCount(Then<int> onSuccess, Fail onFail);
    void GetAllMail(Done onSuccess, Fail onFail);
    void GetNewMail(Then<const std::vector<dbplayermail>&> onSuccess, Fail onFail);
    void GetMailText(int latestMailTextID, Done onSuccess, Fail onFail);
    void GetMailAttachments(const std::vector<int>& playerMailIDs,
                            Then<int, const std::vector<dbplayermail>&, const std::vector<RedeemRewardResult>&> onSuccess, Fail onFail);
    void SetMailImportant(int playMailID, bool isImportant, Then<const dbplayermail&> onSuccess, Fail onFail);
    void SetMailDelete(const std::vector<int>& playMailID, Done onSuccess, Fail onFail);
    void SetMailRead(const std::vector<int>& playMailID, Done onSuccess, Fail onFail);
};

}  // namespace sorvane
