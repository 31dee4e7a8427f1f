#include <algorithm>

#include "engine/Engine.h"
#include "foundation/Base64.h"
#include "foundation/Crypto.h"
#include "foundation/DataPathManager.h"
#include "foundation/Json.h"
#include "foundation/LocalData.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "foundation/StringExtension.h"
#include "game/Requests.h"
#include "model/VersionData.h"
#include "server/client/ClientData.h"
#include "server/client/TableReplies.h"
#include "tables/CSVEntry.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "tables/TableParts.h"
#include "ui/Popup.h"

namespace sorvane {

namespace {

std::filesystem::path Folder() { return Network().Paths().persistentDataPath(); }

// The kinds that are kept on the device.
std::vector<DATAPART_CSV> Kinds() {
    std::vector<DATAPART_CSV> kinds = ValuesOf<DATAPART_CSV>();
    std::erase_if(kinds, [](DATAPART_CSV kind) { return kind >= DATAPART_CSV::PlyPartLimit; });
    return kinds;
}

std::string GameDataFileName(DATAPART_CSV type, int Datapart) { return ToBase64(Name(type) + "_" + ToText(Datapart)) + ".dat"; }
std::string GameDataPartName(DATAPART_CSV type, int Datapart) { return Name(type) + "_Pt" + ToText(Datapart) + ".dat"; }

// The server reads the text as ASCII.
std::string GetCheckSum(std::string dataString) {
    std::replace_if(
        dataString.begin(), dataString.end(), [](char c) { return static_cast<unsigned char>(c) > 127; }, '?');
    return StringExtension::UTF8Encode(Md5(dataString));
}

// What the device holds of a table; without any part, an entry that asks for the first one.
std::vector<CSVEntry> GetLocalDatabaseCheckSums(DATAPART_CSV type) {
    std::vector<CSVEntry> entries;
    const int version = Server().configGame.DataVersion;
    for (int part = 1;; ++part) {
        const std::string text = GameManager::LoadGameDataString(type, part);
        if (text.empty()) break;
        entries.push_back({type, part, version, GetCheckSum(text)});
    }
    if (entries.empty()) entries.push_back({type, 1, 0, ""});
    return entries;
}

void SaveDataBaseToLocal(DATAPART_CSV type, int Datapart) {
    const auto& tables = Server().VersionData;
    const CSVData_Base* table = tables ? GetBaseData(*tables, type) : nullptr;
    const std::string* raw = table ? Find(table->Raws, Datapart) : nullptr;
    if (!raw || Folder().empty()) return;
    try {
        LocalData::SaveData(*raw, Folder(), GameDataFileName(type, Datapart));
        LocalData::SaveData("[" + ToText(Datapart) + "," + ToText(table->Version) + "]", Folder(), GameDataPartName(type, Datapart));
    } catch (const std::exception& error) {  // as on a full device: it is fetched again next time
        LogError(std::string("A table can't be stored: ") + error.what());
    }
}

// Reads the parts of the device beside the game, and then joins them to what was downloaded.
void LoadParts(std::vector<CSVEntry> entries, Done OnEnd) {
    TheEngine().InBackground([entries = std::move(entries), folder = Folder(), OnEnd]() -> std::function<void()> {
        std::vector<TableMerge> parts;
        for (const CSVEntry& entry : entries) {
            const std::string file = GameDataFileName(entry.mType, entry.Part);
            std::string text = folder.empty() ? "" : LocalData::LoadData<std::string>(folder, file).value_or("");
            parts.push_back(ReadTablePart(entry.mType, std::move(text), entry.Part, entry.DataVersion));
        }
        return [parts = std::move(parts), OnEnd] {
            for (const TableMerge& join : parts) join(*Server().VersionData);
            Run(OnEnd);
        };
    });
}

}  // namespace

void GameManagerTables::DataBaseInit2(Done OnSuccess, Fail OnFail) {
    std::vector<CSVEntry> local;
    for (const DATAPART_CSV kind : Kinds())
        for (CSVEntry& entry : GetLocalDatabaseCheckSums(kind)) local.push_back(std::move(entry));
    NetworkManager& network = Network();
    network.GetCSVRaw_Login(Ask<CSVLogin_ReplyObj>(
                                F::GetCSVRaw_LoginCheckVersion, "資料驗正",
                                [=, this](const CSVLogin_ReplyObj& reply) {
                                    std::vector<std::pair<DATAPART_CSV, int>> wanted;
                                    for (const auto& [kind, parts] : reply.UpdateList)
                                        for (const int part : parts) wanted.emplace_back(kind, part);
                                    std::vector<CSVEntry> rest = local;
                                    std::erase_if(rest, [&](const CSVEntry& entry) {
                                        return std::ranges::count(wanted, std::pair(entry.mType, entry.Part)) > 0;
                                    });
                                    GetCSVParts(
                                        wanted, [=] { LoadParts(rest, OnSuccess); },
                                        [=](APIError error) {
                                            LoadPanel::OnLoadingEnd(true);  // it would keep the taps from the message
                                            Popup::PopupMessage(Localization::Get(LocalizationKeys::AlertTitle_GeneralError),
                                                                Localization::Get("CSVRequestFail1") + "\n" + GameText::GetAPIError(error),
                                                                [=] { Run(OnFail, F::GetCSVRaw_General, error); });
                                        });
                                },
                                OnFail),
                            network.serverData.configGame.DataVersion, local);
}

void GameManagerTables::GetCSVParts(std::vector<std::pair<DATAPART_CSV, int>> parts, Done OnSuccess, Then<APIError> OnFail) {
    if (parts.empty()) return Run(std::move(OnSuccess));
    const auto [kind, part] = parts.front();
    parts.erase(parts.begin());
    const std::string subject = Game().IsInternalTest ? Name(kind) : Localization::Get("遊戲資料下載");
    const auto onReply = Ask<BaseCSVReplyObj>(
        F::GetCSVRaw_General, subject,
        [=, this](const auto&) {
            SaveDataBaseToLocal(kind, part);
            GetCSVParts(parts, OnSuccess, OnFail);
        },
        [=](APIRequestFunc, APIError error) { Run(OnFail, error); });
    LoadPanel::StartLoadingPanel(subject, Localization::Get("資料傳送中"), true, true);  // this may take long, and says so
    Network().GetCSVRaw_General(onReply, kind, part, "");
}

void GameManagerTables::UpdateCSVPart(const OrderedMap<DATAPART_CSV, int>& UpdateParts, Done OnSuccess) {
    GetCSVParts({UpdateParts.begin(), UpdateParts.end()}, std::move(OnSuccess), [](APIError error) {
        Popup::PopupMessage(
            Localization::Get("AlertTitle_Relogin"),
            Localization::Get("CSVRequestFail1") + " " + Localization::Get("CSVRequestFail2") + "\n" + GameText::GetAPIError(error),
            [] { Game().ForceReturnLoginScreen(); });
    });
}

std::string GameManagerTables::LoadGameDataString(DATAPART_CSV type, int Datapart) {
    return Folder().empty() ? "" : LocalData::LoadData<std::string>(Folder(), GameDataFileName(type, Datapart)).value_or("");
}

std::array<int, 2> GameManagerTables::GetGameDataPartVersion(DATAPART_CSV type) {
    const std::string text = Folder().empty() ? "" : LocalData::LoadData<std::string>(Folder(), Name(type) + "_Pt.dat").value_or("");
    const auto numbers = FromJson<std::vector<int>>(text);
    return numbers && numbers->size() == 2 ? std::array{(*numbers)[0], (*numbers)[1]} : std::array{0, 0};
}

void GameManagerTables::DeleteLocalDataBase() {
    if (Folder().empty()) return;
    for (const DATAPART_CSV kind : Kinds())
        for (int part = 1; LocalData::DeleteFile(Folder(), GameDataFileName(kind, part)); ++part) continue;
}

}  // namespace sorvane
