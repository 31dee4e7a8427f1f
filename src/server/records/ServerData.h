#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "foundation/OrderedMap.h"
#include "model/ItemData.h"
#include "server/records/AdvertRecords.h"
#include "server/records/CharacterRecords.h"
#include "server/records/ConfigRecords.h"
#include "server/records/DataVersionRecords.h"
#include "server/records/FieldGuideRecords.h"
#include "server/records/FriendshipRecords.h"
#include "server/records/MailRecords.h"
#include "server/records/PlayerRecords.h"
#include "server/records/RankingRecords.h"
#include "server/records/RedeemRewardResult.h"
#include "server/records/SectRecords.h"
#include "server/records/ShopRecords.h"

namespace sorvane {

class Clock;
class DataPathManager;
struct CollectedRecords;
struct EnemyKillRecord;
struct ValuePair;
struct VersionData;

// The client's cache of all that the game server has sent about the signed-in player. Replies store records here
// and readers take them from here; between two replies a few rules keep it plausible: stamina refills, grants add
// up, counters count. Amounts may be any number, for the server decides. An id that is not found changes nothing.
//
// Used from the main thread. Pointers to records hold until the next change of their list.
class ServerData {
public:
    // Reads the stored mail texts. Clock and paths must outlive the cache.
    ServerData(const Clock& clock, const DataPathManager& paths);
    ~ServerData();
    ServerData(const ServerData&) = delete;

    // ---- configuration and account ----

    dbConfigGame configGame;
    bool IsConfigGameKnown = false;                     // false until the server has sent the configuration
    std::optional<dbConfigServer> configServer;         // none until the server has told where it listens
    std::unique_ptr<sorvane::VersionData> VersionData;  // the downloaded tables; none until their versions are known
    dbPlayerInfo playerInfo;
    dbLoginInfo loginInfo{.PLY_ID = -1};
    std::vector<dbLoginPlatformInfo> loginPlatformInfos;
    std::optional<dbTransferCode> dbtransfercode;
    std::vector<dbIAPList> iAPLists;
    std::vector<dbInappBuy> iAPRecords;

    int PLY_ID() const { return loginInfo.PLY_ID; }
    void SetconfigGame(dbConfigGame config);
    void SetconfigServer(dbConfigServer config);
    // Begins a new set of tables; those of the old set are dropped.
    void SetconfigDataVersion(const dbConfigDataVersion& version);
    // Also reads the stored mails of this player.
    void SetloginInfo(dbLoginInfo login);
    void SetLoginInfoPassword(std::string password) { loginInfo.PLY_Password = std::move(password); }
    void SetplayerInfo(dbPlayerInfo player);
    void SetPlayerName(const std::string& name) { playerInfo.PLY_Name = loginInfo.PLY_Name = name; }
    void SetPLY_Icon(int icon) { playerInfo.PLY_Icon = icon; }
    void SetBattleFlag(int pcrID, dbPlayerInfo::BattleFlag flag);
    void SetloginPlatformInfos(std::vector<dbLoginPlatformInfo> list);
    void AddloginPlatformInfo(const dbLoginPlatformInfo& record);
    void RemoveloginPlatformInfo(SocialPlatformEnum platform);
    void SettransferCode(dbTransferCode code);
    void SetiAPLists(std::vector<dbIAPList> list);
    void SetiAPRecords(std::vector<dbInappBuy> list);

    void SetGold(int v) { playerInfo.PLY_Gold = v; }
    void AddGold(int v);
    void UseGold(int v) { playerInfo.PLY_Gold -= v; }
    void SetFreeGold(int v) { playerInfo.PLY_FreeGold = v; }
    void AddFreeGold(int v) { playerInfo.PLY_FreeGold += v; }
    void UseFreeGold(int v) { playerInfo.PLY_FreeGold -= v; }
    void AddCoin(int v) { playerInfo.PLY_Coin += v; }
    void UseCoin(int v) { playerInfo.PLY_Coin -= v; }

    // ---- clock and stamina ----

    // The time that the server told last, and when that was: seconds of the device since some start, and seconds spent in
    // the background since then. Before that the cache goes by the device's clock, in UTC+8.
    std::optional<DateTime> mServerTime;
    double ClientServerTimePoint = 0;
    double ClientBackGroundCorrectionTime = 0;

