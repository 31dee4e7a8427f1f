/*
 * Turns account operations into a request code with arguments for Send, and defines how some
 * replies change the player's identity and the cache. Such a change comes in one of two ways: as a
 * step that the requesting method passes to Send, or as code of the reply type, as in the second
 * half. The identity held by the manager and the loginInfo in serverData are separate copies, so a
 * path that must change both calls setUserData as well as a ServerData setter.
 */
#include "foundation/StringExtension.h"
#include "model/APIRequestFunc.h"
#include "server/client/AccountReplies.h"
#include "server/client/NetworkManager.h"

// Requests that concern the account.

namespace sorvane {

using namespace StringExtension;
using F = APIRequestFunc;

namespace {

// The order is system, model, identifier, which differs from the order in DeviceTexts;
// RegisterAction fills the same type alike. The values are all texts, so two swapped ones would
// still compile.
DeviceDetails DetailsOf(const DeviceTexts& device) { return {device.OperatingSystem, device.Model, device.UniqueIdentifier}; }

}  // namespace

// The extra encoding belongs to this way in only: a direct call of RegisterAction puts the name
// into the request as given.
void NetworkManager::RegisterActionMono(Listener<RegisterReplyObj> listener, const std::string& name, LanguageE langID) {
    // A name that looks encoded is encoded once more, so that it reads back as it was typed.
    const bool looksEncoded = !TryUTF8Decode(name, "").empty();
    const DeviceTexts& device = environment_.device;
    RegisterAction(std::move(listener), looksEncoded ? UTF8Encode(name) : name, device.OperatingSystem, device.Model,
                   device.UniqueIdentifier, langID);
}
void NetworkManager::RegisterAction(Listener<RegisterReplyObj> listener, const std::string& name, const std::string& os,
                                    const std::string& model, const std::string& deviceId, LanguageE langID) {
    Send(std::move(listener), F::CreatePlayer, CreatePlayerRequest{.Name = name, .Device = {os, model, deviceId}, .Language = langID});
}
void NetworkManager::LoginAction(Listener<LoginActionReplyObj> listener) {
    Send(std::move(listener), F::Login, DetailsOf(environment_.device));
}
void NetworkManager::GetLoginFromSocialPlatform(Listener<GetLoginInfoReplyObj> listener, SocialPlatformEnum platform,
                                                const std::string& socialid, bool login, const std::vector<std::string>& otherdata) {
    Send(
        std::move(listener), F::GetLoginFromPlatform,
        GetLoginFromPlatformRequest{
            .Platform = platform, .SocialID = socialid, .Device = DetailsOf(environment_.device), .LogsIn = login, .OtherData = otherdata});
}
void NetworkManager::BindSocialPlatform(Listener<BindSocialReplyObj> listener, SocialPlatformEnum platform, const std::string& socialid,
                                        const std::vector<std::string>& otherdata) {
    Send(std::move(listener), F::BindPlatform, BindPlatformRequest{.Platform = platform, .SocialID = socialid, .OtherData = otherdata});
}
void NetworkManager::UnBindSocialPlatform(Listener<BaseReplyObj> listener, SocialPlatformEnum platform) {
    // The reply brings no data of its own, so the step works from the argument. It runs in a later
    // frame and therefore holds a copy of the platform.
    Send(std::move(listener), F::UnBindPlatform, {platform}, [=, this](const auto&) { serverData.RemoveloginPlatformInfo(platform); });
}
void NetworkManager::SetUserPassword(Listener<BaseReplyObj> listener, const std::string& password) {
    // The capture copies the text behind the reference, which may be gone when the reply comes.
    // Only the cached loginInfo changes; password_ of the manager stays as it is.
    Send(std::move(listener), F::SetUserPassword, {password}, [=, this](const auto&) { serverData.loginInfo.PLY_UserPassword = password; });
}
void NetworkManager::GetTransferCode(Listener<GetTransferCodeReplyObj> listener) { Send(std::move(listener), F::GetTransferCode); }
void NetworkManager::NewTransferCode(Listener<GetTransferCodeReplyObj> listener) { Send(std::move(listener), F::NewTransferCode); }
void NetworkManager::UseTransferCodeGetLogin(Listener<GetLoginInfoReplyObj> listener, const std::string& code) {
    // This device takes the account over.
    Send(std::move(listener), F::UseTransferCodeGetLogin, UseTransferCodeRequest{.Code = code, .Device = DetailsOf(environment_.device)},
         [this](const GetLoginInfoReplyObj& reply) {
             // GetLoginInfoReplyObj also answers GetLoginFromSocialPlatform, which passes no such
             // step, so taking the account over is tied to this request and not to the reply type.
             const dbLoginInfo& login = reply.logininfo;
             setUserData(login.PLY_ID, login.PLY_Password, login.PLY_Name, true);
         });
}
void NetworkManager::ChangeName(Listener<ChangeNameReplyObj> listener, const std::string& playername) {
    Send(std::move(listener), F::ChangeName, {EncodedText(playername)});
}
void NetworkManager::GetLoginGiftDictionary(Listener<GetLoginGiftDictionary_ReplyObj> listener, int step) {
    Send(std::move(listener), F::GetLoginGiftDictionary, {step});
}
void NetworkManager::LogoutOtherDevices(Listener<LogoutOtherDevicesReplyObj> listener) { Send(std::move(listener), F::LogoutOtherDevices); }
void NetworkManager::Complete_Tutorial_Step(Listener<Complete_Tutorial_Step_ReplyObj> listener, int step) {
    Send(std::move(listener), F::Complete_Tutorial_Step, {step});
}
void NetworkManager::GetOtherData_Daily(Listener<GetOtherData_DailyReplyObj> listener) { Send(std::move(listener), F::GetOtherData_Daily); }
void NetworkManager::RedeemPromoCode(Listener<RedeemPromoCodeReplyObj> listener, const std::string& promoCode) {
    // Base64 keeps punctuation out of the argument: the code A,B travels as QSxC.
    Send(std::move(listener), F::RedeemPromoCode, {Base64Encode(promoCode)});
}

// ---- what the replies change ----

void NewLogin::UpdateToServer(NetworkManager& server) const {
    server.setUserData(dbLoginInfo.PLY_ID, dbLoginInfo.PLY_Password, dbLoginInfo.PLY_Name, true);
}

void OwnAccount::UpdateToServer(NetworkManager& server) const {
    // Whoever asked is answered: anything else would take the player's account from this device. The password may be a new one.
    const bool isOwn = server.user_id().empty() || server.user_id() == ToText(logininfo.PLY_ID);
    // The check stands before the first setter, so a refused reply changes nothing here. With "57"
    // held, id 57 passes and 58 throws; with no id held, any positive id that has a password
    // passes.
    if (!isOwn || logininfo.PLY_ID <= 0 || logininfo.PLY_Password.empty()) throw JsonError("the log-in is another's");
    server.serverData.SetloginInfo(logininfo);
    server.setUserData(logininfo.PLY_ID, logininfo.PLY_Password, logininfo.PLY_Name, true);
    server.serverData.SetloginPlatformInfos(platforms);
    server.serverData.SetplayerInfo(playerInfo);
    server.setSession(logininfo.PLY_Session);
}

void ChangeNameReplyObj::ParseJson(std::string_view payload) {
    // The payload is the encoded name itself, not JSON. The cache thus takes the name from the
    // reply and not from what ChangeName was given.
    name = TryUTF8Decode(payload, "");
    Then([this](ServerData& data) { data.SetPlayerName(name); });
}

void LogoutOtherDevicesReplyObj::ParseStringArray(MessageFields& fields) {
    // A single field is the new password; any other count is read as the daily data.
    if (fields.Count() != 1) return GetOtherData_DailyReplyObj::ParseStringArray(fields);
    std::string password;
    fields.Read(password);
    Then([password](NetworkManager& server) {
        server.serverData.dbtransfercode.reset();  // it was for other devices
        // This has to come before setUserData, which takes the password from the cached loginInfo.
        // Id and name come from there too, as the reply has neither, so loginInfo must be filled
        // by then.
        server.serverData.SetLoginInfoPassword(password);
        const dbLoginInfo& login = server.serverData.loginInfo;
        server.setUserData(login.PLY_ID, login.PLY_Password, login.PLY_Name, true);
    });
}

}  // namespace sorvane
