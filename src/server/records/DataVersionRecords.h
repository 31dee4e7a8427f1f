#pragma once

#include <string>
#include <string_view>

#include "foundation/Record.h"
#include "model/DATAPART_CSV.h"

namespace sorvane {

// The versions of the game tables: of the whole set and of each table.
struct dbConfigDataVersion {
    int DataVersion = 0;
    int AIPreset = 0, Book = 0, Company = 0, GameEvent = 0, FoundationTech = 0, GeneralAction = 0, HomeItem = 0, Item = 0, JobRank = 0,
        NPC = 0, Quest = 0, Region = 0, RomanceTarget = 0, Talent = 0, Tournament = 0, WorkHard = 0, Calendar = 0, CharStatus = 0,
        CharTemplates = 0, Ending = 0, Expense = 0, InnerStrength = 0, SpecialStrike = 0, BattleChatter = 0, BattleGround = 0,
        BattleStatus = 0, CharacterEvent = 0;
};
const RecordInfo& RecordOf(const dbConfigDataVersion*);

// The key of one enciphered table part; both texts are Base64.
struct RawKey {
    std::string key, iv;
};
const RecordInfo& RecordOf(const RawKey*);

// One part of a character's own tables.
struct CSVRawDataObj {
    DATAPART_CSV CSV{};
    int version = 0;
    RawKey key;
};
const RecordInfo& RecordOf(const CSVRawDataObj*);

struct CSVRawDataObj_Client : CSVRawDataObj {
    std::string raw;  // deciphered; still Base64

    // Throws CipherError when key or part are malformed, and stores nothing then.
    void SetRaw(std::string_view encodedRaw);
};
const RecordInfo& RecordOf(const CSVRawDataObj_Client*);

}  // namespace sorvane
