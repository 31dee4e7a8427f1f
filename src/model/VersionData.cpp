/*
 * Defines VersionData's defaulted constructor and destructor outside the header.
 */
#include "model/VersionData.h"

namespace sorvane {

VersionData::VersionData() = default;
VersionData::~VersionData() = default;

}  // namespace sorvane
