// How the camera of the map follows fingers and keys, and the pictures that cameras draw into.

#include <gtest/gtest.h>

#include <cmath>

#include "../engine/World.h"
#include "assets/CameraControl.h"
#include "assets/InputControlModule.h"
#include "assets/MainCamera.h"
#include "assets/RenderTextureManager.h"
#include "assets/ScreenEffects.h"
#include "engine/Button.h"
#include "engine/Driver.h"
#include "engine/Input.h"
#include "engine/Screen.h"

namespace sorvane {
namespace {

// A world with a camera that looks at the map and is steered by touches. The bases are built
// before the members, so the engine is there when the scene objects are created, and the members
// depend on one another in the order they stand in.
struct Map : World, Driver {
    SceneObject& Ground = SceneObject::Create("Map");
    // The type is written with its namespace because the member of the same name hides it inside
    // this struct.
    sorvane::Camera& Camera = SceneObject::Create("Eye").Add<sorvane::Camera>();
    // Drops a control left from before, and only then creates the one for this camera; the comma
    // keeps that order.
    CameraControl& Control = (CameraControl::Instance.reset(), CameraControl::Create(Camera));
    InputControlModule Fingers;

    Map() {
        Camera.SetWorld(&Ground);
        Control.SetCameraMode(CameraMode::FreeMovement);
        // Anchor, turn, tilt and distance, in this order. The tests below count from these values:
        // no turn, a tilt of 80 degrees and a distance of 100.
        Control.SnapToPosition({}, 0, 80, 100);
        Fingers.InitMovementInputControl(Camera, Control);
        // The camera moves only when this runs, by a sixtieth of a second each time, so results
        // depend on the number of frames and not on the clock.
        BetweenFrames = [this] { Control.UpdateCamera(1.0f / 60); };
    }
    // The body of a destructor runs before members and bases go, so the control is dropped while
    // the camera it steers still exists.
    ~Map() { CameraControl::Instance.reset(); }

