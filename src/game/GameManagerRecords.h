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

    void SaveNotificationLog(int charID, const std::vector<NotificationLog>& logs);
    std::vector<NotificationLog> LoadNotifcationLog(int charID);
    void SaveInAppReviewRecord(const AppReviewRec& record);
    std::optional<AppReviewRec> LoadInApReviewRecord();
    // Whether the player has looked at it, and that this is so now; true when it was new.
    bool HasTalentBeenInspected(int id);
    bool MarkInspectedTalent(int id, bool hasInspected = true);
    bool HasItemBeenInspected(int itemID);
    void MarkInspectedItem(int itemID, bool hasInspected);
    bool HasRegionBeenInspected(int id);
    bool MarkInspectedRegion(int id, bool hasInspected = true);
    bool HasTournamentBeenInspected(int id);
    bool MarkInspectedTournament(int id, bool hasInspected = true);
    bool HasCombatSkillBeenInspected(int id);
    bool MarkInspectedCombatSkill(int id, bool hasInspected = true);
    bool HasRomanceBeenInspected(int id);
    bool MarkInspectedRomance(int id, bool hasInspected = true);
    bool HasGeneralActionBeenInspected(int id);
    bool MarkInspectedGeneralAction(int id, bool hasInspected = true);
    bool HasActionBeenInspected(const CharData& charData, ActionType actionType);
    void MarkInspectedAction(ActionType actionType, bool hasInspected);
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
    void SaveLocalNoteTimeStamp(int noteID, const LocalNoteTimeStamp& record);
    LocalNoteTimeStamp GetLocalNoteTimeStamp(int noteID);
    void SaveLocalNoteTime(int noteID);  // now
    // Whether more than so many minutes have passed since.
    bool IsLocalNoteReady(int noteID, int mininumMinutes);

    // --- for the other chapters ---
    DeviceRecords& Records();

protected:
    void InitLocalNotification();
    void SetLocalNoteOnApplication();

private:
    // Marks the id in a record of the device; true when it was new.
    bool Inspect(const std::string& record, int id);
    bool IsInspected(const std::string& record, int id);
    bool IsFlagSet(const std::string& record, int id);
    void SetFlags(const std::string& record, const std::vector<int>& ids, bool hasInspected);
    std::unique_ptr<DeviceRecords> records_;
};

}  // namespace sorvane
