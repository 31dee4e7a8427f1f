/*
 * Keeps the point looked at, two angles and a distance, and works out from them where the camera
 * stands. Requests only store a push; UpdateCamera spends the pushes frame by frame, keeps the
 * point within its bounds and then places the camera. Pushes made in a mode other than
 * FreeMovement wait until that mode returns, unless SnapToPosition clears them.
 */
#include "assets/CameraControl.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "foundation/Callback.h"

namespace sorvane {

namespace {

constexpr float kDegree = std::numbers::pi_v<float> / 180;

// Stops at 0 instead of passing it, so a dying push cannot turn round.
float Towards0(float value, float step) { return value > 0 ? std::max(0.0f, value - step) : std::min(0.0f, value + step); }

}  // namespace

CameraControl& CameraControl::Create(Camera& camera) {
    if (!Instance) Instance = std::make_unique<CameraControl>();
    Instance->InitCameraControl(camera);
    return *Instance;
}

void CameraControl::SetCameraMode(sorvane::CameraMode mode) {
    _cameraMode = mode;
    Run(OnCameraModeChange, mode);
}

void CameraControl::SetOnCameraModeSwitch(std::function<void(sorvane::CameraMode)> action) {
    OnCameraModeChange = std::move(action);
    // The new listener hears the present mode at once, so it need not wait for the next change.
    Run(OnCameraModeChange, _cameraMode);
}

void CameraControl::SetCameraBoundBox(Vector2 boundX, Vector2 boundZ) {
    BoundX = boundX;
    BoundZ = boundZ;
    // Box and radius exclude each other: whichever was set last holds.
    CameraAnchorBound = CameraAnchorBoundType::Box;
}

void CameraControl::SetCameraBoundRadius(float radius) {
    BoundRadius = radius;
    CameraAnchorBound = CameraAnchorBoundType::Radial;
}

void CameraControl::SetCameraControlSettings(float tiltMin, float tiltMax, float zoomMin, float zoomMax) {
    TiltMin = tiltMin, TiltMax = tiltMax, ZoomMin = zoomMin, ZoomMax = zoomMax;
}

void CameraControl::ZoomChange(bool zoomIn) {
    if (LockZoomInputs) return;
    ZoomDir = zoomIn ? 1 : -1;
    // A push replaces the one before and renews its brake, so requests repeated every frame keep
    // full strength and do not add up.
    BrakeZoom = 1;
}

void CameraControl::RotationClockwise(bool clockwise) {
    if (!LockHorizontalPanInputs) PanY = clockwise ? 1 : -1;
}

void CameraControl::TiltUp(bool upward) {
    if (!LockVerticalPanInputs) PanX = upward ? 1 : -1;
}

void CameraControl::MoveForward(float movementZ) {
    if (LockHorizontalInputs) return;
    MoveZ = std::clamp(movementZ, -2.0f, 2.0f);
    BrakeZ = 1;
}

void CameraControl::Strafe(float movementX) {
    if (LockHorizontalInputs) return;
    MoveX = std::clamp(movementX, -2.0f, 2.0f);
    BrakeX = 1;
}

void CameraControl::UpdateCamera(float seconds) {
    if (_cameraMode == sorvane::CameraMode::FreeMovement && CameraMain) UpdateFreeMovement(seconds);
}

void CameraControl::UpdateFreeMovement(float seconds) {
    RotationY += PanY * PanSpeed * seconds;
    if (PanX != 0) Tilt = std::clamp(Tilt + PanX * PanSpeed * seconds, TiltMin, TiltMax);
    if (ZoomDir != 0) {
        // The step grows with the distance: from 200, a tenth of a second at full push changes it
        // by 20. The brake falls from 1 to 0 in half a second, which ends the push.
        Zoom = std::clamp(Zoom + seconds * ZoomSpeed * ZoomDir * std::abs(Zoom), ZoomMin, ZoomMax);
        ZoomDir *= std::clamp(BrakeZoom, 0.0f, 1.0f);
        BrakeZoom -= 2 * seconds;
    }
    Move(CameraMain->Forward(), MoveZ, BrakeZ, seconds);
    Move(CameraMain->Right(), MoveX, BrakeX, seconds);
    // A turn or tilt has no brake but loses 4 per second, so a push of 1 is gone after a quarter
    // of a second.
    PanX = Towards0(PanX, 4 * seconds);
    PanY = Towards0(PanY, 4 * seconds);
    // The bounds come after the moves and before placing, so the camera is not shown around a
    // point outside them.
    ApplyAnchorBounds();
    Place();
}

// Over the ground, and faster from further away.
void CameraControl::Move(Vector3 direction, float& move, float& brake, float seconds) {
    if (move == 0) return;
    direction.y = 0;
    // Dividing by the length of the flattened direction keeps the speed the same at any tilt.
    // Looking straight down leaves no direction, and the point stays. At distance 200 a push of 1
    // moves 200 units per second.
    if (const float length = Length(direction); length > 0) CameraAnchor = CameraAnchor + direction * (move * seconds * Zoom / length);
    move *= std::clamp(brake, 0.0f, 1.0f);
    brake -= 4 * seconds;
}

void CameraControl::ApplyAnchorBounds() {
    if (CameraAnchorBound == CameraAnchorBoundType::Box) {
        CameraAnchor.x = std::clamp(CameraAnchor.x, BoundX.x, BoundX.y);
        CameraAnchor.z = std::clamp(CameraAnchor.z, BoundZ.x, BoundZ.y);
    } else if (CameraAnchorBound == CameraAnchorBoundType::Radial) {
        const Vector3 way = CameraAnchor - BoundOrigin;
        // Draws the point back along the line to the origin: with radius 1000, an offset of (1200,
        // 0, 1600) has length 2000 and becomes (600, 0, 800).
        if (const float distance = Length(way); distance > BoundRadius) CameraAnchor = BoundOrigin + way * (BoundRadius / distance);
    }
}

void CameraControl::Place() {
    const float yaw = RotationY * kDegree, tilt = Tilt * kDegree;
    // At rotation 0 the camera stands towards negative z from the point. With tilt 30 and distance
    // 200 it is 100 up and about 173 back.
    CameraMain->SetPosition(CameraAnchor +
                            Vector3{-std::sin(yaw) * std::cos(tilt), std::sin(tilt), -std::cos(yaw) * std::cos(tilt)} * Zoom);
    CameraMain->LookAt(CameraAnchor);
}

void CameraControl::SnapToPosition(Vector3 anchor, float rotationY, float tilt, float zoom) {
    CameraAnchor = anchor;
    RotationY = rotationY, Tilt = tilt, Zoom = zoom;
    if (CameraMain) Place();
    // Old pushes would carry the view away from the new place at the next update. The bounds do
    // apply again then, in FreeMovement.
    MoveX = MoveZ = PanY = PanX = ZoomDir = 0;
}

}  // namespace sorvane
