#include "engine/TextureStore.h"

#include <SDL.h>

#include <algorithm>
#include <stdexcept>

#include "engine/Font.h"
#include "engine/Sprite.h"

namespace sorvane {

namespace {

constexpr int kSheetSize = 2048, kLargestInSheet = 320, kMostSheets = 4;
constexpr int kWhiteSize = 4;

// The picture with a border of one pixel that repeats its edge.
Picture WithBorder(const Picture& picture) {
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

}  // namespace

// What a sprite holds for the store.
struct TextureStore::Kept {
    std::weak_ptr<int> Generation;
    int Number = 0;  // of the generation when it was made
    Place Where;
    bool IsOwn = false;

    ~Kept() {
        if (IsOwn && !Generation.expired()) SDL_DestroyTexture(Where.Texture);
    }
};

TextureStore::TextureStore(SDL_Renderer* renderer, bool lasts) : renderer_(renderer), lasts_(lasts), generation_(std::make_shared<int>(0)) { AddSheet(); }

TextureStore::~TextureStore() = default;

void TextureStore::Tidy() {
    if (static_cast<int>(sheets_.size()) <= kMostSheets) return;
    for (const Sheet& sheet : sheets_) SDL_DestroyTexture(sheet.Texture);
    sheets_.clear();
    letters_.clear();
    ++*generation_;
    AddSheet();
}

void TextureStore::Upload(SDL_Texture* texture, int x, int y, const Picture& picture) {
    const SDL_Rect area{x, y, picture.Width, picture.Height};
    SDL_UpdateTexture(texture, &area, picture.Pixels.data(), picture.Width * 4);
    ++uploads_;
}

TextureStore::Sheet& TextureStore::AddSheet() {
    SDL_Texture* texture = SDL_CreateTexture(renderer_, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, kSheetSize, kSheetSize);
    if (!texture) throw std::runtime_error(std::string("no texture: ") + SDL_GetError());
    SDL_SetTextureBlendMode(texture, SDL_BLENDMODE_BLEND);
    SDL_SetTextureScaleMode(texture, SDL_ScaleModeLinear);
    const std::vector<uint8_t> white(kWhiteSize * kWhiteSize * 4, 255);
    Upload(texture, 0, 0, {kWhiteSize, kWhiteSize, white});
    sheets_.push_back({texture, kWhiteSize + 1, 0, kWhiteSize + 1});
    return sheets_.back();
}

TextureStore::Place TextureStore::Add(const Picture& picture) {
    const Picture wide = WithBorder(picture);
    Sheet* sheet = &sheets_.back();
    if (sheet->X + wide.Width > kSheetSize) sheet->X = 0, sheet->Y += sheet->RowHeight, sheet->RowHeight = 0;
    if (sheet->Y + wide.Height > kSheetSize) sheet = &AddSheet();
    Upload(sheet->Texture, sheet->X, sheet->Y, wide);
    const auto part = [](int pixels) { return static_cast<float>(pixels) / kSheetSize; };
    const Place place{sheet->Texture, {part(sheet->X + 1), part(sheet->Y + 1), part(picture.Width), part(picture.Height)}};
    sheet->X += wide.Width;
    sheet->RowHeight = std::max(sheet->RowHeight, wide.Height);
    return place;
}

TextureStore::Place TextureStore::Find(Sprite& sprite) {
    if (const auto* kept = static_cast<const Kept*>(sprite.DeviceTexture.get()); kept && kept->Generation.lock() == generation_)
        if (kept->IsOwn || kept->Number == *generation_) return kept->Where;
    if (sprite.Picture().Pixels.empty()) return {};

    auto kept = std::make_shared<Kept>();
    kept->Generation = generation_;
    kept->Number = *generation_;
    const Picture& picture = sprite.Picture();
    if (picture.Width <= kLargestInSheet && picture.Height <= kLargestInSheet) {
        kept->Where = Add(picture);
    } else {
        kept->IsOwn = true;
        kept->Where = {SDL_CreateTexture(renderer_, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, picture.Width, picture.Height),
                       {0, 0, 1, 1}};
        SDL_SetTextureBlendMode(kept->Where.Texture, SDL_BLENDMODE_BLEND);
        SDL_SetTextureScaleMode(kept->Where.Texture, SDL_ScaleModeLinear);
        Upload(kept->Where.Texture, 0, 0, picture);
        if (lasts_) sprite.FreePixels();
    }
    sprite.DeviceTexture = kept;
    return kept->Where;
}

TextureStore::Place TextureStore::White(SDL_Texture* preferred) {
    const bool known = std::any_of(sheets_.begin(), sheets_.end(), [preferred](const Sheet& sheet) { return sheet.Texture == preferred; });
    constexpr float middle = 0.5f * kWhiteSize / kSheetSize;
    return {known ? preferred : sheets_.back().Texture, {middle, middle, 0, 0}};
}

const TextureStore::Letter& TextureStore::FindLetter(char32_t code, int pixels, bool bold, int rim) {
    const auto font = static_cast<uint64_t>(Font::Shared().Generation() & 1023) << 54;
    const uint64_t key =
        font | static_cast<uint64_t>(code) << 32 | static_cast<uint64_t>(pixels) << 16 | static_cast<uint64_t>(rim) << 1 | bold;
    if (const auto known = letters_.find(key); known != letters_.end()) return known->second;
    const Font::Drawn drawn = Font::Shared().Draw(code, pixels, bold, rim);
    Letter letter{{}, drawn.Corner, {static_cast<float>(drawn.Picture.Width), static_cast<float>(drawn.Picture.Height)}};
    if (!drawn.Picture.Pixels.empty()) letter.Where = Add(drawn.Picture);
    return letters_[key] = letter;
}

SDL_Texture* TextureStore::Target(Sprite& sprite) {
    if (const auto* kept = static_cast<const Kept*>(sprite.DeviceTexture.get()); kept && kept->Generation.lock() == generation_)
        return kept->Where.Texture;
    auto kept = std::make_shared<Kept>();
    kept->Generation = generation_;
    kept->IsOwn = true;
    kept->Where = {MakeTarget(static_cast<int>(sprite.Size().x), static_cast<int>(sprite.Size().y)), {0, 0, 1, 1}};
    sprite.DeviceTexture = kept;
    return kept->Where.Texture;
}

SDL_Texture* TextureStore::MakeTarget(int width, int height) {
    SDL_Texture* texture =
        SDL_CreateTexture(renderer_, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_TARGET, std::max(width, 1), std::max(height, 1));
    if (!texture) throw std::runtime_error(std::string("no texture: ") + SDL_GetError());
    SDL_SetTextureBlendMode(texture, SDL_BLENDMODE_BLEND);
    SDL_SetTextureScaleMode(texture, SDL_ScaleModeLinear);
    return texture;
}

}  // namespace sorvane
