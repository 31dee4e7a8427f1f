/*
 * Shows the expenses of this month or a kept earlier one, and pays what is due. Other pages
 * register small tabs in the static miniTabs_, which UpdateMiniTab fills and which open this page.
 * LoadBillRecord draws a month from the character's ExpenseRecords, where index 0 is the current
 * one, and the previous and next buttons call it again with monthBackTrack_ moved by one.
 */
#include "screens/common/UIBillPayment.h"

#include "assets/UISoundPlayer.h"
#include "engine/Engine.h"
#include "engine/Layouts.h"
#include "foundation/NumberText.h"
#include "game/GameManagerEvents.h"
#include "layouts/Common/BillEntry.h"
#include "layouts/Common/BillPayment.h"
#include "layouts/Common/BillTab.h"
#include "model/GameDays.h"
#include "model/SinglePlayerData.h"
#include "server/client/ClientData.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/UIFunction.h"
#include "ui/UINotification.h"
#include "ui/Widgets.h"

namespace sorvane {

using layouts::Common::BillPayment, layouts::Common::BillTab, layouts::Common::BillEntry;

namespace {

constexpr int kWarningDays = 7;

DateTime Today() { return GameSystem::FindGameDate(Character().DayElapsed); }
// Today is not counted: in a month of 30 days, the 24th gives 6 and the 30th gives 0, which
// DaysLeftText words as the last day.
int DaysLeft() { return DaysInMonth(Today().Year(), Today().Month()) - Today().Day(); }

std::string DaysLeftText() { return DaysLeft() <= 0 ? Localization::Get("最後今天") : Localization::Format("{0}天", {ToText(DaysLeft())}); }

}  // namespace

void UIBillPayment::OnSceneLoad() {
    Layer = UILayer::GameAction;
    Panel->On(BillPayment::Close, [this] {
        UISoundPlayer::Play(UISound::PanelFullExit);
        LayerControl->ClosePage(this);
    });
    Panel->On(BillPayment::Pay, [this] { PayBill(); });
    Panel->On(BillPayment::ShowPrevious, [this] { ViewPreviousMonth(); });
    Panel->On(BillPayment::ShowNext, [this] { ViewNextMonth(); });
}

void UIBillPayment::AddMiniTab(UIElement& tab) {
    std::erase_if(miniTabs_, [](const Ref<UIElement>& other) { return !other; });  // of a page that has gone
    miniTabs_.emplace_back(tab);
    // Instance is looked up on the tap, not when the tab is added.
    tab.On(BillTab::Open, [] { Instance->StartBillPaymentPanel(); });
}

void UIBillPayment::UpdateMiniTab() {
    // The day count below reads the character, so without one the tabs are left as they are.
    if (!SinglePlayerData::Instance->CharData) return;
    const int amount = GameManagerEvents::Instance->GetCurrentBillAmount();
    for (const Ref<UIElement>& tab : miniTabs_) {
        if (!tab) continue;
        tab->Object().SetShown(amount > 0);
        (*tab)[BillTab::Total].SetText(ToText(amount));
        (*tab)[BillTab::TimeLeft].SetText(DaysLeftText());
        (*tab)[BillTab::Alert].SetShown(DaysLeft() < kWarningDays);
    }
}

// The tabs stay registered, so the next UpdateMiniTab can show them again.
void UIBillPayment::ClosePaymentMiniTab() {
    for (const Ref<UIElement>& tab : miniTabs_)
        if (tab) tab->Object().SetShown(false);
}

void UIBillPayment::StartBillPaymentPanel() {
    UISoundPlayer::Play(UISound::PanelFullStart);
    LayerControl->OpenPopUpPage(*this);
}

void UIBillPayment::TryCloseBillPanel() {
    if (Instance && Instance->IsPanelShown()) LayerControl->ClosePage(Instance);
}

void UIBillPayment::Open() {
    ShowPanel(true);
    // Each opening starts at the current month, whichever one was viewed last.
    LoadBillRecord(0);
}

void UIBillPayment::LoadBillRecord(int monthBackTrack) {
    monthBackTrack_ = monthBackTrack;
    SceneObject& list = Panel[BillPayment::List];
    UIFunction::ClearList(list);
    // Adding 11 before the remainder and 1 after it keeps the result within 1 to 12 across a new
    // year. From January, one month back gives (1 - 1 + 11) % 12 + 1 = 12. The sum must not go
    // below 0, so from January this holds for up to 12 months back.
    const int month = (Today().Month() - monthBackTrack + 11) % 12 + 1;
    Panel[BillPayment::Month].SetText(Localization::Get("Month_" + ToText(month)));

    const auto& records = Character().ExpenseRecords;
    const bool hasRecord = monthBackTrack < static_cast<int>(records.size());
    int rows = 0, total = 0;
    // A month without a record gets an empty list, so no rows are built and the total stays 0.
    for (const auto& [subject, value] : hasRecord ? records[static_cast<size_t>(monthBackTrack)] : std::vector<ValuePair>()) {
        // Skipped before rows is raised, so the numbers have no gaps and the paper behind every
        // other row keeps alternating.
        if (value == 0) continue;
        UIElement& row = *TheEngine().Layouts.Load("Common/BillEntry")->Build(list).Get<UIElement>();
        row[BillEntry::Name].SetText(ToText(++rows) + ". " + GameText::GetExpenseName(subject, monthBackTrack));
        row[BillEntry::Count].SetText(ToText(value));
        row[BillEntry::Paper].SetDrawn(rows % 2 == 1);
        total += value;
    }
    // Only the current month can be due. Earlier months read as paid and have no pay button.
    const bool isDue = monthBackTrack == 0 && GameManagerEvents::Instance->GetCurrentBillAmount() > 0;
    Panel[BillPayment::Total].SetText(ToText(total));
    Panel[BillPayment::TimeLeft].SetText(isDue ? DaysLeftText() : Localization::Get("經已繳付"));
    Panel[BillPayment::PayButton].SetShown(isDue);
    // With 3 records the button shows at 0 and 1 and hides at 2, the oldest.
    Panel[BillPayment::PreviousButton].SetShown(monthBackTrack + 1 < static_cast<int>(records.size()));
    Panel[BillPayment::NextButton].SetShown(monthBackTrack > 0);
    Panel[BillPayment::Clock].SetShown(isDue);
}

void UIBillPayment::ViewPreviousMonth() {
    // This month takes up one record, so 4 records mean 3 earlier months. An empty list gives -1,
    // which refuses as well, since monthBackTrack_ is at least 0.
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
    // Checked before the page closes, so a player who is short of cash stays on the bill.
    if (!GameManagerEvents::Instance->CanPlayerPaybill())
        return UINotification::Refuse(Localization::Get(SystemText::System_NotEnoughMoney), CharValues::Cash);
    UISoundPlayer::Play(UISound::CashPayment);
    LayerControl->ClosePage(this);
    GameManagerEvents::Instance->PayBill();
}

}  // namespace sorvane
