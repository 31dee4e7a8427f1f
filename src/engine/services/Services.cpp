/*
 * Gives the services their behaviour on a device without them. Calls that ask for an answer get it
 * through the helper Answer, which posts a fixed result to the engine instead of calling back at
 * once, often a failure; many of the others do nothing. No state is kept here, so no call changes
 * what a later one answers.
 */
#include "engine/services/Services.h"

#include "engine/Engine.h"
#include "foundation/Log.h"

namespace sorvane {

namespace {

// Answers between frames, as the real services do.
template <class Listener, class... Values>
void Answer(Listener listener, Values... values) {
    // Listener and values are copied, as the caller's may be gone when the step runs. An empty
    // listener posts nothing.
    if (listener) TheEngine().Post([=] { listener(values...); });
}

constexpr const char* kUnavailable = "(not available on this device)";

class NoAd : public RewardedAd {
public:
    // Copies the handler as it is now: one set after Load isn't called, and the advert itself may
    // be gone by then.
    void Load() override { Answer(OnFailedToLoad); }
    bool IsLoaded() const override { return false; }
    void Show() override {}
};

const SocialReply kNoSocialNetwork{kUnavailable, false, {}, {}};
// No credential and an error, so that a caller who looks at either sees the failure.
const AppleSignIn::Reply kNoApple{{}, AppleSignInError::NotHandled, kUnavailable};
constexpr int kNothingToDeliver = 1;

}  // namespace

// Succeeds, with an empty text, though Buy and Consume below are refused.
void StoreBilling::Init(const std::string&, std::function<void(bool, const std::string&)> done) { Answer(done, true, std::string()); }

// An empty list, not none: none counts as a store that does not answer, and the game's shop would stay shut.
void StoreBilling::RequestProducts(const std::vector<std::string>&, const std::vector<std::string>&,
                                   std::function<void(std::optional<std::vector<StoreProduct>>)> done) {
    // The listener takes an optional, and the plain vector becomes one that holds a list of no
    // products.
    Answer(done, std::vector<StoreProduct>());
}

void StoreBilling::Buy(const std::string&, std::function<void(std::optional<StorePurchase>, int)> done) {
    constexpr int billingUnavailable = 3;
    Answer(done, std::optional<StorePurchase>(), billingUnavailable);
}

// The store's code for what is not owned, on which nobody tries again.
void StoreBilling::Consume(const std::string&, std::function<void(bool, const std::string&)> done) {
    // The code leads the text: "8: (not available on this device)".
    Answer(done, false, "8: " + std::string(kUnavailable));
}

void StoreBilling::Acknowledge(const std::string&) {}
std::vector<StorePurchase> StoreBilling::Owned() { return {}; }

std::shared_ptr<RewardedAd> RewardedAds::Create(const std::string&) { return std::make_shared<NoAd>(); }

// Calls done although IsInitialized stays false in this class, so the callback alone doesn't mean
// that the network is ready.
void SocialNetwork::Init(std::function<void()> done) { Answer(done); }
void SocialNetwork::LogIn(const std::vector<std::string>&, bool, Listener done) { Answer(done, kNoSocialNetwork); }
void SocialNetwork::RefreshToken(std::function<void()> done) { Answer(done); }
void SocialNetwork::Ask(const std::string&, const std::string&, const WebRequests::Form&, Listener done) { Answer(done, kNoSocialNetwork); }

void SocialNetwork::GetAppLink(std::function<void(const std::string&, const std::string&)> done) {
    Answer(done, std::string(kUnavailable), std::string());
}

void SocialNetwork::ShareLink(const std::string&, const std::string&, const std::string&, Listener done) { Answer(done, kNoSocialNetwork); }
void SocialNetwork::SendRequest(const std::string&, const std::string&, const std::string&, Listener done) {
    Answer(done, kNoSocialNetwork);
}

void SocialNetwork::LogEvent(const std::string&, std::optional<float>, const EventParameters&) {}
void SocialNetwork::LogPurchase(double, const std::string&, const EventParameters&) {}

void GamesService::Configure(bool, bool) {}
// As ok is false, the second value is the error text and not a user's id.
void GamesService::Authenticate(std::function<void(bool, const std::string&)> done) { Answer(done, false, std::string(kUnavailable)); }
void GamesService::ReportProgress(const std::string&, double, std::function<void(bool)> done) { Answer(done, false); }

void AppleSignIn::QuickLogin(std::function<void(const Reply&)> done) { Answer(done, kNoApple); }
void AppleSignIn::SignIn(std::function<void(const Reply&)> done) { Answer(done, kNoApple); }

void AppleSignIn::GetCredentialState(const std::string&, std::function<void(std::optional<AppleCredentialState>, const Reply&)> done) {
    Answer(done, std::optional<AppleCredentialState>(), kNoApple);
}

void AppleSignIn::SetOnRevoked(std::function<void(const std::string&)>) {}

void AssetDelivery::GetDownloadSize(const std::string&, std::function<void(std::optional<int64_t>, int)> done) {
    Answer(done, std::optional<int64_t>(), kNothingToDeliver);
}

// The same answer as when the player refuses mobile data.
void AssetDelivery::ConfirmCellularData(std::function<void(bool)> done) { Answer(done, false); }

void AssetDelivery::Fetch(const std::string&, std::function<void(Ref<AssetBundle>, int)> done) {
    Answer(done, Ref<AssetBundle>(), kNothingToDeliver);
}

void Attribution::LogEvent(const std::string&, const std::vector<std::pair<std::string, std::string>>&) {}

void ReviewService::Request(std::function<void(ReviewError)> done) { Answer(done, ReviewError::PlayStoreNotFound); }
// Answers even though no Request here goes well, so a caller who launches anyway isn't left
// waiting.
void ReviewService::Launch(std::function<void(ReviewError)> done) { Answer(done, ReviewError::ErrorLaunchingFlow); }

void Notifications::Init(const std::string&) {}
void Notifications::SetEnabled(bool) {}
void Notifications::CreateChannel(const std::string&, const std::string&) {}
void Notifications::Schedule(const Note&) {}
void Notifications::Cancel(int) {}
void Notifications::CancelAll() {}

PermissionState Permissions::StateOf(const std::string&) const { return PermissionState::Granted; }
// Only reports that the question is closed; the outcome is read from StateOf, which gives Granted
// before and after.
void Permissions::Request(const std::string&, std::function<void()> done) { Answer(done); }

void WebView::Load(const std::string& address) { LogInfo("web view: " + address); }
// Each call makes a new plain WebView that the caller owns; the scene object is not used.
std::unique_ptr<WebView> WebViews::Open(SceneObject&) { return std::make_unique<WebView>(); }

}  // namespace sorvane
