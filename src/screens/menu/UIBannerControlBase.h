#pragma once

#include <optional>
#include <vector>

#include "services/BannerDownloadManager.h"

namespace sorvane {

class UIElement;

// A strip of banners that turns its page by itself and tells which one the player taps. Whenever it comes into sight, it
// asks anew what there is. See Menu/Banners.xml.
class UIBannerControlBase : public Behaviour {
public:
    using BannerInfo = BannerDownloadManager::BannerInfo;

    float AutoPageTurnTimeSec = 4;
    BannerDownloadManager::BannerFolder BannerFolder = BannerDownloadManager::BannerFolder::main;
    Then<const BannerInfo&> OnClickBannerAction;

    void Show();
    // What gave way to the pictures of another page comes after all.
    void GoOnLoading();
    void AdBannerSwitch(bool nextPage);

    void OnShown() override { mShow(); }
    void OnHidden() override { autoPageTurn_.Stop(); }
    std::unique_ptr<Behaviour> Copy() const override { return std::make_unique<UIBannerControlBase>(); }

private:
    void mShow();
    void ClearBanner();
    void GetLinkedCompete(const BannerDownloadManager::Links& links);
    void AddTexture(Sprite* texture);
    void SwitchTexture(const BannerInfo& info, Sprite& texture);
    void OnPointerUp(int page);
    void ShowPage(int page, float speed);
    bool IsInReach();
    Task AdPageTurn(float waitTime, float extraTime);
    UIElement& Element() const;

    std::vector<std::optional<BannerInfo>> pages_;  // none while a picture is not there
    int loaded_ = 0, currentBannerPage_ = 0;
    TaskHandle autoPageTurn_;
};

}  // namespace sorvane
