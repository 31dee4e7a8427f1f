#include <algorithm>

#include "assets/UISoundPlayer.h"
#include "foundation/Log.h"
#include "game/Requests.h"
#include "model/CharCombatSkills.h"
#include "model/CombatSkillSlot.h"
#include "model/GameData.h"
#include "model/GameValues.h"
#include "model/GeneralActionData.h"
#include "model/HomeItemData.h"
#include "model/RegionData.h"
#include "model/WorkHardAction.h"
#include "server/client/ClientData.h"
#include "server/records/ServerData.h"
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
    if (has >= needed) return true;
    UINotification::Refuse(Localization::Get(tooLittle));
    return false;
}

bool IsWorkOrGeneralAction(ActionType type) {
    return (type >= ActionType::WorkHard && type <= ActionType::TakeLeave) || type == ActionType::Leisure;
}

}  // namespace

// ---- the day's main choices ----

void GameManagerChoices::TakeAction(const std::string& note, ActionType actionType, int value1, int value2) {
    if (!note.empty()) UINotification::AddNoficationRequest(note);
    Game().UpdateGameTurnAction([] { Game().ClientActionExecuteSwitch(); }, actionType, value1, value2);
}

void GameManagerChoices::ConfirmWorkHardActionChoice(const WorkHardAction& ActionTaken) {
    TakeAction(ActionTaken.ActionName, ActionType::WorkHard, ActionTaken.ActionID);
}

void GameManagerChoices::ConfirmGeneralActionChoice(ActionType ActionType, const GeneralActionData& ActionTaken) {
    if (ActionType != sorvane::ActionType::TakeLeave) return TakeAction(ActionTaken.ActionName, ActionType, ActionTaken.ActionID);
    // Asking for leave ends no day: the player may be refused and stay at work.
    UINotification::AddNoficationRequest(ActionTaken.ActionName);
    Character().AttemptedTakeLeave = true;
    Game().AddMidTurnAction(MidTurnActionType::TakeLeave, ActionTaken.ActionID, 0, ActionType);
    Game().SendCurrentSession([] { Game().ClientActionExecuteSwitch(); });
}

void GameManagerChoices::OnConfirmJobChangeActionChoice(int CompanyID, int targetJobRank) {
    TakeAction(Localization::Get("求職條槽"), ActionType::JobChange, CompanyID, targetJobRank);
}

void GameManagerChoices::OnPartakeQuest(int QuestID) { TakeAction("", ActionType::GetQuest, QuestID); }

void GameManagerChoices::FoundationTechUpgrade(int SkillID) {
    TakeAction(Localization::Get("CombatSkillUpgrade"), ActionType::FoundationSkillUp, SkillID);
}
void GameManagerChoices::SpecialStrikeUpgrade(int SkillID) {
    TakeAction(Localization::Get("CombatSkillUpgrade"), ActionType::SpecialStrikeSkillUp, SkillID);
}
void GameManagerChoices::InnerStrengthUpgrade(int SkillID) {
    TakeAction(Localization::Get("CombatSkillUpgrade"), ActionType::InnerStrengthSkillUp, SkillID);
}

void GameManagerChoices::OnBookPurchase(int BookID) { TakeAction(Localization::Get("BookReading"), ActionType::BookPurchase, BookID); }

void GameManagerChoices::OnHomeItemPurchase(const HomeItemData& homeItemData, int purchaseLevel) {
    TakeAction(Localization::Get("UpgradeAction_HomeItemPurchase"), ActionType::HomeImprovement, homeItemData.HomeItemID, purchaseLevel);
}

// ---- other choices to choose from ----

void GameManagerChoices::UpdateRefreshMidTurnAction(ActionType ActionRefreshed, Done RefreshAction, bool PayGold) {
    const bool isMonthly =
        ActionRefreshed == ActionType::GetQuest || ActionRefreshed == ActionType::JobChange || ActionRefreshed == ActionType::BookPurchase;
    if (!isMonthly && !IsWorkOrGeneralAction(ActionRefreshed)) return LogError("Invalid Action type");
    Game().AddMidTurnAction(MidTurnActionType::RefreshActionSelection, static_cast<int>(ActionRefreshed), -1, ActionRefreshed);
    if (isMonthly) return Game().SendCurrentSession(std::move(RefreshAction));
    // The day's first one is paid by advert or gold, the others with stamina.
    const bool isFirst = Character().ActionChoiceRefreshCount++ <= 0;
    Game().SendCurrentSession(std::move(RefreshAction), true, isFirst ? AdGoldSessionSync::ActionChoice : AdGoldSessionSync::None, PayGold);
}

