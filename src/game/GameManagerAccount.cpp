#include "engine/Engine.h"
#include "foundation/Clock.h"
#include "game/Requests.h"
#include "server/client/AccountReplies.h"
#include "server/client/ConfigReplies.h"

namespace sorvane {

void GameManager::GetServerConfig(Done OnSuccess, Fail OnFail) {
    NetworkManager::Instance->GetConfigServerAction(Ask<GetConfigServerReplyobj>(
        F::Get_Config_Server, "伺服器設定", [=](const auto&) { Run(OnSuccess); }, OnFail));
}

void GameManager::GetGameConfig(Done OnSuccess, Fail OnFail) {
    NetworkManager::Instance->GetConfig(Ask<GetConfigReplyobj>(
        F::Get_Config, "遊戲設定", [=](const auto&) { Run(OnSuccess); }, OnFail));
}

void GameManager::SyncServerClock(Done OnSuccess, Fail OnFail) {
    NetworkManager::Instance->SyncClockAction(Ask<SyncClockReplyObj>(
        F::SyncClock, "時間同步",
        [=, this](const auto&) {
            LastSyncTime = TheEngine().Time();
            Run(OnSuccess);
        },
        OnFail));
}

void GameManager::GetLoginAccountInfo(Done OnSuccess, Fail OnFail) {
    NetworkManager::Instance->LoginAction(Ask<LoginActionReplyObj>(
        F::Login, "登入", [=](const auto&) { Run(OnSuccess); }, OnFail));
}

void GameManager::GetOtherData(Done OnSuccess, Fail OnFail) {
    NetworkManager::Instance->GetOtherData_Daily(Ask<GetOtherData_DailyReplyObj>(
        F::GetOtherData_Daily, "每日資料", [=](const auto&) { Run(OnSuccess); }, OnFail));
}

void GameManager::StartNewAccountRegistration(const std::string& NewAccountName) {
    NetworkManager::Instance->RegisterActionMono(Ask<RegisterReplyObj>(
                                                     F::CreatePlayer, "註冊",
                                                     [this](const auto&) {
                                                         Show(GameChange::PlayerName);
                                                         StartGameLogin();
                                                     },
                                                     FailMessage("")),
                                                 NewAccountName, NetworkManager::Instance->GetLanguage());
}

}  // namespace sorvane
