#pragma once

#include <functional>
#include <optional>
#include <string>
#include <utility>
#include <variant>
#include <vector>

#include "engine/Picture.h"
#include "engine/WebRequests.h"

namespace sorvane {

// Named values of an event.
using EventParameters = std::vector<std::pair<std::string, std::variant<std::string, int, bool>>>;

struct SocialReply {
    std::string Error;  // empty when all went well
    bool Cancelled = false;
    std::string Json;
    std::optional<sorvane::Picture> Picture;
};

// A social network: signing in, asking it about people, telling it what happens. On a desktop it
// never gets ready, and every question ends in an error.
class SocialNetwork {
public:
    using Listener = std::function<void(const SocialReply&)>;

    virtual ~SocialNetwork() = default;

    virtual bool IsInitialized() const { return false; }
    virtual bool IsLoggedIn() const { return false; }
    // Of the signed-in user; none without one.
    virtual std::optional<std::string> UserId() const { return std::nullopt; }

    virtual void Init(std::function<void()> done);
    virtual void ActivateApp() {}
    // To read, or to publish in the user's name.
    virtual void LogIn(const std::vector<std::string>& permissions, bool publish, Listener done);
    virtual void LogOut() {}
    virtual void RefreshToken(std::function<void()> done);
    // GET, POST or DELETE.
    virtual void Ask(const std::string& method, const std::string& path, const WebRequests::Form& form, Listener done);
    // The address that opened the application.
    virtual void GetAppLink(std::function<void(const std::string& error, const std::string& address)> done);
    virtual void ShareLink(const std::string& address, const std::string& title, const std::string& description, Listener done);
    virtual void SendRequest(const std::string& message, const std::string& data, const std::string& title, Listener done);

    virtual void LogEvent(const std::string& name, std::optional<float> sum, const EventParameters& parameters);
    virtual void LogPurchase(double amount, const std::string& currency, const EventParameters& parameters);
};

}  // namespace sorvane
