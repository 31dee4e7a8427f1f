// What can be seen: pictures of pages, compared by regions and not by pixels.

#include <gtest/gtest.h>

#include <cmath>

#include "../../tools/SamplePage.h"
#include "../Project.h"
#include "Samples.h"
#include "World.h"
#include "engine/Button.h"
#include "engine/Canvas.h"
#include "engine/FadeGroup.h"
#include "engine/Image.h"
#include "engine/Label.h"
#include "engine/Layouts.h"
#include "engine/Mask.h"
#include "engine/Painter.h"
#include "engine/Particles.h"
#include "engine/Resources.h"
#include "engine/Screen.h"

namespace sorvane {
namespace {

constexpr Color kRed{1, 0, 0, 1}, kGreen{0, 1, 0, 1}, kBlue{0, 0, 1, 1}, kBlack{0, 0, 0, 1}, kWhite{1, 1, 1, 1};

// Areas are given in page units with y running upwards, on a page of 1080 by 1920. At the default
// 270 by 480 pixels, four units make one pixel.
struct Painted : testing::Test, World {
    // Optional, so that it can be built after the screen has its size, and built anew by tests
    // that change to a larger one.
    std::optional<sorvane::Painter> Painter;
    // The last capture. In and At read only this, so a change to the scene is not visible to them
    // before the next Look.
    Picture Seen;

    explicit Painted(const std::filesystem::path& content = {}, Vector2 pixels = {270, 480}) : World({.Content = content}) {
        Engine.Screen.SetPixels(pixels);
        Painter.emplace();
        Engine.SetDisplay(&*Painter);
        Tenths(1);
    }
    // The engine belongs to the World base and outlives the Painter member, so it must let go of
    // the painter before that is destroyed.
    ~Painted() override { Engine.SetDisplay(nullptr); }

    // Places the object by its centre in page coordinates, whatever its parent: {100, 100, 800,
    // 800} is centred on (500, 500).
    SceneObject& Make(Rect area, SceneObject* parent = nullptr) {
        SceneObject& object = SceneObject::Create("Object", parent ? *parent : Engine.Page());
        object.SetSize({area.width, area.height});
        object.SetWorldPosition({area.Center().x, area.Center().y});
        return object;
    }
    Image& Area(Rect area, Color color, SceneObject* parent = nullptr) {
        auto& image = Make(area, parent).Add<Image>();
        image.SetColor(color);
        return image;
    }
    void Look() {
        // Lets a frame pass so that changes reach the display before the capture. Each Look
        // therefore also moves the time on by a tenth of a second.
        Tenths(1);
        Seen = Painter->Capture();
    }

