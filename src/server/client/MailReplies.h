#pragma once

#include "server/client/BaseReplyObj.h"
#include "server/records/MailRecords.h"
#include "server/records/RedeemRewardResult.h"

// Replies to the requests that concern the mailbox.

namespace sorvane {

struct CurrentUnreadMailCountReplyObj : IntsReplyObj {
    int CurrentUnreadMailCount = 0;

    void ApplyField() override;
};

struct PlayerMailReplyObj : BaseReplyObj {
    std::vector<dbplayermail> dbplayermails;

    void ParseStringArray(ReplyFields& fields) override;
};

struct MailTextReplyObj : BaseReplyObj {
    int MailTextMaxID = 0;
    std::vector<dbmailtext> dbmailtexts;

    void ParseStringArray(ReplyFields& fields) override;
};

struct RedeemMailItemReplyObj : BaseReplyObj {
    // The mails as they are now; none stands for one that the cache doesn't hold.
    std::vector<std::optional<dbplayermail>> successmail, failedmail;
    std::vector<RedeemRewardResult> RedeemedItems;

    void ParseStringArray(ReplyFields& fields) override;
};

struct SetMailImportantReplyObj : BaseReplyObj {
    int mailid = 0;
    int importantstatus = 0;
    DateTime newexpiretime;
    std::optional<dbplayermail> UpdatedMail;

    void ParseStringArray(ReplyFields& fields) override;
};

}  // namespace sorvane
