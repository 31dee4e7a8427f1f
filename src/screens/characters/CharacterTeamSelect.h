#pragma once

#include <optional>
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
    void StartGuildCharSelection(int maxCount, const std::vector<int>& currentChars, Then<const std::vector<int>&> onConfirmSelection,
                                 const std::string& subject);
    // Of the player's characters, if these are allowed, and of all opponents; the action gets both lists.
    void StartCharacterTeamSelect_SinglePlayTest(int maxCount, const std::vector<int>& currentPCR, const std::vector<int>& currentNPC,
                                                 Then<const std::vector<int>&, const std::vector<int>&> onConfirmSelection,
                                                 bool allowplayerChar);

    // The player's characters as fighters, in the server's order.
    static std::vector<CombatCharData> GetPlayerCharCombatantFullList();

    void OnSceneLoad() override;
    void mClose() override;
    void ForceQuit() override { mClose(); }
    bool CanBeClosePage() override { return true; }

private:
    // What a row shows.
    struct Member {
        int ID;
        bool IsPlayerChar;
        std::string Name, Title;
        int SpriteID, StarGrade;
        bool IsAvaliable = true;
    };

    void Start(int maxCount, const std::vector<int>& playerChars, const std::vector<int>& npcs, const std::string& subject);
    void ClearRows();
    // None, and a log line, for a record that can't fight.
    static std::optional<CombatCharData> ToFighter(const dbPlayerCharacter& record);
    void AddGuildChar(const dbPlayerCharacter& record);
    void AddCombatant(const CombatCharData& data, bool isPlayerChar);
    void AddTab(const Member& member);
    std::vector<int>& PicksOf(const UIElement& tab);
    int PickCount() const { return static_cast<int>(PCR_List.size() + NPC_List.size()); }
    void OnTabHit(UIElement& tab);
    void UpdateCounter();
    void Confirm();

    int MaxMemberCount = 0;
    bool isGuildMode_ = false;
    std::vector<int> PCR_List, NPC_List;  // the picks
    Then<const std::vector<int>&> onConfirmGCSelectionAction_;
    Then<const std::vector<int>&, const std::vector<int>&> onConfirmSelectionAction_;
};

}  // namespace sorvane
