#pragma once

#include "screens/daily/DayScene.h"

namespace sorvane {

class UIElement;
struct CharData;

// The office hours of a day: each button leads to the choices of one kind of action.
class UIOfficeScene : public DayScene {
public:
    static inline Ref<UIOfficeScene> Instance;

    void StartOfficeScene();
    static bool IsOfficeSceneActive() { return Instance && Instance->IsPanelShown(); }

    // Locked while the character is forced to work, or has asked for leave today.
    static void UpdateTakeLeaveLock(const CharData& charData);
    void ToggleTakeLeaveButton(bool isActive, int daysLocked);
    void UpdateJobChangeCooldown(int cooldownValue);
    // The job on its sign, and the company's office behind it.
    void RefreshOfficeJob(const CharData& charData);
    void SetupJobInfoTag(int companyID, int jobRank);
    static void SetInventoryAlert(bool isActive);

    // --- for the guide's highlights ---
    UIElement& GetWorkHard() const;
    UIElement& GetSlackOff() const;
    UIElement& GetSocialize() const;
    UIElement& GetItemInventory() const;
    SceneObject& GetJobRankLabel() const;
    SceneObject& GetHelpButton() const;

    void Refresh() override;
    void OnSceneLoad() override;
    void Open() override;
    void mShow() override;
    void mClose() override;
    void ForceQuit() override;

private:
    void ApplyUnlockRules();
    void RefreshNewMarks(const CharData& charData);

    TaskHandle buttonAnim_;
    int lastCompanyID_ = -1;
};

}  // namespace sorvane
