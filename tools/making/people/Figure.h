#pragma once

#include <string>
#include <string_view>

// People, composed from parts, for every picture that shows them.
namespace people {

// A whole person as SVG shapes, standing in the middle of a ground 900 wide and 1400 high. The words are those
// of content/artwork/People.txt: "sex:f hair:bob/ink top:suit/navy/red pose:hips". Later words take the place
// of earlier ones, so that a scene can add its own pose to somebody. `name` keeps the ids of several people in
// one picture apart.
std::string Figure(std::string_view words, std::string_view name = "");

// The square of that ground that shows a face.
struct Square {
    float X, Y, Size;
};
Square FaceIn(std::string_view words);

}  // namespace people