    DateTime Now() const;
    void SetServerTime(DateTime servertime, double clientTime);
    void SetBackGroundTime(DateTime start, DateTime end);

    int GetStamina(DateTime t) const;
    // Looks 2 seconds back: a point counts once it has surely refilled.
    int GetCurrentStamina() const;
    int GetMaxStamina() const;
    int GetRecoverStaminaPeriod() const;
    bool CanAddStamina() const;
    // False when there is too little.
    bool UpdateStamina(int change);
    bool UpdateNaturalMaxStamina(int diff);
    void SyncStamina(int64_t fullTimeTicks, int addon) { SyncStamina(DateTime{fullTimeTicks}, addon); }
    void SyncStamina(DateTime fullTime, int addon);
    // The same without telling anyone.
    void SetStamina(DateTime time, int overamount);
    void SetDailyFSIRedeemStamina(int v) { playerInfo.PLY_DailyFSIRedeemStamina = v; }

    // ---- mails ----

    std::vector<dbplayermail> playermails;  // newest first
    std::map<int, dbmailtext> mailtexts;    // the templates, by id
    int CurrentUnreadMailCount = 0;

    void SetPlayerMails(std::vector<dbplayermail> list);
    void AddPlayerMails(const std::vector<dbplayermail>& list);
    void AddPlayerMail(const dbplayermail& mail);
    dbplayermail* GetDbplayermail(int id);
    int GetDbplayermailmaxid() const;
    dbplayermail* SetPlayerMailStatus(int id, MailStatus status);
    dbplayermail* SetPlayerMailImportant(int id, int important, DateTime expireDate);
    void SetCurrentUnreadMailCount(int count) { CurrentUnreadMailCount = count; }
    // Stores the texts on the device too.
    void AddMailText(const std::vector<dbmailtext>& list);

    // Each player's mails have a file of their own, the templates one for the device. False when there is none or
    // it cannot be read; the list is empty then.
    bool LoadMailFromFile();
    void SaveMailToFile() const;
    bool LoadMailTextFromFile();

    std::string GetMailTitle(const dbplayermail& mail, LanguageE language) const;
    std::string GetMailBody(const dbplayermail& mail, LanguageE language) const;
    static std::string GetMailTag(const dbplayermail& mail);
    // Fills the places of a template. "AT" stands for all attachments, "AT0" for the first, "NE" and "NF" before an
    // item text for the item's name without and with its amount.
    std::string GetMailTransformText(int mailId, const std::vector<NetworkItem>& attachments, const dbplayermail::Template& text) const;
    std::string NetworkItemToText_Full(const NetworkItem& item) const;
    std::string NetworkItemToText_Name(const NetworkItem& item) const;
    // Grants what the JSON text of a RedeemRewardResult holds.
    RedeemRewardResult ProcessAttactment(std::string_view json);

    // ---- characters, unlocks and friends ----

    std::vector<dbPlayerCharacter> PlayerCharacters;
    std::vector<dbPlayerUnlockCharacter> UnlockedCharacters;
    std::vector<dbPlayerUnlockTalent> UnlockedTalents;
    std::vector<FriendshipInfoCollection> Friendships;

    void SetCharacterList(std::vector<dbPlayerCharacter> list);
    dbPlayerCharacter* FindCharacter(int pcrID);
    // One that is there already stays as it is.
    void AddCharacter(const dbPlayerCharacter& record);
    void UpdateCharacter(const dbPlayerCharacter& record);
    void UpdateCharacter(int pcrID, PCRStatusEnum status);
    // Blank texts leave what is stored.
    void UpdateCharacter(int pcrID, const std::string& characterdata, const std::string& battledata,
                         std::optional<PCRStatusEnum> status = {});
    void AddCharacterActionCount(int pcrID, int n);
    void SetCharacterName(int pcrID, const std::string& name);
    void SetCharacterSkill(int pcrID, const std::string& skill);
    bool SetRepresentative(int pcrID);
    void DeleteCharacter(int pcrID);

