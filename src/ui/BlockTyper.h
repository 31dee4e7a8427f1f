#pragma once

#include <string>
#include <vector>

#include "engine/Behaviour.h"
#include "foundation/Callback.h"

namespace sorvane {

class UIElement;

// Spells a message out in a grid, one element a letter, each fading in after the last.
class BlockTyper : public Behaviour {
public:
    static inline Ref<BlockTyper> Instance;

    // Takes the place of the message before. The action runs once, when all of it shows.
    void TypeString(SceneObject& charGrid, const std::string& input, float typeInterval, Done OnCompleteAction);
    // Shows the whole message now.
    void SkipToEnd();
    // Takes the letters away.
    void DisposeText();

    void OnCreated() override;
    void OnStep(float seconds) override;

private:
    void Complete();

    std::vector<Ref<UIElement>> charBlocks_;
    Done onComplete_;
};

}  // namespace sorvane
