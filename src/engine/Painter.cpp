/*
 * Draws the page with SDL, into a window or, without a renderer, into a surface in memory. Draw
 * runs DrawPage, which first paints the worlds of the cameras into their own targets and then the
 * canvas layers, straight to the output or by way of the Page texture. DrawTree walks the objects
 * below a layer; Enter and Leave bracket each one, handing down place and tint and keeping the
 * masks stacked in Cutter. Parts holds what these steps share, such as ByTexture, NeedsTexture and
 * the list of worlds.
 */
#include "engine/Painter.h"

#include <SDL_opengl.h>
#include <malloc.h>

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "engine/Button.h"
#include "engine/Camera.h"
#include "engine/Canvas.h"
#include "engine/Engine.h"
#include "engine/FadeGroup.h"
#include "engine/FileSprite.h"
#include "engine/Image.h"
#include "engine/LayoutGroup.h"
#include "engine/Mask.h"
#include "engine/PainterParts.h"
#include "engine/RunStep.h"
#include "engine/SceneObject.h"
#include "engine/Screen.h"

namespace sorvane {

namespace {

// Some drivers have no chip and paint with the machine's own cores.
bool HasNoChip() {
    const auto getString = reinterpret_cast<const GLubyte*(APIENTRY*)(GLenum)>(SDL_GL_GetProcAddress("glGetString"));
    const GLubyte* text = getString ? getString(GL_RENDERER) : nullptr;
    // When there is no such function or no answer, the name is empty and a chip is assumed.
    const std::string_view name = text ? reinterpret_cast<const char*>(text) : "";
    return name.starts_with("llvmpipe") || name.starts_with("softpipe");
}

// Whether a window's last picture is where the next one is drawn.
bool KeepsPictures(SDL_Renderer* renderer) {
    // Two shades are shown one after the other. If the picture stays in place, the corner still
    // reads 2 after the second was presented; a renderer that swaps between buffers may give the
    // older 1 or something else. A failed read counts as no.
    uint8_t seen[4] = {};
    for (const uint8_t shade : {1, 2}) {
        SDL_SetRenderDrawColor(renderer, shade, shade, shade, 255);
        SDL_RenderClear(renderer);
        SDL_RenderPresent(renderer);
    }
    constexpr SDL_Rect corner{0, 0, 1, 1};
    return SDL_RenderReadPixels(renderer, &corner, SDL_PIXELFORMAT_RGBA32, seen, 4) == 0 && seen[0] == 2;
}

}  // namespace

Painter::Painter(SDL_Renderer* renderer) : parts_(std::make_unique<Parts>(*this, renderer)) {}
Painter::~Painter() = default;

Painter::Parts::Parts(Painter& painter, SDL_Renderer* renderer) : Self(painter), Renderer(renderer) {
    if (renderer)
        Store.emplace(renderer, true);
    else
        MakeMemory();
    SDL_RendererInfo info{};
    SDL_GetRendererInfo(Renderer, &info);
    IsSoftware = info.flags & SDL_RENDERER_SOFTWARE;
    Cutter.SetInSteps(IsSoftware);
    HasChip = !IsSoftware && !HasNoChip();
    // KeepsPictures comes last because it really presents two nearly black pictures; the other
    // conditions spare most renderers that.
    DrawsChanges = !IsSoftware && !HasChip && KeepsPictures(Renderer);
    // It makes pictures as large as the page while it draws. Room for them is kept: new room is slow.
    if (IsSoftware && !Memory) mallopt(M_MMAP_THRESHOLD, 16 << 20), mallopt(M_TRIM_THRESHOLD, 16 << 20);
}

Painter::Parts::~Parts() {
    // Textures belong to the renderer, and the software renderer draws into the surface, so they
    // go in this order. A renderer that was handed in is left to its owner.
    Store.reset();
    FreePage();
    if (!Memory) return;
    SDL_DestroyRenderer(Renderer);
    SDL_FreeSurface(Memory);
}

void Painter::Parts::FreePage() {
    // Page stands for the whole set: DrawPage makes the small textures together with it, so
    // without a Page there is nothing to free.
    if (!Page) return;
    SDL_DestroyTexture(std::exchange(Page, nullptr));
    for (SDL_Texture* texture : Small) SDL_DestroyTexture(texture);
    for (const Backdrop& backdrop : Backdrops) SDL_DestroyTexture(backdrop.Texture);
    Backdrops.clear();
}

bool Painter::Parts::MemoryIsOutdated() const {
    const Vector2 pixels = TheEngine().Screen.Pixels();
    // Cut to whole numbers just as MakeMemory does it; otherwise a size with a fraction would
    // never match, and each Draw would build everything again.
    return Memory && (Memory->w != static_cast<int>(pixels.x) || Memory->h != static_cast<int>(pixels.y));
}

bool Painter::Parts::IsEnlarged() const {
    int width = 0, height = 0;
    return SDL_GetRendererOutputSize(Renderer, &width, &height) == 0 && static_cast<float>(width) > TheEngine().Screen.Pixels().x;
}

void Painter::Parts::MakeMemory() {
    const Vector2 pixels = TheEngine().Screen.Pixels();
    Memory = SDL_CreateRGBSurfaceWithFormat(0, static_cast<int>(pixels.x), static_cast<int>(pixels.y), 32, SDL_PIXELFORMAT_RGBA32);
    Renderer = Memory ? SDL_CreateSoftwareRenderer(Memory) : nullptr;
    if (!Renderer) throw std::runtime_error(std::string("cannot draw in memory: ") + SDL_GetError());
    Store.emplace(Renderer, false);
}

double Painter::Calm() const { return parts_->DrawsChanges ? 0.03 : parts_->IsSoftware && !parts_->Memory ? 0.15 : 0; }

float Painter::BreathingSteps(bool isTouched) const {
    const Parts& parts = *parts_;
    if (parts.NextBackdrop > 0) return 0;  // what is softened again with each picture costs more than the rest of it
    if (isTouched || parts.HasChip || parts.Memory) return Display::BreathingSteps(isTouched);
    constexpr float largest = 360 * 640;  // in pixels: the machine itself paints each
    const Vector2 pixels = TheEngine().Screen.Pixels();
    // The limit is 230,400 pixels: a page of 360 by 640 still gets 2 steps, one of 720 by 1280
    // gets none. A window painted by SDL's software renderer gets none at any size, because
    // DrawsChanges is false for it.
    return parts.DrawsChanges && pixels.x * pixels.y <= largest ? 2 : 0;
}

void Painter::DrawAnew() { parts_->InWindow.Forget(); }

void Painter::Draw(SceneObject&) {
    // This replaces all parts, so it must come before the reference below is taken.
    if (parts_->MemoryIsOutdated()) parts_ = std::make_unique<Parts>(*this, nullptr);
    Parts& parts = *parts_;
    parts.Store->Tidy();
    // A page turns out to need a texture of its own only while it is drawn; then it is begun anew.
    parts.NeedsTexture = false;
    parts.ByTexture |= parts.IsEnlarged();
    parts.DrawPage();
    if (parts.NeedsTexture && !parts.ByTexture) {
        parts.ByTexture = true;
        parts.DrawPage();
    }
    if (parts.ByTexture) {
        // The copy covers what InWindow remembers of the window, so the next direct drawing must
        // not build on it.
        parts.InWindow.Forget();
        SDL_SetRenderTarget(parts.Renderer, nullptr);
        SDL_SetTextureBlendMode(parts.Page, SDL_BLENDMODE_NONE);
        SDL_RenderCopy(parts.Renderer, parts.Page, nullptr, nullptr);
    }
    // A page that needed the texture starts with it next time, which spares the attempt that would
    // be thrown away. Once a page does without, the next one is drawn directly again.
    parts.ByTexture = parts.NeedsTexture;
    // A page comes up with all its pictures, or soon without them.
    constexpr int longestWait = 6;
    // HeldBack counts from 0, so up to six pages in a row are withheld and the seventh is shown
    // regardless. PageChanged asks for the next attempt. Memory is not held back.
    if (!parts.Memory && FileSprite::IsSomeAwaited() && parts.HeldBack++ < longestWait) return TheEngine().PageChanged();
    parts.HeldBack = 0;
    SDL_RenderPresent(parts.Renderer);
}

Picture Painter::Capture() {
    Parts& parts = *parts_;
    const Vector2 pixels = TheEngine().Screen.Pixels();
    Picture picture{static_cast<int>(pixels.x), static_cast<int>(pixels.y), {}};
    picture.Pixels.resize(static_cast<size_t>(picture.Width) * static_cast<size_t>(picture.Height) * 4);
    // In memory this reads what the last Draw left there and paints nothing itself. For a window
    // the page is drawn into the texture, which stays the render target until it has been read.
    // ByTexture remains set, so the next Draw also goes by way of the texture.
    if (!parts.Memory) {  // what a window shows cannot be read back
        parts.ByTexture = true;
        parts.DrawPage();
    }
    SDL_RenderReadPixels(parts.Renderer, nullptr, SDL_PIXELFORMAT_RGBA32, picture.Pixels.data(), picture.Width * 4);
    if (!parts.Memory) SDL_SetRenderTarget(parts.Renderer, nullptr);
    return picture;
}

void Painter::Parts::DrawPage() {
    const Screen& screen = TheEngine().Screen;
    const Vector2 pixels = screen.Pixels(), corner = screen.Corner(), size = screen.Size();
    PixelsPerUnit = screen.PixelsPerUnit();
    Drawn = Store->Uploads();
    NextBackdrop = 0;

    const std::vector<Camera*> cameras = Camera::WithWorlds();
    // All worlds are listed before the first is drawn, because DrawTree looks in this list to
    // leave them out. They are painted ahead of the page, so that what shows them has this frame's
    // picture.
    Worlds.clear();
    for (const Camera* camera : cameras) Worlds.push_back(camera->World());
    for (Camera* camera : cameras)
        if (camera->Enabled() && camera->Target() && camera->Object().ShownInTree()) DrawWorld(*camera);

    if (ByTexture && (!Page || PageSize != pixels)) {
        FreePage();
        // Made like the window, it is enlarged into it at once.
        SDL_Window* window = IsEnlarged() ? SDL_RenderGetWindow(Renderer) : nullptr;
        Page = Store->MakeTarget(static_cast<int>(pixels.x), static_cast<int>(pixels.y), window ? SDL_GetWindowPixelFormat(window) : 0);
        // For a page of 1080 by 1920 the first is 540 by 960, and each further one has half the
        // sides of the one before.
        for (int i = 0; i < kHalvings; ++i)
            Small[i] = Store->MakeTarget(static_cast<int>(pixels.x) >> (i + 1), static_cast<int>(pixels.y) >> (i + 1));
        PageSize = pixels;
    }
    StartPicture(ByTexture ? Page : nullptr, pixels);

    const float scale = PixelsPerUnit;
    const SDL_Rect area{static_cast<int>(std::floor(corner.x)), static_cast<int>(std::floor(corner.y)),
                        static_cast<int>(std::ceil(size.x * scale)), static_cast<int>(std::ceil(size.y * scale))};
    SDL_RenderSetClipRect(Renderer, &area);
    // Units count upwards and pixels downwards, hence the negative scale. With 1280 pixels in
    // height, a corner at 40 and a scale of 2, y = 0 falls on row 1240 and y = 100 on row 1040.
    const Look page{{scale, 0, 0, -scale, corner.x, pixels.y - corner.y}, {1, 1, 1, 1}};
    for (const SceneObject* layer : sorvane::Canvas::Layers()) {
        std::vector<const SceneObject*> above;
        for (const SceneObject* object = layer->Parent(); object; object = object->Parent()) above.push_back(object);
        Look look = page;
        size_t entered = 0;
        bool seen = std::none_of(above.begin(), above.end(), [this](const SceneObject* object) { return IsWorld(*object); });
        while (seen && entered < above.size()) seen = Enter(*above[above.size() - ++entered], look);
        if (seen) DrawTree(*layer, look, layer);
        while (entered > 0) Leave(*above[above.size() - entered--]);
    }
    if (NeedsTexture && !ByTexture) Forget();  // it is begun anew
    if (DrawsChanges && !ByTexture) KeepTheSame(area);
    Flush();
    SDL_RenderSetClipRect(Renderer, nullptr);
}

void Painter::Parts::DrawWorld(Camera& camera) {
    InWindow.Forget();  // what shows this world is the same, and looks otherwise
    const Vector2 size = camera.Target()->Size(), page = TheEngine().Screen.Size();
    const float scale = size.y / page.y;
    StartPicture(Store->Target(*camera.Target()), size);
    // The page fills the target's height and is centred across it. A target of 512 by 512 and a
    // page of 720 by 1280 give a scale of 0.4, a width of 288 and thus an offset of 112.
    const Transform toPixels{scale, 0, 0, -scale, (size.x - page.x * scale) / 2, size.y};
    if (const SceneObject* ground = camera.World()->Child("Ground"); ground && ground->Shown()) DrawGround(*ground, camera, toPixels);
    // Each object is passed as its own layer, so that DrawTree doesn't skip it if it has a canvas.
    for (const SceneObject* object : camera.Objects()) DrawTree(*object, {toPixels * camera.PlaneOf(*object)}, object);
    Flush();
}

// In small pieces: each one alone is too flat to show that textures know no distance.
void Painter::Parts::DrawGround(const SceneObject& ground, const Camera& camera, const Transform& toPixels) {
    const auto* image = ground.Get<Image>();
    if (!image || !image->Drawn()) return;
    constexpr int pieces = 24;
    const Vector3 place = ground.LocalPosition();
    const Rect area = ground.LocalRect();
    Corner corners[pieces + 1][pieces + 1];
    bool seen[pieces + 1][pieces + 1];
    for (int row = 0; row <= pieces; ++row)
        for (int column = 0; column <= pieces; ++column) {
            const float across = static_cast<float>(column) / pieces, down = static_cast<float>(row) / pieces;
            const Vector2 scale = ground.Scale();
            // The rectangle is laid flat, its y becoming the world's z. Row 0 is its top edge,
            // where the picture's top belongs, so z falls as the row grows.
            const Vector3 point = camera.WorldToScreenPoint(
                {place.x + (area.x + across * area.width) * scale.x, place.y, place.z + (area.y + (1 - down) * area.height) * scale.y});
            corners[row][column] = {{point.x, point.y}, {across, down}, image->Color()};
            seen[row][column] = point.z > 0.1f;
        }
    std::vector<Corner> triangles;
    for (int row = 0; row < pieces; ++row)
        for (int column = 0; column < pieces; ++column) {
            // A piece goes as a whole when even one of its corners has a z of 0.1 or less, since
            // such a point has no usable place on the screen.
            if (!seen[row][column] || !seen[row][column + 1] || !seen[row + 1][column] || !seen[row + 1][column + 1]) continue;
            const Corner &a = corners[row][column], &b = corners[row][column + 1], &c = corners[row + 1][column + 1],
                         &d = corners[row + 1][column];
            triangles.insert(triangles.end(), {a, b, c, a, c, d});
        }
    Now = {toPixels};
    Self.DrawTriangles(image->Sprite(), triangles);
}

void Painter::Parts::StartPicture(SDL_Texture* target, Vector2 size) {
    SDL_SetRenderTarget(Renderer, target);
    // Targets other than the page start transparent, so that what lies behind shows where nothing
    // is painted. Page and window start opaque black, except that a window which keeps its picture
    // isn't cleared, as only changes are drawn over it.
    SDL_SetRenderDrawColor(Renderer, 0, 0, 0, target && target != Page ? 0 : 255);
    if (target || !DrawsChanges) SDL_RenderClear(Renderer);
    Cutter.Start({0, 0, size.x, size.y});
    // Without a graphics driver, SDL draws what reaches beyond the picture by way of a copy.
    if (IsSoftware && !Memory) Cutter.Add({}, {0, 0, size.x, size.y}, {});
}

bool Painter::Parts::IsWorld(const SceneObject& object) const { return std::find(Worlds.begin(), Worlds.end(), &object) != Worlds.end(); }

// Turns the parent's look into the object's own, in place, and tells whether anything of it can be
// seen. Its mask is added even when the answer is no, so a Leave must follow each Enter.
bool Painter::Parts::Enter(const SceneObject& object, Look& look) {
    look.ToPixels = look.ToPixels * object.ToParent();
    const Mask* mask = nullptr;
    for (const auto& behaviour : object.Behaviours()) {
        if (behaviour->AsWidget()) continue;
        if (const auto* group = dynamic_cast<const FadeGroup*>(behaviour.get())) {
            look.Tint.a *= group->Alpha();
        } else if (const auto* button = dynamic_cast<const Button*>(behaviour.get())) {
            look.Tint = look.Tint * button->Tint();
            if (const float scale = button->PressScale(); scale != 1) {
                const Vector2 middle = object.LocalRect().Center();
                // Scales about the middle: with a scale of 0.9 and the middle at 100, the offset
                // is 10, so 100 stays at 100 and 0 moves to 10.
                look.ToPixels = look.ToPixels * Transform{scale, 0, 0, scale, middle.x * (1 - scale), middle.y * (1 - scale)};
            }
        } else if (const auto* found = dynamic_cast<const Mask*>(behaviour.get())) {
            mask = found;
        }
    }
    // Added after the loop, so that a pressed button shrinks the mask too, whichever of them comes
    // first on the object. Of several masks the last counts, which suits Leave, as it removes one.
    if (mask) Cutter.Add(look.ToPixels, object.LocalRect(), mask->Softness());
    return look.Tint.a > 0 && !Cutter.Seen().IsEmpty();
}

void Painter::Parts::Leave(const SceneObject& object) {
    if (object.Get<Mask>()) Cutter.Remove();
}

void Painter::Parts::DrawTree(const SceneObject& object, const Look& above, const SceneObject* layer) {
    // Both returns come before Enter, so they need no Leave.
    if (!object.Shown() || IsWorld(object)) return;
    // A canvas further down is a layer of its own and gets its turn in DrawPage; drawn here as
    // well, it would appear twice.
    if (&object != layer && object.Get<sorvane::Canvas>()) return;
    Look look = above;
    if (Enter(object, look)) {
        for (const auto& behaviour : object.Behaviours()) {
            const Widget* widget = behaviour->AsWidget();
            if (!widget || !widget->Drawn()) continue;
            Now = look;
            RunStep("the painting", &object, [&] { widget->Paint(Self); });
        }
        // Children come after the object's own widgets and so lie over them.
        DrawChildren(object, look);
    }
    Leave(object);
}

// A long list knows which of its rows are in sight.
void Painter::Parts::DrawChildren(const SceneObject& object, const Look& look) {
    constexpr int longList = 24;
    const int count = object.ChildCount();
    // From 25 children on, a settled group is asked for its visible rows. Only two opposite
    // corners of the visible area are taken back into the object's units, which gives the right
    // box only while nothing is turned; in other cases all children are walked.
    if (const auto* group = count > longList && look.ToPixels.IsUpright() ? object.Get<LayoutGroup>() : nullptr;
        group && group->IsSettled()) {
        const Transform back = look.ToPixels.Inverse();
        const Rect& seen = Cutter.Seen();
        for (const LayoutGroup::Row& row :
             group->RowsIn(BoxAround({back({seen.x, seen.y}), back({seen.x + seen.width, seen.y + seen.height})})))
            DrawTree(*row.Object, look, nullptr);
        return;
    }
    for (int i = 0; i < count; ++i) DrawTree(*object.Child(i), look, nullptr);
}

}  // namespace sorvane
