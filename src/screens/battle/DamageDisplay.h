#pragma once

#include <string>

#include "engine/Behaviour.h"
#include "foundation/Color.h"
#include "foundation/Vector.h"
#include "model/DamageType.h"

namespace sorvane {

// A number that flies off a fighter who was hit, or floats up from one who recovers; or the name of a status.
class DamageDisplay : public Behaviour {
public:
    // distMod: how far it flies.
    void SetDamageDisplay(float damage, DamageType textType, float distMod);
    void SetStatusNotice(const std::string& statusName, const Color& color, bool isGainStatus);
    void Recycle();

    void OnStep(float seconds) override;

private:
    void Begin();
    void StayInSight();
    void Float(float aside, float way);

    Vector2 velocity_;
    bool falls_ = false;
    float left_ = 0;
};

}  // namespace sorvane
