#pragma once

#include <string>
#include <vector>

#include "engine/Behaviour.h"
#include "foundation/Callback.h"

namespace sorvane {

class Label;

// Spells a message out: each letter fades in a moment after the one before. The words stand in their places from the
// beginning, so that no line breaks anew.
class BlockTyper : public Behaviour {
public:
    static inline Ref<BlockTyper> Instance;

    // Takes the place of the message before. The action runs once, when all of it shows.
    void TypeString(Label& text, const std::string& input, float typeInterval, Done onCompleteAction);
    // Shows the whole message now.
    void SkipToEnd();

    void OnCreated() override { SetStepping(false); }
    void OnStep(float seconds) override;

private:
    Ref<Label> text_;
    std::vector<std::string> letters_;
    float typeInterval_ = 0, time_ = 0;
    Done onComplete_;
};

}  // namespace sorvane
