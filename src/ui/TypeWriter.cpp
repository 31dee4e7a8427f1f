#include "ui/TypeWriter.h"

#include "engine/Label.h"
#include "engine/SceneObject.h"

namespace sorvane {

void TypeWriter::OnCreated() { SetStepping(false); }
void TypeWriter::addRequest(Label&, float, bool, int) {}
void TypeWriter::textTyperEveryThing(SceneObject&, float) {}
void TypeWriter::clearRequest() { typeRequest_.clear(); }
void TypeWriter::OnStep(float) {}

}  // namespace sorvane
