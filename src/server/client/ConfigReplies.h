#pragma once

#include "server/client/BaseReplyObj.h"
#include "server/records/ConfigRecords.h"
#include "server/records/ServerData.h"

// Replies to the requests of start-up and to the clock sync.

namespace sorvane {

// From here on, requests go where the server says.
struct GetConfigServerReplyobj : BaseReplyObj {
    sorvane::dbConfigServer dbConfigServer;
    int Sort = 0;

    void ParseStringArray(ReplyFields& fields) override;
};

struct CurrentConfig {
    sorvane::dbConfigGame dbConfigGame;

    void UpdateToServerData(ServerData& data) const { data.SetconfigGame(dbConfigGame); }
};
struct GetConfigReplyobj : ReplyOf<CurrentConfig> {};

struct GetServerBusyNoticeReplyObj : BaseReplyObj {
    std::optional<dbServerBusyNotice> BusyNotice;

    void ParseStringArray(ReplyFields& fields) override { fields.Read(BusyNotice); }
};

struct SyncClockReplyObj : BaseReplyObj {
    DateTime server_t;

    void ParseStringArray(ReplyFields& fields) override;
};

}  // namespace sorvane
