/*
 * Builds the board of nine slots and runs what happens across it: combos lighting up, the board
 * being scattered and put together again, and hints. OnCreated fills Slots, which the other
 * methods index directly. The reassembly is a task held in assembly_; MatrixReset, InstantStart
 * and HideAllSlots stop it before they touch the slots, so an old run can't go on changing them.
 */
#include "screens/battle/MatrixFxModule.h"

#include <algorithm>

#include "assets/UISoundPlayer.h"
#include "engine/Engine.h"
#include "engine/Layouts.h"
#include "engine/SceneObject.h"
#include "engine/UIElement.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "layouts/Battle/Battle.h"
#include "layouts/Battle/Slot.h"
#include "model/BattleSFX.h"
#include "screens/battle/BattleFx.h"
#include "screens/battle/BattleMatrixSlot.h"
#include "screens/battle/ObjectPool.h"

namespace sorvane {

using layouts::Battle::Battle;

namespace {

constexpr float MatrixFxInterval = 0.5f;

}  // namespace

UIElement& MatrixFxModule::Parts() const { return *Object().Get<UIElement>(); }

void MatrixFxModule::OnCreated() {
    Instance = *this;
    const Ref<Template> slot = TheEngine().Layouts.Load("Battle/Slot");
    if (!slot) throw LayoutError("there is no layout Battle/Slot");
    SceneObject& place = Parts()[Battle::Slots];
    const float pitch = place.Size().x / 3;
    for (int i = 0; i < 9; ++i) {
        SceneObject& object = slot->Build(place);
        // Slots are numbered along the rows, with slot 4 in the center. Slot 5 is column 2 of row
        // 1, which gives (pitch, 0); slot 0 gives (-pitch, -pitch).
        object.SetAnchoredPosition({static_cast<float>(i % 3 - 1) * pitch, static_cast<float>(i / 3 - 1) * pitch});
        object.SetShown(false);
        Slots[i] = object.Add<BattleMatrixSlot>();
        Slots[i]->SlotID = i;
        Slots[i]->InitMatrixSlot();
        // Looks up onTap_ at the time of the tap, so the handler may be set or changed after the
        // board is built.
        object.Get<UIElement>()->On(layouts::Battle::Slot::Choose, [this, i] { Run(onTap_, i); });
    }
    ToggleFullMatrixPS(false);
}

void MatrixFxModule::PlayMatrixComboFx(bool isPlayer, std::vector<int> combo, Done onEnd) {
    if (!combo.empty())
        StartTask(MatrixFx(std::move(combo), isPlayer ? BattleFxEnum::MatrixCircleFx : BattleFxEnum::MatrixCrossFx, std::move(onEnd)));
}

// Takes the combo by value, because the task outlives the call and a reference could dangle after
// the first wait. Three slots take 1.5 seconds, and onEnd follows one second after that.
Task MatrixFxModule::MatrixFx(std::vector<int> combo, BattleFxEnum effect, Done onEnd) {
    for (int slot : combo) {
        // If the pool gives no effect, the slot still blinks and sounds, and the timing stays the
        // same.
        if (BattleFx* fx = battle::ObjectPool::GetBattleFx(effect)) fx->PlayBattleFx(Slots.at(slot)->FXSpawnPoint(), false);
        Slots.at(slot)->Blink();
        UISoundPlayer::Play(UISound::MatrixSelect);
        co_await Seconds(MatrixFxInterval);
    }
    co_await Seconds(2 * MatrixFxInterval);
    Run(onEnd);
}

// At the start of a game the slots are set at once and onEnd runs before this returns. Otherwise
// they scatter first, and onEnd is handed to the task.
void MatrixFxModule::MatrixReset(bool gameStartMode, const std::array<MatrixEffect, 9>& effects, Done onEnd) {
    ToggleFullMatrixPS(false);
    assembly_.Stop();
    if (gameStartMode) {
        InstantStart(true, effects);
        return Run(std::move(onEnd));
    }
    UISoundPlayer::PlayBattleSFX(BattleSFX::MatrixReset);
    for (const Ref<BattleMatrixSlot>& slot : Slots) slot->Scatter();
    assembly_ = StartTask(MatrixAssemble(effects, std::move(onEnd)));
}

// Takes about 2.7 seconds: 0.6 for the scattering, nine steps of 0.1, and a rest of 1.2. The
// effects are copied for the same reason as the combo in MatrixFx.
Task MatrixFxModule::MatrixAssemble(std::array<MatrixEffect, 9> effects, Done onEnd) {
    constexpr float startDelay = 0.6f, interval = 0.1f, rest = 1.2f;
    co_await Seconds(startDelay);
    for (int i = 0; i < 9; ++i) {
        // The slots change their effect and state while hidden, so the new board isn't seen before
        // it comes together.
        Slots[i]->Object().SetShown(false);
        Slots[i]->SetMatrixEffectType(effects[i]);
        Slots[i]->SetMatrixState(MatrixState::Neutral, false);
        Slots[i]->SetRandomStartPos();
    }
    co_await NextFrame();
    for (const Ref<BattleMatrixSlot>& slot : Slots) {
        slot->MatrixSlotReset(0);
        co_await Seconds(interval);
    }
    co_await Seconds(rest);
    for (const Ref<BattleMatrixSlot>& slot : Slots) slot->Blink();
    // A waiting action receives onEnd instead of having it run here, so it decides when the battle
    // goes on.
    if (OnMatrixResetAction)
        RunOnce(OnMatrixResetAction, onEnd);
    else
        Run(onEnd);
}

// Needs nine effects. With resetState false the slots keep their owners and just get new effects.
void MatrixFxModule::InstantStart(bool resetState, std::span<const MatrixEffect> effects) {
    assembly_.Stop();
    for (int i = 0; i < 9; ++i) {
        Slots[i]->SetMatrixEffectType(effects[i]);
        if (resetState) Slots[i]->SetMatrixState(MatrixState::Neutral, false);
        Slots[i]->SetRandomStartPos();
        Slots[i]->MatrixSlotReset(0.5f);
    }
}

void MatrixFxModule::HideAllSlots() {
    assembly_.Stop();
    for (const Ref<BattleMatrixSlot>& slot : Slots) slot->Object().SetShown(false);
}

void MatrixFxModule::ToggleFullMatrixPS(bool isOn) { Parts()[Battle::BoardBlink].SetShown(isOn); }

// Uses the same hint 0 as the finishing slots of ShowHints, so the later call of the two wins. A
// number outside 0 to 8 clears that hint everywhere.
void MatrixFxModule::ForceHighlightSlot(int slotID) {
    for (int i = 0; i < 9; ++i) Slots[i]->ShowHint(0, i == slotID);
}

void MatrixFxModule::SetAlpha(float alpha) {
    for (const Ref<BattleMatrixSlot>& slot : Slots) slot->SetAlpha(alpha);
}

// Writes both hints on all nine slots, so two empty lists clear them, and a slot in both lists
// shows both.
void MatrixFxModule::ShowHints(std::span<const int> finishingSlots, std::span<const int> otherSlots) {
    for (int i = 0; i < 9; ++i) {
        Slots[i]->ShowHint(0, std::ranges::find(finishingSlots, i) != finishingSlots.end());
        Slots[i]->ShowHint(1, std::ranges::find(otherSlots, i) != otherSlots.end());
    }
}

void MatrixFxModule::TestSetMatrixState(int slotID, MatrixState state) {
    if (slotID < 0 || slotID > 8) return LogInfo("Slot ID invalid " + ToText(slotID));
    Slots[slotID]->SetMatrixState(state, false);
}

}  // namespace sorvane
