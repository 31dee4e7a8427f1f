/*
 * Runs the page that holds the adventure map and the buttons before it. OnSceneLoad wires the
 * buttons to other pages and puts the map module on its element, and mShow relies on both, so
 * loading has to come first. StartAdventurePanel hands the page to LayerControl; mShow then
 * prepares landmarks, music, button locks and the side panels before the base class shows it.
 * Closing takes down the status panel and the map, and the way home does so behind a transition
 * screen.
 */
#include "screens/daily/UIAdventurePanel.h"

#include "assets/BGMPlayer.h"
#include "assets/UISoundPlayer.h"
#include "layouts/Daily/Adventure.h"
#include "model/BGMTrack.h"
#include "model/CharData.h"
#include "model/GameValues.h"
#include "screens/characters/UICharStatusPanel.h"
#include "screens/characters/UICharacterInfo.h"
#include "screens/common/UIMultiScenePanel.h"
#include "screens/common/UITopPanel.h"
#include "screens/daily/ActionButtons.h"
#include "screens/daily/AdventureLandmarkModule.h"
#include "screens/daily/AdventureModule.h"
#include "screens/daily/UIAdventureCampaign.h"
#include "screens/daily/UIAdventureRumor.h"
#include "screens/daily/UIHomeScene.h"
#include "screens/menu/UIStartMenu.h"
#include "screens/store/UIItemInventory.h"
#include "server/client/ClientData.h"
#include "ui/SlideShow.h"
#include "ui/Transition.h"
#include "ui/TutorialManager.h"
#include "ui/UIFunctionSteps.h"
#include "ui/Widgets.h"

namespace sorvane {

using layouts::Daily::Adventure;

void UIAdventurePanel::OnSceneLoad() {
    Layer = UILayer::SinglePlayerGame;
    Panel->On(Adventure::ReturnHome, [this] { OnReturnHome(); });
    Panel->On(Adventure::ShowRumours, [] { UIAdventureRumor::Instance->StartRumorPanel(); });
    Panel->On(Adventure::OpenBag, [] { UIItemInventory::StartRaisingInventory(); });
    Panel->On(Adventure::ShowCharacter, [] { UICharacterInfo::Instance->StartCharInfo_SinglePlay(); });
    Panel->On(Adventure::ShowStory, [] { UIAdventureCampaign::Instance->StartCampaignPanel(); });
    Panel->On(Adventure::Help, [] { SlideShow::StartSlideShowByID(HelpPage::Adventure); });
    // Looked up once here; mShow dereferences these references without a check.
    Campagin = Panel[Adventure::StoryButton], ReturnHome = Panel[Adventure::HomeButton];
    Rumor = Panel[Adventure::RumoursButton], ItemInventory = Panel[Adventure::BagButton];
    // The same constant decides the lock in mShow, so the requirement shown and the one applied
    // can't drift apart.
    ActionButtons::SetRequirement(*Rumor, "Home_VeterancyRequirement", GameValues::RumorUnlock_Veterancy);
    AdventureModule = Panel[Adventure::Map].Add<sorvane::AdventureModule>();
    AdventureModule->Initialize(Panel[Adventure::View]);
}

void UIAdventurePanel::StartAdventurePanel() { LayerControl->OpenPage(UIStartMenu::Instance, true, true, *this); }

void UIAdventurePanel::mShow() {
    AdventureLandmarkModule& landmarks = *AdventureLandmarkModule::Instance;
    landmarks.SetupAdventureLandmarks();
    BGMPlayer::PlayBGMTrack(BGMTrack::Adventure, true, true);
    for (const Ref<UIElement>& button : {Campagin, ReturnHome, ItemInventory}) UIFunction::SetActionBlocker(*button, true);
    // True goes with a met requirement, so the three buttons above are open from the start. This
    // one is tested again at every opening: with a requirement of 3, Veterancy 2 keeps it locked
    // and 3 opens it.
    UIFunction::SetActionBlocker(*Rumor, Character().Veterancy >= GameValues::RumorUnlock_Veterancy);
    exitConfirmed_ = false;
    landmarks.UpdateLandMarkTripleStar();
    landmarks.SetupAdventureLandmarkStatus();
    if (UITopPanel::Instance) UITopPanel::Instance->SetTopPanelMode(TopPanelMode::CharGeneral);
    // Where it stands at home too: lower down it would cover the places around the middle.
    if (UICharStatusPanel::Instance) UICharStatusPanel::Instance->StartCharStatusPanel(false);
    AdventureModule->StartAdventureMapGroup();
    UIControl::mShow();
    UIMultiScenePanel::StartMultiPanel();
    UIMultiScenePanel::StartCalenderTab();
    // Comes last, so that the waiting action finds the map, the page and the panels around it
    // already started.
    RunOnce(OnAdventurePanelStart);
}

void UIAdventurePanel::mClose() {
    // Asked before the base class closes the page, because afterwards the answer may have changed.
    const bool wasShown = IsPanelShown();  // otherwise the character's state is another page's
    UIControl::mClose();
    if (wasShown && UICharStatusPanel::Instance) UICharStatusPanel::Instance->ClosePanel();
    AdventureModule->CloseAdventureMap();
}

void UIAdventurePanel::ForceQuit() {
    // Set before mClose, so that the close already runs with the exit confirmed; mShow takes it
    // back at the next opening.
    exitConfirmed_ = true;
    mClose();
}

// Tests Instance and LayerControl first, so it can be asked before the page exists. A tutorial
// holds the map still even with this page on top; without a TutorialManager there is none to wait
// for.
bool UIAdventurePanel::AllowAdventureMapMovement() {
    return Instance && LayerControl && LayerControl->Current() == Instance.Get() &&
           !(TutorialManager::Instance && TutorialManager::Instance->IsTutorialOngoing());
}

void UIAdventurePanel::OnReturnHome() {
    // A second tap within the limit ends here and doesn't start another transition.
    if (!ButtonActionTimeLimit(2, false)) return;
    UISoundPlayer::Play(UISound::GeneralButton);
    // The change of page happens in the callback: this page closes, the home scene starts, and
    // only then is the screen lifted, so the player doesn't see the steps between.
    Transition::SetTransitionScreen(true, WhileHere([this] {
                                        BGMPlayer::RandomHomeTrack();
                                        ForceQuit();
                                        UIHomeScene::Instance->StartHomeScene();
                                        Transition::SetTransitionScreen(false);
                                    }));
}

}  // namespace sorvane
