#pragma once

#include <optional>
#include <string>

#include "engine/Behaviour.h"
#include "engine/services/SocialNetwork.h"
#include "foundation/Callback.h"

namespace sorvane {

// The social network: who the player is there, pictures of people, what is shared, and events for its statistics. The
// component starts it with its scene; all else is static.
class FBcalling : public Behaviour {
public:
    static inline Ref<FBcalling> Instance;
    using Sprite = std::optional<Picture>;

    static inline std::string mFBID;  // the signed-in user; empty without one
    static inline Sprite mFBIcon, otherFBIcon;
    // The answer to LoginPress, set before it. It may hear of a failure and then of a success, when a user is signed in all
    // the same.
    static inline Then<bool, const std::string&> LoginCallback;

    static bool inited();
    static bool isLogin();

    void OnFirstFrame() override { StartInit({}, {}); }
    // Of two starts before the network answers only the later one hears it.
    static void StartInit(Done onSuccess, Then<const std::string&> onFail);
    static void LoginPress();
    static void LogOutPress();
    static void RefreshToken(Then<bool> callback);
    static void GetUserInfo_ID(Then<const std::string&> callback);
    // The player's picture; that of a user; that of another user, kept apart. A missing one is asked for twice.
    static void GetUserInfo_ProfilePic(Then<bool, const Sprite&> callback);
    static void GetUserInfo_ProfilePic(const std::string& fbID, Then<bool, const Sprite&> callback);
    static void GetOtherUserProfilePic(const std::string& fbID, Then<bool, const Sprite&> callback);

    // Follows the link that opened the game and withdraws the request it stands for.
    static void StartGetAppLink();
    static void SharePress();
    void PostPicPress();
    static void FrdInvite();
    static void FrdRequest();

    static void LogAppEvent(const std::string& logEvent, std::optional<float> valueToSum, const EventParameters& parameters);
    static void LogPurchase(double amount, const std::string& currency, const EventParameters& parameters);

private:
    static void Login(const SocialReply& result);
    Task PostPicture();

    static inline Done OnInitComplete;
    static inline Then<const std::string&> OnInitFail;
};

}  // namespace sorvane
