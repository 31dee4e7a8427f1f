/*
 * Declares the player's choices of a day, as called by the screens. Main choices end in the
 * private TakeAction, and refreshes in UpdateRefreshMidTurnAction. Methods with a callback hand it
 * on as what follows the session, while the static ones only answer questions and need no
 * instance.
 */
#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "game/GameManagerChapter.h"

namespace sorvane {

// The underlying type is given so that the enums can be passed by value without their full
// definition. It has to match the one in the definition.
enum class ActionType : int32_t;
enum class CombatSkillSlot : int32_t;
// Declarations are enough here, as the signatures use these types only by reference or inside a
// vector taken by reference.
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

    void ConfirmWorkHardActionChoice(const WorkHardAction& actionTaken);
    void ConfirmGeneralActionChoice(ActionType actionType, const GeneralActionData& actionTaken);
    void OnConfirmJobChangeActionChoice(int companyID, int targetJobRank);
    void OnPartakeQuest(int questID);
    void FoundationTechUpgrade(int skillID);
    void SpecialStrikeUpgrade(int skillID);
    void InnerStrengthUpgrade(int skillID);
    void OnBookPurchase(int bookID);
    void OnHomeItemPurchase(const HomeItemData& homeItemData, int purchaseLevel);
    // Others to choose from; the action gets them.
    void RefreshGeneralActionSelection(ActionType actionType, Then<const std::vector<int>&> refreshAction, bool payGold);
    // Quests, books and jobs take no payGold, since their refresh is not paid through the advert
    // or gold path.
    void RefreshQuestSelection(Then<const std::vector<int>&> refreshAction);
    void RefreshBookSelection(Then<const std::vector<int>&> refreshAction);
    void RefreshJobSelection(Then<const std::vector<ValuePair>&> refreshAction);
    // What differs from what is equipped is sent.
    void SetCombatSkillsAction(ICharCombatSkills& charData, int innerStrength, int ultimate, std::array<int, 3> ss, int isLevel,
                               int usLevel, std::array<int, 3> ssLevels, Done nextAction);
    // Adds the mark or takes it away; the action hears whether it is there now.
    void SetBookMarkCombatSkill(int skillID, Then<bool> nextAction);
    // Each talent becomes an action of its own within a single session.
    void SetNewTalents(const std::vector<int>& newTalents, Done nextAction);
    void AbortOngoingQuest(int questID, Done nextAction);
    static bool HasEnoughCashForAction(int cashNeeded);
    static bool HasEnoughExpForAction(int expNeeded);
    // Returns true when the content is blocked, and has shown the popup by then.
    static bool HasElapseDayContentBlock(int elapsedDay, Done onBlockAction);
    static int GetRefreshActionCost();
    // Empty when the region is unknown or asks for more veterancy than the character has.
    static std::optional<std::array<bool, 3>> GetRegionTripleStar(const CharData& charData, int regionID);
    static std::string ContentBlockMessage();

    // --- nothing in the game calls these ---
    void UpdateSetCombatSkillAction(int skillSlot, int skillID, Done nextAction);
    void UpdateSetCombatSkillsLevelAction(const std::vector<CombatSkillSlot>& skillSlots, const std::vector<int>& levels, Done nextAction);
    void RefreshWorkHardSelection(Then<const std::vector<int>&> refreshAction, bool payGold);
    // Another name for HasEnoughCashForAction, so it shows the same refusal.
    static bool HasCashMoney(int valueNeeded) { return HasEnoughCashForAction(valueNeeded); }
    static bool HasExperience(int valueNeeded) { return HasEnoughExpForAction(valueNeeded); }
    static bool HasVeterancy(int valueNeeded);
    static std::vector<int> GetQuestOptions();

private:
    // A main choice with its note, whose playback follows.
    void TakeAction(const std::string& note, ActionType actionType, int value1, int value2 = -1);
    // payGold matters only for work and general actions; an unfit type is logged and refreshAction
    // doesn't run.
    void UpdateRefreshMidTurnAction(ActionType actionRefreshed, Done refreshAction, bool payGold);
};

}  // namespace sorvane
