#pragma once

#include <filesystem>
#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

namespace sorvane {

// What the search for storage needs to know of the device.
struct StorageDevice {
    // The folder that the platform gives this application; used as it is where the game is developed.
    std::filesystem::path PersistentDataFolder;
    // On a phone the folders of its internal storage and its card are tried first.
    bool IsPhone = false;
    std::string ApplicationId;
    std::filesystem::path FileSystemRoot = "/";
};

// Finds the storage roots of the device, best first, and the game folder in which all local files lie. The
// roots are worked out once. Finding them never throws; what cannot be used is left out with a log line.
class DataPathManager {
public:
    explicit DataPathManager(StorageDevice device);

    // The game folder, made when it is missing. Empty when the device offers no storage at all.
    std::filesystem::path persistentDataPath() const;
    const std::vector<std::filesystem::path>& persistentDataPaths() const { return persistentDataPaths_; }

    // The first root's copy of a file; empty when no root holds it.
    std::filesystem::path GetPersistentFile(std::string_view relativePath) const;
    // Overwrites the copy that exists, else writes to the first root, from an index on, that takes it. An old
    // copy is given up only once a new one is stored.
    bool SaveData(std::string_view relativePath, std::string_view data, size_t pathIndex = 0) const;

    static bool FileExists(const std::filesystem::path& path, std::string_view relativePath);
    static bool IsDirectoryWritable(const std::filesystem::path& path);

private:
    std::filesystem::path persistentDataPathInternal() const;
    std::filesystem::path persistentDataPathExternal() const;
    std::filesystem::path GetPersistentDataPath(std::initializer_list<std::string_view> components) const;

    StorageDevice device_;
    std::vector<std::filesystem::path> persistentDataPaths_;
};

}  // namespace sorvane
