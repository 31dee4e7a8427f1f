#include "engine/Driver.h"

#include <algorithm>
#include <stdexcept>

#include "engine/Button.h"
#include "engine/Camera.h"
#include "engine/Canvas.h"
#include "engine/Engine.h"
#include "engine/FadeGroup.h"
#include "engine/Input.h"
#include "engine/Label.h"
#include "engine/Mask.h"
#include "engine/Painter.h"
#include "engine/SceneObjectExtensions.h"
#include "engine/Screen.h"
#include "engine/TaskList.h"
#include "engine/UIElement.h"

namespace sorvane {

namespace {

constexpr float kFrame = 1.0f / 60;
constexpr int kFinger = 0;

// Reads the page as it is drawn.
struct Reader {
    std::vector<std::string> Texts;
    std::vector<Camera*> Cameras = Camera::WithWorlds();  // whose worlds are no part of the page

    // Takes on what an object does to all below it; false when nothing of that can be seen.
    static bool Enter(const SceneObject& object, Rect& seen) {
        if (const auto* group = object.Get<FadeGroup>(); group && group->Alpha() <= 0) return false;
        if (object.Get<Mask>()) seen = Overlap(seen, object.PageRect());
        return !seen.IsEmpty();
    }

    void Read(const SceneObject& object, Rect seen, bool isLayer = false) {
        if (!object.Shown() || (!isLayer && object.Get<Canvas>()) || !Enter(object, seen)) return;
        for (const Camera* camera : Cameras)
            if (camera->World() == &object) return;
        const auto* label = object.Get<Label>();
        if (label && label->Drawn() && label->Color().a > 0 && !label->Text().empty() && !Overlap(seen, object.PageRect()).IsEmpty())
            Texts.push_back(label->Text());
        for (const SceneObject* child : object.Children()) Read(*child, seen);
    }
};

}  // namespace

void Driver::Frames(int count) {
    for (int i = 0; i < count; ++i) {
        if (BetweenFrames) BetweenFrames();
        TheEngine().Advance(kFrame);
    }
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

SceneObject* Driver::Reach(std::string_view text) const {
    SceneObject* found = nullptr;
    CustomExtension::BreathFirstSearch(TheEngine().Page(), [&](SceneObject& object, int, int) {
        const auto* label = object.Get<Label>();
        if (!label || !object.ShownInTree() || label->Text().find(text) == std::string::npos) return;
        const SceneObject* top = TheEngine().Input.ObjectAt(object.ToPage()(object.LocalRect().Center()));
        for (const SceneObject* around = &object; top && around; around = around->Parent())
            if (around == top) found = &object;
    });
    return found;
}

void Driver::Tap(std::string_view text) {
    if (!WaitUntil([&] { return Reach(text); }, 30)) throw std::runtime_error("no finger can reach " + std::string(text));
    Tap(*Reach(text));
}

void Driver::TapButton(const UIElement& element, int button) { Tap(element.Buttons[button].Object()); }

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
    SceneObject* found = TheEngine().Page().Child(path);
    CustomExtension::BreathFirstSearch(TheEngine().Page(), [&](SceneObject& object, int, int) {
        if (!found) found = object.Child(path);
    });
    if (!found) throw std::runtime_error("there is no " + std::string(path) + " in the tree");
    return *found;
}

std::vector<std::string> Driver::Texts() const {
    Reader reader;
    for (const SceneObject* layer : Canvas::Layers()) {
        Rect seen = TheEngine().Page().LocalRect();
        bool isSeen = true;
        for (const SceneObject* above = layer->Parent(); above && isSeen; above = above->Parent()) isSeen = Reader::Enter(*above, seen);
        if (isSeen) reader.Read(*layer, seen, true);
    }
    return reader.Texts;
}

bool Driver::Sees(std::string_view text) const {
    const std::vector<std::string> texts = Texts();
    return std::any_of(texts.begin(), texts.end(), [text](const std::string& seen) { return seen.find(text) != std::string::npos; });
}

Picture Driver::TakePicture() const {
    Painter painter;
    painter.Draw(TheEngine().Page());
    return painter.Capture();
}

}  // namespace sorvane
