/*
 * Describes items and their rewards to the record system by pairing each field's name as text with
 * a pointer to the member. The unnamed pointer argument only selects the overload by its type and
 * is never read. ItemData lists the two reward types as vectors among its fields.
 */
#include "model/ItemData.h"

namespace sorvane {

const RecordInfo& RecordOf(const AccountReward*) {
    using R = AccountReward;
    // Built once, on the first call, and kept until the program ends, so the returned reference
    // stays valid.
    static const RecordInfo info = Record<R>("AccountReward", {{"Type", &R::Type}, {"Value", &R::Value}});
    return info;
}

const RecordInfo& RecordOf(const BattleItemReward*) {
    using R = BattleItemReward;
    static const RecordInfo info = Record<R>("BattleItemReward", {{"Operation", &R::Operation}, {"Value", &R::Value}});
    return info;
}

const RecordInfo& RecordOf(const ItemData*) {
    using R = ItemData;
    // A field added to ItemData stays out of its record until it is paired with a name here.
    static const RecordInfo info = Record<R>(  //
        "ItemData",                            //
        {{"ItemName", &R::ItemName},
         {"ItemID", &R::ItemID},
         {"SpriteID", &R::SpriteID},
         {"CanUseEnMasse", &R::CanUseEnMasse},
         {"Type", &R::Type},
         {"DiamondPrice", &R::DiamondPrice},
         {"MaxCount", &R::MaxCount},
         {"MaxUsePerChar", &R::MaxUsePerChar},
         {"Usage", &R::Usage},
         {"ItemDescription", &R::ItemDescription},
         {"EffectDescription", &R::EffectDescription},
         {"SourceDescription", &R::SourceDescription},
         {"CharRewards", &R::CharRewards},
         {"AccountRewards", &R::AccountRewards},
         {"BattleRewards", &R::BattleRewards},
         {"ItemExpirationType", &R::ItemExpirationType},
         {"ExpireDateTime", &R::ExpireDateTime},
         {"ExpirationDay", &R::ExpirationDay}});
    return info;
}

}  // namespace sorvane
