/*
 * Draws the pictures of items, which share one folder and one shadow. Plain items come from kItems
 * as a Figure. Each keepsake becomes a jade splinter through Chip, and each character two tickets
 * through Ticket, with one star and with three. The ids of these are worked out from the id of the
 * character, so DrawItems adds an offset to keep the three kinds apart.
 */
#include "Icons.h"

namespace making {

namespace {

// The ids are used as they stand for the file names, so they must keep clear of the numbers worked
// out for chips, 21001 to 21006, and for tickets, from 8011001 on. Colours left out fall back to
// red and gold, and an emblem can be given only after both colours.
const Icon kItems[] = {
    {101, "Pill", "red"},
    {102, "Pill", "steel", "cream"},
    {103, "Sachet", "green", "gold", "Monkey"},
    {104, "BalmJar", "blue", "gold"},
    {105, "RiceCake"},
    {106, "Gourd", "orange"},
    {111, "TeaBowl", "jade"},
    {112, "Teapot", "jade"},
    {201, "PineappleBun"},
    {202, "MilkTea"},
    {203, "Noodles"},
    {204, "FriedNoodles"},
    {205, "FishBalls"},
    {206, "Cookies"},
    {207, "LunchTower"},
    {208, "SoupPot"},
    {209, "Steamer"},
    {231, "Palmbeach"},
    {241, "Certificate"},
    {261, "Talisman", "red"},
    {281, "Note"},
    {301, "BlankPaper"},
    {302, "Letter"},
    {303, "Pants"},
    {304, "Clock", "red"},
    {305, "BalmJar", "jade", "green"},
    {306, "Record", "red"},
    {307, "Corsage", "pink"},
    {308, "Cassette", "orange"},
    {309, "Talisman"},
    {310, "Pen", "blue"},
    {311, "RedPacket"},
    {312, "RedPackets"},
    {401, "TonicBottle", "brown"},
    {402, "Sachet", "blue"},
    {403, "BigPill", "jade"},
    {404, "TeaBowl", "purple", "cream"},
    {405, "MedicineBox"},
    {461, "FirstAid"},
    {462, "Gourd", "purple"},
    {463, "Pill", "orange", "red"},
    {464, "Ginseng"},
    {501, "Book", "red", "gold", "Fist", "gold"},
    {502, "Book", "purple", "gold", "Abacus", "red"},
    {503, "Book", "orange", "cream", "Boot", "brown"},
    {504, "Book", "ink", "pink", "Sword", "pink"},
    {505, "Book", "jade", "gold", "Spear", "red"},
    {506, "Book", "pink", "white", "NameCard", "red"},
    {507, "Book", "night", "sun", "DarkBulb", "gold"},
    {508, "Book", "gold", "red", "Bell", "gold"},
    {511, "Scripture", "jade", "gold", "Coins", "gold"},
    {512, "Scripture", "blue", "gold", "SunMoon", "gold"},
    {513, "Scripture", "red", "gold", "Boss", "gold"},
    {514, "Scripture", "purple", "gold", "Tongue", "gold"},
    {521, "Scripture", "wood", "gold", "Boot", "wood"},
    {522, "Scripture", "green", "gold", "Barbell", "red"},
    {19994, "Token"},
    {19996, "PocketWatch"},
    {19997, "IcedTea"},
    {19998, "Token", "jade"},
    {19999, "Certificate"},
};

// What each character of the player is known by.
const Icon kCharacters[] = {
    {1001, "Fist", "red"},        {1002, "Scissors", "pink"}, {1003, "Drum", "orange"},
    {1004, "WingedShoe", "blue"}, {1005, "OpenBook", "jade"}, {1006, "Abacus", "purple"},
};
// Same ids and same first colours as kCharacters, line by line, so that the splinter and the
// tickets of one character match. Keep both tables in step when a character is added or
// recoloured.
const Icon kKeepsakes[] = {
    {1001, "Handwrap", "red"}, {1002, "Thimble", "pink"},     {1003, "BrokenDrumstick", "orange"},
    {1004, "Sole", "blue"},    {1005, "LibraryCard", "jade"}, {1006, "Bead", "purple"},
};

// Must come before the shapes of the item in the SVG, as what comes later is painted over it.
constexpr char kShadow[] = "<ellipse cx=\"64\" cy=\"119\" rx=\"40\" ry=\"7\" fill=\"#2a1024\" opacity=\".28\"/>";

// A splinter of jade with a keepsake in it.
std::string Chip(const Icon& keepsake) {
    const Look look{keepsake.A, "gold"};
    // The compiler joins the pieces of the text without adding anything between them, so the blank
    // at the end of the first piece has to stay: it parts the 92 from the 78 of the same outline.
    // The keepsake comes after the facets, to lie on top of them.
    return Paint(
               "a M58 4L108 22 122 74 84 124 24 112 6 54Z; a+ M58 4L108 22 66 30Z; a+.55 M58 4L66 30 30 54 6 54Z; a-.5 M122 74L84 124 92 "
               "78Z; a-.35 M24 112L84 124 92 78 36 84Z",
               look) +
           Sign(keepsake.Sign, 63, 64, .56, {keepsake.A, "gold", false, 6});
}

// A ticket with the sign of a character and as many stars as it is worth.
std::string Ticket(const Icon& character, int stars) {
    // Opens a group that leans the whole ticket by 8 degrees about the middle of the square. The
    // shadow is put in front by DrawItems, outside this group, and so stays level.
    std::string ticket = "<g transform=\"rotate(-8 64 64)\">" +
                         Paint(
                             "a M4 22H124V48A13 13 0 0 0 124 74V106H4V74A13 13 0 0 0 4 48Z; gold l 2.5 M12 30H116V42; gold l 2.5 M12 "
                             "98H116V82; gold l 2.5 M12 98V82; "
                             "gold l 2.5 M12 30V42; cream b 32 32 64 46 5",
                             {character.A, "gold"}) +
                         Sign(character.Sign, 64, 55, .4, {character.A, "gold", false, 6});
    // Spreads the stars 22 units apart about the middle, 64. One star stands at 64, three stand at
    // 42, 64 and 86. The 2. makes the division one of fractions, so an even number would be
    // centred too: two stars would stand at 53 and 75.
    for (int i = 0; i < stars; i++) ticket += Sign("Star", 64 + (i - (stars - 1) / 2.) * 22, 90, .17, {"gold", "gold", false, 12});
    // Closes the group opened at the start; without it the SVG would not be well formed.
    return ticket + "</g>";
}

}  // namespace

void DrawItems(Drawings& drawings) {
    // The one place that builds the path and size of an item, so the three kinds below can't
    // differ in either. It holds drawings by reference and appends to the caller's list.
    const auto add = [&](int id, const std::string& shapes) {
        drawings.push_back({"pictures/ItemIcons/" + std::to_string(id) + ".png", Svg(168, kShadow + shapes)});
    };
    for (const Icon& item : kItems) add(item.Id, Figure(item, .92, 64, 62));
    // Keepsake 1001 becomes item 21001, above the highest id of kItems, 19999.
    for (const Icon& keepsake : kKeepsakes) add(20000 + keepsake.Id, Chip(keepsake));
    // The number of stars goes into the fifth digit from the right: character 1001 gives 8011001
    // with one star and 8031001 with three. The last four digits remain the id of the character.
    for (const Icon& character : kCharacters)
        for (const int stars : {1, 3}) add(8000000 + stars * 10000 + character.Id, Ticket(character, stars));
}

}  // namespace making
