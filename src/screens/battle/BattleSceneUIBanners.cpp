/*
 * Plays the large battle animations. A method puts its widgets into their starting pose, shows the
 * banner and builds a sequence, at whose end the caller's onEnd runs, so the battle can wait for
 * it. A special strike takes two calls in order: StartFadeIn darkens the screen with the pictures
 * hidden, then StartCombatSkillAnim places the pictures, plays them and takes the darkness away.
 * Poses are set anew at each run, because the run before leaves its widgets faded and scaled.
 */
#include "assets/SpriteMaster.h"
#include "assets/UISoundPlayer.h"
#include "engine/Engine.h"
#include "engine/FadeGroup.h"
#include "engine/Image.h"
#include "engine/Label.h"
#include "engine/Particles.h"
#include "engine/SceneObject.h"
#include "engine/Screen.h"
#include "engine/Sequence.h"
#include "engine/UIElement.h"
#include "layouts/Battle/Battle.h"
#include "model/BattleSFX.h"
#include "screens/battle/BattleSceneUI.h"

// The three banners that interrupt a battle: its start, a special strike, a K.O.

namespace sorvane {

using layouts::Battle::Battle;

namespace {

constexpr float StartBattleFadeInTime = 0.5f, StartBattlePanelHoldTime = 1, StartBattleFadeOutTime = 0.5f, CSA_Time = 0.5f,
                KOAnimTime = 0.25f, ShadowAlpha = 0.3f;

// Only makes the widget transparent. Its object stays shown, so a sequence can fade it in again.
void Hide(Widget& widget) { widget.SetAlpha(0); }

}  // namespace

void BattleSceneUI::StartBattlePanel(Done onEnd) {
    UISoundPlayer::Play(UISound::BattleStart);
    UIElement& panel = Panel[Battle::StartBanner];
    Image& ground = panel[Battle::StartBand];
    Label& text = panel[Battle::StartText];
    // The band grows from half its size while the text shrinks from three times its size; both
    // reach 1 together after half a second.
    ground.Object().SetScale(0.5f);
    text.Object().SetScale(3);
    Hide(ground);
    Hide(text);
    // The last run faded the whole banner to 0, and without this a second battle would start with
    // an invisible one.
    panel[Battle::Fade].SetAlpha(1);
    panel.Object().SetShown(true);
    // Half a second in, one second held and half a second out: onEnd comes after about two
    // seconds.
    StartSequence()
        .Append(FadeTo(ground, 1, StartBattleFadeInTime))
        .Join(ScaleTo(ground.Object(), 1, StartBattleFadeInTime))
        .Join(ScaleTo(text.Object(), 1, StartBattleFadeInTime))
        .Join(FadeTo(text, 1, StartBattleFadeInTime))
        .AppendPause(StartBattlePanelHoldTime)
        .Append(FadeTo(panel[Battle::Fade], 0, StartBattleFadeOutTime))
        .OnComplete([panel = Ref(panel), onEnd] {
            // The banner may be gone by the time the sequence ends, so it is tested; onEnd runs
            // either way.
            if (panel) panel->Object().SetShown(false);
            Run(onEnd);
        });
}

void BattleSceneUI::StartFadeIn(Done onEnd) {
    UIElement& panel = Panel[Battle::StrikeBanner];
    // Takes away the pictures of the last strike, which would otherwise stand under the new
    // darkness. SetAnchor shows them again.
    for (const auto picture : {Battle::Splash, Battle::Fighter, Battle::StrikeName, Battle::FirstShadow, Battle::SecondShadow})
        panel[picture].Object().SetShown(false);
    Hide(panel[Battle::Dim]);
    panel.Object().SetShown(true);
    // The banner stays shown and dark at 0.6 after this; StartCombatSkillAnim clears it.
    StartTween(FadeTo(panel[Battle::Dim], 0.6f, CSA_Time)).OnComplete(std::move(onEnd));
}

// Moves a part to the place of its side and shows it. Rotation and position are reset after the
// change of parent, so the part sits exactly on the anchor. A startScale of zero or less keeps the
// present scale, as the splash does with -1.
void BattleSceneUI::SetAnchor(SceneObject& part, SceneObject& anchor, float startScale) {
    part.SetParent(anchor);
    part.SetRotation(0);
    part.SetAnchoredPosition({});
    if (startScale > 0) part.SetScale(startScale);
    part.SetShown(true);
}

void BattleSceneUI::StartCombatSkillAnim(bool isGroup1, int skillID, int spriteID, Done onEnd) {
    UIElement& panel = Panel[Battle::StrikeBanner];
    Image &splash = panel[Battle::Splash], &fighter = panel[Battle::Fighter], &name = panel[Battle::StrikeName],
          &shadow1 = panel[Battle::FirstShadow], &shadow2 = panel[Battle::SecondShadow];
    name.SetSprite(SpriteMaster::GetCombatSkillBanner(skillID));
    const Ref<Sprite> strike = SpriteMaster::GetStrikeSprite(spriteID, isGroup1);
    for (Image* picture : {&fighter, &shadow1, &shadow2}) picture->SetSprite(strike);

    // Splash, figure and name have a place for each side.
    const int anchors = isGroup1 ? 3 : 0;
    // With isGroup1 the splash, figure and name go to RectTrans 3, 4 and 5, otherwise to 0, 1 and
    // 2. Both shadows share the figure's place.
    SetAnchor(splash.Object(), panel.RectTrans[anchors], -1);
    for (Image* picture : {&shadow1, &shadow2, &fighter}) SetAnchor(picture->Object(), panel.RectTrans[anchors + 1], 0.9f);
    SetAnchor(name.Object(), panel.RectTrans[anchors + 2], 6);
    for (Image* picture : {&splash, &fighter, &name, &shadow1, &shadow2}) Hide(*picture);
    const float aside = 0.2f * TheEngine().Screen.Size().x;
    // Has to follow SetAnchor, which puts the shadows in the middle. On a screen 1000 wide they
    // start 200 to either side and slide together onto the figure.
    shadow1.Object().SetAnchoredPosition({aside, 0});
    shadow2.Object().SetAnchoredPosition({-aside, 0});

    Sequence& sequence = StartSequence();
    sequence.Append(FadeTo(fighter, 1, CSA_Time)).Join(ScaleTo(fighter.Object(), 1, CSA_Time));
    for (Image* shadow : {&shadow1, &shadow2})
        sequence.Join(FadeTo(*shadow, ShadowAlpha, CSA_Time))
            .Join(ScaleTo(shadow->Object(), 1, CSA_Time))
            .Join(MoveAnchoredTo(shadow->Object(), {}, CSA_Time));
    // The name drops from six times its size and shakes on landing. On the way out figure and
    // shadows swell as they fade, and the darkness goes with them, so the next StartFadeIn begins
    // from a clear screen.
    sequence.Join(FadeTo(splash, 1, CSA_Time))
        .Join(FadeTo(name, 1, CSA_Time))
        .Join(ScaleTo(name.Object(), 1, CSA_Time))
        .Append(Shake(name.Object(), 18, 0.2f, 30))
        .AppendPause(CSA_Time)
        .Append(FadeTo(fighter, 0, CSA_Time))
        .Join(FadeTo(splash, 0, CSA_Time))
        .Join(FadeTo(name, 0, 0.45f))
        .Join(FadeTo(panel[Battle::Dim], 0, CSA_Time))
        .Join(ScaleTo(shadow2.Object(), 3, 0.25f))
        .Join(FadeTo(shadow2, 0, CSA_Time))
        .Join(ScaleTo(shadow1.Object(), 3, 0.4f))
        .Join(FadeTo(shadow1, 0, CSA_Time))
        .Join(ScaleTo(fighter.Object(), 2.6f, CSA_Time))
        .OnComplete([panel = Ref(panel), onEnd] {
            if (panel) panel->Object().SetShown(false);
            Run(onEnd);
        });
    panel.Object().SetShown(true);
    UISoundPlayer::PlayBattleSFX(BattleSFX::Skill);
}

void BattleSceneUI::StartCombatantKOAnim(Done onEnd) {
    UIElement& panel = Panel[Battle::KOBanner];
    Image &plate = panel[Battle::Plate], &letterK = panel[Battle::LetterK], &letterO = panel[Battle::LetterO];
    for (Image* picture : {&plate, &letterK, &letterO}) Hide(*picture);
    plate.Object().SetScale(0.05f);
    letterK.Object().SetScale(3);
    letterO.Object().SetScale(3);
    panel.Object().SetShown(true);
    panel[Battle::Sparks].Play();
    // Run once after each letter lands. Going back to the middle first keeps a second shake from
    // starting where the first left off, and as a tween of its own it does not hold up the
    // sequence.
    auto shake = [this, anchor = Ref<SceneObject>(panel[Battle::Shaking])] {
        if (!anchor) return;
        anchor->SetAnchoredPosition({});
        StartTween(Shake(*anchor, 22, 0.15f, 40));
    };
    // The plate starts at 0.5 seconds, K at 0.75 and O at 1.0. All stand from 1.25 to 2.25, and
    // onEnd runs at about 2.5.
    StartSequence()
        .AppendPause(0.5f)
        .Append(FadeTo(plate, 1, KOAnimTime))
        .Join(ScaleTo(plate.Object(), 1, KOAnimTime))
        .Append(FadeTo(letterK, 1, KOAnimTime))
        .Join(ScaleTo(letterK.Object(), 1, KOAnimTime))
        .AppendCall(shake)
        .Append(FadeTo(letterO, 1, KOAnimTime))
        .Join(ScaleTo(letterO.Object(), 1, KOAnimTime))
        .AppendCall(shake)
        .AppendPause(1)
        .Append(FadeTo(plate, 0, KOAnimTime))
        .Join(FadeTo(letterK, 0, KOAnimTime))
        .Join(FadeTo(letterO, 0, KOAnimTime))
        .OnComplete(std::move(onEnd));
}

}  // namespace sorvane
