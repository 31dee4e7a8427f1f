#include <deque>

#include "game/Requests.h"
#include "model/GameData.h"
#include "model/VersionData.h"
#include "server/client/TableReplies.h"
#include "tables/CSVEntry.h"

namespace sorvane {

// No table is kept on the device yet: all are fetched at each log-in.
void GameManager::DataBaseInit2(Done OnSuccess, Fail OnFail) {
    NetworkManager& network = *NetworkManager::Instance;
    network.GetCSVRaw_Login(Ask<CSVLogin_ReplyObj>(
                                F::GetCSVRaw_LoginCheckVersion, "遊戲資料",
                                [=, this](const CSVLogin_ReplyObj& reply) {
                                    OrderedMap<DATAPART_CSV, int> parts;
                                    for (const auto& [kind, list] : reply.UpdateList) parts[kind] = list.empty() ? 1 : list.front();
                                    UpdateCSVPart(parts, OnSuccess);
                                },
                                OnFail),
                            network.serverData.configGame.DataVersion, {});
}

void GameManager::UpdateCSVPart(const OrderedMap<DATAPART_CSV, int>& UpdateParts, Done OnSuccess) {
    if (UpdateParts.empty()) return Run(std::move(OnSuccess));
    const auto [kind, part] = *UpdateParts.begin();
    OrderedMap<DATAPART_CSV, int> rest = UpdateParts;
    rest.erase(kind);
    const Done next = [=, this] { UpdateCSVPart(rest, OnSuccess); };
    NetworkManager::Instance->GetCSVRaw_General(
        Ask<BaseCSVReplyObj>(
            F::GetCSVRaw_General, "遊戲資料", [=](const auto&) { next(); }, [=](APIRequestFunc, APIError) { next(); }),
        kind, part, "");
}

}  // namespace sorvane
