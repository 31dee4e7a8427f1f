/*
 * Turns the account's actions into server requests and reports the outcome through callbacks. Most
 * methods hand Ask a request code, a text, and what to do on success and on failure, then pass the
 * result to a method of Network(). Accounts of other platforms take two stages: SignIn gets an id
 * from the platform, and BindSocialPlatform then sends it to the server. For a new account the
 * binding is instead left in OnStartLoginSuccessAction, to run during the log-in that follows.
 * LoginGiftRecords is emptied before each log-in request and filled from its reply.
 */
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
std::vector<std::string> Proofs(const std::string& idToken, const std::string& authCode) {
    // One proof without the other is dropped too. SignIn reports Facebook and Google Play users
    // with both empty, so nothing is sent beside their id.
    return idToken.empty() || authCode.empty() ? std::vector<std::string>() : std::vector{idToken, authCode};
}

}  // namespace

// ---- start and log-in ----

void GameManagerAccount::GetServerConfig(Done onSuccess, Fail onFail) {
    Network().GetConfigServerAction(Ask<GetConfigServerReplyobj>(
        F::Get_Config_Server, "伺服器設定", [=](const auto&) { Run(onSuccess); }, onFail));
}

void GameManagerAccount::GetGameConfig(Done onSuccess, Fail onFail) {
    Network().GetConfig(Ask<GetConfigReplyobj>(
        F::Get_Config, "遊戲設定",
        [=](const GetConfigReplyobj& reply) {
            // Set before onSuccess, so whatever that starts already works with the new value.
            GameValues::SetElapseDayBlocker(reply.dbConfigGame.GameValues_ElapseDayBlocker);
            Run(onSuccess);
        },
        onFail));
}

void GameManagerAccount::GetServerBusyNote(Done onComplete) {
    // Shared by both outcomes: a failed request is treated like a reply without a notice and shows
    // the default message. The caller therefore needs no failure callback, as onComplete goes to
    // the popup in either case.
    const auto show = [onComplete](const std::optional<dbServerBusyNotice>& notice) {
        if (notice)
            Popup::PopupMessage(notice->Title.GetString(), notice->Body.GetString(), onComplete);
        else
            Popup::PopupMessage("", Localization::Get("ServerBusyDefaultMsg"), onComplete);
    };
    Network().GetServerBusyNotice(Ask<GetServerBusyNoticeReplyObj>(
        F::GetServerBusyNotice, "Get Busy Note", [=](const auto& reply) { show(reply.BusyNotice); },
        [=](APIRequestFunc, APIError) { show(std::nullopt); }));
}

void GameManagerAccount::GetLoginAccountInfo(Done onSuccess, Fail onFail) {
    // Emptied before the request, so a failed log-in leaves no gifts of an earlier one. Whoever
    // still holds the old shared pointer keeps the old records.
    LoginGiftRecords = nullptr;
    Network().LoginAction(Ask<LoginActionReplyObj>(
        F::Login, Network().user_name(),
        [=, this](const LoginActionReplyObj& reply) {
            // The word struct is needed: inside the class the member of the same name hides the
            // type.
            LoginGiftRecords = std::make_shared<struct LoginGiftRecords>(reply.LoginGiftSchedule, reply.player_currentlogingift);
            GameManager::HasGetAllMail = false;
            Run(onSuccess);
        },
        onFail));
}

void GameManagerAccount::GetLoginGiftData(
    Then<const OrderedMap<int, OrderedMap<int, dbLoginGift>>&, const OrderedMap<int, dbLoginGift_Player>&> onSuccess, Fail onFail) {
    // Leaves the member LoginGiftRecords as it is; the result goes to onSuccess alone. Both maps
    // are passed as references to parts of the reply, so a receiver that needs them later has to
    // copy them.
    Network().GetLoginGiftDictionary(
        Ask<GetLoginGiftDictionary_ReplyObj>(
            F::GetLoginGiftDictionary, Network().user_name(),
            [=](const auto& reply) { Run(onSuccess, reply.LoginGiftSchedule, reply.player_currentlogingift); }, onFail),
        1);
}

void GameManagerAccount::GetOtherData(Done onSuccess, Fail onFail) {
    Network().GetOtherData_Daily(Ask<GetOtherData_DailyReplyObj>(
        F::GetOtherData_Daily, "其他系統資料", [=](const auto&) { Run(onSuccess); }, onFail));
}

void GameManagerAccount::LogOutFromDevice(Done onSuccess, Fail onFail) {
    Network().LogoutOtherDevices(Ask<LogoutOtherDevicesReplyObj>(
        F::LogoutOtherDevices, "Logging out", [=](const auto&) { Run(onSuccess); }, onFail));
}

