#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "Scenery.h"

namespace people {
class Cast;
}

namespace making {

// A picture of a place with people and things, told in words. Its parts are separated by semicolons and stand in front of each other in
// their order:
//
//     Crates 300 880 1.4 red gold     a sign, standing at 300 on a floor at 880, so large, in its two colours
//     ^Letter 500 300 .8 -20          a sign in the air, turned by so many degrees; colours may follow
//     @2011:guard 640 560             a person by the number of the opponent or by a name, in a pose, at 640 and so high; a fourth number
//                                     is the floor. Further looks may follow the pose: @clerk:hold,eyes:closed
//     !gold 500 400 300               a light
//     =LUCK 500 200 60                a text
struct Scene {
    int Id;
    const char* Place;
    Hour At;
    const char* Words = "";
};

// What a picture shows of the square of 1000 units.
enum class Cut { Square, Wide, Tall };

// The scene as SVG, `pixels` wide.
std::string Compose(const Scene& scene, const people::Cast& cast, Cut cut, int pixels);

// A picture still to be drawn.
struct Order {
    std::string Path;
    Scene What;
    Cut How;
    int Pixels;
};
using Orders = std::vector<Order>;

void AddBackgrounds(Orders& orders);
void AddEvents(Orders& orders);
void AddStories(Orders& orders);

}  // namespace making
