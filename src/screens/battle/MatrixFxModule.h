#pragma once

#include <array>
#include <span>
#include <vector>

#include "battle/MatrixState.h"
#include "engine/Behaviour.h"
#include "foundation/Callback.h"
#include "model/BattleFxEnum.h"
#include "model/MatrixEffect.h"

namespace sorvane {

class BattleMatrixSlot;
class UIElement;

// The board of nine slots: it comes, goes, and shows the pattern of a strike. Slots count from the lower left.
class MatrixFxModule : public Behaviour {
public:
    static inline Ref<MatrixFxModule> Instance;

    // Runs in place of what follows a board's return, once: the tutorial speaks first, and then calls what it gets.
    Then<Done> OnMatrixResetAction;

    std::array<Ref<BattleMatrixSlot>, 9> Slots;
    void SetOnTap(Then<int> onTap) { onTap_ = std::move(onTap); }

    // One effect after the other along the pattern.
    void PlayMatrixComboFx(bool IsPlayer, std::vector<int> Combo, Done OnEnd);
    void PlayerMatrixSlotFx(int /*SlotID*/, BattleFxEnum, Done OnEnd) { Run(std::move(OnEnd)); }
    // A new board: there at once when a battle starts; else the slots scatter and come back one by one.
    void MatrixReset(bool GameStartMode, const std::array<MatrixEffect, 9>& effects, Done OnEnd);
    void InstantStart(bool ResetState, std::span<const MatrixEffect> effects);
    void HideAllSlots();
    void ToggleFullMatrixPS(bool isOn);
    void ForceHighlightSlot(int SlotID);
    void SetAlpha(float alpha);
    void ShowHints(std::span<const int> finishingSlots, std::span<const int> otherSlots);

    // For developers.
    void TextMatrixFx() { PlayMatrixComboFx(true, {0, 4, 8}, {}); }
    void TestSetMatrixState(int SlotID, MatrixState state);

    void OnCreated() override;

private:
    UIElement& Parts() const;
    Task MatrixFx(std::vector<int> Combo, BattleFxEnum effect, Done OnEnd);
    Task MatrixAssemble(std::array<MatrixEffect, 9> effects, Done OnEnd);

    Then<int> onTap_;
    TaskHandle assembly_;
};

}  // namespace sorvane
