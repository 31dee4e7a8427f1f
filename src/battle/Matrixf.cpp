/*
 * Rates the nine slots of the board and picks one for a fighter led by an AIPreset. The scoring
 * functions only add to a shared Scores array, so they can be combined freely as long as they run
 * before AIFinalChoice reads it. That function sorts the available slots, goes down through groups
 * of equal score by dice, and leaves ties to ProcessSameScoreSlots. A trace receives text only and
 * has no influence on scores or draws.
 */
#include "battle/Matrixf.h"

#include <algorithm>

#include "battle/LogText.h"
#include "foundation/UnseededRandom.h"

namespace sorvane {

namespace Matrixf {

void MatrixSlotEffectScore(Scores& finalScore, const std::array<MatrixEffect, 9>& board, MatrixEffect targetEffect, float score) {
    for (size_t slot = 0; slot < board.size(); ++slot)
        if (board[slot] == targetEffect) finalScore[slot] += score;
}

void MatrixSlotScore(Scores& finalScore, float score, std::span<const int> slots) {
    // Goes over the board and not over the list, so a slot named twice is counted once and a
    // number outside 0 to 8 is ignored.
    for (int slot = 0; slot < 9; ++slot)
        if (std::find(slots.begin(), slots.end(), slot) != slots.end()) finalScore[slot] += score;
}

// Scores every pattern that is still open and returns true if at least one of them lacks a single
// slot.
bool SpecialStrikeMatrixScore(const std::array<MatrixState, 9>& board, MatrixState selfState, Scores& score,
                              std::span<const StrikePattern> patternList, float scoreMultiplier, const Trace& trace, const char* source) {
    bool isOneShort = false;
    for (const StrikePattern& pattern : patternList) {
        const std::vector<int>& slots = pattern.Combination;
        auto log = [&](const auto&... rest) {
            if (trace) trace(LogText("[", source, "] <圖案 ", pattern.ComboID, rest...));
        };
        // The checked access throws for a slot outside the board. A pattern that gets past this
        // search has had all its slots checked, so the count below can index directly.
        auto isBlocked = [&](int slot) { return board.at(slot) != selfState && board.at(slot) != MatrixState::Neutral; };
        if (const auto blocked = std::find_if(slots.begin(), slots.end(), isBlocked); blocked != slots.end()) {
            log("> slot ", *blocked, " occupied by opponent");
            continue;
        }
        const int length = static_cast<int>(slots.size());
        const int own = static_cast<int>(std::count_if(slots.begin(), slots.end(), [&](int slot) { return board[slot] == selfState; }));
        // Also skips a pattern without slots, where both numbers are 0.
        if (own == length) {
            log("> ", own, "/", length, " completed");
            continue;
        }
        // Holding 2 of 3 slots qualifies, 1 of 3 doesn't.
        isOneShort |= own + 1 == length;
        log(" ", own, "/", length, "> ", isOneShort ? "可出招" : "");
        // The first slot held is worth 1, each further one 3, and every slot of the pattern gets the sum as often
        // as the pattern names it.
        const float worth = own == 0 ? 0 : static_cast<float>(3 * own - 2);
        // Holding 1, 2 or 3 slots makes worth 1, 4 or 7. Slots already held are scored too;
        // AIFinalChoice passes over them unless they are listed as available.
        for (int slot : slots) score.at(slot) += worth * std::count(slots.begin(), slots.end(), slot) * scoreMultiplier;
    }
    return isOneShort;
}

bool MatrixDodgeSuccess(UnseededRandom& unseeded) { return unseeded.Next(0.0f, 1.0f) <= 0.1f; }

}  // namespace Matrixf

namespace Battlef {

namespace {

// Carries the slot's number along, since sorting separates a score from its place on the board.
struct SlotScore {
    int Slot = 0;
    float Score = 0;
};
using SlotScores = ShortList<SlotScore, 9>;

// Highest first; slots of equal score stay in their order.
void SortByScore(SlotScores& slots, const Matrixf::Trace& trace) {
    // The strict comparison keeps ties in order: slots 0, 1, 2 with scores 3, 5, 5 become 1, 2, 0.
    for (SlotScore* i = slots.begin(); i != slots.end(); ++i)
        for (SlotScore* j = i; j != slots.begin() && j[-1].Score < j->Score; --j) std::swap(j[-1], *j);
    if (trace)
        for (const SlotScore& slot : slots) trace(LogText("Slot ", slot.Slot, " - Score: ", slot.Score));
}

// The slots from a position on that share its score.
SlotScores GroupAt(const SlotScores& sorted, size_t start) {
    // Needs a sorted list, as it stops at the first score that differs.
    SlotScores group;
    for (size_t i = start; i < sorted.size() && sorted[i].Score == sorted[start].Score; ++i) group.push_back(sorted[i]);
    return group;
}

// Takes its own copy of the group, so the preset's extras settle this tie without touching the
// caller's scores.
int ProcessSameScoreSlots(SlotScores slots, const AIPreset& preset, GameRandom& random, const Matrixf::Trace& trace) {
    for (SlotScore& slot : slots) {
        // The centre is tested first because 4 is even too. The corners are 0, 2, 6 and 8; odd
        // slots get nothing.
        if (slot.Slot == 4)
            slot.Score += preset.CenterMod;
        else if (slot.Slot % 2 == 0)
            slot.Score += preset.CornerMod;
    }
    if (trace) trace(LogText("Sort Result [同分格修正] 中間格", preset.CenterMod, " 四角格", preset.CornerMod, ":"));
    SortByScore(slots, trace);
    // With slots 0, 1 and 4 tied at 10, a CenterMod of 2 and a CornerMod of 1 give 11, 10 and 12,
    // so slot 4 stands alone.
    const SlotScores top = GroupAt(slots, 0);
    const int size = static_cast<int>(top.size());
    if (size == 1) return top[0].Slot;
    if (trace) trace(LogText(size, "終極同分格 <", top[0].Score, ">"));
    return top[random.Next(0, size)].Slot;
}

}  // namespace

// Needs at least one available slot, or there is no group to choose from.
int AIFinalChoice(const Matrixf::Scores& finalScore, const ShortList<int, 9>& avaliableSlots, const AIPreset& preset, GameRandom& random,
                  const Matrixf::Trace& trace) {
    auto log = [&](const auto&... parts) {
        if (trace) trace(LogText(parts...));
    };
    SlotScores candidates;
    // Candidates come in board order whatever the order of avaliableSlots, which keeps the choice
    // among ties repeatable for the same draws.
    for (int slot = 0; slot < 9; ++slot)
        if (avaliableSlots.contains(slot)) candidates.push_back({slot, finalScore[slot]});
    log("Avaliable Slots (0~8, 左至右,下至上)");
    for (const SlotScore& slot : candidates) log(slot.Slot);
    log("Sort Result:");
    SortByScore(candidates, trace);

    const float probability = preset.ExecuteProbability;
    for (size_t start = 0, round = 1;; ++round) {
        const SlotScores group = GroupAt(candidates, start);
        const size_t next = start + group.size();
        log("Round ", static_cast<int>(round), " result:");
        for (const SlotScore& slot : group) log(slot.Slot);
        // With a probability of 70, a roll of 70 accepts the group and 71 moves on. Of three
        // different scores the second is the last that can be reached; of two, the first is always
        // taken.
        const int roll = random.Next(0, 100);
        // A lone last candidate is never reached this way.
        if (roll > probability && next + 1 < candidates.size()) {
            log("Random fail ", OneDecimal{static_cast<float>(roll)}, "/", probability, ". Get next highscore");
            // A group has at least one slot, so start grows with each failed roll and the loop
            // ends.
            start = next;
            continue;
        }
        if (group.size() == 1) {
            log("Final Result [", group[0].Slot, "] Random win ", roll, "/", probability);
            return group[0].Slot;
        }
        log("Random win ", roll, "/", probability);
        log(static_cast<int>(group.size()), "同分格 <", group[0].Score, "分>");
        const int choice = ProcessSameScoreSlots(group, preset, random, trace);
        log("Final Result [", choice, "]");
        return choice;
    }
}

}  // namespace Battlef

}  // namespace sorvane
