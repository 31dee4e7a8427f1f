/*
 * Plain vectors of two and three floats, passed by value, with the arithmetic on them. The
 * operators return new vectors, while Scale, Divide and Add of VectorExtension change their first
 * argument in place and are built on the same parts.
 */
#pragma once

#include <cmath>
#include <string_view>

namespace sorvane {

struct RecordInfo;

struct Vector2 {
    float x = 0, y = 0;

    // Compares the floats exactly, with no tolerance: results of different calculations may differ
    // in the last bit, and a NaN makes a vector unequal even to itself.
    bool operator==(const Vector2&) const = default;
    friend Vector2 operator+(Vector2 a, Vector2 b) { return {a.x + b.x, a.y + b.y}; }
    friend Vector2 operator-(Vector2 a, Vector2 b) { return {a.x - b.x, a.y - b.y}; }
    friend Vector2 operator*(Vector2 a, float scale) { return {a.x * scale, a.y * scale}; }
};

// x to the right, y up, z forward.
struct Vector3 {
    float x = 0, y = 0, z = 0;

    bool operator==(const Vector3&) const = default;
    friend Vector3 operator+(Vector3 a, Vector3 b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
    friend Vector3 operator-(Vector3 a, Vector3 b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
    friend Vector3 operator*(Vector3 a, float scale) { return {a.x * scale, a.y * scale, a.z * scale}; }
};
const RecordInfo& RecordOf(const Vector3*);

inline float Dot(Vector3 a, Vector3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
inline float Length(Vector3 v) { return std::sqrt(Dot(v, v)); }

namespace VectorExtension {

float SquareDistance(Vector2 p1, Vector2 p2);
// No root is taken, so compare with the square of a distance: for a reach of 5, test against 25.
float SquareDistance(Vector3 p1, Vector3 p2);
inline void Scale(Vector3& p1, float scale) { p1 = p1 * scale; }
inline void Divide(Vector3& p1, float scale) { p1 = {p1.x / scale, p1.y / scale, p1.z / scale}; }
// Multiplies part by part and gives a vector, where Dot adds the products up: (1, 2, 3) and (4, 5,
// 6) give (4, 10, 18) here and 32 there.
inline Vector3 MatchProduct(Vector3 u, Vector3 v) { return {u.x * v.x, u.y * v.y, u.z * v.z}; }
inline void Add(Vector3& value, Vector3 add) { value = value + add; }
inline Vector2 XYToVector2(Vector3 u) { return {u.x, u.y}; }
inline Vector2 XZToVector2(Vector3 u) { return {u.x, u.z}; }
inline Vector2 YZToVector2(Vector3 u) { return {u.y, u.z}; }
// "(1, 2, 3)" with any kind of brackets; zeros for any other count of numbers.
Vector3 TryParseVector3(std::string_view rString);

}  // namespace VectorExtension

}  // namespace sorvane
