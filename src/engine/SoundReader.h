#pragma once

#include <memory>
#include <string>
#include <vector>

namespace sorvane {

// Reads a sound file from its beginning to its end, decoding as it goes. Each reader works on one
// thread at a time.
class SoundReader {
public:
    // Throws std::runtime_error for what is neither OGG nor WAV.
    explicit SoundReader(std::shared_ptr<const std::string> bytes);
    SoundReader(SoundReader&&) noexcept;
    SoundReader& operator=(SoundReader&&) noexcept;
    ~SoundReader();

    // Samples a second, and the length in seconds.
    int Rate() const { return rate_; }
    float Length() const { return length_; }

    // What the two ears hear, each from -1 to 1.
    struct Sample {
        float Left = 0, Right = 0;
    };
    // The next one; false at the end.
    bool Read(Sample& sample);
    void Rewind();

private:
    struct Ogg;

    void OpenWav(const std::string& bytes);
    void ReadOgg();

    std::unique_ptr<Ogg> ogg_;     // none: all is decoded
    std::vector<Sample> decoded_;  // all, or a stretch
    size_t next_ = 0;
    int rate_ = 0;
    float length_ = 0;
};

}  // namespace sorvane
