/*
 * Keeps the player's mails and the texts they refer to, stores both in files and builds the
 * wording to show. Loading replaces what is in memory and returns false when there was no readable
 * file, which lets the caller tell that from a stored empty list. For display, a mail's title or
 * body comes as a template with parameters; GetMailTransformText replaces each parameter, often by
 * the name of an attached item, and Localization puts the text together. Item names depend on
 * VersionData and ItemDatas being filled, and are empty otherwise.
 */
#include <algorithm>

#include "foundation/DataPathCenter.h"
#include "foundation/Files.h"
#include "foundation/Json.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "foundation/Serialization.h"
#include "model/APIError.h"
#include "model/CharTemplate.h"
#include "model/CombatCharData.h"
#include "model/Talent.h"
#include "model/VersionData.h"
#include "server/records/RecordLists.h"
#include "server/records/ServerData.h"
#include "tables/Localization.h"

namespace sorvane {

void ServerData::SetPlayerMails(std::vector<dbplayermail> list) { playermails = std::move(list); }
void ServerData::AddPlayerMail(const dbplayermail& mail) { AddPlayerMails({mail}); }

void ServerData::AddPlayerMails(const std::vector<dbplayermail>& list) {
    playermails.insert(playermails.end(), list.begin(), list.end());
    // Keeps the highest id first: 7 and 3 with a new 5 become 7, 5, 3. The sort moves mails
    // around, so earlier pointers to them no longer hold.
    std::ranges::stable_sort(playermails, std::greater(), &dbplayermail::PMA_PLYMAIL_ID);
}

dbplayermail* ServerData::GetDbplayermail(int id) { return FindBy(playermails, &dbplayermail::PMA_PLYMAIL_ID, id); }

int ServerData::GetDbplayermailmaxid() const {
    // Searches the whole list because SetPlayerMails keeps whatever order it is given. The empty
    // case must be tested first, as max needs at least one element.
    return playermails.empty() ? 0 : std::ranges::max(playermails, {}, &dbplayermail::PMA_PLYMAIL_ID).PMA_PLYMAIL_ID;
}

// Returns the changed mail, or null for an unknown id. The pointer leads into playermails and
// lasts only until that list changes.
dbplayermail* ServerData::SetPlayerMailStatus(int id, MailStatus status) {
    dbplayermail* mail = GetDbplayermail(id);
    if (mail) mail->PMA_MailStatus = status;
    return mail;
}

dbplayermail* ServerData::SetPlayerMailImportant(int id, int important, DateTime expireDate) {
    dbplayermail* mail = GetDbplayermail(id);
    if (mail) {
        mail->PMA_Important = important;
        mail->PMA_MailExpireDate = expireDate;
    }
    return mail;
}

// ---- files ----

namespace {

// On a full device they are asked for again next time.
void Store(const std::filesystem::path& file, const std::string& bytes) {
    try {
        WriteFile(file, bytes);
    } catch (const std::exception& error) {
        // The error ends here, so callers carry on with the lists in memory and are not told that
        // the file was not written.
        LogError(std::string("Mails can't be stored: ") + error.what());
    }
}

// What a stored file holds; none when it is missing or cannot be read.
template <class T>
std::optional<T> Stored(const std::function<std::filesystem::path()>& path) {
    // The path comes as a function so that an error while building it is caught here too, just
    // like one while reading or deserializing.
    try {
        std::optional<std::string> file = ReadFile(path());
        return file ? Serialization::Deserialize<T>(*file) : std::nullopt;
    } catch (const std::runtime_error&) {
        return std::nullopt;
    }
}

}  // namespace

bool ServerData::LoadMailFromFile() {
    auto mails = Stored<std::vector<dbplayermail>>([&] { return DataPathCenter::GetPath_MailFile(paths_, PLY_ID()); });
    // The mails in memory are replaced even when loading fails, so that those of another player do
    // not linger.
    playermails = mails.value_or(std::vector<dbplayermail>{});
    return mails.has_value();
}

void ServerData::SaveMailToFile() const {
    // The path includes the player's id, whereas the file of mail texts has one path for all
    // players.
    Store(DataPathCenter::GetPath_MailFile(paths_, PLY_ID()), Serialization::Serialize(playermails));
}

void ServerData::AddMailText(const std::vector<dbmailtext>& list) {
    // A text with a known id replaces the older one.
    for (const dbmailtext& text : list) mailtexts[text.MT_ID] = text;
    // The file holds a plain list, which is what LoadMailTextFromFile reads. All known texts are
    // written each time, because writing only the new ones would lose the rest.
    std::vector<dbmailtext> all;
    for (const auto& [id, text] : mailtexts) all.push_back(text);
    Store(DataPathCenter::GetPath_MailTextFile(paths_), Serialization::Serialize(all));
}

bool ServerData::LoadMailTextFromFile() {
    auto texts = Stored<std::vector<dbmailtext>>([&] { return DataPathCenter::GetPath_MailTextFile(paths_); });
    // Cleared whether or not the file could be read, so false means that no texts are left.
    mailtexts.clear();
    for (const dbmailtext& text : texts.value_or(std::vector<dbmailtext>{})) mailtexts[text.MT_ID] = text;
    return texts.has_value();
}

// ---- texts to show ----

std::string ServerData::GetMailTitle(const dbplayermail& mail, LanguageE language) const {
    return GetMailTransformText(mail.PMA_PLYMAIL_ID, mail.AttachmentItem(), mail.GetTitle(language, mailtexts));
}

std::string ServerData::GetMailBody(const dbplayermail& mail, LanguageE language) const {
    return GetMailTransformText(mail.PMA_PLYMAIL_ID, mail.AttachmentItem(), mail.GetBody(language, mailtexts));
}

std::string ServerData::GetMailTag(const dbplayermail& mail) { return Localization::Get("MailTag_" + Name(mail.PMA_Tag)); }

std::string ServerData::GetMailTransformText(int mailId, const std::vector<NetworkItem>& attachments,
                                             const dbplayermail::Template& text) const {
    // Text without parameters is returned as it stands and does not go through Compose.
    if (text.Parameters.empty()) return text.Text;
    auto shown = [&](const std::string& parameter) {
        // The part after the two-letter prefix, so "AT2" gives "2". The min keeps substr from
        // throwing on a shorter parameter: "A" starts at 1 and gives an empty rest.
        const std::string_view rest = std::string_view(parameter).substr(std::min<size_t>(parameter.size(), 2));
        // "AT" alone stands for all attachments, joined by the localized separator. It has to be
        // tested before the prefix below, which it matches as well.
        if (parameter == "AT") {
            std::string all;
            for (size_t i = 0; i < attachments.size(); ++i)
                all += (i > 0 ? Localization::Get("ItemComment") : "") + NetworkItemToText_Full(attachments[i]);
            return all;
        }
        if (parameter.starts_with("AT")) {
            // Positions count from 0. With two attachments AT0 and AT1 show them and AT2 becomes
            // empty text, while a rest that is no number leaves the parameter as it was.
            const std::optional<int> position = ParseInt(rest);
            if (!position) return parameter;
            const bool isThere = *position >= 0 && *position < static_cast<int>(attachments.size());
            return isThere ? NetworkItemToText_Full(attachments[*position]) : std::string();
        }
        // NE and NF carry the item in the parameter itself, so they do not depend on the
        // attachments. NE shows the name alone, NF the amount too.
        if (parameter.starts_with("NE")) return NetworkItemToText_Name(NetworkItemFactory::ParseItem(rest));
        if (parameter.starts_with("NF")) return NetworkItemToText_Full(NetworkItemFactory::ParseItem(rest));
        return parameter;
    };
    std::vector<std::string> parameters;
    for (const std::string& parameter : text.Parameters) parameters.push_back(shown(parameter));
    // When Compose gives nothing, the reader sees an error text in which the mail's id follows the
    // error code directly.
    return Localization::Compose(text.Text, parameters)
        .value_or("ERROR[Code:" + ToText(static_cast<int>(APIError::MailTextFormatERROR)) + ToText(mailId) + "]");
}

std::string ServerData::NetworkItemToText_Full(const NetworkItem& item) const {
    const std::string name = NetworkItemToText_Name(item), amount = ToText(item.Amount);
    // An item without a known name shows nothing at all, not a bare amount.
    if (name.empty()) return name;
    // The coin's name is already a sign, so the amount follows it directly. For an unlocked
    // character the amount is a grade and is shown in the star format.
    if (item.Type == NetworkItemEnum::Coin) return name + amount;
    if (item.Type == NetworkItemEnum::CharacterUnlock) return name + Localization::Format("CharStar", {amount});
    return name + Localization::Get("ItemAmountSign") + amount;
}

std::string ServerData::NetworkItemToText_Name(const NetworkItem& item) const {
    // name is a pointer to member, which lets one lambda serve tables whose rows have different
    // types and name fields. An unknown id gives empty text.
    auto nameIn = [&](const auto& table, auto name) {
        const auto* row = table.Datas->Find(item.ID);
        return row ? row->*name : std::string();
    };
    switch (item.Type) {
        case NetworkItemEnum::Coin: return Localization::Get("CoinSign");
        case NetworkItemEnum::Gold: return Localization::Get("Gold");
        case NetworkItemEnum::FreeGold: return Localization::Get("FreeGold");
        case NetworkItemEnum::CharacterSlot: return Localization::Get("CharacterSlot");
        case NetworkItemEnum::Stamina: return Localization::Get("Stamina");
        case NetworkItemEnum::CharacterUnlock: return VersionData ? nameIn(VersionData->CharTemplate, &CharTemplate::CharName) : "";
        case NetworkItemEnum::Gacha_NPC: return VersionData ? nameIn(VersionData->NPC, &CombatCharData::DisplayName) : "";
        case NetworkItemEnum::Talent: return VersionData ? nameIn(VersionData->Talent, &Talent::TalentName) : "";
        case NetworkItemEnum::Item: {
            // Names of ordinary items come from the map filled by SetItemData, so they do not need
            // VersionData.
            const ItemData* data = Find(ItemDatas, item.ID);
            return data ? data->ItemName : "";
        }
        default: return {};
    }
}

RedeemRewardResult ServerData::ProcessAttactment(std::string_view json) {
    // JSON that cannot be read counts as a default result and raises no error here.
    RedeemRewardResult result = FromJson<RedeemRewardResult>(json).value_or(RedeemRewardResult{});
    // The rewards are added to the player's records here, so a caller must not grant the returned
    // result again.
    ProcessNetworkItem(result.GetProcessedItem(false));
    return result;
}

}  // namespace sorvane
