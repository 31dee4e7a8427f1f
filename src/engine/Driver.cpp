#include "engine/Driver.h"

#include <algorithm>
#include <stdexcept>

#include "engine/Button.h"
#include "engine/Camera.h"
#include "engine/Canvas.h"
#include "engine/Element.h"
#include "engine/Engine.h"
#include "engine/FadeGroup.h"
#include "engine/Input.h"
#include "engine/Label.h"
#include "engine/Mask.h"
#include "engine/Painter.h"
#include "engine/SceneObjectExtensions.h"
#include "engine/Screen.h"
#include "engine/TaskList.h"

namespace sorvane {

namespace {

constexpr float kFrame = 1.0f / 60;
constexpr int kFinger = 0;

Rect OnPage(const SceneObject& object) {
    const Rect area = object.LocalRect();
    const Transform toPage = object.ToPage();
    Vector2 low = toPage({area.x, area.y}), high = low;
    for (Vector2 corner :
         {Vector2{area.x + area.width, area.y}, {area.x, area.y + area.height}, {area.x + area.width, area.y + area.height}}) {
        corner = toPage(corner);
        low = {std::min(low.x, corner.x), std::min(low.y, corner.y)};
        high = {std::max(high.x, corner.x), std::max(high.y, corner.y)};
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

Rect Overlap(const Rect& a, const Rect& b) {
    const float x = std::max(a.x, b.x), y = std::max(a.y, b.y);
    return {x, y, std::max(0.0f, std::min(a.x + a.width, b.x + b.width) - x), std::max(0.0f, std::min(a.y + a.height, b.y + b.height) - y)};
}

bool IsEmpty(const Rect& area) { return area.width <= 0 || area.height <= 0; }

// Reads the page as it is drawn.
struct Reader {
    std::vector<std::string> Texts;
    std::vector<Camera*> Cameras = Camera::WithWorlds();  // whose worlds are no part of the page

    // Takes on what an object does to all below it; false when nothing of that can be seen.
    static bool Enter(const SceneObject& object, Rect& seen) {
        if (const auto* group = object.Get<FadeGroup>(); group && group->Alpha() <= 0) return false;
        if (object.Get<Mask>()) seen = Overlap(seen, OnPage(object));
        return !IsEmpty(seen);
    }

    void Read(const SceneObject& object, Rect seen, bool isLayer = false) {
        if (!object.Shown() || (!isLayer && object.Get<Canvas>()) || !Enter(object, seen)) return;
        for (const Camera* camera : Cameras)
            if (camera->World() == &object) return;
        const auto* label = object.Get<Label>();
        if (label && label->Drawn() && label->Color().a > 0 && !label->Text().empty() && !IsEmpty(Overlap(seen, OnPage(object))))
            Texts.push_back(label->Text());
        for (const SceneObject* child : object.Children()) Read(*child, seen);
    }
};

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

void Driver::TapButton(const Element& element, int button) { Tap(element.Buttons[button].Object()); }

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
