#include <algorithm>

#include "battle/BattleModule.h"
#include "battle/BattlePresentation.h"
#include "battle/effects/EffectFamilies.h"
#include "battle/effects/TimedStatus.h"
#include "foundation/Rounding.h"

// Statuses that are one of a kind.

namespace sorvane {

namespace {

// ---- Bans and guards

// No special strikes.
class SS0014 : public TimedStatus {
    void Begin(BattleFxEntries& fx) override {
        TimedStatus::Begin(fx);
        EffectHost->SStrikeBan.push_back(this);
    }
    void Undo(BattleFxEntries&) override { std::erase(EffectHost->SStrikeBan, this); }
};

// No inner strength.
class SS0015 : public TimedStatus {
    void Begin(BattleFxEntries& fx) override {
        TimedStatus::Begin(fx);
        EffectHost->InnerStrengthBan.push_back(this);
        if (EffectHost->InnerStrengthBan.size() == 1) EffectHost->RefreshInnerStrengthBan(fx);
    }
    void Undo(BattleFxEntries& fx) override {
        RemoveStatusIcon();
        std::erase(EffectHost->InnerStrengthBan, this);
        if (EffectHost->InnerStrengthBan.empty()) EffectHost->RefreshInnerStrengthBan(fx);
    }
};

// Saves its host from one deadly blow, if health was at least at Y percent. The first loss of health spends it.
class SS0216 : public TimedStatus {
public:
    SS0216() { actsAtOnce_ = true; }

    void OnLethalDamage(float startHealth, float incomingDamage) override {
        if (EffectHost->InvincibleState) return;
        // Less than one point of health is not enough to live.
        if (startHealth + incomingDamage < 1 && startHealth >= EffectHost->HealthMax * SEValues.Y * 0.01f) {
            NoteTriggered();
            EffectHost->InvincibleState = true;
        }
        BattleFxEntries nothing = Battle().NewFxEntries();
        RemoveEffect(nothing);
    }
};

// Keeps harmful statuses off.
class SS0217 : public TimedStatus {
public:
    SS0217() { actsAtOnce_ = true; }

    bool IsNewStatusBlocked(sorvane::StatusEffectNature nature, BattleFxEntries&) override {
        return nature == sorvane::StatusEffectNature::Detrimental;
    }
};

// ---- Toggled stats

// S1 to S4 by X percent for Y rounds. Inner strengths use it for changes that last one round.
class SS8001 : public TimedStatus {
public:
    SS8001() { tellsOfRemoval_ = false; }

