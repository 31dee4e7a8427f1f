#pragma once

#include <string>
#include <vector>

#include "engine/UIElement.h"
#include "foundation/Enumeration.h"
#include "foundation/OrderedMap.h"

namespace sorvane {

struct ItemData;
struct NetworkItem;
struct NetworkItem_ProcessFail;
struct dbSectExchangeData;

SORVANE_ENUM(RewardClaimStatus, NotReady = 0, AwaitClaim = 1, Claimed = 2)

// Rows and tabs that show an item, a reward, or what points buy.
namespace UIFunction {

// --- UIPrefabs/ItemEntryBlock: a thing with its amount, its stars and its marks ---
void SetItemEntry_NewItem(UIElement& tab);
void ToggleItemEntrySelection(UIElement& tab, bool isSelected);
// Without an action its button does nothing.
void SetupItemEntry(UIElement& tab, const ItemData& itemData, int count, UIElement::Action onClickAction, bool dimPanelOn = false);
void SetupTicketCharItemTab(UIElement& tab, int starGrade, int templateID, int count);
void SetCharacterChipItemTab(UIElement& tab, int templateID, int count);
// Anything that the server grants. failItem, which may be none, is what became of it instead.
void SetupNetworkItemTab(UIElement& tab, const NetworkItem& item, bool isClaimed, const NetworkItem_ProcessFail* failItem,
                         UIElement::Action onClickAction);
// One from the pool for each reward that can be shown; a tap explains it. failItems go by the reward's place.
void SetupNetworkItemList(const std::vector<NetworkItem>& rewards, const OrderedMap<int, NetworkItem_ProcessFail>& failItems,
                          SceneObject& listParent, std::vector<Ref<UIElement>>& itemTabs, bool isClaimed);

// --- the button that claims the reward of a collection ---
void SetupRewardClaimButton(UIElement& tab, const NetworkItem& reward, RewardClaimStatus claimStatus);

// --- UIPrefabs/PointExchangeTab ---
// What its info button can show.
SORVANE_ENUM(ItemInfoType, None = 0, CombatSkill = 1, PCR = 2, NPC = 3)
// Sets the picture. Without one it fills the texts with the item's name, and gives false.
bool GetNetworkItemViewInfo(UIElement& tab, const NetworkItem& item, ItemInfoType& type);
void SetPointExItemData(UIElement& tab, const std::string& name, int star, int quantity, const std::string& textShort,
                        const std::string& textLong);
void SetupPointExData(UIElement& tab, const dbSectExchangeData& data, int exchanged);

}  // namespace UIFunction

}  // namespace sorvane
