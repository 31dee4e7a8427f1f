#pragma once

#include <string>

#include "model/CharValues.h"

namespace sorvane {

// How an ability is presented.
struct AbilityData {
    CharValues AbilityName{};  // the value whose display name is the ability's
    int AbilityID = 0;         // an AbilityType
    int AbilityMaxLevel = 100;
    std::string Description;  // a key of the localisation table
};

}  // namespace sorvane
