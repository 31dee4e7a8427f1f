/*
 * Draws things owned, regions, the graded values of a day and the departments of a guild. Each
 * Draw function walks its own tables and appends a Drawing for each picture, at a size of its own.
 * Possessions and regions are a Figure over a shadow, and departments are a Figure set into the
 * house that Room paints. The marks go to Sign directly, because their size and material follow
 * from the grade and not from an Icon.
 */
#include "Icons.h"

namespace making {

namespace {

// Books of the stall and things at home; the first two stand in for those without a picture.
const Icon kPossessions[] = {
    {3, "Box", "red"},
    {4, "Book", "wood"},
    {101, "Newspaper"},
    {102, "Magazine", "red", "gold", "Fist", "red"},
    {103, "Magazine", "green", "cream", "SoupPot", "red"},
    {104, "Magazine", "jade", "gold", "Trophy", "gold"},
    {201, "Book", "blue", "gold", "Typewriter", "red"},
    {202, "Book", "orange", "gold", "Handshake", "blue"},
    {203, "Book", "iron", "gold", "PunchClock", "red"},
    {204, "Book", "brown", "gold", "Bone", "red"},
    {301, "Book", "purple", "gold", "Sword", "red"},
    {302, "Book", "ink", "gold", "House", "gold"},
    {303, "Book", "pink", "gold", "Claw", "red"},
    {401, "Scripture", "wood", "gold", "Teapot", "red"},
    {402, "Scripture", "blue", "gold", "StepPrints", "blue"},
    {403, "Scripture", "jade", "gold", "Drips", "blue"},
    {501, "Cards"},
    {502, "Newspaper", "red", "gold", "Wind", "blue"},
    {11, "House", "cream"},
    {12, "Dummy"},
    {13, "Bed", "blue"},
    {14, "Cushion", "pink"},
    {15, "Desk"},
    {21, "Barbell", "red"},
    {22, "TonicBottle", "brown"},
    {23, "SkippingRope", "red"},
    {24, "GoBoard"},
    {25, "LuckyCat"},
    {26, "Sofa", "brown"},
    {31, "StoneLock"},
    {32, "Ginseng"},
    {33, "Cat"},
    {34, "Piano"},
    {35, "Television"},
    {51, "House", "sun"},
    {52, "Sandbag", "red"},
    {53, "Mirror", "red"},
    {54, "Incense"},
    {55, "Books"},
    {61, "Washline"},
    {62, "PlumPosts"},
    {63, "Target"},
    {64, "Cushion", "jade"},
    {65, "Typewriter"},
    {71, "Building", "brown"},
    {72, "Barbell", "jade"},
    {73, "BoxingGlove", "red"},
    {74, "Meditate", "blue"},
    {75, "Door", "brown"},
    {81, "Skyscraper"},
    {82, "CrossedSwords"},
    {83, "Stage"},
    {84, "Rain", "steel"},
    {85, "Temple"},
};

// By the number of the region.
const Icon kRegions[] = {
    {1, "WalledCity", "brown"},
    {2, "Skyscraper"},
    {3, "Containers"},
    {4, "NeonStreet"},
    {5, "Riverbike", "red"},
    {6, "FleaMarket", "red"},
    {7, "Factory", "brown"},
    {8, "Village", "brown"},
    {9, "DriedSea"},
    {10, "Temple"},
    {11, "Lighthouse"},
    {12, "FortuneTent", "red"},
    {13, "Golf"},
    {14, "RiverBoat"},
    {15, "DeptStore", "cream"},
    {16, "MistHouse"},
};

// The five values of a day in five grades, from poor to splendid.
struct Mark {
    // Goes into the file name between mark_ and the grade, so changing it renames five pictures.
    const char* Name;
    // From the poorest grade to the best; place 0 is the one that the file name calls 1.
    const char* Signs[5];
};
// Write all five signs for each value, even where they repeat. A shorter list would compile, but
// leave null pointers in the last places, and DrawMarks passes each place on to Sign.
const Mark kMarks[] = {
    {"performance", {"ChartDown", "ChartDown", "Medal", "Medal", "Trophy"}}, {"encounter", {"Cloud", "Cloud", "Clover", "Clover", "Star"}},
    {"mood", {"FaceCry", "FaceSad", "FaceFlat", "Smile", "SmileGreat"}},     {"spirit", {"Flame", "Flame", "Flame", "Flame", "Flame"}},
    {"health", {"HeartBroken", "Heart", "Heart", "Heart", "HeartBeat"}},
};
// Read with the same index as the signs of a Mark, so the third grade of mood is FaceFlat in jade.
// Both lists must stay five long and in the same order, from poor to splendid.
const char* const kGrades[] = {"iron", "blue", "jade", "orange", "gold"};

const Icon kDepartments[] = {
    {101, "Building", "red"},
    {110, "RoundTable", "red"},
    {120, "Folder", "gold", "red"},
    {130, "Badge", "red"},
    {140, "Megaphone", "red"},
    {160, "Gift", "red"},
    {210, "ShopBag", "red"},
    {211, "Box", "red"},
    {212, "Briefcase", "brown"},
    {213, "Chart"},
    {214, "Handshake", "blue", "red"},
    {230, "Abacus", "red"},
    {231, "Safe"},
    {250, "Newspaper"},
    {270, "Target"},
    {310, "Shield", "blue"},
    {320, "Tools", "red"},
    {330, "Clipboard"},
    {401, "Cart", "red"},
    {402, "Flask", "jade"},
    {403, "Gear", "blue"},
    {501, "Crates"},
    {502, "MedicineBox"},
    {503, "Gourd", "purple"},
    {610, "CrossedSwords", "red"},
    {620, "Hands", "pink"},
    {630, "Television"},
    {631, "Barbell", "red"},
    {632, "Track"},
    {633, "Ring", "red"},
    {634, "Stage", "gold"},
    {710, "Pool"},
    {720, "Books"},
    {730, "Flowers"},
    {740, "BoxingGlove", "red"},
    {750, "Basketball"},
    {760, "Badminton"},
    {770, "Snooker"},
    {780, "Belt"},
    {790, "Kendo"},
};

// A plate with a roof, the rooms of one house.
std::string Room(const Icon& icon) {
    // The number alone decides the colour of the house: ids from 600 on get jade, those below get
    // red, so 503 is red and 610 is jade. A new department has to be numbered with this in mind.
    const bool isForPlay = icon.Id >= 600;
    // Painted from back to front: the walls, the roof, a pale circle that sets the sign off from
    // the walls, and the figure. Circle and figure share the middle 64, 78, lower than that of the
    // square, since the roof takes the top. The pieces of text are joined without anything between
    // them, so the blank after the 7 must stay, or the last two numbers of that box would run
    // together as 73.
    return Paint(
               "wood b 12 30 104 92 8; b b 18 36 92 80 5; a M4 34C16 30 20 20 24 8H104C108 20 112 30 124 34L118 42H10Z; gold b 22 4 84 7 "
               "3; gold l 2.500 M14 36H114",
               {isForPlay ? "jade" : "red", "cream", false, 3}) +
           "<circle cx=\"64\" cy=\"78\" r=\"36\" fill=\"#fff\" opacity=\".6\"/>" + Figure(icon, .58, 64, 78);
}

}  // namespace

void DrawPossessions(Drawings& drawings) {
    // Books and things at home share one folder and one run of ids, so an id must be unique in the
    // whole table: 11 is a House, 101 a Newspaper. The shadow is written first, to lie under the
    // figure.
    for (const Icon& icon : kPossessions)
        drawings.push_back(
            {"pictures/PlaceHolder/TempResources/Test" + std::to_string(icon.Id) + ".png",
             Svg(192, "<ellipse cx=\"64\" cy=\"119\" rx=\"42\" ry=\"7\" fill=\"#2a1024\" opacity=\".28\"/>" + Figure(icon, .92, 64, 62))});
}

void DrawMarks(Drawings& drawings) {
    // Regions are drawn at 256 pixels, twice the size of the marks below, and on a wider shadow
    // than possessions get, 58 units to each side and not 42.
    for (const Icon& icon : kRegions)
        drawings.push_back(
            {"pictures/RegionIcons/" + std::to_string(icon.Id) + ".png",
             Svg(256, "<ellipse cx=\"64\" cy=\"116\" rx=\"58\" ry=\"10\" fill=\"#1d2a14\" opacity=\".35\"/>" + Figure(icon, .92, 64, 62))});
    // Gives 25 pictures, five grades for each of the five values. The first of health is
    // HeartBroken in iron at scale .72, stored as mark_health1.png.
    for (const Mark& mark : kMarks)
        for (int grade = 0; grade < 5; grade++) {
            // The scale grows from .72 for the poorest grade to .92 for the best. Values that
            // repeat a sign, as spirit repeats Flame in all five places, still differ from grade
            // to grade in size and in the material taken from kGrades.
            std::string shapes = Sign(mark.Signs[grade], 64, 64, .72 + .05 * grade, {kGrades[grade], "cream", false, 5});
            // The best grade alone gets a glow and sparkles. The glow is put before the sign in
            // the text, so that it lies behind it, and the sparkles after it, so that they lie on
            // top, at the upper right.
            if (grade == 4)
                shapes = "<circle cx=\"64\" cy=\"64\" r=\"64\" fill=\"url(#glow)\"/>" + shapes +
                         Sign("Sparkles", 104, 26, .3, {"sun", "sun", false, 8});
            // Grades count from 0 in the tables but from 1 in the file names, so the best mood is
            // mark_mood5.png. The sum begins with a std::string because two char pointers can't be
            // added.
            drawings.push_back(
                {std::string("pictures/IndexIcons/mark_") + mark.Name + std::to_string(grade + 1) + ".png", Svg(128, shapes)});
        }
}

void DrawGuild(Drawings& drawings) {
    // The outer square is 128 units as elsewhere, and Room fills it down to the floor, so no
    // shadow is added here.
    for (const Icon& icon : kDepartments)
        drawings.push_back({"pictures/GuildMode/Departments/" + std::to_string(icon.Id) + ".png", Svg(160, Room(icon))});
}

}  // namespace making
