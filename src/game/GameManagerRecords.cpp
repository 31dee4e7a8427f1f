#include <algorithm>
#include <cmath>
#include <map>

#include "engine/Device.h"
#include "engine/Engine.h"
#include "engine/SceneObject.h"
#include "engine/services/Services.h"
#include "foundation/DataPathManager.h"
#include "foundation/NumberText.h"
#include "game/AppReviewRec.h"
#include "game/DeviceRecords.h"
#include "game/GameManager.h"
#include "model/ActionType.h"
#include "model/GameData.h"
#include "model/ItemData.h"
#include "model/LanguageE.h"
#include "model/RegionData.h"
#include "model/SinglePlayerData.h"
#include "model/TournamentData.h"
#include "server/client/ClientData.h"
#include "server/client/NetworkManager.h"
#include "simulation/BattleRewards.h"
#include "simulation/Selections.h"
#include "tables/Localization.h"

namespace sorvane {

namespace {

// Of the phone's system, as the game stores them.
const std::map<int, LanguageE> storedLanguages = {{10, LanguageE::EN}, {40, LanguageE::CN}, {41, LanguageE::ZH}};
constexpr const char* kLanguageFile = "language.dat";

using Marks = OrderedSet<int>;        // what was looked at
using Flags = OrderedMap<int, bool>;  // whether it was
const std::string talents = "NewTalentFlag", items = "NewItemFlag", regions = "NewRegionFlag", tournaments = "NewTournamentFlag",
                  combatSkills = "NewCombatSkillFlag", romances = "NewRomanceFlag", generalActions = "NewGeneralActionFlag",
                  actionTypes = "NewActionTypeFlag";

std::filesystem::path Folder() { return NetworkManager::Instance->Paths().persistentDataPath(); }
int StoredLanguage() { return Folder().empty() ? 0 : LocalData::LoadData<int>(Folder(), kLanguageFile).value_or(0); }

// Talents and items are the player's, all else is the character's who is being raised.
std::string FileOf(const std::string& record) {
    const bool isPlayers = record == talents || record == items;
    const SinglePlayerData* player = SinglePlayerData::Instance;
    const int character = player && player->CharData ? player->CharData->CharID : 0;
    return ToText(Server().playerInfo.PLY_ID) + "_" + (isPlayers ? "" : ToText(character) + "_") + record + ".log";
}

template <class Map>
bool AnyKey(const Map& map, const std::function<bool(int)>& holds) {
    return std::any_of(map.begin(), map.end(), [&](const auto& entry) { return holds(entry.first); });
}

}  // namespace

const RecordInfo& RecordOf(const AppReviewRec*) {
    using R = AppReviewRec;
    static const RecordInfo info = Record<R>(
        "AppReviewRec", {{"UserID", &R::UserID}, {"LastRequestTime", &R::LastRequestTime}, {"TotalRequestCount", &R::TotalRequestCount}});
    return info;
}

// ---- language ----

LanguageE GameManager::GetCurrentLauguage() {
    Localization* texts = Localization::Current();
    return (texts ? Parse<LanguageE>(texts->Language()) : std::nullopt).value_or(LanguageE::ZH);
}

LanguageE GameManager::LoadLanguageSetting() {
    if (const auto stored = storedLanguages.find(StoredLanguage()); stored != storedLanguages.end()) return stored->second;
    const std::string& device = TheEngine().Device.Language;
    return device.starts_with("zh-CN") || device.starts_with("zh-Hans") || device.starts_with("zh-SG") ? LanguageE::CN : LanguageE::ZH;
}

bool GameManager::HasLanguageSettings() { return storedLanguages.contains(StoredLanguage()); }

void GameManager::SetLanguage(LanguageE language, bool ReturnLoginScreen) {
    for (const auto& [number, stored] : storedLanguages)
        if (stored == language) Records().Set(kLanguageFile, number);
    ApplyLanguage(language);
    if (ReturnLoginScreen) ForceReturnLoginScreen();
}

void GameManager::ApplyLanguage(LanguageE language) {
    NetworkManager::Instance->SetLanguage(language);
    MultiLanguageString::SetLanuage(language);
    if (Localization* texts = Localization::Current()) texts->SetLanguage(Name(language));
}

// Names are the same text in every language.
std::string GameManager::LocalizePlayerName(const std::string& input, bool) const { return input; }

// ---- the character's log, and when the player was asked to rate the game ----

void GameManager::SaveNotificationLog(int CharID, const std::vector<NotificationLog>& logs) {
    Records().Set(ToText(Server().playerInfo.PLY_ID) + "_" + ToText(CharID) + ".log", logs);
}

std::vector<NotificationLog> GameManager::LoadNotifcationLog(int CharID) {
    return Records().Get<std::vector<NotificationLog>>(ToText(Server().playerInfo.PLY_ID) + "_" + ToText(CharID) + ".log");
}

void GameManager::SaveInAppReviewRecord(const AppReviewRec& record) {
    Records().Set(NetworkManager::Instance->user_id() + "_IAR.dat", record);
}

std::optional<AppReviewRec> GameManager::LoadInApReviewRecord() {
    return Records().Find<AppReviewRec>(NetworkManager::Instance->user_id() + "_IAR.dat");
}

// ---- what the player has looked at ----

bool GameManager::IsInspected(const std::string& record, int ID) { return Records().Get<Marks>(FileOf(record)).contains(ID); }

bool GameManager::Inspect(const std::string& record, int ID) {
    Marks marks = Records().Get<Marks>(FileOf(record));
    if (!marks.insert(ID).second) return false;
    Records().Set(FileOf(record), std::move(marks));
    return true;
}

bool GameManager::HasTalentBeenInspected(int ID) { return IsInspected(talents, ID); }
bool GameManager::MarkInspectedTalent(int ID, bool) { return Inspect(talents, ID); }
bool GameManager::HasRegionBeenInspected(int ID) { return IsInspected(regions, ID); }
bool GameManager::MarkInspectedRegion(int ID, bool) { return Inspect(regions, ID); }
bool GameManager::HasTournamentBeenInspected(int ID) { return IsInspected(tournaments, ID); }
bool GameManager::MarkInspectedTournament(int ID, bool) { return Inspect(tournaments, ID); }
bool GameManager::HasCombatSkillBeenInspected(int ID) { return IsInspected(combatSkills, ID); }
bool GameManager::MarkInspectedCombatSkill(int ID, bool) { return Inspect(combatSkills, ID); }
bool GameManager::HasRomanceBeenInspected(int ID) { return IsInspected(romances, ID); }
bool GameManager::MarkInspectedRomance(int ID, bool) { return Inspect(romances, ID); }
bool GameManager::HasGeneralActionBeenInspected(int ID) { return IsInspected(generalActions, ID); }
bool GameManager::MarkInspectedGeneralAction(int ID, bool) { return Inspect(generalActions, ID); }

bool GameManager::IsFlagSet(const std::string& record, int ID) {
    const Flags flags = Records().Get<Flags>(FileOf(record));
    const bool* flag = Find(flags, ID);
    return flag && *flag;
}

bool GameManager::HasItemBeenInspected(int ItemID) { return IsFlagSet(items, ItemID); }

void GameManager::SetFlags(const std::string& record, const std::vector<int>& IDs, bool HasInspected) {
    if (IDs.empty()) return;
    Flags flags = Records().Get<Flags>(FileOf(record));
    for (const int id : IDs) flags[id] = HasInspected;
    Records().Set(FileOf(record), std::move(flags));
}

void GameManager::MarkInspectedItem(int ItemID, bool HasInspected) { SetFlags(items, {ItemID}, HasInspected); }

void GameManager::SetNewItemAlert(const std::vector<NetworkItem>& newItems) {
    std::vector<int> ids;
    for (const NetworkItem& item : newItems)
        if (item.Type == NetworkItemEnum::Item) ids.push_back(item.ID);
    SetFlags(items, ids, false);
}

bool GameManager::HasActionBeenInspected(const CharData& charData, ActionType actionType) {
    // Nothing to choose from is nothing new.
    if (actionType == ActionType::GetQuest && charData.QuestSelection.empty()) return true;
    if (actionType == ActionType::BookPurchase && charData.BookSelections.empty()) return true;
    if (actionType == ActionType::JobChange && charData.JobChangeSelections.empty()) return true;
    return IsFlagSet(actionTypes, static_cast<int>(actionType));
}

void GameManager::MarkInspectedAction(ActionType actionType, bool HasInspected) {
    SetFlags(actionTypes, {static_cast<int>(actionType)}, HasInspected);
}

void GameManager::SetNewActionAlert(const std::vector<ActionType>& types) {
    std::vector<int> ids;
    for (const ActionType type : types) ids.push_back(static_cast<int>(type));
    SetFlags(actionTypes, ids, false);
}

// ---- what is new to the player ----

bool GameManager::HasNewTalentAlert() {
    const auto& unlocked = Server().UnlockedTalents;
    return std::any_of(unlocked.begin(), unlocked.end(),
                       [this](const dbPlayerUnlockTalent& talent) { return !HasTalentBeenInspected(talent.PUT_TalentID); });
}

bool GameManager::HasRegionAlert(const CharData& charData) {
    for (const auto& [id, region] : *Tables().RegionDataDict)
        if (charData.Veterancy >= region->VeterancyRequirement && !HasRegionBeenInspected(id)) return true;
    return false;
}

bool GameManager::HasNewTournamentAlert(const CharData& charData) {
    for (const auto& [id, tournament] : *Tables().TournamentDict)
        if (!charData.TournamentData.contains(id) && GameSystem::HasTournamentBegin(charData, *tournament) &&
            !GameSystem::HasTournamentExpired(charData, *tournament) && !HasTournamentBeenInspected(id))
            return true;
    return false;
}

bool GameManager::HasNewInnerStrengthAlert(const CharData& charData) {
    return AnyKey(charData.InnerStrengths, [this](int id) { return !HasCombatSkillBeenInspected(id); });
}
bool GameManager::HasNewFoundationTechAlert(const CharData& charData) {
    return AnyKey(charData.FoundationTechs, [this](int id) { return !HasCombatSkillBeenInspected(id); });
}
bool GameManager::HasNewSpecialStrikeAlert(const CharData& charData) {
    return AnyKey(charData.SpecialStrikes, [this](int id) { return !HasCombatSkillBeenInspected(id); });
}
bool GameManager::HasNewCombatSkillAlert(const CharData& charData) {
    return HasNewInnerStrengthAlert(charData) || HasNewFoundationTechAlert(charData) || HasNewSpecialStrikeAlert(charData);
}
bool GameManager::HasNewRomanceAlert(const CharData& charData) {
    return AnyKey(charData.RomanceProgress, [this](int id) { return !HasRomanceBeenInspected(id); });
}

bool GameManager::HasNewGeneralActionAlert(const CharData& charData, ActionType actionType) {
    const bool hasOptions =
        (actionType >= ActionType::Slackoff && actionType <= ActionType::TakeLeave) || actionType == ActionType::Leisure;
    if (!hasOptions) return false;
    const std::vector<int> options = GameSystem::GetActionOption(Tables(), charData, actionType);
    return std::any_of(options.begin(), options.end(), [this](int id) { return !HasGeneralActionBeenInspected(id); });
}

// ---- what the phone tells while the game is away ----

namespace {

constexpr int LocalNoteID_FullStamina = 10001, LocalNoteID_Gacha = 10002, LocalNoteID_NoLogin = 10003;
// Seconds that a note waits at the least.
constexpr int FullStamina_MininumTime = 1800, Gacha_MininumTime = 21600;

// In place of an earlier one with this id.
void Schedule(int id, const char* title, const char* text, const char* channel, double seconds) {
    Notifications& notes = *TheEngine().Services.Notifications;
    notes.Cancel(id);
    if (seconds > 0)
        notes.Schedule({id, Localization::Get(title), Localization::Get(text), channel, static_cast<int64_t>(std::ceil(seconds * 1000))});
}

}  // namespace

void GameManager::InitLocalNotification() {
    Notifications& notes = *TheEngine().Services.Notifications;
    notes.SetEnabled(true);
    notes.Init(Object().Name());
    notes.CancelAll();
    notes.CreateChannel("提示", "提示");
}

void GameManager::SetLocalNoteOnApplication() {
    const NetworkManager& network = *NetworkManager::Instance;
    const double untilFull = (network.serverData.playerInfo.PLY_FullStaminaTime - network.GetServerTimeAction()).TotalSeconds();
    Schedule(LocalNoteID_FullStamina, "FullStaminaTitle", "FullStaminaMessage", "提示",
             untilFull > 0 ? std::max<double>(FullStamina_MininumTime, untilFull) : 0);
    int untilDraw = 0;
    const bool hasFreeDraw = GetDailyAdsRemainCount(AdsUsage::GachaCost_Once, FreeGachaAdsUsageID, untilDraw) > 0;
    Schedule(LocalNoteID_Gacha, "FreeGachaTitle", "FreeGachaMessage", "提示", hasFreeDraw ? std::max(Gacha_MininumTime, untilDraw) : 0);
    Schedule(LocalNoteID_NoLogin, "NoLoginTitle", "NoLoginMessage", "default", 72 * 3600);
}

}  // namespace sorvane
