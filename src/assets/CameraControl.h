#pragma once

#include <functional>
#include <memory>

#include "engine/Camera.h"
#include "foundation/Enumeration.h"

namespace sorvane {

// Only FreeMovement moves the camera.
SORVANE_ENUM(CameraMode, Idle = 0, FreeMovement = 1, BattalionTrack = 2, LooseBattalionTrack = 3, UnitTrack = 4, BattleUITransition = 5,
             OrbitPos = 6, OrbitBatt = 7, OrbitUnit = 8, SandwichPos = 9, SandwichBatt = 10, SandwichUnit = 11, Cutscene = 12)
SORVANE_ENUM(CameraAnchorBoundType, Unbounded = 0, Radial = 1, Box = 2)

// Leads the camera of the map around a point that it looks at. Each request gives it a push that soon dies away.
// There is one for the whole run: a new scene only changes its camera.
class CameraControl {
public:
    static inline std::unique_ptr<CameraControl> Instance;

    static CameraControl& Create(Camera& camera);
    void InitCameraControl(Camera& camera) { CameraMain = camera; }

    sorvane::CameraMode CameraMode() const { return _cameraMode; }
    void SetCameraMode(sorvane::CameraMode mode);
    void SetOnCameraModeSwitch(std::function<void(sorvane::CameraMode)> action);

    // The lowest and the highest x and z that the point may have.
    void SetCameraBoundBox(Vector2 boundX, Vector2 boundZ);
    void SetCameraBoundRadius(float radius);
    // They hold from the next tilt or zoom on.
    void SetCameraControlSettings(float tiltMin, float tiltMax, float zoomMin, float zoomMax);
    void SetCameraSpeed() {}

    // --- requests ---
    void ZoomChange(bool zoomIn);  // true: away from the point
    void RotationClockwise(bool clockwise);
    void TiltUp(bool upward);
    void MoveForward(float movementZ);
    void MoveForward(bool forward) { MoveForward(forward ? 1.0f : -1.0f); }
    void Strafe(float movementX);
    void Strafe(bool strafeRight) { Strafe(strafeRight ? 1.0f : -1.0f); }
    bool IsLooseBattTrackBroken() const { return MoveZ != 0 || MoveX != 0; }

    // Once a frame.
    void UpdateCamera(float seconds);
    // At once, and whatever the limits are.
    void SnapToPosition(Vector3 anchor, float rotationY, float tilt, float zoom);

    Ref<Camera> CameraMain;
    std::function<void(sorvane::CameraMode)> OnCameraModeChange;
    float RotationY = 0, Tilt = 15, Zoom = 200;  // degrees and distance, as seen from the point
    Vector3 CameraAnchor;
    float TiltMin = -85, TiltMax = 85, ZoomMin = 5, ZoomMax = 500;
    CameraAnchorBoundType CameraAnchorBound = CameraAnchorBoundType::Radial;
    Vector3 BoundOrigin;
    float BoundRadius = 1000;
    Vector2 BoundX{-1000, 1000}, BoundZ{-1000, 1000};
    bool LockHorizontalInputs = false, LockZoomInputs = false, LockVerticalPanInputs = false, LockHorizontalPanInputs = false;
    float ZoomSpeed = 1, PanSpeed = 50;

private:
    void UpdateFreeMovement(float seconds);
    void Move(Vector3 direction, float& move, float& brake, float seconds);
    void ApplyAnchorBounds();
    void Place();

    sorvane::CameraMode _cameraMode = sorvane::CameraMode::Idle;
    // What is left of the requests, and how it dies away.
    float MoveZ = 0, MoveX = 0, PanY = 0, PanX = 0, ZoomDir = 0;
    float BrakeZ = 0, BrakeX = 0, BrakeZoom = 0;
};

}  // namespace sorvane
