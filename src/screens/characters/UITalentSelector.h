/*
 * Holds the state of one round of picking: a point limit, the usage counted before it, two lists
 * of numbers and a map that pairs each Talent with the tab drawn for it. StartTalentSelection
 * takes the character, and the private steps share these members.
 */
#pragma once

#include <vector>

#include "foundation/OrderedMap.h"
#include "model/Talent.h"
#include "ui/UIControl.h"

namespace sorvane {

struct CharData;

// Adds talents to the character being raised, as far as its budget goes. Those that it has stay.
class UITalentSelector : public UIControl {
public:
    static inline Ref<UITalentSelector> Instance;

    void StartTalentSelection(const CharData& charData);

    void OnSceneLoad() override;
    void Open() override;
    bool CanBeClosePage() override { return true; }

private:
    struct Entry {
        // A plain pointer that owns nothing, so the Talent has to outlive its entry in talents_.
        const Talent* Row;
        Ref<UIElement> Tab;
    };

    Task LoadTalentList();
    void AddTab(const Talent& talent);
    int Usage() const;
    void UpdatePotentialUsage();
    void TalentFilter(TalentType2 viewType);
    void OnTalentSelectionToggle(UIElement& entry);
    void PromptTalentSelectionConfirmation();
    void OnTalentAdditionConfirmed();
    void ExitTalentSelect(bool isTap);

    int talentPointMax_ = 0, existingUsage_ = 0;
    std::vector<int> existingSelection_, currentTalentSelection_;
    OrderedMap<int, Entry> talents_;
    TaskHandle talentListLoad_;
};

}  // namespace sorvane
