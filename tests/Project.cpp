/*
 * Joins a name to SORVANE_ROOT; an absolute name replaces the root.
 */
#include "Project.h"

namespace sorvane {

std::filesystem::path InProject(const std::filesystem::path& name) { return std::filesystem::path(SORVANE_ROOT) / name; }

}  // namespace sorvane
