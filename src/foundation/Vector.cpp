/*
 * Describes Vector3's fields for the record code, measures squared distances and reads a vector
 * from text.
 */
#include "foundation/Vector.h"

#include <array>

#include "foundation/NumberText.h"
#include "foundation/Record.h"

namespace sorvane {

const RecordInfo& RecordOf(const Vector3*) {
    // Built at the first call and kept, so the reference stays valid. The pointer only picks the
    // overload and is never read.
    static const RecordInfo info = Record<Vector3>("Vector3", {{"x", &Vector3::x}, {"y", &Vector3::y}, {"z", &Vector3::z}});
    return info;
}

float VectorExtension::SquareDistance(Vector2 p1, Vector2 p2) {
    Vector2 way = p2 - p1;
    return way.x * way.x + way.y * way.y;
}

float VectorExtension::SquareDistance(Vector3 p1, Vector3 p2) {
    Vector3 way = p2 - p1;
    return Dot(way, way);
}

Vector3 VectorExtension::TryParseVector3(std::string_view rString) {
    if (rString.size() < 2) return {};
    std::string_view rest = rString.substr(1, rString.size() - 2);
    std::array<float, 3> numbers{};
    for (size_t i = 0; i < 3; ++i) {
        // "(1, 2, 3)" has lost its brackets here: commas end the first two numbers, none may
        // follow the third. "(1, 2)" fails at i = 1, "(1, 2, 3, 4)" at i = 2. A part that
        // ParseFloat can't read counts as 0, and the others stand.
        size_t comma = rest.find(',');
        // A comma after every number but the last.
        if ((comma == std::string_view::npos) != (i == 2)) return {};
        numbers[i] = ParseFloat(rest.substr(0, comma)).value_or(0);
        rest.remove_prefix(comma == std::string_view::npos ? rest.size() : comma + 1);
    }
    return {numbers[0], numbers[1], numbers[2]};
}

}  // namespace sorvane
