#include "screens/common/UIBillPayment.h"

#include "assets/UISoundPlayer.h"
#include "engine/Engine.h"
#include "engine/Layouts.h"
#include "foundation/NumberText.h"
#include "game/GameManager.h"
#include "model/GameDays.h"
#include "model/SinglePlayerData.h"
#include "server/client/ClientData.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/UIFunction.h"
#include "ui/UINotification.h"
#include "ui/Widgets.h"

namespace sorvane {

namespace {

constexpr int kWarningDays = 7;

DateTime Today() { return GameSystem::FindGameDate(Character().DayElapsed); }
int DaysLeft() { return DaysInMonth(Today().Year(), Today().Month()) - Today().Day(); }

std::string DaysLeftText() { return DaysLeft() <= 0 ? Localization::Get("最後今天") : Localization::Format("{0}天", {ToText(DaysLeft())}); }

}  // namespace

// The panel has two parts, which show by themselves: the tab is element 0 of its list, and the page over it element 1.
SceneObject& UIBillPayment::Page() const { return Panel->SubLists[0][1].Object(); }

void UIBillPayment::OnSceneLoad() {
    Layer = UILayer::GameAction;
    ShowPanel(true);
    Panel->SubLists[0][1].SetOnClickAction({[this](UIElement&) {
                                                UISoundPlayer::Play(UISound::PanelFullExit);
                                                LayerControl->ClosePage(this);
                                            },
                                            [this](UIElement&) { PayBill(); }, [this](UIElement&) { ViewPreviousMonth(); },
                                            [this](UIElement&) { ViewNextMonth(); }});
    Panel->SubLists[0][0].SetOnClickAction([this](UIElement&) { StartBillPaymentPanel(); });
}

void UIBillPayment::UpdateMiniTab() {
    if (!Instance || !SinglePlayerData::Instance->CharData) return;
    const int amount = GameManager::Instance->GetCurrentBillAmount();
    UIElement& tab = Instance->Panel->SubLists[0][0];
    tab.Object().SetShown(amount > 0);
    if (amount <= 0) return;
    tab.Labels[1].SetText(ToText(amount));
    tab.Labels[2].SetText(DaysLeftText());
    tab.GameObjects[0].SetShown(DaysLeft() < kWarningDays);
    if (!Instance->Page().Shown()) Instance->ToFront();
}

void UIBillPayment::ClosePaymentMiniTab() {
    if (Instance) Instance->Panel->SubLists[0][0].Object().SetShown(false);
}

void UIBillPayment::StartBillPaymentPanel() {
    UISoundPlayer::Play(UISound::PanelFullStart);
    LayerControl->OpenPopUpPage(*this);
}

void UIBillPayment::TryCloseBillPanel() {
    if (Instance && Instance->Page().Shown()) LayerControl->ClosePage(Instance);
}

void UIBillPayment::Open() {
    Page().SetShown(true);
    LoadBillRecord(0);
}

void UIBillPayment::mShow() { Page().SetShown(true); }
void UIBillPayment::mClose() { Page().SetShown(false); }

void UIBillPayment::ForceQuit() {
    Page().SetShown(false);
    ClosePaymentMiniTab();
}

void UIBillPayment::LoadBillRecord(int monthBackTrack) {
    monthBackTrack_ = monthBackTrack;
    UIElement& page = Panel->SubLists[0][1];
    UIFunction::ClearList(page.RectTrans[0]);
    const int month = (Today().Month() - monthBackTrack + 11) % 12 + 1;
    page.Labels[0].SetText(Localization::Get("Month_" + ToText(month)));

    const auto& records = Character().ExpenseRecords;
    const bool hasRecord = monthBackTrack < static_cast<int>(records.size());
    int rows = 0, total = 0;
    for (const auto& [subject, value] : hasRecord ? records[static_cast<size_t>(monthBackTrack)] : std::vector<ValuePair>()) {
        if (value == 0) continue;
        UIElement& row = *TheEngine().Layouts.Load("Common/BillEntry")->Build(page.RectTrans[0]).Get<UIElement>();
        row.Labels[0].SetText(ToText(++rows) + ". " + GameText::GetExpenseName(subject, monthBackTrack));
        row.Labels[1].SetText(ToText(value));
        row.Images[0].SetDrawn(rows % 2 == 1);
        total += value;
    }
    const bool isDue = monthBackTrack == 0 && GameManager::Instance->GetCurrentBillAmount() > 0;
    page.Labels[1].SetText(ToText(total));
    page.Labels[2].SetText(isDue ? DaysLeftText() : Localization::Get("經已繳付"));
    page.GameObjects[0].SetShown(isDue);
    page.GameObjects[1].SetShown(monthBackTrack + 1 < static_cast<int>(records.size()));
    page.GameObjects[2].SetShown(monthBackTrack > 0);
    page.GameObjects[3].SetShown(isDue);
}

void UIBillPayment::ViewPreviousMonth() {
    const int earlier = static_cast<int>(Character().ExpenseRecords.size()) - 1;
    if (monthBackTrack_ >= earlier)
        return UINotification::Refuse(earlier <= 0 ? Localization::Get("你只保存本月的帳單紀錄")
                                                   : Localization::Format("你只保存了近{0}個月的帳單紀錄", {ToText(earlier)}));
    UISoundPlayer::Play(UISound::GeneralButton);
    LoadBillRecord(monthBackTrack_ + 1);
}

void UIBillPayment::ViewNextMonth() {
    if (monthBackTrack_ == 0) return UISoundPlayer::Play(UISound::GeneralFailure);
    UISoundPlayer::Play(UISound::GeneralButton);
    LoadBillRecord(monthBackTrack_ - 1);
}

void UIBillPayment::PayBill() {
    if (!GameManager::Instance->CanPlayerPaybill())
        return UINotification::Refuse(Localization::Get(SystemText::System_NotEnoughMoney), CharValues::Cash);
    UISoundPlayer::Play(UISound::CashPayment);
    LayerControl->ClosePage(this);
    GameManager::Instance->PayBill();
}

}  // namespace sorvane
