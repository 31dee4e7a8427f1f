/*
 * Checks strikes and foundation techniques against tables of cases, where values go in and a line
 * of steps tells what to do and which numbers must follow. A test makes a fresh Script for a case,
 * builds the strike or technique from the digits in the case's name, adds its own actions to
 * Events and Values, and lets Run go through the steps in order. The actions must be entered
 * before Run, since the steps call them by name. Further tests compare the libraries' IDs with the
 * cases and check the level texts and the log lines for table errors.
 */
#include <set>

#include "Script.h"
#include "battle/strikes/SpecialStrikeRuntime.h"
#include "battle/techniques/FTRuntime.h"

namespace sorvane {
namespace {

using enum CombatStat;

// Status effects that the cases attach. In the expected numbers kBuff adds to STR, kCurse takes
// from it, kDrive raises ATK and kToggle moves ATK up or down. Two may meet on one fighter: in
// SStrike0101 the foe's 30 STR less 5 for kCurse plus 10 for kBuff gives 35.
constexpr int kBuff = Script::kBuff, kCurse = Script::kCurse, kDrive = Script::kDrive, kToggle = Script::kToggle;
constexpr DamageType kFair = DamageType::SStrike;  // can be evaded; all others here are Fixed

struct Case {
    const char* Name;  // of the class, and what is special about the case
    SStrikeValues Values;
    // Steps run from left to right, and a check sees the state at its place in the line: "foe ATK
    // 93, round, foe ATK 100" shows an effect and then its end. The word foe aims a step at the
    // other fighter, and DRAWS checks how many random numbers have been used.
    const char* Steps;
};

// The numbers start from 1000 HP, 200 MP, 100 ATK and 30 STR. SStrike0004 takes 4 times 50 HP and
// 4 times 10 ATK with one draw for each hit, hence 800, 60 and 4. An effect that fails for want of
// chance still uses its draw. An evaded hit uses five: 5 for the one hit of SStrike0102, 10 for
// the two of SStrike0101.
const Case cases[] = {
    {"SStrike0001", {.X = 2.5f, .Y = 100, .ManaCost = 30}, "launch, foe HP 800, MP 170, DRAWS 0"},
    {"SStrike0001 without hits", {.X = 0.4f, .Y = 100, .ManaCost = 30}, "launch, foe HP 1000, MP 170"},
    {"SStrike0001 lent by a friend", {.X = 1, .Y = 100, .ManaCost = 30}, "lend, foe HP 900, MP 200"},
    {"SStrike0001 that cannot miss", {.DMG = kFair, .X = 2, .Y = 100}, "status 203, foe evade, launch, foe HP 820"},
    {"SStrike0001 on a ground that favours its style", {.Style = CombatStyle::Polearm, .X = 1, .Y = 100}, "ground 30, launch, foe HP 870"},
    {"SStrike0002", {.X = 10, .S1 = HealthCurrent}, "lose 500, launch, HP 600, foe HP 1000"},
    {"SStrike0002 of mana", {.X = 10, .S1 = ManaCurrent}, "spend 100, launch, MP 120"},
    {"SStrike0003", {.X = 100, .Y = 1, .Z = -6.5f, .S1 = AttackBase, .SE1 = kToggle}, "launch, foe HP 900, foe ATK 93, round, foe ATK 100"},
    {"SStrike0003 evaded", {.DMG = kFair, .X = 100, .Z = -6.5f, .SE1 = kCurse}, "foe dodge, launch, foe HP 1000, foe STR 30, DRAWS 5"},
    {"SStrike0003 dodged by a status",
     {.X = 100, .Y = 1, .Z = -6.5f, .S1 = AttackBase, .SE1 = kToggle},
     "foe status 218, launch, foe HP 1000, foe ATK 100"},
    {"SStrike0004", {.W = 99, .X = 50, .Y = -10, .Z = 3.5f, .S1 = AttackBase}, "launch, foe HP 800, foe ATK 60, DRAWS 4"},
    {"SStrike0004 without chance", {.W = -1, .X = 50, .Y = -10, .Z = 1, .S1 = AttackBase}, "launch, foe HP 950, foe ATK 100, DRAWS 1"},
    {"SStrike0005", {.X = 50, .ManaCost = 100, .S1 = ManaCurrent}, "launch, foe HP 950"},
    {"SStrike0006", {.X = 10, .S1 = HealthCurrent}, "foe lose 500, launch, foe HP 450"},
    {"SStrike0007", {.X = 100, .Y = 1, .Z = 5.5f, .S1 = AttackBase, .SE1 = kToggle}, "launch, foe HP 900, ATK 105, round, ATK 100"},
    {"SStrike0007 evaded", {.DMG = kFair, .X = 100, .Z = 5, .SE1 = kBuff}, "foe dodge, launch, foe HP 1000, STR 35"},
    {"SStrike0008", {.X = 0.1f, .Y = 20, .S1 = HealthCurrent}, "foe lose 500, launch, foe HP 400, HP 800"},
    {"SStrike0009", {.X = 10, .S1 = AttackBase, .S2 = EvasionBase}, "launch, ATK 110, EVA 55, foe HP 1000"},
    {"SStrike0010", {.X = -7, .Y = 1.9f, .S1 = AttackBase, .SE1 = kToggle}, "launch, foe ATK 93, round, foe ATK 100"},
    {"SStrike0101",
     {.W = 9, .X = 100, .Y = 1, .Z = 2, .SE1 = kCurse, .SE2 = kBuff, .T1 = 1, .T2 = 1},
     "launch, foe HP 800, foe STR 35, round, foe STR 30, DRAWS 0"},
    {"SStrike0101 that heals by its first hit", {.X = 100, .Z = 2, .T1 = 1}, "lose 500, status 201, launch, foe HP 800, HP 510"},
    {"SStrike0101 at oneself",
     {.W = 1, .X = 100, .Y = 30, .Z = 1, .SE1 = kDrive, .T1 = 2, .T2 = 2},
     "launch, HP 900, ATK 130, round, ATK 100"},
    {"SStrike0101 evaded", {.DMG = kFair, .X = 100, .Z = 2, .SE1 = kCurse, .T1 = 1, .T2 = 1}, "foe dodge, launch, foe STR 30, DRAWS 10"},
    {"SStrike0102", {.W = 99, .X = 100, .Z = 1, .SE1 = kCurse, .SE2 = kBuff, .T1 = 1, .T2 = 2}, "launch, foe HP 900, STR 35, DRAWS 1"},
    {"SStrike0102 without chance", {.W = -1, .X = 100, .Z = 2, .SE1 = kCurse, .T1 = 1, .T2 = 1}, "launch, foe STR 30, DRAWS 1"},
    {"SStrike0102 evaded",
     {.DMG = kFair, .W = 99, .X = 100, .Z = 1, .SE1 = kCurse, .T1 = 1, .T2 = 1},
     "foe dodge, launch, foe STR 30, DRAWS 5"},
    {"SStrike0103",
     {.DMG = kFair, .W = 1, .X = 100, .Y = 30, .Z = 1, .SE1 = kDrive, .T1 = 1, .T2 = 2},
     "foe dodge, launch, foe HP 1000, ATK 130, round, ATK 100"},
    {"SStrike0201",
     {.X = 50, .Z = 2, .ManaCost = 100, .S1 = ManaCurrent, .SE1 = kCurse, .T1 = 2, .T2 = 1},
     "launch, foe HP 800, MP 100, foe STR 25, DRAWS 0"},
    {"SStrike0202", {.W = 99, .X = 10, .Z = 1, .S1 = HealthCurrent, .SE1 = kBuff, .T1 = 1, .T2 = 2}, "launch, foe HP 900, STR 40, DRAWS 1"},
    {"SStrike0203", {.X = 100, .Z = 1, .S1 = Strength, .SE1 = kBuff, .T1 = 2, .T2 = 2}, "launch, foe HP 960, STR 40, DRAWS 0"},
    {"SStrike0301",
     {.W = 1, .Y = 30, .SE1 = kDrive, .SE2 = kBuff, .T1 = 1, .T2 = 2},
     "launch, foe ATK 130, round, foe ATK 100, foe STR 40, DRAWS 0"},
    {"SStrike0302",
     {.W = 99, .X = 1, .Y = 2, .SE1 = kCurse, .SE2 = kBuff, .T1 = 1, .T2 = 2},
     "launch, foe STR 35, round, foe STR 25, round, foe STR 30, DRAWS 1"},
    {"SStrike0302 without chance", {.W = -1, .SE1 = kCurse, .T1 = 1}, "launch, foe STR 30, DRAWS 1"},
    {"SStrike0311",
     {.W = 99, .X = 1, .Y = 2, .SE1 = kCurse, .SE2 = kBuff, .T1 = 1, .T2 = 2},
     "launch, foe STR 25, STR 40, round, foe STR 25, STR 30, DRAWS 1"},
    {"SStrike0312", {.W = 99, .X = 1, .Y = 2, .SE1 = kCurse, .SE2 = kBuff, .T1 = 1, .T2 = 2}, "launch, foe STR 25, STR 40, DRAWS 1"},
};

// Skips the seven letters of SStrike and reads four digits, so "SStrike0101 evaded" gives 101.
// Names in the table must keep this form, or std::stoi throws or another strike is tested.
int LibraryID(const char* name) { return std::stoi(std::string(name).substr(7, 4)); }

TEST(Strikes, DoWhatTheirValuesSay) {
    // Taken by value, because the damage type may be filled in below while the table itself is
    // constant.
    for (Case c : cases) {
        SCOPED_TRACE(c.Name);
        Script script;
        // A case that leaves the damage type out gets Fixed, which needs no draws to hit:
        // SStrike0001 expects DRAWS 0.
        if (c.Values.DMG == DamageType::None) c.Values.DMG = DamageType::Fixed;
        const auto strike = SpecialStrikeLibrary::GetSpecialStrikeRuntime(LibraryID(c.Name));
        strike->InitSpecialStrike(script.Player, c.Values);
        script.Events["launch"] = [&](CombatantRuntime&, float) { strike->PerformSStrike(*script.Foe, script.Fx, false); };
        // The last argument marks a strike lent by a friend. Its cost of 30 isn't taken from the
        // player, so MP stays at 200 where launch leaves 170.
        script.Events["lend"] = [&](CombatantRuntime&, float) { strike->PerformSStrike(*script.Foe, script.Fx, true); };
        // The status lands on the fighter the step is aimed at: "status 203" on the player, "foe
        // status 218" on the foe. The same values serve for whichever ID the case gives.
        script.Events["status"] = [&](CombatantRuntime& f, float id) {
            StatusEffectHub::AddStatusEffect(f, static_cast<int>(id), {.Y = 10, .Z = 1, .W = 5}, script.Fx);
        };
        // Declared outside the action, because the battle is given its address and the launch in a
        // later step reads it.
        BattlegroundData ground;
        // The bonus is tied to the style of the case's own strike. With 30 percent a hit of 100
        // becomes 130, which leaves the foe at 870.
        script.Events["ground"] = [&](CombatantRuntime&, float percent) {
            ground.ArenaEffects = {{ArenaEffectType::CombatStyleDamageMod, ArenaEffectRequirementType::CombatStyle,
                                    static_cast<int>(c.Values.Style), static_cast<int>(percent)}};
            script.Battle.CurrentBattleGround = &ground;
        };
        // Raises plain evasion but not LuckyEvasion. Status 203 has to carry the strike through
        // this.
        script.Events["evade"] = [](CombatantRuntime& f, float) { f.EvasionCurrent = 1e6f; };
        // With both kinds raised, fair hits miss, and the cases show which effects come all the
        // same: SStrike0003 leaves the foe's STR at 30, while SStrike0007 still lifts the player's
        // to 35.
        script.Events["dodge"] = [](CombatantRuntime& f, float) { f.EvasionCurrent = f.LuckyEvasion = 1e6f; };
        script.Run(c.Steps);
    }
}

TEST(Strikes, EachHasACase) {
    std::set<int> tested, made;
    for (const Case& c : cases) tested.insert(LibraryID(c.Name));
    // The range begins below zero and goes well past the highest case, 312, so an ID without a
    // case that yields a strike makes the sets differ.
    for (int id = -1; id < 1000; ++id)
        if (SpecialStrikeLibrary::GetSpecialStrikeRuntime(id)) made.insert(id);
    EXPECT_EQ(tested, made);
    // The two sets would stay equal if a class and its cases vanished together; the fixed number
    // catches that. A new class needs a case above and a higher number here.
    EXPECT_EQ(made.size(), 20u);
}

// ---- Foundation techniques

struct TechniqueCase {
    // The four digits after FT become the LibraryID; words after them serve the trace.
    const char* Name;
    CombatStyle Style;
    float X, Y, Z;
    // FT0020 shows how mana adds up: of 200, 50 are spent and 100 paid, then 20 come back, which
    // gives 70. A negative amount gives mana back: in FT0003 90 and 110 make 200 again, from which
    // the other strike pays.
    const char* Steps;
};

// "strike" launches a strike of the technique's style for 100 mana and 100 damage, "other" one of another style.
const TechniqueCase techniques[] = {
    {"FT0001", CombatStyle::HandToHand, 10, 0, 0, "strike, HARDER 0.1, MP 100, DRAWS 0, other, HARDER 0"},
    {"FT0002", CombatStyle::HandToHand, 100, 20, 0, "strike, HARDER 0.2, MP 100, DRAWS 1"},
    {"FT0002 without chance", CombatStyle::HandToHand, 0, 20, 0, "strike, HARDER 0, DRAWS 1"},
    {"FT0003", CombatStyle::HandToHand, 10, 0, 0, "strike, foe MP 180, MP 90, spend -110, other, foe MP 160, MP 100"},
    {"FT0004", CombatStyle::FingerClaw, 10, 0, 0, "strike, HARDER 0.1, MP 100"},
    {"FT0005", CombatStyle::FingerClaw, 100, 0, 0, "curse, buff, strike, STR 40, MP 100, strike, STR 40, DRAWS 2"},
    {"FT0006", CombatStyle::FingerClaw, 10, 0, 0, "strike, PENETRATION 10, MP 90"},
    {"FT0007", CombatStyle::KickBox, 10, 0, 0, "strike, HARDER 0.1, MP 100"},
    {"FT0008", CombatStyle::KickBox, 100, 0, 0, "strike, foe HP 810, MP 100"},
    {"FT0009", CombatStyle::KickBox, 10, 0, 0, "strike, INIT 11, MP 90, strike, INIT 12.1"},
    {"FT0010", CombatStyle::Blade, 10, 0, 0, "strike, HARDER 0.1, MP 100"},
    {"FT0011", CombatStyle::Blade, 100, 5, 0, "strike, foe HP 850, MP 100, DRAWS 1"},
    {"FT0012", CombatStyle::Blade, 20, 0, 0, "strike, MP 120, other, MP 20"},
    {"FT0013", CombatStyle::Polearm, 10, 0, 0, "strike, HARDER 0.1, MP 100"},
    {"FT0014", CombatStyle::Polearm, 100, 15, 0, "strike, SURE 15, MP 100, DRAWS 1"},
    {"FT0015", CombatStyle::Polearm, 20, 0, 0, "strike, HARDER 0.2, MP 80"},
    {"FT0016", CombatStyle::Shuriken, 10, 0, 0, "strike, HARDER 0.1, MP 100"},
    {"FT0017", CombatStyle::Shuriken, 100, 10, 0, "lose 500, strike, HP 600, MP 100"},
    {"FT0018", CombatStyle::Shuriken, 10, 20, 0, "strike, CRIT 0.2, MP 90"},
    {"FT0019", CombatStyle::Chi, 10, 0, 0, "strike, HARDER 0.1, MP 100"},
    {"FT0020", CombatStyle::Chi, 100, 10, 0, "spend 50, strike, MP 70"},
    {"FT0021", CombatStyle::Chi, 10, 100, 1.9f, "strike, STR 40, MP 90"},
    {"FT0021 without chance", CombatStyle::Chi, 10, 0, 1.9f, "strike, STR 30, DRAWS 1"},
};

TEST(Techniques, ChangeTheStrikesOfTheirStyle) {
    for (const TechniqueCase& c : techniques) {
        SCOPED_TRACE(c.Name);
        Script script;
        const FoundationTechData row{.LibraryID = std::stoi(std::string(c.Name).substr(2, 4)), .X = c.X, .Y = c.Y, .Z = c.Z};
        // Level 1 takes the row's values as they stand, so the row needs no increments. The
        // technique must be with the player before a strike is launched.
        ASSERT_TRUE(FoundationTechLibrary::SetupFoundationTechnique(script.Player, row, 1));
        auto launch = [&](CombatStyle style) {
            // A new strike for each launch keeps the modifiers apart: with FT0001 a strike of its
            // style has 0.1, and the next one, of another style, has 0.
            const auto strike = SpecialStrikeLibrary::GetSpecialStrikeRuntime(1);
            strike->InitSpecialStrike(script.Player, {.Style = style, .DMG = DamageType::Fixed, .X = 1, .Y = 100, .ManaCost = 100});
            strike->PerformSStrike(*script.Foe, script.Fx, false);
            // Copied out because the strike is local to this call, while HARDER and PENETRATION
            // are checked in later steps.
            script.Modifiers = strike->InstanceAttackMod;
        };
        script.Events["strike"] = [&](CombatantRuntime&, float) { launch(c.Style); };
        // None of the rows has MaximumMask as its style, so this strike is foreign to the
        // technique in each case.
        script.Events["other"] = [&](CombatantRuntime&, float) { launch(CombatStyle::MaximumMask); };
        // This value and the next read the saved copy and ignore the fighter passed in, since the
        // modifiers belong to the last strike.
        script.Values["HARDER"] = [&](CombatantRuntime&) { return script.Modifiers.FTDamageMod; };
        script.Values["PENETRATION"] = [&](CombatantRuntime&) { return script.Modifiers.Penetration; };
        script.Run(c.Steps);
    }
}

TEST(Techniques, SpecialtiesDoNothingInBattle) {
    Script script;
    for (int id = 0; id < 1100; ++id) {
        // Both kinds are accepted by the setup, but a specialty adds nothing to the fighter. A
        // result of true therefore doesn't mean that something will act in battle.
        const bool isSpecialty = id >= 1001 && id <= 1011 && id != 1004 && id != 1005;
        const bool isTechnique = id >= 1 && id <= 21;
        const size_t before = script.Player.FoundationTechs.size();
        EXPECT_EQ(FoundationTechLibrary::SetupFoundationTechnique(script.Player, {.LibraryID = id}, 1), isSpecialty || isTechnique) << id;
        // The bool counts as 1 or 0. Techniques pile up on the one player through the loop, so
        // growth is measured against the size just before.
        EXPECT_EQ(script.Player.FoundationTechs.size(), before + isTechnique) << id;
        // With 1004 the library yields an object although the setup refuses the ID; 1005 gets
        // neither.
        EXPECT_EQ(FoundationTechLibrary::GetFoundationTechRuntime(id) != nullptr, isSpecialty || isTechnique || id == 1004) << id;
    }
}

TEST(Techniques, DescribeTheirLevels) {
    const FoundationTechData row{.SkillUpReward = {.Value = 24}, .X = 10, .Y = 9, .IncrementX = 2, .IncrementY = -1.5f};
    const struct {
        // A display of -1, or one equal to original, gives the plain value. Any other level in the
        // table gives the value at display with its difference from original, green for a gain and
        // red for a loss.
        int libraryID, original, display;
        // The first techniques add the increment once for each level: 10 + 3 * 2 = 16 at level 3,
        // and 20 at level 5, which is 4 more. 1002 multiplies its reward by the levels above the
        // first, so level 3 gives 2 * 24 = 48 and level 1 gives 0.
        std::vector<std::string> texts;
    } texts[] = {
        {1, 3, -1, {"16"}},
        {1, 3, 5, {"20(<color=green>+4</color>)"}},
        {2, 3, 1, {"12(<color=red>-4</color>)", "8(<color=green>+3</color>)"}},
        {3, 3, 3, {"16", "16"}},
        {2, 2, 3, {"16(<color=green>+2</color>)", "5(<color=red>-1</color>)"}},  // from 6 to 4.5
        {1001, 1, 2, {}},
        {1002, 1, 3, {"48(<color=green>+48</color>)"}},
        {1002, 2, -1, {"24"}},
        {1002, 1, 1, {"0"}},
    };
    for (const auto& c : texts)
        EXPECT_EQ(FoundationTechLibrary::GetFoundationTechRuntime(c.libraryID)->GetDescriptionValues(row, c.original, c.display), c.texts);
    // GetFTValue adds the increment from level 2 on: 10 + 2 * 2 = 14 at level 3, where the texts
    // above show 16.
    EXPECT_EQ(FoundationTechLibrary::GetFTValue(row, 1).X, 10);
    EXPECT_EQ(FoundationTechLibrary::GetFTValue(row, 3).X, 14);
}

TEST(Strikes, TableErrorsAreLogged) {
    // Declared before capture, whose callback writes into it for as long as capture lives.
    std::vector<std::string> lines;
    LogCapture capture([&](LogLevel, std::string_view line) { lines.emplace_back(line); });
    SpecialStrikeDB::CheckInvalidEntries(
        {{.SpecialStrikeName = "Jab", .SpecialStrikeID = 7}, {.SpecialStrikeID = 0}, {.SpecialStrikeID = 7}});
    // Entries are reported in table order, one line for each faulty one. The pair with ID 7
    // therefore appears twice, at entry 0 and at entry 2, with the invalid ID of entry 1 between.
    const std::vector<std::string> expected = {"2 duplicate ID (7) Entries: [0]Jab, [2]null name, ", "Entry #1: Invalid ID 0",
                                               "2 duplicate ID (7) Entries: [0]Jab, [2]null name, "};
    EXPECT_EQ(lines, expected);
}

}  // namespace
}  // namespace sorvane
