#include "foundation/Files.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <cerrno>
#include <system_error>
#include <vector>

namespace sorvane {

namespace {

constexpr char kUnfinished[] = ".new";

[[noreturn]] void Fail(const char* what, const std::filesystem::path& path, int error) {
    throw std::filesystem::filesystem_error(what, path, std::error_code(error, std::generic_category()));
}

// A file handle that closes itself.
class Handle {
public:
    explicit Handle(int number) : number_(number) {}
    ~Handle() {
        if (number_ >= 0) ::close(number_);
    }
    Handle(const Handle&) = delete;

    int Number() const { return number_; }

private:
    int number_;
};

}  // namespace

std::optional<std::string> ReadFile(const std::filesystem::path& path) {
    Handle file(::open(path.c_str(), O_RDONLY | O_CLOEXEC));
    if (file.Number() < 0) {
        if (errno == ENOENT || errno == ENOTDIR) return std::nullopt;
        Fail("cannot open", path, errno);
    }
    // Room for all of it at once, and for a byte more: then the next reading finds the end. Some files don't tell their size.
    struct stat about {};
    ::fstat(file.Number(), &about);
    std::string bytes(std::max(static_cast<size_t>(about.st_size) + 1, size_t{4096}), '\0');
    size_t used = 0;
    for (;;) {
        if (used == bytes.size()) bytes.resize(used * 2);
        ssize_t count = ::read(file.Number(), bytes.data() + used, bytes.size() - used);
        if (count < 0 && errno == EINTR) continue;
        if (count < 0) Fail("cannot read", path, errno);
        used += static_cast<size_t>(count);
        if (count == 0) break;
    }
    bytes.resize(used);
    return bytes;
}

void WriteFile(const std::filesystem::path& path, std::string_view bytes, FileUse use) {
    static std::atomic<unsigned> counter;
    if (path.has_parent_path()) std::filesystem::create_directories(path.parent_path());
    std::filesystem::path beside = path;
    beside += "." + std::to_string(::getpid()) + "-" + std::to_string(counter++) + kUnfinished;
    int error = 0;
    {
        Handle file(::open(beside.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, use == FileUse::Shared ? 0644 : 0600));
        if (file.Number() < 0) Fail("cannot create", beside, errno);
        while (!bytes.empty() && error == 0) {
            ssize_t count = ::write(file.Number(), bytes.data(), bytes.size());
            if (count >= 0)
                bytes.remove_prefix(static_cast<size_t>(count));
            else if (errno != EINTR)
                error = errno;
        }
        if (error == 0 && use == FileUse::Irreplaceable && ::fsync(file.Number()) != 0) error = errno;
    }
    if (error == 0 && ::rename(beside.c_str(), path.c_str()) != 0) error = errno;
    if (error != 0) {
        ::unlink(beside.c_str());
        Fail("cannot write", path, error);
    }
}

bool IsUnfinishedFile(const std::filesystem::path& path) { return path.extension() == kUnfinished; }

void RemoveUnfinishedFiles(const std::filesystem::path& folder) {
    namespace fs = std::filesystem;
    std::error_code ignored;
    std::vector<fs::path> files;
    for (fs::recursive_directory_iterator at(folder, ignored), end; at != end; at.increment(ignored))
        if (IsUnfinishedFile(*at) && at->is_regular_file(ignored)) files.push_back(*at);
    for (const fs::path& file : files) fs::remove(file, ignored);
}

bool IsBareFileName(std::string_view name) {
    return !name.empty() && name != "." && name != ".." && name.find_first_of(std::string_view("/\\\0", 3)) == std::string_view::npos;
}

}  // namespace sorvane
