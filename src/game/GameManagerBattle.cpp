#include "engine/Engine.h"
#include "foundation/Base64.h"
#include "foundation/DataPathManager.h"
#include "foundation/NumberText.h"
#include "game/DeviceRecords.h"
#include "game/GameManager.h"
#include "model/BattleSession.h"
#include "model/BattleType.h"
#include "server/client/NetworkManager.h"

namespace sorvane {

// ---- the battle in progress, which each player keeps on the device ----

namespace {

std::string GetBattleSessionFileName() {
    return ToBase64(ToText(NetworkManager::Instance->serverData.playerInfo.PLY_ID) + "_Batt") + ".dat";
}

}  // namespace

void GameManager::SaveBattleSession(const BattleSession& battlesession) {
    if (battlesession.Type != BattleType::DevTest) Records().Set(GetBattleSessionFileName(), battlesession);
}

std::optional<BattleSession> GameManager::LoadBattleSession() { return Records().Find<BattleSession>(GetBattleSessionFileName()); }

void GameManager::DeleteBattleSession() { Records().Delete(GetBattleSessionFileName()); }

void GameManager::ResetResumeBattleAttempCount() { TheEngine().Settings.Set("ResumeBattleAttemptCount", 0); }

}  // namespace sorvane
