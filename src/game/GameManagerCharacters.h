#pragma once

#include <string>
#include <vector>

#include "game/GameManagerChapter.h"

namespace sorvane {

struct CharData;
struct CharTemplate;
struct dbPlayerCharacter;
struct dbPlayerItem;

// The player's characters: their list, their making, their grades.
class GameManagerCharacters {
public:
    static inline Ref<GameManagerCharacters> Instance;

    void GetCharList(Then<const std::vector<dbPlayerCharacter>&> successAction, Fail failAction);
    void GetSinglePlayCharDatas(Then<std::vector<CharData>, int> onSuccess, Fail onFail, bool forceConnect = false);
    void GetUnlockedCharacter(Done successAction, Fail failAction);
    void GetUnlockTalents(Done onSuccess, Fail onFail);
    void GetUnlockNPC(Done onSuccess, Fail onFail);
    void CreateNewCharacter(int charTemplateID, const std::string& name, const std::vector<int>& talentSelection, int ultimateStrikeID,
                            bool enableTutorial, Then<const dbPlayerCharacter&> onSuccess, Fail onFail);
    void UseItemCharTicket(int itemID, const std::string& charName, const std::vector<int>& talentSelection, int ultimateStrikeID,
                           int ultimateStrikeLevel, bool enableTutorial, Then<const dbPlayerCharacter&> onSuccess, Fail onFail);
    void SetCharacterSkill(int charID, const std::string& skill, Done onSuccess, Fail onFail);
    void DeleteCharacter(int charID, Done onSuccess, Fail onFail);
    void UpgradeCharacterByChips(int charID, Then<int> onSuccess, Fail onFail);
    // With chips alone; the other action gets how many there are, and how many it takes.
    void UpgradeCharacterStarGrade(const CharTemplate& charTemplate, int targetStarGradeIndex, Then<int> onSuccess, Then<int, int> onFail);
    int GetCharTemplateStarGrade(int charTemplateID) const;
    void CharFragmentExchange(int itemID, int useCount, Then<int, int, const dbPlayerItem&> onSuccess, Fail onFail);
    // Of the account's places for characters. Those who live in the jianghu need none.
    static int UsedCharacterSlots();
    bool CharacterCreationSlotLimitCheck() const;
    bool CharacterSlotExpansionLimitCheck() const;

    // --- nothing in the game calls this ---
    void UpgradeCharacterGradeShortCut(int charTempID, Then<int> onSuccess);
};

}  // namespace sorvane
