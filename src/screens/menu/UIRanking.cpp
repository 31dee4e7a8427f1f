/*
 * Shows the ranking page with its tabs and a list that is filled with no entries. OnSceneLoad
 * gives the tabs their actions, StartRankingPanel opens the page on the first tab, and a tab's
 * action ends in OnTabSelect, which keeps the mode and fills the list.
 */
#include "screens/menu/UIRanking.h"

#include "assets/UISoundPlayer.h"
#include "layouts/Menu/Ranking.h"
#include "screens/common/UITopPanel.h"
#include "ui/Lists.h"
#include "ui/SlideShow.h"
#include "ui/UIFunction.h"
#include "ui/Widgets.h"

namespace sorvane {

using layouts::Menu::Ranking;

void UIRanking::OnSceneLoad() {
    Layer = UILayer::TopPanelSubPages;
    Panel->On(Ranking::Back, [this] { LayerControl->ClosePage(this); });
    Panel->On(Ranking::Help, [] { SlideShow::StartSlideShowByID(HelpPage::Ranking); });
    std::vector<std::function<void()>> onSelect;
    // The actions follow the order of RankType, so tab 0 must be Raising, as StartRankingPanel
    // takes for granted.
    for (const RankType mode : ValuesOf<RankType>()) onSelect.push_back([this, mode] { OnTabSelect(mode); });
    UIFunction::SetTabs(Panel[Ranking::Tabs], std::move(onSelect));
}

void UIRanking::StartRankingPanel() {
    UIFunction::OnTabSelect(Panel[Ranking::Tabs], 0);
    OnTabSelect(RankType::Raising);
    ShowPanel(true);
    LayerControl->OpenPopUpPage(*this);
}

void UIRanking::OnTabSelect(RankType mode) {
    CurrentMode = mode;
    // With a count of zero, the empty fill action has no row to work on.
    FillList(Panel[Ranking::List], UIPrefabType::RankEntryTab, 0, {});
}

void UIRanking::mShow() {
    ShowPanel(true);
    if (UITopPanel::Instance) UITopPanel::Instance->ForceSetReturnButton(SystemPanelType::Ranking);
}

void UIRanking::mClose() {
    UISoundPlayer::Play(UISound::PanelFullExit);
    ShowPanel(false);
    if (UITopPanel::Instance) UITopPanel::Instance->OnClickReturnBtn(nullptr);
}

}  // namespace sorvane
