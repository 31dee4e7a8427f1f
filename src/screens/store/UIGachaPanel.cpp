/*
 * Plays the reveal of a draw item by item and ends with the list of everything. A tap starts the
 * animation of the present item, and the stage's animator reports back through OnCall, which
 * either readies the next item or moves on to the list. currentState_ decides which taps and
 * reports still count, and itemCounter_ holds how many items have been opened, which is also the
 * index of the next. Skipping and running out of items both end in ShowFinalRewardPanel, and the
 * panel refuses to close until that has set readyToExit_.
 */
#include "screens/store/UIGachaPanel.h"

#include <algorithm>

#include "assets/SpriteMaster.h"
#include "assets/UISoundPlayer.h"
#include "engine/Animator.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "game/GameManagerGuild.h"
#include "layouts/Store/Gacha.h"
#include "model/CombatCharData.h"
#include "model/GameData.h"
#include "screens/characters/UICharSpritePanel.h"
#include "screens/common/UIRewardPanel.h"
#include "server/client/ClientData.h"
#include "server/records/RedeemRewardResult.h"
#include "server/records/ServerData.h"
#include "ui/Transition.h"
#include "ui/UIFunctionItems.h"
#include "ui/UIItemInfo.h"
#include "ui/Widgets.h"

namespace sorvane {

using layouts::Store::Gacha;

namespace {

constexpr int kHost = 1106;  // who hands it over

// The light around a thing tells how rare its kind is.
Color LightOf(const NetworkItem& item) {
    switch (item.Type) {
        case NetworkItemEnum::CharacterUnlock:
        case NetworkItemEnum::Gacha_NPC: return {1, 0.84f, 0.35f, 1};
        case NetworkItemEnum::Talent: return {0.86f, 0.52f, 1, 1};
        default: return {0.42f, 0.86f, 1, 1};
    }
}

}  // namespace

void UIGachaPanel::OnSceneLoad() {
    Layer = UILayer::GachaPanel;
    Panel->On(Gacha::Open, [this] { StartGachaDraw(); });
    Panel->On(Gacha::Skip, [this] { SkipToGachaResults(); });
}

// Keeps its own copy of the results, so the caller's may go while the animation runs. An empty
// draw runs the end action straight away and opens nothing, so the caller is not left waiting.
void UIGachaPanel::StartGachaAnimSequence(GachaAnimType, const RedeemRewardResult& gachaResults, Done onGachaEnd) {
    if (gachaResults.OriginalRedeemItems.empty()) {
        LogError("GachaResult is null or empty");
        return Run(std::move(onGachaEnd));
    }
    onGachaEndAction_ = std::move(onGachaEnd);
    gachaResults_ = std::make_shared<const RedeemRewardResult>(gachaResults);
    itemCounter_ = 0;
    readyToExit_ = false;
    currentState_ = State::AwaitGachaStart;
    // The page is opened and filled in the action of the covering transition; the results and the
    // counter are set before it because SetItemInHandTab reads them.
    Transition::SetTransitionScreen(true, WhileHere([this] {
                                        LayerControl->OpenPopUpPage(*this);
                                        for (const auto button : {Gacha::OpenButton, Gacha::SkipButton}) Panel[button].SetShown(false);
                                        SpriteMaster::GetCharacterSprite(Panel[Gacha::Host], kHost, CharSpriteType::Full);
                                        SetItemInHandTab();
                                        Trigger("FirstEntry");
                                    }));
    Transition::SetTransitionScreen(false);
}

// Returns true for an operation it knows, even if the state made the handler do nothing.
bool UIGachaPanel::OnCall(std::string_view operation, int) {
    if (operation == "OnGachaManReady") return OnGachaManReady(), true;
    if (operation == "OnGachaAnimationEnd") return OnGachaAnimationEnd(), true;
    return false;
}

void UIGachaPanel::Trigger(const char* trigger) { Panel[Gacha::Stage].Get<Animator>()->Trigger(trigger); }

// ---- one thing after the other ----

void UIGachaPanel::OnGachaManReady() {
    if (currentState_ == State::GachaAnimationEnd) return;
    currentState_ = State::AwaitGachaStart;
    SetItemInHandTab();
    Panel[Gacha::OpenButton].SetShown(true);
}

void UIGachaPanel::StartGachaDraw() {
    // A second tap during the animation must not count another item.
    if (currentState_ != State::AwaitGachaStart) return;
    // Counted when the opening starts, so from here on the item being revealed is at itemCounter_
    // - 1.
    ++itemCounter_;
    Panel[Gacha::SkipButton].SetShown(true);
    Panel[Gacha::OpenButton].SetShown(false);
    currentState_ = State::GachaAnimation;
    UISoundPlayer::Play(UISound::Gacha);
    Trigger("Start");
}

// The next one, still out of sight.
void UIGachaPanel::SetItemInHandTab() {
    const auto& items = gachaResults_->OriginalRedeemItems;
    // After the last item there is no next, and the one on show stays.
    if (itemCounter_ >= std::ssize(items)) return;
    const NetworkItem& item = items[static_cast<size_t>(itemCounter_)];
    Panel[Gacha::Thing].Object().SetShown(true);
    // The failures are looked up by position in the draw and not by item ID, so two equal items
    // are told apart.
    UIFunction::SetupNetworkItemTab(Panel[Gacha::Thing], item, false, Find(gachaResults_->NormalProcessFailItems, itemCounter_),
                                    UIItemInfo::ShowItemTabInfo);
    const Color light = LightOf(item);
    Panel[Gacha::Light].SetColor(light);
    Panel[Gacha::Rays].SetColor({light.r, light.g, light.b, 0.45f});
    Panel[Gacha::Count].SetText(ToText(itemCounter_ + 1) + " / " + ToText(static_cast<int>(items.size())));
}

// Runs when the reveal of one item is over. In a draw of three the counter reads 3 after the third
// tap, which leads to the list; after the first it reads 1, and item 0 is the one just seen.
void UIGachaPanel::OnGachaAnimationEnd() {
    if (currentState_ == State::GachaAnimationEnd) return;
    const auto& items = gachaResults_->OriginalRedeemItems;
    if (currentState_ == State::SkipAnimation || itemCounter_ >= std::ssize(items)) return ShowFinalRewardPanel();
    const NetworkItem& item = items[static_cast<size_t>(std::max(itemCounter_ - 1, 0))];
    if (IsItemCharAnimPlayable(item)) return PlayNewObtainCharacterAnimation(item, WhileHere([this] { NextItem(); }));
    NextItem();
}

void UIGachaPanel::NextItem() {
    // An entrance can finish after the player has skipped, and must not start another item then.
    if (currentState_ == State::GachaAnimationEnd) return;
    currentState_ = State::NextItemTransition;
    // The handle is kept so that ShowFinalRewardPanel and ForceQuit can cancel the step.
    delay_ = RunLater(1, [this] { Trigger("Next"); });
}

bool UIGachaPanel::IsItemCharAnimPlayable(const NetworkItem& item) {
    return item.Type == NetworkItemEnum::Gacha_NPC && GameManagerGuild::IsNewObtainNPC(item.ID);
}

void UIGachaPanel::PlayNewObtainCharacterAnimation(const NetworkItem& item, Done nextAction) {
    const CombatCharData* npc = Tables().GetNPCCombatant(item.ID);
    // Without data or a sprite panel the entrance is left out, but the sequence must still go on.
    if (!npc || !UICharSpritePanel::Instance) return Run(std::move(nextAction));
    UICharSpritePanel::Instance->StartCharSpritePanel_GachaNew(npc->DisplayName, npc->SpriteID, static_cast<int>(npc->StarGrade),
                                                               std::move(nextAction), {}, true);
}

// ---- all of them ----

void UIGachaPanel::SkipToGachaResults() {
    if (currentState_ == State::SkipAnimation || currentState_ == State::GachaAnimationEnd)
        return LogWarning("Undefined Skip state " + Name(currentState_));
    currentState_ = State::SkipAnimation;
    Panel[Gacha::OpenButton].SetShown(false);
    Trigger("Skip");
    ShowFinalRewardPanel();
}

// Setting the end state makes the other handlers return early, so the met fighters are recorded
// once per draw. The list follows after a short delay, and readyToExit_ is set just before it,
// because closing that list closes this page.
void UIGachaPanel::ShowFinalRewardPanel() {
    Panel[Gacha::SkipButton].SetShown(false);
    UIItemInfo::CloseByGachaSkip();
    delay_.Stop();
    currentState_ = State::GachaAnimationEnd;
    UISoundPlayer::Play(UISound::CashPayment);
    for (const NetworkItem& item : gachaResults_->OriginalRedeemItems)
        if (item.Type == NetworkItemEnum::Gacha_NPC) Server().AddUnlockedNPCCount(item.ID, 0, 0, 0);  // met, and not fought
    DelayAction(
        [this] {
            readyToExit_ = true;
            UIRewardPanel::StartRewardPanel(*gachaResults_, WhileHere([this] { OnExitGachaScene(); }));
        },
        1);
}

void UIGachaPanel::OnExitGachaScene() {
    Panel[Gacha::Thing].Object().SetShown(false);
    UIItemInfo::CloseByGachaSkip();
    LayerControl->ClosePage(this);
}

// The panel disappears in the covering transition and the end action waits for the second one, so
// the caller takes over after the panel is hidden.
void UIGachaPanel::mClose() {
    Transition::SetTransitionScreen(true, WhileHere([this] { ShowPanel(false); }));
    Transition::SetTransitionScreen(false, WhileHere([this] { RunOnce(onGachaEndAction_); }));
}

// Leaves without transitions or end action, and stops the pending step so that it cannot trigger a
// hidden stage.
void UIGachaPanel::ForceQuit() {
    delay_.Stop();
    onGachaEndAction_ = nullptr;
    ShowPanel(false);
}

}  // namespace sorvane
