/*
 * Offers a random item through a small tab and a page with a wheel, both inside one panel.
 * UpdateMiniTab shows or hides the tab, and a tap on it opens the page if the offer still stands.
 * Paying and watching both lead to Draw; its result goes to ShowReward, which turns the wheel with
 * Roulette and then opens the reward panel. The page takes no input from the result until that
 * panel is done.
 */
#include "screens/common/AdWatchOptionRandom.h"

#include <algorithm>
#include <iterator>

#include "assets/UISoundPlayer.h"
#include "engine/Engine.h"
#include "foundation/NumberText.h"
#include "game/GameManagerAdverts.h"
#include "game/GameManagerRequests.h"
#include "game/GameManagerStore.h"
#include "layouts/Common/AdWatchOptionRandom.h"
#include "screens/common/UIRewardPanel.h"
#include "server/client/ClientData.h"
#include "server/records/ServerData.h"
#include "services/AdManager.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/UIElementHelper.h"
#include "ui/UIFunctionItems.h"
#include "ui/UIItemInfo.h"
#include "ui/UINotification.h"
#include "ui/Widgets.h"

namespace sorvane {

using Parts = layouts::Common::AdWatchOptionRandom;

namespace {

// The position in this table is also the tab's index on the page and the wheel's target. The
// layout needs a reward slot for each entry, and the spelling has to equal what ParseItemToString
// returns, or the wheel won't find the item.
constexpr const char* kRewardItemCodes[] = {"itm241~1", "itm261~1", "itm281~1", "itm301~1", "itm302~1", "itm303~1", "itm304~1", "itm461~1"};
constexpr int kTabs = std::size(kRewardItemCodes);
// Seconds to wait between two steps of the wheel, at its start and towards its end.
constexpr float kRandomAnimSpeedMin = 0.01f, kRandomAnimSpeedMax = 0.4f;

}  // namespace

// The panel has two parts, which show by themselves: the tab, and the page over it.
SceneObject& AdWatchOptionRandom::Page() const { return Panel[Parts::Page].Object(); }

void AdWatchOptionRandom::OnSceneLoad() {
    Layer = UILayer::UICommon;
    // The root stays on from here, and only the page and the tab are switched. That is why
    // IsPanelShown, mShow and mClose are overridden to work on the page.
    ShowPanel(true);
    UIElement& page = Panel[Parts::Page];
    page.On(Parts::Close, [this] { Exit(); });
    page.On(Parts::Watch, [this] { OnConfirmAdOption(); });
    page.On(Parts::Pay, [this] { OnConfirmPayOption(); });
    Panel[Parts::MiniTab].On(Parts::Open, [this] { OnMiniTabHit(); });
}

// ---- the tab ----

void AdWatchOptionRandom::UpdateMiniTab(bool isValidScene) {
    if (!Instance || !GameManagerAdverts::Instance) return;
    int seconds = -1;
    // Outside a valid scene the manager isn't asked at all, and the tab closes as if nothing were
    // on offer.
    const AdRewardType offer = isValidScene ? GameManagerAdverts::Instance->HasRandomReward(seconds) : AdRewardType::None;
    if (offer == AdRewardType::None) return CloseMiniTab();
    UIElement& tab = Instance->Panel[Parts::MiniTab];
    tab[Parts::Title].SetText(Localization::Get(offer == AdRewardType::RecoverStamina ? "恢復行動點" : "隨機獎勵"));
    tab[Parts::TimeLeft].SetText(GameText::SecondsToTimeString(seconds));
    // The texts above are renewed on each call, but the panel comes to the front only when the tab
    // appears, so a running countdown doesn't keep lifting it over other pages.
    if (tab.Object().Shown()) return;
    tab.Object().SetShown(true);
    Instance->ToFront();
}

bool AdWatchOptionRandom::IsMiniTabShown() { return Instance && Instance->Panel[Parts::MiniTab].Object().Shown(); }

void AdWatchOptionRandom::CloseMiniTab() {
    if (Instance) Instance->Panel[Parts::MiniTab].Object().SetShown(false);
}

void AdWatchOptionRandom::OnMiniTabHit() {
    UISoundPlayer::Play(UISound::GeneralButton);
    int seconds = 0;
    // Asks again, as the offer can have run out or changed since the tab was last updated.
    // Anything but a random item just closes the tab.
    if (GameManagerAdverts::Instance->HasRandomReward(seconds) == AdRewardType::RandomItem) return StartAdWatchRandomPanel();
    CloseMiniTab();
}

// ---- the page ----

void AdWatchOptionRandom::StartAdWatchRandomPanel() {
    UIElement& page = Panel[Parts::Page];
    for (int i = 0; i < kTabs; ++i) {
        UIElement& tab = page[Parts::Rewards][i];
        UIFunction::SetupNetworkItemTab(tab, NetworkItemFactory::ParseItem(kRewardItemCodes[i]), false, nullptr,
                                        &UIItemInfo::ShowItemTabInfo);
        tab.StringValue = kRewardItemCodes[i];
        tab.EntryID = i;
    }
    // No tab has the index -1, so this clears the glow left by an earlier draw and plays no sound.
    Highlight(-1);
    int seconds = 0;
    const bool hasAdverts = GameManagerAdverts::Instance->GetDailyAdsRemainCount(AdsUsage::RecoverStamina_Random_Item, -1, seconds) > 0;
    page[Parts::WatchButton].Object().SetShown(hasAdverts);
    page[Parts::Depleted].SetShown(!hasAdverts);
    page[Parts::Price].SetText(ToText(Server().configGame.VideoReward_Gold));
    // ShowReward blocks this group, and only the end of the reward panel frees it again. A page
    // that was forced shut in between would otherwise open without taking input.
    page[Parts::Fade].SetInteractable(true);
    LayerControl->OpenPopUpPage(*this);
}

void AdWatchOptionRandom::Exit() {
    UISoundPlayer::Play(UISound::PanelMidExit);
    Page().SetShown(false);
    LayerControl->ClosePage(this);
}

bool AdWatchOptionRandom::IsPanelShown() const { return Panel && Page().ShownInTree(); }
bool AdWatchOptionRandom::IsPanelActive() { return Instance && Instance->IsPanelShown(); }
void AdWatchOptionRandom::mShow() { Page().SetShown(true); }
void AdWatchOptionRandom::mClose() { Page().SetShown(false); }

// Stops a wheel that is still turning first, or it would go on to open the reward panel after the
// page has gone.
void AdWatchOptionRandom::ForceQuit() {
    StopTasks();
    Page().SetShown(false);
    CloseMiniTab();
}

void AdWatchOptionRandom::OnConfirmPayOption() {
    const ServerData& data = Server();
    const int price = data.configGame.VideoReward_Gold;
    if (data.playerInfo.PLY_Gold + data.playerInfo.PLY_FreeGold < price)
        return GameManagerStore::Instance->NotEnoughDiamondAction(price, {});
    Draw(true);
}

void AdWatchOptionRandom::OnConfirmAdOption() {
    // With a month card no advert is played, and the draw goes ahead without gold.
    if (GameManagerAdverts::HasActiveMonthCard()) {
        UINotification::AddNoficationRequest(Localization::Get("通行證生效，免除廣告"));
        return Draw(false);
    }
    if (AdManager::Instance)
        AdManager::Instance->ShowRewardAd2(
            WhileHere([this] { Draw(false); }), [] { UINotification::AddNoficationRequest(Localization::Get("未能完成廣告")); },
            AdManager::RewardAdType::RandomReward);
}

void AdWatchOptionRandom::Draw(bool useGold) {
    GameManagerAdverts::Instance->GetAdRewardRandomItem(useGold,
                                                        WhileHere([this](const RedeemRewardResult& result) { ShowReward(result); }),
                                                        GameManagerRequests::FailMessage("未能獲得獎勵"));
}

// The item is already drawn when this runs, so the offer is marked as accepted before the wheel
// turns; the animation only leads up to a known result.
void AdWatchOptionRandom::ShowReward(const RedeemRewardResult& result) {
    GameManagerAdverts::Instance->OnAcceptRandomReward();
    FadeGroup& group = Panel[Parts::Page][Parts::Fade];
    group.SetInteractable(false);
    // The result is copied, because this runs after the wheel, when the reference passed to
    // ShowReward may no longer be valid.
    Done showReward = [this, result, &group] {
        UIRewardPanel::StartRewardPanel(result, WhileHere([this, &group] {
                                            group.SetInteractable(true);
                                            Page().SetShown(false);
                                            LayerControl->ClosePage(this);
                                        }),
                                        Localization::Get("隨機獎勵"));
    };
    // Only the first item decides where the wheel stops. The comparison is by text, as one side is
    // a std::string. A code that isn't in the table has no tab to stop at, so its reward shows at
    // once.
    const std::string code = result.OriginalRedeemItems.empty() ? "" : NetworkItemFactory::ParseItemToString(result.OriginalRedeemItems[0]);
    const auto drawn = std::ranges::find(kRewardItemCodes, code);
    if (drawn == std::end(kRewardItemCodes)) return showReward();
    StartTask(Roulette(static_cast<int>(drawn - kRewardItemCodes), std::move(showReward)));
}

// One or two rounds over the eight items, slower and slower, to the one that was drawn.
Task AdWatchOptionRandom::Roulette(int target, Done onEnd) {
    UISoundPlayer::Play(UISound::Gacha);
    // The extra 1 makes the last step land on the target. For target 2 and one round there are 2 +
    // 1 + 8 = 11 steps, and the last one, i = 10, lights tab 10 % 8 = 2. A second round adds 8
    // steps and ends on the same tab.
    const int steps = target + 1 + kTabs * TheEngine().Random.Next(1, 3);
    for (int i = 0; i < steps; ++i) {
        Highlight(i % kTabs);
        // Grows from 0 to just under 1. With 11 steps the first wait is 0.01 seconds and the last
        // about 0.36, which also leaves the drawn item lit for a moment before onEnd runs.
        const float part = static_cast<float>(i) / static_cast<float>(steps);
        co_await Seconds(kRandomAnimSpeedMin + (kRandomAnimSpeedMax - kRandomAnimSpeedMin) * part);
    }
    Run(onEnd);
}

void AdWatchOptionRandom::Highlight(int tab) {
    UIElement& page = Panel[Parts::Page];
    // Goes over all tabs, so lighting one also puts out the one before.
    for (int i = 0; i < kTabs; ++i) UIElementHelper::ItemTab_TabGlow(page[Parts::Rewards][i], i == tab);
    if (tab >= 0) UISoundPlayer::Play(UISound::ItemSelection);
}

}  // namespace sorvane
