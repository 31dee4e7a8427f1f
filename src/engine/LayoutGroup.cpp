#include "engine/LayoutGroup.h"

namespace sorvane {

void NoteLayoutChange(SceneObject&) {}
void SettleLayouts() {}

}  // namespace sorvane
