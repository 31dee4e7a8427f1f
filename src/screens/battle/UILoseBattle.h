#pragma once

#include "engine/Slot.h"
#include "ui/UIControl.h"

namespace sorvane {

// The end of a battle, over its page: victory; defeat with what the player can still do; or a retreat. A later tap
// leaves the scene.
class UILoseBattle : public UIControl {
public:
    static inline Ref<UILoseBattle> Instance;

    static bool IsShown() { return Instance && Instance->IsPanelShown(); }
    // Whoever ran away was not knocked out.
    static bool IsKnockOut() { return IsShown() && !Instance->isRetreat_; }

    void StartWinGamePanel();
    void StartLoseBattlePanel(bool isRetreat);
    // The result was reported: a tap leaves.
    void PromptBattleSceneExit();
    void ClosePanel();
    void RefreshPanel();
    // False when none is open.
    bool CloseItemDetail();

    void OnSceneLoad() override;

private:
    void PlayEndGameAnim(bool showOption, bool isWinGame);
    void ShowRevivalItem(Slot<UIElement> entry, int itemID);
    void OnRevivalItemClick(int itemID);
    void ShowItemDetail();
    void UseItem();
    void BuyItem();
    void RestartBattle();
    void ConfimEndGame();
    void OnClickScreenExit();

    int CurrentSelectedItem = -1;
    bool isRetreat_ = false;
};

}  // namespace sorvane
