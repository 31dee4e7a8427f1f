#pragma once

#include <functional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace people {

struct Point {
    float X = 0, Y = 0;
    Point operator+(Point b) const { return {X + b.X, Y + b.Y}; }
    Point operator-(Point b) const { return {X - b.X, Y - b.Y}; }
    Point operator*(float f) const { return {X * f, Y * f}; }
};
float Length(Point);
// In degrees: 0 right, 90 down.
float Direction(Point way);

// Turns, scales and moves points. `a * b` does b first.
struct Matrix {
    float A = 1, B = 0, C = 0, D = 1, X = 0, Y = 0;
    Point operator()(Point) const;
    Matrix operator*(const Matrix&) const;
    float Scale() const;
};
Matrix Move(float x, float y);
Matrix Scale(float x, float y);
Matrix Turn(float degrees);

struct Tint {
    int R = 0, G = 0, B = 0;
    std::string Text() const;
};
// "#rrggbb", or a name of the palette: "navy", "jade".
Tint ToTint(std::string_view text);
Tint Mix(Tint, Tint, float share);
Tint Shadow(Tint);
Tint Light(Tint);
Tint Ink(Tint);
Tint Crease(Tint);

// An outline through points. In "0 -10 20 5! 7 8", the line runs smoothly through all points but the one
// marked with "!", which is a corner.
class Path {
public:
    Path() = default;
    explicit Path(std::string_view points, bool isClosed = true);
    // The points are one half, from top to bottom; the other half is its mirror.
    static Path Mirrored(const Path& half);
    static Path Ellipse(Point middle, float width, float height);
    static Path Line(std::string_view points) { return Path(points, false); }

    void Add(Point, bool isCorner = false);
    void Close() { isClosed_ = true; }
    const std::vector<Point>& Points() const { return points_; }
    Path Changed(const std::function<Point(Point)>&) const;
    // For the "d" of an SVG path.
    std::string Text() const;

private:
    std::vector<Point> points_;
    std::vector<bool> corners_;
    bool isClosed_ = false;
};

// Collects shapes. What is solid gets its own shade, a line around it, and takes part in the strong
// contour that runs around the whole figure.
class Canvas {
public:
    // The name keeps clips of several canvases in one picture apart.
    explicit Canvas(std::string name = "") : name_(std::move(name)) {}

    void Solid(const Path&, Tint, float shade = 1);
    // Only these edges of it get a line, so that it grows out of what lies beneath.
    void Solid(const Path&, std::span<const Path> edges, Tint, float shade = 1);
    void Fill(const Path&, Tint, float opacity = 1);
    void Line(const Path&, float width, Tint, float opacity = 1);
    // A line that ends in points, as a brush leaves it.
    void Stroke(const Path&, float width, Tint, float opacity = 1);
    // All that `draw` does stays within the shape.
    void Within(const Path&, const std::function<void()>& draw);
    // All that `draw` does goes through the matrix, and through the bend before it.
    void Through(const Matrix&, const std::function<void()>& draw);
    void Bent(std::function<Point(Point)> bend, const std::function<void()>& draw);

    std::string Text() const;

private:
    Path Placed(const Path&) const;
    float Size() const { return matrix_.Scale() * local_.Scale(); }

    Matrix matrix_, local_;
    std::function<Point(Point)> bend_;
    std::string contour_, shapes_;
    std::string name_;
    int clips_ = 0, depth_ = 0;
};

}  // namespace people
