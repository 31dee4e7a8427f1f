// What fingers, mouse, wheel and keys do to the objects on the page.

#include <SDL.h>
#include <gtest/gtest.h>

#include <cstring>

#include "World.h"
#include "engine/Button.h"
#include "engine/Camera.h"
#include "engine/Canvas.h"
#include "engine/Driver.h"
#include "engine/FadeGroup.h"
#include "engine/Image.h"
#include "engine/Input.h"
#include "engine/Label.h"
#include "engine/LayoutGroup.h"
#include "engine/Mask.h"
#include "engine/Screen.h"
#include "engine/UIElement.h"
#include "engine/Widget.h"

namespace sorvane {
namespace {

// A picture that notes what it is told, and takes what it is made for.
class Area : public Widget {
public:
    // The second argument lists the names of the actions this area accepts; an empty one accepts
    // nothing.
    Area(std::string& journal, std::string takes) : Widget(true), journal_(journal), takes_(std::move(takes)) {}

    // Runs after each accepted action has been noted, so the note stands even if this throws or
    // removes the object.
    std::function<void()> OnTaken;

    bool OnPointer(const PointerEvent& event) override {
        const std::string action = std::string(Name(event.Action));
        // Looks for the name anywhere in the text. Returning false leaves the action to the
        // objects above this one.
        if (takes_.find(action) == std::string::npos) return false;
        journal_ += Object().Name() + ":" + action;
        // Only these two carry a distance worth noting. It is cut to whole numbers to keep the
        // expected strings simple.
        if (event.Action == PointerAction::Drag || event.Action == PointerAction::Wheel)
            journal_ += std::to_string(static_cast<int>(event.Delta.x)) + "," + std::to_string(static_cast<int>(event.Delta.y));
        if (event.Action == PointerAction::Drop) journal_ += event.Dragged->Name();
        journal_ += " ";
        if (OnTaken) OnTaken();
        return true;
    }

private:
    std::string& journal_;
    std::string takes_;
};

constexpr const char* kTap = "Down Up Click";
constexpr const char* kDrag = "BeginDrag Drag EndDrag";

// A list with two rows on a page. Row 1 stands at 300, row 2 at 500; the list is 600 wide and 800 high.
struct Page : World, Driver {
    // Comes before the areas because each of them keeps a reference to it.
    std::string Journal;
    Area& List = Make("list", nullptr, {300, 400}, {600, 800}, std::string(kDrag) + " Wheel");
    Area& Row1 = Make("row1", &List.Object(), {0, -100}, {400, 100}, kTap);
    Area& Row2 = Make("row2", &List.Object(), {0, 100}, {400, 100}, std::string(kTap) + " Drop");

