#pragma once

#include "server/client/BaseReplyObj.h"
#include "server/records/DataVersionRecords.h"
#include "server/records/ServerData.h"

// What the requests for game tables ask and answer. The members of these structs travel in their order. Parts are deciphered and parsed on
// the worker; on the main thread their rows only join the tables.

namespace sorvane {

struct TableVersions {
    sorvane::dbConfigDataVersion dbConfigDataVersion;

    void UpdateToServerData(ServerData& data) const { data.SetconfigDataVersion(dbConfigDataVersion); }
};
struct TableUpdates {
    OrderedMap<DATAPART_CSV, std::vector<int>> UpdateList;  // the parts of each table to fetch
};
struct CSVLogin_ReplyObj : WholeReplyOf<TableVersions, TableUpdates> {};

struct GetCSVRaw_GeneralRequest {
    DATAPART_CSV CSV{};
    int Part = 0;
    std::string CheckSum;  // of the part that the client holds
};
struct TablePart {
    int Version = 0;
    int Part = 0;
    DATAPART_CSV CSV{};
    std::string Key, IV;  // of the cipher text, which follows
};
struct BaseCSVReplyObj : ReplyOf<TablePart> {
    void ParseStringArray(MessageFields& fields) override;
};

// The tables of one character.
struct CharacterTables {
    int Character_ID = 0;
    std::vector<CSVRawDataObj_Client> list;
    std::vector<std::string> Parts;  // each one's cipher text
};
struct CharacterCSVReplyObj : ReplyOf<CharacterTables> {
    void ParseStringArray(MessageFields& fields) override;
};

// ---- no request answers with these ----

struct CharacterTableUpdates {
    OrderedMap<int, std::vector<DATAPART_CSV>> UpdateList;  // tables by part
};
struct CSVCheck_Character_ReplyObj : ReplyOf<CharacterTableUpdates> {};

struct PlainTable {
    int version = -1;
    std::string csv_data, decrptykey;
};
struct CSVReplyObj : ReplyOf<PlainTable> {};

}  // namespace sorvane
