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

    static inline bool HasGetAllMail = false;
    void GetUnreadMailCount(Then<int> OnSuccess, Fail OnFail);
    void GetAllMail(Done OnSuccess, Fail OnFail);
    void GetNewMail(Then<const std::vector<dbplayermail>&> OnSuccess, Fail OnFail);
    void GetMailText(int LatestMailTextID, Done OnSuccess, Fail OnFail);
    void GetMailAttachments(const std::vector<int>& PlayerMailIDs,
                            Then<int, const std::vector<dbplayermail>&, const std::vector<RedeemRewardResult>&> OnSuccess, Fail OnFail);
    void SetMailImportant(int PlayMailID, bool IsImportant, Then<const dbplayermail&> OnSuccess, Fail OnFail);
    void SetMailDelete(const std::vector<int>& PlayMailID, Done OnSuccess, Fail OnFail);
    void SetMailRead(const std::vector<int>& PlayMailID, Done OnSuccess, Fail OnFail);
};

}  // namespace sorvane
