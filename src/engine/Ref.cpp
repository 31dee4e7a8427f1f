/*
 * Lets handles outlive their object: a small Life record, shared by the object and its handles,
 * says whether it is gone and goes with its last holder.
 */
#include "engine/Ref.h"

namespace sorvane {

Tracked::~Tracked() {
    Forget();
    if (life_) Release(life_);
}

// The object itself is one of the holders.
int Tracked::HandleCount() const { return life_ ? life_->Holders - 1 : 0; }

void Tracked::Forget() {
    gone_ = true;
    if (life_) life_->Over = true;
}

Tracked::Life* Tracked::Hold() const {
    if (!life_) {
        life_ = new Life;
        life_->Over = gone_;
    }
    ++life_->Holders;
    return life_;
}

void Tracked::Release(Life* life) {
    if (--life->Holders == 0) delete life;
}

void Tracked::ThrowGone() { throw GoneError("a handle was used whose object is gone"); }

}  // namespace sorvane
