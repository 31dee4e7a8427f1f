/*
 * Adds up the time without a shown row, where hidden rows count as absent, and starts again from
 * zero at the first one shown, so a quick refill doesn't flash the note.
 */
#include "ui/EmptyNote.h"

#include <algorithm>

#include "engine/SceneObject.h"
#include "engine/ScrollView.h"

namespace sorvane {

void EmptyNote::OnLateStep(float seconds) {
    const ScrollView* list = Object().Find<ScrollView>();
    SceneObject* note = Object().Child("Empty");
    if (!list || !note) return;
    const std::vector<SceneObject*> rows = list->Content().Children();
    const bool isEmpty = std::ranges::none_of(rows, [](const SceneObject* row) { return row->Shown(); });
    emptyFor_ = isEmpty ? emptyFor_ + seconds : 0;
    note->SetShown(emptyFor_ > 0.2f);
}

}  // namespace sorvane