    void SetUnlockCharacterList(std::vector<dbPlayerUnlockCharacter> list);
    void SetUnlockTalentsList(std::vector<dbPlayerUnlockTalent> list);
    void AddUnlockCharacter(const dbPlayerUnlockCharacter& record);
    void UpdateUnlockCharacter(int characterID, int grade);
    // A new star grade of a template, which its characters take over while they are in play.
    void UpgradeCharacter(int characterid, int grade);
    void AddUnlockTalent(const dbPlayerUnlockTalent& record);
    void SyncCompleteCharacterSlotCountLimit(int v) { playerInfo.PLY_CharacterSlotLimit = v; }
    void SyncPlayingSaveCharacterSlotCountLimit(int v) { playerInfo.PLY_CharacterSaveSlotLimit = v; }
    int GetPlayingSaveCharacterMSlotCountLimit() const;

    void SetPlayerFriendshipInfos(const std::vector<dbFriendshipInfo>& friendships, const std::vector<dbPlayerInfo>& playerInfos);
    FriendshipInfoCollection* GetFriendshipInfoCollection(int id);
    dbFriendshipInfo* GetFriendshipInfo(int id);
    void AddFriendship(const dbFriendshipInfo& friendship, const dbPlayerInfo& player);
    bool UpdateFriendship(int id, FriendshipInfoStatusEnum status);
    bool DeleteFriendship(int id);
    bool AddFriendshipRewardRedeemCount(int id);
    void AddFriendshipRewardRedeemCount(const std::vector<int>& ids);
    bool AddFriendshipBattleRedeemCount(int id);
    void AddFriendshipBattleRedeemCount(const std::vector<int>& ids);
    bool AddFriendshipBattleHelperCount(int id);
    int GetFriendShipList_MaxCount() const { return configGame.FriendShipList_InitCount; }

    // ---- the field guide ----

    std::vector<dbPlayerUnlockNPC> UnlockedNPC;
    std::vector<dbPlayerMartialArts> MartialArts;
    std::vector<dbPlayerEvent> UnlockedEvents;
    std::vector<dbPlayerEnding> UnlockedEndings;
    std::vector<dbPlayerFieldGuideComplete> PlayerFieldGuideCompletes;
    OrderedMap<GuideTypeEnum, dbFieldGuideRewardCollection> FieldGuideCollection;

    void SetUnlockedNPCList(std::vector<dbPlayerUnlockNPC> list);
    void SetMartialArts(std::vector<dbPlayerMartialArts> list);
    void SetEventList(std::vector<dbPlayerEvent> list);
    void SetEndingList(std::vector<dbPlayerEnding> list);
    void SetCompleteFieldGuideList(std::vector<dbPlayerFieldGuideComplete> list);
    void SetFieldGuideList(OrderedMap<GuideTypeEnum, dbFieldGuideRewardCollection> map);

    // What a session added: pairs of a GuideTypeEnum and an id.
    void ProcessBreedFieldGuide(const std::vector<ValuePair>& pairs);
    void AddEventCount(int id, int addcount);
    void AddEndingCount(int id, int addcount);
    void AddNewMartialArt(int matID, bool learned);
    void AddNewMartialArt_Learned(const std::vector<int>& ids);
    void ProcessBreedFieldGuide_BattleNPCRecord(const std::vector<EnemyKillRecord>& records, bool win);
    void AddUnlockedNPCCount(int id, bool win, bool isKo) { AddUnlockedNPCCount(id, win ? 1 : 0, win ? 0 : 1, isKo ? 1 : 0); }
    void AddUnlockedNPCCount(int id, int addwin, int addlose, int addKo);
    void AddCompleteFieldGuide(int fgrID);
    void AddFieldGuideToList(const dbFieldGuideReward& entry);

    // How far the player has come with an entry, and how far it goes. Both stay 0 for an entry that nothing counts.
    void GetFieldGuideDetail(const dbFieldGuideReward& entry, int& count, int& require) const;
    // The collected ids that count for an entry. Throws RuleError for one without a list of ids.
    std::vector<int> GetFieldGuideDetail_PlayerIDList(const dbFieldGuideReward& entry) const;

    // ---- items and grants ----

