#pragma once

#include <SDL.h>

#include <array>
#include <optional>
#include <vector>

#include "engine/Cutter.h"
#include "engine/LastPicture.h"
#include "engine/Painter.h"
#include "engine/TextureStore.h"

namespace sorvane {

class Camera;
class SceneObject;

// What a painter works with; for its own sources.
struct Painter::Parts {
    static constexpr int kHalvings = 5;

    Parts(Painter& painter, SDL_Renderer* renderer);
    ~Parts();

    // How an object appears: what all above it have done to place and colour.
    struct Look {
        Transform ToPixels;
        Color Tint{1, 1, 1, 1};
    };

    void DrawPage();
    void DrawWorld(Camera& camera);
    void DrawGround(const SceneObject& ground, const Camera& camera, const Transform& toPixels);
    void DrawTree(const SceneObject& object, const Look& above, const SceneObject* layer);
    void DrawChildren(const SceneObject& object, const Look& look);
    bool IsWorld(const SceneObject& object) const;
    // Takes on what an object does to all below it; false when nothing of that can be seen.
    bool Enter(const SceneObject& object, Look& look);
    void Leave(const SceneObject& object);

    void Quad(const TextureStore::Place& place, const Rect& area, const Color& color);
    void Parallelogram(const TextureStore::Place& place, const std::array<Corner, 4>& corners);
    void Shape(const TextureStore::Place& place, std::span<const Corner> corners);
    bool IsTooMuch(const TextureStore::Place& place, float pixels, Vector2 farthest) const;
    TextureStore::Place White() { return Store->White(Batches.empty() ? nullptr : Batches.back().Texture); }
    void Use(SDL_Texture* texture, bool isOpaque);
    // Nothing of what was to be drawn next will be seen.
    void Forget();
    void Flush();
    // The window keeps what is the same as in its last picture.
    void KeepTheSame(const SDL_Rect& page);

    void StartPicture(SDL_Texture* target, Vector2 size);
    bool MemoryIsOutdated() const;
    bool IsEnlarged() const;
    void MakeMemory();
    SDL_Texture* Softened(float blur);
    void Soften(float depth, SDL_Texture* result);
    void FreePage();

    Painter& Self;
    SDL_Surface* Memory = nullptr;  // none: the renderer is another's
    SDL_Renderer* Renderer;
    bool IsSoftware = false;    // it draws without a graphics driver, and has weaknesses of its own
    bool HasChip = false;       // for graphics: a picture costs the machine next to nothing
    bool DrawsChanges = false;  // it paints without a chip into a window that keeps its last picture
    std::optional<TextureStore> Store;

    // What will be drawn next: each batch in one go.
    struct Batch {
        SDL_Texture* Texture;
        bool Glows, IsOpaque;
        size_t First;  // of its indices
    };
    std::vector<Batch> Batches;
    std::vector<SDL_Vertex> Vertices;
    std::vector<int> Indices;
    bool Glows = false;

    LastPicture InWindow;
    uint64_t UploadsInWindow = 0;

    sorvane::Cutter Cutter;
    Look Now;
    float PixelsPerUnit = 1;
    std::vector<const SceneObject*> Worlds;  // of cameras; not part of the page

    // The page is drawn by way of a texture while it has softened backdrops, or fewer pixels than the window.
    SDL_Texture *Page = nullptr, *Small[kHalvings] = {};
    Vector2 PageSize;

    // Each backdrop of the page in turn, kept for as long as the same is drawn beneath it.
    struct Backdrop {
        SDL_Texture* Texture;
        size_t Beneath;
    };
    std::vector<Backdrop> Backdrops;
    size_t NextBackdrop = 0;
    size_t Drawn = 0;  // a hash of all that was drawn since the page was begun
    bool ByTexture = false, NeedsTexture = false;
    int HeldBack = 0;  // pictures in a row, for sprites that are being read
};

}  // namespace sorvane
