/*
 * Gives fighters their techniques from two constant tables and writes the values for their
 * descriptions. SetupFoundationTechnique looks up the library id, works out the values for the
 * level and hands the fighter a Technique. In battle the hit events of that object wrap their data
 * in an Occasion and pass it to Act, which checks the row's moment, rolls its chance and calls the
 * row's function. Specialties, the second table, add no object to the fighter and serve for
 * descriptions. A new technique is therefore mostly a new row, plus a function if no present one
 * fits.
 */
#include "battle/techniques/FTRuntime.h"

#include <algorithm>
#include <cmath>
#include <string_view>

#include "battle/BattleModule.h"
#include "battle/Battlef.h"
#include "battle/effects/StatusEffectHub.h"
#include "battle/effects/StatusEffectRuntime.h"
#include "foundation/Rounding.h"
#include "tables/GameText.h"

namespace sorvane {

void FTRuntime::InitFoundationTech(CombatantRuntime& combatant, const sorvane::FTValues& values) {
    FTName = values.FTName;
    // The fighter owns its techniques, so this pointer back must not own the fighter. It would
    // dangle if the fighter were moved to another place in memory.
    Host = &combatant;
    FTValues = values;
}

namespace {

// ---- What techniques do

// What a technique can work on when it acts.
struct Occasion {
    CombatantRuntime& Host;
    const FTValues& Values;
    BattleFxEntries& fx;
    // Of these three pointers, an event sets the one that belongs to it and the others stay null.
    // A row must therefore pair its function with the right moment: StrikeHarderByX under AfterHit
    // would go through a null Strike.
    InstanceAttackModifiers* Strike = nullptr;  // before a hit
    DamageData* Hit = nullptr;                  // on a hit
    CombatantRuntime* Target = nullptr;         // after a hit

