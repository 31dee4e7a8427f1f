/*
 * Shows items, rewards and exchange offers on three kinds of tab. For an entry block the way goes
 * from SetupNetworkItemList, which drops kinds it can't show and takes a tab from the pool, to
 * SetupNetworkItemTab, which resets the tab and chooses by kind; for Item::Item, SetupItem then
 * chooses again by id. Kinds that need no lookup by id share one table of names and pictures.
 * Because tabs are used again, the reset comes before anything is written, and marks such as new
 * or selected come after.
 */
#include "ui/UIFunctionItems.h"

#include "assets/SpriteMaster.h"
#include "engine/Engine.h"
#include "engine/Resources.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "foundation/Utf8.h"
#include "layouts/Common/RewardClaim.h"
#include "layouts/UIPrefabs/ItemEntryBlock.h"
#include "layouts/UIPrefabs/PointExchangeTab.h"
#include "model/CharTemplate.h"
#include "model/CombatCharData.h"
#include "model/GameData.h"
#include "model/InnerStrengthData.h"
#include "model/ItemData.h"
#include "model/Rewards.h"
#include "model/SpecialStrikeData.h"
#include "model/Talent.h"
#include "server/client/ClientData.h"
#include "server/records/RedeemRewardResult.h"
#include "server/records/SectRecords.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/UIElementHelper.h"
#include "ui/UIFunction.h"
#include "ui/UIItemInfo.h"
#include "ui/UIObjectPool.h"
#include "ui/Widgets.h"

