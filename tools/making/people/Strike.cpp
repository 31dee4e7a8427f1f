#include "Strike.h"

#include <algorithm>
#include <iterator>

#include "Look.h"

namespace people {

namespace {

// Held by their lower end, so that a blow can be dealt with them. Whatever else somebody carries is put down.
constexpr const char* kWeapons[] = {"sword", "sabre", "staff",  "spear", "trident", "oar", "club",    "mop",      "cane",
                                    "pin",   "ladle", "wrench", "axe",   "hammer",  "fan", "cleaver", "scissors", "brush"};

struct Blow {
    const char *Pose, *Strike;
};
// How one who fights with bare hands strikes, by how they stand.
constexpr Blow kBlows[] = {{"kick", "kick"},   {"crane", "kick"}, {"stride", "kick"}, {"palms", "push"}, {"guard", "push"},
                           {"salute", "push"}, {"claws", "tear"}, {"hip", "kick"},    {"hips", "tear"}};

}  // namespace

std::string StrikePose(std::string_view words) {
    const Look look(words);
    std::string strike = "brows:angry mouth:shout ";
    const Look::Part& eyes = look["eyes"];
    if (eyes.Is("happy") || eyes.Is("closed") || eyes.Is("sleepy") || eyes.Is("slit")) strike += "eyes:sharp ";
    const auto is = [&look](const char* part) { return [&look, part](const char* kind) { return look[part].Is(kind); }; };
    if (std::ranges::any_of(kWeapons, is("prop"))) return strike + "pose:swing";
    const auto blow = std::ranges::find_if(kBlows, [&](const Blow& known) { return look["pose"].Is(known.Pose); });
    return strike + "prop:none pose:" + (blow == std::end(kBlows) ? "punch" : blow->Strike);
}

}  // namespace people
