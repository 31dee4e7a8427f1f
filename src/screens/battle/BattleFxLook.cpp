/*
 * Holds the fixed table of looks and finds the row for a kind of effect. A row covers a run of
 * kinds from First to Last, so the order of values in BattleFxEnum decides which kinds share a
 * look. FindBattleFxLook hands out a pointer to the row itself, which BattleFx keeps and reads for
 * tint, scale, lifetime and movement. Figures left off the end of a row take the defaults of
 * BattleFxLook, such as 30 for the offset.
 */
#include "screens/battle/BattleFxLook.h"

#include <algorithm>
#include <iterator>

namespace sorvane {

namespace {

using enum BattleFxEnum;

// Full alpha throughout, as images take the tint unchanged; BattleFx fades the sparks itself. The
// tint lets one layout serve several rows: "Slash" comes in orange, blue, yellow and white.
constexpr Color kWhite{1, 1, 1, 1}, kRed{1, 0.36f, 0.26f, 1}, kOrange{1, 0.62f, 0.2f, 1}, kYellow{1, 0.87f, 0.3f, 1},
    kGreen{0.45f, 1, 0.5f, 1}, kJade{0.36f, 0.95f, 0.75f, 1}, kBlue{0.42f, 0.72f, 1, 1}, kPurple{0.78f, 0.5f, 1, 1};

// The first line that holds a kind counts.
constexpr BattleFxLook kLooks[] = {
    // kinds, layout, tint, scale, seconds, offset
    {PlayerDodge, PlayerDodge, "Streak", kWhite, 1, 0.5f, 10},
    {PlayerHealthRecovery, PlayerHealthRecovery, "Rise", kGreen, 1, 1.2f, 0},
    {EnemyHealthRecovery, EnemyHealthRecovery, "Rise", kGreen, 1.3f, 1.2f, 0},
    {PlayerManaRecovery, PlayerManaRecovery, "Rise", kBlue, 1, 1.2f, 0},
    {EnemyManaRecovery, EnemyManaRecovery, "Rise", kBlue, 1.3f, 1.2f, 0},
    {MatrixCombo, MatrixCombo, "Ring", kYellow, 1, 0.7f, 0},
    {MatrixMana, MatrixMana, "Ring", kBlue, 1, 0.7f, 0},
    {MatrixRest, MatrixRest, "Ring", kGreen, 1, 0.7f, 0},
    {MatrixAttack, MatrixHeavyAttack, "Ring", kRed, 1, 0.7f, 0},
    {MatrixDodge, MatrixDodge, "Ring", kWhite, 1, 0.7f, 0},
    {MatrixCrossFx, MatrixCrossFx, "Combo", kRed, 1, 1.1f, 0},
    {MatrixCircleFx, MatrixCircleFx, "Combo", kJade, 1, 1.1f, 0},

    {Eff1_Left, Eff1_Right, "Slash", kOrange, 1.5f, 0.6f},
    {Eff6, Eff6, "Spin", kYellow, 1.4f, 0.8f},
    {Eff10_Jump, Eff10_Jump, "Smoke", kWhite, 1.3f, 0.9f},
    {Eff11_Energy, Eff11_Energy, "Spin", kPurple, 1.5f, 0.9f},
    {_Eff8_Blue, _Eff8_Blue, "Slash", kBlue, 1.5f, 0.6f},
    {Eff1_Left, Eff1_Left_Machete3_2, "Slash", kYellow, 1.5f, 0.6f},
    {SwordSlash1, SwordSlash12, "Slash", kWhite, 1.5f, 0.6f},
    {SwordSlashCombo1, SwordSlashCombo6, "Claw", kWhite, 1.5f, 0.7f},
    {SpikesAttack, SpikesAttack, "Burst", kPurple, 1.4f, 0.7f},
    {vfx_Projectile_Trail02_Blue_Mobile, vfx_Projectile_Trail02_Blue_Mobile, "Bolt", kBlue, 1, 1, 40, 0, 1500, hitblue1},
    {vfx_Projectile_Trail03_Purple_Mobile, vfx_Projectile_Trail03_Purple_Mobile, "Bolt", kPurple, 1, 1, 40, 0, 1500, chi2},
    {vfx_Projectile_Orb03_Blue_Mobile, vfx_Projectile_Orb03_Blue_Mobile, "Bolt", kBlue, 1.3f, 1, 40, 0, 1200, hitblue2},
    {vfx_Projectile_Trail02_Blue_Mobile_1, vfx_Projectile_Trail02_Blue_Mobile_5, "Bolt", kBlue, 0.8f, 1, 90, 0, 1500, hitblue1},
    {vfx_Projectile_IceSpike01_Orange_Mobile, vfx_Projectile_Fireball05_Orange_Mobile, "Bolt", kOrange, 1, 1, 40, 0, 1400, hitred1},
    {_Magic_circle_11_Blue, _Magic_circle_11_Blue, "Spin", kBlue, 1.6f, 1},
    {_Magic_shield_3, _Magic_shield_4, "Ring", kJade, 2, 0.9f, 0},
    {_Magic_circle_1_NoCircle, _Magic_circle_10, "Spin", kYellow, 1.6f, 1},

    {Pierce_Yellow, Pierce_Yellow, "Lines", kYellow, 1.4f, 0.6f},
    {Fist1_1, Fist3, "Burst", kOrange, 1.5f, 0.6f},
    {Palm1, Palm3, "Palm", kYellow, 1.5f, 0.8f},
    {Kick2, Kick3, "Burst", kYellow, 1.6f, 0.6f},
    {Spear1_1, Spear1_3, "Lines", kWhite, 1.5f, 0.6f},

    {hitblue1, hitblue3, "Burst", kBlue, 1.4f, 0.6f},
    {hitline1, hitline2, "Lines", kWhite, 1.4f, 0.6f},
    {hitouter1, hitouter2, "Lines", kOrange, 1.5f, 0.6f},
    {hitred1, hitred3, "Burst", kRed, 1.5f, 0.6f},
    {hitwhite1, hitwhite4, "Burst", kWhite, 1.25f, 0.55f},
    {hityellow1, hityellow1, "Burst", kYellow, 1.4f, 0.6f},
    {punch1, punch2, "Burst", kOrange, 1.5f, 0.6f},
    {scratch1, scratch2, "Claw", kRed, 1.5f, 0.7f},
    {slash2, slash3, "Slash", kWhite, 1.7f, 0.6f},
    {chi1, chi3, "Spin", kJade, 1.5f, 0.9f},
};

}  // namespace

// The rows are constants that last as long as the program, so a caller may keep the pointer.
const BattleFxLook* FindBattleFxLook(BattleFxEnum kind) {
    // Both ends count. Eff1_Left fits the orange row up to Eff1_Right and the yellow row up to
    // Eff1_Left_Machete3_2, and gets the orange one because it stands higher. A narrow row
    // therefore has to stand above a wide one that overlaps it.
    const auto* look = std::ranges::find_if(kLooks, [kind](const BattleFxLook& row) { return kind >= row.First && kind <= row.Last; });
    // When nothing matches, the search ends past the last row, where there is nothing to read.
    return look == std::end(kLooks) ? nullptr : look;
}

}  // namespace sorvane
