/*
 * Keeps small records on the device and works out from them what is still new to the player. What
 * was looked at is stored either as a set of ids or as a map from id to flag, in files whose names
 * FileOf builds. The alert methods walk the server's lists, the tables or the character and report
 * the first id without a mark. All reading and writing goes through Records(), which opens the
 * store on first use. The last part schedules the phone's notes and stamps when a note was last
 * given.
 */
#include <algorithm>
#include <cmath>

#include "engine/Device.h"
#include "engine/Engine.h"
#include "engine/SceneObject.h"
#include "engine/services/Services.h"
#include "foundation/DataPathManager.h"
#include "foundation/NumberText.h"
#include "game/AppReviewRec.h"
#include "game/DeviceRecords.h"
#include "game/LocalNoteTimeStamp.h"
#include "game/Requests.h"
#include "model/ActionType.h"
#include "model/GameData.h"
#include "model/ItemData.h"
#include "model/RegionData.h"
#include "model/TournamentData.h"
#include "server/client/ClientData.h"
#include "simulation/BattleRewards.h"
#include "simulation/Selections.h"
#include "tables/Localization.h"

namespace sorvane {

namespace {

using Marks = OrderedSet<int>;        // what was looked at
using Flags = OrderedMap<int, bool>;  // whether it was
// These texts are part of the file names, so changing one leaves the marks stored under the old
// name unread. FileOf also compares against talents and items to choose the form of the name.
const std::string talents = "NewTalentFlag", items = "NewItemFlag", regions = "NewRegionFlag", tournaments = "NewTournamentFlag",
                  combatSkills = "NewCombatSkillFlag", romances = "NewRomanceFlag", generalActions = "NewGeneralActionFlag",
                  actionTypes = "NewActionTypeFlag";

// Talents and items are the player's, all else is the character's who is being raised.
std::string FileOf(const std::string& record) {
    // For player 7 with character 42, items are in 7_NewItemFlag.log and regions in
    // 7_42_NewRegionFlag.log. Without a loaded character the middle part is 0.
    const bool isPlayers = record == talents || record == items;
    const SinglePlayerData* player = SinglePlayerData::Instance;
    const int character = player && player->CharData ? player->CharData->CharID : 0;
    return ToText(Server().playerInfo.PLY_ID) + "_" + (isPlayers ? "" : ToText(character) + "_") + record + ".log";
}

// Looks at the keys alone and stops at the first that holds; an empty map gives false.
template <class Map>
bool AnyKey(const Map& map, const std::function<bool(int)>& holds) {
    return std::any_of(map.begin(), map.end(), [&](const auto& entry) { return holds(entry.first); });
}

}  // namespace

const RecordInfo& RecordOf(const AppReviewRec*) {
    using R = AppReviewRec;
    // Pairs each field's name with its member. Being static, it is built on the first call and the
    // same object is handed out afterwards.
    static const RecordInfo info = Record<R>(
        "AppReviewRec", {{"UserID", &R::UserID}, {"LastRequestTime", &R::LastRequestTime}, {"TotalRequestCount", &R::TotalRequestCount}});
    return info;
}

// Constructor and destructor are defined here because the header only declares DeviceRecords, and
// the unique_ptr needs the complete type to delete it.
GameManagerRecords::GameManagerRecords() = default;
GameManagerRecords::~GameManagerRecords() = default;

DeviceRecords& GameManagerRecords::Records() {
    // The path is asked for once, at the first use; a later change of it would not be noticed.
    if (!records_) records_ = std::make_unique<DeviceRecords>(Network().Paths().persistentDataPath());
    return *records_;
}

const RecordInfo& RecordOf(const LocalNoteTimeStamp*) {
    using R = LocalNoteTimeStamp;
    static const RecordInfo info = Record<R>("LocalNoteTimeStamp", {{"NoteID", &R::NoteID}, {"LastNoteTime", &R::LastNoteTime}});
    return info;
}

// ---- the character's log, and when the player was asked to rate the game ----

void GameManagerRecords::SaveNotificationLog(int charID, const std::vector<NotificationLog>& logs) {
    // The name has no record part, such as 7_42.log, which keeps it apart from the files of
    // FileOf.
    Records().Set(ToText(Server().playerInfo.PLY_ID) + "_" + ToText(charID) + ".log", logs);
}

// Must build the same name as SaveNotificationLog, or the log is not found again.
std::vector<NotificationLog> GameManagerRecords::LoadNotifcationLog(int charID) {
    return Records().Get<std::vector<NotificationLog>>(ToText(Server().playerInfo.PLY_ID) + "_" + ToText(charID) + ".log");
}

void GameManagerRecords::SaveInAppReviewRecord(const AppReviewRec& record) { Records().Set(Network().user_id() + "_IAR.dat", record); }

// Filed under the account's user_id instead of PLY_ID. The optional lets the caller tell a missing
// record from a stored one.
std::optional<AppReviewRec> GameManagerRecords::LoadInApReviewRecord() {
    return Records().Find<AppReviewRec>(Network().user_id() + "_IAR.dat");
}

// ---- what the player has looked at ----

bool GameManagerRecords::IsInspected(const std::string& record, int id) { return Records().Get<Marks>(FileOf(record)).contains(id); }

// Reads the set, adds the id and writes the whole set back. With {3} stored, marking 5 stores {3,
// 5} and gives true; marking 5 again gives false and leaves before anything is written.
bool GameManagerRecords::Inspect(const std::string& record, int id) {
    Marks marks = Records().Get<Marks>(FileOf(record));
    if (!marks.insert(id).second) return false;
    Records().Set(FileOf(record), std::move(marks));
    return true;
}

// The records from here to the general actions are sets, and nothing here takes an id out again.
// Items and action types use flags instead, which can go back to false.
bool GameManagerRecords::HasTalentBeenInspected(int id) { return IsInspected(talents, id); }
bool GameManagerRecords::MarkInspectedTalent(int id, bool) { return Inspect(talents, id); }
bool GameManagerRecords::HasRegionBeenInspected(int id) { return IsInspected(regions, id); }
bool GameManagerRecords::MarkInspectedRegion(int id, bool) { return Inspect(regions, id); }
bool GameManagerRecords::HasTournamentBeenInspected(int id) { return IsInspected(tournaments, id); }
bool GameManagerRecords::MarkInspectedTournament(int id, bool) { return Inspect(tournaments, id); }
// Inner strengths, foundation techs and special strikes share this one record, so an id marked for
// one kind counts as marked for the others too.
bool GameManagerRecords::HasCombatSkillBeenInspected(int id) { return IsInspected(combatSkills, id); }
bool GameManagerRecords::MarkInspectedCombatSkill(int id, bool) { return Inspect(combatSkills, id); }
bool GameManagerRecords::HasRomanceBeenInspected(int id) { return IsInspected(romances, id); }
bool GameManagerRecords::MarkInspectedRomance(int id, bool) { return Inspect(romances, id); }
bool GameManagerRecords::HasGeneralActionBeenInspected(int id) { return IsInspected(generalActions, id); }
bool GameManagerRecords::MarkInspectedGeneralAction(int id, bool) { return Inspect(generalActions, id); }

// An id without an entry gives the same answer as one stored as false: not looked at.
bool GameManagerRecords::IsFlagSet(const std::string& record, int id) {
    const Flags flags = Records().Get<Flags>(FileOf(record));
    const bool* flag = Find(flags, id);
    return flag && *flag;
}

bool GameManagerRecords::HasItemBeenInspected(int itemID) { return IsFlagSet(items, itemID); }

void GameManagerRecords::SetFlags(const std::string& record, const std::vector<int>& ids, bool hasInspected) {
    // Leaves the stored record alone when there is nothing to change.
    if (ids.empty()) return;
    Flags flags = Records().Get<Flags>(FileOf(record));
    // Overwrites an earlier flag, so false makes something new again that was already looked at.
    // Ids not listed keep their flags.
    for (const int id : ids) flags[id] = hasInspected;
    Records().Set(FileOf(record), std::move(flags));
}

void GameManagerRecords::MarkInspectedItem(int itemID, bool hasInspected) { SetFlags(items, {itemID}, hasInspected); }

// The record holds bare ids without their type, so entries of other types must stay out, or their
// ids would be taken for items.
void GameManagerRecords::SetNewItemAlert(const std::vector<NetworkItem>& newItems) {
    std::vector<int> ids;
    for (const NetworkItem& item : newItems)
        if (item.Type == NetworkItemEnum::Item) ids.push_back(item.ID);
    SetFlags(items, ids, false);
}

// GetQuest with an empty QuestSelection gives true whatever is stored; with one quest in it the
// stored flag decides. The flag itself is not changed, so it counts again as soon as there is a
// choice.
bool GameManagerRecords::HasActionBeenInspected(const CharData& charData, ActionType actionType) {
    // Nothing to choose from is nothing new.
    if (actionType == ActionType::GetQuest && charData.QuestSelection.empty()) return true;
    if (actionType == ActionType::BookPurchase && charData.BookSelections.empty()) return true;
    if (actionType == ActionType::JobChange && charData.JobChangeSelections.empty()) return true;
    return IsFlagSet(actionTypes, static_cast<int>(actionType));
}

void GameManagerRecords::MarkInspectedAction(ActionType actionType, bool hasInspected) {
    SetFlags(actionTypes, {static_cast<int>(actionType)}, hasInspected);
}

// Action types are stored by their number, so renumbering the enum would attach old flags to other
// actions.
void GameManagerRecords::SetNewActionAlert(const std::vector<ActionType>& types) {
    std::vector<int> ids;
    for (const ActionType type : types) ids.push_back(static_cast<int>(type));
    SetFlags(actionTypes, ids, false);
}

// ---- what is new to the player ----

bool GameManagerRecords::HasNewTalentAlert() {
    // The unlocked talents come from the server and the marks from this device, so a talent
    // without a mark here counts as new.
    const auto& unlocked = Server().UnlockedTalents;
    return std::any_of(unlocked.begin(), unlocked.end(),
                       [this](const dbPlayerUnlockTalent& talent) { return !HasTalentBeenInspected(talent.PUT_TalentID); });
}

bool GameManagerRecords::HasRegionAlert(const CharData& charData) {
    // The requirement is inclusive: a Veterancy of 5 opens a region that asks for 5. The stored
    // marks are read last, and just for regions within reach.
    for (const auto& [id, region] : *Tables().RegionDataDict)
        if (charData.Veterancy >= region->VeterancyRequirement && !HasRegionBeenInspected(id)) return true;
    return false;
}

bool GameManagerRecords::HasNewTournamentAlert(const CharData& charData) {
    // A tournament is news while it has begun, has not expired and has no entry yet in the
    // character's TournamentData. Its mark is looked up after those tests.
    for (const auto& [id, tournament] : *Tables().TournamentDict)
        if (!charData.TournamentData.contains(id) && GameSystem::HasTournamentBegin(charData, *tournament) &&
            !GameSystem::HasTournamentExpired(charData, *tournament) && !HasTournamentBeenInspected(id))
            return true;
    return false;
}

bool GameManagerRecords::HasNewInnerStrengthAlert(const CharData& charData) {
    return AnyKey(charData.InnerStrengths, [this](int id) { return !HasCombatSkillBeenInspected(id); });
}
bool GameManagerRecords::HasNewFoundationTechAlert(const CharData& charData) {
    return AnyKey(charData.FoundationTechs, [this](int id) { return !HasCombatSkillBeenInspected(id); });
}
bool GameManagerRecords::HasNewSpecialStrikeAlert(const CharData& charData) {
    return AnyKey(charData.SpecialStrikes, [this](int id) { return !HasCombatSkillBeenInspected(id); });
}
bool GameManagerRecords::HasNewCombatSkillAlert(const CharData& charData) {
    return HasNewInnerStrengthAlert(charData) || HasNewFoundationTechAlert(charData) || HasNewSpecialStrikeAlert(charData);
}
bool GameManagerRecords::HasNewRomanceAlert(const CharData& charData) {
    return AnyKey(charData.RomanceProgress, [this](int id) { return !HasRomanceBeenInspected(id); });
}

bool GameManagerRecords::HasNewGeneralActionAlert(const CharData& charData, ActionType actionType) {
    // The range test rests on the order of ActionType: a type inserted between Slackoff and
    // TakeLeave would count as having options. Leisure is let in by name. Other types leave before
    // GetActionOption is asked.
    const bool hasOptions =
        (actionType >= ActionType::Slackoff && actionType <= ActionType::TakeLeave) || actionType == ActionType::Leisure;
    if (!hasOptions) return false;
    const std::vector<int> options = GameSystem::GetActionOption(Tables(), charData, actionType);
    return std::any_of(options.begin(), options.end(), [this](int id) { return !HasGeneralActionBeenInspected(id); });
}

// ---- what the phone tells while the game is away ----

namespace {

// Schedule cancels by id, so these must differ from each other, or one kind of note would remove
// another.
constexpr int LocalNoteID_FullStamina = 10001, LocalNoteID_Gacha = 10002, LocalNoteID_NoLogin = 10003;
// Seconds that a note waits at the least.
constexpr int FullStamina_MininumTime = 1800, Gacha_MininumTime = 21600;

// In place of an earlier one with this id.
void Schedule(int id, const char* title, const char* text, const char* channel, double seconds) {
    Notifications& notes = *TheEngine().Services.Notifications;
    // Cancelled even when nothing new is scheduled, so a note whose reason has gone does not fire.
    notes.Cancel(id);
    // Zero or less means no note. Milliseconds are rounded up so that a note is not early:
    // 1800.0004 seconds become 1800001.
    if (seconds > 0)
        notes.Schedule({id, Localization::Get(title), Localization::Get(text), channel, static_cast<int64_t>(std::ceil(seconds * 1000))});
}

}  // namespace

void GameManagerRecords::InitLocalNotification() {
    Notifications& notes = *TheEngine().Services.Notifications;
    notes.SetEnabled(true);
    notes.Init(Game().Object().Name());
    // Clears what is still scheduled from before, so the notes start from none.
    notes.CancelAll();
    // The name must match the channel that SetLocalNoteOnApplication passes for the stamina and
    // free draw notes.
    notes.CreateChannel("提示", "提示");
}

void GameManagerRecords::SetLocalNoteOnApplication() {
    const NetworkManager& network = Network();
    // Zero or negative once stamina is full, and then the note is just cancelled. With 600 seconds
    // left the note waits 1800, with 5000 left it waits 5000.
    const double untilFull = (network.serverData.playerInfo.PLY_FullStaminaTime - network.GetServerTimeAction()).TotalSeconds();
    Schedule(LocalNoteID_FullStamina, "FullStaminaTitle", "FullStaminaMessage", "提示",
             untilFull > 0 ? std::max<double>(FullStamina_MininumTime, untilFull) : 0);
    // Filled by GetDailyAdsRemainCount along with the count it returns, so that call must come
    // before Schedule. The note waits at least 21600 seconds, six hours, even if the draw is ready
    // sooner.
    int untilDraw = 0;
    const bool hasFreeDraw = Game().GetDailyAdsRemainCount(AdsUsage::GachaCost_Once, GameManager::FreeGachaAdsUsageID, untilDraw) > 0;
    Schedule(LocalNoteID_Gacha, "FreeGachaTitle", "FreeGachaMessage", "提示", hasFreeDraw ? std::max(Gacha_MininumTime, untilDraw) : 0);
    // Three days from this call. A later call replaces the note, so the time counts from the
    // latest one.
    Schedule(LocalNoteID_NoLogin, "NoLoginTitle", "NoLoginMessage", "default", 72 * 3600);
}

namespace {

// The _LN part keeps these apart from the character logs: note 10001 of player 7 is 7_LN10001.log,
// while 7_10001.log would be the log of character 10001.
std::string FileOfNote(int noteID) { return ToText(Server().playerInfo.PLY_ID) + "_LN" + ToText(noteID) + ".log"; }

}  // namespace

void GameManagerRecords::SaveLocalNoteTimeStamp(int noteID, const LocalNoteTimeStamp& record) { Records().Set(FileOfNote(noteID), record); }
// Takes the local clock, as IsLocalNoteReady does; the two must agree for the difference to mean
// anything.
void GameManagerRecords::SaveLocalNoteTime(int noteID) { SaveLocalNoteTimeStamp(noteID, {noteID, TheEngine().Clock.LocalNow()}); }

LocalNoteTimeStamp GameManagerRecords::GetLocalNoteTimeStamp(int noteID) { return Records().Get<LocalNoteTimeStamp>(FileOfNote(noteID)); }

bool GameManagerRecords::IsLocalNoteReady(int noteID, int mininumMinutes) {
    const LocalNoteTimeStamp stamp = GetLocalNoteTimeStamp(noteID);
    // A stamp that does not carry this id counts as ready at once. Otherwise the time must be
    // exceeded: for 10 minutes, 600 seconds are not enough and 601 are.
    return stamp.NoteID != noteID || (TheEngine().Clock.LocalNow() - stamp.LastNoteTime).TotalSeconds() > mininumMinutes * 60;
}

}  // namespace sorvane
