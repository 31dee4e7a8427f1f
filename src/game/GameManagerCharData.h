#pragma once

#include <memory>
#include <optional>

#include "foundation/DateTime.h"
#include "game/GameManagerChapter.h"
#include "model/GameRandom.h"

namespace sorvane {

struct CharData;
struct CharDataRaw;

// The character being raised. Who that is has five answers:
//
//     Character()               as the screens show it, and as each note that plays changes it: what a page draws
//     GetCharDataCache(false)   as the server has it now: what a scene draws as it opens, before the playback has come that far
//     GetCacheCharData()        the same, kept until the playback is through: what an entry of the playback draws
//     NewestCharData()          the kept one, or else the shown one: for the playback's own decisions
//     ApplyCharDataCache(...)   makes the server's the shown one, and is that: where the playback ends
class GameManagerCharData {
public:
    static inline Ref<GameManagerCharData> Instance;
    GameManagerCharData();
    ~GameManagerCharData();

    DateTime CurrentGameDate;
    GameRandom ActionResultRandomer{0, 0}, ActionSelectionRandomer{0, 0}, EventSelectionRandomer{0, 0}, BattleRandomer{0, 0};
    // Makes a character of the server's the current one; false when there is none of this id, or it can't be loaded.
    bool LoadCharacter(int charID);
    // None without a character.
    const CharData* GetCharDataCache(bool saveCache);
    const CharData* GetCacheCharData() { return GetCharDataCache(true); }
    const CharData& ApplyCharDataCache(bool forceLoad);

    // --- nothing in the game calls this ---
    // As it is saved, with its streams; none without a current character.
    std::optional<CharDataRaw> ConvertCurrentCharToRaw() const;

    // --- for the other chapters ---
    struct CharDataCache;
    // Takes the newest of the server's, for the playback that follows.
    void KeepNewestCharData();

protected:
    const CharData& NewestCharData() const;
    // The day's choices, drawn here as the server draws them, for a character that came without.
    void DrawMissingSelections(CharData& charData);

private:
    // None for an unknown id.
    std::unique_ptr<CharDataCache> MakeCache(int pcrID) const;
    void SetCurrentChar(std::unique_ptr<CharDataCache> cache);
    static const CharData* CharacterOf(const CharDataCache* cache);
    std::unique_ptr<CharDataCache> charDataCache;  // from an answer until its playback is through
    std::unique_ptr<CharDataCache> shownCharData;  // what screens asked for last
};

}  // namespace sorvane
