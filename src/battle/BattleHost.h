#pragma once

#include <functional>
#include <vector>

#include "model/APIError.h"
#include "model/BattleResult.h"
#include "model/BattleSession.h"
#include "model/CombatCharData.h"
#include "model/GameRandom.h"

namespace sorvane {

enum class APIRequestFunc : int32_t;

// What a battle asks of the game around it. This class itself is the answer when there is none: nothing is
// stored, reported or paid, and no tutorial runs.
class BattleHost {
public:
    virtual ~BattleHost() = default;

    virtual bool IsInternalTest() const { return false; }

    // The account that plays and the character that it raises.
    struct PlayerInfo {
        int PLY_ID = 0;
        int DataVersion = 0;  // of the game tables
        int CharID = 0;
        int OngoingBattleID = 0;
    };
    virtual PlayerInfo Player() const { return {}; }
    virtual CombatCharData PlayerCombatChar() const { return {}; }
    // The character's battle stream; it only moves on when a result is processed.
    virtual GameRandom BattleRandomer() const { return {0, 0}; }

    // The tutorial's scripted battle. It may refuse a slot, and ends BattleModule::IsTutorialMode by itself.
    virtual bool IsTutorialBattle() const { return false; }
    virtual bool IsTutorialPlayerMoveBlock(int /*slot*/, int /*round*/) { return false; }

    // The battle in progress as it is stored on the device.
    virtual void SaveBattleSession(const BattleSession&) {}
    virtual void DeleteBattleSession() {}
    virtual void ResetResumeBattleAttempCount() {}

    // The end.
    virtual void OnSinglePlayerBattleConcluded(const BattleResult&, int /*actionCount*/) {}
    virtual void OnGuildModeBattleConcluded(const BattleResult&, int /*stageIndex*/, const std::vector<int>& /*guildCharIDs*/) {}
    virtual void OnFriendBattleConcluded(const BattleResult&) {}
    virtual void ExitTestBattle() {}
    virtual void ForceReturnLoginScreen() {}
    virtual void PreloadRestartAd() {}

    // Items are used up on the server; one of the two answers comes later.
    virtual void UseItem(int /*itemID*/, int /*amount*/, int /*actionComplete*/, std::function<void()> /*onSuccess*/,
                         std::function<void(APIRequestFunc, APIError)> /*onFail*/) {}

    // Friends who lend a strike.
    struct Helpers {
        std::vector<int> FriendIDs;
        int StrikesUsedToday = 0;
    };
    virtual Helpers GetHelperStrikeFriendIDList() const { return {}; }
    // How many more may help in a battle that has had this many.
    virtual int GetHelperCount(int /*usedInBattle*/) const { return 0; }
};

}  // namespace sorvane
