#include "ui/SlideShow.h"

#include "assets/SpriteMaster.h"
#include "assets/UISoundPlayer.h"
#include "foundation/EnumExtension.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "model/GameData.h"
#include "model/SlideShowSequence.h"
#include "server/client/ClientData.h"
#include "ui/UIFunction.h"
#include "ui/UIObjectPool.h"
#include "ui/UISlidePanel.h"
#include "ui/Widgets.h"

namespace sorvane {

namespace {

constexpr float kSpeed = 3;
constexpr int kDotsMost = 12;

}  // namespace

void SlideShow::OnSceneLoad() {
    Layer = UILayer::UICommon;
    Panel->SetOnClickAction({[this](UIElement&) { LayerControl->ClosePage(this); }, [this](UIElement&) { TurnPage(); }});
}

void SlideShow::StartSlideShowByID(HelpPage ID, Done NextAction, bool, bool forceCompletion) {
    const SlideShowSequence* sequence = GameData::Instance() ? Tables().GetSlideSeqeunceData(EnumExtension::ToInt(ID)) : nullptr;
    if (Instance && sequence && !sequence->Entries.empty())
        return Instance->StartSlideShowPanel(*sequence, std::move(NextAction), forceCompletion);
    UISoundPlayer::Play(UISound::GeneralFailure);
    LogInfo("Tutoral Slide " + ToText(EnumExtension::ToInt(ID)) + " not found");
    Run(std::move(NextAction));
}

void SlideShow::StartSlideShowPanel(const SlideShowSequence& SlideShow, Done NextAction, bool forceCompletion) {
    UISoundPlayer::Play(UISound::PanelFullStart);
    sequence_ = &SlideShow;
    onSlideSequenceExit_ = std::move(NextAction);
    UIFunction::RecycleElements(slideTextBlocks_);
    SceneObject& strip = Panel->RectTrans[0];
    for (const SlideShowSequence::SlideEntry& entry : SlideShow.Entries) {
        UIElement& block = UIObjectPool::GetUIObject(UIPrefabType::TutorialTextBlock, strip);
        block.Labels[0].SetText(entry.Content().GetString());
        slideTextBlocks_.emplace_back(block);
    }
    const int pages = static_cast<int>(SlideShow.Entries.size());
    for (int i = 0; i < kDotsMost; ++i) Panel->SubLists[0][0].Images[i].Object().SetShown(pages > 1 && i < pages);
    Panel->GameObjects[0].SetShown(pages == 1 || !forceCompletion);
    isTurning_ = false;
    strip.SetAnchoredPosition({0, strip.AnchoredPosition().y});
    ShowPage(0, 0);
    LayerControl->OpenPopUpPage(*this);
}

// While the strip still slides, a tap is too early.
void SlideShow::TurnPage() {
    if (isTurning_) return;
    UISoundPlayer::Play(UISound::SliderGeneral);
    const int pages = static_cast<int>(sequence_->Entries.size());
    ShowPage((currentPage_ + 1) % pages, kSpeed);
    if (currentPage_ + 1 == pages) Panel->GameObjects[0].SetShown(true);
}

void SlideShow::ShowPage(int page, float speed) {
    currentPage_ = page;
    Panel->GameObjects[1].SetShown(false);
    const SlideShowSequence::SlideEntry& entry = sequence_->Entries[static_cast<size_t>(page)];
    Panel->Labels[0].SetText(entry.Header().GetString());
    LoadSlideImage(entry.ImageID);
    UIFunction::SetBookMarkDot(Panel->SubLists[0][0].Images, page, -1);
    isTurning_ = UISlidePanel::HorizontalSlidePanelRequest(
        Panel->RectTrans[0], page,
        [this](int target) {
            isTurning_ = false;
            Panel->GameObjects[1].SetShown(target + 1 < static_cast<int>(slideTextBlocks_.size()));
        },
        speed);
}

void SlideShow::LoadSlideImage(int imageID) {
    const Ref<Sprite> picture = imageID > 0 ? SpriteMaster::GetTutorialImages(imageID) : nullptr;
    if (imageID > 0 && !picture) LogInfo("Slide Image not found. ID: " + ToText(imageID));
    Panel->Images[0].SetSprite(picture);
    Panel->Images[0].SetDrawn(picture);
}

void SlideShow::mClose() {
    UISoundPlayer::Play(UISound::PanelFullExit);
    ShowPanel(false);
    RunOnce(onSlideSequenceExit_);
}

void SlideShow::ForceQuit() {
    ShowPanel(false);
    onSlideSequenceExit_ = nullptr;
}

}  // namespace sorvane
