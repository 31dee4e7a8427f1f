/*
 * Plays battles by seeded chance and, before each input, compares the page with the state of the
 * rules. Shown and ShownBoard read labels, colours and drawn parts, while Expected and
 * ExpectedBoard build text of the same form from the battle module, so comparing two strings is
 * enough. A finished battle is played again from its session without a stage, and both end states
 * must agree. The forms of each pair belong together: a change to one needs the same change in the
 * other.
 */
#include <gtest/gtest.h>

#include <cstdlib>
#include <random>

#include "../../battle/Snapshot.h"
#include "BattleStage.h"
#include "battle/strikes/SpecialStrikeRuntime.h"
#include "engine/Image.h"
#include "engine/Label.h"
#include "foundation/NumberText.h"
#include "foundation/Rounding.h"
#include "layouts/Battle/Battle.h"
#include "layouts/Battle/Slot.h"
#include "model/ItemData.h"

// The display against the rules: battles by chance, watched on the stage and played again without it.

namespace sorvane {

using layouts::Battle::Battle;
using SlotParts = layouts::Battle::Slot;

namespace {

using GameState = BattleModule::GameState;

// Writes a side's panel as text, such as "Name HP 80 MP 20 icons 2 ..O..O..O", where the last part
// is a strike through slots 2, 5 and 8.
std::string Shown(bool isPlayer) {
    const UIElement& panel = BattleSceneUI::Instance->Panel[Battle::Hud][isPlayer ? Battle::PlayerPanel : Battle::OpponentPanel];
    int icons = 0;
    // Only icons that are switched on count. Children without an element are passed over.
    for (const auto& icon : panel[Battle::Statuses].Children()) icons += icon->Get<UIElement>() && icon->Get<UIElement>()->ToggleValue;
    std::string text = panel[Battle::Name].Text() + " HP " + panel[Battle::Health].Text() + " MP " + panel[Battle::Mana].Text() +
                       " icons " + ToText(icons);
    // Each strike's pattern: gold where it can still be had, red where not, and pale without the mana for it.
    for (const Ref<UIElement>& icon : panel[Battle::Patterns].All()) {
        if (!icon->Object().Shown()) continue;
        text += " ";
        for (int i = 0; i < 9; ++i) {
            // The state is told by colour alone. Blue above 0.9 is a slot outside the pattern, and
            // of the rest green above 0.7 is gold and less is red. A colour of (1, 0.8, 0.2) at
            // alpha 0.5 thus gives 'o'.
            const Color color = icon->Images[i].Color();
            const bool isPale = color.a < 0.75f;
            text += color.b > 0.9f ? '.' : color.g > 0.7f ? (isPale ? 'o' : 'O') : (isPale ? 'x' : 'X');
        }
    }
    return text;
}

std::string Expected(BattleModule& battle, bool isPlayer) {
    const CombatantRuntime& fighter = battle.CurrentCombatant(isPlayer);
    int icons = 0;
    for (const StatusEffectRuntime* effect : fighter.BattleStatus) icons += effect->StatusIcon != 0;
    // Health and mana are rounded down, so 80.9 must be shown as 80.
    std::string text = fighter.DisplayName + " HP " + ToText(FloorToInt(fighter.HealthCurrent)) + " MP " +
                       ToText(FloorToInt(fighter.ManaCurrent)) + " icons " + ToText(icons);
    const MatrixState other = isPlayer ? MatrixState::Enemy : MatrixState::Player;
    for (const auto& strike : fighter.SpecialStrikes) {
        // A strike without a pattern has no icon on the page, where hidden icons are skipped in
        // the same way.
        if (!strike->CurrentStrikePattern) continue;
        const std::vector<int>& combo = strike->CurrentStrikePattern->Combination;
        auto has = [&](MatrixState state) { return std::ranges::any_of(combo, [&](int i) { return battle.MatrixStateDict[i] == state; }); };
        // A strike can still be had if nothing bans strikes, the other side holds none of its
        // slots and at least one is free. One enemy mark in the pattern turns it red.
        const bool isOpen = fighter.SStrikeBan.empty() && has(MatrixState::Neutral) && !has(other);
        const bool hasMana = fighter.ManaCurrent >= strike->ManaCost;
        text += " ";
        for (int i = 0; i < 9; ++i)
            text += std::ranges::find(combo, i) == combo.end() ? '.' : isOpen ? (hasMana ? 'O' : 'o') : (hasMana ? 'X' : 'x');
    }
    return text;
}

// Two characters for each slot: the mark or the number of its effect, then its hint or a space.
std::string ShownBoard() {
    std::string board;
    for (const auto& slot : MatrixFxModule::Instance->Slots) {
        const UIElement& parts = *slot->Object().Get<UIElement>();
        board += parts[SlotParts::Circle].Drawn()  ? "O"
                 : parts[SlotParts::Cross].Drawn() ? "X"
                                                   : ToText(static_cast<int>(slot->MatrixEffectType()));
        board += parts[SlotParts::Hint].Drawn() ? "!" : parts[SlotParts::OtherHint].Drawn() ? "?" : " ";
    }
    return board;
}

std::string ExpectedBoard(const BattleModule& battle) {
    // What the player may do with a slot: finish a strike that he can pay, whose other two he has.
    std::map<int, std::string> hints;
    const CombatantRuntime& player = battle.CurrentCombatant(true);
    auto mark = [&](const std::vector<int>& combo) {
        auto count = [&](MatrixState state) { return std::ranges::count(combo, state, [&](int i) { return battle.MatrixStateDict[i]; }); };
        if (count(MatrixState::Player) != 2 || count(MatrixState::Neutral) != 1) return;
        for (const int slot : combo)
            if (battle.MatrixStateDict[slot] == MatrixState::Neutral)
                hints[slot] = "!";
            else
                hints.emplace(slot, "?");
    };
    if (player.SStrikeBan.empty()) {
        for (const auto& strike : player.SpecialStrikes)
            if (strike->CurrentStrikePattern && player.ManaCurrent >= strike->ManaCost) mark(strike->CurrentStrikePattern->Combination);
        // The ultimate strike has no pattern of its own here: any basic line completes it, if its
        // mana is there.
        if (player.UltimateStrike && player.ManaCurrent >= player.UltimateStrike->ManaCost)
            for (const StrikePattern& line : battle.Data->BasicCombos) mark(line.Combination);
    }
    std::string board;
    for (int slot = 0; slot < 9; ++slot) {
        board += battle.MatrixStateDict[slot] == MatrixState::Player  ? "O"
                 : battle.MatrixStateDict[slot] == MatrixState::Enemy ? "X"
                                                                      : ToText(static_cast<int>(battle.MatrixEffectDict[slot]));
        board += hints.contains(slot) ? hints[slot] : " ";
    }
    return board;
}

// SORVANE_BATTLES in the environment sets how many are played.
TEST(RandomDisplay, ShowsWhatTheRulesDecide) {
    const char* asked = std::getenv("SORVANE_BATTLES");
    const int count = asked ? std::atoi(asked) : 12;
    int won = 0, lost = 0, inputs = 0;
    for (int seed = 1; seed <= count; ++seed) {
        SCOPED_TRACE(testing::Message() << "battle " << seed);
        std::mt19937 chance(seed);
        // Takes the remainder directly, since the engine's numbers are fixed by the standard while
        // those of the library's distributions are not. The limit must be above 0, so pick needs a
        // list that is not empty.
        auto number = [&chance](int below) { return static_cast<int>(chance() % below); };
        BattleStage stage(seed);
        stage.engine.Random = UnseededRandom(seed);
        const GameData& tables = *GameData::Instance();
        std::vector<BattleRequest> requests;
        for (const auto& [ID, event] : *tables.EventDict)
            for (const EventOption& option : event->Options)
                if (option.OpponentList && !option.OpponentList->empty())
                    requests.push_back({.Type = BattleType::DayEvent, .BattleID = ID, .EventSelection = option.OptionID});
        std::vector<int> strikes;
        for (const auto& [ID, strike] : *tables.SpecialStrikeDict) strikes.push_back(ID);
        const std::vector<int> fighters = tables.GetNPCFullListID();
        auto pick = [&number](const auto& from) { return from[number(static_cast<int>(from.size()))]; };
        // One to three fighters, drawn from the tables and possibly the same one twice.
        for (int members = 1 + number(3); members > 0; --members) stage.team.push_back(*tables.GetNPCCombatant(pick(fighters)));
        stage.Start(pick(requests));
        BattleModule& battle = stage.Battle();
        // Meanwhile an impatient finger taps on the board, and on whatever covers it.
        auto reachesInput = [&] {
            return stage.driver.WaitUntil(
                [&] {
                    const SceneObject& board = MatrixFxModule::Instance->Object();
                    // Each axis gives -208, 0 or 208 from the middle of the board. The place is
                    // drawn even when no tap follows, and about one check in 40 taps.
                    const Vector2 place = Vector2{number(3) - 1.0f, number(3) - 1.0f} * 208;
                    if (number(40) == 0) stage.driver.Tap(board.PageRect().Center() + place);
                    return stage.IsOpen() || stage.reported || UILoseBattle::IsShown();
                },
                90);
        };
        ASSERT_TRUE(reachesInput()) << "the battle doesn't open";
        while (battle.CurrentGameState == GameState::Ongoing) {
            stage.driver.Wait(1.2f);  // the numbers run to their ends
            for (bool isPlayer : {true, false}) ASSERT_EQ(Shown(isPlayer), Expected(battle, isPlayer)) << "round " << battle.RoundNumber;
            ASSERT_EQ(ShownBoard(), ExpectedBoard(battle)) << "round " << battle.RoundNumber;
            ++inputs;
            const int choice = number(20);
            // Of 20 choices, 1 resumes a saved session and 0 calls a helper. If that is not
            // possible, the turn is an ordinary tap like the other 18.
            if (choice == 1 && stage.saved) {
                // The game was closed, and opens again.
                battle.ExitBattle();
                battle.ResumeSinglePlayerBattleSession(*stage.saved, stage.team, stage.stream, true);
                ASSERT_TRUE(reachesInput()) << "resumed in round " << battle.RoundNumber;
                // Back to the top without an input, so the resumed page is compared with the rules
                // first.
                continue;
            }
            if (choice == 0 && battle.CanUseHelper()) {
                battle.CommenceReinforcementStrike(pick(strikes), 1 + number(10), 17, 18);
            } else {
                std::vector<int> free;
                for (int slot = 0; slot < 9; ++slot)
                    if (battle.MatrixStateDict[slot] == MatrixState::Neutral) free.push_back(slot);
                stage.TapSlot(pick(free));
            }
            ASSERT_TRUE(reachesInput()) << "the queue stopped in round " << battle.RoundNumber;
        }
        const std::string end = Snapshot(battle);
        (battle.CurrentGameState == GameState::Wingame ? won : lost)++;

        // Stage seeds begin at 1, so 0 is a different one. Equal ends then also show that the
        // outcome does not hang on this source of chance.
        UnseededRandom unseeded(0);
        BattleHost nobody;
        BattleModule again(GameData::Instance(), unseeded, nullptr, &nobody);
        // Takes the session of the finished battle with the same team and stream, which is what
        // lets it come to the same end.
        again.ResumeSinglePlayerBattleSession(*battle.CurrentSession, stage.team, stage.stream, false);
        ASSERT_EQ(Snapshot(again), end);
        ASSERT_EQ(stage.errors, std::vector<std::string>());
    }
    std::cout << won << " won, " << lost << " lost, " << inputs << " inputs\n";
    // For 12 battles the whole-number quotient is 1, so at least two must be won. A count of 0
    // fails here.
    EXPECT_GT(won, count / 10);
}

}  // namespace
}  // namespace sorvane
