// Draws all people of the game: whole figures, in the middle of a strike, and faces. "make_people --missing CONTENT" lists pictures that
// lack.
#include <cstdio>
#include <iostream>
#include <string_view>
#include <vector>

#include "../common/Making.h"
#include "Cast.h"
#include "Figure.h"
#include "Strike.h"

namespace {

// Figures are laid out on 900 by 1400 units, and each pair keeps nearly that proportion. The full
// picture has 828 / 900 = 0.92 pixels to a unit, and a strike has the same with 1012 / 1100.
constexpr int kWidth = 828, kHeight = 1288, kFaceSize = 256, kBusyWidth = 579, kBusyHeight = 900;
// In a strike arms and weapons reach further: the same scale, with more room around.
constexpr int kStrikeWidth = 1012, kStrikeHeight = 1574;

// How somebody looks who is busy with an action, by the number of its animation, and what changes a moment later.
constexpr struct {
    // Also the name of the folder that the pictures of this action go to.
    int Action;
    // Both are put after the person's own words, and `Then` after `Words`, so it names only what
    // changes: in action 2 the cup stays while mouth and pose are replaced.
    const char *Words, *Then;
} kBusy[] = {
    {1, "hat:band/white/red eyes:wide brows:angry mouth:shout pose:offer prop:paper/sky", "eyes:bright mouth:flat pose:chest"},
    {2, "eyes:happy brows:soft mouth:smile pose:offer prop:cup/jade", "mouth:oh pose:chest"},
    {3, "eyes:happy brows:soft mouth:laugh pose:wave prop:none", "eyes:bright mouth:grin pose:hips"},
    {4, "eyes:closed brows:soft mouth:smile pose:salute prop:none aura:aura/jade/white", "mouth:flat pose:carry"},
    {5, "eyes:bright brows:soft mouth:laugh pose:stride prop:none over:pack/orange/tan", "eyes:happy pose:wave"},
    {6, "brows:bold mouth:grin pose:offer prop:clipboard/brown", "eyes:bright mouth:flat pose:chest"},
    {7, "brows:bold mouth:smile pose:offer prop:case/brown/gold", "mouth:grin pose:low"},
    {8, "brows:angry mouth:shout pose:guard prop:none", "mouth:flat pose:fists"},
    {9, "brows:angry mouth:shout pose:palms prop:none aura:aura/gold/cream", "mouth:flat pose:fists"},
    {104, "eyes:wide brows:arched mouth:oh pose:offer prop:book/crimson/gold", "eyes:bright mouth:smile pose:chest"},
    {105, "hat:helmet/yellow mouth:grin pose:raised prop:wrench/steel", "mouth:flat pose:hold"},
    {108, "eyes:happy brows:soft mouth:laugh pose:offer prop:bowl/red/white over:towel/white/blue", "mouth:oh pose:chest"},
    {206, "eyes:happy brows:soft mouth:smile pose:offer prop:flowers/rose/jade", "eyes:closed mouth:laugh pose:chest"},
};

// Wraps shapes in a document that shows the part of the drawing starting at `from`, as wide as its
// size and `tall` times as high. The proportion of width to height should match, as 900 by 1400
// units does for the large pictures.
std::string Svg(int width, int height, const people::Square& from, float tall, const std::string& shapes) {
    char head[200];
    std::snprintf(head, sizeof head, "<svg xmlns='http://www.w3.org/2000/svg' width='%d' height='%d' viewBox='%.1f %.1f %.1f %.1f'>", width,
                  height, static_cast<double>(from.X), static_cast<double>(from.Y), static_cast<double>(from.Size),
                  static_cast<double>(from.Size * tall));
    return head + shapes + "</svg>";
}

// How the guide of the first days stands, one look after the other.
constexpr int kGuide = 1101;
// The place in this list is the number in the file name, Guide0 to Guide4, so a new order changes
// which picture is which.
constexpr const char* kGuideLooks[] = {"eyes:happy mouth:laugh pose:wave", "eyes:bright mouth:smile pose:salute",
                                       "eyes:bright mouth:grin pose:point", "eyes:happy mouth:smile pose:offer prop:fan/red/gold",
                                       "eyes:wide mouth:laugh pose:hips"};

}  // namespace

