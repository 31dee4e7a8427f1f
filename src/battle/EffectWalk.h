#pragma once

#include <algorithm>
#include <vector>

#include "battle/ShortList.h"

namespace sorvane {

class StatusEffectRuntime;

// Tells every effect of a fighter's list about an event. Effects may leave the list meanwhile, themselves or
// others: who has left before its turn is not told, and nobody is told twice. Effects that come meanwhile
// hear of the next event only.
template <class Tell>
void TellEffects(const std::vector<StatusEffectRuntime*>& effects, bool latestFirst, Tell tell) {
    constexpr size_t few = 24;
    StatusEffectRuntime* onStack[few];
    std::vector<StatusEffectRuntime*> onHeap;
    StatusEffectRuntime** present = onStack;
    const size_t count = effects.size();
    if (count > few) {
        onHeap.resize(count);
        present = onHeap.data();
    }
    std::copy(effects.begin(), effects.end(), present);
    for (size_t i = 0; i < count; ++i) {
        StatusEffectRuntime* effect = present[latestFirst ? count - 1 - i : i];
        if (std::find(effects.begin(), effects.end(), effect) != effects.end()) tell(*effect);
    }
}

template <class Tell>
void TellLatestFirst(const std::vector<StatusEffectRuntime*>& effects, Tell tell) {
    TellEffects(effects, true, tell);
}
template <class Tell>
void TellOldestFirst(const std::vector<StatusEffectRuntime*>& effects, Tell tell) {
    TellEffects(effects, false, tell);
}

}  // namespace sorvane
