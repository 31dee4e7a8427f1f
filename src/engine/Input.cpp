#include "engine/Input.h"

namespace sorvane {

void Input::Step() {}

}  // namespace sorvane
