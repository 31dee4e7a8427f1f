/*
 * Turns point lists into SVG markup for flat, cartoon-like figures with ink edges and two-tone
 * shading. A Path holds points with a corner flag each, and becomes curves when its text is asked
 * for. A Canvas sends those points through its current matrix and optional bend, then appends
 * elements to shapes_, so later calls paint over earlier ones. Through, Bent and Within change
 * that state while their callback draws, and put it back afterwards. Canvas::Text finally lays the
 * gathered silhouette under all the shapes.
 */
#include "Drawing.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <map>
#include <stdexcept>

namespace people {

namespace {

constexpr float kDegree = 3.14159265f / 180;

// One decimal keeps the markup short, and a trailing ".0" is cut: 12.34 gives "12.3" and 12 gives
// "12".
std::string Number(float value) {
    char text[24];
    const int size = std::snprintf(text, sizeof text, "%.1f", static_cast<double>(value));
    return std::string(text, size > 2 && text[size - 1] == '0' ? static_cast<size_t>(size - 2) : static_cast<size_t>(size));
}
// Continues an attribute whose closing quote is still to come: it ends that one and leaves its own
// open, for the caller's "'/>" to close. At opacity 1 or more nothing is added.
std::string Seen(float opacity) {
    char text[32] = "";
    if (opacity < 1) std::snprintf(text, sizeof text, "' opacity='%.2f", static_cast<double>(opacity));
    return text;
}
std::string Pair(Point p) { return Number(p.X) + ' ' + Number(p.Y); }

const std::map<std::string_view, Tint> kPalette = {
    {"white", {250, 246, 238}}, {"cream", {245, 228, 196}},  {"grey", {150, 152, 166}},  {"silver", {205, 210, 222}},
    {"charcoal", {68, 66, 84}}, {"black", {46, 40, 60}},     {"navy", {52, 66, 122}},    {"blue", {72, 118, 206}},
    {"sky", {134, 190, 232}},   {"teal", {44, 140, 146}},    {"jade", {66, 168, 128}},   {"green", {92, 152, 76}},
    {"olive", {128, 128, 70}},  {"lime", {178, 206, 82}},    {"yellow", {250, 206, 82}}, {"gold", {234, 176, 60}},
    {"orange", {240, 138, 58}}, {"red", {214, 62, 52}},      {"crimson", {166, 38, 58}}, {"wine", {118, 38, 66}},
    {"pink", {244, 146, 172}},  {"rose", {226, 86, 128}},    {"purple", {128, 84, 176}}, {"lilac", {184, 160, 220}},
    {"brown", {128, 82, 52}},   {"tan", {204, 162, 112}},    {"khaki", {188, 170, 122}}, {"wood", {176, 122, 70}},
    {"steel", {176, 190, 208}}, {"denim", {84, 112, 160}},   {"mint", {160, 218, 190}},  {"coral", {246, 122, 100}},
    {"ink", {56, 44, 78}},      {"saffron", {236, 150, 44}}, {"peach", {250, 196, 160}}, {"rust", {178, 82, 44}},
};

}  // namespace

float Length(Point p) { return std::hypot(p.X, p.Y); }
// In degrees from -180 to 180. As y grows downwards in SVG, positive angles turn clockwise on
// screen.
float Direction(Point way) { return std::atan2(way.Y, way.X) / kDegree; }

Point Matrix::operator()(Point p) const { return {A * p.X + C * p.Y + X, B * p.X + D * p.Y + Y}; }
// The product applies the right-hand matrix first: (a * b)(p) equals a(b(p)). Hence the offset of
// m must itself pass through this matrix.
Matrix Matrix::operator*(const Matrix& m) const {
    const Point move = (*this)({m.X, m.Y});
    return {A * m.A + C * m.B, B * m.A + D * m.B, A * m.C + C * m.D, B * m.C + D * m.D, move.X, move.Y};
}
// The root of the area factor, so one number serves uneven scaling too: Scale(2, 0.5) gives 1. The
// absolute value keeps mirrored matrices positive.
float Matrix::Scale() const { return std::sqrt(std::abs(A * D - B * C)); }

Matrix Move(float x, float y) { return {1, 0, 0, 1, x, y}; }
Matrix Scale(float x, float y) { return {x, 0, 0, y, 0, 0}; }
Matrix Turn(float degrees) {
    const float sine = std::sin(degrees * kDegree), cosine = std::cos(degrees * kDegree);
    return {cosine, sine, -sine, cosine, 0, 0};
}

std::string Tint::Text() const {
    char text[8];
    std::snprintf(text, sizeof text, "#%02x%02x%02x", std::clamp(R, 0, 255), std::clamp(G, 0, 255), std::clamp(B, 0, 255));
    return text;
}

// Takes "#rrggbb" or a palette name, and throws on an unknown name. For "#ff8000" the shifts yield
// 255, 128 and 0.
Tint ToTint(std::string_view text) {
    if (text.size() == 7 && text[0] == '#') {
        const long value = std::strtol(std::string(text.substr(1)).c_str(), nullptr, 16);
        return {static_cast<int>(value >> 16), static_cast<int>(value >> 8 & 255), static_cast<int>(value & 255)};
    }
    const auto found = kPalette.find(text);
    if (found == kPalette.end()) throw std::runtime_error("no such colour: " + std::string(text));
    return found->second;
}

// A share of 0 gives a, and 1 gives b. The share is not clamped here; Tint::Text limits channels
// when writing.
Tint Mix(Tint a, Tint b, float share) {
    const auto mix = [share](int x, int y) {
        return static_cast<int>(std::lround(static_cast<float>(x) * (1 - share) + static_cast<float>(y) * share));
    };
    return {mix(a.R, b.R), mix(a.G, b.G), mix(a.B, b.B)};
}
// Shadows lean to violet, light to yellow.
Tint Shadow(Tint c) { return Mix({c.R * 80 / 100, c.G * 72 / 100, c.B * 82 / 100}, {74, 44, 120}, 0.14f); }
Tint Light(Tint c) { return Mix(c, {255, 250, 226}, 0.38f); }
// Darkens first, then pulls over half way to a deep violet, so even pale colours get a dark edge:
// white (250, 246, 238) drops to (112, 88, 99) and ends as (72, 51, 75).
Tint Ink(Tint c) { return Mix({c.R * 45 / 100, c.G * 36 / 100, c.B * 42 / 100}, {40, 20, 56}, 0.55f); }
Tint Crease(Tint c) { return Mix(Shadow(c), Ink(c), 0.4f); }

// Reads "x y" pairs up to the first thing that is not a number. A '!' directly after y marks a
// corner: "0 0! 10 5" is a corner followed by a smooth point.
Path::Path(std::string_view points, bool isClosed) : isClosed_(isClosed) {
    // A view need not end in a zero character, which strtof relies on to stop.
    const std::string text(points);
    const char* at = text.c_str();
    for (;;) {
        char* end = nullptr;
        const float x = std::strtof(at, &end);
        if (end == at) break;
        at = end;
        const float y = std::strtof(at, &end);
        if (end == at) throw std::runtime_error("odd number of coordinates: " + text);
        at = end;
        const bool isCorner = *at == '!';
        at += isCorner;
        Add({x, y}, isCorner);
    }
}

// Walks the half backwards with x negated, which closes the outline in one continuous round.
// Points on the axis are skipped, as they would appear twice: (0,-10) (8,0) (0,10) gains just
// (-8,0).
Path Path::Mirrored(const Path& half) {
    Path whole = half;
    whole.Close();
    for (size_t i = half.points_.size(); i-- > 0;)
        if (half.points_[i].X != 0) whole.Add({-half.points_[i].X, half.points_[i].Y}, half.corners_[i]);
    return whole;
}

// Width and height are measured from the middle, so the full shape is twice as large. Eight smooth
// points are enough because Text rounds the pieces between them.
Path Path::Ellipse(Point middle, float width, float height) {
    Path path;
    for (int i = 0; i < 8; ++i) {
        const float angle = static_cast<float>(i) * 45 * kDegree;
        path.Add({middle.X + std::cos(angle) * width, middle.Y + std::sin(angle) * height});
    }
    path.Close();
    return path;
}

void Path::Add(Point point, bool isCorner) {
    points_.push_back(point);
    corners_.push_back(isCorner);
}

// Moves the points but keeps corners and closedness. Curves are worked out afterwards from the
// moved points, so a bend acts on the points and not on the finished curve.
Path Path::Changed(const std::function<Point(Point)>& change) const {
    Path path = *this;
    for (Point& point : path.points_) point = change(point);
    return path;
}

std::string Path::Text() const {
    const size_t count = points_.size();
    if (count < 2) return "M0 0";
    // Where the line heads to at each point.
    const auto direction = [&](size_t i) -> Point {
        // A zero direction means the point imposes no tangent. Open ends have a neighbour on one
        // side alone, so they are treated like corners.
        if (corners_[i] || (!isClosed_ && (i == 0 || i + 1 == count))) return {};
        const Point before = points_[(i + count - 1) % count], after = points_[(i + 1) % count], way = after - before;
        const float length = Length(way);
        return length > 0 ? way * (1 / length) : Point{};
    };
    std::string text = "M" + Pair(points_[0]);
    const size_t pieces = isClosed_ ? count : count - 1;
    for (size_t i = 0; i < pieces; ++i) {
        const size_t next = (i + 1) % count;
        const Point from = points_[i], to = points_[next];
        // Handles grow with the distance between points. On a unit circle of eight points that
        // distance is 0.765, giving handles of 0.276, close to the 0.265 that suits a true arc.
        const float reach = Length(to - from) * 0.36f;
        Point leave = direction(i), arrive = direction(next);
        if (leave.X == 0 && leave.Y == 0 && arrive.X == 0 && arrive.Y == 0) {
            text += "L" + Pair(to);
            continue;
        }
        // Without a tangent the handle lies on the straight line to the other point. For open
        // points (0,0) (10,0) (10,10) the first piece becomes "C3 0 7.5 -2.5 10 0": straight out
        // of the end, curving into the middle.
        const Point first = leave.X == 0 && leave.Y == 0 ? from + (to - from) * 0.3f : from + leave * reach;
        const Point second = arrive.X == 0 && arrive.Y == 0 ? to - (to - from) * 0.3f : to - arrive * reach;
        text += "C" + Pair(first) + ' ' + Pair(second) + ' ' + Pair(to);
    }
    return isClosed_ ? text + 'Z' : text;
}

Path Canvas::Placed(const Path& path) const {
    // The order is local_, then the bend, then matrix_. Without a bend local_ plays no part.
    return path.Changed([this](Point p) { return matrix_(bend_ ? bend_(local_(p)) : p); });
}

void Canvas::Solid(const Path& path, Tint tint, float shade) { Solid(path, {&path, 1}, tint, shade); }

// The edges that get an ink line may differ from the filled path, for instance to leave a seam
// open. They go through the same placement, so they must use the same coordinates.
void Canvas::Solid(const Path& path, std::span<const Path> edges, Tint tint, float shade) {
    const Path placed = Placed(path);
    const std::string outline = placed.Text();
    // Shapes drawn inside Within are cut off by its clip, so their full outline must not widen the
    // silhouette.
    if (depth_ == 0) contour_ += outline;
    std::string lines;
    for (const Path& edge : edges) lines += Placed(edge).Text();
    const float scale = Size();
    // The fill comes after the stroke and hides its inner half: of a width of 6 along the outline,
    // about 3 stays visible outside.
    shapes_ += "<path d='" + lines + "' fill='none' stroke='" + Ink(tint).Text() + "' stroke-width='" + Number(6 * std::min(scale, 1.2f)) +
               "'/><path d='" + outline + "' fill='" + (shade > 0 ? Shadow(tint) : tint).Text() + "'/>";
    if (shade <= 0) return;
    // The lit part is the same shape, moved towards the light.
    const Point lit = Point{-11, -8} * (shade * scale);
    const std::string clip = name_ + "c" + std::to_string(clips_++);
    const auto moved = [&](Point way, Tint colour) {
        return "<path d='" + placed.Changed([way](Point p) { return p + way; }).Text() + "' fill='" + colour.Text() + "'/>";
    };
    shapes_ += "<clipPath id='" + clip + "'><path d='" + outline + "'/></clipPath><g clip-path='url(#" + clip + ")'>";
    // Large shapes catch some light of the night along their dark edge.
    if (shade >= 0.9f) shapes_ += moved({}, Mix(Shadow(tint), {150, 160, 255}, 0.34f)) + moved(lit * 0.38f, Shadow(tint));
    shapes_ += moved(lit, tint) + "</g>";
}

void Canvas::Fill(const Path& path, Tint tint, float opacity) {
    shapes_ += "<path d='" + Placed(path).Text() + "' fill='" + tint.Text() + Seen(opacity) + "'/>";
}

void Canvas::Line(const Path& path, float width, Tint tint, float opacity) {
    // The points are already placed, but a stroke width is not, so it has to be scaled by hand.
    shapes_ += "<path d='" + Placed(path).Text() + "' fill='none' stroke='" + tint.Text() + "' stroke-width='" + Number(width * Size()) +
               Seen(opacity) + "'/>";
}

// Draws a line that tapers at both ends, as a filled shape. Half the width follows a sine over the
// point index: five points at width 8 give 0, 2.8, 4, 2.8 and 0. With two points both ends are
// zero, so a visible stroke takes at least three.
void Canvas::Stroke(const Path& path, float width, Tint tint, float opacity) {
    const std::vector<Point>& points = path.Points();
    const size_t count = points.size();
    std::vector<Point> sides;
    for (size_t i = 0; i < count; ++i) {
        const Point way = points[std::min(i + 1, count - 1)] - points[i ? i - 1 : 0];
        // The floor prevents a division by zero where the neighbours coincide; the side is then
        // zero as well.
        const float length = std::max(Length(way), 0.01f);
        const float place = count > 1 ? static_cast<float>(i) / static_cast<float>(count - 1) : 0;
        sides.push_back(Point{-way.Y, way.X} * (width / 2 * std::sin(place * 180 * kDegree) / length));
    }
    Path shape;
    for (size_t i = 0; i < count; ++i) shape.Add(points[i] + sides[i], i == 0 || i + 1 == count);
    // The way back leaves out both ends, where the two sides meet in one point.
    for (size_t i = count - 1; i-- > 1;) shape.Add(points[i] - sides[i]);
    shape.Close();
    Fill(shape, tint, opacity);
}

// The clip is placed with the matrix in force now; changes made inside draw do not move it.
void Canvas::Within(const Path& path, const std::function<void()>& draw) {
    const std::string clip = name_ + "c" + std::to_string(clips_++);
    shapes_ += "<clipPath id='" + clip + "'><path d='" + Placed(path).Text() + "'/></clipPath><g clip-path='url(#" + clip + ")'>";
    ++depth_;
    draw();
    --depth_;
    shapes_ += "</g>";
}

void Canvas::Through(const Matrix& matrix, const std::function<void()>& draw) {
    // Under a bend the matrix must act before it, so parts move along the bent surface; otherwise
    // it joins the outer placement.
    Matrix& current = bend_ ? local_ : matrix_;
    const Matrix before = current;
    current = current * matrix;
    draw();
    current = before;
}

void Canvas::Bent(std::function<Point(Point)> bend, const std::function<void()>& draw) {
    // The swap leaves the earlier bend in the parameter, and the second swap restores it. A nested
    // bend therefore replaces the outer one while it draws, and is not combined with it.
    std::swap(bend, bend_);
    draw();
    std::swap(bend, bend_);
}

// The silhouette comes first, so the shapes cover its middle and the outer half of its 15 wide
// stroke frames the whole figure. This width is not scaled by the matrix.
std::string Canvas::Text() const {
    return "<g stroke-linejoin='round' stroke-linecap='round'><path d='" + contour_ +
           "' fill='#2a1a3a' stroke='#2a1a3a' stroke-width='15'/>" + shapes_ + "</g>";
}

}  // namespace people
