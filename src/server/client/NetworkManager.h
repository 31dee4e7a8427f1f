#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "model/DATAPART_CSV.h"
#include "model/LanguageE.h"
#include "server/client/Arguments.h"
#include "server/client/ListenerSlots.h"
#include "server/client/NetClient.h"
#include "server/client/WireFrame.h"
#include "server/records/ServerData.h"

namespace sorvane {

enum class APIRequestFunc : int32_t;
class Attempt;
class Clock;
struct CSVEntry;
class DataPathManager;
struct Deployment;
struct PurchaseProductReceipt;
class Settings;
class UnseededRandom;

// What every request tells the server about the device.
struct DeviceTexts {
    std::string ApplicationVersion, Model, UniqueIdentifier, OperatingSystem;
};

// Hears what came of a request: once, on the main thread, and never before the next step. What the reply changes in
// the cache has changed by then. Reply types are in the headers ...Replies.h.
template <class Reply>
using Listener = std::function<void(const Reply&)>;

// The client of the game server. It keeps the player's identity and the cache of all that the server sent. A request
// is tried at most twice; its owner calls Step once a frame to move all requests on. Without a listener nothing is sent.
class NetworkManager {
public:
    // All of it outlives the manager.
    struct Environment {
        const Clock& clock;
        UnseededRandom& random;
        const Settings& settings;  // "ServerHost" and "ServerPort": where the first requests go
        const Deployment& deployment;
        const DataPathManager& paths;
        DeviceTexts device;
        NetClientFactory newClient = NewSocketClient;
    };

    // The client's own one; the local server and its tests have theirs.
    static inline NetworkManager* Instance = nullptr;

    explicit NetworkManager(Environment environment);
    ~NetworkManager();

    void Step();
    // Some request has no answer yet.
    bool IsWaiting() const { return !requests_.empty(); }
    // Drops all requests and their listeners.
    void Dispose();
    // Called in every step while requests are in doubt: no answer came, and the server may have carried them out and must not do so
    // twice, or they bring what was earned. TryAgain sends the same messages once more, which the server knows again; until it
    // answers, nobody hears of them. Without this function they fail like all others.
    std::function<void()> OnDoubt;
    void TryAgain();
    // Where the records of this installation lie.
    const DataPathManager& Paths() const { return environment_.paths; }

    ServerData serverData;

    // ---- identity ----

    // The player's id in decimal, or empty without an account.
    const std::string& user_id() const { return user_id_; }
    const std::string& password() const { return password_; }
    const std::string& user_name() const { return user_name_; }
    void setUserData(int userID, std::string password, std::string userName, bool savefile);
    void setSession(std::string session) { session_ = std::move(session); }
    // The name of the platform in requests.
    void setOS(bool isApple) { os_name_ = isApple ? "apple" : "google"; }
    void SetLanguage(LanguageE language) { language_ = language; }
    LanguageE GetLanguage() const { return language_; }

    // ---- clock and configuration ----

    // The client clock: UTC+8.
    DateTime GetServerTimeAction() const;
    void SyncClockAction(Listener<struct SyncClockReplyObj> listener);
    void SetServerTime_FormServer(DateTime servertime);
    // The application went to the background (pause) or came back.
    void SetBackGroundTime(bool pause, DateTime value);

    // Also goes out without a callback. Without an answer the reply has error 801.
    void GetConfigServerAction(Listener<struct GetConfigServerReplyobj> callback);
    void SetConfigServer(const dbConfigServer& record);
    void GetConfig(Listener<struct GetConfigReplyobj> listener);
    void GetServerBusyNotice(Listener<struct GetServerBusyNoticeReplyObj> listener);
    // The server runs an older version of the rules.
    bool IsOldLogicVersion() const;
    static int GetClientLogicVersion() { return 10000; }

    // ---- account ----

