#pragma once

#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "foundation/Deployment.h"
#include "model/DATAPART_CSV.h"
#include "model/GameData.h"
#include "model/ItemData.h"
#include "model/LanguageE.h"
#include "server/records/AdvertRecords.h"
#include "server/records/ConfigRecords.h"
#include "server/records/DataVersionRecords.h"
#include "server/records/FieldGuideRecords.h"
#include "server/records/MailRecords.h"
#include "server/records/PlayerRecords.h"
#include "server/records/RankingRecords.h"
#include "server/records/SectRecords.h"
#include "server/records/ShopRecords.h"

namespace sorvane::localserver {

// An item that a draw may give, and how many of all lots are its own.
struct DrawLot {
    int DDS_ID = 0;
    int Weight = 0;
    std::vector<NetworkItem> Items;
};
const RecordInfo& RecordOf(const DrawLot*);

struct PromoCode {
    std::string Code;
    std::vector<NetworkItem> Items;
};
const RecordInfo& RecordOf(const PromoCode*);

// Somebody who lives on the server.
struct Resident {
    int ID = 0;
    std::string Name;
    int Character = 0, Grade = 0;  // a template and its stars
    std::string CharacterName;
    std::string Strike;  // that they lend to friends: id "~" level
    int Days = 0;        // that their character has lived
    bool InvitesNewcomers = false, AsksForHelp = false;
};
const RecordInfo& RecordOf(const Resident*);

// What a closed server tells. It says itself whether it holds.
struct ServerNotice {
    bool Closed = false;
    dbServerBusyNotice Words;
};

// What a new player begins with, and the server's own rewards and prices.
struct ServerRules {
    dbPlayerInfo NewPlayer;
    std::vector<NetworkItem> NewPlayerItems;
    std::vector<NetworkItem> EndingReward;
    NetworkItem ContinuePrice;                                            // for a waived debt
    std::vector<NetworkItem> RandomAdvertReward;                          // one of these
    std::vector<int> OffersOfTheWeek, OffersOfNextMonth, DrawsOfTheWeek;  // of the store; their dates move along
    std::vector<int> LettersAfterAWeek;                                   // sent when a player has been here so long
    std::vector<int> GiftsAfterAWeek;                                     // calendars of log-in gifts that begin then
};
const RecordInfo& RecordOf(const ServerRules*);

// Everything that the server knows before a player comes: the folder content/server, and the game tables.
class ServerContent {
public:
    // Throws when a file is missing or malformed. ReadDeployment tells what the second one is.
    explicit ServerContent(const std::filesystem::path& contentFolder, const std::filesystem::path& deployment = {});

    sorvane::Deployment Deployment;
    dbConfigGame Configuration;
    dbConfigDataVersion DataVersion;
    ServerRules Rules;
    std::vector<dbShopData> Shop;
    std::vector<dbShopEvent> ShopEvents;
    std::vector<dbShopRandomItemProportion> RandomShop;
    std::vector<dbDrawSchedule> Draws;
    std::vector<DrawLot> DrawLots;
    std::vector<dbLoginGift> LoginGifts;
    std::vector<dbAdsSetting> Adverts;
    std::vector<dbMonthCard> MonthCards;
    std::vector<dbFieldGuideReward> FieldGuide;
    std::vector<dbMasterMail> Mails;
    std::vector<dbmailtext> MailTexts;
    std::vector<PromoCode> PromoCodes;
    std::vector<dbSectEvent> SectEvents;
    std::vector<dbSectExchangeData> SectExchange;
    std::vector<dbRankingSchedule> Rankings;
    std::vector<Resident> Residents;

    // As the file says now, so that a server can be closed while it runs.
    ServerNotice ReadNotice() const;

    // The server's own registry; never published.
    std::shared_ptr<const GameData> Tables;

    // The one part of each table that clients download: its text as it travels, before the cipher.
    struct TablePart {
        std::string Text, CheckSum;
    };
    // What clients get of the tables, in one language.
    struct Published {
        std::vector<ItemData> Items;
        std::map<DATAPART_CSV, TablePart> TableParts;
    };
    // Traditional Chinese for a language that there is not.
    const Published& In(LanguageE language) const;

private:
    const std::filesystem::path notice_;
    dbServerBusyNotice firstNotice_;
    std::map<LanguageE, Published> published_;
};

}  // namespace sorvane::localserver
