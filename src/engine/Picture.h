#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace sorvane {

// Pixels in memory: red, green, blue and alpha bytes, row by row from the top.
struct Picture {
    int Width = 0, Height = 0;
    std::vector<uint8_t> Pixels;

    bool operator==(const Picture&) const = default;
};

// PNG or JPEG; none for anything else and for damaged data. Both may run on any thread.
std::optional<Picture> DecodePicture(std::string_view bytes);
std::string EncodePng(const Picture& picture);

}  // namespace sorvane
