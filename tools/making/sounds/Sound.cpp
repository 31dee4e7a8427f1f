/*
 * Mixes, colours and measures samples in memory and encodes a finished Stereo as Ogg Vorbis.
 * Reverb and Ensemble make a new Stereo as long as their input, while Polish, Limit and Calm
 * change one in place. Several of them filter with the same step, low += (x - low) * k, which
 * follows what lies below about k * kRate / 6.28 vibrations a second: 0.03 gives some 210. Both
 * sides of a Stereo must stay equally long, since Left alone often sets the range for both.
 */
#include "Sound.h"

#include <vorbis/vorbisenc.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <fstream>
#include <stdexcept>

namespace making {

// Pan -1 becomes the angle 0, all on the left, and 1 a quarter circle, all on the right; 0 gives
// each side 0.707 of the loudness.
void Stereo::Add(const Samples& sound, size_t start, float loudness, float pan) {
    // Equal power on both sides together.
    const float angle = (pan + 1) * 0.785398f, left = loudness * std::cos(angle), right = loudness * std::sin(angle);
    // A start behind the end gives 0; without the inner min the unsigned difference would wrap and
    // the loop write out of range.
    const size_t end = std::min(sound.size(), Left.size() - std::min(start, Left.size()));
    for (size_t i = 0; i < end; ++i) {
        Left[start + i] += sound[i] * left;
        Right[start + i] += sound[i] * right;
    }
}

void Stereo::Add(const Stereo& sound, float loudness) {
    for (size_t i = 0; i < std::min(Left.size(), sound.Left.size()); ++i) {
        Left[i] += sound.Left[i] * loudness;
        Right[i] += sound.Right[i] * loudness;
    }
}

void Stereo::Scale(float loudness) {
    for (float& sample : Left) sample *= loudness;
    for (float& sample : Right) sample *= loudness;
}

// A state of 0 would stay 0 for good, which the constructor's + 1 prevents for seed 0. Read as
// signed and divided by 2^31, the 32 bits give -1 to 1.
float Noise::Next() {
    state_ ^= state_ << 13, state_ ^= state_ >> 17, state_ ^= state_ << 5;
    return static_cast<float>(static_cast<int32_t>(state_)) / 2147483648.0f;
}

// A delay that passes all pitches alike, each at its own time: a clap becomes a cloud.
class Smear {
public:
    explicit Smear(size_t length) : line_(length) {}
    // A lone 1 comes out as -0.6 at once, as 0.64 one length later, then as 0.384, each time 0.6
    // of the last. The length must be at least 1.
    float Next(float in) {
        const float before = line_[at_], kept = in + 0.6f * before;
        line_[at_] = kept;
        if (++at_ == line_.size()) at_ = 0;
        return before - 0.6f * kept;
    }

private:
    Samples line_;
    size_t at_ = 0;
};

// Eight delays that feed each other; each pass loses some of its highs, as at a wall. What is low stays out of it, because it
// would only boom.
Stereo Reverb(const Samples& sound, float seconds) {
    // In samples, some 40 to 80 thousandths of a second; without common factors, their echoes
    // seldom fall together.
    constexpr std::array<size_t, 8> lengths{1753, 1951, 2239, 2473, 2713, 2971, 3259, 3539};
    constexpr size_t wait = kRate / 70;  // until the first wall answers
    std::array<Smear, 4> cloud{Smear(151), Smear(223), Smear(347), Smear(523)};
    std::array<Samples, 8> lines;
    std::array<float, 8> kept, soft{}, out{};
    std::array<size_t, 8> at{};
    for (size_t i = 0; i < lines.size(); ++i) {
        lines[i].resize(lengths[i]);
        // Sets the loss of each pass so that 60 decibels are gone after the given seconds: for 1
        // second the line of 1753 keeps 0.76 and is passed 25 times, which leaves a thousandth.
        kept[i] = std::pow(10.0f, -3 * static_cast<float>(lengths[i]) / (kRate * seconds));
    }
    Stereo echo(sound.size());
    float low = 0;
    // The echo stops with the input, so a tail is only heard if the sound has silence behind it.
    for (size_t n = wait; n < sound.size(); ++n) {
        low += (sound[n - wait] - low) * 0.03f;
        float in = sound[n - wait] - low;
        for (Smear& smear : cloud) in = smear.Next(in);
        float sum = 0;
        // Every output is taken before a line is written, because each line gets back a share of
        // the sum of all eight.
        for (size_t i = 0; i < lines.size(); ++i) {
            soft[i] += (lines[i][at[i]] - soft[i]) * 0.55f;
            out[i] = soft[i] * kept[i];
            sum += out[i];
        }
        for (size_t i = 0; i < lines.size(); ++i) {
            // Taking off a quarter of the sum mixes eight lines without changing their power: a
            // lone 1 becomes 0.75 in its own line and -0.25 in seven others, and the squares add
            // up to 1. So only kept and soft make the echo fade.
            lines[i][at[i]] = in * (i % 4 < 2 ? 0.35f : -0.35f) + out[i] - sum / 4;
            if (++at[i] == lengths[i]) at[i] = 0;
        }
        echo.Left[n] = out[0] + out[2] - out[5] + out[6];
        echo.Right[n] = out[1] + out[3] - out[4] + out[7];
    }
    return echo;
}

Stereo Ensemble(const Samples& sound) {
    Stereo all(sound.size());
    const auto play = [&sound](Samples& side, float later, float pace) {
        float delay = 0, step = 0;
        for (size_t i = 0; i < sound.size(); ++i) {
            if (i % 256 == 0) {
                // The delay for the end of this block, which step then approaches evenly; on the
                // left it sways between about 370 and 600 samples.
                const float next = kRate * (later + 0.0026f * std::sin(pace * static_cast<float>(i + 256) / kRate));
                if (i == 0) delay = next;
                step = (next - delay) / 256;
            }
            delay += step;
            const auto whole = static_cast<size_t>(delay);
            const float part = delay - static_cast<float>(whole);
            // Reads between two samples: a delay of 400.25 takes three quarters of sound[i - 400]
            // and one of sound[i - 401]. Until i is above whole, the older one doesn't exist.
            const float other = i > whole ? sound[i - whole] + (sound[i - whole - 1] - sound[i - whole]) * part : 0;
            side[i] = 0.6f * sound[i] + 0.8f * other;
        }
    };
    play(all.Left, 0.011f, 2.3f);
    play(all.Right, 0.017f, -3.1f);
    return all;
}

Hearing Listen(const Samples& sound) {
    constexpr size_t window = kRate / 20;
    std::vector<float> powers;
    float low = 0, power = 0;
    for (size_t i = 0; i < sound.size(); ++i) {
        low += (sound[i] - low) * 0.03f;  // below some 200 vibrations a second
        const float heard = sound[i] - 0.55f * low;
        power += heard * heard;
        // A last window cut short is still divided by the full length, so it counts as quieter.
        if ((i + 1) % window == 0 || i + 1 == sound.size()) powers.push_back(power / window), power = 0;
    }
    if (powers.empty()) return {};
    const float loudest = *std::max_element(powers.begin(), powers.end());
    // Windows some 15 decibels below the loudest count as pauses. In silence none is above 0, so
    // count stays 0 and must not divide.
    float sum = 0, count = 0;
    for (const float each : powers)
        if (each > loudest / 30) sum += each, ++count;
    return {count > 0 ? std::sqrt(sum / count) : 0, std::sqrt(loudest)};
}

void Polish(Stereo& sound) {
    for (Samples* side : {&sound.Left, &sound.Right}) {
        float deep = 0, most = 0;
        for (float& sample : *side) {
            deep += (sample - deep) * 0.005f;  // below 35 vibrations a second
            most += (sample - most) * 0.35f;   // all but the highs, from some 3000
            sample += 0.6f * (sample - most) - deep;
        }
    }
}

void Limit(Stereo& sound, float most) {
    // With most at 1, a sample of 1 becomes 0.6 + 0.4 * tanh(1) = 0.90; however loud the input,
    // the result doesn't pass most.
    const float calm = most * 0.6f, rest = most - calm;  // up to here nothing changes
    for (Samples* side : {&sound.Left, &sound.Right})
        for (float& sample : *side)
            if (const float size = std::abs(sample); size > calm)
                sample = std::copysign(calm + rest * std::tanh((size - calm) / rest), sample);
}

void Calm(Stereo& sound, float most) {
    constexpr size_t step = 256;
    constexpr int reach = 10;  // some 60 thousandths of a second before and after
    const size_t size = sound.Left.size(), count = size / step + 1;
    std::vector<float> wanted(count, 1), lowest(count);
    for (size_t i = 0; i < size; ++i) {
        const float peak = std::max(std::abs(sound.Left[i]), std::abs(sound.Right[i]));
        // Each block of 256 samples gets one loudness for both sides, so the sound keeps its
        // place: a peak of 1.2 with most at 0.9 asks for 0.75.
        if (peak > most) wanted[i / step] = std::min(wanted[i / step], most / peak);
    }
    const auto around = [count](size_t i, int by) { return (i + count + static_cast<size_t>(by)) % count; };
    for (size_t i = 0; i < count; ++i) {
        lowest[i] = 1;
        // Looks one block further than level averages. A block fades from its own level to that of
        // the next, and so both averages hold only values low enough for its peak.
        for (int by = -reach - 1; by <= reach + 1; ++by) lowest[i] = std::min(lowest[i], wanted[around(i, by)]);
    }
    const auto level = [&](size_t i) {
        float sum = 0;
        for (int by = -reach; by <= reach; ++by) sum += lowest[around(i, by)];
        return sum / (2 * reach + 1);
    };
    float now = level(0);
    for (size_t i = 0; i < count; ++i) {
        const float next = level((i + 1) % count);
        for (size_t k = 0; k < step && i * step + k < size; ++k) {
            const float loudness = now + (next - now) * static_cast<float>(k) / step;
            sound.Left[i * step + k] *= loudness, sound.Right[i * step + k] *= loudness;
        }
        now = next;
    }
}

void WriteOgg(const Stereo& sound, float quality, const std::filesystem::path& file) {
    std::filesystem::create_directories(file.parent_path());
    std::ofstream stream(file, std::ios::binary);
    const auto write = [&stream](const ogg_page& page) {
        stream.write(reinterpret_cast<const char*>(page.header), page.header_len);
        stream.write(reinterpret_cast<const char*>(page.body), page.body_len);
    };

    vorbis_info info;
    vorbis_info_init(&info);
    // The library counts quality from -0.1 to 1.
    if (vorbis_encode_init_vbr(&info, 2, kRate, quality / 10) != 0) throw std::runtime_error("no such quality of sound");
    vorbis_comment comment;
    vorbis_comment_init(&comment);
    vorbis_dsp_state encoder;
    vorbis_analysis_init(&encoder, &info);
    vorbis_block block;
    vorbis_block_init(&encoder, &block);
    ogg_stream_state pages;
    ogg_stream_init(&pages, 1);
    ogg_page page;

    ogg_packet head, comments, codes;
    vorbis_analysis_headerout(&encoder, &comment, &head, &comments, &codes);
    // The three headers must come first, and the flush ends their page, because Vorbis wants the
    // sound to begin on a new one.
    for (ogg_packet* packet : {&head, &comments, &codes}) ogg_stream_packetin(&pages, packet);
    while (ogg_stream_flush(&pages, &page)) write(page);

    constexpr size_t step = 4096;
    for (size_t at = 0;; at += step) {
        const size_t count = at < sound.Left.size() ? std::min(step, sound.Left.size() - at) : 0;
        if (count > 0) {
            float** channels = vorbis_analysis_buffer(&encoder, static_cast<int>(count));
            std::copy_n(sound.Left.begin() + static_cast<std::ptrdiff_t>(at), count, channels[0]);
            std::copy_n(sound.Right.begin() + static_cast<std::ptrdiff_t>(at), count, channels[1]);
        }
        // The round with 0 must run too: it makes the encoder give out what it still holds and
        // mark the last packet.
        vorbis_analysis_wrote(&encoder, static_cast<int>(count));  // 0: that was all
        while (vorbis_analysis_blockout(&encoder, &block) == 1) {
            vorbis_analysis(&block, nullptr);
            vorbis_bitrate_addblock(&block);
            for (ogg_packet packet; vorbis_bitrate_flushpacket(&encoder, &packet);) {
                ogg_stream_packetin(&pages, &packet);
                while (ogg_stream_pageout(&pages, &page)) write(page);
            }
        }
        if (count == 0) break;
    }
    while (ogg_stream_flush(&pages, &page)) write(page);

    // The block goes before the encoder and the info last, as the encoder still refers to it.
    ogg_stream_clear(&pages);
    vorbis_block_clear(&block);
    vorbis_dsp_clear(&encoder);
    vorbis_comment_clear(&comment);
    vorbis_info_clear(&info);
    // A file that couldn't be opened also shows up only here, as the stream keeps its failure.
    if (!stream.flush()) throw std::runtime_error("can't write " + file.string());
}

}  // namespace making
