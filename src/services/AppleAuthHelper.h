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
    void StartAppleSignInSequence(Then<const std::string&, const std::string&, const std::string&> onSuccess,
                                  Then<const std::string&> onFail);
    void OnQuickLogin(Answer callback) { AttemptQuickLogin(std::move(callback)); }
    void OnLoginButtonClick(Answer callback) { SignInWithApple(std::move(callback)); }
    void OnCheckCredentialStatusButtonClick(const std::string& userId, Then<bool, const std::string&> callback);
    void CheckCredentialStatusForUserId(const std::string& appleUserId, Then<bool, const std::string&> callback);

private:
    void InitializeLogin();
    void AttemptQuickLogin(Answer callback);
    void SignInWithApple(Answer callback);
};

}  // namespace sorvane
