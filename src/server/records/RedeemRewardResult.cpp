/*
 * Gives the results of granted rewards their keys in JSON and works out from them which items were
 * received and which went to the mailbox. The original items and the failures are separate
 * collections, tied together by position, so the order of the original items must be kept.
 */
#include "server/records/RedeemRewardResult.h"

#include "server/records/TextForms.h"

namespace sorvane {

const RecordInfo& RecordOf(const NetworkItem_ProcessFail*) {
    using R = NetworkItem_ProcessFail;
    static const RecordInfo info = Record<R>("NetworkItem_ProcessFail", {{"R", &R::ReplaceItem}, {"E", &R::Error}, {"S", &R::Handle}});
    return info;
}

const RecordInfo& RecordOf(const RedeemRewardResult*) {
    using R = RedeemRewardResult;
    static const RecordInfo info = Record<R>(  //
        "RedeemRewardResult",                  //
        {
            Member("RW", &R::OriginalRedeemItems).As<ItemListForm>(),
            {"FI", &R::NormalProcessFailItems},
            {"AT", &R::AnySendToMail},
        });
    return info;
}

const RecordInfo& RecordOf(const NetworkItemCollection*) {
    using R = NetworkItemCollection;
    static const RecordInfo info = Record<R>("NetworkItemCollection", {Member("raw", &R::networkItems).As<ItemListForm>()});
    return info;
}

std::string NetworkItem_ProcessFail::ToString() const { return " [" + ReplaceItem.ToString() + "] [" + Name(Error) + "]"; }

// An entry without a failure passes unchanged. Without the mailed items, a Gift yields two items,
// the entry and its ReplaceItem, so the result can be longer than the original list and its
// positions need not match.
std::vector<NetworkItem> RedeemRewardResult::GetProcessedItem(bool inCludeSentToMail) const {
    std::vector<NetworkItem> items;
    for (int position = 0; const NetworkItem& item : OriginalRedeemItems) {
        // The position advances here for every item, before the continue, or later failures would
        // be matched to the wrong entries.
        const NetworkItem_ProcessFail* fail = Find(NormalProcessFailItems, position++);
        if (!fail) {
            items.push_back(item);
            continue;
        }
        // A gift comes on top of the entry itself.
        if (!inCludeSentToMail && fail->Handle == ProcessHandleEnum::Gift) items.push_back(item);
        items.push_back(!inCludeSentToMail && fail->IsSentToMail() ? NetworkItemFactory::ErrorItem : fail->ReplaceItem);
    }
    return items;
}

// AnySendToMail decides first: when it is false the result is empty, whatever the failures say.
std::vector<NetworkItem> RedeemRewardResult::ItemSentToMail() const {
    std::vector<NetworkItem> items;
    if (!AnySendToMail) return items;
    for (const auto& [position, fail] : NormalProcessFailItems)
        if (fail.IsSentToMail()) items.push_back(fail.ReplaceItem);
    return items;
}

}  // namespace sorvane
