#pragma once

#include "server/client/BaseReplyObj.h"
#include "server/records/ConfigRecords.h"
#include "server/records/ServerData.h"

// Replies to the requests of start-up and to the clock sync.

namespace sorvane {

// From here on, requests go where the server says.
struct ServerToAsk {
    sorvane::dbConfigServer dbConfigServer;
    OrZero<int> Sort;

    void UpdateToServer(NetworkManager& server);
};
struct GetConfigServerReplyobj : ReplyOf<ServerToAsk> {};

struct CurrentConfig {
    sorvane::dbConfigGame dbConfigGame;

    void UpdateToServerData(ServerData& data) const { data.SetconfigGame(dbConfigGame); }
};
struct GetConfigReplyobj : ReplyOf<CurrentConfig> {};

struct CurrentNotice {
    std::optional<dbServerBusyNotice> BusyNotice;
};
struct GetServerBusyNoticeReplyObj : ReplyOf<CurrentNotice> {};

struct SyncClockReplyObj : BaseReplyObj {
    DateTime server_t;

    void ParseStringArray(MessageFields& fields) override;
};

}  // namespace sorvane
