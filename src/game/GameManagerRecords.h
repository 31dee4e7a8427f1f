#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "game/GameManagerChapter.h"

namespace sorvane {

class DeviceRecords;
enum class ActionType : int32_t;
struct AppReviewRec;
struct CharData;
struct LocalNoteTimeStamp;
struct NetworkItem;
struct NotificationLog;

// What the device keeps for each player: the log, what was looked at and what is new, and the phone's notes.
class GameManagerRecords {
public:
    static inline Ref<GameManagerRecords> Instance;
    GameManagerRecords();
    ~GameManagerRecords();

    void SaveNotificationLog(int CharID, const std::vector<NotificationLog>& logs);
    std::vector<NotificationLog> LoadNotifcationLog(int CharID);
    void SaveInAppReviewRecord(const AppReviewRec& record);
    std::optional<AppReviewRec> LoadInApReviewRecord();
    // Whether the player has looked at it, and that this is so now; true when it was new.
    bool HasTalentBeenInspected(int ID);
    bool MarkInspectedTalent(int ID, bool HasInspected = true);
    bool HasItemBeenInspected(int ItemID);
    void MarkInspectedItem(int ItemID, bool HasInspected);
    bool HasRegionBeenInspected(int ID);
    bool MarkInspectedRegion(int ID, bool HasInspected = true);
    bool HasTournamentBeenInspected(int ID);
    bool MarkInspectedTournament(int ID, bool HasInspected = true);
    bool HasCombatSkillBeenInspected(int ID);
    bool MarkInspectedCombatSkill(int ID, bool HasInspected = true);
    bool HasRomanceBeenInspected(int ID);
    bool MarkInspectedRomance(int ID, bool HasInspected = true);
    bool HasGeneralActionBeenInspected(int ID);
    bool MarkInspectedGeneralAction(int ID, bool HasInspected = true);
    bool HasActionBeenInspected(const CharData& charData, ActionType actionType);
    void MarkInspectedAction(ActionType actionType, bool HasInspected);
    void SetNewItemAlert(const std::vector<NetworkItem>& newItems);
    void SetNewActionAlert(const std::vector<ActionType>& actionTypes);
    bool HasNewTalentAlert();
    bool HasRegionAlert(const CharData& charData);
    bool HasNewTournamentAlert(const CharData& charData);
    bool HasNewInnerStrengthAlert(const CharData& charData);
    bool HasNewFoundationTechAlert(const CharData& charData);
    bool HasNewSpecialStrikeAlert(const CharData& charData);
    bool HasNewCombatSkillAlert(const CharData& charData);
    bool HasNewRomanceAlert(const CharData& charData);
    bool HasNewGeneralActionAlert(const CharData& charData, ActionType actionType);

    // --- nothing in the game calls these ---
    void SaveLocalNoteTimeStamp(int NoteID, const LocalNoteTimeStamp& record);
    LocalNoteTimeStamp GetLocalNoteTimeStamp(int NoteID);
    void SaveLocalNoteTime(int NoteID);  // now
    // Whether more than so many minutes have passed since.
    bool IsLocalNoteReady(int NoteID, int MininumMinutes);

    // --- for the other chapters ---
    DeviceRecords& Records();

protected:
    void InitLocalNotification();
    void SetLocalNoteOnApplication();

private:
    // Marks the id in a record of the device; true when it was new.
    bool Inspect(const std::string& record, int ID);
    bool IsInspected(const std::string& record, int ID);
    bool IsFlagSet(const std::string& record, int ID);
    void SetFlags(const std::string& record, const std::vector<int>& IDs, bool HasInspected);
    std::unique_ptr<DeviceRecords> records_;
};

}  // namespace sorvane
