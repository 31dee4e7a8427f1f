#pragma once

#include "engine/Behaviour.h"
#include "foundation/Callback.h"

namespace sorvane {

// The guide of the first days. He jumps in or appears, speaks through the message box, and leaves. Only the latest request
// tells when it is done.
class AnyManController : public Behaviour {
public:
    static inline Ref<AnyManController> Instance;

    AnyManController() { Instance = *this; }
    void OnCreated() override;

    void AnyManEntry(Done nextAction, bool isJumpIn, float posY);
    void AnyManExit(Done nextAction);

private:
    void Finish(Sequence& animation, bool hides);

    Done onEndAction_;
    Ref<Sequence> animation_;
    float place_ = 0;  // of his feet, as the layout has it
    int look_ = 0;     // another one each time
};

}  // namespace sorvane
