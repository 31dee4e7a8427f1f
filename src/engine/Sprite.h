#pragma once

#include <array>
#include <functional>
#include <memory>
#include <string>

#include "engine/Geometry.h"
#include "engine/Picture.h"
#include "engine/Ref.h"

namespace sorvane {

// A picture that widgets show. Widgets and caches hold it as Ref; the resources own it.
class Sprite : public Tracked {
public:
    // The size is known from the start; the pixels may come later, or be read when someone first asks.
    Sprite(std::string name, Vector2 size, std::function<sorvane::Picture()> read = {})
        : name_(std::move(name)), size_(size), read_(std::move(read)) {}
    Sprite(std::string name, sorvane::Picture picture);

    const std::string& Name() const { return name_; }
    void SetName(std::string name) { name_ = std::move(name); }
    // In pixels, which are page units when it is shown at its native size.
    Vector2 Size() const { return size_; }

    // Empty until they are there, and always for what is drawn at run time.
    const sorvane::Picture& Picture() const {
        if (read_) Read();
        return picture_;
    }
    void SetPicture(sorvane::Picture picture);
    // Lets pixels go that can be read again.
    void FreePixels();

    // Left, top, right and bottom: where it is a frame, whose border keeps its size. In its pixels.
    const std::array<float, 4>& Border() const { return border_; }
    void SetBorder(const std::array<float, 4>& border) { border_ = border; }

    // What the painter keeps for this sprite.
    std::shared_ptr<void> DeviceTexture;

private:
    void Read() const;

    std::string name_;
    Vector2 size_;
    mutable std::function<sorvane::Picture()> read_;
    mutable sorvane::Picture picture_;
    std::array<float, 4> border_{};
};

}  // namespace sorvane
