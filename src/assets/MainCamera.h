#pragma once

#include "engine/Behaviour.h"

namespace sorvane {

class Camera;

// Marks the camera that looks at the page. Its object outlives every change of scene, and a second one goes at once.
class MainCamera : public Behaviour {
public:
    static inline Ref<MainCamera> Instance;
    // On an object of its own in this scene, which is called "Main Camera" and can blink.
    static void Create(SceneObject& scene);

    // Without one, that of its own object.
    Ref<sorvane::Camera> Camera, PSCamera;  // the latter draws particles

    sorvane::Camera* GetCamera() const { return Camera; }
    sorvane::Camera* ParticleCamera() const { return PSCamera; }

    void OnCreated() override;
};

}  // namespace sorvane
