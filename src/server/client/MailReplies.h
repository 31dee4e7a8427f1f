#pragma once

#include "server/client/BaseReplyObj.h"
#include "server/records/MailRecords.h"
#include "server/records/RedeemRewardResult.h"

// What the requests that concern the mailbox answer. The members of these structs travel in their order.

namespace sorvane {

struct CurrentUnreadMailCountReplyObj : IntsReplyObj {
    int CurrentUnreadMailCount = 0;

    void ApplyField() override;
};

struct PlayerMailReplyObj : BaseReplyObj {
    std::vector<dbplayermail> dbplayermails;

    void ParseStringArray(MessageFields& fields) override;
};

struct MailTexts {
    std::vector<MailTextEntry> Entries;
    OrZero<int> MailTextMaxID;
};
struct MailTextReplyObj : ReplyOf<MailTexts> {
    std::vector<dbmailtext> dbmailtexts;

    void ParseStringArray(MessageFields& fields) override;
};

struct RedeemedMails {
    std::vector<int> Redeemed;
    std::vector<RedeemRewardResult> RedeemedItems;
    std::vector<int> Failed;
};
struct RedeemMailItemReplyObj : ReplyOf<RedeemedMails> {
    // The mails as they are now; none stands for one that the cache doesn't hold.
    std::vector<std::optional<dbplayermail>> successmail, failedmail;

    void ParseStringArray(MessageFields& fields) override;
};

struct MarkedMail {
    int mailid = 0;
    int importantstatus = 0;
    DateTime newexpiretime;
};
struct SetMailImportantReplyObj : ReplyOf<MarkedMail> {
    std::optional<dbplayermail> UpdatedMail;

    void ParseStringArray(MessageFields& fields) override;
};

}  // namespace sorvane
