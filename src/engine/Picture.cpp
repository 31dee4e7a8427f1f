#include "engine/Picture.h"

#include <SDL_image.h>

#include <memory>

namespace sorvane {

namespace {

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

size_t Append(SDL_RWops* stream, const void* bytes, size_t size, size_t count) {
    static_cast<std::string*>(stream->hidden.unknown.data1)->append(static_cast<const char*>(bytes), size * count);
    return count;
}

}  // namespace

std::optional<Picture> DecodePicture(std::string_view bytes) {
    const auto file = [bytes] { return SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size())); };
    Surface read(nullptr, SDL_FreeSurface);
    if (bytes.starts_with("\x89PNG"))
        read.reset(IMG_LoadTyped_RW(file(), 1, "PNG"));
    else if (bytes.starts_with("\xFF\xD8"))
        read.reset(IMG_LoadTyped_RW(file(), 1, "JPG"));
    if (!read) return std::nullopt;
    const Surface pixels(SDL_ConvertSurfaceFormat(read.get(), SDL_PIXELFORMAT_RGBA32, 0), SDL_FreeSurface);
    if (!pixels) return std::nullopt;

    Picture picture{pixels->w, pixels->h, {}};
    const size_t row = static_cast<size_t>(pixels->w) * 4;
    picture.Pixels.reserve(row * static_cast<size_t>(pixels->h));
    for (int y = 0; y < pixels->h; ++y) {
        const auto* start = static_cast<const uint8_t*>(pixels->pixels) + static_cast<size_t>(y) * static_cast<size_t>(pixels->pitch);
        picture.Pixels.insert(picture.Pixels.end(), start, start + row);
    }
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
