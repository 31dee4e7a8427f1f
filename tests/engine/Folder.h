#pragma once

#include <atomic>
#include <filesystem>
#include <string>

#include "foundation/Files.h"

namespace sorvane {

// A folder of its own that goes with the test.
struct Folder {
    std::filesystem::path Path = std::filesystem::temp_directory_path() / ("sorvane_engine_" + std::to_string(Number()));

    Folder() { std::filesystem::create_directories(Path); }
    ~Folder() { std::filesystem::remove_all(Path); }
    Folder(const Folder&) = delete;

    // Files written one after another differ in their times, however fast that goes.
    void Write(const std::string& name, const std::string& text) {
        static auto written = std::filesystem::file_time_type::clock::now();
        WriteFile(Path / name, text);
        std::filesystem::last_write_time(Path / name, written += std::chrono::seconds(1));
    }

private:
    static int64_t Number() {
        static std::atomic<int64_t> count = std::chrono::steady_clock::now().time_since_epoch().count();
        return ++count;
    }
};

}  // namespace sorvane
