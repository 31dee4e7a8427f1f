/*
 * Chooses a clip by name or index and leaves the playing to its ClipRun.
 */
#include "engine/ClipPlayer.h"

#include <algorithm>

#include "engine/SceneObject.h"
#include "foundation/Log.h"

namespace sorvane {

// Of clips with the same name the first is played.
void ClipPlayer::Play(std::string_view name) {
    const auto found = std::find_if(clips_.begin(), clips_.end(), [name](const auto& clip) { return clip->Name == name; });
    if (name.empty())
        Play(0);
    else if (found != clips_.end())
        Play(static_cast<int>(found - clips_.begin()));
    else
        LogWarning(Object().FullName() + " has no clip " + std::string(name));
}

void ClipPlayer::Play(int index) {
    if (index < 0 || index >= static_cast<int>(clips_.size()))
        return LogWarning(Object().FullName() + " has no clip " + std::to_string(index));
    // On a hidden object the request is dropped without a log line.
    if (Object().ShownInTree()) run_.Play(Object(), clips_[static_cast<size_t>(index)]);
}

std::unique_ptr<Behaviour> ClipPlayer::Copy() const {
    auto copy = std::make_unique<ClipPlayer>(*this);
    // The copied run would still move the original's object and children.
    copy->run_ = {};
    return copy;
}

}  // namespace sorvane
