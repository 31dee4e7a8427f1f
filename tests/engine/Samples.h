/*
 * Gives tests a folder of their own to fill with files, cleared before and after use, and makes
 * WAV sounds in memory that can be written there.
 */
#pragma once

#include <unistd.h>

#include <cstring>
#include <filesystem>
#include <string>
#include <vector>

#include "foundation/Files.h"

namespace sorvane {

// A folder of files for one test.
struct SampleFolder {
    // Named after the process, so test programs running side by side keep apart, but two of these
    // in one process share the folder.
    std::filesystem::path Root = std::filesystem::temp_directory_path() / ("sorvane-engine-" + std::to_string(getpid()));

    SampleFolder() { std::filesystem::remove_all(Root); }
    ~SampleFolder() { std::filesystem::remove_all(Root); }
    void Write(const std::string& name, const std::string& bytes) const { WriteFile(Root / name, bytes); }
};

// A sound that keeps one level, from -1 to 1, in one ear.
inline std::string WavOf(float seconds, float level, uint32_t rate = 44100) {
    // The half rounds to the nearest sample: 0.1 seconds at 44100 are 4410.
    const std::vector<int16_t> samples(static_cast<size_t>(seconds * static_cast<float>(rate) + 0.5f), static_cast<int16_t>(level * 32767));
    const auto size = static_cast<uint32_t>(samples.size() * 2);
    std::string bytes;
    const auto add = [&bytes](auto value) { bytes.append(reinterpret_cast<const char*>(&value), sizeof value); };
    // The size after RIFF leaves out its own 8 bytes, hence 36 of the 44 header bytes.
    bytes += "RIFF", add(size + 36), bytes += "WAVEfmt ", add(uint32_t{16});
    add(uint16_t{1}), add(uint16_t{1}), add(rate), add(rate * 2), add(uint16_t{2}), add(uint16_t{16});
    bytes += "data", add(size);
    bytes.append(reinterpret_cast<const char*>(samples.data()), size);
    return bytes;
}

}  // namespace sorvane
