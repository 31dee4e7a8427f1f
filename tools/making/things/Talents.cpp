/*
 * Turns a fixed list of icons into SVG medallions, one PNG path and one SVG text for each entry.
 * Kind and cost come from the Talent table, are gathered by sprite id, and then pick the plate's
 * colour and the rim's metal. Nothing is rendered here: the results are appended to the caller's
 * list.
 */
#include "Icons.h"

namespace making {

namespace {

const Icon kTalents[] = {
    {101, "IceCream", "pink"},
    {102, "Abacus", "red"},
    {103, "Crates"},
    {104, "PunchClock"},
    {105, "Handshake", "blue", "red"},
    {106, "Dog"},
    {107, "Smile", "gold"},
    {108, "StepPrints", "wood"},
    {201, "Fist", "red"},
    {202, "FingerTap", "purple"},
    {203, "Kick", "red"},
    {204, "Cleaver", "wood"},
    {205, "Staff", "red"},
    {206, "Dart", "red"},
    {207, "Qi", "jade"},
    {208, "Punch", "red"},
    {209, "Shield", "steel", "iron"},
    {210, "Wind", "jade"},
    {301, "MoonSleep", "gold", "gold", "Book", "red"},
    {302, "Abacus", "gold"},
    {303, "Brush"},
    {304, "Whistle", "red"},
    {305, "RunShoes", "red"},
    {306, "ReportCard"},
    {307, "Magazine", "red", "gold", "Fist", "red"},
    {401, "StampMail", "blue"},
    {402, "PiggyBank", "pink"},
    {403, "Chopsticks"},
    {404, "MoonSleep"},
    {405, "OperaMask", "red"},
    {406, "Laugh"},
    {407, "Sunrise"},
    {408, "SmileGreat", "gold"},
    {9011, "Ox", "brown"},
    {9012, "Ox", "red"},
    {9013, "Ox", "iron"},
    {9021, "Ruler", "gold"},
    {9022, "Needle", "pink"},
    {9023, "Scissors", "red"},
    {9031, "Steamer"},
    {9032, "LunchTower"},
    {9033, "Dragonboat", "red"},
    {9041, "Letter"},
    {9042, "WingedShoe", "blue"},
    {9043, "Bird", "blue"},
    {9051, "Book", "jade"},
    {9052, "OpenBook", "jade"},
    {9053, "Books"},
    {9061, "Coin"},
    {9062, "Coins"},
    {9063, "Abacus", "gold"},
};

// By kind: of the character, from work, from school, from fighting, from leisure.
const char* const kKinds[] = {"gold", "purple", "orange", "blue", "red", "jade"};

// A round plate in the colour of the kind; its rim is bronze, silver or gold, by what the talent costs.
std::string Medallion(const Icon& icon, const char* kind, int rank) {
    // Rank 3 and above gets gold, exactly 2 steel, and anything lower wood, so a zero or negative
    // rank is fine.
    const char* rim = rank >= 3 ? "gold" : rank == 2 ? "steel" : "wood";
    std::string plate = "<ellipse cx=\"64\" cy=\"69\" rx=\"60\" ry=\"58\" fill=\"#2a1024\" opacity=\".35\"/>" +
                        Paint("a o 64 64 58; a- o 64 64 51; b o 64 64 48", {rim, kind, false, 3}) + "<g fill=\"#fff\" opacity=\".13\">";
    // Eight faint rays, one every 45 degrees from 0 to 315, turned about the plate's centre at 64,
    // 64.
    for (int angle = 0; angle < 360; angle += 45)
        plate += "<path d=\"M64 64L55 18Q64 14 73 18Z\" transform=\"rotate(" + std::to_string(angle) + " 64 64)\"/>";
    // SVG paints in the order of its text, so the figure has to come last to lie above the rays
    // and the gloss.
    return plate + "</g><path d=\"M24 46A44 44 0 0 1 104 46 70 50 0 0 0 24 46Z\" fill=\"#fff\" opacity=\".25\"/>" + Figure(icon, .64);
}

}  // namespace

void DrawTalents(Drawings& drawings, const std::filesystem::path& content) {
    std::map<int, std::pair<int, int>> kinds;
    // An empty cost counts as 0, but an empty id or kind makes stoi throw, which ends the drawing.
    // When an id comes twice, the later row wins.
    for (const std::vector<std::string>& row : ReadTable(content, "Talent", {"SpriteID", "TalentType2", "TalentCost"}))
        kinds[std::stoi(row[0])] = {std::stoi(row[1]), row[2].empty() ? 0 : std::stoi(row[2])};
    for (const Icon& icon : kTalents) {
        // An id without a row gets a zero pair from the map's operator[], so it is still drawn,
        // with the first kind's colour and a wood rim.
        const auto [kind, cost] = kinds[icon.Id];
        // Ids above 9000 carry their rank in the last digit: 9013 gives 3, a gold rim. Others go
        // by cost: a cost of 3 gives rank 2, a steel rim.
        const int rank = icon.Id > 9000 ? icon.Id % 10 : cost - 1;
        drawings.push_back({"pictures/TalentIcons/" + std::to_string(icon.Id) + ".png", Svg(144, Medallion(icon, kKinds[kind % 6], rank))});
    }
}

}  // namespace making
