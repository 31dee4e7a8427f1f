/*
 * Draws a debug line as a thin image stretched between two points, which removes itself once its
 * duration is over.
 */
#include "debug/AltDebug2.h"

#include <cmath>

#include "debug/DebugKit.h"
#include "engine/Canvas.h"
#include "engine/Engine.h"
#include "engine/Image.h"
#include "engine/SceneObject.h"

namespace sorvane {

void DrawDebugLine(Vector3 start, Vector3 end, Color color, float duration) {
    constexpr float width = 6, degree = 3.14159265f / 180;
    const Vector3 way = end - start;
    SceneObject& line = SceneObject::Create("DebugLine");
    // With the pivot at the middle of the left edge, the line begins at start and turns about it;
    // a way of (3, 4) makes it 5 long.
    line.SetPivot({0, 0.5f});
    line.SetSize({std::hypot(way.x, way.y), width});
    line.SetWorldPosition(start);
    line.SetRotation(std::atan2(way.y, way.x) / degree);
    line.Add<Canvas>(1'000'000'002);
    auto& image = line.Add<Image>();
    image.SetColor(color);
    image.SetTakesTouches(false);
    image.RunLater(duration, [&line] { line.Destroy(); });
}

void AltDebug2::Debug::ClearDeveloperConsole() { DebugKit::LogView::Clear(); }

}  // namespace sorvane
