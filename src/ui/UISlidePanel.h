#pragma once

#include <vector>

#include "engine/Behaviour.h"
#include "foundation/Callback.h"
#include "foundation/Vector.h"

namespace sorvane {

// Slides a strip of panels sideways until one of them is in view: pages of help, of an event, of a banner.
class UISlidePanel : public Behaviour {
public:
    static inline Ref<UISlidePanel> Instance;

    // False while the strip still slides, and for a child that it hasn't. Speed 3 takes a third of a second; 0 or less
    // is there in the next frame. The action gets the child.
    static bool HorizontalSlidePanelRequest(SceneObject& panel, int targetChild, Then<int> onSlideEndAction = {}, float speed = 3);

    void OnStep(float seconds) override;

private:
    struct SlidePanelEntry {
        Ref<SceneObject> Panel;
        Vector2 StartPos, EndPos;
        float Speed = 0, t = 0;
        int TargetChild = 0;
        Then<int> OnSlideEnd;
    };
    std::vector<SlidePanelEntry> entries_;
};

}  // namespace sorvane
