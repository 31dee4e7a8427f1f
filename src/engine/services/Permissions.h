#pragma once

#include <functional>
#include <string>

#include "foundation/Enumeration.h"

namespace sorvane {

SORVANE_ENUM(PermissionState, Denied, Granted, ShouldAsk)

// What the player lets the game do on his phone, by the platform's names. A desktop allows everything.
class Permissions {
public:
    virtual ~Permissions() = default;

    // A phone build that keeps the game's data in shared storage says here whether they can be read; until then
    // the game doesn't go on by itself.
    virtual bool HasGameData() const { return true; }

    virtual PermissionState StateOf(const std::string& permission) const;
    // The phone's own question; answers when that closes, whatever the player chose.
    virtual void Request(const std::string& permission, std::function<void()> done);
};

}  // namespace sorvane
