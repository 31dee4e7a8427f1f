/*
 * Offers to fill up the missing stamina, for an advert or for diamonds. Opening the page starts a
 * task that redraws the figures once a second until the page closes. Both choices first ask
 * GetStaminaToBeRestored whether anything is missing and then hand over to the game managers,
 * which report success or failure. The way by diamonds asks the player to confirm and measures the
 * gap again afterwards.
 */
#include "screens/common/UIStaminaRestoration.h"

#include <algorithm>
#include <cmath>

#include "assets/UISoundPlayer.h"
#include "foundation/NumberText.h"
#include "game/GameManagerAdverts.h"
#include "game/GameManagerRequests.h"
#include "game/GameManagerStamina.h"
#include "game/GameManagerStore.h"
#include "layouts/Common/StaminaRestoration.h"
#include "model/GameValues.h"
#include "screens/common/AdWatchOption.h"
#include "server/client/ClientData.h"
#include "server/client/NetworkManager.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/Confirmation.h"
#include "ui/UINotification.h"
#include "ui/Widgets.h"

namespace sorvane {

using layouts::Common::StaminaRestoration;

namespace {

// Zero or negative when the stamina is at its maximum or above it, so callers have to check or
// clamp the result.
int Missing() { return GameManagerStamina::GetCurrentStaminaMax() - GameManagerStamina::GetCurrentStamina(); }

std::string Text(const char* key, const std::vector<std::string>& values) { return GameText::InsertValues(Localization::Get(key), values); }

void SayRestored() { UINotification::AddNoficationRequest(Localization::Get("TopPanel_StaminaRestoreSuccess")); }

}  // namespace

void UIStaminaRestoration::OnSceneLoad() {
    Layer = UILayer::UICommon;
    Panel->On(StaminaRestoration::Close, [this] {
        UISoundPlayer::Play(UISound::PanelFullExit);
        Exit();
    });
    Panel->On(StaminaRestoration::Watch, [this] { OnSelectAdWatchOption(); });
    Panel->On(StaminaRestoration::Pay, [this] { OnSelectDiamondRefill(); });
}

void UIStaminaRestoration::StartStaminaRestorationPanel() {
    if (!Instance) return;
    UISoundPlayer::Play(UISound::PanelFullStart);
    // The page has to be open before the task starts, since the task's loop runs only while the
    // panel is shown.
    LayerControl->OpenPopUpPage(*Instance);
    // Opening the page again must not leave two tasks refreshing it.
    Instance->refresh_.Stop();
    Instance->refresh_ = Instance->StartTask(Instance->RefreshEverySecond());
}

// Draws first and waits afterwards, so the page doesn't show old figures for its first second.
Task UIStaminaRestoration::RefreshEverySecond() {
    while (IsPanelShown()) {
        RefreshPanel();
        co_await Seconds(1);
    }
}

void UIStaminaRestoration::RefreshPanel() {
    NetworkManager& network = *NetworkManager::Instance;
    ServerData& data = network.serverData;
    // With 30 points missing at a price of 2, the offer reads 60 diamonds for 30 points. When
    // nothing is missing, it quotes a single point, 2 for 1, while the price label below shows the
    // real cost of 0.
    const int missing = Missing(), price = data.configGame.GoldPerStamina;
    const int cost = std::max(missing, 0) * price;
    Panel[StaminaRestoration::PayMessage].SetText(
        Localization::Format("你可使用{0}作幣+{1}點", {ToText(missing > 0 ? cost : price), ToText(std::max(missing, 1))}));
    Panel[StaminaRestoration::WatchMessage].SetText(Text("UI_StaminaRestore_AdOption", {ToText(GameValues::AdWatchRecoveryAmount)}));
    // Divided in whole numbers: a period of 300 gives 5, and so does 330.
    Panel[StaminaRestoration::Message].SetText(Text("UI_StaminaRestore_RestoreInterval", {ToText(data.GetRecoverStaminaPeriod() / 60)}));
    const auto setting = data.adssetting.find("RecoverStamina_UserActive");
    // Without the settings for this advert the page closes itself, and the figures below aren't
    // drawn.
    if (setting == data.adssetting.end()) return Exit();
    const int limit = setting->second.ADS_dailyLimit;
    // With a limit of 5 and 3 adverts watched today, 2 are left and the label ends in 2/5. At zero
    // or below, the button is disabled and the label says that they are used up.
    const int left = limit - data.GetPlayerAdsDaily(setting->second.ADS_ID).GetDailyCount_AllType();
    Panel[StaminaRestoration::WatchButton].SetInteractable(left > 0);
    Panel[StaminaRestoration::WatchesLeft].SetText(left > 0 ? "(" + Localization::Get("UI_RemainCount") + " " + ToText(left) + "/" +
                                                                  ToText(limit) + ")"
                                                            : Localization::Get("Store_FreeGachaDepleted"));
    // Measured against the server's time and not the clock of the device. Once the moment of full
    // stamina has passed, the difference is negative and is shown as zero.
    const double seconds = (data.playerInfo.PLY_FullStaminaTime - network.GetServerTimeAction()).TotalSeconds();
    Panel[StaminaRestoration::TimeLeft].SetText(GameText::SecondsToTimeString2(std::max(0, static_cast<int>(std::lround(seconds)))));
    Panel[StaminaRestoration::Price].SetText(ToText(cost));
    Panel[StaminaRestoration::Stamina].SetText(ToText(GameManagerStamina::GetCurrentStamina()) + "/" +
                                               ToText(GameManagerStamina::GetCurrentStaminaMax()));
}

// The value is written in either case. When the answer is false it is zero or negative and must
// not be used as an amount.
bool UIStaminaRestoration::GetStaminaToBeRestored(int& restoreValue) {
    restoreValue = Missing();
    if (restoreValue > 0) return true;
    UINotification::Refuse(Localization::Get("TopPanel_StaminaFull"));
    return false;
}

void UIStaminaRestoration::OnSelectAdWatchOption() {
    int missing = 0;
    if (!GetStaminaToBeRestored(missing)) return;
    Exit();
    // The callback captures nothing of this page, which has already been closed when it runs.
    AdWatchOption::StartAdWatchPanel(AdRewardType::RecoverStamina, -1, [](bool hasPaid) {
        GameManagerStamina::Instance->GetAdRewardStamina(hasPaid, &SayRestored,
                                                         GameManagerRequests::FailMessage("TopPanel_StaminaRestoreFail"));
    });
}

void UIStaminaRestoration::OnSelectDiamondRefill() {
    int missing = 0;
    if (!GetStaminaToBeRestored(missing)) return;
    bool isAffordable = false;
    // The store works out the cost from the price per point and the points missing, and tells
    // through the last argument whether the player can pay it.
    const int cost = GameManagerStore::Instance->GetItemDiamondCost(Server().configGame.GoldPerStamina, missing, isAffordable);
    if (!isAffordable) {
        UISoundPlayer::Play(UISound::GeneralFailure);
        return GameManagerStore::Instance->NotEnoughDiamondAction(cost, WhileHere([this] { Exit(); }));
    }
    UISoundPlayer::Play(UISound::GeneralButton);
    // The question names the cost and the amount of this moment; Refill doesn't take them over but
    // counts again.
    Confirmation::StartConfirmationWindow(Localization::Get("TopPanel_RestoreStamina"),
                                          Text("TopPanel_StaminaRestoreConfirmation", {ToText(cost), ToText(missing)}), WhileHere([this] {
                                              // Refill is static and so needs nothing of the page
                                              // that has just been closed.
                                              Exit();
                                              Refill();
                                          }));
}

// Some may have come back while the player thought about it.
void UIStaminaRestoration::Refill() {
    // If 30 points were missing at the question and one has come back since, 29 are asked for. If
    // the stamina is full by now, the player is told so and no refill is requested.
    int missing = 0;
    if (GetStaminaToBeRestored(missing))
        GameManagerStamina::Instance->DiamondStaminaRecovery(missing, &SayRestored,
                                                             GameManagerRequests::FailMessage("TopPanel_StaminaRestoreFail"));
}

void UIStaminaRestoration::mClose() {
    // Ends the task at once, instead of leaving it to notice at its next second that the panel is
    // gone.
    refresh_.Stop();
    ShowPanel(false);
}

}  // namespace sorvane
