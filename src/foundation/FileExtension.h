#pragma once

#include <filesystem>
#include <functional>
#include <optional>
#include <string>
#include <vector>

// Walks over folders and copies of them. Entries come in the order that the file system gives; a folder
// that cannot be read throws.
namespace sorvane::FileExtension {

using Path = std::filesystem::path;
using FileHandler = std::function<void(const Path& file)>;
using FileTest = std::function<bool(const Path& file)>;

// Collect every file below the root, then call the handler for each: the files of a folder come before
// those of its subfolders (BFS), or the folder found last is entered first (DFS).
void LoopDirectiory_BFS(const Path& root, const FileHandler& fileHandler);
void LoopDirectiory_DFS(const Path& root, const FileHandler& fileHandler);
// Also hands over the path below the root, as in "/a/b". A handler that throws does not stop the walk.
void LoopDirectoryRecursive(const Path& root, const std::function<void(const Path& file, const std::string& relative)>& fileHandler);

std::vector<Path> GetAllFiles(const Path& source, const FileTest& predicate = {});
// Keeps the folder itself.
void RemoveAllEmptySubDirectories(const Path& path);
// Copies the files that pass the test, and all subfolders; overwrites what is there.
void CopyAll(const Path& source, const Path& target, const FileTest& predicate = {});

// "/z.txt" for "/x/y/z.txt" below "/x/y"; none when it does not lie below.
std::optional<std::string> RelativePath(const Path& path, const Path& parent);

}  // namespace sorvane::FileExtension
