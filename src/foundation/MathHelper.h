#pragma once

#include "foundation/Vector.h"

namespace sorvane {

namespace MathA {

// An angle in degrees brought into -180 to 180.
float Angle180(float angle);

}  // namespace MathA

namespace MathHelper {

// Does the way from p1 to p2 cross the one from p3 to p4, seen from above? Sets x and z of the crossing.
bool DoLinesIntersect(Vector3 p1, Vector3 p2, Vector3 p3, Vector3 p4, Vector3& ptIntersection);
// Do two circles at P1 and P2 with radii R1 and R2 touch while they move by D1 and D2? The result is the
// fraction of the movement at the first touch, or -1 when their ways never come close enough.
bool DoCircleIntersect(Vector3 d1, Vector3 d2, Vector3 p1, Vector3 p2, float r1, float r2, float& result);
// Does the first circle, moved T times by D1, touch the second?
bool DoCircleIntersectWhenT(Vector3 d1, Vector3 p1, Vector3 p2, float r1, float r2, float t);

}  // namespace MathHelper

}  // namespace sorvane