bool GameManagerAccount::SkipAnnoucementToday() { return GameAnnoucement::IsSkippedToday(); }

// ---- a new account ----

void GameManagerAccount::Register(const std::string& newAccountName, Done onSuccess, Fail onFail) {
    // A failure is passed on as F::Unknown, not as F::CreatePlayer, so the texts that the callers
    // build with APIFuncError don't get to know which request failed. On success the name on show
    // is renewed before the caller goes on.
    Network().RegisterActionMono(Ask<RegisterReplyObj>(
                                     F::CreatePlayer, "登記新帳戶",
                                     [=](const auto&) {
                                         Game().Show(GameChange::PlayerName);
                                         Run(onSuccess);
                                     },
                                     [=](APIRequestFunc, APIError error) { Run(onFail, F::Unknown, error); }),
                                 newAccountName, LanguageE::ZH);
}

void GameManagerAccount::StartNewAccountRegistration(const std::string& newAccountName) {
    Register(
        newAccountName, [] { Game().StartGameLogin(); },
        [=, this](APIRequestFunc func, APIError error) {
            // The window gets a callback that starts the same registration again under the same
            // name. A further failure leads back here, and nothing limits the number of rounds.
            Confirmation::StartConfirmationWindow(Localization::Get(LocalizationKeys::AlertTitle_GeneralError),
                                                  Localization::Get("RegisterNewAccount_Fail") + "\n" + GameText::APIFuncError(func, error),
                                                  [=, this] { StartNewAccountRegistration(newAccountName); });
        });
}

void GameManagerAccount::RegisterAndBindSocialPlatform(const std::string& newAccountName, SocialPlatformEnum platform,
                                                       const std::string& socialID, Done onSuccess, FailText onFail,
                                                       const std::string& idToken, const std::string& authCode) {
    // The binding comes in the middle of the log-in, which then goes on, whatever came of it.
    const Then<Done> bind = [=, this](Done goOn) {
        // goOn is the rest of the log-in. Success runs it directly, and failure hands it to the
        // popup; a new way out of here must pass it on too, or the log-in would stop halfway.
        BindSocialPlatform(
            platform, socialID, goOn,
            [=](const std::string& failure) {
                LoadPanel::OnLoadingEnd(true);  // it would keep the taps from the message
                Popup::PopupMessage(Localization::Get(LocalizationKeys::AlertTitle_GeneralError),
                                    Localization::Get("RegisterBind_SocialPlatfrom_Fail") + "\n" + failure, goOn);
            },
            idToken, authCode);
    };
    // The hook is set only after the registration has succeeded, and before onSuccess, which may
    // itself start the log-in that needs it. When the registration fails, no hook is set and
    // onFail gets a finished text.
    Register(
        newAccountName,
        [=, this] {
            // Whoever logs in instead, after a failure, keeps his own platforms.
            OnStartLoginSuccessAction = [bind, account = Network().user_id()](Done goOn) {
                // The id on the left was taken when the registration succeeded, the one on the
                // right is that of the log-in now running. If account A was registered but B logs
                // in, nothing is bound and the log-in just goes on.
                account == Network().user_id() ? bind(goOn) : goOn();
            };
            Run(onSuccess);
        },
        [=](APIRequestFunc func, APIError error) {
            Run(onFail, Localization::Get("RegisterNewAccount_Fail") + ":\n" + GameText::APIFuncError(func, error));
        });
}

// ---- other platforms' accounts ----

