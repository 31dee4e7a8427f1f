#include "server/client/NetworkManager.h"

#include <algorithm>

#include "foundation/Clock.h"
#include "foundation/Deployment.h"
#include "foundation/Settings.h"
#include "foundation/UnseededRandom.h"
#include "model/APIRequestFunc.h"
#include "model/VersionData.h"
#include "server/client/Attempt.h"
#include "server/client/ConfigReplies.h"

namespace sorvane {

namespace {

constexpr int kAttempts = 2;
constexpr float kShortestPause = 2, kLongestPause = 6;  // seconds after each failed attempt

// Milliseconds: for every step of a connection, and from its start until the answer is there.
struct Limits {
    int timeout = 30000, wait = 30000;
};

Limits LimitsOf(APIRequestFunc func) {
    switch (func) {
        case APIRequestFunc::GetCSVRaw_General:
        case APIRequestFunc::GetCSVRaw_Character: return {90000, 60000};
        default: return {};
    }
}

bool IsOneOf(APIRequestFunc func, auto... all) { return ((func == all) || ...); }

// What the server would do a second time, or refuse, if it were asked in a new message; and what nobody can go on without knowing.
// Uploads, purchases for real money and the log-in have ways of their own.
bool IsDoneOnce(APIRequestFunc func) {
    using enum APIRequestFunc;
    return IsOneOf(func, CreatePlayer, BindPlatform, NewTransferCode, Complete_Tutorial_Step, RedeemPromoCode, RedeemMailsAttachment,
                   DeleteFriendship, RedeemFriendshipDailyReward_All, SendFriendshipReward, SendFriendshipReward_All, RecoverStamina_byItem,
                   RecoverStamina_byGold, RecoverStamina_Ads, BuyItem_ItemBox, BuyShopItem, BuyShopRandomItem, RedeemShopEventPointReward,
                   GaCha, GaCha_Ads, RandomAds_RandomItem, CreateNewCharacter, UseItemCharacterUnlock, UseItemCharacterUnlockExchangeChip,
                   DeleteCharacter, UpgradeCharacter, ExpandPlayerCharacterSlot_ByItem, CharacterBreedFail, CharacterBreedFail_Continue,
                   CharacterBreedEnd, UpdateCharacterAction_Breed_RestartBattle, UpdateCharacterAction_Breed_RestartBattle_OldLogic,
                   UseItem_Breed, UseItem_Breed_OldLogic, RedeemFieldGuideReward, UpgradeSectDepartment, UpgradeSectDepartment_Finish,
                   RedeemSectDepartment_Daily, SetSectDepartment_Skill, SetSectDepartmentAction_Star, SectEventStartBattle,
                   SectEventBattleFinish, AttackSectFriendBoss, AttackSectFriendBossFinish, ExchangeSectExchangeItem);
}

// What a fight or an advert has earned: the player can't ask for it anew, so he isn't told that it failed for want of reception.
bool IsEarned(APIRequestFunc func) {
    using enum APIRequestFunc;
    return IsOneOf(func, RecoverStamina_Ads, GaCha_Ads, RandomAds_RandomItem, UpdateCharacterAction_Breed_RestartBattle,
                   UpdateCharacterAction_Breed_RestartBattle_OldLogic, SectEventBattleFinish, AttackSectFriendBossFinish);
}

// Nothing is escaped in the header, so a text of the device must not hold a mark of the protocol.
std::string WithoutMarks(std::string text) {
    std::replace(text.begin(), text.end(), APIString::D1, ' ');
    std::replace(text.begin(), text.end(), APIString::D2, ' ');
    return text;
}

}  // namespace

struct NetworkManager::Request {
    APIRequestFunc func;
    std::string message;
    std::unique_ptr<BaseReplyObj> (*newReply)();
    std::function<void(const BaseReplyObj&)> onSuccess;
    int slot;

