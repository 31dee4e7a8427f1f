/*
 * Replaces a sprite's picture together with its size and device texture, and reads pixels on
 * demand; a read function that has worked stays, so FreePixels can drop the pixels again.
 */
#include "engine/Sprite.h"

#include <utility>

#include "engine/RunStep.h"

namespace sorvane {

Sprite::Sprite(std::string name, sorvane::Picture picture) : name_(std::move(name)) { SetPicture(std::move(picture)); }

void Sprite::SetPicture(sorvane::Picture picture) {
    picture_ = std::move(picture);
    size_ = {static_cast<float>(picture_.Width), static_cast<float>(picture_.Height)};
    DeviceTexture.reset();
}

void Sprite::FreePixels() {
    if (read_) picture_ = {};
}

void Sprite::Read() const {
    if (!picture_.Pixels.empty()) return;
    const auto read = std::exchange(read_, nullptr);  // a damaged file is tried once
    RunStep("reading a picture", nullptr, [&] {
        picture_ = read();
        // Skipped if read() throws; Picture() then no longer calls Read().
        read_ = read;
    });
}

}  // namespace sorvane
