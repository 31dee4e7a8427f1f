/*
 * Gathers which people need a picture and the words that describe each. Lines of People.txt are
 * read first and take precedence; then the characters, NPCs and romance targets of the game tables
 * add their ids, and whoever has no words yet gets some from Compose. Compose picks from the lists
 * below by a number worked out from the name, so a person looks the same in each run as long as
 * name, sex, stars and lists stay the same.
 */
#include "Cast.h"

#include <cstdint>
#include <fstream>
#include <span>
#include <stdexcept>

#include "model/CharTemplate.h"
#include "model/CombatCharData.h"
#include "model/RomanceTargetData.h"
#include "tables/TableFolder.h"

namespace people {

namespace {

// Chooses the same for the same text, everywhere.
class Chooser {
public:
    // The cast keeps bytes above 127, as in names outside ASCII, from turning negative where char
    // is signed, which would change the choices between platforms.
    explicit Chooser(std::string_view text) {
        for (const char c : text) state_ = (state_ ^ static_cast<uint8_t>(c)) * 1099511628211u;
    }
    std::string operator()(std::span<const char* const> words) {
        // Each call moves the state on, so an additional choice changes those made after it for
        // the same name. The shift drops the low bits, which repeat soonest in such a generator.
        // Lengthening a list also changes who gets what.
        state_ = state_ * 6364136223846793005u + 1442695040888963407u;
        return std::string(words[(state_ >> 33) % words.size()]) + ' ';
    }

private:
    uint64_t state_ = 14695981039346656037u;
};

constexpr const char* kHairTints[] = {"ink", "#3a2a30", "#5a3a2a", "#2c3a54", "#7a4030", "#4a3a5c"};
// These parts end in a slash because Compose appends a tint to them.
constexpr const char* kMenHair[] = {"hair:crop/", "hair:side/", "hair:slick/", "hair:messy/", "hair:spiky/", "hair:buzz/", "hair:topknot/"};
constexpr const char* kWomenHair[] = {"hair:bob/", "hair:long/", "hair:ponytail/", "hair:bun/", "hair:pixie/", "hair:braid/", "hair:wave/"};
constexpr const char* kMenFaces[] = {"face:oval build:thin", "face:square build:strong", "face:round build:man", "face:long build:man",
                                     "face:jowl build:fat"};
constexpr const char* kWomenFaces[] = {"face:heart", "face:oval", "face:round build:stout", "face:long"};
constexpr const char* kLooks[] = {"eyes:bright/brown brows:soft mouth:smile", "eyes:sharp/jade brows:angry mouth:smirk",
                                  "eyes:calm/blue brows:straight mouth:flat", "eyes:big/purple brows:worried mouth:grin",
                                  "eyes:slit brows:thin mouth:smirk",         "eyes:happy brows:bold mouth:laugh"};
constexpr const char* kTints[] = {"navy/red",  "crimson/gold", "jade/cream",  "purple/silver", "teal/yellow",
                                  "brown/tan", "grey/wine",    "orange/navy", "black/gold"};
constexpr const char* kPlainTops[] = {"top:tie/", "top:tee/", "top:jacket/", "top:track/", "top:polo/", "top:cardigan/"};
constexpr const char* kFineTops[] = {"top:suit/", "top:kungfu/", "top:gown/", "top:gi/", "top:robe/", "top:coat/"};
constexpr const char* kLegs[] = {"legs:plain/charcoal shoes:plain/black", "legs:wide/black/white shoes:cloth/black",
                                 "legs:plain/navy shoes:plain/brown", "legs:wide/brown/cream shoes:cloth/black"};
constexpr const char* kPoses[] = {"pose:guard", "pose:fists", "pose:hip",    "pose:hips",  "pose:crossed",
                                  "pose:palms", "pose:claws", "pose:salute", "pose:pocket"};

// Somebody whom the tables know and whom nobody has described.
std::string Compose(const std::string& name, bool isMale, int stars) {
    Chooser choose(name);
    const auto tinted = [&](std::span<const char* const> parts, std::span<const char* const> tints) {
        std::string part = choose(parts);
        // Takes off the blank that the chooser adds, so that "hair:crop/ " and "ink " join to
        // "hair:crop/ink ".
        part.pop_back();
        return part + choose(tints);
    };
    std::string words = isMale ? "sex:m " : "sex:f ";
    // The lists differ in length and thus in type; naming the span gives both sides of the
    // condition one type.
    words += choose(isMale ? std::span<const char* const>(kMenFaces) : kWomenFaces);
    words += tinted(isMale ? std::span<const char* const>(kMenHair) : kWomenHair, kHairTints);
    words += choose(kLooks);
    // Three stars or more get a fine top, five also a cape. The constructor passes 3 for
    // characters and romance targets, so those get fine tops without capes.
    words += tinted(stars > 2 ? std::span<const char* const>(kFineTops) : kPlainTops, kTints);
    return words + choose(kLegs) + choose(kPoses) + (stars > 4 ? "over:cape/wine" : "");
}

}  // namespace

Cast::Cast(const std::filesystem::path& content) {
    const std::filesystem::path file = content / "artwork" / "People.txt";
    std::ifstream lines(file);
    if (!lines) throw std::runtime_error(file.string() + " can't be read");
    for (std::string line; std::getline(lines, line);) {
        const size_t blank = line.find(' ');
        // The number before the first blank is the id, the rest its words; a later line for the
        // same id replaces an earlier one. A line without a blank is skipped.
        if (!line.empty() && line[0] != '#' && blank != std::string::npos) words_[std::stoi(line)] = line.substr(blank + 1);
    }
    // Nobody, the one who asks for a rating, and the guide, who also greets players without a character.
    ids_ = {0, 1101, 1106};
    const sorvane::GameData data = sorvane::LoadGameData(content / "tables");
    const auto add = [this](int id, const std::string& name, bool isMale, int stars) {
        ids_.insert(id);
        // The first source that knows an id settles its words. Being described in People.txt alone
        // doesn't put an id into ids_.
        if (!words_.contains(id)) words_[id] = Compose(name, isMale, stars);
    };
    for (const auto& [id, row] : *data.CharTemplates) {
        add(row->CharSpriteID, row->CharName, row->IsMale, 3);
        raised_.insert(row->CharSpriteID);
    }
    for (const auto* row : data.GetNPCFullList()) add(row->SpriteID, row->DisplayName, row->Gender == 1, static_cast<int>(row->StarGrade));
    for (const auto* row : data.GetRomanceTargetFullList()) add(row->SpriteID, row->CharName, false, 3);
}

std::string Cast::Words(int id) const {
    const auto found = words_.find(id);
    return found == words_.end() ? "kind:stranger" : found->second;
}

}  // namespace people
