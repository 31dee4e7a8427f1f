/*
 * Hands out a sound held in memory as stereo samples, one at a time. WAV bytes are converted whole
 * when the reader is made, OGG bytes part by part whenever Read has used up decoded_. Both kinds
 * pass through decoded_, with next_ as the place in it, so Read differs only in the refill, and
 * Rewind has to seek only for OGG.
 */
#include "engine/SoundReader.h"

#include <SDL.h>
#define OV_EXCLUDE_STATIC_CALLBACKS
#include <vorbis/vorbisfile.h>

#include <algorithm>
#include <cstring>
#include <stdexcept>

namespace sorvane {

struct SoundReader::Ogg {
    explicit Ogg(std::shared_ptr<const std::string> bytes) : Bytes(std::move(bytes)) {
        // The library keeps this pointer for its callbacks, so an Ogg must stay at its address;
        // the reader holds it by unique_ptr and can still be moved.
        if (ov_open_callbacks(this, &File, nullptr, 0, {Read, Seek, nullptr, Tell}) != 0) throw std::runtime_error("damaged OGG sound");
    }
    ~Ogg() { ov_clear(&File); }

    static size_t Read(void* target, size_t size, size_t count, void* source) {
        Ogg& ogg = *static_cast<Ogg*>(source);
        const size_t length = std::min(size * count, ogg.Bytes->size() - ogg.Place);
        std::memcpy(target, ogg.Bytes->data() + ogg.Place, length);
        ogg.Place += length;
        // Counted in items, as fread does; 0 tells the end.
        return length / size;
    }
    static int Seek(void* source, ogg_int64_t offset, int from) {
        Ogg& ogg = *static_cast<Ogg*>(source);
        const auto size = static_cast<ogg_int64_t>(ogg.Bytes->size());
        const ogg_int64_t place = offset + (from == SEEK_CUR ? static_cast<ogg_int64_t>(ogg.Place) : from == SEEK_END ? size : 0);
        if (place < 0 || place > size) return -1;
        ogg.Place = static_cast<size_t>(place);
        return 0;
    }
    static long Tell(void* source) { return static_cast<long>(static_cast<Ogg*>(source)->Place); }

    std::shared_ptr<const std::string> Bytes;
    size_t Place = 0;
    OggVorbis_File File{};
};

SoundReader::SoundReader(std::shared_ptr<const std::string> bytes) {
    if (!bytes->starts_with("OggS")) {
        OpenWav(*bytes);
        return;
    }
    ogg_ = std::make_unique<Ogg>(std::move(bytes));
    rate_ = static_cast<int>(ov_info(&ogg_->File, -1)->rate);
    length_ = static_cast<float>(ov_time_total(&ogg_->File, -1));
}

// Defaulted here, where Ogg is complete, as its unique_ptr needs for deleting.
SoundReader::SoundReader(SoundReader&&) noexcept = default;
SoundReader& SoundReader::operator=(SoundReader&&) noexcept = default;
SoundReader::~SoundReader() = default;

void SoundReader::OpenWav(const std::string& bytes) {
    SDL_AudioSpec format;
    Uint8* samples = nullptr;
    Uint32 length = 0;
    if (!SDL_LoadWAV_RW(SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size())), 1, &format, &samples, &length))
        throw std::runtime_error(std::string("damaged WAV sound: ") + SDL_GetError());
    const std::unique_ptr<Uint8, decltype(&SDL_FreeWAV)> owned(samples, SDL_FreeWAV);

    SDL_AudioCVT conversion;
    if (SDL_BuildAudioCVT(&conversion, format.format, format.channels, format.freq, AUDIO_F32SYS, 2, format.freq) < 0)
        throw std::runtime_error(std::string("unknown kind of WAV sound: ") + SDL_GetError());
    // SDL converts in place, so the buffer needs room for the largest stage of the conversion.
    std::vector<Uint8> buffer(length * static_cast<size_t>(conversion.len_mult));
    std::memcpy(buffer.data(), samples, length);
    conversion.buf = buffer.data();
    // len_cvt is preset for sound that needs no conversion and so never gets it from SDL.
    conversion.len = conversion.len_cvt = static_cast<int>(length);
    if (conversion.needed) SDL_ConvertAudio(&conversion);

    decoded_.resize(static_cast<size_t>(conversion.len_cvt) / sizeof(Sample));
    std::memcpy(decoded_.data(), buffer.data(), decoded_.size() * sizeof(Sample));
    rate_ = format.freq;
    length_ = static_cast<float>(decoded_.size()) / static_cast<float>(rate_);
}

bool SoundReader::Read(Sample& sample) {
    if (next_ == decoded_.size() && ogg_) ReadOgg();
    if (next_ == decoded_.size()) return false;
    sample = decoded_[next_++];
    return true;
}

void SoundReader::ReadOgg() {
    decoded_.clear();
    next_ = 0;
    float** channels = nullptr;
    int part = 0;
    // A hole is a gap in the data and is skipped; the start value makes the loop run once.
    long count = OV_HOLE;
    while (count == OV_HOLE) count = ov_read_float(&ogg_->File, &channels, 4096, &part);
    // Errors end the sound just as its real end does: decoded_ stays empty and Read returns false.
    if (count <= 0) return;
    const float* left = channels[0];
    // Mono goes to both sides; of more than two channels the first two are used.
    const float* right = ov_info(&ogg_->File, -1)->channels > 1 ? channels[1] : left;
    for (long i = 0; i < count; ++i) decoded_.push_back({left[i], right[i]});
}

void SoundReader::Rewind() {
    next_ = 0;
    if (!ogg_) return;
    decoded_.clear();
    ov_pcm_seek(&ogg_->File, 0);
}

}  // namespace sorvane
