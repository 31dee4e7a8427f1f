/*
 * Stores the account's records as replies bring them, tells the current time and answers questions
 * about stamina. The time runs on from what SetServerTime stored last, and from the device's clock
 * before that. Stamina is worked out by playerInfo from this time and from Rules, which gathers
 * the configuration and the month card.
 */
#include "server/records/ServerData.h"

#include <algorithm>

#include "foundation/DateTimeExtension.h"
#include "model/VersionData.h"

// The account, the clock and stamina. Each other family of operations has a file of its own.
namespace sorvane {

ServerData::ServerData(const Clock& clock, const DataPathManager& paths) : clock_(clock), paths_(paths) { LoadMailTextFromFile(); }
// Defined here because the header only declares the type VersionData, and the unique_ptr needs it
// complete to delete it.
ServerData::~ServerData() = default;

void ServerData::SetconfigGame(dbConfigGame config) {
    configGame = std::move(config);
    IsConfigGameKnown = true;
}
void ServerData::SetconfigServer(dbConfigServer config) { configServer = std::move(config); }
void ServerData::SetplayerInfo(dbPlayerInfo player) { playerInfo = std::move(player); }
void ServerData::SetloginPlatformInfos(std::vector<dbLoginPlatformInfo> list) { loginPlatformInfos = std::move(list); }
void ServerData::AddloginPlatformInfo(const dbLoginPlatformInfo& record) { loginPlatformInfos.push_back(record); }
void ServerData::SettransferCode(dbTransferCode code) { dbtransfercode = std::move(code); }
void ServerData::SetiAPLists(std::vector<dbIAPList> list) { iAPLists = std::move(list); }
void ServerData::SetiAPRecords(std::vector<dbInappBuy> list) { iAPRecords = std::move(list); }

void ServerData::SetconfigDataVersion(const dbConfigDataVersion& version) {
    // Destroys the former set, so pointers into its tables end here. The type is qualified because
    // the member of the same name hides it.
    VersionData = std::make_unique<sorvane::VersionData>();
    VersionData->Version = version.DataVersion;
    configGame.DataVersion = version.DataVersion;  // new tables may have come out since the game was started
}

void ServerData::SetloginInfo(dbLoginInfo login) {
    dbtransfercode.reset();  // it may be another account's
    loginInfo = std::move(login);
    // Must follow the assignment above, since the mail file belongs to the player who is signed
    // in.
    LoadMailFromFile();
    LoadMailTextFromFile();
}

void ServerData::SetBattleFlag(int pcrID, dbPlayerInfo::BattleFlag flag) {
    playerInfo.PLY_BattlePCR_ID = pcrID;
    playerInfo.PLY_BattleFlag = flag;
}

void ServerData::RemoveloginPlatformInfo(SocialPlatformEnum platform) {
    std::erase_if(loginPlatformInfos, [&](const dbLoginPlatformInfo& record) { return record.PLY_SocialPlatform == platform; });
}

void ServerData::AddGold(int v) {
    playerInfo.PLY_Gold += v;
    // Calling an empty std::function throws, hence the test.
    if (UIRefresh_FreeGold) UIRefresh_FreeGold(playerInfo.PLY_Gold);
}

DateTime ServerData::Now() const {
    if (!mServerTime) return DateTimeWithZoneHK::Now(clock_);
    // If the server told 12:00:00 when the device counted 100 seconds, then at 160, with 30
    // seconds of background time, this gives 12:01:30.
    return *mServerTime + TimeSpan::FromSeconds(clock_.Seconds() - ClientServerTimePoint + ClientBackGroundCorrectionTime);
}

// The clientTime must be a reading of the same counter as clock_.Seconds(). The background time
// starts over because the new server time already includes it.
void ServerData::SetServerTime(DateTime servertime, double clientTime) {
    mServerTime = servertime;
    ClientServerTimePoint = clientTime;
    ClientBackGroundCorrectionTime = 0;
}

void ServerData::SetBackGroundTime(DateTime start, DateTime end) {
    // Stays add up until the next SetServerTime. One that seems to end before it began counts as
    // 0, so it cannot turn the time back.
    ClientBackGroundCorrectionTime += std::max((end - start).TotalSeconds(), 0.0);
}

// The pointers lead into this cache's own optionals and are null without a card. Use the result at
// once, before either card is replaced.
StaminaRules ServerData::Rules() const {
    return {configGame, PlayerMonthCardLastActive ? &*PlayerMonthCardLastActive : nullptr,
            MonthCardLastActive ? &*MonthCardLastActive : nullptr};
}

int ServerData::GetStamina(DateTime t) const { return playerInfo.GetCurrentStaminaPoint(t, Rules()) + playerInfo.PLY_StaminaValueAddon; }
int ServerData::GetCurrentStamina() const { return GetStamina(Now() - TimeSpan::FromSeconds(2)); }
int ServerData::GetMaxStamina() const { return dbPlayerInfo::GetNaturalMaxStamina(Now(), Rules()); }
int ServerData::GetRecoverStaminaPeriod() const { return dbPlayerInfo::GetRecoverStaminaPeriod(Now(), Rules()); }
bool ServerData::CanAddStamina() const { return playerInfo.CanAddStamina(Now(), Rules()); }
bool ServerData::UpdateNaturalMaxStamina(int diff) { return playerInfo.UpdatePlayerMaxNaturalStamina(diff, Now(), Rules()); }

bool ServerData::UpdateStamina(int change) {
    const bool isDone = playerInfo.UpdatePlayerStamina(change, Now(), Rules());
    // Listeners are told even when the change was refused.
    if (UIRefresh_Stamina) UIRefresh_Stamina(GetCurrentStamina());
    return isDone;
}

void ServerData::SyncStamina(DateTime fullTime, int addon) {
    SetStamina(fullTime, addon);
    if (UIRefresh_Stamina) UIRefresh_Stamina(GetCurrentStamina());
}

void ServerData::SetStamina(DateTime time, int overamount) {
    playerInfo.PLY_FullStaminaTime = time;
    playerInfo.PLY_StaminaValueAddon = overamount;
}

}  // namespace sorvane
