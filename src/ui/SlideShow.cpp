/*
 * Shows help as a strip of text blocks that slides from page to page, while title, picture and
 * dots change at once. Starting a show fills the strip with one pooled block for each entry and
 * puts up page 0 before the page opens. Each later tap goes through TurnPage, ShowPage and
 * SlideText, and the callback at the end of the slide lets the next tap in.
 */
#include "ui/SlideShow.h"

#include "assets/SpriteMaster.h"
#include "assets/UISoundPlayer.h"
#include "foundation/EnumExtension.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "layouts/Dialogs/SlideShow.h"
#include "layouts/UIPrefabs/TutorialTextBlock.h"
#include "model/GameData.h"
#include "model/SlideShowSequence.h"
#include "server/client/ClientData.h"
#include "ui/UIFunction.h"
#include "ui/UIObjectPool.h"
#include "ui/UISlidePanel.h"
#include "ui/Widgets.h"

namespace sorvane {

using layouts::UIPrefabs::TutorialTextBlock;
using Parts = layouts::Dialogs::SlideShow;

namespace {

constexpr float kSpeed = 3;
constexpr int kDotsMost = 12;

}  // namespace

void SlideShow::OnSceneLoad() {
    Layer = UILayer::UICommon;
    Panel->On(Parts::Close, [this] { LayerControl->ClosePage(this); });
    Panel->On(Parts::Next, [this] { TurnPage(); });
}

void SlideShow::StartSlideShowByID(HelpPage id, Done nextAction, bool, bool forceCompletion) {
    // An empty sequence is treated like a missing one, since ShowPage reads an entry and TurnPage
    // divides by their number.
    const SlideShowSequence* sequence = GameData::Instance() ? Tables().GetSlideSeqeunceData(EnumExtension::ToInt(id)) : nullptr;
    if (Instance && sequence && !sequence->Entries.empty())
        return Instance->StartSlideShowPanel(*sequence, std::move(nextAction), forceCompletion);
    UISoundPlayer::Play(UISound::GeneralFailure);
    LogInfo("Tutoral Slide " + ToText(EnumExtension::ToInt(id)) + " not found");
    // Missing help must not hold up the caller, so the action runs here instead of on closing.
    Run(std::move(nextAction));
}

void SlideShow::StartSlideShowPanel(const SlideShowSequence& slideShow, Done nextAction, bool forceCompletion) {
    UISoundPlayer::Play(UISound::PanelFullStart);
    // Only the address is kept, so the sequence has to outlive the show: each turn of a page reads
    // it again.
    sequence_ = &slideShow;
    onSlideSequenceExit_ = std::move(nextAction);
    // The blocks of the last show go back to the pool before new ones are taken for this one.
    UIFunction::RecycleElements(slideTextBlocks_);
    SceneObject& strip = Panel[Parts::Texts];
    for (const SlideShowSequence::SlideEntry& entry : slideShow.Entries) {
        UIElement& block = UIObjectPool::GetUIObject(UIPrefabType::TutorialTextBlock, strip);
        block[TutorialTextBlock::Text].SetText(entry.Content().GetString());
        slideTextBlocks_.emplace_back(block);
    }
    const int pages = static_cast<int>(slideShow.Entries.size());
    // Five pages light the first five dots; a single page shows none.
    for (int i = 0; i < kDotsMost; ++i) Panel[Parts::Dots].Images[i].Object().SetShown(pages > 1 && i < pages);
    // A single page is also the last, so the way out is there at once even when completion is
    // forced.
    Panel[Parts::CloseButton].SetShown(pages == 1 || !forceCompletion);
    isTurning_ = false;
    // A show that was left on a later page would otherwise start with the strip still moved aside.
    // The height stays as it was.
    strip.SetAnchoredPosition({0, strip.AnchoredPosition().y});
    ShowPage(0, 0);
    LayerControl->OpenPopUpPage(*this);
}

// While the strip still slides, a tap is too early.
void SlideShow::TurnPage() {
    if (isTurning_) return;
    UISoundPlayer::Play(UISound::SliderGeneral);
    const int pages = static_cast<int>(sequence_->Entries.size());
    // With 4 pages, page 3 leads to (3 + 1) % 4 = 0, the first again.
    ShowPage((currentPage_ + 1) % pages, kSpeed);
    // ShowPage has already moved currentPage_ on, so this tests the new page. Once shown, the
    // button stays when the pages come round again.
    if (currentPage_ + 1 == pages) Panel[Parts::CloseButton].SetShown(true);
}

void SlideShow::ShowPage(int page, float speed) {
    currentPage_ = page;
    // Hidden during the slide; the callback in SlideText brings it back unless this is the last
    // page.
    Panel[Parts::More].SetShown(false);
    const SlideShowSequence::SlideEntry& entry = sequence_->Entries[static_cast<size_t>(page)];
    Panel[Parts::Title].SetText(entry.Header().GetString());
    LoadSlideImage(entry.ImageID);
    UIFunction::SetBookMarkDot(Panel[Parts::Dots].Images, page, -1);
    SlideText(speed);
}

void SlideShow::SlideText(float speed) {
    isTurning_ = UISlidePanel::HorizontalSlidePanelRequest(
        Panel[Parts::Texts], currentPage_,
        [this](int page) {
            isTurning_ = false;
            // If page 3 of the former show reports its end while the new one stands at 0, the
            // strip is sent to 0 again with no slide speed.
            if (page != currentPage_) return SlideText(0);  // that was still the show before
            Panel[Parts::More].SetShown(page + 1 < static_cast<int>(slideTextBlocks_.size()));
        },
        speed);
}

void SlideShow::LoadSlideImage(int imageID) {
    // An ID of 0 or below means a page without a picture and isn't logged. An unknown positive ID
    // is logged, and the show goes on without the picture.
    const Ref<Sprite> picture = imageID > 0 ? SpriteMaster::GetTutorialImages(imageID) : nullptr;
    if (imageID > 0 && !picture) LogInfo("Slide Image not found. ID: " + ToText(imageID));
    Panel[Parts::Picture].SetSprite(picture);
    Panel[Parts::Picture].SetDrawn(picture);
}

void SlideShow::mClose() {
    UISoundPlayer::Play(UISound::PanelFullExit);
    ShowPanel(false);
    // The panel is already hidden here, so the action can bring up something else.
    RunOnce(onSlideSequenceExit_);
}

void SlideShow::ForceQuit() {
    ShowPanel(false);
    onSlideSequenceExit_ = nullptr;
}

}  // namespace sorvane
