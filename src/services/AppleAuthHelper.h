#pragma once

#include <string>

#include "engine/Behaviour.h"
#include "engine/services/AppleSignIn.h"
#include "foundation/Callback.h"

namespace sorvane {

// Signing in with an Apple id. The user's id of the last time is kept, until the platform says that it no longer holds.
class AppleAuthHelper : public Behaviour {
public:
    static inline Ref<AppleAuthHelper> Instance;
    // Whether it went well, the user's id or what went wrong, and the two proofs for the game server.
    using Answer = Then<bool, const std::string&, const std::string&, const std::string&>;

    AppleAuthHelper() { Instance = *this; }
    void OnFirstFrame() override { InitializeLogin(); }

    static std::string AppleUserId();

    // Without a word if the platform knows the user, else by asking.
    void StartAppleSignInSequence(Then<const std::string&, const std::string&, const std::string&> OnSuccess,
                                  Then<const std::string&> OnFail);
    void OnQuickLogin(Answer Callback) { AttemptQuickLogin(std::move(Callback)); }
    void OnLoginButtonClick(Answer Callback) { SignInWithApple(std::move(Callback)); }
    void OnCheckCredentialStatusButtonClick(const std::string& UserId, Then<bool, const std::string&> Callback);
    void CheckCredentialStatusForUserId(const std::string& appleUserId, Then<bool, const std::string&> callback);

private:
    void InitializeLogin();
    void AttemptQuickLogin(Answer Callback);
    void SignInWithApple(Answer Callback);
};

}  // namespace sorvane
