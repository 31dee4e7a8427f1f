/*
 * Turns what widgets draw into coloured, textured triangles and hands them to SDL in batches. The
 * drawing methods place their corners with Now and pass them down through Quad, Parallelogram or
 * Shape; Shape has them cut, while Quad writes simple rectangles itself. Everything gathers in
 * Batches, Vertices and Indices until Flush draws and empties them. Use must come before the
 * indices of a piece are added, since a batch notes where its own begin. A backdrop flushes early,
 * because it reads the page as drawn so far. Several steps serve only the renderer in memory and
 * depend on IsSoftware.
 */
#include <SDL.h>

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/Label.h"
#include "engine/PainterParts.h"
#include "engine/TextLayout.h"

// What widgets draw: batches of triangles.

namespace sorvane {

namespace {

constexpr float kLargestLetter = 220;  // in pixels: a rim around a larger one takes a tenth of a second

// Rounds to the nearest step and clamps first, since a float beyond the range of a byte has no
// defined conversion: 0.5 becomes 128, 1.7 becomes 255.
uint8_t ToByte(float part) { return static_cast<uint8_t>(std::clamp(part, 0.0f, 1.0f) * 255 + 0.5f); }
SDL_Color ToSdl(const Color& color) { return {ToByte(color.r), ToByte(color.g), ToByte(color.b), ToByte(color.a)}; }

}  // namespace

// Joins the last batch when texture and glow are the same, and otherwise begins a new one at the
// current end of the indices. One piece that is not opaque makes its whole batch blend.
void Painter::Parts::Use(SDL_Texture* texture, bool isOpaque) {
    if (Batches.empty() || Batches.back().Texture != texture || Batches.back().Glows != Glows)
        Batches.push_back({texture, Glows, isOpaque, Indices.size()});
    else
        Batches.back().IsOpaque &= isOpaque;
}

// The three lists point into each other, batches into indices and indices into vertices, so they
// are emptied together.
void Painter::Parts::Forget() {
    Batches.clear();
    Vertices.clear();
    Indices.clear();
}

void Painter::Parts::Flush() {
    for (size_t i = 0; i < Batches.size(); ++i) {
        const Batch& batch = Batches[i];
        // A batch ends where the next begins: with firsts 0 and 6 and 18 indices, the batches hold
        // 6 and 12.
        const size_t end = i + 1 < Batches.size() ? Batches[i + 1].First : Indices.size();
        // SDL keeps the blend mode with the texture, and two batches may share one, so it is set
        // anew before each draw. Glowing wins over opaque.
        SDL_SetTextureBlendMode(batch.Texture, batch.Glows ? SDL_BLENDMODE_ADD : batch.IsOpaque ? SDL_BLENDMODE_NONE : SDL_BLENDMODE_BLEND);
        SDL_RenderGeometry(Renderer, batch.Texture, Vertices.data(), static_cast<int>(Vertices.size()), &Indices[batch.First],
                           static_cast<int>(end - batch.First));
        // Softened compares this hash to see whether a kept backdrop still fits, so it takes in
        // the order, the extent, the glow and the texture of the batches, and below also every
        // corner.
        if (ByTexture) Drawn = (Drawn + end + batch.Glows) * 31 + std::hash<SDL_Texture*>{}(batch.Texture);
    }
    const std::string_view drawn(reinterpret_cast<const char*>(Vertices.data()), Vertices.size() * sizeof(SDL_Vertex));
    if (ByTexture) Drawn = Drawn * 31 + std::hash<std::string_view>{}(drawn);
    Forget();
}

// Compares the waiting triangles with those of the last picture. Without an answer the whole
// window is cleared and all is drawn; with an empty change, or one outside the page, nothing is;
// otherwise drawing is clipped to what changed. It has to run before Flush, which empties the
// lists.
void Painter::Parts::KeepTheSame(const SDL_Rect& page) {
    std::vector<LastPicture::Triangle> triangles;
    triangles.reserve(Indices.size() / 3);
    // Goes by threes, as every index belongs to a whole triangle, and moves on to the batch in
    // which each triangle lies.
    for (size_t i = 0, batch = 0; i < Indices.size(); i += 3) {
        while (batch + 1 < Batches.size() && Batches[batch + 1].First <= i) ++batch;
        const auto corner = [&](size_t j) { return Vertices[static_cast<size_t>(Indices[i + j])]; };
        triangles.push_back({Batches[batch].Texture, Batches[batch].Glows, {corner(0), corner(1), corner(2)}});
    }
    // A new picture may have the place of another in a texture.
    if (std::exchange(UploadsInWindow, Store->Uploads()) != Store->Uploads()) InWindow.Forget();
    const std::optional<Rect> change = InWindow.Change(std::move(triangles));
    if (!change) return void(SDL_RenderClear(Renderer));
    // Cutting off the fractions must not lose a pixel at either side: from 10.6 with a width of
    // 5.2, the change ends at 15.8, and the widened one goes from 9 to 17.
    const SDL_Rect wide{static_cast<int>(change->x) - 1, static_cast<int>(change->y) - 1, static_cast<int>(change->width) + 3,
                        static_cast<int>(change->height) + 3};
    SDL_Rect part;
    if (change->IsEmpty() || !SDL_IntersectRect(&page, &wide, &part)) return Forget();
    // SDL_RenderClear pays no heed to the clip rectangle, so the changed part is filled as a
    // rectangle instead. The clip stays set for the drawing that follows.
    SDL_RenderSetClipRect(Renderer, &part);
    SDL_RenderFillRect(Renderer, nullptr);
}

// Upright areas begin and end on whole pixels: neighbours meet without a seam.
void Painter::Parts::Quad(const TextureStore::Place& place, const Rect& area, const Color& color) {
    // Upright rectangles that need no cutting take the short way of four corners and six indices;
    // turned, cut or too large ones go on to Parallelogram.
    if (!place.Texture) return;
    const Transform& toPixels = Now.ToPixels;
    // From the upper left and around by way of the upper right. In units y points up, in the
    // texture down, so the upper side is y + height here and part.y below; the two lists must keep
    // the same order.
    Vector2 points[] = {toPixels({area.x, area.y + area.height}), toPixels({area.x + area.width, area.y + area.height}),
                        toPixels({area.x + area.width, area.y}), toPixels({area.x, area.y})};
    if (toPixels.IsUpright())
        for (Vector2& point : points) point = {std::round(point.x), std::round(point.y)};
    const Color tinted = color * Now.Tint;
    const Rect& part = place.Part;
    const Vector2 texture[] = {
        {part.x, part.y}, {part.x + part.width, part.y}, {part.x + part.width, part.y + part.height}, {part.x, part.y + part.height}};

    if (toPixels.IsUpright()) {
        const Rect box = BoxAround({points[0], points[2]});
        if (tinted.a <= 0 || Cutter.Hides(box)) return;
        const bool isOpaque = place.IsOpaque && tinted.a >= 1;
        // An opaque rectangle over all that can be seen makes everything waiting needless. A
        // glowing one does not, as it adds its light to what lies beneath.
        if (isOpaque && !Glows && Cutter.IsAllBehind(box)) Forget();
        if (Cutter.Keeps(box) && !IsTooMuch(place, box.width * box.height, {part.x + part.width, part.y + part.height})) {
            Use(place.Texture, isOpaque);
            // Indices count from the start of all vertices, not from the batch, because Flush
            // hands SDL the whole list each time.
            const int first = static_cast<int>(Vertices.size());
            const SDL_Color sdl = ToSdl(tinted);
            for (int i = 0; i < 4; ++i) Vertices.push_back({{points[i].x, points[i].y}, sdl, {texture[i].x, texture[i].y}});
            Indices.insert(Indices.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
            return;
        }
    }
    std::array<Corner, 4> corners;
    for (size_t i = 0; i < 4; ++i) corners[i] = {points[i], texture[i], tinted};
    Parallelogram(place, corners);
}

// The renderer in memory goes astray where the pixels of two triangles, times the farthest place in their texture, pass 2^29. New ones
// leave such triangles out.
bool Painter::Parts::IsTooMuch(const TextureStore::Place& place, float pixels, Vector2 farthest) const {
    // The limit lies a little below 2^29, which is 536,870,912. An area of 1000 by 600 pixels that
    // reaches to 1024 in its texture gives 614,400,000 and is too much.
    int width = 1, height = 1;
    if (!IsSoftware || SDL_QueryTexture(place.Texture, nullptr, nullptr, &width, &height) != 0) return false;
    return pixels * std::max(farthest.x * static_cast<float>(width), farthest.y * static_cast<float>(height)) > 5e8f;
}

// From the upper left. The renderer in memory gets large ones in quarters: it also miscounts in large triangles that are turned.
void Painter::Parts::Parallelogram(const TextureStore::Place& place, const std::array<Corner, 4>& corners) {
    const Corner& start = corners[0];
    const Vector2 across = corners[1].Position - start.Position, down = corners[3].Position - start.Position;
    const Vector2 right = corners[1].Texture - start.Texture, below = corners[3].Texture - start.Texture;
    // The cross product of two sides is the area of the parallelogram, also when it is turned or
    // mirrored; hence the absolute value.
    const float pixels = std::abs(across.x * down.y - across.y * down.x);
    const Vector2 end = start.Texture + right + below;
    // A mirrored part has its larger coordinate at the start, so both ends are looked at.
    const Vector2 farthest{std::max(start.Texture.x, end.x), std::max(start.Texture.y, end.y)};
    constexpr float largest = 300'000;
    // Also ends the recursion: 1200 by 800 pixels are 960,000 and get divided, their quarters of
    // about 240,000 pass unless their place in the texture is still too much.
    if (!IsSoftware || (pixels <= largest && !IsTooMuch(place, pixels, farthest))) return Shape(place, corners);

    // They meet between two pixels of the texture, and of the page.
    int width = 1, height = 1;
    SDL_QueryTexture(place.Texture, nullptr, nullptr, &width, &height);
    // The share at which a side is cut, on a border between texels: 5 texels are cut after 3, at
    // 0.6. With fewer than 2 there is no such border inside, so the middle is taken.
    const auto half = [](float texels) { return texels < 2 ? 0.5f : std::round(texels / 2) / texels; };
    const float x = half(std::hypot(right.x * static_cast<float>(width), right.y * static_cast<float>(height)));
    const float y = half(std::hypot(below.x * static_cast<float>(width), below.y * static_cast<float>(height)));
    const bool isUpright = across.y == 0 && down.x == 0;
    const auto at = [&](float toRight, float toBelow) {
        // The colour of the first corner goes to all; Quad and DrawBackdrop give all four the
        // same.
        Corner corner{start.Position + across * toRight + down * toBelow, start.Texture + right * toRight + below * toBelow, start.Color};
        // Only the inner cut is rounded, the outer sides stay as they were given. Both neighbours
        // work it out from the same numbers and so meet exactly.
        if (isUpright && toRight == x) corner.Position.x = std::round(corner.Position.x);
        if (isUpright && toBelow == y) corner.Position.y = std::round(corner.Position.y);
        return corner;
    };
    for (const auto& [top, bottom] : {std::pair{0.0f, y}, {y, 1.0f}})
        for (const auto& [left, rest] : {std::pair{0.0f, x}, {x, 1.0f}})
            Parallelogram(place, {at(left, top), at(rest, top), at(rest, bottom), at(left, bottom)});
}

// In memory, SDL fills a rectangle with plain colour when it covers less than one pixel of its texture. Its own sides tell
// which corner gets which end of that pixel: places in the texture may be all but equal.
static void WidenToATexel(std::span<SDL_Vertex> corners, float SDL_FPoint::*axis, float pixels) {
    const auto texture = [axis](const SDL_Vertex& corner) { return corner.tex_coord.*axis; };
    const auto side = [axis](const SDL_Vertex& corner) { return corner.position.*axis; };
    // Works on one axis at a time, and leaves a rectangle alone that covers a full texel on it.
    const auto [low, high] = std::ranges::minmax(corners, {}, texture);
    if ((texture(high) - texture(low)) * pixels >= 1) return;
    const auto [first, last] = std::ranges::minmax(corners, {}, side);
    // When the near side has the higher place in the texture, the picture is mirrored. Differences
    // up to a hundredth of a texel count as none.
    const bool isMirrored = (texture(first) - texture(last)) * pixels > 0.01f;
    // With 64 texels, a part from 12.3 to 12.7 becomes 12.001 to 13.003, just over one texel. A
    // part at the very end, at 64, is moved back to begin in texel 63.
    const float start = std::min(std::floor(texture(low) * pixels), pixels - 1) + 0.001f, middle = (side(first) + side(last)) / 2;
    // Beyond the texture nothing is drawn at all.
    const float end = std::min((start + 1.002f) / pixels, 1.0f);
    for (SDL_Vertex& corner : corners) corner.tex_coord.*axis = (side(corner) > middle) != isMirrored ? end : start / pixels;
}

// In memory, SDL draws every rectangle as if its picture were upright.
static bool IsTurnedByAQuarter(std::span<const SDL_Vertex> corners) {
    // Above zero when a side runs more across than down. The first side has to do the same on the
    // page and in the texture, or the picture is turned; where the texture hardly changes along
    // it, nothing can be told and the answer is no.
    const auto leans = [](SDL_FPoint from, SDL_FPoint to) { return std::abs(to.x - from.x) - std::abs(to.y - from.y); };
    const float side = leans(corners[0].position, corners[1].position), part = leans(corners[0].tex_coord, corners[1].tex_coord);
    return std::abs(part) > 1e-4f && (side > 0) != (part > 0);
}

// The corner between all of them, so that no two triangles make a rectangle.
static SDL_Vertex MiddleOf(std::span<const SDL_Vertex> corners) {
    SDL_Vertex middle{};
    // Divides before adding, so that the sum of four fits into a byte.
    const auto add = [](uint8_t& sum, uint8_t part) { sum = static_cast<uint8_t>(sum + part / 4); };
    for (const SDL_Vertex& corner : corners) {
        middle.position.x += corner.position.x / 4, middle.position.y += corner.position.y / 4;
        middle.tex_coord.x += corner.tex_coord.x / 4, middle.tex_coord.y += corner.tex_coord.y / 4;
        add(middle.color.r, corner.color.r), add(middle.color.g, corner.color.g);
        add(middle.color.b, corner.color.b), add(middle.color.a, corner.color.a);
    }
    return middle;
}

// Corners in pixels, coloured as they are drawn.
void Painter::Parts::Shape(const TextureStore::Place& place, std::span<const Corner> corners) {
    // Stays at 1 by 1 if SDL cannot tell the size, which keeps the divisions below valid.
    int width = 1, height = 1;
    SDL_QueryTexture(place.Texture, nullptr, nullptr, &width, &height);
    // Cuts meet whole pixels but for the last digit, and drawing in memory drops what follows the point.
    const auto whole = [](float pixels) { return std::abs(pixels - std::round(pixels)) < 0.02f ? std::round(pixels) : pixels; };
    // Lifts a place slightly above its texel, so that dropping the fraction cannot land one too
    // low: 12.99 of 64 becomes 13.001, and the end stays at 1.
    const auto part = [&whole](float part, int pixels) {
        return std::min((whole(part * static_cast<float>(pixels)) + 0.001f) / static_cast<float>(pixels), 1.0f);
    };
    for (const Cutter::Shape& piece : Cutter.Cut(corners)) {
        // A piece is opaque only if its picture and each of its corners are; one faded corner
        // makes it blend.
        Use(place.Texture, place.IsOpaque && std::ranges::all_of(piece, [](const Corner& corner) { return corner.Color.a >= 1; }));
        const int first = static_cast<int>(Vertices.size());
        // From the upper left, SDL knows a rectangle when it sees one.
        const auto start = std::ranges::min_element(piece, {}, [](const Corner& corner) { return corner.Position.x + corner.Position.y; });
        for (size_t i = 0; i < piece.size(); ++i) {
            const Corner& corner = piece[(static_cast<size_t>(start - piece.begin()) + i) % piece.size()];
            Vertices.push_back({{whole(corner.Position.x), whole(corner.Position.y)},
                                ToSdl(corner.Color),
                                {part(corner.Texture.x, width), part(corner.Texture.y, height)}});
        }
        if (IsSoftware && piece.size() == 4) {
            const std::span<SDL_Vertex> corners4 = std::span(Vertices).last(4);
            if (IsTurnedByAQuarter(corners4)) {
                // Worked out before it is added: growing the list may move it, and corners4 would
                // then point to old memory.
                const SDL_Vertex middle = MiddleOf(corners4);
                Vertices.push_back(middle);
                // Four triangles around the middle, which has the index first + 4. The steps below
                // are for rectangles and are passed over.
                for (int i = 0; i < 4; ++i) Indices.insert(Indices.end(), {first + i, first + (i + 1) % 4, first + 4});
                continue;
            }
            WidenToATexel(corners4, &SDL_FPoint::x, static_cast<float>(width));
            WidenToATexel(corners4, &SDL_FPoint::y, static_cast<float>(height));
        }
        // A fan from the first corner: five corners give 0 1 2, 0 2 3 and 0 3 4.
        for (int i = 2; i < static_cast<int>(piece.size()); ++i) Indices.insert(Indices.end(), {first, first + i - 1, first + i});
    }
}

void Painter::DrawSprite(Sprite& sprite, const Rect& part, const Rect& area, const Color& color) {
    TextureStore::Place place = parts_->Store->Find(sprite);
    const Rect& whole = place.Part;
    // Scales the part into the sprite's own place in its texture: with a place from 0.5 and 0.25
    // wide, the right half begins at 0.625 and is 0.125 wide.
    place.Part = {whole.x + part.x * whole.width, whole.y + part.y * whole.height, part.width * whole.width, part.height * whole.height};
    parts_->Quad(place, area, color);
}

// White is asked for with the texture of the last batch in mind; if it is found there, the area
// needs no batch of its own.
void Painter::DrawArea(const Rect& area, const Color& color) { parts_->Quad(parts_->White(), area, color); }

void Painter::DrawTriangles(Sprite* sprite, std::span<const Corner> corners) {
    const TextureStore::Place place = sprite ? parts_->Store->Find(*sprite) : parts_->White();
    if (!place.Texture) return;
    // One or two corners left over at the end are not drawn.
    for (size_t i = 0; i + 2 < corners.size(); i += 3) {
        Corner placed[3];
        for (size_t j = 0; j < 3; ++j) {
            const Corner& corner = corners[i + j];
            placed[j] = {parts_->Now.ToPixels(corner.Position),
                         {place.Part.x + corner.Texture.x * place.Part.width, place.Part.y + corner.Texture.y * place.Part.height},
                         corner.Color * parts_->Now.Tint};
        }
        parts_->Shape(place, placed);
    }
}

void Painter::SetGlows(bool glows) { parts_->Glows = glows; }

void Painter::DrawBackdrop(const Rect& area, float blur, const Color& color) {
    Parts& parts = *parts_;
    // A page drawn straight to its target cannot be read back, so the need is only noted and
    // nothing is drawn.
    parts.NeedsTexture = true;
    if (!parts.ByTexture) return;
    const Transform& toPixels = parts.Now.ToPixels;
    SDL_Texture* softened = parts.Softened(blur);
    // A light blur lets the sharp picture shine through.
    Color tinted = color * parts.Now.Tint;
    // Up to a blur of 1 the backdrop fades in: 0.4 gives four tenths of its alpha.
    tinted.a *= std::min(blur, 1.0f);
    std::array<Corner, 4> corners;
    const Vector2 points[] = {
        {area.x, area.y + area.height}, {area.x + area.width, area.y + area.height}, {area.x + area.width, area.y}, {area.x, area.y}};
    for (size_t i = 0; i < 4; ++i) {
        // The place on the page is also the place in the softened copy, so the blur lies exactly
        // over what it was made from.
        const Vector2 pixel = toPixels(points[i]);
        corners[i] = {pixel, {pixel.x / parts.PageSize.x, pixel.y / parts.PageSize.y}, tinted};
    }
    parts.Parallelogram({softened}, corners);
}

// What was drawn so far. While a dialog comes up over a page at rest, that is done once.
SDL_Texture* Painter::Parts::Softened(float blur) {
    // The page must hold all that lies beneath before it is copied, and only flushing brings Drawn
    // up to date.
    Flush();
    // Between 0.6 and 3.5, so Soften goes no deeper than 4, the last of the kHalvings textures.
    const float depth = std::clamp(blur, 0.1f, 3.0f) + 0.5f;
    const size_t beneath = (Drawn + Store->Uploads()) * 31 + std::hash<float>{}(depth);
    // The inverted hash differs from the one it is compared with below, so a new backdrop is
    // always softened once.
    if (NextBackdrop == Backdrops.size())
        Backdrops.push_back({Store->MakeTarget(static_cast<int>(PageSize.x) / 2, static_cast<int>(PageSize.y) / 2), ~beneath});
    Backdrop& backdrop = Backdrops[NextBackdrop++];
    if (std::exchange(backdrop.Beneath, beneath) != beneath) Soften(depth, backdrop.Texture);
    return backdrop.Texture;
}

// The page halved again and again and brought back to half its size. The smallest copy counts in part, so
// that a blur can grow without steps.
void Painter::Parts::Soften(float depth, SDL_Texture* result) {
    SDL_Rect clip;
    // Changing the render target loses the clip rectangle, so it is kept here and set again at the
    // end.
    SDL_RenderGetClipRect(Renderer, &clip);
    const auto copy = [this](SDL_Texture* from, SDL_Texture* to, float alpha) {
        SDL_SetRenderTarget(Renderer, to);
        SDL_SetTextureColorMod(from, 255, 255, 255);  // drawing triangles leaves its colour behind
        SDL_SetTextureAlphaMod(from, ToByte(alpha));
        SDL_SetTextureBlendMode(from, alpha < 1 ? SDL_BLENDMODE_BLEND : SDL_BLENDMODE_NONE);
        SDL_RenderCopy(Renderer, from, nullptr, nullptr);
    };
    const int deepest = static_cast<int>(std::ceil(depth));
    for (int i = 0; i <= deepest; ++i) copy(i == 0 ? Page : Small[i - 1], Small[i], 1);
    // A depth of 2.3 goes down to Small[3], which is laid over Small[2] with an alpha of 0.3; the
    // others replace what they are copied onto. Just above 2 that share is near 0, so the next
    // level comes in unnoticed.
    for (int i = deepest; i > 0; --i) copy(Small[i], Small[i - 1], i == deepest ? depth - static_cast<float>(deepest - 1) : 1);
    copy(Small[0], result, 1);
    SDL_SetRenderTarget(Renderer, Page);
    SDL_RenderSetClipRect(Renderer, &clip);
}

void Painter::DrawLabel(const Label& label, const Rect& area, const Outline* outline) {
    Parts& parts = *parts_;
    const TextLayout& text = label.Lines();
    const Transform& toPixels = parts.Now.ToPixels;
    // Letters are drawn as large as they appear, in steps, so that growing ones do not fill the store.
    const float scale = std::sqrt(std::abs(toPixels.a * toPixels.d - toPixels.b * toPixels.c)) / parts.PixelsPerUnit;
    // Something squeezed to nothing cannot be seen, and zero has no logarithm.
    if (scale <= 0) return;
    // Steps of half a power of two, from a sixteenth to four times: a scale of 1.1 is drawn at 1,
    // one of 1.3 at about 1.41.
    const float density = parts.PixelsPerUnit * std::exp2(std::clamp(std::round(std::log2(scale) * 2), -8.0f, 4.0f) / 2);
    const bool exact = toPixels.IsUpright() && toPixels.a == density && toPixels.d == -density;

    const auto align = [](TextAlign where, float room) {
        return where == TextAlign::Start ? 0 : where == TextAlign::Middle ? room / 2 : room;
    };
    const float top = area.y + area.height - align(label.Up(), area.height - text.Size.y);
    const auto draw = [&](const Color* rim) {
        size_t first = 0;
        for (const TextLayout::Line& line : text.Lines) {
            const float left = area.x + align(label.Across(), area.width - line.Width), base = top - line.Baseline;
            for (; first < line.End; ++first) {
                const TextLayout::Letter& letter = text.Letters[first];
                // Larger ones, as while a banner grows, are stretched.
                const float fineness = std::min(density, kLargestLetter / letter.Size);
                const int pixels = std::max(1, static_cast<int>(std::round(letter.Size * fineness)));
                const int width = rim ? std::max(1, static_cast<int>(std::round(letter.Size * fineness * 0.07f))) : 0;
                const TextureStore::Letter& drawn = parts.Store->FindLetter(letter.Code, pixels, letter.Bold, width);
                if (!drawn.Where.Texture) continue;
                Color color = rim ? *rim : label.Color();
                if (!rim && letter.Color) color = TagColor(*letter.Color, color);
                // The rim fades along with its label, but takes no colour from tags.
                if (rim) color.a *= label.Color().a;
                Vector2 pen{left + letter.X, base};
                if (exact) {  // on whole pixels, so that letters stay sharp
                    // Rounds on the page and goes back to units, because Quad will apply the same
                    // transform again.
                    const Vector2 pixel = toPixels(pen);
                    pen = {(std::round(pixel.x) - toPixels.tx) / toPixels.a, (std::round(pixel.y) - toPixels.ty) / toPixels.d};
                }
                parts.Quad(drawn.Where,
                           {pen.x + drawn.Corner.x / fineness, pen.y - (drawn.Corner.y + drawn.Size.y) / fineness, drawn.Size.x / fineness,
                            drawn.Size.y / fineness},
                           color);
            }
        }
    };
    // All rims come before all letters, or the rim of one would cover the letter before it.
    if (outline && outline->Enabled()) {
        const Color rim = outline->Color();
        draw(&rim);
    }
    draw(nullptr);
}

}  // namespace sorvane
