/*
 * Keeps the device's tables in step with the server. A full update sends checksums of the stored
 * parts, downloads the parts the server names one after another, and then reads the remaining ones
 * from the device in the background and joins them to the tables in Server().VersionData. A
 * partial update downloads just the parts it is given. Both run as coroutines under one task
 * handle, so starting either stops the one before. Saving, loading and deleting find a part by the
 * same file name and count parts from 1.
 */
#include <algorithm>

#include "engine/Engine.h"
#include "engine/Signal.h"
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
    // The test is on the enumerator's value, so a kind numbered at or above PlyPartLimit is
    // neither checked, loaded by the full update nor deleted here.
    std::erase_if(kinds, [](DATAPART_CSV kind) { return kind >= DATAPART_CSV::PlyPartLimit; });
    return kinds;
}

// Part 2 of a kind named X gets its name from the text "X_2". Stored files are found by this name
// alone, so a change here leaves the existing ones unread.
std::string GameDataFileName(DATAPART_CSV type, int datapart) { return ToBase64(Name(type) + "_" + ToText(datapart)) + ".dat"; }
std::string GameDataPartName(DATAPART_CSV type, int datapart) { return Name(type) + "_Pt" + ToText(datapart) + ".dat"; }

// The server reads the text as ASCII.
std::string GetCheckSum(std::string dataString) {
    // Works byte by byte, so a three-byte UTF-8 character becomes three question marks. The cast
    // matters because a plain char may be signed, and bytes above 127 would then compare as
    // negative.
    std::replace_if(
        dataString.begin(), dataString.end(), [](char c) { return static_cast<unsigned char>(c) > 127; }, '?');
    return StringExtension::UTF8Encode(Md5(dataString));
}

// What the device holds of a table; without any part, an entry that asks for the first one.
std::vector<CSVEntry> GetLocalDatabaseCheckSums(DATAPART_CSV type) {
    std::vector<CSVEntry> entries;
    const int version = Server().configGame.DataVersion;
    // The first empty or missing part ends the count, so with parts 1, 2 and 4 on the device only
    // 1 and 2 are reported.
    for (int part = 1;; ++part) {
        const std::string text = GameManager::LoadGameDataString(type, part);
        if (text.empty()) break;
        entries.push_back({type, part, version, GetCheckSum(text)});
    }
    // Version 0 and an empty checksum mark a table that the device doesn't hold.
    if (entries.empty()) entries.push_back({type, 1, 0, ""});
    return entries;
}

// The text has to be in Server().VersionData already, since it is taken from there. Without the
// table, the part or a folder, nothing is written.
void SaveDataBaseToLocal(DATAPART_CSV type, int datapart) {
    const auto& tables = Server().VersionData;
    const CSVData_Base* table = tables ? GetBaseData(*tables, type) : nullptr;
    const std::string* raw = table ? Find(table->Raws, datapart) : nullptr;
    if (!raw || Folder().empty()) return;
    try {
        LocalData::SaveData(*raw, Folder(), GameDataFileName(type, datapart));
        // Notes part and version beside the text, as "[2,31]" for part 2 of version 31.
        LocalData::SaveData("[" + ToText(datapart) + "," + ToText(table->Version) + "]", Folder(), GameDataPartName(type, datapart));
    } catch (const std::exception& error) {  // as on a full device: it is fetched again next time
        LogError(std::string("A table can't be stored: ") + error.what());
    }
}

// Reads the parts of the device beside the game, and then joins them to what was downloaded.
void LoadParts(std::vector<CSVEntry> entries, Done onEnd) {
    // The folder is looked up before the background work starts and captured by value. That work
    // only reads files and prepares the parts; the tables themselves are changed in the function
    // it returns.
    TheEngine().InBackground([entries = std::move(entries), folder = Folder(), onEnd]() -> std::function<void()> {
        std::vector<TableMerge> parts;
        for (const CSVEntry& entry : entries) {
            const std::string file = GameDataFileName(entry.mType, entry.Part);
            // A missing file becomes empty text and still goes through ReadTablePart, so the
            // placeholder entries take the same path.
            std::string text = folder.empty() ? "" : LocalData::LoadData<std::string>(folder, file).value_or("");
            parts.push_back(ReadTablePart(entry.mType, std::move(text), entry.Part, entry.DataVersion));
        }
        return [parts = std::move(parts), onEnd] {
            for (const TableMerge& join : parts) join(*Server().VersionData);
            Run(onEnd);
        };
    });
}

// Fetches one part, for the tables and for the device. None is the failure when it is here.
Wait GetCSVData(DATAPART_CSV kind, int part, const Answer<std::optional<APIError>>& failure) {
    const std::string subject = Game().IsInternalTest ? Name(kind) : Localization::Get("遊戲資料下載");
    const auto onReply = Ask<BaseCSVReplyObj>(
        F::GetCSVRaw_General, subject,
        [=, end = failure.Set()](const auto&) {
            // Saves before ending the wait, so the device copy has been attempted by the time the
            // coroutine goes on to the next part.
            SaveDataBaseToLocal(kind, part);
            end(std::nullopt);
        },
        [end = failure.Set()](APIRequestFunc, APIError error) { end(error); });
    LoadPanel::StartLoadingPanel(subject, Localization::Get("資料傳送中"), true, true);  // this may take long, and says so
    Network().GetCSVRaw_General(onReply, kind, part, "");
    return failure.Given();
}

}  // namespace

