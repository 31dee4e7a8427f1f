/*
 * Runs the home page and the row of tabs, and turns banner codes into links or store pages.
 * LaunchStartMenu sets up music, hero and top bar and then goes through StartMainPage, which a tap
 * on the home tab also uses. The other tabs only start their pages; the roster page reports back
 * through SetGlowFrame once it is open. CurrentTab, kept by SetGlowFrame, is what lets a tap on
 * the open tab do nothing more. Open, mShow and mClose are the page hooks, and ResetHomePanel
 * undoes what the slide animation leaves behind.
 */
#include "screens/menu/UIStartMenu.h"

#include <algorithm>

#include "assets/BGMPlayer.h"
#include "assets/SpriteMaster.h"
#include "assets/UISoundPlayer.h"
#include "engine/ClipPlayer.h"
#include "engine/Device.h"
#include "engine/Engine.h"
#include "engine/FadeGroup.h"
#include "engine/Image.h"
#include "engine/SceneObject.h"
#include "engine/UIElement.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "foundation/Utf8.h"
#include "game/GameManagerCharacters.h"
#include "game/GameManagerFlow.h"
#include "layouts/Menu/StartMenu.h"
#include "layouts/Menu/StartMenuTab.h"
#include "model/BGMTrack.h"
#include "model/CharData.h"
#include "model/CharTemplate.h"
#include "model/GameData.h"
#include "model/GameValues.h"
#include "screens/common/UITopPanel.h"
#include "screens/menu/UIBannerControlBase.h"
#include "screens/menu/UIStartMenuCharSelect.h"
#include "screens/menu/UIStartMenuGuildMode.h"
#include "screens/menu/UIStartMenuInventory.h"
#include "screens/store/UIGameStore.h"
#include "screens/store/UIItemInventory.h"
#include "server/client/ClientData.h"
#include "server/records/ServerData.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/Popup.h"

