#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/Clip.h"
#include "engine/Ref.h"

namespace sorvane {

class SceneObject;

// One clip being played on an object; clip players and animators run on it.
class ClipRun {
public:
    void Play(SceneObject& object, std::shared_ptr<const Clip> clip);
    void Stop();
    void Rewind();
    // Stops in the last pose, but for whether the playing object itself is shown.
    void Finish();
    bool IsPlaying() const { return playing_; }
    bool HasPlayed() const { return clip_ != nullptr; }

    // Applies the values, then calls the operations whose time has come. One of them may stop the
    // clip or start another; the rest is then dropped.
    void Advance(float seconds);

private:
    void Apply(float time, bool showsItself = true);
    // Calls the operations up to this moment; false when one of them ended this run.
    bool CallEvents(float until);

    Ref<SceneObject> object_;
    std::shared_ptr<const Clip> clip_;
    std::vector<Ref<SceneObject>> targets_;  // one a track
    float time_ = 0, sinceApplied_ = 0;
    size_t nextEvent_ = 0;
    int64_t playedInFrame_ = -1;
    bool playing_ = false;
    int changes_ = 0;  // how often it was played or stopped
};

}  // namespace sorvane
