/*
 * Draws the indoor places and finds any place by its name. A building function fills the Scenery
 * from back to front, usually Room first, then what hangs on the wall, then furniture, because
 * later shapes cover earlier ones. Similar places share one function: CompanyRoom takes a table of
 * goods and people, Home a level, Shelves a choice between library and cellar. IsStory changes
 * some rooms, since a page and a story leave different parts of the wall free. BuildPlace searches
 * both lists, runs the function and closes the place with EndPlace, after which Compose adds
 * people and things.
 */
#include <stdexcept>

#include "Passers.h"
#include "PlaceList.h"
#include "Places.h"

namespace making {

namespace {

// A desk of the office with what lies on it.
void OfficeDesk(Scenery& s, double x, double floor, double size, std::string_view thing, std::string_view other) {
    // x is the middle of the desk and floor its lower edge, from which the rest is measured
    // upwards. At a size of .95 the desk is 247 wide and 114 high, so on a floor of 740 its body
    // begins at 626.
    const double width = 260 * size, height = 120 * size;
    // The shadow comes first so that the legs of the desk stand on it.
    s.Add("<ellipse cx=\"" + Number(x) + "\" cy=\"" + Number(floor) + "\" rx=\"" + Number(width * .56) + "\" ry=\"" + Number(14 * size) +
          "\" fill=\"#1a0f2c\" opacity=\".25\"/>");
    s.Box(x - width / 2, floor - height, width * .36, height, "#8f5d38", 3);
    s.Box(x + width * .4, floor - height, width * .1, height, "#8f5d38", 3);
    // The drawers start 20, 52 and 84 below the upper edge and are 26 high, so the last ends at
    // 110 of the 120 units. A fourth would hang out below the desk.
    for (int drawer = 0; drawer < 3; drawer++) {
        s.Box(x - width / 2 + 7 * size, floor - height + (20 + drawer * 32) * size, width * .3, 26 * size, "#b07a4c", 3);
        s.Round(x - width * .33, floor - height + (33 + drawer * 32) * size, 5 * size, 4 * size, "#f0c868");
    }
    s.Box(x - width * .54, floor - height - 6 * size, width * 1.08, 18 * size, "#c48a56", 4);
    // The things stand 2 units above the body, within the thickness of the top, which reaches from
    // 6 above to 12 below. They must follow the top, or it would cover their feet.
    s.Thing(thing, x - width * .22, floor - height - 2 * size, .62 * size, {"jade"});
    s.Thing(other, x + width * .26, floor - height - 2 * size, .5 * size, {"red"});
}

void Office(Scenery& s) {
    s.Room("#dcd2bc", "#7d9a8e", "#a9805c", 640);
    s.Window(90, 150, 220, 290);
    s.Window(690, 150, 220, 290);
    const double low = s.IsStory() ? 150 : 336;  // titles of pages hide the upper wall, things of a story the lower one
    s.Box(390, low, 220, 102, "#f5ead2", 4);
    // Clock and motto are placed from the same value as the board and move with it: the clock is
    // at 286 on a page and at 100 in a story.
    s.Add(Sign("Clock", 500, low - 50, .74, {"iron", "gold", false, 4}));
    s.Write(500, low + 72, 40, "和氣生財", "#a8322a");
    s.HangingLamp(260, 60);
    s.HangingLamp(740, 60);
    s.Thing("PunchClock", 500, 646, 1.05);
    // The desks come after the punch clock at the wall and before the crates at 800, as whatever
    // is nearer has to be drawn later.
    OfficeDesk(s, 200, 740, .95, "Typewriter", "Telephone");
    OfficeDesk(s, 800, 740, .95, "Abacus", "Clipboard");
    s.Thing("Crates", 60, 800, .9);
}

void NameBoard(Scenery& s, const char* name) {
    s.Box(350, 62, 300, 74, "#7a1f1a", 6);
    s.Add(
        "<rect x=\"356\" y=\"68\" width=\"288\" height=\"62\" rx=\"4\" fill=\"none\" stroke=\"#f3c768\" stroke-width=\"4\"/><text "
        "x=\"500\" y=\"116\" font-size=\"44\" text-anchor=\"middle\" "
        "font-weight=\"bold\" font-family=\"Noto Serif CJK TC, serif\" fill=\"#ffe7a8\">" +
        std::string(name) + "</text>");
}

// The companies: a room each, known by its goods and its people.
struct Company {
    // The companies fill this by position, so the order of the fields counts. Things are taken by
    // index: 0 to 2 stand along the wall, 3 to 6 lie on the desks, with 3 and 4 used twice, and 7
    // stands in front. People are written as name:pose, first the one at the back desk, then left
    // and right in front. All eight things and three people are needed, since an entry left out
    // would be a null pointer.
    const char *Wall, *Panel, *Floor, *Sign, *Things[8], *People[3];
};
void CompanyRoom(Scenery& s, const Company& company) {
    s.Room(company.Wall, company.Panel, company.Floor, 610);
    s.Window(300, 170, 400, 260);
    s.Window(-40, 190, 210, 240);
    s.Window(830, 190, 210, 240);
    if (s.IsStory()) NameBoard(s, company.Sign);  // on its page the panels at the top would cover half of it
    s.HangingLamp(285, 90);
    s.HangingLamp(715, 90);
    s.Thing("PunchClock", 715, 616, .9);
    s.Thing(company.Things[0], 285, 616, 1.1, {"red"});
    s.Thing(company.Things[1], 110, 630, 1.2, {"jade"});
    s.Thing(company.Things[2], 900, 630, 1.2, {"blue"});
    // Between the panels of the page and its buttons there is room for the colleagues, each behind a desk.
    const auto colleague = [&](int i, double x, double floor, double height) {
        // In a story nobody from the table appears, so whoever is to be in the room must come from
        // the words of the scene.
        if (s.IsStory()) return;
        const std::string who = company.People[i];
        // What follows the first colon is the pose, so chief:point becomes the looks of chief plus
        // pose:point. A name without a colon would be taken for the pose as well, since npos + 1
        // is 0. Unlike in WordsOf, commas stay as they are.
        const size_t pose = who.find(':');
        s.Person(std::string(WordsOfPasser(who.substr(0, pose))) + " pose:" + who.substr(pose + 1), x, floor, height);
    };
    // Each person is drawn right before the desk that hides the legs. The first is 270 high on
    // 704, so the head reaches 434, while the desk on 720 begins at 594. The pair in front reach
    // 500, behind desks that begin at 706.
    colleague(0, 505, 704, 270);
    OfficeDesk(s, 500, 720, 1.05, company.Things[3], company.Things[4]);
    colleague(1, 318, 830, 330);
    colleague(2, 690, 830, 330);
    OfficeDesk(s, 295, 850, 1.2, company.Things[5], company.Things[4]);
    OfficeDesk(s, 705, 850, 1.2, company.Things[3], company.Things[6]);
    s.Thing(company.Things[7], 95, 900, 1.2, {"orange"});
}
// The typewriter shows on the back desk and on the right front one, the telephone on the back desk
// and on the left front one, as things 3 and 4 serve twice.
void Trading(Scenery& s) {
    CompanyRoom(s, {"#e2d0a8",
                    "#9a7a50",
                    "#a8764c",
                    "旺記",
                    {"Crates", "Flowers", "Crate", "Typewriter", "Telephone", "Abacus", "MilkTea", "Box"},
                    {"boss:hips", "fen:hold", "clerk:wave"}});
}
void Building(Scenery& s) {
    CompanyRoom(s, {"#cfd3cc",
                    "#c98a3c",
                    "#8c8580",
                    "鐵騎建築",
                    {"Ladder", "Tools", "Crates", "Clipboard", "Telephone", "Ruler", "LunchBox", "Wrench"},
                    {"chief:point", "worker:hold", "girl:stand"}});
}
void Accounts(Scenery& s) {
    CompanyRoom(s, {"#c8d4c6",
                    "#35685a",
                    "#8a4a44",
                    "明算",
                    {"Safe", "Books", "Scales", "Ledger", "Stamp", "Abacus", "Candle", "Briefcase"},
                    {"chief:crossed", "fen:hold", "clerk:hip"}});
}
void Design(Scenery& s) {
    CompanyRoom(s, {"#f4d9cf",
                    "#e08a6a",
                    "#b89a74",
                    "靈光",
                    {"Chart", "FlowerBasket", "Sofa", "Brush", "Bulb", "Pen", "Cat", "Cushion"},
                    {"girl:wave", "guest:hold", "clerk:hip"}});
}
// With Telephone as thing 3 and as thing 5 each of the three desks gets one. Boss is the name of a
// thing here, the same that the function Boss draws, and not the passer called boss.
void Finance(Scenery& s) {
    CompanyRoom(s, {"#b9c6e2",
                    "#2f4a86",
                    "#6a5468",
                    "金潮財務",
                    {"Safe", "Trophy", "Boss", "Telephone", "Coins", "Telephone", "MoneyBag", "Briefcase"},
                    {"salesman:point", "girl:hold", "chief:crossed"}});
}
void Shipping(Scenery& s) {
    CompanyRoom(s, {"#d9c7a8",
                    "#1f5a5e",
                    "#8a5a44",
                    "七海洋行",
                    {"Safe", "Ship", "Lighthouse", "Telephone", "Stamp", "Typewriter", "Teapot", "Crates"},
                    {"guest:behind", "trainee:offer", "clerk:salute"}});
}
void Garage(Scenery& s) {
    CompanyRoom(s, {"#c4bfae",
                    "#8d6a52",
                    "#86808a",
                    "車房電子",
                    {"Tools", "Gear", "Television", "Radio", "Bulb", "Wrench", "Noodles", "Bicycle"},
                    {"youth:fists", "uncle:hold", "worker:wave"}});
}

void Pantry(Scenery& s) {
    s.Room("#cfe3d6", "#f0e2c4", "#9aa7a4", 660);
    s.Window(380, 150, 240, 230, "#f4efe0");
    s.Box(40, 470, 920, 24, "#d9a066", 4);
    s.Box(50, 494, 900, 170, "#5f9a86", 3);
    // Seven doors at steps of 127 fit the cupboard between 50 and 950: the last runs from 828 to
    // 936. Each knob sits 12 units inside the right edge of its door.
    for (int door = 0; door < 7; door++) {
        s.Add("<rect x=\"" + Number(66 + door * 127) +
              "\" y=\"508\" width=\"108\" height=\"140\" rx=\"5\" fill=\"#fff\" opacity=\".16\"/>");
        s.Round(162 + door * 127, 576, 5, 5, "#f0c868");
    }
    s.Box(60, 170, 260, 150, "#d9a066", 4);
    s.Box(690, 170, 260, 150, "#d9a066", 4);
    const char* const goods[] = {"Cookies", "BalmJar", "TeaBowl", "MilkTea", "CoinJar", "Cookies"};
    // The first three stand at 110, 190 and 270 on the left shelf, the others at 740, 820 and 900
    // on the right one. At 316 they are just above the lower edge of the shelves at 320.
    for (int i = 0; i < 6; i++) s.Thing(goods[i], (i < 3 ? 110 + i * 80 : 740 + (i - 3) * 80), 316, .58, {"red"});
    s.Thing("Teapot", 170, 476, 1, {"steel", "red"});
    s.Thing("Cookies", 320, 476, .9);
    s.Thing("LunchTower", 690, 476, .9);
    s.Thing("MilkTea", 830, 476, .8);
    s.HangingLamp(500, 60, "#d5483a");
}

void Boss(Scenery& s) {
    s.Room("#a5624a", "#6a3426", "#8a3434", 650);
    s.Window(250, 130, 500, 300, "#d9a441");
    s.Thing("Safe", 100, 660, 1.3);
    // Drawn before its cabinet, whose upper edge at 556 therefore hides the lowest 4 units of the
    // trophy.
    s.Thing("Trophy", 900, 560, .8, {"gold"});
    s.Box(830, 556, 140, 100, "#7d4a2c", 4);
    // This goes behind the desk, so it is drawn before the top at 690, which covers its foot.
    // Telephone and card follow the desk, because they stand on it.
    s.Thing("Boss", 500, 700, 1.9, {"red"});
    s.Box(250, 690, 500, 30, "#b5713c", 6);
    s.Box(270, 718, 460, 130, "#7d4526", 4);
    s.Add("<rect x=\"300\" y=\"736\" width=\"400\" height=\"94\" rx=\"8\" fill=\"none\" stroke=\"#e0a84a\" stroke-width=\"5\"/>");
    s.Thing("Telephone", 330, 698, .6, {"red"});
    s.Thing("NameCard", 650, 698, .5, {"red"});
    s.HangingLamp(500, 40, "#d9a441");
}

// The one interior here that does without Room: walls and floor are shapes of its own. The back
// wall ends at 760, and slanting edges run from its lower corners to those of the picture, which
// gives the depth. Side wall, back wall and floor meet in each of these corners, so moving one
// means changing all three.
void Lift(Scenery& s) {
    s.Add("<rect x=\"-20\" y=\"-400\" width=\"1040\" height=\"1420\" fill=\"#7d6a58\"/>");
    s.Shape("M-20-400H240V760L-20 1020Z", "#b08a5c");
    s.Shape("M1020-400H760V760L1020 1020Z", "#a57f54");
    s.Box(240, -400, 520, 1160, "#c9a06a");
    s.Shape("M240 760H760L1020 1020H-20Z", "#6d4a46");
    for (int panel = 0; panel < 3; panel++)
        s.Add("<rect x=\"" + Number(262 + panel * 166) +
              "\" y=\"80\" width=\"146\" height=\"640\" rx=\"8\" fill=\"#fff\" opacity=\".13\"/>");
    s.Box(240, 470, 520, 16, "#e6c27a", 6);
    s.Box(430, 30, 140, 60, "#241a2c", 8);
    s.Add(
        "<text x=\"500\" y=\"76\" font-size=\"44\" text-anchor=\"middle\" font-weight=\"bold\" font-family=\"sans-serif\" "
        "fill=\"#ff7a4a\">9½</text>");
    s.Box(800, 330, 70, 220, "#e6c27a", 8);
    // Two columns and five rows, by remainder and whole division: button 7 is in the second column
    // and the fourth row, at 850 and 480, and is the one that is lit.
    for (int button = 0; button < 10; button++)
        s.Round(820 + button % 2 * 30, 360 + button / 2 * 40, 11, 11, button == 7 ? "#ff8a4a" : "#fff6de");
    s.Glow(500, 0, 460, "#fff0c0", .45);
}

void Hall(Scenery& s) {
    s.Room("#8f2f2c", "#6a1f22", "#7a3a34", 640);
    s.Box(150, 80, 700, 90, "#c9342a", 6);
    s.Write(500, 144, 56, "全年成績表揚大會", "#ffe08a");
    // The curtains are drawn after the banner but begin at 170, just where the banner ends, so its
    // text stays free.
    s.Add(
        "<path d=\"M-20 170Q130 300 90 640H-20ZM1020 170Q870 300 910 640H1020Z\" fill=\"#c93a34\"/><path d=\"M-20 170H1020V200Q870 260 750 "
        "200 630 260 500 200 370 260 250 200 130 260-20 200Z\" fill=\"#d9483c\"/>");
    s.Box(100, 600, 800, 90, "#b5713c", 6);
    s.Box(100, 600, 800, 14, "#e0a05c", 6);
    s.Thing("Trophy", 240, 604, 1.3, {"gold"});
    s.Thing("FlowerBasket", 780, 604, 1.3);
    s.Lanterns({60, 190}, {940, 190}, 6, 74);
    s.Glow(500, 380, 360, "#ffe6a0", .5);
}

void Warehouse(Scenery& s) {
    s.Room("#9aa09c", "#7a7f80", "#8a8486", 640);
    for (int beam = 0; beam < 6; beam++)
        s.Line("M" + Number(beam * 200) + " -20L" + Number(beam * 200 + 100) + " 90L" + Number(beam * 200 + 200) + " -20", "#6a5a50", 10);
    s.Window(380, 150, 240, 130, "#6a6a70");
    // The two racks are 360 wide and lie evenly about the middle, from -20 to 340 and from 660 to
    // 1020. This leaves the window and the floor between them open.
    for (const double x : {-20., 660.})
        for (int shelf = 0; shelf < 3; shelf++) {
            s.Box(x, 330 + shelf * 128, 360, 14, "#d58a34", 2);
            // Crates and boxes take turns, beginning with a crate. They stand at 4 units below the
            // upper edge of a board that is 14 thick, so they must be drawn after it.
            for (int box = 0; box < 4; box++) s.Thing(box % 2 ? "Box" : "Crate", x + 46 + box * 88, 334 + shelf * 128, .78, {"red"});
            s.Box(x + 4, 230, 12, 430, "#b56f24");
            s.Box(x + 346, 230, 12, 430, "#b56f24");
        }
    s.Thing("Trolley", 470, 700, 1, {"red"});
    s.HangingLamp(500, 120, "#4a5660");
    s.Thing("Crates", 90, 890, 1.6);
    s.Thing("Crate", 920, 890, 1.5);
}

void Hospital(Scenery& s) {
    s.Room("#d6e9e4", "#a9d2c6", "#b4c6c4", 640);
    s.Window(120, 160, 220, 250, "#f6f6f0");
    s.Box(600, 250, 300, 200, "#ffffff", 6);
    s.Add(Sign("MedicineBox", 750, 350, 1.1, {"red", "gold", false, 3}));
    s.Box(230, 620, 560, 60, "#ffffff", 22);
    // The blanket begins at 660 and covers the lowest 20 units of the white sheet, which is why it
    // comes second.
    s.Box(230, 660, 560, 70, "#7fc0d2", 10);
    s.Box(250, 590, 130, 56, "#fdf6e6", 24);
    s.Line("M226 540V800M794 600V800", "#9aa8b4", 14);
    s.Line("M860 660V330H900", "#9aa8b4", 8);
    s.Shape("M882 340h40v70q-20 20-40 0Z", "#c6edf8");
    s.Thing("Flowers", 130, 800, .9);
    s.HangingLamp(500, 40, "#f4f4f0");
}

// The player's home. Each level has more room, more light and more things.
void Home(Scenery& s, int level) {
    // One entry for each level from 1 to 5, read at level - 1. Any other level would read outside
    // these arrays; Home1 to Home5 pass only valid ones. A sixth level needs an entry in all
    // three.
    const std::string_view walls[] = {"#b39a80", "#c7b08c", "#cdd0b4", "#e2cda4", "#f0dcc0"},
                           panels[] = {"#8a6a4e", "#9a7a54", "#7f9a80", "#8f5d38", "#2f7d6c"},
                           floors[] = {"#7d6048", "#8c6a4a", "#a5846a", "#a8703f", "#9c5c34"};
    s.Room(walls[level - 1], panels[level - 1], floors[level - 1], 630);
    const bool isSmall = level == 1;
    if (isSmall)
        for (int plank = 0; plank < 9; plank++) s.Line("M" + Number(plank * 124) + " -400V510", "#7d5f48", 5);
    // The window is 170 wide on level 1, 260 on 2 and 3, and 390 on 4 and 5. It is centred on 500,
    // so on level 4 it runs from 305 to 695.
    const double width = isSmall ? 170 : level < 4 ? 260 : 390, height = isSmall ? 150 : level < 4 ? 250 : 300;
    s.Window(500 - width / 2, 150, width, height, level == 3 ? "#5f8a7c" : level > 3 ? "#8f5d38" : "#7a5232");
    s.HangingLamp(500, isSmall ? 50 : 20, level > 3 ? "#d9a441" : "#2f8f78");
    // The last two numbers are divided by the scale so that their product with it is the same for
    // small and large signs: a scale of .85 gives about 4.24, one of 1.25 gives 2.88. The scale
    // must not be zero.
    const auto hang = [&](std::string_view sign, double x, double y, double scale, std::string_view colour) {
        s.Add(Sign(sign, x, y, scale, {colour, "gold", false, 3.6 / scale, 2.2 / scale}));
    };

    // The poster ends at 366, just left of the window, which begins at 370 on levels 2 and 3. From
    // level 4 on the window begins at 305 and would run into it.
    if (level < 4) {
        // What the evenings are about: a film poster, and a shelf with savings and balm.
        s.Box(272, 380, 94, 122, "#f3e3bd", 4);
        s.Box(279, 387, 80, 108, "#a8322a", 3);
        s.Add(Sign("Fist", 319, 430, .48, {"gold"}));
        s.Write(319, 486, 23, "猛虎拳");
        s.Box(584, 486, 142, 12, "#8f5d38", 3);
        s.Thing("CoinJar", 622, 486, .5, {"blue"});
        s.Thing("BalmJar", 688, 486, .46, {"red"});
    }

    // What a phone shows lies between 220 and 780; wider screens see the rest of the room. The page's buttons cover what is below 760.
    s.Round(500, 850, 250, 74, level > 3 ? "#b3342a" : "#a8764c");
    // Each ellipse of the rug is smaller than the one before and leaves a rim of it showing, so
    // the order from large to small matters.
    s.Round(500, 848, 226, 62, level > 3 ? "#e2a84a" : "#c9995f");
    s.Round(500, 847, 204, 54, level > 3 ? "#c9483a" : "#b5834c");
    // Bed and desk stand at 335 and 668, inside the part that a phone shows, and the bed changes
    // from brown to blue at level 2 and to jade at level 4. The pieces at 60 and 930 are for wider
    // screens.
    s.Thing("Bed", 335, 715, 1.65, {level > 3 ? "jade" : level > 1 ? "blue" : "brown"});
    s.Thing("Desk", 668, 705, 1.5);
    s.Thing(level > 3 ? "Piano" : "Crates", 60, 720, 1.6);
    s.Thing(level > 2 ? "Books" : "Box", 930, 720, 1.5, {"red"});
    if (isSmall) {
        hang("Washline", 320, 250, 1.25, "red");
        hang("Calendar", 690, 250, .85, "red");
        s.Thing("Noodles", 600, 750, .5);
        s.Thing("Cushion", 180, 890, 1.3, {"red"});
    } else if (level == 2) {
        hang("Calendar", 290, 250, .85, "red");
        hang("Umbrella", 712, 270, 1, "ink");
        s.Thing("Flowers", 500, 640, .8);
        s.Thing("Cat", 604, 755, .6, {"orange"});
        s.Thing("Cushion", 180, 890, 1.5, {"red"});
    } else if (level == 3) {
        hang("Scroll", 290, 270, 1.1, "red");
        hang("Washline", 712, 250, 1.1, "blue");
        s.Thing("Radio", 500, 640, .8, {"red"});
        s.Thing("Teapot", 600, 750, .5, {"jade"});
        s.Thing("Cushion", 180, 890, 1.5, {"blue"});
        s.Thing("Dummy", 850, 800, 1.8);
    } else {
        // Levels 4 and 5 share this branch, and only the colour of the sofa tells them apart here.
        s.Thing("Television", 500, 645, 1);
        s.Thing("Sofa", 110, 930, 1.75, {level == 5 ? "red" : "orange"});
        s.Thing("Teapot", 600, 750, .5, {"jade"});
        s.Thing("Dummy", 860, 820, 1.9);
        s.Thing("Flowers", 570, 645, .7);
    }
    // Level 5 has passed through the last branch above as well, so these things are added to those
    // it shares with level 4.
    if (level == 5) {
        hang("CrossedSwords", 160, 250, 1.2, "red");
        hang("Scroll", 840, 260, 1.2, "red");
        s.Thing("LuckyCat", 425, 645, .7);
        s.Thing("Cat", 690, 900, .8);
    }
}
// A Place holds a plain function that takes nothing but the Scenery, so each level needs a
// function of its own to carry its number.
void Home1(Scenery& s) { Home(s, 1); }
void Home2(Scenery& s) { Home(s, 2); }
void Home3(Scenery& s) { Home(s, 3); }
void Home4(Scenery& s) { Home(s, 4); }
void Home5(Scenery& s) { Home(s, 5); }

void Stairwell(Scenery& s) {
    s.Room("#c9b496", "#4f8a7c", "#8a7a78", 650);
    s.Box(330, 180, 260, 470, "#5a3a2a", 4);
    s.Box(350, 200, 220, 450, "#a8683c", 3);
    // Two by two panels: the remainder picks the column at 372 or 468, the whole division the row
    // at 226 or 436.
    for (int panel = 0; panel < 4; panel++)
        s.Add("<rect x=\"" + Number(372 + panel % 2 * 96) + "\" y=\"" + Number(226 + panel / 2 * 210) +
              "\" width=\"80\" height=\"180\" rx=\"6\" fill=\"#000\" opacity=\".15\"/>");
    s.Round(546, 440, 9, 9, "#f0c868");
    s.Box(430, 330, 60, 60, "#c9342a", 4);
    // The character is turned by 180 degrees about a point near the middle of its red paper, so it
    // hangs upside down, as is the custom at New Year, and still sits in the centre.
    s.Add(
        "<text x=\"460\" y=\"378\" font-size=\"46\" text-anchor=\"middle\" font-weight=\"bold\" font-family=\"Noto Serif CJK TC, serif\" "
        "fill=\"#ffe08a\" transform=\"rotate(180 460 361)\">福</text>");
    // Each step reaches to the right edge and down to 650, and the next covers it from 46 units
    // further on and 58 higher; the seventh begins at 976 with its top at 292. Drawn the other way
    // round, the colours would show as flat bands instead of upright steps.
    for (int step = 0; step < 7; step++)
        s.Shape("M" + Number(700 + step * 46) + " 650V" + Number(640 - step * 58) + "H1020V650Z", step % 2 ? "#b5aca8" : "#a59c9a");
    s.Line("M690 500L1020 90", "#7a4a2c", 13);
    // The feet follow the steps, 58 higher for each bar, and the heads follow the rail. The rail
    // climbs 410 over 330, which is about 57 for every 46 to the right.
    for (int bar = 0; bar < 7; bar++)
        s.Line("M" + Number(712 + bar * 46) + " " + Number(640 - bar * 58) + "V" + Number(474 - bar * 57), "#4a5a60", 6);
    s.Box(60, 240, 190, 240, "#8c9a9c", 6);
    for (int box = 0; box < 8; box++)
        s.Add("<rect x=\"" + Number(72 + box % 2 * 86) + "\" y=\"" + Number(254 + box / 2 * 55) +
              "\" width=\"78\" height=\"46\" rx=\"4\" fill=\"#5f6f74\"/>");
    s.Thing("Bicycle", 150, 770, 1.2, {"red"});
    s.HangingLamp(460, 50, "#d9a441");
}

void Studio(Scenery& s) {
    s.Room("#5a4680", "#3d2f62", "#5c4450", 650);
    // Seven rows of thirteen tiles, light and dark in turn by the sum of row and column. They have
    // to come before the window, which covers those behind it.
    for (int row = 0; row < 7; row++)
        for (int tile = 0; tile < 13; tile++)
            s.Add("<rect x=\"" + Number(tile * 78 - 4) + "\" y=\"" + Number(30 + row * 70) +
                  "\" width=\"70\" height=\"62\" rx=\"10\" fill=\"#fff\" opacity=\"" + std::string((row + tile) % 2 ? ".05" : ".1") +
                  "\"/>");
    s.Window(330, 150, 340, 220, "#2b2244");
    s.Neon(500, 66, "直播中", "#ff5a4a", 38, false);
    s.Box(180, 690, 640, 26, "#c48a56", 6);
    s.Box(210, 714, 580, 130, "#7d4f34", 4);
    s.Thing("Record", 330, 700, .9, {"red"});
    s.Thing("Microphone", 500, 706, 1.15, {"red"});
    s.Thing("Radio", 670, 700, .95, {"red"});
    s.Thing("Books", 90, 680, 1);
    s.Thing("Flowers", 900, 680, .9);
    s.HangingLamp(500, 400, "#e0a84a");
}

void Darkroom(Scenery& s) {
    s.Room("#5c2430", "#451a28", "#3a1a26", 650);
    s.Line("M0 200Q500 290 1000 200", "#d9b48a", 4);
    const char* const prints[] = {"Fist", "Tram", "Cat", "Lantern", "House", "Umbrella"};
    for (int i = 0; i < 6; i++) {
        // The prints follow the sag of the line. The square of the distance from 2.5 lifts the
        // outer ones: the first hangs at 226.75, the third at 256.75.
        const double x = 120 + i * 152, y = 232 + (i - 2.5) * (i - 2.5) * -5 + 26;
        // The turn is -4, 0 or 4 degrees in rotation, about the middle of the upper edge, so the
        // print swings from its peg. The sign at y + 51 is the middle of the dark field, which
        // starts at 8 and is 86 high.
        s.Add("<g transform=\"rotate(" + Number((i % 3 - 1) * 4) + " " + Number(x) + " " + Number(y) + ")\"><rect x=\"" + Number(x - 52) +
              "\" y=\"" + Number(y) + "\" width=\"104\" height=\"126\" fill=\"#ffd9c8\"/><rect x=\"" + Number(x - 44) + "\" y=\"" +
              Number(y + 8) + "\" width=\"88\" height=\"86\" fill=\"#6d3a42\"/>" +
              Sign(prints[i], x, y + 51, .58, {"white", "steel", true, 2}) + "<rect x=\"" + Number(x - 6) + "\" y=\"" + Number(y - 12) +
              "\" width=\"12\" height=\"24\" rx=\"3\" fill=\"#e0a05c\"/></g>");
    }
    s.Box(120, 690, 760, 26, "#8a4a3c", 6);
    s.Box(150, 714, 700, 130, "#5c2c2c", 4);
    for (int tray = 0; tray < 3; tray++) {
        s.Box(190 + tray * 220, 664, 180, 30, "#e8e0d8", 6);
        s.Box(200 + tray * 220, 670, 160, 12, "#ff8a7a", 6);
    }
    s.Thing("Camera", 860, 694, .8, {"iron"});
    s.Glow(500, 110, 560, "#ff3a2c", .6);
    // Turned by 180 degrees, so the bulb hangs head down from above.
    s.AddLight(Sign("Bulb", 500, 96, .6, {"red", "red", false, 2}, 180));
}

void Clinic(Scenery& s) {
    s.Room("#e6d3a6", "#8a5a34", "#a8764c", 650);
    s.Box(60, 150, 560, 470, "#8a5230", 6);
    // Eight rows of nine drawers just fill the cabinet: the last ends at 608 and 606, inside its
    // edges at 620. Knob and label both lie on the middle of a drawer, 27 units from its left
    // side.
    for (int row = 0; row < 8; row++)
        for (int drawer = 0; drawer < 9; drawer++) {
            s.Box(74 + drawer * 60, 164 + row * 56, 54, 50, "#c08a50", 3);
            s.Round(101 + drawer * 60, 194 + row * 56, 5, 5, "#f0d07a");
            s.Add("<rect x=\"" + Number(88 + drawer * 60) + "\" y=\"" + Number(170 + row * 56) +
                  "\" width=\"26\" height=\"13\" fill=\"#fff3da\"/>");
        }
    s.Box(700, 150, 230, 90, "#7a1f1a", 6);
    s.Write(815, 214, 52, "妙手");
    s.Window(720, 290, 190, 180);
    s.Box(60, 690, 620, 28, "#c48a56", 6);
    s.Box(80, 716, 580, 130, "#8a5230", 4);
    s.Thing("Scales", 170, 700, .9, {"gold"});
    s.Thing("TonicBottle", 320, 700, .8, {"brown"});
    s.Thing("Gourd", 430, 700, .75, {"orange"});
    s.Thing("Ginseng", 560, 700, .75);
    s.HangingLamp(420, 60);
    s.HangingLamp(820, 40, "#d9a441");
}

void Tailor(Scenery& s) {
    s.Room("#e8c9c0", "#8a4a54", "#9a6a50", 650);
    s.Line("M30 190H620", "#c79a3a", 10);
    const std::string_view cloths[] = {"red", "blue", "jade", "purple", "gold", "pink"};
    // Six shirts at steps of 96 go from 90 to 570 and stay under the rail, which ends at 620.
    for (int i = 0; i < 6; i++) s.Add(Sign("Shirt", 90 + i * 96, 280, 1.25, {cloths[i], "cream", false, 2.5}));
    for (int shelf = 0; shelf < 3; shelf++) {
        s.Box(680, 230 + shelf * 116, 300, 13, "#7a4a30", 2);
        const std::string_view rolls[] = {"#d5483a", "#2f9078", "#3f74c8", "#e6a22c", "#a05ab8", "#e88aa8"};
        for (int roll = 0; roll < 6; roll++) {
            // The colours move on by two with each shelf, so that no roll lies above one of its
            // own colour. A radius of 25 around 204 brings the rolls down to 229, right onto the
            // board at 230.
            s.Round(710 + roll * 47, 204 + shelf * 116, 23, 25, rolls[(roll + shelf * 2) % 6]);
            s.Round(710 + roll * 47, 204 + shelf * 116, 8, 9, "#fff0d6");
        }
    }
    s.Box(130, 690, 740, 28, "#c48a56", 6);
    s.Box(160, 716, 680, 130, "#8a4a34", 4);
    s.Thing("Scissors", 260, 700, .9, {"red"});
    s.Thing("Thimble", 400, 700, .5);
    s.Thing("Loom", 560, 700, 1, {"red"});
    s.Thing("Ruler", 760, 700, .8);
    s.HangingLamp(500, 380, "#d9a441");
}

void Shelves(Scenery& s, bool isCellar) {
    s.Room(isCellar ? "#55506a" : "#d9c49a", isCellar ? "#3f3a54" : "#7d5a3a", isCellar ? "#4f4858" : "#9a6a44", 650);
    const std::string_view books[] = {"#b3342a", "#2f7d6c", "#2f5a9c", "#c98a2c", "#7a4a9c", "#8a5a3c", "#e2d0a6"};
    // Two bookcases 370 wide, from -30 to 340 and from 660 to 1030, leave the middle free for the
    // arch or the window.
    for (const double x : {-30., 660.})
        for (int shelf = 0; shelf < 5; shelf++) {
            const double y = 200 + shelf * 100;
            // The case is drawn with the first shelf only; drawn again later it would cover the
            // books above.
            if (!shelf) s.Box(x, 100, 370, 550, "#6a4028", 4);
            // The dark niche is 88 high, which is the distance of 100 between shelves less the
            // board of 12. Books are at most about 80 high and so stay below the next board.
            s.Box(x + 12, y - 88, 346, 88, "#3a2218");
            // The step is taken at the end of the body, by the width of the book. As that is at
            // least 9 the loop ends, after some sixteen to thirty-two books. The last may start
            // just before the limit and still ends inside the case.
            for (double at = x + 16; at < x + 346;) {
                const double width = s.Any(9, 20), height = s.Any(54, 80);
                // Relies on Any staying below 7, since the seven colours end at index 6. The bound
                // has to change along with the list.
                s.Box(at, y - height, width, height, books[int(s.Any(0, 7))], 2);
                s.Add("<rect x=\"" + Number(at) + "\" y=\"" + Number(y - height + 10) + "\" width=\"" + Number(width) +
                      "\" height=\"4\" fill=\"#ffe7a8\" opacity=\".6\"/>");
                at += width + 1.5;
            }
            s.Box(x + 6, y, 358, 12, "#8f5d38");
        }
    if (isCellar) {
        // The dark arch comes before the papers, which are strewn across it and the wall beside
        // it.
        s.Shape("M400 650V330Q500 220 600 330V650Z", "#241c34");
        for (int paper = 0; paper < 20; paper++)
            s.Add(Sign("Paper", s.Any(340, 660), s.Any(120, 640), s.Any(.2, .4), {"red", "gold", false, 3}, s.Any(-40, 40)));
        s.Thing("Candle", 400, 720, .9);
        s.Thing("Candle", 620, 720, .9);
        // Each glow lies straight above the foot of its candle, 80 units higher, so the two have
        // to be moved together.
        s.Glow(400, 640, 240, "#ffc860", .6);
        s.Glow(620, 640, 240, "#ffc860", .6);
    } else {
        s.Window(390, 160, 220, 290);
        s.HangingLamp(500, 50);
        s.Thing("Ladder", 640, 660, 2.2, {"gold"});
    }
    // The table is the same for library and cellar and comes last, in front of the ladder or the
    // candles.
    s.Box(250, 730, 500, 26, "#c48a56", 6);
    s.Box(270, 754, 460, 110, "#7d4f34", 4);
    s.Thing("OpenBook", 420, 740, .8, {"jade"});
    s.Thing("Books", 600, 740, .7);
}
void Library(Scenery& s) { Shelves(s, false); }
void Cellar(Scenery& s) { Shelves(s, true); }

void Vault(Scenery& s) {
    s.Room("#4a5266", "#343a50", "#56505c", 650);
    // Every second row is shifted by 49, half of the 98 from brick to brick. The shifted rows
    // start at -69 and need all eleven bricks to reach 1003; with ten the wall would end at 905.
    for (int row = 0; row < 6; row++)
        for (int brick = 0; brick < 11; brick++)
            s.Add("<rect x=\"" + Number(brick * 98 - 20 - row % 2 * 49) + "\" y=\"" + Number(row * 86 + 6) +
                  "\" width=\"92\" height=\"80\" rx=\"4\" fill=\"#fff\" opacity=\".05\"/>");
    s.Thing("Abacus", 500, 650, 4.1, {"gold"});
    s.Thing("Safe", 90, 700, 1.5);
    s.Thing("Safe", 910, 700, 1.5);
    s.Thing("Coins", 240, 770, 1.2);
    s.Thing("MoneyBag", 790, 780, 1.2);
    s.HangingLamp(500, 70, "#d9a441");
}

void TramCar(Scenery& s) {
    s.Room("#5f8a78", "#3f6a5a", "#8a6a50", 640);
    for (int window = 0; window < 4; window++) s.Window(30 + window * 250, 150, 190, 240, "#d9b06a");
    s.Box(-20, 70, 1040, 14, "#d9d0b8", 6);
    // The straps begin at 80, within the rail that ends at 84, and stop at 126, where the ring of
    // radius 19 around 146 begins.
    for (int handle = 0; handle < 8; handle++)
        s.Add("<path d=\"M" + Number(60 + handle * 126) + " 80v46\" stroke=\"#e8dcc0\" stroke-width=\"6\"/><circle cx=\"" +
              Number(60 + handle * 126) + "\" cy=\"146\" r=\"19\" fill=\"none\" stroke=\"#f4ead2\" stroke-width=\"8\"/>");
    // Three benches at steps of 330. The slats lie on the back, which must be there first, and the
    // seat at 640 covers the lower end of the back.
    for (int seat = 0; seat < 3; seat++) {
        s.Box(60 + seat * 330, 520, 230, 130, "#a8683c", 12);
        for (int slat = 0; slat < 4; slat++) s.Box(70 + seat * 330, 534 + slat * 26, 210, 14, "#c98c52", 5);
        s.Box(50 + seat * 330, 640, 250, 34, "#c98c52", 8);
    }
    s.Glow(300, 60, 240, "#fff0b8", .5);
    s.Glow(760, 60, 240, "#fff0b8", .5);
}

void Cage(Scenery& s) {
    s.Room("#6a6672", "#55505e", "#6e6a72", 640);
    // The pillars are drawn before the net, so that it runs in front of them.
    for (const double x : {70., 330., 670., 930.}) {
        s.Box(x - 30, -400, 60, 1060, "#8d8890");
        s.Box(x - 30, 520, 60, 50, "#e6b43c");
    }
    std::string net;
    // The strands start far outside on the left because each one moves 400 to the right on its
    // way. The one from -400 reaches 0 only at the other edge, and without such strands the left
    // corners would stay empty.
    for (int i = -10; i < 30; i++) net += "M" + Number(i * 50) + " 240l400 420M" + Number(i * 50) + " 660l400-420";
    // The clip cuts off what the strands have too much at both sides. Its id holds for the whole
    // SVG, so nothing else in the same picture may be called net.
    s.Add("<clipPath id=\"net\"><rect x=\"-20\" y=\"240\" width=\"1040\" height=\"420\"/></clipPath><g clip-path=\"url(#net)\"><path d=\"" +
          net + "\" stroke=\"#c4c8d2\" stroke-width=\"3\" opacity=\".6\"/></g>");
    s.Line("M-20 240H1020M-20 660H1020", "#d0d4dc", 9);
    for (const double x : {200., 500., 800.}) {
        s.AddLight("<rect x=\"" + Number(x - 90) + "\" y=\"30\" width=\"180\" height=\"16\" rx=\"8\" fill=\"#fffef0\"/>");
        s.Glow(x, 40, 320, "#f4fbff", .55);
    }
}

}  // namespace

// A function above can be reached only through its entry here, under exactly the name that a Scene
// gives as its Place. That name need not be the function's: tram leads to TramCar.
std::span<const Place> PlacesInside() {
    // Static, because the span that is returned only points at the array and would outlive a local
    // one.
    static const Place places[] = {
        {"office", Office},   {"trading", Trading},   {"building", Building},   {"accounts", Accounts}, {"design", Design},
        {"finance", Finance}, {"shipping", Shipping}, {"garage", Garage},       {"pantry", Pantry},     {"boss", Boss},
        {"lift", Lift},       {"hall", Hall},         {"warehouse", Warehouse}, {"hospital", Hospital}, {"home1", Home1},
        {"home2", Home2},     {"home3", Home3},       {"home4", Home4},         {"home5", Home5},       {"stairwell", Stairwell},
        {"studio", Studio},   {"darkroom", Darkroom}, {"clinic", Clinic},       {"tailor", Tailor},     {"library", Library},
        {"cellar", Cellar},   {"vault", Vault},       {"tram", TramCar},        {"cage", Cage},
    };
    return places;
}

// The lists are searched in turn and the first match wins, so a name in both would always give the
// outside place. The function draws straight into the given Scenery, which should hold nothing yet
// that the place must not cover.
void BuildPlace(Scenery& scenery, std::string_view name) {
    for (const std::span<const Place> places : {PlacesOutside(), PlacesInside()})
        for (const Place& place : places)
            if (place.Name == name) {
                place.Build(scenery);
                // Comes once the place is complete and before Compose adds the parts of the scene,
                // so the Scenery can tell the two apart.
                scenery.EndPlace();
                return;
            }
    // Reached only if neither list has the name, before anything has been drawn. The message
    // carries the name, which helps to find a misspelt Scene.
    throw std::runtime_error("No place " + std::string(name));
}

}  // namespace making
