/*
 * Slides strips sideways, several at a time, and calls back when one arrives. A request adds an
 * entry and turns stepping on; OnStep moves the entries and turns stepping off when none is left.
 * A panel that already has an entry is refused.
 */
#include "ui/UISlidePanel.h"

#include <algorithm>

#include "engine/Easing.h"
#include "engine/SceneObject.h"
#include "foundation/Log.h"

namespace sorvane {

bool UISlidePanel::HorizontalSlidePanelRequest(SceneObject& panel, int targetChild, Then<int> onSlideEndAction, float speed) {
    if (!Instance || targetChild < 0 || targetChild > panel.ChildCount()) return false;
    auto& entries = Instance->entries_;
    if (std::ranges::find(entries, &panel, [](const SlidePanelEntry& entry) { return entry.Panel.Get(); }) != entries.end()) {
        LogInfo("Slide Panel already in use");
        return false;
    }
    const Vector2 start = panel.AnchoredPosition();
    float x = 0;
    // The strip moves left by the widths before the target: with children 300 wide, child 2 gives
    // x = -600.
    for (int i = 0; i < targetChild; ++i) x -= panel.Child(i)->SizeDelta().x;
    entries.push_back({panel, start, {x, start.y}, speed, speed > 0 ? 0.0f : 1.0f, targetChild, std::move(onSlideEndAction)});
    Instance->SetStepping(true);
    return true;
}

void UISlidePanel::OnStep(float seconds) {
    std::vector<SlidePanelEntry> done;
    std::erase_if(entries_, [&](SlidePanelEntry& entry) {
        if (!entry.Panel) return true;
        if (entry.Speed > 0) entry.t += seconds * entry.Speed;
        entry.Panel->SetAnchoredPosition(Between(entry.StartPos, entry.EndPos, std::min(entry.t, 1.0f)));
        if (entry.t < 1) return false;
        done.push_back(std::move(entry));
        return true;
    });
    SetStepping(!entries_.empty());
    // Run after the erasing, since an action may request another slide and so change entries_.
    for (SlidePanelEntry& entry : done) Run(std::move(entry.OnSlideEnd), entry.TargetChild);
}

}  // namespace sorvane
