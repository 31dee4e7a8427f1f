/*
 * Packs a fighter's styles into one int; testing and adding both get their bit from one range
 * check, and the list and the character's own set are built on those two.
 */
#include "model/CombatStyles.h"

#include "foundation/RuleError.h"
#include "model/CharTemplate.h"

namespace sorvane::GameSystem {

namespace {

// Takes 0 to 31, the bits of an int: Blade (4) gives 16, while MeleeTypes (99) throws.
int BitOf(CombatStyle style) {
    const int number = static_cast<int>(style);
    if (number < 0 || number > 31) throw RuleError("Invalid CombatStyle: " + Name(style) + "[" + std::to_string(number) + "] ");
    return static_cast<int>(1u << number);
}

}  // namespace

bool HasCombatStyle(int combatStyleFlags, CombatStyle style) { return (combatStyleFlags & BitOf(style)) != 0; }

void AddCombatStyleFlag(int& combatStyleFlags, CombatStyle style) { combatStyleFlags |= BitOf(style); }

std::vector<CombatStyle> GetCombatStyleList(int combatStyleFlags) {
    std::vector<CombatStyle> styles;
    for (int number = static_cast<int>(CombatStyle::HandToHand); number <= static_cast<int>(CombatStyle::Chi); ++number)
        if (HasCombatStyle(combatStyleFlags, static_cast<CombatStyle>(number))) styles.push_back(static_cast<CombatStyle>(number));
    return styles;
}

// None is left out because it would set bit 0. Blade with Chi gives 16 + 128 = 144.
int GetCharCombatStyles(const CharTemplate& charTemplate) {
    int flags = 0;
    for (CombatStyle style : {charTemplate.CombatProficency1, charTemplate.CombatProficency2})
        if (style != CombatStyle::None) AddCombatStyleFlag(flags, style);
    return flags;
}

}  // namespace sorvane::GameSystem
