/*
 * Describes the character records member by member, so that shared code can handle them through a
 * RecordInfo. Each RecordOf pairs the names used in the JSON form with pointers to members and
 * hands out one description that lives as long as the program. The pointer it takes only picks the
 * overload: it has no name and is never read, so a null pointer of the right type is enough. A
 * member added to a struct stays out of the description until it is listed here too.
 */
#include "server/records/CharacterRecords.h"

#include "server/records/TextForms.h"

namespace sorvane {

// Entries with Or accept longer names beside the short one, so PCR_ID goes by RI, PCR_ID or
// _PCR_ID. The last five entries have no storage of their own: they point to methods that work out
// their value from PCR_Status, so they follow the status and can't be set apart from it.
const RecordInfo& RecordOf(const dbPlayerCharacter*) {
    using R = dbPlayerCharacter;
    // Built once, at the first call, even when several threads arrive together; later calls return
    // the same object.
    static const RecordInfo info = Record<R>(
        "dbPlayerCharacter", {Member("AutoID", &R::AutoID).NotInJson(),
                              Member("PI", &R::PLY_ID).Or("PLY_ID", "_PLY_ID"),
                              Member("RI", &R::PCR_ID).Or("PCR_ID", "_PCR_ID"),
                              Member("CI", &R::PCR_CharacterID).Or("PCR_CharacterID", "_PCR_CharacterID"),
                              Member("CN", &R::PCR_CharacterName).Or("PCR_CharacterName", "_PCR_CharacterName").As<NameForm>(),
                              Member("CS", &R::PCR_CharacterSkill).Or("PCR_CharacterSkill", "_PCR_CharacterSkill"),
                              Member("CD", &R::PCR_CharacterData).Or("PCR_CharacterData", "_PCR_CharacterData"),
                              Member("CBD", &R::PCR_CharacterBattleData).Or("PCR_CharacterBattleData", "_PCR_CharacterBattleData"),
                              Member("AC", &R::PCR_ActionCount).Or("PCR_ActionCount", "_PCR_ActionCount"),
                              Member("ST", &R::PCR_Status).Or("PCR_Status", "_PCR_Status"),
                              Member("CDT", &R::PCR_CreateDate).Or("PCR_CreateDate", "_PCR_CreateDate"),
                              Member("LDT", &R::PCR_LastUpdate).Or("PCR_LastUpdate", "_PCR_LastUpdate"),
                              Member("CG", &R::PCR_CurrentGrade).Or("PCR_CurrentGrade", "_PCR_CurrentGrade"),
                              Member("FG", &R::PCR_FixGrade).Or("PCR_FixGrade", "_PCR_FixGrade"),
                              Member("FC", &R::PCR_FailCount).Or("PCR_FailCount", "_PCR_FailCount"),
                              Member("DEL", &R::PCR_Deleted).Or("PCR_Deleted", "_PCR_Deleted"),
                              Member("CLV", &R::PCR_CreateLogicver).Or("PCR_CreateLogicver", "_PCR_CreateLogicver"),
                              Member("CDV", &R::PCR_CreateDataver).Or("PCR_CreateDataver", "_PCR_CreateDataver"),
                              Member("LULV", &R::PCR_LastUpdateLogicver).Or("PCR_LastUpdateLogicver", "_PCR_LastUpdateLogicver"),
                              Member("LUDV", &R::PCR_LastUpdateDataver).Or("PCR_LastUpdateDataver", "_PCR_LastUpdateDataver"),
                              {"ED", &R::PCR_Ending},
                              {"Fail", &R::Fail},
                              {"FailEnd", &R::FailEnd},
                              {"FinishEnding", &R::FinishEnding},
                              {"FinishEndAndRedeemed", &R::FinishEndAndRedeemed},
                              {"JiangHuCharacter", &R::JiangHuCharacter}});
    return info;
}

// The names here are the members' own, without short forms, and AutoId is part of the JSON form,
// unlike AutoID of dbPlayerCharacter.
const RecordInfo& RecordOf(const dbPlayerCharacterSimulationError*) {
    using R = dbPlayerCharacterSimulationError;
    static const RecordInfo info = Record<R>(  //
        "dbPlayerCharacterSimulationError",    //
        {{"AutoId", &R::AutoId},
         {"PLY_ID", &R::PLY_ID},
         {"PCR_ID", &R::PCR_ID},
         {"PCR_CharacterData", &R::PCR_CharacterData},
         {"Action", &R::Action},
         {"Error", &R::Error},
         {"DataVersion", &R::DataVersion},
         {"LogicVersion", &R::LogicVersion}});
    return info;
}

const RecordInfo& RecordOf(const dbPlayerJiangHuCharacter*) {
    using R = dbPlayerJiangHuCharacter;
    static const RecordInfo info = Record<R>(  //
        "dbPlayerJiangHuCharacter",            //
        {{"AutoId", &R::AutoId},
         {"PLY_ID", &R::PLY_ID},
         {"PCR_CharacterID", &R::PCR_CharacterID},
         {"PJC_PowerUpCount", &R::PJC_PowerUpCount},
         {"PJC_OriginalGrade", &R::PJC_OriginalGrade},
         {"PJC_UpdateGradeCount", &R::PJC_UpdateGradeCount},
         {"PJC_TotalCost", &R::PJC_TotalCost},
         {"PJC_LastUpdateTime", &R::PJC_LastUpdateTime}});
    return info;
}

// Short names have a meaning only within their type: CG is PUC_CharacterGrade here but
// PCR_CurrentGrade in dbPlayerCharacter.
const RecordInfo& RecordOf(const dbPlayerUnlockCharacter*) {
    using R = dbPlayerUnlockCharacter;
    static const RecordInfo info =
        Record<R>("dbPlayerUnlockCharacter",
                  {Member("AutoID", &R::AutoID).NotInJson(), Member("PI", &R::PLY_ID).Or("PLY_ID"),
                   Member("CI", &R::PUC_CharacterID).Or("PUC_CharacterID"), Member("CG", &R::PUC_CharacterGrade).Or("PUC_CharacterGrade")});
    return info;
}

// PUT_Count is described but kept out of the JSON form, so only the player and the talent's id
// travel.
const RecordInfo& RecordOf(const dbPlayerUnlockTalent*) {
    using R = dbPlayerUnlockTalent;
    static const RecordInfo info = Record<R>(  //
        "dbPlayerUnlockTalent",                //
        {Member("AutoID", &R::AutoID).NotInJson(),
         {"P", &R::PLY_ID},
         {"I", &R::PUT_TalentID},
         Member("PUT_Count", &R::PUT_Count).NotInJson()});
    return info;
}

}  // namespace sorvane
