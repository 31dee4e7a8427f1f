#include "battle/BattleModule.h"
#include "battle/effects/EffectFamilies.h"
#include "battle/effects/HoldingInnerStrength.h"
#include "tables/GameText.h"

// Inner strengths that hold a change for as long as they are switched on, or while a threshold is met.

namespace sorvane {

namespace {

using namespace effect_values;

// ---- On the host

struct HeldRow {
    const char* Name;
    int ArchTypeID;
    unsigned Stats;
    Value ManaAbove;  // in percent; none for always
};

constexpr HeldRow kHeld[] = {
    {"IS1004", 1004, S1 | S2, nullptr},
    {"IS1006", 1006, S1 | S2, Z},
    {"IS1007", 1007, S1 | S2 | S3, Z},
};

// Stats by X percent, and Y percent of mana each turn.
class HeldInnerStrength : public HoldingInnerStrength {
public:
    explicit HeldInnerStrength(const HeldRow& row) : row_(row) {}

    void StartOfTurn(BattleFxEntries& fx) override {
        if (IsActive) ChangeHealthMana(*EffectHost, 0, EffectHost->ManaMax * SEValues.Y * 0.01f, fx);
    }

private:
    void Begin(BattleFxEntries& fx) override {
        row_.ManaAbove ? CheckCondition() : Apply();
        StartOfTurn(fx);
    }
    void Apply() override { Hold(*EffectHost, SEValues.X, StatsOf(SEValues, row_.Stats)); }
    void CheckCondition() override {
        if (row_.ManaAbove) SetCondition(EffectHost->ManaCurrent > EffectHost->ManaMax * SEValues.*row_.ManaAbove * 0.01f);
    }

    const HeldRow& row_;
};

// S1 and S2 by Y percent; X percent of health and mana each turn while health is below Z percent.
class IS1003 : public HoldingInnerStrength {
public:
    void StartOfTurn(BattleFxEntries& fx) override {
        if (IsActive && isWeak_)
            ChangeHealthMana(*EffectHost, EffectHost->HealthMax * SEValues.X * 0.01f, EffectHost->ManaMax * SEValues.X * 0.01f, fx);
    }
    void OnHealthManaChange(BattleFxEntries&) override { isWeak_ = EffectHost->HealthCurrent < EffectHost->HealthMax * SEValues.Z * 0.01f; }

private:
    void Begin(BattleFxEntries& fx) override {
        OnHealthManaChange(fx);
        Apply();
        StartOfTurn(fx);
    }
    void Apply() override { Hold(*EffectHost, SEValues.Y, StatsOf(SEValues, S1 | S2)); }

