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
    void PlayMatrixComboFx(bool isPlayer, std::vector<int> combo, Done onEnd);
    void PlayerMatrixSlotFx(int /*SlotID*/, BattleFxEnum, Done onEnd) { Run(std::move(onEnd)); }
    // A new board: there at once when a battle starts; else the slots scatter and come back one by one.
    void MatrixReset(bool gameStartMode, const std::array<MatrixEffect, 9>& effects, Done onEnd);
    void InstantStart(bool resetState, std::span<const MatrixEffect> effects);
    void HideAllSlots();
    void ToggleFullMatrixPS(bool isOn);
    void ForceHighlightSlot(int slotID);
    void SetAlpha(float alpha);
    void ShowHints(std::span<const int> finishingSlots, std::span<const int> otherSlots);

    // For developers.
    void TextMatrixFx() { PlayMatrixComboFx(true, {0, 4, 8}, {}); }
    void TestSetMatrixState(int slotID, MatrixState state);

    void OnCreated() override;

private:
    UIElement& Parts() const;
    Task MatrixFx(std::vector<int> combo, BattleFxEnum effect, Done onEnd);
    Task MatrixAssemble(std::array<MatrixEffect, 9> effects, Done onEnd);

    Then<int> onTap_;
    TaskHandle assembly_;
};

}  // namespace sorvane
