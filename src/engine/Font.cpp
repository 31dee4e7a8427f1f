/*
 * Chooses font files, opens them and turns single letters into widths and white pictures whose
 * alpha is the shape. LookIn and SetSimplified decide what the shared font is made of and drop the
 * open one when that changes; Shared opens it again when needed, or takes what OpenAhead began on
 * another thread. A Font holds one or two Weights, and their current size and style are shared
 * state that Advance and Draw set before they use them.
 */
#include "engine/Font.h"

#include <SDL_ttf.h>
#include <fcntl.h>
#include <sys/mman.h>
#include <unistd.h>

#include <algorithm>
#include <cmath>
#include <future>
#include <memory>
#include <stdexcept>
#include <utility>

#include "foundation/Utf8.h"

namespace sorvane {

namespace {

constexpr const char *kSystemRegular = "/usr/share/fonts/opentype/noto/NotoSansCJK-Regular.ttc",
                     *kSystemBold = "/usr/share/fonts/opentype/noto/NotoSansCJK-Bold.ttc";
// Of the faces in these two files.
constexpr int kSimplified = 2, kTraditional = 3;
// Measures are taken at this size and divided by it, so they are parts of the letter size: a width
// of 100 becomes 0.5.
constexpr int kMeasuredSize = 200;
constexpr float kLineHeight = 1.25f;

std::string regularFile = kSystemRegular, boldFile = kSystemBold;
bool isSimplified = false;
std::unique_ptr<Font> shared;  // of those; opened when it is first needed
std::future<std::unique_ptr<Font>> opening;

// The part that is not empty, moved there by the corner.
Picture Trim(const SDL_Surface& surface, Vector2& corner) {
    // Rows lie pitch bytes apart, which can be more than the width needs. The alpha is in the top
    // eight bits.
    const auto pixel = [&surface](int x, int y) {
        return reinterpret_cast<const uint32_t*>(static_cast<const uint8_t*>(surface.pixels) + y * surface.pitch)[x];
    };
    // The box starts inside out, so a surface without a covered pixel is known by right <= left.
    // Right and bottom lie one past the last pixel: columns 3 to 7 give 3 and 8, a width of 5.
    int left = surface.w, right = 0, top = surface.h, bottom = 0;
    for (int y = 0; y < surface.h; ++y)
        for (int x = 0; x < surface.w; ++x)
            if (pixel(x, y) >> 24) {
                left = std::min(left, x), right = std::max(right, x + 1);
                top = std::min(top, y), bottom = std::max(bottom, y + 1);
            }
    if (right <= left) return {};
    corner = corner + Vector2{static_cast<float>(left), static_cast<float>(top)};
    Picture picture{right - left, bottom - top, std::vector<uint8_t>(static_cast<size_t>((right - left) * (bottom - top)) * 4, 255)};
    uint8_t* alpha = picture.Pixels.data() + 3;
    for (int y = top; y < bottom; ++y)
        for (int x = left; x < right; ++x, alpha += 4) *alpha = static_cast<uint8_t>(pixel(x, y) >> 24);
    return picture;
}

// The shape, thicker by so many pixels on every side: its edge is drawn over with a round pen. That is much faster than
// drawing the letter's outline.
Picture Thicken(const Picture& letter, int rim) {
    // With a rim of 2 the pen is 5 across, and a letter of 10 by 12 becomes 14 by 16.
    const int across = 2 * rim + 1, width = letter.Width + 2 * rim, height = letter.Height + 2 * rim;
    std::vector<int> pen;
    for (int y = -rim; y <= rim; ++y)
        for (int x = -rim; x <= rim; ++x) {
            // The pen is full up to the rim's distance and fades within one more pixel. For a rim
            // of 2, (2, 0) gives 256 and the corner (2, 2) about 0.17, stored as 43. As 256 is
            // full, the shift by 8 below keeps 255 at 255.
            const float covered = static_cast<float>(rim + 1) - std::hypot(static_cast<float>(x), static_cast<float>(y));
            pen.push_back(static_cast<int>(std::clamp(covered, 0.0f, 1.0f) * 256));
        }
    const auto alpha = [&letter](int x, int y) {
        const bool isInside = x >= 0 && y >= 0 && x < letter.Width && y < letter.Height;
        return isInside ? letter.Pixels[static_cast<size_t>(y * letter.Width + x) * 4 + 3] : uint8_t{0};
    };
    Picture thick{width, height, std::vector<uint8_t>(static_cast<size_t>(width * height) * 4, 255)};
    for (size_t i = 3; i < thick.Pixels.size(); i += 4) thick.Pixels[i] = 0;
    for (int y = 0; y < letter.Height; ++y)
        for (int x = 0; x < letter.Width; ++x) {
            const int here = alpha(x, y);
            if (here == 0) continue;
            // The four neighbours give 255 together only if they are all full. Such an inner pixel
            // is merely copied to its place, the pen's middle; the whole pen is drawn for the
            // others alone, which saves most of the work.
            const bool isEdge = (alpha(x - 1, y) & alpha(x + 1, y) & alpha(x, y - 1) & alpha(x, y + 1)) != 255;
            for (int row = isEdge ? 0 : rim; row < (isEdge ? across : rim + 1); ++row)
                for (int column = isEdge ? 0 : rim; column < (isEdge ? across : rim + 1); ++column) {
                    uint8_t& there = thick.Pixels[static_cast<size_t>((y + row) * width + x + column) * 4 + 3];
                    // The strongest cover wins; adding up would make the soft border too dense
                    // where pens overlap.
                    there = std::max(there, static_cast<uint8_t>(here * pen[static_cast<size_t>(row * across + column)] >> 8));
                }
        }
    return thick;
}

}  // namespace

void Font::LookIn(const std::filesystem::path& folder) {
    std::string regular, bold;
    if (std::filesystem::is_directory(folder))
        for (const auto& entry : std::filesystem::directory_iterator(folder)) {
            const std::string path = entry.path().string(), ending = LowerCase(entry.path().extension().string());
            if (ending != ".ttf" && ending != ".ttc" && ending != ".otf") continue;
            std::string& found = LowerCase(entry.path().stem().string()).find("bold") == std::string::npos ? regular : bold;
            // A folder is listed in no certain order, so the first path by name is taken to get
            // the same font each time.
            if (found.empty() || path < found) found = path;
        }
    // Without a regular font the system's pair is used, even if a bold one was found. A regular
    // one alone leaves bold empty, and bold letters are then made from it.
    if (regular.empty()) regular = kSystemRegular, bold = kSystemBold;
    if (regular == regularFile && bold == boldFile) return;
    // Letting go of a future from std::async waits for its thread, which reads the file names that
    // change next.
    opening = {};
    regularFile = regular;
    boldFile = bold;
    shared.reset();
}

void Font::SetSimplified(bool simplified) {
    if (isSimplified == simplified) return;
    opening = {};
    isSimplified = simplified;
    // References that Shared() gave out before are no longer valid after this.
    shared.reset();
}

Font& Font::Shared() {
    // get() waits for an opening under way and passes on its exception. It also leaves the future
    // empty, so after a failure the next call opens the font right here.
    if (!shared) shared = opening.valid() ? opening.get() : std::unique_ptr<Font>(new Font(regularFile, boldFile));
    return *shared;
}

void Font::OpenAhead() {
    if (shared || opening.valid()) return;
    opening = std::async(std::launch::async, [] { return std::unique_ptr<Font>(new Font(regularFile, boldFile)); });
}

// A file stays mapped into memory while its letters are in use.
struct Font::Weight {
    explicit Weight(const std::string& path);
    ~Weight();

