#pragma once

#include <cstdint>
#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/Geometry.h"
#include "engine/Picture.h"

struct SDL_Renderer;
struct SDL_Texture;

namespace sorvane {

class Sprite;

// The painter's pictures on the graphics device. Letters and small sprites share large sheets, so that
// most of a page is drawn at once. What was not drawn for the longest time makes room for others.
class TextureStore {
public:
    // A part of a texture, given 0..1 from its upper left.
    struct Place {
        SDL_Texture* Texture = nullptr;
        Rect Part;
        bool IsOpaque = false;  // nothing shines through any of it
    };

    // One that lasts lets go of the sprites' pixels once it has them, and leaves it to workers to read them.
    TextureStore(SDL_Renderer* renderer, bool lasts);
    ~TextureStore();

    // Before each picture. Makes room when there is too much; places found before are void.
    void Tidy();

    // No texture while the sprite has no pixels.
    Place Find(Sprite& sprite);
    // A white spot, in the given texture if that has one.
    Place White(SDL_Texture* preferred);

    struct Sheet;
    struct Letter {
        Place Where;
        Vector2 Corner, Size;  // as seen from the pen, in pixels, y down
        Sheet* On = nullptr;
    };
    const Letter& FindLetter(char32_t code, int pixels, bool bold, int rim);

    // One that can be drawn into; it keeps the sprite's size in pixels.
    SDL_Texture* Target(Sprite& sprite);
    SDL_Texture* MakeTarget(int width, int height, uint32_t format = 0);

    // Grows whenever a texture gets a new picture.
    uint64_t Uploads() const { return uploads_; }

private:
    struct Kept;

    void Upload(SDL_Texture* texture, int x, int y, const Picture& picture);
    // On the newest sheet.
    Place Add(const Picture& picture);
    void AddSheet();
    void DropSheets();
    void DropLargeOnes();

    SDL_Renderer* renderer_;
    bool lasts_;
    uint64_t uploads_ = 0, picture_ = 0;
    // Ends with the renderer. Sprites live longer and must not touch their textures then.
    std::shared_ptr<int> life_;
    std::vector<std::shared_ptr<Sheet>> sheets_;
    std::vector<std::weak_ptr<Kept>> large_;  // sprites with a texture of their own
    std::unordered_map<uint64_t, Letter> letters_;
};

}  // namespace sorvane
