#include "engine/Driver.h"

#include <stdexcept>

#include "engine/Engine.h"
#include "engine/Input.h"
#include "engine/SceneObjectExtensions.h"
#include "engine/Screen.h"
#include "engine/TaskList.h"

namespace sorvane {

namespace {

constexpr float kFrame = 1.0f / 60;
constexpr int kFinger = 0;

}  // namespace

void Driver::Frames(int count) {
    for (int i = 0; i < count; ++i) TheEngine().Advance(kFrame);
}

void Driver::Wait(float seconds) {
    const double end = TheEngine().Time() + seconds;
    while (!IsReached(TheEngine().Time(), end)) Frames();
}

bool Driver::WaitUntil(const std::function<bool()>& condition, float seconds) {
    const double end = TheEngine().Time() + seconds;
    while (!condition()) {
        if (IsReached(TheEngine().Time(), end)) return false;
        Frames();
    }
    return true;
}

void Driver::Tap(Vector2 point) {
    TheEngine().Input.TakeTouch(kFinger, TouchPhase::Began, point);
    TheEngine().Input.TakeTouch(kFinger, TouchPhase::Ended, point);
    Frames(2);
}

void Driver::Tap(const SceneObject& object) {
    const Vector2 place = object.ToPage()(object.LocalRect().Center()), page = TheEngine().Screen.Size();
    if (!object.ShownInTree() || !Rect{0, 0, page.x, page.y}.Contains(place))
        throw std::runtime_error(object.FullName() + " is out of the finger's reach");
    Tap(place);
}

void Driver::Drag(Vector2 from, Vector2 to, float seconds) {
    Input& input = TheEngine().Input;
    input.TakeTouch(kFinger, TouchPhase::Began, from);
    Frames();
    const int steps = std::max(1, static_cast<int>(seconds / kFrame + 0.5f));
    for (int i = 1; i <= steps; ++i) {
        input.TakeTouch(kFinger, TouchPhase::Moved, from + (to - from) * (static_cast<float>(i) / static_cast<float>(steps)));
        Frames();
    }
    input.TakeTouch(kFinger, TouchPhase::Ended, to);
    Frames();
}

void Driver::Type(const std::string& text) {
    TheEngine().Input.TakeText(text);
    Frames();
}

void Driver::Back() {
    TheEngine().Input.TakeKey(Key::Back);
    Frames();
}

SceneObject& Driver::Find(std::string_view path) const {
    const size_t end = path.find('/');
    std::vector<std::string_view> below;
    for (size_t cut = end; cut != path.npos;) {
        const size_t next = path.find('/', cut + 1);
        below.push_back(path.substr(cut + 1, next == path.npos ? next : next - cut - 1));
        cut = next;
    }
    SceneObject* found = nullptr;
    CustomExtension::BreathFirstSearch(TheEngine().Page(), [&](SceneObject& object, int, int) {
        if (!found && object.Name() == path.substr(0, end))
            found = below.empty() ? &object : CustomExtension::FindDescendant(&object, below);
    });
    if (!found) throw std::runtime_error("there is no " + std::string(path) + " in the tree");
    return *found;
}

}  // namespace sorvane
