/*
 * Describes the version numbers of the game tables and the enciphered table parts for JSON, and
 * deciphers a part for the client. A CSVRawDataObj_Client needs its key before SetRaw is called,
 * because SetRaw takes key and iv from the object itself.
 */
#include "server/records/DataVersionRecords.h"

#include "foundation/AES256.h"

namespace sorvane {

// Each table goes by its full name. A new table needs a version member in the struct and an entry
// here.
const RecordInfo& RecordOf(const dbConfigDataVersion*) {
    using R = dbConfigDataVersion;
    static const RecordInfo info = Record<R>(  //
        "dbConfigDataVersion",                 //
        {{"DataVersion", &R::DataVersion},
         {"AIPreset", &R::AIPreset},
         {"Book", &R::Book},
         {"Company", &R::Company},
         {"GameEvent", &R::GameEvent},
         {"FoundationTech", &R::FoundationTech},
         {"GeneralAction", &R::GeneralAction},
         {"HomeItem", &R::HomeItem},
         {"Item", &R::Item},
         {"JobRank", &R::JobRank},
         {"NPC", &R::NPC},
         {"Quest", &R::Quest},
         {"Region", &R::Region},
         {"RomanceTarget", &R::RomanceTarget},
         {"Talent", &R::Talent},
         {"Tournament", &R::Tournament},
         {"WorkHard", &R::WorkHard},
         {"Calendar", &R::Calendar},
         {"CharStatus", &R::CharStatus},
         {"CharTemplates", &R::CharTemplates},
         {"Ending", &R::Ending},
         {"Expense", &R::Expense},
         {"InnerStrength", &R::InnerStrength},
         {"SpecialStrike", &R::SpecialStrike},
         {"BattleChatter", &R::BattleChatter},
         {"BattleGround", &R::BattleGround},
         {"BattleStatus", &R::BattleStatus},
         {"CharacterEvent", &R::CharacterEvent}});
    return info;
}

const RecordInfo& RecordOf(const RawKey*) {
    using R = RawKey;
    static const RecordInfo info = Record<R>("RawKey", {{"k", &R::key}, {"i", &R::iv}});
    return info;
}

const RecordInfo& RecordOf(const CSVRawDataObj*) {
    using R = CSVRawDataObj;
    static const RecordInfo info = Record<R>("CSVRawDataObj", {{"r", &R::CSV}, {"v", &R::version}, {"k", &R::key}});
    return info;
}

const RecordInfo& RecordOf(const CSVRawDataObj_Client*) {
    using R = CSVRawDataObj_Client;
    // Built on the description of the base type, so only the member that the client adds is
    // listed.
    static const RecordInfo info = RecordFrom<R, CSVRawDataObj>("CSVRawDataObj_Client", {{"raw", &R::raw}});
    return info;
}

// Decrypt finishes before the assignment begins, so when it throws, raw keeps its former value.
void CSVRawDataObj_Client::SetRaw(std::string_view encodedRaw) { raw = AES256::Decrypt(AES256::CreateAES(key.key, key.iv), encodedRaw); }

}  // namespace sorvane
