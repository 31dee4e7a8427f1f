/*
 * Plays the running engine as a player would, by feeding touches, text and keys to its input and
 * then advancing frames so that they take effect. Waiting also runs on frames and reads the
 * engine's time. Before a tap on an object, its middle is carried to the page and checked for what
 * lies on top there. The texts in sight are gathered by walking the layers with a visible
 * rectangle that masks and pictures narrow on the way down.
 */
#include "engine/Driver.h"

#include <algorithm>
#include <stdexcept>

#include "engine/Button.h"
#include "engine/Camera.h"
#include "engine/Canvas.h"
#include "engine/Engine.h"
#include "engine/FadeGroup.h"
#include "engine/Image.h"
#include "engine/Input.h"
#include "engine/Label.h"
#include "engine/Mask.h"
#include "engine/Painter.h"
#include "engine/SceneObjectExtensions.h"
#include "engine/Screen.h"
#include "engine/ScrollView.h"
#include "engine/TaskList.h"
#include "engine/UIElementTouch.h"

namespace sorvane {

namespace {

using CustomExtension::IsWithin;

constexpr int kFinger = 0;

// What a tap on the object is for, but for a list around it.
const Behaviour* TakerOf(const SceneObject* object) {
    // The nearest one upwards counts. A scroll view is passed over, because otherwise two rows of
    // one list would share a taker, and one could cover the other unnoticed.
    for (; object; object = object->Parent())
        for (const auto& behaviour : object->Behaviours())
            if (dynamic_cast<const UIElementTouch*>(behaviour.get()) ||
                (dynamic_cast<const Control*>(behaviour.get()) && !dynamic_cast<const ScrollView*>(behaviour.get())))
                return behaviour.get();
    return nullptr;
}

// From points of an object to the page, also from within the world that a camera shows there.
Transform WayToPage(const SceneObject& object) {
    for (const Camera* camera : Camera::WithWorlds()) {
        if (!IsWithin(&object, *camera->World())) continue;
        // The product works from right to left: from the object to the camera's screen, from there
        // into the rectangle of the picture, and from the picture to the page.
        for (const RawImage* picture : CustomExtension::GetComponentsFromTree<RawImage>(TheEngine().Page()))
            if (picture->Object().ShownInTree() && Camera::ThatDraws(picture->Texture()) == camera)
                return picture->Object().ToPage() * camera->ToPicture(picture->Object().LocalRect()) * camera->ToScreen(object);
        throw std::runtime_error("no picture shows the world of " + object.FullName());
    }
    return object.ToPage();
}

Rect RectOnPage(const SceneObject& object) {
    const Transform toPage = WayToPage(object);
    const Rect own = object.LocalRect();
    const float right = own.x + own.width, top = own.y + own.height;
    // A turned object has no upright rectangle, so the box around its four corners stands for it.
    return BoxAround({toPage({own.x, own.y}), toPage({right, own.y}), toPage({right, top}), toPage({own.x, top})});
}

// Reads the page as it is drawn.
struct Reader {
    std::vector<std::string> Texts;
    std::vector<Camera*> Cameras = Camera::WithWorlds();  // whose worlds are no part of the page

    // Takes on what an object does to all below it; false when nothing of that can be seen.
    static bool Enter(const SceneObject& object, Rect& seen) {
        if (const auto* group = object.Get<FadeGroup>(); group && group->Alpha() <= 0) return false;
        if (object.Get<Mask>()) seen = Overlap(seen, RectOnPage(object));
        return !seen.IsEmpty();
    }

