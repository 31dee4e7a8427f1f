/*
 * Carries out what the player does outside the board: using battle items and calling a friend's
 * strike. An item is checked here first, then asked of the host, and takes effect only in the
 * success callback, which may come later. A revival puts a lost battle back into play and has to
 * settle whose turn it is, whereas a boost only adds a status. A friend's strike runs at once, is
 * noted in the session and goes on with the turn.
 */
#include <algorithm>

#include "battle/BattleHost.h"
#include "battle/BattleModule.h"
#include "battle/BattlePresentation.h"
#include "battle/Battlef.h"
#include "battle/effects/StatusEffectHub.h"
#include "battle/strikes/SpecialStrikeRuntime.h"
#include "model/GameData.h"
#include "model/ItemData.h"
#include "tables/GameText.h"
#include "tables/Localization.h"

// What the player can do beside moves: battle items, and strikes that friends lend.

namespace sorvane {

void BattleModule::UseItem(const ItemData& itemData, int useCount, const std::function<void()>& onSuccuess) {
    if (itemData.BattleRewards.empty() || !CurrentSession) return;
    auto refuse = [&](LocalizationKeys reason) {
        Presentation().PlaySound(BattlePresentation::Sound::GeneralFailure);
        Presentation().Notify(Localization::Get(reason));
    };
    // Only the first reward decides whether the item may be used; the callback then applies all of
    // them. An item whose first reward is of another kind is ignored without a message.
    const BattleItemReward& first = itemData.BattleRewards.front();
    switch (first.Operation) {
        case BattleItemType::MultiStatBoost: {
            const std::vector<StatusEffectRuntime*>& effects = CurrentCombatant(true).BattleStatus;
            if (std::any_of(effects.begin(), effects.end(), [&](const auto* effect) { return effect->BattleStatusID == first.Value; }))
                return refuse(LocalizationKeys::BattleScene_ItemAlreadyInEffect);
            break;
        }
        case BattleItemType::Revival:
            if (CurrentGameState != GameState::LoseGame) return refuse(LocalizationKeys::BattleScene_CannotReviveIfAlive);
            break;
        default: return;
    }

    // The item is copied into the callback, because the caller's reference may be gone when the
    // answer arrives.
    auto onSuccess = [this, item = itemData, onSuccuess] {
        RecordInput(GameActionType::BattleItemUse, item.ItemID, 0);
        for (const BattleItemReward& reward : item.BattleRewards) {
            switch (reward.Operation) {
                case BattleItemType::None: break;
                case BattleItemType::Revival: ApplyRevivalEvents(reward.Value); break;
                case BattleItemType::MultiStatBoost: ApplyMultiStatBoost(reward.Value); break;
                // Ends the whole callback: rewards before this one have taken effect, but the
                // notes after the loop and onSuccuess are left out.
                default: Presentation().PopupMessage("", Localization::Get(LocalizationKeys::MissingData), {}); return;
            }
        }
        Presentation().UpdateSkillPatternState(CurrentCombatant(true));
        Presentation().OnItemUsed(item.ItemID);
        Presentation().Notify(Localization::Get("OnUseItemNote") + item.ItemName);
        if (onSuccuess) onSuccuess();
    };
    auto onFail = [this](APIRequestFunc request, APIError error) {
        Presentation().PopupMessage("", Localization::Get(LocalizationKeys::OnUseItemFail) + "\n" + GameText::APIFuncError(request, error),
                                    {});
    };
    host_.UseItem(itemData.ItemID, useCount, CurrentSession->ServerActions, WhileAlive(std::move(onSuccess)),
                  [alive = std::weak_ptr(alive_), onFail](APIRequestFunc request, APIError error) {
                      if (!alive.expired()) onFail(request, error);
                  });
}

void BattleModule::ApplyRevivalEvents(int restorationValue) {
    CombatantRuntime& player = CurrentCombatant(true);
    // The fallen fighter may have been taken off the list of its side. The search keeps it from
    // being entered twice.
    if (std::find(PlayerIDList.begin(), PlayerIDList.end(), player.CombatantID) == PlayerIDList.end())
        PlayerIDList.push_back(player.CombatantID);
    BattleFxEntries fx = NewFxEntries();
    if (player.InnerStrength) player.InnerStrength->OnEffectHostRevived(fx);
    // The value is a percentage of each maximum: 50 with a HealthMax of 800 restores 400 health,
    // and mana likewise.
    const float health = player.HealthMax * restorationValue / 100, mana = player.ManaMax * restorationValue / 100;
    fx.Add(Battlef::ApplyHealthManaChange(&player, player, health, mana, DamageType::StatusEffect));
    // The state has to leave LoseGame before the end of the game is checked again and the turn
    // goes on.
    CurrentGameState = GameState::Ongoing;
    SetBattleBGM();  // the defeat has ended it
    Presentation().TogglePlayerDimPanel(false);
    QueueFx(fx);

    // The opponent may have fallen in the same move.
    bool hasNewBoard = false;
    if (IsEndofGame(hasNewBoard)) return;
    // Without a new board the player gets the turn, with the move flag cleared. A new deal has
    // already settled the turn in MatrixReset, so it is left alone. If the old board is full there
    // is no move to make, and the next round is started instead.
    if (!hasNewBoard) {
        isPlayerTurn = true;
        hasPlayerMoved = false;
        if (RemainingSlot() == 0) return StartNextRoundCheck(true, true);
    }
    PassTurn();
}

void BattleModule::ApplyMultiStatBoost(int battleStatusID) {
    const BattleStatusData* status = Data->GetBattleStatus(battleStatusID);
    if (!status) return;
    CombatantRuntime& player = CurrentCombatant(true);
    BattleFxEntries fx = NewFxEntries();
    StatusEffectHub::AddBattleStatus(player, player, battleStatusID, nullptr, fx);
    QueueFx(fx);
    // Health is read after the status has been added, so the display gets the values that include
    // it.
    Display().SetPlayerHPCap(player.HealthMax, player.HealthCurrent);
    Presentation().CloseItemInventory();
    if (IsWatched())
        Presentation().Notify(GameText::InsertValues(Localization::Get(LocalizationKeys::Combat_StatusEffect_Gain), {status->StatusName}));
    Presentation().RunQueue();
}

// These queries also work without a session and then report no helper, no use and an empty list.
bool BattleModule::CanUseHelper() const { return CurrentSession && host_.GetHelperCount(CurrentSession->HelperUsed) > 0; }

bool BattleModule::IsHelperStrikeUsed() const { return CurrentSession && CurrentSession->HelperPlayerID > 0; }

std::vector<int> BattleModule::CurrentHelpers() const { return CurrentSession ? CurrentSession->HelperIDs : std::vector<int>{}; }

int BattleModule::CurrentDailyHelpUsed() const { return CurrentSession ? CurrentSession->DailyHelperUsed : 0; }

void BattleModule::CommenceReinforcementStrike(int skillID, int skillLevel, int helperPLayerID, int helperCharID) {
    // At any other moment the record would not tell when the strike came.
    if (CurrentGameState != GameState::Ongoing || !isPlayerTurn) return;
    Presentation().ToggleCommandBlock(true, 100);
    CombatantRuntime& player = CurrentCombatant(true);
    // The fighter owns the lent strike, and a later call replaces it. It is kept apart from
    // SpecialStrikes, so it needs no pattern and a move on the board cannot set it off.
    player.HelperStrike = SetupSpecialStrikeRuntime(player, skillID, skillLevel);
    BattleFxEntries fx = NewFxEntries();
    if (player.HelperStrike) player.HelperStrike->PerformSStrike(CurrentCombatant(false), fx, true);
    // A simulation performs the strike but leaves the session's counts and the record untouched.
    // Outside it, a helperPLayerID above 0 is what makes IsHelperStrikeUsed true afterwards.
    if (CurrentSession && !IsSimulationMode) {
        CurrentSession->HelperPlayerID = helperPLayerID;
        CurrentSession->HelperCharID = helperCharID;
        ++CurrentSession->HelperUsed;
        RecordInput(GameActionType::BattleReinForcement, skillID, skillLevel);
    }
    // Queued before the turn goes on, so that the strike's effects stand ahead of whatever the
    // turn adds.
    QueueFx(fx);
    GoOnWithTurn();
}

}  // namespace sorvane
