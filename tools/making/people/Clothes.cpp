/*
 * Draws the clothed body of a figure: shoes, legs, torso and arms, in units where the middle lies
 * at x 450 and y grows downwards. Look says what is worn and in which tints, Body where the joints
 * are and how wide the build is. DrawTorso and DrawArm both take the cut of the top from the table
 * kTops through TopOf, so trunk and sleeves match. What is drawn later covers what came before, so
 * the order of the calls within each method decides what lies on top.
 */
#include <algorithm>
#include <cctype>
#include <cmath>

#include "Body.h"
#include "Head.h"

namespace people {

namespace {

// Pieces have x 0 at the middle of the body and are drawn for a Shoulder of 120; their y is the
// figure's own. They are painted in the order of the list. Hem is a y, Flare is added to the half
// width there. Sleeve is compared as text in DrawArm and DrawSleeve, and a word that they don't
// know leaves the arm bare, as "none" does.
struct TopKind {
    const char* Name;
    const char* Sleeve;  // long, short, cap, none, wide, rolled
    float Hem;           // where it ends
    float Flare;
    std::initializer_list<Piece> Pieces;  // around the middle of the body
};

// The second row, "shirt", must keep its place, because TopOf falls back on index 1. The colour
// "skin" has a special meaning in DrawTorso: it is filled with the figure's own skin, and a single
// such piece also makes the neck count as open. Hems are either at most 836 or at least 990, which
// suits the two ways in which Trunk ends its outline.
const TopKind kTops[] = {
    {"suit",
     "long",
     806,
     12,
     {{'f', "-40 380!  40 380!  2 574!", "white"},
      {'s', "-9 416  9 416  15 530  1 556!  -13 530", "2", 0.5f},
      {'s', "-12 396!  12 396!  9 420  -9 420", "2", 0.4f},
      {'S', "12 382!  34 378  46 396!  26 428!", "white", 0.3f},
      {'S', "38 384!  74 404  72 462!  54 466  62 484!  0 582!  22 486", "1", 0.6f},
      {'b', "0 580 4 690 10 806", "1-", 6},
      {'f', "-6 602  0 596  6 602  0 608", "gold"},
      {'f', "-5 652  1 646  7 652  1 658", "gold"},
      {'l', "56 512 92 506", "1-", 6},
      {'s', "60 508!  66 490  76 500  84 488  88 504!", "2", 0.3f},
      {'B', "50 706 72 704 96 708", "1-", 6}}},
    {"shirt",
     "long",
     750,
     -4,
     {{'l', "0 400 0 750", "1-", 4},
      {'f', "-4 470 0 466 4 470 0 474", "2"},
      {'f', "-4 530 0 526 4 530 0 534", "2"},
      {'f', "-4 590 0 586 4 590 0 594", "2"},
      {'f', "-4 650 0 646 4 650 0 654", "2"},
      {'S', "2 402!  34 378  46 396!  28 432!", "1", 0.3f},
      {'l', "40 494 86 490 84 540 42 542 40 494", "1-", 4}}},
    {"tie",
     "long",
     750,
     -4,
     {{'S', "2 402!  34 378  46 396!  28 432!", "1", 0.3f},
      {'s', "-10 420  10 420  18 590  1 624!  -16 590", "2", 0.5f},
      {'s', "-13 400!  13 400!  10 424  -10 424", "2", 0.4f},
      {'l', "44 494 86 490 84 540 44 542 44 494", "1-", 4},
      {'b', "-56 560 -40 600 -48 650", "1-", 6}}},
    {"rolled",
     "rolled",
     750,
     -4,
     {{'f', "-20 384! 20 384! 0 444!", "skin"},
      {'l', "0 440 0 750", "1-", 4},
      {'S', "0 446!  34 378  50 394!  34 440!", "1", 0.3f},
      {'s', "-14 452!  -2 446  10 456!  18 590  2 630!  -18 596", "2", 0.4f}}},
    {"vest",
     "long",
     764,
     2,
     {{'f', "-110 380! 110 380! 110 460! -110 460!", "white"},
      {'s', "-130 470!  -64 392!  0 540!  64 392!  130 470!  130 800!  -130 800!", "1", 0},
      {'S', "2 402!  34 378  46 396!  28 432!", "white", 0.3f},
      {'s', "0 424!  -34 408  -34 444!  0 430!  34 444!  34 408!", "2", 0.3f},
      {'b', "0 540 2 640 4 764", "1-", 5},
      {'f', "-5 580 0 575 5 580 0 585", "gold"},
      {'f', "-5 630 0 625 5 630 0 635", "gold"},
      {'f', "-5 680 0 675 5 680 0 685", "gold"},
      {'l', "8 632 40 660 70 640", "gold", 4}}},
    {"tee",
     "short",
     770,
     2,
     {{'s', "-34 380  0 416  34 380!  42 392  0 432  -42 392!", "2", 0},
      {'s', "0 478  32 492  30 530  0 556  -30 530  -32 492", "2", 0.3f},
      {'b', "-70 690 -40 704 -20 700", "1-", 7}}},
    {"singlet",
     "none",
     764,
     0,
     {{'f', "-124 380!  -66 380!  -58 460  -86 520  -130 540!", "skin"},
      {'f', "124 380!  66 380!  58 460  86 520  130 540!", "skin"},
      {'f', "-40 380!  40 380!  30 440  0 462  -30 440", "skin"},
      {'L', "62 384 56 458 84 516 112 536", "1-", 6},
      {'l', "-42 384 -30 440 0 462 30 440 42 384", "1-", 6},
      {'b', "-60 660 -30 680 10 676", "1-", 7}}},
    {"bare",
     "none",
     756,
     -6,
     {{'b', "-70 506 -40 526 -6 512", "1-", 6},
      {'b', "70 506 40 526 6 512", "1-", 6},
      {'b', "0 520 2 600 0 670", "1-", 5},
      {'B', "12 580 30 578 44 582", "1-", 4},
      {'B', "12 628 30 626 42 630", "1-", 4}}},
    {"kungfu",
     "long",
     830,
     16,
     {{'l', "0 404 0 830", "1-", 6},
      {'s', "-34 374!  0 398  34 374!  44 398  0 422  -44 398", "1", 0.4f},
      {'l', "-22 446 22 446", "2", 7},
      {'l', "-22 504 22 504", "2", 7},
      {'l', "-22 562 22 562", "2", 7},
      {'l', "-22 620 22 620", "2", 7},
      {'l', "-22 678 22 678", "2", 7},
      {'f', "-6 446 0 439 6 446 0 453", "2"},
      {'f', "-6 504 0 497 6 504 0 511", "2"},
      {'f', "-6 562 0 555 6 562 0 569", "2"},
      {'f', "-6 620 0 613 6 620 0 627", "2"},
      {'f', "-6 678 0 671 6 678 0 685", "2"},
      {'B', "42 748 70 752 92 744", "1-", 6}}},
    {"gown",
     "long",
     1150,
     22,
     {{'s', "-34 374!  0 398  34 374!  44 398  0 422  -44 398", "1", 0.4f},
      {'l', "0 418 40 440 84 500 92 620", "2", 6},
      {'f', "34 436 42 430 48 440 40 446", "2"},
      {'f', "74 486 82 480 88 490 80 496", "2"},
      {'f', "84 560 92 554 98 564 90 570", "2"},
      {'b', "-20 760 -30 920 -24 1100", "1-", 8},
      {'b', "30 740 44 900 40 1060", "1-", 7},
      {'b', "-62 700 -70 820 -66 900", "1-", 6}}},
    {"robe",
     "wide",
     1130,
     34,
     {{'f', "-22 382! 26 382! 6 450!", "skin"},
      {'s', "-46 384!  -28 380!  40 560!  92 690!  60 700!  4 560!", "2", 0.4f},
      {'s', "46 384!  28 380!  -14 470!  6 500!", "2", 0.4f},
      {'s', "-130 652  0 668  130 652!  128 704  0 720  -128 704!", "2", 0.7f},
      {'s', "-26 712!  8 714!  14 860  -8 900  -34 864", "2", 0.5f},
      {'b', "60 730 76 900 70 1090", "1-", 8},
      {'b', "-56 730 -76 900 -66 1080", "1-", 8},
      {'b', "18 760 28 900 24 1040", "1-", 6}}},
    {"gi",
     "wide",
     836,
     20,
     {{'f', "-26 382! 28 382! 4 470!", "skin"},
      {'s', "-50 384!  -28 380!  24 520!  40 660!  12 660!  -6 540!", "1+", 0.4f},
      {'s', "50 384!  28 380!  -6 490!  10 520!", "1+", 0.4f},
      {'s', "-120 664  0 676  120 664!  118 700  0 712  -118 700!", "2", 0.5f},
      {'s', "0 690!  20 700  44 790!  22 796!  0 730", "2", 0.4f},
      {'s', "0 690!  -16 710  -30 800!  -52 792!  -20 706", "2", 0.4f},
      {'B', "50 760 62 790 58 830", "1-", 6}}},
    {"track",
     "long",
     776,
     4,
     {{'s', "-36 372!  0 392  36 372!  46 404  0 424  -46 404", "1", 0.4f},
      {'l', "0 400 0 776", "2", 7},
      {'s', "-5 470! 5 470! 4 490! -4 490!", "silver", 0},
      {'S', "18 408!  56 398!  128 470!  128 506!", "2", 0},
      {'s', "-120 750  0 762  120 750!  120 780  0 792  -120 780!", "2", 0.3f}}},
    {"polo",
     "short",
     764,
     0,
     {{'f', "-18 384! 18 384! 0 442!", "skin"},
      {'S', "0 444!  34 376  50 394!  32 436!", "2", 0.3f},
      {'l', "0 444 0 500", "1-", 5},
      {'f', "52 480 66 480 66 494 52 494", "2"},
      {'b', "-60 690 -30 704 -6 700", "1-", 7}}},
    {"jacket",
     "long",
     784,
     8,
     {{'f', "-42 380!  42 380!  54 800!  -54 800!", "2"},
      {'b', "-30 420 0 436 30 420", "2-", 6},
      {'S', "34 374!  58 384  92 440!  58 470!  30 430", "1", 0.6f},
      {'L', "30 430 48 560 46 790", "1-", 6},
      {'l', "70 560 98 540", "silver", 6},
      {'s', "-130 752! -46 760! -46 792! -130 792!", "1", 0.4f},
      {'s', "130 752! 46 760! 46 792! 130 792!", "1", 0.4f}}},
    {"coat",
     "long",
     1010,
     34,
     {{'f', "-34 380!  34 380!  0 560!", "white"},
      {'s', "-9 414  9 414  13 520  0 544!  -13 520", "2", 0.5f},
      {'S', "30 372!  62 386  104 452!  62 486  0 574!  24 470", "1", 0.7f},
      {'b', "2 574 8 760 16 1010", "1-", 7},
      {'s', "-130 650  0 664  130 650!  130 686  0 700  -130 686!", "1", 0.5f},
      {'s', "-18 654! 18 654! 18 698! -18 698!", "gold", 0.3f},
      {'F', "26 610 33 603 40 610 33 617", "2"},
      {'F', "26 760 33 753 40 760 33 767", "2"},
      {'B', "70 740 88 860 90 980", "1-", 7}}},
    {"guard",
     "long",
     770,
     2,
     {{'S', "2 402!  34 378  46 396!  28 432!", "1", 0.3f},
      {'s', "-9 414  9 414  13 560  0 584!  -13 560", "2", 0.5f},
      {'L', "0 590 0 770", "1-", 4},
      {'S', "62 396!  114 416!  120 434!  66 412!", "2", 0.3f},
      {'S', "42 490!  92 486!  90 548!  44 550!", "1", 0.3f},
      {'s', "56 466  66 476  64 490  54 496  44 490  42 476", "gold", 0.4f},
      {'s', "-130 716  0 728  130 716!  130 748  0 760  -130 748!", "2", 0.4f},
      {'s', "-18 718! 18 718! 18 758! -18 758!", "gold", 0.3f}}},
    {"overall",
     "rolled",
     770,
     2,
     {{'f', "-130 380! 130 380! 130 600! -130 600!", "2"},
      {'S', "2 402!  34 378  46 396!  28 432!", "2", 0.3f},
      {'s', "-66 520!  66 520!  78 640  130 660!  130 800!  -130 800!  -130 660!  -78 640", "1", 0.5f},
      {'S', "44 530!  62 392!  88 400!  66 534!", "1", 0.4f},
      {'F', "48 536 56 528 64 536 56 544", "gold"},
      {'l', "-36 566 36 566 32 620 -32 620 -36 566", "1-", 5}}},
    {"blouse",
     "long",
     744,
     -6,
     {{'f', "-20 384! 20 384! 0 440!", "skin"},
      {'S', "0 442!  30 376  46 394!  30 436!", "1", 0.3f},
      {'s', "0 452!  -34 430  -40 470  0 462!  40 470  34 430!", "2", 0.4f},
      {'s', "-6 462! 6 462! 22 540! 4 524!", "2", 0.3f},
      {'s', "-6 462! 4 462! -4 530! -24 536!", "2", 0.3f},
      {'b', "-40 580 -30 640 -38 700", "1-", 6}}},
    {"blazer",
     "long",
     790,
     10,
     {{'f', "-36 380!  36 380!  0 570!", "2"},
      {'f', "-18 384! 18 384! 0 430!", "skin"},
      {'S', "34 380!  62 398  60 462!  46 468  54 486!  0 580!  18 486", "1", 0.6f},
      {'b', "0 580 3 690 8 790", "1-", 6},
      {'f', "-6 604 0 597 6 604 0 611", "gold"},
      {'B', "40 690 58 688 78 692", "1-", 6},
      {'s', "52 500 60 492 68 500 60 510", "gold", 0.3f}}},
    {"qipao",
     "cap",
     1090,
     4,
     {{'s', "-28 368!  0 390  28 368!  36 394  0 414  -36 394", "1", 0.4f},
      {'l', "-36 396 0 414 36 396", "2", 6},
      {'l', "0 414 30 440 66 462 88 520", "2", 6},
      {'f', "24 438 32 430 40 438 32 446", "2"},
      {'f', "58 460 66 452 74 460 66 468", "2"},
      {'s', "-50 520  -34 506  -20 520  -28 540  -42 540", "2", 0.3f},
      {'s', "20 640  36 626  50 640  42 660  28 660", "2", 0.3f},
      {'s', "-44 800  -28 786  -14 800  -22 820  -36 820", "2", 0.3f},
      {'s', "10 940  26 926  40 940  32 960  18 960", "2", 0.3f},
      {'b', "40 760 50 880 46 1000", "1-", 6}}},
    {"dress",
     "short",
     990,
     62,
     {{'f', "-34 380! 34 380! 20 430  0 442  -20 430", "skin"},
      {'l', "-36 384 -20 430 0 442 20 430 36 384", "2", 7},
      {'s', "-110 634  0 646  110 634!  110 664  0 676  -110 664!", "2", 0.4f},
      {'b', "-30 680 -56 820 -70 980", "1-", 8},
      {'b', "30 680 56 820 66 980", "1-", 8},
      {'b', "0 690 2 820 0 940", "1-", 7}}},
    {"cardigan",
     "long",
     790,
     8,
     {{'f', "-34 380!  34 380!  20 800!  -20 800!", "2"},
      {'f', "-18 384! 18 384! 0 420!", "skin"},
      {'S', "34 378!  48 392  20 560  24 800!  8 800!  4 560  26 420", "1+", 0.4f},
      {'F', "11 600 16 595 21 600 16 605", "gold"},
      {'F', "11 660 16 655 21 660 16 665", "gold"},
      {'L', "48 690 88 686 86 740 50 744", "1-", 5}}},
};

// A top that is missing or has no row gets the cut of the shirt. The tints still come from the
// look's own part, not from here.
const TopKind& TopOf(const Look& look) {
    for (const TopKind& top : kTops)
        if (look["top"].Is(top.Name)) return top;
    return kTops[1];
}

// Where a leg is at a height.
float LegAt(const Leg& leg, float y) {
    // Above the knee the line from hip to knee counts, below it the one from knee to ankle. With
    // the knee at 440 900 and the ankle at 430 1100, a height of 1000 is half way and gives x 435.
    // The share may go up to 1.3, so a hem a little below the ankle still follows the shin: 1160
    // gives 427. The 1 as least divisor covers a lower joint that is level with the upper one or
    // above it.
    const Point from = y < leg.Knee.Y ? leg.Hip : leg.Knee, to = y < leg.Knee.Y ? leg.Knee : leg.Ankle;
    const float share = std::clamp((y - from.Y) / std::max(to.Y - from.Y, 1.0f), 0.0f, 1.3f);
    return from.X + (to.X - from.X) * share;
}

// How far a leg reaches out of the middle at a height. A raised one leaves the clothes through their slit.
float Reach(const Body& body, int leg, float y, float width) {
    // The sign makes outwards positive on both sides. A left leg at x 410 stands 40 aside; with a
    // Leg of 46 and a width of 1.4 it reaches 40 + 64.4 = 104.4. For a raised leg 0.6 of the hip
    // replaces the true place, so the cloth doesn't follow it out.
    const float aside = body.Legs[leg].IsRaised() ? body.Build.Hip * 0.6f : (LegAt(body.Legs[leg], y) - kMiddle) * (leg ? 1.0f : -1.0f);
    return aside + body.Build.Leg * width;
}

// Chest to hem. Long ones hang over the legs as they stand.
Path Trunk(const Body& body, float hem, float flare) {
    // The points hold half widths from neck to hem. The right side is added downwards, then a
    // point 10 below the hem in the middle, then the left side upwards, so the outline runs round
    // once without crossing itself. Each side asks Reach for its own leg, so a long garment can
    // hang unevenly.
    const Build& b = body.Build;
    Path trunk;
    const auto side = [&](float sign, int leg, bool isBack) {
        // A hip narrower than the waist is widened to almost the same: a Waist of 100 and a Hip of
        // 90 give 98.
        const float hip = std::max(b.Hip, b.Waist * 0.98f);
        std::vector<std::pair<Point, bool>> points = {{{b.Neck + 4, 384}, true},
                                                      {{b.Shoulder * 0.62f, 400}, false},
                                                      {{b.Shoulder * 0.98f, 430}, false},
                                                      {{b.Shoulder * 0.97f, 478}, false},
                                                      {{(b.Shoulder * 0.86f + b.Waist) / 2 + 4, 560}, false},
                                                      {{b.Waist, 632}, false}};
        // Long garments are widened to cover the legs at each height, and the flare grows on the
        // way down: with the coat's 34 it adds about 7 at 820, 15 at 910 and all 34 at the hem. A
        // hem in this branch has to lie below 910, or the fixed points would come after it.
        if (hem > 860) {
            points.push_back({{hip, 730}, false});
            for (const float y : {820.0f, 910.0f})
                points.push_back({{std::max(Reach(body, leg, y, 1.4f), hip) + flare * (y - 730) / 420, y}, false});
            points.push_back({{std::max(Reach(body, leg, hem, 1.2f), hip) + flare, hem}, true});
        } else {
            // Short garments ignore the legs. A suit with its hem at 806 and a flare of 12 on a
            // hip of 100 ends at 100 + 12 + 3.36 = 115.36.
            points.push_back({{hip + flare + (hem - 750) * 0.06f, hem}, true});
        }
        for (size_t i = 0; i < points.size(); ++i) {
            const auto& [point, isCorner] = points[isBack ? points.size() - 1 - i : i];
            trunk.Add({kMiddle + sign * point.X, point.Y}, isCorner);
        }
    };
    side(1, 1, false);
    trunk.Add({kMiddle, hem + 10});
    side(-1, 0, true);
    trunk.Close();
    return trunk;
}

// Shoes are drawn around the ankle with the toes to the right; a negative Foot mirrors them
// through a negative length. Without a part for shoes, fixed tints stand in, and a kind that no
// branch knows gets the plain shoe at the end.
void DrawShoe(Canvas& c, const Look& look, const Leg& leg, const Build& build) {
    const Look::Part& shoes = look["shoes"];
    const Tint tint = shoes ? shoes.First : Tint{58, 44, 62}, second = shoes ? shoes.Second : Tint{240, 232, 220};
    const float size = look["sex"].Is("f") ? 0.98f : 1.1f + (build.Leg - 46) * 0.008f;
    // A foot that points at the viewer is shortened to 0.62 of its size, one seen from the side
    // keeps all of it. A Foot of -0.5 gives 0.62 + 0.19 = 0.81, mirrored.
    const float length = (0.62f + 0.38f * std::abs(leg.Foot)) * size;
    // A shoe on a raised leg follows the shin, where 90 is straight down and needs no turn. On a
    // standing leg it stays level however the shin slants.
    const float turn = leg.IsRaised() ? Direction(leg.Ankle - leg.Knee) - 90 : 0;
    c.Through(Move(leg.Ankle.X, leg.Ankle.Y + 2) * Turn(turn) * Scale(leg.Foot < 0 ? -length : length, size), [&] {
        if (shoes.Is("heels")) {
            c.Solid(Path("-26 22!  -14 16  -18 62!  -26 62!"), tint, 0.4f);
            c.Solid(Path("-26 -4  14 -8  34 22  76 44  84 58!  40 60  8 34!  -22 34"), tint, 0.6f);
            c.Fill(Path("-20 -14  18 -14  30 16  48 28  10 22  -10 8"), SkinOf(look));
        } else if (shoes.Is("bare") || shoes.Is("sandals")) {
            c.Solid(Path("-26 -10  20 -12  36 18  78 34  90 50  84 60!  -24 60!  -32 34"), SkinOf(look), 0.6f);
            if (shoes.Is("sandals")) c.Line(Path::Line("-30 58 88 58"), 10, tint), c.Line(Path::Line("30 56 46 26 60 30"), 9, tint);
            c.Stroke(Path::Line("70 44 80 44 86 52"), 4, Ink(SkinOf(look)));
        } else if (shoes.Is("boots")) {
            c.Solid(Path("-38 -76!  36 -76!  32 -4  44 16  84 28  96 48  92 62!  -36 62!  -36 10"), tint);
            c.Fill(Path("-37 50! 95 50! 93 62! -37 62!"), Ink(tint));
            c.Line(Path::Line("-36 -56 35 -56"), 7, second);
        } else if (shoes.Is("sneakers")) {
            c.Solid(Path("-32 -14  24 -18  46 12  84 24  98 46  92 62!  -36 62!  -38 26"), tint, 0.7f);
            c.Fill(Path("-37 46! 97 46! 94 62! -37 62!"), second);
            c.Line(Path::Line("28 2 46 -6"), 5, second), c.Line(Path::Line("38 14 56 6"), 5, second),
                c.Line(Path::Line("-36 46 98 46"), 4, Ink(tint));
        } else if (shoes.Is("cloth")) {
            c.Solid(Path("-30 6  10 4  40 20  78 30  90 48  84 60!  -32 60!  -36 30"), tint, 0.6f);
            c.Fill(Path("-28 8 14 4 44 22 20 30 -20 26"), {250, 246, 238});
            c.Fill(Path("-33 50! 88 50! 84 60! -33 60!"), second);
        } else {
            c.Solid(Path("-30 -10  22 -12  44 16  86 28  98 46  94 58!  -34 58!  -36 26"), tint, 0.7f);
            c.Fill(Path("-35 50! 97 50! 94 60! -16 60! -18 56! -35 60!"), Ink(tint));
            c.Stroke(Path::Line("50 24 70 30 84 40"), 7, Light(tint), 0.8f);
        }
    });
}

// Joins two trouser legs.
void DrawSeat(Canvas& c, Tint tint, float hip) {
    // Must come after both legs, as it covers the lines where they meet. It is filled without an
    // outline and stays 5 inside the hips, which leaves the outer lines of the legs to be seen.
    // The strokes then put back a seam and a crease.
    Path seat;
    for (const Point p : {Point{-hip + 5, 700}, Point{hip - 5, 700}, Point{hip - 4, 790}, Point{6, 800}, Point{0, 828}, Point{-6, 800},
                          Point{-hip + 4, 790}})
        seat.Add({kMiddle + p.X, p.Y}, true);
    seat.Close();
    c.Fill(seat, tint);
    c.Stroke(Path::Line("450 740 452 790 450 836"), 7, Ink(tint));
    c.Stroke(Path::Line("418 782 436 796 450 796"), 6, Crease(tint));
}

// Draws the closed outline from the right of the waist down, along the hem and up the left. It
// belongs after the legs, whose upper parts it hides.
void DrawSkirt(Canvas& c, const Look::Part& legs, const Body& body) {
    const Build& build = body.Build;
    const Tint tint = legs.First;
    const float hem = legs.Is("skirt") ? 960.0f : 930.0f, flare = legs.Is("skirt") ? 4.0f : 40.0f;
    Path skirt;
    const auto side = [&](int leg, float y) {
        // The cloth is never narrower than the hip and gives way to a leg that stands further out.
        // The flare is complete 270 below the waistline: the straight skirt ends at 960 with all
        // of its 4, the pleated one at 930 with 40 * 240 / 270, about 35.6.
        return std::max(Reach(body, leg, y, y < 850 ? 1.1f : 0.95f), build.Hip) + flare * (y - 690) / 270;
    };
    const float right = kMiddle + side(1, hem), left = kMiddle - side(0, hem);
    skirt.Add({kMiddle + build.Waist, 690}, true);
    for (const float y : {770.0f, 850.0f}) skirt.Add({kMiddle + side(1, y), y});
    skirt.Add({right, hem}, true);
    skirt.Add({(left + right) / 2, hem + 10});
    skirt.Add({left, hem}, true);
    for (const float y : {850.0f, 770.0f}) skirt.Add({kMiddle - side(0, y), y});
    skirt.Add({kMiddle - build.Waist, 690}, true);
    skirt.Close();
    c.Solid(skirt, tint, 1.2f);
    for (const float x : {-0.5f, 0.0f, 0.45f}) {
        Path pleat;
        pleat.Add({kMiddle + x * build.Hip, legs.Is("skirt") ? 840.0f : 720.0f});
        pleat.Add({kMiddle + x * (build.Hip + flare * 0.5f), 860});
        pleat.Add({kMiddle + x * (right - left) / 2 * 1.1f, hem - 4});
        // A plain skirt keeps only the middle line, which begins at 840; pleats get all three,
        // from 720.
        if (x == 0 || legs.Is("pleats")) c.Stroke(pleat, 7, Crease(tint));
    }
}

}  // namespace

// Each piece is drawn as it comes, and a capital in How draws it once more with x negated. The
// caller must therefore have put x 0 on the axis of the mirror, as DrawTorso does with kMiddle.
// Colour must not be empty, because its last character is read.
void DrawPieces(Canvas& c, std::span<const Piece> pieces, const Look::Part& part) {
    for (const Piece& piece : pieces) {
        std::string_view name = piece.Colour;
        const char change = name.back();
        if (change == '-' || change == '+') name.remove_suffix(1);
        // "1-" becomes the name "1" with the change '-', so it gives the crease tint of
        // part.First; "2+" would give the light tint of part.Second. Other names go to ToTint. The
        // skin of the figure isn't known here, which is why DrawTorso fills its "skin" pieces
        // itself.
        Tint tint = name == "1" ? part.First : name == "2" ? part.Second : ToTint(name);
        if (change == '-') tint = Crease(tint);
        if (change == '+') tint = Light(tint);
        const char how = static_cast<char>(std::tolower(piece.How));
        const auto draw = [&] {
            if (how == 's') c.Solid(Path(piece.Shape), tint, piece.Size);
            if (how == 'f') c.Fill(Path(piece.Shape), tint, piece.Size);
            // A rod is two lines: a dark one 11 wider, then the tinted one of the next step on
            // top. With a Size of 6 the dark line is 17 wide and shows 5.5 on either side.
            if (how == 'r') c.Line(Path::Line(piece.Shape), piece.Size + 11, {42, 26, 58});
            if (how == 'l' || how == 'r') c.Line(Path::Line(piece.Shape), piece.Size, tint);
            if (how == 'b') c.Stroke(Path::Line(piece.Shape), piece.Size, tint);
        };
        draw();
        if (how != piece.How) c.Through(Scale(-1, 1), draw);
    }
}

// Draws each leg with its shoe, then what joins the two. Index 1 comes second and so covers index
// 0 where the legs cross. Seat and skirt wait until both are there.
void DrawLegs(Canvas& c, const Look& look, const Body& body) {
    const Look::Part& legs = look["legs"];
    const Build& build = body.Build;
    const Tint tint = legs ? legs.First : Tint{70, 66, 88}, skin = SkinOf(look);
    const bool isBare = legs.Is("skirt") || legs.Is("shorts") || legs.Is("bare") || legs.Is("pleats");
    const bool isWide = legs.Is("wide");
    // Creases at the knee and 34 above the ankle. Their shapes are given for the right leg; side
    // negates x for the left one, so they mirror each other.
    const auto fold = [&](const Leg& leg, float side) {
        c.Stroke(Path::Line("-20 -14 0 -4 18 -8").Changed([&](Point p) {
            return Point{leg.Knee.X + p.X * side, leg.Knee.Y + p.Y};
        }),
                 7, Crease(tint));
        c.Stroke(Path::Line("-16 0 0 8 12 6").Changed([&](Point p) {
            return Point{leg.Ankle.X + p.X * side, leg.Ankle.Y - 34 + p.Y};
        }),
                 6, Crease(tint));
    };
    for (int i = 0; i < 2; ++i) {
        const Leg& leg = body.Legs[i];
        const float side = i ? 1.0f : -1.0f;
        if (isBare) {
            // For "bare" legs.First serves as a stocking, unless its red is 0, which gives skin.
            // Skirts, pleats and shorts show skin.
            const Tint stocking = legs.Is("bare") && legs.First.R ? tint : skin;
            // The limb runs 14 past the ankle, so that the shoe drawn next covers its end.
            DrawLimb(c, Limb(leg.Hip, leg.Knee, leg.Ankle + Point{0, 14}, build.Leg * 1.05f, build.Leg * 0.66f, build.Leg * 0.4f), stocking,
                     0.9f);
            DrawShoe(c, look, leg, build);
            if (legs.Is("shorts")) {
                // Shorts end at 0.8 of the thigh and bend with it: with the hip at 750 and the
                // knee at 900 they reach 870.
                const Point end = leg.Hip + (leg.Knee - leg.Hip) * 0.8f;
                DrawLimb(c, Limb(leg.Hip, leg.Hip + (end - leg.Hip) * 0.5f, end, build.Leg * 1.1f, build.Leg * 1.08f, build.Leg * 1.02f),
                         tint);
            }
            continue;
        }
        // Trousers fall over a shoe that is already drawn, but boots come after the trousers and
        // hide their ends.
        const bool isOver = look["shoes"].Is("boots");
        if (!isOver) DrawShoe(c, look, leg, build);
        if (isWide) {
            DrawLimb(c, Limb(leg.Hip, leg.Knee, leg.Ankle + Point{0, -20}, build.Leg * 1.2f, build.Leg * 1.3f, build.Leg * 0.95f), tint,
                     1.2f);
            // The band of the second tint reaches from 32 above the ankle to 8 below it. The wide
            // leg ends 20 above, so the two overlap by 12 and leave no gap.
            DrawLimb(c,
                     Limb(leg.Ankle + Point{0, -32}, leg.Ankle + Point{0, -12}, leg.Ankle + Point{0, 8}, build.Leg * 0.62f,
                          build.Leg * 0.6f, build.Leg * 0.58f),
                     legs.Second, 0.5f);
        } else {
            DrawLimb(c, Limb(leg.Hip, leg.Knee, leg.Ankle + Point{0, 10}, build.Leg * 1.1f, build.Leg * 0.86f, build.Leg * 0.68f), tint);
        }
        fold(leg, side);
        if (isOver) DrawShoe(c, look, leg, build);
    }
    if (!isBare || legs.Is("shorts")) DrawSeat(c, tint, build.Hip);
    if (legs.Is("skirt") || legs.Is("pleats")) DrawSkirt(c, legs, body);
}

// Works from the inside out: neck, trunk, the pieces of the top, folds, then the neck again where
// the trunk has covered it, and the collars once more at the end. Moving a step changes what hides
// what.
void DrawTorso(Canvas& c, const Look& look, const Body& body) {
    const TopKind& top = TopOf(look);
    const Build& build = body.Build;
    // This is a copy because "bare" puts the skin in place of the first tint. The trunk, its folds
    // and pieces in "1-" then come out in skin tones without a change to the look.
    Look::Part part = look["top"];
    const Tint skin = SkinOf(look);
    if (part.Is("bare")) part.First = skin;
    // Neck
    Path neck;
    for (const Point p : {Point{build.Neck, 318}, Point{build.Neck * 0.98f, 366}, Point{build.Neck + 20, 408}, Point{0, 440},
                          Point{-build.Neck - 20, 408}, Point{-build.Neck * 0.98f, 366}, Point{-build.Neck, 318}})
        neck.Add({kMiddle + p.X, p.Y});
    neck.Close();
    c.Solid(neck, skin, 0);
    const Path trunk = Trunk(body, top.Hem, top.Flare);
    c.Solid(trunk, part.First, 1.3f);
    // Fits the pieces to the build in width only. A Shoulder of 150 gives 1.25, so a point at x 60
    // moves to 75 while its height stays and still matches the hem.
    const float wide = build.Shoulder / 120;
    // Pieces may be wider than the body: those of the vest run to 130, while the trunk is at most
    // about 118 wide there for a Shoulder of 120. Within the trunk they end at its edge, so the
    // table needn't know each build.
    c.Within(trunk, [&] {
        c.Through(Move(kMiddle, 0) * Scale(wide, 1), [&] {
            std::vector<Piece> pieces(top.Pieces);
            for (Piece& piece : pieces) {
                if (std::string_view(piece.Colour) != "skin") {
                    DrawPieces(c, {&piece, 1}, part);
                    continue;
                }
                c.Fill(Path(piece.Shape), skin);
            }
        });
        c.Fill(Path("330 360  570 360  580 420  500 448  430 440  360 410"), {70, 30, 110}, 0.24f);  // thrown by the head
        // Folds where the arms begin and where the waist bends.
        const Tint line = Crease(part.First);
        for (const float side : {-1.0f, 1.0f}) {
            const auto at = [&](const char* shape, float x) {
                // The x of a shape counts from the given half width, and side turns it outwards or
                // inwards alike on both sides. An x of -16 is thus always 16 nearer the middle.
                return Path::Line(shape).Changed([&, x](Point p) { return Point{kMiddle + side * (x + p.X), p.Y}; });
            };
            if (!part.Is("singlet") && !part.Is("bare")) c.Stroke(at("0 486 -16 500 -24 522", build.Shoulder * 0.9f), 7, line);
            if (build.Waist < 100) c.Stroke(at("0 628 -20 634 -36 630", build.Waist), 7, line);
        }
    });
    // A top with a "skin" piece is open at the throat. For it, and for a bare chest, the band from
    // 360 to 396 is filled again, so that the edge of the trunk doesn't cut across the neck.
    const bool isOpen =
        std::any_of(top.Pieces.begin(), top.Pieces.end(), [](const Piece& piece) { return std::string_view(piece.Colour) == "skin"; });
    c.Within(neck, [&] {
        if (isOpen || part.Is("bare")) c.Fill(Path("380 360! 520 360! 520 396! 380 396!"), skin);
        // The shadow under the head falls on the neck, so it comes after the skin has been filled
        // in.
        c.Fill(Path("380 300  520 300  506 376  470 402  420 394  392 370"), Shadow(skin));
    });
    // Collars lie over the neck.
    c.Through(Move(kMiddle, 0) * Scale(wide, 1), [&] {
        for (const Piece& piece : top.Pieces) {
            const Path shape(piece.Shape);
            const char how = static_cast<char>(std::tolower(piece.How));
            float highest = 999, lowest = 0;
            for (const Point p : shape.Points()) highest = std::min(highest, p.Y), lowest = std::max(lowest, p.Y);
            // Only solid pieces that begin above 404 and end above 480 count as collars. The knot
            // of the suit's tie, from 396 to 420, is drawn again; its lapel begins at 384 but
            // reaches 582 and is left out, as it would otherwise be painted over the pieces that
            // follow it in the table. A shape without points keeps 999 and doesn't qualify.
            if (how == 's' && highest < 404 && lowest < 480) DrawPieces(c, {&piece, 1}, part);
        }
    });
}

namespace {

// An arm or sleeve, which grows out of the shoulder: its line at the armpit begins lower.
void DrawUpper(Canvas& c, const Limb& limb, Tint tint, float shade) {
    // The edge that starts nearer the middle of the figure is the one at the armpit, whichever arm
    // this is. Its first point is left out of the line alone; the filled shape stays whole. The
    // points are read from limb.Edges, because the copy in edges has just been emptied.
    const int inner = std::abs(limb.Edges[0].Points()[0].X - kMiddle) < std::abs(limb.Edges[1].Points()[0].X - kMiddle) ? 0 : 1;
    Path edges[2] = {limb.Edges[0], limb.Edges[1]};
    Path& edge = edges[inner];
    edge = Path();
    const std::vector<Point>& points = limb.Edges[inner].Points();
    for (size_t i = 1; i < points.size(); ++i) edge.Add(points[i], i >= 4);
    c.Solid(limb.Whole, edges, tint, shade);
}

// Draws one sleeve along the arm's joints. Under a vest it is that of a pale shirt, under an
// overall that of a shirt in the second tint; otherwise it has the tint of the top.
void DrawSleeve(Canvas& c, const Look& look, const Arm& arm, std::string_view sleeve, float width) {
    const Look::Part& part = look["top"];
    const Tint tint = part.Is("vest") ? Tint{250, 246, 238} : part.Is("overall") ? part.Second : part.First;
    const Point way = arm.Wrist - arm.Elbow;
    const Tint line = Crease(tint);
    const auto elbow = [&] {
        // The further the elbow lies from the middle between shoulder and wrist, the more the arm
        // is bent. For a shoulder at 300 430, an elbow at 300 600 and a wrist at 470 600 the
        // distance is about 120, so there are folds; a straight arm gives 0 and none.
        const Point middle = (arm.Shoulder + arm.Wrist) * 0.5f, inner = middle - arm.Elbow;
        const float length = std::max(Length(inner), 1.0f);
        if (length < 12) return;
        // The folds start on the inner side of the bend, 0.8 of the width from the elbow, and fan
        // out to 0.3 beyond it on the outer side. The turn of -0.5 or 0.5 sends one to each side.
        const Point unit = inner * (1 / length), across{-unit.Y, unit.X}, start = arm.Elbow + unit * (width * 0.8f);
        for (const float turn : {-0.5f, 0.5f}) {
            Path fold;
            fold.Add(start);
            fold.Add(start - unit * (width * 0.5f) + across * (turn * width * 0.5f));
            fold.Add(start - unit * (width * 1.1f) + across * (turn * width * 1.3f));
            c.Stroke(fold, 7, line);
        }
    };
    if (sleeve == "long" || sleeve == "wide") {
        const float cuff = sleeve == "wide" ? width * 1.75f : width * 0.74f;
        // Shortens the sleeve by a length rather than a share: 26 for a wide one, 4 for a long
        // one, however long the forearm is. The least divisor of 1 covers a wrist that lies on the
        // elbow.
        const Point end = arm.Wrist - way * ((sleeve == "wide" ? 26.0f : 4.0f) / std::max(Length(way), 1.0f));
        const bool hasCuff = part.Is("suit") || part.Is("kungfu") || part.Is("gown") || part.Is("coat");
        // The cuff goes first, so the sleeve covers its upper end. On a forearm of 150 it reaches
        // from 18 before the wrist to 10.5 past it; the sleeve stops 4 before, and about 14.5 of
        // the cuff stays in sight.
        if (hasCuff)
            DrawLimb(c,
                     Limb(arm.Wrist - way * 0.12f, arm.Wrist - way * 0.02f, arm.Wrist + way * 0.07f, width * 0.62f, width * 0.64f,
                          width * 0.66f),
                     part.Is("suit") || part.Is("coat") ? Tint{250, 246, 238} : part.Second, 0.4f);
        DrawUpper(c, Limb(arm.Shoulder, arm.Elbow, end, width * 0.96f, width * (sleeve == "wide" ? 1.2f : 1.0f), cuff), tint, 1.1f);
        if (part.Is("track")) {
            // A limb of almost no width has its edges on the middle of the arm, so one of them
            // serves as the path of the stripe, with the same bend as the sleeve.
            const Limb middle(arm.Shoulder, arm.Elbow, end, 0.1f, 0.1f, 0.1f);
            c.Line(middle.Edges[1], 11, part.Second);
        }
        elbow();
    } else if (sleeve == "rolled") {
        // The sleeve ends at 0.22 of the forearm, and the roll drawn over it, from 0.06 to 0.24,
        // hides that end.
        const Point end = arm.Elbow + way * 0.22f;
        DrawUpper(c, Limb(arm.Shoulder, arm.Elbow, end, width * 0.98f, width * 1.04f, width * 0.98f), tint, 1.1f);
        DrawLimb(
            c, Limb(arm.Elbow + way * 0.06f, arm.Elbow + way * 0.15f, arm.Elbow + way * 0.24f, width * 1.02f, width * 1.04f, width * 1.02f),
            tint, 0.5f);
    } else if (sleeve == "short" || sleeve == "cap") {
        // The share is taken of the upper arm: of 160, a short sleeve covers about 109 and a cap
        // about 51. Both widen towards their end, so they stand off the arm.
        const float share = sleeve == "cap" ? 0.32f : 0.68f;
        const Point down = arm.Elbow - arm.Shoulder, end = arm.Shoulder + down * share;
        DrawUpper(c, Limb(arm.Shoulder, arm.Shoulder + down * (share / 2), end, width * 0.98f, width * 1.12f, width * 1.2f), tint, 1);
    }
}

}  // namespace

// The order is bare arm, prop, hand, wrist, sleeve: the hand closes over what it holds, and the
// sleeve falls over the hand. The skin of the arm is left out under long and wide sleeves, which
// cover it.
void DrawArm(Canvas& c, const Look& look, const Body& body, int side) {
    const Arm& arm = body.Arms[side];
    const TopKind& top = TopOf(look);
    const Build& build = body.Build;
    const std::string_view sleeve = top.Sleeve;
    const Tint skin = SkinOf(look);
    const float width = build.Arm;
    const bool isCovered = sleeve == "long" || sleeve == "wide";
    const Point way = arm.Wrist - arm.Elbow;
    const float angle = Direction(way);
    // Hands grow with the arm: for an Arm of 42 the size is 1.28 + 0.14 = 1.42, or 1.24 when sex
    // is "f", before HandSize is applied.
    const float size = ((look["sex"].Is("f") ? 1.1f : 1.28f) + (width - 32) * 0.014f) * arm.HandSize;
    if (!isCovered) DrawUpper(c, Limb(arm.Shoulder, arm.Elbow, arm.Wrist, width * 0.92f, width * 0.84f, width * 0.58f), skin, 0.9f);
    // Only the hand on the right of the picture holds the prop here, and not in the pose "carry".
    if (side == 1 && look["prop"] && !look["pose"].Is("carry")) {
        // The fist lies 24 of the hand's own units beyond the wrist, so the distance grows with
        // the hand: at a size of 1.42 it is about 34.
        const Point fist = arm.Wrist + way * (24 * size / std::max(Length(way), 1.0f));
        c.Through(Move(fist.X, fist.Y) * Turn(body.PropTurn), [&] { DrawProp(c, look["prop"]); });
    }
    // DrawHand knows one hand only. For side 1 y is negated, which puts the thumb on the other
    // side, and HandTurn changes its sign to match. An empty Hand draws nothing.
    if (!arm.Hand.empty())
        c.Through(Move(arm.Wrist.X, arm.Wrist.Y) * Turn(angle + (side ? -arm.HandTurn : arm.HandTurn)) * Scale(size, side ? -size : size),
                  [&] { DrawHand(c, arm.Hand, skin); });
    // A round patch of skin just before the wrist covers the lines where hand and bare arm meet,
    // so it has to follow both.
    if (!isCovered) c.Fill(Path::Ellipse(arm.Wrist - way * (8 / std::max(Length(way), 1.0f)), width * 0.46f, width * 0.46f), skin);

    DrawSleeve(c, look, arm, sleeve, width);
}

}  // namespace people
