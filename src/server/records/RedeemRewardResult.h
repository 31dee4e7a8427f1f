#pragma once

#include <string>
#include <vector>

#include "foundation/Record.h"
#include "model/NetworkItem.h"

namespace sorvane {

// Why an entry of a reward was not granted as it stood, and what the server did instead. Every handle from
// SendToMail on means that the entry went to the player's mailbox.
SORVANE_ENUM(ProcessFailEnum, Unknown = 0, ItemNotExist = 1, ReachItemLimit = 2, WillReachItemLimit = 3, CharacterSlotRereachLimit = 4,
             CharacterSaveSlotRereachLimit = 5, CharacterAlreadyUnlock = 6, TalentAlreadyUnlock = 7)
SORVANE_ENUM(ProcessHandleEnum, Unknown = 0, Normal = 1, Exchange = 2, Gift = 3, LimitClaim = 4, SendToMail = 1000000,
             SendToMail_Single = 1000001, SendToMail_AmountOverFlow = 1000002)

struct NetworkItem_ProcessFail {
    NetworkItem ReplaceItem;  // what was given instead
    ProcessFailEnum Error{};
    ProcessHandleEnum Handle{};

    bool IsSentToMail() const { return Handle >= ProcessHandleEnum::SendToMail; }
    std::string ToString() const;
};
const RecordInfo& RecordOf(const NetworkItem_ProcessFail*);

// What the server granted: a reward of any kind, down to the last purchase.
struct RedeemRewardResult {
    std::vector<NetworkItem> OriginalRedeemItems;
    OrderedMap<int, NetworkItem_ProcessFail> NormalProcessFailItems;  // by position in the list of items
    bool AnySendToMail = false;

    // The items to add to the cache. Those that went to the mailbox stand as error items, which grant nothing,
    // unless they are asked for.
    std::vector<NetworkItem> GetProcessedItem(bool inCludeSentToMail) const;
    std::vector<NetworkItem> ItemSentToMail() const;
};
const RecordInfo& RecordOf(const RedeemRewardResult*);

// A list of items that travels as one item text inside an object.
struct NetworkItemCollection {
    std::vector<NetworkItem> networkItems;

    std::string ToString() const { return NetworkItemFactory::ParseItemsToString(networkItems); }
};
const RecordInfo& RecordOf(const NetworkItemCollection*);

}  // namespace sorvane
