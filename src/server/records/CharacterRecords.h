#pragma once

#include <string>

#include "foundation/Record.h"
#include "model/PCRStatusEnum.h"

namespace sorvane {

// One character of a player, with its saved form inside.
struct dbPlayerCharacter {
    int AutoID = 0;
    int PLY_ID = 0;
    int PCR_ID = 0;           // names the character in every request
    int PCR_CharacterID = 0;  // its template
    std::string PCR_CharacterName;
    std::string PCR_CharacterSkill;       // the representative skill: id "~" level
    std::string PCR_CharacterData;        // JSON of CharDataRaw
    std::string PCR_CharacterBattleData;  // JSON of CombatCharData
    int PCR_ActionCount = 0;              // actions that the server has processed
    PCRStatusEnum PCR_Status{};
    DateTime PCR_CreateDate, PCR_LastUpdate;
    int PCR_CurrentGrade = 0;
    bool PCR_FixGrade = false;  // star upgrades of the template pass it by
    int PCR_FailCount = 0;
    bool PCR_Deleted = false;
    int PCR_CreateLogicver = 0, PCR_CreateDataver = 0;
    int PCR_LastUpdateLogicver = 0, PCR_LastUpdateDataver = 0;
    std::string PCR_Ending;  // ids joined by "~"

    // The status is a set of flags; a failed ending counts as an ending too.
    bool Fail() const { return Has(PCRStatusEnum::Fail); }
    bool FailEnd() const { return Has(PCRStatusEnum::FailEnd); }
    bool FinishEnding() const { return Has(PCRStatusEnum::FinishEnding); }
    bool FinishEndAndRedeemed() const { return Has(PCRStatusEnum::FinishEndAndRedeemed); }
    bool JiangHuCharacter() const { return Has(PCRStatusEnum::JiangHuCharacter); }

private:
    bool Has(PCRStatusEnum flags) const { return (static_cast<int>(PCR_Status) & static_cast<int>(flags)) == static_cast<int>(flags); }
};
const RecordInfo& RecordOf(const dbPlayerCharacter*);

// A session that failed on the server.
struct dbPlayerCharacterSimulationError {
    int AutoId = 0;
    int PLY_ID = 0;
    int PCR_ID = 0;
    std::string PCR_CharacterData;
    std::string Action;
    std::string Error;
    int DataVersion = 0, LogicVersion = 0;
};
const RecordInfo& RecordOf(const dbPlayerCharacterSimulationError*);

struct dbPlayerJiangHuCharacter {
    int AutoId = 0;
    int PLY_ID = 0;
    int PCR_CharacterID = 0;
    int PJC_PowerUpCount = 0, PJC_OriginalGrade = 0, PJC_UpdateGradeCount = 0, PJC_TotalCost = 0;
    DateTime PJC_LastUpdateTime;
};
const RecordInfo& RecordOf(const dbPlayerJiangHuCharacter*);

// A template from which the player may create characters.
struct dbPlayerUnlockCharacter {
    int AutoID = 0;
    int PLY_ID = 0;
    int PUC_CharacterID = 0;
    int PUC_CharacterGrade = 0;
};
const RecordInfo& RecordOf(const dbPlayerUnlockCharacter*);

struct dbPlayerUnlockTalent {
    int AutoID = 0;
    int PLY_ID = 0;
    int PUT_TalentID = 0;
    int PUT_Count = 0;  // grants; counted by the client and never sent
};
const RecordInfo& RecordOf(const dbPlayerUnlockTalent*);

}  // namespace sorvane