    void Read(const SceneObject& object, Rect seen, bool isLayer = false) {
        // A canvas below another object is skipped, because Texts reads each layer by itself and
        // would otherwise list its labels twice. Enter narrows this call's own copy of the
        // rectangle, so siblings are not affected.
        if (!object.Shown() || (!isLayer && object.Get<Canvas>()) || !Enter(object, seen)) return;
        // The root of a camera's world is left out here. Its objects are read through the picture
        // that shows them, cut to the rectangle of that picture.
        for (const Camera* camera : Cameras)
            if (camera->World() == &object) return;
        const auto* label = object.Get<Label>();
        if (label && label->Drawn() && label->Color().a > 0 && !label->Text().empty() && !Overlap(seen, RectOnPage(object)).IsEmpty())
            Texts.push_back(label->Text());
        if (const auto* picture = object.Get<RawImage>(); picture && picture->Drawn())
            if (const Camera* camera = Camera::ThatDraws(picture->Texture()))
                for (const SceneObject* standing : camera->Objects()) Read(*standing, Overlap(seen, RectOnPage(object)), true);
        for (const SceneObject* child : object.Children()) Read(*child, seen);
    }
};

}  // namespace

void Driver::Frames(int count) {
    for (int i = 0; i < count; ++i) {
        if (BetweenFrames) BetweenFrames();
        TheEngine().Advance(FrameTime);
        if (AfterFrame) AfterFrame();
    }
}

void Driver::Wait(float seconds) {
    const double end = TheEngine().Time() + seconds;
    while (!IsReached(TheEngine().Time(), end)) Frames();
}

bool Driver::WaitUntil(const std::function<bool()>& condition, float seconds) {
    const double end = TheEngine().Time() + seconds;
    // The condition is tested before the first frame and once more when the time is up. One that
    // holds already costs no frame, and a time of 0 still tests it once.
    while (!condition()) {
        if (IsReached(TheEngine().Time(), end)) return false;
        Frames();
    }
    return true;
}

void Driver::Await(std::string_view what, const std::function<bool()>& condition, float seconds) {
    if (WaitUntil(condition, seconds)) return;
    std::string message = "waited in vain for " + std::string(what) + "; in sight:";
    for (const std::string& text : Texts()) message += "\n  " + text;
    throw std::runtime_error(message);
}

void Driver::Tap(Vector2 point) {
    TheEngine().Input.TakeTouch(kFinger, TouchPhase::Began, point);
    TheEngine().Input.TakeTouch(kFinger, TouchPhase::Ended, point);
    Frames(2);
}

void Driver::Tap(const SceneObject& object) {
    const Vector2 page = TheEngine().Screen.Size();
    if (object.ShownInTree() && ScrollView::BringIntoView(object)) {  // as a player does who looks for a row
        // The frame that shows the scrolled row may also destroy it. The reference then turns
        // empty, and this has to be known before the object is used again.
        const Ref<const SceneObject> row = object;
        Frames();
        if (!row) throw std::runtime_error("what was to be tapped is gone");
    }
    // A hidden object gets a place outside the page, so the check below turns it down as well.
    const Vector2 place = object.ShownInTree() ? WayToPage(object)(object.LocalRect().Center()) : Vector2{-1, -1};
    if (!Rect{0, 0, page.x, page.y}.Contains(place)) throw std::runtime_error(object.FullName() + " is out of the finger's reach");
    const SceneObject* found = TheEngine().Input.ObjectAt(place);
    // The tap may go ahead when nothing is found there, when what is found lies within the object
    // or around it, or when both hand a tap to the same taker, as the picture and the label of one
    // button do.
    const bool isFree =
        !found || IsWithin(found, object) || IsWithin(&object, *found) || (TakerOf(found) && TakerOf(found) == TakerOf(&object));
    if (!isFree) throw std::runtime_error(found->FullName() + " covers " + object.FullName());
    Tap(place);
}

// The lowest in the tree, and of these the last. Tests ask for it in every frame, so hidden pages are passed by.
SceneObject* Driver::Reach(std::string_view text) const {
    const auto shows = [text](const SceneObject& object) {
        // Only the first label among an object's behaviours is compared.
        for (const auto& behaviour : object.Behaviours())
            if (const auto* label = behaviour->AsWidget() ? dynamic_cast<const Label*>(behaviour.get()) : nullptr)
                return label->Text().find(text) != std::string::npos;
        return false;
    };
    // The list grows while it is read, level by level, and nothing below a hidden object enters
    // it. Read from the back, it gives the deepest objects first, and the last among those of one
    // depth.
    std::vector<SceneObject*> shown{&TheEngine().Page()};
    for (size_t i = 0; i < shown.size(); ++i)
        for (int child = 0, count = shown[i]->ChildCount(); child < count; ++child)
            if (SceneObject* object = shown[i]->Child(child); object->Shown()) shown.push_back(object);
    for (size_t i = shown.size(); i-- > 0;) {
        if (!shows(*shown[i])) continue;
        const SceneObject* top = TheEngine().Input.ObjectAt(shown[i]->ToPage()(shown[i]->LocalRect().Center()));
        // What lies on top has to be the object itself or one above it in the tree, such as the
        // button around a label.
        if (top && IsWithin(shown[i], *top)) return shown[i];
    }
    return nullptr;
}

void Driver::Tap(std::string_view text) {
    // No frame runs between the end of the wait and the second Reach, so that one finds the object
    // again.
    if (!WaitUntil([&] { return Reach(text); }, 30)) throw std::runtime_error("no finger can reach " + std::string(text));
    Tap(*Reach(text));
}

void Driver::TapButton(const UIElement& element, Slot<Button> button) { Tap(element[button].Object()); }

void Driver::Drag(Vector2 from, Vector2 to, float seconds) {
    Input& input = TheEngine().Input;
    input.TakeTouch(kFinger, TouchPhase::Began, from);
    Frames();
    // Rounded to the nearest whole number: 0.2 seconds at 60 frames a second make 12 steps. A very
    // short drag still makes one move.
    const int steps = std::max(1, static_cast<int>(seconds / FrameTime + 0.5f));
    for (int i = 1; i <= steps; ++i) {
        // The last step has the full share of the way, so the finger is lifted where it already
        // is.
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
    // The path is tried from the page itself first, and a later match does not replace an earlier
    // one.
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
        // Read starts at the layer, so fades and masks of the objects above it have to be applied
        // here. One that leaves nothing visible drops the whole layer.
        for (const SceneObject* above = layer->Parent(); above && isSeen; above = above->Parent()) isSeen = Reader::Enter(*above, seen);
        if (isSeen) reader.Read(*layer, seen, true);
    }
    return reader.Texts;
}

bool Driver::Sees(std::string_view text) const {
    const std::vector<std::string> texts = Texts();
    // The text has to lie within a single label; parts spread over two are not found.
    return std::any_of(texts.begin(), texts.end(), [text](const std::string& seen) { return seen.find(text) != std::string::npos; });
}

Picture Driver::TakePicture() const {
    // A painter of its own draws the page as it stands, without advancing a frame.
    Painter painter;
    painter.Draw(TheEngine().Page());
    return painter.Capture();
}

}  // namespace sorvane
