/*
 * Builds the pictures of the store, of the draws and of the end of a battle as SVG text and adds
 * them to the list of drawings. The tables say which things and colours a picture has; Offer turns
 * an entry of kGoods into a square and DrawCard an entry of kDraws into a wide card. WinGround and
 * LoseGround make the scenes behind the result, while Title writes the words for each language in
 * kEnds. DrawStore calls them all and decides on paths and sizes.
 */
#include "Icons.h"

namespace making {

namespace {

// Goods of the store by their entry: up to four things beside each other, the largest in the middle and drawn last.
struct Goods {
    // Becomes the file name of the picture.
    int Id;
    // The colours at the centre and at the edge of the background.
    const char *Light, *Deep;
    // The position in the list picks the place in the picture. Offer draws from first to last and
    // DrawCard from last to first, so the thing in front comes last in kGoods but first in kDraws.
    std::vector<Icon> Things;
};
// Each entry needs one to four things, since their number picks the row of kPlaces. An empty list
// would make the index size() - 1 wrap round to a huge value.
const Goods kGoods[] = {
    {101, "#8fb7ff", "#1f2f86", {{0, "Gem", "blue"}}},
    {102, "#8fb7ff", "#1f2f86", {{0, "Gems", "blue"}}},
    {103, "#c9a2ff", "#43218c", {{0, "Gems", "blue"}, {0, "Gems", "blue"}, {0, "MoneyBag"}}},
    {104, "#ffd77a", "#9a3a12", {{0, "MoneyBag"}, {0, "MoneyBag"}, {0, "Safe"}, {0, "Gems", "blue"}}},
    {1002, "#86ead0", "#0d5c5e", {{0, "Gems", "blue"}, {0, "Ticket", "jade", "gold", "Calendar", "red"}}},
    {1003, "#ffd77a", "#9a3a12", {{0, "Gems", "blue"}, {0, "Crown", "gold"}, {0, "Ticket", "gold", "red", "Calendar", "red"}}},
    {2001, "#ffc48a", "#8e2a1c", {{0, "PineappleBun"}, {0, "Gourd", "purple"}, {0, "MilkTea"}}},
    {2002, "#a9e58a", "#235c34", {{0, "TeaBowl", "jade"}, {0, "Pill", "orange", "red"}, {0, "Scripture", "wood", "gold", "Boot", "wood"}}},
    {2003, "#ff9f9f", "#86192b", {{0, "Gourd", "orange"}, {0, "Gems", "blue"}, {0, "FlowerBasket"}, {0, "Token"}}},
    {2004, "#a9c8ff", "#2a3f8c", {{0, "Clock", "red"}, {0, "Scripture", "green", "gold", "Barbell", "red"}, {0, "Token"}}},
    {2005, "#ffd0a0", "#7a3f1c", {{0, "Sofa", "brown"}, {0, "Lantern"}, {0, "House", "cream"}}},
    {2006, "#ffb08a", "#7e1a1c", {{0, "Lantern"}, {0, "BoxingGlove", "red"}, {0, "Trophy", "gold"}}},
    {2007, "#ff9f9f", "#86192b", {{0, "Coins"}, {0, "MoneyBag"}, {0, "Lantern"}}},
    {6001, "#ff9a7c", "#7e1a1c", {{0, "Ox", "brown"}, {0, "Fist", "red"}}},
    {6002, "#ffabc8", "#80224e", {{0, "Needle", "pink"}, {0, "Scissors", "pink"}}},
    {6003, "#ffcb7a", "#8f430f", {{0, "Steamer"}, {0, "Drum", "red"}}},
    {6004, "#9ccaff", "#1d3b8c", {{0, "Letter"}, {0, "WingedShoe", "blue"}}},
    {6005, "#8be8cc", "#0d565a", {{0, "Qi", "jade"}, {0, "OpenBook", "jade"}}},
    {6006, "#d0a8ff", "#41217f", {{0, "Coins"}, {0, "Abacus", "purple"}}},
};

// Where things stand when there are one, two, three or four.
struct Place {
    // X and Y are in the 128 units of the square picture, and all three values go to Figure as
    // they are.
    double X, Y, Scale;
};
// The row is the number of things less one, the column the position in the list. Entry 2005 has
// three things and so uses the third row: the sofa at 30, 50, the lantern at 98, 50, and the house
// in front at 64, 74 with scale .66. With four, the third is the largest at .56 and the last
// stands before it at .46. The cells left out are zero and aren't reached.
const Place kPlaces[4][4] = {{{64, 64, .86}},
                             {{90, 40, .5}, {54, 72, .74}},
                             {{30, 50, .5}, {98, 50, .5}, {64, 74, .66}},
                             {{28, 44, .5}, {100, 44, .5}, {46, 80, .56}, {92, 88, .46}}};

std::string Offer(const Goods& goods) {
    std::string offer =
        std::string("<defs><radialGradient id=\"c\" cx=\".5\" cy=\".5\" r=\".75\"><stop offset=\"0\" stop-color=\"") + goods.Light +
        "\"/><stop offset=\"1\" stop-color=\"" + goods.Deep +
        "\"/></radialGradient></defs><rect width=\"128\" height=\"128\" fill=\"url(#c)\"/><g fill=\"#fff\" opacity=\".14\">";
    // Fifteen rays, 24 degrees apart. They reach 134 units from the centre and the corners are
    // about 91 away, so their ends stay out of sight.
    for (int angle = 0; angle < 360; angle += 24)
        offer += "<path d=\"M64 64L54 -70H74Z\" transform=\"rotate(" + std::to_string(angle) + " 64 64)\"/>";
    // The shadow on the floor comes before the things, so that they stand on it.
    offer += "</g><ellipse cx=\"64\" cy=\"112\" rx=\"52\" ry=\"9\" fill=\"#1c0c24\" opacity=\".35\"/>";
    for (size_t i = 0; i < goods.Things.size(); i++) {
        const Place& place = kPlaces[goods.Things.size() - 1][i];
        offer += Figure(goods.Things[i], place.Scale, place.X, place.Y);
    }
    // The sparkles come last and so lie over the things.
    return offer + Sign("Sparkles", 112, 18, .16, {"sun", "sun", false, 0}) + Sign("Sparkles", 14, 96, .12, {"sun", "sun", false, 0});
}

// Each draw has its own machine, and around it what may come out.
const Goods kDraws[] = {
    {100000,
     "#a6f0d2",
     "#0c5f56",
     {{0, "GachaMachine", "jade"}, {0, "PineappleBun"}, {0, "MilkTea"}, {0, "TeaBowl", "jade"}, {0, "Clock", "red"}}},
    {100001,
     "#ffb27a",
     "#8a1420",
     {{0, "GachaMachine", "red"}, {0, "Scripture", "wood", "gold", "Fist", "red"}, {0, "Sword"}, {0, "BigPill"}, {0, "NameCard"}}},
    {100002,
     "#a9d2ff",
     "#1c3387",
     {{0, "GachaMachine", "blue"}, {0, "Gourd", "purple"}, {0, "Ginseng"}, {0, "Gems", "blue"}, {0, "Scroll"}}},
    {100003,
     "#ffe08a",
     "#a5460f",
     {{0, "GachaMachine", "orange"}, {0, "Abacus", "purple"}, {0, "Piano"}, {0, "Medal"}, {0, "Certificate"}}},
    {100004,
     "#fff0a6",
     "#b06a0c",
     {{0, "GachaMachine", "gold"}, {0, "Trophy", "gold"}, {0, "Crown", "gold"}, {0, "Gift"}, {0, "Gems", "blue"}}},
    {2000001,
     "#e3c0ff",
     "#47208c",
     {{0, "GachaMachine", "purple"}, {0, "NameCard"}, {0, "NameCard"}, {0, "Star", "gold"}, {0, "Star", "gold"}}}};

// Twice as wide as high.
std::string DrawCard(const Goods& draw) {
    // Place i belongs to thing i of the draw, so a draw can have five things at most. The first
    // place is the large one in the middle for the machine; the others lean by Angle degrees, with
    // opposite signs on the left and the right.
    constexpr struct {
        double X, Y, Scale, Angle;
    } places[] = {{128, 66, .88, 0}, {40, 40, .4, -12}, {216, 40, .4, 12}, {66, 92, .36, 8}, {190, 92, .36, -8}};
    // Everything up to the frame is inside a group clipped to a rounded rectangle. That cuts off
    // the rays, which run far past the card, and leaves the corners unpainted.
    std::string card =
        std::string("<defs><radialGradient id=\"c\" cx=\".5\" cy=\".45\" r=\".62\"><stop offset=\"0\" stop-color=\"") + draw.Light +
        "\"/><stop offset=\"1\" stop-color=\"" + draw.Deep +
        "\"/></radialGradient><clipPath id=\"r\"><rect x=\"2\" y=\"2\" width=\"252\" height=\"124\" rx=\"12\"/></clipPath></defs>"
        "<g clip-path=\"url(#r)\"><rect width=\"256\" height=\"128\" fill=\"url(#c)\"/><g fill=\"#fff\" opacity=\".2\">";
    for (int angle = 0; angle < 360; angle += 24)
        card += "<path d=\"M128 62L112 -140H144Z\" transform=\"rotate(" + std::to_string(angle) + " 128 62)\"/>";
    card += "</g><ellipse cx=\"128\" cy=\"120\" rx=\"62\" ry=\"9\" fill=\"#1c0c24\" opacity=\".35\"/>";
    // Counts down with an unsigned index: the test comes before the decrement, so the body sees
    // size() - 1 down to 0 and an empty list is skipped. A condition such as i >= 0 would never
    // end. Going backwards puts the machine, thing 0, over the others.
    for (size_t i = draw.Things.size(); i-- > 0;) {
        const Icon& thing = draw.Things[i];
        // Each thing is turned about its own place, so the angle tilts it without moving it.
        card += "<g transform=\"rotate(" + Number(places[i].Angle) + ' ' + Number(places[i].X) + ' ' + Number(places[i].Y) + ")\">" +
                Figure(thing, places[i].Scale, places[i].X, places[i].Y) + "</g>";
    }
    // The group is closed before the frame is added, so the clip doesn't trim the frame. Its
    // stroke covers 1.75 to 4.25 units from the border and hides the clipped edge at 2.
    return card + Sign("Sparkles", 172, 24, .16, {"sun", "sun", false, 0}) + Sign("Sparkles", 86, 44, .12, {"sun", "sun", false, 0}) +
           "</g><rect x=\"3\" y=\"3\" width=\"250\" height=\"122\" rx=\"11\" fill=\"none\" stroke=\"#ffe3a0\" stroke-width=\"2.5\"/>";
}

// The machine that stands on the stage while something is drawn.
const Icon kMachine{0, "GachaMachine", "jade"};

// One ray with its tip at 450, 450, the centre of the 900 unit scene; WinGround turns copies of it
// about that point.
constexpr char kRays[] = "M450 450L400 -60H500Z";

std::string WinGround() {
    // With userSpaceOnUse the gradient is centred on 450, 450 for every shape. By default it would
    // be stretched over the box of each ray and the glow would no longer spread from the middle.
    // It is fully transparent at 450 units, so the rays, 510 long, fade out before they end.
    std::string ground =
        "<defs><radialGradient id=\"g\" gradientUnits=\"userSpaceOnUse\" cx=\"450\" cy=\"450\" r=\"450\"><stop offset=\"0\" "
        "stop-color=\"#fff3b8\"/><stop offset=\".45\" stop-color=\"#ffb938\" stop-opacity=\".85\"/>"
        "<stop offset=\"1\" stop-color=\"#ff7a1e\" stop-opacity=\"0\"/></radialGradient></defs><g fill=\"url(#g)\">";
    for (int angle = 0; angle < 360; angle += 20)
        ground += std::string("<path d=\"") + kRays + "\" transform=\"rotate(" + std::to_string(angle) + " 450 450)\"/>";
    ground += "</g><circle cx=\"450\" cy=\"450\" r=\"300\" fill=\"url(#g)\"/>";
    // The trophy follows the lanterns and baskets, and the sparkles follow the trophy, so each
    // lies over what was drawn before.
    return ground + Sign("Lantern", 150, 210, 1.3) + Sign("Lantern", 750, 210, 1.3) + Sign("FlowerBasket", 190, 640, 1.6) +
           Sign("FlowerBasket", 710, 640, 1.6) + Sign("Trophy", 450, 400, 2.9, {"gold"}) + Sign("Sparkles", 640, 250, .8, {"sun"}) +
           Sign("Sparkles", 270, 400, .6, {"sun"});
}

std::string LoseGround() {
    // Here the gradient keeps its default units and fits the box of the circle, so it becomes
    // transparent just at the rim and the scene has no hard edge.
    return "<defs><radialGradient id=\"g\"><stop offset=\"0\" stop-color=\"#8ea2d8\"/><stop offset=\".6\" stop-color=\"#39417e\" "
           "stop-opacity=\".9\"/>"
           "<stop offset=\"1\" stop-color=\"#171a40\" stop-opacity=\"0\"/></radialGradient></defs><circle cx=\"450\" cy=\"450\" r=\"440\" "
           "fill=\"url(#g)\"/>" +
           Sign("Rain", 270, 230, 1.7, {"steel"}) + Sign("Rain", 640, 200, 2.1, {"steel"}) + Sign("Umbrella", 660, 520, 1.6, {"ink"}, 160) +
           Sign("Briefcase", 230, 640, 1.4, {"brown"}, -14) + Sign("BoxingGlove", 450, 440, 2.5, {"red"}, 24) +
           Sign("Dizzy", 560, 290, .9) + Sign("Bone", 680, 690, 1);
}

// How a battle ended, in gold or in silver.
std::string Title(const char* text, int size, const char* top, const char* bottom, const char* rim, sorvane::LanguageE language) {
    // Writes the same text at the same spot with a different look each time. The baseline is 175,
    // half the height, plus .36 of the size in whole numbers: 260 gives 268 and 170 gives 236.
    // Multiplying first matters, as 36 / 100 alone would be 0.
    const auto words = [&](const std::string& look) {
        return "<text x=\"360\" y=\"" + std::to_string(175 + size * 36 / 100) + "\" font-size=\"" + std::to_string(size) +
               "\" text-anchor=\"middle\" font-weight=\"900\" font-family=\"" + SerifOf(language) + "\" stroke-linejoin=\"round\" " + look +
               ">" + text + "</text>";
    };
    // From back to front: a rim of 34, a cream line of 12 and the gradient fill. Half of each
    // stroke lies outside the letters, so about 6 units of cream show and then 11 of rim.
    return std::string("<defs><linearGradient id=\"t\" x2=\"0\" y2=\"1\"><stop offset=\".1\" stop-color=\"") + top +
           "\"/><stop offset=\"1\" stop-color=\"" + bottom + "\"/></linearGradient></defs>" +
           words(std::string("fill=\"none\" stroke-width=\"34\" stroke=\"") + rim + '"') +
           words("fill=\"none\" stroke-width=\"12\" stroke=\"#fffbe6\"") + words("fill=\"url(#t)\"");
}

// A language without an entry here gets no titles. Size is the font size: 260 for the two letters
// of ZH and CN, 170 for the longer English words, which have to fit the same width of 720.
const struct {
    sorvane::LanguageE Language;
    int Size;
    const char *Victory, *Defeat;
} kEnds[] = {{sorvane::LanguageE::ZH, 260, "勝利", "落敗"},
             {sorvane::LanguageE::CN, 260, "胜利", "落败"},
             {sorvane::LanguageE::EN, 170, "Victory", "Defeat"}};

}  // namespace

void DrawStore(Drawings& drawings) {
    for (const Goods& goods : kGoods)
        drawings.push_back({"bundles/gamestoreicons/" + std::to_string(goods.Id) + ".jpg", Svg(288, Offer(goods))});
    for (const Goods& draw : kDraws) {
        // Made once, because the draws 100000 and 100001 use the same picture again under a second
        // path. The scale is 2.5 both ways.
        const std::string card = Svg(640, 320, "0 0 256 128", DrawCard(draw));
        drawings.push_back({"pictures/GachaIcons/" + std::to_string(draw.Id) + ".png", card});
        // What the web service shows of a draw that is on for good.
        if (draw.Id <= 100001)
            drawings.push_back({"pictures/Banners/drawL" + std::to_string(draw.Id) + "Lv1L_20200101-000000_20991231-235959.png", card});
    }
    // The circle touches all four sides of the 128 unit square and comes first, so it lies behind
    // the machine.
    drawings.push_back(
        {"pictures/GachaIcons/Machine.png", Svg(640, "<circle cx=\"64\" cy=\"64\" r=\"64\" fill=\"url(#glow)\"/>" +
                                                         Figure(kMachine, .9, 64, 64) + Sign("Sparkles", 112, 20, .2, {"sun"}))});
    // Both scenes are laid out in 900 units and shown at 720, a scale of .8.
    drawings.push_back({"pictures/BattleUI/BattleWin_BG.png", Svg(720, 720, "0 0 900 900", WinGround())});
    drawings.push_back({"pictures/BattleUI/BattleLose_BG.png", Svg(720, 720, "0 0 900 900", LoseGround())});
    // The names are bound by position, so they must follow the order of the fields in kEnds.
    // Swapping Victory and Defeat there would compile and exchange the words.
    for (const auto& [language, size, victory, defeat] : kEnds) {
        drawings.push_back({Written("BattleUI/BattleWin_Text.png", language),
                            Svg(720, 350, "0 0 720 350", Title(victory, size, "#fff2a0", "#f08a1c", "#7a1a14", language))});
        drawings.push_back({Written("BattleUI/BattleLose_Text.png", language),
                            Svg(720, 350, "0 0 720 350", Title(defeat, size, "#e6eeff", "#6f86c8", "#1c1f4c", language))});
    }
}

}  // namespace making
