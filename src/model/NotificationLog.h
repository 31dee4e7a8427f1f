#pragma once

#include <string>

#include "foundation/Record.h"
#include "model/CharValues.h"
#include "model/NoteColor.h"

namespace sorvane {

// One line of a character's log: a message about one of its values, as the player saw it.
struct NotificationLog {
    int ElapseDay = 0;
    std::string Message;
    NoteColor Color = NoteColor::System;
    CharValues Subject = CharValues::None;

    bool operator==(const NotificationLog&) const = default;
};
const RecordInfo& RecordOf(const NotificationLog*);

}  // namespace sorvane
