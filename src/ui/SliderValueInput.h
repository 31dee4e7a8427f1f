#pragma once

#include <string>

#include "ui/UIControl.h"

namespace sorvane {

class Sprite;

// Asks how many, from 1 to a maximum, with a slider and a field that follow each other.
class SliderValueInput : public UIControl {
public:
    static inline Ref<SliderValueInput> Instance;

    // onCountInputValueChange hears every count, the first one too, and may answer with ChangeInputPanelCostLabel. A
    // maximum below 1 opens nothing.
    static void StartCountInputPanel(const std::string& itemName, Ref<Sprite> iconSprite, int maxCount, Then<int> onConfirm,
                                     Then<int> onCountInputValueChange = {});
    // The line below, such as what that many cost.
    static void ChangeInputPanelCostLabel(int diamonds, bool isAffordable);

    void OnSceneLoad() override;
    void mClose() override;
    bool CanBeClosePage() override { return true; }

private:
    int Count() const;  // as the slider stands
    void SetCount(int count);
    void OnSliderValueChange();
    void OnCountInputValueChange();
    void OnConfirm();

    int countInputMax_ = 1;
    Then<int> onConfirm_, onCountInputValueChange_;
};

}  // namespace sorvane
