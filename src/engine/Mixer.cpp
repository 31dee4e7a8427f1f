#include "engine/Mixer.h"

namespace sorvane {

struct Mixer::Device {};

Mixer::Mixer(bool) : device_(std::make_unique<Device>()) {}
Mixer::~Mixer() = default;

void Mixer::SetPaused(bool) {}
void Mixer::Step(float) {}

}  // namespace sorvane