    std::vector<dbPlayerItem> PlayerItems;
    OrderedMap<int, ItemData> ItemDatas;

    void SetPlayerItems(std::vector<dbPlayerItem> list);
    void SetItemData(const std::vector<ItemData>& list);
    void SyncPlayerItemAmount(const dbPlayerItem& record);
    void SyncPlayerItemAmount(int itemID, int itemAmount, std::optional<int> itemUsedAmount = {});
    // Sets the amounts that the server worked out.
    void SyncNetworkItemAmount(const std::vector<NetworkItem>& items);
    void SyncNetworkItemAmount(const NetworkItem& item);
    // Adds what the server granted. An unknown month card throws RuleError, and what follows it is not granted.
    void ProcessNetworkItem(const std::vector<NetworkItem>& items);

    // ---- the store ----

    std::vector<dbDrawSchedule> GachaSchedule;
    std::vector<dbShopData> ShopDatas;
    OrderedMap<int, dbShopPlayerPurchasedCount> ShopDataPurchasedCount;  // by SHP_ID
    dbShopRandomItem_Player ShopRandomItem_Player;
    std::vector<dbShopEvent> ShopEvent;
    OrderedMap<int, dbShopEvent_Player> ShopEvent_Player;  // by SPE_GROUPID

    void SetGachaSchedule(std::vector<dbDrawSchedule> list);
    void SetShopData(std::vector<dbShopData> shopDatas, OrderedMap<int, dbShopPlayerPurchasedCount> purchasedCounts);
    void UpdateShopDataPurchasedCount(int shpID, int count);
    void AddShopDataPurchasedCount(int shpID, int count);
    void SetShopRandomItemData(dbShopRandomItem_Player record);
    void SetShopEvent(std::vector<dbShopEvent> list);
    void AddShopEvent(const dbShopEvent& event);
    void SetShopEvent_Player(const std::vector<dbShopEvent_Player>& list);
    void UpdateShopEvent_Player(const dbShopEvent_Player& record);
    const dbShopEvent_Player* GetShopEvent_Player(int speGroupID) const;
    // The points of a purchase, once for every event under way.
    void AddShopEvent_Player_EventPoint(int point);

    // ---- adverts and month cards ----

    OrderedMap<std::string, dbAdsSetting> adssetting;  // by the name of the usage and the property
    OrderedMap<int, dbPlayerAdsDaily> AdsPlayer;       // by ADS_ID
    OrderedMap<int, dbMonthCard> Monthcards;           // by MHC_ID
    // The player's latest month card and what it brings.
    std::optional<dbPlayerMonthCard> PlayerMonthCardLastActive;
    std::optional<dbMonthCard> MonthCardLastActive;

    void SetAdssetting(const std::vector<dbAdsSetting>& list);
    // None outside its time.
    const dbAdsSetting* GetAdssetting(AdsUsage adsUsage, const std::string& customproperty) const;
    void SetPlayerAds(const std::vector<dbPlayerAdsDaily>& list);
    void UpdatePlayerAds(const dbPlayerAdsDaily& record);
    // Makes the record when there is none.
    dbPlayerAdsDaily& GetPlayerAdsDaily(int adsID);
    void AddPlayerAdsCount(int adsID, int count);
    // What the advert part of a reply says.
    void UpdateAds(const GemeralAds_Replyobj& reply);

    void SetMonthCard(const std::vector<dbMonthCard>& list);
    void SetPlayerMonthCard(const std::optional<dbPlayerMonthCard>& record);
    const dbMonthCard* GetActivingMonthCard() const;
    // A purchase; it extends a card that is still active.
    void EnableNewPlayerMonthCard(const dbMonthCard& card);

    // ---- the guild ----

