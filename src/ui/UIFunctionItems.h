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
void ToggleItemEntrySelection(UIElement& tab, bool IsSelected);
// Without an action its button does nothing.
void SetupItemEntry(UIElement& tab, const ItemData& itemData, int Count, UIElement::Action OnClickAction, bool DimPanelOn = false);
void SetupTicketCharItemTab(UIElement& tab, int StarGrade, int TemplateID, int Count);
void SetCharacterChipItemTab(UIElement& tab, int TemplateID, int Count);
// Anything that the server grants. FailItem, which may be none, is what became of it instead.
void SetupNetworkItemTab(UIElement& tab, const NetworkItem& item, bool IsClaimed, const NetworkItem_ProcessFail* FailItem,
                         UIElement::Action OnClickAction);
// One from the pool for each reward that can be shown; a tap explains it. FailItems go by the reward's place.
void SetupNetworkItemList(const std::vector<NetworkItem>& Rewards, const OrderedMap<int, NetworkItem_ProcessFail>& FailItems,
                          SceneObject& ListParent, std::vector<Ref<UIElement>>& ItemTabs, bool IsClaimed);

// --- the button that claims the reward of a collection ---
void SetupRewardClaimButton(UIElement& tab, const NetworkItem& Reward, RewardClaimStatus ClaimStatus);

// --- UIPrefabs/PointExchangeTab ---
// What its info button can show.
SORVANE_ENUM(ItemInfoType, None = 0, CombatSkill = 1, PCR = 2, NPC = 3)
// Sets the picture. Without one it fills the texts with the item's name, and gives false.
bool GetNetworkItemViewInfo(UIElement& tab, const NetworkItem& item, ItemInfoType& Type);
void SetPointExItemData(UIElement& tab, const std::string& Name, int Star, int Quantity, const std::string& TextShort,
                        const std::string& TextLong);
void SetupPointExData(UIElement& tab, const dbSectExchangeData& data, int Exchanged);

}  // namespace UIFunction

}  // namespace sorvane