void GameManagerAccount::SignIn(SocialPlatformEnum platform, const std::string& join, Then<std::string, std::string, std::string> onSuccess,
                                FailText onFail) {
    // The panel opened here must be closed once on every way out: by succeed, by fail, or by the
    // default case below.
    LoadPanel::StartLoadingPanel(Localization::Get(LocalizationKeys::Searching_SocialPlatform), "資料傳送中");
    // Shared by succeed, fail and the timer, which outlive this call, hence the shared pointer.
    // The first to finish sets it and the others return at once. An answer after 20 seconds makes
    // the timer at 300 do nothing; an answer after 310 seconds comes too late and is dropped,
    // since the time-out has been reported.
    const auto isOver = std::make_shared<bool>(false);
    const auto succeed = [=](const std::string& id, const std::string& token, const std::string& code) {
        if (std::exchange(*isOver, true)) return;
        LoadPanel::OnLoadingEnd();
        Run(onSuccess, id, token, code);
    };
    // The platform's reason is itself looked up as a localisation key. Join stands between the two
    // texts, a blank for GetSocialID and a line break for BindAccount, and is left out when there
    // is no reason, as with the time-out.
    const auto fail = [=](LocalizationKeys key, const std::string& why) {
        if (std::exchange(*isOver, true)) return;
        LoadPanel::OnLoadingEnd();
        Run(onFail, Localization::Get(key) + (why.empty() ? "" : join + Localization::Get(why)));
    };
    // A platform may never answer, and nobody can tap meanwhile. But whoever looks for his password needs time, and not every
    // platform keeps the game in the background for so long.
    constexpr float patience = 300;
    // Never cancelled: after an answer it still fires, and isOver keeps it from calling onFail.
    Game().RunLater(patience, [=] { fail(LocalizationKeys::TimeOut, ""); });
    switch (platform) {
        case SocialPlatformEnum::FACEBOOK: {
            const auto logIn = [=] {
                // A user who is already signed in is taken as he is, without asking him again. An
                // empty id doesn't count, and leads to a new log-in.
                if (FBcalling::isLogin() && !FBcalling::mFBID.empty()) return succeed(FBcalling::mFBID, "", "");
                FBcalling::LoginCallback = [=](bool ok, const std::string& id) {
                    if (!ok && FBcalling::isLogin()) return;  // all the same; this is told next
                    FBcalling::LoginCallback = nullptr;
                    ok ? succeed(id, "", "") : fail(LocalizationKeys::SignInFail_Facebook, "");
                };
                // Comes after the callback is in place, so an answer given during this very call
                // isn't lost.
                FBcalling::LoginPress();
            };
            // The log-in waits until the start-up reports success. If that fails, its own text is
            // dropped and the user gets the same message as for a failed log-in.
            return FBcalling::StartInit(logIn, [=](const std::string&) { fail(LocalizationKeys::SignInFail_Facebook, ""); });
        }
        case SocialPlatformEnum::GOOGLEPLAY:
            // The one string has two meanings: the user's id when ok is true, otherwise the
            // reason, which fail looks up and adds to the message.
            return SocialManager::Login([=](bool ok, const std::string& idOrError) {
                ok ? succeed(idOrError, "", "") : fail(LocalizationKeys::SignInFail_GooglePlay, idOrError);
            });
        case SocialPlatformEnum::APPLEID:
            // The only platform here that can bring a token and a code: succeed is handed over as
            // it stands and receives all three strings.
            return AppleAuthHelper::Instance->StartAppleSignInSequence(
                succeed, [=](const std::string& why) { fail(LocalizationKeys::SignInFail_AppleID, why); });
        // Also takes NONE when it comes from GetSocialID. The timer is already running, so isOver
        // has to be set by hand; otherwise onFail would be called a second time after 300 seconds.
        default:
            *isOver = true;
            LoadPanel::OnLoadingEnd();
            Run(onFail, "Invalid Social Platfrom " + Name(platform));
    }
}

void GameManagerAccount::GetSocialID(SocialPlatformEnum platform, Then<std::string, std::string, std::string> onSuccess, FailText onFail) {
    SignIn(platform, " ", std::move(onSuccess), std::move(onFail));
}

// Does nothing for APPLEID or any other platform.
void GameManagerAccount::SignOut(SocialPlatformEnum platform) {
    if (platform == SocialPlatformEnum::FACEBOOK) FBcalling::LogOutPress();
    if (platform == SocialPlatformEnum::GOOGLEPLAY) SocialManager::Logout();
}

void GameManagerAccount::BindAccount(SocialPlatformEnum platform, Done onSuccess, FailText onFail) {
    // No platform, or a number outside the enum, counts as success: the caller goes on with
    // nothing signed in or bound.
    if (platform == SocialPlatformEnum::NONE || !IsDefined(platform)) return Run(std::move(onSuccess));
    SignIn(
        platform, "\n",
        [=, this](const std::string& id, const std::string& token, const std::string& code) {
            BindSocialPlatform(platform, id, onSuccess, onFail, token, code);
        },
        onFail);
}

void GameManagerAccount::BindSocialPlatform(SocialPlatformEnum platform, const std::string& socialID, Done onSuccess, FailText onFail,
                                            const std::string& idToken, const std::string& authCode) {
    Network().BindSocialPlatform(Ask<BindSocialReplyObj>(
                                     F::BindPlatform, "社交平台綁定", [=](const auto&) { Run(onSuccess); },
                                     [=](APIRequestFunc func, APIError error) {
                                         // It belongs to another player, and the next attempt would name him again.
                                         if (error == APIError::SocialIdAlreadyBind) SignOut(platform);
                                         // Callers of the binding get a finished text in place of
                                         // the error code, so they can't tell the kinds of failure
                                         // apart.
                                         Run(onFail, GameText::APIFuncError(func, error));
                                     }),
                                 platform, socialID, Proofs(idToken, authCode));
}

