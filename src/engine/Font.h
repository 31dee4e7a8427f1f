#pragma once

#include <cstdint>
#include <filesystem>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>

#include "engine/Geometry.h"
#include "engine/Picture.h"

namespace sorvane {

// The one font of the game, with Chinese and Latin letters. Texts are measured with it in page units,
// the same on every screen, and the painter gets its letters as pictures of the size in pixels.
class Font {
public:
    // The first font file in this folder is the game's, and one with "bold" in its name draws bold letters. Without any, a
    // package of the system brings both.
    static void LookIn(const std::filesystem::path& folder);
    // Chinese letters in the forms that readers of simplified Chinese know, where the font has them.
    static void SetSimplified(bool simplified);
    static Font& Shared();
    // Begins to open the files on a thread of its own: a Chinese font takes longer than a frame.
    static void OpenAhead();
    ~Font();

    // Changes whenever letters may look different from before.
    int Generation() const { return generation_; }

    // Letters that it lacks appear as boxes.
    bool HasAll(std::string_view text) const;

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
    struct Weight;  // one font file

    Font(const std::string& regular, const std::string& bold);
    Weight& In(bool bold) const { return bold && bold_ ? *bold_ : *regular_; }

    std::unique_ptr<Weight> regular_, bold_;  // without the second, bold letters are thickened ones
    float ascent_, lineHeight_;
    int generation_;
    std::unordered_map<uint32_t, float> advances_;
};

}  // namespace sorvane
