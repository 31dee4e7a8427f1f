/*
 * Carries the replay from one day into the next and settles the bills. GameTurnEndSequence
 * concludes the day, then StartNewDay lets EndingCheck decide whether the game ends, falls into a
 * debt crisis or goes on with SetupNewGameDay. What happens is gathered in SimSession as client
 * actions and field guide entries. PaymentBailOutAction and LeaveDebtCrisis enter at StartNewDay,
 * so they do not conclude the day again.
 */
#include "foundation/NumberText.h"
#include "model/CharacterValues.h"
#include "model/GameData.h"
#include "model/GameValues.h"
#include "model/GuideTypeEnum.h"
#include "simulation/ActionFailure.h"
#include "simulation/ActionReplay.h"
#include "simulation/Economy.h"
#include "simulation/Endings.h"
#include "simulation/GameSessionSimulation.h"
#include "simulation/NewDay.h"

namespace sorvane {

using namespace GameSystem;

namespace {

constexpr int kDebtCrisisEnding = 1;

ValuePair EndingEntry(int endingID) { return {static_cast<int>(GuideTypeEnum::Endings), endingID}; }

}  // namespace

void ActionReplay::GameTurnEndSequence() {
    DayConclusion();
    StartNewDay();
}

void ActionReplay::DayConclusion() {
    RunStep(
        [&] {
            Append(SimSession.FieldGuideEntries,
                   GameSystem::DayConclusion(data_, charData, SimSession.CharStatusAutoID, SimSession.ActionSelectionRandomer, {}, {},
                                             &SimSession.ClientActions));
        },
        "[Day Conclusion Failed (Day {0})] {1}", charData.DayElapsed);
}

void ActionReplay::StartNewDay() {
    std::vector<ValuePair> entries;
    std::vector<int> endings;
    SimSession.ResultPCRStatus = EndingCheck(data_, charData, entries, endings);
    switch (SimSession.ResultPCRStatus) {
        case PCRStatusEnum::FinishEnding: {
            charData.CurrentDayPhase = GameDayPhase::GameEndReached;
            Add({ClientActionType::EndingStart, {}, {}, {}, endings});
            std::string& ids = SimSession.GameEndString.emplace();
            for (int id : endings) {
                // The delimiter stands only between IDs, so a single ending gives its bare number.
                // Without endings the string is set but empty.
                if (!ids.empty()) ids += GameSessionSimulation::EndingDelimiter;
                ids += ToText(id);
                entries.push_back(EndingEntry(id));  // a second time, as the game server expects it
            }
            Append(SimSession.FieldGuideEntries, entries);
            break;
        }
        case PCRStatusEnum::Fail:
            Add({ClientActionType::DebtCrisisStart, {}, {}, {}, {}});
            Append(SimSession.FieldGuideEntries, entries);
            SimSession.FieldGuideEntries.push_back(EndingEntry(kDebtCrisisEnding));
            break;
        default: SetupNewGameDay(); break;
    }
    // Asked after the switch, so it goes by DayElapsed as the setup of the new day left it, and it
    // applies to endings and debt crises too.
    if (GameValues::HasElapsedDayContentBlock(charData.DayElapsed)) Add({ClientActionType::ContentBlocker, {}, {}, {}, {}});
}

void ActionReplay::SetupNewGameDay() {
    // Stays -1 when the setup picks no event, and then no event start is sent.
    int newDayEvent = -1;
    RunStep(
        [&] {
            std::set<int> eventParts;
            Append(SimSession.FieldGuideEntries,
                   SetupNewDay(data_, charData, SimSession.CharStatusAutoID, SimSession.ActionSelectionRandomer,
                               SimSession.EventSelectionRandomer, eventParts, newDayEvent, {}, {}, &SimSession.ClientActions));
            if (!eventParts.empty()) SimSession.AddDataPart(DATAPART_CSV::Event, eventParts);
        },
        "[Setup New Game Day Failed (Day {0})] {1}", charData.DayElapsed);
    if (newDayEvent > 0) SetEventStartClientAction(newDayEvent, 0, charData.CurrentDayPhase == GameDayPhase::OfficeStart, -1);
}

// When the cash does not cover the expenses, GetPayBillActions gives nothing: the expenses stay,
// and the payment is still added, without value updates.
void ActionReplay::ExecutePayBill() {
    std::vector<ValueUpdate> updates;
    for (const SystemAction& action : GetPayBillActions(charData)) {
        if (const auto* changes = std::get_if<std::vector<ValueUpdate>>(&action.ObjectValue)) Append(updates, *changes);
        // Clearing is done on the spot, while the cash change waits for Execute. The amount was
        // fixed when the actions were made, so clearing first does not alter it.
        if (action.Type == SystemActionType::ClearAllExpenses) ClearCharExpenses(charData);
    }
    ClientAction payment;
    payment.Type = ClientActionType::BillPayment;
    RunStep([&] { Execute({{SystemActionType::ValueUpdate, updates}}, &payment); }, "Exceute PayBill Actions failed] {0}");
    Add(std::move(payment));
}

PCRStatusEnum ActionReplay::AutoPayBill(std::vector<ValuePair>& fgEntries, std::vector<int>& endings) {
    int64_t total = 0;
    for (const ValuePair& expense : charData.Expenses) total += expense.Value;
    // Expenses of 700 and 400 against a cash of 1000 fail and leave the bill as it is. A cash of
    // exactly 1100 pays it.
    if (charData.Cash() < total) return PCRStatusEnum::Fail;
    ExecutePayBill();
    return EndingCheck(data_, charData, fgEntries, endings);
}

void ActionReplay::PaymentBailOutAction() {
    // Cleared first, so that the ending check in StartNewDay sees a character without open
    // expenses.
    ClearCharExpenses(charData);
    StartNewDay();
}

void ActionReplay::LeaveDebtCrisis() {
    if (charData.CurrentDayPhase == GameDayPhase::DebtCrisis && charData.Expenses.empty()) StartNewDay();
}

}  // namespace sorvane
