#pragma once

#include "engine/Behaviour.h"

namespace sorvane {

// A banner over the whole screen for a strike that an avatar acts out. The battle itself doesn't start it; the end of
// an avatar's effects asks it to leave.
class SeedExplosion : public Behaviour {
public:
    static inline Ref<SeedExplosion> Instance;

    void StartSeedExplosion(int spriteID, int skillBannerID);
    void SeedExplosionOutro();
    void ResetSeedExplosion();
    void OnSeedExplosionEnd() { ResetSeedExplosion(); }

    void OnCreated() override;
    // Its state machine tells when it has left.
    bool OnCall(std::string_view operation, int argument) override;
};

}  // namespace sorvane