    void RegisterActionMono(Listener<struct RegisterReplyObj> listener, const std::string& name, LanguageE langID);
    void RegisterAction(Listener<struct RegisterReplyObj> listener, const std::string& name, const std::string& os,
                        const std::string& model, const std::string& deviceId, LanguageE langID);
    void LoginAction(Listener<struct LoginActionReplyObj> listener);
    void GetLoginFromSocialPlatform(Listener<struct GetLoginInfoReplyObj> listener, SocialPlatformEnum platform,
                                    const std::string& socialid, bool login, const std::vector<std::string>& otherdata = {});
    void BindSocialPlatform(Listener<struct BindSocialReplyObj> listener, SocialPlatformEnum platform, const std::string& socialid,
                            const std::vector<std::string>& otherdata = {});
    void UnBindSocialPlatform(Listener<BaseReplyObj> listener, SocialPlatformEnum platform);
    void GetTransferCode(Listener<struct GetTransferCodeReplyObj> listener);
    void NewTransferCode(Listener<GetTransferCodeReplyObj> listener);
    void UseTransferCodeGetLogin(Listener<GetLoginInfoReplyObj> listener, const std::string& code);
    void ChangeName(Listener<struct ChangeNameReplyObj> listener, const std::string& playername);
    void GetLoginGiftDictionary(Listener<struct GetLoginGiftDictionary_ReplyObj> listener, int step);
    void LogoutOtherDevices(Listener<struct LogoutOtherDevicesReplyObj> listener);
    void Complete_Tutorial_Step(Listener<struct Complete_Tutorial_Step_ReplyObj> listener, int step);
    void GetOtherData_Daily(Listener<struct GetOtherData_DailyReplyObj> listener);
    void RedeemPromoCode(Listener<struct RedeemPromoCodeReplyObj> listener, const std::string& promoCode);

    // ---- game tables ----

    void GetCSVRaw_Login(Listener<struct CSVLogin_ReplyObj> listener, int dataVersion, const std::vector<CSVEntry>& csvEntries);
    void GetCSVRaw_General(Listener<struct BaseCSVReplyObj> listener, DATAPART_CSV csv, int part, const std::string& checksum);

    // ---- raising characters. Sessions and battle results travel as their JSON ----

    void CreateNewCharacter(Listener<struct CreateNewCharacterReplyobj> listener, int characterid, const std::string& name,
                            const std::string& setting, int skill, bool showGuide);
    void GetCharacterList(Listener<struct GetCharacterListReplyObj> listener);
    void UpdateCharacterAction(Listener<struct UpdateCharacter_Breed_ActionReplyobj> listener, int pcrID, const std::string& action,
                               int logicVersion, bool oldLogicVersion);
    void UpdateCharacterBattleEnd_Breed(Listener<struct UpdateCharacterBattleEnd_BreedActionReply> listener, int pcrID,
                                        const std::string& action, int currentActionCount, int logicVersion, bool oldLogicVersion);
    void CharacterBreedFail(Listener<struct CharacterBreedFail_Replyobj> listener, int character);
    // There is no old-logic form of this request.
    void CharacterBreedFail_Continue(Listener<struct CharacterBreedFail_ContinueReplyobj> listener, int character, int logicVersion,
                                     bool oldLogicVersion);
    void CharacterBreedEnd(Listener<struct CharacterBreedEndReplyobj> listener, int character);
    void UpdateCharacterAction_Breed_RefreshEvent(Listener<struct UpdateCharacterAction_Breed_RefreshEvent_Replyobj> listener, int pcrID,
                                                  const std::string& action, bool useGold, int logicVersion, bool oldLogicVersion);
    void UpdateCharacterAction_Breed_RefreshEventSelection(
        Listener<struct UpdateCharacterAction_Breed_RefreshEventSelection_Replyobj> listener, int pcrID, const std::string& action,
        bool useGold, int logicVersion, bool oldLogicVersion);
    void UpdateCharacterAction_Breed_RestartBattle(Listener<struct UpdateCharacterAction_Breed_RestartBattle_Replyobj> listener, int pcrID,
                                                   const std::string& action, bool useGold, int logicVersion, bool oldLogicVersion);
    void UseItem_Breed(Listener<struct UseItem_RreedReplyObj> listener, int itemID, int amount, int pcrID, int currentActionCount,
                       int logicVersion, bool oldversion);

    // ---- keeping characters ----

    void GetOtherPlayerCharacter(Listener<struct GetOtherPlayerCharacterReplyobj> listener, int otherPlyID, int pcrID);
    void SetRepresentativeCharacter(Listener<struct SetRepresentativeCharacterReplyobj> listener, int pcrID, const std::string& skill);
    void SetCharacterSkill(Listener<BaseReplyObj> listener, int pcrID, const std::string& skill);
    void DeleteCharacter(Listener<BaseReplyObj> listener, int pcrID);
    void GetUnlockedCharacters(Listener<struct GetUnlockCharactersReplyObj> listener);
    void UpgradeCharacter(Listener<struct UpgradeCharacterReplyObj> listener, int character);
    void GetUnlockedTalents(Listener<struct GetUnlockTalentsReplyObj> listener);
    void ExpandPlayerCharacterSlot_ByItem(Listener<struct ExpandPlayerCharacterSlot_ByItemReplyObj> listener);
    void ChangePlayerCharacterName_ByItem(Listener<struct ChangePlayerCharacterName_ByItemReplyobj> listener, int pcrID,
                                          const std::string& newName);

