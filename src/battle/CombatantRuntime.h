#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "battle/BattleFxEntry.h"
#include "battle/DamageData.h"
#include "battle/LogText.h"
#include "foundation/Log.h"
#include "foundation/OrderedMap.h"
#include "model/AIPreset.h"
#include "model/BattleParam.h"
#include "model/CombatStyle.h"
#include "model/MatrixEffect.h"

namespace sorvane {

class BattleModule;
class FTRuntime;
class SpecialStrikeRuntime;
class StatusEffectRuntime;

// One fighter of a battle: who it is, its stats with their caps, its skills, and the effects that act on it.
// It owns its skills and every effect it ever carried, so that lists anywhere in the battle can point to them.
class CombatantRuntime {
public:
    CombatantRuntime();
    ~CombatantRuntime();
    CombatantRuntime(const CombatantRuntime&) = delete;

    BattleModule* Battle = nullptr;  // none for a fighter that is only shown

    bool IsPlayerFaction = false;
    int CombatantID = -1;  // its number within the battle; none for a fighter that is only shown
    int CharacterID = 0;   // the id of the record it was built from
    bool IsNPCCharacter = false;
    int TeamMemberOrder = -1;  // from 1; -1 for a fighter alone on its side, as one who only helps
    int StageEntryMatrixCount = 0;
    bool HasEnteredStage = false;
    int RoundFought = 0;
    int CharacterSpriteID = 0;
    std::string DisplayName, Title;
    float StarGrade = 0;

    float HealthMax = 0, HealthCurrent = 0;
    float ManaMax = 0, ManaCurrent = 0, StartMana = 0;
    float MoodModifier = 0;
    float AttackBase = 0, AttackCurrent = 0;
    float DamageReductionBase = 0, DamageReductionCurrent = 0;  // percent
    float EvasionBase = 0, EvasionCurrent = 0;
    float AccuracyBase = 0, AccuracyCurrent = 0;
    float CritDamageModBase = 0, CritDamageModCurrent = 0;  // percent of the normal damage
    float WeaponDefenceBase = 0, WeaponDefenceCurrent = 0;
    float MeleeDefenceBase = 0, MeleeDefenceCurrent = 0;
    float InitiativeBase = 0, InitiativeCurrent = 0;
    int LastMoverCount = 0;                                        // boards on which the other side was ahead
    float LuckyAccuracy = 0, LuckyEvasion = 0, LuckyCritRate = 0;  // percentage points
    float Strength = 0, StrengthCurrent = 0;
    float Constitution = 0, ConstitutionCurrent = 0;
    float Dexerity = 0, DexerityCurrent = 0;
    float Insight = 0, InsightCurrent = 0;
    float Fortune = 0, FortuneCurrent = 0;
    OrderedMap<CombatStyle, int> TalentBonus;  // extra damage by style, in percent

    int BattleChatID = 0;
    std::vector<int> UsedBattleChat;  // what it has already said in this battle

    std::unique_ptr<SpecialStrikeRuntime> UltimateStrike;  // may be none
    std::vector<std::unique_ptr<SpecialStrikeRuntime>> SpecialStrikes;
    std::unique_ptr<SpecialStrikeRuntime> HelperStrike;  // the last one lent by a friend
    std::vector<std::unique_ptr<FTRuntime>> FoundationTechs;
    std::optional<BattleParam> ISValues;
    StatusEffectRuntime* InnerStrength = nullptr;  // also in BattleStatus

    bool InvincibleState = false;  // no loss takes its health below 1
    bool IsRetreating = false;     // from the wish to leave the stage to the next entry
    bool FirstTimeOnStage = true;

    // The effects that it carries, in the order they came, and those among them that forbid something.
    std::vector<StatusEffectRuntime*> BattleStatus;
    std::vector<StatusEffectRuntime*> SStrikeBan, InnerStrengthBan, DisableEvasion;
    // Every effect it was ever given; those that ended stay until the battle's data goes.
    std::vector<std::unique_ptr<StatusEffectRuntime>> OwnedEffects;

    const AIPreset* EnemyAISetting = nullptr;

    // Sums of the changes of health. Those of losses are negative.
    float DamageInflicted = 0, DamageReceived = 0, DamageHealed = 0;

    bool HasStrikeBan() const { return !SStrikeBan.empty(); }
    bool HasInnerStrengthBan() const { return !InnerStrengthBan.empty(); }
    bool IsEvasionDisabled() const { return !DisableEvasion.empty(); }
    // Half a point of health is not enough to live.
    bool IsDead() const;
    BattleFxEntry::HPMP CurrentHPMP() const { return {HealthCurrent, ManaCurrent}; }
    float GetHealthPercentage() const { return HealthMax > 0 ? HealthCurrent / HealthMax * 100 : 0; }
    float GetManaPercentage() const { return ManaMax > 0 ? ManaCurrent / ManaMax * 100 : 0; }
    // Keeps the number of the board on which it first entered.
    void SetEntryMatrixCount(int value);

    // The value that the rules use. Caps hold here and not where values change; trueValue asks for the bare one.
    float GetStat(CombatStat statType, bool trueValue = false) const;
    float GetStatBase(CombatStat inputStat) const;
    // Adds to the current value and returns the new one. A change of health or mana, even by 0, is told to the
    // effects of both fighters on stage.
    float StatDelta(CombatStat statType, float value);

    // What happens in battle, told to each of its effects; the latest effect hears first.
    void OnAttackPreHit(InstanceAttackModifiers& modifiers, BattleFxEntries& fx);
    void OnAttackEvadeByTarget(BattleFxEntries& fx);
    void OnEvasionSuccess(BattleFxEntries& fx);
    void OnAttackHit(CombatantRuntime& target, DamageData& damage, BattleFxEntries& fx);
    void OnCritHitAgainstTarget(CombatantRuntime& target, DamageData& damage, BattleFxEntries& fx);
    void OnCritHitAgainstHost(CombatantRuntime& attacker, DamageData& damage, BattleFxEntries& fx);
    void OnAttackHitReceived(DamageData& damage, BattleFxEntries& fx);
    void OnDamageApplication(DamageData& damage, BattleFxEntries& fx);
    void OnLethalDamage(float healthDelta);
    void OnDamageReceivedApplied(DamageData& damage, BattleFxEntries& fx);
    void OnTargetDamageApplied(CombatantRuntime& target, DamageData& damage, BattleFxEntries& fx);
    void OnSelfMatrixMove(MatrixEffect matrixEffect, CombatantRuntime& opponent, BattleFxEntries& fx);
    void OnOpponentMatrixMove(MatrixEffect matrixEffect, CombatantRuntime& opponent, BattleFxEntries& fx);
    // Its effects end; the inner strength stays and is told last.
    void OnEffectHostDeath(BattleFxEntries& fx);

    // Switches the inner strength off or on after InnerStrengthBan became filled or empty.
    void RefreshInnerStrengthBan(BattleFxEntries& fx);

    // Writes a line to the engine log unless the battle runs headless.
    template <class... Parts>
    void Note(LogLevel level, const Parts&... parts) const {
        if (IsNoted()) Log(level, LogText(parts...));
    }

private:
    bool IsNoted() const;
};

}  // namespace sorvane
