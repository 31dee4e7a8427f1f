/*
 * Chooses by type how a thing is explained: amounts become a notification, opponents and combat
 * skills go to viewers of their own, and the rest fills this pop-up. For the pop-up, the
 * description is written first, then title and tab, and the page opens last. What comes afterwards
 * waits in onConfirmAction_ until mClose runs it; skipping a draw or a forced quit drops it.
 */
#include "ui/UIItemInfo.h"

#include "assets/UISoundPlayer.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "layouts/Dialogs/UIItemInfo.h"
#include "layouts/UIPrefabs/ItemEntryBlock.h"
#include "model/CharTemplate.h"
#include "model/GameData.h"
#include "model/ItemData.h"
#include "model/NetworkItem.h"
#include "model/Rewards.h"
#include "model/Talent.h"
#include "server/client/ClientData.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/CombatSkillViewer.h"
#include "ui/UICombatantInfo.h"
#include "ui/UIFunctionItems.h"
#include "ui/UINotification.h"
#include "ui/Widgets.h"

namespace sorvane {

using layouts::UIPrefabs::ItemEntryBlock;
using Parts = layouts::Dialogs::UIItemInfo;

void UIItemInfo::OnSceneLoad() {
    Layer = UILayer::UICommon;
    Panel->On(Parts::Close, [this] { LayerControl->ClosePage(this); });
    Panel[Parts::Thing][ItemEntryBlock::Button].SetDisabledTint({1, 1, 1, 1});  // the thing can't be tapped, but is no less there
}

void UIItemInfo::StartItemInfo(const NetworkItem& item, Done nextAction, const NetworkItem_ProcessFail* failItem, UISound sound) {
    // Without the dialog the next action runs at once, so that a chain of rewards doesn't get
    // stuck here.
    if (!Instance) return Run(std::move(nextAction));
    switch (item.Type) {
        case NetworkItemEnum::Coin:
        case NetworkItemEnum::Gold:
        case NetworkItemEnum::FreeGold:
        case NetworkItemEnum::CharacterSlot:
        case NetworkItemEnum::CharacterSaveSlot:
        case NetworkItemEnum::TalentExchangePoint:
        case NetworkItemEnum::Stamina: Instance->NoteAmount(item); return Run(std::move(nextAction));
        case NetworkItemEnum::Gacha_NPC: return UICombatantInfo::StartCombatantInfo_NPC(item.ID, item.Amount);
        case NetworkItemEnum::Item:
            // IsCombatSkillTomb puts the skill's ID into skill when it says yes. Other items go on
            // to the pop-up.
            if (int skill = -1; GameSystem::IsCombatSkillTomb(Tables().GetAccountItem(item.ID), skill))
                return CombatSkillViewer::StartCombatSkillViewer(skill);
            Instance->ShowGameItemInfo(item);
            break;
        case NetworkItemEnum::CharacterUnlock: Instance->ShowCharacterInfo(item); break;
        case NetworkItemEnum::Talent: Instance->ShowTalentInfo(item); break;
        // An unknown type is logged and passed over, so that what follows still happens.
        default: LogInfo("Item Info: Undefined Item info type: " + Name(item.Type)); return Run(std::move(nextAction));
    }
    UISoundPlayer::Play(sound);
    UIElement& panel = *Instance->Panel;
    panel[Parts::Title].SetText(GameText::GetNetworkItemType(item.Type));
    UIElement& tab = panel[Parts::Thing];
    UIFunction::SetupNetworkItemTab(tab, item, false, failItem, {});
    tab[ItemEntryBlock::Button].SetInteractable(false);
    // Takes the place of an action that still waits from an earlier pop-up.
    Instance->onConfirmAction_ = std::move(nextAction);
    LayerControl->OpenPopUpPage(*Instance);
}

// Only gains need a sign added: 500 becomes "+500", while -20 brings its own minus and 0 stays
// bare.
void UIItemInfo::NoteAmount(const NetworkItem& item) {
    const std::string sign = item.Amount > 0 ? "+" : "", kind = GameText::GetNetworkItemType(item.Type);
    UINotification::AddNoficationRequest(Localization::Format("獲得{0}{1}{2}", {kind, sign, ToText(item.Amount)}));
}

// The tab's text is parsed back into an item. A text that yields the type None opens nothing.
void UIItemInfo::ShowItemTabInfo(UIElement& entry) {
    if (entry.StringValue.empty()) return LogInfo("empty item string value");
    const NetworkItem item = NetworkItemFactory::ParseItem(entry.StringValue);
    if (item.Type != NetworkItemEnum::None) StartItemInfo(item);
}

// Tries the item's own row first, then the character behind a chip or ticket; if neither is found,
// the ID itself is shown as unknown.
void UIItemInfo::ShowGameItemInfo(const NetworkItem& item) {
    const ItemData* data = Tables().GetAccountItem(item.ID);
    if (data) return Explain(data->ItemDescription, data->EffectDescription);
    // Tickets and chips stand for a character, and have no row of their own.
    int character = 0, star = 0;
    // The chip ID of character 0 is the base of the range: were it 5000, item 5012 would stand for
    // character 12.
    if (NetworkItemFactory::ISCharacterChip(item.ID)) character = item.ID - NetworkItemFactory::GetCharacterChipID(0);
    // A character found from a chip skips the second lookup. That one also fills star, which isn't
    // needed here.
    if (character > 0 || NetworkItemFactory::GetCharacterUnlockItemDetail(item.ID, character, star))
        if (const CharTemplate* person = Tables().GetCharTemplate(character)) return Explain(person->CharName, person->Description);
    Explain(Localization::Format("不明物品ID: {0}", {ToText(item.ID)}), "");
}

void UIItemInfo::ShowTalentInfo(const NetworkItem& item) {
    const Talent* talent = Tables().GetTalent(item.ID);
    if (talent) return Explain(talent->TalentEffectInfo, talent->TalentStoryInfo);
    Explain(Localization::Format("不明履歷ID: {0}", {ToText(item.ID)}), "");
}

void UIItemInfo::ShowCharacterInfo(const NetworkItem& item) {
    const CharTemplate* person = Tables().GetCharTemplate(item.ID);
    // The description fills the main text and the story stays empty, so Explain hides the details.
    Explain(person ? person->Description : Localization::Format("不明主角角色ID: {0}", {ToText(item.ID)}), "");
}

void UIItemInfo::Explain(const std::string& description, const std::string& backStory) {
    Panel[Parts::Description].SetText(description);
    Panel[Parts::Story].SetText(backStory);
    // An empty story hides its whole section, also when the previous thing had one.
    Panel[Parts::Details].SetShown(!backStory.empty());
}

void UIItemInfo::CloseByGachaSkip() {
    if (!Instance || !Instance->IsPanelShown()) return;
    // Dropped before the page closes, because mClose would run it.
    Instance->onConfirmAction_ = nullptr;
    LayerControl->ClosePage(Instance);
}

void UIItemInfo::mClose() {
    UISoundPlayer::Play(UISound::GeneralButton);
    // Hidden before the action runs, since that may open this very pop-up for the next reward.
    ShowPanel(false);
    RunOnce(onConfirmAction_);
}

void UIItemInfo::ForceQuit() {
    ShowPanel(false);
    onConfirmAction_ = nullptr;
}

}  // namespace sorvane
