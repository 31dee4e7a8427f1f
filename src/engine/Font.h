#pragma once

#include <cstdint>
#include <filesystem>
#include <string>
#include <unordered_map>

#include "engine/Geometry.h"
#include "engine/Picture.h"

struct _TTF_Font;

namespace sorvane {

// The one font of the game, with Chinese and Latin letters. Texts are measured with it in page units,
// the same on every screen, and the painter gets its letters as pictures of the size in pixels.
class Font {
public:
    // The first font file in this folder is the game's. Without one, a package of the system brings it.
    static void LookIn(const std::filesystem::path& folder);
    static Font& Shared();
    ~Font();

    // For letters of size 1.
    float Advance(char32_t letter, bool bold);
    float Ascent() const { return ascent_; }
    float LineHeight() const { return lineHeight_; }

    struct Drawn {
        sorvane::Picture Picture;  // white
        Vector2 Corner;            // its upper left, seen from the pen on the base line, in pixels, y down
    };
    // With a rim it is thicker by so many pixels on every side, to lie below the letter itself.
    Drawn Draw(char32_t letter, int pixels, bool bold, int rim);

private:
    explicit Font(const std::string& path);

    _TTF_Font *measured_, *drawn_;
    float ascent_, lineHeight_;
    std::unordered_map<uint32_t, float> advances_;
};

}  // namespace sorvane
