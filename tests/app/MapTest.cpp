/*
 * Takes a new character from the first morning to the map and back to the start menu, checking on
 * the way that a drag moves the camera, that a tap on a landmark opens its region, and that the
 * calendar is gone in the end.
 */
#include "Days.h"

#include "assets/CameraControl.h"
#include "engine/SceneObject.h"
#include "engine/UIElement.h"
#include "screens/common/UIMultiScenePanel.h"
#include "screens/daily/AdventureLandmarkModule.h"
#include "screens/daily/AdventureModule.h"
#include "screens/daily/UIAdventurePanel.h"
#include "screens/daily/UIHomeScene.h"
#include "screens/daily/UIOfficeScene.h"

namespace sorvane {
namespace {

// In the whole game, where other screens lie below the map and before it.
TEST_F(DaysOfPlay, TheMapIsMovedAndItsPlacesAreTapped) {
    Start();
    Register();
    CreateCharacter();
    ASSERT_TRUE(SeesMorningOf("1日"));
    driver.Wait(3);
    // The map is opened by a button of the home scene, so the office has to make way first.
    UIOfficeScene::Instance->ForceQuit();
    UIHomeScene::Instance->StartHomeScene();
    driver.Wait(2);
    driver.TapButton(UIHomeScene::Instance->GetAdventure());
    ASSERT_TRUE(driver.WaitUntil([] { return UIAdventurePanel::AllowAdventureMapMovement(); }));
    driver.Wait(1);
    TakePicture("map.png");
    const CameraControl& camera = *AdventureModule::Instance->CamCTRL;
    const float before = camera.CameraAnchor.z;
    // Moves 150 in y and nothing in x, far enough to be a drag and not a tap.
    driver.Drag({540, 600}, {540, 450});  // from the sea
    driver.Wait(0.5f);
    EXPECT_GT(camera.CameraAnchor.z, before + 0.5f);
    // Found by its object and not by fixed coordinates, because the drag has just moved the view.
    driver.Tap(AdventureLandmarkModule::Instance->GetKowloonCity()->Object());
    driver.Wait(0.5f);
    EXPECT_TRUE(driver.Sees("寨城拳社"));
    TakePicture("region.png");

    // The first step back closes the region, the second leaves the map and has to be confirmed.
    driver.Back();
    driver.Wait(0.5f);
    driver.Back();
    driver.Tap("確定");
    driver.Wait(3);
    TakePicture("menu-after-map.png");
    EXPECT_FALSE(UIMultiScenePanel::Instance->IsPanelShown()) << "the calendar stays in the day";
    EXPECT_TRUE(driver.Reach("角色")) << testing::PrintToString(driver.Texts());
    EXPECT_EQ(errors, std::vector<std::string>());
}

}  // namespace
}  // namespace sorvane
