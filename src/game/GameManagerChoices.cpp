/*
 * Turns the player's picks of the day into recorded actions. A main choice goes through TakeAction
 * into UpdateGameTurnAction, whose callback starts the playback. A smaller change is queued with
 * AddMidTurnAction, and SendCurrentSession then sends it, so the queueing has to come first. What
 * the screen wants done afterwards travels along as the callback. The Has... checks at the end
 * queue nothing; they answer whether a choice can be made and tell the player if it can't.
 */
#include <algorithm>
#include <tuple>

#include "assets/UISoundPlayer.h"
#include "foundation/Log.h"
#include "game/Requests.h"
#include "model/GameData.h"
#include "model/GameValues.h"
#include "model/GeneralActionData.h"
#include "model/HomeItemData.h"
#include "model/RegionData.h"
#include "model/SkillSlots.h"
#include "model/WorkHardAction.h"
#include "server/client/ClientData.h"
#include "server/records/ServerData.h"
#include "simulation/CombatSkillActions.h"
#include "simulation/Regions.h"
#include "simulation/Selections.h"
#include "tables/Localization.h"
#include "ui/Popup.h"
#include "ui/TouchParticle.h"
#include "ui/UINotification.h"

namespace sorvane {

namespace {

// Tells the player what is too little.
bool IsEnough(int has, int needed, SystemText tooLittle) {
    // Having exactly the needed amount is enough: 100 of 100 passes without a word, 99 of 100
    // shows the refusal.
    if (has >= needed) return true;
    UINotification::Refuse(Localization::Get(tooLittle));
    return false;
}

// Depends on the order of the enumerators: whatever is declared from WorkHard to TakeLeave passes,
// so a new type put between them is accepted here too. Leisure is tested by itself.
bool IsWorkOrGeneralAction(ActionType type) {
    return (type >= ActionType::WorkHard && type <= ActionType::TakeLeave) || type == ActionType::Leisure;
}

}  // namespace

// ---- the day's main choices ----

void GameManagerChoices::TakeAction(const std::string& note, ActionType actionType, int value1, int value2) {
    // An empty note shows nothing, which OnPartakeQuest uses to stay silent.
    if (!note.empty()) UINotification::AddNoficationRequest(note);
    Game().UpdateGameTurnAction([] { Game().ClientActionExecuteSwitch(); }, actionType, value1, value2);
}

void GameManagerChoices::ConfirmWorkHardActionChoice(const WorkHardAction& actionTaken) {
    TakeAction(actionTaken.ActionName, ActionType::WorkHard, actionTaken.ActionID);
}

void GameManagerChoices::ConfirmGeneralActionChoice(ActionType actionType, const GeneralActionData& actionTaken) {
    // Every type but TakeLeave is a plain main choice and leaves here; the lines below are for
    // leave alone.
    if (actionType != sorvane::ActionType::TakeLeave) return TakeAction(actionTaken.ActionName, actionType, actionTaken.ActionID);
    // Asking for leave ends no day: the player may be refused and stay at work.
    UINotification::AddNoficationRequest(actionTaken.ActionName);
    // Marked on the local character before the session goes out, not in the callback.
    Character().AttemptedTakeLeave = true;
    // Queued as a mid-turn action instead of passing through UpdateGameTurnAction, with the
    // playback started by the session's callback in the next line.
    Game().AddMidTurnAction(MidTurnActionType::TakeLeave, actionTaken.ActionID, 0, actionType);
    Game().SendCurrentSession([] { Game().ClientActionExecuteSwitch(); });
}

// The company travels as the first value and the rank as the second.
void GameManagerChoices::OnConfirmJobChangeActionChoice(int companyID, int targetJobRank) {
    TakeAction(Localization::Get("求職條槽"), ActionType::JobChange, companyID, targetJobRank);
}

void GameManagerChoices::OnPartakeQuest(int questID) { TakeAction("", ActionType::GetQuest, questID); }

void GameManagerChoices::FoundationTechUpgrade(int skillID) {
    TakeAction(Localization::Get("CombatSkillUpgrade"), ActionType::FoundationSkillUp, skillID);
}
// The three upgrades share one note and differ only in the action type, which alone tells what
// kind of skill the ID belongs to.
void GameManagerChoices::SpecialStrikeUpgrade(int skillID) {
    TakeAction(Localization::Get("CombatSkillUpgrade"), ActionType::SpecialStrikeSkillUp, skillID);
}
void GameManagerChoices::InnerStrengthUpgrade(int skillID) {
    TakeAction(Localization::Get("CombatSkillUpgrade"), ActionType::InnerStrengthSkillUp, skillID);
}

void GameManagerChoices::OnBookPurchase(int bookID) { TakeAction(Localization::Get("BookReading"), ActionType::BookPurchase, bookID); }

// Unlike the other purchases this one needs both values: the item's ID first, then the level
// bought.
void GameManagerChoices::OnHomeItemPurchase(const HomeItemData& homeItemData, int purchaseLevel) {
    TakeAction(Localization::Get("UpgradeAction_HomeItemPurchase"), ActionType::HomeImprovement, homeItemData.HomeItemID, purchaseLevel);
}

// ---- other choices to choose from ----

void GameManagerChoices::UpdateRefreshMidTurnAction(ActionType actionRefreshed, Done refreshAction, bool payGold) {
    // Quests, jobs and books go out with a plain session: they don't touch
    // ActionChoiceRefreshCount, and payGold has no effect on them.
    const bool isMonthly =
        actionRefreshed == ActionType::GetQuest || actionRefreshed == ActionType::JobChange || actionRefreshed == ActionType::BookPurchase;
    // Leaves before anything is queued or counted; refreshAction is dropped and never runs.
    if (!isMonthly && !IsWorkOrGeneralAction(actionRefreshed)) return LogError("Invalid Action type");
    // The refreshed type goes in twice, as the first value and as the action type; the second
    // value is fixed at -1.
    Game().AddMidTurnAction(MidTurnActionType::RefreshActionSelection, static_cast<int>(actionRefreshed), -1, actionRefreshed);
    if (isMonthly) return Game().SendCurrentSession(std::move(refreshAction));
    // The day's first one is paid by advert or gold, the others with stamina.
    const bool isFirst = Character().ActionChoiceRefreshCount++ <= 0;
    // The count is raised as it is read: at 0 the test 0 <= 0 makes this the first and leaves 1,
    // so the next call sees 1 <= 0 and takes None. payGold is handed on in both cases.
    Game().SendCurrentSession(std::move(refreshAction), true, isFirst ? AdGoldSessionSync::ActionChoice : AdGoldSessionSync::None, payGold);
}

void GameManagerChoices::RefreshWorkHardSelection(Then<const std::vector<int>&> refreshAction, bool payGold) {
    RefreshGeneralActionSelection(ActionType::WorkHard, std::move(refreshAction), payGold);
}

// The new list is not drawn here, as it is for quests and books. It is read from the character's
// ActionSelection once the cached data has been applied.
void GameManagerChoices::RefreshGeneralActionSelection(ActionType actionType, Then<const std::vector<int>&> refreshAction, bool payGold) {
    UpdateRefreshMidTurnAction(
        actionType,
        [=] {
            TouchParticle::PlayRefreshPS();
            // Has to come before the read below, or the screen would be given the list from before
            // the refresh.
            Game().ApplyCharDataCache(false);
            // A copy, so the list handed on stays the same even if refreshAction changes the
            // character's own.
            const std::vector<int> selection = Character().ActionSelection[actionType];
            Run(refreshAction, selection);
            // Goes on with the playback only after the screen has been given its new list.
            Game().ExecuteNextClientAction();
        },
        payGold);
}

void GameManagerChoices::RefreshQuestSelection(Then<const std::vector<int>&> refreshAction) {
    UpdateRefreshMidTurnAction(
        ActionType::GetQuest,
        [=] {
            CharData& character = Character();
            // Drawn inside the callback and stored on the character before refreshAction gets it,
            // so the screen and the character hold the same quests.
            character.QuestSelection = GameSystem::GetQuestSelections(character, Game().ActionSelectionRandomer, Tables());
            Run(refreshAction, character.QuestSelection);
        },
        false);
}

void GameManagerChoices::RefreshBookSelection(Then<const std::vector<int>&> refreshAction) {
    UpdateRefreshMidTurnAction(
        ActionType::BookPurchase,
        [=] {
            CharData& character = Character();
            character.BookSelections = GameSystem::GetBookOptions(*Tables().BookDict, character, Game().ActionSelectionRandomer);
            Run(refreshAction, character.BookSelections);
        },
        false);
}

void GameManagerChoices::RefreshJobSelection(Then<const std::vector<ValuePair>&> refreshAction) {
    CharData& character = Character();
    // Unlike quests and books, the jobs are drawn and stored before the session is sent. The
    // callback only reads them back from the character.
    character.JobChangeSelections =
        GameSystem::GetJobChangeOptions(Tables().GetCompanyFullList(), character, Game().ActionSelectionRandomer);
    UpdateRefreshMidTurnAction(
        ActionType::JobChange, [=] { Run(refreshAction, Character().JobChangeSelections); }, false);
}

// ---- within the day ----

void GameManagerChoices::SetCombatSkillsAction(ICharCombatSkills& charData, int innerStrength, int ultimate, std::array<int, 3> ss,
                                               int isLevel, int usLevel, std::array<int, 3> ssLevels, Done nextAction) {
    CharCombatSkills& own = charData.Own();
    // A character of the guild has no session, and leaves that of the raised one alone.
    const auto& raised = SinglePlayerData::Instance->CharData;
    // Compares addresses, not contents: a guild character with the very same skills still counts
    // as another one. Without a raised character this is false.
    const bool isRaised = raised && &charData == &*raised;
    using Slot = CombatSkillSlot;
    constexpr auto skill = MidTurnActionType::SetCombatSkill, level = MidTurnActionType::SetCombatSkillLevel;
    // The levels last, for a skill is put in at its full one.
    const std::tuple<MidTurnActionType, Slot, int> loadout[] = {{skill, Slot::InnerStrength, innerStrength},
                                                                {skill, Slot::Ultimate, ultimate},
                                                                {skill, Slot::Skill1, ss[0]},
                                                                {skill, Slot::Skill2, ss[1]},
                                                                {skill, Slot::Skill3, ss[2]},
                                                                {level, Slot::InnerStrength, isLevel},
                                                                {level, Slot::Ultimate, usLevel},
                                                                {level, Slot::Skill1, ssLevels[0]},
                                                                {level, Slot::Skill2, ssLevels[1]},
                                                                {level, Slot::Skill3, ssLevels[2]}};
    bool isChanged = false;
    for (const auto& [type, slot, wanted] : loadout) {
        // The slot's number is the index, so kSkillSlots has to keep the order of CombatSkillSlot.
        // ID and Level are pointers to members, which lets one loop serve all slots.
        const SkillPlace& place = kSkillSlots[static_cast<int>(slot)];
        // Compared at this moment, not up front, so a level is checked after its skill has been
        // put in. Say a slot gets a new skill whose full level is 10: a wanted 10 is skipped here,
        // a wanted 7 becomes a second action.
        if (own.*(type == skill ? place.ID : place.Level) == wanted) continue;
        const GameAction action{.Value1 = static_cast<int>(slot), .Value2 = wanted};
        // Applied to the local character at once; the level entries later in the loop depend on
        // it.
        type == skill ? SetCombatSkillAction(own, action) : SetCombatSkillLevel(own, action);
        if (isRaised) Game().AddMidTurnAction(type, action.Value1, action.Value2);
        isChanged = true;
    }
    // Nothing differed, so there is no notice and no session, but nextAction still runs and the
    // screen can go on.
    if (!isChanged) return Run(std::move(nextAction));
    UINotification::AddNoficationRequest(Localization::Get("設定武藝"));
    isRaised ? Game().SendCurrentSession(std::move(nextAction)) : Run(std::move(nextAction));
}

// Queues and sends without comparing with what is equipped and without touching the local
// character, unlike SetCombatSkillsAction.
void GameManagerChoices::UpdateSetCombatSkillAction(int skillSlot, int skillID, Done nextAction) {
    Game().AddMidTurnAction(MidTurnActionType::SetCombatSkill, skillSlot, skillID);
    Game().SendCurrentSession(std::move(nextAction));
}

void GameManagerChoices::UpdateSetCombatSkillsLevelAction(const std::vector<CombatSkillSlot>& skillSlots, const std::vector<int>& levels,
                                                          Done nextAction) {
    // Pairs slots and levels by position and stops at the shorter list: three slots with two
    // levels give two actions. With an empty list the session is still sent.
    for (size_t i = 0; i < std::min(skillSlots.size(), levels.size()); ++i)
        Game().AddMidTurnAction(MidTurnActionType::SetCombatSkillLevel, static_cast<int>(skillSlots[i]), levels[i]);
    Game().SendCurrentSession(std::move(nextAction));
}

void GameManagerChoices::SetBookMarkCombatSkill(int skillID, Then<bool> nextAction) {
    std::vector<int>& marked = Character().BookMarkedSkills;
    // erase returns how many entries it removed, so 0 means the skill was not marked yet. With {4,
    // 7} marked, choosing 7 leaves {4} and sends 0; choosing 7 again appends it and sends 1.
    const bool isAdded = std::erase(marked, skillID) == 0;
    if (isAdded) marked.push_back(skillID);
    Game().AddMidTurnAction(MidTurnActionType::BookMarkCombatSkill, skillID, isAdded ? 1 : 0);
    Game().SendCurrentSession([=] { Run(nextAction, isAdded); });
}

void GameManagerChoices::SetNewTalents(const std::vector<int>& newTalents, Done nextAction) {
    // One action for each talent, in the order of the list.
    for (const int talent : newTalents) Game().AddMidTurnAction(MidTurnActionType::SetNewTalents, talent);
    Game().SendCurrentSession(
        [=] {
            // Applied before nextAction, so that what it reads from the character is already up to
            // date.
            Game().ApplyCharDataCache(true);
            Run(nextAction);
        },
        true);
}

// The quest is not taken off the local character here. The callback applies the cached data first
// and only then runs nextAction.
void GameManagerChoices::AbortOngoingQuest(int questID, Done nextAction) {
    Game().AddMidTurnAction(MidTurnActionType::RemoveQuest, questID);
    Game().SendCurrentSession([=] {
        Game().ApplyCharDataCache(true);
        Run(nextAction);
    });
}

// ---- what a choice asks for ----

bool GameManagerChoices::HasEnoughCashForAction(int cashNeeded) {
    return IsEnough(Character().Cash(), cashNeeded, SystemText::System_NotEnoughMoney);
}
bool GameManagerChoices::HasEnoughExpForAction(int expNeeded) {
    return IsEnough(Character().Exp(), expNeeded, SystemText::System_NotEnoughExp);
}
bool GameManagerChoices::HasVeterancy(int valueNeeded) {
    return IsEnough(Character().Veterancy, valueNeeded, SystemText::System_NotEnoughVeterancy);
}

// True means blocked, the reverse of the HasEnough checks. onBlockAction goes to the popup and is
// dropped when there is no block.
bool GameManagerChoices::HasElapseDayContentBlock(int elapsedDay, Done onBlockAction) {
    if (!GameValues::HasElapsedDayContentBlock(elapsedDay)) return false;
    Popup::PopupMessage("", ContentBlockMessage(), std::move(onBlockAction));
    return true;
}

int GameManagerChoices::GetRefreshActionCost() { return Server().configGame.ActionEventRefershStamina; }
std::vector<int> GameManagerChoices::GetQuestOptions() { return GameSystem::GetQuestOption(Tables(), Character()); }

std::optional<std::array<bool, 3>> GameManagerChoices::GetRegionTripleStar(const CharData& charData, int regionID) {
    const GameData& tables = Tables();
    const RegionData* region = tables.GetRegionData(regionID);
    // Empty for an unknown region or too little veterancy, which is not the same as three stars
    // not won. With a requirement of 5, a veterancy of 4 gives empty and 5 gives the stars.
    if (!region || charData.Veterancy < region->VeterancyRequirement) return {};
    return GameSystem::GetRegionTripleStar(charData.EventRecord, regionID, tables);
}

std::string GameManagerChoices::ContentBlockMessage() {
    return Localization::Get("ContentBlock_Line1") + "\n" + Localization::Get("ContentBlock_Line2");
}

}  // namespace sorvane
