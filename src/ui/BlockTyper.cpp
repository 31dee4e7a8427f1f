#include "ui/BlockTyper.h"

#include "engine/Label.h"
#include "engine/SceneObject.h"
#include "engine/UIElement.h"
#include "foundation/Log.h"
#include "foundation/Utf8.h"
#include "ui/UIObjectPool.h"

namespace sorvane {

void BlockTyper::OnCreated() { SetStepping(false); }

void BlockTyper::TypeString(SceneObject& charGrid, const std::string& input, float typeInterval, Done OnCompleteAction) {
    if (input.empty()) return LogError("Null input");
    DisposeText();
    (void)charGrid, (void)typeInterval;
    Run(std::move(OnCompleteAction));
}

void BlockTyper::SkipToEnd() { Complete(); }
void BlockTyper::Complete() { RunOnce(onComplete_); }

void BlockTyper::DisposeText() {
    for (const Ref<UIElement>& block : charBlocks_)
        if (block) UIObjectPool::Recycle(*block);
    charBlocks_.clear();
}

void BlockTyper::OnStep(float) {}

}  // namespace sorvane
