/*
 * Gives the top panel and its dropdown their actions, and puts the panel back in the right mode
 * when a system screen closes. The two purse entries and the settings are first tested against the
 * guide, while the other dropdown entries sync the session before their screen opens. A return
 * takes two calls of OnClickReturnBtn: the tap closes the top page, and the closing screen then
 * calls without an element to restore the mode.
 */
#include "app/TopMenu.h"

#include "assets/UISoundPlayer.h"
#include "engine/UIElement.h"
#include "game/GameManagerFlow.h"
#include "game/GameManagerFriends.h"
#include "game/GameManagerSession.h"
#include "layouts/Common/TopPanel.h"
#include "model/SinglePlayerData.h"
#include "screens/battle/BattleSceneUI.h"
#include "screens/common/UIStaminaRestoration.h"
#include "screens/daily/UIEventPanel.h"
#include "screens/menu/UIFieldGuide.h"
#include "screens/menu/UIFriends.h"
#include "screens/menu/UIMailBox.h"
#include "screens/menu/UIRanking.h"
#include "screens/menu/UISettings.h"
#include "screens/store/UIGameStore.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/Popup.h"
#include "ui/TutorialManager.h"
#include "ui/UINotification.h"

namespace sorvane {

using layouts::Common::TopPanel;

namespace {

// A tap that the player is told why not.
bool Refuse(const char* reason) {
    // The result is always true, so this can stand last in a chain of && tests: the notice appears
    // only if all the tests before it hold, and the whole chain then reads as blocked.
    UINotification::Refuse(Localization::Get(reason));
    return true;
}

bool IsTutorialOngoing() { return TutorialManager::Instance && TutorialManager::Instance->IsTutorialOngoing(); }
// While the guide speaks, the settings open only beside an event, and the purse not even there.
bool IsSettingsBlocked() { return IsTutorialOngoing() && UIEventPanel::IsEventPanelActive() && Refuse("TopPanel_PLS_CompleteTutorial"); }
bool IsPurseBlocked() { return IsTutorialOngoing() && UIEventPanel::Instance && Refuse("請先完成教學"); }

// The screen that the menu has opened; none while that is in a scene that is gone.
UIControl* ScreenOf(SystemPanelType panel) {
    switch (panel) {
        case SystemPanelType::Settings:
        // Both kinds share one screen. They stay apart as values because OnClickReturnBtn goes
        // back to combat mode after CombatSettings.
        case SystemPanelType::CombatSettings: return UISettings::Instance;
        case SystemPanelType::MailBox: return UIMailBox::Instance;
        case SystemPanelType::Friends: return UIFriends::Instance;
        case SystemPanelType::Ranking: return UIRanking::Instance;
        case SystemPanelType::Glossary: return UIFieldGuide::Instance;
        case SystemPanelType::Store: return UIGameStore::Instance;
        default: return nullptr;
    }
}

// As they are by now.
void OpenFriends() {
    // The panel opens only when the list has arrived. After a failure there is just the message,
    // and the top panel keeps its mode.
    GameManagerFriends::Instance->GetFriendList(
        [](const auto&) {
            UITopPanel::Instance->SetTopPanelMode(TopPanelMode::SystemPanels, SystemPanelType::Friends);
            UIFriends::Instance->StartFriendsPanel();
        },
        [](APIRequestFunc func, APIError error) {
            Popup::PopupMessage(Localization::Get("未能查閱好友資料"), GameText::APIFuncError(func, error));
        });
}

}  // namespace

void TopMenu::OnSceneLoad() {
    UITopPanel::OnSceneLoad();
    Panel->On(TopPanel::RestoreStamina, [] {
        if (!IsPurseBlocked()) UIStaminaRestoration::StartStaminaRestorationPanel();
    });
    Panel->On(TopPanel::BuyDiamonds, [] {
        // The tests run in order and stop at the first refusal, so one tap brings one notice at
        // most.
        if (IsPurseBlocked() || (UISettings::IsSettingsPanelActive() && Refuse("TopPanel_PLS_LeaveSetting"))) return;
        UISoundPlayer::Play(UISound::GeneralButton);
        GameManagerFlow::Instance->GameStoreShortCut(GameStorePage::Tribute);
    });
    // Panel only marks this as a tap; OnClickReturnBtn asks no more of it than that it isn't null.
    Panel->On(TopPanel::Back, [this] { OnClickReturnBtn(Panel); });
    Dropdown().On(TopPanel::OpenSettings, [this] {
        // The mode is read at the tap, not when the scene loads, so the settings learn whether a
        // battle is on at that moment. They open without a sync.
        if (!IsSettingsBlocked()) UISettings::Instance->StartSettingPanel(CurrentMode == TopPanelMode::CharCombat);
    });
    // What the player did in the day goes to the server first.
    const auto open = [this](int entry, Done start) {
        Dropdown().On(entry, [start] { GameManagerSession::Instance->ForceSyncGameSession(start); });
    };
    open(TopPanel::OpenMail, [] { UIMailBox::Instance->StartMailBoxPanel(); });
    // Two requests follow each other here, the sync and then the friend list, before the panel
    // shows.
    open(TopPanel::OpenFriends, OpenFriends);
    open(TopPanel::OpenRanking, [] {
        UITopPanel::Instance->SetTopPanelMode(TopPanelMode::SystemPanels, SystemPanelType::Ranking);
        UIRanking::Instance->StartRankingPanel();
    });
    open(TopPanel::OpenFieldGuide, [] { UIFieldGuide::Instance->StartFieldGuidePanel(); });
    open(TopPanel::OpenStore, [] { GameManagerFlow::Instance->GameStoreShortCut(GameStorePage::Tribute); });
}

void TopMenu::OnClickReturnBtn(UIElement* entry) {
    // The screen calls back without an element when it closes.
    if (entry) {
        // What has opened over the screen goes first.
        const UIControl* screen = ScreenOf(ActiveSystemPanel);
        // With a page open over the mail box, the first tap closes that page and the second the
        // mail box. If the menu's screen isn't open, the tap does nothing.
        if (screen && LayerControl->IsPageOpen(*screen)) LayerControl->CloseTopPage();
        return;
    }
    // Read before ActiveSystemPanel is reset below, or CombatSettings would be lost.
    const bool isBattle = ActiveSystemPanel == SystemPanelType::CombatSettings || BattleSceneUI::IsBattleUIActive();
    const bool isRaising = SinglePlayerData::Instance->CharData.has_value();
    ActiveSystemPanel = SystemPanelType::None;
    // A battle goes before a character: with both, the mode is CharCombat; with a character alone,
    // CharGeneral; with neither, Default.
    SetTopPanelMode(isBattle ? TopPanelMode::CharCombat : isRaising ? TopPanelMode::CharGeneral : TopPanelMode::Default);
    // Runs last, so the action finds the mode already restored and can still change it.
    RunOnce(systemPanelReturnAction_);
}

}  // namespace sorvane
