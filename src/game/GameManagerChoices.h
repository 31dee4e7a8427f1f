#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "game/GameManagerChapter.h"

namespace sorvane {

enum class ActionType : int32_t;
enum class CombatSkillSlot : int32_t;
struct CharData;
struct GeneralActionData;
struct HomeItemData;
struct ICharCombatSkills;
struct ValuePair;
struct WorkHardAction;

// The choices of the day. Their playback follows.
class GameManagerChoices {
public:
    static inline Ref<GameManagerChoices> Instance;

    void ConfirmWorkHardActionChoice(const WorkHardAction& ActionTaken);
    void ConfirmGeneralActionChoice(ActionType ActionType, const GeneralActionData& ActionTaken);
    void OnConfirmJobChangeActionChoice(int CompanyID, int targetJobRank);
    void OnPartakeQuest(int QuestID);
    void FoundationTechUpgrade(int SkillID);
    void SpecialStrikeUpgrade(int SkillID);
    void InnerStrengthUpgrade(int SkillID);
    void OnBookPurchase(int BookID);
    void OnHomeItemPurchase(const HomeItemData& homeItemData, int purchaseLevel);
    // Others to choose from; the action gets them.
    void RefreshGeneralActionSelection(ActionType ActionType, Then<const std::vector<int>&> RefreshAction, bool PayGold);
    void RefreshQuestSelection(Then<const std::vector<int>&> RefreshAction);
    void RefreshBookSelection(Then<const std::vector<int>&> RefreshAction);
    void RefreshJobSelection(Then<const std::vector<ValuePair>&> RefreshAction);
    // What differs from what is equipped is sent.
    void SetCombatSkillsAction(ICharCombatSkills& charData, int InnerStrength, int Ultimate, std::array<int, 3> SS, int ISLevel,
                               int USLevel, std::array<int, 3> SSLevels, Done NextAction);
    // Adds the mark or takes it away; the action hears whether it is there now.
    void SetBookMarkCombatSkill(int SkillID, Then<bool> NextAction);
    void SetNewTalents(const std::vector<int>& newTalents, Done NextAction);
    void AbortOngoingQuest(int QuestID, Done NextAction);
    static bool HasEnoughCashForAction(int CashNeeded);
    static bool HasEnoughExpForAction(int ExpNeeded);
    static bool HasElapseDayContentBlock(int ElapsedDay, Done OnBlockAction);
    static int GetRefreshActionCost();
    static std::optional<std::array<bool, 3>> GetRegionTripleStar(const CharData& charData, int RegionID);
    static std::string ContentBlockMessage();

    // --- nothing in the game calls these ---
    void UpdateSetCombatSkillAction(int SkillSlot, int SkillID, Done NextAction);
    void UpdateSetCombatSkillsLevelAction(const std::vector<CombatSkillSlot>& SkillSlots, const std::vector<int>& Levels, Done NextAction);
    void RefreshWorkHardSelection(Then<const std::vector<int>&> RefreshAction, bool PayGold);
    static bool HasCashMoney(int valueNeeded) { return HasEnoughCashForAction(valueNeeded); }
    static bool HasExperience(int valueNeeded) { return HasEnoughExpForAction(valueNeeded); }
    static bool HasVeterancy(int valueNeeded);
    static std::vector<int> GetQuestOptions();

private:
    // A main choice with its note, whose playback follows.
    void TakeAction(const std::string& note, ActionType actionType, int value1, int value2 = -1);
    void UpdateRefreshMidTurnAction(ActionType ActionRefreshed, Done RefreshAction, bool PayGold);
};

}  // namespace sorvane
