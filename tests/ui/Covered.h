/*
 * Tells a test whether a child of the notification list overlaps a thing on the page; a thing not
 * shown in the tree counts as uncovered.
 */
#pragma once

#include <algorithm>

#include "engine/SceneObject.h"
#include "engine/UIElement.h"
#include "layouts/Dialogs/Notification.h"
#include "ui/UINotification.h"

namespace sorvane {

// Whether a note lies on it.
inline bool IsCovered(const SceneObject& thing) {
    return std::ranges::any_of(
        UINotification::Instance->Panel[layouts::Dialogs::Notification::List].Children(),
        [&](const SceneObject* note) { return thing.ShownInTree() && !Overlap(note->PageRect(), thing.PageRect()).IsEmpty(); });
}

}  // namespace sorvane
