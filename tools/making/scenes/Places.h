#pragma once

#include <string_view>

#include "Scenery.h"

namespace making {

// Builds a place by its name ("alley"). People stand on its ground at a height of about 880. A name that doesn't exist throws.
void BuildPlace(Scenery& scenery, std::string_view name);

}  // namespace making
