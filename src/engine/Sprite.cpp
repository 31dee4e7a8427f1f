#include "engine/Sprite.h"

#include <utility>

#include "engine/RunStep.h"

namespace sorvane {

Sprite::Sprite(std::string name, sorvane::Picture picture) : name_(std::move(name)) { SetPicture(std::move(picture)); }

void Sprite::SetPicture(sorvane::Picture picture) {
    read_ = nullptr;
    picture_ = std::move(picture);
    size_ = {static_cast<float>(picture_.Width), static_cast<float>(picture_.Height)};
    DeviceTexture.reset();
}

void Sprite::Read() const {
    const auto read = std::exchange(read_, nullptr);
    RunStep("reading a picture", nullptr, [&] { picture_ = read(); });
}

}  // namespace sorvane
