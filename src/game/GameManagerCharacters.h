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

    void GetCharList(Then<const std::vector<dbPlayerCharacter>&> SuccessAction, Fail FailAction);
    void GetSinglePlayCharDatas(Then<std::vector<CharData>, int> OnSuccess, Fail OnFail, bool forceConnect = false);
    void GetUnlockedCharacter(Done SuccessAction, Fail FailAction);
    void GetUnlockTalents(Done OnSuccess, Fail OnFail);
    void CreateNewCharacter(int CharTemplateID, const std::string& Name, const std::vector<int>& TalentSelection, int UltimateStrikeID,
                            bool EnableTutorial, Then<const dbPlayerCharacter&> OnSuccess, Fail OnFail);
    void UseItemCharTicket(int ItemID, const std::string& CharName, const std::vector<int>& TalentSelection, int UltimateStrikeID,
                           int UltimateStrikeLevel, bool EnableTutorial, Then<const dbPlayerCharacter&> OnSuccess, Fail OnFail);
    void SetCharacterSkill(int CharID, const std::string& skill, Done OnSuccess, Fail OnFail);
    void DeleteCharacter(int CharID, Done OnSuccess, Fail OnFail);
    void UpgradeCharacterByChips(int CharID, Then<int> OnSuccess, Fail OnFail);
    // With chips alone; the other action gets how many there are, and how many it takes.
    void UpgradeCharacterStarGrade(const CharTemplate& charTemplate, int TargetStarGradeIndex, Then<int> OnSuccess, Then<int, int> OnFail);
    int GetCharTemplateStarGrade(int charTemplateID) const;
    void CharFragmentExchange(int ItemID, int UseCount, Then<int, int, const dbPlayerItem&> OnSuccess, Fail OnFail);
    bool CharacterCreationSlotLimitCheck() const;
    bool CharacterSlotExpansionLimitCheck() const;

    // --- nothing in the game calls these ---
    void GetUnlockNPC(Done OnSuccess, Fail OnFail);
    void UpgradeCharacterGradeShortCut(int CharTempID, Then<int> OnSuccess);
};

}  // namespace sorvane
