/*
 * Builds small test scenes above the running game, one at a time. Most tools call NewStage, which
 * destroys the stage before it and makes an empty one, then hang pictures and a test component on
 * it. The shared stage reference is what EmptyStage clears, so whatever a tool creates should be
 * placed under it. MoveMap is the exception and works on the game's own map.
 */
#include "assets/SpriteMaster.h"
#include "debug/PostureEditors.h"
#include "debug/TestScenes.h"
#include "debug/Tools.h"
#include "engine/Canvas.h"
#include "engine/Engine.h"
#include "engine/Image.h"
#include "engine/Particles.h"
#include "engine/SceneObject.h"
#include "engine/UIElement.h"
#include "screens/common/UITopPanel.h"
#include "screens/daily/AdventureModule.h"

// Small scenes that try out one thing each.

namespace sorvane {

namespace {

// Tested before use, because there is no stage before the first tool and none after it was
// emptied.
Ref<SceneObject> stage;

void EmptyStage() {
    if (stage) stage->Destroy();
}

// Over the game, in place of the scene before.
SceneObject& NewStage() {
    EmptyStage();
    stage = SceneObject::Create("TestScene");
    stage->SetAnchors({0, 0}, {1, 1});
    stage->SetSizeDelta({0, 0});
    stage->Add<Canvas>(1'000'000'000);  // below the console
    return *stage;
}

// Makes a picture of 160 by 160 at the given place under the parent.
SceneObject& AddPicture(SceneObject& parent, Vector2 place, int item = 104) {
    SceneObject& object = SceneObject::Create("Picture", parent);
    object.SetSize({160, 160});
    object.SetAnchoredPosition(place);
    auto& image = object.Add<Image>();
    image.SetSprite(SpriteMaster::GetItemIconSprite(item));
    // Otherwise the picture would catch touches meant for what lies below it.
    image.SetTakesTouches(false);
    return object;
}

void ShowInk() {
    // NewStage has to run before the pictures are made, since they are added to the stage it sets.
    auto& ink = NewStage().Add<TestInkParamShift>();
    ink.factor = {20, -40, 90};
    // The places come out at -200, 0 and 200, which leaves 40 between pictures 160 wide. All of
    // them must be in the list before StartTest.
    for (int i = 0; i < 3; ++i) ink.Sprites.emplace_back(AddPicture(*stage, {i * 200.0f - 200, 0}).Get<Image>());
    ink.StartTest();
}

void ShowGravity() {
    SceneObject& source = SceneObject::Create("Source", NewStage());
    source.SetAnchoredPosition({0, -400});
    source.Add<Particles>(ParticleSettings{.Sprite = SpriteMaster::GetItemIconSprite(104), .PerSecond = 20, .Length = -1, .Life = 4})
        .Play();
    auto& gravity = source.Add<TestParticleGravity>();
    // The target stands 800 above the source, far outside the stop distance of 90, so there is a
    // way to travel.
    gravity.Target = AddPicture(*stage, {0, 400});
    gravity.Force = 900;
    gravity.StopDistance = 90;
}

void ShowNearestPoint() {
    auto& test = NewStage().Add<TestVectorProject>();
    // With these places the point's foot lies within the line, at 0.7 of its length: (300 * 600 +
    // 500 * 200) / 400000. That is the spot (120, -60), which can be compared with what the test
    // shows.
    test.Start = AddPicture(*stage, {-300, -200});
    test.End = AddPicture(*stage, {300, 0});
    test.Point = AddPicture(*stage, {0, 300});
}

void ShowTween() {
    auto& test = NewStage().Add<TweenTest>();
    test.Panel1 = AddPicture(*stage, {-400, 600});
}

void ShowCopies() {
    TestTutorialPanel::TestGetPosition(UITopPanel::Instance->GetStaminaBar());
    TestTutorialPanel::TestDuplicate(UITopPanel::Instance->Panel->Object(), NewStage());
}

void ShowArea() {
    SceneObject& picture = AddPicture(NewStage(), {});
    // Faint, so that the panel whose area it covers can still be seen through it.
    picture.Get<Image>()->SetAlpha(0.3f);
    TestAreaControl::TestResize(TheEngine().Page(), UITopPanel::Instance->Panel->Object(), picture);
}

// A second press ends it.
void MoveMap() {
    // The component sits on the real map and not on the stage, so "Empty scene" doesn't end it;
    // only a second press takes it off.
    SceneObject& map = AdventureModule::Instance->Object();
    if (auto* test = map.Get<TestMapControl>())
        map.Remove(*test);
    else
        map.Add<TestMapControl>();
}

// The top panel in one moment: the text names a clip or a state, the number is the part of it in hundredths.
template <class Editor>
Editor& HoldTopPanel() {
    // Works on a copy under a new stage, so the posture never touches the panel in use. The
    // returned editor lives until the stage is replaced or emptied.
    return UITopPanel::Instance->Panel->Object().Copy(NewStage()).Add<Editor>();
}
void HoldClip() {
    auto& editor = HoldTopPanel<AnimationPostureEditor>();
    editor.AnimationName = ToolInput::Text;
    // The cast comes before the division: 25 gives 0.25, where whole numbers would give 0.
    editor.time = static_cast<float>(ToolInput::Number) / 100;
}
void HoldState() {
    auto& editor = HoldTopPanel<AnimatorPostureEditor>();
    editor.StateName = ToolInput::Text;
    editor.normalizedTime = static_cast<float>(ToolInput::Number) / 100;
}

}  // namespace

std::vector<Tool> EngineTools() {
    std::vector<Tool> tools{
        {"Ink", ShowInk},        {"Gravity", ShowGravity},  {"Nearest point", ShowNearestPoint},
        {"Tween", ShowTween},    {"Copies", ShowCopies},    {"Area", ShowArea},
        {"Hold clip", HoldClip}, {"Hold state", HoldState}, {"Empty scene", EmptyStage},
    };
    // Offered only if the adventure screen exists while the list is built, because MoveMap uses
    // its Instance without asking.
    if (AdventureModule::Instance) tools.push_back({"Move map", MoveMap});
    return tools;
}

}  // namespace sorvane
