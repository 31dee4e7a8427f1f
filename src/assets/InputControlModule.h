#pragma once

#include <memory>
#include <vector>

#include "engine/Ref.h"
#include "foundation/Vector.h"

namespace sorvane {

class Camera;
class CameraControl;

// Turns fingers, keys and the mouse into requests to the camera of the map: one finger moves over the ground, two turn
// and tilt or zoom. How far one finger was dragged since it last rested sets the speed.
class InputControlModule {
public:
    static inline std::unique_ptr<InputControlModule> Instance;
    // The shared one.
    static InputControlModule& Create();

    void InitMovementInputControl(Camera& camera, CameraControl& camCTRL);
    // Once a frame, while the map may be moved.
    void BattleInputUpdate();
    // The same without moving over the ground.
    void UpdateUnitViewIinput();
    void CameraControlInput(float zoom, float panX, float panY, float verticalMove, float horizontalMove);

    // A finger that came down in this frame lies on something that takes taps.
    static bool IsTouchBlockedByGUI();
    static bool IsMousePointBlockedByGUI();
    static bool IsPointBlockedByUnit(Vector2 /*point*/) { return false; }
    // All fingers leave in this frame.
    static bool IsMultiTouchEnd();
    static void TouchHoldMoveCheck() {}
    static void TrackTouchStart() {}
    // Gives all but the first point a height on the way to that of the end point.
    static void LerpWaypointElevation(std::vector<Vector3>& points, Vector3 endPoint);

    Ref<Camera> CameraMain;
    CameraControl* cameraControl = nullptr;
    float moveSensitivity = 0.15f;

private:
    void AnchorTouchMoveInput();
    void CameraTouchZoomPanInput();
    void MousePanInput();
    void FindPanInput();
    void TurnAndZoom(float zoom, float panX, float panY) const;

    float screenDiagonal = 1;
    Vector2 touchStartPos, lastTouchPos, panInput;
    bool EmptyTouch = false, dragToPan = false;
    float verticalMovmentInput = 0, horizontalMovmentInput = 0, zoomInput = 0;
};

}  // namespace sorvane
