/*
 * Turns the server's character records into the forms that the game works with: raw data, a loaded
 * character, a guild member or a fighter. The saved texts inside the record supply the character,
 * while GameData supplies templates and opponents. Where both kinds are possible, the template is
 * looked up first and the opponent second.
 */
#include "server/records/SavedCharacters.h"

#include <exception>

#include "foundation/Json.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "model/CharTemplate.h"
#include "model/CharacterSave.h"
#include "model/CombatStats.h"
#include "model/GameData.h"

namespace sorvane::GameSystem {

std::optional<CharDataRaw> dbPlayerCharacterToCharDataRaw(const dbPlayerCharacter& playerCharInfo) {
    return FromJson<CharDataRaw>(playerCharInfo.PCR_CharacterData);
}

// Grade, id, name and time come from the record's own columns and are handed over beside the saved
// text.
std::optional<CharData> dbPlayerCharacterToCharData(const dbPlayerCharacter& playerChar, const GameData& gameData) {
    return AssembleCharDataFromRecord(playerChar.PCR_CharacterData, playerChar.PCR_CurrentGrade, playerChar.PCR_ID,
                                      playerChar.PCR_CharacterName, playerChar.PCR_LastUpdate, gameData);
}

// Each record has its own try block, so one that throws costs just that character and the loop
// goes on. A record that yields none without throwing is left out with no error line.
std::vector<CharData> dbPlayerCharListToCharDatas(const std::vector<dbPlayerCharacter>& charList, const GameData& gameData) {
    std::vector<CharData> characters;
    for (const dbPlayerCharacter& record : charList) {
        if (IsCharacterNPC(record.PCR_CharacterID, gameData)) continue;
        try {
            if (std::optional<CharData> character = dbPlayerCharacterToCharData(record, gameData))
                characters.push_back(std::move(*character));
        } catch (const std::exception& error) {
            LogError("character " + ToText(record.PCR_ID) + " cannot be loaded: " + error.what());
        }
    }
    return characters;
}

// A character with a template is read from its saved text. An opponent is built from the tables
// instead, and its saved text is not used.
std::optional<GuildCharData> dbPlayerCharacterToGuildCharData(const dbPlayerCharacter& character, std::string_view training,
                                                              const GameData& gameData) {
    if (gameData.GetCharTemplate(character.PCR_CharacterID))
        return GuildCharData::CreateWithCharDataRaw(character.PCR_CharacterData, gameData, character.PCR_CurrentGrade, character.PCR_ID,
                                                    training);
    const CombatCharData* npc = gameData.GetNPCCombatant(character.PCR_CharacterID);
    return npc ? std::optional(GuildCharData::CreateWithNPCChar(*npc, training, "")) : std::nullopt;
}

// Returns a reference into either the tables or the record, so both must outlive its use. A hired
// opponent that the tables don't know keeps the name of its record.
const std::string& NameOf(const dbPlayerCharacter& character, const GameData& gameData) {
    const CombatCharData* hired = character.JiangHuCharacter() ? gameData.GetNPCCombatant(character.PCR_CharacterID) : nullptr;
    return hired ? hired->DisplayName : character.PCR_CharacterName;
}

// The overload called here builds the fighter from the saved battle data, the grade and the name
// from NameOf; the tables then overwrite the texts. A template replaces the description alone, an
// opponent the title too. If neither is found, the fighter stays as it was built.
CombatCharData GetFriendRepCombatChar(const dbPlayerCharacter& playerCharInfo, const GameData& gameData) {
    CombatCharData fighter =
        GetFriendRepCombatChar(playerCharInfo.PCR_CharacterBattleData, playerCharInfo.PCR_CurrentGrade, NameOf(playerCharInfo, gameData));
    if (const CharTemplate* person = gameData.GetCharTemplate(playerCharInfo.PCR_CharacterID)) {
        fighter.Description = person->Description;
    } else if (const CombatCharData* hired = gameData.GetNPCCombatant(playerCharInfo.PCR_CharacterID)) {
        fighter.Title = hired->Title;
        fighter.Description = hired->Description;
    }
    return fighter;
}

}  // namespace sorvane::GameSystem
