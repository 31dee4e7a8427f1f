#pragma once

#include "server/client/BaseReplyObj.h"
#include "server/records/AdvertRecords.h"
#include "server/records/ServerData.h"

namespace sorvane {

// The last part of the replies to all that an advert can pay for.
struct AdvertUse {
    GemeralAds_Replyobj adsReplyObj;

    void UpdateToServerData(ServerData& data) const { data.UpdateAds(adsReplyObj); }
};

}  // namespace sorvane