    // ---- friends ----

    void GetFriendshipInfoList(Listener<struct FriendshipInfoListReplyobj> listener);
    void InviteFriendship(Listener<struct InviteFriendshipReplyobj> listener, int otherplyid);
    void AcceptFriendship(Listener<struct FriendshipUpdateReplyobj> listener, int otherplyid);
    void DeleteFriendship(Listener<FriendshipUpdateReplyobj> listener, int otherplyid);
    void RedeemFriendshipDailyReward(Listener<struct RedeemFriendshipReplyobj> listener, int otherplyid);
    void RedeemFriendshipDailyReward_All(Listener<struct RedeemFriendshipAllReplyobj> listener, const std::vector<int>& frdplyids);
    void SendFriendshipReward(Listener<struct SendFriendshipRewardReplyobj> listener, int frdplyid);
    void SendFriendshipReward_All(Listener<struct SendFriendshipReward_AllReplyobj> listener, const std::vector<int>& frdplyids);
    void FindPlayer(Listener<struct OtherPlayerInfoReplyobj> listener, int otherplayerid);
    void FriendShipCombat(Listener<BaseReplyObj> listener, int otherplayerid, int otherplayercharacter, int playercharacter);
    void FriendShipCombatReport(Listener<StringsReplyObj> listener, int otherplayerid, int otherplayercharacter, bool win,
                                const std::string& battledetail);
    void GetFriendshipInfoList_Random(Listener<struct GetFriendshipInfoList_RandomReplyobj> listener);

    // ---- mail ----

    void SetMailsRead(Listener<BaseReplyObj> listener, const std::vector<int>& mailIDs);
    void SetMailsDelete(Listener<BaseReplyObj> listener, const std::vector<int>& mailIDs);
    void RedeemMailsAttachment(Listener<struct RedeemMailItemReplyObj> listener, const std::vector<int>& mailIDs);
    void GetMailText(Listener<struct MailTextReplyObj> listener, int maxid);
    void GetUnreadMailCountTag(Listener<struct CurrentUnreadMailCountReplyObj> listener);
    void GetAvailableMail_New(Listener<struct PlayerMailReplyObj> listener);
    void GetAvailableMail_All(Listener<PlayerMailReplyObj> listener);
    void SetMailImportant(Listener<struct SetMailImportantReplyObj> listener, int mailID, bool important);

    // ---- store, gacha, adverts and stamina ----

    void GetShopItemList(Listener<struct GetShopItemListReplyObj> listener);
    void BuyShopItem(Listener<struct BuyShopItemReplyObj> listener, int shpID);
    void RedeemShopEventPointReward(Listener<struct RedeemShopEventPointRewardReplyObj> listener, int speGroupID, int speSubIndex);
    // An offer that cannot be bought answers at once.
    void BuyShopRandomItem(Listener<struct BuyShopRandomItemReplyObj> listener, const dbShopRandomItem_Player& playerRI, int shopItemIndex);
    void GetGaChaSchedule(Listener<struct GetGaChaScheduleReplyObj> listener);
    void GaCha(Listener<struct GaChaReplyObj> listener, int gaChaID, bool multi);
    void GaCha_Ads(Listener<struct GaChaAdsReplyObj> listener, int gaChaID, bool multi, bool useGold);
    void RecoverStamina_byItem(Listener<struct RecoverStamina_byItemReplyObj> listener, int itemID, int useamount);
    void RecoverStamina_byGold(Listener<struct RecoverStamina_byGoldReplyObj> listener, int useamount);
    void BuyItem_ItemBox(Listener<struct BuyItem_ItemBoxReplyObj> listener, int itemID, int amount);
    void RecoverStamina_Ads(Listener<struct RecoverStamina_AdsReplyObj> listener, bool useGold);
    void RandomAds_RandomItem(Listener<struct RandomAds_RadnomItemReplyObj> listener, int randomcondition, bool useGold);

    // ---- purchases for real money ----

