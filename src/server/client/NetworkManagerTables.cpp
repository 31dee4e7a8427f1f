/*
 * Sends the requests for game tables and turns the replies that carry table text into merges. Each
 * sender hands Send the listener, a function code and the request's fields. On the way back,
 * ParseStringArray lets ReplyOf read the plain fields first, then deciphers and parses the rows
 * into a TableMerge. Join wraps that merge and Then takes it, so ServerData is touched only when
 * the wrapped merge runs.
 */
#include <algorithm>
#include <future>

#include "foundation/AES256.h"
#include "model/APIRequestFunc.h"
#include "model/VersionData.h"
#include "server/client/NetworkManager.h"
#include "server/client/TableReplies.h"
#include "tables/CSVEntry.h"
#include "tables/TableParts.h"

// Requests for game tables.

namespace sorvane {

namespace {

constexpr size_t kWorkers = 4;  // that read the tables of one character

// The entries by part, grouped by a number of theirs.
template <class Key>
OrderedMap<Key, std::vector<CSVEntry>> Grouped(std::vector<CSVEntry> entries, Key CSVEntry::*key) {
    // Sorting comes before grouping, so each group lists its entries by rising part: parts 3, 1, 2
    // of one type end up as 1, 2, 3. Entries of the same part keep the caller's order.
    std::stable_sort(entries.begin(), entries.end(), [](const CSVEntry& a, const CSVEntry& b) { return a.Part < b.Part; });
    OrderedMap<Key, std::vector<CSVEntry>> groups;
    for (const CSVEntry& entry : entries) groups[entry.*key].push_back(entry);
    return groups;
}

// The versions are checked when the merge runs, because ServerData is not at hand while the reply
// is parsed.
std::function<void(ServerData&)> Join(TableMerge merge) {
    return [merge = std::move(merge)](ServerData& data) {
        if (!data.VersionData) throw JsonError("no versions of the tables are known");
        merge(*data.VersionData);
    };
}

}  // namespace

void NetworkManager::GetCSVRaw_Login(Listener<CSVLogin_ReplyObj> listener, int dataVersion, const std::vector<CSVEntry>& csvEntries) {
    Send(std::move(listener), APIRequestFunc::GetCSVRaw_LoginCheckVersion, {dataVersion, Grouped(csvEntries, &CSVEntry::mType)});
}
void NetworkManager::GetCSVRaw_General(Listener<BaseCSVReplyObj> listener, DATAPART_CSV csv, int part, const std::string& checksum) {
    Send(std::move(listener), APIRequestFunc::GetCSVRaw_General, GetCSVRaw_GeneralRequest{.CSV = csv, .Part = part, .CheckSum = checksum});
}
void NetworkManager::GetCSVRaw_Check_Character(Listener<CSVLogin_ReplyObj> listener, int dataVersion,
                                               const std::vector<CSVEntry>& characterCSVEntries) {
    // Here Part is the key of the groups, where the login check groups by mType.
    Send(std::move(listener), APIRequestFunc::GetCSVRaw_CheckVersion_Character,
         {dataVersion, Grouped(characterCSVEntries, &CSVEntry::Part)});
}
void NetworkManager::GetCSVRaw_Character(Listener<CharacterCSVReplyObj> listener, int characterID, const std::vector<DATAPART_CSV>& parts) {
    Send(std::move(listener), APIRequestFunc::GetCSVRaw_Character, {characterID, parts});
}

void BaseCSVReplyObj::ParseStringArray(MessageFields& fields) {
    // Must come first: it fills Key and IV and leaves the cipher text as the next field.
    ReplyOf::ParseStringArray(fields);
    std::string_view cipher;
    fields.Read(cipher);
    std::string raw = AES256::Decrypt(AES256::CreateAES(Key, IV), cipher);
    Then(Join(ReadTablePart(CSV, std::move(raw), Part, Version)));
}

void CharacterCSVReplyObj::ParseStringArray(MessageFields& fields) {
    ReplyOf::ParseStringArray(fields);
    if (Parts.size() < list.size()) throw JsonError("a table part is missing");
    // Sized before the workers start, so each writes only to its own slots and needs no lock.
    std::vector<TableMerge> merges(list.size());
    std::vector<std::future<void>> workers;
    // Each worker takes every count-th table: with 10 tables and 4 workers, the second reads 1, 5
    // and 9. An empty list starts no worker.
    const size_t count = std::min(list.size(), kWorkers);
    for (size_t first = 0; first < count; ++first)
        workers.push_back(std::async(std::launch::async, [&, first] {
            for (size_t i = first; i < list.size(); i += count) {
                list[i].SetRaw(Parts[i]);
                merges[i] = ReadTablePart(list[i].CSV, list[i].raw, Character_ID, list[i].version);
            }
        }));
    // Waits, and rethrows what a worker threw. The futures still waiting then block in their
    // destructors, and merges outlives them because it is declared earlier.
    for (auto& worker : workers) worker.get();
    // The merges go on in the order of the list, whichever worker finished first.
    for (TableMerge& merge : merges) Then(Join(std::move(merge)));
}

}  // namespace sorvane
