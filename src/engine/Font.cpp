#include "engine/Font.h"

#include <SDL_ttf.h>

#include <algorithm>
#include <memory>
#include <stdexcept>

#include "foundation/Utf8.h"

namespace sorvane {

namespace {

constexpr const char* kSystemFile = "/usr/share/fonts/truetype/wqy/wqy-microhei.ttc";
constexpr int kMeasuredSize = 200;

std::string file = kSystemFile;
std::unique_ptr<Font> shared;  // of that file; opened when it is first needed

TTF_Font* Open(const std::string& path) {
    TTF_Font* font = TTF_OpenFont(path.c_str(), kMeasuredSize);
    if (!font) {
        const char* hint = path == kSystemFile ? " (install fonts-wqy-microhei, or put a font into content/fonts/): " : ": ";
        throw std::runtime_error("cannot open the font " + path + hint + TTF_GetError());
    }
    TTF_SetFontHinting(font, TTF_HINTING_NONE);
    return font;
}

// The part that is not empty, moved there by the corner.
Picture Trim(const SDL_Surface& surface, Vector2& corner) {
    const auto pixel = [&surface](int x, int y) {
        return reinterpret_cast<const uint32_t*>(static_cast<const uint8_t*>(surface.pixels) + y * surface.pitch)[x];
    };
    int left = surface.w, right = 0, top = surface.h, bottom = 0;
    for (int y = 0; y < surface.h; ++y)
        for (int x = 0; x < surface.w; ++x)
            if (pixel(x, y) >> 24) {
                left = std::min(left, x), right = std::max(right, x + 1);
                top = std::min(top, y), bottom = std::max(bottom, y + 1);
            }
    if (right <= left) return {};
    corner = corner + Vector2{static_cast<float>(left), static_cast<float>(top)};
    Picture picture{right - left, bottom - top, {}};
    picture.Pixels.reserve(static_cast<size_t>(picture.Width * picture.Height) * 4);
    for (int y = top; y < bottom; ++y)
        for (int x = left; x < right; ++x)
            picture.Pixels.insert(picture.Pixels.end(), {255, 255, 255, static_cast<uint8_t>(pixel(x, y) >> 24)});
    return picture;
}

}  // namespace

void Font::LookIn(const std::filesystem::path& folder) {
    std::string found = kSystemFile;
    if (std::filesystem::is_directory(folder))
        for (const auto& entry : std::filesystem::directory_iterator(folder)) {
            const std::string path = entry.path().string(), ending = LowerCase(entry.path().extension().string());
            const bool isFont = ending == ".ttf" || ending == ".ttc" || ending == ".otf";
            if (isFont && (found == kSystemFile || path < found)) found = path;
        }
    if (found == file) return;
    file = found;
    shared.reset();
}

Font& Font::Shared() {
    if (!shared) shared.reset(new Font(file));
    return *shared;
}

Font::Font(const std::string& path) {
    if (TTF_Init() != 0) throw std::runtime_error(std::string("no texts: ") + TTF_GetError());
    measured_ = Open(path);
    drawn_ = Open(path);
    ascent_ = static_cast<float>(TTF_FontAscent(measured_)) / kMeasuredSize;
    lineHeight_ = static_cast<float>(TTF_FontLineSkip(measured_)) / kMeasuredSize;
}

Font::~Font() {
    TTF_CloseFont(measured_);
    TTF_CloseFont(drawn_);
    TTF_Quit();
}

float Font::Advance(char32_t letter, bool bold) {
    const uint32_t key = static_cast<uint32_t>(letter) << 1 | bold;
    if (const auto known = advances_.find(key); known != advances_.end()) return known->second;
    int advance = 0;
    TTF_GlyphMetrics32(measured_, letter, nullptr, nullptr, nullptr, nullptr, &advance);
    // The library's own bold letters stand twice as far apart.
    return advances_[key] = static_cast<float>(advance) / kMeasuredSize + (bold ? 0.05f : 0);
}

Font::Drawn Font::Draw(char32_t letter, int pixels, bool bold, int rim) {
    TTF_SetFontSize(drawn_, pixels);
    TTF_SetFontStyle(drawn_, bold ? TTF_STYLE_BOLD : TTF_STYLE_NORMAL);
    TTF_SetFontOutline(drawn_, 0);
    int left = 0, top = 0;
    TTF_GlyphMetrics32(drawn_, letter, &left, nullptr, nullptr, &top, nullptr);
    top = std::max(top, TTF_FontAscent(drawn_));
    TTF_SetFontOutline(drawn_, rim);
    const std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> surface(TTF_RenderGlyph32_Blended(drawn_, letter, {255, 255, 255, 255}),
                                                                           SDL_FreeSurface);
    if (!surface) return {};
    Drawn drawn;
    drawn.Corner = {static_cast<float>(std::min(left, 0) - rim), static_cast<float>(-top - rim)};
    drawn.Picture = Trim(*surface, drawn.Corner);
    return drawn;
}

}  // namespace sorvane