    int attempts = 0;
    std::unique_ptr<Attempt> attempt;  // the one under way, or that failed until the pause after it ends
    bool isPause = false;
    double until = 0;  // when to give the attempt up, or when the pause ends
    std::shared_ptr<BaseReplyObj> reply;
    bool mayBeDone = false;  // the server was reached, and its answer wasn't heard
    bool isInDoubt = false;  // and waits for TryAgain
};

NetworkManager::NetworkManager(Environment environment)
    : serverData(environment.clock, environment.paths),
      environment_(std::move(environment)),
      frame_(environment_.deployment.KeyStrings),
      ip_addr_(BuiltInHost()),
      port_(BuiltInPort()) {
    DeviceTexts& device = environment_.device;
    for (std::string* text : {&device.ApplicationVersion, &device.Model, &device.UniqueIdentifier, &device.OperatingSystem})
        *text = WithoutMarks(std::move(*text));
    Load_PlayerInfo();
}

NetworkManager::~NetworkManager() { Dispose(); }

void NetworkManager::Start(APIRequestFunc func, std::optional<std::string> arguments, std::unique_ptr<BaseReplyObj> (*newReply)(),
                           std::function<void(const BaseReplyObj&)> onSuccess, OnSNotificationDelegate listener) {
    auto request = std::make_unique<Request>();
    request->func = func;
    request->newReply = newReply;
    request->onSuccess = std::move(onSuccess);
    request->slot = listeners_.addListener(std::move(listener));
    if (arguments) {
        request->message = GetHeaderString() + APIString::D1 + ToText(static_cast<int>(func)) + APIString::D1 + *arguments;
        Try(*request);
    } else {
        request->reply = newReply();
        request->reply->Result = ResultEnum::Fail;
        request->reply->Error = APIError::IncorrectData;
    }
    requests_.push_back(std::move(request));
}

void NetworkManager::Try(Request& request) {
    ++request.attempts;
    const Limits limits = LimitsOf(request.func);
    request.until = environment_.clock.Seconds() + limits.wait / 1000.;
    Attempt::Destination to{ip_addr_, ServerPortLookUp(request.func), limits.timeout};
    // Where to go is always asked at the same place, or one wrong answer would hold until the game is closed.
    if (request.func == APIRequestFunc::Get_Config_Server) to.address = BuiltInHost(), to.port = BuiltInPort();
    request.attempt = std::make_unique<Attempt>(environment_.newClient(), frame_, std::move(to), request.message, request.newReply());
}

void NetworkManager::Step() {
    std::erase_if(ending_, [](const auto& attempt) { return attempt->IsDone(); });
    for (auto& request : requests_)
        if (Advance(*request)) finished_.push_back(std::move(request));
    std::erase(requests_, nullptr);
    // Listeners start new requests and may drop all of them.
    while (!finished_.empty()) {
        const std::unique_ptr<Request> request = std::move(finished_.front());
        finished_.pop_front();
        BaseReplyObj& reply = *request->reply;
        if (reply.Result == ResultEnum::Success && request->onSuccess) reply.Then([&](NetworkManager&) { request->onSuccess(reply); });
        reply.ApplyTo(*this);
        listeners_.postDeleteNotification(request->slot, reply);
    }
    if (std::ranges::any_of(requests_, [](const auto& request) { return request->isInDoubt; })) OnDoubt();
}

void NetworkManager::TryAgain() {
    for (auto& request : requests_) request->isInDoubt = false;
}

bool NetworkManager::Advance(Request& request) {
    if (request.reply) return true;
    if (request.isInDoubt) return false;
    const double now = environment_.clock.Seconds();
    if (request.attempt && !request.isPause) {
        const NetClientStatus status = request.attempt->Status();
        if (status == NetClientStatus::None && now <= request.until) return false;
        if (status == NetClientStatus::Complete) {
            if (!request.attempt->IsDone()) return false;
            std::unique_ptr<BaseReplyObj> reply = request.attempt->TakeReply();
            // A garbled answer refuses nothing, nor does one to another request: it is as if nobody had heard it.
            if (reply->Error != APIError::E_801 && reply->func == static_cast<int>(request.func)) {
                request.reply = std::move(reply);
                request.reply->NetClientStatus = status;
                request.attempt.reset();
                return true;
            }
        }
        request.attempt->Reset();
        request.isPause = true;
        request.until = now + environment_.random.Next(kShortestPause, kLongestPause);
    }
    if (now < request.until) return false;
    if (std::exchange(request.isPause, false)) {
        // One that was given up tells only now that it never got through.
        request.mayBeDone |= request.attempt->Status() != NetClientStatus::ConnectionError;
        ending_.push_back(std::move(request.attempt));
    }
    if (request.attempts < kAttempts) {
        Try(request);
        return false;
    }
    if (serverData.configServer) serverData.configServer->PortFail(request.func);
    if (OnDoubt && (request.mayBeDone ? IsDoneOnce(request.func) : IsEarned(request.func))) {
        request.isInDoubt = true;
        request.attempts = 0;
        return false;
    }
    request.reply = request.newReply();
    request.reply->Result = ResultEnum::Fail;
    request.reply->NetClientStatus = NetClientStatus::ReceiveError;
    return true;
}

void NetworkManager::Dispose() {
    listeners_.Dispose();
    for (auto& request : requests_) {
        if (!request->attempt) continue;
        request->attempt->Reset();
        ending_.push_back(std::move(request->attempt));
    }
    requests_.clear();
    finished_.clear();
}

std::string NetworkManager::GetHeaderString() {
    const DeviceTexts& device = environment_.device;
    const std::string fields[] = {
        device.ApplicationVersion,
        serverData.VersionData ? ToText(serverData.VersionData->Version) : "",
        user_id_,
        password_,
        session_,
        ToText(environment_.random.Next(100, 999)),
        os_name_,
        device.Model,
        device.UniqueIdentifier,
        ToText(GetServerTimeAction().Ticks),
        device.OperatingSystem,
        ToText(static_cast<int>(language_)),
    };
    std::string header;
    for (const std::string& field : fields) {
        if (&field != fields) header += APIString::D2;
        header += field;
    }
    return header;
}

std::string NetworkManager::BuiltInHost() const { return environment_.settings.GetString("ServerHost", "localhost"); }
int NetworkManager::BuiltInPort() const { return environment_.settings.GetInt("ServerPort", 5051); }

int NetworkManager::ServerPortLookUp(APIRequestFunc code) const {
    return serverData.configServer ? serverData.configServer->GetPortByFunc(code) : port_;
}

bool NetworkManager::IsOldLogicVersion() const { return serverData.configGame.LogicVersion > GetClientLogicVersion(); }

void NetworkManager::Temp(Listener<BaseReplyObj> listener) { Send(std::move(listener), APIRequestFunc::Unknown); }
void NetworkManager::GenericNetworkConnection_Sample(Listener<StringsReplyObj> listener) {
    Send(std::move(listener), APIRequestFunc::Unknown);
}

// ---- server configuration ----

void NetworkManager::SetConfigServer(const dbConfigServer& record) {
    serverData.SetconfigServer(record);
    ip_addr_ = record.ServerRedirect;
    port_ = record.GetPortByFunc(APIRequestFunc::Unknown);
}

void NetworkManager::GetConfigServerAction(Listener<GetConfigServerReplyobj> callback) {
    Send<GetConfigServerReplyobj>(
        [callback = std::move(callback)](const GetConfigServerReplyobj& reply) {
            if (!callback) return;
            if (reply.NetClientStatus == NetClientStatus::Complete) return callback(reply);
            // Here no answer counts as an empty one.
            GetConfigServerReplyobj empty;
            empty.NetClientStatus = reply.NetClientStatus;
            empty.Parse("");
            callback(empty);
        },
        APIRequestFunc::Get_Config_Server);
}

void NetworkManager::GetConfig(Listener<GetConfigReplyobj> listener) { Send(std::move(listener), APIRequestFunc::Get_Config); }
void NetworkManager::GetServerBusyNotice(Listener<GetServerBusyNoticeReplyObj> listener) {
    Send(std::move(listener), APIRequestFunc::GetServerBusyNotice);
}

void ServerToAsk::UpdateToServer(NetworkManager& server) {
    if (!dbConfigServer.Init(Sort)) throw JsonError("the ranges of ports are malformed");
    server.SetConfigServer(dbConfigServer);
}

}  // namespace sorvane
