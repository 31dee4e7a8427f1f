/*
 * Builds the pictures of the combat skills as SVG text and adds them to the list of drawings, each
 * with the path it is to have. DrawSkills first reads style and rank from the content tables into
 * two maps keyed by sprite id, then goes through the icon lists and has Card paint one square per
 * entry. The maps must be full before the first card is made, because the cards look their colours
 * and rim up there. A second pass reads the strikes again for each language and has Banner write
 * their names.
 */
#include "Icons.h"

namespace making {

namespace {

// The id does two jobs: it is the key under which DrawSkills finds style and rank, and it becomes
// the file name, so 20011 ends up as 20011.jpg. An id used twice, here or in the other two lists,
// would give two drawings with the same path.
const Icon kStrikes[] = {
    {20011, "Badge", "red"},       {20101, "Punch", "red"},      {20102, "PunchClock", "red"},   {20103, "Stamp", "red"},
    {20104, "Briefcase", "brown"}, {20105, "FireFist", "red"},   {20201, "Stapler", "red"},      {20202, "FingerTap", "purple"},
    {20203, "Telephone", "red"},   {20204, "Abacus", "red"},     {20301, "Bus", "red"},          {20302, "Stairs", "red"},
    {20303, "Invoices", "red"},    {20304, "Kick", "red"},       {20401, "Scissors", "red"},     {20402, "RoastGoose", "red"},
    {20403, "Slash", "red"},       {20404, "NeonSign", "red"},   {20501, "Mop", "red"},          {20502, "Washline", "red", "gold"},
    {20503, "CarryPole", "wood"},  {20504, "Dragonboat", "red"}, {20601, "PaperClip", "red"},    {20602, "Seal", "red"},
    {20603, "Bead", "red"},        {20604, "Cards", "red"},      {20701, "AirCon", "blue"},      {20702, "TeaBowl", "jade"},
    {20703, "Carbon", "blue"},     {20704, "DarkBulb", "gold"},  {20705, "Gavel", "red"},        {20801, "Teapot", "red"},
    {20802, "PineappleBun"},       {20803, "Tie", "red"},        {20804, "Shutter", "red"},      {20805, "StepPrints", "blue"},
    {20806, "Door", "wood"},       {20807, "Brokenbowl"},        {20808, "Bell", "gold", "red"}, {20809, "Cleaver", "wood"},
};

const Icon kTechniques[] = {
    {30001, "Desk", "wood"},    {30002, "BusHandle", "red"},     {30003, "Belly", "jade"}, {30004, "Crates", "wood"},
    {30005, "Wind", "jade"},    {30006, "Basketball", "orange"}, {30007, "Face", "red"},   {30008, "Umbrella", "ink"},
    {30009, "Lift", "red"},     {30101, "Fist", "red"},          {30102, "Flame", "red"},  {30103, "Shockwave", "blue"},
    {30201, "Claw", "red"},     {30202, "Palm", "purple"},       {30203, "Key", "gold"},   {30301, "Stairs", "red"},
    {30302, "Boot", "brown"},   {30303, "RunShoes", "red"},      {30401, "Sword", "red"},  {30402, "BloodKnife", "red"},
    {30403, "Cleaver", "wood"}, {30501, "Staff", "red"},         {30502, "Ruler", "gold"}, {30503, "Mop", "blue"},
    {30601, "Dart", "red"},     {30602, "FishBalls", "gold"},    {30603, "Target", "red"}, {30701, "Meditate", "jade"},
    {30702, "Cycle", "jade"},   {30703, "Qi", "jade"},
};

const Icon kInnerStrengths[] = {
    {11001, "Coins", "gold"},    {11002, "Calendar", "red"},  {11003, "Percent", "red"},
    {11004, "Drips", "blue"},    {12001, "MoneyBag", "wood"}, {12002, "Candle", "red"},
    {12003, "Flame", "red"},     {12004, "FlowerBasket"},     {13001, "Clock", "red"},
    {13002, "HeartBeat", "red"}, {13003, "ChartUp", "jade"},  {13004, "Wave", "blue"},
    {14001, "ColdEye"},          {14002, "Boss", "red"},      {14003, "Belly", "gold"},
    {14004, "Whisper", "blue"},  {15001, "Lungs", "pink"},    {15002, "SunMoon"},
    {15003, "Tongue", "red"},    {15004, "Scales", "gold"},   {15005, "Speech", "orange", "cream"},
};

// Fists, claws, kicks, blades, poles, hidden weapons, breath.
struct StyleColour {
    // Light is the centre of a card and the bright strokes of a banner, Deep the edge of the card
    // and the strip behind the name.
    const char *Light, *Deep;
};
// Indexed by the style number modulo 8, so the number of entries and the 8 in DrawSkills must
// change together. Style 1 takes the second pair, while 0 and 8 both take the first.
const StyleColour kStyles[] = {{"#f0d9a8", "#8a6a3c"}, {"#ff9a5c", "#8e1d24"}, {"#d79bf4", "#4b2585"}, {"#ffd36a", "#a8480f"},
                               {"#9fd4ff", "#1d3d8c"}, {"#b9e07a", "#2a5f31"}, {"#ff9fc4", "#6e1f58"}, {"#7fe8d0", "#0d5a5c"}};

// The pattern behind the sign shows which list a skill comes from: rays for strikes, grid for
// techniques, rings for inner strengths.
enum class Ground { Rays, Grid, Rings };

// A card with the sign in the light of its style. Its rim tells the rank.
std::string Card(const Icon& icon, const StyleColour& style, Ground ground, int rank) {
    // Layers are appended from back to front: gradient, pattern, pale disc, sign, rim, corners.
    // SVG paints in document order, so moving a piece changes what covers what.
    std::string card = std::string("<defs><radialGradient id=\"c\" cx=\".5\" cy=\".46\" r=\".72\"><stop offset=\"0\" stop-color=\"") +
                       style.Light + "\"/><stop offset=\".95\" stop-color=\"" + style.Deep +
                       "\"/></radialGradient></defs><rect width=\"128\" height=\"128\" fill=\"url(#c)\"/>";
    if (ground == Ground::Rays) {
        card += "<g fill=\"#fff\" opacity=\".16\">";
        // Gives twelve rays, at 8, 38 and so on up to 338 degrees. Each is 120 units long from its
        // tip at 64, 60, and the farthest corner is about 93 away, so no ray ends inside the card.
        for (int angle = 8; angle < 360; angle += 30)
            card += "<path d=\"M64 60L50 -60H78Z\" transform=\"rotate(" + std::to_string(angle) + " 64 60)\"/>";
        card += "</g>";
    } else if (ground == Ground::Rings) {
        card += "<g fill=\"none\" stroke=\"#fff\" stroke-width=\"3\">";
        // The rings fade outwards: radius 34 gets opacity .267 and radius 76 gets .078. The
        // formula reaches zero near radius 93, so a larger ring would need another one.
        for (const int radius : {34, 48, 62, 76})
            card += "<circle cx=\"64\" cy=\"62\" r=\"" + std::to_string(radius) + "\" opacity=\"" + Number(.42 - radius * .0045) + "\"/>";
        card += "</g>";
    } else {
        card += "<g stroke=\"#fff\" stroke-width=\"2\" opacity=\".16\">";
        // Each step draws one diagonal falling to the right from i and one falling to the left
        // from i + 128. Starting at -128 lets the first kind reach the lower left corner, and the
        // second kind, whose tops run on to 252, covers the lower right.
        for (int i = -128; i < 128; i += 18)
            card += "<path d=\"M" + std::to_string(i) + " 0l128 128M" + std::to_string(i + 128) + " 0l-128 128\"/>";
        card += "</g>";
    }
    card += "<circle cx=\"64\" cy=\"62\" r=\"46\" fill=\"#fff\" opacity=\".16\"/>" + Figure(icon, .78, 64, 63);
    const char* rim = RankMaterial(rank);
    // The dark frame covers the outer 6 units and the coloured rim lies over it from 2.5 to 7.5,
    // which leaves a dark line of 2.5 outside. The thin stroke runs only along the left and top,
    // like light falling from there.
    card +=
        "<rect x=\"3\" y=\"3\" width=\"122\" height=\"122\" fill=\"none\" stroke=\"#2c1526\" stroke-width=\"6\"/>"
        "<rect x=\"5\" y=\"5\" width=\"118\" height=\"118\" rx=\"3\" fill=\"none\" stroke=\"" +
        Tone(rim, '1') +
        "\" stroke-width=\"5\"/>"
        "<path d=\"M7.500 120V7.500H120\" fill=\"none\" stroke=\"" +
        Tone(rim, '+') + "\" stroke-width=\"1.500\"/>";
    // One triangle in the top left corner is turned about the centre by 0, 90, 180 and 270 degrees
    // to reach all four.
    for (int corner = 0; corner < 4; corner++)
        card += "<path d=\"M3 3H23L3 23Z\" fill=\"" + Tone(rim, '1') + "\" stroke=\"#2c1526\" stroke-width=\"1.500\" transform=\"rotate(" +
                std::to_string(corner * 90) + " 64 64)\"/>";
    return card;
}

// The name of a strike, written with a brush on a torn strip of light.
std::string Banner(const std::string& name, const StyleColour& style, sorvane::LanguageE language) {
    double width = 0;  // in Chinese letters; others are half as wide
    // Counts letters in UTF-8 by their bytes: ASCII adds .58, the first byte of a longer sequence
    // adds 1 and its following bytes add 0. An accented Latin letter therefore counts as much as a
    // Chinese one.
    for (const char letter : name) width += (letter & 0x80) == 0 ? .58 : (letter & 0xC0) != 0x80;
    // Up to 5.2 units of width the name keeps size 150; beyond that it shrinks to fit 780, so
    // eight Chinese letters get 97.5. An empty name divides by zero, which gives infinity in
    // floating point, and so stays at 150.
    const double size = std::min(150., 780. / width);
    // The baseline lies .36 of the size below 130, the point the text is turned about, so a
    // smaller name stays at the same height in the strip. All three copies of the text share these
    // attributes and so lie exactly on each other.
    const std::string place = " x=\"450\" y=\"" + Number(130 + size * .36) + "\" font-size=\"" + Number(size) +
                              "\" text-anchor=\"middle\" font-weight=\"bold\" font-family=\"" + SerifOf(language) +
                              "\" letter-spacing=\"" +
                              Number(size * .04) + "\"";
    // The name is written three times, widest first: a dark outline of 20, a light one of 7, then
    // the plain fill. In another order the outlines would cover the letters.
    return std::string("<defs><linearGradient id=\"s\"><stop offset=\"0\" stop-color=\"") + style.Deep +
           "\" stop-opacity=\"0\"/><stop offset=\".2\" stop-color=\"" + style.Deep + "\"/><stop offset=\".8\" stop-color=\"" + style.Deep +
           "\"/><stop offset=\"1\" stop-color=\"" + style.Deep +
           "\" stop-opacity=\"0\"/></linearGradient></defs>"
           "<path d=\"M10 150C120 60 220 96 330 66S560 40 690 56 860 60 892 96C820 150 800 168 700 196S480 190 380 214 160 210 60 222C110 "
           "196 60 178 10 150Z\" fill=\"url(#s)\"/>"
           "<path d=\"M120 62C300 30 560 18 800 40M100 228C320 232 560 214 780 204\" stroke=\"" +
           style.Light +
           "\" stroke-width=\"5\" stroke-linecap=\"round\" fill=\"none\" opacity=\".8\"/>"
           "<g transform=\"rotate(-3 450 130)\"><text" +
           place + " fill=\"none\" stroke=\"#1d0d20\" stroke-width=\"20\" stroke-linejoin=\"round\">" + name + "</text><text" + place +
           " fill=\"none\" stroke=\"" + style.Light + "\" stroke-width=\"7\" stroke-linejoin=\"round\">" + name + "</text><text" + place +
           " fill=\"#fffdf2\">" + name + "</text></g>";
}

}  // namespace

void DrawSkills(Drawings& drawings, const std::filesystem::path& content) {
    std::map<int, int> styles, ranks;
    // The column for the style differs between tables, so the caller names it. If a sprite id
    // occurs more than once, the last row read wins, also across tables. A cell that doesn't begin
    // with a number makes std::stoi throw.
    const auto read = [&](const char* table, std::string_view style) {
        for (const std::vector<std::string>& row : ReadTable(content, table, {"SpriteID", "StarGrade", style})) {
            const int id = std::stoi(row[0]);
            ranks[id] = std::stoi(row[1]);
            styles[id] = std::stoi(row[2]);
        }
    };
    read("SpecialStrike", "CombatStyle");
    read("FoundationTech", "CombatStyle");
    read("InnerStrength", "ISType1");
    const auto add = [&](const Icon& icon, Ground ground) {
        // An icon whose id is in none of the tables is still drawn: operator[] adds a zero, which
        // means the first style and rank 0.
        drawings.push_back({"bundles/combatskillicon/" + std::to_string(icon.Id) + ".jpg",
                            Svg(192, Card(icon, kStyles[styles[icon.Id] % 8], ground, ranks[icon.Id]))});
    };
    for (const Icon& icon : kStrikes) add(icon, Ground::Rays);
    for (const Icon& icon : kTechniques) add(icon, Ground::Grid);
    for (const Icon& icon : kInnerStrengths) add(icon, Ground::Rings);

    // Banners are named by SStrikeID, not by the SpriteID that names the icons. The view box of
    // 900 by 260 is scaled by .6 both ways to 540 by 156, so the writing isn't distorted.
    for (const sorvane::LanguageE language : sorvane::ValuesOf<sorvane::LanguageE>())
        for (const std::vector<std::string>& row : ReadTable(content, "SpecialStrike", {"SStrikeID", "SStrikeName", "CombatStyle"}, language))
            drawings.push_back({Written("SkillName/" + row[0] + ".png", language),
                                Svg(540, 156, "0 0 900 260", Banner(row[1], kStyles[std::stoi(row[2]) % 8], language))});
}

}  // namespace making
