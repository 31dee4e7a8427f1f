/*
 * Shows the state of both fighters on their panels. The Init methods write the names and, through
 * SetHPMP, place the bars without a slide. The Update methods slide the bars to new values, and
 * the signed change they get back decides which numbers and effects follow, and when. BindBars
 * ties the slides to ShowBar, so it has to run before a slide can be seen. The pattern icons carry
 * the ID of the strike they were loaded for, and UpdateSkillPatternState recolors an icon while
 * that ID still matches.
 */
#include <algorithm>

#include "assets/SpriteMaster.h"
#include "battle/BattleModule.h"
#include "battle/strikes/SpecialStrikeRuntime.h"
#include "engine/ClipPlayer.h"
#include "engine/FadeGroup.h"
#include "engine/Image.h"
#include "engine/Label.h"
#include "engine/SceneObject.h"
#include "engine/Sequence.h"
#include "engine/UIElement.h"
#include "foundation/NumberText.h"
#include "foundation/Rounding.h"
#include "layouts/Battle/Battle.h"
#include "layouts/Battle/Pattern.h"
#include "screens/battle/BattleFxModule.h"
#include "screens/battle/BattleSceneUI.h"
#include "screens/battle/DamageDisplay.h"
#include "screens/battle/OpponentSpriteController.h"
#include "ui/UIFunction.h"

// The panels of the fighters on stage: bars, numbers, and the patterns of their special strikes.