void GameManagerAccount::UnBindSocialPlatfrom(SocialPlatformEnum platform, Done onSuccess, Fail onFail) {
    Network().UnBindSocialPlatform(Ask<BaseReplyObj>(
                                       F::UnBindPlatform, "解除社交平台綁定", [=](const auto&) { Run(onSuccess); }, onFail),
                                   platform);
}

void GameManagerAccount::GetLoginInfoViaSocialPlatfrom(SocialPlatformEnum platform, const std::string& id,
                                                       Then<dbLoginInfo, SocialPlatformEnum, std::string> onSuccess, Fail onFail,
                                                       bool isLogin, const std::string& idToken, const std::string& authCode) {
    // The platform and id given to onSuccess are those of the question, not of the reply, so the
    // receiver can go on to use them, for instance to bind them to a new account.
    Network().GetLoginFromSocialPlatform(
        Ask<GetLoginInfoReplyObj>(
            F::GetLoginFromPlatform, "", [=](const auto& reply) { Run(onSuccess, reply.logininfo, platform, id); }, onFail),
        platform, id, isLogin, Proofs(idToken, authCode));
}

bool GameManagerAccount::IsSocialPlatformBinded(SocialPlatformEnum socialPlatform) {
    // Asks nothing of the server: it searches the list held in serverData, so the answer is only
    // as recent as that list.
    for (const dbLoginPlatformInfo& info : Network().serverData.loginPlatformInfos)
        if (info.PLY_SocialPlatform == socialPlatform) return true;
    return false;
}

// ---- the code that moves an account to another device ----

void GameManagerAccount::GetExistingTranferCode(Done onSuccess, Fail onFail) {
    Network().GetTransferCode(Ask<GetTransferCodeReplyObj>(
        F::GetTransferCode, "搜尋現有轉移碼", [=](const auto&) { Run(onSuccess); }, onFail));
}

void GameManagerAccount::GetNewTransferCode(Then<std::string, DateTime> onSuccess, Fail onFail) {
    // Passes the code and its expiry on, while GetExistingTranferCode gives its caller nothing but
    // the signal that the reply came.
    Network().NewTransferCode(Ask<GetTransferCodeReplyObj>(
        F::NewTransferCode, "申請轉移碼",
        [=](const auto& reply) { Run(onSuccess, reply.transfercode.TransferCode, reply.transfercode.ExpireDate); }, onFail));
}

void GameManagerAccount::TransferCodeLogin(const std::string& code, Done onSuccess, Fail onFail) {
    Network().UseTransferCodeGetLogin(Ask<GetLoginInfoReplyObj>(
                                          F::UseTransferCodeGetLogin, "轉移碼登入",
                                          [=](const auto& reply) {
                                              // Done before onSuccess, so whatever that starts no
                                              // longer finds a battle session stored for this
                                              // player. The id comes from the reply, since the
                                              // code alone doesn't tell whose account it is.
                                              Game().DeleteBattleSessionOf(reply.logininfo.PLY_ID);
                                              Run(onSuccess);
                                          },
                                          onFail),
                                      code);
}

// Depends on the version of the app as well as on the server's settings, so two versions may get
// different answers.
bool GameManagerAccount::IsTransferCodeOn() { return Network().serverData.configGame.IsTransferCodeOn(TheEngine().Device.AppVersion); }

// ---- the player's own ----

void GameManagerAccount::AccountNameChange(const std::string& newName, Done onSuccess, Done onFail) {
    // The failure callback takes no arguments: the caller learns that the change failed, but not
    // why.
    Network().ChangeName(Ask<ChangeNameReplyObj>(
                             F::ChangeName, "改名換姓中",
                             [=](const auto&) {
                                 Game().Show(GameChange::PlayerName);
                                 Run(onSuccess);
                             },
                             [=](APIRequestFunc, APIError) { Run(onFail); }),
                         newName);
}

void GameManagerAccount::SetRepresentativeCharacter(const dbPlayerCharacter& playerChar, Done onSuccess, Fail onFail) {
    // Only the character's id and its skill are sent; the other fields of the record play no part.
    Network().SetRepresentativeCharacter(Ask<SetRepresentativeCharacterReplyobj>(
                                             F::SetRepresentativeCharacter, "更改代表角色", [=](const auto&) { Run(onSuccess); }, onFail),
                                         playerChar.PCR_ID, playerChar.PCR_CharacterSkill);
}

void GameManagerAccount::RedeemPromoCode(const std::string& promoCode, Done onSuccess, Fail onFail) {
    Network().RedeemPromoCode(Ask<RedeemPromoCodeReplyObj>(
                                  F::RedeemPromoCode, "推廣碼獎勵", [=](const auto&) { Run(onSuccess); }, onFail),
                              promoCode);
}

}  // namespace sorvane
