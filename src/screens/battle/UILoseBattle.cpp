/*
 * Runs the screen that ends a battle, after a win as well as a defeat. Both start methods choose
 * music and pictures and hand over to PlayEndGameAnim. If the player has a choice, the animation
 * ends by enabling the options, and the battle waits for a revival item, a restart or giving up;
 * if not, its end reports the battle as concluded. The item tapped last is kept in
 * CurrentSelectedItem, which the detail view, the purchase and the use all read.
 */
#include "screens/battle/UILoseBattle.h"

#include "assets/BGMPlayer.h"
#include "assets/SpriteMaster.h"
#include "assets/UISoundPlayer.h"
#include "battle/BattleModule.h"
#include "engine/Button.h"
#include "engine/FadeGroup.h"
#include "engine/Image.h"
#include "engine/Label.h"
#include "engine/SceneObject.h"
#include "engine/Sequence.h"
#include "engine/UIElement.h"
#include "foundation/NumberText.h"
#include "game/GameManagerAdverts.h"
#include "game/GameManagerBattle.h"
#include "game/GameManagerItems.h"
#include "game/GameManagerPlayback.h"
#include "game/GameManagerRequests.h"
#include "game/GameManagerStore.h"
#include "layouts/Battle/End.h"
#include "layouts/Battle/Revival.h"
#include "model/BGMTrack.h"
#include "model/GameData.h"
#include "model/GameValues.h"
#include "model/ItemData.h"
#include "model/SinglePlayerData.h"
#include "screens/battle/BattleEventManager.h"
#include "screens/battle/BattleSceneUI.h"
#include "screens/common/AdWatchOption.h"
#include "screens/common/UIRewardPanel.h"
#include "screens/common/UITopPanel.h"
#include "server/client/ClientData.h"
#include "server/records/ServerData.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/Popup.h"
#include "ui/SliderValueInput.h"
#include "ui/UINotification.h"

