/*
 * Passes sign-in, picture, sharing and statistics calls to the engine's Social service and handles
 * the answers in callbacks. What the answers bring is kept in static members: the user's id in
 * mFBID, and pictures in mFBIcon and otherFBIcon. StartInit comes first, since its answer
 * activates the app and picks up a user who is still signed in. Sharing, posting and friend
 * requests go through WithPermission, so they begin only once the player has agreed.
 */
#include "services/FBcalling.h"

#include <algorithm>
#include <string_view>

#include "engine/Engine.h"
#include "engine/Painter.h"
#include "engine/services/Services.h"
#include "foundation/Json.h"
#include "foundation/Log.h"

namespace sorvane {

namespace {

using Listener = SocialNetwork::Listener;

// The pointer is dereferenced unchecked, so Services.Social must be set before any method here is
// called.
SocialNetwork& Network() { return *TheEngine().Services.Social; }

// What an answer says of a user or a request.
struct IdReply {
    std::string id;
};
// The unnamed pointer only selects this overload by type. The table ties the JSON key "id" to the
// field and is built once, on the first call.
const RecordInfo& RecordOf(const IdReply*) {
    static const RecordInfo info = Record<IdReply>("IdReply", {{"id", &IdReply::id}});
    return info;
}

// Malformed JSON and an answer without a record both give an empty text, so callers need to test
// only for that.
std::string IdIn(const std::string& json) {
    try {
        return FromJson<IdReply>(json).value_or(IdReply()).id;
    } catch (const JsonError&) {
        return {};
    }
}

// An id that is put into an address; the link that brings it may come from anybody.
bool IsId(std::string_view text, std::string_view others = "") {
    // An empty text fails, because all_of alone would accept it. With "_" in others, "123_77"
    // passes; without it the same text fails, and "12/3" fails either way.
    return !text.empty() && std::ranges::all_of(text, [&](char c) { return (c >= '0' && c <= '9') || others.find(c) != others.npos; });
}

// Stores the picture in icon and then reports it. The answer comes after this call has returned
// and icon is held by reference, so it must outlive the request; the callers here pass static
// members.
void AskForPicture(const std::string& path, const std::string& fbID, bool again, FBcalling::Sprite& icon,
                   Then<bool, const FBcalling::Sprite&> callback) {
    Network().Ask("GET", path, {}, [=, &icon](const SocialReply& reply) {
        const bool ok = reply.Error.empty() && !reply.Cancelled;
        // The network answered but sent no picture: refresh the token and ask once more. The
        // second request passes again as false, which ends the chain, and it asks for the large
        // picture whatever the first path was.
        if (ok && !reply.Picture && again)
            return FBcalling::RefreshToken(
                [=, &icon](bool) { AskForPicture("/" + fbID + "/picture?type=large", fbID, false, icon, callback); });
        // A failed or cancelled request also clears the picture held before. Success with an empty
        // icon means that the network had none to give.
        icon = ok ? reply.Picture : std::nullopt;
        Run(callback, ok, icon);
    });
}

// Asks for a permission first; without it nothing happens.
void WithPermission(const char* permission, bool publish, Done action) {
    // The permission is requested through a login. Its answer goes to this lambda and not to
    // Login, so LoginCallback and mFBID stay untouched.
    Network().LogIn({permission}, publish, [action](const SocialReply& reply) {
        if (reply.Error.empty() && !reply.Cancelled)
            Run(action);
        else
            LogInfo("FB permission refused");
    });
}

// Ends requests whose outcome nobody waits for; it goes to the log alone.
void LogOutcome(const SocialReply& reply) { LogInfo(reply.Error.empty() ? "FB request done" : "FB request failed"); }

}  // namespace

bool FBcalling::inited() { return Network().IsInitialized(); }
bool FBcalling::isLogin() { return Network().IsLoggedIn(); }

// When the network is already up, onSuccess runs at once and the stored callbacks, the activation
// and mFBID are left as they are.
void FBcalling::StartInit(Done onSuccess, Then<const std::string&> onFail) {
    if (inited()) return Run(std::move(onSuccess));
    OnInitComplete = std::move(onSuccess);
    OnInitFail = std::move(onFail);
    Network().Init([] {
        LogInfo("FB Init success.");
        // The answer to Init carries no outcome, so the network's own state decides between the
        // two callbacks.
        if (inited()) {
            Network().ActivateApp();
            RunOnce(OnInitComplete);
        } else {
            RunOnce(OnInitFail, "FB Init Failure");
        }
        // Read after the callbacks have run, so an onSuccess that looks at mFBID still finds the
        // earlier value. Without a user the id is not touched.
        const std::optional<std::string> user = Network().UserId();
        if (user) mFBID = *user;
        LogInfo(user ? "Having AccessToken." : "NO FB Token");
    });
}

void FBcalling::LoginPress() { Network().LogIn({"public_profile"}, false, Login); }

void FBcalling::Login(const SocialReply& result) {
    if (!result.Error.empty() || result.Cancelled) {
        LogInfo(result.Cancelled ? "FB login cancelled" : "FB login failed");
        Run(LoginCallback, false, std::string());
    } else if (result.Json.empty()) {
        LogInfo("FB login without a result");
        Run(LoginCallback, false, std::string("result"));
    }
    // Failures reach this line too. If a signed-in user cancels a new login, LoginCallback first
    // gets false with an empty text, then true with the id.
    if (!isLogin()) return;
    mFBID = Network().UserId().value_or(std::string());
    Run(LoginCallback, true, mFBID);
}

void FBcalling::LogOutPress() {
    if (!Network().UserId()) return;
    Network().LogOut();
    LogInfo("Reset.");
}

// The network's answer has no result in it, so true tells only that the refresh has come back, not
// that a token is valid.
void FBcalling::RefreshToken(Then<bool> callback) {
    Network().RefreshToken([callback] { Run(callback, true); });
}

// An answer without a readable id changes nothing and does not run the callback, so no caller may
// depend on being called back.
void FBcalling::GetUserInfo_ID(Then<const std::string&> callback) {
    Network().Ask("GET", "me?fields=id,name", {}, [callback](const SocialReply& reply) {
        const std::string id = IdIn(reply.Json);
        if (id.empty()) return;
        mFBID = id;
        Run(callback, mFBID);
    });
}

// Passes again as false: an empty answer for the player's own picture is final and causes no token
// refresh.
void FBcalling::GetUserInfo_ProfilePic(Then<bool, const Sprite&> callback) {
    AskForPicture("/me/picture?breaking_change=profile_picture", "me", false, mFBIcon, std::move(callback));
}

// Shares mFBIcon with the player's own picture, so whichever answer arrives last is the one that
// stays.
void FBcalling::GetUserInfo_ProfilePic(const std::string& fbID, Then<bool, const Sprite&> callback) {
    AskForPicture("/" + fbID + "/picture?breaking_change=profile_picture", fbID, true, mFBIcon, std::move(callback));
}

void FBcalling::GetOtherUserProfilePic(const std::string& fbID, Then<bool, const Sprite&> callback) {
    AskForPicture("/" + fbID + "/picture?type=large", fbID, true, otherFBIcon, std::move(callback));
}

// Takes the first request id out of the link, looks the request up for this user and deletes it.
// With "request_ids=123%2C456" and user 77, the id ends at the "%", so "/123_77" is asked for.
void FBcalling::StartGetAppLink() {
    Network().GetAppLink([](const std::string& error, const std::string& address) {
        if (!error.empty()) return LogInfo("AppLink failed");
        if (address.empty()) return LogInfo("AppLink no url.");
        constexpr std::string_view kKey = "request_ids=";
        const size_t key = address.find(kKey);
        if (key == address.npos) return;
        const size_t begin = key + kKey.size(), end = address.find_first_of("&%", begin);
        if (end == address.npos) return;
        const std::string request = address.substr(begin, end - begin), user = Network().UserId().value_or(std::string());
        // Both parts go into a request path, so they must be plain digits. This also stops when
        // nobody is signed in, as the user is then empty.
        if (!IsId(request) || !IsId(user)) return;
        Network().Ask("GET", "/" + request + "_" + user, {}, [](const SocialReply& reply) {
            if (!reply.Error.empty()) return LogInfo("AppLink request failed");
            const std::string id = IdIn(reply.Json);
            // The id in the answer may join two numbers with an underscore, so that character is
            // allowed here before the id goes into the DELETE path.
            if (!IsId(id, "_")) return;
            Network().Ask("DELETE", "/" + id, {}, {});
            LogInfo("AppLink request deleted");
        });
    });
}

void FBcalling::SharePress() {
    WithPermission("publish_actions", true, [] {
        Network().ShareLink(TheEngine().Settings.GetString("social.shareLink"), "Winner", "you are the loser. sorry.", LogOutcome);
    });
}

void FBcalling::PostPicPress() {
    // The task is started on this component, so the action needs the instance, unlike the static
    // ones; the permission's answer arrives later, hence WhileHere around it.
    WithPermission("publish_actions", true, WhileHere([this] { StartTask(PostPicture()); }));
}

// Waits for the next frame, then draws the page into a painter of its own and uploads that as a
// PNG. The picture therefore shows the page after the permission was given, not at the press.
Task FBcalling::PostPicture() {
    co_await NextFrame();
    Painter painter;
    painter.Draw(TheEngine().Page());
    Network().Ask("POST", "me/photos",
                  {{"picture", EncodePng(painter.Capture())}, {"message", "something for testing :)"}, {"privacy", R"({"value":"SELF"})"}},
                  LogOutcome);
}

void FBcalling::FrdInvite() {
    WithPermission("user_friends", false, [] { LogInfo("FB friends may be read"); });
}

void FBcalling::FrdRequest() {
    WithPermission("user_friends", false,
                   [] { Network().SendRequest("Come To Play", "This is Data", "Challenge Your Friend!", LogOutcome); });
}

void FBcalling::LogAppEvent(const std::string& logEvent, std::optional<float> valueToSum, const EventParameters& parameters) {
    Network().LogEvent(logEvent, valueToSum, parameters);
}

void FBcalling::LogPurchase(double amount, const std::string& currency, const EventParameters& parameters) {
    Network().LogPurchase(amount, currency, parameters);
}

}  // namespace sorvane
