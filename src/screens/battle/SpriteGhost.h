#pragma once

#include <array>

#include "engine/Behaviour.h"
#include "foundation/Vector.h"

namespace sorvane {

class Image;

// Fading copies behind a picture that moves.
class SpriteGhost : public Behaviour {
public:
    void Follow(Image& picture) { picture_ = picture; }
    // Forgets where the picture was.
    void Reinit();
    void SetOn(bool isOn);

    void OnLateStep(float seconds) override;

private:
    static constexpr int kCopies = 4;
    std::array<Vector3, kCopies + 1> places_{};  // the latest first
    Ref<Image> picture_;
    float wait_ = 0;
};

}  // namespace sorvane
