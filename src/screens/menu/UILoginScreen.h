#pragma once

#include <string>

#include "ui/UIControl.h"

namespace sorvane {

// The title screen. A device without an account begins here with a new one, or takes one over; all others start.
class UILoginScreen : public UIControl {
public:
    static inline Ref<UILoginScreen> Instance;

    // An id of "-1", or none, is a device without an account. A call from the system leaves the page stack alone.
    void StartLoginScreen(const std::string& userName, const std::string& accountID, bool callFromSystem);
    void SetLoginPanelLabels(const std::string& userName, const std::string& accountID);
    // Asks for the language first, where none was ever chosen.
    void StartNewAccount();
    void StartAccountCreation();
    // Logs in again; the action runs when the start menu opens.
    void ReenterStartMenu(Done nextAction);

    void OnSceneLoad() override;
    void OnLocalize() override;
    void Open() override {}
    void mShow() override;
    void ForceQuit() override;  // no page leads back to it then
    bool CanBeClosePage() override { return true; }

private:
    void StartWithAccount();
    void ShowNames();

    std::string _UserName, accountID_;
};

}  // namespace sorvane
