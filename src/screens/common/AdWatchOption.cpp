/*
 * Puts the choice between an advert and diamonds to the player and hands the outcome to one stored
 * callback. StartAdWatchPanel looks the subject up in kSubjects, fills the shared Instance and
 * opens it. The pay button checks the balance and the watch button plays an advert, and when
 * either succeeds it ends in Answer, which closes the panel before it runs the callback.
 */
#include "screens/common/AdWatchOption.h"

#include "assets/UISoundPlayer.h"
#include "foundation/NumberText.h"
#include "game/GameManagerAdverts.h"
#include "game/GameManagerStore.h"
#include "layouts/Common/AdWatchOption.h"
#include "server/client/ClientData.h"
#include "server/records/ServerData.h"
#include "services/AdManager.h"
#include "tables/Localization.h"
#include "ui/UINotification.h"
#include "ui/Widgets.h"

namespace sorvane {

using Parts = layouts::Common::AdWatchOption;

namespace {

struct Subject {
    AdRewardType Type;
    AdsUsage Usage;
    const char* Text;
    AdManager::RewardAdType Placement;
};
// Searched by Type when the panel opens and by Usage when the advert plays. The first match wins,
// so both columns have to stay free of duplicates.
constexpr Subject kSubjects[] = {
    {AdRewardType::Gacha, AdsUsage::GachaCost_Once, "獲得免費抽", AdManager::RewardAdType::Gacha},
    {AdRewardType::RestartBattle, AdsUsage::RestartBattle, "戰敗後重開對戰", AdManager::RewardAdType::RestartBattle},
    {AdRewardType::RefreshEvent, AdsUsage::RefreshEvent, "重刷事件", AdManager::RewardAdType::Gacha},
    {AdRewardType::RefreshActionChoice, AdsUsage::RefreshEventSelection, "重刷行動", AdManager::RewardAdType::Gacha},
    {AdRewardType::RecoverStamina, AdsUsage::RecoverStamina_UserActive, "恢復行動點", AdManager::RewardAdType::StaminaRestore},
};

AdManager::RewardAdType PlacementOf(AdsUsage usage) {
    for (const Subject& subject : kSubjects)
        if (subject.Usage == usage) return subject.Placement;
    return AdManager::RewardAdType::Gacha;
}

}  // namespace

void AdWatchOption::OnSceneLoad() {
    Layer = UILayer::UICommon;
    Panel->On(Parts::Close, [this] {
        UISoundPlayer::Play(UISound::PanelMidExit);
        LayerControl->ClosePage(this);
    });
    Panel->On(Parts::Watch, [this] { OnConfirmAdOption(); });
    Panel->On(Parts::Pay, [this] { OnConfirmPayOption(); });
}

void AdWatchOption::StartAdWatchPanel(AdRewardType type, int adsUsageID, Then<bool> onOptionConfirm) {
    if (!Instance) return;
    // Comes before the search and the panel: the callback runs at once with false, and nothing
    // opens.
    if (GameManagerAdverts::HasActiveMonthCard()) {
        UINotification::AddNoficationRequest(Localization::Get("通行證生效，免除廣告"));
        return Run(std::move(onOptionConfirm), false);
    }
    // A type without a row here falls out of the loop: no panel opens and the callback is not run.
    for (const Subject& subject : kSubjects) {
        if (subject.Type != type) continue;
        UIElement& panel = *Instance->Panel;
        Instance->currentAdsUsage_ = subject.Usage;
        Instance->onOptionConfirmAction_ = std::move(onOptionConfirm);
        int seconds = 0;
        // Running out of adverts only blocks the watch button; paying stays possible. The seconds
        // are not used here.
        const bool hasAdverts = GameManagerAdverts::Instance->GetDailyAdsRemainCount(subject.Usage, adsUsageID, seconds) > 0;
        panel[Parts::Message].SetText(Localization::Format("觀看廣告後可{0}", {Localization::Get(subject.Text)}));
        panel[Parts::Price].SetText(ToText(Server().configGame.VideoReward_Gold));
        panel[Parts::WatchButton].SetInteractable(hasAdverts);
        panel[Parts::Depleted].SetShown(!hasAdverts);
        return LayerControl->OpenPopUpPage(*Instance);
    }
}

void AdWatchOption::OnConfirmPayOption() {
    const ServerData& data = Server();
    const int price = data.configGame.VideoReward_Gold;
    // Both kinds of gold count together: at a price of 50, 20 of one and 30 of the other are
    // enough.
    if (data.playerInfo.PLY_Gold + data.playerInfo.PLY_FreeGold < price)
        return GameManagerStore::Instance->NotEnoughDiamondAction(price, [] { ClosePanel(); });
    UISoundPlayer::Play(UISound::GeneralButton);
    Answer(true);
}

void AdWatchOption::OnConfirmAdOption() {
    UISoundPlayer::Play(UISound::GeneralButton);
    if (!AdManager::Instance) return;
    // Only the first callback answers. The second leaves the panel and its stored callback as they
    // are, so the player can try again or pay.
    AdManager::Instance->ShowRewardAd2(
        WhileHere([this] { Answer(false); }), [] { UINotification::AddNoficationRequest(Localization::Get("未能完成廣告")); },
        PlacementOf(currentAdsUsage_));
}

void AdWatchOption::Answer(bool hasPaid) {
    // Taken out before anything else runs, so a callback that opens this panel again can store a
    // new one without losing it here.
    Then<bool> answer = std::exchange(onOptionConfirmAction_, nullptr);
    ClosePanel();
    Run(std::move(answer), hasPaid);
}

void AdWatchOption::ClosePanel() {
    if (IsPanelActive()) LayerControl->ClosePage(Instance);
}

// Drops the callback without an answer, so nothing is granted after a forced exit.
void AdWatchOption::ForceQuit() {
    ShowPanel(false);
    onOptionConfirmAction_ = nullptr;
}

}  // namespace sorvane
