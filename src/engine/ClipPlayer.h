#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Behaviour.h"
#include "engine/ClipRun.h"

namespace sorvane {

// Plays the clips of an object by name. Hiding the object puts a clip at once into its last pose, without
// its events, and one that loops stops. Nothing plays on a hidden object.
class ClipPlayer : public Behaviour {
public:
    void AddClip(std::shared_ptr<const Clip> clip) { clips_.push_back(std::move(clip)); }

    // From its beginning; without a name the first clip. An unknown name gives a log line.
    void Play(std::string_view name = {});
    void Play(int index);
    // Stays as it is now.
    void Stop() { run_.Stop(); }
    // Stops in the pose of the first moment.
    void Rewind() { run_.Rewind(); }
    bool IsPlaying() const { return run_.IsPlaying(); }
    // Then the object may look otherwise than its layout made it.
    bool HasPlayed() const { return run_.HasPlayed(); }
    // Plays this clip whenever its object comes into sight.
    void SetOpening(std::string clip) { opening_ = std::move(clip); }

    void OnShown() override {
        if (!opening_.empty()) Play(opening_);
    }
    void OnHidden() override { run_.Finish(); }
    void OnAnimate(float seconds) override { run_.Advance(seconds); }
    std::unique_ptr<Behaviour> Copy() const override;

private:
    std::vector<std::shared_ptr<const Clip>> clips_;
    std::string opening_;
    ClipRun run_;
};

}  // namespace sorvane
