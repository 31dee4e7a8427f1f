/*
 * Puts pictures and letters into textures of one renderer. Letters and small pictures share
 * sheets, and new ones go to the last sheet; larger pictures have a texture of their own, as do
 * sprites that are drawn into. A sprite holds a Kept that says where its pixels are, and Find
 * uploads them again when the sheet behind it has gone. Tidy counts the pictures and destroys
 * textures once the limits are passed, so places handed out before it may no longer hold.
 */
#include "engine/TextureStore.h"

#include <SDL.h>

#include <algorithm>
#include <array>
#include <optional>
#include <stdexcept>

#include "engine/FileSprite.h"
#include "engine/Font.h"
#include "engine/Sprite.h"

namespace sorvane {

namespace {

constexpr int kSheetWidth = 2048, kSheetHeight = 1024, kLargestInSheet = 320;
// Beyond these, what the last picture did not need goes; sheets beyond the limit go even so.
constexpr size_t kMostSheets = 3, kLimitOfSheets = 5;
constexpr int64_t kMostLargePixels = 8'000'000;
constexpr int kWhiteSize = 4;

// The picture with a border of one pixel that repeats its edge.
Picture WithBorder(const Picture& picture) {
    // Linear filtering reads a little beyond a picture's edge; with the border it meets the same
    // colours there instead of a neighbour's.
    Picture wide{picture.Width + 2, picture.Height + 2, {}};
    wide.Pixels.resize(static_cast<size_t>(wide.Width * wide.Height) * 4);
    const size_t row = static_cast<size_t>(picture.Width) * 4;
    for (int y = 0; y < wide.Height; ++y) {
        const uint8_t* from = &picture.Pixels[static_cast<size_t>(std::clamp(y - 1, 0, picture.Height - 1)) * row];
        uint8_t* to = &wide.Pixels[static_cast<size_t>(y) * (row + 8)];
        std::copy_n(from, 4, to);
        std::copy_n(from, row, to + 4);
        std::copy_n(from + row - 4, 4, to + 4 + row);
    }
    return wide;
}

bool IsOpaque(const Picture& picture) {
    for (size_t i = 3; i < picture.Pixels.size(); i += 4)
        if (picture.Pixels[i] != 255) return false;
    return true;
}

}  // namespace

// A sheet, filled from the top.
struct TextureStore::Sheet {
    static constexpr int kStrip = 4;

    SDL_Texture* Texture = nullptr;
    std::array<int, kSheetWidth / kStrip> Taken{};  // down to where, in each strip
    uint64_t LastDrawn = 0;

    // The highest place for a picture of this size; none when it is full.
    std::optional<SDL_Point> Take(int width, int height);
};

// What a sprite holds for the store.
struct TextureStore::Kept {
    std::weak_ptr<int> Store;
    Sprite* Of = nullptr;
    std::weak_ptr<Sheet> On;  // none: it has the texture for itself
    Place Where;
    uint64_t LastDrawn = 0;
    int64_t Pixels = 0;

