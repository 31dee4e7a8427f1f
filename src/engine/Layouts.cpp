#include "engine/Layouts.h"

namespace sorvane {

struct Layouts::Files {};

Layouts::Layouts() : files_(std::make_unique<Files>()) {}
Layouts::~Layouts() = default;

Behaviour* Layouts::Make(const std::string& name, SceneObject& object) const {
    const auto* maker = sorvane::Find(makers_, name);
    return maker ? &(*maker)(object) : nullptr;
}

}  // namespace sorvane
