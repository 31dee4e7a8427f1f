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
    void GetServerConfig(Done OnSuccess, Fail OnFail);
    void GetGameConfig(Done OnSuccess, Fail OnFail);
    void GetServerBusyNote(Done OnComplete);
    void GetLoginAccountInfo(Done OnSuccess, Fail OnFail);
    void GetOtherData(Done OnSuccess, Fail OnFail);
    void GetLoginInfoViaSocialPlatfrom(SocialPlatformEnum platform, const std::string& id,
                                       Then<dbLoginInfo, SocialPlatformEnum, std::string> OnSuccess, Fail OnFail, bool IsLogin,
                                       const std::string& IDToken = {}, const std::string& AuthCode = {});
    void GetLoginGiftData(Then<const OrderedMap<int, OrderedMap<int, dbLoginGift>>&, const OrderedMap<int, dbLoginGift_Player>&> OnSuccess,
                          Fail OnFail);
    void SetRepresentativeCharacter(const dbPlayerCharacter& playerChar, Done OnSuccess, Fail OnFail);
    void GetExistingTranferCode(Done OnSuccess, Fail OnFail);
    void GetNewTransferCode(Then<std::string, DateTime> OnSuccess, Fail OnFail);
    void TransferCodeLogin(const std::string& code, Done OnSuccess, Fail OnFail);
    void GetSocialID(SocialPlatformEnum platform, Then<std::string, std::string, std::string> OnSuccess, FailText OnFail);
    void BindAccount(SocialPlatformEnum platform, Done OnSuccess, FailText OnFail);
    void UnBindSocialPlatfrom(SocialPlatformEnum platform, Done OnSuccess, Fail OnFail);
    void RedeemPromoCode(const std::string& PromoCode, Done OnSuccess, Fail OnFail);
    void StartNewAccountRegistration(const std::string& NewAccountName);
    void RegisterAndBindSocialPlatform(const std::string& NewAccountName, SocialPlatformEnum platform, const std::string& SocialID,
                                       Done OnSuccess, FailText OnFail, const std::string& IDToken, const std::string& AuthCode);
    static bool IsSocialPlatformBinded(SocialPlatformEnum socialPlatform);
    static bool IsTransferCodeOn();

    // --- nothing in the game calls these ---
    void LogOutFromDevice(Done OnSuccess, Fail OnFail);
    void AccountNameChange(const std::string& NewName, Done OnSuccess, Done OnFail);

protected:
    Then<Done> OnStartLoginSuccessAction;                             // comes before what follows the next one
    std::shared_ptr<const struct LoginGiftRecords> LoginGiftRecords;  // of the latest; none while it is awaited

private:
    // The user's id on a platform, an id token and an authorisation code; the last two may be empty. The failure text joins
    // ours and the platform's.
    void SignIn(SocialPlatformEnum platform, const std::string& join, Then<std::string, std::string, std::string> OnSuccess,
                FailText OnFail);
    void BindSocialPlatform(SocialPlatformEnum platform, const std::string& SocialID, Done OnSuccess, FailText OnFail,
                            const std::string& IDToken, const std::string& AuthCode);
    void Register(const std::string& NewAccountName, Done OnSuccess, Fail OnFail);
};

}  // namespace sorvane
