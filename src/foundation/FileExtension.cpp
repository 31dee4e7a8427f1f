#include "foundation/FileExtension.h"

#include <deque>
#include <exception>

namespace sorvane::FileExtension {

namespace {

using std::filesystem::directory_iterator;

void Loop(const Path& root, const FileHandler& fileHandler, bool newestFirst) {
    std::vector<Path> files;
    std::deque<Path> folders{root};
    while (!folders.empty()) {
        Path folder = newestFirst ? folders.back() : folders.front();
        newestFirst ? folders.pop_back() : folders.pop_front();
        for (const auto& entry : directory_iterator(folder)) {
            if (!entry.is_directory())
                files.push_back(entry);
            else if (!entry.is_symlink())
                folders.push_back(entry);
        }
    }
    for (const Path& file : files) fileHandler(file);
}

}  // namespace

void LoopDirectiory_BFS(const Path& root, const FileHandler& fileHandler) { Loop(root, fileHandler, false); }
void LoopDirectiory_DFS(const Path& root, const FileHandler& fileHandler) { Loop(root, fileHandler, true); }

void LoopDirectoryRecursive(const Path& root, const std::function<void(const Path&, const std::string&)>& fileHandler) {
    for (const Path& file : GetAllFiles(root)) {
        try {
            fileHandler(file, RelativePath(file, root).value_or(""));
        } catch (const std::exception&) {
        }
    }
}

std::vector<Path> GetAllFiles(const Path& source, const FileTest& predicate) {
    std::vector<Path> files;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(source))
        if (!entry.is_directory() && (!predicate || predicate(entry))) files.push_back(entry);
    return files;
}

void RemoveAllEmptySubDirectories(const Path& path) {
    std::vector<Path> folders;
    for (const auto& entry : directory_iterator(path))
        if (entry.is_directory() && !entry.is_symlink()) folders.push_back(entry);
    for (const Path& folder : folders) {
        RemoveAllEmptySubDirectories(folder);
        if (std::filesystem::is_empty(folder)) std::filesystem::remove(folder);
    }
}

void CopyAll(const Path& source, const Path& target, const FileTest& predicate) {
    std::filesystem::create_directories(target);
    std::vector<std::filesystem::directory_entry> entries;
    for (std::filesystem::recursive_directory_iterator at(source), end; at != end; ++at) {
        // The target may lie below the source.
        if (at->is_directory() && std::filesystem::equivalent(*at, target))
            at.disable_recursion_pending();
        else
            entries.push_back(*at);
    }
    for (const auto& entry : entries) {
        Path copy = target / entry.path().lexically_relative(source);
        if (entry.is_directory())
            std::filesystem::create_directories(copy);
        else if (!predicate || predicate(entry))
            std::filesystem::copy_file(entry, copy, std::filesystem::copy_options::overwrite_existing);
    }
}

std::optional<std::string> RelativePath(const Path& path, const Path& parent) {
    std::string_view full = path.native(), root = parent.native();
    if (!full.starts_with(root)) return std::nullopt;
    std::string_view rest = full.substr(root.size());
    if (!rest.empty() && !rest.starts_with('/') && !root.ends_with('/')) return std::nullopt;
    return std::string(rest);
}

}  // namespace sorvane::FileExtension
