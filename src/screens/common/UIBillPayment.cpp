#include "screens/common/UIBillPayment.h"

#include "assets/UISoundPlayer.h"
#include "engine/Engine.h"
#include "engine/Layouts.h"
#include "foundation/NumberText.h"
#include "game/GameManager.h"
#include "layouts/Common/BillEntry.h"
#include "layouts/Common/BillPayment.h"
#include "model/GameDays.h"
#include "model/SinglePlayerData.h"
#include "server/client/ClientData.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/UIFunction.h"
#include "ui/UINotification.h"
#include "ui/Widgets.h"

namespace sorvane {

using layouts::Common::BillPayment, layouts::Common::BillEntry;

namespace {

constexpr int kWarningDays = 7;

DateTime Today() { return GameSystem::FindGameDate(Character().DayElapsed); }
int DaysLeft() { return DaysInMonth(Today().Year(), Today().Month()) - Today().Day(); }

std::string DaysLeftText() { return DaysLeft() <= 0 ? Localization::Get("最後今天") : Localization::Format("{0}天", {ToText(DaysLeft())}); }

}  // namespace

// The panel has two parts, which show by themselves: the tab, and the page over it.
SceneObject& UIBillPayment::Page() const { return Panel[BillPayment::Page].Object(); }

void UIBillPayment::OnSceneLoad() {
    Layer = UILayer::GameAction;
    ShowPanel(true);
    UIElement& page = Panel[BillPayment::Page];
    page.On(BillPayment::Close, [this] {
        UISoundPlayer::Play(UISound::PanelFullExit);
        LayerControl->ClosePage(this);
    });
    page.On(BillPayment::Pay, [this] { PayBill(); });
    page.On(BillPayment::Previous, [this] { ViewPreviousMonth(); });
    page.On(BillPayment::Next, [this] { ViewNextMonth(); });
    Panel[BillPayment::MiniTab].On(BillPayment::Open, [this] { StartBillPaymentPanel(); });
}

void UIBillPayment::UpdateMiniTab() {
    if (!Instance || !SinglePlayerData::Instance->CharData) return;
    const int amount = GameManager::Instance->GetCurrentBillAmount();
    UIElement& tab = Instance->Panel[BillPayment::MiniTab];
    tab.Object().SetShown(amount > 0);
    if (amount <= 0) return;
    tab[BillPayment::Total].SetText(ToText(amount));
    tab[BillPayment::TimeLeft].SetText(DaysLeftText());
    tab[BillPayment::Alert].SetShown(DaysLeft() < kWarningDays);
    if (!Instance->Page().Shown()) Instance->ToFront();
}

void UIBillPayment::ClosePaymentMiniTab() {
    if (Instance) Instance->Panel[BillPayment::MiniTab].Object().SetShown(false);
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
    UIElement& page = Panel[BillPayment::Page];
    UIFunction::ClearList(page[BillPayment::List]);
    const int month = (Today().Month() - monthBackTrack + 11) % 12 + 1;
    page[BillPayment::Title].SetText(Localization::Get("Month_" + ToText(month)));

    const auto& records = Character().ExpenseRecords;
    const bool hasRecord = monthBackTrack < static_cast<int>(records.size());
    int rows = 0, total = 0;
    for (const auto& [subject, value] : hasRecord ? records[static_cast<size_t>(monthBackTrack)] : std::vector<ValuePair>()) {
        if (value == 0) continue;
        UIElement& row = *TheEngine().Layouts.Load("Common/BillEntry")->Build(page[BillPayment::List]).Get<UIElement>();
        row[BillEntry::Name].SetText(ToText(++rows) + ". " + GameText::GetExpenseName(subject, monthBackTrack));
        row[BillEntry::Count].SetText(ToText(value));
        row[BillEntry::Paper].SetDrawn(rows % 2 == 1);
        total += value;
    }
    const bool isDue = monthBackTrack == 0 && GameManager::Instance->GetCurrentBillAmount() > 0;
    page[BillPayment::Total].SetText(ToText(total));
    page[BillPayment::TimeLeft].SetText(isDue ? DaysLeftText() : Localization::Get("經已繳付"));
    page[BillPayment::PayButton].SetShown(isDue);
    page[BillPayment::PreviousButton].SetShown(monthBackTrack + 1 < static_cast<int>(records.size()));
    page[BillPayment::NextButton].SetShown(monthBackTrack > 0);
    page[BillPayment::Clock].SetShown(isDue);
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
