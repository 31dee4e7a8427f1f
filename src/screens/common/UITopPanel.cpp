/*
 * Runs the bar at the top of the screen with its counters, date, combat round and drop-down menu.
 * SetTopPanelMode stores the mode and ShowMode applies the matching row of RowOf to the parts of
 * the bar. The counters share valueDisplays_: Set writes a value at once, SlideTo gives a new
 * target, and OnStep moves the shown value towards it and draws it with ShowCounter. While the bar
 * is in sight, OnStep also fetches the stamina from time to time. Markers on the menu entries add
 * up to one red dot on the folded menu.
 */
#include "screens/common/UITopPanel.h"

#include <algorithm>
#include <cmath>
#include <initializer_list>
#include <optional>
#include <utility>

#include "assets/UISoundPlayer.h"
#include "engine/Animator.h"
#include "engine/Button.h"
#include "engine/Canvas.h"
#include "engine/Engine.h"
#include "engine/Image.h"
#include "engine/Label.h"
#include "engine/SceneObject.h"
#include "engine/Sequence.h"
#include "engine/UIElement.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "game/GameManagerAdverts.h"
#include "game/GameManagerStamina.h"
#include "layouts/Common/MenuEntry.h"
#include "layouts/Common/TopPanel.h"
#include "model/GameValues.h"
#include "model/SinglePlayerData.h"
#include "screens/common/UIStaminaRestoration.h"
#include "server/client/ClientData.h"
#include "server/client/NetworkManager.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/UINotification.h"
#include "ui/ValueSlider.h"

