/*
 * Lends out battle effects and speech bubble letters, and builds a new one from its layout only
 * when no pooled one is free. Effects and letters stay in their lists while lent: lending sets
 * IsInUse, and an entry can be lent again once that flag is false. The static calls go through
 * Instance, which OnCreated sets. The pool of sound sources works the other way round: it holds
 * only idle sources, and a lent one leaves the list until it is released.
 */
#include "screens/battle/ObjectPool.h"

#include <algorithm>
#include <string>

#include "engine/AudioSource.h"
#include "engine/Engine.h"
#include "engine/Layouts.h"
#include "engine/SceneObject.h"
#include "screens/battle/BattleFx.h"
#include "screens/battle/BattleFxLook.h"
#include "screens/battle/UISpeechBubble.h"

namespace sorvane::battle {

namespace {

// Null when the layout doesn't load. Take passes that on to its caller, while GetCharBlock throws.
SceneObject* Build(const std::string& layout, SceneObject& parent) {
    const Ref<Template> found = TheEngine().Layouts.Load(layout);
    return found ? &found->Build(parent) : nullptr;
}

}  // namespace

void ObjectPool::OnCreated() {
    Instance = *this;
    Initialize();
}

void ObjectPool::Initialize() {
    MatrixFxPoolDict.clear();
    // Indexing is enough to create an empty list for the kind. GetMatrixFx looks for that key, so
    // a kind that isn't registered gives null, and so does every kind after Unload until this runs
    // again.
    for (BattleFxEnum kind : MatrixFxPrefabs) MatrixFxPoolDict[kind];
}

BattleFx* ObjectPool::GetBattleFx(BattleFxEnum battleFxID) {
    return Instance ? Instance->Take(Instance->BattleFxPoolDict, battleFxID) : nullptr;
}

BattleFx* ObjectPool::GetMatrixFx(BattleFxEnum matrixFxID) {
    return Instance && Instance->MatrixFxPoolDict.contains(matrixFxID) ? Instance->Take(Instance->MatrixFxPoolDict, matrixFxID) : nullptr;
}

BattleFx* ObjectPool::Take(Effects& pool, BattleFxEnum kind) {
    const BattleFxLook* look = FindBattleFxLook(kind);
    if (!look) return nullptr;
    std::vector<Ref<BattleFx>>& effects = pool[kind];
    // Null entries must go first, because the search below dereferences each one.
    std::erase(effects, nullptr);
    auto free = std::ranges::find_if(effects, [](const Ref<BattleFx>& effect) { return !effect->IsInUse; });
    if (free == effects.end()) {
        SceneObject* made = Build(std::string("BattleFx/") + look->Layout, Object());
        if (!made) return nullptr;
        made->SetShown(false);
        // Inserting at the end yields the new entry's position, so the lines below work alike for
        // a found and a new effect.
        free = effects.insert(free, made->Add<BattleFx>(kind));
    }
    (*free)->IsInUse = true;
    return *free;
}

CharBlock& ObjectPool::GetCharBlock() {
    std::vector<Ref<CharBlock>>& blocks = Instance->CharBlockPool;
    std::erase(blocks, nullptr);
    auto free = std::ranges::find_if(blocks, [](const Ref<CharBlock>& block) { return !block->IsInUse; });
    if (free == blocks.end()) {
        SceneObject* made = Build("Battle/Letter", Instance->Object());
        // The caller gets a reference, so there is no null to report a failure with.
        if (!made) throw LayoutError("there is no layout Battle/Letter");
        free = blocks.insert(free, made->Add<CharBlock>());
    }
    (*free)->IsInUse = true;
    (*free)->Object().SetShown(false);
    return **free;
}

void ObjectPool::Unload() {
    if (!Instance) return;
    // The member is emptied before the first object is destroyed, so the loop walks a list that
    // nobody else can change.
    for (const Ref<CharBlock>& block : std::exchange(Instance->CharBlockPool, {}))
        if (block) block->Object().Destroy();
    for (Effects* pool : {&Instance->BattleFxPoolDict, &Instance->MatrixFxPoolDict})
        for (const auto& [kind, effects] : std::exchange(*pool, {}))
            for (const Ref<BattleFx>& effect : effects)
                if (effect) effect->Object().Destroy();
}

void ObjectPool::ClearGameObjectList(std::vector<Ref<SceneObject>>& list) {
    for (const Ref<SceneObject>& object : std::exchange(list, {}))
        if (object) object->Destroy();
}

AudioSource& ObjectPool_AudioSource::Claim() {
    std::erase(pool_, nullptr);
    if (pool_.empty()) return SceneObject::Create("Sound", Object()).Add<AudioSource>();
    AudioSource& source = *pool_.back();
    pool_.pop_back();
    return source;
}

void ObjectPool_AudioSource::Release(AudioSource& source) {
    // A source that is already back isn't added twice; otherwise two later claims could get the
    // same one.
    if (std::ranges::find(pool_, &source, &Ref<AudioSource>::Get) == pool_.end()) pool_.emplace_back(source);
}

void ObjectPool_AudioSource::Warmup(int count) {
    std::vector<AudioSource*> claimed;
    // All are claimed before the first is released. Releasing inside this loop would hand out the
    // same source again and again. With one idle source and a count of 3, two are made and three
    // end up idle.
    for (int i = 0; i < count; ++i) claimed.push_back(&Claim());
    for (AudioSource* source : claimed) Release(*source);
}

}  // namespace sorvane::battle
