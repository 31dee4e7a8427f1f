#pragma once

#include "foundation/Enumeration.h"

namespace sorvane {

// The languages of a text that travels.
SORVANE_ENUM(LanguageE, ZH = 0, CN = 1, EN = 2)

}  // namespace sorvane
