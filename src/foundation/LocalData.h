#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "foundation/Serialization.h"

// Stores single records on the device, one value a file: marks, settings of a player, a battle under way.
// Main thread only.
namespace sorvane::LocalData {

// Makes the folder when it is missing and replaces the earlier file; a failure reaches the caller and leaves
// that file as it was. Without a file name nothing is written.
void SaveFile(std::string_view bytes, const std::filesystem::path& filePath, std::string_view fileName);
// None when there is no file, and when it can't be read.
std::optional<std::string> LoadFile(const std::filesystem::path& filePath, std::string_view fileName);

template <class DataType>
void SaveData(const DataType& data, const std::filesystem::path& filePath, std::string_view fileName) {
    SaveFile(Serialization::Serialize(data), filePath, fileName);
}

// The same, and none when the file is damaged or holds another type.
template <class DataType>
std::optional<DataType> LoadData(const std::filesystem::path& filePath, std::string_view fileName) {
    const std::optional<std::string> bytes = LoadFile(filePath, fileName);
    return bytes ? Serialization::Deserialize<DataType>(*bytes) : std::nullopt;
}

// True when the file existed.
bool DeleteFile(const std::filesystem::path& filePath, std::string_view fileName);

bool DirectoryExistCheck(const std::filesystem::path& filePath);
void CreateDirectory(const std::filesystem::path& filePath);
// The names of the files in a folder, in no special order; none for a missing folder.
std::vector<std::string> ListDirectory(const std::filesystem::path& filePath);

}  // namespace sorvane::LocalData