// The try covers the whole body, so an exception that reaches it ends the program with a message
// and status 1.
int main(int count, char** arguments) try {
    const bool isCheck = count == 3 && std::string_view(arguments[1]) == "--missing";
    // The content directory is the last argument both with and without the option.
    const std::filesystem::path content = arguments[count - 1], bundles = content / "bundles";
    const people::Cast cast(content);
    // Copied into vectors so that the parallel loops can pick a person by index.
    const std::vector<int> ids(cast.Ids().begin(), cast.Ids().end());
    // The bundle's name occurs twice in the path, once as its own folder and once below its
    // assets.
    const auto file = [&](const std::string& bundle, int id) {
        return bundles / bundle / "assets" / "resourcetemp" / bundle / (std::to_string(id) + ".png");
    };
    const std::vector<int> raised(cast.Raised().begin(), cast.Raised().end());
    const auto busyFile = [&](int action, int id, const char* moment = "") {
        return content / "pictures" / "Busy" / std::to_string(action) / moment / (std::to_string(id) + ".png");
    };
    const auto strikeFile = [&](const char* way, int id) { return content / "pictures" / "Strikes" / way / (std::to_string(id) + ".png"); };
    // The look comes after the person's own words and so overrides the parts it names; the rest,
    // such as hair, stays as the cast has it.
    const auto drawPosed = [&](int id, const std::string& look, const std::filesystem::path& path) {
        making::DrawSvg(Svg(kBusyWidth, kBusyHeight, {0, 0, 900}, 1400.0f / 900, people::Figure(cast.Words(id) + ' ' + look)), path);
    };
    // The check draws nothing and returns before the drawing starts.
    if (isCheck) {
        int missing = 0;
        // A person and action get one line even when both moments lack.
        for (const int id : raised)
            for (const auto& busy : kBusy)
                if (!std::filesystem::exists(busyFile(busy.Action, id)) || !std::filesystem::exists(busyFile(busy.Action, id, "Then")))
                    ++missing, std::cout << "Busy " << busy.Action << ' ' << id << '\n';
        for (const int id : ids) {
            for (const char* way : {"Left", "Right"})
                if (!std::filesystem::exists(strikeFile(way, id))) ++missing, std::cout << "Strikes " << way << ' ' << id << '\n';
            for (const char* bundle : {"charsprite_full", "charsprite_thumbnail"})
                if (!std::filesystem::exists(file(bundle, id))) ++missing, std::cout << bundle << ' ' << id << '\n';
        }
        // Status 1 tells a calling script that something lacks, 0 that all the pictures looked for
        // exist.
        return missing != 0;
    }
    // One index runs over all pairs of person and action. With the 13 actions here, 30 means
    // person 30 / 13 = 2 and entry 30 % 13 = 4, which is action 5.
    making::InParallel(static_cast<int>(raised.size() * std::size(kBusy)), [&](int i) {
        const int id = raised[static_cast<size_t>(i) / std::size(kBusy)];
        const auto& [action, look, then] = kBusy[static_cast<size_t>(i) % std::size(kBusy)];
        drawPosed(id, look, busyFile(action, id));
        drawPosed(id, std::string(look) + ' ' + then, busyFile(action, id, "Then"));
    });
    for (size_t i = 0; i < std::size(kGuideLooks); ++i)
        drawPosed(kGuide, kGuideLooks[i], content / "pictures" / "Tutorial" / ("Guide" + std::to_string(i) + ".png"));
    // Each step makes four pictures of one person: the full figure, the strike to either side, and
    // the face.
    making::InParallel(static_cast<int>(ids.size()), [&](int i) {
        const std::string words = cast.Words(ids[i]), shapes = people::Figure(words);
        making::DrawSvg(Svg(kWidth, kHeight, {0, 0, 900}, 1400.0f / 900, shapes), file("charsprite_full", ids[i]));
        // A little to the side, where the fist goes.
        const people::Square middle{-36, -155, 1100};
        // The strike's words come last, so its pose, brows and mouth replace the person's own.
        const std::string strike = people::Figure(words + ' ' + people::StrikePose(words));
        // The view adds 36 units on the left, 164 on the right and about 155 above and below, at
        // the same scale as the full figure.
        making::DrawSvg(Svg(kStrikeWidth, kStrikeHeight, middle, 1400.0f / 900, strike), strikeFile("Right", ids[i]));
        // The mirror turns x into 1028 - x, which maps the view's edges -36 and 1064 onto each
        // other. 1028 is 2 * -36 + 1100, so it has to change together with `middle`.
        making::DrawSvg(
            Svg(kStrikeWidth, kStrikeHeight, middle, 1400.0f / 900, "<g transform='translate(1028) scale(-1 1)'>" + strike + "</g>"),
            strikeFile("Left", ids[i]));
        const std::string face = words + " pose:stand prop:none aura:none";  // no hands or things at its edges
        // The square is asked for with the very words that are drawn, so that it belongs to this
        // standing figure and not to the person's usual pose.
        making::DrawSvg(Svg(kFaceSize, kFaceSize, people::FaceIn(face), 1, people::Figure(face)), file("charsprite_thumbnail", ids[i]));
    });
} catch (const std::exception& error) {
    std::cerr << error.what() << '\n';
    return 1;
}