    // The average colour of an area of the page, and how much its pixels differ from it.
    struct Impression {
        Color Mean;
        // The root of the variances of red, green and blue added together. An even area gives 0;
        // half black and half white gives 0.25 for each channel, so the root of 0.75, about 0.87.
        float Contrast = 0;
    };
    // The area must lie inside the capture and cover at least one pixel, as nothing is clamped and
    // the sums are divided by the count.
    Impression In(Rect area) const {
        const float scale = Engine.Screen.PixelsPerUnit();
        const Vector2 corner = Engine.Screen.Corner();
        const int left = static_cast<int>(corner.x + area.x * scale), right = static_cast<int>(corner.x + (area.x + area.width) * scale);
        // The capture's rows run from the top down while the page's y runs up, hence the
        // subtraction. With a scale of 0.25 and no margin, y from 44 to 56 becomes the rows 466 to
        // 468 of 480.
        const int bottom = Seen.Height - static_cast<int>(corner.y + area.y * scale);
        const int top = Seen.Height - static_cast<int>(corner.y + (area.y + area.height) * scale);
        double sum[3] = {}, squares = 0, count = 0;
        for (int y = top; y < bottom; ++y)
            for (int x = left; x < right; ++x, ++count)
                for (int i = 0; i < 3; ++i) {
                    const double part = Seen.Pixels[static_cast<size_t>(y * Seen.Width + x) * 4 + static_cast<size_t>(i)] / 255.0;
                    sum[i] += part, squares += part * part;
                }
        // The mean of the squares less the square of the mean, over all three channels. Rounding
        // can bring an even area slightly below 0, so it is limited before the root, which would
        // otherwise be NaN.
        const double spread = squares / count - (sum[0] * sum[0] + sum[1] * sum[1] + sum[2] * sum[2]) / (count * count);
        return {{static_cast<float>(sum[0] / count), static_cast<float>(sum[1] / count), static_cast<float>(sum[2] / count), 1},
                static_cast<float>(std::sqrt(std::max(spread, 0.0)))};
    }
    // Averages 12 by 12 units, 3 by 3 pixels at the default size, so a point should keep at least
    // 6 units away from the edge of a colour.
    Color At(Vector2 point) const { return In({point.x - 6, point.y - 6, 12, 12}).Mean; }
};

// Alpha is not compared. The usual tolerance of 0.03 is between 7 and 8 steps of a colour byte.
void ExpectLike(const Color& seen, const Color& expected, float off = 0.03f) {
    EXPECT_NEAR(seen.r, expected.r, off);
    EXPECT_NEAR(seen.g, expected.g, off);
    EXPECT_NEAR(seen.b, expected.b, off);
}

TEST_F(Painted, ObjectsCoverEachOtherInOrder) {
    SceneObject& panel = Make({100, 100, 800, 800});
    Area({100, 100, 800, 800}, kRed, &panel);
    Image& below = Area({200, 200, 200, 200}, kGreen, &panel);
    Area({300, 200, 200, 200}, kBlue, &panel);
    Look();
    ExpectLike(At({50, 50}), kBlack);
    ExpectLike(At({150, 150}), kRed);
    ExpectLike(At({250, 300}), kGreen);
    ExpectLike(At({350, 300}), kBlue);
    // Green and blue overlap at (350, 300), where blue won as the later sibling. The canvas lifts
    // green above it.
    below.Object().Add<sorvane::Canvas>(5);
    Look();
    ExpectLike(At({350, 300}), kGreen);
    below.SetDrawn(false);
    panel.Add<FadeGroup>().SetAlpha(0.5f);
    Look();
    // Half of red over black. Green is no longer drawn, so it adds nothing here.
    ExpectLike(At({250, 300}), {0.5f, 0, 0, 1});
    panel.SetRotation(90);  // around (500, 500)
    Look();
    // The turn is counterclockwise, so this point shows what was at (400, 300), the middle of
    // blue. Each image fades by itself: red at 0.5 over black, then blue at 0.5 over that, leaves
    // 0.25 red and 0.5 blue.
    ExpectLike(At({700, 400}), {0.25f, 0, 0.5f, 1});
}

// What covers the page saves drawing all below it, but only if nothing shines through or beside it.
TEST_F(Painted, ShowsWhatACoverLeavesInSight) {
    Picture red{400, 400, {}}, holed;
    for (int i = 0; i < 160000; ++i) red.Pixels.insert(red.Pixels.end(), {255, 0, 0, 255});
    holed = red;
    // Makes the rows 100 to 299 transparent across the whole width. Stretched over the page this
    // is y from 480 to 1440, which includes the point looked at.
    for (size_t i = 100 * 400; i < 300 * 400; ++i) holed.Pixels[i * 4 + 3] = 0;
    Area({400, 800, 300, 300}, kGreen);
    SceneObject& layer = Make({0, 0, 1080, 1920});
    // All cases look at (430, 830), inside the green square. "small" leaves a cover of 108 by 192
    // around the centre, from x = 486 on, beside that point. In "fading", a softness of 1 reaches
    // over half the width, so red has 430 / 540, about 0.8, and green the rest.
    const struct {
        const char* Cover;
        Picture Of;
        std::function<void(SceneObject& layer, Image& cover)> Change;
        Color Seen;
    } cases[] = {
        {"whole", red, [](auto&, auto&) {}, kRed},
        {"with a hole", holed, [](auto&, auto&) {}, kGreen},
        {"faint", red, [](auto&, Image& cover) { cover.SetAlpha(0.5f); }, {0.5f, 0.5f, 0, 1}},
        {"adding its light", red, [](auto&, Image& cover) { cover.SetGlows(true); }, {1, 1, 0, 1}},
        {"turned", red,
         [](auto&, Image& cover) {
             // The centre moves to x = 540 - 1200 = -660. Turned by 45 degrees the cover reaches
             // (540 + 960) / √2, about 1061, to the right, so it ends near x = 401, left of the
             // point.
             cover.Object().SetRotation(45), cover.Object().SetLocalPosition({-1200, 0});
         },
         kGreen},
        {"small", red, [](auto&, Image& cover) { cover.Object().SetScale(0.1f); }, kGreen},
        {"masked", red,
         [](SceneObject& layer, auto&) {
             // The layer shrinks around its centre, so the mask lets through only y from 860 to
             // 1060, and the point at 830 lies below it.
             layer.Add<Mask>(), layer.SetSize({1080, 200});
         },
         kGreen},
        {"fading", red, [](SceneObject& layer, auto&) { layer.Add<Mask>().SetSoftness({.Left = 1, .Right = 1}); }, {0.8f, 0.2f, 0, 1}},
    };
    for (const auto& test : cases) {
        SCOPED_TRACE(test.Cover);
        // Works on a copy that is destroyed after the case, so that masks and sizes don't carry
        // over and no earlier cover hides the green.
        SceneObject& here = layer.Copy(Engine.Page());
        Image& cover = Area({0, 0, 1080, 1920}, kWhite, &here);
        cover.SetSprite(Engine.Resources.Add(test.Cover, test.Of));
        test.Change(here, cover);
        Look();
        ExpectLike(At({430, 830}), test.Seen, 0.1f);
        here.Destroy();
    }
}

TEST_F(Painted, MasksCutAndFade) {
    SceneObject& window = Make({200, 200, 400, 400});
    auto& mask = window.Add<Mask>();
    Area({0, 0, 1000, 1000}, kWhite, &window);
    Look();
    ExpectLike(At({210, 210}), kWhite);
    ExpectLike(At({190, 400}), kBlack);
    ExpectLike(At({400, 610}), kBlack);
    // A softness of 1 fades over half the window, here 200 units. At x = 300 the left side gives
    // 100 / 200 = 0.5; the top fades over 100 units, so y = 550 gives 50 / 100 = 0.5. Where both
    // apply they multiply to 0.25.
    mask.SetSoftness({.Left = 1, .Top = 0.5f});
    Look();
    ExpectLike(At({300, 300}), {0.5f, 0.5f, 0.5f, 1});
    ExpectLike(At({500, 550}), {0.5f, 0.5f, 0.5f, 1});
    ExpectLike(At({500, 210}), kWhite);
    ExpectLike(At({300, 550}), {0.25f, 0.25f, 0.25f, 1}, 0.1f);
    mask.SetSoftness({});
    // Turned, the window is a diamond around (400, 400) whose corners are about 283 away. It now
    // reaches up to y = 683, while its old corner region at (210, 210) is cut off.
    window.SetRotation(45);
    Look();
    ExpectLike(At({400, 650}), kWhite);
    ExpectLike(At({210, 210}), kBlack);
    // Masks add up: the point looked at lies above the diamond's tip, so the outer mask must still
    // cut what stands below the inner one.
    SceneObject& inner = Make({390, 600, 20, 400}, &window);
    inner.Add<Mask>();
    Area({0, 0, 1000, 1000}, kRed, &inner);
    Look();
    ExpectLike(At({400, 1000}), kBlack);
}

TEST_F(Painted, ImagesFillStretchAndTurn) {
    // A sprite of four colours: red and green above, blue and white below.
    Picture colors{60, 60, {}};
    // Row 0 is the top of the picture, so y < 30 is its upper half.
    for (int y = 0; y < 60; ++y)
        for (int x = 0; x < 60; ++x) {
            const Color& color = y < 30 ? (x < 30 ? kRed : kGreen) : x < 30 ? kBlue : kWhite;
            for (const float part : {color.r, color.g, color.b, 1.0f}) colors.Pixels.push_back(static_cast<uint8_t>(part * 255));
        }
    Image& image = Area({200, 200, 400, 400}, kWhite);
    image.SetSprite(Engine.Resources.Add("Colours", colors));
    const struct {
        const char* Name;
        FillDirection Direction;
        bool Framed;
        Color UpperLeft, UpperRight, LowerLeft, LowerRight;
    } cases[] = {
        {"left", FillDirection::FromLeft, false, kRed, kBlack, kBlue, kBlack},
        {"right", FillDirection::FromRight, false, kBlack, kGreen, kBlack, kWhite},
        {"bottom", FillDirection::FromBottom, false, kBlack, kBlack, kBlue, kWhite},
        {"top", FillDirection::FromTop, false, kRed, kGreen, kBlack, kBlack},
        {"clock", FillDirection::Clockwise, false, kBlack, kGreen, kBlack, kWhite},
    };
    for (const auto& test : cases) {
        SCOPED_TRACE(test.Name);
        image.SetFillDirection(test.Direction);
        // Filling cuts the image and does not squeeze it: from the left, 0.5 keeps x from 200 to
        // 400 with red and blue in their places. Clockwise begins at the top, so a half is the
        // right side.
        image.SetFill(0.5f);
        Look();
        ExpectLike(At({250, 550}), test.UpperLeft);
        ExpectLike(At({550, 550}), test.UpperRight);
        ExpectLike(At({250, 250}), test.LowerLeft);
        ExpectLike(At({550, 250}), test.LowerRight);
    }
    image.SetFill(1);
    image.SetFrame(10, 10, 10, 10);
    // Grows around the centre, to x from 50 to 750. The border between red and green must stay at
    // 400.
    image.Object().SetSize({700, 400});
    Look();
    ExpectLike(At({340, 550}), kRed);  // the middle stretches, evenly
    ExpectLike(At({460, 550}), kGreen);
    // A bar that is nearly empty keeps its round end.
    image.SetFillDirection(FillDirection::FromLeft);
    // 0.001 of 700 units is less than one pixel. The column looked at lies just inside the left
    // edge and in the upper half, so it is red only if the end piece is kept whole.
    image.SetFill(0.001f);
    Look();
    ExpectLike(In({54, 500, 4, 40}).Mean, kRed);
    image.SetFill(1);
    // Between corners that take the whole sprite stands its middle, not a gap.
    image.SetFrame(30, 30, 30, 30);
    image.SetSprite(Engine.Resources.Add("Red", {60, 60, [] {
                                                     std::vector<uint8_t> red;
                                                     for (int i = 0; i < 3600; ++i) red.insert(red.end(), {255, 0, 0, 255});
                                                     return red;
                                                 }()}));
    Look();
    // Contrast finds even a narrow gap: black over 1% of the red area would give the root of 0.01
    // * 0.99, about 0.1.
    EXPECT_LT(In({60, 210, 680, 380}).Contrast, 0.02f);
    image.SetSprite(Engine.Resources.Add("Colours", colors));
    image.SetFrame(0, 0, 0, 0);
    // The square sprite in an area of 700 by 400 becomes 400 by 400 in the middle, x from 200 to
    // 600, and leaves x = 150 empty.
    image.SetKeepsAspect(true);
    Look();
    ExpectLike(At({150, 400}), kBlack);
    ExpectLike(At({250, 550}), kRed);
    image.SetNativeSize();
    EXPECT_EQ(image.Object().Size(), (Vector2{60, 60}));
}

TEST_F(Painted, LargePicturesCanBeTurned) {
    // One pixel for each unit from here on. The painter is built anew after the change, in the
    // same order as in the constructor.
    Engine.Screen.SetPixels({1080, 1920});
    Painter.emplace();
    Engine.SetDisplay(&*Painter);
    const struct {
        // The first picture is stretched, 400 pixels over 1500 units. The second is shrunk across,
        // 2040 pixels over 545, and stretched upwards, 200 over 545.
        int Width, Height;
        Rect Area, Upper, Lower;  // the halves, once they are turned
    } cases[] = {{400, 400, {-210, 210, 1500, 1500}, {20, 900, 300, 300}, {760, 700, 300, 300}},
                 {2040, 200, {270, 690, 545, 545}, {240, 960, 180, 60}, {650, 900, 180, 60}}};
    for (const auto& test : cases) {
        SCOPED_TRACE(test.Width);
        Picture halves{test.Width, test.Height, {}};
        // Rows start at the top, so the first half of the pixels is the upper half, yellow, and
        // the rest is red. Turned by 45 degrees, yellow goes to the upper left.
        for (int i = 0; i < test.Width * test.Height; ++i)
            halves.Pixels.insert(halves.Pixels.end(), {255, static_cast<uint8_t>(i < test.Width * test.Height / 2 ? 255 : 0), 0, 255});
        Image& image = Area(test.Area, kWhite);
        image.SetSprite(Engine.Resources.Add("Halves" + std::to_string(test.Width), halves));
        image.Object().SetRotation(45);
        Look();
        ExpectLike(In(test.Upper).Mean, {1, 1, 0, 1});  // to the left
        ExpectLike(In(test.Lower).Mean, kRed);
        image.Object().Destroy();
    }
}

// A page of paper, and one behind it that a dialog softens. Newer renderers leave out what is too large for them.
TEST_F(Painted, LargePicturesAreThereAsAWhole) {
    Engine.Screen.SetPixels({1080, 1920});
    Painter.emplace();
    Engine.SetDisplay(&*Painter);
    // More pixels than the screen is wide. Each quarter has its own colour, so a part that is left
    // out or misplaced shows up in one of the four regions.
    constexpr int side = 1200;
    Picture quarters{side, side, {}};
    for (int y = 0; y < side; ++y)
        for (int x = 0; x < side; ++x)
            quarters.Pixels.insert(quarters.Pixels.end(),
                                   {255, static_cast<uint8_t>(x < side / 2 ? 255 : 0), static_cast<uint8_t>(y < side / 2 ? 255 : 0), 255});
    Area({0, 0, 1080, 1920}, kWhite).SetSprite(Engine.Resources.Add("Quarters", quarters));
    for (const bool isSoftened : {false, true}) {
        SCOPED_TRACE(isSoftened);
        // The softening image is laid over the first and, being white, does not tint it. The
        // regions keep 60 units away from the middle lines, where the colours run into each other.
        if (isSoftened) Area({0, 0, 1080, 1920}, kWhite).SetBlur(1);
        Look();
        ExpectLike(In({60, 1020, 420, 840}).Mean, kWhite);
        ExpectLike(In({600, 1020, 420, 840}).Mean, {1, 0, 1, 1});
        ExpectLike(In({60, 60, 420, 840}).Mean, {1, 1, 0, 1});
        ExpectLike(In({600, 60, 420, 840}).Mean, kRed);
    }
}

// As the guide's pointer is.
TEST_F(Painted, SmallPicturesCanBeTurnedByQuarters) {
    Picture halves{40, 40, {}};
    for (int i = 0; i < 1600; ++i) halves.Pixels.insert(halves.Pixels.end(), {255, static_cast<uint8_t>(i < 800 ? 255 : 0), 0, 255});
    Image& image = Area({400, 400, 200, 200}, kWhite);
    image.SetSprite(Engine.Resources.Add("Halves", halves));
    const struct {
        float Rotation;
        // Both stay 20 units inside the picture and 20 away from its middle line. At 90 degrees,
        // counterclockwise, the upper half stands on the left.
        Rect Upper, Lower;  // where the picture's halves are then
    } cases[] = {{0, {420, 520, 160, 60}, {420, 420, 160, 60}},
                 {90, {420, 420, 60, 160}, {520, 420, 60, 160}},
                 {180, {420, 420, 160, 60}, {420, 520, 160, 60}},
                 {-90, {520, 420, 60, 160}, {420, 420, 60, 160}}};
    for (const auto& test : cases) {
        SCOPED_TRACE(test.Rotation);
        image.Object().SetRotation(test.Rotation);
        Look();
        ExpectLike(In(test.Upper).Mean, {1, 1, 0, 1});
        ExpectLike(In(test.Lower).Mean, kRed);
    }
}

// Each of its pixels covers several of the page, also the last one.
TEST_F(Painted, LargePicturesFadeToTheirEdges) {
    Engine.Screen.SetPixels({1080, 1920});
    Painter.emplace();
    Engine.SetDisplay(&*Painter);
    Picture red{400, 400, {}};
    for (int i = 0; i < 160000; ++i) red.Pixels.insert(red.Pixels.end(), {255, 0, 0, 255});
    SceneObject& window = Make({0, 400, 1080, 1080});
    // The bottom fades over half of 540 units, so y from 400 to 670; the right over 54, from x =
    // 1026 on. The first region lies clear of both. The second, from 420 to 650, has its middle at
    // 535, halfway through the fade, hence 0.5.
    window.Add<Mask>().SetSoftness({.Right = 0.1f, .Bottom = 0.5f});
    Area({0, 400, 1080, 1080}, kWhite, &window).SetSprite(Engine.Resources.Add("Red", red));
    Look();
    ExpectLike(In({100, 1000, 800, 400}).Mean, kRed);
    ExpectLike(In({100, 420, 800, 230}).Mean, {0.5f, 0, 0, 1}, 0.1f);
}

TEST_F(Painted, TextsStandInTheirRectangles) {
    const Rect area{100, 1000, 800, 300};
    auto& label = Make(area).Add<Label>();
    label.SetFontSize(100);
    label.SetText("江湖");
    // Letters on black raise the contrast, so it tells whether text stands in a place without
    // depending on its shapes.
    const auto ink = [this](float x, float y) { return In({x, y, 200, 110}).Contrast; };
    const struct {
        TextAlign Across, Up;
        float X, Y;
    } cases[] = {{TextAlign::Start, TextAlign::Start, 100, 1185},
                 {TextAlign::Middle, TextAlign::Middle, 400, 1095},
                 {TextAlign::End, TextAlign::End, 700, 1005}};
    for (const auto& here : cases) {
        label.SetAlign(here.Across, here.Up);
        Look();
        // Each alignment is checked against all three places: ink must be in its own, known by the
        // address of the case, and in neither of the others.
        for (const auto& test : cases) EXPECT_EQ(ink(test.X, test.Y) > 0.2f, &test == &here) << test.X << " " << here.X;
    }
    label.SetText("<color=red>江湖</color>");
    label.Object().Add<Outline>().SetColor(kBlue);
    Look();
    // The label still has the last alignment, so its text stands at the lower right. Little green
    // means that the letters are red and no longer white.
    const Color mean = In({700, 1005, 200, 110}).Mean;
    EXPECT_GT(mean.r, 0.1f);
    EXPECT_GT(mean.b, 0.1f);
    EXPECT_LT(mean.g, 0.15f);
}

struct SharpScreen : Painted {
    SharpScreen() : Painted({}, {2160, 3840}) {}
};

// Banners grow on large screens, and players put tags into their names.
TEST_F(SharpScreen, LettersCanBeOfAnySize) {
    auto& label = Make({100, 500, 880, 880}).Add<Label>();
    label.SetAlign(TextAlign::Middle, TextAlign::Middle);
    label.SetFontSize(200);
    // Multiplies with the font size: 200 becomes 800 units, which is 1600 pixels at two pixels for
    // each unit.
    label.Object().SetScale(4);
    for (const char* text : {"江", "<size=1500>江", "<size=inf>江", "<size=1e30>﷽"}) {
        label.SetText(text);
        Look();
        // Asks only that something is drawn, even for sizes that no letter can have, and not how
        // large it is.
        EXPECT_GT(In({100, 500, 880, 880}).Contrast, 0.1f) << text;
    }
}

TEST_F(Painted, BackdropsSoftenWhatLiesBeneath) {
    std::vector<Image*> bars;
    // White bars of 50 units with gaps of 50, so half of the area below is lit and its mean is
    // 0.5.
    for (int i = 0; i < 10; ++i) bars.push_back(&Area({static_cast<float>(i) * 100, 0, 50, 1920}, kWhite));
    Look();
    EXPECT_GT(Engine.BreathingSteps(), 0);
    const float sharp = In({200, 500, 600, 600}).Contrast;
    Image& blur = Area({0, 0, 1080, 960}, {1, 0.5f, 0.5f, 1});
    blur.SetBlur(3);
    // Made after the blur and so drawn above it; it must stay sharp and untinted.
    Area({400, 400, 100, 100}, kGreen);
    Look();
    EXPECT_EQ(Engine.BreathingSteps(), 0) << "what breathes below it would be softened again with each step";
    EXPECT_LT(In({200, 600, 600, 300}).Contrast, sharp / 4);
    EXPECT_GT(In({200, 1000, 600, 300}).Contrast, sharp * 0.9f);
    // The mean of the bars, 0.5, times the tint: 0.5 red, 0.25 green and 0.25 blue.
    ExpectLike(In({200, 600, 600, 300}).Mean, {0.5f, 0.25f, 0.25f, 1}, 0.06f);
    ExpectLike(At({450, 450}), kGreen);
    const Color first = In({200, 600, 600, 300}).Mean;
    // The changing alpha gives each Look something new to draw, and the last round is back at 1.
    // If a frame softened its own earlier result, the colour would drift from the first.
    for (int i = 0; i < 5; ++i) blur.SetColor({1, 0.5f, 0.5f, 1 - static_cast<float>(i % 2) * 0.01f}), Look();
    ExpectLike(In({200, 600, 600, 300}).Mean, first, 0.01f);  // frame after frame the same
    // The backdrop itself is not touched here, yet it must follow what changes below it: 0.5 blue
    // times the tint of 0.5.
    for (Image* bar : bars) bar->SetColor(kBlue);
    Look();
    ExpectLike(In({200, 600, 600, 300}).Mean, {0, 0, 0.25f, 1}, 0.06f);
}

// The upper half of each letter lies where the mask fades.
TEST_F(Painted, LettersKeepTheirShapeInAFadingList) {
    SceneObject &list = Make({100, 400, 800, 200}), &plain = Make({100, 1000, 800, 200});
    // 0.3 of half the height is 30 units, so the top fades from y = 570 to 600. The text's box
    // spans 550 to 594, its middle close to where the fade begins.
    list.Add<Mask>().SetSoftness({0, 0.3f, 0, 0.3f});
    for (SceneObject* box : {&list, &plain}) {
        Label& label = Make({100, box->PageRect().y + 150, 800, 44}, box).Add<Label>();
        label.SetText("Still to come");
        label.SetBold(true);
    }
    Look();
    // Cuts whole rows of pixels out of the capture, for the default four units to a pixel. The two
    // boxes are 600 units apart, exactly 150 pixels, so equal letters give equal bytes.
    const auto rows = [this](float below, float above) {
        const int top = Seen.Height - static_cast<int>(above / 4), bottom = Seen.Height - static_cast<int>(below / 4);
        return std::vector(Seen.Pixels.begin() + top * Seen.Width * 4, Seen.Pixels.begin() + bottom * Seen.Width * 4);
    };
    // Below the fade the letters must match byte for byte; within it they must differ, which shows
    // that the mask does fade them.
    EXPECT_EQ(rows(540, 568), rows(1140, 1168));
    EXPECT_NE(rows(580, 600), rows(1180, 1200));
}

// Where the mask begins to fade, each row of pixels shows less than one of the picture.
TEST_F(Painted, StretchedPicturesFadeInTheirOwnColour) {
    SceneObject& list = Make({100, 200, 800, 1500});
    list.Add<Mask>().SetSoftness({.Top = 0.03f, .Bottom = 0.03f});
    Picture red{4, 4, {}};
    for (int i = 0; i < 16; ++i) red.Pixels.insert(red.Pixels.end(), {255, 0, 0, 255});
    const Ref<Sprite> sprite = Engine.Resources.Add("Red", red);
    for (int i = 0; i < 20; ++i) {
        // Each bar starts 4 units, one pixel, higher than the one before, so the edges of the mask
        // meet the stretched picture at 20 different offsets.
        Image& bar = Area({110 + static_cast<float>(i) * 36, 150 + static_cast<float>(i) * 4, 24, 1600}, kWhite, &list);
        bar.SetSprite(sprite);
    }
    Look();
    // Only red is drawn on black, so green from elsewhere, such as from beyond the picture's edge,
    // would show. ASSERT stops at the first such pixel and names its column and row.
    for (size_t i = 0; i < Seen.Pixels.size(); i += 4) ASSERT_EQ(Seen.Pixels[i + 1], 0) << i / 4 % Seen.Width << ' ' << i / 4 / Seen.Width;
}

TEST_F(Painted, ParticlesAddTheirLight) {
    // The dim red tells adding from covering: added light gives 0.4 + 0.4 = 0.8, while a covering
    // particle would leave 0.4.
    Area({0, 0, 1080, 1920}, {0.4f, 0, 0, 1});
    auto& sparks = Make({500, 500, 0, 0})
                       .Add<Particles>(ParticleSettings{.Burst = 1,
                                                        .Life = 10,
                                                        .Speed = 0,
                                                        .SpeedSpread = 0,
                                                        .Size = 200,
                                                        .EndSize = 200,
                                                        .Color = {0.4f, 1, 0, 1},
                                                        .EndColor = {0.4f, 1, 0, 1},
                                                        .Glows = true});
    sparks.Play();
    // With no speed and a life of 10 s the one particle still stands at (500, 500), 200 units
    // wide, so (700, 500) shows only the background.
    Look();
    ExpectLike(At({500, 500}), {0.8f, 1, 0, 1});
    ExpectLike(At({700, 500}), {0.4f, 0, 0, 1});
}

TEST_F(Painted, WindowsOfAllShapesShowTheWholePage) {
    // Reaches far beyond the page on all sides, so it would also fill the margins of the window if
    // they were not kept free.
    Area({-1500, -1500, 5000, 5000}, kRed);
    for (const Vector2 pixels : {Vector2{200, 500}, Vector2{300, 300}}) {
        Engine.Screen.SetPixels(pixels);
        Engine.PageChanged();
        Look();
        EXPECT_EQ(Seen.Width, static_cast<int>(pixels.x));
        const Vector2 size = Engine.Screen.Size();
        ExpectLike(At({10, size.y - 10}), kRed);
    }
    // The last window, 300 by 300, is wider in shape than the page, so its first pixel, at the
    // upper left, lies in the margin.
    EXPECT_EQ(Seen.Pixels[0], 0) << "beside the page nothing shows";
}

// --- the sample page ---

struct SamplePages : Painted {
    SamplePage* Page;

