#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "model/ActionAnimClip.h"
#include "model/ClientActionType.h"
#include "model/SceneChangeAction.h"
#include "model/ValueUpdate.h"

namespace sorvane {

// One step of the result of an uploaded session, for the client to play back.
struct ClientAction {
    ClientActionType Type = ClientActionType::None;
    ActionAnimClip ActionAnimationID = ActionAnimClip::None;
    std::vector<ValueUpdate> ValueUpdates;
    SceneChangeAction SceneChange = SceneChangeAction::None;
    std::vector<int> IntValues;  // what they mean depends on the type

    std::string ToDataString() const;
    // None for a malformed text. A piece that is no JSON throws JsonError.
    static std::optional<ClientAction> ParseDataString(std::string_view text);

    bool operator==(const ClientAction&) const = default;
};

}  // namespace sorvane
