#include "foundation/MathHelper.h"

namespace sorvane {

float MathA::Angle180(float angle) {
    if (std::fabs(angle) > 360) angle = std::fmod(angle, 360.f);
    return angle > 180 ? angle - 360 : angle < -180 ? angle + 360 : angle;
}

bool MathHelper::DoLinesIntersect(Vector3 p1, Vector3 p2, Vector3 p3, Vector3 p4, Vector3& ptIntersection) {
    Vector3 d = p2 - p1, e = p4 - p3, w = p1 - p3;
    float cross = d.x * e.z - d.z * e.x;
    if (cross == 0) return false;
    double u = static_cast<double>(d.x * w.z - d.z * w.x) / cross;
    double t = static_cast<double>(w.z * e.x - w.x * e.z) / cross;
    if (!(u >= 0 && u <= 1 && t >= 0 && t <= 1)) return false;
    ptIntersection.x = static_cast<float>(p1.x + t * d.x);
    ptIntersection.z = static_cast<float>(p1.z + t * d.z);
    return true;
}

bool MathHelper::DoCircleIntersect(Vector3 d1, Vector3 d2, Vector3 p1, Vector3 p2, float r1, float r2, float& result) {
    constexpr float kShortest = 0.00001f, kPast = -0.0001f;
    result = 0;
    float reach = r1 + r2;
    Vector3 apart = p1 - p2, movement = d2 - d1;
    if (Length(apart) < reach) return true;
    float length = Length(movement);
    Vector3 direction = length > kShortest ? movement * (1 / length) : Vector3{};
    float along = Dot(direction, apart);
    float discriminant = reach * reach + along * along - Dot(apart, apart);
    if (discriminant < 0) {
        result = -1;
        return false;
    }
    float touch = along - std::sqrt(discriminant);
    if (touch > length || touch < kPast) return false;
    if (length > 0) result = touch / length;
    return true;
}

bool MathHelper::DoCircleIntersectWhenT(Vector3 d1, Vector3 p1, Vector3 p2, float r1, float r2, float t) {
    Vector3 apart = p1 + d1 * t - p2;
    return Dot(apart, apart) <= (r1 + r2) * (r1 + r2);
}

}  // namespace sorvane
