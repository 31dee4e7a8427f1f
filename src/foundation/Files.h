#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace sorvane {

// The whole file, or none when it is missing. An existing file that cannot be read throws.
std::optional<std::string> ReadFile(const std::filesystem::path& path);

enum class FileUse {
    Shared,
    Private,        // readable by its owner only
    Irreplaceable,  // private, and on the disk before the call returns, which takes some 5 ms
};

// Writes beside the old copy and renames over it, so that a stop in the middle leaves the old file
// whole. Makes missing folders. Throws std::filesystem::filesystem_error when it fails.
void WriteFile(const std::filesystem::path& path, std::string_view bytes, FileUse use = FileUse::Shared);

// What a stopped program had begun to write beside a file, and the same removed from a folder and all below it.
bool IsUnfinishedFile(const std::filesystem::path& path);
void RemoveUnfinishedFiles(const std::filesystem::path& folder);

// True for a bare file name: no separators, no "..", not empty. Names from outside must pass it.
bool IsBareFileName(std::string_view name);

}  // namespace sorvane
