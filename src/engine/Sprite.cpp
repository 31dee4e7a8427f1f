#include "engine/Sprite.h"

namespace sorvane {

Sprite::Sprite(std::string name, sorvane::Picture picture) : name_(std::move(name)) { SetPicture(std::move(picture)); }

void Sprite::SetPicture(sorvane::Picture picture) {
    picture_ = std::move(picture);
    size_ = {static_cast<float>(picture_.Width), static_cast<float>(picture_.Height)};
    DeviceTexture.reset();
}

}  // namespace sorvane
