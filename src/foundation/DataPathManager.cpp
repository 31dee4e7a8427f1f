/*
 * Finds the folders where the game can keep files and saves into them. The constructor tries the
 * candidates once and keeps the usable ones in order of preference. Lookups go through that list
 * from the front, so the first root holding a file wins. Saving follows the same order and must
 * not leave an older copy ahead of the new one.
 */
#include "foundation/DataPathManager.h"

#include <algorithm>
#include <exception>
#include <random>
#include <system_error>

#include "foundation/Files.h"
#include "foundation/Log.h"

namespace sorvane {

namespace fs = std::filesystem;

namespace {

constexpr char kGameFolder[] = "PROD";

// Turns an exception from writing into a logged false, so that SaveData can go on to the next
// root.
bool TryWrite(const fs::path& path, std::string_view data) {
    try {
        if (!fs::exists(path.parent_path())) LogInfo("creating directory: " + path.parent_path().string());
        WriteFile(path, data);
        return true;
    } catch (const std::exception& error) {
        LogWarning("couldn't save data to: " + path.string());
        LogError(error.what());
        return false;
    }
}

}  // namespace

DataPathManager::DataPathManager(StorageDevice device) : device_(std::move(device)) {
    // The order here is the order of preference for reading and saving. On a desktop the first and
    // last candidates are the same folder, and the search keeps it from being listed twice.
    for (const fs::path& root : {persistentDataPathInternal(), persistentDataPathExternal(), device_.PersistentDataFolder})
        if (!root.empty() && std::find(persistentDataPaths_.begin(), persistentDataPaths_.end(), root) == persistentDataPaths_.end())
            persistentDataPaths_.push_back(root);
    if (!persistentDataPaths_.empty()) RemoveUnfinishedFiles(persistentDataPaths_.front() / kGameFolder);
}

fs::path DataPathManager::persistentDataPath() const {
    if (persistentDataPaths_.empty()) return {};
    fs::path folder = persistentDataPaths_.front() / kGameFolder;
    std::error_code error;
    fs::create_directories(folder, error);
    // A failure is only logged and the path is still returned; an empty result means that there is
    // no root at all.
    if (error) LogError("cannot create " + folder.string() + ": " + error.message());
    return folder;
}

fs::path DataPathManager::persistentDataPathInternal() const {
    if (!device_.IsPhone) return device_.PersistentDataFolder;
    fs::path folder = GetPersistentDataPath({"storage", "emulated", "0", "Android", "data", device_.ApplicationId, "files"});
    // The second place is tried only when the first cannot be used.
    return folder.empty() ? GetPersistentDataPath({"data", "data", device_.ApplicationId, "files"}) : folder;
}

fs::path DataPathManager::persistentDataPathExternal() const {
    if (!device_.IsPhone) return {};
    for (auto components : {std::initializer_list<std::string_view>{"storage", "sdcard0"}, {"storage", "sdcard1"}, {"mnt", "sdcard"}})
        if (fs::path folder = GetPersistentDataPath(components); !folder.empty()) return folder;
    return {};
}

// The folder when it can be used, else the empty path.
fs::path DataPathManager::GetPersistentDataPath(std::initializer_list<std::string_view> components) const {
    fs::path folder = device_.FileSystemRoot;
    for (std::string_view component : components) folder /= component;
    try {
        // Only the last folder of the path is ever created. A missing parent means that the device
        // lacks this place.
        if (!fs::exists(folder.parent_path())) return {};
        if (!fs::exists(folder)) {
            LogInfo("creating directory: " + folder.string());
            fs::create_directory(folder);
        }
        if (IsDirectoryWritable(folder)) return folder;
        LogWarning("persistent data path not writable: " + folder.string());
    } catch (const std::exception& error) {
        LogError(error.what());
    }
    return {};
}

fs::path DataPathManager::GetPersistentFile(std::string_view relativePath) const {
    for (const fs::path& root : persistentDataPaths_)
        if (FileExists(root, relativePath)) return root / relativePath;
    return {};
}

// Overwrites the existing copy where it lies, even in a root before pathIndex. If there is none or
// that fails, the roots from pathIndex on are tried in turn.
bool DataPathManager::SaveData(std::string_view relativePath, std::string_view data, size_t pathIndex) const {
    fs::path old = GetPersistentFile(relativePath);
    if (!old.empty() && TryWrite(old, data)) return true;
    for (size_t i = pathIndex; i < persistentDataPaths_.size(); ++i) {
        fs::path path = persistentDataPaths_[i] / relativePath;
        // The old place has just failed, so it is not tried again.
        if (path == old || !TryWrite(path, data)) continue;
        // An old copy that stays in a better root would be read in place of the new one.
        std::error_code ignored;
        if (!old.empty()) fs::remove(old, ignored);
        // Counts as saved only when a lookup finds the new copy. With an old file in the first
        // root that can be neither written nor removed, a copy in the second would stay hidden, so
        // the search goes on and may end in false.
        if (GetPersistentFile(relativePath) == path) return true;
    }
    LogWarning("couldn't save data to any persistent data path");
    return false;
}

bool DataPathManager::FileExists(const fs::path& path, std::string_view relativePath) {
    std::error_code ignored;
    // The error code overload answers false for an unreachable folder instead of throwing. An
    // empty relative path would name the root itself.
    return !relativePath.empty() && fs::is_regular_file(path / relativePath, ignored);
}

bool DataPathManager::IsDirectoryWritable(const fs::path& path) {
    std::error_code error;
    if (!fs::is_directory(path, error)) return false;
    // Writing a real file is the test. The random number keeps the probe from hitting a file that
    // is already there.
    fs::path probe = path / ("probe-" + std::to_string(std::random_device{}()));
    try {
        WriteFile(probe, "");
    } catch (const std::exception&) {
        return false;
    }
    // A probe that cannot be deleted also makes the folder count as not writable.
    return fs::remove(probe, error);
}

}  // namespace sorvane
