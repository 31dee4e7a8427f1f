#pragma once

#include <memory>

#include "engine/services/AppleSignIn.h"
#include "engine/services/AssetDelivery.h"
#include "engine/services/Attribution.h"
#include "engine/services/GamesService.h"
#include "engine/services/Notifications.h"
#include "engine/services/Permissions.h"
#include "engine/services/ReviewService.h"
#include "engine/services/RewardedAds.h"
#include "engine/services/SocialNetwork.h"
#include "engine/services/StoreBilling.h"
#include "engine/services/WebView.h"

namespace sorvane {

// What a phone offers beside the screen. The classes themselves answer as a desktop does, where each
// service is unavailable and the game goes on; a phone, or a test, puts a class derived from one in
// its place. Answers come between frames.
struct Services {
    std::unique_ptr<StoreBilling> Store = std::make_unique<StoreBilling>();
    std::unique_ptr<RewardedAds> Ads = std::make_unique<RewardedAds>();
    std::unique_ptr<SocialNetwork> Social = std::make_unique<SocialNetwork>();
    std::unique_ptr<GamesService> Games = std::make_unique<GamesService>();
    std::unique_ptr<AppleSignIn> Apple = std::make_unique<AppleSignIn>();
    std::unique_ptr<AssetDelivery> Delivery = std::make_unique<AssetDelivery>();
    std::unique_ptr<sorvane::Attribution> Attribution = std::make_unique<sorvane::Attribution>();
    std::unique_ptr<ReviewService> Review = std::make_unique<ReviewService>();
    std::unique_ptr<sorvane::Notifications> Notifications = std::make_unique<sorvane::Notifications>();
    std::unique_ptr<sorvane::Permissions> Permissions = std::make_unique<sorvane::Permissions>();
    std::unique_ptr<WebViews> Web = std::make_unique<WebViews>();
};

}  // namespace sorvane
