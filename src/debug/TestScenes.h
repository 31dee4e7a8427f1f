#pragma once

#include <string>
#include <vector>

#include "engine/Behaviour.h"
#include "engine/Geometry.h"
#include "foundation/Vector.h"

namespace sorvane {

class GameData;
class Gui;
class Image;
enum class ActionType : int32_t;
struct CharData;
struct CharDataRaw;

// Small pieces that try out one thing each, in scenes that developers make for it.

// Shows the point of a line that is nearest to another point.
class TestVectorProject : public Behaviour {
public:
    Ref<SceneObject> Start, End, Point;
    bool IsInfinite = false;

    static Vector3 Project(Vector3 start, Vector3 end, Vector3 point, bool isInfinite);
    void OnStep(float seconds) override;
};

// Draws the sprites of its object's effect to a target. Those that come near enough stop.
class TestParticleGravity : public Behaviour {
public:
    Ref<SceneObject> Target;
    float Force = 1, StopDistance = 0;

    void OnLateStep(float seconds) override;
};

// Moves a panel to the middle.
class TweenTest : public Behaviour {
public:
    Ref<SceneObject> Panel1;

    void OnFirstFrame() override;
};

// Pictures that fill up and empty again while they turn, each at its own pace.
class TestInkParamShift : public Behaviour {
public:
    std::vector<Ref<Image>> Sprites;
    std::vector<float> factor;  // degrees a second
    float t = 0, q = 0;
    bool Increasing = true;

    void StartTest();
    void OnStep(float seconds) override;
};

// Moves the camera of its object over the map.
class TestMapControl : public Behaviour {
public:
    void OnFirstFrame() override;
    void OnStep(float seconds) override;
};

// Where things are on the page, and copies of what stands on a panel, over it and in the same places.
struct TestTutorialPanel {
    // With the place in the middle of the area, or at the pivot.
    static Rect RectTransformToScreenSpace(const SceneObject& rect);
    static Rect RectTransformToScreenSpace2(const SceneObject& rect);
    // Counted from the upper left corner of the page.
    static Rect GetScreenPositionFromRect(const SceneObject& rect);
    // Counted from the middle of the page.
    static Vector2 LocalPositionToScreenPosition(const SceneObject& rect);
    // Counted from the object's own upper left corner; true for a point within it.
    static bool GetScreenPositionInRect(const SceneObject& rect, Vector2 point, Vector2& position);

    static void TestGetPosition(const SceneObject& targetRect);
    static void TestDuplicate(const SceneObject& targetRect, SceneObject& tutorialPanel);
};

// Makes one panel as large as another.
struct TestAreaControl {
    static void TestResize(const SceneObject& baseCanvas, const SceneObject& safeArea, SceneObject& myPanel);
};

// What is read and written by the game's own text rules; each answers with its report.
struct TestControl {
    static std::string TestFindIndex(const std::string& input);
    static std::string TestRemoveRegChar(const std::string& input);
    static std::string TestParseString(const std::string& input);
    static std::string TestBitValue(int input);
    static std::string StringeRepTest(const std::string& input);
    static std::string TestLocalization(const std::string& inputZH, const std::string& inputCN, const std::string& inputEN);
    // Whether a saved character, or a fighter, can be read from this text.
    static std::string TestJsonParse(const std::string& input, bool isCombatCharData);
    // Milliseconds for so many times there and back.
    static int TestConvertTime(const CharDataRaw& testChar, int testCount = 100);
    // To the log.
    static void EnumList();
    static void TestSortValuePair();
};

struct TestRequirementCheck {
    static bool LogRequirementCheck(const GameData& data, const CharData& charData, ActionType type, int entryID);
    static void LogUnlockKeys(const CharData& charData);
};

// A button for each animation of a day's action.
struct SpriteAnimationTest {
    static void Draw(Gui& gui);
};

struct NetworkTest {
    static void Login();
    static void TestRegister();
    static void NetworkGetCharListTest();
    static void NetworkGetMailAllTest();
};

struct LocalNotificationTest {
    static void CreateChannel();
    static void OneTime();
    static void OneTimeBigIcon();
    static void OneTimeWithActions();
    static void Repeating();
    static void Stop();
};

// The game's tables from what this device keeps of them, without a server.
struct SceneQuickStarter {
    static GameData CreateGameData();
    // For authors: which ids of talents are there twice.
    static void CheckDuplicate();
};

}  // namespace sorvane
