/*
 * Moves a content object inside its window. Pointer events change the drag flag and the two Axis
 * records, and OnAnimate turns these into a position that Place writes to the content. That
 * position is read back from the content's rectangle, so a move by other code shows as a
 * difference from placed_. SetPosition places the content at once, and the next OnAnimate reports
 * it. ScrollBar reads the position in its late step and turns it into anchors for its handle.
 */
#include "engine/ScrollView.h"

#include <algorithm>
#include <cmath>

#include "engine/CopiedObjects.h"
#include "engine/Engine.h"
#include "engine/Input.h"
#include "engine/LayoutGroup.h"
#include "engine/SceneObject.h"
#include "engine/Screen.h"

namespace sorvane {

namespace {

constexpr float kSlowing = 2;      // how fast a list that was let go loses speed
constexpr float kSpring = 14;      // how fast it comes back from beyond its end
constexpr float kWheelStep = 160;  // units a notch
constexpr float kStill = 8;        // units a second that nobody sees
constexpr float kSlow = 60;        // units a second at which a row can be aimed at

// How far it gives way beyond an end when pulled so far: less and less, never as far as it is long.
float Yield(float pulled, float length) { return length * (1 - 1 / (pulled * 0.55f / length + 1)); }
// The inverse of Yield: with a length of 1000, a pull of 1000 yields about 355, and 355 leads back
// to about 1000. The cap at 0.95 keeps 1 - part from reaching zero.
float Pulled(float yielded, float length) {
    const float part = std::min(yielded / length, 0.95f);
    return length / 0.55f * part / (1 - part);
}

float YieldBeyond(float position, float end, float length) {
    if (position < 0) return -Yield(-position, length);
    return position > end ? end + Yield(position - end, length) : position;
}

float PulledBeyond(float position, float end, float length) {
    if (position < 0) return -Pulled(-position, length);
    return position > end ? end + Pulled(position - end, length) : position;
}

}  // namespace

SceneObject& ScrollView::Content() const {
    SceneObject* content = Object().Child(0);
    return content ? *content : SceneObject::Create("Content", Object());
}

// Content whose top edge lies 300 above the window's top edge is scrolled by y = 300.
Vector2 ScrollView::Position() const {
    const SceneObject& content = Content();
    const Rect inner = content.LocalRect(), view = Object().LocalRect();
    const Vector3 place = content.LocalPosition();
    return {view.x - (place.x + inner.x), place.y + inner.y + inner.height - (view.y + view.height)};
}

// Goes from the innermost list outwards. Each round asks for the object's place anew, since a list
// scrolled before has moved it.
bool ScrollView::BringIntoView(const SceneObject& object) {
    bool moved = false;
    for (const SceneObject* above = object.Parent(); above; above = above->Parent()) {
        auto* list = above->Get<ScrollView>();
        if (!list || !list->Interactable()) continue;
        const Vector2 place = above->ToPage().Inverse()(object.ToPage()(object.LocalRect().Center()));
        if (above->LocalRect().Contains(place)) continue;
        const Vector2 way = place - above->LocalRect().Center(), now = list->Position();
        // Places count upwards but positions downwards: an object 200 below the middle has way.y =
        // -200 and adds 200 to the position.
        list->SetPosition({now.x + way.x, now.y - way.y});
        moved = true;
    }
    return moved;
}

void ScrollView::ShowWhole(const SceneObject& row) {
    const SceneObject* window = row.Parent();
    while (window && !window->Get<ScrollView>()) window = window->Parent();
    if (!window) return;
    const Rect view = window->PageRect(), place = row.PageRect();
    const float above = place.y + place.height - (view.y + view.height), below = view.y - place.y;
    // Negative moves scroll up. A row that sticks out below goes up only until its own top meets
    // the window's: 300 hidden below with 100 free above moves by 100.
    const float move = above > 0 ? -above : std::clamp(below, 0.0f, -above);
    auto& list = *window->Get<ScrollView>();
    if (move != 0) list.SetPosition({list.Position().x, list.Position().y + move});
}

Vector2 ScrollView::End() const {
    const Vector2 content = Content().Size(), view = Object().Size();
    return {std::max(0.0f, content.x - view.x), std::max(0.0f, content.y - view.y)};
}

// On whole pixels, so that nothing in the list trembles against the rest.
void ScrollView::Place(Vector2 position) {
    const float scale = TheEngine().Screen.PixelsPerUnit();
    const auto whole = [scale](float value) { return std::round(value * scale) / scale; };
    const Vector2 now = Position();
    // Position().x grows as the content goes left, hence the turned sign.
    const Vector2 move{horizontal_ ? now.x - whole(position.x) : 0, vertical_ ? whole(position.y) - now.y : 0};
    if (std::abs(move.x) > 0.01f || std::abs(move.y) > 0.01f) Content().SetAnchoredPosition(Content().AnchoredPosition() + move);
    // Read back instead of taken from the request, so that OnAnimate doesn't take the rounding for
    // someone else's move.
    placed_ = Position();
}

void ScrollView::SetPosition(Vector2 position) {
    SettleLayouts();  // the content may just have been filled
    const Vector2 end = End();
    // A fresh Axis also clears velocity and wheel.
    x_ = {std::clamp(position.x, 0.0f, end.x)};
    y_ = {std::clamp(position.y, 0.0f, end.y)};
    x_.Finger = x_.At, y_.Finger = y_.At;
    Place({x_.At, y_.At});
}

bool ScrollView::OnPointer(const PointerEvent& event) {
    // A drag under way is still followed when the list stops being interactable, so that its end
    // clears dragging_.
    if (!Interactable() && !dragging_) return false;
    const Vector2 end = End(), size = Object().Size();
    switch (event.Action) {
        case PointerAction::BeginDrag: {
            // A finger that moves across the list is for someone else. The event says where it started.
            const Vector2 moved = TheEngine().Input.PointerPosition() - event.Position;
            const bool across = std::abs(moved.x) > std::abs(moved.y);
            if (across ? !horizontal_ || end.x == 0 : !vertical_ || end.y == 0) return false;
            dragging_ = true;
            // Finger starts at the pull that would give the present position, so a list caught
            // beyond its end doesn't jump. End is noted for the speed in Animate.
            x_ = {Position().x, PulledBeyond(Position().x, end.x, size.x), 0, 0, end.x};
            y_ = {Position().y, PulledBeyond(Position().y, end.y, size.y), 0, 0, end.y};
            return true;
        }
        case PointerAction::Drag:
            x_.Finger -= event.Delta.x;
            y_.Finger += event.Delta.y;
            return true;
        case PointerAction::EndDrag: dragging_ = false; return true;
        case PointerAction::Wheel:
            if (end.x == 0 && end.y == 0) return false;
            (vertical_ ? y_ : x_).Wheel -= event.Delta.y * kWheelStep;
            return true;
        default: return false;
    }
}

bool ScrollView::StopRun() {
    // Both speeds are cleared even when the answer is false; a list beyond its end still springs
    // back.
    const float speed = std::max(std::abs(std::exchange(x_.Velocity, 0.0f)), std::abs(std::exchange(y_.Velocity, 0.0f)));
    return speed > kSlow;
}

void ScrollView::OnAnimate(float seconds) {
    const Vector2 now = Position(), end = End(), size = Object().Size();
    if (now != placed_ && !dragging_) {  // someone else moved it, or its size changed
        // Taking over the new place drops velocity and wheel, or the old movement would go on
        // against the other one.
        x_ = {now.x}, y_ = {now.y};
        placed_ = now;
    }
    if (horizontal_) Animate(x_, end.x, size.x, seconds);
    if (vertical_) Animate(y_, end.y, size.y, seconds);
    // At keeps its fraction while Place rounds, so steps smaller than a pixel add up over the
    // frames.
    Place({x_.At, y_.At});

    if (placed_ == reported_) return;
    reported_ = placed_;
    Report("a scroll view's movement", onScroll_);
}

void ScrollView::Animate(Axis& axis, float end, float length, float seconds) const {
    if (seconds <= 0 || length <= 0) return;
    if (dragging_) {
        const float to = YieldBeyond(axis.Finger, end, length);
        // The speed of the last few frames: a finger that rests before it lets go throws nothing, and
        // neither does a list that changed its length.
        const float speed = end == axis.End ? (to - axis.At) / seconds : 0;
        axis.Velocity += (speed - axis.Velocity) * std::min(1.0f, seconds * 25);
        axis.At = to;
        axis.End = end;
        return;
    }
    if (axis.Wheel != 0) {
        // The part taken follows from the time, not from the number of frames: 160 units to go and
        // 0.05 seconds give a step of about 81. The last unit goes at once, as shrinking steps
        // would never quite use it up.
        const float step = std::abs(axis.Wheel) < 1 ? axis.Wheel : axis.Wheel * (1 - std::exp(-seconds * 14));
        axis.Wheel -= step;
        axis.At = std::clamp(axis.At + step, 0.0f, end);
    }
    const float nearest = std::clamp(axis.At, 0.0f, end), beyond = axis.At - nearest;
    if (beyond != 0) {
        // A spring that swings back just once, whatever the length of the frame.
        const float pull = axis.Velocity + beyond * kSpring, slowing = std::exp(-kSpring * seconds);
        // The exact solution of a critically damped spring, so a long frame can't make it swing
        // wider and wider.
        axis.At = nearest + (beyond + pull * seconds) * slowing;
        axis.Velocity = (axis.Velocity - pull * kSpring * seconds) * slowing;
        if (std::abs(axis.At - nearest) < 0.5f && std::abs(axis.Velocity) < kStill * 4) axis = {nearest};
    } else if (axis.Velocity != 0) {
        const float slowing = std::exp(-kSlowing * seconds);
        // The way covered by a fading speed: 1000 units a second run on for about 500 units.
        // Nothing clamps it here; past an end the spring takes over in the next frame with the
        // speed that is left.
        axis.At += axis.Velocity * (1 - slowing) / kSlowing;
        axis.Velocity = std::abs(axis.Velocity) < kStill ? 0 : axis.Velocity * slowing;
    }
}

void ScrollView::OnHidden() {
    // A list hidden in the middle of a drag must not come back as if still held.
    dragging_ = false;
    x_.Velocity = y_.Velocity = x_.Wheel = y_.Wheel = 0;
}

std::unique_ptr<Behaviour> ScrollView::Copy() const {
    auto copy = std::make_unique<ScrollView>(*this);
    copy->x_ = {x_.At}, copy->y_ = {y_.At};
    copy->dragging_ = false;
    copy->onScroll_ = nullptr;
    return copy;
}

void ScrollBar::OnCreated() {
    for (SceneObject* above = Object().Parent(); above && !view_; above = above->Parent()) view_ = above->Get<ScrollView>();
}

void ScrollBar::OnLateStep(float) {
    constexpr float kLeastHandle = 64;
    SceneObject* handle = Object().Child("Handle");
    if (!handle || !view_) return;
    const Vector2 content = view_->Content().Size(), view = view_->Object().Size(), position = view_->Position();
    const float whole = vertical_ ? content.y : content.x, seen = vertical_ ? view.y : view.x;
    // A shown handle means a difference above half a unit, so the division by whole - seen below
    // is never by zero.
    handle->SetShown(whole > seen + 0.5f);
    if (!handle->Shown()) return;
    const float bar = vertical_ ? Object().Size().y : Object().Size().x,
                part = std::clamp(std::max(seen / whole, kLeastHandle / bar), 0.0f, 1.0f);
    // With 500 of 2000 units seen on a bar of 500, part is 0.25; a position of 300 out of 1500
    // gives from 0.15 and to 0.4.
    const float from = std::clamp((vertical_ ? position.y : position.x) / (whole - seen), 0.0f, 1.0f) * (1 - part), to = from + part;
    // Anchors count from the bottom, so on a vertical bar that becomes 0.6 to 0.85.
    const Vector2 min = vertical_ ? Vector2{0, 1 - to} : Vector2{from, 0}, max = vertical_ ? Vector2{1, 1 - from} : Vector2{to, 1};
    if (min != handle->AnchorMin() || max != handle->AnchorMax()) handle->SetAnchors(min, max);
}

void ScrollBar::Relink(const CopiedObjects& copied) { copied.Relink(view_); }

}  // namespace sorvane