    bool isWeak_ = false;
};

// S1 and S2 by X percent while health is below Y percent.
class IS1014 : public HoldingInnerStrength {
public:
    void OnEffectHostDeath(BattleFxEntries&) override { SwitchOff(); }

private:
    void Begin(BattleFxEntries&) override { CheckCondition(); }
    void Apply() override { Hold(*EffectHost, SEValues.X, StatsOf(SEValues, S1 | S2)); }
    void CheckCondition() override { SetCondition(EffectHost->HealthCurrent < EffectHost->HealthMax * SEValues.Y * 0.01f); }
};

// ---- On the fighter across

// S1 down by X percent, and S2 by another Y percent each round for good.
class IS1001 : public HoldingInnerStrength {
public:
    void OnRoundEnd(BattleFxEntries& fx) override {
        if (IsActive) PermaStatChangePercentage(FacingFighter(), SEValues.S2, -SEValues.Y, fx);
    }
    void OnEffectHostDeath(BattleFxEntries&) override { SwitchOff(); }
    void OnInnerStrengthNullified(BattleFxEntries&) override {
        SwitchOff();
        if (Battle().IsNoted())
            LogInfo(LogText(EffectHost->DisplayName, " ", StatusEffectName, " expires. ", CurrentTarget->DisplayName, " restores ",
                            GameText::GetCombatStat(SEValues.S1)));
    }
    void NewCombatantStageEntry(CombatantRuntime&, BattleFxEntries&) override {
        TakeBack();
        Apply();
    }
    std::string SEDescription() const override {
        return "[" + StatusEffectName + "] 持續扣減敵" + GameText::GetCombatStat(SEValues.S1) + ToFixedText(SEValues.X, 0) +
               "，同時每回合削減敵方血氣" + ToFixedText(SEValues.Y, 0);
    }

private:
    void Begin(BattleFxEntries&) override {
        EffectHost->Note(LogLevel::Info, EffectHost->DisplayName, " receives ", StatusEffectName);
        Apply();
    }
    void Apply() override { Hold(FacingFighter(), -SEValues.X, StatsOf(SEValues, S1)); }
};

// S1 to S3 down by X percent; the host heals Y percent each turn.
class IS1002 : public HoldingInnerStrength {
public:
    void StartOfTurn(BattleFxEntries& fx) override {
        if (IsActive) ChangeHealthMana(*EffectHost, EffectHost->HealthMax * SEValues.Y * 0.01f, 0, fx);
    }
    void OnEffectHostDeath(BattleFxEntries&) override { SwitchOff(); }
    void OnInnerStrengthNullified(BattleFxEntries&) override {
        SwitchOff();
        if (Battle().IsNoted())
            LogInfo(LogText(EffectHost->DisplayName, "'s ", StatusEffectName, " expires. ", CurrentTarget->DisplayName, " restores  ",
                            CurrentTarget->GetStatBase(SEValues.S1) * SEValues.X * 0.01f, "  ", GameText::GetCombatStat(SEValues.S1), " ",
                            GameText::GetCombatStat(SEValues.S2), " ", GameText::GetCombatStat(SEValues.S3)));
    }
    void NewCombatantStageEntry(CombatantRuntime&, BattleFxEntries&) override {
        TakeBack();
        Apply();
    }

private:
    void Begin(BattleFxEntries& fx) override {
        Apply();
        StartOfTurn(fx);
    }
    void Apply() override { Hold(FacingFighter(), -SEValues.X, StatsOf(SEValues, S1 | S2 | S3)); }
};

// While its health is above Z percent: S1 to S3 down by X percent, and Y percent of health lost each round. The loss
// goes on under a ban.
class IS1005 : public HoldingInnerStrength {
public:
    void OnRoundEnd(BattleFxEntries& fx) override {
        EffectHost->Note(LogLevel::Info, EffectHost->DisplayName, " IS 1005 End of Turn");
        if (IsConditionMet()) ChangeHealthMana(FacingFighter(), -(FacingFighter().HealthMax * SEValues.Y * 0.01f), 0, fx);
    }
    void OnEffectHostDeath(BattleFxEntries&) override { SwitchOff(); }
    void NewCombatantStageEntry(CombatantRuntime& newCombatant, BattleFxEntries&) override {
        EffectHost->Note(LogLevel::Info, EffectHost->DisplayName, " ", StatusEffectName, " New Combatant Entry ", newCombatant.DisplayName);
        TakeBack();
        CheckCondition();
    }

private:
    void Begin(BattleFxEntries& fx) override {
        CheckCondition();
        OnRoundEnd(fx);
    }
    void Apply() override { Hold(FacingFighter(), -SEValues.X, StatsOf(SEValues, S1 | S2 | S3)); }
    void CheckCondition() override {
        const CombatantRuntime& facing = FacingFighter();
        SetCondition(facing.HealthCurrent > facing.HealthMax * SEValues.Z * 0.01f);
    }
};

}  // namespace

std::unique_ptr<StatusEffectRuntime> MakeHeldInnerStrength(int archTypeID) {
    switch (archTypeID) {
        case 1001: return std::make_unique<IS1001>();
        case 1002: return std::make_unique<IS1002>();
        case 1003: return std::make_unique<IS1003>();
        case 1005: return std::make_unique<IS1005>();
        case 1014: return std::make_unique<IS1014>();
        default: return MakeFromRow<HeldInnerStrength>(kHeld, archTypeID);
    }
}

}  // namespace sorvane
