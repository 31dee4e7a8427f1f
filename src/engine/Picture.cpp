#include "engine/Picture.h"

#include <SDL_image.h>

#include <algorithm>
#include <memory>

namespace sorvane {

namespace {

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

size_t Append(SDL_RWops* stream, const void* bytes, size_t size, size_t count) {
    static_cast<std::string*>(stream->hidden.unknown.data1)->append(static_cast<const char*>(bytes), size * count);
    return count;
}

// A number with its most significant byte first; 0 beyond the end.
uint32_t ReadNumber(std::string_view bytes, size_t at, size_t length) {
    uint32_t number = 0;
    if (at + length > bytes.size()) return 0;
    for (char byte : bytes.substr(at, length)) number = number << 8 | static_cast<uint8_t>(byte);
    return number;
}

// SDL keeps what went wrong for each thread, even beyond the thread's end.
struct ForgottenErrors {
    ~ForgottenErrors() { SDL_TLSCleanup(); }
};

// Pixels that cannot be seen take the colour of their neighbours: a sprite that is drawn larger or
// smaller mixes them into its edges.
void SpreadColors(Picture& picture) {
    const size_t row = static_cast<size_t>(picture.Width) * 4, height = static_cast<size_t>(picture.Height);
    const auto share = [&picture](size_t at, size_t neighbour) {
        uint8_t *here = &picture.Pixels[at], *there = &picture.Pixels[neighbour];
        if (!here[3] == !there[3]) return;
        if (!here[3]) std::swap(here, there);
        std::copy_n(here, 3, there);
    };
    for (size_t y = 0; y < height; ++y)
        for (size_t at = y * row + 4; at < (y + 1) * row; at += 4) share(at, at - 4);
    for (size_t at = row; at < height * row; at += 4) share(at, at - row);
}

}  // namespace

std::optional<Vector2> ReadPictureSize(std::string_view bytes) {
    uint32_t width = 0, height = 0;
    if (bytes.starts_with("\x89PNG")) {
        width = ReadNumber(bytes, 16, 4);
        height = ReadNumber(bytes, 20, 4);
    } else if (bytes.starts_with("\xFF\xD8")) {
        // Parts that each begin with their kind and length; that of a frame tells the size.
        for (size_t at = 2; ReadNumber(bytes, at, 1) == 0xFF; at += 2 + ReadNumber(bytes, at + 2, 2)) {
            const uint32_t kind = ReadNumber(bytes, at + 1, 1);
            if (kind < 0xC0 || kind > 0xCF || kind == 0xC4 || kind == 0xC8 || kind == 0xCC) continue;
            height = ReadNumber(bytes, at + 5, 2);
            width = ReadNumber(bytes, at + 7, 2);
            break;
        }
    }
    if (width == 0 || height == 0) return std::nullopt;
    return Vector2{static_cast<float>(width), static_cast<float>(height)};
}

std::optional<Picture> DecodePicture(std::string_view bytes) {
    // Made ready once, because several threads may decode at the same time.
    [[maybe_unused]] static const int ready = IMG_Init(IMG_INIT_PNG | IMG_INIT_JPG);
    const ForgottenErrors forgotten;
    constexpr float largest = 8192;
    const std::optional<Vector2> size = ReadPictureSize(bytes);
    if (!size || size->x > largest || size->y > largest) return std::nullopt;
    const auto file = [bytes] { return SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size())); };
    Surface read(nullptr, SDL_FreeSurface);
    if (bytes.starts_with("\x89PNG"))
        read.reset(IMG_LoadTyped_RW(file(), 1, "PNG"));
    else if (bytes.starts_with("\xFF\xD8"))
        read.reset(IMG_LoadTyped_RW(file(), 1, "JPG"));
    if (!read) return std::nullopt;
    // What stands for colours or for a transparent one, such as a number, is made colours first.
    if (SDL_ISPIXELFORMAT_INDEXED(read->format->format) || SDL_HasColorKey(read.get()))
        read.reset(SDL_ConvertSurfaceFormat(read.get(), SDL_PIXELFORMAT_RGBA32, 0));
    if (!read) return std::nullopt;

    Picture picture{read->w, read->h, std::vector<uint8_t>(static_cast<size_t>(read->w) * static_cast<size_t>(read->h) * 4)};
    if (SDL_ConvertPixels(read->w, read->h, read->format->format, read->pixels, read->pitch, SDL_PIXELFORMAT_RGBA32, picture.Pixels.data(),
                          read->w * 4) != 0)
        return std::nullopt;
    if (bytes.starts_with("\x89PNG")) SpreadColors(picture);
    return picture;
}

std::string EncodePng(const Picture& picture) {
    const Surface pixels(SDL_CreateRGBSurfaceWithFormatFrom(const_cast<uint8_t*>(picture.Pixels.data()), picture.Width, picture.Height, 32,
                                                            picture.Width * 4, SDL_PIXELFORMAT_RGBA32),
                         SDL_FreeSurface);
    std::string bytes;
    SDL_RWops* stream = SDL_AllocRW();
    stream->type = SDL_RWOPS_UNKNOWN;
    stream->write = Append;
    stream->close = [](SDL_RWops* closed) {
        SDL_FreeRW(closed);
        return 0;
    };
    stream->hidden.unknown.data1 = &bytes;
    IMG_SavePNG_RW(pixels.get(), stream, 1);
    return bytes;
}

}  // namespace sorvane
