/*
 * Keeps the rows of status icons, the notices that cross a fighter, and the tabs of waiting
 * teammates. An icon is created hidden by AddStatusEffectIcon, which returns a number as its
 * handle; ActivateIcon lets it into the row, and TerminateStatusIconEnd gives it back to the pool.
 * RearrangeIcons decides after both steps which icons fit. The tabs are not updated in place:
 * UpdateTeamOrder clears them and builds them again from the given order.
 */
#include <algorithm>

#include "assets/SpriteMaster.h"
#include "assets/UISoundPlayer.h"
#include "battle/BattleModule.h"
#include "engine/FadeGroup.h"
#include "engine/Image.h"
#include "engine/Label.h"
#include "engine/SceneObject.h"
#include "engine/Sequence.h"
#include "engine/UIElement.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "layouts/Battle/Battle.h"
#include "layouts/UIPrefabs/StatusIcon.h"
#include "layouts/UIPrefabs/TeammateTab.h"
#include "model/BattleSFX.h"
#include "screens/battle/BattleFxModule.h"
#include "screens/battle/BattleSceneUI.h"
#include "screens/battle/DamageDisplay.h"
#include "ui/UIFunction.h"
#include "ui/UIObjectPool.h"

// What fighters carry, and who waits behind them.

namespace sorvane {

using layouts::Battle::Battle, layouts::UIPrefabs::StatusIcon, layouts::UIPrefabs::TeammateTab;

namespace {

// A row has seven places, and the overflow counter takes one of them when it is needed.
constexpr int kIconsInRow = 7, kTeammates = 3;
constexpr float TeamOrderAnimTime = 0.5f;
// The step from one teammate to the next. Place 2 of the player's team is 252 above place 0, and
// the opponent's is 252 below.
constexpr Vector2 PlayerTeamOffset{0, 126}, OpponentTeamOffset{0, -126};

}  // namespace

// ---- Status icons

Color BattleSceneUI::GetStatusNatureColor(StatusEffectNature nature) {
    switch (nature) {
        case StatusEffectNature::Benefitial: return {0.45f, 1, 0.5f, 1};
        case StatusEffectNature::Detrimental: return {1, 0.42f, 0.36f, 1};
        default: return {1, 0.87f, 0.36f, 1};
    }
}

// The icon stays hidden until ActivateIcon, so a status can exist before its notice has been
// shown. The caller has to keep the returned handle, as the later calls find the icon by it.
int BattleSceneUI::AddStatusEffectIcon(bool isPlayerFaction, StatusEffectNature statusNature, int spriteID, int turnRemain) {
    FighterPanel& panel = PanelOf(isPlayerFaction);
    SceneObject& row = panel.Element[Battle::Statuses];
    UIElement& icon = UIObjectPool::GetUIObject(isPlayerFaction ? UIPrefabType::StatusIcon : UIPrefabType::StatusIconOp, row);
    icon.Object().SetSiblingIndex(0);
    icon.Object().SetShown(false);
    // One counter serves both sides, which lets FindIcon search without knowing the side. A reused
    // element gets a new number, so an old handle doesn't find it.
    icon.EntryID = ++StatusIconAutoID;
    icon[StatusIcon::Icon].SetSprite(SpriteMaster::GetBattleStatusIcon(spriteID));
    icon[StatusIcon::Icon].SetColor(GetStatusNatureColor(statusNature));
    icon.On(StatusIcon::Open,
            [this, isPlayerFaction] { isPlayerFaction ? ShowFighter(Battle().CurrentCombatant(true)) : ViewOpponentInfo(); });
    panel.StatusIcons.emplace_back(icon);
    // Finds the icon through StatusIcons, so it has to come after the icon was added there.
    SetStatusIconCount(icon.EntryID, turnRemain);
    return icon.EntryID;
}

// Returns null for an unknown handle and then leaves isPlayer as it was; callers must check the
// result before they use the side.
UIElement* BattleSceneUI::FindIcon(int icon, bool& isPlayer) {
    for (bool side : {false, true})
        for (const Ref<UIElement>& element : PanelOf(side).StatusIcons)
            if (element && element->EntryID == icon) {
                isPlayer = side;
                return element;
            }
    return nullptr;
}

void BattleSceneUI::LogStatusIcons() const {
    for (const FighterPanel& panel : panels_)
        for (const Ref<UIElement>& icon : panel.StatusIcons)
            if (icon) LogInfo("[Icon " + ToText(icon->EntryID) + "] " + icon->Object().Parent()->FullName());
}

// A count of 0 or less hides the label, for a status that has no turns to show. An unknown handle
// is ignored.
void BattleSceneUI::SetStatusIconCount(int icon, int count) {
    bool isPlayer = false;
    UIElement* element = FindIcon(icon, isPlayer);
    if (!element) return;
    (*element)[StatusIcon::Count].SetDrawn(count > 0);
    (*element)[StatusIcon::Count].SetText(ToText(count));
}

void BattleSceneUI::ActivateIcon(int icon) {
    bool isPlayer = false;
    UIElement* element = FindIcon(icon, isPlayer);
    if (!element) return;
    element->ToggleValue = true;  // its time on the display has come
    // Comes before the test of Shown, because it decides whether the icon has a place. One that
    // falls under the overflow counter gets no punch.
    RearrangeIcons(isPlayer);
    // An earlier punch may have left another size, and the new one should start from the normal
    // scale.
    element->Object().SetScale(1);
    if (element->Object().Shown()) StartTween(PunchScale(element->Object(), 0.4f, 0.35f, 4));
}

void BattleSceneUI::TerminateStatusIconEnd(int icon) {
    bool isPlayer = false;
    UIElement* element = FindIcon(icon, isPlayer);
    if (!element) return;
    // AddStatusEffectIcon doesn't clear this flag. If it stayed true on a pooled icon, the next
    // status to use it could appear before its activation.
    element->ToggleValue = false;
    // Leaves the list before the row is arranged again, so that the gone icon isn't counted and a
    // hidden one can take its place.
    std::erase(PanelOf(isPlayer).StatusIcons, element);
    UIObjectPool::Recycle(*element);
    RearrangeIcons(isPlayer);
}

// Counts the activated icons, not those still waiting for their notice. They are shown in the
// order they were added, so the latest ones go under the counter.
void BattleSceneUI::RearrangeIcons(bool isPlayerFaction) {
    FighterPanel& panel = PanelOf(isPlayerFaction);
    std::vector<UIElement*> icons;
    for (const Ref<UIElement>& icon : panel.StatusIcons)
        if (icon && icon->ToggleValue) icons.push_back(icon);
    const int count = static_cast<int>(icons.size());
    // Seven icons fill the row without a counter. With eight, six are shown and the counter reads
    // +2.
    const int shown = count > kIconsInRow ? kIconsInRow - 1 : count;
    for (int i = 0; i < count; ++i) icons[i]->Object().SetShown(i < shown);
    UIElement& overflow = panel.Element[Battle::Overflow];
    overflow[Battle::Count].SetText("+" + ToText(count - shown));
    overflow.Object().SetShown(count > shown);
    // One past the last child, which puts the counter behind its siblings.
    overflow.Object().SetSiblingIndex(overflow.Object().Parent()->ChildCount());
}

// ---- Notices

void BattleSceneUI::ShowStatusGainNotice(bool isPlayerFaction, const std::string& statusName, StatusEffectNature nature, Done onEnd) {
    UISoundPlayer::PlayBattleSFX(nature == StatusEffectNature::Benefitial    ? BattleSFX::StatusGood
                                 : nature == StatusEffectNature::Detrimental ? BattleSFX::StatusBad
                                                                             : BattleSFX::StatusNeutral);
    ShowNotice(isPlayerFaction, statusName, nature, true, std::move(onEnd));
}

void BattleSceneUI::ShowStatusLossNotice(bool isPlayerFaction, const std::string& statusName, StatusEffectNature nature, Done onEnd) {
    UISoundPlayer::PlayBattleSFX(BattleSFX::StatusLoss);
    ShowNotice(isPlayerFaction, statusName, nature, false, std::move(onEnd));
}

// Gains rise and losses sink, so a loss starts 110 higher: at 160 instead of 50 for the player, at
// 50 instead of -60 for the opponent. onEnd runs after half a second, while the text is still
// moving, so notices in a row overlap in time.
void BattleSceneUI::ShowNotice(bool isPlayerFaction, const std::string& statusName, StatusEffectNature nature, bool isGain, Done onEnd) {
    // They cross the fighter, and leave the panels free.
    const float line = (isPlayerFaction ? 50.0f : -60.0f) + (isGain ? 0 : 110);
    DamageDisplay& notice = BattleFxModule::Instance->GetDisplayDisplay(!isPlayerFaction);
    const Vector2 place = notice.Object().AnchoredPosition();
    // Has to be done before SetStatusNotice, which reads the position as the start of its
    // movement.
    notice.Object().SetAnchoredPosition({place.x, place.y + line});
    notice.SetStatusNotice(statusName, GetStatusNatureColor(nature), isGain);
    RunLater(0.5f, std::move(onEnd));
}

// ---- Teammates

void BattleSceneUI::ClearTeammateTabList(FighterPanel& panel) {
    UIFunction::RecycleElements(panel.TeamTabs);
    panel.Element[Battle::Next].SetDrawn(false);
    panel.Element[Battle::Truncated].Object().SetShown(false);
}

// With places -1, 0, 1, 2 and 3, the first is skipped, the next three get tabs, and the last is
// counted in hidden, so the counter reads ...1. The order is sorted in a copy, as the caller's
// list is const.
void BattleSceneUI::UpdateTeamOrder(const std::vector<TeamOrder>& teamOrders, bool isPlayer, bool playerAnimation) {
    FighterPanel& panel = PanelOf(isPlayer);
    const Vector2 offset = isPlayer ? PlayerTeamOffset : OpponentTeamOffset;
    ClearTeammateTabList(panel);
    std::vector<TeamOrder> orders = teamOrders;
    std::ranges::stable_sort(orders, {}, &TeamOrder::Current);
    int alive = 0, hidden = 0;
    for (const TeamOrder& order : orders) {
        if (order.Current < 0) continue;
        if (order.Current >= kTeammates) {
            ++hidden;
            continue;
        }
        // Counts the living among the visible tabs. If they are all dead, the marker of the next
        // fighter stays away.
        alive += !order.IsDead;
        UIElement& tab = UIObjectPool::GetUIObject(UIPrefabType::TeammateTab, panel.Element[Battle::Team]);
        SetupTeammateTab(tab, order.CombatantID, order.IsDead);
        panel.TeamTabs.emplace_back(tab);
        SceneObject& moving = tab[TeammateTab::Body];
        const Vector2 place{offset.x * static_cast<float>(order.Current), offset.y * static_cast<float>(order.Current)};
        moving.SetAnchoredPosition(place);
        // A tab from the pool may still be transparent from an earlier fade.
        tab[TeammateTab::Fade].SetAlpha(1);
        if (!playerAnimation) continue;
        // A teammate who moved up one place slides in from the old one. From place 3 to 2 it fades
        // in instead, because place 3 had no tab to slide from.
        if (order.Previous == order.Current + 1 && order.Previous < kTeammates) {
            moving.SetAnchoredPosition({place.x + offset.x, place.y + offset.y});
            StartTween(MoveAnchoredTo(moving, place, TeamOrderAnimTime));
        } else {
            tab[TeammateTab::Fade].SetAlpha(0);
            StartTween(FadeTo(tab[TeammateTab::Fade], 1, TeamOrderAnimTime));
        }
    }
    // After the tabs have moved.
    RunLater(playerAnimation ? TeamOrderAnimTime : 0, [=, this] {
        // Looks at the panel again, as the tabs may have been cleared during the wait; the marker
        // and counter then stay hidden.
        const FighterPanel& shown = PanelOf(isPlayer);
        if (shown.TeamTabs.empty()) return;
        shown.Element[Battle::Next].SetDrawn(alive > 0);
        UIElement& truncated = shown.Element[Battle::Truncated];
        truncated[Battle::Count].SetText("..." + ToText(hidden));
        truncated.Object().SetShown(hidden > 0);
    });
}

// The ID must belong to a combatant of the battle, since the result is used without a test. The
// tap looks the fighter up anew from the tab's EntryID, and does nothing if there is none by then.
void BattleSceneUI::SetupTeammateTab(UIElement& tab, int combatantID, bool isDead) {
    const CombatantRuntime& fighter = *Battle().GetCombatant(combatantID);
    tab.EntryID = combatantID;
    SpriteMaster::GetCharacterSprite(tab[TeammateTab::Portrait], fighter.CharacterSpriteID, CharSpriteType::Thumbnail);
    tab[TeammateTab::Portrait].SetColor(isDead ? Color{0.5f, 0.5f, 0.5f, 1} : Color{1, 1, 1, 1});
    tab.On(TeammateTab::Open, [this](UIElement& tapped) {
        if (CombatantRuntime* teammate = Battle().GetCombatant(tapped.EntryID)) ShowFighter(*teammate);
    });
}

}  // namespace sorvane
