/*
 * Turns SDL events into touches, keys and typed text and brings them to the behaviours of scene
 * objects. Take collects between frames: contacts, wheel and keys in next_, and what belongs to a
 * text receiver in typed_. Step then makes next_ the current now_, updates the touches, and sends
 * typed text, touches and wheel in this order. One finger at a time owns the press, which passes
 * through Begin, Follow and End. ObjectAt searches the canvas layers from the top for its target,
 * and Offer climbs from there to the first behaviour that takes the event.
 */
#include "engine/Input.h"

#include <SDL.h>

#include <algorithm>
#include <cstring>
#include <memory>

#include "engine/Camera.h"
#include "engine/Canvas.h"
#include "engine/Control.h"
#include "engine/Engine.h"
#include "engine/FadeGroup.h"
#include "engine/Image.h"
#include "engine/LayoutGroup.h"
#include "engine/Mask.h"
#include "engine/RunStep.h"
#include "engine/SceneObject.h"
#include "engine/SceneObjectExtensions.h"
#include "engine/Screen.h"
#include "engine/ScrollView.h"
#include "engine/Widget.h"

namespace sorvane {

namespace {

using CustomExtension::IsWithin;

constexpr int kMouse = -1;        // as a finger
constexpr float kDragStart = 24;  // page units that a finger may tremble

constexpr std::pair<SDL_Keycode, Key> kKeys[] = {
    {SDLK_ESCAPE, Key::Back},     {SDLK_AC_BACK, Key::Back},  {SDLK_RETURN, Key::Return},
    {SDLK_KP_ENTER, Key::Return}, {SDLK_DELETE, Key::Delete}, {SDLK_BACKSPACE, Key::Backspace},
    {SDLK_LEFT, Key::Left},       {SDLK_RIGHT, Key::Right},   {SDLK_HOME, Key::Home},
    {SDLK_END, Key::End},         {SDLK_UP, Key::Up},         {SDLK_DOWN, Key::Down},
    {SDLK_TAB, Key::Tab},
};

constexpr struct {
    SDL_Keycode Code;
    std::string_view Axis;
    float Value;
} kAxes[] = {
    {SDLK_LEFT, "Horizontal", -1}, {SDLK_RIGHT, "Horizontal", 1}, {SDLK_DOWN, "Vertical", -1}, {SDLK_UP, "Vertical", 1},
    {SDLK_a, "PanX", -1},          {SDLK_d, "PanX", 1},           {SDLK_s, "PanY", -1},        {SDLK_w, "PanY", 1},
};

// Whether a finger at this point, as seen from the object's pivot, reaches what is below the object.
bool LetsThrough(const SceneObject& object, Vector2 point) {
    // Widgets are passed over, since they are asked later by FindTopmost. A false here shuts out
    // the object together with all its children.
    for (const auto& behaviour : object.Behaviours()) {
        if (behaviour->AsWidget()) continue;
        if (const auto* group = dynamic_cast<const FadeGroup*>(behaviour.get()); group && !group->BlocksTouches()) return false;
        if (dynamic_cast<const Mask*>(behaviour.get()) && !object.LocalRect().Contains(point)) return false;
    }
    return true;
}

// Declared ahead because the search returns to it from children and from pictured worlds. The
// point is in the parent's system, and isLayer lets in an object that is a canvas itself.
SceneObject* FindTopmost(SceneObject& object, Vector2 point, const SceneObject* except, bool isLayer = false);

SceneObject* FindInChildren(const SceneObject& object, Vector2 point, const SceneObject* except) {
    constexpr int longList = 24;
    const int count = object.ChildCount();
    // From 25 children on, a settled layout names the rows at the point, which spares a try of
    // every child. Rows that are not settled may stand elsewhere, so then all children are walked.
    if (const auto* group = count > longList ? object.Get<LayoutGroup>() : nullptr; group && group->IsSettled()) {
        const std::span<const LayoutGroup::Row> rows = group->RowsIn({point.x, point.y, 0, 0});
        for (size_t i = rows.size(); i-- > 0;)
            if (SceneObject* found = FindTopmost(*rows[i].Object, point, except)) return found;
        return nullptr;
    }
    // Backwards, because later children lie on top.
    for (int i = count; i-- > 0;)
        if (SceneObject* found = FindTopmost(*object.Child(i), point, except)) return found;
    return nullptr;
}

// A picture of a small world shows the objects there.
SceneObject* FindInWorld(const RawImage& picture, Vector2 point, const SceneObject* except) {
    const Camera* camera = Camera::ThatDraws(picture.Texture());
    if (!camera) return nullptr;
    // Two ways back: from the picture's rectangle to what the camera sees, and below from there to
    // the plane of each object.
    const Vector2 seen = camera->ToPicture(picture.Object().LocalRect()).Inverse()(point);
    const std::vector<SceneObject*> objects = camera->Objects();
    for (size_t i = objects.size(); i-- > 0;)
        if (SceneObject* found = FindTopmost(*objects[i], camera->PlaneOf(*objects[i]).Inverse()(seen), except, true)) return found;
    return nullptr;
}

// Children lie on top. The point is as seen from the parent's pivot.
SceneObject* FindTopmost(SceneObject& object, Vector2 point, const SceneObject* except, bool isLayer) {
    // With a scale of 0 the inverse would be the zero transform, which puts every point on the
    // pivot and could report a false hit.
    if (&object == except || !object.Shown() || object.Scale().x == 0 || object.Scale().y == 0) return nullptr;
    // A canvas inside another is a layer of its own, which ObjectAt visits separately.
    if (!isLayer && object.Get<Canvas>()) return nullptr;
    point = object.ToParent().Inverse()(point);
    if (!LetsThrough(object, point)) return nullptr;
    // Asked before the object's own rectangle, as children may reach beyond it.
    if (SceneObject* found = FindInChildren(object, point, except)) return found;
    if (!object.LocalRect().Contains(point)) return nullptr;
    // A control without any widget catches the finger with its bare rectangle. As soon as it has a
    // widget, even one that is not drawn, TakesTouches decides.
    bool isPainted = false, isControl = false;
    for (const auto& behaviour : object.Behaviours()) {
        Widget* widget = behaviour->AsWidget();
        isPainted |= widget != nullptr;
        isControl |= !widget && dynamic_cast<Control*>(behaviour.get());
        if (!widget || !widget->Drawn()) continue;
        // The world in the picture goes first; where nothing is hit there, the picture itself may
        // still take the touch.
        if (const auto* picture = dynamic_cast<const RawImage*>(widget))
            if (SceneObject* found = FindInWorld(*picture, point, except)) return found;
        if (widget->TakesTouches()) return &object;
    }
    return isControl && !isPainted ? &object : nullptr;
}

// True also when the behaviour failed: a broken button lets no tap through to what lies behind it.
bool Tell(Behaviour& behaviour, const PointerEvent& event) {
    bool taken = true;
    RunStep("a touch", &behaviour.Object(), [&] { taken = behaviour.OnPointer(event); });
    return taken;
}

void Send(const Ref<Behaviour>& behaviour, const PointerEvent& event) {
    if (behaviour) Tell(*behaviour, event);
}

// A finger that comes down on a running list only stops it.
bool StopLists(SceneObject* object) {
    bool stopped = false;
    // Climbs to the root without stopping at the first find, so lists inside lists all come to
    // rest.
    for (; object; object = object->Parent())
        if (auto* list = object->Get<ScrollView>()) stopped |= list->StopRun();
    return stopped;
}

// Gives the event to the nearest behaviour that takes it, from the object upwards.
Behaviour* Offer(SceneObject* object, const PointerEvent& event) {
    // The size is asked anew in each round because a handler may add or remove behaviours, and an
    // object that is gone ends the climb.
    for (; object && !object->IsGone(); object = object->Parent())
        for (size_t i = 0; i < object->Behaviours().size(); ++i)
            if (Behaviour& behaviour = *object->Behaviours()[i]; Tell(behaviour, event)) return &behaviour;
    return nullptr;
}

// A window may count its own size in other steps than the pixels that are drawn.
Vector2 PixelsPerStep(SDL_Window* window) {
    int width = 0, height = 0;
    if (window) SDL_GetWindowSize(window, &width, &height);
    // Without a window, or with one of no size, steps count as pixels. A window 400 steps wide
    // with 800 pixels gives 2.
    if (width <= 0 || height <= 0) return {1, 1};
    const Vector2 pixels = TheEngine().Screen.Pixels();
    return {pixels.x / static_cast<float>(width), pixels.y / static_cast<float>(height)};
}

Vector2 ToPage(Uint32 window, int x, int y) {
    const Vector2 pixels = PixelsPerStep(SDL_GetWindowFromID(window));
    return TheEngine().Screen.FromPixels({static_cast<float>(x) * pixels.x, static_cast<float>(y) * pixels.y});
}

}  // namespace

SceneObject* Input::ObjectAt(Vector2 point, const SceneObject* except) const {
    std::vector<SceneObject*> layers = Canvas::Layers();
    // The last layer lies on top and is tried first.
    for (; !layers.empty(); layers.pop_back()) {
        SceneObject& layer = *layers.back();
        Vector2 seen = point;
        bool isReached = true;
        // FindTopmost does not pass through the objects above a nested layer, so their masks and
        // fade groups are asked here, each with the point in its own system.
        for (const SceneObject* above = layer.Parent(); above && isReached; above = above->Parent())
            isReached = LetsThrough(*above, above->ToPage().Inverse()(point));
        if (!isReached) continue;
        if (layer.Parent()) seen = layer.Parent()->ToPage().Inverse()(point);
        if (SceneObject* found = FindTopmost(layer, seen, except, true)) return found;
    }
    return nullptr;
}

void Input::Step() {
    // What arrives or is queued by handlers during this step lands in the emptied next_ and waits
    // for the next frame.
    now_ = std::exchange(next_, {});
    ReadContacts();
    // Goes before the touches: a tap may end the typing, and StopTyping throws away what was not
    // sent yet.
    SendTyped();
    for (const Touch& touch : touches_) {
        // A finger is followed from the frame after its Began, so its Down and Up fall into
        // different frames. Fingers other than that of the press go nowhere.
        if (touch.Phase == TouchPhase::Began)
            Begin(touch);
        else if (press_ && press_->Finger == touch.Id)
            Follow(*press_, touch);
    }
    if (now_.Wheel != Vector2{} && enabled_) {
        SceneObject* over = ObjectAt(pointer_);
        Offer(over, {PointerAction::Wheel, pointer_, now_.Wheel, over, {}});
    }
}

// A finger that came down and left again between two frames is seen in both of them.
void Input::ReadContacts() {
    // An ended touch stays in the list for one frame, which is how ButtonReleased can see it.
    std::erase_if(touches_, [](const Touch& touch) { return touch.Phase == TouchPhase::Ended || touch.Phase == TouchPhase::Canceled; });
    for (Touch& touch : touches_) touch.Phase = TouchPhase::Stationary, touch.Delta = {};
    // Forgotten only when all fingers are up. If the first one lifts earlier, no other takes its
    // place.
    if (touches_.empty()) firstFinger_.reset();
    if (!now_.Contacts.empty()) lastTouched_ = TheEngine().RealTime();

    // Fingers that began or ended in this frame. Their further contacts go back into next_, ahead
    // of new events: of Began, Moved and Ended queued together, the last two are read a frame
    // later.
    std::unordered_set<int> settled;
    // Contacts that fit no touch are dropped, such as the motion of a mouse with no button down,
    // or a second Began of a finger that is already there.
    for (const Contact& contact : now_.Contacts) {
        const auto touch = std::find_if(touches_.begin(), touches_.end(), [&](const Touch& t) { return t.Id == contact.Finger; });
        if (settled.contains(contact.Finger)) {
            next_.Contacts.push_back(contact);
        } else if (contact.Phase == TouchPhase::Began && touch == touches_.end()) {
            if (touches_.empty()) firstFinger_ = contact.Finger;
            touches_.push_back({contact.Finger, contact.Phase, contact.Position, {}});
            settled.insert(contact.Finger);
        } else if (contact.Phase != TouchPhase::Began && touch != touches_.end()) {
            // Moves within a frame add up: from 10 to 14 and on to 20 makes 4 + 6 = 10. The old
            // position is needed here, so it is replaced afterwards.
            touch->Delta = touch->Delta + contact.Position - touch->Position;
            touch->Position = contact.Position;
            touch->Phase = contact.Phase;
            if (contact.Phase != TouchPhase::Moved) settled.insert(contact.Finger);
        }
    }
    if (const Touch* first = FirstFinger()) mouse_ = first->Position;
    // Kept for the whole frame, while Take may already move mouse_ on.
    pointer_ = mouse_;
}

void Input::Begin(const Touch& touch) {
    SceneObject* hit = press_ || !enabled_ ? nullptr : ObjectAt(touch.Position);
    if (!hit) return;
    // Stored before any behaviour hears of it, so that Lose finds the press even when called from
    // the handler of Down.
    press_ = Press{touch.Id, touch.Position, touch.Position, hit};
    // Without a Taker no click can follow, but the finger may still start a drag.
    if (StopLists(hit)) return;
    press_->Taker = Offer(hit, {PointerAction::Down, touch.Position, {}, hit, {}});
}

void Input::Follow(Press& press, const Touch& touch) {
    // Compares squares: 15 across and 20 up give 625, more than 24 * 24 = 576. The drag is offered
    // once; if nobody takes it, the press can still end as a click.
    if (!press.IsDrag && VectorExtension::SquareDistance(touch.Position, press.Start) > kDragStart * kDragStart && enabled_) {
        press.IsDrag = true;
        // Lose clears Hit when its object goes, and then the place is searched again.
        SceneObject* start = press.Hit ? press.Hit.Get() : ObjectAt(press.Start);
        press.Dragger = Offer(start, {PointerAction::BeginDrag, press.Start, {}, start, {}});
        // When another behaviour drags, the Taker gets its Up now. It is emptied first, so End
        // tells it neither a second Up nor a click.
        if (press.Dragger && press.Dragger != press.Taker)
            Send(std::exchange(press.Taker, nullptr), {PointerAction::Up, touch.Position, {}, ObjectAt(touch.Position), {}});
    }
    if (press.Dragger && touch.Position != press.Last) {
        // Last still holds the start at the first Drag, which thereby includes the way the finger
        // trembled before.
        const Vector2 delta = touch.Position - std::exchange(press.Last, touch.Position);
        SceneObject& dragged = press.Dragger->Object();
        // The dragged object is left out of the search, or it would hide what lies below the
        // finger.
        Send(press.Dragger, {PointerAction::Drag, touch.Position, delta, ObjectAt(touch.Position, &dragged), dragged});
    }
    if (touch.Phase == TouchPhase::Ended || touch.Phase == TouchPhase::Canceled || !enabled_) {
        // Disabled input ends the press too. The reset must come last, since press refers to what
        // press_ holds.
        End(press, touch);
        press_.reset();
    }
}

void Input::End(const Press& press, const Touch& touch) {
    // A touch that does not count still brings EndDrag and Up, so that behaviours can tidy up, but
    // neither Drop nor Click.
    const bool counts = touch.Phase == TouchPhase::Ended && enabled_ && !press.IsLost;
    SceneObject* dragged = press.Dragger ? &press.Dragger->Object() : nullptr;
    PointerEvent event{PointerAction::EndDrag, touch.Position, {}, ObjectAt(touch.Position, dragged), dragged};
    if (press.Dragger) {
        Send(press.Dragger, event);
        event.Action = PointerAction::Drop;
        // Offered to what lies below the finger, not to the Dragger.
        if (counts) Offer(event.Over, event);
    }
    event.Action = PointerAction::Up;
    Send(press.Taker, event);
    event.Action = PointerAction::Click;
    // Over may be a child of the Taker's object, such as the label on a button. After a drag that
    // was taken there is no click.
    if (counts && press.Taker && !press.Dragger && IsWithin(event.Over, press.Taker->Object())) Send(press.Taker, event);
}

void Input::CancelTouches() {
    // Fingers still waiting in next_ have no touch yet and need their own end. The copy is needed
    // because TakeTouch appends to the same list.
    for (const Contact& contact : std::vector(next_.Contacts))
        if (contact.Phase == TouchPhase::Began) TakeTouch(contact.Finger, TouchPhase::Canceled, contact.Position);
    // Only queued: the next Step carries it through Follow and End, with an Up but no click.
    for (const Touch& touch : touches_) TakeTouch(touch.Id, TouchPhase::Canceled, touch.Position);
    heldKeys_.clear();
    rightHeld_ = false;
}

void Input::Lose(const SceneObject& object) {
    if (!press_) return;
    // During a drag only the disappearance of the dragged object counts; one that is still shown
    // keeps its drag. Before a drag, the press is lost in either case and cannot click any more.
    if (press_->Dragger)
        press_->IsLost |= !object.ShownInTree() && IsWithin(&press_->Dragger->Object(), object);
    else
        press_->IsLost |= IsWithin(press_->Taker ? &press_->Taker->Object() : press_->Hit.Get(), object);
    if (IsWithin(press_->Hit, object)) press_->Hit = nullptr;
}

const Touch* Input::FirstFinger() const {
    for (const Touch& touch : touches_)
        if (touch.Id == firstFinger_) return &touch;
    return nullptr;
}

bool Input::ButtonHeld(int button) const {
    const Touch* first = FirstFinger();
    // 0 is the first finger or the left mouse button; any other number means the right one.
    return button == 0 ? first && first->Phase != TouchPhase::Ended && first->Phase != TouchPhase::Canceled : rightHeld_;
}

bool Input::ButtonPressed(int button) const {
    const Touch* first = FirstFinger();
    return button == 0 ? first && first->Phase == TouchPhase::Began : now_.RightPressed;
}

bool Input::ButtonReleased(int button) const { return button == 0 ? FirstFinger() && !ButtonHeld(0) : now_.RightReleased; }

bool Input::KeyPressed(Key key) const { return std::find(now_.Keys.begin(), now_.Keys.end(), key) != now_.Keys.end(); }

float Input::Axis(std::string_view name) const {
    // A turn of 3 gives 0.3, and from 10 on it stays at 1.
    if (name == "Mouse ScrollWheel") return std::clamp(now_.Wheel.y / 10, -1.0f, 1.0f);
    float value = 0;
    // Opposite keys held together cancel out, and an unknown name gives 0.
    for (const auto& axis : kAxes)
        if (axis.Axis == name && heldKeys_.contains(axis.Code)) value += axis.Value;
    return value;
}

void Input::StartTyping(const Rect& area, std::function<void(const TypedText&)> receiver) {
    // Clears the former receiver together with its unsent text, so the new one does not get it.
    StopTyping();
    typist_ = std::move(receiver);
    // The receiver is already set, so keys and text handed in without a video system still reach
    // it.
    if (!SDL_WasInit(SDL_INIT_VIDEO)) return;
    const Screen& screen = TheEngine().Screen;
    const Vector2 step = PixelsPerStep(SDL_GetKeyboardFocus());
    const auto toWindow = [&](float pixels, float pixelsPerStep) { return static_cast<int>(pixels / pixelsPerStep); };
    // The window counts from its top. With 1000 pixels, corner 0 and scale 2, an area at 100 with
    // height 50 starts at 1000 - 300 = 700.
    const float scale = screen.PixelsPerUnit(), top = screen.Pixels().y - screen.Corner().y - (area.y + area.height) * scale;
    const SDL_Rect place{toWindow(screen.Corner().x + area.x * scale, step.x), toWindow(top, step.y), toWindow(area.width * scale, step.x),
                         toWindow(area.height * scale, step.y)};
    // Makes SDL report long compositions as SDL_TEXTEDITING_EXT, which Take handles.
    SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");
    SDL_SetTextInputRect(&place);
    SDL_StartTextInput();
}

void Input::StopTyping() {
    typist_ = nullptr;
    typed_.clear();
    // A composition left here would make TakeKeyDown go on ignoring keys.
    composition_.clear();
    if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_StopTextInput();
}

// Text that follows a key is told after it.
TypedText& Input::Typing() {
    // "ab", Backspace and "c" become two entries: "ab" with the key, then "c". A new entry starts
    // with the composition that still stands.
    if (typed_.empty() || !typed_.back().Keys.empty()) typed_.push_back({{}, composition_, {}});
    return typed_.back();
}

void Input::SendTyped() {
    for (const TypedText& typed : std::exchange(typed_, {}))
        if (const auto typist = typist_) RunStep("typing", nullptr, [&] { typist(typed); });
}

void Input::TakeTouch(int finger, TouchPhase phase, Vector2 position) { next_.Contacts.push_back({finger, phase, position}); }

// While someone types, keys go to the receiver and KeyPressed does not see them. Keys in a row
// join the last entry, where Typing would open a new one.
void Input::TakeKey(Key key) {
    if (!typist_)
        next_.Keys.push_back(key);
    else if (typed_.empty())
        Typing().Keys.push_back(key);
    else
        typed_.back().Keys.push_back(key);
}

void Input::TakeText(const std::string& text) {
    if (typist_) Typing().Text += text;
}

void Input::TakeComposition(const std::string& text) {
    // Remembered without a receiver as well, because TakeKeyDown asks for it.
    composition_ = text;
    if (typist_) Typing().Composition = text;
}

void Input::Take(const SDL_Event& event) {
    switch (event.type) {
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP: {
            // SDL can report a mouse as a finger and a finger as a mouse. Both echoes are skipped,
            // here and below, or one tap would count twice.
            if (event.tfinger.touchId == SDL_MOUSE_TOUCHID) return;
            const Vector2 pixels = TheEngine().Screen.Pixels();
            // SDL gives fingers as parts of the window: 0.5 of 1080 pixels is 540.
            const Vector2 place = TheEngine().Screen.FromPixels({event.tfinger.x * pixels.x, event.tfinger.y * pixels.y});
            const TouchPhase phase = event.type == SDL_FINGERDOWN     ? TouchPhase::Began
                                     : event.type == SDL_FINGERMOTION ? TouchPhase::Moved
                                                                      : TouchPhase::Ended;
            return TakeTouch(static_cast<int>(event.tfinger.fingerId), phase, place);
        }
        case SDL_MOUSEMOTION:
            if (event.motion.which == SDL_TOUCH_MOUSEID) return;
            mouse_ = ToPage(event.motion.windowID, event.motion.x, event.motion.y);
            return TakeTouch(kMouse, TouchPhase::Moved, mouse_);
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP: {
            if (event.button.which == SDL_TOUCH_MOUSEID) return;
            const bool isDown = event.type == SDL_MOUSEBUTTONDOWN;
            if (event.button.button == SDL_BUTTON_LEFT)
                return TakeTouch(kMouse, isDown ? TouchPhase::Began : TouchPhase::Ended,
                                 ToPage(event.button.windowID, event.button.x, event.button.y));
            if (event.button.button != SDL_BUTTON_RIGHT) return;
            (isDown ? next_.RightPressed : next_.RightReleased) = true;
            // Lasts over frames, unlike the two flags above, which both stay set when a click
            // begins and ends within one frame.
            rightHeld_ = isDown;
            return;
        }
        // Several turns within a frame add up.
        case SDL_MOUSEWHEEL: next_.Wheel = next_.Wheel + Vector2{event.wheel.preciseX, event.wheel.preciseY}; return;
        case SDL_KEYDOWN: return TakeKeyDown(event.key.keysym.sym, event.key.keysym.mod, event.key.repeat != 0);
        case SDL_KEYUP: heldKeys_.erase(event.key.keysym.sym); return;
        case SDL_TEXTINPUT: return TakeText(event.text.text);
        case SDL_TEXTEDITING: return TakeComposition(event.edit.text);
        case SDL_TEXTEDITING_EXT: {
            // SDL leaves this text to the receiver of the event, so it is freed here once
            // TakeComposition has copied it.
            const std::unique_ptr<char, decltype(&SDL_free)> text(event.editExt.text, SDL_free);
            return TakeComposition(text.get());
        }
        default: return;
    }
}

void Input::TakeKeyDown(int code, int modifiers, bool isRepeated) {
    if (!composition_.empty()) return;  // the system's, though some report them besides
    heldKeys_.insert(code);
    if (code == SDLK_v && (modifiers & (KMOD_CTRL | KMOD_GUI)) && typist_) {
        const std::unique_ptr<char, decltype(&SDL_free)> copied(SDL_GetClipboardText(), SDL_free);
        // Pastes the first line only: "ab", a line break and "cd" give "ab".
        return TakeText(std::string(copied.get(), std::strcspn(copied.get(), "\r\n")));
    }
    for (const auto& [sdl, key] : kKeys)
        if (sdl == code && (typist_ || !isRepeated)) TakeKey(key);
}

}  // namespace sorvane