    // Percent to share: 15 becomes 0.15.
    float X() const { return Values.X * 0.01f; }
    float Y() const { return Values.Y * 0.01f; }
    void ChangeHealthMana(CombatantRuntime& target, float health, float mana, DamageType type) const {
        fx.Add(Battlef::ApplyHealthManaChange(&Host, target, health, mana, type));
    }
};

// Bonuses add up instead of multiplying: techniques with 10 and 15 percent give 0.25 together.
void StrikeHarderByX(const Occasion& o) { o.Strike->FTDamageMod += o.X(); }
void StrikeHarderByY(const Occasion& o) { o.Strike->FTDamageMod += o.Y(); }
void Penetrate(const Occasion& o) { o.Strike->Penetration += o.Values.X; }  // points, as damage reduction has them
void StrikeSurer(const Occasion& o) { o.Strike->LuckyAccMod += o.Values.Y; }
void CritMore(const Occasion& o) { o.Strike->LuckyCritMod += o.Y(); }
// For good, and more with every strike.
void GainInitiative(const Occasion& o) { o.Host.InitiativeCurrent *= 1 + o.X(); }
// Raises the mana damage of the hit itself instead of making a change of its own. With a ManaMax
// of 200, an X of 5 adds 10.
void BurnMana(const Occasion& o) { o.Hit->ManaDamage += o.Hit->target->ManaMax * o.Values.X * 0.01f; }
void AttackAgain(const Occasion& o) { o.Host.Battle->PerformMatrixAttack(o.Host, o.fx, false); }
// Measured by the target's full health, not by what is left or by the hit: 300 and a Y of 4 take
// 12.
void Wound(const Occasion& o) { o.ChangeHealthMana(*o.Target, -(o.Target->HealthMax * o.Values.Y * 0.01f), 0, DamageType::None); }
void Heal(const Occasion& o) { o.ChangeHealthMana(o.Host, o.Host.HealthMax * o.Values.Y * 0.01f, 0, DamageType::NonCrit); }
void GainMana(const Occasion& o) { o.ChangeHealthMana(o.Host, 0, o.Host.ManaMax * o.Values.Y * 0.01f, DamageType::None); }
// Z grows with the level like X and Y but serves as an id here, so it is cut to a whole number:
// 12.8 gives status 12. The null means that no value of the status is overridden.
void TakeStatusZ(const Occasion& o) { StatusEffectHub::AddBattleStatus(o.Host, o.Host, FloorToInt(o.Values.Z), nullptr, o.fx); }

void CureOneStatus(const Occasion& o) {
    // Collected first, so that the removal happens after the walk over BattleStatus and cannot
    // disturb it.
    std::vector<StatusEffectRuntime*> harmful;
    for (StatusEffectRuntime* effect : o.Host.BattleStatus)
        if (effect->StatusEffectNature == StatusEffectNature::Detrimental) harmful.push_back(effect);
    // Next stays below its upper bound, so three harmful effects give an index from 0 to 2. With
    // none, nothing is drawn. The draw comes from CureRandom and leaves the sequence of
    // BattleRandom as it was.
    if (!harmful.empty()) harmful[o.Host.Battle->CureRandom.Next(0, static_cast<int>(harmful.size()))]->ForceEffectRemoval(o.fx);
}

// ---- The techniques of battle

enum class When { Never, BeforeHit, OnAnyHit, AfterHit };
using Value = float FTValues::*;

struct TechniqueRow {
    const char* Name;
    int LibraryID;
    CombatStyle Style;
    float ManaCost;          // times X percent is its share of the mana cost of strikes
    // One text per letter, in this order: "XX" gives the text of X twice. A letter other than X is
    // read as Y.
    std::string_view Shown;  // the values in its description
    When Acts;
    Value Chance;  // in percent
    // May be null where Acts is Never, since no event passes Never and Act returns before the
    // call.
    void (*Act)(const Occasion&);
};

using enum CombatStyle;
using enum When;
// Always is a null member pointer. It means that no roll is made at all, which differs from a
// chance of 100, where a number is still drawn.
constexpr Value X = &FTValues::X, Y = &FTValues::Y, Always = nullptr;

// The chance column says which value is the percentage, and the function reads the strength from
// another. FT0002 with X 30 and Y 50 adds 0.5 to the damage modifier in 30 of 100 cases. FT0021
// turns this round: Y is its chance and X sets its mana cost. Ids must be unique, as the lookups
// take the first match.
constexpr TechniqueRow kTechniques[] = {
    // class, id, style, mana cost, shown, when, chance, what
    {"FT0001", 1, HandToHand, 0, "X", BeforeHit, Always, StrikeHarderByX},
    {"FT0002", 2, HandToHand, 0, "XY", BeforeHit, X, StrikeHarderByY},
    {"FT0003", 3, HandToHand, 1, "XX", OnAnyHit, Always, BurnMana},
    {"FT0004", 4, FingerClaw, 0, "X", BeforeHit, Always, StrikeHarderByX},
    {"FT0005", 5, FingerClaw, 0, "X", BeforeHit, X, CureOneStatus},
    {"FT0006", 6, FingerClaw, 1, "XX", BeforeHit, Always, Penetrate},
    {"FT0007", 7, KickBox, 0, "X", BeforeHit, Always, StrikeHarderByX},
    {"FT0008", 8, KickBox, 0, "X", AfterHit, X, AttackAgain},
    {"FT0009", 9, KickBox, 1, "XX", BeforeHit, Always, GainInitiative},
    {"FT0010", 10, Blade, 0, "X", BeforeHit, Always, StrikeHarderByX},
    {"FT0011", 11, Blade, 0, "XY", AfterHit, X, Wound},
    {"FT0012", 12, Blade, -1, "X", Never, Always, nullptr},
    {"FT0013", 13, Polearm, 0, "X", BeforeHit, Always, StrikeHarderByX},
    {"FT0014", 14, Polearm, 0, "X", BeforeHit, X, StrikeSurer},
    {"FT0015", 15, Polearm, 1, "XX", BeforeHit, Always, StrikeHarderByX},
    {"FT0016", 16, Shuriken, 0, "X", BeforeHit, Always, StrikeHarderByX},
    {"FT0017", 17, Shuriken, 0, "XY", BeforeHit, X, Heal},
    {"FT0018", 18, Shuriken, 1, "XY", BeforeHit, Always, CritMore},
    {"FT0019", 19, Chi, 0, "X", BeforeHit, Always, StrikeHarderByX},
    {"FT0020", 20, Chi, 0, "XY", BeforeHit, X, GainMana},
    {"FT0021", 21, Chi, 1, "X", BeforeHit, Y, TakeStatusZ},
};

// The value of a level, and in brackets what it gains or loses against the original one.
template <class ValueAt>
std::string CompareLevels(int originalLevel, int displayLevel, const ValueAt& valueAt) {
    const int original = valueAt(originalLevel);
    // A display level of -1 means that there is nothing to compare with, so the plain value is
    // returned without brackets.
    if (displayLevel == -1) return ToText(original);
    // Both values are whole before they are subtracted, so the difference agrees with what is
    // read: 12.4 and 13.6 show as 14 with a gain of 2, not 1.2.
    const int display = valueAt(displayLevel);
    return ToText(display) + GameText::SkillRefValue(static_cast<float>(display - original), false);
}

// Of the numbers as they are shown: a level may add less than one. It counts one increment more here than in battle.
std::string GetValueString(float startvalue, float increment, int originalLevel, int displayLevel) {
    // With a start of 10 and an increment of 2, level 3 shows 16, while GetFTValue gives 14. The
    // sign is dropped, so a reduction of 5 shows as 5.
    return CompareLevels(originalLevel, displayLevel,
                         [&](int level) { return RoundHalfAway(std::abs(static_cast<float>(level) * increment + startvalue)); });
}

class Technique : public FTRuntime {
public:
    explicit Technique(const TechniqueRow& row) : row_(row) { CombatStyle = row.Style; }

