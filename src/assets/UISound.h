#pragma once

#include "foundation/Enumeration.h"

namespace sorvane {

// The sounds of taps and panels; each member is also the name of its file.
SORVANE_ENUM(UISound, None, StartGame, GeneralButton, GeneralFailure, GeneralDelete, GeneralToggleOn, GeneralToggleOff, ActionButton,
             ActionChoice, ActionRefresh, ItemPurchase, CashPayment, ExpPayment, UseItem, Notification, PopupMessage, MultiPanelCycle,
             ButtonHelpStart, ButtonHelpEnd, PanelReturn, PanelFullStart, PanelFullExit, PanelMidStart, PanelMidExit, RegionPanelStart,
             RegionPanelExit, IndexStatusHit, PopupStart, Confirm, TopPanelDropdownExpand, TopPanelDropdownMinimize, GeneralActionSelection,
             GeneralActionRefresh, SelectionTabExpand, SelectionTabMinimize, TabControlHit, ExitInventory, ItemSelection,
             ItemCancelSelection, SliderGeneral, OnTextFieldInput, GameCashPurchase, CombatSkillUpgrade, HomeAdventureTransition,
             TransitionExit, TransitionEntry, Gacha, HomeOfficeTransition, GreatSuccess, IndexUp, IndexDown, BattleStart, RoundChange,
             MatrixSelect, PlayerTurnStart, MatrixHintLoop, TypeWrite, OfficeEvent, AdventureEvent, JobRankUp, StarRegular, StarFinal)

}  // namespace sorvane
