#pragma once

#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "ui/UIControl.h"

namespace sorvane {

class Toggle;
class WebView;

// The maker's news page over the game, which the player may put off until tomorrow.
class GameAnnoucement : public UIControl {
public:
    static inline Ref<GameAnnoucement> Instance;
    GameAnnoucement();
    ~GameAnnoucement() override;

    static void StartAnnoucment(Done onExit, bool skipTodayState = false);
    // Whether the player has asked today not to see it again.
    static bool IsSkippedToday();

    void OnSceneLoad() override;
    void mClose() override;
    void ForceQuit() override;
    bool CanBeClosePage() override { return true; }
    void OnPaused(bool paused) override;

private:
    using Arguments = std::vector<std::pair<std::string, std::string>>;

    Toggle& SkipToday() const;
    void CreateWebView(const std::string& webViewURL);
    void DestroyWebView();
    void OnMessageReceived(const std::string& path, const Arguments& arguments);
    void OnExitAnnoucement();
    Task OpenFacebookApp(Arguments args);

    std::unique_ptr<WebView> webView_;
    Done exitAction_;
    TaskHandle openAppTask_;
    bool pausedSinceOpening_ = false;
};

}  // namespace sorvane
