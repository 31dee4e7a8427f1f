/*
 * Describes the mail records for the record layer, builds player mails and turns them back into
 * text. The three From methods make a mail out of a master mail, a template id or plain text, and
 * ExpireDate gives each its end. GetTitle and GetBody both go through TemplateOf, which splits the
 * mail's own text at ParamSplit and, depending on MT_ID, takes it as a text with parameters or as
 * parameters for a shared text. ParamListToString writes the form that this split reads.
 */
#include "server/records/MailRecords.h"

#include <algorithm>

#include "foundation/StringExtension.h"

namespace sorvane {

const RecordInfo& RecordOf(const dbMasterMail*) {
    using R = dbMasterMail;
    static const RecordInfo info = Record<R>(  //
        "dbMasterMail",                        //
        {Member("AutoID", &R::AutoID).NotInJson(),
         {"MMA_MAIL_ID", &R::MMA_MAIL_ID},
         {"MT_ID", &R::MT_ID},
         {"MMA_SenderID", &R::MMA_SenderID},
         {"MMA_Type", &R::MMA_Type},
         {"MMA_Tag", &R::MMA_Tag},
         {"MMA_MailAttachment", &R::MMA_MailAttachment},
         {"MMA_MailStartDate", &R::MMA_MailStartDate},
         {"MMA_MailExpireDate", &R::MMA_MailExpireDate},
         {"MMA_CustomExpireDay", &R::MMA_CustomExpireDay},
         {"MMA_MailTitle", &R::MMA_MailTitle},
         {"MMA_MailBody", &R::MMA_MailBody}});
    return info;
}

const RecordInfo& RecordOf(const MailTextEntry*) {
    using R = MailTextEntry;
    static const RecordInfo info = Record<R>("MailTextEntry", {{"Key", &R::Key}, {"Value", &R::Value}});
    return info;
}

const RecordInfo& RecordOf(const dbmailtext*) {
    using R = dbmailtext;
    static const RecordInfo info = Record<R>(
        "dbmailtext", {Member("AutoID", &R::AutoID).NotInJson(), {"0", &R::MT_ID}, {"1", &R::MT_MailTitle}, {"2", &R::MT_MailBody}});
    return info;
}

const RecordInfo& RecordOf(const dbplayermail*) {
    using R = dbplayermail;
    static const RecordInfo info = Record<R>(  //
        "dbplayermail",                        //
        {Member("AutoID", &R::AutoID).NotInJson(),
         Member("PI", &R::PLY_ID).Or("PLY_ID"),
         Member("PMI", &R::PMA_PLYMAIL_ID).Or("PMA_PLYMAIL_ID"),
         Member("MI", &R::MMA_MAIL_ID).Or("MMA_MAIL_ID"),
         {"MT_ID", &R::MT_ID},
         Member("SI", &R::PMA_SenderID).Or("PMA_SenderID"),
         {"PMA_Type", &R::PMA_Type},
         {"PMA_Tag", &R::PMA_Tag},
         Member("MA", &R::PMA_MailAttachment).Or("PMA_MailAttachment"),
         Member("MCD", &R::PMA_MailCreateDate).Or("PMA_MailCreateDate"),
         Member("MED", &R::PMA_MailExpireDate).Or("PMA_MailExpireDate"),
         Member("MS", &R::PMA_MailStatus).Or("PMA_MailStatus"),
         Member("IM", &R::PMA_Important).Or("PMA_Important"),
         Member("MT", &R::PMA_MailTitle).Or("PMA_MailTitle"),
         Member("MB", &R::PMA_MailBody).Or("PMA_MailBody")});
    return info;
}

namespace {

// A mail's own text, or the parameters for the text of its template.
dbplayermail::Template TemplateOf(const dbplayermail& mail, const MultiLanguageString& own, MultiLanguageString dbmailtext::*shared,
                                  LanguageE language, const std::map<int, dbmailtext>& textdictionary) {
    // Held in a local because the pieces below are views into it and must not outlive it.
    const std::string text = own.GetString(language);
    const std::vector<std::string_view> pieces = StringExtension::SplitAt(text, dbplayermail::ParamSplit);
    dbplayermail::Template result;
    // With pieces A, B and C, a mail without a template gets the text A and the parameters B and
    // C, while a template mail uses all three as parameters.
    if (mail.MT_ID < 1) {
        result = {std::string(pieces[0]), {pieces.begin() + 1, pieces.end()}};
    } else if (auto found = textdictionary.find(mail.MT_ID); found != textdictionary.end()) {
        // The member pointer picks the title or the body, as the caller chose. An MT_ID missing
        // from the dictionary skips both branches and leaves the text empty.
        result = {(found->second.*shared).GetString(language), {pieces.begin(), pieces.end()}};
    }
    // Pads the list up to SafeFormatParamSize, so a placeholder below that index finds a parameter
    // even if the mail has fewer. A longer list is not cut.
    result.Parameters.resize(std::max(result.Parameters.size(), dbplayermail::SafeFormatParamSize));
    return result;
}

// A positive customExpireDay wins over the type: 3 gives an Info mail three days instead of 30.
// Zero and negative values fall back to the type.
DateTime ExpireDate(MailType type, int customExpireDay, DateTime now) {
    return customExpireDay > 0 ? now + TimeSpan::FromDays(customExpireDay) : dbplayermail::GetNewMailExpireTimeByGenualType(type, now);
}

}  // namespace

dbplayermail::Template dbplayermail::GetTitle(LanguageE language, const std::map<int, dbmailtext>& textdictionary) const {
    return TemplateOf(*this, PMA_MailTitle, &dbmailtext::MT_MailTitle, language, textdictionary);
}

dbplayermail::Template dbplayermail::GetBody(LanguageE language, const std::map<int, dbmailtext>& textdictionary) const {
    return TemplateOf(*this, PMA_MailBody, &dbmailtext::MT_MailBody, language, textdictionary);
}

std::string dbplayermail::ParamListToString(const std::vector<std::string>& param) {
    std::string text;
    for (size_t i = 0; i < param.size(); ++i) {
        // Tests the index rather than whether the text is empty, so an empty first parameter still
        // gets its separator and the later ones keep their places. A parameter that contains
        // ParamSplit itself would come apart when read.
        if (i > 0) text += ParamSplit;
        text += param[i];
    }
    return text;
}

dbplayermail dbplayermail::FromMasterMail(int plyID, const dbMasterMail& mail, DateTime now) {
    // The end date counts from now; the master mail's own start and expire dates are not read. The
    // designated initializers have to follow the order of the members in dbplayermail.
    return {.PLY_ID = plyID,
            .MMA_MAIL_ID = mail.MMA_MAIL_ID,
            .MT_ID = mail.MT_ID,
            .PMA_SenderID = mail.MMA_SenderID,
            .PMA_Type = mail.MMA_Type,
            .PMA_Tag = mail.MMA_Tag,
            .PMA_MailAttachment = mail.MMA_MailAttachment,
            .PMA_MailCreateDate = now,
            .PMA_MailExpireDate = ExpireDate(mail.MMA_Type, mail.MMA_CustomExpireDay, now),
            .PMA_MailTitle = mail.MMA_MailTitle,
            .PMA_MailBody = mail.MMA_MailBody};
}

// Sets neither title nor body, so parameters for the template have to be put there on the result.
// TemplateOf looks the template up only when mtID is at least 1.
dbplayermail dbplayermail::FromTemplate(int plyID, int mtID, MailType type, std::string attachment, DateTime now, int customExpireDay) {
    return {.PLY_ID = plyID,
            .MT_ID = mtID,
            .PMA_Type = type,
            .PMA_MailAttachment = std::move(attachment),
            .PMA_MailCreateDate = now,
            .PMA_MailExpireDate = ExpireDate(type, customExpireDay, now)};
}

dbplayermail dbplayermail::FromText(int plyID, MailType type, MailTag tag, MultiLanguageString title, MultiLanguageString body,
                                    std::string attachment, DateTime now, int customExpireDay) {
    // Sets no MT_ID, as the text is the mail's own. What follows a ParamSplit in the title or body
    // is read as a parameter, not as text.
    return {.PLY_ID = plyID,
            .PMA_SenderID = -1,
            .PMA_Type = type,
            .PMA_Tag = tag,
            .PMA_MailAttachment = std::move(attachment),
            .PMA_MailCreateDate = now,
            .PMA_MailExpireDate = ExpireDate(type, customExpireDay, now),
            .PMA_MailTitle = std::move(title),
            .PMA_MailBody = std::move(body)};
}

DateTime dbplayermail::GetNewMailExpireTimeByGenualType(MailType type, DateTime now) {
    switch (type) {
        case MailType::Info: return now + TimeSpan::FromDays(30);
        case MailType::Normal:
        case MailType::Normal2: return now + TimeSpan::FromDays(7);
        // A type without a case of its own, a newly added one included, gets one day.
        default: return now + TimeSpan::FromDays(1);
    }
}

}  // namespace sorvane
