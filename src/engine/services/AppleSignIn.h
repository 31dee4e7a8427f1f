#pragma once

#include <functional>
#include <optional>
#include <string>

#include "foundation/Enumeration.h"

namespace sorvane {

SORVANE_ENUM(AppleCredentialState, Revoked = 0, Authorized = 1, NotFound = 2, Transferred = 3)
SORVANE_ENUM(AppleSignInError, Unknown = 1000, Canceled = 1001, InvalidResponse = 1002, NotHandled = 1003, Failed = 1004)

struct AppleCredential {
    std::string UserId, IdentityToken, AuthorizationCode;
};

// Signing in with an Apple id, where the platform has it. A desktop has not.
class AppleSignIn {
public:
    struct Reply {
        std::optional<AppleCredential> Credential;  // none also for a credential of another kind
        std::optional<AppleSignInError> Error;
        std::string ErrorText;
    };

    virtual ~AppleSignIn() = default;

    virtual bool IsSupported() const { return false; }
    virtual void QuickLogin(std::function<void(const Reply&)> done);
    // With the user's full name and e-mail address.
    virtual void SignIn(std::function<void(const Reply&)> done);
    virtual void GetCredentialState(const std::string& userId,
                                    std::function<void(std::optional<AppleCredentialState>, const Reply& error)> done);
    virtual void SetOnRevoked(std::function<void(const std::string& message)> action);
};

}  // namespace sorvane
