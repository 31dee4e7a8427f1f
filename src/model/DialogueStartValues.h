#pragma once

namespace sorvane {

// How the opponent stood when the player's move began; the chatter at the end of the turn compares with it.
struct DialogueStartValues {
    float OpponentStartHealth = 0;
    float OpponentStartMana = 0;
    bool AttackedBySpecialStrike = false;
};

}  // namespace sorvane
