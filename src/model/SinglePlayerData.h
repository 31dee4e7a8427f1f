#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "model/CharData.h"
#include "model/CharGameSession.h"
#include "model/NotificationLog.h"

namespace sorvane {

// The character that is being raised at the moment, its session, and the log of its last 50 messages. The game
// manager owns the client's one; screens and texts read it.
class SinglePlayerData {
public:
    // The client's own one.
    static inline SinglePlayerData* Instance = nullptr;

    using Log = std::vector<NotificationLog>;  // oldest first

    // Where the logs of characters are kept, by character id. Loading gives an empty log when there is none.
    struct LogStorage {
        std::function<Log(int charID)> Load;
        std::function<void(int charID, const Log& logs)> Save;
    };
    explicit SinglePlayerData(LogStorage logStorage) : logStorage_(std::move(logStorage)) {}

    std::optional<sorvane::CharData> CharData;
    std::optional<CharGameSession> GameSession;
    Log Notifications;

    void ClearData();
    void SetCurrentChar(sorvane::CharData charData, CharGameSession gameSession);
    void UpdateCharData(sorvane::CharData charData) { CharData = std::move(charData); }
    // Adds a message on the character's current day and stores the log. Needs a current character.
    void AddNotifcationToPlayerLog(NotificationLog newLog);

    // Learned levels, 0 for a skill that the character lacks; -1 without a character.
    int GetISLevel(int skillID) const { return LevelIn(&sorvane::CharData::InnerStrengths, skillID); }
    int GetSSLevel(int skillID) const { return LevelIn(&sorvane::CharData::SpecialStrikes, skillID); }
    int GetFTLevel(int skillID) const { return LevelIn(&sorvane::CharData::FoundationTechs, skillID); }
    bool IsSkillBookMarked(int skillID) const;
    // Equipped skills. -1 without a character.
    int GetEquipedIS() const { return CharData ? CharData->InnerStrengthID : -1; }
    int GetEquipedUltimate() const { return CharData ? CharData->UltimateStrikeID : -1; }
    std::vector<int> GetEquipedSS(bool includeUltimate) const;
    // How many special strikes can be equipped.
    int GetSStrikeSlot() const;

private:
    int LevelIn(OrderedMap<int, int> CharCombatSkills::*skills, int id) const;

    LogStorage logStorage_;
};

}  // namespace sorvane
