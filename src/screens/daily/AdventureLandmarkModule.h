#pragma once

#include <vector>

#include "foundation/OrderedMap.h"
#include "ui/UIControl.h"

namespace sorvane {

class Button;
class UIElement;
struct CharData;
struct GameEventData;
struct RegionData;

// The landmarks of the adventure map, and what there is to know and to do at each.
class AdventureLandmarkModule : public UIControl {
public:
    static inline Ref<AdventureLandmarkModule> Instance;

    OrderedMap<int, Ref<UIElement>> RegionLandmarkDict;  // by region id

    // --- for the adventure panel, whenever it opens ---
    // One landmark for each region. They stay while the regions are the same.
    void SetupAdventureLandmarks();
    void UpdateLandMarkTripleStar();
    // Locked or open, and new or not.
    void SetupAdventureLandmarkStatus();

    void StartRegionInfoPanel(int regionID);
    void StartRegionEventList(const RegionData& region);
    // How many of these events the character has lived.
    static int GetCompletionProgress(const CharData& charData, const std::vector<const GameEventData*>& events);

    // --- for the guide ---
    UIElement* GetKowloonCity() const;
    Button& GetGuildBattleButton() const;
    Button& GetExplorationButton() const;
    void StartExploration();

    void OnSceneLoad() override;
    void mClose() override { ForceQuit(); }
    void ForceQuit() override;
    bool CanBeClosePage() override;

private:
    void ShowProgress(const CharData& character);
    void SetRegionPanelTripleStar(const std::vector<bool>& starToggle);
    void StartGuildChallenge();
    void OnEventSelected(UIElement& tab);
    UIElement& RegionEventsPanel() const;

    const RegionData* CurrentRegion = nullptr;
    Ref<UIElement> CurrentExpandedTab;
};

}  // namespace sorvane
