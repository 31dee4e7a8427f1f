/*
 * Paints the city's places as SVG scenery, one function per place, and hands them out in a table
 * that pairs a lookup key with its painter. A painter keeps nothing between calls: it takes a
 * Scenery and adds to it through drawing calls or raw markup. The order of calls is the depth of
 * the picture, because SVG paints later elements over earlier ones, so a painter works from sky or
 * back wall to the things in front, and moving a call can bury it or uncover a hidden edge.
 * Coordinates run roughly from 0 to 1000, and grounds reach from -20 to 1020 so that they overrun
 * both sides. Random placement comes from s.Any, and night differences from s.IsDark and s.Lit.
 */
#include "PlaceList.h"

namespace making {

namespace {

// Narrow walls, pipes, dentists' signs and a strip of sky.
void Alley(Scenery& s) {
    s.Sky();
    s.Skyline(520, 330, .5);
    s.Add(Sign("Plane", 505, 120, 1.15, {"red", "gold", false, 2, 1.5}, -8));
    s.House(300, 700, 180, 470, "#a98f86");
    s.House(540, 700, 170, 520, "#8f9d8e");
    s.Street(690, "#75697a");
    s.House(-60, 790, 300, 900, "#9a7f72", "牙科");
    s.House(745, 790, 320, 940, "#7f8a93", "拳館");
    // Seven wires start at heights 90 to 462 and run from x 240 to 745, the inner edges of the two
    // near houses. A quadratic curve only goes halfway to its control point, so a control 40 to
    // 110 lower gives a sag of about 20 to 55 between level ends.
    for (int i = 0; i < 7; i++) {
        const double y = 90 + i * 62;
        s.Line("M240 " + Number(y) + "Q500 " + Number(y + s.Any(40, 110)) + " 745 " + Number(y + s.Any(-40, 40)), "#2c2233", 3);
    }
    s.Line("M252 0V690", "#6f5a52", 12);
    s.Line("M734 0V690", "#6f5a52", 10);
    s.Neon(290, 250, "牙科", "#ff6f91", 44);
    s.Neon(700, 200, "拳社", "#43e0c0", 46);
    s.Neon(322, 480, "跌打", "#ffc54d", 34);
    s.Lanterns({240, 440}, {745, 420}, 4, 62);
    s.Thing("Crates", 120, 870, 1.1);
    s.Thing("Bicycle", 880, 880, 1.2, {"jade"});
}

// A footbridge among towers, with the tram below.
void Bridge(Scenery& s) {
    s.Sky();
    s.Skyline(640, 430, .45);
    s.Skyline(690, 330, .15);
    s.House(-50, 690, 190, 560, "#c8d4dc");
    s.House(850, 690, 200, 600, "#b9c9d6");
    s.Street(660, "#7b7f8e");
    s.Thing("Tram", 310, 760, 1.35);
    s.Thing("Bus", 690, 752, 1.15, {"red"});
    // The deck comes after the tram and bus, so everything of theirs below y 748 is hidden and
    // they seem to pass behind and under the bridge.
    s.Box(-20, 748, 1040, 30, "#cfd3d8");
    s.Box(-20, 776, 1040, 240, "#a9a7ad");
    s.Box(-20, 776, 1040, 10, "#85838e");
    // Nineteen posts, from x -10 to 962. They reach down to 756, past the deck's top at 748, and
    // the handrail drawn next covers their upper ends.
    for (double x = -10; x < 1010; x += 54) s.Box(x, 650, 9, 106, "#2f7d6c", 3);
    s.Box(-20, 642, 1040, 14, "#3fa08a", 5);
    for (int i = 0; i < 9; i++) s.Line("M" + Number(i * 130 - 60) + " 1000L" + Number(i * 106 + 70) + " 786", "#8e8c96", 3);
    s.Lamp(60, 770, 380);
    s.Lamp(900, 770, 380);
}

// The cranes stand before the street and the container stacks come after it, so the street covers
// the cranes' feet and the stacks stand in front.
void Port(Scenery& s) {
    s.Sky();
    s.Hills(560, 150, "#6f9a86", .5);
    s.Water(556, 700);
    s.Thing("Ship", 250, 640, 1.5);
    const std::string_view colours[] = {"#d5483a", "#2f6fb8", "#2f9078", "#e08a2a", "#7c58a8"};
    for (const double x : {330., 720.}) {  // cranes
        // Two legs 80 apart and a boom from x - 150 to x + 240. With the cranes at 330 and 720 the
        // booms end and begin at 570, so they meet exactly; moving one crane opens a gap or makes
        // them overlap.
        s.Line("M" + Number(x) + " 700V120M" + Number(x + 80) + " 700V120M" + Number(x - 150) + " 170H" + Number(x + 240), "#e6a22c", 14);
        // The zigzag brace climbs between the legs, then two ties run from the top down to the
        // boom on either side.
        s.Line("M" + Number(x) + " 700L" + Number(x + 80) + " 500L" + Number(x) + " 320L" + Number(x + 80) + " 120L" + Number(x - 130) +
                   " 166M" + Number(x + 80) + " 120L" + Number(x + 230) + " 166",
               "#b97a1c", 6);
        // The cable hangs at x - 90, the middle of the container below it, which spans x - 146 to
        // x - 34.
        s.Line("M" + Number(x - 90) + " 174V280", "#38303c", 4);
        // The cast drops the fraction, so the index is 0 to 4 as long as Any stays below its upper
        // bound. Keep that bound equal to the number of colours.
        s.Box(x - 146, 280, 112, 50, colours[int(s.Any(0, 5))], 2);
    }
    s.Street(690, "#8b8a94");
    // Piles containers upward from floor, each 2.5 times as wide as size. The box is 3 shorter
    // than its step, which leaves a dark seam between layers.
    const auto stack = [&](double x, double floor, int high, double size) {
        for (int i = 0; i < high; i++) {
            const std::string_view colour = colours[int(s.Any(0, 5))];
            const double y = floor - (i + 1) * size;
            s.Box(x, y, size * 2.5, size - 3, colour, 2);
            // Ridges start 10 in and stop before the right edge: at size 62 the box is 155 wide
            // and gets ten, the last from 145 to 150. They are size - 15 high and start 6 down,
            // leaving 6 free above and below, so size has to stay above 15.
            for (double at = x + 10; at < x + size * 2.5 - 6; at += 15)
                s.Add("<rect x=\"" + Number(at) + "\" y=\"" + Number(y + 6) + "\" width=\"5\" height=\"" + Number(size - 15) +
                      "\" fill=\"#000\" opacity=\".18\"/>");
        }
    };
    stack(-70, 770, 5, 76);
    stack(120, 740, 3, 62);
    stack(640, 740, 2, 62);
    stack(800, 780, 5, 80);
    s.Thing("Trolley", 200, 880, 1, {"red"});
}

void NeonStreet(Scenery& s) {
    s.Sky();
    s.Skyline(640, 320, .4);
    s.House(330, 690, 150, 380, "#8d7f9a");
    s.House(500, 690, 190, 430, "#9a8078");
    s.Street(680);
    // These four houses stand lower, at 720 and 760, than the street's 680, so they follow it and
    // overlap the road. The two at 690 belong behind it and come first.
    s.House(-60, 760, 270, 840, "#8a7890", "麻雀");
    s.House(200, 720, 150, 560, "#a08a7a", "藥房");
    s.House(670, 720, 160, 600, "#7d8798", "金行");
    s.House(810, 760, 260, 860, "#93788a", "茶樓");
    s.Neon(262, 110, "名刀莊", "#ff5f9a", 60);
    s.Neon(728, 70, "大飯店", "#ffbe3c", 64);
    s.Neon(420, 250, "夜總會", "#4de3d0", 42, false);
    s.Neon(600, 350, "酒家", "#ff7a4a", 44);
    s.Neon(352, 400, "押", "#52e08a", 52);
    s.Neon(140, 330, "冰室", "#7fb4ff", 46);
    s.Neon(872, 360, "刀館", "#d58bff", 48);
    s.Thing("Scooter", 130, 890, 1.1, {"red"});
}

void River(Scenery& s) {
    s.Sky();
    s.Hills(560, 210, "#6fa58c", .45);
    s.Hills(590, 110, "#5f9c6c", .2);
    s.Skyline(600, 130, .35);
    s.Water(596, 720);
    s.Shape("M-20 700C240 676 700 690 1020 706V1020H-20Z", "#78b45c");
    // The path lies over the bank, and the pale strip after it repeats its upper edge 16 to 18
    // units lower. Reshape the two together, or the strip will wander off the path.
    s.Shape("M-20 790C300 750 640 770 1020 800V960C640 900 300 900 -20 950Z", "#e8cf9c");
    s.Shape("M-20 806C300 768 640 788 1020 818V826C640 796 300 776 -20 814Z", "#fff4d4");
    s.Trees(720, 0, 260, 210, 2);
    s.Trees(725, 760, 1000, 230, 2);
    s.Lamp(330, 770, 300);
    s.Thing("Bicycle", 800, 870, 1.2, {"red"});
    s.Thing("Flowers", 110, 860, .7);
}

void Market(Scenery& s) {
    s.Sky();
    s.Skyline(600, 300, .4);
    s.House(-40, 690, 250, 560, "#b99a86", "五金");
    s.House(225, 690, 210, 490, "#96a58f", "電器");
    s.House(450, 690, 230, 540, "#a796a8", "鐘錶");
    s.House(700, 690, 340, 600, "#b5a07c", "唱片");
    s.Street(686, "#857a83");
    const std::string_view cloths[] = {"#d5483a", "#2f9078", "#e6a22c"};
    const char* const goods[3][4] = {
        {"Radio", "Clock", "Key", "Gear"}, {"Television", "Camera", "Bulb", "Radio"}, {"Record", "Telephone", "Magnifier", "Clock"}};
    // The stalls are 320 wide and start at -40, 340 and 710, so the gaps between them are 60 and
    // 50 and the outer two run off the picture.
    for (int i = 0; i < 3; i++) {
        const double x = i == 0 ? -40 : i == 1 ? 340 : 710;
        s.Line("M" + Number(x + 14) + " 830V560M" + Number(x + 306) + " 830V560", "#8a5d38", 9);
        // The awning is 58 high and hangs over the counter by 16 on both sides, from x - 16 to x +
        // 336. The stripes that follow use the same 588 and 58, so a change of height has to be
        // made in both.
        s.Shape("M" + Number(x - 16) + " 588l44-58H" + Number(x + 292) + "l44 58Z", cloths[i]);
        for (int stripe = 0; stripe < 3; stripe++) s.Shape("M" + Number(x + 38 + stripe * 98) + " 588l18-58h40l-6 58Z", "#fff0d6");
        s.Box(x, 770, 320, 70, "#9c6a40", 4);
        s.Box(x, 770, 320, 12, "#c08d5a", 4);
        // The goods stand at y 776, inside the light strip that forms the counter's top from 770
        // to 782. There are four for each stall, matching the second size of the array.
        for (int thing = 0; thing < 4; thing++) s.Thing(goods[i][thing], x + 44 + thing * 78, 776, .58, {"red"});
        // The bulb hangs there day and night, but its glow is added only in the dark.
        if (s.IsDark()) s.Glow(x + 160, 640, 210, "#ffd98a", .5);
        s.Add(Sign("Bulb", x + 160, 618, .3, {"gold", "gold", false, 3}, 180));
    }
}

void Factory(Scenery& s) {
    s.Sky();
    s.Skyline(620, 330, .4);
    // Chimneys and smoke come before the halls, whose roofs hide the lower part of the stacks. The
    // puffs grow from radius 30 to 46 as they rise and drift to the right.
    for (const double x : {150., 830.}) {
        s.Box(x, 150, 46, 460, "#9a5c4a", 3);
        s.Box(x - 5, 150, 56, 16, "#efe2cc", 3);
        s.Add("<g fill=\"#fff\" opacity=\".4\"><circle cx=\"" + Number(x + 30) + "\" cy=\"120\" r=\"30\"/><circle cx=\"" + Number(x + 66) +
              "\" cy=\"86\" r=\"40\"/><circle cx=\"" + Number(x + 120) + "\" cy=\"58\" r=\"46\"/></g>");
    }
    for (int i = 0; i < 3; i++) {
        // The remainder is taken before the multiplication, so the middle hall's roof is at 260
        // and the outer two are at 330. At 336 wide and 350 apart, the halls keep a gap of 14.
        const double x = -30 + i * 350, top = 330 - i % 2 * 70;
        s.Box(x, top, 336, 700 - top, i % 2 ? "#8fa0a6" : "#a89c8c", 2);
        // The number of rows follows from the roof: a hall at 330 gets five, from 356 to 620, and
        // the taller one six, from 286 to 616. Stopping before 640 keeps the last 42-high window
        // above the hall's foot at 700.
        for (double y = top + 26; y < 640; y += 66)
            for (int window = 0; window < 4; window++) {
                // Any is asked only when it is dark, so no number is drawn for a window by day.
                // The choice is kept in a variable because the pane and the glow must agree.
                const bool isLit = s.IsDark() && s.Any(0, 1) < .8;
                s.Add("<rect x=\"" + Number(x + 20 + window * 78) + "\" y=\"" + Number(y) + "\" width=\"62\" height=\"42\" fill=\"" +
                      (isLit ? "#ffe08f" : s.Lit("#6a8ba0")) + "\"/>");
                // Two bars at 21 and 41 divide the 62-wide window into three panes. The path goes
                // down one, moves 20 to the right and comes back up the other.
                s.Line("M" + Number(x + 41 + window * 78) + " " + Number(y) + "v42m20 0v-42", "#57524e", 3);
                if (isLit) s.Glow(x + 50 + window * 78, y + 20, 55, "#ffd27a", .25);
            }
    }
    s.Street(690, "#7b7780");
    s.Box(370, 520, 250, 180, "#4a4650", 3);
    // Ten slats, 9 high and 16 apart, leave 7 of the dark box showing between them, which makes it
    // look like a rolled shutter.
    for (double y = 532; y < 690; y += 16) s.Box(376, y, 238, 9, "#7d8794");
    s.Box(360, 488, 270, 36, "#c0392b", 4);
    s.Write(495, 515, 26, "夜更工業大廈");
    s.Thing("Crates", 160, 850, 1.4);
    s.Thing("Gear", 840, 850, 1, {"blue"});
    s.Lamp(690, 760, 340);
}

void Village(Scenery& s) {
    s.Sky();
    s.Hills(560, 260, "#6f9f8c", .4);
    s.Hills(600, 130, "#6cae66", .12);
    s.Box(-20, 580, 1040, 60, "#6aa55c");
    for (const double x : {60., 640.}) {
        s.Box(x, 480, 290, 150, "#f3e6cc", 2);
        s.Box(x, 600, 290, 34, "#8d979b", 0);
        // The roof reaches 34 past the walls on both sides, from x - 34 to x + 324 over a house
        // 290 wide. The curves near the ends give it upswept eaves.
        s.Shape("M" + Number(x - 34) + " 490Q" + Number(x - 4) + " 476 " + Number(x + 20) + " 410H" + Number(x + 270) + "Q" +
                    Number(x + 294) + " 476 " + Number(x + 324) + " 490Z",
                "#56616e");
        // Tile lines are 28 apart at the ridge and 34 at the eaves, so they spread with the slope
        // of the roof.
        for (int tile = 0; tile < 9; tile++)
            s.Line("M" + Number(x + 34 + tile * 28) + " 414L" + Number(x + 10 + tile * 34) + " 486", "#3f4854", 4);
        s.Box(x + 116, 530, 58, 104, "#9c2f24", 2);
        s.Box(x + 30, 532, 48, 44, s.IsDark() ? "#ffe9a8" : "#5d6f6a", 2);
        s.Box(x + 212, 532, 48, 44, s.IsDark() ? "#ffe9a8" : "#5d6f6a", 2);
        s.Add(Sign("Lantern", x + 100, 520, .28) + Sign("Lantern", x + 190, 520, .28));
    }
    // The grass starts at 630 and so covers the last 4 units of the doors and wall bases, which go
    // down to 634.
    s.Shape("M-20 630H1020V1020H-20Z", "#7fbb58");
    // The brown shape is slightly larger than the blue one painted on it, and what remains visible
    // is the pond's bank.
    s.Shape("M90 660C260 630 520 640 620 680 560 740 200 750 90 660Z", "#c6a26c");
    s.Shape("M110 664C260 642 500 650 590 682 520 728 220 734 110 664Z", "#79bfd8");
    s.Shape("M640 800C760 730 930 740 1020 760V1020H560Z", "#8a6a45");
    // A row lies 38 lower and 14 further left than the one before, which keeps the planting
    // parallel to the field's slanting left edge (80 across over 220 down). A plant is two blades
    // from one foot.
    for (int row = 0; row < 6; row++)
        for (int plant = 0; plant < 9; plant++)
            s.Line("M" + Number(640 + plant * 48 - row * 14) + " " + Number(800 + row * 38) + "l-7-20m7 20l7-22", "#9ad45a", 5);
    s.Trees(650, -20, 60, 200, 1);
    s.Trees(650, 420, 620, 230, 2);
    s.Thing("Buffalo", 250, 790, 1.5, {"brown"});
}

void Slope(Scenery& s) {
    s.Sky();
    s.Skyline(520, 230, .5);
    s.Water(500, 560);
    for (int i = 0; i < 4; i++) {
        const std::string_view names[] = {"海味", "參茸", "花膠", "鹹魚"}, colours[] = {"#c2a582", "#9fb0a2", "#b596a0", "#b8a878"};
        // Houses 0 and 1 stand left of the road, 2 and 3 right of it. The outer pair, 0 and 3, is
        // set 50 lower at 740 to follow the slope down towards the viewer.
        s.House(i < 2 ? -40 + i * 190 : 620 + (i - 2) * 200, 690 + (i == 0 || i == 3 ? 50 : 0), 190, 540, colours[i], names[i]);
    }
    // The road follows the houses so that it covers their feet. It is 290 wide at the top and
    // fills the picture from y 740 down.
    s.Shape("M330 560H620L1020 740V1020H-20V740Z", "#8d8791");
    // The steps widen with the road, from 320 units across at the top to 1008 at the ninth.
    for (int step = 0; step < 9; step++)
        s.Line("M" + Number(320 - step * 42) + " " + Number(580 + step * 48) + "H" + Number(640 + step * 44), "#a9a2aa", 5);
    s.Line("M20 430H360M640 430H990", "#a87a48", 7);
    // Six fish hang from either rail. A body ends at y 506 and the tail's tip is at 500, so the
    // two overlap and read as one fish. Numbers 0, 3, 6 and 9 are orange.
    for (int i = 0; i < 12; i++) {
        const double x = i < 6 ? 40 + i * 58 : 660 + (i - 6) * 58;
        s.Shape("M" + Number(x) + " 434c-16 22-16 48 0 72 16-24 16-50 0-72ZM" + Number(x - 13) + " 526l13-26 13 26Z",
                i % 3 ? "#aebcc8" : "#e0a368");
    }
    for (int i = 0; i < 4; i++) {
        const double x = i < 2 ? 90 + i * 150 : 740 + (i - 2) * 150;
        s.Shape("M" + Number(x - 62) + " 800H" + Number(x + 62) + "l-14 60H" + Number(x - 48) + "Z", "#a9713c");
        // Seven pieces, every second one 8 higher, are heaped after the basket so that they lie
        // over its rim at y 800.
        for (int piece = 0; piece < 7; piece++) s.Round(x - 46 + piece * 15, 798 - piece % 2 * 8, 13, 11, i % 2 ? "#f0d9a0" : "#d88a4a");
    }
}

void Temple(Scenery& s) {
    s.Sky();
    s.Hills(560, 300, "#6f9f94", .45);
    s.Water(548, 600);
    s.Hills(640, 150, "#5a9a62", .12);
    s.Shape("M-20 640H1020V1020H-20Z", "#7fae62");
    s.Shape("M400 650H600L760 1020H240Z", "#c7bda9");
    // The steps stretch by 20 at both ends for each 44 down, close to the slant of the path's
    // edges, so changing the path's outline means changing these factors too.
    for (int step = 0; step < 8; step++)
        s.Line("M" + Number(394 - step * 20) + " " + Number(664 + step * 44) + "H" + Number(606 + step * 20), "#97907f", 6);
    s.Box(250, 430, 500, 220, "#f2e2c0", 2);
    // A spacing of 90.5 puts the first pillar 12 inside the hall's left wall and the last 11.5
    // inside the right one. The roofs come later and hide the pillars' tops.
    for (int pillar = 0; pillar < 6; pillar++) s.Box(262 + pillar * 90.5, 430, 24, 220, "#b8352a", 3);
    s.Box(442, 500, 116, 150, "#4a2a2a", 2);
    s.Shape("M170 448Q240 420 268 330H732Q760 420 830 448L800 462H200Z", "#d99a2b");
    s.Shape("M290 334Q350 310 372 250H628Q650 310 710 334Z", "#e9ad3a");
    // Seventeen lines start just under the upper roof, 26.5 apart, and end 34.8 apart near the
    // lower roof's edge, so they fan out evenly around x 500.
    for (int tile = 0; tile < 17; tile++)
        s.Line("M" + Number(288 + tile * 26.5) + " 336L" + Number(222 + tile * 34.8) + " 446", "#b0741c", 4);
    s.Box(420, 342, 160, 52, "#7a1f1a", 4);
    s.Write(500, 380, 36, "晚鐘寺");
    s.Thing("Bell", 850, 740, 1.5, {"wood", "gold"});
    s.Thing("Incense", 500, 720, .9);
    s.Trees(690, -30, 210, 280, 2);
    // The falling leaves come last, so they can drift in front of the building, the trees and the
    // bell alike.
    for (int leaf = 0; leaf < 34; leaf++) s.Round(s.Any(0, 1000), s.Any(330, 990), 8, 4, leaf % 2 ? "#f0a53a" : "#e0673a");
}

void Beach(Scenery& s) {
    s.Sky();
    s.Water(480, 760);
    s.Shape("M640 500C720 420 900 400 1020 430V520H620Z", "#6f8a78", .2);
    s.Thing("Lighthouse", 830, 460, 1.9, {"red"});
    s.Shape("M-20 400L120 420 200 500 60 540-20 530Z", "#8d8a84");
    s.Box(-20, 340, 130, 70, "#a39a8c", 2);
    for (int wave = 0; wave < 3; wave++) {
        const double y = 560 + wave * 62;
        // The body of the wave is closed down to y + 70, while the white crest below strokes only
        // the open upper curve. Both spell out the same curve, so edit them together or the foam
        // leaves the water's edge.
        s.Shape("M-20 " + Number(y + 50) + "C120 " + Number(y - 20) + " 210 " + Number(y - 30) + " 290 " + Number(y + 14) + "S520 " +
                    Number(y - 34) + " 640 " + Number(y + 16) + " 880 " + Number(y - 30) + " 1020 " + Number(y + 20) + "V" +
                    Number(y + 70) + "H-20Z",
                wave % 2 ? "#4f9cc0" : "#3c84ae");
        s.Line("M-20 " + Number(y + 50) + "C120 " + Number(y - 20) + " 210 " + Number(y - 30) + " 290 " + Number(y + 14) + "S520 " +
                   Number(y - 34) + " 640 " + Number(y + 16) + " 880 " + Number(y - 30) + " 1020 " + Number(y + 20),
               "#ffffff", 7);
    }
    // The sand covers the bottom of the waves, and the line after it traces the same upper edge in
    // white as surf.
    s.Shape("M-20 780C200 730 460 790 700 760S940 740 1020 770V1020H-20Z", "#ecd3a0");
    s.Line("M-20 780C200 730 460 790 700 760S940 740 1020 770", "#ffffff", 10);
    for (int stone = 0; stone < 12; stone++) s.Round(s.Any(0, 1000), s.Any(820, 990), s.Any(10, 34), s.Any(6, 14), "#a59c94");
    s.Shape("M-20 870C40 790 150 800 190 880 170 930 20 950-20 930Z", "#7c7a80");
    s.Shape("M830 900C860 830 960 830 1020 870V960H840Z", "#85828a");
}

void NightMarket(Scenery& s) {
    s.Sky();
    s.Skyline(600, 300, .35);
    s.House(-60, 690, 240, 560, "#927b8a", "涼茶");
    s.House(810, 690, 240, 600, "#8d8a98", "戲服");
    s.Box(240, 300, 520, 390, "#8a5a34", 2);  // the opera's bamboo stage
    // The poles run the full height of the stage and come before the red backdrop, which hides
    // their middles. They stay visible above the name board and below y 620.
    for (int pole = 0; pole < 9; pole++) s.Line("M" + Number(250 + pole * 62) + " 290V690", "#d2a568", 8);
    s.Box(280, 380, 440, 240, "#b3261e");
    // The two curtains mirror each other around x 500: 290 answers 710, 380 answers 620 and 300
    // answers 700.
    s.Add("<path d=\"M290 380Q380 500 300 620ZM710 380Q620 500 700 620Z\" fill=\"#f0b03c\"/>");
    s.Box(260, 318, 480, 58, "#7a1714", 4);
    s.Write(500, 362, 44, "鳳舞九天", "#ffe08a");
    s.Thing("OperaMask", 500, 590, 1.3, {"red"});
    s.Street(680);
    for (int i = 0; i < 4; i++) {
        // Stalls at 60, 240, 700 and 880 leave the middle free from 332 to 608, awnings included,
        // so the stage can be seen between them.
        const double x = i < 2 ? 60 + i * 180 : 700 + (i - 2) * 180;
        const char* const goods[] = {"Fan", "FishBalls", "GoBoard", "Teapot"};
        s.Box(x - 70, 770, 140, 76, "#7d4f2f", 4);
        s.Shape("M" + Number(x - 92) + " 664l40-48h104l40 48Z", i % 2 ? "#2f9078" : "#c93a2c");
        s.Line("M" + Number(x - 66) + " 770V660M" + Number(x + 66) + " 770V660", "#a9744a", 6);
        s.Thing(goods[i], x, 776, .66, {"red"});
        s.Add(Sign("Bulb", x, 694, .26, {"gold", "gold", false, 3}, 180));
        s.Glow(x, 704, 150, "#ffe08c", .6);
    }
    s.Lanterns({150, 250}, {850, 250}, 7, 64);
}

void Golf(Scenery& s) {
    s.Sky();
    s.Water(500, 560);
    s.Hills(580, 200, "#6aa78a", .4);
    s.Trees(600, 0, 1000, 150, 9, .18);
    s.Box(60, 440, 260, 130, "#fff6e4", 3);
    s.Shape("M36 446l50-66h208l50 66Z", "#a8463a");
    for (int pane = 0; pane < 5; pane++) s.Box(78 + pane * 48, 476, 34, 70, "#8fc0d6", 2);
    s.Shape("M-20 590C260 560 720 560 1020 600V1020H-20Z", "#74bb54");
    s.Shape("M-20 720C260 640 560 700 1020 640V760C600 790 300 760-20 830Z", "#8acb62");
    // Add takes ready markup, so the colour is passed through s.Lit by hand here, whereas Shape
    // and Box are simply given a plain colour.
    s.Add("<ellipse cx=\"610\" cy=\"770\" rx=\"300\" ry=\"74\" fill=\"" + s.Lit("#a6dd74") + "\"/>");
    s.Add("<ellipse cx=\"180\" cy=\"800\" rx=\"130\" ry=\"34\" fill=\"" + s.Lit("#f2dfae") + "\"/>");
    s.Round(700, 768, 18, 6, "#3a5a2c");
    // The pole ends at 766, in the hole at (700, 768), and the flag starts at its top. Move the
    // hole, the pole and the flag as one.
    s.Line("M700 766V500", "#ffffff", 7);
    s.Shape("M703 500l96 28-96 30Z", "#d5382c");
    s.Round(560, 800, 10, 9, "#ffffff");
    s.Trees(700, 900, 1020, 240, 1);
}

void Estuary(Scenery& s) {
    s.Sky();
    s.Hills(520, 250, "#6f9f96", .45);
    s.Skyline(540, 120, .4);
    s.Water(530, 1000);
    // The legs come before the huts, which cover their top 6 units. The roofs are 158 wide at a
    // spacing of 150, so each overlaps the one to its left by 8.
    for (int i = 0; i < 3; i++) {
        const double x = i * 150 - 30;
        s.Line("M" + Number(x + 20) + " 640V560M" + Number(x + 110) + " 640V560", "#7a5638", 8);
        s.Box(x, 480, 134, 86, i % 2 ? "#b98a5c" : "#9a8a78", 2);
        s.Shape("M" + Number(x - 12) + " 486l30-44h98l30 44Z", "#8f4a3c");
    }
    s.Thing("Dragonboat", 300, 740, 2.5, {"red"});
    s.Thing("Dragonboat", 730, 680, 1.8, {"blue"});
    s.Shape("M-20 860C260 820 700 820 1020 870V1020H-20Z", "#a98a68");
    for (double x = 0; x < 1000; x += 62) s.Line("M" + Number(x) + " 856V1000", "#8a6b4c", 4);
    s.Thing("Drum", 900, 890, 1.1, {"red"});
}

void Department(Scenery& s) {
    s.Sky();
    s.House(-80, 690, 210, 640, "#a7a4b8", "電車");
    s.House(880, 690, 210, 600, "#b8a89a", "餅店");
    s.Box(120, 120, 770, 570, "#f1e4ca", 6);
    s.Box(120, 280, 770, 64, "#b3261e", 3);
    s.Write(505, 330, 50, "百貨公司");
    for (int i = 0; i < 7; i++) {
        s.Add("<rect x=\"" + Number(146 + i * 104) + "\" y=\"150\" width=\"82\" height=\"104\" rx=\"40\" fill=\"" +
              (s.IsDark() ? "#ffdc92" : s.Lit("#8fbad0")) + "\"/>");
    }
    const char* const goods[] = {"Shirt", "Umbrella", "ShopBag", "RunShoes"};
    // The middle bay is the door: it is narrower and leaves the loop early, so goods are set out
    // only for 0 and 2. These take entries 0, 1 and 2, 3, which is why four goods are enough for
    // the i + 1 below.
    for (int i = 0; i < 3; i++) {
        const double x = i == 0 ? 146 : i == 1 ? 420 : 640;
        const double width = i == 1 ? 180 : 226;
        s.Add("<rect x=\"" + Number(x) + "\" y=\"378\" width=\"" + Number(width) + "\" height=\"300\" rx=\"8\" fill=\"" +
              (s.IsDark() ? "#ffe7ae" : s.Lit("#dff0f2")) + "\" stroke=\"#c79a3a\" stroke-width=\"8\"/>");
        s.Glow(x + width / 2, 500, 200, "#ffe29a", .35);
        if (i == 1) {
            // The line at 510 is the meeting edge of the two door leaves, half of 180 to the right
            // of 420.
            s.Line("M510 382V676", "#c79a3a", 6);
            continue;
        }
        s.Thing(goods[i], x + 62, 668, .95, {"pink", "gold"});
        s.Thing(goods[i + 1], x + 160, 668, .95, {"blue", "gold"});
    }
    s.Street(686, "#8a8590");
    s.Lanterns({130, 90}, {880, 90}, 6, 54);
}

void Pines(Scenery& s) {
    s.Sky();
    s.Hills(560, 240, "#6f918c", .55);
    s.Box(300, 330, 420, 270, "#8f8a92", 3, .25);
    s.Shape("M260 346L360 220H660L760 346Z", "#4f5868", .25);
    // Only the fourth window is lit. It spans 564 to 610, so the glow that follows is centred on
    // it at 587; choosing another window means moving the glow by 78 for each step.
    for (int i = 0; i < 5; i++)
        s.Add("<rect x=\"" + Number(330 + i * 78) + "\" y=\"380\" width=\"46\" height=\"66\" rx=\"22\" fill=\"" +
              (i == 3 ? "#ffdf8a" : s.Lit("#55606e", .2)) + "\"/>");
    s.Glow(587, 412, 110, "#ffe08c", .7);
    s.Box(470, 490, 80, 110, "#6a3a34", 36, .2);
    s.Shape("M-20 590H1020V1020H-20Z", "#7a9a76", .18);
    s.Shape("M450 600H570L720 1020H300Z", "#c4bfae", .2);
    // Trees go from far to near: y rises from 540 to 870, scale from 1.5 to 3.04, and the second
    // value given to Lit for the needles falls from .3 to .08. Odd trees stand on the right and
    // even ones on the left, keeping trunks off the path.
    for (int i = 0; i < 12; i++) {
        const double x = i % 2 ? s.Any(640, 1000) : s.Any(0, 340), size = 1.5 + i * .14;
        s.Add("<g transform=\"translate(" + Number(x) + " " + Number(540 + i * 30) + ") scale(" + Number(size) +
              ")\"><path d=\"M-6 0h12v30h-12Z\" fill=\"" + s.Lit("#5c4636", .2) +
              "\"/><path d=\"M0-110L34-54H16L44-8H-44L-16-54H-34Z\" fill=\"" + s.Lit("#3f7464", .3 - i * .02) + "\"/></g>");
    }
    // The mist is laid after the trees, in five bands 90 apart, so it veils them as well as the
    // ground.
    for (int i = 0; i < 5; i++)
        s.Add("<ellipse cx=\"" + Number(s.Any(0, 1000)) + "\" cy=\"" + Number(560 + i * 90) +
              "\" rx=\"420\" ry=\"34\" fill=\"#fff\" opacity=\".32\"/>");
}

void Rooftop(Scenery& s) {
    s.Sky();
    s.Skyline(640, 380, .4);
    s.Skyline(720, 260, .1);
    s.Box(-20, 660, 1040, 80, "#b7a596");
    s.Box(-20, 650, 1040, 18, "#d8cbb8", 3);
    s.Box(-20, 736, 1040, 300, "#a98f84");
    // The floor lines are 90 apart at the wall and 190 at the bottom, spreading from the middle
    // one at x 500, which is upright.
    for (int i = -6; i <= 6; i++) s.Line("M" + Number(500 + i * 90) + " 740L" + Number(500 + i * 190) + " 1000", "#94796f", 3);
    s.Line("M-20 800H1020M-20 890H1020", "#94796f", 3);
    s.Line("M110 740V380M90 420H200M130 380V440M160 380V440M185 380V440", "#5b5866", 6);
    s.Line("M820 740V330M780 350H860M790 390H850", "#5b5866", 6);
    s.Box(-30, 470, 130, 270, "#98a3a0", 3);
    s.Round(880, 620, 70, 26, "#8f9aa6");
    s.Box(810, 620, 140, 122, "#7f8b98", 4);
    s.Line("M190 560Q470 610 800 550", "#efe2cc", 4);
    const std::string_view cloths[] = {"#f4f0ff", "#e86a5c", "#5f9fe0", "#f2c14e", "#57b893", "#f4f0ff", "#d58bc8"};
    for (int i = 0; i < 7; i++) {  // shirts and trousers on the line
        // The garments follow the sagging rope along a parabola: the middle one hangs at 582,
        // where the rope is at about 582.5, and the outermost are 21.6 higher. The seven garments
        // need seven cloths.
        const std::string at = "M" + Number(258 + i * 78) + " " + Number(582 + (i - 3) * (i - 3) * -2.4);
        // Odd places get trousers and even ones shirts. Both outlines start with a relative move
        // from the hanging point, so one prefix serves either.
        s.Shape(at + (i % 2 ? "m-20 0h40l5 84h-20l-5-54l-5 54h-20Z" : "m-24 0l12-5q12 12 24 0l12 5l16 24l-14 10v46h-52v-46l-14-10Z"),
                cloths[i]);
    }
    s.Thing("Flowers", 160, 790, .8);
}

void Court(Scenery& s) {
    s.Sky();
    s.Skyline(640, 400, .35);
    s.House(-70, 700, 230, 500, "#b69a8c");
    s.House(840, 700, 240, 560, "#97a7a0");
    s.Box(-20, 690, 1040, 330, "#3f8a74");
    s.Shape("M160 720H840L980 1000H20Z", "#c9644c");
    // The same four corners as the court's surface, stroked as its border, with the halfway and
    // middle lines added. Change the corners in both.
    s.Line("M160 720H840L980 1000H20ZM500 720V1000M330 858H670", "#fff4e0", 7);
    s.Add("<ellipse cx=\"500\" cy=\"858\" rx=\"110\" ry=\"46\" fill=\"none\" stroke=\"#fff4e0\" stroke-width=\"7\"/>");
    // The wire fence comes after the ground and before the baskets, so posts and boards stand in
    // front of the mesh.
    for (double x = 0; x < 1020; x += 36) s.Line("M" + Number(x) + " 470V700", "#6f8a92", 3);
    for (double y = 480; y < 700; y += 36) s.Line("M0 " + Number(y) + "H1000", "#6f8a92", 2);
    // The baskets stand at equal distances from the middle. The parts of each are centred on x,
    // and the net narrows from 48 to 28.
    for (const double x : {190., 810.}) {
        s.Box(x - 6, 430, 12, 300, "#38424a", 3);
        s.Box(x - 62, 400, 124, 84, "#ffffff", 5);
        s.Line("M" + Number(x - 26) + " 460h52v-34h-52Z", "#d5483a", 5);
        s.Line("M" + Number(x - 24) + " 486h48l-10 44h-28Z", "#f0a53a", 5);
    }
    s.Thing("Basketball", 880, 900, .5);
}

void Yard(Scenery& s) {
    s.Sky();
    s.Skyline(560, 260, .4);
    s.House(-60, 700, 330, 640, "#a58678");
    s.House(280, 700, 230, 540, "#8d9a8c");
    s.House(520, 700, 220, 610, "#a3949e");
    s.House(750, 700, 320, 660, "#9c8a70");
    s.Street(690, "#7f7482");
    s.Box(330, 560, 340, 132, "#a0473a", 2);
    for (int row = 0; row < 5; row++)
        for (int brick = 0; brick < 8; brick++)
            s.Add("<rect x=\"" + Number(334 + brick * 42 + row % 2 * 12) + "\" y=\"" + Number(564 + row * 25) +
                  "\" width=\"38\" height=\"20\" fill=\"#fff\" opacity=\".08\"/>");
    // The lettering is written as raw markup because it sets its own opacity, which lets the
    // bricks show through like faded paint.
    s.Add(
        "<text x=\"500\" y=\"640\" font-size=\"44\" text-anchor=\"middle\" font-weight=\"bold\" font-family=\"Noto Serif CJK TC, serif\" "
        "fill=\"#ffe7d0\" opacity=\".75\">不准打架</text>");
    s.Thing("Crates", 130, 830, 1.4);
    s.Thing("Bicycle", 880, 840, 1.2, {"blue"});
    s.Thing("Cat", 760, 720, .55);
    s.Lamp(700, 740, 380);
}

void Street(Scenery& s) {
    s.Sky();
    s.Skyline(600, 320, .4);
    s.House(-70, 690, 230, 590, "#c2a08c", "涼茶");
    s.House(170, 690, 200, 520, "#9fb09c", "報紙");
    s.House(380, 690, 230, 600, "#c9b48a", "茶餐廳");
    s.House(620, 690, 180, 500, "#b59aa6", "理髮");
    s.House(810, 690, 250, 570, "#a8a9b8", "洋服");
    // This is the road drawn by Scenery's member of the same name, not a call back into this
    // function.
    s.Street(686);
    s.Neon(366, 260, "跌打", "#ff7a5c", 42);
    s.Neon(812, 250, "冰室", "#43d6c0", 42);
    s.Lamp(240, 750, 360);
    s.Thing("Bus", 880, 870, 1.7, {"red"});
}

void Peak(Scenery& s) {
    s.Sky();
    s.Hills(640, 170, "#5a6f8c", .5);
    s.Skyline(760, 330, .3);
    s.Skyline(830, 230, .06);
    // The two slopes cover the lower ends of both skylines, so the city appears to lie beyond and
    // below the lookout.
    s.Shape("M-20 790C180 720 380 800 560 770S880 720 1020 780V1020H-20Z", "#5f8f5a");
    s.Shape("M-20 850C260 800 640 850 1020 830V1020H-20Z", "#739f62");
    for (double x = 10; x < 1000; x += 70) s.Box(x, 730, 9, 100, "#efe2cc", 3);
    // The rails follow the posts and cross in front of them.
    s.Box(-20, 728, 1040, 12, "#fff4dc", 5);
    s.Box(-20, 776, 1040, 9, "#fff4dc", 5);
    s.Trees(840, -60, 90, 290, 1);
    s.Trees(850, 890, 1020, 270, 1);
}

void Graves(Scenery& s) {
    s.Sky();
    s.Hills(600, 330, "#6f9f86", .4);
    s.Shape("M-20 620C240 500 700 520 1020 610V1020H-20Z", "#6fae5c");
    s.Shape("M-20 760C260 660 720 690 1020 760V1020H-20Z", "#83bd66");
    // Rows run from back to front with scales of .55, .83 and 1.11. The sideways terms start them
    // at x 70, 110 and 10, so the graves do not line up in columns.
    for (int row = 0; row < 3; row++)
        for (int i = 0; i < 5; i++) {
            const double size = .55 + row * .28, x = 70 + i * 220 + row % 2 * 70 - row * 30, y = 640 + row * 96;
            // One drawing of mound, stone and red strokes has its foot at (0, 0); the scale
            // therefore works from the ground and y stays the spot where it stands.
            s.Add("<g transform=\"translate(" + Number(x) + " " + Number(y) + ") scale(" + Number(size) +
                  ")\"><path d=\"M-70 0C-70-60 70-60 70 0Z\" fill=\"" + s.Lit("#a8a297") +
                  "\"/><path d=\"M-30 0V-80Q0-108 30-80V0Z\" fill=\"" + s.Lit("#cfc9bb") +
                  "\"/><path d=\"M0-74V-16M-10-60H10M-10-40H10\" stroke=\"#b3261e\" stroke-width=\"5\"/></g>");
        }
    s.Thing("Incense", 500, 880, .9);
    s.Thing("RoastGoose", 380, 890, .7);
    s.Thing("RiceCake", 620, 890, .7);
    s.Trees(640, 860, 1000, 250, 1);
}

void Dream(Scenery& s) {
    s.Sky();
    for (int i = 0; i < 8; i++)
        s.Add("<g opacity=\".85\" fill=\"" + std::string(i % 2 ? "#b9a6f4" : "#e7b8e6") + "\" transform=\"translate(" +
              Number(s.Any(0, 1000)) + " " + Number(420 + i * 74) + ") scale(" + Number(1.6 + i * .2) +
              ")\"><ellipse rx=\"150\" ry=\"24\"/><circle cx=\"-50\" cy=\"-22\" r=\"42\"/><circle cx=\"10\" cy=\"-34\" r=\"56\"/><circle "
              "cx=\"64\" cy=\"-16\" r=\"36\"/></g>");
    s.Thing("Pine", 160, 560, 1.7);
    s.Add(Sign("Temple", 690, 460, 1.9, {"red", "gold", false, 1.6, 1}) +
          Sign("OpenBook", 330, 230, .9, {"purple", "gold", false, 3, 1.5}, -16) +
          Sign("Typewriter", 820, 250, .8, {"jade", "gold", false, 3, 1.5}, 14) +
          Sign("Sword", 664, 190, .9, {"red", "gold", false, 3, 1.5}, 20) + Sign("Lotus", 500, 850, 2.2, {"pink", "gold", false, 1.5, 1}));
    s.Glow(500, 820, 300, "#ffd7f0", .6);
    for (int i = 0; i < 16; i++) s.AddLight(Sign("Sparkles", s.Any(0, 1000), s.Any(60, 980), s.Any(.1, .34), {"sun", "sun", false, 0, 0}));
}

void Stall(Scenery& s) {
    // This is an interior, so a room takes the place of the sky.
    s.Room("#c99a6a", "#8f5a34", "#7a4c32", 700);
    for (int shelf = 0; shelf < 4; shelf++) {
        const double y = 210 + shelf * 124;
        const char* const goods[] = {"TonicBottle", "Gourd",    "BalmJar", "Cookies", "Teapot", "Book",
                                     "Clock",       "LuckyCat", "Pill",    "Radio",   "Scroll", "Bottle"};
        const std::string_view colours[] = {"red", "jade", "blue", "purple", "orange"};
        s.Box(-20, y, 1040, 16, "#6b4028", 2);
        s.Box(-20, y + 16, 1040, 9, "#3f2418");
        for (int thing = 0; thing < 11; thing++)
            s.Thing(goods[(thing * 5 + shelf * 3) % 12], 44 + thing * 92, y + 2, .7, {colours[(thing + shelf) % 5]});
    }
    // The counter follows the shelves, and the things after it stand at y 796, on its lighter top.
    s.Box(-20, 780, 1040, 46, "#c98c52", 4);
    s.Box(-20, 822, 1040, 200, "#96592f");
    for (int i = 0; i < 7; i++)
        s.Add("<rect x=\"" + Number(24 + i * 140) + "\" y=\"850\" width=\"116\" height=\"130\" rx=\"8\" fill=\"#000\" opacity=\".14\"/>");
    s.Thing("Abacus", 170, 796, 1, {"red"});
    s.Thing("LuckyCat", 840, 796, 1.1);
    s.Thing("CoinJar", 690, 796, .8);
    s.Lanterns({60, 40}, {940, 40}, 6, 96);
    s.HangingLamp(500, 90);
}

void Arena(Scenery& s) {
    // The hall has a plain dark backdrop in place of a sky, and it begins far above the picture's
    // top at -400.
    s.Add("<rect x=\"-20\" y=\"-400\" width=\"1040\" height=\"1420\" fill=\"#1b1640\"/>");
    // The crowd is built from the back row forward, with heads growing from 13 to 26.6, so nearer
    // shoulders cover those behind. Odd rows shift by half of the 36 spacing to fill the gaps, and
    // Any loosens the grid.
    for (int row = 0; row < 9; row++)
        for (int head = 0; head < 30; head++) {
            const double size = 13 + row * 1.7, x = head * 36 - row % 2 * 18 + s.Any(-5, 5), y = 270 + row * 37 + s.Any(-4, 4);
            const std::string_view colours[] = {"#4a3f7c", "#5a4a86", "#3f4a86", "#6a4a7c"};
            // The colour is a string_view, which has to be turned into a std::string before it can
            // be joined to the literal.
            s.Add("<g fill=\"" + std::string(colours[int(s.Any(0, 4))]) + "\"><circle cx=\"" + Number(x) + "\" cy=\"" + Number(y) +
                  "\" r=\"" + Number(size) + "\"/><path d=\"M" + Number(x - size * 1.6) + " " + Number(y + size * 3) + "Q" + Number(x) +
                  " " + Number(y + size * .4) + " " + Number(x + size * 1.6) + " " + Number(y + size * 3) + "Z\"/></g>");
        }
    for (const double x : {120., 360., 640., 880.}) {
        s.Box(x - 40, 40, 80, 44, "#2a2a3c", 8);
        // A beam widens from 60 at the lamp to 340 at the floor and leans halfway to the middle:
        // the lamp at 120 lights the floor around 310, from 140 to 480.
        s.AddLight("<path d=\"M" + Number(x - 30) + " 84h60L" + Number(500 + (x - 500) * .5 + 170) + " 820H" +
                   Number(500 + (x - 500) * .5 - 170) + "Z\" fill=\"#fff3c0\" opacity=\".1\"/>");
        s.Glow(x, 80, 130, "#fff6d0", .8);
    }
    s.Shape("M110 700H890L1040 1020H-40Z", "#f2e8d6");
    s.Shape("M300 740H700L780 960H220Z", "#d5483a");
    s.Add("<path d=\"M324 756H676L738 942H262Z\" fill=\"none\" stroke=\"#ffd98a\" stroke-width=\"7\"/>");  // fighters stand on the rest
    for (const double y : {560., 606., 652.})
        s.Line("M110 " + Number(y) + "H890", y < 600 ? "#e2483a" : y < 640 ? "#fff4e0" : "#3f7fd8", 9);
    // The posts follow the ropes and cover their ends at 110 and 890.
    for (const double x : {110., 890.}) s.Box(x - 14, 530, 28, 180, "#d5483a", 5);
    if (s.IsStory()) s.Neon(500, 130, "萬人擂台", "#ffbe3c", 74, false);
}

// The whole city at night, from the harbour up to the mountain, with a temple in the clouds: the first thing a player sees.
void Title(Scenery& s) {
    s.Sky();
    s.Hills(640, 300, "#5d6aa8", .3);
    s.Add(Sign("Temple", 500, 318, 1.5, {"red", "gold", false, 2, 1}));
    s.Glow(500, 300, 260, "#ffcf7a", .6);
    // The clouds come after the temple and lie across its foot, so that it seems to float above
    // the mountain.
    for (int i = 0; i < 5; i++)
        s.Add("<ellipse cx=\"" + Number(300 + i * 100) + "\" cy=\"" + Number(396 + i % 2 * 20) +
              "\" rx=\"150\" ry=\"20\" fill=\"#aeb4f0\" opacity=\".4\"/>");
    s.Skyline(640, 330, .3);
    s.Skyline(700, 260, .05);
    s.Water(690, 1010);
    // Streaks of coloured light start just below the water's edge at 690 and hang 40 to 190 down.
    // The quay painted later hides whatever reaches beneath it.
    for (int i = 0; i < 26; i++) {
        const char* const colours[] = {"#ffcf7a", "#ff7fb0", "#6fe6d0", "#8fb6ff"};
        s.Add("<rect x=\"" + Number(s.Any(0, 1000)) + "\" y=\"" + Number(s.Any(696, 730)) + "\" width=\"" + Number(s.Any(4, 12)) +
              "\" height=\"" + Number(s.Any(40, 190)) + "\" rx=\"4\" fill=\"" + colours[i % 4] + "\" opacity=\".22\"/>");
    }
    s.Neon(310, 390, "茶樓", "#ff5f9a", 36);
    s.Neon(692, 394, "武館", "#43e0c0", 36);
    s.Thing("Ship", 830, 780, 1.1, {"red"});
    s.Thing("Dragonboat", 160, 790, 1.2, {"red"});
    s.Shape("M-20 800Q500 740 1020 800V1020H-20Z", "#8a7590");
    s.Line("M-20 800Q500 740 1020 800", "#c9b0b4", 10);
    for (int i = -6; i <= 6; i++) s.Line("M" + Number(500 + i * 80) + " 780L" + Number(500 + i * 170) + " 1000", "#75627e", 3);
    s.Line("M-20 880Q500 830 1020 880", "#75627e", 3);
    s.Lanterns({180, 60}, {820, 60}, 6, 92);
    s.Glow(500, 900, 420, "#ffcf8a", .4);
}

}  // namespace

std::span<const Place> PlacesOutside() {
    // The table is static because the returned span only points at it and would dangle if the
    // array ended with the call. The painters are local to this source, so a new one can be
    // reached from outside only once it has a row here.
    static const Place places[] = {
        {"alley", Alley},   {"bridge", Bridge},           {"port", Port},       {"neon", NeonStreet}, {"river", River},
        {"market", Market}, {"factory", Factory},         {"village", Village}, {"slope", Slope},     {"temple", Temple},
        {"beach", Beach},   {"nightmarket", NightMarket}, {"golf", Golf},       {"estuary", Estuary}, {"department", Department},
        {"pines", Pines},   {"rooftop", Rooftop},         {"court", Court},     {"yard", Yard},       {"street", Street},
        {"peak", Peak},     {"graves", Graves},           {"dream", Dream},     {"stall", Stall},     {"arena", Arena},
        {"title", Title},
    };
    return places;
}

}  // namespace making