void GameManagerChoices::RefreshWorkHardSelection(Then<const std::vector<int>&> RefreshAction, bool PayGold) {
    RefreshGeneralActionSelection(ActionType::WorkHard, std::move(RefreshAction), PayGold);
}

void GameManagerChoices::RefreshGeneralActionSelection(ActionType ActionType, Then<const std::vector<int>&> RefreshAction, bool PayGold) {
    UpdateRefreshMidTurnAction(
        ActionType,
        [=] {
            TouchParticle::PlayRefreshPS();
            Game().ApplyCharDataCache(false);
            const std::vector<int> selection = Character().ActionSelection[ActionType];
            Run(RefreshAction, selection);
            Game().ExecuteNextClientAction();
        },
        PayGold);
}

void GameManagerChoices::RefreshQuestSelection(Then<const std::vector<int>&> RefreshAction) {
    UpdateRefreshMidTurnAction(
        ActionType::GetQuest,
        [=] {
            CharData& character = Character();
            character.QuestSelection = GameSystem::GetQuestSelections(character, Game().ActionSelectionRandomer, Tables());
            Run(RefreshAction, character.QuestSelection);
        },
        false);
}

void GameManagerChoices::RefreshBookSelection(Then<const std::vector<int>&> RefreshAction) {
    UpdateRefreshMidTurnAction(
        ActionType::BookPurchase,
        [=] {
            CharData& character = Character();
            character.BookSelections = GameSystem::GetBookOptions(*Tables().BookDict, character, Game().ActionSelectionRandomer);
            Run(RefreshAction, character.BookSelections);
        },
        false);
}

void GameManagerChoices::RefreshJobSelection(Then<const std::vector<ValuePair>&> RefreshAction) {
    CharData& character = Character();
    character.JobChangeSelections =
        GameSystem::GetJobChangeOptions(Tables().GetCompanyFullList(), character, Game().ActionSelectionRandomer);
    UpdateRefreshMidTurnAction(
        ActionType::JobChange, [=] { Run(RefreshAction, Character().JobChangeSelections); }, false);
}

// ---- within the day ----

void GameManagerChoices::SetCombatSkillsAction(ICharCombatSkills& charData, int InnerStrength, int Ultimate, std::array<int, 3> SS,
                                               int ISLevel, int USLevel, std::array<int, 3> SSLevels, Done NextAction) {
    CharCombatSkills& own = charData.Own();
    // A character of the guild has no session, and leaves that of the raised one alone.
    const auto& raised = SinglePlayerData::Instance->CharData;
    const bool isRaised = raised && &charData == &*raised;
    bool isChanged = false;
    const auto set = [&](MidTurnActionType type, CombatSkillSlot slot, int& current, int wanted) {
        if (current == wanted) return;
        current = wanted;
        isChanged = true;
        if (isRaised) Game().AddMidTurnAction(type, static_cast<int>(slot), wanted);
    };
    using Slot = CombatSkillSlot;
    constexpr auto skill = MidTurnActionType::SetCombatSkill, level = MidTurnActionType::SetCombatSkillLevel;
    set(skill, Slot::InnerStrength, own.InnerStrengthID, InnerStrength);
    set(skill, Slot::Ultimate, own.UltimateStrikeID, Ultimate);
    set(skill, Slot::Skill1, own.SpecialStrike1_ID, SS[0]);
    set(skill, Slot::Skill2, own.SpecialStrike2_ID, SS[1]);
    set(skill, Slot::Skill3, own.SpecialStrike3_ID, SS[2]);
    set(level, Slot::InnerStrength, own.ISLevel, ISLevel);
    set(level, Slot::Ultimate, own.USLevel, USLevel);
    set(level, Slot::Skill1, own.SS1Level, SSLevels[0]);
    set(level, Slot::Skill2, own.SS2Level, SSLevels[1]);
    set(level, Slot::Skill3, own.SS3Level, SSLevels[2]);
    if (!isChanged) return Run(std::move(NextAction));
    UINotification::AddNoficationRequest(Localization::Get("設定武藝"));
    isRaised ? Game().SendCurrentSession(std::move(NextAction)) : Run(std::move(NextAction));
}

