#pragma once

#include <string>
#include <vector>

#include "foundation/OrderedMap.h"
#include "model/CombatCharData.h"
#include "ui/UIControl.h"

namespace sorvane {

struct dbPlayerCharacter;

// Picks characters for something that the guild does, or the teams of a test battle.
class CharacterTeamSelect : public UIControl {
public:
    static inline Ref<CharacterTeamSelect> Instance;

    // Of the player's characters. The action gets the ids of the server's records.
    void StartGuildCharSelection(int MaxCount, const std::vector<int>& CurrentChars, Then<const std::vector<int>&> OnConfirmSelection,
                                 const std::string& Subject);
    // Of the player's characters, if these are allowed, and of all opponents; the action gets both lists.
    void StartCharacterTeamSelect_SinglePlayTest(int MaxCount, const std::vector<int>& CurrentPCR, const std::vector<int>& CurrentNPC,
                                                 Then<const std::vector<int>&, const std::vector<int>&> OnConfirmSelection,
                                                 bool AllowplayerChar);

    // The player's characters as fighters, in the server's order.
    static std::vector<CombatCharData> GetPlayerCharCombatantFullList();

    void OnSceneLoad() override;
    void ForceQuit() override;
    bool CanBeClosePage() override { return true; }

private:
    void Start(int MaxCount, std::vector<int> picks, void (CharacterTeamSelect::*confirm)());
    void AddGuildChar(const dbPlayerCharacter& record);
    void AddCombatant(const CombatCharData& data, bool isPlayerChar);
    void SetPicked(UIElement& tab, bool isPicked);
    void OnTabHit(UIElement& tab);
    void UpdateCounter();
    void ConfirmGuildChars();
    void ConfirmTeam();
    void Exit();

    int maxMemberCount_ = 0;
    std::vector<int> PCR_List, NPC_List;  // the picks; those of the guild mode are in the first
    Then<const std::vector<int>&> onConfirmGCSelectionAction_;
    Then<const std::vector<int>&, const std::vector<int>&> onConfirmSelectionAction_;
};

}  // namespace sorvane
