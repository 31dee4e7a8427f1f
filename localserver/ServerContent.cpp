/*
 * Reads the content folder into memory while ServerContent is built. The JSON files of server/
 * become records by way of the RecordOf descriptions; the CSV files of tables/ become a registry
 * for the server and, for each language, encoded parts for clients. The versions are worked out
 * from the tables first, because the configuration and the registry both take their DataVersion
 * from them. Afterwards ReadNotice alone goes back to the disk, while In looks up what was
 * prepared.
 */
#include "localserver/ServerContent.h"

#include <stdexcept>

#include "foundation/CRC.h"
#include "foundation/Crypto.h"
#include "foundation/Files.h"
#include "foundation/Json.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "foundation/StringExtension.h"
#include "model/GameDataManager.h"
#include "server/records/TextForms.h"
#include "tables/TableFolder.h"

namespace sorvane::localserver {

namespace {

struct ClosedSwitch {
    bool Closed = false;
};
// The pointer only picks the overload and is not read. The static is built on the first call and
// shared by later ones.
const RecordInfo& RecordOf(const ClosedSwitch*) {
    static const RecordInfo info = Record<ClosedSwitch>("ClosedSwitch", {{"Closed", &ClosedSwitch::Closed}});
    return info;
}

// Versions follow from the tables: what is changed has another one, on every machine the same. None is 0, which stands for no table.
dbConfigDataVersion VersionsOf(const std::filesystem::path& folder) {
    const std::map<std::string, std::string> otherNames{
        {"Event", "GameEvent"}, {"GameDateEvent", "Calendar"}, {"CharTemplate", "CharTemplates"}};
    // The mask drops the sign bit and the 1 sets the lowest bit, so the result is positive and
    // odd: a CRC of 0x80000000 becomes 0 and then 1, and 6 becomes 7.
    const auto versionOf = [](std::string_view text) { return static_cast<int>(CRC::ComputeCRC(text) & INT32_MAX) | 1; };
    // Sorted by table name, because directory_iterator promises no order and the text that is
    // gathered in all depends on it.
    std::map<std::string, int> versions;
    for (const auto& file : std::filesystem::directory_iterator(folder))
        if (file.path().extension() == ".csv") versions[file.path().stem()] = versionOf(ReadFile(file.path()).value_or(""));
    std::string all;
    OrderedMap<std::string, int> named;
    for (const auto& [table, version] : versions) {
        // Name and version both go in, such as Item7, so that adding, removing or renaming a table
        // alters the text behind DataVersion just as an edit does.
        all += table + ToText(version);
        const auto other = otherNames.find(table);
        named[other == otherNames.end() ? table : other->second] = version;
    }
    named["DataVersion"] = versionOf(all);
    // The way through JSON fills the record by name, so the keys in named have to be the names
    // that dbConfigDataVersion describes.
    return FromJson<dbConfigDataVersion>(ToJson(named)).value();
}

}  // namespace

const RecordInfo& RecordOf(const DrawLot*) {
    using R = DrawLot;
    // The strings are the keys in the JSON file: a member can be renamed without touching the
    // content, a string can't. Items are read in the form that ItemListForm defines.
    static const RecordInfo info =
        Record<R>("DrawLot", {{"DDS_ID", &R::DDS_ID}, {"Weight", &R::Weight}, Member("Items", &R::Items).As<ItemListForm>()});
    return info;
}

const RecordInfo& RecordOf(const PromoCode*) {
    using R = PromoCode;
    static const RecordInfo info = Record<R>("PromoCode", {{"Code", &R::Code}, Member("Items", &R::Items).As<ItemListForm>()});
    return info;
}

const RecordInfo& RecordOf(const Resident*) {
    using R = Resident;
    static const RecordInfo info = Record<R>("Resident", {{"ID", &R::ID},
                                                          {"Name", &R::Name},
                                                          {"Character", &R::Character},
                                                          {"Grade", &R::Grade},
                                                          {"CharacterName", &R::CharacterName},
                                                          {"Strike", &R::Strike},
                                                          {"Days", &R::Days},
                                                          {"InvitesNewcomers", &R::InvitesNewcomers},
                                                          {"AsksForHelp", &R::AsksForHelp}});
    return info;
}

const RecordInfo& RecordOf(const ServerRules*) {
    using R = ServerRules;
    // The lists of items go through ItemListForm, while ContinuePrice is a single item and keeps
    // the usual form of its record.
    static const RecordInfo info = Record<R>("ServerRules", {{"NewPlayer", &R::NewPlayer},
                                                             Member("NewPlayerItems", &R::NewPlayerItems).As<ItemListForm>(),
                                                             Member("EndingReward", &R::EndingReward).As<ItemListForm>(),
                                                             {"ContinuePrice", &R::ContinuePrice},
                                                             Member("RandomAdvertReward", &R::RandomAdvertReward).As<ItemListForm>(),
                                                             {"OffersOfTheWeek", &R::OffersOfTheWeek},
                                                             {"OffersOfNextMonth", &R::OffersOfNextMonth},
                                                             {"DrawsOfTheWeek", &R::DrawsOfTheWeek},
                                                             {"LettersAfterAWeek", &R::LettersAfterAWeek},
                                                             {"GiftsAfterAWeek", &R::GiftsAfterAWeek}});
    return info;
}

// A missing tables folder throws among the initializers already, when VersionsOf walks it, before
// the body reads its JSON files.
ServerContent::ServerContent(const std::filesystem::path& contentFolder, const std::filesystem::path& deployment)
    : Deployment(ReadDeployment(contentFolder, deployment)),
      DataVersion(VersionsOf(contentFolder / "tables")),
      notice_(contentFolder / "server/BusyNotice.json") {
    auto read = [&](const char* name, auto& value) {
        const std::string file = std::string(name) + ".json";
        const std::optional<std::string> text = ReadFile(contentFolder / "server" / file);
        // An empty file counts as a missing one, so it is reported here and never reaches the
        // parser.
        if (!text || text->empty()) throw std::runtime_error("content/server lacks " + file);
        try {
            ReadJson(*text, &value, TypeOf<std::remove_reference_t<decltype(value)>>());
        } catch (const JsonError& error) {
            // Thrown again with the name of the file, as one lambda reads them all.
            throw std::runtime_error("content/server/" + file + ": " + error.what());
        }
    };
    read("Configuration", Configuration);
    // Stricter than ReadNotice: a malformed notice stops the start, so that there are words to
    // fall back on while the server runs.
    read("BusyNotice", firstNotice_);
    read("Rules", Rules);
    read("Shop", Shop);
    read("ShopEvents", ShopEvents);
    read("RandomShop", RandomShop);
    read("Draws", Draws);
    read("DrawLots", DrawLots);
    read("LoginGifts", LoginGifts);
    read("Adverts", Adverts);
    read("MonthCards", MonthCards);
    read("FieldGuide", FieldGuide);
    read("Mails", Mails);
    read("MailTexts", MailTexts);
    read("PromoCodes", PromoCodes);
    read("SectEvents", SectEvents);
    read("SectExchange", SectExchange);
    read("Rankings", Rankings);
    read("Residents", Residents);
    // Replaces whatever Configuration.json says, so it has to follow that read.
    Configuration.DataVersion = DataVersion.DataVersion;

    auto tables = std::make_shared<GameData>(LoadGameData(contentFolder / "tables"));
    tables->Version = DataVersion.DataVersion;
    // Tables points to const data, so the version must be set before this.
    Tables = std::move(tables);
    // Each listed language gets an entry here, even if it finds no table text. In counts on the
    // one for ZH.
    for (LanguageE language : ValuesOf<LanguageE>()) {
        Published& published = published_[language];
        published.Items = LoadOwnTables(contentFolder / "tables", {}, language).ItemList;
        for (DATAPART_CSV kind : ValuesOf<DATAPART_CSV>()) {
            const std::string csv = ReadTable(contentFolder / "tables", Name(kind), language);
            if (csv.empty()) continue;
            TablePart part{ToBase64(csv), ""};
            // The checksum is taken from the Base64 text and not from the CSV, so it has to be
            // compared before decoding.
            part.CheckSum = StringExtension::UTF8Encode(Md5(part.Text));
            published.TableParts[kind] = std::move(part);
        }
    }
}

ServerNotice ServerContent::ReadNotice() const {
    const std::string text = ReadFile(notice_).value_or("");
    try {
        // The same text is parsed twice, for the switch and for the words. If either parse throws,
        // the catch answers for both: a Closed that was already read is dropped, and the server
        // counts as open.
        return {FromJson<ClosedSwitch>(text).value_or(ClosedSwitch()).Closed, FromJson<dbServerBusyNotice>(text).value_or(firstNotice_)};
    } catch (const JsonError& error) {  // perhaps it is just being written
        LogWarning("content/server/BusyNotice.json: " + std::string(error.what()));
        return {false, firstNotice_};
    }
}

const ServerContent::Published& ServerContent::In(LanguageE language) const {
    const auto found = published_.find(language);
    // The reference stays good as long as this object, since published_ is filled in the
    // constructor and not changed later.
    return found != published_.end() ? found->second : published_.at(LanguageE::ZH);
}

}  // namespace sorvane::localserver
