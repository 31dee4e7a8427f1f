#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace sorvane {

// The whole file, or none when it is missing. An existing file that cannot be read throws.
std::optional<std::string> ReadFile(const std::filesystem::path& path);

// Writes beside the old copy and renames over it, so that a stop in the middle leaves the old file
// whole. Makes missing folders. Throws std::filesystem::filesystem_error when it fails.
// A private file is readable by its owner only.
void WriteFile(const std::filesystem::path& path, std::string_view bytes, bool isPrivate = false);

// True for a bare file name: no separators, no "..", not empty. Names from outside must pass it.
bool IsBareFileName(std::string_view name);

}  // namespace sorvane
