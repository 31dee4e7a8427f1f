/*
 * Runs the map world with its camera, its render texture and the input that moves it. Initialize
 * comes first, since the other methods use what it creates without a test. StartAdventureMapGroup
 * and CloseAdventureMap switch texture, world and stepping together, and while stepping is on
 * OnStep takes input and moves the camera.
 */
#include "screens/daily/AdventureModule.h"

#include "assets/CameraControl.h"
#include "assets/RenderTextureManager.h"
#include "engine/Engine.h"
#include "engine/FileSprite.h"
#include "engine/Image.h"
#include "engine/SceneObject.h"
#include "engine/Screen.h"
#include "engine/UIElement.h"
#include "screens/daily/AdventureLandmarkModule.h"
#include "screens/daily/UIAdventurePanel.h"

namespace sorvane {

namespace {

// Shared by the start position and SnapToKowloonCity, so that both show the map at the same angle.
constexpr float kRotation = 6.5f, kTilt = 80;
constexpr Vector3 kStart{5, 0, -19.7f};  // the city lies between the calendar and the buttons below

}  // namespace

void AdventureModule::Initialize(RawImage& renderImage) {
    Instance = this;
    SetStepping(false);
    AdventureMapGroup = Object().Child("World");
    LandMarkParent = AdventureMapGroup->Child("Landmarks");
    AdventureMapGroup->SetShown(false);

    AdventureCamera = Object().Add<Camera>();
    AdventureCamera->SetWorld(AdventureMapGroup);
    AdventureCamera->SetEnabled(false);
    RenderImage = renderImage;
    RenTexManager = Object().Add<RenderTextureManager>();
    RenTexManager->SetOnStart = false;
    RenTexManager->RenderTextureGroups.push_back({.TargetRawImage = renderImage, .Cameras = {AdventureCamera}});

    CamCTRL = &CameraControl::Create(*AdventureCamera);
    if (!Input) Input = std::make_unique<InputControlModule>();
    Input->InitMovementInputControl(*AdventureCamera, *CamCTRL);
    CamCTRL->SetCameraBoundBox({MapBoundX.first, MapBoundX.second}, {MapBoundZ.first, MapBoundZ.second});
    CamCTRL->SetCameraControlSettings(Tilt.first, Tilt.second, Zoom.first, Zoom.second);
    CamCTRL->LockZoomInputs = CamCTRL->LockVerticalPanInputs = CamCTRL->LockHorizontalPanInputs = true;
    CamCTRL->SnapToPosition(kStart, kRotation, kTilt, FixedZoom);
    CamCTRL->SetCameraMode(CameraMode::FreeMovement);
    // Landmarks already in the scene are cleared away; SetupAdventureLandmarks builds its own
    // under this parent.
    for (SceneObject* landmark : LandMarkParent->Children()) landmark->Destroy();
    RenTexManager->ClearRenTex(renderImage);
}

void AdventureModule::ReadAhead() {
    const auto* ground = AdventureMapGroup->Child("Ground")->Get<Image>();
    // Without a sprite there is nothing to read, and with a device texture the reading is already
    // done.
    if (!ground->Sprite() || ground->Sprite()->DeviceTexture) return;
    const FileSprite::ByWorkers byWorkers;
    ground->Sprite()->Picture();
}

void AdventureModule::StartAdventureMapGroup() {
    RenTexManager->SetRenTex(*RenderImage);
    CamCTRL->SetCameraMode(CameraMode::FreeMovement);
    AdventureMapGroup->SetShown(true);
    SetStepping(true);
}

void AdventureModule::CloseAdventureMap() {
    SetStepping(false);
    AdventureMapGroup->SetShown(false);
    RenTexManager->ClearRenTex(*RenderImage);
}

void AdventureModule::OnStep(float seconds) {
    // A window may have got another shape.
    if (!AdventureCamera->Target() || AdventureCamera->Target()->Size() != RenderTextureManager::PictureSize())
        RenTexManager->SetRenTex(*RenderImage);
    // Input comes before the camera update so that a movement counts in the same step. The camera
    // is updated even while the panel allows no movement.
    if (UIAdventurePanel::AllowAdventureMapMovement()) Input->BattleInputUpdate();
    CamCTRL->UpdateCamera(seconds);
    UpdateLankmarkOrientation(AdventureCamera->Position());
}

void AdventureModule::SnapToKowloonCity() {
    const UIElement* landmark = AdventureLandmarkModule::Instance ? AdventureLandmarkModule::Instance->GetKowloonCity() : nullptr;
    // Without the landmark the map stays where it is and goes on stepping.
    if (!landmark) return;
    CamCTRL->SnapToPosition(landmark->Object().LocalPosition(), kRotation, kTilt, FixedZoom);
    // Stepping ends below, so no later OnStep would bring the camera to its new place; an update
    // of zero seconds does it now.
    CamCTRL->UpdateCamera(0);
    UpdateLankmarkOrientation(AdventureCamera->Position());
    // With OnStep at rest, input no longer moves the map until StartAdventureMapGroup turns
    // stepping on again.
    SetStepping(false);
}

}  // namespace sorvane
