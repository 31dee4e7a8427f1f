/*
 * Hands LastPicture two lists of triangles in turn and checks what Change returns. The first list
 * has nothing to be compared with, so it yields nullopt. The second yields the bounds of the
 * triangles that differ, taken both where they were and where they are now. Each case has a
 * LastPicture of its own, so none sees the triangles of another.
 */
#include "engine/LastPicture.h"

#include <gtest/gtest.h>

namespace sorvane {
namespace {

using Triangle = LastPicture::Triangle;

// The upper left half of a square of ten pixels.
Triangle At(float x, float y, SDL_Texture* texture = nullptr) {
    const auto corner = [](float x, float y) { return SDL_Vertex{{x, y}, {255, 255, 255, 255}, {0, 0}}; };
    return {texture, 0, {corner(x, y), corner(x + 10, y), corner(x, y + 10)}};
}

TEST(LastPicture, TellsWhereTheNextOneDiffers) {
    // Only compared with null, never read through.
    const auto other = reinterpret_cast<SDL_Texture*>(8);
    const std::vector<Triangle> last{At(0, 0), At(100, 0), At(200, 0), At(300, 0)};
    const struct {
        const char* Change;
        std::vector<Triangle> Next;
        Rect Where;
    } cases[] = {
        {"nothing", last, {}},
        {"one moved", {At(0, 0), At(100, 50), At(200, 0), At(300, 0)}, {100, 0, 10, 60}},
        {"two moved", {At(0, 5), At(100, 0), At(200, 0), At(300, 20)}, {0, 0, 310, 30}},
        {"another picture", {At(0, 0), At(100, 0), At(200, 0, other), At(300, 0)}, {200, 0, 10, 10}},
        {"one came", {At(0, 0), At(100, 0), At(150, 40), At(200, 0), At(300, 0)}, {150, 40, 10, 10}},
        {"one went", {At(0, 0), At(200, 0), At(300, 0)}, {100, 0, 10, 10}},
        {"the last went", {At(0, 0), At(100, 0), At(200, 0)}, {300, 0, 10, 10}},
        {"one of two alike came", {At(0, 0), At(100, 0), At(100, 0), At(200, 0), At(300, 0)}, {100, 0, 10, 10}},
        {"all went", {}, {0, 0, 310, 10}},
    };
    for (const auto& test : cases) {
        SCOPED_TRACE(test.Change);
        LastPicture picture;
        // Having no earlier picture is nullopt, while an unchanged one is an empty rectangle.
        EXPECT_EQ(picture.Change(last), std::nullopt);
        EXPECT_EQ(picture.Change(test.Next), test.Where);
    }
}

}  // namespace
}  // namespace sorvane
