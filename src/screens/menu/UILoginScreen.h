#pragma once

#include <string>

#include "ui/UIControl.h"

namespace sorvane {

// The title screen: a new player registers here, a known one begins.
class UILoginScreen : public UIControl {
public:
    static inline Ref<UILoginScreen> Instance;

    // An id of "-1", or none, is a device without an account.
    void StartLoginScreen(const std::string& UserName, const std::string& AccountID, bool CallFromSystem);
    // Logs in again; the action runs when the start menu opens.
    void ReenterStartMenu(Done NextAction);

    void OnSceneLoad() override;
    bool CanBeClosePage() override { return true; }

private:
    void StartWithAccount();
    void StartAccountCreation();
};

}  // namespace sorvane
