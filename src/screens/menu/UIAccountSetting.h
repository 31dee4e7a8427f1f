#pragma once

#include <string>

#include "ui/UIControl.h"

namespace sorvane {

class UIElement;
enum class SocialPlatformEnum : int32_t;
struct DateTime;
struct dbTransferCode;

// The signed-in player's account: the other platforms it is bound to, the code that moves it to another device, and
// the way to forget it on this one.
class UIAccountSetting : public UIControl {
public:
    static inline Ref<UIAccountSetting> Instance;

    void StartAccountSettingPanel();

    void OnSceneLoad() override;
    bool CanBeClosePage() override { return true; }

private:
    UIElement& TabOf(SocialPlatformEnum platform) const;
    void SetSocialTab(SocialPlatformEnum socialPlatform);
    void OnSocialTabHit(SocialPlatformEnum platform);
    void GetNewTransferCode();
    void GetTransferCodeAction();
    void TransferCodeValidityCheck();
    void GetNewCode();
    static void ShowTransferCode(const std::string& code, DateTime date);
    void ClearAccountData();
};

}  // namespace sorvane