    // Setting stores a list; updating puts a record in the place of the one with the same key, or adds it.
    std::optional<dbSectPlayer> Sect;                    // none until the guild mode has loaded
    std::vector<dbSectPlayerDepartment> SectDepartment;  // by rising id
    std::vector<dbSectPlayerCharacterPlus> SectCharacterPlus;
    std::vector<dbSectEvent> SectEvent;
    std::vector<dbSectPlayerEvent> SectEventPlayer;
    std::vector<dbSectPlayerCharacterChallenge> SectPlayerCharacterChallenge;
    std::vector<dbSectPlayerStage> SectPlayerStage;
    dbSectPlayerFriendRequest SectPlayerFriendRequest;
    std::vector<dbSectPlayerFriendRequestRecord> SectPlayerFriendRequestRecord_Sender, SectPlayerFriendRequestRecord_Receive;
    std::vector<dbSectPlayerAssistance> SectPlayerAssistance;
    std::vector<dbSectExchangeData> SectExchangeData;
    std::vector<dbSectExchangePlayerData> SectExchangePlayerData;
    std::vector<dbPlayerJiangHuCharacter> JiangHuCharacters;

    void SetSect(dbSectPlayer record);
    void SetSectName(const std::string& name);
    void SetSectPlayerDepartment(std::vector<dbSectPlayerDepartment> list);
    dbSectPlayerDepartment* GetSectDepartment(GuildDepartmentID spdID);
    void UpdateSectDepartment(const dbSectPlayerDepartment& record);
    void SetSectCharacterPlus(std::vector<dbSectPlayerCharacterPlus> list);
    void UpdateSectCharacterPlus(const dbSectPlayerCharacterPlus& record);
    void SetSectEvent(std::vector<dbSectEvent> list);
    void UpdateSectEvent(const dbSectEvent& record);
    void SetSectEventPlayer(std::vector<dbSectPlayerEvent> list);
    void UpdateSectEventPlayer(const dbSectPlayerEvent& record);
    void SetSectCharacterChallenge(std::vector<dbSectPlayerCharacterChallenge> list);
    void UpdateSectCharacterChallenge(const dbSectPlayerCharacterChallenge& record);
    void SetSectPlayerStage(std::vector<dbSectPlayerStage> list);
    void UpdateSectPlayerStage(const dbSectPlayerStage& record);
    void SetSectPlayerFriendRequest(const dbSectPlayerFriendRequest& record) { SectPlayerFriendRequest = record; }
    void SetSectPlayerFriendRequestRecord_Sender(std::vector<dbSectPlayerFriendRequestRecord> list);
    void SetSectPlayerFriendRequestRecord_Receive(std::vector<dbSectPlayerFriendRequestRecord> list);
    // In the list of the side on which the player stands.
    void UpdateSectPlayerFriendRequestRecord(const dbSectPlayerFriendRequestRecord& record);
    void SetSectPlayerAssistance(std::vector<dbSectPlayerAssistance> list);
    void UpdateSectPlayerAssistance(const dbSectPlayerAssistance& record);
    void SetSectExchangeData(std::vector<dbSectExchangeData> list);
    void SetSectExchangePlayerData(std::vector<dbSectExchangePlayerData> list);
    void UpdateSectExchangePlayerData(const dbSectExchangePlayerData& record);
    void SetJiangHuCharacter(std::vector<dbPlayerJiangHuCharacter> list);
    void UpdateJiangHuCharacter(const dbPlayerJiangHuCharacter& record);

    // ---- rankings ----

    OrderedMap<int, dbRankingSchedule> RankingSchedule;       // by RKS_ID
    OrderedMap<int, OrderedMap<int, dbRanking>> RankingData;  // by RKS_ID and rank

    void SetRankingSchedule(const std::vector<dbRankingSchedule>& list);
    void AddRankingSchedule(const dbRankingSchedule& record);
    void UpdateRankingDetail_Player(int rksID, const std::vector<dbRanking>& list);
    void SetRankingDetail_player(int rksID, const dbRanking& record);

    // ---- whom to tell of changes, with the new value of gold and stamina ----

    std::function<void()> UIRefresh_ItemInventory, UIRefresh_CharCreationTalents, UIRefresh_CharCreationCharSelect, UIRefresh_CharacterSlot;
    std::function<void(int)> UIRefresh_FreeGold, UIRefresh_Stamina;

private:
    StaminaRules Rules() const;
    CollectedRecords Collected() const;
    void GrantItem(const NetworkItem& item);

    const Clock& clock_;
    const DataPathManager& paths_;
};

}  // namespace sorvane
