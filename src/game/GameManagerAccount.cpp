#include "engine/Device.h"
#include "engine/Engine.h"
#include "game/LoginGifts.h"
#include "game/Requests.h"
#include "model/GameValues.h"
#include "server/client/AccountReplies.h"
#include "server/client/CharacterReplies.h"
#include "server/client/ConfigReplies.h"
#include "services/AppleAuthHelper.h"
#include "services/FBcalling.h"
#include "services/SocialManager.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/Confirmation.h"
#include "ui/GameAnnoucement.h"
#include "ui/Popup.h"

namespace sorvane {

namespace {

// What travels beside a platform's user id: both proofs, or nothing.
std::vector<std::string> Proofs(const std::string& IDToken, const std::string& AuthCode) {
    return IDToken.empty() || AuthCode.empty() ? std::vector<std::string>() : std::vector{IDToken, AuthCode};
}

}  // namespace

// ---- start and log-in ----

void GameManagerAccount::GetServerConfig(Done OnSuccess, Fail OnFail) {
    Network().GetConfigServerAction(Ask<GetConfigServerReplyobj>(
        F::Get_Config_Server, "伺服器設定", [=](const auto&) { Run(OnSuccess); }, OnFail));
}

void GameManagerAccount::GetGameConfig(Done OnSuccess, Fail OnFail) {
    Network().GetConfig(Ask<GetConfigReplyobj>(
        F::Get_Config, "遊戲設定",
        [=](const GetConfigReplyobj& reply) {
            GameValues::SetElapseDayBlocker(reply.dbConfigGame.GameValues_ElapseDayBlocker);
            Run(OnSuccess);
        },
        OnFail));
}

void GameManagerAccount::GetServerBusyNote(Done OnComplete) {
    const auto show = [OnComplete](const std::optional<dbServerBusyNotice>& notice) {
        if (notice)
            Popup::PopupMessage(notice->Title.GetString(), notice->Body.GetString(), OnComplete);
        else
            Popup::PopupMessage("", Localization::Get("ServerBusyDefaultMsg"), OnComplete);
    };
    Network().GetServerBusyNotice(Ask<GetServerBusyNoticeReplyObj>(
        F::GetServerBusyNotice, "Get Busy Note", [=](const auto& reply) { show(reply.BusyNotice); },
        [=](APIRequestFunc, APIError) { show(std::nullopt); }));
}

void GameManagerAccount::GetLoginAccountInfo(Done OnSuccess, Fail OnFail) {
    LoginGiftRecords = nullptr;
    Network().LoginAction(Ask<LoginActionReplyObj>(
        F::Login, Network().user_name(),
        [=, this](const LoginActionReplyObj& reply) {
            LoginGiftRecords = std::make_shared<struct LoginGiftRecords>(reply.LoginGiftSchedule, reply.player_currentlogingift);
            GameManager::HasGetAllMail = false;
            Run(OnSuccess);
        },
        OnFail));
}

void GameManagerAccount::GetLoginGiftData(
    Then<const OrderedMap<int, OrderedMap<int, dbLoginGift>>&, const OrderedMap<int, dbLoginGift_Player>&> OnSuccess, Fail OnFail) {
    Network().GetLoginGiftDictionary(
        Ask<GetLoginGiftDictionary_ReplyObj>(
            F::GetLoginGiftDictionary, Network().user_name(),
            [=](const auto& reply) { Run(OnSuccess, reply.LoginGiftSchedule, reply.player_currentlogingift); }, OnFail),
        1);
}

void GameManagerAccount::GetOtherData(Done OnSuccess, Fail OnFail) {
    Network().GetOtherData_Daily(Ask<GetOtherData_DailyReplyObj>(
        F::GetOtherData_Daily, "其他系統資料", [=](const auto&) { Run(OnSuccess); }, OnFail));
}

void GameManagerAccount::LogOutFromDevice(Done OnSuccess, Fail OnFail) {
    Network().LogoutOtherDevices(Ask<LogoutOtherDevicesReplyObj>(
        F::LogoutOtherDevices, "Logging out", [=](const auto&) { Run(OnSuccess); }, OnFail));
}

bool GameManagerAccount::SkipAnnoucementToday() { return GameAnnoucement::IsSkippedToday(); }

// ---- a new account ----

void GameManagerAccount::Register(const std::string& NewAccountName, Done OnSuccess, Fail OnFail) {
    Network().RegisterActionMono(Ask<RegisterReplyObj>(
                                     F::CreatePlayer, "登記新帳戶",
                                     [=](const auto&) {
                                         Game().Show(GameChange::PlayerName);
                                         Run(OnSuccess);
                                     },
                                     [=](APIRequestFunc, APIError error) { Run(OnFail, F::Unknown, error); }),
                                 NewAccountName, LanguageE::ZH);
}

void GameManagerAccount::StartNewAccountRegistration(const std::string& NewAccountName) {
    Register(
        NewAccountName, [] { Game().StartGameLogin(); },
        [=, this](APIRequestFunc func, APIError error) {
            Confirmation::StartConfirmationWindow(Localization::Get(LocalizationKeys::AlertTitle_GeneralError),
                                                  Localization::Get("RegisterNewAccount_Fail") + "\n" + GameText::APIFuncError(func, error),
                                                  [=, this] { StartNewAccountRegistration(NewAccountName); });
        });
}

void GameManagerAccount::RegisterAndBindSocialPlatform(const std::string& NewAccountName, SocialPlatformEnum platform,
                                                       const std::string& SocialID, Done OnSuccess, FailText OnFail,
                                                       const std::string& IDToken, const std::string& AuthCode) {
    // The binding comes in the middle of the log-in, which then goes on, whatever came of it.
    const Then<Done> bind = [=, this](Done goOn) {
        BindSocialPlatform(
            platform, SocialID, goOn,
            [=](const std::string& failure) {
                LoadPanel::OnLoadingEnd(true);  // it would keep the taps from the message
                Popup::PopupMessage(Localization::Get(LocalizationKeys::AlertTitle_GeneralError),
                                    Localization::Get("RegisterBind_SocialPlatfrom_Fail") + "\n" + failure, goOn);
            },
            IDToken, AuthCode);
    };
    Register(
        NewAccountName,
        [=, this] {
            // Whoever logs in instead, after a failure, keeps his own platforms.
            OnStartLoginSuccessAction = [bind, account = Network().user_id()](Done goOn) {
                account == Network().user_id() ? bind(goOn) : goOn();
            };
            Run(OnSuccess);
        },
        [=](APIRequestFunc func, APIError error) {
            Run(OnFail, Localization::Get("RegisterNewAccount_Fail") + ":\n" + GameText::APIFuncError(func, error));
        });
}

// ---- other platforms' accounts ----

void GameManagerAccount::SignIn(SocialPlatformEnum platform, const std::string& join, Then<std::string, std::string, std::string> OnSuccess,
                                FailText OnFail) {
    LoadPanel::StartLoadingPanel(Localization::Get(LocalizationKeys::Searching_SocialPlatform), "資料傳送中");
    const auto succeed = [OnSuccess](const std::string& id, const std::string& token, const std::string& code) {
        LoadPanel::OnLoadingEnd();
        Run(OnSuccess, id, token, code);
    };
    const auto fail = [OnFail, join](LocalizationKeys key, const std::string& why) {
        LoadPanel::OnLoadingEnd();
        Run(OnFail, Localization::Get(key) + (why.empty() ? "" : join + why));
    };
    switch (platform) {
        case SocialPlatformEnum::FACEBOOK: {
            const auto logIn = [=] {
                if (FBcalling::isLogin() && !FBcalling::mFBID.empty()) return succeed(FBcalling::mFBID, "", "");
                FBcalling::LoginCallback = [=](bool ok, const std::string& id) {
                    if (!ok && FBcalling::isLogin()) return;  // all the same; this is told next
                    FBcalling::LoginCallback = nullptr;
                    ok ? succeed(id, "", "") : fail(LocalizationKeys::SignInFail_Facebook, "");
                };
                FBcalling::LoginPress();
            };
            return FBcalling::StartInit(logIn, [=](const std::string&) { fail(LocalizationKeys::SignInFail_Facebook, ""); });
        }
        case SocialPlatformEnum::GOOGLEPLAY:
            return SocialManager::Login([=](bool ok, const std::string& idOrError) {
                ok ? succeed(idOrError, "", "") : fail(LocalizationKeys::SignInFail_GooglePlay, idOrError);
            });
        case SocialPlatformEnum::APPLEID:
            return AppleAuthHelper::Instance->StartAppleSignInSequence(
                succeed, [=](const std::string& why) { fail(LocalizationKeys::SignInFail_AppleID, why); });
        default: LoadPanel::OnLoadingEnd(); Run(OnFail, "Invalid Social Platfrom " + Name(platform));
    }
}

void GameManagerAccount::GetSocialID(SocialPlatformEnum platform, Then<std::string, std::string, std::string> OnSuccess, FailText OnFail) {
    SignIn(platform, " ", std::move(OnSuccess), std::move(OnFail));
}

void GameManagerAccount::BindAccount(SocialPlatformEnum platform, Done OnSuccess, FailText OnFail) {
    if (platform == SocialPlatformEnum::NONE || !IsDefined(platform)) return Run(std::move(OnSuccess));
    SignIn(
        platform, "\n",
        [=, this](const std::string& id, const std::string& token, const std::string& code) {
            BindSocialPlatform(platform, id, OnSuccess, OnFail, token, code);
        },
        OnFail);
}

void GameManagerAccount::BindSocialPlatform(SocialPlatformEnum platform, const std::string& SocialID, Done OnSuccess, FailText OnFail,
                                            const std::string& IDToken, const std::string& AuthCode) {
    Network().BindSocialPlatform(Ask<BindSocialReplyObj>(
                                     F::BindPlatform, "社交平台綁定", [=](const auto&) { Run(OnSuccess); },
                                     [=](APIRequestFunc func, APIError error) { Run(OnFail, GameText::APIFuncError(func, error)); }),
                                 platform, SocialID, Proofs(IDToken, AuthCode));
}

void GameManagerAccount::UnBindSocialPlatfrom(SocialPlatformEnum platform, Done OnSuccess, Fail OnFail) {
    Network().UnBindSocialPlatform(Ask<BaseReplyObj>(
                                       F::UnBindPlatform, "解除社交平台綁定", [=](const auto&) { Run(OnSuccess); }, OnFail),
                                   platform);
}

void GameManagerAccount::GetLoginInfoViaSocialPlatfrom(SocialPlatformEnum platform, const std::string& id,
                                                       Then<dbLoginInfo, SocialPlatformEnum, std::string> OnSuccess, Fail OnFail,
                                                       bool IsLogin, const std::string& IDToken, const std::string& AuthCode) {
    Network().GetLoginFromSocialPlatform(
        Ask<GetLoginInfoReplyObj>(
            F::GetLoginFromPlatform, "", [=](const auto& reply) { Run(OnSuccess, reply.logininfo, platform, id); }, OnFail),
        platform, id, IsLogin, Proofs(IDToken, AuthCode));
}

bool GameManagerAccount::IsSocialPlatformBinded(SocialPlatformEnum socialPlatform) {
    for (const dbLoginPlatformInfo& info : Network().serverData.loginPlatformInfos)
        if (info.PLY_SocialPlatform == socialPlatform) return true;
    return false;
}

// ---- the code that moves an account to another device ----

void GameManagerAccount::GetExistingTranferCode(Done OnSuccess, Fail OnFail) {
    Network().GetTransferCode(Ask<GetTransferCodeReplyObj>(
        F::GetTransferCode, "搜尋現有轉移碼", [=](const auto&) { Run(OnSuccess); }, OnFail));
}

void GameManagerAccount::GetNewTransferCode(Then<std::string, DateTime> OnSuccess, Fail OnFail) {
    Network().NewTransferCode(Ask<GetTransferCodeReplyObj>(
        F::NewTransferCode, "申請轉移碼",
        [=](const auto& reply) { Run(OnSuccess, reply.transfercode.TransferCode, reply.transfercode.ExpireDate); }, OnFail));
}

void GameManagerAccount::TransferCodeLogin(const std::string& code, Done OnSuccess, Fail OnFail) {
    Network().UseTransferCodeGetLogin(Ask<GetLoginInfoReplyObj>(
                                          F::UseTransferCodeGetLogin, "轉移碼登入",
                                          [=](const auto& reply) {
                                              Game().DeleteBattleSessionOf(reply.logininfo.PLY_ID);
                                              Run(OnSuccess);
                                          },
                                          OnFail),
                                      code);
}

bool GameManagerAccount::IsTransferCodeOn() { return Network().serverData.configGame.IsTransferCodeOn(TheEngine().Device.AppVersion); }

// ---- the player's own ----

void GameManagerAccount::AccountNameChange(const std::string& NewName, Done OnSuccess, Done OnFail) {
    Network().ChangeName(Ask<ChangeNameReplyObj>(
                             F::ChangeName, "改名換姓中",
                             [=](const auto&) {
                                 Game().Show(GameChange::PlayerName);
                                 Run(OnSuccess);
                             },
                             [=](APIRequestFunc, APIError) { Run(OnFail); }),
                         NewName);
}

void GameManagerAccount::SetRepresentativeCharacter(const dbPlayerCharacter& playerChar, Done OnSuccess, Fail OnFail) {
    Network().SetRepresentativeCharacter(Ask<SetRepresentativeCharacterReplyobj>(
                                             F::SetRepresentativeCharacter, "更改代表角色", [=](const auto&) { Run(OnSuccess); }, OnFail),
                                         playerChar.PCR_ID, playerChar.PCR_CharacterSkill);
}

void GameManagerAccount::RedeemPromoCode(const std::string& PromoCode, Done OnSuccess, Fail OnFail) {
    Network().RedeemPromoCode(Ask<RedeemPromoCodeReplyObj>(
                                  F::RedeemPromoCode, "推廣碼獎勵", [=](const auto&) { Run(OnSuccess); }, OnFail),
                              PromoCode);
}

}  // namespace sorvane
