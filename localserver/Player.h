#pragma once

#include <optional>
#include <string>
#include <vector>

#include "foundation/Record.h"
#include "server/records/AdvertRecords.h"
#include "server/records/CharacterRecords.h"
#include "server/records/FieldGuideRecords.h"
#include "server/records/FriendshipRecords.h"
#include "server/records/MailRecords.h"
#include "server/records/PlayerRecords.h"
#include "server/records/SectRecords.h"
#include "server/records/ShopRecords.h"

namespace sorvane::localserver {

// A text that nobody can guess, of characters that may stand in every field of a message.
std::string NewSecret();

// What can prove that somebody knows a secret, without telling it.
struct SecretProof {
    std::string Salt, Hash;  // Base64

    static SecretProof Of(std::string_view secret);
    bool Fits(std::string_view secret) const;

    bool operator==(const SecretProof&) const = default;
};
const RecordInfo& RecordOf(const SecretProof*);

// A sign-in platform's account that leads to a player.
struct SocialBinding {
    dbLoginPlatformInfo Platform;
    std::string SocialID;
};
const RecordInfo& RecordOf(const SocialBinding*);

// An entry of the store as far as the player bought it.
struct PurchaseCount {
    int SHP_ID = 0;
    int Count = 0;
    DateTime Last;
};
const RecordInfo& RecordOf(const PurchaseCount*);

// A purchase for real money, from its opening on.
struct Purchase {
    dbInappBuy Buy;
    std::string Session;
};
const RecordInfo& RecordOf(const Purchase*);

// A guild battle that a player has begun and not reported yet.
struct GuildBattle {
    int Owner = 0;  // of the stage
    int STE_ID = 0, STE_StageIndex = 0;
    bool IsOfToday = true;  // the stages begin anew each day
};
const RecordInfo& RecordOf(const GuildBattle*);

// Everything that the server keeps of one player.
struct Player {
    int Resident = 0;  // who of those living on the server this is; 0 for a real player
    dbPlayerInfo Info;
    dbLoginInfo Login;                        // without its secrets
    std::vector<SecretProof> Passwords;       // one a device
    std::optional<SecretProof> LastPassword;  // the one before, while no device has shown the one that replaces it
    std::optional<SecretProof> UserPassword;
    std::string Session;  // a digest
    std::vector<SocialBinding> Socials;
    std::optional<dbTransferCode> TransferCode;
    DateTime Today;          // the day that the daily counters belong to
    DateTime LastClockSync;  // actions of a session tell their time from here
    int LastCharacterID = 0;
    int LastID = 0;  // of mails and purchases alike

    std::vector<dbPlayerCharacter> Characters;
    std::vector<dbPlayerUnlockCharacter> UnlockedCharacters;
    std::vector<dbPlayerUnlockTalent> UnlockedTalents;
    std::vector<dbPlayerItem> Items;
    std::vector<dbplayermail> Mails;
    std::vector<dbFriendshipInfo> Friendships;

    std::vector<dbPlayerFieldGuideComplete> CompletedGuides;
    std::vector<dbPlayerUnlockNPC> NPCs;
    std::vector<dbPlayerMartialArts> MartialArts;
    std::vector<dbPlayerEvent> Events;
    std::vector<dbPlayerEnding> Endings;

    std::vector<dbLoginGift_Player> LoginGifts;
    dbShopRandomItem_Player RandomShop;
    std::vector<PurchaseCount> PurchaseCounts;
    std::vector<dbShopEvent_Player> ShopEvents;
    std::vector<Purchase> Purchases;
    std::vector<std::string> PromoCodes;
    std::vector<dbPlayerAdsDaily> Adverts;
    std::optional<dbPlayerMonthCard> MonthCard;

    std::optional<dbSectPlayer> Sect;
    std::vector<dbSectPlayerDepartment> SectDepartments;
    std::vector<dbSectPlayerCharacterChallenge> SectChallenges;
    std::vector<dbSectPlayerCharacterPlus> SectTraining;
    std::vector<dbSectPlayerEvent> SectEvents;
    std::vector<dbSectPlayerStage> SectStages, SectStagesOfYesterday;  // on which battles may still end
    std::optional<GuildBattle> SectBattle;
    dbSectPlayerFriendRequest SectRequest;
    std::vector<dbSectPlayerFriendRequestRecord> SectRequestsSent, SectRequestsReceived;
    std::vector<dbSectExchangePlayerData> SectExchanges;

    int ID() const { return Info.PLY_ID; }
};
const RecordInfo& RecordOf(const Player*);

}  // namespace sorvane::localserver
