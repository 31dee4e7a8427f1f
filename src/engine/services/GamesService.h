#pragma once

#include <functional>
#include <string>

namespace sorvane {

// The phone platform's own games service. On a desktop nobody can sign in.
class GamesService {
public:
    virtual ~GamesService() = default;

    virtual void Configure(bool requestEmail, bool debugLog);
    // Gives the user's id, or an error.
    virtual void Authenticate(std::function<void(bool ok, const std::string& idOrError)> done);
    virtual void SignOut() {}
    virtual void ReportProgress(const std::string& achievement, double percent, std::function<void(bool ok)> done);
    virtual void ShowAchievements() {}
};

}  // namespace sorvane
