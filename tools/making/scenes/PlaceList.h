/*
 * Pairs the names of places with the functions that draw them, in one list for outside and one for
 * inside, both searched by BuildPlace.
 */
#pragma once

#include <span>

#include "Scenery.h"

namespace making {

struct Place {
    std::string_view Name;
    void (*Build)(Scenery&);
};
std::span<const Place> PlacesOutside();
std::span<const Place> PlacesInside();

}  // namespace making
