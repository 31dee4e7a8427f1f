#pragma once

#include <filesystem>

namespace sorvane {

// A file or folder of the project, as "content/tables". One source alone knows where the project lies, so that its copies
// share what they compile.
std::filesystem::path InProject(const std::filesystem::path& name);

}  // namespace sorvane
