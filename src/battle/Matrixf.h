#pragma once

#include <array>
#include <functional>
#include <span>
#include <string>

#include "battle/MatrixState.h"
#include "battle/ShortList.h"
#include "model/AIPreset.h"
#include "model/GameRandom.h"
#include "model/GameValues.h"
#include "model/MatrixEffect.h"
#include "model/StrikePattern.h"

// What slots of the board are worth, and how an opponent picks one.

namespace sorvane {

class UnseededRandom;

namespace Matrixf {

using Scores = std::array<float, 9>;
// Takes lines on why a slot was chosen; none when nobody reads them.
using Trace = std::function<void(const std::string&)>;

// Adds a score to every slot with an effect, or to the slots listed.
void MatrixSlotEffectScore(Scores& finalScore, const std::array<MatrixEffect, 9>& board, MatrixEffect targetEffect, float score);
void MatrixSlotScore(Scores& finalScore, float score, std::span<const int> slots);
// Adds what a side's progress on its patterns is worth: the more slots of a pattern it holds, the more the
// others count. A pattern that the other side has touched counts nothing. True when one slot would complete any.
bool SpecialStrikeMatrixScore(const std::array<MatrixState, 9>& board, MatrixState selfState, Scores& score,
                              std::span<const StrikePattern> patternList, float scoreMultiplier, const Trace& trace = {},
                              const char* source = "");

// What a slot of rest or mana gives.
inline float MatrixRestHealthRecovery(float healthMax) { return healthMax * GameValues::MatrixHealthRecoveyRate; }
inline float MatrixManaRecovery(float manaMax) { return manaMax * GameValues::MatrixHealthManaRecoveryRate; }
bool MatrixDodgeSuccess(UnseededRandom& unseeded);

}  // namespace Matrixf

namespace Battlef {

// The slot with the highest score, unless chance makes the opponent pass over it. One draw for every group of
// equal scores that it looks at, and one more for a last tie. There must be a slot to take.
int AIFinalChoice(const Matrixf::Scores& finalScore, const ShortList<int, 9>& avaliableSlots, const AIPreset& preset, GameRandom& random,
                  const Matrixf::Trace& trace = {});

}  // namespace Battlef

}  // namespace sorvane
