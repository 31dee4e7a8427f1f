#include "screens/menu/UIStartMenuGuildMode.h"

#include "assets/UISoundPlayer.h"
#include "engine/Engine.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "game/GameManager.h"
#include "screens/menu/UIStartMenu.h"
#include "server/client/ClientData.h"
#include "server/records/ServerData.h"
#include "tables/Localization.h"
#include "ui/SlideShow.h"
#include "ui/UINotification.h"
#include "ui/Widgets.h"

namespace sorvane {

void UIStartMenuGuildMode::OnSceneLoad() {
    Layer = UILayer::StartMenuSubPages;
    Panel->SetOnClickAction({[](UIElement&) { SlideShow::StartSlideShowByID(HelpPage::Team); },
                             [](UIElement&) {
                                 UISoundPlayer::Play(UISound::GeneralButton);
                                 UIStartMenu::Instance->JumpToInventoryItem();
                             },
                             [](UIElement&) { GameManager::Instance->TestGetGuildEvent(); }});
    GameManager& game = *GameManager::Instance;
    TestGroupBattle().SetOnClickAction({[&game, this](UIElement&) { game.SetPlayerTeam(WhileHere([this] { RefreshGroupBattle(); })); },
                                        [&game, this](UIElement&) { game.SetOpponentTeam(WhileHere([this] { RefreshGroupBattle(); })); },
                                        [&game](UIElement&) {
                                            LogWarning("Group Battle Start ");
                                            game.StartGroupBattle();
                                        },
                                        [&game, this](UIElement&) { game.SetDefaultTeams(TestGroupBattle()); },
                                        [&game, this](UIElement&) { game.ClearTeams(TestGroupBattle()); },
                                        [this](UIElement&) { RandomTeams(); }});
}

UIElement& UIStartMenuGuildMode::TestGroupBattle() const { return Panel->SubLists[0][0]; }

void UIStartMenuGuildMode::StartGuildMode() {
    RefreshCharCountSlider();
    GameManager::Instance->SetDefaultTeams(TestGroupBattle());
    LayerControl->OpenPage(LayerControl->Current(), true, true, *this);
}

void UIStartMenuGuildMode::RefreshCharCountSlider() {
    const ServerData& data = Server();
    SetCharacterCountSlider(static_cast<int>(data.PlayerCharacters.size()), data.playerInfo.PLY_CharacterSlotLimit);
}

void UIStartMenuGuildMode::SetCharacterCountSlider(int Current, int Max) {
    if (Max == 0)
        LogError("CharSelect: Max Char Slot Count is 0");
    else
        Panel->Images[0].SetFill(static_cast<float>(Current) / static_cast<float>(Max));
    Panel->Labels[3].SetText(ToText(Current) + "/" + ToText(Max));
}

void UIStartMenuGuildMode::RefreshGroupBattle() { GameManager::Instance->RefreshTeamBattlePanel(TestGroupBattle()); }

// The second of two quick taps draws.
void UIStartMenuGuildMode::RandomTeams() {
    if (!TestGroupBattle().Object().ShownInTree()) return;
    const double now = TheEngine().RealTime();
    if (now - lastRandomTime_ >= 1) {
        lastRandomTime_ = now;
        return;
    }
    UINotification::AddNoficationRequest(Localization::Get("隨機隊伍"));
    GameManager::Instance->SetRandomTeams(TestGroupBattle());
    lastRandomTime_ = now - 2;
}

// ---- as a page

void UIStartMenuGuildMode::Open() {
    mShow();
    RunOnce(onLoadComplete_);
}

void UIStartMenuGuildMode::mShow() {
    if (!IsPanelShown()) {
        ShowPanel(true);
        Panel->Animations[0].Play("CanvasSlideIn");
    }
    if (UIStartMenu::Instance) UIStartMenu::Instance->SetGlowFrame(UIStartMenu::StartMenuTab::GuildMode);
}

void UIStartMenuGuildMode::mClose() {
    if (!IsPanelShown()) return;
    Panel->Animations[0].Play("CanvasSlideOut");
    DelayAction([this] { ShowPanel(false); }, 0.2f);
}

}  // namespace sorvane