namespace sorvane::UIFunction {

using layouts::UIPrefabs::PointExchangeTab, layouts::Common::RewardClaim, layouts::UIPrefabs::ItemEntryBlock;

namespace {

using namespace UIElementHelper;
using Item = NetworkItemEnum;

constexpr Color kWhite{1, 1, 1, 1}, kGrey{0.5f, 0.5f, 0.5f, 1};

// The item's name, kind and id for the log.
std::string Describe(const NetworkItem& item) { return Name(item.Type) + " ID: " + ToText(item.ID) + " Amount: " + ToText(item.Amount); }

// Kinds that are a picture, a name and an amount.
const struct PlainKind {
    Item Type;
    // A key for Localization, not the text that is shown.
    const char* Name;
    const char* Picture;
} kPlainKinds[] = {
    {Item::Coin, "Cash", "UISprites/Item_GameCash"},
    {Item::Gold, "PaidDiamond", "UISprites/Item_PaidDiamond"},
    {Item::FreeGold, "Diamond", "UISprites/Item_Diamond"},
    {Item::CharacterSlot, "CharacterSlot", "UISprites/Item_CharacterSlot"},
    {Item::TalentExchangePoint, "ShopEventPoints", "UISprites/Item_TalentPoint"},
    {Item::Stamina, "Stamina", "UISprites/Item_Stamina"},
    {Item::SectPoint, "Guild_ExchangePoints", "UISprites/StarBig"},
    {Item::Soul, "Guild_Soul", "UISprites/StarBig"},
    {Item::SectCoin, "Guild_Capital", "UISprites/StarBig"},
};

// Null means that the kind is handled elsewhere or is unknown. For a kind without a case in the
// switches, a new row is enough to have it listed by CanStandInList, drawn by SetupNetworkItemTab
// and passed without a log line by GetNetworkItemViewInfo.
const PlainKind* FindPlainKind(Item type) {
    for (const PlainKind& kind : kPlainKinds)
        if (kind.Type == type) return &kind;
    return nullptr;
}

// Without any mark of its last use.
void ResetItemEntryBlock(UIElement& tab) {
    // Name, main picture and amount are not cleared; the setup that follows has to write them.
    tab[ItemEntryBlock::Paper].SetSprite(SpriteMaster::GetGeneralSprite(GeneralSprite::TabBlock));
    tab[ItemEntryBlock::Tag].Object().SetScale(1);
    ShowParts(tab,
              {ItemEntryBlock::Checked, ItemEntryBlock::StarsPlate, ItemEntryBlock::Shade, ItemEntryBlock::TagPlate,
               ItemEntryBlock::Selected, ItemEntryBlock::PricePlate},
              false);
}

void SetupUnknown(UIElement& tab, const NetworkItem& item) {
    ItemTab_SetName(tab, Localization::Get("UnknownItem"));
    ItemTab_SetMainIcon(tab, GeneralSprite::QuestionMark);
    ItemTab_SetAmount(tab, item.Amount);
}

// Sorts by id, from the special to the general: a character ticket, a chip, then the item table.
// The action comes by reference and is copied for SetupItemEntry, since SetupNetworkItemTab still
// needs its own afterwards.
void SetupItem(UIElement& tab, const NetworkItem& item, const UIElement::Action& onClickAction) {
    int character = 0, star = 0;
    if (NetworkItemFactory::GetCharacterUnlockItemDetail(item.ID, character, star))
        return SetupTicketCharItemTab(tab, star, character, item.Amount);
    // Chip ids are template ids moved up by a fixed base, the chip id of template 0. Were that
    // base 5000, item 5012 would be the chip of template 12.
    if (NetworkItemFactory::ISCharacterChip(item.ID))
        return SetCharacterChipItemTab(tab, item.ID - NetworkItemFactory::GetCharacterChipID(0), item.Amount);
    if (const ItemData* data = Tables().GetAccountItem(item.ID)) return SetupItemEntry(tab, *data, item.Amount, onClickAction);
    LogError("Invalid Item ID: " + ToText(item.ID));
    SetupUnknown(tab, item);
}

// Has to agree with the switch in SetupNetworkItemTab: a kind that gets a case there stays out of
// reward lists until it is named here too.
bool CanStandInList(Item type) {
    return FindPlainKind(type) || type == Item::CharacterUnlock || type == Item::Gacha_NPC || type == Item::Item || type == Item::Talent;
}

}  // namespace

// ---- item entries ----

void SetItemEntry_NewItem(UIElement& tab) {
    // Call this after the tab is set up, because ResetItemEntryBlock hides the tag plate.
    tab[ItemEntryBlock::Tag].SetText(Localization::Get("Inventory_NewItemAlert"));
    tab[ItemEntryBlock::TagPlate].SetShown(true);  // which moves by itself
}

void ToggleItemEntrySelection(UIElement& tab, bool isSelected) {
    ItemTab_TabGlow(tab, isSelected);
    tab[ItemEntryBlock::Selected].SetShown(isSelected);
}

void SetupItemEntry(UIElement& tab, const ItemData& itemData, int count, UIElement::Action onClickAction, bool dimPanelOn) {
    ResetItemEntryBlock(tab);
    tab.EntryID = itemData.ItemID;
    ItemTab_SetName(tab, itemData.ItemName);
    ItemTab_SetMainIcon(tab, SpriteMaster::GetItemIconSprite(itemData.SpriteID));
    ItemTab_DimPanel(tab, dimPanelOn);
    ItemTab_SetAmount(tab, count);
    // The test has to come before the move below, after which onClickAction may be empty.
    tab[ItemEntryBlock::Button].SetInteractable(onClickAction != nullptr);
    if (onClickAction) tab.On(ItemEntryBlock::Open, std::move(onClickAction));
}

// The count has no name because it is not used: a ticket shows its star grade instead, and the
// amount is emptied. Grade 4 puts a 4 in front of the localized ticket name and sets four stars.
void SetupTicketCharItemTab(UIElement& tab, int starGrade, int templateID, int) {
    ResetItemEntryBlock(tab);
    ItemTab_SetName(tab, ToText(starGrade) + Localization::Get("CharacterTicket"));
    ItemTab_SetAmount(tab, {});
    ItemTab_SetStars(tab, starGrade);
    if (const CharTemplate* person = Tables().GetCharTemplate(templateID))
        return SpriteMaster::GetCharacterSprite(ItemTab_MainIcon(tab), person->CharSpriteID, CharSpriteType::Thumbnail);
    LogError("Invalid Template ID " + ToText(templateID) + " for Item Tab");
    ItemTab_SetMainIcon(tab, GeneralSprite::QuestionMark);
}

// The name is the same for every character, so the portrait and the count tell one chip from
// another.
void SetCharacterChipItemTab(UIElement& tab, int templateID, int count) {
    ResetItemEntryBlock(tab);
    ItemTab_SetName(tab, Localization::Get("CharacterChip"));
    ItemTab_SetAmount(tab, count);
    if (const CharTemplate* person = Tables().GetCharTemplate(templateID))
        return SpriteMaster::GetCharacterSprite(ItemTab_MainIcon(tab), person->CharSpriteID, CharSpriteType::Thumbnail);
    LogError("Invalid Template ID " + ToText(templateID) + " for Item Tab");
    ItemTab_SetMainIcon(tab, GeneralSprite::QuestionMark);
}

void SetupNetworkItemTab(UIElement& tab, const NetworkItem& item, bool isClaimed, const NetworkItem_ProcessFail* failItem,
                         UIElement::Action onClickAction) {
    ResetItemEntryBlock(tab);
    tab.EntryID = item.ID;
    tab.StringValue = item.ToString();
    // SetupItemEntry may have left the button off in an earlier use.
    tab[ItemEntryBlock::Button].SetInteractable(true);
    // No amount unless a case below sets one. For CharacterUnlock and Gacha_NPC the Amount is the
    // star grade, so 3 means three stars and must not appear as a count.
    ItemTab_SetAmount(tab, {});
    switch (item.Type) {
        case Item::CharacterUnlock:
            ItemTab_SetStars(tab, item.Amount);
            ItemTab_SetName(tab, GameText::GetCharacterName(item.ID));
            if (const CharTemplate* person = Tables().GetCharTemplate(item.ID))
                SpriteMaster::GetCharacterSprite(ItemTab_MainIcon(tab), person->CharSpriteID, CharSpriteType::Thumbnail);
            else
                ItemTab_SetMainIcon(tab, GeneralSprite::QuestionMark);
            break;
        case Item::Gacha_NPC:
            ItemTab_SetStars(tab, item.Amount);
            ItemTab_SetName(tab, GameText::GetNPCName(item.ID));
            if (const CombatCharData* npc = Tables().GetNPCCombatant(item.ID))
                SpriteMaster::GetCharacterSprite(ItemTab_MainIcon(tab), npc->SpriteID, CharSpriteType::Thumbnail);
            else
                ItemTab_SetMainIcon(tab, GeneralSprite::QuestionMark);
            break;
        // This can reset the tab a second time and write an amount of its own, which is why the
        // claimed mark waits until after the switch.
        case Item::Item: SetupItem(tab, item, onClickAction); break;
        case Item::Talent: {
            const Talent* talent = Tables().GetTalent(item.ID);
            if (!talent) {
                LogError("Invalid talent ID: " + ToText(item.ID));
                return ItemTab_SetName(tab, Localization::Get("UnknownTalent") + ToText(item.ID));
            }
            ItemTab_SetName(tab, talent->TalentName);
            ItemTab_SetMainIcon(tab, SpriteMaster::GetTalentIconSprite(talent->TalentSpriteID));
            break;
        }
        default:
            if (const PlainKind* kind = FindPlainKind(item.Type)) {
                ItemTab_SetName(tab, std::string(Trim(Localization::Get(kind->Name))));
                ItemTab_SetMainIcon(tab, TheEngine().Resources.LoadSprite(kind->Picture));
                ItemTab_SetAmount(tab, item.Amount);
                // A talent that the player had already became these points.
                if (item.Type != Item::TalentExchangePoint || !failItem) break;
                LogInfo("Talent Alt: " + Name(failItem->Error) + " " + Name(failItem->Handle));
                // Name and amount remain those of the points; only the picture changes to the
                // talent in ReplaceItem. So 50 points given for a talent show 50 with that
                // talent's icon. If the talent is not in the table, the picture of the points
                // stays.
                if (const Talent* talent = Tables().GetTalent(failItem->ReplaceItem.ID))
                    ItemTab_SetMainIcon(tab, SpriteMaster::GetTalentIconSprite(talent->TalentSpriteID));
                break;
            }
            LogError("Undefined Item Type: " + Describe(item));
            SetupUnknown(tab, item);
    }
    ItemTab_IsClaimed(tab, isClaimed);
    tab.On(ItemEntryBlock::Open, std::move(onClickAction));
}

void SetupNetworkItemList(const std::vector<NetworkItem>& rewards, const OrderedMap<int, NetworkItem_ProcessFail>& failItems,
                          SceneObject& listParent, std::vector<Ref<UIElement>>& itemTabs, bool isClaimed) {
    // Runs by index since failItems is keyed by the place in rewards. k counts skipped rewards
    // too: if the second of three is skipped, the third is still looked up under 2.
    for (size_t k = 0; k < rewards.size(); ++k) {
        const NetworkItem& reward = rewards[k];
        LogInfo("Reward item:[Type " + Name(reward.Type) + "] [ID " + ToText(reward.ID) + "][Amount " + ToText(reward.Amount) + "]");
        if (!CanStandInList(reward.Type)) {
            LogInfo("Invalid Item Type: " + Describe(reward));
            continue;
        }
        const auto fail = failItems.find(static_cast<int>(k));
        // Taken only after the check, so a skipped reward uses up no tab.
        UIElement& tab = UIObjectPool::GetUIObject(UIPrefabType::ItemEntryBlock, listParent);
        SetupNetworkItemTab(tab, reward, isClaimed, fail != failItems.end() ? &fail->second : nullptr, UIItemInfo::ShowItemTabInfo);
        // Tabs are added behind those already in itemTabs. Once a reward is skipped, a tab's place
        // here is no longer its place in rewards.
        itemTabs.emplace_back(tab);
    }
}

// ---- the reward of a collection ----

void SetupRewardClaimButton(UIElement& tab, const NetworkItem& reward, RewardClaimStatus claimStatus) {
    const bool isReady = claimStatus == RewardClaimStatus::AwaitClaim;
    tab[RewardClaim::Button].SetInteractable(isReady);
    tab[RewardClaim::Glow].SetShown(isReady);
    if (reward.Type == Item::Gold || reward.Type == Item::FreeGold) {
        tab[RewardClaim::Diamonds].SetShown(true);
        tab[RewardClaim::Talent].SetShown(false);
        tab[RewardClaim::Count].SetText(ToText(reward.Amount));
        tab[RewardClaim::Icon].SetSprite(SpriteMaster::GetGeneralSprite(isReady ? GeneralSprite::RewardDiamond_Ready
                                                                        : claimStatus == RewardClaimStatus::Claimed
                                                                            ? GeneralSprite::RewardDiamond_Claimed
                                                                            : GeneralSprite::RewardDiamond_NotReach));
        tab[RewardClaim::Icon].SetNativeSize();
    } else if (reward.Type == Item::Talent) {
        tab[RewardClaim::Diamonds].SetShown(false);
        tab[RewardClaim::Talent].SetShown(true);
        const Talent* talent = Tables().GetTalent(reward.ID);
        if (!talent) return LogError("FG Reward " + Describe(reward));
        tab[RewardClaim::TalentIcon].SetSprite(SpriteMaster::GetTalentIconSprite(talent->TalentSpriteID));
        // Claimed and not yet reached look alike here; both are grey.
        tab[RewardClaim::TalentIcon].SetColor(isReady ? kWhite : kGrey);
    } else if (const ItemData* item = reward.Type == Item::Item ? Tables().GetAccountItem(reward.ID) : nullptr) {
        // An item borrows the part that diamonds use, with its own icon and count. The icon is the
        // same for every status, so the button and the glow alone show whether it can be claimed.
        tab[RewardClaim::Diamonds].SetShown(true);
        tab[RewardClaim::Talent].SetShown(false);
        tab[RewardClaim::Count].SetText(ToText(reward.Amount));
        tab[RewardClaim::Icon].SetSprite(SpriteMaster::GetItemIconSprite(item->SpriteID));
    }
}

// ---- point exchange ----

bool GetNetworkItemViewInfo(UIElement& tab, const NetworkItem& item, ItemInfoType& type) {
    // Set first so that each way out leaves a defined value. A talent, a chip or an ordinary item
    // keeps None even though its picture is shown and the result is true.
    type = ItemInfoType::None;
    Image& icon = tab[PointExchangeTab::Icon];
    const auto show = [&](Ref<Sprite> sprite) {
        icon.SetSprite(std::move(sprite));
        return true;
    };
    // The parameter named type hides the outer one, so the info kind has to be set before this is
    // called and cannot be changed in it.
    const auto showPerson = [&](int spriteID, CharSpriteType type) {
        SpriteMaster::GetCharacterSprite(icon, spriteID, type);
        return true;
    };
    switch (item.Type) {
        case Item::CharacterUnlock:
            if (const CharTemplate* person = Tables().GetCharTemplate(item.ID)) {
                type = ItemInfoType::PCR;
                return showPerson(person->CharSpriteID, CharSpriteType::MainCharThumbnail);
            }
            break;
        case Item::Gacha_NPC:
            if (const CombatCharData* npc = Tables().GetNPCCombatant(item.ID)) {
                type = ItemInfoType::NPC;
                return showPerson(npc->SpriteID, CharSpriteType::MainCharThumbnail);
            }
            break;
        case Item::Item: {
            const ItemData* data = Tables().GetAccountItem(item.ID);
            int skill = -1, character = 0, star = 0;
            if (GameSystem::IsCombatSkillTomb(data, skill)) {
                type = ItemInfoType::CombatSkill;
                // Skill ids below 20000 are looked up as inner strengths, the rest as special
                // strikes: 19999 goes to GetInnerStrength, 20000 to GetSpecialStrike. So at most
                // one of the two pointers is set.
                const InnerStrengthData* is = skill < 20000 ? Tables().GetInnerStrength(skill) : nullptr;
                const SpecialStrikeData* ss = skill < 20000 ? nullptr : Tables().GetSpecialStrike(skill);
                if (!is && !ss) break;
                SpriteMaster::GetCombatSkillIcon(icon, is ? is->SpriteID : ss->SpriteID);
                return true;
            }
            if (NetworkItemFactory::ISCharacterChip(item.ID)) character = item.ID - NetworkItemFactory::GetCharacterChipID(0);
            // Once a chip has given a character above 0, the ticket test is not run; otherwise
            // that test fills character. If the template is then unknown, the item's own icon is
            // not tried and the name is shown instead.
            if (character > 0 || NetworkItemFactory::GetCharacterUnlockItemDetail(item.ID, character, star)) {
                if (const CharTemplate* person = Tables().GetCharTemplate(character))
                    return showPerson(person->CharSpriteID, CharSpriteType::Thumbnail);
            } else if (data) {
                return show(SpriteMaster::GetItemIconSprite(data->SpriteID));
            }
            break;
        }
        case Item::Talent:
            if (const Talent* talent = Tables().GetTalent(item.ID)) return show(SpriteMaster::GetTalentIconSprite(talent->TalentSpriteID));
            break;
        default:
            // Plain kinds and CharacterSaveSlot have no picture here but are expected, so only
            // others are logged. All of them go on to the name below.
            if (!FindPlainKind(item.Type) && item.Type != Item::CharacterSaveSlot)
                LogInfo("Item Info: Undefined Item info type: " + Name(item.Type));
    }
    // Reached whenever no picture was set. The -1 values leave out the stars and the amount, and
    // the empty texts clear what an earlier item wrote.
    SetPointExItemData(tab, GameText::GetNetworkItemNameOnly(item), -1, -1, "", "");
    return false;
}

void SetPointExItemData(UIElement& tab, const std::string& name, int star, int quantity, const std::string& textShort,
                        const std::string& textLong) {
    // A quantity of 3 adds x3 behind the name; 0 or less gives the name alone.
    tab[PointExchangeTab::Name].SetText(quantity > 0 ? name + " x" + ToText(quantity) : name);
    tab[PointExchangeTab::Tag].SetText(textShort);
    tab[PointExchangeTab::Description].SetText(textLong);
    UIElement& stars = tab[PointExchangeTab::Stars];
    if (star > 0) SetStarPanel(stars, star, 5);
    stars.Object().SetShown(star > 0);
}

// Call this after SetPointExItemData and GetNetworkItemViewInfo, since both can write the tag that
// holds the limit here.
void SetupPointExData(UIElement& tab, const dbSectExchangeData& data, int exchanged) {
    tab.EntryID = data.SED_ID;
    tab[PointExchangeTab::Price].SetText(ToText(data.SED_Price.Amount));
    // FOREVER means no limit and no tag plate. Otherwise 2 exchanges with a LIMIT_VAL of 5 give
    // the period and 2/5.
    const bool isLimited = data.LIMIT_PERIOD != ShopLimitPeriod::FOREVER;
    tab[PointExchangeTab::TagPlate].SetShown(isLimited);
    if (isLimited)
        tab[PointExchangeTab::Tag].SetText(GameText::GetShopLimitPeriod(data.LIMIT_PERIOD) + " " + ToText(exchanged) + "/" +
                                           ToText(data.LIMIT_VAL));
}

}  // namespace sorvane::UIFunction
