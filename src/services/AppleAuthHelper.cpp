/*
 * Signs a player in through the engine's Apple service and keeps the user's id in the settings
 * under one key. Both ways of signing in end in Take, which stores the id and turns the service's
 * reply into one run of the callback. The full sequence tries the quick login first and asks the
 * player only when that fails. A stored id is checked on the first frame and removed when the
 * platform reports it revoked or not found.
 */
#include "services/AppleAuthHelper.h"

#include "engine/Engine.h"
#include "engine/services/Services.h"
#include "foundation/Log.h"

namespace sorvane {

namespace {

constexpr const char* AppleUserIdKey = "AppleUserId";

AppleSignIn& Apple() { return *TheEngine().Services.Apple; }

// A reply that carries no error code is named Unknown, so the text is never blank.
std::string ErrorOf(const AppleSignIn::Reply& reply) {
    return Name(reply.Error.value_or(AppleSignInError::Unknown)) + " " + reply.ErrorText;
}

// The log gets the error alone, never what proves who the player is.
void Take(const AppleSignIn::Reply& reply, const char* failure, const std::string& otherCredential,
          const AppleAuthHelper::Answer& callback) {
    if (reply.Credential) {
        TheEngine().Settings.Set(AppleUserIdKey, reply.Credential->UserId);
        return Run(callback, true, reply.Credential->UserId, reply.Credential->IdentityToken, reply.Credential->AuthorizationCode);
    }
    // A reply may have neither a credential nor an error. Then nothing is logged, and the caller's
    // own text goes out where the error would stand.
    if (reply.Error) LogWarning(failure + ErrorOf(reply));
    Run(callback, false, reply.Error ? ErrorOf(reply) : otherCredential, std::string(), std::string());
}

}  // namespace

std::string AppleAuthHelper::AppleUserId() { return TheEngine().Settings.GetString(AppleUserIdKey); }

void AppleAuthHelper::InitializeLogin() {
    if (!Apple().IsSupported()) return;
    Apple().SetOnRevoked([](const std::string& message) {
        LogInfo("Received revoked callback " + message);
        TheEngine().Settings.Remove(AppleUserIdKey);
    });
    // No callback is given, as this check is made only for what it does to the stored id.
    if (!AppleUserId().empty()) CheckCredentialStatusForUserId(AppleUserId(), {});
}

void AppleAuthHelper::StartAppleSignInSequence(Then<const std::string&, const std::string&, const std::string&> onSuccess,
                                               Then<const std::string&> onFail) {
    using Text = const std::string&;
    AttemptQuickLogin(WhileHere([=, this](bool known, Text user, Text token, Text code) {
        if (known) return Run(onSuccess, user, token, code);
        // A failed quick login is not told to onFail, since it may only mean that the player has
        // to be asked. Only the outcome of this second try can reach onFail.
        SignInWithApple(
            [=](bool ok, Text reply, Text newToken, Text newCode) { ok ? Run(onSuccess, reply, newToken, newCode) : Run(onFail, reply); });
    }));
}

void AppleAuthHelper::AttemptQuickLogin(Answer callback) {
    Apple().QuickLogin(
        [callback](const AppleSignIn::Reply& reply) { Take(reply, "Quick Login Failed ", "appleIdCredential = null", callback); });
}

void AppleAuthHelper::SignInWithApple(Answer callback) {
    Apple().SignIn([callback](const AppleSignIn::Reply& reply) { Take(reply, "Sign in with Apple failed ", "", callback); });
}

void AppleAuthHelper::OnCheckCredentialStatusButtonClick(const std::string& userId, Then<bool, const std::string&> callback) {
    // An empty id is answered here, without asking the platform.
    if (userId.empty()) return Run(std::move(callback), false, "No Login Before");
    CheckCredentialStatusForUserId(userId, std::move(callback));
}

void AppleAuthHelper::CheckCredentialStatusForUserId(const std::string& appleUserId, Then<bool, const std::string&> callback) {
    Apple().GetCredentialState(appleUserId, [=](std::optional<AppleCredentialState> state, const AppleSignIn::Reply& error) {
        // Without a state nothing is known about the id, so the stored one stays; only a clear
        // Revoked or NotFound removes it.
        if (!state) {
            LogWarning("Error while trying to get credential state " + ErrorOf(error));
            return Run(callback, false, ErrorOf(error));
        }
        switch (*state) {
            case AppleCredentialState::Revoked:
            case AppleCredentialState::NotFound:
                TheEngine().Settings.Remove(AppleUserIdKey);
                return Run(callback, false, "CredentialState:: " + Name(*state));
            case AppleCredentialState::Authorized:
                TheEngine().Settings.Set(AppleUserIdKey, appleUserId);
                return Run(callback, true, appleUserId);
            default: break;  // moved to another developer's account: nothing is said
        }
    });
}

}  // namespace sorvane