namespace sorvane {

using layouts::Battle::Battle, layouts::Battle::Pattern;

namespace {

// The delays are seconds for RunLater. They keep a mana number or effect from covering the health
// one that starts in the same update.
constexpr float kSlide = 1, MPUpdateDelay = 0.6f, kNumberDelay = 0.5f, kArrival = 0.5f;
constexpr int kStars = 5;

constexpr Color StrikeComboFill{1, 0.82f, 0.3f, 1}, StrikeBlocked{0.62f, 0.24f, 0.22f, 1}, StrikeComboEmpty{1, 1, 1, 0.22f};
// Starts and ends in white, so the portrait is left with its own colors. Over the 0.2 seconds of a
// hit, full red is reached after 0.08.
const Gradient RedBlink{{{0, {1, 1, 1, 1}}, {0.4f, {1, 0.25f, 0.2f, 1}}, {1, {1, 1, 1, 1}}}};

struct Bar {
    Slot<Label> Number;
    Slot<Image> Filling;
};
constexpr Bar kHealth{Battle::Health, Battle::HealthBar}, kMana{Battle::Mana, Battle::ManaBar};

bool IsManaKind(DamageType type) { return type == DamageType::ManaChange || type == DamageType::ManaRecovery; }

// A change of both comes under one kind. Each of its numbers is shown as what it is.
DamageType HealthKind(DamageType type) { return type == DamageType::ManaChange ? DamageType::SStrike : type; }
// Mana kinds and HideNumberPopup pass through; for other kinds the sign decides. A strike that
// takes 20 mana gives ManaChange, one that returns 20 gives ManaRecovery. A change of 0 gets here
// only with a mana kind, because the callers test for that first.
DamageType ManaKind(DamageType type, float change) {
    if (IsManaKind(type) || type == DamageType::HideNumberPopup) return type;
    return change < 0 ? DamageType::ManaChange : DamageType::ManaRecovery;
}

// The number is rounded down, and a cap of 0 gives an empty bar instead of a division by zero.
// With 1 of 100 the number reads 1 while the bar is empty, since 0.01 is under the limit; 3 of 100
// fills 0.03.
void ShowBar(const UIElement& panel, const Bar& bar, float value, int cap) {
    panel[bar.Number].SetText(ToText(FloorToInt(value)));
    const float part = cap > 0 ? value / static_cast<float>(cap) : 0;
    panel[bar.Filling].SetFill(part < 0.02f ? 0 : part);  // less would stick out of the round end
}

}  // namespace

// ---- Bars

void BattleSceneUI::BindBars(FighterPanel& panel, int firstID) {
    // A panel takes two IDs in a row, so the firstID of another panel has to be at least two away.
    panel.HP.ValueID = firstID;
    panel.MP.ValueID = firstID + 1;
    // The scene may go while a bar slides.
    panel.HP.ResultUpdate = [&panel](float value) {
        if (panel.Element) ShowBar(*panel.Element, kHealth, value, panel.HPCap);
    };
    panel.MP.ResultUpdate = [&panel](float value) {
        if (panel.Element) ShowBar(*panel.Element, kMana, value, panel.MPCap);
    };
}

// The stats come in the order health cap, health, mana cap, mana. Current and Target get the same
// value, so there is no distance left to slide. The caps are set before ShowBar, which divides by
// them.
void BattleSceneUI::SetHPMP(FighterPanel& panel, const Stats& stats) {
    panel.HPCap = FloorToInt(stats[0]);
    panel.MPCap = FloorToInt(stats[2]);
    panel.HP.Current = panel.HP.Target = stats[1];
    panel.MP.Current = panel.MP.Target = stats[3];
    ShowBar(*panel.Element, kHealth, stats[1], panel.HPCap);
    ShowBar(*panel.Element, kMana, stats[3], panel.MPCap);
}

// Changes the cap and the health together and without a slide, so no number or effect appears.
// Mana stays as it is.
void BattleSceneUI::SetPlayerHPCap(float newHPCap, float hpCurrent) {
    FighterPanel& panel = PanelOf(true);
    panel.HPCap = FloorToInt(newHPCap);
    panel.HP.Current = panel.HP.Target = hpCurrent;
    ShowBar(*panel.Element, kHealth, hpCurrent, panel.HPCap);
}

void BattleSceneUI::InitPlayerInfo(const CombatantRuntime& combatant, const Stats& stats) {
    FighterPanel& panel = PanelOf(true);
    panel.Element[Battle::Name].SetText(combatant.DisplayName);
    SpriteMaster::GetCharacterSprite(panel.Element[Battle::Portrait], combatant.CharacterSpriteID, CharSpriteType::MainCharThumbnail);
    SetHPMP(panel, stats);
}

void BattleSceneUI::InitOpponentInfo(const CombatantRuntime& combatant, const Stats& stats) {
    FighterPanel& panel = PanelOf(false);
    panel.Element[Battle::Name].SetText(combatant.DisplayName);
    panel.Element[Battle::Title].SetText(combatant.Title);
    // A grade is rounded down and kept within 0 to 5: 3.5 lights three stars, 7 lights five.
    UIFunction::SetStarPanel(panel.Element[Battle::Stars], std::clamp(FloorToInt(combatant.StarGrade), 0, kStars), kStars);
    // OpponentInfoPanelExit leaves the panel faded out. Without this the next opponent's panel
    // would stay invisible.
    panel.Element[Battle::Fade].SetAlpha(1);
    panel.Element[Battle::Moves].Play("PanelEntry");
    SetHPMP(panel, stats);
}

void BattleSceneUI::OpponentInfoPanelExit() { StartTween(FadeTo(PanelOf(false).Element[Battle::Fade], 0, 0.4f)); }

// Health comes first and mana follows. For a change of -10 health and -20 mana under ManaChange,
// the health number appears at once as SStrike, and the mana number half a second later as
// ManaChange.
void BattleSceneUI::UpdatePlayerHPMPDelta(float hpValue, float mpValue, DamageType damageType) {
    FighterPanel& panel = PanelOf(true);
    const float HPDelta = panel.HP.SlideNewValue(hpValue, kSlide), MPDelta = panel.MP.SlideNewValue(mpValue, kSlide);
    BattleFxModule& fx = *BattleFxModule::Instance;
    if (HPDelta < 0) fx.PlayerDamageFx();
    float delay = 0;
    // The kind alone is enough: a recovery at full health changes nothing, but still plays its
    // effect. The mana effect then waits 0.6 seconds, so that the two don't play over each other.
    if (HPDelta > 0 || damageType == DamageType::HPRecovery) {
        fx.PlayerHPRecoveryFx();
        delay = MPUpdateDelay;
    }
    if (MPDelta > 0 || damageType == DamageType::ManaRecovery) RunLater(delay, [] { BattleFxModule::Instance->PlayerMPRecoveryFx(); });

    // Mana counts as changed if its value moved or if the kind says so. A mana recovery at full
    // mana therefore still gets its number, a 0.
    const bool changesMana = MPDelta != 0 || IsManaKind(damageType);
    // A health change of 0 is shown too, unless the update is about mana. This is how a hit that
    // does no damage gets its 0.
    if (HPDelta != 0 || !changesMana) {
        PlayerDamageText(HPDelta, HealthKind(damageType));
        if (HPDelta < 0 && damageType != DamageType::None) {
            Image& portrait = panel.Element[Battle::Portrait];
            // A second hit can come while the portrait is still red. The running blink is stopped
            // and white restored, so that two tweens don't work on the same color.
            portrait.Object().StopTweens();
            portrait.SetColor({1, 1, 1, 1});
            StartTween(ColorAlong(portrait, RedBlink, 0.2f));
        }
    }
    if (changesMana && damageType != DamageType::HideNumberPopup)
        RunLater(kNumberDelay, [=, this] { PlayerDamageText(MPDelta, ManaKind(damageType, MPDelta)); });
}

void BattleSceneUI::PlayerDamageText(float damage, DamageType damageType) {
    // The flag asks for the opponent's side, as in ShowNotice, so false is the player's. The 0.5
    // halves how far the number flies sideways.
    BattleFxModule::Instance->GetDisplayDisplay(false).SetDamageDisplay(damage, damageType, 0.5f);
}

// Like the player's update, but the numbers go through OpponentSpriteController. What concerns
// mana waits 0.6 seconds if something about health was shown before it, and otherwise just for the
// fighter's arrival.
void BattleSceneUI::UpdateOpponentHPMPDelta(float hpValue, float mpValue, DamageType damageType) {
    FighterPanel& panel = PanelOf(false);
    const float HPDelta = panel.HP.SlideNewValue(hpValue, kSlide), MPDelta = panel.MP.SlideNewValue(mpValue, kSlide);
    const bool changesMana = MPDelta != 0 || IsManaKind(damageType);
    const auto show = [](float change, DamageType kind) { OpponentSpriteController::Instance->PlayHPMPChange(change, kind, false); };
    const float arrival = OpponentSpriteController::Instance->IsEntering() ? kArrival : 0;  // no number flies in an empty ring
    // Decides the delay of what comes after it. With -30 health and +10 mana, the mana number and
    // its effect both come at 0.6 seconds; with mana alone they come at once, or after 0.5 seconds
    // if the opponent is still entering.
    bool shown = false;
    if (HPDelta != 0 || !changesMana) {
        show(HPDelta, HealthKind(damageType));
        shown = true;
    }
    if (changesMana) RunLater(shown ? MPUpdateDelay : arrival, [=] { show(MPDelta, ManaKind(damageType, MPDelta)); });
    if (HPDelta > 0 || damageType == DamageType::HPRecovery) {
        BattleFxModule::Instance->OpponentHPRecoveryFx();
        shown = true;
    }
    if (MPDelta > 0 || damageType == DamageType::ManaRecovery)
        RunLater(shown ? MPUpdateDelay : arrival, [] { BattleFxModule::Instance->OpponentMPRecoveryFx(); });
}

void BattleSceneUI::PlayerEvadeBlink() {
    const UIElement& panel = *PanelOf(true).Element;
    // A clip stopped halfway may leave the panel partly transparent, so alpha goes back to 1
    // before the clip starts again.
    panel[Battle::Moves].Stop();
    panel[Battle::Fade].SetAlpha(1);
    panel[Battle::Moves].Play("Panel");
}

// ---- Patterns

void BattleSceneUI::LoadExistingSStrikePatterns(CombatantRuntime& combatant) {
    const Slots<UIElement>& icons = PanelOf(combatant.IsPlayerFaction).Element[Battle::Patterns];
    for (int i = 0; i < icons.Count(); ++i) {
        // An icon without a strike, or whose strike has no pattern at present, is hidden and keeps
        // its old EntryID.
        const bool hasStrike = i < static_cast<int>(combatant.SpecialStrikes.size()) && combatant.SpecialStrikes[i]->CurrentStrikePattern;
        icons[i].Object().SetShown(hasStrike);
        if (!hasStrike) continue;
        const SpecialStrikeRuntime& strike = *combatant.SpecialStrikes[i];
        SetActiveSkillPatternDisplay(icons[i], strike.SpecialStrikeID, strike.CurrentStrikePattern->Combination);
        // Keeps the ID and not the combatant, who may be gone by the time of the tap. The lookup
        // then gives null and the tap does nothing.
        icons[i].On(Pattern::ViewFighter, [this, ID = combatant.CombatantID] {
            if (CombatantRuntime* fighter = Battle().GetCombatant(ID)) ShowFighter(*fighter);
        });
    }
}

// The EntryID set here is what UpdateSkillPatternState compares with. The icon starts in its full
// colors, as if open and affordable, until that method next runs.
void BattleSceneUI::SetActiveSkillPatternDisplay(UIElement& icon, int activeSkillID, const std::vector<int>& matrixCombination) {
    icon.EntryID = activeSkillID;
    SetSkillPatternColors(icon, matrixCombination, true, true);
    icon[Pattern::Flash].SetShown(false);
    icon[Pattern::Cells].SetShown(true);
}

void BattleSceneUI::UpdateSkillPatternState(const CombatantRuntime& combatant) {
    const Slots<UIElement>& icons = PanelOf(combatant.IsPlayerFaction).Element[Battle::Patterns];
    const MatrixState side = combatant.IsPlayerFaction ? MatrixState::Player : MatrixState::Enemy;
    for (size_t i = 0; i < combatant.SpecialStrikes.size() && i < static_cast<size_t>(icons.Count()); ++i) {
        const SpecialStrikeRuntime& strike = *combatant.SpecialStrikes[i];
        UIElement& icon = icons[static_cast<int>(i)];
        // While the next fighter enters, the icons are still those of the one before.
        if (icon.EntryID != strike.SpecialStrikeID || !strike.CurrentStrikePattern) return;
        const std::vector<int>& combo = strike.CurrentStrikePattern->Combination;
        // Mana equal to the cost is enough. A strike ban or a board that no longer allows the
        // combination turns the pattern to the blocked color.
        SetSkillPatternColors(icon, combo, combatant.ManaCurrent >= strike.ManaCost,
                              !combatant.HasStrikeBan() && Battle().IsSStrikeAvaliable(combo, side));
    }
}

// The combination holds cell numbers from 0 to 8. For {0, 4, 8}, open but without enough mana,
// cells 0, 4 and 8 are gold at alpha 0.5 and the other six white at 0.11. Missing mana dims and a
// closed pattern changes the hue, so both can be seen together.
void BattleSceneUI::SetSkillPatternColors(UIElement& icon, std::span<const int> combo, bool hasMana, bool isOpen) {
    for (int i = 0; i < 9; ++i) {
        const bool isPart = std::ranges::find(combo, i) != combo.end();
        Color color = !isPart ? StrikeComboEmpty : isOpen ? StrikeComboFill : StrikeBlocked;
        if (!hasMana) color.a /= 2;
        icon.Images[i].SetColor(color);
    }
}

void BattleSceneUI::ToggleSkillPatternFlash(int slotID, bool status) {
    const Slots<UIElement>& icons = PanelOf(true).Element[Battle::Patterns];
    if (slotID < icons.Count()) icons[slotID][Pattern::Flash].SetShown(status);
}

void BattleSceneUI::ToggleAllSkillPatternFlash(bool toggleOn) {
    for (const FighterPanel& panel : panels_)
        for (const Ref<UIElement>& icon : panel.Element[Battle::Patterns].All()) icon[Pattern::Flash].SetShown(toggleOn);
}

void BattleSceneUI::ToggleHPBarTutorialBlinkLoop(bool toggleOn) {
    for (const FighterPanel& panel : panels_) panel.Element[Battle::HealthBlink].SetShown(toggleOn);
}
void BattleSceneUI::ToggleMPBarTutorialBlinkLoop(bool toggleOn) {
    for (const FighterPanel& panel : panels_) panel.Element[Battle::ManaBlink].SetShown(toggleOn);
}
// These two take index 1 as the player's panel, so they depend on the order of panels_. They
// return the blink objects, which the tutorial toggles show and hide.
SceneObject& BattleSceneUI::GetPlayerHPBarTransform() const { return panels_[1].Element[Battle::HealthBlink]; }
SceneObject& BattleSceneUI::GetPlayerMPBarTransform() const { return panels_[1].Element[Battle::ManaBlink]; }

}  // namespace sorvane