    void RequestInAppProductPurchase(Listener<struct RequestInAppProductPurchaseReplyObj> listener, int shpID);
    void RedeemInAppProduct_Google(Listener<struct RedeemInAppProductReplyObj> listener, const dbShopData& shopData,
                                   const PurchaseProductReceipt& receipt, const std::string& customData, const std::string& serverSession);
    void GetInAppProductBuyStatus_X(Listener<struct IAPProductReplyObj> listener, int buyID);
    void ReclaimInAppProduct(Listener<struct IAPRECLAIMSTATUSReplyObj> listener, const std::string& orderID, int shopId,
                             const std::string& productID);

    // ---- items, field guide and rankings ----

    void GetPlayerItemList(Listener<struct GetPlayerItemListReplyObj> listener);
    void UseItemCharacterUnlock(Listener<struct UseItemCharacterUnlockReplyObj> listener, int itemID, const std::string& name,
                                const std::string& setting, const std::string& skillID, bool showGuide);
    void UseItemCharacterUnlockExchangeChip(Listener<struct UseItemCharacterUnlockExchangeChipReplyObj> listener, int itemID,
                                            int useamount);
    void GetFieldGuideRewardList(Listener<struct GetFieldGuideRewardListReplyObj> listener, bool getNPC, bool getMartialArt, bool getEvent,
                                 bool getEnding);
    void RedeemFieldGuideReward(Listener<struct RedeemFieldGuideReplyObj> listener, int fgrID);
    void GetUnlockedNPC(Listener<struct GetUnlockedNPCReplyObj> listener);
    void GenericNetworkConnection_GetCurrentRankingSchedule(Listener<struct GetCurrentRankingScheduleReplyObj> listener);
    void GenericNetworkConnection_GetRankingSchedule(const std::string& rksType, int season,
                                                     Listener<struct GetRankingScheduleReplyObj> listener);
    void GenericNetworkConnection_GetRankingDetail(int rksID, int listRanagePageIndex, Listener<StringsReplyObj> listener);

    // ---- guild. Battle reports travel as their JSON ----

    void GenericNetworkConnection_GetSectData(Listener<struct GetSectDataReplyObj> listener);
    // The name already in hexadecimal form.
    void GenericNetworkConnection_InitSectName(const std::string& nameUTF8, Listener<struct InitSectNameReplyObj> listener);
    void GenericNetworkConnection_UpgradeSectDepartment(GuildDepartmentID spdID, int targetLevel,
                                                        Listener<struct UpgradeSectDepartmentReplyObj> listener);
    void GenericNetworkConnection_UpgradeSectDepartment_Finish(Listener<struct UpgradeSectDepartment_FinishReplyObj> listener);
    void GenericNetworkConnection_RedeemSectDepartment(Listener<struct RedeemSectDepartment_DailyReplyObj> listener);
    // Characters raise capital for the guild, or one of them trains a combat skill.
    void GenericNetworkConnection_SetSectDepartmentAction_Star(GuildDepartmentID spdID, const std::vector<int>& pcrIDs,
                                                               Listener<struct SetSectDepartmentAction_StarReplyObj> listener);
    void GenericNetworkConnection_SetSectDepartment_Skill(GuildDepartmentID spdID, int pcrID, int skillID,
                                                          Listener<struct SetSectDepartment_SkillReplyObj> listener);
    void GenericNetworkConnection_SectEventStartBattle(int steID, int stageIndex, int character,
                                                       Listener<struct SectEventStartBattleReplyObj> listener);
    void GenericNetworkConnection_SectEventBattleFinish(int steID, int stageIndex, int characterID, const std::string& battlereport,
                                                        Listener<struct SectEventBattleFinishReplyObj> listener);
    void GenericNetworkConnection_GetSectFriendRequestList(Listener<struct GetSectFriendRequestListReplyObj> listener);
    void GenericNetworkConnection_RequestSectFriendAessistance(int steID, int stageIndex, int plyIDFriend,
                                                               Listener<struct RequestSectFriendAessistanceReplyObj> listener);
    void GenericNetworkConnection_AttackSectFriendBoss(int bossOwner, int characterID,
                                                       Listener<struct AttackSectFriendBossReplyObj> listener);
    void GenericNetworkConnection_AttackSectFriendBossFinish(int bossOwner, int characterID, const std::string& battleReport,
                                                             Listener<struct AttackSectFriendBossFinishReplyObj> listener);
    void GenericNetworkConnection_GetSectExChangeList(int steID, int stageIndex, int plyIDFriend,
                                                      Listener<struct GetSectExChangeListReplyObj> listener);
    void GenericNetworkConnection_ExchangeSectExchangeItem(int sedID, int amount,
                                                           Listener<struct ExchangeSectExchangeItemReplyObj> listener);

