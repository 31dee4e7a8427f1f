/*
 * Turns three tables into pictures: the states of a fighter or a day, the actions of a day and the
 * tournaments. Each Draw function appends one Drawing for each line of its tables to the list it
 * is given, with a path made from the id and a whole SVG from Svg. States are a bare white sign,
 * while actions and tournaments go through Plate, which picks two colours by a number and sets the
 * Figure on a rounded plate. For an action that number is its id, for a tournament it is written
 * beside the icon.
 */
#include "Icons.h"

namespace making {

namespace {

// White, because the game tints them by what they do to a fighter. The first are of battles, those from 21 of days.
const Icon kStatuses[] = {
    {1, "ArrowDown"},  {2, "ArrowUp"},   {3, "Dizzy"},      {4, "Eye"},        {5, "Crack"},      {6, "Shield"},    {7, "Knee"},
    {8, "Wind"},       {9, "Counter"},   {10, "Qi"},        {11, "Drop"},      {12, "Heart"},     {13, "Sparkles"}, {14, "Skull"},
    {15, "Cycle"},     {16, "Deflate"},  {17, "Lock"},      {21, "Sneeze"},    {22, "Smile"},     {23, "Syringe"},  {24, "Speech"},
    {25, "Clover"},    {26, "Cat"},      {27, "Gossip"},    {28, "Palmbeach"}, {29, "Calendar"},  {30, "Clock"},    {31, "Lotus"},
    {32, "Lifebuoy"},  {33, "BackPain"}, {34, "Fist"},      {35, "OpenBook"},  {36, "Barbell"},   {37, "Letter"},   {38, "Bulb"},
    {39, "Briefcase"}, {40, "Door"},     {41, "SleepyEye"}, {42, "Lantern"},   {43, "Handshake"}, {44, "LunchBox"}, {45, "Clipboard"},
    {46, "MoonSleep"}, {47, "ChartUp"},  {48, "Gear"},      {49, "Ship"},
};

// What a day can be spent on. The thousands tell the colour of the plate.
const Icon kActions[] = {
    {101, "Crates"},
    {102, "Scooter", "red"},
    {111, "Typewriter", "jade"},
    {112, "Ledger"},
    {121, "Megaphone", "red"},
    {122, "Shirt", "pink"},
    {131, "Ship"},
    {132, "Chart"},
    {141, "Steamer"},
    {142, "Briefcase", "brown"},
    {151, "RoundTable", "blue"},
    {152, "Badge", "red"},
    {161, "MoonSleep", "gold", "gold", "Typewriter", "jade"},
    {162, "Telephone", "red"},
    {201, "Toilet"},
    {202, "Telephone", "jade"},
    {203, "MilkTea"},
    {204, "Pigeon"},
    {205, "OpenBook", "red"},
    {206, "Folder", "gold", "red"},
    {301, "Gossip"},
    {302, "RiceRoll"},
    {303, "Lottery", "red"},
    {304, "Bowling"},
    {305, "ShortHand"},
    {306, "Microphone", "red"},
    {401, "PunchClock"},
    {402, "Meditate", "jade"},
    {403, "Pen", "blue"},
    {404, "Pillow"},
    {405, "FanMachine", "blue"},
    {501, "House", "cream"},
    {502, "Tooth"},
    {503, "Rain", "steel"},
    {504, "Door", "wood"},
    {801, "Bathtub"},
    {802, "Television"},
    {803, "Lantern"},
    {804, "Sunrise"},
    {805, "SoupPot"},
    {806, "Teapot", "jade"},
    {807, "HotPipe"},
    {911, "Dummy"},
    {912, "Barbell", "red"},
    {913, "Scripture", "blue"},
    {921, "Trophy", "gold"},
    {922, "BoxingGlove", "red"},
    {923, "Medal", "red"},
    {1111, "Calendar", "red"},
};

// What a tournament is known for. Their plates tell how hard it is, as those of actions tell their kind.
struct Tournament {
    Icon What;
    // On the same scale as the ids of kActions, because both go to Plate as its kind: 800 gives
    // the green of the actions 801 to 807.
    int Plate;
};
// The ids 1 to 10 would all land on the first plate, so the kind is written out. Fields are filled
// in order, so Mountain has to name jade and gold before it can name its emblem.
const Tournament kTournaments[] = {
    {{1, "Trophy", "wood"}, 800},  {{2, "BoxingGlove", "red"}, 300}, {{3, "Mountain", "jade", "gold", "CrossedSwords", "steel"}, 500},
    {{4, "Whistle", "gold"}, 800}, {{5, "Calendar", "red"}, 100},    {{6, "Handshake", "gold"}, 100},
    {{7, "Lantern", "red"}, 300},  {{8, "Tie", "red"}, 200},         {{9, "Ring", "red"}, 200},
    {{10, "Fist", "orange"}, 400},
};

struct PlateColour {
    // The highest kind that still gets this plate, itself included: 299 stops at the second line,
    // 300 goes on to the third.
    int UpTo;
    const char *Light, *Deep;
};
// Must rise by UpTo, since Plate takes the first line that reaches its kind. No line ends between
// 599 and 899, so kinds from 600 to 899 share one green. The last line ends the search for
// whatever is above 899, up to 9999.
const PlateColour kPlates[] = {{199, "#8fc4f4", "#2f5db4"}, {299, "#ffd48a", "#d6802c"}, {399, "#ffb3bd", "#c44a68"},
                               {499, "#a5e6d0", "#248a74"}, {599, "#cbb5f2", "#5d44a6"}, {899, "#c9e79a", "#4f9040"},
                               {9999, "#f2dcb0", "#a87a3e"}};

// Walks kPlates until UpTo is no longer below the kind. For action 161 the first line, 199, fits
// at once; 807 passes five lines and stops at 899; 1111 passes six and stops at 9999. The kind
// must not be above 9999, since the loop has no other end.
std::string Plate(const Icon& icon, int kind) {
    const PlateColour* colour = kPlates;
    while (kind > colour->UpTo) colour++;
    // SVG paints in the order of the text: two dark squares four units apart make the rim and its
    // thicker lower edge, then come the cream frame, the gradient, two faint circles and the
    // figure. The circle at 26, 112 with radius 44 would reach down to 156, so the clip cuts it
    // off. The ids p and i hold for the whole SVG, so nothing else in it may use them. The figure
    // stands at 64, 62 because that is the middle of the gradient square: 11 + 53 and 9 + 53.
    return std::string("<defs><linearGradient id=\"p\" x2=\"0\" y2=\"1\"><stop offset=\"0\" stop-color=\"") + colour->Light +
           "\"/><stop offset=\"1\" stop-color=\"" + colour->Deep +
           "\"/></linearGradient><clipPath id=\"i\"><rect x=\"8\" y=\"6\" width=\"112\" height=\"112\" rx=\"22\"/></clipPath></defs>"
           "<rect x=\"4\" y=\"6\" width=\"120\" height=\"120\" rx=\"27\" fill=\"#35192b\"/><rect x=\"4\" y=\"2\" width=\"120\" "
           "height=\"120\" rx=\"27\" fill=\"#35192b\"/>"
           "<rect x=\"7\" y=\"5\" width=\"114\" height=\"114\" rx=\"24\" fill=\"#fff6df\"/><rect x=\"11\" y=\"9\" width=\"106\" "
           "height=\"106\" rx=\"20\" fill=\"url(#p)\"/>"
           "<g clip-path=\"url(#i)\"><circle cx=\"26\" cy=\"112\" r=\"44\" fill=\"#fff\" opacity=\".13\"/><circle cx=\"108\" cy=\"22\" "
           "r=\"34\" fill=\"#fff\" opacity=\".16\"/></g>" +
           Figure(icon, .7, 64, 62);
}

}  // namespace

// Goes to Sign directly and not through Figure, so colours or an emblem written into kStatuses
// would have no effect. The id names the file and must stay unique in the table, or two drawings
// would get the same path.
void DrawStatuses(Drawings& drawings) {
    for (const Icon& icon : kStatuses)
        drawings.push_back({"pictures/BattleStatusIcons/" + std::to_string(icon.Id) + ".png",
                            Svg(112, Sign(icon.Sign, 64, 64, .92, {"white", "steel", true, 6}))});
}

void DrawActions(Drawings& drawings) {
    // The id serves twice, as the name of the file and as the kind of the plate. A new action thus
    // gets its colour from its number: 206 the orange that ends at 299, 306 the pink that ends at
    // 399.
    for (const Icon& icon : kActions)
        drawings.push_back({"pictures/ActionIcon/" + std::to_string(icon.Id) + ".png", Svg(168, Plate(icon, icon.Id))});
    // Tournaments have a folder of their own, so their ids need to differ only among themselves.
    for (const auto& [icon, plate] : kTournaments)
        drawings.push_back({"pictures/Tournaments/" + std::to_string(icon.Id) + ".png", Svg(168, Plate(icon, plate))});
}

}  // namespace making
