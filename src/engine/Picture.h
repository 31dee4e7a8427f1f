#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "foundation/Vector.h"

namespace sorvane {

// Pixels in memory: red, green, blue and alpha bytes, row by row from the top.
struct Picture {
    int Width = 0, Height = 0;
    std::vector<uint8_t> Pixels;

    bool operator==(const Picture&) const = default;
};

// PNG or JPEG; none for anything else, for damaged data and for more than 8192 pixels a side. All of
// these may run on any thread.
std::optional<Picture> DecodePicture(std::string_view bytes);
// Width and height in pixels, for which the first part of the file is enough.
std::optional<Vector2> ReadPictureSize(std::string_view bytes);
std::string EncodePng(const Picture& picture);

}  // namespace sorvane
