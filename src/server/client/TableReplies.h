#pragma once

#include "server/client/BaseReplyObj.h"
#include "server/records/DataVersionRecords.h"

// Replies to the requests for game tables. Parts are deciphered and parsed on the worker; on the main thread their
// rows only join the tables.

namespace sorvane {

struct CSVLogin_ReplyObj : BaseReplyObj {
    sorvane::dbConfigDataVersion dbConfigDataVersion;
    OrderedMap<DATAPART_CSV, std::vector<int>> UpdateList;  // the parts of each table to fetch

    void ParseStringArray(ReplyFields& fields) override;
};

struct BaseCSVReplyObj : BaseReplyObj {
    int Version = 0;
    int Part = 0;
    DATAPART_CSV CSV{};

    void ParseStringArray(ReplyFields& fields) override;
};

// The tables of one character.
struct CharacterCSVReplyObj : BaseReplyObj {
    int Character_ID = 0;
    std::vector<CSVRawDataObj_Client> list;

    void ParseStringArray(ReplyFields& fields) override;
};

}  // namespace sorvane
