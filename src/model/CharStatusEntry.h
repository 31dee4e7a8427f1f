#pragma once

#include "model/CharStatus.h"
#include "model/IndexLock.h"
#include "model/LabourStatus.h"

namespace sorvane {

// One active status of a character. Only StatusID, TurnRemain and StatusValue are saved; the rest comes
// back from the table row.
struct CharStatusEntry {
    int AutoID = 0;  // unique on its character
    int StatusID = 0;
    int TurnRemain = 0;   // days left; a negative number never runs out
    int StatusValue = 0;  // triggers left, or the attribute drawn by a random temporary change
    int ExtensionCount = 0;
    CharStatus::Operation Operation{};
    IndexLock MoodLock = IndexLock::Undefine, EncounterLock = IndexLock::Undefine, EvaluationLock = IndexLock::Undefine,
              SpiritLock = IndexLock::Undefine, HealthLock = IndexLock::Undefine;
    LabourStatus LabourLock = LabourStatus::Undefined;
};

}  // namespace sorvane
