/*
 * Puts status effects and inner strengths on a fighter in a scripted fight and compares the
 * outcome with values worked out in tables. AddEffect() is the usual way in: it hands the number
 * from a class name to StatusEffectHub and keeps the result in script.Effect, after which
 * Script::Run() carries out a text of steps and checks. One table follows effects through their
 * lives, another shows which stat moves on which side. Further tests hold the tables against the
 * hub and look for numbers used twice in the source text. The rest covers stacking, overrides and
 * icons.
 */
#include <map>
#include <regex>
#include <set>

#include "../Project.h"
#include "Script.h"
#include "battle/effects/EffectFamilies.h"
#include "foundation/Files.h"

namespace sorvane {
namespace {

using enum CombatStat;

// The number in a class name, which the tables use; the one class without has its own.
int ArchTypeID(const std::string& name) { return name == "MatrixDodgeEffect" ? 9000 : std::stoi(name.substr(2)); }

// One life of one effect. Take SS0001: 150 mana are spent, 50 are left, and the effect comes with
// Y 20, so attack rises from 100 to 120. Each of the first two rounds takes 5 percent of 1000
// health and gives 20 percent of 200 mana: 950 and 90, then 900 and 130. The third round, as W
// says, changes neither, takes the attack back and ends the effect.
struct Case {
    // ArchTypeID() reads the digits from the third character on and stops at the blank, so "SS0002
    // without hits" gives 2. MatrixDodgeEffect has no digits and is compared as a whole, so in
    // this table it cannot take a remark after its name.
    const char* Name;  // of the class, and what is special about the case
    // What X, Y, Z and W mean depends on the class, and a value that is not named keeps its
    // default. Some rows use fractions to pin down the cut to whole numbers: SS0003 heals 12 of
    // 12.7, from 500 to 512, and is gone after one hit with Z 1.9; SS0004 lasts two rounds with W
    // 2.5.
    BattleParam Values;
    // Lower-case steps act and upper-case ones check, in the order written; foe turns a step to
    // the fighter across. A check such as ATK 100 before GONE matters: it shows that the effect
    // gave back what it had changed, not just that it left. GONE 0 states that it is still there.
    const char* Steps;
};

// "add" gives the player's fighter the effect.
const Case cases[] = {
    // ---- Statuses
    {"SS0001",
     {.X = -5, .Y = 20, .W = 3, .S1 = AttackBase, .S2 = Mana},
     "spend 150, add, ATK 120, round, HP 950, MP 90, round, HP 900, MP 130, round, HP 900, MP 130, ATK 100, GONE"},
    {"SS0002", {.Y = 50, .Z = 2, .W = 9}, "add, hit 100, HP 850, hit 100, HP 700, GONE, hit 100, HP 600"},
    {"SS0002 without hits", {.Y = 50, .Z = 0, .W = 9}, "add, hit 100, HP 900, GONE"},
    {"SS0003", {.Y = 12.7f, .Z = 1.9f, .W = 9}, "lose 500, add, foe hit 100, HP 512, GONE"},
    {"SS0004", {.Y = 20, .W = 2.5f, .S1 = AttackBase}, "add, ATK 120, round, ATK 120, round, ATK 100, GONE"},
    {"SS0004 off stage", {.Y = 20, .W = 2, .S1 = AttackBase}, "add, retreat, round, round, ATK 120, return, round, ATK 120, round, GONE"},
    {"SS0004 and death", {.Y = 20, .W = 3, .S1 = AttackBase}, "add, die, ATK 100, GONE"},
    {"SS0005", {.Y = 15, .W = 3, .S1 = ManaCurrent}, "spend 100, add, MP 100, round, MP 115, round, MP 130, round, MP 130, GONE"},
    {"SS0006",
     {.X = 10, .Y = -20, .W = 2, .S1 = AttackBase, .S3 = AttackBase, .S4 = EvasionBase},
     "add, ATK 80, EVA 55, round, round, ATK 100, EVA 50, GONE"},
    {"SS0007",
     {.X = 30, .Y = 20, .W = 3, .S1 = AttackBase, .S3 = HealthCurrent},
     "lose 500, add, ATK 120, HP 500, round, HP 530, round, HP 560, round, HP 560, ATK 100, GONE"},
    {"SS0008", {.X = 1, .Y = 25, .W = 9, .S1 = AccuracyBase}, "add, ACC 37.5, round, ACC 50, GONE"},
    {"SS0009", {.X = 30, .Y = 3}, "add, HP 970, round, HP 940, round, HP 940, GONE"},
    {"SS0009 of one round", {.X = 30, .Y = 1}, "add, HP 1000, GONE"},
    {"SS0010", {.X = 30, .Y = 3}, "add, MP 170, round, MP 140, round, MP 140, GONE"},
    {"SS0011", {.X = 0.05f, .Y = 2}, "add, HP 950, MP 190, round, HP 950, GONE"},
    {"SS0012", {.X = 0.05f, .Y = 4}, "lose 500, add, HP 550, turn, HP 600, round, HP 600, turn, HP 650, turn, HP 650, GONE"},
    {"SS0013", {.X = 0.1f, .Y = 2}, "lose 500, spend 100, add, HP 600, MP 120, turn, HP 600, GONE"},
    {"SS0014", {.W = 1}, "add, STRIKEBAN 1, round, STRIKEBAN 0, GONE"},
    {"SS0015", {.W = 1}, "add, GONE 0, round, GONE"},
    {"SS0016", {.X = 0.05f, .Y = 2}, "add, HP 950, round, HP 950, GONE"},
    {"SS0017", {.X = 1, .Y = 10, .S1 = AttackBase, .S2 = EvasionBase}, "add, ATK 90, EVA 45, round, ATK 100, EVA 50, GONE"},
    {"SS0101", {.Y = 1, .W = 3}, "buff, buff, buff, curse, add, STR 45, round, STR 35, round, STR 35, GONE"},
    {"SS0102", {.Y = 4, .W = 3}, "buff, curse, curse, curse, curse, add, STR 40, curse, round, STR 40"},
    {"SS0103 removes itself too", {.Y = 9, .W = 3}, "buff, curse, add, STR 30, GONE, STATUSES 0"},
    {"SS0104", {.X = -10, .Y = 10, .W = 1, .S1 = Strength, .S2 = AttackBase}, "add, ATK 100.3, round, ATK 100, GONE"},
    {"SS0104 without X", {.X = 0, .Y = 10, .W = 1, .S1 = Strength, .S2 = AttackBase}, "add, ATK 100, GONE 0, round, GONE"},
    {"SS0105", {.X = 12, .Y = 2, .Z = 1}, "add, LUCKYCRIT 0.04, round, LUCKYCRIT 0, GONE"},
    {"SS0105 without X", {.X = 0, .Y = 2, .Z = 1}, "add, LUCKYCRIT 0, round, LUCKYCRIT 0, GONE"},
    {"SS0106", {.X = 12, .Y = 10, .Z = 1}, "add, ATK 120, round, ATK 100, GONE"},
    {"SS0107", {.X = 20, .Y = 50, .Z = 1}, "add, DR 20, round, DR 10, GONE"},
    {"SS0108", {.W = 1, .S1 = EvasionBase, .S2 = AttackBase}, "add, ATK 150, round, ATK 100, GONE"},
    {"SS0201", {.Y = 10, .Z = 1, .W = 5}, "lose 500, add, foe hit 200, HP 520, GONE"},
    {"SS0202", {.Y = 10, .Z = 1, .W = 5}, "spend 100, add, foe hit 200, MP 120, GONE"},
    {"SS0203", {.Z = 2, .W = 5}, "add, aim, SURE 100, aim, SURE 100, GONE, aim, SURE 0"},
    {"SS0204", {.Z = 1, .W = 5}, "add, aim, CRIT 100, GONE"},
    {"SS0205", {.Y = 50, .Z = 2, .W = 5}, "add, foe hit 100, foe HP 850, foe hit 100, GONE, foe hit 100, foe HP 600"},
    {"SS0205 of one round", {.Y = 50, .Z = 2, .W = 1.5f}, "add, round, GONE"},
    {"SS0206", {.X = 2, .Y = 100, .Z = 1, .W = 5}, "add, aim, foe HP 820, GONE"},
    {"SS0206 without end", {.X = 1, .Y = 100, .Z = 50, .W = 99}, "add, aim, foe HP 0, GONE"},
    {"SS0208", {.Y = 10, .Z = 1, .W = 5}, "spend 100, add, hit 200, HP 800, MP 120, GONE"},
    {"SS0209", {.Z = 1, .W = 5}, "add, hit 500, HP 700, MP 0, GONE"},
    {"SS0210", {.Y = -50, .Z = 1, .W = 5}, "add, hit 200, HP 900, MP 100, GONE"},
    {"SS0211", {.Y = 50, .Z = 1, .W = 5}, "add, hit 200, HP 800, foe HP 910, DRAWS 1, GONE"},
    {"SS0211 of a host that falls", {.Y = 50, .Z = 1, .W = 5}, "add, hit 1000, HP 0, foe HP 1000"},
    {"SS0212", {.Z = 1, .W = 5}, "add, hit 100, HP 900, foe HP 910, GONE"},
    {"SS0213", {.Y = -5, .Z = 1, .W = 5}, "add, hit 100, foe HP 950, GONE"},
    {"SS0214", {.Y = 30, .Z = 1, .W = 5}, "add, EVA 0, hit 100, HP 930, EVA 50, GONE"},
    {"SS0215", {.Y = 30, .Z = 1, .W = 5}, "add, hit 100, HP 870, GONE"},
    {"SS0216", {.Y = 50, .W = 5}, "lose 400, add, hit 1200, HP 1, GONE"},
    {"SS0216 against a blow that leaves half a point", {.Y = 50, .W = 5}, "add, hit 999.5, HP 1, GONE"},
    {"SS0216 only until the next turn", {.Y = 50, .W = 5}, "add, hit 1200, HP 1, turn, hit 1200, HP 0"},
    {"SS0216 spent by a scratch", {.Y = 50, .W = 5}, "add, hit 10, HP 990, GONE, hit 1200, HP 0"},
    {"SS0216 too weak", {.Y = 50, .W = 5}, "lose 600, add, hit 1200, HP 0, GONE"},
    {"SS0217", {.W = 3}, "add, curse, STR 30, buff, STR 40, round, round, GONE, curse, STR 35"},
    {"SS0218", {.Z = 1, .W = 5}, "add, hit 500, HP 1000, GONE, hit 100, HP 900"},
    {"SS8001", {.X = 20, .Y = 1, .S1 = AttackBase, .S2 = HealthCurrent}, "lose 500, add, ATK 120, HP 500, round, HP 700, ATK 100, GONE"},
    {"SS8001 of damage reduction", {.X = 15, .Y = 0, .S1 = DamageReductionBase}, "add, DR 25, round, DR 10, GONE"},
    {"SS8002", {.X = 3, .Y = 2}, "add, STR 33, round, STR 33, round, STR 30, GONE"},
    {"MatrixDodgeEffect", {}, "add, LUCKYEVA 50, round, LUCKYEVA 50, round, LUCKYEVA 0, GONE"},
    {"SS9001",
     {.Y = 10, .W = 3, .S1 = AttackBase, .S2 = Health},
     "lose 500, add, ATK 110, round, HP 600, round, HP 700, round, HP 700, ATK 100, GONE"},
    {"SS9002", {.Y = 10, .S1 = AttackBase, .S2 = Mana}, "spend 200, add, ATK 110, round, MP 20, round, MP 40, remove, ATK 100, GONE"},
    {"SS9003", {.Y = 10, .S1 = AttackBase, .S2 = Mana}, "spend 200, add, round, MP 20, remove, die, ATK 110, GONE 0"},
    {"IT9901", {.X = 10}, "lose 600, add, HPMAX 1100, HP 400, ATK 110, LUCKYEVA 10, LUCKYCRIT 0.1, remove, ATK 110, GONE 0"},

    // ---- Inner strengths
    {"IS1001",
     {.X = 20, .Y = 5, .S1 = AttackBase, .S2 = HealthCurrent},
     "add, foe ATK 80, round, foe HP 950, ban, foe ATK 100, round, foe HP 950, unban, foe ATK 80, enter, former ATK 100, foe ATK 80, die, "
     "foe ATK 100"},
    {"IS1002",
     {.X = 10, .Y = 5, .S1 = AttackBase, .S2 = EvasionBase},
     "lose 500, add, HP 550, foe ATK 90, foe EVA 45, turn, HP 600, enter, former ATK 100, foe ATK 90, ban, foe ATK 100, unban, foe ATK 90, "
     "die, foe EVA 50"},
    {"IS1003",
     {.X = 5, .Y = 50, .Z = 60, .S1 = MeleeDefenceBase, .S2 = AttackBase},
     "add, MELEE 30, ATK 150, spend 100, lose 400, turn, HP 600, lose 1, turn, HP 649, MP 110, ban, MELEE 20, ATK 100, unban, ATK 150"},
    {"IS1004",
     {.X = 10, .Y = 5, .S1 = AttackBase, .S2 = EvasionBase},
     "spend 100, add, MP 110, ATK 110, EVA 55, turn, MP 120, ban, ATK 100, turn, MP 120, unban, ATK 110, die, ATK 110"},
    {"IS1004 of a host that was revived", {.Y = 5}, "spend 100, add, MP 110, die, turn, MP 110, revive, turn, MP 120"},
    {"IS1005",
     {.X = 10, .Y = 5, .Z = 85, .S1 = AttackBase},
     "add, foe ATK 90, foe HP 950, ban, foe ATK 100, round, foe HP 900, unban, foe ATK 90, round, foe HP 850, foe ATK 100, round, foe HP "
     "850, enter, foe ATK 90, former ATK 100, round, foe HP 950"},
    {"IS1006",
     {.X = 50, .Y = 10, .Z = 50, .S1 = MeleeDefenceBase, .S2 = AttackBase},
     "spend 120, add, MP 100, MELEE 20, turn, MP 120, MELEE 30, ATK 150, spend 20, MELEE 20, ATK 100"},
    {"IS1007", {.X = 50, .Z = 50, .S1 = MeleeDefenceBase, .S2 = EvasionBase, .S3 = AttackBase}, "add, ATK 150, EVA 75, spend 100, ATK 100"},
    {"IS1008",
     {.X = 10, .Y = 20, .Z = 4, .S1 = AttackBase, .S4 = EvasionBase},
     "add, ATK 104, EVA 40, round, ATK 108, ban, EVA 50, round, ATK 108, unban, EVA 40, round, ATK 110, round, ATK 110"},
    {"IS1009", {.X = 10, .Y = 5, .Z = 6, .S1 = AttackBase}, "add, ATK 106, MP 190, round, ATK 110, MP 180, round, ATK 110, MP 170"},
    {"IS1010",
     {.X = 3, .Y = 10, .Z = 5, .S1 = AccuracyBase},
     "lose 500, add, ACC 51.5, HP 550, turn, ACC 53, turn, ACC 54.5, turn, ACC 55, turn, ACC 55, HP 750"},
    {"IS1011",
     {.X = 20, .Y = 10, .Z = 5, .S1 = AttackBase, .S2 = MeleeDefenceBase},
     "add, ATK 120, foe MELEE 18, round, ATK 115, round, round, round, ATK 100, round, ATK 100, enter, former MELEE 20, foe MELEE 18, die, "
     "foe MELEE 20"},
    {"IS1012",
     {.X = 10, .Y = 5, .S1 = AttackBase, .S2 = EvasionBase},
     "add, ATK 110, EVA 55, round, ATK 105, ban, round, ATK 105, unban, round, ATK 100, round, ATK 100, EVA 50"},
    {"IS1013", {.X = 10, .Y = 6, .S1 = AttackBase, .S2 = EvasionBase, .S3 = AccuracyBase}, "add, ACC 55, round, ACC 52, round, ACC 50"},
    {"IS1014",
     {.X = 30, .Y = 50, .S1 = AttackBase},
     "add, lose 500, ATK 100, lose 1, ATK 130, ban, ATK 100, unban, ATK 130, lose -1, ATK 100, lose 1, die, ATK 100"},
    {"IS1014 that hurts itself", {.X = -10, .Y = 50, .S1 = HealthCurrent}, "add, lose 501, HP 399"},
    {"IS1014 that heals itself", {.X = 10, .Y = 50, .S1 = HealthCurrent}, "add, lose 501, HP 499"},
    {"IS1015",
     {.X = 10, .Y = 2, .S1 = AttackBase},
     "add, ATK 120, round, ATK 100, round, ATK 120, ban, ATK 110, unban, ATK 130, ban, round, round, ATK 100"},
    {"IS1015 of a host that falls under a ban", {.X = 10, .Y = 2, .S1 = AttackBase}, "add, ban, ATK 110, lose 1000, die, ATK 100"},
    {"IS1015 on the fighter across",
     {.X = 10, .Y = 2, .S1 = AttackBase, .T1 = 1},
     "add, foe ATK 120, enter, foe ATK 120, former ATK 110, round, foe ATK 100"},
    {"IS1016",
     {.X = -10, .Y = 2.9f, .S1 = AttackBase, .T1 = 1},
     "add, foe ATK 90, round, foe ATK 90, round, foe ATK 80, retreat, round, round, foe ATK 80, return, foe ATK 70, enter, foe ATK 100"},
    {"IS1016 without cycle", {.X = -10, .Y = 0.5f, .S1 = AttackBase, .T1 = 1}, "add, foe ATK 90, round, round, foe ATK 90"},
    {"IS1018",
     {.X = 5, .Y = 1, .Z = 12, .S1 = AttackBase},
     "add, ATK 105, retreat, round, ATK 105, return, ATK 110, round, ATK 112, round, ATK 112"},
    {"IS1107",
     {.Y = 5, .Z = 12, .W = 1, .S1 = AttackBase, .S4 = AttackBase},
     "add, ATK 110, round, ATK 120, round, ATK 124, round, ATK 124"},
    {"IS1108 with limits of both signs",
     {.X = -5, .Y = 5, .Z = 12, .W = 1, .S1 = AttackBase, .S4 = EvasionBase},
     "add, ATK 105, EVA 47.5, round, EVA 45, round, ATK 112, EVA 44, round, EVA 44"},
    {"IS1109",
     {.X = 10, .Y = 5, .Z = 10, .W = 3, .S1 = AttackBase, .S3 = EvasionBase},
     "add, round, ATK 100, ban, round, unban, ATK 100, round, ATK 105, EVA 55"},
    {"IS1110",
     {.X = 20, .Y = 5, .Z = 5, .W = 1, .S1 = AttackBase, .S4 = AttackBase, .T1 = 1},
     "add, ATK 105, foe ATK 120, round, ATK 105, foe ATK 120"},
    {"IS1111",
     {.X = 20, .Y = 5, .Z = 5, .W = 2, .S1 = AttackBase, .S3 = EvasionBase},
     "add, ATK 100, round, ATK 105, EVA 60, round, ATK 105, EVA 50"},
    {"IS1112",
     {.X = -10, .Y = 5, .Z = 5, .W = 1, .S1 = AttackBase, .S2 = Health, .S3 = EvasionBase, .T1 = 1},
     "add, ATK 105, foe HP 900, foe EVA 45, ban, round, foe HP 900, retreat, return, round, foe HP 800"},
    {"IS1113", {.X = 1, .Y = 5, .Z = 10, .W = 2, .S1 = AttackBase, .S2 = EvasionBase}, "add, ATK 100, EVA 50.5, round, ATK 105, EVA 53.5"},
    {"IS1114",
     {.X = 10, .Y = 5, .Z = 20, .W = 1, .S1 = AttackBase, .S3 = EvasionBase},
     "add, ATK 115, EVA 52.5, round, ATK 110, EVA 55, round, ATK 105, EVA 55, round, ATK 100, round, ATK 100"},
    {"IS2001",
     {.Y = 10, .Z = 30, .W = 2, .S1 = AttackBase},
     "add, ATK 130, round, ATK 120, round, ATK 120, round, ATK 110, round, round, ATK 100, round, round, ATK 100"},
    {"IS2002 with a loss to give back",
     {.X = -10, .Y = 5, .Z = 20, .W = 1, .S1 = AttackBase, .S3 = EvasionBase},
     "add, ATK 115, EVA 47.5, round, ATK 110, EVA 50, round, ATK 105, EVA 50"},
    {"IS2003", {.X = 10, .Y = 10, .Z = 20, .W = 1, .S1 = AttackBase, .S4 = EvasionBase}, "add, ATK 110, EVA 50, round, ATK 100, EVA 50"},
    {"IS2004",
     {.X = 20, .Y = 10, .Z = 10, .W = 1, .S1 = AttackBase, .S4 = EvasionBase, .T1 = 1},
     "add, ATK 100, foe EVA 60, round, ATK 100, foe EVA 60"},
    {"IS2005",
     {.X = 20, .Y = 10, .Z = 10, .W = 2, .S1 = AttackBase, .S3 = EvasionBase},
     "add, ATK 110, EVA 50, round, ATK 100, EVA 60, round, EVA 50"},
    {"IS3001",
     {.X = 20, .W = -30, .S1 = AttackBase, .T1 = 3, .T2 = 3},
     "add, lose 699, ATK 100, lose 2, ATK 120, ban, ATK 100, unban, ATK 120, lose -2, ATK 100"},
    {"IS3002", {.X = 10, .W = 50, .S1 = HealthCurrent}, "lose 500, add, spend 100, HP 500, round, HP 600, spend 1, round, HP 600"},
    {"IS3003 whose target is replaced",
     {.X = 10, .Y = 20, .W = 50, .S1 = AttackBase, .S4 = EvasionBase, .T1 = 1, .T2 = 1},
     "add, lose 1, foe ATK 110, foe EVA 60, enter, foe ATK 100, former ATK 110, lose 1, foe lose 600, former ATK 100, former EVA 50, foe "
     "ATK 100"},
    {"IS3003 that drains whoever stands across",
     {.X = -10, .Y = -20, .W = 50, .S1 = HealthCurrent, .S4 = ManaCurrent, .T1 = 2, .T2 = 1},
     "add, lose 1, round, foe HP 900, foe MP 160, enter, round, former HP 900, foe HP 900, foe MP 160"},
    {"IS3004",
     {.X = 10, .Y = 20, .W = -50, .S1 = AttackBase, .S4 = EvasionBase},
     "add, spend 100, ATK 110, EVA 60, spend 1, ATK 110, EVA 60, die, EVA 50"},
    {"IS3005",
     {.X = 10, .Y = 20, .W = -50, .S1 = AttackBase, .S3 = EvasionBase, .S4 = AccuracyBase},
     "add, lose 500, ATK 110, EVA 60, ACC 60"},
    {"IS3006", {.X = 10, .Y = 20, .W = -50, .S1 = AttackBase, .S3 = EvasionBase}, "add, lose 500, ATK 100, spend 100, ATK 110, EVA 60"},
    {"IS3007",
     {.X = 10, .Y = 20, .Z = 3, .W = -50, .S1 = AttackBase, .S2 = EvasionBase, .T1 = 1},
     "add, lose 500, EVA 55, round, foe ATK 100, round, foe ATK 120, round, foe ATK 100"},
    {"IS3008",
     {.X = 10, .Y = 20, .Z = 1, .W = -50, .S1 = AttackBase, .S2 = EvasionBase, .T1 = 1},
     "add, foe ATK 120, EVA 50, spend 100, EVA 55, round, foe ATK 120"},
    {"IS3009",
     {.X = 10, .Y = 20, .Z = 1, .W = -50, .S1 = AttackBase, .S2 = AccuracyBase, .S3 = EvasionBase},
     "add, ATK 120, ACC 60, lose 500, EVA 55, round, ATK 120, ban, EVA 50, round, ATK 100"},
    {"IS3010", {.Y = 20, .Z = 1, .W = -50, .S1 = AttackBase, .S2 = EvasionBase}, "add, ATK 120, EVA 60"},
    {"IS3010 without cycle",
     {.X = 10, .Y = 20, .Z = 0, .W = -50, .S1 = AttackBase, .S3 = EvasionBase},
     "add, ATK 100, spend 100, EVA 55, round, ATK 100"},
    {"IS4001", {.X = 10, .W = 3, .S1 = AttackBase}, "add, ATK 100, round, ATK 110, round, ATK 110, ban, round, ATK 100"},
    {"IS4002",
     {.X = 10, .Y = 20, .Z = 2, .W = 1, .S1 = AttackBase, .S3 = AttackBase, .T2 = 1},
     "add, ATK 110, foe ATK 120, round, ATK 110, foe ATK 100, ban, round, ATK 100, unban, round, foe ATK 100, round, foe ATK 120"},
    {"IS4003",
     {.X = 10, .Y = 20, .Z = 2, .W = 1, .S1 = AttackBase, .S4 = AttackBase, .T2 = 1},
     "add, ATK 110, foe ATK 100, round, ATK 110, foe ATK 120, round, foe ATK 100"},
    {"IS5001", {.X = -7, .T1 = 1, .SE1 = Script::kCurse}, "add, foe STR 23, round, foe STR 16, ban, round, foe STR 16"},
    {"IS5002",
     {.X = 10, .Y = 2, .Z = 2, .W = 1, .S1 = AttackBase, .T2 = 1, .SE1 = Script::kBuff, .SE2 = Script::kCurse},
     "add, ATK 110, round, ATK 110, foe STR 30, round, ATK 110, foe STR 35, round, foe STR 30"},
};

void AddEffect(Script& script, int archTypeID, BattleParam values) {
    CombatantRuntime& host = script.Player;
    // Numbers between 1000 and 8000 are inner strengths. Those from 8001 on are statuses despite
    // their larger numbers, which is why the upper bound is needed.
    const bool isInnerStrength = archTypeID > 1000 && archTypeID < 8000;
    values.ArchTypeID = archTypeID;
    // An inner strength is given by its own host, a status by the fighter across. The values came
    // as a copy, so filling in number and giver does not touch the tables.
    values.Giver = isInnerStrength ? &host : &script.Opponent;
    script.Effect = StatusEffectHub::AddStatusEffect(host, archTypeID, values, script.Fx);
    if (!script.Effect) {
        // No fighter gets these two.
        ASSERT_TRUE(archTypeID == 1112 || archTypeID == 1113);
        // The host's OwnedEffects takes ownership and script.Effect just points to the object, so
        // the pointer is good as long as the host keeps it. MakeSteppedInnerStrength() gets no
        // more than the number; the values arrive with InitStatusEffect(), which therefore has to
        // follow.
        script.Effect = host.OwnedEffects.emplace_back(MakeSteppedInnerStrength(archTypeID)).get();
        script.Effect->InitStatusEffect(host, values, script.Fx);
    }
    if (!isInnerStrength) return;
    host.InnerStrength = script.Effect;
    script.Effect->IsInnerStrength = true;
}

TEST(Effects, DoWhatTheirValuesSay) {
    for (const Case& c : cases) {
        SCOPED_TRACE(c.Name);
        Script script;
        // Adding is a step of the script and not done up front, since many cases prepare the host
        // first. In IS1010 half the health is lost before the effect comes, so that its healing
        // can be seen: 500 becomes 550.
        script.Events["add"] = [&](CombatantRuntime&, float) { AddEffect(script, ArchTypeID(c.Name), c.Values); };
        // The steps also lead effects up to their limits. IS1107 names the attack in both S1 and
        // S4, so Y 5 counts twice: 110, then 120. The next round would make 15 percent each, but Z
        // stops each at 12, which gives 124 from then on.
        script.Run(c.Steps);
    }
}

// Every effect that names stats or targets, with four different stats, T1 across and T2 its own side: X 10, Y 20,
// Z 30 and W 1. The changes in percent of S1 to S4, those of the host before those of the fighter across: once it came,
// once health and mana changed, and after a round.
const struct {
    const char* name;
    // IS1011 as an example: X 10 raises the host's S1, and the fighter across loses Y 20 percent
    // of S2 and S3, written as 10 0 0 0 / 0 -20 -20 0. A dash stands for a fighter with none of
    // the four changed, which is what the host shows after the round.
    const char* changes;
} statChanges[] = {
    {"SS0001", "20 20 0 0 / -, 20 20 0 0 / -, - / -"},
    {"SS0004", "20 0 0 0 / -, 20 0 0 0 / -, - / -"},
    {"SS0005", "20 0 0 0 / -, 20 0 0 0 / -, - / -"},
    {"SS0006", "20 20 10 10 / -, 20 20 10 10 / -, - / -"},
    {"SS0007", "20 20 10 10 / -, 20 20 10 10 / -, - / -"},
    {"SS0008", "-20 0 0 0 / -, -20 0 0 0 / -, -20 0 0 0 / -"},
    {"SS0017", "-20 -20 0 0 / -, -20 -20 0 0 / -, -20 -20 0 0 / -"},
    {"SS0104", "0 2 0 0 / -, 0 2 0 0 / -, - / -"},
    {"SS0106", "60 0 0 0 / -, 60 0 0 0 / -, 60 0 0 0 / -"},
    {"SS0108", "0 100 0 0 / -, 0 100 0 0 / -, - / -"},
    {"SS8001", "10 10 10 10 / -, 10 10 10 10 / -, 10 10 10 10 / -"},
    {"SS9001", "20 20 20 20 / -, 20 20 20 20 / -, - / -"},
    {"SS9002", "20 20 20 20 / -, 20 20 20 20 / -, 20 20 20 20 / -"},
    {"SS9003", "20 20 20 20 / -, 20 20 20 20 / -, 20 20 20 20 / -"},
    {"IT9901", "10 0 0 0 / -, 10 0 0 0 / -, 10 0 0 0 / -"},
    {"IS1001", "- / -10 0 0 0, - / -10 0 0 0, - / -10 -20 0 0"},
    {"IS1002", "- / -10 -10 -10 0, - / -10 -10 -10 0, - / -10 -10 -10 0"},
    {"IS1003", "20 20 0 0 / -, 20 20 0 0 / -, 20 20 0 0 / -"},
    {"IS1004", "10 10 0 0 / -, 10 10 0 0 / -, 10 10 0 0 / -"},
    {"IS1005", "- / -10 -10 -10 0, - / -10 -10 -10 0, - / -10 -10 -10 0"},
    {"IS1006", "10 10 0 0 / -, 10 10 0 0 / -, 10 10 0 0 / -"},
    {"IS1007", "10 10 10 0 / -, 10 10 10 0 / -, 10 10 10 0 / -"},
    {"IS1008", "10 10 10 -20 / -, 10 10 10 -20 / -, 10 10 10 -20 / -"},
    {"IS1009", "10 10 0 0 / -, 10 10 0 0 / -, 10 10 0 0 / -"},
    {"IS1010", "10 0 0 0 / -, 10 0 0 0 / -, 10 0 0 0 / -"},
    {"IS1011", "10 0 0 0 / 0 -20 -20 0, 10 0 0 0 / 0 -20 -20 0, - / 0 -20 -20 0"},
    {"IS1012", "10 10 0 0 / -, 10 10 0 0 / -, - / -"},
    {"IS1013", "10 10 10 0 / -, 10 10 10 0 / -, - / -"},
    {"IS1015", "- / 20 0 0 0, - / 20 0 0 0, - / -"},
    {"IS1016", "- / 10 0 0 0, - / 10 0 0 0, - / 10 0 0 0"},
    {"IS1018", "10 0 0 0 / -, 10 0 0 0 / -, 10 0 0 0 / -"},
    {"IS1107", "20 20 20 20 / -, 20 20 20 20 / -, 30 30 30 30 / -"},
    {"IS1108", "20 20 20 10 / -, 20 20 20 10 / -, 30 30 30 20 / -"},
    {"IS1109", "20 20 10 10 / -, 20 20 10 10 / -, 30 30 20 20 / -"},
    {"IS1110", "20 20 20 0 / 0 0 0 10, 20 20 20 0 / 0 0 0 10, 30 30 30 0 / 0 0 0 10"},
    {"IS1111", "20 20 0 0 / 0 0 10 10, 20 20 0 0 / 0 0 10 10, 30 30 0 0 / 0 0 10 10"},
    {"IS1112", "20 0 0 0 / 0 10 10 0, 20 0 0 0 / 0 10 10 0, 30 0 0 0 / 0 20 20 0"},
    {"IS1113", "20 30 20 0 / -, 20 30 20 0 / -, 30 50 30 0 / -"},
    {"IS1114", "10 10 10 10 / -, 10 10 10 10 / -, 0 0 10 10 / -"},
    {"IS2001", "10 10 10 10 / -, 10 10 10 10 / -, - / -"},
    {"IS2002", "10 10 0 0 / -, 10 10 0 0 / -, - / -"},
    {"IS2003", "10 10 10 0 / -, 10 10 10 0 / -, - / -"},
    {"IS2004", "10 10 10 0 / 0 0 0 10, 10 10 10 0 / 0 0 0 10, - / 0 0 0 10"},
    {"IS2005", "10 10 0 0 / 0 0 10 10, 10 10 0 0 / 0 0 10 10, - / 0 0 10 10"},
    {"IS3001", "- / -, 10 10 10 10 / -, 10 10 10 10 / -"},
    {"IS3002", "- / -, 10 10 10 10 / -, 10 10 10 10 / -"},
    {"IS3003", "- / -, 10 10 10 20 / -, 10 10 10 20 / -"},
    {"IS3004", "- / -, 10 10 10 20 / -, 10 10 10 20 / -"},
    {"IS3005", "- / -, 10 10 20 20 / -, 10 10 20 20 / -"},
    {"IS3006", "- / -, 10 10 20 20 / -, 10 10 20 20 / -"},
    {"IS3007", "- / -, 0 10 10 10 / -, 0 10 10 10 / -"},
    {"IS3008", "- / -, 0 10 10 10 / -, 0 10 10 10 / -"},
    {"IS3009", "- / -, 0 0 10 10 / -, 0 0 10 10 / -"},
    {"IS3010", "- / -, 0 0 10 10 / -, 0 0 10 10 / -"},
    {"IS4001", "- / -, - / -, - / 10 10 10 10"},
    {"IS4002", "0 0 20 20 / 10 10 0 0, 0 0 20 20 / 10 10 0 0, - / 10 10 0 0"},
    {"IS4003", "- / 10 10 10 0, - / 10 10 10 0, - / 10 10 10 0"},
    {"IS5002", "- / 10 10 10 10, - / 10 10 10 10, - / 10 10 10 10"},
};

TEST(Effects, EachStatGoesWhereItsValuesSay) {
    for (const auto& c : statChanges) {
        Script script;
        // Four different stats make a mix-up visible: an effect that used S3 where S2 belongs
        // would move the accuracy instead of the evasion. T1 and T2 name different sides for the
        // same reason.
        AddEffect(script, ArchTypeID(c.name),
                  {.X = 10,
                   .Y = 20,
                   .Z = 30,
                   .W = 1,
                   .S1 = AttackBase,
                   .S2 = EvasionBase,
                   .S3 = AccuracyBase,
                   .S4 = WeaponDefenceBase,
                   .T1 = 1,
                   .T2 = 2});
        auto changes = [&] {
            std::string text;
            for (const CombatantRuntime* f : {&script.Player, &script.Opponent}) {
                // The stats start at 100, 50, 50 and 20, so the factors 1, 2, 2 and 5 bring each
                // to 100 before 100 is taken off. An evasion of 55 becomes 110 and then 10; a
                // weapon defence of 16 becomes 80 and then -20.
                const float percents[] = {f->AttackCurrent - 100, f->EvasionCurrent * 2 - 100, f->AccuracyCurrent * 2 - 100,
                                          f->WeaponDefenceCurrent * 5 - 100};
                if (f == &script.Opponent) text += " / ";
                // Changes of up to 0.01 percent count as rounding. As soon as one stat has moved,
                // the four are written out with their zeros, so the position in the text tells
                // which stat it is.
                const bool isChanged = std::any_of(std::begin(percents), std::end(percents), [](float p) { return std::abs(p) > 0.01f; });
                if (!isChanged) text += "-";
                for (size_t i = 0; isChanged && i < 4; ++i) text += (i ? " " : "") + ToFixedText(percents[i], 0);
            }
            return text;
        };
        std::string text = changes();
        // One point is enough for effects that wait for health or mana to fall, such as IS3001:
        // with W 1 it shows no change when it comes and 10 on each stat after this step. Both
        // fighters lose, so it does not matter which of them an effect watches.
        script.Run("lose 1, spend 1, foe lose 1, foe spend 1");
        text += ", " + changes();
        // The round tells effects that end from those that grow or stay. IS1107 goes from 20 to 30
        // and not to 40, since Z 30 is its limit, while SS0004 with W 1 is back to a dash.
        script.Run("round");
        EXPECT_EQ(text + ", " + changes(), c.changes) << c.name;
    }
}

TEST(Effects, TwoThatAnswerEachAttackComeToAnEnd) {
    Script script;
    // With no attack the answers take no health, so the expected 900 is due to the first hit
    // alone.
    script.Player.AttackCurrent = script.Opponent.AttackCurrent = 0;
    for (CombatantRuntime* fighter : {&script.Player, &script.Opponent})
        StatusEffectHub::AddStatusEffect(*fighter, 212, {.Z = 20, .W = 9}, script.Fx);
    // Z 20 gives each effect a number of answers, and each answer sets off the effect on the other
    // side. The exchange must use up these counts and stop. No round passes, so W 9 plays no part
    // in both fighters ending without a status.
    script.Run("hit 100, HP 900, STATUSES 0, foe STATUSES 0");
}

TEST(Effects, EachHasACase) {
    std::set<int> tested;
    // Several cases may share one class; the set keeps its number once.
    for (const Case& c : cases) tested.insert(ArchTypeID(std::string(c.Name).substr(0, std::string(c.Name).find(' '))));
    Script script;
    // Asks the hub for each number from -1 to 10999, used or not, with default values. A number
    // that the hub accepts needs a case. The reverse is not demanded, because the cases for 1112
    // and 1113 test effects that the hub does not hand out.
    for (int id = -1; id < 11000; ++id) {
        const bool exists = StatusEffectHub::AddStatusEffect(script.Player, id, {}, script.Fx) != nullptr;
        EXPECT_TRUE(!exists || tested.contains(id)) << id;
    }
}

// The first one would always stand in for the other.
TEST(Effects, EachHasANumberOfItsOwn) {
    // Two ways of writing are found. A table row with a quoted name and a number fills groups 1
    // and 2; a number after case or ==, followed by make_unique and its type, fills 3 and 4. The
    // dot does not match a line break, so that second pair has to stand on one line. The raw
    // string needs the delimiter re because the pattern itself contains a closing parenthesis
    // followed by a quote.
    const std::regex line(R"re(\{"(\w+)", (\d+),|(?:case|==) (\d+).*make_unique<(\w+)>)re");
    std::map<std::string, std::string> names;
    for (const auto& file : std::filesystem::directory_iterator(InProject("src/battle/effects"))) {
        if (file.path().extension() != ".cpp") continue;
        // The text needs a name of its own: the iterators and their matches point into it for as
        // long as the loop runs.
        const std::string text = *ReadFile(file.path());
        for (std::sregex_iterator found(text.begin(), text.end(), line), end; found != end; ++found) {
            const bool isRow = (*found)[1].matched;
            const std::string name = (*found)[isRow ? 1 : 4], number = (*found)[isRow ? 2 : 3];
            // emplace() leaves an existing entry alone and returns it. If 7 is first found with A
            // and later with B, the comparison is A against B and fails; the same pair found twice
            // passes.
            EXPECT_EQ(names.emplace(number, name).first->second, name) << number;
        }
    }
    // Guards the test itself: if the pattern no longer fitted the sources, the loop would compare
    // nothing and pass.
    EXPECT_GT(names.size(), 90u);
}

TEST(Effects, StackWhereAsked) {
    const struct {
        const char* name;
        int archTypeID;
        BattleParam values;
        BattleParamOverride more;
        // The first row adds Y 5 to Y 10, so attack goes to 115. Rounds are not added up: with W 9
        // and then 2 the effect is gone after two rounds, not eleven. In the second row Z 1.4 and
        // 0.4 together have to be enough for two aims.
        const char* steps;
    } stacks[] = {
        {"by percent", 9001, {.Y = 10, .W = 2, .S1 = AttackBase}, {.Y = 5}, "ATK 110, more, ATK 115, round, ATK 115, round, ATK 100"},
        {"whole steps of hits", 203, {.Z = 1.4f, .W = 9}, {.Z = 0.4f, .W = 2}, "more, aim, aim, SURE 100, GONE"},
        {"rounds start anew", 203, {.Z = 9, .W = 9}, {.W = 2}, "more, round, GONE 0, round, GONE"},
    };
    for (const auto& c : stacks) {
        SCOPED_TRACE(c.name);
        Script script;
        // Registered before the effect exists, which works because script is captured by reference
        // and script.Effect is read when the step runs. The step is therefore usable after
        // AddEffect() below and while the effect lives.
        script.Events["more"] = [&](CombatantRuntime&, float) { script.Effect->AddStackLevel(c.more, script.Fx); };
        AddEffect(script, c.archTypeID, c.values);
        script.Run(c.steps);
    }
}

// ---- The hub

TEST(StatusEffectHub, TogglesMeetByTheirStackType) {
    // The same status comes twice, with 10 and then 20 percent. Type 0 keeps both, 100 + 10 + 20 =
    // 130; types 1 and 3 leave one status and 110; type 2 lets the newer one win, 120. The last
    // row repeats type 3 with 9002, which is no toggle, and there both stay.
    const struct {
        const char* name;
        int archTypeID, stackType;
        float attack;
        size_t statuses;
    } rows[] = {
        {"side by side", 8001, 0, 130, 2}, {"taken in", 8001, 1, 110, 1},         {"replaced", 8001, 2, 120, 1},
        {"refused", 8001, 3, 110, 1},      {"only toggles are", 9002, 3, 130, 2},
    };
    for (const auto& c : rows) {
        SCOPED_TRACE(c.name);
        Script script;
        const BattleStatusData row{.ArchTypeID = c.archTypeID, .W = 3, .S1 = AttackBase, .StackType = c.stackType};
        for (float percent : {10.0f, 20.0f}) {
            // Set twice because the classes read different values: 8001 takes its percentage from
            // X, 9002 from Y.
            const BattleParamOverride values{.X = percent, .Y = percent};
            StatusEffectHub::AddBattleStatus(script.Opponent, script.Player, 77, &values, script.Fx, &row);
        }
        EXPECT_EQ(script.Player.AttackCurrent, c.attack);
        EXPECT_EQ(script.Player.BattleStatus.size(), c.statuses);
    }
}

TEST(StatusEffectHub, AnOverrideReplacesWhatItNames) {
    Script script;
    const BattleStatusData row{.StatusName = "Row",
                               .ArchTypeID = 8002,
                               .Nature = StatusEffectNature::Neutral,
                               .X = 1,
                               .Y = 2,
                               .Z = 3,
                               .W = 4,
                               .S1 = AttackBase,
                               .S2 = Mana,
                               .S3 = AccuracyBase,
                               .S4 = Health};
    // Y shows that a zero which was given replaces the row's 2, whereas X, which was not given,
    // stays 1. The override therefore has to tell an unset value from zero.
    const BattleParamOverride values{.Y = 0, .S2 = EvasionBase, .SENature = StatusEffectNature::Detrimental};
    StatusEffectHub::AddBattleStatus(script.Opponent, script.Player, 77, &values, script.Fx, &row);
    const StatusEffectRuntime& effect = *script.Player.BattleStatus.at(0);
    const BattleParam& v = effect.SEValues;
    EXPECT_EQ(effect.StatusEffectName, "Row");
    EXPECT_EQ(effect.StatusEffectNature, StatusEffectNature::Detrimental);
    EXPECT_EQ(v.Giver, &script.Opponent);
    EXPECT_EQ(std::tuple(v.BattleStatusID, v.X, v.Y, v.Z, v.W), std::tuple(77, 1, 0, 3, 4));
    EXPECT_EQ(std::tuple(v.S1, v.S2, v.S3, v.S4), std::tuple(AttackBase, EvasionBase, AccuracyBase, Health));
}

TEST(StatusEffectHub, UnknownStatusesAddNothing) {
    Script script;
    // No row is passed, so the id has to be looked up. Zero, a negative number and one without an
    // entry must each leave the host without a status; the null stands for no override.
    for (int id : {0, -1, 12345}) StatusEffectHub::AddBattleStatus(script.Player, script.Player, id, nullptr, script.Fx);
    EXPECT_TRUE(script.Player.BattleStatus.empty());
}

// ---- What the player is told

struct IconLog : BattlePresentation {
    std::string Text;

