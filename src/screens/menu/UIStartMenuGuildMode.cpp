/*
 * Wires up the practice ground of the guild page and keeps its character count. StartGuildMode
 * fills the counter and the default teams, then hands the page to the layer control. The team
 * buttons leave the choosing to the flow and battle managers, which work directly on the one
 * element that TestGroupBattle returns, so the teams shown there are not kept in this class. Of
 * its own it remembers just the time of the last tap on the random button.
 */
#include "screens/menu/UIStartMenuGuildMode.h"

#include "assets/UISoundPlayer.h"
#include "engine/Engine.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "game/GameManagerBattle.h"
#include "game/GameManagerCharacters.h"
#include "game/GameManagerFlow.h"
#include "layouts/Menu/GuildMode.h"
#include "screens/menu/UIStartMenu.h"
#include "server/client/ClientData.h"
#include "server/records/ServerData.h"
#include "tables/Localization.h"
#include "ui/SlideShow.h"
#include "ui/UINotification.h"
#include "ui/Widgets.h"

namespace sorvane {

using layouts::Menu::GuildMode;

void UIStartMenuGuildMode::OnSceneLoad() {
    Layer = UILayer::StartMenuSubPages;
    Panel->On(GuildMode::Help, [] { SlideShow::StartSlideShowByID(HelpPage::Team); });
    Panel->On(GuildMode::MakeRoom, [] {
        UISoundPlayer::Play(UISound::GeneralButton);
        UIStartMenu::Instance->JumpToInventoryItem();
    });
    Panel->On(GuildMode::ShowEvents, [] { GameManagerFlow::Instance->TestGetGuildEvent(); });
    UIElement& teams = TestGroupBattle();
    // The choice of a team ends later, in another manager, so the redraw is handed over as a
    // callback instead of following the call.
    teams.On(GuildMode::ChooseOwn, [this] { GameManagerFlow::Instance->SetPlayerTeam(WhileHere([this] { RefreshGroupBattle(); })); });
    teams.On(GuildMode::ChooseOther, [this] { GameManagerFlow::Instance->SetOpponentTeam(WhileHere([this] { RefreshGroupBattle(); })); });
    teams.On(GuildMode::Fight, [] { GameManagerFlow::Instance->StartGroupBattle(); });
    teams.On(GuildMode::TakeDefault, [&teams] { GameManagerBattle::Instance->SetDefaultTeams(teams); });
    teams.On(GuildMode::Clear, [&teams] { GameManagerBattle::Instance->ClearTeams(teams); });
    teams.On(GuildMode::TakeRandom, [this] { RandomTeams(); });
}

UIElement& UIStartMenuGuildMode::TestGroupBattle() const { return Panel[GuildMode::Teams]; }

void UIStartMenuGuildMode::StartGuildMode() {
    RefreshCharCountSlider();
    GameManagerBattle::Instance->SetDefaultTeams(TestGroupBattle());
    LayerControl->OpenPage(LayerControl->Current(), true, true, *this);
}

void UIStartMenuGuildMode::RefreshCharCountSlider() {
    SetCharacterCountSlider(GameManagerCharacters::UsedCharacterSlots(), Server().playerInfo.PLY_CharacterSlotLimit);
}

void UIStartMenuGuildMode::SetCharacterCountSlider(int current, int max) {
    // A limit of 0 would divide by zero, so the bar then keeps its old fill while the text still
    // shows the numbers, as in "3/0". The casts matter: 3 of 8 fills 0.375 of the bar, where whole
    // numbers would give 0.
    if (max == 0)
        LogError("CharSelect: Max Char Slot Count is 0");
    else
        Panel[GuildMode::CountBar].SetFill(static_cast<float>(current) / static_cast<float>(max));
    Panel[GuildMode::Count].SetText(ToText(current) + "/" + ToText(max));
}

void UIStartMenuGuildMode::RefreshGroupBattle() { GameManagerBattle::Instance->RefreshTeamBattlePanel(TestGroupBattle()); }

// The second of two quick taps draws.
void UIStartMenuGuildMode::RandomTeams() {
    if (!TestGroupBattle().Object().ShownInTree()) return;
    const double now = TheEngine().RealTime();
    // A tap at 20.0 shows the hint, and one at 20.6 draws. One at 21.0 or later counts as a first
    // tap again. The field starts at -10, so even a tap at time 0 gets the hint.
    if (now - lastRandomTime_ >= 1) {
        lastRandomTime_ = now;
        return UINotification::AddNoficationRequest(Localization::Get("Guild_RandomHint"));
    }
    UINotification::AddNoficationRequest(Localization::Get("隨機隊伍"));
    GameManagerBattle::Instance->SetRandomTeams(TestGroupBattle());
    // Dating the draw two seconds back makes the next tap a first one, so three quick taps don't
    // draw twice.
    lastRandomTime_ = now - 2;
}

// ---- as a page

void UIStartMenuGuildMode::mShow() {
    // The slide plays just when the page was hidden. The tab is lit every time, since another page
    // may have taken the glow meanwhile.
    if (!IsPanelShown()) {
        ShowPanel(true);
        Panel[GuildMode::Moves].Play("CanvasSlideIn");
    }
    if (UIStartMenu::Instance) UIStartMenu::Instance->SetGlowFrame(UIStartMenu::StartMenuTab::GuildMode);
}

void UIStartMenuGuildMode::mClose() {
    // A second close, or ForceQuit after a close, must not start the slide again once the panel is
    // hidden. The panel stays for 0.2 seconds so that the slide can be seen.
    if (!IsPanelShown()) return;
    Panel[GuildMode::Moves].Play("CanvasSlideOut");
    HidePanelIn(0.2f);
}

}  // namespace sorvane
