/*
 * Lists the pictures that stand behind pages, offices, homes and battles as orders for later
 * drawing; nothing is drawn here. The tables pair an id with a place, an hour and sometimes words
 * for people and things, and AddBackgrounds turns each row into an Order with a path, a cut and a
 * width. A place name that BuildPlace doesn't know is noticed only when Compose runs and throws.
 */
#include "Composition.h"

namespace making {

namespace {

using enum Hour;

// Offices by the picture of their company, homes by their level above ten, battle grounds by their picture.
const Scene kOffices[] = {{10, "trading", Day},  {20, "building", Day}, {30, "accounts", Day}, {40, "design", Day},
                          {50, "finance", Dusk}, {60, "garage", Day},   {70, "shipping", Day}};
const Scene kHomes[] = {{11, "home1", Dusk}, {12, "home2", Day}, {13, "home3", Day}, {14, "home4", Dusk}, {15, "home5", Dusk}};
const Scene kBattlegrounds[] = {
    {1, "arena", Night}, {11, "alley", Day},     {12, "bridge", Day},   {13, "port", Dusk},   {14, "neon", Night},
    {15, "river", Day},  {16, "factory", Night}, {17, "village", Day},  {18, "temple", Dusk}, {19, "beach", Storm},
    {20, "court", Dusk}, {31, "warehouse", Day}, {32, "office", Night}, {51, "yard", Dusk},
};

// What pages stand in front of.
struct Page {
    // Name becomes the file name, while the Id in What goes to Scenery and has no part in the
    // path.
    const char* Name;
    Scene What;
};
const Page kPages[] = {
    {"Title",
     {900, "title", Night,
      "@1003 356 355 800; @1006 640 365 800; @1001 500 385 815; @1004:hips 414 335 900; @1005 588 335 900; @1002 500 345 960"}},
    {"StartMenu", {901, "rooftop", Night, "Lantern 326 850 1; Lantern 688 850 .85; !gold 500 800 420"}},
    {"Street", {902, "street", Dusk}},
    {"Store", {903, "stall", Dusk}},
    {"Dream", {904, "dream", Dusk}},
    {"Office", {905, "office", Day}},
    {"Home", {906, "home3", Dusk}},
    {"Battle", {907, "yard", Night}},
    {"Guild", {908, "boss", Dusk}},
    {"Library", {909, "library", Dusk}},
    {"Hall", {910, "hall", Night}},
    {"Peak", {911, "peak", Night}},
    {"Arena", {913, "arena", Night}},
};

// Who stands at the door when the bills are left unpaid.
const Scene kDebt = {912, "stairwell", Night,
                     "@2201:crossed 290 610; @landlady:hip 500 540; @2205:fists 720 610; ^Invoices 500 330 1 8; ^Punch 880 420 .9"};

}  // namespace

void AddBackgrounds(Orders& orders) {
    const auto add = [&](const std::string& folder, std::span<const Scene> scenes) {
        // The Id is the file name here, so office 10 goes to bundles/bgimages_office/10.jpg, and
        // an Id repeated within a table would order the same path twice.
        for (const Scene& scene : scenes)
            orders.push_back({"bundles/" + folder + "/" + std::to_string(scene.Id) + ".jpg", scene, Cut::Square, 1200});
    };
    add("bgimages_office", kOffices);
    add("bgimages_home", kHomes);
    add("bgimages_battle", kBattlegrounds);
    for (const Page& page : kPages)
        orders.push_back({std::string("pictures/Backgrounds/") + page.Name + ".jpg", page.What, Cut::Square, 1200});
    // The wide cut at 800 pixels comes out 528 high, as Compose multiplies by .66.
    orders.push_back({"pictures/Daily/Debt.jpg", kDebt, Cut::Wide, 800});
}

}  // namespace making
