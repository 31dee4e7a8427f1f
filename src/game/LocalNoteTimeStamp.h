#pragma once

#include "foundation/DateTime.h"
#include "foundation/Record.h"

namespace sorvane {

// When a note of the phone was last noted down.
struct LocalNoteTimeStamp {
    int NoteID = 0;
    DateTime LastNoteTime;
};
const RecordInfo& RecordOf(const LocalNoteTimeStamp*);

}  // namespace sorvane
