#include "foundation/LocalData.h"

#include "foundation/Files.h"
#include "foundation/Log.h"

namespace sorvane::LocalData {

namespace fs = std::filesystem;

void SaveFile(std::string_view bytes, const fs::path& filePath, std::string_view fileName) {
    CreateDirectory(filePath);
    if (!fileName.empty()) WriteFile(filePath / fileName, bytes, FileUse::Private);
}

std::optional<std::string> LoadFile(const fs::path& filePath, std::string_view fileName) {
    try {
        return ReadFile(filePath / fileName);
    } catch (const fs::filesystem_error& error) {
        LogWarning(error.what());
        return std::nullopt;
    }
}

bool DeleteFile(const fs::path& filePath, std::string_view fileName) {
    return fs::is_regular_file(filePath / fileName) && fs::remove(filePath / fileName);
}

bool DirectoryExistCheck(const fs::path& filePath) { return fs::is_directory(filePath); }
void CreateDirectory(const fs::path& filePath) { fs::create_directories(filePath); }

std::vector<std::string> ListDirectory(const fs::path& filePath) {
    std::vector<std::string> names;
    if (!DirectoryExistCheck(filePath)) return names;
    for (const auto& entry : fs::directory_iterator(filePath))
        if (!entry.is_directory() && !IsUnfinishedFile(entry)) names.push_back(entry.path().filename().string());
    return names;
}

}  // namespace sorvane::LocalData