    // ---- without a caller ----

    void SetUserPassword(Listener<BaseReplyObj> listener, const std::string& password);
    void GetCSVRaw_Check_Character(Listener<CSVLogin_ReplyObj> listener, int dataVersion, const std::vector<CSVEntry>& characterCSVEntries);
    void GetCSVRaw_Character(Listener<struct CharacterCSVReplyObj> listener, int characterID, const std::vector<DATAPART_CSV>& parts);
    void GetIAPList(Listener<struct IAPListReplyObj> listener);
    void GetIAPRecords(Listener<struct IAPRecordsReplyObj> listener);
    void RedeemInAppProduct_Apple(Listener<RedeemInAppProductReplyObj> listener, const dbShopData& shopData,
                                  const PurchaseProductReceipt& receipt, const std::string& customData, const std::string& serverSession);
    void RedeemInAppProduct_Apple(Listener<RedeemInAppProductReplyObj> listener, const dbShopData& shopData, const std::string& customData,
                                  const PurchaseProductReceipt& receipt);
    void GetUnlockedMartialArts(Listener<struct GetUnlockedMartialArtsReplyObj> listener);
    void GetUnlockedEventRecord(Listener<struct GetUnlockedEventReplyObj> listener);
    void GetUnlockedEndingRecord(Listener<struct GetUnlockedEndingsReplyObj> listener);
    void GenericNetworkConnection_GetSectEvent(int steID, Listener<struct GetSectEventReplyObj> listener);
    void BuyTalents(Listener<struct BuyUnlockTalentsReplyObj> listener, int talents);
    void Temp(Listener<BaseReplyObj> listener);
    void GenericNetworkConnection_Sample(Listener<StringsReplyObj> listener);

private:
    struct Request;

    // What every operation comes down to: a code, the arguments, and by its type the reply. What `then` changes in the
    // cache is for a success only, just before the listener is called.
    template <class Reply>
    void Send(Listener<Reply> listener, APIRequestFunc func, const Arguments& arguments = {},
              std::type_identity_t<std::function<void(const Reply&)>> then = {}) {
        if (!listener) return;
        std::function<void(const BaseReplyObj&)> onSuccess;
        if (then) onSuccess = [then = std::move(then)](const BaseReplyObj& reply) { then(static_cast<const Reply&>(reply)); };
        Start(
            func, argsToString(arguments), [] { return std::unique_ptr<BaseReplyObj>(new Reply); }, std::move(onSuccess),
            [listener = std::move(listener)](const SNotification& note) {
                if (auto* reply = dynamic_cast<const Reply*>(&note.data)) return listener(*reply);
                // It shares a slot and heard another request's reply: to this one there is no answer.
                Reply none;
                none.Result = ResultEnum::Fail;
                listener(none);
            });
    }
    void Start(APIRequestFunc func, std::optional<std::string> arguments, std::unique_ptr<BaseReplyObj> (*newReply)(),
               std::function<void(const BaseReplyObj&)> onSuccess, OnSNotificationDelegate listener);
    // True once the request has its reply.
    bool Advance(Request& request);
    void Try(Request& request);

    std::string GetHeaderString();
    std::string BuiltInHost() const;
    int BuiltInPort() const;
    int ServerPortLookUp(APIRequestFunc code) const;
    void Save_PlayerInfo() const;
    void Load_PlayerInfo();

    Environment environment_;
    WireFrame frame_;
    std::string ip_addr_;
    int port_;
    std::string user_id_, password_ = "0", session_ = "nologin", os_name_ = "google", user_name_ = "User";
    bool isIdentityStored_ = false;  // the file holds what the members hold
    LanguageE language_ = LanguageE::ZH;
    std::optional<DateTime> mBackGroundStartTime_;

    ListenerSlots listeners_;
    std::vector<std::unique_ptr<Request>> requests_;
    std::deque<std::unique_ptr<Request>> finished_;  // their listeners are next
    std::vector<std::unique_ptr<Attempt>> ending_;   // given up; their threads are about to end
};

}  // namespace sorvane
