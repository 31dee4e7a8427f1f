#pragma once

#include <vector>

#include "engine/Behaviour.h"
#include "foundation/OrderedMap.h"
#include "model/BattleFxEnum.h"

namespace sorvane {

class AudioSource;
class BattleFx;
class CharBlock;

namespace battle {

// Hands out the stage's effects and the letters of its speech bubbles, and makes one only when none is free. What has
// ended returns here by itself.
class ObjectPool : public Behaviour {
public:
    static inline Ref<ObjectPool> Instance;

    // Board effects: only these kinds exist.
    std::vector<BattleFxEnum> MatrixFxPrefabs;

    // Hidden, and marked as in use; none for a kind that shows nothing.
    static BattleFx* GetBattleFx(BattleFxEnum battleFxID);
    static CharBlock& GetCharBlock();
    // Registers the board effects.
    void Initialize();
    // Destroys all of them, in use or not.
    static void Unload();

    void OnCreated() override;

    // ---- without a caller ----

    static BattleFx* GetMatrixFx(BattleFxEnum matrixFxID);
    // Destroys them all.
    static void ClearGameObjectList(std::vector<Ref<SceneObject>>& list);

private:
    using Effects = OrderedMap<BattleFxEnum, std::vector<Ref<BattleFx>>>;
    BattleFx* Take(Effects& pool, BattleFxEnum kind);

    Effects BattleFxPoolDict, MatrixFxPoolDict;
    std::vector<Ref<CharBlock>> CharBlockPool;
};

// Sound sources that are lent in the same way. Nobody borrows one.
class ObjectPool_AudioSource : public Behaviour {
public:
    AudioSource& Claim();
    void Release(AudioSource& source);
    void Warmup(int count);
    void Clear() { pool_.clear(); }
    int GetSize() const { return static_cast<int>(pool_.size()); }

private:
    std::vector<Ref<AudioSource>> pool_;
};

}  // namespace battle
}  // namespace sorvane
