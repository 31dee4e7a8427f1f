#pragma once

#include <string>

#include "engine/UIElement.h"
#include "foundation/OrderedMap.h"
#include "ui/UIControl.h"

namespace sorvane {

// Which of the player's characters stands for the account: friends can call its ultimate strike in their battles.
class UIRepCharSelection : public UIControl {
public:
    static inline Ref<UIRepCharSelection> Instance;

    void StartRepCharSelection();
    // Who it is and the strike that may be called. The portrait is a button of its own, which without an action selects too.
    static void SetupReinForcementTab(UIElement& tab, const std::string& name, int starGrade, int charTemplateID,
                                      const std::string& skillString, UIElement::Action onSelection, UIElement::Action onPortrait = {});

    void OnSceneLoad() override;
    bool CanBeClosePage() override { return true; }

private:
    void RefreshRepCharacterSelection();
    void SetRepCharacter(UIElement& entry);

    OrderedMap<int, Ref<UIElement>> repCharDict_;
};

}  // namespace sorvane
