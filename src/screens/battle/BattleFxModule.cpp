/*
 * Plays timed lists of battle effects and lends out the number displays. The Add methods queue a
 * list and turn stepping on; OnStep lets each list's clock run, hands due entries to Play, and
 * passes finished lists to EndList. The closing callback then goes to a vanish animation or waits
 * in ended_ for the next step. Play brings together sound, effect, HP and MP changes and sprite
 * movements, so the sprite controllers and BattleSceneUI must exist by the time entries need them.
 */
#include "screens/battle/BattleFxModule.h"

#include <algorithm>

#include "assets/UISoundPlayer.h"
#include "engine/Engine.h"
#include "engine/Image.h"
#include "engine/Layouts.h"
#include "engine/SceneObject.h"
#include "engine/Sequence.h"
#include "engine/UIElement.h"
#include "layouts/Battle/Battle.h"
#include "screens/battle/BattleFx.h"
#include "screens/battle/BattleSceneUI.h"
#include "screens/battle/DamageDisplay.h"
#include "screens/battle/ObjectPool.h"
#include "screens/battle/OpponentSpriteController.h"
#include "screens/battle/PlayerSpriteController.h"
#include "screens/battle/SeedExplosion.h"
#include "tables/Localization.h"

namespace sorvane {

using layouts::Battle::Battle;

namespace {

constexpr float kNumberHeight = 150;  // over the opponent's middle

}  // namespace

UIElement& BattleFxModule::Parts() const { return *Object().Get<UIElement>(); }

void BattleFxModule::OnCreated() {
    Instance = *this;
    Parts()[Battle::Blood].Object().SetShown(false);
    SetStepping(false);
}

// ---- Lists

void BattleFxModule::AddBattleFxEntries(std::vector<BattleFxEntry> entries, CombatantAnimTarget combatantDeathAnim, Done onEnd) {
    Add({.BattleFxEntries = std::move(entries), .CombatantDeathAnim = combatantDeathAnim, .OnEnd = std::move(onEnd)});
}

void BattleFxModule::AddOpponentDeathAnimEvent(Done onEnd) {
    // The hit has no delay, so it plays on the list's first step; the vanishing follows in that
    // same step and takes onEnd with it.
    AddBattleFxEntries({{.BattleFxEnum = BattleFxEnum::hitred2, .ForceEnemyDamageAnim = true}}, CombatantAnimTarget::Opponent,
                       std::move(onEnd));
}

void BattleFxModule::AddPlayerDeathAnimEvent(Done onEnd) {
    // The upper bound is exclusive, hence the + 1 to let hitred3 come up too. Each value from
    // hitred1 to hitred3 can be drawn, so the three must stay next to each other in the enum.
    const BattleFxEnum hit{TheEngine().Random.Next(static_cast<int>(BattleFxEnum::hitred1), static_cast<int>(BattleFxEnum::hitred3) + 1)};
    AddBattleFxEntries({{.BattleFxEnum = hit, .StartDelay = 0.5f, .ForcePlayerDamageAnim = true}}, CombatantAnimTarget::Player,
                       std::move(onEnd));
}

void BattleFxModule::AddAvatarFx(std::vector<BattleFxEntry> entries, bool isPlayer, float callBackTime, Done onEnd) {
    // Zero or a negative time is added to the sum of the delays: delays of 0.2 and 0.5 with a time
    // of -0.1 give 0.6.
    if (callBackTime <= 0) callBackTime += AutoCallBackTime(entries);
    // The marker goes last, and a list ends only after its last entry, so onEnd waits for this
    // time even when the effects have all started earlier.
    entries.push_back({.BattleFxEnum = BattleFxEnum::NextEventCallback, .StartDelay = callBackTime});
    Add({.BattleFxEntries = std::move(entries),
         .PlacementType = isPlayer ? BattleFxPlacement::PlayerAvatar : BattleFxPlacement::OpponentAvatar,
         .OnEnd = std::move(onEnd)});
}

float BattleFxModule::AutoCallBackTime(const std::vector<BattleFxEntry>& entries) {
    float sum = 0;
    for (const BattleFxEntry& entry : entries) sum += entry.StartDelay;
    return sum;
}

void BattleFxModule::Add(BattleFxPlayEntry list) {
    BattleFXPlayEntries.push_back(std::move(list));
    SetStepping(true);
}

// Callbacks are dropped without being run. Stepping is left on; the next OnStep finds nothing to
// do and turns it off. Effects already started run on to their own end.
void BattleFxModule::Clear() {
    BattleFXPlayEntries.clear();
    ended_.clear();
}

void BattleFxModule::OnStep(float seconds) {
    // The callbacks are taken out of the member first, so one that calls Clear or adds a list
    // doesn't disturb this loop.
    for (Done& end : std::exchange(ended_, {})) Run(std::move(end));
    // Callbacks may have added lists just above, so whether to stop is decided only after they
    // have run.
    if (BattleFXPlayEntries.empty()) return SetStepping(!ended_.empty());
    // An entry may start further lists.
    for (size_t i = 0; i < BattleFXPlayEntries.size(); ++i) {
        // Lists are reached by index, because Play can lead to an Add that moves the whole vector.
        // A list added during this loop is still reached in the same step.
        BattleFXPlayEntries[i].ElapseTime += seconds;
        // Several entries can fall due in one step. Delays count from the start of the list, not
        // from the entry before: with delays of 0.5 and 0.2, both play at 0.5, in their order. The
        // size is tested again because Play may lead to Clear.
        while (i < BattleFXPlayEntries.size()) {
            BattleFxPlayEntry& list = BattleFXPlayEntries[i];
            if (list.counter >= list.BattleFxEntries.size()) break;
            // A copy, and the counter moves on before Play, since the reference to the list may no
            // longer hold afterwards.
            const BattleFxEntry entry = list.BattleFxEntries[list.counter];
            if (entry.StartDelay > list.ElapseTime) break;
            ++list.counter;
            // A placement set for the whole list wins; with DefautPos each entry uses its own.
            Play(entry, list.PlacementType == BattleFxPlacement::DefautPos ? entry.Placement : list.PlacementType);
        }
    }
    std::vector<BattleFxPlayEntry> done;
    std::erase_if(BattleFXPlayEntries, [&done](BattleFxPlayEntry& list) {
        // An empty list counts as finished on its first step, so its callback still runs.
        if (list.counter < list.BattleFxEntries.size()) return false;
        done.push_back(std::move(list));
        return true;
    });
    // Ended only once they are out of the member vector, so that lists added from here on can't
    // upset the erasing.
    for (BattleFxPlayEntry& list : done) EndList(list);
}

// The player's vanishing goes before the opponent's, even if an entry asks for the latter. A
// vanish animation receives OnEnd; otherwise it goes to ended_ and runs at the start of the next
// step.
void BattleFxModule::EndList(BattleFxPlayEntry& list) {
    const bool hasVanish = std::ranges::any_of(list.BattleFxEntries, &BattleFxEntry::PlayOpponentDeathVanish);
    if (list.CombatantDeathAnim == CombatantAnimTarget::Player)
        PlayerSpriteController::Instance->PlayerVanishAnim(std::move(list.OnEnd));
    else if (list.CombatantDeathAnim == CombatantAnimTarget::Opponent || hasVanish)
        OpponentSpriteController::Instance->OpponentDeathVanishAnim(std::move(list.OnEnd));
    else
        ended_.push_back(std::move(list.OnEnd));
}

void BattleFxModule::Play(const BattleFxEntry& entry, BattleFxPlacement placement) {
    // A marker for time only: it shows no effect, plays no sound and changes no values.
    if (entry.BattleFxEnum == BattleFxEnum::NextEventCallback) {
        if (SeedExplosion::Instance) SeedExplosion::Instance->SeedExplosionOutro();
        return;
    }
    if (entry.BattleSFX != BattleSFX::None) UISoundPlayer::PlayBattleSFX(entry.BattleSFX);
    PlayBattleFX(entry.BattleFxEnum, placement);
    BattleSceneUI& ui = *BattleSceneUI::Instance;
    if (entry.PlayerHPMP) ui.UpdatePlayerHPMPDelta((*entry.PlayerHPMP)[0], (*entry.PlayerHPMP)[1], entry.DamageType);
    if (entry.OpponentHPMP) ui.UpdateOpponentHPMPDelta((*entry.OpponentHPMP)[0], (*entry.OpponentHPMP)[1], entry.DamageType);
    if (entry.ForceEnemyDamageAnim) OpponentSpriteController::Instance->ForceDamageAnim();
    if (entry.ForcePlayerDamageAnim) PlayerSpriteController::Instance->PlayerSpriteDamageAnim();
    const bool isDodge = entry.BattleFxEnum == BattleFxEnum::PlayerDodge;
    // The entry's own placement counts here, not the one passed in, which may come from the list.
    if (entry.EnemyDodge || (isDodge && entry.Placement == BattleFxPlacement::OpponentSprite))
        OpponentSpriteController::Instance->PlayDodge();
    if (entry.PlayerDodge || (isDodge && entry.Placement == BattleFxPlacement::PlayHUD)) ui.PlayerEvadeBlink();
    // Only the two flags bring up the notice; a PlayerDodge effect alone moves the sprite or
    // blinks the HUD without words. With both flags set, the notice stands over the opponent.
    if (entry.EnemyDodge || entry.PlayerDodge)
        GetDisplayDisplay(entry.EnemyDodge).SetStatusNotice(Localization::Get("BattleScene_Dodged"), {1, 1, 1, 1}, true);
}

// ---- Single effects

void BattleFxModule::PlayBattleFX(BattleFxEnum kind, BattleFxPlacement placement) {
    // Without an effect from the pool nothing is shown, and Play still goes on with the entry's
    // other parts.
    BattleFx* fx = kind == BattleFxEnum::None ? nullptr : battle::ObjectPool::GetBattleFx(kind);
    if (!fx) return;
    switch (placement) {
        case BattleFxPlacement::PlayerAvatar: return fx->PlayerAvatarFx(Parts()[Battle::PlayerAvatarPlace]);
        case BattleFxPlacement::OpponentAvatar: return fx->PlayerAvatarFx(Parts()[Battle::OpponentAvatarPlace]);
        case BattleFxPlacement::PlayHUD: return fx->PlayBattleFx(Parts()[Battle::PlayerPlace], true);
        // Every other placement, OpponentSprite among them, ends up on the opponent.
        default: return fx->PlayBattleFx(Parts()[Battle::OpponentPlace], true);
    }
}

void BattleFxModule::PlayerDamageFx() {
    Image& blood = Parts()[Battle::Blood];
    // A second hit may come during the fade; the old tween is stopped so that the flash starts
    // again at 0.85.
    blood.Object().StopTweens();
    blood.Object().SetShown(true);
    blood.SetAlpha(0.85f);
    // The tween holds a Ref and tests it at the end, as the image may be gone by then.
    StartTween(FadeTo(blood, 0, 0.45f)).OnComplete([blood = Ref(blood)] {
        if (blood) blood->Object().SetShown(false);
    });
    SceneObject& stage = BattleSceneUI::Instance->Panel[Battle::Stage];
    stage.StopTweens();
    // A shake stopped halfway can leave the stage off its place, so it goes back to zero before
    // the next one.
    stage.SetAnchoredPosition({});
    StartTween(Shake(stage, 26, 0.35f, 36));
}

void BattleFxModule::PlayerHPRecoveryFx() {
    UISoundPlayer::PlayBattleSFX(BattleSFX::HPRecovery);
    if (BattleFx* fx = battle::ObjectPool::GetBattleFx(BattleFxEnum::PlayerHealthRecovery))
        fx->PlayBattleFx(Parts()[Battle::PlayerPlace], false);
}

void BattleFxModule::PlayerMPRecoveryFx() {
    UISoundPlayer::PlayBattleSFX(BattleSFX::MPRecovery);
    if (BattleFx* fx = battle::ObjectPool::GetBattleFx(BattleFxEnum::EnemyManaRecovery))
        fx->PlayBattleFx(Parts()[Battle::PlayerPlace], false);
}

void BattleFxModule::OpponentHPRecoveryFx() {
    UISoundPlayer::PlayBattleSFX(BattleSFX::HPRecovery);
    SpriteBattleFx(BattleFxEnum::EnemyHealthRecovery);
}

void BattleFxModule::OpponentMPRecoveryFx() {
    UISoundPlayer::PlayBattleSFX(BattleSFX::MPRecovery);
    SpriteBattleFx(BattleFxEnum::EnemyManaRecovery);
}

void BattleFxModule::SpriteBattleFx(BattleFxEnum kind) {
    if (kind == BattleFxEnum::None) return;
    // Placed by world position and not made a child of the opponent's place, unlike in
    // PlayBattleFX, so it doesn't take that place as its parent.
    if (BattleFx* fx = battle::ObjectPool::GetBattleFx(kind)) fx->PlayBattleFx(Parts()[Battle::OpponentPlace].WorldPosition(), true);
}

// ---- Numbers

DamageDisplay& BattleFxModule::GetDisplayDisplay(bool isOpponentDamage) {
    // Displays destroyed elsewhere leave empty refs, which the search below would otherwise
    // follow.
    std::erase(DamageDisplayPool, nullptr);
    // Hidden means free. A display that was lent out but not yet shown can therefore be handed out
    // again by the next call.
    auto free = std::ranges::find_if(DamageDisplayPool, [](const Ref<DamageDisplay>& number) { return !number->Object().Shown(); });
    if (free == DamageDisplayPool.end()) {
        const Ref<Template> layout = TheEngine().Layouts.Load("Battle/Number");
        if (!layout) throw LayoutError("there is no layout Battle/Number");
        SceneObject& made = layout->Build(Parts()[Battle::Numbers]);
        made.SetShown(false);
        // Inserting may move the vector's storage, so the iterator is taken anew from the result.
        free = DamageDisplayPool.insert(free, made.Add<DamageDisplay>());
    }
    SceneObject& number = (*free)->Object();
    Vector3 place = Parts()[isOpponentDamage ? Battle::OpponentPlace : Battle::PlayerPlace].WorldPosition();
    if (isOpponentDamage) place.y += kNumberHeight;
    number.SetWorldPosition(place);
    number.SetSiblingIndex(number.Parent()->ChildCount());
    return **free;
}

void BattleFxModule::ClearDamageDisplays() {
    // The pool is emptied before anything is destroyed, so it never holds a display on its way
    // out.
    for (const Ref<DamageDisplay>& number : std::exchange(DamageDisplayPool, {}))
        if (number) number->Object().Destroy();
}

}  // namespace sorvane
