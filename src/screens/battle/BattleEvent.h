#pragma once

#include <array>
#include <string>
#include <vector>

#include "battle/BattleFxEntry.h"
#include "foundation/Enumeration.h"

namespace sorvane {

SORVANE_ENUM(BattleEventType, MatrixSlotSelect = 0, MatrixSlotEffect = 1, MatrixComboEffect = 2, UpdateHPMPValue = 3, PlayBattleFx = 4,
             StatusIconAdd = 5, StatusIconRemove = 6, StatusGainNotice = 7, StatusLossNotice = 8, AdditionalEffect = 9,
             EndOfRoundEffect = 10, MatrixReset = 11, StartPlayerTurn = 12, SStrikeDimScreen = 13, SStrikeAnim = 14, OpponentRetreat = 15,
             OpponentTeamSpriteInit = 16, OpponentTeammateDeploy = 17, OpponentTeamSpriteSwap = 18, OpponentStageEntryAnim = 19,
             OpponentDeathAnim = 20, CombatantKOAnim = 21, PlaySpeechDialogue = 22, PlayerSpritePanelOn = 23, PlayerDeathAnim = 24,
             PlayerStageEntryAnim = 25, PlayerRetreatAnim = 26, AvatarAnimation = 27, AvatarFx = 28, RoundChange = 29, StartGame = 30,
             WinGame = 31, LoseGame = 32, None = 33, ForceDelay = 34)

// One step of what a battle shows. Each type uses a few of the fields.
struct BattleEvent {
    sorvane::BattleEventType BattleEventType{};
    bool IsPlayer = false;
    int IntValue = 0;        // a slot, fighter, round or nature; a delay in hundredths of a second
    bool BoolValue = false;  // the first board of a battle; a talk that the battle waits for
    std::string StringValue{};
    int StatusIcon = 0;
    std::vector<int> IntArray{};        // slots of a pattern; whose talk, and which
    std::vector<int> IntList{};         // skill and picture of a strike
    std::array<float, 4> StatUpdate{};  // of a fighter who enters: health and mana, each with its maximum first
    std::vector<BattleFxEntry> BattleFxEntries{};
};

}  // namespace sorvane
