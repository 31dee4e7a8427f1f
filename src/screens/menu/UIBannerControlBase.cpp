/*
 * Shows a strip of banner pages with a dot for each, turns them by a timer and hands a tapped
 * banner to OnClickBannerAction. Coming into sight starts mShow, which restarts the timer and asks
 * the download manager for the links. GetLinkedCompete then lays out the pages with loading
 * pictures, and SwitchTexture fills them one by one. pages_ and loaded_ belong together and are
 * reset together by ClearBanner.
 */
#include "screens/menu/UIBannerControlBase.h"

#include "engine/Engine.h"
#include "engine/Input.h"
#include "engine/SceneObjectExtensions.h"
#include "engine/Sprite.h"
#include "game/GameManagerLanguage.h"
#include "layouts/Menu/Banners.h"
#include "screens/common/UITopPanel.h"
#include "ui/UIFunction.h"
#include "ui/UISlidePanel.h"
#include "ui/Widgets.h"

namespace sorvane {

using layouts::Menu::Banners;

namespace {

enum { Strip, Dots };  // rectangles

}  // namespace

UIElement& UIBannerControlBase::Element() const { return *Object().Get<UIElement>(); }

void UIBannerControlBase::Show() {
    // A banner already in sight is loaded directly. Otherwise showing it is enough, because
    // OnShown calls mShow.
    if (Object().ShownInTree())
        mShow();
    else
        Object().SetShown(true);
}

void UIBannerControlBase::GoOnLoading() {
    // Whole means that pages exist and as many pictures have come: 3 of 3 is whole, 2 of 3 is not,
    // and neither is an empty strip.
    const bool isWhole = !pages_.empty() && loaded_ == static_cast<int>(pages_.size());
    if (!isWhole && BannerDownloadManager::Share().Usage() != BannerFolder) Show();
}

void UIBannerControlBase::mShow() {
    // The old timer must end first, or two of them would turn the pages.
    autoPageTurn_.Stop();
    autoPageTurn_ = StartTask(AdPageTurn(AutoPageTurnTimeSec, 0));
    ClearBanner();
    BannerDownloadManager& manager = BannerDownloadManager::Share();
    manager.UnloadEventPictures();
    manager.LoadDefaultPictures();
    manager.GetLink(BannerFolder, GameManagerLanguage::GetCurrentLauguage(),
                    WhileHere([this](const BannerDownloadManager::Links& links) { GetLinkedCompete(links); }),
                    WhileHere([this](const BannerInfo& info, Sprite& texture) { SwitchTexture(info, texture); }), true);
}

// ---- pages ----

void UIBannerControlBase::ClearBanner() {
    for (SceneObject* page : Element()[Banners::Strip].Children()) page->SetShown(false);
    for (SceneObject* dot : Element()[Banners::Dots].Children()) dot->SetShown(false);
    pages_.clear();
    loaded_ = 0;
}

void UIBannerControlBase::GetLinkedCompete(const BannerDownloadManager::Links& links) {
    ClearBanner();
    BannerDownloadManager& manager = BannerDownloadManager::Share();
    if (!links || links->empty())
        AddTexture(manager.GetTexture(-1));
    else
        for (size_t i = 0; i < links->size(); ++i) AddTexture(manager.LoadingTexture());
    // The player's page is kept if it still exists. On page 4 with only 3 pages left, the strip
    // goes back to page 0.
    if (currentBannerPage_ >= static_cast<int>(pages_.size())) ShowPage(0, 0);
}

void UIBannerControlBase::AddTexture(Sprite* texture) {
    if (!texture) return;
    UIElement& element = Element();
    const int index = static_cast<int>(pages_.size());
    // Empty until SwitchTexture fills it, which is how OnPointerUp knows a page that can't be
    // tapped yet.
    pages_.emplace_back();
    SceneObject &strip = element[Banners::Strip], &dots = element[Banners::Dots];
    // ClearBanner only hides old pages, so they are used again and copies are made just for the
    // lack: after 3 pages, a list of 5 copies two. A page keeps its place in the strip, so the
    // index its handler captured stays right.
    if (index == strip.ChildCount()) {
        auto& page = *element[Banners::Page].Object().Copy(strip).Get<UIElementTouch>();
        page.SetOnPointerDownAction([](UIElement&, const PointerEvent&) {
            if (UITopPanel::Instance) UITopPanel::Instance->ForceCloseDropDownMenu();
        });
        page.SetOnPointerUpAction([this, index](UIElement&, const PointerEvent&) { OnPointerUp(index); });
        element.Images.Set(index, *element[Banners::Dot].Copy(dots).Get<Image>());
    }
    strip.Child(index)->SetShown(true);
    dots.Child(index)->SetShown(true);
    strip.Child(index)->Find<Image>()->SetSprite(texture);
    UIFunction::SetBookMarkDot(element.Images, currentBannerPage_, -1);
}

// Pictures fill the pages in the order in which they arrive.
void UIBannerControlBase::SwitchTexture(const BannerInfo& info, Sprite& texture) {
    const int index = loaded_++;
    // More pictures than links were announced: the strip grows by a page.
    if (index == static_cast<int>(pages_.size())) AddTexture(&texture);
    Element()[Banners::Strip].Child(index)->Find<Image>()->SetSprite(texture);
    pages_[static_cast<size_t>(index)] = info;
}

// ---- turning ----

void UIBannerControlBase::AdBannerSwitch(bool nextPage) {
    const int count = static_cast<int>(pages_.size());
    // Going back adds count - 1 rather than taking 1 away, so the remainder is never negative:
    // from page 0 of 3, (0 + 2) % 3 is page 2. The check also keeps out a division by zero.
    if (count > 0) ShowPage((currentBannerPage_ + (nextPage ? 1 : count - 1)) % count, 3);
}

void UIBannerControlBase::ShowPage(int page, float speed) {
    currentBannerPage_ = page;
    UISlidePanel::HorizontalSlidePanelRequest(Element()[Banners::Strip], page, {}, speed);
    UIFunction::SetBookMarkDot(Element().Images, page, -1);
}

// Below another page, a battle among them, nobody sees the pages turn.
bool UIBannerControlBase::IsInReach() {
    const SceneObject& banner = Element().Object();
    // Whatever lies at the banner's centre decides: if it is not part of the banner, something
    // covers it.
    return CustomExtension::IsWithin(TheEngine().Input.ObjectAt(banner.PageRect().Center()), banner);
}

Task UIBannerControlBase::AdPageTurn(float waitTime, float extraTime) {
    // Waited once, before the usual round: after a tap, 6 seconds and then the default 4 make 10.
    if (extraTime > 0) co_await Seconds(extraTime);
    while (true) {
        co_await Seconds(waitTime);
        if (IsInReach()) AdBannerSwitch(true);
    }
}

// Whoever taps a banner gets some time before the next one comes.
void UIBannerControlBase::OnPointerUp(int page) {
    constexpr float pause = 6;
    // The handlers of hidden pages from a longer list remain, hence the range check.
    if (page >= static_cast<int>(pages_.size()) || !pages_[static_cast<size_t>(page)]) return;
    autoPageTurn_.Stop();
    autoPageTurn_ = StartTask(AdPageTurn(AutoPageTurnTimeSec, pause));
    // A copy, because the action may load the banners again and so empty pages_.
    const BannerInfo info = *pages_[static_cast<size_t>(page)];
    Run(OnClickBannerAction, info);
}

}  // namespace sorvane
