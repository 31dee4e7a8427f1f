/*
 * Composes a whole person, or a figure of another kind, from words and returns it as SVG shapes.
 * The words become a Look, and DrawOther gets the first say on its kind; if that returns nothing,
 * Places turns the look into matrices. Figure and FaceIn share these, so that the square around
 * the face follows the drawn head. Figure then paints from back to front, since later shapes cover
 * earlier ones.
 */
#include "Figure.h"

#include "Body.h"
#include "Head.h"

namespace people {

namespace {

// Where the parts of a body come to stand.
struct Places {
    explicit Places(const Look& look) : Body(Posed(look)) {
        const bool isSmall = look["size"].Is("small"), isTall = look["size"].Is("tall");
        const float size = isTall ? 0.99f : 0.97f, head = isSmall ? 1.62f : isTall ? 1.36f : 1.5f;
        Legs = isSmall ? 0.66f : isTall ? 0.94f : 0.84f;
        // Read from right to left: the height 742 + 558 * Legs comes to 0, is scaled and lands at
        // 1372, so that people of each size stand on the same ground. With Legs 0.94, it is
        // 1266.52 that ends there.
        Whole = Move(kMiddle, 1372) * Scale(size, size) * Move(-kMiddle, -742 - 558 * Legs);
        Lean = Move(kMiddle, 742) * Turn(Body.Lean) * Move(-kMiddle, -742);
        Head = Move(kMiddle + Body.HeadMove.X, 378 + Body.HeadMove.Y) * Turn(Body.HeadTurn) * Scale(head, head) * Move(0, -109);
    }
    people::Body Body;
    float Legs;  // how long they are: short ones make faces large
    Matrix Whole, Lean, Head;
};

}  // namespace

std::string Figure(std::string_view words, std::string_view name) {
    const Look look(words);
    Canvas canvas{std::string(name)};
    if (DrawOther(&canvas, look["kind"])) return canvas.Text();
    const Places places(look);
    const Body& body = places.Body;
    const auto shorten = [&](const std::function<void()>& draw) {
        // What lies higher than 742 stays, and what lies lower shrinks towards it: with Legs 0.66,
        // 842 becomes 808.
        canvas.Bent([&](Point p) { return Point{p.X, p.Y > 742 ? 742 + (p.Y - 742) * places.Legs : p.Y}; }, draw);
    };
    const auto arms = [&](bool areBehind) {
        for (int i = 0; i < 2; ++i)
            if (body.Arms[i].IsBehind == areBehind) DrawArm(canvas, look, body, i);
    };
    canvas.Through(places.Whole, [&] {
        canvas.Through(places.Lean, [&] {
            shorten([&] { DrawExtras(canvas, look, body, Layer::Behind); });
            canvas.Through(places.Head, [&] { DrawHairBehind(canvas, look); });
            arms(true);
        });
        shorten([&] { DrawLegs(canvas, look, body); });
        canvas.Through(places.Lean, [&] {
            shorten([&] {
                DrawTorso(canvas, look, body);
                DrawExtras(canvas, look, body, Layer::Front);
            });
            canvas.Through(places.Head, [&] { DrawHead(canvas, look); });
            if (look["pose"].Is("carry")) {  // with both hands
                const Point middle = (body.Arms[0].Wrist + body.Arms[1].Wrist) * 0.5f;
                canvas.Through(Move(middle.X, middle.Y + 46), [&] { DrawProp(canvas, look["prop"]); });
            }
            arms(false);
            shorten([&] { DrawExtras(canvas, look, body, Layer::Above); });
        });
    });
    return canvas.Text();
}

Square FaceIn(std::string_view words) {
    const Look look(words);
    // Without a canvas, just the square is wanted.
    if (const std::optional<Square> other = DrawOther(nullptr, look["kind"])) return *other;
    const Places places(look);
    const Matrix head = places.Whole * places.Lean * places.Head;
    const Point middle = head({5, -20});
    const float size = 326 * head.Scale();
    return {middle.X - size / 2, middle.Y - size / 2, size};
}

}  // namespace people
