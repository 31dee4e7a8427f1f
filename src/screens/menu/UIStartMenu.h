#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "ui/UIControl.h"

namespace sorvane {

// The hub between raising sessions: a home page with one of the player's characters, and a tab for each way on.
class UIStartMenu : public UIControl {
public:
    static inline Ref<UIStartMenu> Instance;
    SORVANE_NESTED_ENUM(StartMenuTab, None = -1, Main = 0, Campaign = 1, GuildMode = 2, Items = 3)

    void LaunchStartMenu();
    void ExitStartMenu() { ShowPanel(false); }
    static bool IsMainPageActive() { return Instance && Instance->IsPanelShown(); }
    // Runs once, when the menu next opens.
    void SetOnStartMenuLoadAction(Done action);

    // The pages behind the tabs call it when they open or come back.
    void SetGlowFrame(StartMenuTab currentTab);
    // The glow alone; -1 hides it.
    void SetHighlight(int tab);
    // The guide stands in their place while she speaks.
    void ShowHero(bool isShown);
    // The tabs themselves, for the guide to point at.
    std::vector<SceneObject*> BottomPanelButtons() const;
    // Something new lies in the bag.
    static void SetInventoryAlert(bool isActive);
    // Fetches the roster and opens it.
    void StartCharSelectionPanel();
    // Opens the bag at what makes room for one more character.
    void JumpToInventoryItem();

    // What a banner leads to: "u2" opens a link, "s1002" an offer of the store.
    void OnBannerClick(const std::string& shortCutCode);
    static void GoURLLink(int code);
    // The text without its numbers, and the first number in it.
    static std::string CharFilter(std::string_view input);
    static int IntFilter(std::string_view input, int defaultValue);

    void OnSceneLoad() override;
    void Open() override;
    void mShow() override;
    void mClose() override;
    bool CanBeClosePage() override { return true; }

private:
    void StartMainPage(bool isTap);
    void StartSinglePlayerMode();
    void StartItemInventory();
    void ResetHomePanel();
    void SetCharSprite();

    StartMenuTab CurrentTab = StartMenuTab::None;
    Done OnStartMenuLoadAction;
};

}  // namespace sorvane