    // Without a parent the place counts from the lower left corner of the page, otherwise from the
    // middle of the parent. Row 1 at -100 in a list at 400 therefore stands at 300.
    Area& Make(const char* name, SceneObject* parent, Vector2 place, Vector2 size, std::string takes) {
        SceneObject& object = parent ? SceneObject::Create(name, *parent) : SceneObject::Create(name);
        if (!parent) object.SetAnchors({0, 0}, {0, 0});
        object.SetSize(size);
        object.SetAnchoredPosition(place);
        return object.Add<Area>(Journal, std::move(takes));
    }
};

using Act = void (*)(Page&);

void TapRow1(Page& page) { page.Tap({300, 300}); }

TEST(Touches, GoToTheNearestThatTakesThem) {
    const struct {
        const char* Name;
        // Prepare may be null. It changes the page before the first frame, Touch then plays the
        // fingers.
        Act Prepare, Touch;
        const char* Journal;
    } cases[] = {
        {"a tap", {}, TapRow1, "row1:Down row1:Up row1:Click "},
        {"a tap beside everything",
         {},
         [](Page& page) {
             // The list ends at x = 600, so nothing lies here.
             page.Tap({900, 900});
         },
         ""},
        {"a tap on what lies on the row",
         [](Page& page) {
             // The icon is hit first but accepts nothing, so the tap climbs to its parent, the
             // row.
             page.Make("icon", &page.Row1.Object(), {0, 0}, {50, 50}, "");
         },
         TapRow1, "row1:Down row1:Up row1:Click "},
        {"a tap on a cover",
         [](Page& page) {
             // The cover lies over the rows as their sibling. From there a tap climbs to the list,
             // which accepts no taps, and not sideways to the row.
             page.Make("cover", &page.List.Object(), {0, 0}, {600, 800}, "");
         },
         TapRow1, ""},
        {"through a cover that takes no touches",
         [](Page& page) {
             page.Make("cover", &page.List.Object(), {0, 0}, {600, 800}, "").SetTakesTouches(false);
         },
         TapRow1, "row1:Down row1:Up row1:Click "},
        {"through a cover that is not drawn",
         [](Page& page) {
             page.Make("cover", &page.List.Object(), {0, 0}, {600, 800}, "").SetDrawn(false);
         },
         TapRow1, "row1:Down row1:Up row1:Click "},
        {"through a cover of no size",
         [](Page& page) {
             page.Make("cover", &page.List.Object(), {0, 0}, {600, 800}, "").Object().SetScale(0);
         },
         TapRow1, "row1:Down row1:Up row1:Click "},
        {"through a group that lets fingers through",
         [](Page& page) {
             // The cover would accept taps itself, so its absence from the journal shows that the
             // group has let the finger through.
             page.Make("cover", nullptr, {300, 300}, {600, 800}, kTap).Object().Add<FadeGroup>().SetBlocksTouches(false);
         },
         TapRow1, "row1:Down row1:Up row1:Click "},
        {"a higher canvas, though earlier in the tree",
         [](Page& page) {
             // The canvas order of 5 outweighs the place in the tree, where the cover comes before
             // the list.
             SceneObject& cover = page.Make("cover", nullptr, {300, 300}, {600, 800}, kTap).Object();
             cover.Add<Canvas>(5);
             cover.SetSiblingIndex(0);
         },
         TapRow1, "cover:Down cover:Up cover:Click "},
        {"a canvas below the page",
         [](Page& page) {
             page.Make("cover", nullptr, {300, 300}, {600, 800}, kTap).Object().Add<Canvas>(-1);
         },
         TapRow1, "row1:Down row1:Up row1:Click "},
        {"what a mask cuts off",
         [](Page& page) {
             // With a height of 150 the list reaches from 325 to 475, so the mask hides the row at
             // the tapped height of 300. The row's own canvas raises its order but does not free
             // it from the mask.
             page.List.Object().Add<Mask>();
             page.List.Object().SetHeight(150);
             page.Row1.Object().Add<Canvas>(1);
         },
         TapRow1, ""},
        {"a turned and shrunk list",
         [](Page& page) {
             // Half size and a quarter turn bring the row's offset from (0, -100) to (50, 0), so
             // it stands at (350, 400) and reaches from 300 to 500 in height. A tap at 480 hits it
             // only if both are reckoned with.
             page.List.Object().SetRotation(90);
             page.List.Object().SetScale(0.5f);
         },
         [](Page& page) {
             page.Tap({350, 480});
         },
         "row1:Down row1:Up row1:Click "},
        {"a tremble",
         {},
         [](Page& page) {
             // Some 14 units of movement are still a tap and start no drag, although the list
             // would accept one.
             page.Drag({300, 300}, {310, 310});
         },
         "row1:Down row1:Up row1:Click "},
        {"a list that is dragged by its row",
         {},
         [](Page& page) {
             // The row is pressed first. Once the list takes over the drag, the row gets its Up
             // but no Click.
             page.Drag({300, 300}, {300, 500}, 0.03f);
         },
         "row1:Down list:BeginDrag row1:Up list:Drag0,100 list:Drag0,100 list:EndDrag "},
        {"a slip on a button that nothing drags",
         [](Page& page) {
             page.List.Object().SetShown(false), page.Make("ok", nullptr, {300, 300}, {400, 100}, kTap);
         },
         [](Page& page) {
             // With nothing to drag, moving does not end the press. The finger is lifted at x =
             // 400, inside the button that reaches from 100 to 500.
             page.Drag({300, 300}, {400, 300});
         },
         "ok:Down ok:Up ok:Click "},
        {"a finger that leaves the button",
         [](Page& page) {
             page.List.Object().SetShown(false), page.Make("ok", nullptr, {300, 300}, {400, 100}, kTap);
         },
         [](Page& page) {
             // Lifted at 500, above the button that ends at 350: the press is closed with Up, but
             // there is no Click.
             page.Drag({300, 300}, {300, 500});
         },
         "ok:Down ok:Up "},
        {"a quick flick",
         {},
         [](Page& page) {
             // All three arrive before a single frame runs. The drag must still begin, cover the
             // whole 300 and end.
             page.Engine.Input.TakeTouch(7, TouchPhase::Began, {100, 100});
             page.Engine.Input.TakeTouch(7, TouchPhase::Moved, {100, 200});
             page.Engine.Input.TakeTouch(7, TouchPhase::Ended, {100, 400});
             page.Frames(3);
         },
         "list:BeginDrag list:Drag0,300 list:EndDrag "},
        {"one finger a tap",
         {},
         [](Page& page) {
             page.Engine.Input.TakeTouch(1, TouchPhase::Began, {300, 300});
             page.Frames();
             // The second finger comes while the first still holds row 1, so row 2 hears nothing
             // of it. A tap made after the first finger is lifted works again.
             page.Engine.Input.TakeTouch(2, TouchPhase::Began, {300, 500});
             page.Engine.Input.TakeTouch(2, TouchPhase::Ended, {300, 500});
             page.Frames(2);
             page.Engine.Input.TakeTouch(1, TouchPhase::Ended, {300, 300});
             page.Frames();
             page.Tap({300, 500});
         },
         "row1:Down row1:Up row1:Click row2:Down row2:Up row2:Click "},
        {"a finger that the phone takes away",
         {},
         [](Page& page) {
             page.Engine.Input.TakeTouch(1, TouchPhase::Began, {300, 300});
             // Canceled closes the press with Up but is no tap, so there is no Click.
             page.Engine.Input.TakeTouch(1, TouchPhase::Canceled, {300, 300});
             page.Frames(2);
         },
         "row1:Down row1:Up "},
        {"a dialog of the phone comes up", [](Page& page) { page.Row1.OnTaken = [&page] { page.Engine.Input.SetEnabled(false); }; },
         [](Page& page) {
             // The row's Down switches input off, which at once sends the Up without a Click. The
             // second tap then finds input off and leaves no trace.
             TapRow1(page);
             TapRow1(page);
             page.Engine.Input.SetEnabled(true);
             TapRow1(page);
         },
         "row1:Down row1:Up row1:Down row1:Up "},
        {"a row that goes away in its own tap", [](Page& page) { page.Row1.OnTaken = [&page] { page.Row1.Object().Destroy(); }; }, TapRow1,
         "row1:Down "},
        {"a list that goes away in its own drag", [](Page& page) { page.List.OnTaken = [&page] { page.List.Object().Destroy(); }; },
         [](Page& page) {
             // The row is a child of the list and goes with it, so not even its Up is sent any
             // more.
             page.Drag({300, 300}, {300, 500});
         },
         "row1:Down list:BeginDrag "},
        {"a row from a pool that comes back with other contents",
         {},
         [](Page& page) {
             page.Engine.Input.TakeTouch(1, TouchPhase::Began, {300, 300});
             page.Frames();
             // Hiding ends the press at once with an Up. Lifting the finger afterwards must not
             // click a row that may now show something else.
             page.Row1.Object().SetShown(false), page.Row1.Object().SetShown(true);
             page.Engine.Input.TakeTouch(1, TouchPhase::Ended, {300, 300});
             page.Frames();
             TapRow1(page);
         },
         "row1:Down row1:Up row1:Down row1:Up row1:Click "},
        {"a row that moves to another list",
         {},
         [](Page& page) {
             page.Engine.Input.TakeTouch(1, TouchPhase::Began, {300, 300});
             page.Frames();
             // A new parent ends the press just as hiding does: Up is sent and the later release
             // gives no Click.
             page.Row1.Object().SetParent(*page.List.Object().Parent(), true);
             page.Engine.Input.TakeTouch(1, TouchPhase::Ended, {300, 300});
             page.Frames();
         },
         "row1:Down row1:Up "},
        {"a card that is lifted out of its list while it is dragged",
         [](Page& page) {
             page.Make("card", &page.Row1.Object(), {0, 0}, {50, 50}, kDrag).OnTaken = [&page] {
                 // Runs for each action of the card, but after the first it is no longer a child
                 // of the row and nothing more happens. The drag goes on, and row 2 is told the
                 // name of what was dropped on it.
                 if (SceneObject* card = page.Row1.Object().Child("card")) card->SetParent(*page.List.Object().Parent(), true);
             };
         },
         [](Page& page) {
             page.Drag({300, 300}, {300, 500}, 0.01f);
         },
         "row1:Down card:BeginDrag row1:Up card:Drag0,200 card:EndDrag row2:Dropcard "},
        {"a list whose rows are made anew under a finger can still be dragged",
         {},
         [](Page& page) {
             page.Engine.Input.TakeTouch(1, TouchPhase::Began, {300, 300});
             page.Frames();
             // The pressed row is gone, but the finger's 80 units still count as a drag of the
             // list that held it.
             page.Row1.Object().Destroy();
             page.Engine.Input.TakeTouch(1, TouchPhase::Ended, {300, 380});
             page.Frames();
         },
         "row1:Down list:BeginDrag list:Drag0,80 list:EndDrag "},
        {"a broken button keeps its tap",
         [](Page& page) {
             // Throws on each of the three actions; the next one must be delivered all the same.
             page.Make("broken", &page.Row1.Object(), {0, 0}, {50, 50}, kTap).OnTaken = [] { throw std::runtime_error("oops"); };
         },
         TapRow1, "broken:Down broken:Up broken:Click "},
        {"the wheel",
         {},
         [](Page& page) {
             SDL_Event event{};
             event.type = SDL_MOUSEMOTION;
             // SDL counts y from the top and the page, 1920 high, from the bottom.
             event.motion.x = 300, event.motion.y = 1920 - 300;
             page.Engine.Input.Take(event);
             event = {};
             event.type = SDL_MOUSEWHEEL;
             event.wheel.preciseY = -2;
             // A wheel event names no place, so it goes to where the mouse was last seen. The row
             // there does not accept it, and it climbs to the list.
             page.Engine.Input.Take(event);
             page.Frames(2);
         },
         "list:Wheel0,-2 "},
    };
    for (const auto& test : cases) {
        SCOPED_TRACE(test.Name);
        Page page;
        if (test.Prepare) test.Prepare(page);
        // A frame lets what Prepare has changed settle before the first touch.
        page.Frames();
        test.Touch(page);
        EXPECT_EQ(page.Journal, test.Journal);
    }
}

// The members of SDL_Event share their memory, so only the one that belongs to the type may be
// filled.
SDL_Event MouseEvent(Uint32 type, Uint8 button, int x, int y) {
    SDL_Event event{};
    event.type = type;
    if (type == SDL_MOUSEMOTION)
        event.motion.x = x, event.motion.y = y;
    else
        event.button.button = button, event.button.x = x, event.button.y = y;
    return event;
}

std::string Phases(const Input& input) {
    std::string phases;
    for (const Touch& touch : input.Touches()) phases += std::to_string(touch.Id) + std::string(Name(touch.Phase)) + " ";
    return phases;
}

TEST(Touches, StandForAWholeFrame) {
    World world;
    Input& input = world.Engine.Input;
    // Runs one frame and tells the phase of each finger in it.
    const auto next = [&] {
        world.Tenths(1);
        return Phases(input);
    };
    input.TakeTouch(5, TouchPhase::Began, {100, 100});
    EXPECT_EQ(next(), "5Began ");
    EXPECT_TRUE(input.ButtonPressed(0) && input.ButtonHeld(0) && input.PointerPosition() == (Vector2{100, 100}));
    // Button 0 goes by the first finger: it stays held, and the second finger makes it no new
    // press.
    input.TakeTouch(6, TouchPhase::Began, {500, 500});
    EXPECT_EQ(next(), "5Stationary 6Began ");
    EXPECT_TRUE(!input.ButtonPressed(0) && input.ButtonHeld(0));
    // Two moves within a frame become one, with the way from (100, 100) to (110, 130) as its
    // Delta.
    input.TakeTouch(5, TouchPhase::Moved, {110, 100});
    input.TakeTouch(5, TouchPhase::Moved, {110, 130});
    input.TakeTouch(6, TouchPhase::Ended, {500, 500});
    EXPECT_EQ(next(), "5Moved 6Ended ");
    EXPECT_EQ(input.Touches()[0].Delta, (Vector2{10, 30}));
    // All of a quick double tap is seen, one step a frame.
    input.TakeTouch(5, TouchPhase::Ended, {110, 130});
    for (TouchPhase phase : {TouchPhase::Began, TouchPhase::Ended}) input.TakeTouch(5, phase, {110, 130});
    EXPECT_EQ(next(), "5Ended ");
    EXPECT_TRUE(input.ButtonReleased(0) && !input.ButtonHeld(0));
    EXPECT_EQ(next(), "5Began ");
    EXPECT_EQ(next(), "5Ended ");
    EXPECT_EQ(next(), "");
}

TEST(Mouse, LeftIsAFingerAndRightIsNot) {
    World world;
    Input& input = world.Engine.Input;
    // The page is twice as wide and high as these pixels, so the mouse at (10, 20) is at x = 20
    // and y = 1920 - 40 = 1880.
    world.Engine.Screen.SetPixels({540, 960});
    input.Take(MouseEvent(SDL_MOUSEMOTION, 0, 10, 20));
    world.Tenths(1);
    EXPECT_EQ(Phases(input), "");
    EXPECT_EQ(input.PointerPosition(), (Vector2{20, 1880}));
    input.Take(MouseEvent(SDL_MOUSEBUTTONDOWN, SDL_BUTTON_LEFT, 10, 20));
    input.Take(MouseEvent(SDL_MOUSEBUTTONDOWN, SDL_BUTTON_RIGHT, 10, 20));
    world.Tenths(1);
    // The left button appears as a finger with the number -1. The right one is known only as
    // button 1 and adds no touch.
    EXPECT_EQ(Phases(input), "-1Began ");
    EXPECT_TRUE(input.ButtonPressed(1) && input.ButtonHeld(1));
    input.Take(MouseEvent(SDL_MOUSEMOTION, 0, 20, 20));
    input.Take(MouseEvent(SDL_MOUSEBUTTONUP, SDL_BUTTON_RIGHT, 20, 20));
    world.Tenths(1);
    EXPECT_EQ(Phases(input), "-1Moved ");
    EXPECT_TRUE(input.ButtonReleased(1) && !input.ButtonHeld(1));
    // What SDL makes of a finger for programs that know only a mouse does not count twice.
    SDL_Event copy = MouseEvent(SDL_MOUSEBUTTONUP, SDL_BUTTON_LEFT, 20, 20);
    // Marks the event as made by SDL from a touch. It must be passed over, or the held finger
    // would end here.
    copy.button.which = SDL_TOUCH_MOUSEID;
    input.Take(copy);
    world.Tenths(1);
    EXPECT_EQ(Phases(input), "-1Stationary ");
}

void Press(Input& input, SDL_Keycode code, bool isRepeated = false) {
    SDL_Event event{};
    event.type = SDL_KEYDOWN;
    event.key.keysym.sym = code;
    event.key.repeat = isRepeated;
    input.Take(event);
}

void Release(Input& input, SDL_Keycode code) {
    SDL_Event event{};
    event.type = SDL_KEYUP;
    event.key.keysym.sym = code;
    input.Take(event);
}

// Both texts are arrays of fixed size inside the event, so the text has to be short enough to fit
// with its closing zero.
void Write(Input& input, Uint32 type, const char* text) {
    SDL_Event event{};
    event.type = type;
    std::strcpy(type == SDL_TEXTINPUT ? event.text.text : event.edit.text, text);
    input.Take(event);
}

TEST(Keys, BackAndAxes) {
    World world;
    Input& input = world.Engine.Input;
    for (SDL_Keycode back : {SDLK_ESCAPE, SDLK_AC_BACK}) {
        Press(input, back);
        // A key counts as pressed from the next frame on, and a repeat by the keyboard is no new
        // press.
        EXPECT_FALSE(input.KeyPressed(Key::Back));
        world.Tenths(1);
        EXPECT_TRUE(input.KeyPressed(Key::Back));
        Press(input, back, true);
        world.Tenths(1);
        EXPECT_FALSE(input.KeyPressed(Key::Back));
    }
    // Axes follow the held keys at once, without a frame. Opposite keys cancel out, and letting go
    // of one leaves the other in force.
    Press(input, SDLK_LEFT);
    Press(input, SDLK_w);
    EXPECT_EQ(input.Axis("Horizontal"), -1);
    EXPECT_EQ(input.Axis("PanY"), 1);
    Press(input, SDLK_RIGHT);
    EXPECT_EQ(input.Axis("Horizontal"), 0);
    Release(input, SDLK_LEFT);
    EXPECT_EQ(input.Axis("Horizontal"), 1);
    EXPECT_EQ(input.Axis("Vertical") + input.Axis("Mouse ScrollWheel"), 0);
}

TEST(Keys, TypingGoesToOneField) {
    World world;
    Input& input = world.Engine.Input;
    std::string first, second;
    // Makes a receiver that writes each report as text, composition in brackets, then the names of
    // the keys.
    const auto note = [](std::string& journal) {
        return [&journal](const TypedText& typed) {
            journal += typed.Text + "(" + typed.Composition + ")";
            for (Key key : typed.Keys) journal += Name(key);
            journal += " ";
        };
    };
    // Typed before anyone has asked for text, so it must not turn up in the first field later.
    Write(input, SDL_TEXTINPUT, "nobody asked");
    input.StartTyping({}, note(first));
    Write(input, SDL_TEXTINPUT, "a");
    Press(input, SDLK_BACKSPACE);
    // Here a repeat does count, so that a held key goes on deleting.
    Press(input, SDLK_BACKSPACE, true);
    // Text after a key opens a new report. Otherwise the two deletions would seem to come after
    // the b.
    Write(input, SDL_TEXTINPUT, "b");
    Press(input, SDLK_ESCAPE);
    world.Tenths(1);
    // The field has received the key, so it does not also count as Back for the rest of the
    // program.
    EXPECT_FALSE(input.KeyPressed(Key::Back));
    EXPECT_EQ(first, "a()BackspaceBackspace b()Back ");

    // Takes typing over from the first field, whose journal must stay as it is from here on.
    input.StartTyping({}, note(second));
    Write(input, SDL_TEXTEDITING, "ni");
    world.Tenths(1);
    // The composition is emptied before its result is sent, so the field never sees both at once.
    Write(input, SDL_TEXTEDITING, "");
    Write(input, SDL_TEXTINPUT, "你");
    world.Tenths(2);
    input.StopTyping();
    Write(input, SDL_TEXTINPUT, "c");
    // With typing stopped, Return is an ordinary key again and reaches KeyPressed.
    Press(input, SDLK_RETURN);
    world.Tenths(1);
    EXPECT_TRUE(input.KeyPressed(Key::Return));
    EXPECT_EQ(second, "(ni) 你() ");
    EXPECT_EQ(first, "a()BackspaceBackspace b()Back ");
}

TEST(Keys, BelongToTheSystemWhileSomethingIsComposed) {
    World world;
    Input& input = world.Engine.Input;
    std::string heard;
    input.StartTyping({}, [&heard](const TypedText& typed) { heard += typed.Text + std::to_string(typed.Keys.size()) + " "; });
    Write(input, SDL_TEXTEDITING, "ni");
    // These keys belong to the composition, so the field hears of the change but gets no keys: "0
    // ". Once the composition is empty, Backspace is passed on: "1 ".
    Press(input, SDLK_BACKSPACE);
    Press(input, SDLK_RETURN);
    world.Tenths(1);
    Write(input, SDL_TEXTEDITING, "");
    Press(input, SDLK_BACKSPACE);
    world.Tenths(1);
    EXPECT_EQ(heard, "0 1 ");
}

// The system tells no end of what the fingers did when the player left.
TEST(Touches, EndWhenThePlayerLeaves) {
    Page page;
    page.Engine.Input.TakeTouch(1, TouchPhase::Began, {300, 300});
    page.Frames();
    // Pausing gives the row its Up without a Click, although no end of the touch was ever sent.
    page.Engine.SetPaused(true);
    const double before = page.Engine.RealTime();
    // The time away is added to the real time, here one hour.
    page.Engine.SetPaused(false, 3600);
    EXPECT_EQ(page.Engine.RealTime(), before + 3600);
    page.Frames(2);
    TapRow1(page);
    EXPECT_EQ(page.Journal, "row1:Down row1:Up row1:Down row1:Up row1:Click ");
}

TEST(Keys, TheSystemsKeyboardIsOpenWhileSomeoneTypes) {
    World world;
    // Must be set before the video part starts, since SDL picks its driver then. With the dummy
    // one no window system is needed.
    setenv("SDL_VIDEODRIVER", "dummy", true);
    ASSERT_EQ(SDL_InitSubSystem(SDL_INIT_VIDEO), 0) << SDL_GetError();
    world.Engine.Input.StartTyping({100, 100, 400, 80}, [](const TypedText&) {});
    EXPECT_TRUE(SDL_IsTextInputActive());
    world.Engine.Input.StopTyping();
    EXPECT_FALSE(SDL_IsTextInputActive());
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

TEST(Drivers, ReachOnlyWhatAPlayerCan) {
    Page page;
    EXPECT_EQ(&page.Find("row1"), &page.Row1.Object());
    EXPECT_EQ(&page.Find("list/row2"), &page.Row2.Object());
    EXPECT_THROW(page.Find("list/row3"), std::runtime_error);
    page.Tap(page.Find("row2"));
    EXPECT_EQ(page.Journal, "row2:Down row2:Up row2:Click ");
    // Covers only the middle of row 2, but that is enough for the driver to refuse the tap.
    Area& cover = page.Make("cover", &page.List.Object(), {0, 100}, {50, 50}, "");
    EXPECT_THROW(page.Tap(page.Row2.Object()), std::runtime_error);
    cover.Object().Destroy();
    page.Row2.Object().SetLocalPosition({0, 5000});
    EXPECT_THROW(page.Tap(page.Row2.Object()), std::runtime_error);
    page.List.Object().SetShown(false);
    EXPECT_THROW(page.Tap(page.Row1.Object()), std::runtime_error);

    const int64_t frame = page.Engine.Frame();
    page.Wait(0.5f);
    // Half a second in 30 frames: the driver runs 60 a second.
    EXPECT_EQ(page.Engine.Frame() - frame, 30);
    // Ten more frames are needed here. The next line shows that waiting gives up after its limit
    // and returns false instead of throwing.
    EXPECT_TRUE(page.WaitUntil([&] { return page.Engine.Frame() == frame + 40; }));
    EXPECT_FALSE(page.WaitUntil([] { return false; }, 0.1f));
}

TEST(Drivers, ReadOnlyWhatAPlayerSees) {
    using Act = void (*)(Label&);
    const struct {
        const char* Name;
        Act Change;
        bool IsSeen;
    } cases[] = {
        {"as it is", [](Label&) {}, true},
        {"hidden", [](Label& label) { label.Object().Parent()->SetShown(false); }, false},
        {"not drawn", [](Label& label) { label.SetDrawn(false); }, false},
        {"transparent", [](Label& label) { label.SetAlpha(0); }, false},
        {"in a faded panel", [](Label& label) { label.Object().Parent()->Add<FadeGroup>().SetAlpha(0); }, false},
        {"beyond the page",
         [](Label& label) {
             label.Object().SetWorldPosition({1200, 100});
         },
         false},
        {"half on the page",
         [](Label& label) {
             // The middle of the label lies exactly on the right edge of a page 1080 wide, so its
             // left half can still be read.
             label.Object().SetWorldPosition({1080, 100});
         },
         true},
        {"scrolled out of its list",
         [](Label& label) {
             label.Object().Parent()->Add<Mask>();
             // The panel reaches 200 up from its middle, so a label at 250 lies outside the mask.
             label.Object().SetLocalPosition({0, 250});
         },
         false},
        {"lifted out of the order, but not out of its list",
         [](Label& label) {
             label.Object().Parent()->Add<Mask>();
             label.Object().Add<Canvas>(9);
             label.Object().SetLocalPosition({0, 250});
         },
         false},
    };
    for (const auto& test : cases) {
        SCOPED_TRACE(test.Name);
        World world;
        Driver driver;
        SceneObject& panel = SceneObject::Create("panel");
        panel.SetSize({400, 400});
        Label& label = SceneObject::Create("title", panel).Add<Label>();
        label.SetText("Office");
        test.Change(label);
        driver.Frames();
        // Asks for a piece of "Office": part of a text is enough.
        EXPECT_EQ(driver.Sees("ffic"), test.IsSeen);
    }
}

TEST(Drivers, PlayByElementsAndTakePictures) {
    World world;
    world.Engine.Screen.SetPixels({108, 192});
    Driver driver;
    SceneObject& panel = SceneObject::Create("panel");
    UIElement& element = panel.Add<UIElement>();
    std::string clicked;
    // The slot's number is the base that the loop and the taps below count from.
    const Slot<Button> first{&UIElement::Buttons, "Button"};
    for (int i = 0; i < 2; ++i) {
        SceneObject& object = SceneObject::Create("button", panel);
        object.SetLocalPosition({0, static_cast<float>(i * 200)});
        object.Add<Image>().SetColor({1, 0, 0, 1});
        object.Add<Label>().SetText("Day " + std::to_string(i));
        Button& button = object.Add<Button>();
        button.SetOnClick([&clicked, i] { clicked += std::to_string(i); });
        element.Buttons.Set(first.Number + i, button);
    }
    // Slot first + 1 holds button 1. Without a slot the first one is meant, so the clicks read
    // "10".
    driver.TapButton(element, first + 1);
    driver.TapButton(element);
    EXPECT_EQ(clicked, "10");
    EXPECT_THROW(driver.TapButton(element, first + 2), std::runtime_error);
    // Its own canvas puts the first button on top, and the texts are listed in the order of
    // drawing, so Day 0 moves to the end.
    panel.Child(0)->Add<Canvas>(3);
    driver.Wait(0.5f);
    EXPECT_EQ(driver.Texts(), (std::vector<std::string>{"Day 1", "Day 0"}));
    const Picture picture = driver.TakePicture();
    const auto red = [&picture](int x, int y) {
        // Four bytes a pixel, row after row, with red as the first of the four.
        return static_cast<int>(picture.Pixels[static_cast<size_t>((y * picture.Width + x) * 4)]);
    };
    // A pixel is ten page units, so button 0 has its middle near (54, 96). Row 92 is still on it;
    // row 84 lies in the gap between the buttons.
    EXPECT_GT(red(50, 92), 240);
    EXPECT_EQ(red(50, 84), 0);
}

TEST(Touches, ReachTheWorldThatACameraShows) {
    Page page;
    SceneObject& land = SceneObject::Create("land");
    land.SetAnchors({0, 0}, {0, 0});
    Camera& camera = SceneObject::Create("eye").Add<Camera>();
    RenderTexture texture("map", Vector2{540, 960});
    camera.SetWorld(&land);
    camera.SetTarget(texture);
    camera.SetPosition({0, 0, -10});
    Area& town = page.Make("town", &land, {0, 0}, {3, 3}, kTap);
    SceneObject& map = SceneObject::Create("map");
    map.SetSize({1080, 1920});
    RawImage& view = map.Add<RawImage>();
    view.SetTexture(texture);
    page.Frames();
    // Where the camera's picture shows the town, in page units, although the texture has only half
    // the size of the page.
    const Vector3 seen = camera.WorldToScreenPoint(town.Object().LocalPosition());
    for (bool takesTouches : {true, false}) {
        // The setting decides only about the free land between the towns. The town itself is
        // reached through the picture in both cases.
        view.SetTakesTouches(takesTouches);
        EXPECT_EQ(page.Engine.Input.ObjectAt({seen.x, seen.y}), &town.Object());
        // Between the towns a finger is free to move the map.
        EXPECT_EQ(page.Engine.Input.ObjectAt({900, 1800}), takesTouches ? &map : nullptr);
    }
    page.Tap({seen.x, seen.y});
    EXPECT_EQ(page.Journal, "town:Down town:Up town:Click ");
}

TEST(Touches, FindTheRowsOfALongList) {
    Page page;
    SceneObject& rows = SceneObject::Create("rows", page.List.Object());
    rows.Add<LayoutGroup>(LayoutSettings{.Spacing = {0, 10}});
    rows.SetSize({500, 100000});
    // With the pivot at its top edge, the place of rows is that of row 0's upper edge: 400 above
    // the list's middle, at 800 on the page.
    rows.SetPivot({0.5f, 1});
    rows.SetAnchoredPosition({0, 400});
    for (int i = 0; i < 500; ++i) page.Make(("row " + std::to_string(i)).c_str(), &rows, {}, {500, 90}, kTap);
    page.Frames();
    page.Tap({300, 750});
    // A row takes 90 and a gap of 10, so moving up by 40000 brings row 40000 / 100 = 400 under the
    // same finger.
    rows.SetAnchoredPosition({0, 400 + 40000});
    page.Tap({300, 750});
    // The order of the children now disagrees with their places until the next layout. The search
    // must go by where the row stands, not by its index.
    rows.Child(400)->SetSiblingIndex(0);  // not placed anew yet
    EXPECT_EQ(page.Engine.Input.ObjectAt({300, 750})->Name(), "row 400");
    EXPECT_EQ(page.Journal, "row 0:Down row 0:Up row 0:Click row 400:Down row 400:Up row 400:Click ");
}

}  // namespace
}  // namespace sorvane