void GameManagerChoices::UpdateSetCombatSkillAction(int SkillSlot, int SkillID, Done NextAction) {
    Game().AddMidTurnAction(MidTurnActionType::SetCombatSkill, SkillSlot, SkillID);
    Game().SendCurrentSession(std::move(NextAction));
}

void GameManagerChoices::UpdateSetCombatSkillsLevelAction(const std::vector<CombatSkillSlot>& SkillSlots, const std::vector<int>& Levels,
                                                          Done NextAction) {
    for (size_t i = 0; i < std::min(SkillSlots.size(), Levels.size()); ++i)
        Game().AddMidTurnAction(MidTurnActionType::SetCombatSkillLevel, static_cast<int>(SkillSlots[i]), Levels[i]);
    Game().SendCurrentSession(std::move(NextAction));
}

void GameManagerChoices::SetBookMarkCombatSkill(int SkillID, Then<bool> NextAction) {
    std::vector<int>& marked = Character().BookMarkedSkills;
    const bool isAdded = std::erase(marked, SkillID) == 0;
    if (isAdded) marked.push_back(SkillID);
    Game().AddMidTurnAction(MidTurnActionType::BookMarkCombatSkill, SkillID, isAdded ? 1 : 0);
    Game().SendCurrentSession([=] { Run(NextAction, isAdded); });
}

void GameManagerChoices::SetNewTalents(const std::vector<int>& newTalents, Done NextAction) {
    for (const int talent : newTalents) Game().AddMidTurnAction(MidTurnActionType::SetNewTalents, talent);
    Game().SendCurrentSession(
        [=] {
            Game().ApplyCharDataCache(true);
            Run(NextAction);
        },
        true);
}

void GameManagerChoices::AbortOngoingQuest(int QuestID, Done NextAction) {
    Game().AddMidTurnAction(MidTurnActionType::RemoveQuest, QuestID);
    Game().SendCurrentSession([=] {
        Game().ApplyCharDataCache(true);
        Run(NextAction);
    });
}

// ---- what a choice asks for ----

bool GameManagerChoices::HasEnoughCashForAction(int CashNeeded) {
    return IsEnough(Character().Cash(), CashNeeded, SystemText::System_NotEnoughMoney);
}
bool GameManagerChoices::HasEnoughExpForAction(int ExpNeeded) {
    return IsEnough(Character().Exp(), ExpNeeded, SystemText::System_NotEnoughExp);
}
bool GameManagerChoices::HasVeterancy(int valueNeeded) {
    return IsEnough(Character().Veterancy, valueNeeded, SystemText::System_NotEnoughVeterancy);
}

bool GameManagerChoices::HasElapseDayContentBlock(int ElapsedDay, Done OnBlockAction) {
    if (!GameValues::HasElapsedDayContentBlock(ElapsedDay)) return false;
    Popup::PopupMessage("", ContentBlockMessage(), std::move(OnBlockAction));
    return true;
}

int GameManagerChoices::GetRefreshActionCost() { return Server().configGame.ActionEventRefershStamina; }
std::vector<int> GameManagerChoices::GetQuestOptions() { return GameSystem::GetQuestOption(Tables(), Character()); }

std::optional<std::array<bool, 3>> GameManagerChoices::GetRegionTripleStar(const CharData& charData, int RegionID) {
    const GameData& tables = Tables();
    const RegionData* region = tables.GetRegionData(RegionID);
    if (!region || charData.Veterancy < region->VeterancyRequirement) return {};
    return GameSystem::GetRegionTripleStar(charData.EventRecord, RegionID, tables);
}

std::string GameManagerChoices::ContentBlockMessage() {
    return Localization::Get("ContentBlock_Line1") + "\n" + Localization::Get("ContentBlock_Line2");
}

}  // namespace sorvane
