#pragma once

#include <string>

#include "ui/UIControl.h"

namespace sorvane {

enum class APIError : int32_t;
enum class APIRequestFunc : int32_t;
enum class SocialPlatformEnum : int32_t;
struct dbLoginInfo;

// The ways to an account on this device: through another platform, as a guest, with a transfer code. Also clears
// what the device holds.
class UILoginOptions : public UIControl {
public:
    static inline Ref<UILoginOptions> Instance;

    void StartLoginOptions(const std::string& header = {});

    void OnSceneLoad() override;
    // Not while a platform or the server is asked.
    bool CanBeClosePage() override { return !IsBusy; }

private:
    // The user on another platform, with what proves it.
    struct SocialUser {
        SocialPlatformEnum Platform;
        std::string ID, IDToken, AuthCode;
    };

    void ShowOptions();
    void TrySocialPlatform(SocialPlatformEnum platform, const char* question);
    void LoginViaSocialPlatform(SocialPlatformEnum socialPlatform);
    void ConfirmLoginInfo(const dbLoginInfo& loginInfo, const SocialUser& user);
    void TakeOver(const dbLoginInfo& loginInfo);
    void OnNoLoginInfo(const SocialUser& user, APIRequestFunc func, APIError error);
    void RegisterAccountAndBind(const SocialUser& user);
    void GuestLogin();
    void PromptTransferCodeInput();
    void LoginInWithTransferCode(const std::string& code);
    void ClearData();
    void ClearLocalGameData();

    bool IsBusy = false;
};

}  // namespace sorvane