namespace sorvane {

using layouts::Menu::StartMenu;

namespace {

// The first run of digits, with a minus sign before it.
std::string_view FindNumber(std::string_view text) {
    // Searches that find nothing give npos, so both ends are clamped to the size and a text
    // without digits yields an empty view. In "a-12b" the first digit is at 2 and the digits end
    // at 4; the minus at 1 moves the start back, giving "-12". The result points into the given
    // text, which CharFilter relies on.
    constexpr std::string_view digits = "0123456789";
    const size_t digit = std::min(text.find_first_of(digits), text.size());
    const size_t end = std::min(text.find_first_not_of(digits, digit), text.size());
    const size_t start = digit > 0 && digit < text.size() && text[digit - 1] == '-' ? digit - 1 : digit;
    return text.substr(start, end - start);
}

}  // namespace

void UIStartMenu::OnSceneLoad() {
    Layer = UILayer::StartMenu;
    Panel[StartMenu::Banners].Add<UIBannerControlBase>().OnClickBannerAction = [this](const BannerDownloadManager::BannerInfo& banner) {
        OnBannerClick(banner.ShortCutCode);
    };
    Panel->On(StartMenu::ShowHome, [this] { StartMainPage(true); });
    Panel->On(StartMenu::ShowCharacters, [this] {
        UISoundPlayer::Play(UISound::TabControlHit);
        StartSinglePlayerMode();
    });
    Panel->On(StartMenu::ShowBag, [this] {
        UISoundPlayer::Play(UISound::TabControlHit);
        StartItemInventory();
    });
    Panel->On(StartMenu::ShowGuild, [this] {
        UISoundPlayer::Play(UISound::TabControlHit);
        // The click sounds on each tap, but the guild page is not started again while its tab is
        // current.
        if (CurrentTab != StartMenuTab::GuildMode) UIStartMenuGuildMode::Instance->StartGuildMode();
    });
}

void UIStartMenu::LaunchStartMenu() {
    BGMPlayer::PlayBGMTrack(BGMTrack::StartMenu, true, true);
    SetCharSprite();
    ShowPanel(true);
    if (UITopPanel::Instance) UITopPanel::Instance->SetTopPanelMode(TopPanelMode::Default);
    GameManagerFlow::Instance->CloseUI_HomeScene();
    StartMainPage(false);
}

// ---- tabs ----

void UIStartMenu::StartMainPage(bool isTap) {
    // A tap comes from another tab and needs the sound; a launch has no page to slide away, so
    // home is put straight and opened at once.
    if (isTap) {
        UISoundPlayer::Play(UISound::TabControlHit);
    } else {
        ResetHomePanel();
        LayerControl->OpenPage(LayerControl->Current(), false, true, *this);
    }
    GameManagerFlow::Instance->Show(GameChange::NewItems);
    // Already at home: the animation must not start over. The new items above are shown even so.
    if (CurrentTab == StartMenuTab::Main) return;
    Panel[StartMenu::Home].SetShown(true);
    Panel[StartMenu::HomeFade].SetBlocksTouches(true);
    Panel[StartMenu::Moves].Play("CanvasSlideIn");
    SetGlowFrame(StartMenuTab::Main);
    if (!isTap) return;
    // The page of the tab that was open slides out over this one.
    const Ref<UIControl> leaving = LayerControl->Current();
    // The page being left is remembered first and then raised above home, so that its slide stays
    // visible; the top bar goes last to remain above both.
    LayerControl->OpenPage(leaving, true, true, *this);
    if (leaving && leaving != this) leaving->ToFront();
    if (TopBar) TopBar->ToFront();
}

void UIStartMenu::StartSinglePlayerMode() {
    // CurrentTab turns to Campaign only when the roster page opens, not when the request is sent.
    if (CurrentTab != StartMenuTab::Campaign) StartCharSelectionPanel();
}

void UIStartMenu::StartItemInventory() {
    // JumpToInventoryItem relies on this early return: with the bag already open it goes straight
    // on to selecting the item.
    if (CurrentTab == StartMenuTab::Items) return;
    if (UITopPanel::Instance) UITopPanel::Instance->ForceCloseDropDownMenu();
    UIStartMenuInventory::Instance->StartInventoryPanel();
}

void UIStartMenu::JumpToInventoryItem() {
    // The bag is started before the selection, since the item is picked in the page this opens.
    StartItemInventory();
    UIItemInventory::Instance->SelectItemBySystem(GameValues::ExpandCharSlotLimitItemID);
}

void UIStartMenu::StartCharSelectionPanel() {
    // The roster opens only when the characters have arrived; on failure the player stays on the
    // current page and sees which request failed and why.
    GameManagerCharacters::Instance->GetSinglePlayCharDatas(
        WhileHere([](const std::vector<CharData>& characters, int slots) {
            UIStartMenuCharSelect::Instance->StartCharSelectPanel(characters, slots);
        }),
        [](APIRequestFunc func, APIError error) { Popup::PopupMessage(GameText::APIRequestFunc(func), GameText::GetAPIError(error)); });
}

void UIStartMenu::SetGlowFrame(StartMenuTab currentTab) {
    // None clears CurrentTab but leaves the glow where it was, so that each tab can be opened
    // again. To put the glow out, call SetHighlight(-1).
    if (currentTab != StartMenuTab::None) SetHighlight(static_cast<int>(currentTab));
    CurrentTab = currentTab;
}

void UIStartMenu::SetHighlight(int tab) {
    const Slots<UIElement>& tabs = Panel[StartMenu::Tabs];
    // The slots are matched by position, so the layout has to list the tabs in the order of
    // StartMenuTab: 0 is Main, 3 is Items. A number that fits no slot leaves all of them dark.
    for (int i = 0; i < tabs.Count(); ++i) tabs[i][layouts::Menu::StartMenuTab::Glow].SetShown(i == tab);
}

std::vector<SceneObject*> UIStartMenu::BottomPanelButtons() const {
    std::vector<SceneObject*> buttons;
    // The pointers are borrowed from the tabs and are of use only as long as those exist.
    for (const Ref<UIElement>& tab : Panel[StartMenu::Tabs].All()) buttons.push_back(&tab->Object());
    return buttons;
}

void UIStartMenu::SetInventoryAlert(bool isActive) {
    // Being static it may be called before the menu exists; the alert is then dropped, not kept
    // for later.
    if (Instance) Instance->Panel[StartMenu::InventoryAlert].SetShown(isActive);
}

// ---- as a page ----

void UIStartMenu::Open() {
    Panel[StartMenu::Home].SetShown(true);
    if (UITopPanel::Instance) UITopPanel::Instance->SetTopPanelMode(TopPanelMode::Default);
    // Only Open runs the waiting action; mShow, for coming back to the page, leaves it alone.
    RunOnce(OnStartMenuLoadAction);
}

void UIStartMenu::mShow() {
    ShowPanel(true);
    SetGlowFrame(StartMenuTab::Main);
    ResetHomePanel();
    Panel[StartMenu::Banners].Get<UIBannerControlBase>()->GoOnLoading();
    if (UITopPanel::Instance) UITopPanel::Instance->SetTopPanelMode(TopPanelMode::Default);
}

// What has faded takes no taps through the gaps of the page that is open, and its banners rest.
void UIStartMenu::mClose() {
    Panel[StartMenu::HomeFade].SetBlocksTouches(false);
    Panel[StartMenu::Moves].Play("CanvasSlideOut");
}

void UIStartMenu::ResetHomePanel() {
    // The animation is stopped first, or it could overwrite the alpha and position set below.
    Panel[StartMenu::Moves].Stop();
    Panel[StartMenu::Home].SetShown(true);
    Panel[StartMenu::HomeFade].SetAlpha(1);
    Panel[StartMenu::HomeFade].SetBlocksTouches(true);
    Panel[StartMenu::HomeSlide].SetAnchoredPosition({0, 0});
}

void UIStartMenu::SetOnStartMenuLoadAction(Done action) {
    // There is room for one action only: a second one replaces the first, which then never runs.
    if (OnStartMenuLoadAction) LogInfo("what waited for the start menu gives way to something else");
    OnStartMenuLoadAction = std::move(action);
}

// One of the player's characters, or else the hero of the game.
void UIStartMenu::SetCharSprite() {
    constexpr int hero = 1106;
    std::vector<int> sprites;
    // Characters without a template are passed over. Each of the others adds one entry, so a
    // template owned twice is twice as likely to be drawn.
    for (const dbPlayerCharacter& character : Server().PlayerCharacters)
        if (const CharTemplate* row = Tables().GetCharTemplate(character.PCR_CharacterID)) sprites.push_back(row->CharSpriteID);
    const int sprite = sprites.empty() ? hero : sprites[TheEngine().Random.Next(0, static_cast<int>(sprites.size()))];
    SpriteMaster::GetCharacterSprite(Panel[StartMenu::Hero], sprite, CharSpriteType::Full);
    ShowHero(true);
}

void UIStartMenu::ShowHero(bool isShown) { Panel[StartMenu::Hero].SetDrawn(isShown); }

// ---- banners ----

void UIStartMenu::OnBannerClick(const std::string& shortCutCode) {
    if (!ButtonActionTimeLimit(1, false)) return;
    // The letters choose the action and the number is its argument, so "U2" becomes "u" and 2, the
    // second link. The letters must match exactly: "us2" does nothing. A missing number counts as
    // 0, which GoURLLink turns away.
    const std::string command = LowerCase(CharFilter(shortCutCode));
    if (command == "u") GoURLLink(IntFilter(shortCutCode, 0));
    if (command == "s") UIGameStore::GameStoreShortCutSelect(GameStorePage::Tribute, IntFilter(shortCutCode, 0));
}

void UIStartMenu::GoURLLink(int code) {
    static const char* const links[] = {"Link_Feedback", "Link_Download", "Link_Partner"};
    // Codes count from 1 while the array counts from 0. A new link needs this upper bound raised
    // with it.
    if (code < 1 || code > 3) return;
    UISoundPlayer::Play(UISound::GeneralButton);
    Popup::OpenLink(links[code - 1]);
}

std::string UIStartMenu::CharFilter(std::string_view input) {
    std::string rest;
    // Each round keeps what stands before the number and goes on behind it. "a1b2c" adds "a", then
    // "b", and the last "c" is appended after the loop. A number has at least one digit, so the
    // text shrinks each round and the loop ends.
    for (std::string_view number = FindNumber(input); !number.empty(); number = FindNumber(input)) {
        rest += input.substr(0, static_cast<size_t>(number.data() - input.data()));
        input = {number.end(), input.end()};
    }
    return rest.append(input);
}

// "s1002" gives 1002; when no number can be read, the caller's default is returned.
int UIStartMenu::IntFilter(std::string_view input, int defaultValue) { return ParseInt(FindNumber(input)).value_or(defaultValue); }

}  // namespace sorvane
