// Every short sound of the game. Taps are wood, panels are paper, money is metal; what goes well climbs and what doesn't
// falls. The scale's 1 is the C above the middle.

#include "Effects.h"

#include <algorithm>
#include <cmath>

#include "Music.h"

namespace making {

// The columns of an effect are its name, its loudness in decibels, its share of room and its
// strokes. A stroke gives the instrument, the notes, the seconds from note to note, the second it
// starts at, its strength, the length of a note and its place between left and right; what is left
// out at the end keeps its default. In "UISound/GeneralButton" a Wood note and a Marimba note
// start together, the Wood with strength 0.5. The name matters to Play as well: its beginning
// decides how loud the sound may get.
const std::vector<Effect>& Effects() {
    // Built once, at the first call, and kept until the program ends, so callers may hold on to
    // the reference and to single effects. The language makes this first call sound even when
    // several threads arrive at once.
    static const std::vector<Effect> effects{
        // --- taps ---
        {"UISound/GeneralButton", -8, 0.1f, {{Wood, "3'", 0, 0, 0.5f}, {Marimba, "1"}}},
        {"UISound/ActionButton", -8, 0.15f, {{Drum, "1,,,", 0, 0, 0.7f}, {Marimba, "15", 0.05f}}},
        {"UISound/TabControlHit", -10, 0.1f, {{Wood, "5'", 0, 0, 0.6f}, {Marimba, "3"}}},
        {"UISound/ItemSelection", -9, 0.1f, {{Marimba, "5"}, {Wood, "1'", 0, 0, 0.3f}}},
        {"UISound/ItemCancelSelection", -10, 0.1f, {{Marimba, "2"}, {Wood, "5", 0, 0, 0.3f}}},
        {"UISound/IndexStatusHit", -9, 0.15f, {{Marimba, "6"}, {Bell, "6", 0, 0, 0.2f}}},
        {"UISound/SliderGeneral", -13, 0, {{Wood, "1'"}}},
        {"UISound/OnTextFieldInput", -12, 0, {{Wood, "5"}}},
        {"UISound/TypeWrite", -19, 0, {{Wood, "3''", 0, 0, 0.6f}}},
        {"UISound/GeneralToggleOn", -9, 0.1f, {{Marimba, "51'", 0.055f}, {Wood, "5'", 0, 0, 0.3f}}},
        {"UISound/GeneralToggleOff", -10, 0.1f, {{Marimba, "51", 0.055f}, {Wood, "1'", 0, 0, 0.3f}}},
        {"UISound/GeneralActionSelection", -8, 0.15f, {{Zheng, "5", 0, 0, 0.8f, 0.3f}, {Wood, "1'", 0, 0, 0.4f}}},
        {"UISound/ActionChoice", -8, 0.2f, {{Zheng, "151'", 0.06f, 0, 1, 0.4f}, {Wood, "1", 0, 0, 0.5f}}},
        {"UISound/Confirm", -8, 0.2f, {{Marimba, "51'", 0.08f}, {Bell, "1'", 0, 0.08f, 0.3f}}},
        {"UISound/MatrixSelect", -7, 0.1f, {{Pipa, "1", 0, 0, 0.9f, 0.12f}, {Wood, "5", 0, 0, 0.6f}}},

        // --- panels ---
        {"UISound/PanelReturn", -9, 0.1f, {{Paper, "5", 0, 0, 0.5f, 0.14f}, {Marimba, "31", 0.06f}}},
        {"UISound/PanelFullStart", -8, 0.2f, {{WindUp, "5", 0, 0, 0.5f, 0.3f}, {Zheng, "15", 0.08f, 0.08f, 1, 0.5f}}},
        {"UISound/PanelFullExit", -9, 0.2f, {{WindDown, "5", 0, 0, 0.5f, 0.26f}, {Zheng, "51", 0.08f, 0, 1, 0.3f}}},
        {"UISound/PanelMidStart", -9, 0.15f, {{Paper, "1'", 0, 0, 0.5f, 0.18f}, {Marimba, "35", 0.06f, 0.03f}}},
        {"UISound/PanelMidExit", -10, 0.15f, {{Paper, "5", 0, 0, 0.5f, 0.16f}, {Marimba, "52", 0.06f}}},
        {"UISound/PopupStart", -8, 0.15f, {{Marimba, "135", 0.045f}, {Wood, "1'", 0, 0, 0.3f}}},
        {"UISound/PopupMessage", -8, 0.2f, {{Bell, "3", 0, 0, 0.6f}, {Marimba, "35", 0.09f}}},
        {"UISound/Notification", -8, 0.25f, {{Bell, "52'", 0.1f}}},
        {"UISound/MultiPanelCycle", -10, 0.1f, {{Paper, "3'", 0, 0, 1, 0.12f}, {Wood, "3'", 0, 0.06f, 0.4f}}},
        {"UISound/ButtonHelpStart", -8, 0.2f, {{Flute, "36", 0.09f, 0, 0.6f, 0.1f}, {Marimba, "36", 0.09f}}},
        {"UISound/ButtonHelpEnd", -9, 0.2f, {{Flute, "63", 0.09f, 0, 0.6f, 0.1f}, {Marimba, "63", 0.09f}}},
        {"UISound/RegionPanelStart", -8, 0.25f, {{Paper, "1'", 0, 0, 0.5f, 0.25f}, {Zheng, "1256", 0.055f, 0.03f, 1, 0.4f}}},
        {"UISound/RegionPanelExit", -9, 0.25f, {{Paper, "5", 0, 0, 0.5f, 0.2f}, {Zheng, "6521", 0.045f, 0, 1, 0.25f}}},
        {"UISound/TopPanelDropdownExpand", -10, 0.1f, {{WindUp, "1'", 0, 0, 0.7f, 0.2f}, {Marimba, "5", 0, 0.1f, 0.8f}}},
        {"UISound/TopPanelDropdownMinimize", -11, 0.1f, {{WindDown, "1'", 0, 0, 0.7f, 0.18f}, {Marimba, "1", 0, 0.08f, 0.8f}}},
        {"UISound/SelectionTabExpand", -10, 0.1f, {{Paper, "5'", 0, 0, 0.5f, 0.12f}, {Marimba, "13", 0.05f}}},
        {"UISound/SelectionTabMinimize", -11, 0.1f, {{Paper, "1'", 0, 0, 0.5f, 0.1f}, {Marimba, "31", 0.05f}}},
        {"UISound/ExitInventory", -9, 0.15f, {{Paper, "3", 0, 0, 0.7f, 0.2f}, {Thump, "1,,", 0, 0.13f, 0.5f}}},
        {"UISound/GeneralDelete", -8, 0.1f, {{Paper, "3'", 0, 0, 0.9f, 0.28f}, {Thump, "5,,,", 0, 0.2f, 0.7f}}},
        {"UISound/GeneralFailure", -8, 0.1f, {{Marimba, "5,2,", 0.11f}, {Wood, "1,1,", 0.11f, 0, 0.5f}}},
        {"UISound/ActionRefresh", -8, 0.15f, {{Paper, "3'", 0, 0, 0.6f, 0.3f}, {Marimba, "13561'", 0.045f, 0.05f}}},
        {"UISound/GeneralActionRefresh", -8, 0.15f, {{Paper, "5'", 0, 0, 0.6f, 0.3f}, {Marimba, "1'653561'", 0.04f}}},

        // --- money and things ---
        {"UISound/CashPayment", -8, 0.1f, {{Coin, "1'5'", 0.07f}, {Coin, "3'", 0, 0.16f, 0.6f}}},
        {"UISound/ItemPurchase", -8, 0.15f, {{Coin, "3'6'", 0.07f}, {Marimba, "51'", 0.09f, 0.1f}}},
        {"UISound/GameCashPurchase", -7, 0.25f, {{Coin, "1'3'5'1''3''5''", 0.05f}, {Bell, "1'5'", 0.12f, 0.25f, 0.7f}}},
        {"UISound/ExpPayment", -8, 0.25f, {{Spark, "1", 0, 0, 0.3f, 0.25f}, {Bell, "351'", 0.07f}}},
        {"UISound/UseItem", -8, 0.25f, {{Spark, "5", 0, 0, 0.4f, 0.2f}, {Bell, "5'", 0, 0.15f}, {Paper, "1'", 0, 0, 0.4f, 0.15f}}},
        {"UISound/CombatSkillUpgrade",
         -5,
         0.4f,
         {{Drum, "1,,,", 0, 0, 0.9f},
          {Zheng, "12356 1'2'3'5'6'", 0.05f, 0.05f, 1, 0.8f},
          {Gong, "1,", 0, 0.5f, 0.5f},
          {Bell, "1'3'", 0.1f, 0.55f, 0.6f}}},
        {"UISound/Gacha",
         -5,
         0.4f,
         {{Marimba, "1235612356 1'2'3'5'6'", 0.055f},
          {WindUp, "1'", 0, 0, 0.5f, 0.9f},
          {Cymbal, "1", 0, 0.85f, 0.6f},
          {Bell, "1'3'5'1''", 0.04f, 0.85f}}},

        // --- from place to place ---
        {"UISound/TransitionEntry", -9, 0.3f, {{WindUp, "1", 0, 0, 1, 0.5f}, {Zheng, "5", 0, 0.3f, 0.3f, 0.5f}}},
        {"UISound/TransitionExit", -9, 0.3f, {{WindDown, "1", 0, 0, 1, 0.5f}, {Zheng, "1", 0, 0.1f, 0.3f, 0.5f}}},
        {"UISound/HomeOfficeTransition", -8, 0.3f, {{WindUp, "5", 0, 0, 0.8f, 0.5f}, {Piano, "1351'", 0.08f, 0.1f, 1, 0.5f}}},
        {"UISound/HomeAdventureTransition", -8, 0.35f, {{WindUp, "5", 0, 0, 0.8f, 0.6f}, {Flute, "561'", 0.12f, 0.1f, 1, 0.14f}}},
        {"UISound/OfficeEvent", -8, 0.3f, {{Piano, "1535", 0.11f, 0, 1, 0.4f}, {Wood, "1'1'", 0.22f, 0, 0.3f}}},
        {"UISound/AdventureEvent",
         -8,
         0.35f,
         {{Flute, "5~1'", 0.14f, 0, 0.9f, 0.2f}, {Zheng, "1356", 0.07f, 0, 0.7f, 0.6f}, {Drum, "1,,,", 0, 0, 0.5f}}},
        {"UISound/StartGame",
         -4,
         0.5f,
         {{Gong, "1,,", 0, 0, 0.8f}, {Zheng, "5,6,12356 1'2'3'", 0.065f, 0.08f, 1, 1}, {Bell, "1'5'", 0.12f, 0.7f, 0.6f}}},

        // --- how it went ---
        {"UISound/IndexUp", -8, 0.2f, {{Marimba, "1351'", 0.06f}, {Spark, "5", 0, 0.05f, 0.25f, 0.2f}}},
        {"UISound/IndexDown", -9, 0.2f, {{Marimba, "1'531", 0.07f}, {Sink, "1", 0, 0.05f, 0.25f, 0.2f}}},
        {"UISound/GreatSuccess",
         -5,
         0.4f,
         {{Horn, "3555", 0.12f, 0, 0.7f, 0.11f},
          {Horn, "1'", 0, 0.48f, 0.9f, 0.6f},
          {Zheng, "12356 1'2'3'5'", 0.05f, 0.05f, 0.9f, 0.8f},
          {Cymbal, "1", 0, 0.48f, 0.4f}}},
        {"UISound/JobRankUp",
         -5,
         0.4f,
         {{Horn, "51'", 0.16f, 0, 0.8f, 0.15f},
          {Horn, "3'", 0, 0.32f, 0.9f, 0.55f},
          {Bell, "1'3'5'", 0.08f, 0.32f, 0.9f},
          {Drum, "1,,,1,,,", 0.32f, 0, 0.8f}}},
        {"UISound/StarRegular", -8, 0.3f, {{Bell, "1'"}, {Wood, "5'", 0, 0, 0.3f}}},
        {"UISound/StarFinal", -6, 0.45f, {{Bell, "1'3'5'1''", 0.05f}, {Cymbal, "1", 0, 0.05f, 0.4f}, {Drum, "1,,,", 0, 0, 0.7f}}},

        // --- a fight around the board ---
        {"UISound/BattleStart",
         -3,
         0.5f,
         {{Drum, "1,,,1,,,", 0.2f, 0, 0.8f},
          {Drum, "5,,,,", 0, 0.42f},
          {Gong, "1,,", 0, 0.42f, 0.9f},
          {Pipa, "6,6,6,6,", 0.05f, 0.2f, 0.5f, 0.1f}}},
        {"UISound/RoundChange", -7, 0.35f, {{Drum, "1,,,5,,,", 0.14f}, {Wood, "11", 0.14f, 0, 0.4f}, {WindUp, "1", 0, 0, 0.4f, 0.3f}}},
        {"UISound/PlayerTurnStart", -8, 0.3f, {{Drum, "1,,,", 0, 0, 0.8f}, {Zheng, "6,36", 0.07f, 0, 1, 0.5f}}},
        {"UISound/MatrixHintLoop", -12, 0.3f, {{Bell, "6", 0, 0, 0.8f}, {Flute, "6", 0, 0, 0.3f, 0.4f}}},

        // --- weapons through the air ---
        {"BattleSFX/Sword1", -6, 0.15f, {{Blade, "1'"}}},
        {"BattleSFX/Sword2", -6, 0.15f, {{Blade, "4'"}, {WindUp, "3'", 0, 0, 0.5f, 0.12f}}},
        {"BattleSFX/Matchete1", -5, 0.15f, {{Blade, "3"}, {WindDown, "3", 0, 0, 0.8f, 0.2f}}},
        {"BattleSFX/Matchete2", -5, 0.15f, {{Blade, "1"}, {WindDown, "1", 0, 0, 1, 0.24f}}},
        {"BattleSFX/Spear1", -6, 0.15f, {{WindUp, "5'", 0, 0, 1, 0.16f}, {Crack, "1''", 0, 0.11f, 0.4f}}},
        {"BattleSFX/Spear2",
         -6,
         0.15f,
         {{WindUp, "3'", 0, 0, 1, 0.13f}, {WindUp, "6'", 0, 0.11f, 1, 0.13f}, {Crack, "1''", 0, 0.19f, 0.4f}}},
        {"BattleSFX/Staff1", -6, 0.15f, {{WindDown, "1", 0, 0, 1, 0.26f}, {Wood, "5,", 0, 0.2f, 0.5f}}},
        {"BattleSFX/Staff2", -6, 0.15f, {{WindDown, "3", 0, 0, 1, 0.17f}, {WindUp, "1", 0, 0.14f, 1, 0.2f}, {Wood, "3,", 0, 0.27f, 0.5f}}},
        {"BattleSFX/Fist1", -6, 0.1f, {{WindUp, "1", 0, 0, 1, 0.13f}, {Thump, "1,,", 0, 0.09f, 0.5f}}},
        {"BattleSFX/Fist2", -6, 0.1f, {{WindUp, "3", 0, 0, 1, 0.1f}, {WindUp, "1", 0, 0.1f, 1, 0.12f}, {Thump, "3,,", 0, 0.17f, 0.5f}}},
        {"BattleSFX/Palm1", -6, 0.2f, {{WindDown, "5", 0, 0, 1, 0.22f}, {Clap, "1", 0, 0.13f, 0.3f}}},
        {"BattleSFX/Palm2", -6, 0.2f, {{WindUp, "1", 0, 0, 1, 0.26f}, {Clap, "1", 0, 0.18f, 0.3f}, {Thump, "1,,", 0, 0.18f, 0.4f}}},
        {"BattleSFX/Finger1", -7, 0.15f, {{WindUp, "1''", 0, 0, 1, 0.08f}, {Crack, "5'", 0, 0.06f, 0.6f}}},
        {"BattleSFX/Finger2", -7, 0.15f, {{WindUp, "1''", 0, 0, 1, 0.07f}, {Crack, "5'6'1''", 0.055f, 0.05f, 0.6f}}},
        {"BattleSFX/Claw1",
         -6,
         0.15f,
         {{Paper, "1''", 0, 0, 1, 0.1f, -0.3f}, {Paper, "5'", 0, 0.05f, 1, 0.1f}, {Paper, "3'", 0, 0.1f, 1, 0.12f, 0.3f}}},
        {"BattleSFX/Claw2",
         -6,
         0.15f,
         {{WindDown, "1''", 0, 0, 1, 0.12f, 0.3f}, {Paper, "1''", 0, 0.05f, 1, 0.16f}, {Crack, "3'", 0, 0.14f, 0.4f, 0.1f, -0.3f}}},
        {"BattleSFX/Kick1", -5, 0.1f, {{WindDown, "5,", 0, 0, 1, 0.2f}, {Thump, "1,,", 0, 0.13f, 0.6f}}},
        {"BattleSFX/Kick2", -5, 0.1f, {{WindUp, "1", 0, 0, 1, 0.24f}, {Thump, "6,,,", 0, 0.18f, 0.7f}}},
        {"BattleSFX/Chi1", -5, 0.45f, {{Spark, "1,", 0, 0, 0.5f, 0.4f}, {WindUp, "1", 0, 0, 0.8f, 0.5f}, {Gong, "1,,", 0, 0.35f, 0.5f}}},
        {"BattleSFX/Chi2", -5, 0.45f, {{Spark, "6,,", 0, 0, 0.6f, 0.5f}, {WindUp, "5", 0, 0.1f, 0.8f, 0.5f}, {Bell, "6,", 0, 0.45f, 0.5f}}},
        {"BattleSFX/Shuriken1", -7, 0.15f, {{Blade, "1''"}, {WindUp, "3''", 0, 0, 0.8f, 0.14f, 0.3f}}},
        {"BattleSFX/Shuriken2", -7, 0.15f, {{Blade, "1''3''", 0.07f}, {WindUp, "3''", 0, 0.03f, 0.8f, 0.18f, -0.3f}}},

        // --- great strikes ---
        {"BattleSFX/Skill7",
         -3,
         0.5f,
         {{Drum, "1,,,", 0}, {Zheng, "6,12356 1'2'3'", 0.035f, 0, 0.8f, 0.6f}, {Gong, "6,,", 0, 0.28f, 0.8f}}},
        {"BattleSFX/Skill8",
         -3,
         0.5f,
         {{WindUp, "1", 0, 0, 0.9f, 0.5f}, {Pipa, "666666", 0.05f, 0.05f, 0.7f, 0.1f}, {Drum, "1,,,5,,,,", 0.12f, 0.36f}}},
        {"BattleSFX/Skill9",
         -3,
         0.5f,
         {{Spark, "6,", 0, 0, 0.5f, 0.4f}, {Horn, "6,3", 0.2f, 0, 0.8f, 0.25f}, {Drum, "1,,,", 0, 0.4f}, {Cymbal, "1", 0, 0.4f, 0.5f}}},

        // --- what hits, and what it does ---
        {"BattleSFX/HitMelee", -1, 0.1f, {{Thump, "1,,"}, {Crack, "1", 0, 0, 0.4f}}},
        {"BattleSFX/HitWeapon", -1, 0.15f, {{Thump, "3,,", 0, 0, 0.8f}, {Blade, "5", 0, 0, 0.5f}, {Crack, "5'", 0, 0, 0.5f}}},
        {"BattleSFX/HitCrit",
         2,
         0.3f,
         {{Thump, "1,,"}, {Crack, "51", 0.035f}, {Clap, "1", 0, 0, 0.7f}, {Drum, "5,,,", 0, 0.03f, 0.5f}, {Gong, "5,", 0, 0.03f, 0.3f}}},
        {"BattleSFX/HitEvaded", -9, 0.15f, {{WindUp, "5", 0, 0, 1, 0.2f, -0.4f}, {WindDown, "1'", 0, 0.08f, 0.7f, 0.2f, 0.4f}}},
        {"BattleSFX/HPRecovery", -8, 0.4f, {{Bell, "1351'", 0.08f}, {Flute, "1", 0, 0, 0.4f, 0.35f}}},
        {"BattleSFX/MPRecovery", -8, 0.4f, {{Bell, "6,361'", 0.08f}, {Spark, "6,", 0, 0, 0.3f, 0.3f}}},
        {"BattleSFX/StatusGood", -8, 0.3f, {{Zheng, "1351'", 0.055f, 0, 1, 0.4f}, {Spark, "1'", 0, 0.1f, 0.25f, 0.2f}}},
        {"BattleSFX/StatusNeutral", -9, 0.3f, {{Zheng, "151", 0.08f, 0, 1, 0.3f}}},
        {"BattleSFX/StatusBad", -8, 0.3f, {{Sink, "1,", 0, 0, 0.6f, 0.3f}, {Zheng, "4,3,1,", 0.08f, 0, 0.9f, 0.4f}}},
        {"BattleSFX/StatusLoss", -10, 0.3f, {{Marimba, "531", 0.07f}, {WindDown, "1'", 0, 0, 0.4f, 0.25f}}},
        {"BattleSFX/MatrixReset", -9, 0.2f, {{Wood, "135135135", 0.035f, 0, 0.8f}, {Paper, "1'", 0, 0, 0.5f, 0.3f}}},
        {"BattleSFX/StageEntry", -6, 0.35f, {{WindUp, "1", 0, 0, 0.8f, 0.35f}, {Drum, "1,,,", 0, 0.26f}, {Wood, "1", 0, 0.26f, 0.4f}}},
        {"BattleSFX/StageRetreat", -8, 0.3f, {{WindDown, "5", 0, 0, 1, 0.4f}, {Drum, "5,,,", 0, 0.05f, 0.4f}}},
    };
    return effects;
}

// Builds an effect in layers: each stroke is played alone into a line of its own, brought to its
// strength and mixed in, with a share set aside for the room. Then the room is added, the whole is
// brought to the loudness of the effect, limited, cut where it falls silent and faded out. The
// order matters, because the limit and the threshold of silence are absolute values and mean
// something only once the final loudness is set.
Stereo Play(const Effect& effect) {
    // Seconds of working space, echo included. Whatever rings longer is cut off, so an effect
    // whose notes start late or last long needs more here. Unused space costs only time, since the
    // silent end is removed below.
    constexpr float length = 6;
    const auto all = static_cast<size_t>(length * kRate);
    Stereo sound(all);
    // Collects the room's share of all strokes in one channel, so that the reverb has to run only
    // once.
    Samples room(all);
    // Counts up with each note, so notes of the same pitch within an effect get different seeds.
    // It starts at 0 in each call, which gives the same effect the same seeds every time. A stroke
    // put in at the front of an effect shifts the seeds of all notes after it.
    uint32_t seed = 0;
    for (const Stroke& stroke : effect.Strokes) {
        // Fresh for each stroke, because its loudness has to be measured without the others.
        Samples line(all);
        for (const ScoreNote& score : ReadScore(stroke.Notes)) {
            // Pitches count in semitones as in MIDI, where 60 is the middle C; 72 is the C above
            // it, the scale's 1, so a Pitch of 0 lands there. The 0.9 is the same for all notes:
            // how strokes differ in loudness is settled afterwards by their Strength. Only a
            // gliding note gets -2 in place of 0.
            const Samples note =
                stroke.Play({static_cast<float>(72 + score.Pitch), stroke.Length, 0.9f, score.Glides ? -2.0f : 0.0f, ++seed});
            // A note's Start counts in steps and the stroke's in seconds. In
            // "UISound/GreatSuccess" the first Horn has a Step of 0.12, so a note with Start 3
            // begins at 0.36 seconds, and the second Horn stroke at 0.48 follows just one step
            // later. With a Step of 0 all notes of a stroke sound together. The sum must not be
            // negative, since such a value can't be converted to size_t.
            const auto start = static_cast<size_t>((stroke.Start + score.Start * stroke.Step) * kRate);
            // Notes are added and not written over, so one may ring on into the next. The second
            // condition drops what would run past the end of the line; a note that starts beyond
            // it adds nothing at all.
            for (size_t i = 0; i < note.size() && start + i < all; ++i) line[start + i] += note[i];
        }
        // Divides by what was measured, so instruments of different loudness and strokes with few
        // or many notes become comparable. If a line measures 0.2 and its Strength is 0.5, it is
        // multiplied by 2.5. Because the whole mix is levelled again below, strengths work as
        // proportions within an effect: they say how strokes stand to each other, not how loud the
        // effect is. The small lower bound keeps a silent line from dividing by zero.
        const float loudness = stroke.Strength / std::max(Listen(line).Loudest, 1e-6f);
        sound.Add(line, 0, loudness, stroke.Pan);
        // The room hears the stroke after levelling, so a strong stroke also echoes more. Pan
        // isn't applied here, only in the direct sound above. With a Room of 0, as in
        // "UISound/TypeWrite", nothing is sent and the sound stays dry.
        for (size_t i = 0; i < all; ++i) room[i] += line[i] * loudness * effect.Room;
    }
    // Has to come after the last stroke, when the room is complete, and before the measuring, so
    // that the echo counts towards the loudness of the effect.
    sound.Add(Reverb(room, 1.2f), 0.8f);

    // The loudest leave room for the player's wish to have it louder still.
    const float most = effect.Name.starts_with("UISound") ? 0.55f : 0.32f;
    // The factor is taken from the left channel and applied to both, so the balance between the
    // sides stays as it was mixed.
    const Hearing heard = Listen(sound.Left);
    // At a Loudness of 0 the goal is 0.45 of the highest value allowed: 0.55 * 0.45 = 0.2475 for
    // names that begin with "UISound" and 0.32 * 0.45 = 0.144 for all others. From there Loudness
    // works in decibels, so 20 less means a tenth. The two groups thus have different goals for
    // the same number, and an effect that moves from one to the other changes its loudness. The
    // lower bound again keeps silence from dividing by zero.
    sound.Scale(most * 0.45f * std::pow(10.0f, effect.Loudness / 20) / std::max(heard.Loudest, 1e-6f));
    // Only after the scaling, as the bound applies to the finished values. The scaling aims at a
    // measured loudness well below the bound, which leaves room for short peaks before they have
    // to be limited.
    Limit(sound, most);

    // It ends when nobody hears it any more.
    size_t end = all;
    while (end > 1 && std::abs(sound.Left[end - 1]) < 0.0005f && std::abs(sound.Right[end - 1]) < 0.0005f) --end;
    // Both channels get the same length, even if one of them falls silent earlier: the search
    // above stops at the last sample that is loud enough on either side. It also stops at 1, so
    // even a silent effect keeps one sample.
    sound.Left.resize(end), sound.Right.resize(end);
    // A fiftieth of a second, or the whole sound if that is shorter. Without this bound the index
    // below would run past the beginning.
    const size_t fade = std::min<size_t>(end, kRate / 50);
    // The cut can leave the last samples slightly off zero, which might be heard as a click, so
    // the end is led down to nothing. It runs backwards from the last sample: with a fade of 4
    // samples, i = 0 multiplies the last one by 0 and i = 3 the fourth from the end by 0.75, so in
    // playing order the factors are 0.75, 0.5, 0.25 and 0.
    for (size_t i = 0; i < fade; ++i) {
        const float rest = static_cast<float>(i) / static_cast<float>(fade);
        sound.Left[end - 1 - i] *= rest, sound.Right[end - 1 - i] *= rest;
    }
    return sound;
}

}  // namespace making
