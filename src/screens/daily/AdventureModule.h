#pragma once

#include <memory>
#include <utility>
#include <vector>

#include "assets/InputControlModule.h"
#include "engine/Behaviour.h"
#include "engine/Camera.h"

namespace sorvane {

class CameraControl;
class RawImage;
class RenderTextureManager;
class UIElement;

// The city seen from above: a small world that its camera draws behind the adventure panel. A finger moves over it; the
// angle and the distance stay.
class AdventureModule : public Behaviour {
public:
    static inline Ref<AdventureModule> Instance;

    Ref<Camera> AdventureCamera;
    Ref<SceneObject> AdventureMapGroup, LandMarkParent;  // all of the map, and the landmarks on it
    Ref<RawImage> RenderImage;
    Ref<RenderTextureManager> RenTexManager;
    CameraControl* CamCTRL = nullptr;
    std::unique_ptr<InputControlModule> Input;
    std::vector<Ref<UIElement>> Landmarks;

    // What the camera looks at stays in this box, whatever the player does.
    std::pair<float, float> MapBoundX{-30, 15}, MapBoundZ{-30, 15};
    std::pair<float, float> Tilt{45, 85}, Zoom{2, 150};
    float FixedZoom = 28;

    // The map is the object below this one, with "Ground" and "Landmarks" in it.
    void Initialize(RawImage& renderImage);
    // The ground is the game's largest picture: who is on the way to the map has it read meanwhile.
    void ReadAhead();
    void StartAdventureMapGroup();
    void CloseAdventureMap();
    // Over the first region, where the map then rests. The guide of the first days points at it.
    void SnapToKowloonCity();
    // The landmarks face the viewer by themselves; this only notes where the camera is.
    void UpdateLankmarkOrientation(Vector3 cameraPos) { LastCameraPos = cameraPos; }

    void OnStep(float seconds) override;

private:
    Vector3 LastCameraPos;
};

}  // namespace sorvane
