#pragma once

#include "screens/daily/DayScene.h"

namespace sorvane {

class UIElement;
struct CharData;

// The hours at home: the ways to spend them, in front of the house that the character has by now.
class UIHomeScene : public DayScene {
public:
    static inline Ref<UIHomeScene> Instance;

    void StartHomeScene();
    static bool IsHomeSceneActive() { return Instance && Instance->IsPanelShown(); }

    void RefreshHomeName();
    void UpdateHomeSprite();
    void UpdateAdventureTitle(int veterancy);
    static void SetInventoryAlert(bool isActive);
    static void RefreshCombatSkillAlert();

    // --- for the guide's highlights ---
    UIElement& GetAdventure() const;
    UIElement& GetTraining() const;
    UIElement& GetReading() const;
    UIElement& GetLeisure() const;

    void Refresh() override;
    void OnSceneLoad() override;
    void Open() override;
    void mShow() override;
    void mClose() override;
    void ForceQuit() override;

private:
    void StartAdventure();
    void ApplyUnlockRules();
    void SetHomeName(const CharData& charData);
    // Who lives here does something else each day.
    void ShowCharacter(const CharData& charData);

    TaskHandle buttonAnim_;
    int homeBGImage_ = -1;  // the level of the house in the picture
};

}  // namespace sorvane
