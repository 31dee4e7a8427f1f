#pragma once

#include <map>
#include <string>
#include <vector>

#include "foundation/Record.h"
#include "model/MailTag.h"
#include "model/MultiLanguageString.h"
#include "model/NetworkItem.h"

namespace sorvane {

SORVANE_ENUM(MailType, Info = 0, Normal = 1, Normal2 = 2)
SORVANE_ENUM(MailStatus, None = 0, Read = 1, Redeemed = 2, RedeemError = 3, Delete = 4, Unknown = 5)

// A mail that the server sends to many players.
struct dbMasterMail {
    int AutoID = 0;
    int MMA_MAIL_ID = 0;
    int MT_ID = 0;  // the template, if above 0
    int MMA_SenderID = 0;
    MailType MMA_Type{};
    MailTag MMA_Tag{};
    std::string MMA_MailAttachment;                   // item text
    DateTime MMA_MailStartDate, MMA_MailExpireDate;   // handed out between these
    int MMA_CustomExpireDay = 0;                      // days that a player keeps it; 0 or less for what its type has
    MultiLanguageString MMA_MailTitle, MMA_MailBody;  // or their parameters, with a template
};
const RecordInfo& RecordOf(const dbMasterMail*);

// A template that many mails share.
struct dbmailtext {
    int AutoID = 0;
    int MT_ID = 0;
    MultiLanguageString MT_MailTitle, MT_MailBody;
};
const RecordInfo& RecordOf(const dbmailtext*);

// The same on its way: a JSON text of its own under its id.
struct MailTextEntry {
    int Key = 0;
    std::string Value;
};
const RecordInfo& RecordOf(const MailTextEntry*);

// A mail in a player's mailbox. It has its own title and body, or refers to a template and has only the
// parameters for it, joined by "_".
struct dbplayermail {
    int AutoID = 0;
    int PLY_ID = 0;
    int PMA_PLYMAIL_ID = 0;  // names the mail in every request
    int MMA_MAIL_ID = 0;
    int MT_ID = 0;  // the template, if above 0
    int PMA_SenderID = 0;
    MailType PMA_Type{};
    MailTag PMA_Tag{};
    std::string PMA_MailAttachment;  // item text
    DateTime PMA_MailCreateDate, PMA_MailExpireDate;
    MailStatus PMA_MailStatus{};
    int PMA_Important = 0;
    MultiLanguageString PMA_MailTitle, PMA_MailBody;

    static constexpr char ParamSplit = '_';
    static constexpr size_t SafeFormatParamSize = 10;  // there are never fewer parameters

    bool Important() const { return PMA_Important == 1; }
    std::vector<NetworkItem> AttachmentItem() const { return NetworkItemFactory::ParseNetworkStringToArray(PMA_MailAttachment); }

    // A text with places for parameters, and the parameters.
    struct Template {
        std::string Text;
        std::vector<std::string> Parameters;
    };
    Template GetTitle(LanguageE language, const std::map<int, dbmailtext>& textdictionary) const;
    Template GetBody(LanguageE language, const std::map<int, dbmailtext>& textdictionary) const;
    static std::string ParamListToString(const std::vector<std::string>& param);

    // How the server makes mails. Parameters for a template are then set as title and body.
    static dbplayermail FromMasterMail(int plyID, const dbMasterMail& mail, DateTime now);
    static dbplayermail FromTemplate(int plyID, int mtID, MailType type, std::string attachment, DateTime now, int customExpireDay = 0);
    static dbplayermail FromText(int plyID, MailType type, MailTag tag, MultiLanguageString title, MultiLanguageString body,
                                 std::string attachment, DateTime now, int customExpireDay = 0);
    static DateTime GetNewMailExpireTimeByGenualType(MailType type, DateTime now);
};
const RecordInfo& RecordOf(const dbplayermail*);

}  // namespace sorvane
