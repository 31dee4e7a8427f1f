#pragma once

#include <string>
#include <utility>
#include <vector>

namespace sorvane {

// Learns which campaign brought a player, from the events it is told. A desktop tells nobody.
class Attribution {
public:
    virtual ~Attribution() = default;

    virtual void LogEvent(const std::string& name, const std::vector<std::pair<std::string, std::string>>& parameters);
};

}  // namespace sorvane