    // Writes a plus, the name and the count, and adds told when a notice is queued as well. The
    // return value is the icon's handle, the same 1 for each, which is enough as the other two
    // methods ignore it.
    int AddStatusEffectIcon(bool, std::string_view name, StatusEffectNature, int, int count, bool queueEvent) override {
        Text += LogText("+", name, count, queueEvent ? " told, " : ", ");
        return 1;
    }
    void SetStatusIconCount(int, int count) override { Text += LogText(count, ", "); }
    void AddStatusIconRemoveEvent(int, const StatusEffectRuntime* lost) override { Text += lost ? "- told, " : "-, "; }
};

TEST(Effects, ShowTheirIcons) {
    const struct {
        const char* name;
        int archTypeID;
        BattleParam values;
        const char* steps;
        // With W 3 the icon starts at 3, two rounds take it to 2 and 1, and the third removes it.
        // A retreat removes it too, without a notice, and the return brings it back with the
        // rounds that are left: +Aid2. The row for 16 is told at the retreat and silent at the
        // end.
        const char* shown;
    } icons[] = {
        {"counts down", 4, {.W = 3}, "round, round, round", "+Aid3 told, 2, 1, - told, "},
        {"goes with its host", 4, {.W = 3}, "round, retreat, return, round, round", "+Aid3 told, 2, -, +Aid2 told, 1, - told, "},
        {"one that acts at once", 9, {.Y = 2}, "round", "+Aid2 told, 1, - told, "},
        {"notices the other way round", 16, {.Y = 3}, "retreat, return, round, round", "+Aid3 told, 2, - told, +Aid2 told, 1, -, "},
        {"toggles come without a name", 8001, {.Y = 2}, "round, round", "+2 told, 1, -, "},
        {"a boost without a count", 9901, {}, "round", "+Aid-1 told, "},
        {"an inner strength", 1004, {}, "turn, round, die", ""},
    };
    for (const auto& c : icons) {
        SCOPED_TRACE(c.name);
        LogCapture quiet([](LogLevel, std::string_view) {});
        // Declared before script, which is given a pointer to it, so that it is destroyed after
        // script.
        IconLog display;
        Script script(&display);
        // The table is constant, so the name goes into a copy. For the toggle the icon is expected
        // without a name although one is set here: +2 and not +Aid2.
        BattleParam values = c.values;
        values.StatusEffectName = "Aid";
        AddEffect(script, c.archTypeID, values);
        script.Run(c.steps);
        EXPECT_EQ(display.Text, c.shown);
    }
}

}  // namespace
}  // namespace sorvane
