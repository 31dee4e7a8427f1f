#pragma once

namespace sorvane {

// A point, a size or a direction on the page: x to the right, y up.
struct Vector2 {
    float x = 0, y = 0;

    bool operator==(const Vector2&) const = default;
    friend constexpr Vector2 operator+(Vector2 a, Vector2 b) { return {a.x + b.x, a.y + b.y}; }
    friend constexpr Vector2 operator-(Vector2 a, Vector2 b) { return {a.x - b.x, a.y - b.y}; }
    friend constexpr Vector2 operator*(Vector2 a, float scale) { return {a.x * scale, a.y * scale}; }
};

// The same with depth: z away from the viewer.
struct Vector3 {
    float x = 0, y = 0, z = 0;

    constexpr Vector3() = default;
    constexpr Vector3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
    constexpr Vector3(Vector2 point) : x(point.x), y(point.y) {}

    bool operator==(const Vector3&) const = default;
    friend constexpr Vector3 operator+(Vector3 a, Vector3 b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
    friend constexpr Vector3 operator-(Vector3 a, Vector3 b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
    friend constexpr Vector3 operator*(Vector3 a, float scale) { return {a.x * scale, a.y * scale, a.z * scale}; }
};

}  // namespace sorvane