namespace sorvane {

using layouts::Common::MenuEntry, layouts::Common::TopPanel;

namespace {

// Seconds between two looks at the stamina. The first wait may be longer, as
// SetStaminaDiamondInstant sets it.
constexpr float kStaminaPoll = 2;
constexpr float kCombatRoundSize = 1.8f, kCombatInkSize = 1.4f, kRoundChangeAnimTime = 0.3f;
constexpr int kCoins = 6;

// Which parts of the bar a mode shows; none leaves a part as it is.
struct ModeRow {
    std::optional<bool> Name, Date;
    bool MoneyAndExp;
    bool Round;
    std::optional<bool> CapitalAndSoul;
    bool ExPoints;
    const char* Trigger;
};

// The values stand in the order of ModeRow's fields. System panels leave name, date, capital and
// soul as the mode before them had set them, so that the bar still suits the page underneath.
ModeRow RowOf(TopPanelMode mode) {
    switch (mode) {
        case TopPanelMode::CharGeneral: return {false, true, true, false, false, false, "DefaultMode"};
        case TopPanelMode::CharCombat: return {false, true, false, true, false, false, "CombatMode"};
        case TopPanelMode::SystemPanels: return {{}, {}, false, false, {}, false, "ReturnMode"};
        case TopPanelMode::GuildMode: return {true, false, false, false, true, true, "DefaultMode"};
        default: return {true, false, false, false, false, false, "DefaultMode"};
    }
}

}  // namespace

void UITopPanel::OnSceneLoad() {
    Layer = UILayer::TopPanelDropDown;
    TopBar = *this;
    Dropdown().On(TopPanel::Open, [this] {
        UISoundPlayer::Play(UISound::TopPanelDropdownExpand);
        ToFront();
        Dropdown_Expand();
    });
    Dropdown().On(TopPanel::Fold, [this] {
        UISoundPlayer::Play(UISound::TopPanelDropdownMinimize);
        Dropdown_Minimize();
    });
    Panel[TopPanel::MonthCard].On(TopPanel::TellTimeLeft, [this] { ShowMonthCardStatus(); });
    // The bar stays out of sight until a page asks for a mode.
    SetTopPanelMode(TopPanelMode::Hide);
}

// ---- modes and menu ----

void UITopPanel::SetTopPanelMode(TopPanelMode mode, SystemPanelType systemPanelType, Done returnAction) {
    // A call without an action keeps the earlier one, so a mere change of mode doesn't lose the
    // way back.
    if (returnAction) systemPanelReturnAction_ = std::move(returnAction);
    CurrentMode = mode;
    if (mode == TopPanelMode::SystemPanels) ActiveSystemPanel = systemPanelType;
    ShowPanel(mode != TopPanelMode::Hide);
    // The parts keep their state while the bar is hidden; the next mode decides about them.
    if (mode == TopPanelMode::Hide) return;
    ToFront();  // over the page that asks for it, and under the dialogs that open later
    ShowMode();
}

void UITopPanel::ShowMode() {
    // A copy, because the row may be changed below. Combat normally shows the date and no name,
    // and swapping the two shows the name instead.
    ModeRow row = RowOf(CurrentMode);
    // Who fights without a life of their own, as against a friend, has no date.
    if (CurrentMode == TopPanelMode::CharCombat && SinglePlayerData::Instance && !SinglePlayerData::Instance->CharData)
        std::swap(row.Name, row.Date);
    // An empty optional leaves the part untouched, which is different from hiding it.
    const auto show = [](SceneObject& part, std::optional<bool> shown) {
        if (shown) part.SetShown(*shown);
    };
    show(Panel[TopPanel::NamePlate], row.Name);
    show(Panel[TopPanel::Date].Object(), row.Date);
    show(Panel[TopPanel::MoneyPlate], row.MoneyAndExp);
    show(Panel[TopPanel::ExpPlate], row.MoneyAndExp);
    show(Panel[TopPanel::RoundPlate], row.Round);
    show(Panel[TopPanel::CapitalPlate], row.CapitalAndSoul);
    show(Panel[TopPanel::SoulPlate], row.CapitalAndSoul);
    show(Panel[TopPanel::ExPointsPlate], row.ExPoints);
    // None of the rows uses the trigger "Expand", so a change of mode also marks the menu as
    // closed.
    Trigger(row.Trigger);
    UpdateMonthCard();
}

UIElement& UITopPanel::Dropdown() const { return Panel[TopPanel::Menu]; }

// The flag is derived from the trigger, so the menu's animations have to be started through here
// for the flag to stay right. It changes even when there is no animator.
void UITopPanel::Trigger(const char* trigger) {
    isMenuOpen_ = std::string_view(trigger) == "Expand";
    if (auto* animator = Dropdown().Object().Get<Animator>()) animator->Trigger(trigger);
}

void UITopPanel::ForceSetReturnButton(SystemPanelType currentPanel) {
    ActiveSystemPanel = currentPanel;
    Dropdown_ReturnMode();
}

void UITopPanel::SetSortingLayer(int layer) { Object().Get<Canvas>()->SetOrder(layer); }

// An open menu uses up the request to close: it folds and the answer is no. With the menu folded,
// the next request is granted.
bool UITopPanel::CanBeClosePage() {
    if (!IsDropDownPanelOpen()) return true;
    UISoundPlayer::Play(UISound::TopPanelDropdownMinimize);
    Dropdown_Minimize();
    return false;
}

void UITopPanel::ForceCloseDropDownMenu() { Dropdown_DefaultMode(); }

// The end of the expanding animation arrives here by its name and releases the action that waited
// for it. Other names go on to the base class.
bool UITopPanel::OnCall(std::string_view operation, int argument) {
    if (operation != "OnExpandAnimEnd") return UIControl::OnCall(operation, argument);
    RunOnce(onDropDownMenuExpand_);
    return true;
}

// ---- counters ----

void UITopPanel::Set(Counter counter, int value) {
    // The current value and the target become equal and t becomes 0, which also ends a slide that
    // is still running.
    valueDisplays_[counter] = {static_cast<double>(value), value, 0};
    ShowCounter(counter);
}

void UITopPanel::SlideTo(Counter counter, int value) {
    ValueDisplayEntry& entry = valueDisplays_[counter];
    // Compared with the target and not with the value in sight, so that the same number coming
    // again, as from the regular look at the stamina, doesn't restart a slide.
    if (entry.Target == value) return;
    // Must be worked out before the target is overwritten. Only a gain sends icons flying, and
    // only for diamonds, money and experience.
    const bool isGain = value > entry.Target;
    entry.Target = value;
    entry.t = 1;
    if (!isGain) return;
    if (counter == Diamonds) FlyTo(Panel[TopPanel::DiamondsPlate]);
    if (counter == Money) FlyTo(Panel[TopPanel::MoneyPlate]);
    if (counter == Exp) FlyTo(Panel[TopPanel::ExpPlate]);
}

void UITopPanel::ShowCounter(Counter counter) {
    // Indexed by Counter, so the order here has to follow that enum.
    static constexpr Slot<Label> labels[] = {TopPanel::Stamina, TopPanel::Diamonds, TopPanel::Money,   TopPanel::Exp,
                                             TopPanel::Capital, TopPanel::Soul,     TopPanel::ExPoints};
    const double value = valueDisplays_[counter].Current;
    // During a slide the value lies between whole numbers, so it is rounded for the text.
    std::string text = ToText(static_cast<int64_t>(std::llround(value)));
    if (counter == Stamina) {
        text += "/" + ToText(staminaCap_);
        // The cap is a divisor here, which is why the functions that set it keep zero out. Stamina
        // may exceed the cap: 130 of 100 is written like that, with the bar just full.
        Panel[TopPanel::StaminaFill].SetFill(static_cast<float>(std::clamp(value / staminaCap_, 0.0, 1.0)));
    }
    Panel[labels[counter]].SetText(std::move(text));
}

void UITopPanel::OnStep(float seconds) {
    for (int i = 0; i < static_cast<int>(valueDisplays_.size()); ++i) {
        ValueDisplayEntry& entry = valueDisplays_[i];
        // An entry with t at 0 is at rest and costs no redrawing.
        if (entry.t <= 0) continue;
        entry.Current = EaseTowards(entry.Current, entry.Target, entry.t, seconds);
        ShowCounter(static_cast<Counter>(i));
    }
    // The countdown runs only while the bar is shown, because the second condition isn't evaluated
    // otherwise.
    if (IsPanelShown() && (tRefresh_ -= seconds) <= 0) RefreshStamina();
}

// Sends copies of the plate's icon out in a ring and back to it. Nothing happens if the plate has
// no icon or isn't visible.
void UITopPanel::FlyTo(SceneObject& tab) {
    SceneObject* icon = tab.Child("Icon");
    if (!icon || !tab.ShownInTree()) return;
    for (int i = 0; i < kCoins; ++i) {
        SceneObject& coin = icon->CopyOnto(Panel->Object());
        // Read before the copy is moved to the middle, since this is where it has to return.
        const Vector3 end = coin.LocalPosition();
        // Six copies stand 60 degrees apart on a circle of radius 130: the first at (130, 0), the
        // second at about (65, 113).
        const float angle = 6.2832f * static_cast<float>(i) / kCoins;
        const Vector3 start{130 * std::cos(angle), 130 * std::sin(angle), 0};
        coin.SetLocalPosition({0, 0, 0});
        coin.SetScale(0.4f);
        StartSequence()
            .Append(MoveTo(coin, start, 0.22f))
            .Join(ScaleTo(coin, 1, 0.22f))
            .Append(MoveTo(coin, end, 0.4f).Delay(0.05f * static_cast<float>(i)).Ease(Easing::SineIn))
            .OnComplete([coin = Ref(coin)] {
                // The copy may be gone by the time its flight ends, so the reference is checked
                // first.
                if (coin) coin->Destroy();
            });
    }
    // The first copy is back after 0.22 + 0.4 = 0.62 seconds, and the icon jumps just after that.
    StartSequence().AppendPause(0.65f).Append(PunchScale(*icon, 0.35f, 0.5f));
}

// Puts stamina and diamonds in place without a slide. The cap has to be stored before Set, which
// draws the stamina with it. A cap of 0 is logged and replaced by 1, because ShowCounter divides
// by it.
void UITopPanel::SetStaminaDiamondInstant(int stamina, int staminaCap, int staminaInterval, int diamonds) {
    if (staminaCap == 0) LogError("Stamina Cap input is 0");
    staminaCap_ = std::max(staminaCap, 1);
    // An interval of 5 puts off the next look at the stamina by 300 seconds. After that
    // RefreshStamina sets its own short interval.
    tRefresh_ = static_cast<float>(staminaInterval) * 60;
    Set(Stamina, stamina);
    Set(Diamonds, diamonds);
}

void UITopPanel::SetMoneyExpInstant(int money, int exp) {
    Set(Money, money);
    Set(Exp, exp);
}

void UITopPanel::SetCapitalSoulExPointInstant(int capital, int soul, int exPoints) {
    Set(Capital, capital);
    Set(Soul, soul);
    Set(ExPoints, exPoints);
}

void UITopPanel::UpdateStaminaTargetValue(int newValue) { SlideTo(Stamina, newValue); }
void UITopPanel::UpdateDiamondTargetValue(int newValue) { SlideTo(Diamonds, newValue); }
void UITopPanel::UpdateMoneyTargetValue(int newValue) { SlideTo(Money, newValue); }
void UITopPanel::UpdateExpTargetValue(int newValue) { SlideTo(Exp, newValue); }
void UITopPanel::UpdateCapitalTargetValue(int newValue) { SlideTo(Capital, newValue); }
void UITopPanel::UpdateSoulTargetValue(int newValue) { SlideTo(Soul, newValue); }
void UITopPanel::UpdateExPointsTargetValue(int newValue) { SlideTo(ExPoints, newValue); }

void UITopPanel::UpdateDiamondTargetValue() {
    const dbPlayerInfo& player = Server().playerInfo;
    // The two balances are shown as one number: 30 and 70 appear as 100.
    UpdateDiamondTargetValue(player.PLY_FreeGold + player.PLY_Gold);
}

void UITopPanel::UpdateStaminaCap(int newCap) {
    // A cap of zero is ignored and the old one stays.
    if (newCap == 0) return;
    staminaCap_ = newCap;
    ShowCounter(Stamina);
}

void UITopPanel::RefreshStamina() {
    // Reset before anything else, so that without a network the next try also waits, instead of
    // coming at every step.
    tRefresh_ = kStaminaPoll;
    if (!NetworkManager::Instance) return;
    UpdateStaminaTargetValue(GameManagerStamina::GetCurrentStamina());
    const int cap = GameManagerStamina::GetCurrentStaminaMax();
    if (cap == 0) LogError("Stamina Cap input is 0");
    UpdateStaminaCap(std::max(cap, 1));
}

bool UITopPanel::GetStaminaToBeRestored(int& restoreValue) { return UIStaminaRestoration::GetStaminaToBeRestored(restoreValue); }

// ---- who and when ----

void UITopPanel::SetUserName(const std::string& userName) {
    // Switched off so that markup typed into a name appears as plain characters.
    Panel[TopPanel::UserName].SetTags(false);
    Panel[TopPanel::UserName].SetText(userName);
}

void UITopPanel::UpdateGameDate(DateTime gameTime) {
    const UIElement& date = Panel[TopPanel::Date];
    // The year of the start counts as 1, so a game begun in 2020 is in its third year in 2022.
    // Only the calendar year matters, not the day on which the game began.
    const int year = gameTime.Year() - GameValues::GetGameDateStart().Year() + 1;
    date[TopPanel::Year].SetText(Localization::Format("第{0}年", {ToText(year)}));
    date[TopPanel::Month].SetText(Localization::Get("Month_" + ToText(gameTime.Month())));
    date[TopPanel::Day].SetText(Localization::Format("Date_Day", {ToText(gameTime.Day())}));
}

void UITopPanel::UpdateCombatTurn(int turn, bool playAnim, Done onEnd) {
    Label& round = Panel[TopPanel::Round];
    round.SetText(Localization::Format("第{0}回", {ToText(turn)}));
    // Whoever waits goes on at once without the animation, and otherwise after 0.3 + 0.3 + 0.2 =
    // 0.8 seconds.
    if (!playAnim) return Run(std::move(onEnd));
    SceneObject &text = round.Object(), &ink = Panel[TopPanel::Ink].Object();
    StartSequence()
        .Append(ScaleTo(text, kCombatRoundSize, kRoundChangeAnimTime))
        .Join(ScaleTo(ink, kCombatInkSize, kRoundChangeAnimTime))
        .Append(ScaleTo(text, 1, kRoundChangeAnimTime))
        .Join(ScaleTo(ink, 1, kRoundChangeAnimTime))
        .AppendPause(0.2f)
        .OnComplete(std::move(onEnd));
}

void UITopPanel::UpdateMonthCard() {
    UIElement& tab = Panel[TopPanel::MonthCard];
    // In the other modes the remaining time is taken as zero, which hides the card below.
    const bool isHere = CurrentMode == TopPanelMode::Default || CurrentMode == TopPanelMode::SystemPanels;
    const double seconds = isHere && NetworkManager::Instance ? GameManagerAdverts::MonthCardRemainTime() : 0;
    if (seconds > 0)
        tab[TopPanel::TimeLeft].SetText(Localization::Get("TopPanel_MonthCard") + Localization::Get(":") +
                                        GameText::SecondsToTimeStringShort(static_cast<int>(seconds)));
    tab.Object().SetShown(seconds > 0);
}

void UITopPanel::ShowMonthCardStatus() {
    const double seconds = GameManagerAdverts::MonthCardRemainTime();
    // The card may have run out since it was drawn; then the tap only hides it.
    if (seconds <= 0) return Panel[TopPanel::MonthCard].Object().SetShown(false);
    UISoundPlayer::Play(UISound::GeneralButton);
    UINotification::AddNoficationRequest(Localization::Get("TopPanel_MonthCardRemainTime") + Localization::Get("：") +
                                         GameText::SecondsToTimeString(static_cast<int>(seconds)));
}

// ---- what is new behind the menu ----

void UITopPanel::SetMarker(Slot<UIElement> entry, int count) {
    UIElement& tab = Dropdown()[entry];
    // 99 is written as it is, 100 and more as 99+. At zero the old text may stay, as the marker is
    // hidden anyway.
    if (count > 0) tab[MenuEntry::Count].SetText(count < 100 ? ToText(count) : "99+");
    tab[MenuEntry::Marker].SetShown(count > 0);
    // Comes after the marker has changed, since the red dot is worked out from the markers that
    // are shown.
    RefreshMasterRedDot();
}

void UITopPanel::UpdateUnreadMailCount(int count) { SetMarker(TopPanel::Mail, count); }
void UITopPanel::UpdateFieldGuideCount(int count) { SetMarker(TopPanel::FieldGuide, count); }
void UITopPanel::UpdateFriendRequestCount(int count) { SetMarker(TopPanel::Friends, count); }
void UITopPanel::UpdateRankCount(int count) { SetMarker(TopPanel::Ranking, count); }

void UITopPanel::UpdateStoreFreeGacha(bool gachaReady) {
    UIElement& store = Dropdown()[TopPanel::Store];
    // Something free is either there or not, so the store has a sign instead of a number and
    // doesn't go through SetMarker.
    store[MenuEntry::Count].SetText("!");
    store[MenuEntry::Marker].SetShown(gachaReady);
    RefreshMasterRedDot();
}

// On the folded menu. A place in the ranking can wait.
void UITopPanel::RefreshMasterRedDot() {
    constexpr Slot<UIElement> entries[] = {TopPanel::Mail, TopPanel::FieldGuide, TopPanel::Friends, TopPanel::Store};
    // One shown marker is enough. The markers themselves are the only record of what is new; no
    // counts are kept beside them.
    Dropdown()[TopPanel::RedDot].SetShown(
        std::ranges::any_of(entries, [this](Slot<UIElement> entry) { return Dropdown()[entry][MenuEntry::Marker].Shown(); }));
}

// ---- for the guide ----

SceneObject& UITopPanel::GetStaminaBar() const { return Panel[TopPanel::StaminaPlate]; }
SceneObject& UITopPanel::GetDiamondBar() const { return Panel[TopPanel::DiamondsPlate]; }
SceneObject& UITopPanel::GetSystemButton() const { return Dropdown()[TopPanel::MenuButton].Object(); }
SceneObject& UITopPanel::GetGameStoreButton() const { return Dropdown()[TopPanel::Store].Object(); }

}  // namespace sorvane