    SamplePages() : Painted(InProject("content"), {540, 960}) {
        // Registered before the layout is loaded and built, as the page's behaviour is then
        // fetched from the built object.
        Engine.Layouts.Register<SamplePage>("SamplePage");
        Page = Engine.Layouts.Load("Sample/Page")->Build().Get<SamplePage>();
    }
};

TEST_F(SamplePages, LookAsTheyShouldInEveryLanguage) {
    // These hold text that changes with the language, so only their contrast is checked and not a
    // colour.
    const Rect words{510, 1250, 500, 90}, title{280, 80, 520, 110};
    std::vector<Picture> pictures;
    for (int language = 0; language < SamplePage::kLanguages; ++language) {
        SCOPED_TRACE(language);
        Page->SetLanguage(language);
        Look();
        const struct {
            const char* Name;
            Rect Area;
            Color Mean;
        } regions[] = {
            {"night sky", {300, 1890, 400, 20}, {0.09f, 0.11f, 0.3f, 1}},   {"paper", {600, 815, 380, 20}, {0.98f, 0.91f, 0.77f, 1}},
            {"golden button", {270, 60, 80, 60}, {0.95f, 0.65f, 0.18f, 1}}, {"meadow", {90, 830, 100, 40}, {0.4f, 0.68f, 0.35f, 1}},
            {"mood", {660, 1545, 80, 10}, {0.9f, 0.42f, 0.34f, 1}},
        };
        for (const auto& region : regions) {
            SCOPED_TRACE(region.Name);
            ExpectLike(In(region.Area).Mean, region.Mean, 0.12f);
        }
        EXPECT_GT(In(words).Contrast, 0.15f);
        EXPECT_GT(In(title).Contrast, 0.15f);
        // Compared with the pictures of all earlier languages, so that no two of them may look the
        // same.
        for (const Picture& other : pictures) EXPECT_NE(Seen, other);
        pictures.push_back(Seen);
    }
    // The message is put together only on failure, so front() is not called on an empty list.
    EXPECT_TRUE(Logged.empty()) << Logged.front();
}

TEST_F(SamplePages, AskBeforeASoftenedBackdrop) {
    Look();
    const float sharp = In({60, 250, 900, 450}).Contrast;
    Page->OnClick(4);
    // Gives the dialog half a second to appear before the contrast is compared with the one taken
    // without it.
    Tenths(5);
    Look();
    EXPECT_LT(In({60, 250, 900, 450}).Contrast, sharp * 0.7f);
    ExpectLike(In({200, 1150, 660, 20}).Mean, {0.98f, 0.94f, 0.85f, 1}, 0.08f);
    Page->SubLists[1][1].Buttons[0].Click();
    Look();
    // The click must take the dialog and its softening away again, so the page is as sharp as
    // before.
    EXPECT_NEAR(In({60, 250, 900, 450}).Contrast, sharp, 0.02f);
}

}  // namespace
}  // namespace sorvane
