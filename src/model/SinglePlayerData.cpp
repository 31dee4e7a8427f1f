/*
 * Keeps the current character, its session and its message log together. SetCurrentChar fills all
 * three and ClearData empties them, while the stored logs stay untouched. Without a character the
 * queries answer with fallbacks instead of failing.
 */
#include "model/SinglePlayerData.h"

#include <algorithm>

#include "foundation/Log.h"

namespace sorvane {

const RecordInfo& RecordOf(const NotificationLog*) {
    using R = NotificationLog;
    static const RecordInfo info = Record<R>(
        "NotificationLog", {{"ElapseDay", &R::ElapseDay}, {"Message", &R::Message}, {"Color", &R::Color}, {"Subject", &R::Subject}});
    return info;
}

void SinglePlayerData::ClearData() {
    if (CharData) LogInfo("Flushing Single Player Data " + CharData->CharacterName);
    CharData.reset();
    GameSession.reset();
    Notifications.clear();
}

void SinglePlayerData::SetCurrentChar(sorvane::CharData charData, CharGameSession gameSession) {
    CharData = std::move(charData);
    GameSession = std::move(gameSession);
    // Must follow the assignment of CharData, whose id selects the log.
    Notifications = logStorage_.Load(CharData->CharID);
}

void SinglePlayerData::AddNotifcationToPlayerLog(NotificationLog newLog) {
    constexpr size_t kMaxLines = 50;
    if (!CharData) return;
    // Overwrites any day that the caller has set.
    newLog.ElapseDay = CharData->DayElapsed;
    Notifications.push_back(std::move(newLog));
    // The 51st message pushes out the oldest, at the front.
    if (Notifications.size() > kMaxLines) Notifications.erase(Notifications.begin());
    logStorage_.Save(CharData->CharID, Notifications);
}

bool SinglePlayerData::IsSkillBookMarked(int skillID) const {
    return CharData && std::ranges::find(CharData->BookMarkedSkills, skillID) != CharData->BookMarkedSkills.end();
}

std::vector<int> SinglePlayerData::GetEquipedSS(bool includeUltimate) const {
    if (!CharData) return {};
    std::vector<int> equipped;
    if (includeUltimate) equipped.push_back(CharData->UltimateStrikeID);
    equipped.insert(equipped.end(), {CharData->SpecialStrike1_ID, CharData->SpecialStrike2_ID, CharData->SpecialStrike3_ID});
    // Ids of 0 or below mark empty slots: strikes 7, 0 and 9 give {7, 9}, so positions don't tell
    // the slot.
    std::erase_if(equipped, [](int id) { return id <= 0; });
    return equipped;
}

int SinglePlayerData::GetSStrikeSlot() const { return CharData ? std::max(0, CharData->SStrikeSlotCount()) : 0; }

int SinglePlayerData::LevelIn(OrderedMap<int, int> CharCombatSkills::*skills, int id) const {
    if (!CharData) return -1;
    // A null result means the skill isn't in the map.
    const int* level = Find((*CharData).*skills, id);
    return level ? *level : 0;
}

}  // namespace sorvane
