#include "ui/SlideShow.h"

#include "engine/SceneObject.h"

namespace sorvane {

void SlideShow::StartSlideShowByID(int, Done NextAction, bool, bool) { Run(std::move(NextAction)); }
void SlideShow::StartSlideShowPanel(const SlideShowSequence&, Done NextAction, bool) { Run(std::move(NextAction)); }
void SlideShow::OnSceneLoad() { Layer = UILayer::UICommon; }
void SlideShow::mClose() {
    ShowPanel(false);
    RunOnce(onSlideSequenceExit_);
}
void SlideShow::ForceQuit() {
    ShowPanel(false);
    onSlideSequenceExit_ = nullptr;
}

}  // namespace sorvane
