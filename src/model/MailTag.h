#pragma once

#include "foundation/Enumeration.h"

namespace sorvane {

// The category under which a mail is shown.
SORVANE_ENUM(MailTag, Notice = 0, Update = 1, Present = 2, System = 3)

}  // namespace sorvane
