#pragma once

#include <memory>
#include <string>

#include "foundation/DateTime.h"
#include "foundation/OrderedMap.h"
#include "game/GameManagerChapter.h"

namespace sorvane {

enum class SocialPlatformEnum : int32_t;
struct dbLoginGift;
struct dbLoginGift_Player;
struct dbLoginInfo;
struct dbPlayerCharacter;

// The player's account: the log-in, other platforms' accounts, and the code that moves it to another device.
class GameManagerAccount {
public:
    static inline Ref<GameManagerAccount> Instance;

    bool IsInternalTest = false;
    static bool SkipAnnoucementToday();
    void GetServerConfig(Done onSuccess, Fail onFail);
    void GetGameConfig(Done onSuccess, Fail onFail);
    void GetServerBusyNote(Done onComplete);
    void GetLoginAccountInfo(Done onSuccess, Fail onFail);
    void GetOtherData(Done onSuccess, Fail onFail);
    void GetLoginInfoViaSocialPlatfrom(SocialPlatformEnum platform, const std::string& id,
                                       Then<dbLoginInfo, SocialPlatformEnum, std::string> onSuccess, Fail onFail, bool isLogin,
                                       const std::string& idToken = {}, const std::string& authCode = {});
    void GetLoginGiftData(Then<const OrderedMap<int, OrderedMap<int, dbLoginGift>>&, const OrderedMap<int, dbLoginGift_Player>&> onSuccess,
                          Fail onFail);
    void SetRepresentativeCharacter(const dbPlayerCharacter& playerChar, Done onSuccess, Fail onFail);
    void GetExistingTranferCode(Done onSuccess, Fail onFail);
    void GetNewTransferCode(Then<std::string, DateTime> onSuccess, Fail onFail);
    void TransferCodeLogin(const std::string& code, Done onSuccess, Fail onFail);
    void GetSocialID(SocialPlatformEnum platform, Then<std::string, std::string, std::string> onSuccess, FailText onFail);
    // A platform names whoever signed in last, until he is signed out.
    static void SignOut(SocialPlatformEnum platform);
    void BindAccount(SocialPlatformEnum platform, Done onSuccess, FailText onFail);
    void UnBindSocialPlatfrom(SocialPlatformEnum platform, Done onSuccess, Fail onFail);
    void RedeemPromoCode(const std::string& promoCode, Done onSuccess, Fail onFail);
    void StartNewAccountRegistration(const std::string& newAccountName);
    void RegisterAndBindSocialPlatform(const std::string& newAccountName, SocialPlatformEnum platform, const std::string& socialID,
                                       Done onSuccess, FailText onFail, const std::string& idToken, const std::string& authCode);
    static bool IsSocialPlatformBinded(SocialPlatformEnum socialPlatform);
    static bool IsTransferCodeOn();

    // --- nothing in the game calls these ---
    void LogOutFromDevice(Done onSuccess, Fail onFail);
    void AccountNameChange(const std::string& newName, Done onSuccess, Done onFail);

protected:
    Then<Done> OnStartLoginSuccessAction;                             // comes before what follows the next one
    std::shared_ptr<const struct LoginGiftRecords> LoginGiftRecords;  // of the latest; none while it is awaited

private:
    // The user's id on a platform, an id token and an authorisation code; the last two may be empty. The failure text joins
    // ours and the platform's.
    void SignIn(SocialPlatformEnum platform, const std::string& join, Then<std::string, std::string, std::string> onSuccess,
                FailText onFail);
    void BindSocialPlatform(SocialPlatformEnum platform, const std::string& socialID, Done onSuccess, FailText onFail,
                            const std::string& idToken, const std::string& authCode);
    void Register(const std::string& newAccountName, Done onSuccess, Fail onFail);
};

}  // namespace sorvane