    TTF_Font* At(int pixels);

    void* Bytes;
    size_t Length;
    TTF_Font* Letters = nullptr;
    int Pixels = 0;  // their size now
};

Font::Weight::Weight(const std::string& path) {
    const int file = open(path.c_str(), O_RDONLY);
    Length = file < 0 ? 0 : static_cast<size_t>(std::max<off_t>(lseek(file, 0, SEEK_END), 0));
    // The mapping outlasts the closed descriptor. A file that is missing or empty counts as a
    // failed mapping and ends in the exception below.
    Bytes = Length == 0 ? MAP_FAILED : mmap(nullptr, Length, PROT_READ, MAP_PRIVATE, file, 0);
    if (file >= 0) close(file);
    // Only the system's files are known to hold several faces; from others the first is taken.
    const int face = path != kSystemRegular && path != kSystemBold ? 0 : isSimplified ? kSimplified : kTraditional;
    // SDL_ttf reads from these bytes as long as the font is open, so the destructor closes Letters
    // before it unmaps them. The 1 lets the font close its stream itself.
    if (Bytes != MAP_FAILED) Letters = TTF_OpenFontIndexRW(SDL_RWFromConstMem(Bytes, static_cast<int>(Length)), 1, kMeasuredSize, face);
    if (!Letters) throw std::runtime_error("cannot open the font " + path + " (install fonts-noto-cjk, or put a font into content/fonts/)");
    // Hinting would bend widths differently at different sizes, and what was measured at one size
    // would not fit the others.
    TTF_SetFontHinting(Letters, TTF_HINTING_NONE);
}

Font::Weight::~Weight() {
    if (Letters) TTF_CloseFont(Letters);
    if (Bytes != MAP_FAILED) munmap(Bytes, Length);
}

// Opened once for all sizes: what a Chinese font has to know about itself takes megabytes.
TTF_Font* Font::Weight::At(int pixels) {
    // Pixels starts at 0, so the first call sets the size too; after that only a change does.
    if (std::exchange(Pixels, pixels) != pixels) TTF_SetFontSize(Letters, pixels);
    return Letters;
}

Font::Font(const std::string& regular, const std::string& bold) {
    static int generations = 0;
    generation_ = ++generations;
    if (TTF_Init() != 0) throw std::runtime_error(std::string("no texts: ") + TTF_GetError());
    regular_ = std::make_unique<Weight>(regular);
    if (!bold.empty()) bold_ = std::make_unique<Weight>(bold);
    // Chinese letters stand in the middle of their line.
    int bottom = 0, top = 0;
    TTF_GlyphMetrics32(regular_->At(kMeasuredSize), U'國', nullptr, nullptr, &bottom, &top, nullptr);
    lineHeight_ = kLineHeight;
    // Puts the middle of the letter at the middle of the line. With bottom -20 and top 170 this is
    // (1.25 + 0.75) / 2 = 1.0; the letter's middle, 0.375 above the baseline, is then at 0.625,
    // half of 1.25.
    ascent_ = (lineHeight_ + static_cast<float>(bottom + top) / kMeasuredSize) / 2;
}

Font::~Font() {
    // The weights must be closed before TTF_Quit; left to themselves, the members would go only
    // after this body.
    regular_.reset(), bold_.reset();
    TTF_Quit();
}

bool Font::HasAll(std::string_view text) const {
    // TakeLetter shortens the text letter by letter. Only the regular font is asked, and an empty
    // text passes.
    while (!text.empty())
        if (!TTF_GlyphIsProvided32(regular_->Letters, TakeLetter(text))) return false;
    return true;
}

float Font::Advance(char32_t letter, bool bold) {
    if (letter >= 0x4E00 && letter < 0xA000) letter = U'國';  // Chinese ones are all as wide, and there are thousands
    // The lowest bit tells bold from regular: 'A', 65, has the keys 130 and 131.
    const uint32_t key = static_cast<uint32_t>(letter) << 1 | bold;
    if (const auto known = advances_.find(key); known != advances_.end()) return known->second;
    int advance = 0;
    TTF_Font* font = In(bold).At(kMeasuredSize);
    // Draw may have left the bold style on this font, which would change the width.
    TTF_SetFontStyle(font, TTF_STYLE_NORMAL);
    TTF_GlyphMetrics32(font, letter, nullptr, nullptr, nullptr, nullptr, &advance);
    // Thickened letters need more room.
    return advances_[key] = static_cast<float>(advance) / kMeasuredSize + (bold && !bold_ ? 0.05f : 0);
}

Font::Drawn Font::Draw(char32_t letter, int pixels, bool bold, int rim) {
    TTF_Font* font = In(bold).At(pixels);
    TTF_SetFontStyle(font, bold && !bold_ ? TTF_STYLE_BOLD : TTF_STYLE_NORMAL);
    int left = 0, top = 0;
    TTF_GlyphMetrics32(font, letter, &left, nullptr, nullptr, &top, nullptr);
    // The surface starts at the font's ascent, or higher for a letter that rises above it.
    top = std::max(top, TTF_FontAscent(font));
    const std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> surface(TTF_RenderGlyph32_Blended(font, letter, {255, 255, 255, 255}),
                                                                           SDL_FreeSurface);
    if (!surface) return {};
    Drawn drawn;
    // Measured from the baseline, with y downwards, so a top of 180 gives -180. Trim then moves
    // the corner by what it cuts off.
    drawn.Corner = {static_cast<float>(std::min(left, 0)), static_cast<float>(-top)};
    drawn.Picture = Trim(*surface, drawn.Corner);
    // A blank such as a space has no pixels left after trimming and gets no rim.
    if (rim == 0 || drawn.Picture.Pixels.empty()) return drawn;
    drawn.Picture = Thicken(drawn.Picture, rim);
    // The picture grew on every side, so its corner moves out: with a rim of 2, (3, -40) becomes
    // (1, -42).
    drawn.Corner = drawn.Corner - Vector2{static_cast<float>(rim), static_cast<float>(rim)};
    return drawn;
}

}  // namespace sorvane