    void InitFoundationTech(CombatantRuntime& combatant, const sorvane::FTValues& values) override {
        FTRuntime::InitFoundationTech(combatant, values);
        // With an X of 10, a factor of 1 gives 0.1 and makes strikes dearer, -1 gives -0.1 and
        // makes them cheaper, and 0 leaves the cost alone. X is already the value for the level
        // here.
        ManaCostMod = row_.ManaCost * values.X * 0.01f;
    }
    void PreHitEvent(CombatantRuntime&, InstanceAttackModifiers& modifiers, BattleFxEntries& fx) override {
        // The opponent is not passed on, so actions before a hit work on the fighter itself and on
        // the modifiers.
        Act(BeforeHit, {.Host = *Host, .Values = FTValues, .fx = fx, .Strike = &modifiers});
    }
    void OnHitEvent(sorvane::CombatStyle, DamageData& damage, BattleFxEntries& fx) override {
        Act(OnAnyHit, {.Host = *Host, .Values = FTValues, .fx = fx, .Hit = &damage});
    }
    void PostHitEvent(CombatantRuntime&, CombatantRuntime& target, BattleFxEntries& fx) override {
        Act(AfterHit, {.Host = *Host, .Values = FTValues, .fx = fx, .Target = &target});
    }
    std::vector<std::string> GetDescriptionValues(const FoundationTechData& ftData, int originalLevel, int displayLevel) const override {
        std::vector<std::string> texts;
        for (char value : row_.Shown)
            texts.push_back(value == 'X' ? GetValueString(ftData.X, ftData.IncrementX, originalLevel, displayLevel)
                                         : GetValueString(ftData.Y, ftData.IncrementY, originalLevel, displayLevel));
        return texts;
    }

private:
    void Act(When when, const Occasion& occasion) {
        if (row_.Acts != when) return;
        // The roll runs from 0 to 99 and must be below the chance: 30 passes on 0 to 29, 0 never
        // passes and 100 always does. Because the moment is checked first, events that the row
        // does not answer draw no number.
        if (row_.Chance == Always || FTValues.*row_.Chance > Battle().BattleRandom.Next(0, 100)) row_.Act(occasion);
    }

