#pragma once

#include <SDL.h>

#include <cstring>
#include <optional>
#include <vector>

#include "engine/Geometry.h"

namespace sorvane {

// The triangles that a picture is made of. Tells where the next one looks otherwise.
class LastPicture {
public:
    struct Triangle {
        SDL_Texture* Texture;
        int Glows;
        SDL_Vertex Corners[3];

        bool operator==(const Triangle& other) const { return std::memcmp(this, &other, sizeof(Triangle)) == 0; }
    };

    // The next one takes its place. None where there was no last one: it differs everywhere.
    std::optional<Rect> Change(std::vector<Triangle> next);
    void Forget() { triangles_.clear(); }

private:
    std::vector<Triangle> triangles_;
};

}  // namespace sorvane