    ~Kept() {
        // Pixels is above 0 only where the texture belongs to this one sprite; a sheet's texture
        // belongs to the store.
        if (Pixels > 0 && !Store.expired()) SDL_DestroyTexture(Where.Texture);
    }
};

TextureStore::TextureStore(SDL_Renderer* renderer, bool lasts) : renderer_(renderer), lasts_(lasts), life_(std::make_shared<int>(0)) {
    // From here on there is a sheet, and DropSheets leaves at least kMostSheets, so sheets_.back()
    // needs no check.
    AddSheet();
}

// A window may need a new one for the same renderer.
TextureStore::~TextureStore() {
    for (const std::shared_ptr<Sheet>& sheet : sheets_) SDL_DestroyTexture(sheet->Texture);
    // life_ still exists while this body runs, so ~Kept destroys these textures.
    for (const std::weak_ptr<Kept>& large : large_)
        if (const std::shared_ptr<Kept> kept = large.lock()) kept->Of->DeviceTexture.reset();
}

void TextureStore::Tidy() {
    ++picture_;
    DropSheets();
    DropLargeOnes();
}

void TextureStore::DropSheets() {
    while (sheets_.size() > kMostSheets) {
        // The last sheet is left out, since Add goes on filling it.
        const auto oldest =
            std::min_element(sheets_.begin(), sheets_.end() - 1, [](const auto& a, const auto& b) { return a->LastDrawn < b->LastDrawn; });
        // After Tidy's increment, a sheet drawn in the last picture has LastDrawn + 1 == picture_.
        // With four or five sheets it stays; with six the oldest goes all the same.
        if ((*oldest)->LastDrawn + 1 >= picture_ && sheets_.size() <= kLimitOfSheets) return;
        // Letters hold their sheet as a plain pointer and must go with it; sprites notice through
        // their weak one.
        std::erase_if(letters_, [&](const auto& letter) { return letter.second.On == oldest->get(); });
        SDL_DestroyTexture((*oldest)->Texture);
        sheets_.erase(oldest);
    }
}

void TextureStore::DropLargeOnes() {
    std::vector<std::shared_ptr<Kept>> kept;
    int64_t pixels = 0;
    std::erase_if(large_, [&](const std::weak_ptr<Kept>& one) {
        const std::shared_ptr<Kept> alive = one.lock();
        if (!alive) return true;
        pixels += alive->Pixels;
        kept.push_back(alive);
        return false;
    });
    if (pixels <= kMostLargePixels) return;
    std::ranges::sort(kept, {}, &Kept::LastDrawn);
    for (const std::shared_ptr<Kept>& one : kept) {
        // The order is that of last use, so once one was drawn in the last picture, the rest were
        // too.
        if (pixels <= kMostLargePixels || one->LastDrawn + 1 >= picture_) return;
        pixels -= one->Pixels;
        one->Of->DeviceTexture.reset();
    }
}

void TextureStore::Upload(SDL_Texture* texture, int x, int y, const Picture& picture) {
    const SDL_Rect area{x, y, picture.Width, picture.Height};
    SDL_UpdateTexture(texture, &area, picture.Pixels.data(), picture.Width * 4);
    ++uploads_;
}

void TextureStore::AddSheet() {
    SDL_Texture* texture = SDL_CreateTexture(renderer_, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, kSheetWidth, kSheetHeight);
    if (!texture) throw std::runtime_error(std::string("no texture: ") + SDL_GetError());
    SDL_SetTextureBlendMode(texture, SDL_BLENDMODE_BLEND);
    SDL_SetTextureScaleMode(texture, SDL_ScaleModeLinear);
    const std::vector<uint8_t> white(kWhiteSize * kWhiteSize * 4, 255);
    Upload(texture, 0, 0, {kWhiteSize, kWhiteSize, white});
    sheets_.push_back(std::make_shared<Sheet>());
    sheets_.back()->Texture = texture;
    // On an empty sheet this takes the place at 0, 0, where the white was just put. The extra
    // pixel keeps pictures from touching it; in strips it comes to 8 wide and 5 high.
    sheets_.back()->Take(kWhiteSize + 1, kWhiteSize + 1);
}

std::optional<SDL_Point> TextureStore::Sheet::Take(int width, int height) {
    const int strips = (width + kStrip - 1) / kStrip;
    auto place = Taken.end();
    // One more than the lowest place that fits, as the test below is strict: a height of 100 gives
    // 925, so 924 is the last place, ending at 1024. Of equally high places the leftmost wins.
    int top = kSheetHeight - height + 1;
    for (auto strip = Taken.begin(); Taken.end() - strip >= strips; ++strip)
        if (const int lowest = *std::max_element(strip, strip + strips); lowest < top) place = strip, top = lowest;
    if (place == Taken.end()) return std::nullopt;
    std::fill_n(place, strips, top + height);
    return SDL_Point{static_cast<int>(place - Taken.begin()) * kStrip, top};
}

TextureStore::Place TextureStore::Add(const Picture& picture) {
    const Picture wide = WithBorder(picture);
    std::optional<SDL_Point> corner = sheets_.back()->Take(wide.Width, wide.Height);
    // Sheets before the last are not tried again. The second Take goes unchecked, so callers must
    // pass only what fits on a new sheet.
    if (!corner) AddSheet(), corner = sheets_.back()->Take(wide.Width, wide.Height);
    Sheet* sheet = sheets_.back().get();
    Upload(sheet->Texture, corner->x, corner->y, wide);
    sheet->LastDrawn = picture_;
    const auto across = [](int pixels) { return static_cast<float>(pixels) / kSheetWidth; };
    const auto down = [](int pixels) { return static_cast<float>(pixels) / kSheetHeight; };
    return {sheet->Texture, {across(corner->x + 1), down(corner->y + 1), across(picture.Width), down(picture.Height)}};
}

TextureStore::Place TextureStore::Find(Sprite& sprite) {
    // What the sprite holds may come from another store, or from one that is gone; then it counts
    // for nothing here.
    if (auto* kept = static_cast<Kept*>(sprite.DeviceTexture.get()); kept && kept->Store.lock() == life_) {
        const std::shared_ptr<Sheet> sheet = kept->On.lock();
        if (sheet) sheet->LastDrawn = picture_;
        kept->LastDrawn = picture_;
        if (sheet || kept->Pixels > 0) return kept->Where;
    }
    std::optional<FileSprite::ByWorkers> byWorkers;
    if (lasts_) byWorkers.emplace();
    const Picture& picture = sprite.Picture();
    if (picture.Pixels.empty()) return {};

    auto kept = std::make_shared<Kept>();
    kept->Store = life_;
    kept->LastDrawn = picture_;
    if (picture.Width <= kLargestInSheet && picture.Height <= kLargestInSheet) {
        kept->Where = Add(picture);
        kept->On = sheets_.back();
    } else {
        kept->Of = &sprite;
        kept->Pixels = int64_t{picture.Width} * picture.Height;
        kept->Where = {SDL_CreateTexture(renderer_, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, picture.Width, picture.Height),
                       {0, 0, 1, 1},
                       IsOpaque(picture)};
        SDL_SetTextureScaleMode(kept->Where.Texture, SDL_ScaleModeLinear);
        Upload(kept->Where.Texture, 0, 0, picture);
        large_.push_back(kept);
    }
    // Only after the upload, because picture refers to the sprite's own pixels, which this may
    // empty.
    if (lasts_) sprite.FreePixels();
    sprite.DeviceTexture = kept;
    return kept->Where;
}

TextureStore::Place TextureStore::White(SDL_Texture* preferred) {
    const bool known = std::any_of(sheets_.begin(), sheets_.end(), [preferred](const auto& sheet) { return sheet->Texture == preferred; });
    constexpr float middle = 0.5f * kWhiteSize;
    // A point without extent, 2 pixels into the 4 by 4 patch, so that filtering meets only white.
    return {known ? preferred : sheets_.back()->Texture, {middle / kSheetWidth, middle / kSheetHeight, 0, 0}, true};
}

const TextureStore::Letter& TextureStore::FindLetter(char32_t code, int pixels, bool bold, int rim) {
    const auto font = static_cast<uint64_t>(Font::Shared().Generation() & 1023) << 54;
    // From the top: 10 bits of font generation, 22 for the code, 16 for the pixels, 15 for the rim
    // and 1 for bold; larger values would run into their neighbours. A new generation gives new
    // keys, so letters are drawn again, while the old ones stay until their sheet goes.
    const uint64_t key =
        font | static_cast<uint64_t>(code) << 32 | static_cast<uint64_t>(pixels) << 16 | static_cast<uint64_t>(rim) << 1 | bold;
    if (const auto known = letters_.find(key); known != letters_.end()) {
        if (known->second.On) known->second.On->LastDrawn = picture_;
        return known->second;
    }
    const Font::Drawn drawn = Font::Shared().Draw(code, pixels, bold, rim);
    Letter letter{{}, drawn.Corner, {static_cast<float>(drawn.Picture.Width), static_cast<float>(drawn.Picture.Height)}};
    // One that no sheet has room for isn't drawn.
    constexpr int used = 2 * kWhiteSize;
    // Leaves room for the border and the white corner: a letter 1015 pixels high takes 1017 and,
    // below the 5 rows of the white, ends at 1022 of 1024.
    const bool fits = drawn.Picture.Width < kSheetWidth - used && drawn.Picture.Height < kSheetHeight - used;
    if (fits && !drawn.Picture.Pixels.empty()) {
        letter.Where = Add(drawn.Picture);
        letter.On = sheets_.back().get();
    }
    // Letters without pixels are stored too, with no sheet, so the font is not asked for them
    // again.
    return letters_[key] = letter;
}

SDL_Texture* TextureStore::Target(Sprite& sprite) {
    if (const auto* kept = static_cast<const Kept*>(sprite.DeviceTexture.get()); kept && kept->Store.lock() == life_)
        return kept->Where.Texture;
    auto kept = std::make_shared<Kept>();
    kept->Store = life_;
    // One more than the area, so that even an empty sprite counts as owner of its texture for Find
    // and ~Kept. It does not join large_: DropLargeOnes must not drop what has no pixels to upload
    // again.
    kept->Pixels = static_cast<int64_t>(sprite.Size().x * sprite.Size().y) + 1;
    kept->Where = {MakeTarget(static_cast<int>(sprite.Size().x), static_cast<int>(sprite.Size().y)), {0, 0, 1, 1}};
    sprite.DeviceTexture = kept;
    return kept->Where.Texture;
}

SDL_Texture* TextureStore::MakeTarget(int width, int height, uint32_t format) {
    if (format == 0) format = SDL_PIXELFORMAT_RGBA32;
    SDL_Texture* texture = SDL_CreateTexture(renderer_, format, SDL_TEXTUREACCESS_TARGET, std::max(width, 1), std::max(height, 1));
    if (!texture) throw std::runtime_error(std::string("no texture: ") + SDL_GetError());
    SDL_SetTextureBlendMode(texture, SDL_BLENDMODE_BLEND);
    SDL_SetTextureScaleMode(texture, SDL_ScaleModeLinear);
    return texture;
}

}  // namespace sorvane