    void InitStatusEffect(CombatantRuntime& effectHost, const BattleParam& values, BattleFxEntries& fx) override {
        StatusEffectRuntime::InitStatusEffect(effectHost, values, fx);
        JoinHost();
        Begin(fx);
        // Without a name the player is not told.
        StatusIcon =
            Battle().Presentation().AddStatusEffectIcon(IsHostPlayer(), "", StatusEffectNature, SEValues.SpriteID, RoundRemaining(), true);
        EffectHost->Note(LogLevel::Info, "[", StatusEffectName, " (", AutoID, ")][", SEValues.ArchTypeID, "] Added to ",
                         EffectHost->DisplayName, " Round ", *LastUpdateRound);
    }
    // It also acts in its last round. One that came in this round's end counts from the next.
    void OnRoundEnd(BattleFxEntries& fx) override {
        if (!IsNewRound()) {
            EffectHost->Note(LogLevel::Info, "[", StatusEffectName, " (", AutoID, ")] OnRoundEnd Skipped: same round ", *LastUpdateRound);
        } else if (!IsActive) {
            EffectHost->Note(LogLevel::Info, "[", StatusEffectName, "](", AutoID, ") OnRound End not Active Round Remain ",
                             RoundRemaining());
        } else {
            ToggleStatRoundEndUpdate(fx);
            CountDown(fx);
        }
    }
    std::string LogStatus() const override {
        return StatusEffectRuntime::LogStatus() + LogText(" Remain: ", RoundRemaining(), "[Active ", IsActive, "][IS ", IsInnerStrength,
                                                          " Ban ", EffectHost->HasInnerStrengthBan(), "]");
    }

private:
    void Begin(BattleFxEntries&) override {
        SetRoundRemaining(std::max(1, RoundHalfToEven(SEValues.Y)));
        ToggleStatOn(*EffectHost, SEValues.X, Stats());
        LastUpdateRound = Battle().RoundNumber;
    }
    void Undo(BattleFxEntries&) override {
        ToggleStatOff(EffectHost, Stats());
        EffectHost->Note(LogLevel::Info, "[", StatusEffectName, " (", AutoID, ")][", SEValues.ArchTypeID, "] Removed from ",
                         EffectHost->DisplayName, " Round", *LastUpdateRound);
    }
    CombatStats Stats() const { return {SEValues.S1, SEValues.S2, SEValues.S3, SEValues.S4}; }
};

// The five attributes by X points for Y rounds.
class SS8002 : public TimedStatus {
public:
    void OnRoundEnd(BattleFxEntries& fx) override {
        if (IsActive)
            EffectHost->Note(LogLevel::Info, "[", StatusEffectName, "] on ", EffectHost->DisplayName, "  Round Remain ",
                             RoundRemaining() - 1);
        else
            EffectHost->Note(LogLevel::Info, "[", StatusEffectName, "] OnRound End not Active Round Remain ", RoundRemaining());
        CountDown(fx);
    }

private:
    void Begin(BattleFxEntries&) override {
        SetRoundRemaining(std::max(1, RoundHalfToEven(SEValues.Y)));
        ToggleStatOnFixed(*EffectHost, SEValues.X,
                          {CombatStat::Strength, CombatStat::Dexerity, CombatStat::Constitution, CombatStat::Insight, CombatStat::Fortune});
    }
    void Undo(BattleFxEntries&) override {
        ToggleStatOff(EffectHost);
        EffectHost->Note(LogLevel::Info, "[", StatusEffectName, "] Removed from ", EffectHost->DisplayName);
    }
};

// ---- Board and items

// Luck in evading until the second end of a round, on stage or not. Its icon does not come back with a resumed battle.
class MatrixDodgeEffect : public StatusEffectRuntime {
public:
    void InitStatusEffect(CombatantRuntime& effectHost, const BattleParam& values, BattleFxEntries& fx) override {
        StatusEffectRuntime::InitStatusEffect(effectHost, values, fx);
        JoinHost();
        SetRoundRemaining(2);
        EffectHost->LuckyEvasion += kLuckyEvasionBoosted;
        ShowStatusIcon();
    }
    void OnRoundEnd(BattleFxEntries& fx) override {
        SetRoundRemaining(RoundRemaining() - 1);
        if (RoundRemaining() <= 0)
            ForceEffectRemoval(fx);
        else
            UpdateStatusIcon(RoundRemaining());
    }
    void ForceEffectRemoval(BattleFxEntries&) override {
        if (!LeaveHost()) return;
        EffectHost->LuckyEvasion -= kLuckyEvasionBoosted;
        RemoveStatusIcon(false);
    }

private:
    static constexpr float kLuckyEvasionBoosted = 50;
};

// The boost of a battle item, for the rest of the battle.
class IT9901 : public StatusEffectRuntime {
public:
    void InitStatusEffect(CombatantRuntime& effectHost, const BattleParam& values, BattleFxEntries& fx) override {
        StatusEffectRuntime::InitStatusEffect(effectHost, values, fx);
        JoinHost();
        StatusEffectNature = sorvane::StatusEffectNature::Irremovable;
        const float share = SEValues.X * 0.01f;
        EffectHost->LuckyCritRate += share;
        EffectHost->LuckyEvasion += SEValues.X;
        EffectHost->HealthMax += EffectHost->HealthMax * share;
        EffectHost->AttackCurrent += EffectHost->AttackBase * share;
        constexpr int boostPicture = 10;
        StatusIcon = Battle().Presentation().AddStatusEffectIcon(IsHostPlayer(), StatusEffectName, sorvane::StatusEffectNature::Benefitial,
                                                                 boostPicture, -1, true);
    }
};

}  // namespace

std::unique_ptr<StatusEffectRuntime> MakeSingleStatus(int archTypeID) {
    switch (archTypeID) {
        case 14: return std::make_unique<SS0014>();
        case 15: return std::make_unique<SS0015>();
        case 216: return std::make_unique<SS0216>();
        case 217: return std::make_unique<SS0217>();
        case 8001: return std::make_unique<SS8001>();
        case 8002: return std::make_unique<SS8002>();
        case 9000: return std::make_unique<MatrixDodgeEffect>();
        case 9901: return std::make_unique<IT9901>();
        default: return nullptr;
    }
}

}  // namespace sorvane