    // One frame with what the fingers did before it.
    void Next() {
        // The fingers are read after the frame. What they ask for reaches the camera with the next
        // update, so the tests run at least one more frame before they look.
        Frames();
        Fingers.BattleInputUpdate();
    }
    void Touch(int finger, TouchPhase phase, Vector2 place) { Engine.Input.TakeTouch(finger, phase, place); }
};

TEST(CameraOfTheMap, StandsWhereItsAnglesSay) {
    Map map;
    // At a distance of 100 and a tilt of 80 degrees the height is 100 * sin 80 = 98.48, and the
    // camera stands 100 * cos 80 = 17.36 behind the anchor.
    EXPECT_NEAR(map.Camera.Position().y, 98.48f, 0.01f);
    EXPECT_NEAR(map.Camera.Position().z, -17.36f, 0.01f);
    map.Control.SnapToPosition({5, 0, 5}, 90, 0, 10);
    // Turned by 90 degrees and without tilt it looks along x, so it stands 10 before the anchor at
    // 5: 5 - 10 = -5.
    EXPECT_NEAR(map.Camera.Position().x, -5, 0.01f);
    EXPECT_NEAR(map.Camera.Forward().x, 1, 0.001f);
}

TEST(CameraOfTheMap, MovesForAMomentAfterEachRequest) {
    // One request starts a movement that runs on and fades out. The first zoom step of 1.67 is 100
    // a second over one sixtieth; forward, 3.33 is 200 a second. A locked zoom and another camera
    // mode leave the value as it was, and the tilt ends at its limit of 81.
    const struct {
        const char* Name;
        void (*Ask)(CameraControl&);
        float (*Value)(const CameraControl&);
        float First, Last;  // after one frame, and when all has come to rest
    } cases[] = {
        {"away", [](CameraControl& c) { c.ZoomChange(true); }, [](const CameraControl& c) { return c.Zoom; }, 101.67f, 113},
        {"away while that is locked", [](CameraControl& c) { c.LockZoomInputs = true, c.ZoomChange(true); },
         [](const CameraControl& c) { return c.Zoom; }, 100, 100},
        {"turned", [](CameraControl& c) { c.RotationClockwise(false); }, [](const CameraControl& c) { return c.RotationY; }, -0.83f, -6.7f},
        {"tilted to the limit", [](CameraControl& c) { c.SetCameraControlSettings(45, 81, 2, 150), c.TiltUp(true); },
         [](const CameraControl& c) { return c.Tilt; }, 80.83f, 81},
        {"forward", [](CameraControl& c) { c.MoveForward(5.0f); }, [](const CameraControl& c) { return c.CameraAnchor.z; }, 3.33f, 18.5f},
        {"to the side", [](CameraControl& c) { c.Strafe(false); }, [](const CameraControl& c) { return c.CameraAnchor.x; }, -1.67f, -9.2f},
        {"in another mode", [](CameraControl& c) { c.SetCameraMode(CameraMode::Cutscene), c.Strafe(false); },
         [](const CameraControl& c) { return c.CameraAnchor.x; }, 0, 0},
    };
    for (const auto& test : cases) {
        SCOPED_TRACE(test.Name);
        // A new map for each case, so that no mode, limit or leftover movement passes on to the
        // next.
        Map map;
        test.Ask(map.Control);
        map.Frames();
        EXPECT_NEAR(test.Value(map.Control), test.First, 0.01f);
        map.Frames(40);
        const float rest = test.Value(map.Control);
        // The resting place is checked to a tenth of its value, so 113 allows 11.3 either way.
        // Where 0 is expected nothing is allowed, and the camera must not have moved at all.
        EXPECT_NEAR(rest, test.Last, std::abs(test.Last) * 0.1f);
        map.Frames(10);
        // Compared exactly: after 41 frames the movement has to be over, not just slow.
        EXPECT_EQ(test.Value(map.Control), rest);
    }
}

TEST(CameraOfTheMap, StaysWithinItsBounds) {
    Map map;
    const auto snap = [&](Vector3 anchor) {
        map.Control.SnapToPosition(anchor, 0, 80, 100);
        map.Frames();
        return map.Control.CameraAnchor;
    };
    // Without a box of its own the map ends at 1000.
    EXPECT_EQ(snap({2000, 0, 0}), (Vector3{1000, 0, 0}));
    // The first pair bounds x, the second z. Height has no bound: {50, 3, -50} becomes {10, 3,
    // -5}.
    map.Control.SetCameraBoundBox({-10, 10}, {-5, 5});
    EXPECT_EQ(snap({50, 3, -50}), (Vector3{10, 3, -5}));
}

TEST(CameraOfTheMap, FollowsTheFingers) {
    Map map;
    map.Touch(1, TouchPhase::Began, {500, 1000});
    map.Next();
    // 100 to the right and 100 down, as y grows upwards. The map goes along with the finger, so
    // the anchor moves the other way: x falls and z rises.
    map.Touch(1, TouchPhase::Moved, {600, 900});
    map.Next();
    map.Frames();
    EXPECT_GT(map.Control.CameraAnchor.z, 0) << "dragged down, the map shows what lies further up";
    EXPECT_LT(map.Control.CameraAnchor.x, 0);
    map.Next();  // the finger rests
    // Time for the movement to fade out; after that the anchor must stand still although the
    // finger is still down.
    map.Frames(20);
    const Vector3 rest = map.Control.CameraAnchor;
    map.Frames(10);
    EXPECT_EQ(map.Control.CameraAnchor, rest);

    map.Touch(2, TouchPhase::Began, {700, 1000});
    map.Next();
    // The first finger goes from 600 to 500 and the second from 700 to 800, so the gap across
    // grows from 100 to 300. The line between them also tilts, yet the camera must not turn.
    map.Touch(1, TouchPhase::Moved, {500, 900}), map.Touch(2, TouchPhase::Moved, {800, 1000});
    map.Next();
    map.Frames(5);
    EXPECT_LT(map.Control.Zoom, 100) << "fingers that spread bring it closer";
    EXPECT_EQ(map.Control.RotationY, 0);
    for (int i = 1; i < 4; ++i) {
        const float x = static_cast<float>(i * 20);
        // Both move on by 20 each time and keep their distance of 300, so there is nothing to
        // zoom.
        map.Touch(1, TouchPhase::Moved, {500 + x, 900}), map.Touch(2, TouchPhase::Moved, {800 + x, 1000});
        map.Next();
    }
    map.Frames();
    EXPECT_GT(map.Control.RotationY, 0) << "fingers side by side turn it";
}

TEST(CameraOfTheMap, LeavesAFingerOnAButtonAlone) {
    Map map;
    SceneObject& button = SceneObject::Create("Button");
    button.SetSize({300, 300});
    button.Add<Button>();
    // Gives the page a frame before the button's place on it is read.
    map.Frames();
    const Rect place = button.PageRect();
    map.Touch(1, TouchPhase::Began, place.Center());
    map.Next();
    // The finger leaves the centre by 400, but the touch began on the button and stays the
    // button's. The anchor must be exactly where it was.
    map.Touch(1, TouchPhase::Moved, place.Center() + Vector2{0, 400});
    map.Next();
    map.Frames(5);
    EXPECT_EQ(map.Control.CameraAnchor, Vector3{});
}

TEST(MainCamera, IsOneForTheWholeRun) {
    World world;
    SceneObject& scene = SceneObject::Create("Scene");
    MainCamera::Create(scene);
    const Ref<MainCamera> first = MainCamera::Instance;
    MainCamera::Create(scene);
    // Destroys the scene that the camera was created for. The camera must outlive it, and the
    // second Create must not have replaced it; the reference would turn empty if it were gone.
    scene.Destroy();
    world.Tenths(1);
    EXPECT_TRUE(first && first->GetCamera() && MainCamera::Instance == first);
}

TEST(RenderTextures, StandWhileTheyAreLookedAt) {
    World world;
    world.Engine.Screen.SetPixels({270, 480});
    RawImage& raw = SceneObject::Create("Map").Add<RawImage>();
    Camera &near = SceneObject::Create("Near").Add<Camera>(), &far = SceneObject::Create("Far").Add<Camera>();
    auto& manager = SceneObject::Create("Textures").Add<RenderTextureManager>();
    manager.RenderTextureGroups.push_back({.TargetRawImage = raw, .Cameras = {near, far}});
    // The manager makes the texture by itself as time passes; no call asks for it.
    world.Tenths(1);
    const Ref<RenderTexture> first = near.Target();
    ASSERT_TRUE(first);
    EXPECT_EQ(first->Name(), "[Map] <1>");
    EXPECT_EQ(first->Size(), (Vector2{270, 480}));
    EXPECT_TRUE(far.Target() == first && raw.Texture() == first.Get());
    // Applying again keeps a texture that is in place, whereas SetRenTex destroys it and makes
    // another. The number in the name has reached 3 by then.
    manager.ApplyRenTex();
    EXPECT_TRUE(near.Target() && near.Target() == first);
    manager.SetRenTex(raw);
    EXPECT_FALSE(first);
    EXPECT_EQ(far.Target()->Name(), "[Map] <3>");

    manager.EnableRenderTexture = false;
    // Clearing twice must leave the same state: no texture, the camera off and the picture not
    // drawn.
    for (int i = 0; i < 2; ++i) {
        manager.ClearRenTex(raw);
        EXPECT_FALSE(near.Target() || near.Enabled() || raw.Texture() || raw.Drawn());
    }
    manager.SetRenTex(raw);
    EXPECT_FALSE(raw.Texture());
    manager.ClearRenTex(SceneObject::Create("Other").Add<RawImage>());
    // The whole log is compared, so the calls before the one for an unknown picture must have
    // logged nothing.
    EXPECT_EQ(world.Logged, std::vector<std::string>{"Other rentex group not found"});
}

TEST(ScreenEffects, AnEyeBlinks) {
    World world;
    world.Engine.Screen.SetPixels({108, 192});
    SceneObject& page = SceneObject::Create("White");
    // Larger than the screen, so the middle is white whenever the eye is open.
    page.SetSize({2000, 4000});
    page.Add<Image>();
    MainCamera::Create(*page.Parent());
    auto& trigger = SceneObject::Create("Trigger").Add<blink>();
    auto& eye = *MainCamera::Instance->Object().Get<PostProcess::BlinkEffect>();
    eye.fadeOutDelay = 0.5f;
    trigger.blinkNum = 2;
    const auto light = [] {
        const Picture picture = Driver().TakePicture();
        // The first byte of the pixel in the middle. For 108 by 192 that is pixel 108 * 192 / 2 +
        // 54 = 10422, in row 96 and column 54, times 4 bytes.
        return static_cast<int>(picture.Pixels[static_cast<size_t>(picture.Width * picture.Height / 2 + picture.Width / 2) * 4]);
    };
    EXPECT_EQ(light(), 255);
    // The blinks still left after each round: of the 2 set above first 1, then 0.
    for (const int count : {1, 0}) {
        trigger.blink1 = true;
        world.Tenths(3);
        EXPECT_EQ(eye.time, 1);
        EXPECT_EQ(light(), 0);
        // Long enough for the delay of half a second and for opening again, so the next round
        // begins with an open eye.
        world.Tenths(16);
        EXPECT_EQ(eye.time, 0);
        EXPECT_EQ(eye.blinkCount, count);
        EXPECT_EQ(light(), 255);
    }
}

TEST(ScreenEffects, ALightFollowsItsTimetable) {
    const struct {
        const char* Name;
        void (*Set)(Lighting&);
        std::vector<float> Brightness;  // after each half second
    } cases[] = {
        {"fades", [](Lighting&) {}, {0.5f, 0, 0}},
        {"is held for a while", [](Lighting& l) { l.lightKeepFlg = true, l.keepTime = 0.5f; }, {1, 0.5f, 0}},
        {"comes back", [](Lighting& l) { l.revOnTime = 0.5f; }, {0.5f, 0.8f, 1}},
        {"flickers and stops",
         [](Lighting& l) { l.flashingFlg = true, l.lightOffFlg = true, l.flashingOff = 1, l.flashingOffPower = 1; },
         {0.5f, 0, 0.6f}},
    };
    for (const auto& test : cases) {
        SCOPED_TRACE(test.Name);
        // Each timetable starts at zero in a world of its own.
        World world;
        SceneObject& lamp = SceneObject::Create("Lamp");
        Image& image = lamp.Add<Image>();
        test.Set(lamp.Add<Lighting>());
        for (const float brightness : test.Brightness) {
            world.Tenths(5);
            // Only the alpha of the image is looked at. An untouched light loses 0.1 in a tenth of
            // a second, so 0.11 forgives being one such step early or late.
            EXPECT_NEAR(image.Color().a, brightness, 0.11f);
        }
    }
}

}  // namespace
}  // namespace sorvane