namespace sorvane {

using layouts::Battle::End, layouts::Battle::Revival;

namespace {

constexpr int kGreaterRevival = GameValues::GreaterRevivalItemID, kLesserRevival = GameValues::LesserRevivalItemID;
constexpr float EndgameAnimTime = 0.5f;

// Usable only while a BattleEventManager exists, as nothing is checked here.
BattleModule& Battle() { return BattleEventManager::Instance->Battle(); }

}  // namespace

void UILoseBattle::OnSceneLoad() {
    Panel->On(End::GiveUp, [this] { ConfimEndGame(); });
    Panel->On(End::Restart, [this] { RestartBattle(); });
    Panel->On(End::Leave, [this] { OnClickScreenExit(); });
    // Both pills are built from the same Revival parts, so a tap is told apart only by the item id
    // bound here.
    Panel[End::GreaterPill].On(Revival::Choose, [this] { OnRevivalItemClick(kGreaterRevival); });
    Panel[End::LesserPill].On(Revival::Choose, [this] { OnRevivalItemClick(kLesserRevival); });
    UIElement& detail = Panel[End::Detail];
    detail.On(End::Buy, [this] { BuyItem(); });
    detail.On(End::Use, [this] { UseItem(); });
    detail.On(End::Close, [this] { CloseItemDetail(); });
    detail.Object().SetShown(false);
    Panel[End::Flare].SetShown(false);
}

void UILoseBattle::StartWinGamePanel() {
    BGMPlayer::PlayBGMTrack(BGMTrack::battle_victory, false, false);
    Panel[End::Splash].SetSprite(SpriteMaster::GetBattleUIImage(BattleUIImage::BattleWin_BG));
    Panel[End::Title].SetSprite(SpriteMaster::GetBattleUIImage(BattleUIImage::BattleWin_Text));
    // A win offers no options, so the battle concludes by itself when the animation ends.
    PlayEndGameAnim(false, true);
}

void UILoseBattle::StartLoseBattlePanel(bool isRetreat) {
    isRetreat_ = isRetreat;
    // Only a character that is being raised has items, and a second chance; neither counts in a friendly bout.
    const bool isFriendly = Battle().CurrentSession && Battle().CurrentSession->Type == BattleType::FriendPVP;
    // A missing session counts as not friendly. When this is false the options stay hidden, and
    // the revival entries filled in below are not seen.
    const bool hasChoice = !isRetreat && !isFriendly && SinglePlayerData::Instance->CharData;
    BGMPlayer::PlayBGMTrack(BGMTrack::battle_fail, false, false);
    Panel[End::Splash].SetSprite(SpriteMaster::GetBattleUIImage(BattleUIImage::BattleLose_BG));
    Panel[End::Title].SetSprite(SpriteMaster::GetBattleUIImage(BattleUIImage::BattleLose_Text));
    // The restart is offered only as long as this battle hasn't been restarted.
    Panel[End::RestartButton].SetShown(!Battle().HasRestartedBattle());
    ShowRevivalItem(End::GreaterPill, kGreaterRevival);
    ShowRevivalItem(End::LesserPill, kLesserRevival);
    PlayEndGameAnim(hasChoice, false);
}

// Puts every part back to its starting state before the panel is shown, because the same panel
// serves each ending and may still carry the marks of an earlier one.
void UILoseBattle::PlayEndGameAnim(bool showOption, bool isWinGame) {
    Panel[End::Exit].SetShown(false);
    Panel[End::Flare].SetShown(false);
    Panel[End::Detail].Object().SetShown(false);
    FadeGroup& options = Panel[End::Options];
    options.Object().SetShown(showOption);
    options.SetAlpha(0);
    // The options can't be tapped until they have fully faded in.
    options.SetInteractable(false);

    Image &splash = Panel[End::Splash], &title = Panel[End::Title];
    splash.SetAlpha(0);
    title.SetAlpha(0);
    splash.Object().SetScale(0.5f);
    title.Object().SetScale(3);
    ToFront();
    ShowPanel(true);
    // The joined tweens run together for 0.5 seconds, then the flare shows after a win, and a
    // pause of 0.5 follows. Without options the battle concludes at about 1 second; with them
    // another fade of 0.5 follows, and they can be tapped at about 1.5.
    Sequence& sequence = StartSequence();
    sequence.Append(FadeTo(splash, 1, EndgameAnimTime))
        .Join(ScaleTo(splash.Object(), 1, EndgameAnimTime))
        .Join(FadeTo(title, 1, EndgameAnimTime))
        .Join(ScaleTo(title.Object(), 1, EndgameAnimTime))
        .AppendCall([this, isWinGame] { Panel[End::Flare].SetShown(isWinGame); })
        .AppendPause(EndgameAnimTime);
    // Exactly one of the two endings is attached. With options the battle must not conclude here,
    // since the player may still revive or restart.
    if (showOption)
        sequence.Append(FadeTo(options, 1, EndgameAnimTime)).OnComplete([options = Ref(options)] {
            if (options) options->SetInteractable(true);
        });
    else
        sequence.OnComplete([] { Battle().OnBattleConcluded(); });
}

// Each ending starts with the exit hidden, so the player can't leave this way before this call.
void UILoseBattle::PromptBattleSceneExit() { Panel[End::Exit].SetShown(true); }

void UILoseBattle::OnClickScreenExit() {
    UISoundPlayer::Play(UISound::GeneralButton);
    ClosePanel();
    GameManagerPlayback::Instance->ConfirmExitBattleScene();
}

void UILoseBattle::ClosePanel() {
    Panel[End::Detail].Object().SetShown(false);
    ShowPanel(false);
    // The pictures are let go with the panel. That is why each start method sets both again before
    // it is shown.
    for (const auto picture : {End::Splash, End::Title}) Panel[picture].SetSprite(nullptr);
}

// ---- Revival

void UILoseBattle::ShowRevivalItem(Slot<UIElement> entry, int itemID) {
    const ItemData* item = Tables().GetAccountItem(itemID);
    UIElement& shown = Panel[entry];
    // An item that isn't in the tables hides its entry.
    shown.Object().SetShown(item);
    if (!item) return;
    const int owned = GameManagerItems::GetItemAmount(itemID);
    shown[Revival::Name].SetText(item->ItemName);
    // Owning none leaves the number blank, but the entry can still be tapped, as the item may be
    // bought from its detail view.
    shown[Revival::Owned].SetText(owned > 0 ? ToText(owned) : "");
    shown[Revival::Icon].SetSprite(SpriteMaster::GetItemIconSprite(item->SpriteID));
}

void UILoseBattle::OnRevivalItemClick(int itemID) {
    UISoundPlayer::Play(UISound::PanelMidStart);
    CurrentSelectedItem = itemID;
    ShowItemDetail();
}

// Opens the detail view and also refreshes it, as every field is read anew from the table and the
// inventory.
void UILoseBattle::ShowItemDetail() {
    const ItemData* item = Tables().GetAccountItem(CurrentSelectedItem);
    if (!item) return;
    UIElement& detail = Panel[End::Detail];
    detail[End::Icon].SetSprite(SpriteMaster::GetItemIconSprite(item->SpriteID));
    detail[End::Name].SetText(item->ItemName);
    detail[End::Description].SetText(item->ItemDescription);
    detail[End::Effect].SetText(item->EffectDescription);
    // A price of zero or less means that the item isn't for sale: a text replaces the price, and
    // the buy button below is disabled.
    detail[End::Price].SetText(item->DiamondPrice > 0 ? ToText(item->DiamondPrice) : Localization::Get("Inventory_NotForSaleItem"));
    detail[End::Owned].SetText(ToText(GameManagerItems::GetItemAmount(CurrentSelectedItem)));
    detail[End::BuyButton].SetInteractable(item->DiamondPrice > 0);
    detail.Object().SetShown(true);
}

void UILoseBattle::RefreshPanel() {
    ShowRevivalItem(End::GreaterPill, kGreaterRevival);
    ShowRevivalItem(End::LesserPill, kLesserRevival);
    // Only a view that is already open is refreshed, because ShowItemDetail would open a closed
    // one.
    if (Panel[End::Detail].Object().Shown()) ShowItemDetail();
}

// The result tells the caller whether there was anything to close; if not, there is no sound and
// the tap time is left alone.
bool UILoseBattle::CloseItemDetail() {
    SceneObject& detail = Panel[End::Detail].Object();
    if (!detail.Shown()) return false;
    UISoundPlayer::Play(UISound::PanelMidExit);
    detail.SetShown(false);
    ButtonActionTimeLimit(0, false);  // this tap counts for the next one
    return true;
}

void UILoseBattle::UseItem() {
    // The panel closes in the callback and not here, so the choice remains on screen until the
    // battle reports back.
    if (GameManagerItems::GetItemAmount(CurrentSelectedItem) > 0)
        return Battle().UseItem(*Tables().GetAccountItem(CurrentSelectedItem), 1, WhileHere([this] { ClosePanel(); }));
    UINotification::Refuse(Localization::Get("NoItemInInventory"));
}

void UILoseBattle::BuyItem() {
    const ItemData* item = Tables().GetAccountItem(CurrentSelectedItem);
    // Prepared before the first check, since each refusal below and the failure of the request
    // begin with it.
    const std::string unable = Localization::Get("UnableToPurchaseItem") + "\n";
    if (!item) return Popup::PopupMessage("", unable + Localization::Get(LocalizationKeys::MissingData));
    GameManagerStore& game = *GameManagerStore::Instance;
    // The purchase depends on this number: 0 is refused, 1 is bought without asking for a count,
    // and 5 opens a slider that goes up to 5.
    const int most = game.GetItemPurchasableCount(*item);
    const std::string alert = Localization::Get(LocalizationKeys::AlertTitle_GeneralError);
    if (most <= 0) return Popup::PopupMessage(alert, unable + Localization::Get("Inventory_MaxItemCapacityReached"));

    // This runs later, perhaps after the slider, so it keeps copies of the id and the texts. The
    // same function serves the direct purchase and the slider.
    const Then<int> buy = WhileHere([=, this, &game, id = item->ItemID](int count) {
        game.BuyItemShortCut(id, count, WhileHere([=, this] {
                                 // The new amount has to appear in the entry and in the open
                                 // detail view, or the player would still see the old one.
                                 RefreshPanel();
                                 UISoundPlayer::Play(UISound::ItemPurchase);
                                 UIRewardPanel::StartRewardPanel({{id, count}});
                             }),
                             [=](APIRequestFunc func, APIError error) {
                                 UISoundPlayer::Play(UISound::GeneralFailure);
                                 Popup::PopupMessage(alert, unable + GameText::APIFuncError(func, error));
                             },
                             {});
    });
    if (most == 1) return buy(1);
    // The slider gets two functions: one buys the count that was confirmed, the other works out
    // the cost for a count and updates the label.
    SliderValueInput::StartCountInputPanel(item->ItemName, SpriteMaster::GetItemIconSprite(item->SpriteID), most, buy,
                                           [&game, price = item->DiamondPrice](int count) {
                                               bool isAffordable = false;
                                               // This call returns the cost and also fills in
                                               // isAffordable, so it has to come before the label
                                               // is changed.
                                               const int cost = game.GetItemDiamondCost(price, count, isAffordable);
                                               SliderValueInput::ChangeInputPanelCostLabel(cost, isAffordable);
                                           });
}

// ---- Again, or never mind

void UILoseBattle::RestartBattle() {
    if (GameManagerAdverts::HasActiveMonthCard()) {  // nothing to watch or pay, and nothing to ask
        ClosePanel();
        return Battle().RestartBattle();
    }
    // Three steps follow one another: the player chooses how to pay, the request is sent, and only
    // its success closes the panel and restarts the battle. A failure goes to the fail message and
    // leaves the panel open, so another option can still be chosen.
    AdWatchOption::StartAdWatchPanel(AdRewardType::RestartBattle, -1, WhileHere([this](bool payGold) {
                                         GameManagerBattle::Instance->AdRewardBattleRestart(
                                             payGold, WhileHere([this] {
                                                 UITopPanel::Instance->UpdateDiamondTargetValue();
                                                 ClosePanel();
                                                 Battle().RestartBattle();
                                             }),
                                             GameManagerRequests::FailMessage("EndBattle_RestartFail"));
                                     }));
}

void UILoseBattle::ConfimEndGame() {
    // A tap that comes too soon after the last counted one is refused with a sound. Closing the
    // item detail counts as one, so a hasty second tap there doesn't give up the battle.
    if (!ButtonActionTimeLimit(0.75f, false)) return UISoundPlayer::Play(UISound::GeneralFailure);
    UISoundPlayer::Play(UISound::GeneralButton);
    FadeGroup& options = Panel[End::Options];
    // Locked before the fade begins, so that no revival or restart can be chosen during the half
    // second before the defeat is confirmed.
    options.SetInteractable(false);
    StartTween(FadeTo(options, 0, EndgameAnimTime)).OnComplete([] { BattleSceneUI::Instance->ConfirmLoseGame(); });
}

}  // namespace sorvane