    // Refers into the constant table, so a row passed to the constructor must outlive the
    // technique.
    const TechniqueRow& row_;
};

// ---- Specialties: nothing in battle, their level-up rewards raise the character

struct SpecialtyRow {
    const char* Name;
    int LibraryID;
    bool ShowsReward;
    bool IsForFighters;  // fighters may have it
};

constexpr SpecialtyRow kSpecialties[] = {
    {"FT1001", 1001, false, true}, {"FT1002", 1002, true, true}, {"FT1003", 1003, true, true}, {"FT1004", 1004, true, false},
    {"FT1006", 1006, true, true},  {"FT1007", 1007, true, true}, {"FT1008", 1008, true, true}, {"FT1009", 1009, true, true},
    {"FT1010", 1010, true, true},  {"FT1011", 1011, true, true},
};

// Each level above the first brings the reward.
std::string GetSpecialtyReward(const FoundationTechData& ftData, int originalLevel, int displayLevel) {
    // Level 4 with a reward of 5 shows 15 and level 1 shows 0. The max keeps a level of 0 from
    // counting as a reward below zero, which abs would then turn into a gain.
    return CompareLevels(originalLevel, displayLevel,
                         [&](int level) { return std::abs(std::max(0, level - 1) * ftData.SkillUpReward.Value); });
}

class Specialty : public FTRuntime {
public:
    explicit Specialty(const SpecialtyRow& row) : row_(row) {}

    std::vector<std::string> GetDescriptionValues(const FoundationTechData& ftData, int originalLevel, int displayLevel) const override {
        if (!row_.ShowsReward) return {};
        return {GetSpecialtyReward(ftData, originalLevel, displayLevel)};
    }

private:
    const SpecialtyRow& row_;
};

}  // namespace

// ---- The library

bool FoundationTechLibrary::SetupFoundationTechnique(CombatantRuntime& host, const FoundationTechData& ftData, int ftLevel) {
    for (const TechniqueRow& row : kTechniques) {
        if (row.LibraryID != ftData.LibraryID) continue;
        auto technique = std::make_unique<Technique>(row);
        technique->InitFoundationTech(host, GetFTValue(ftData, ftLevel));
        host.FoundationTechs.push_back(std::move(technique));
        return true;
    }
    // Succeeds without adding anything to the fighter, since a specialty has no part in battle.
    // One that is not for fighters, such as 1004, falls through to the error like an unknown id.
    for (const SpecialtyRow& row : kSpecialties)
        if (row.LibraryID == ftData.LibraryID && row.IsForFighters) return true;
    host.Note(LogLevel::Error, "[", ftData.TechniqueName, "]FT Archtype ID Invalid: ", ftData.LibraryID);
    return false;
}

FTValues FoundationTechLibrary::GetFTValue(const FoundationTechData& ftData, int ftLevel) {
    // Level 1 has the table's own values: X 10 with an increment of 2 gives 10 at level 1 and 16
    // at level 4.
    const float levels = static_cast<float>(ftLevel - 1);
    return {.FTName = ftData.TechniqueName,
            .X = ftData.X + ftData.IncrementX * levels,
            .Y = ftData.Y + ftData.IncrementY * levels,
            .Z = ftData.Z + ftData.IncrementZ * levels};
}

// No fighter is attached here, so the result can describe itself, but its hit events need
// InitFoundationTech first. Unlike the setup above, this also finds specialties that fighters may
// not have. An unknown id gives null.
std::unique_ptr<FTRuntime> FoundationTechLibrary::GetFoundationTechRuntime(int skillID) {
    for (const TechniqueRow& row : kTechniques)
        if (row.LibraryID == skillID) return std::make_unique<Technique>(row);
    for (const SpecialtyRow& row : kSpecialties)
        if (row.LibraryID == skillID) return std::make_unique<Specialty>(row);
    return nullptr;
}

}  // namespace sorvane