void GameManagerTables::DataBaseInit2(Done onSuccess, Fail onFail) {
    // Ends a download still under way, of either sort, so that two don't change the tables in
    // turns.
    download_.Stop();
    download_ = Game().StartTask(UpdateAll(std::move(onSuccess), std::move(onFail)));
}

// What the server names is fetched, and all else is read from the device.
Task GameManagerTables::UpdateAll(Done onSuccess, Fail onFail) {
    std::vector<CSVEntry> onDevice;
    for (const DATAPART_CSV kind : Kinds())
        for (CSVEntry& entry : GetLocalDatabaseCheckSums(kind)) onDevice.push_back(std::move(entry));
    const Answer<CSVLogin_ReplyObj> check;
    // A failed check goes straight to the caller's onFail; what follows waits for the successful
    // reply.
    Network().GetCSVRaw_Login(Ask<CSVLogin_ReplyObj>(F::GetCSVRaw_LoginCheckVersion, "資料驗正", check.Set(), onFail),
                              Server().configGame.DataVersion, onDevice);
    co_await check.Given();

    for (const auto& [kind, parts] : check->UpdateList)
        for (const int part : parts) {
            const Answer<std::optional<APIError>> failure;
            co_await GetCSVData(kind, part, failure);
            if (const std::optional<APIError> error = *failure) {
                LoadPanel::OnLoadingEnd(true);  // it would keep the taps from the message
                // The caller's onFail runs from the message's callback, not here. Parts fetched
                // before the error have already been handed to the device, so the next check can
                // count them.
                Popup::PopupMessage(Localization::Get(LocalizationKeys::AlertTitle_GeneralError),
                                    Localization::Get("CSVRequestFail1") + "\n" + GameText::GetAPIError(*error),
                                    [onFail, error] { Run(onFail, F::GetCSVRaw_General, *error); });
                co_return;
            }
            // A fetched part is in the tables already and must not be joined again. If the device
            // listed parts 1, 2 and 3 and the server named 2, only 1 and 3 are read below.
            std::erase_if(onDevice, [&](const CSVEntry& entry) { return entry.mType == kind && entry.Part == part; });
        }

    const Signal isRead;
    LoadParts(std::move(onDevice), isRead.Set());
    co_await isRead.Given();
    Run(onSuccess);
}

void GameManagerTables::UpdateCSVPart(const OrderedMap<DATAPART_CSV, int>& updateParts, Done onSuccess) {
    // With nothing to fetch it succeeds at once and leaves a running download alone.
    if (updateParts.empty()) return Run(std::move(onSuccess));
    download_.Stop();
    download_ = Game().StartTask(UpdateSome(updateParts, std::move(onSuccess)));
}

// The map is taken by value because a coroutine keeps its parameters across suspensions, while a
// reference could outlive the caller's map.
Task GameManagerTables::UpdateSome(OrderedMap<DATAPART_CSV, int> parts, Done onSuccess) {
    for (const auto& [kind, part] : parts) {
        const Answer<std::optional<APIError>> failure;
        co_await GetCSVData(kind, part, failure);
        if (const std::optional<APIError> error = *failure) {
            // There is no failure handler here: an error leads back to the login screen and
            // onSuccess isn't run.
            Popup::PopupMessage(
                Localization::Get("AlertTitle_Relogin"),
                Localization::Get("CSVRequestFail1") + " " + Localization::Get("CSVRequestFail2") + "\n" + GameText::GetAPIError(*error),
                [] { Game().ForceReturnLoginScreen(); });
            co_return;
        }
    }
    Run(onSuccess);
}

std::string GameManagerTables::LoadGameDataString(DATAPART_CSV type, int datapart) {
    // No folder, no file and an empty file all give empty text, which the checksum loop takes as
    // the end of the parts.
    return Folder().empty() ? "" : LocalData::LoadData<std::string>(Folder(), GameDataFileName(type, datapart)).value_or("");
}

std::array<int, 2> GameManagerTables::GetGameDataPartVersion(DATAPART_CSV type) {
    const std::string text = Folder().empty() ? "" : LocalData::LoadData<std::string>(Folder(), Name(type) + "_Pt.dat").value_or("");
    const auto numbers = FromJson<std::vector<int>>(text);
    return numbers && numbers->size() == 2 ? std::array{(*numbers)[0], (*numbers)[1]} : std::array{0, 0};
}

void GameManagerTables::DeleteLocalDataBase() {
    if (Folder().empty()) return;
    // The deletion does all its work in the loop condition and moves to the next kind at the first
    // part that DeleteFile doesn't confirm.
    for (const DATAPART_CSV kind : Kinds())
        for (int part = 1; LocalData::DeleteFile(Folder(), GameDataFileName(kind, part)); ++part) continue;
}

}  // namespace sorvane
