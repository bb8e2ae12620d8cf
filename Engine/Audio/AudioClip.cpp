/*
 * Turns the bytes of a WAV or Ogg Vorbis file into a clip, and throws with a reason where it
 * can't. Decode chooses by the first bytes: DecodeWav converts WAV samples to 16 bits itself,
 * while an Ogg file has its page checksums compared before stb_vorbis gets to see it. Long Ogg
 * sounds keep their packed bytes and only learn their frame count here; ClipReader unpacks them
 * later. Both ways end in FromSamples, which checks channels and rate for every clip.
 */
#include "Engine/Audio/AudioClip.h"

#include <algorithm>
#include <array>
#include <bit>
#include <cmath>
#include <cstring>
#include <limits>
#include <stdexcept>
#include <utility>

#define STB_VORBIS_HEADER_ONLY
#include <stb/stb_vorbis.h>

namespace Engine {
namespace {

// Ten stereo seconds at 48000 Hz are 960000 samples of two bytes, or 1.92 million bytes. The limit
// is for Ogg only; a WAV file is unpacked whatever its length.
constexpr double LongestUnpacked = 10;  // seconds

[[noreturn]] void Fail(const std::string& reason) {
    throw std::runtime_error("This is no sound that can be played: " + reason);
}

// Reads a little-endian number of up to four bytes, beginning with the last one: 44 AC gives
// 0xAC44, which is 44100. The caller has to make sure that all the bytes are there.
uint32_t Number(std::string_view bytes, size_t at, int size) {
    uint32_t number = 0;
    for (int i = size; i-- > 0;) number = number << 8 | static_cast<uint8_t>(bytes[at + static_cast<size_t>(i)]);
    return number;
}

// The limits are applied before the cast, since casting a number that doesn't fit is undefined.
// 0.5 becomes 16384, 1.0 would be 32768 and is held at 32767, and NaN becomes silence. The cast
// drops the fraction.
int16_t Rounded(double sample) {
    return static_cast<int16_t>(std::clamp(std::isnan(sample) ? 0 : sample * 32768, -32768.0, 32767.0));
}

// Walks the chunks that follow the twelve bytes of the file header and returns at the first "data"
// chunk. The "fmt " chunk has to come before it; otherwise the format is still 0 and the file is
// refused.
std::shared_ptr<AudioClip> DecodeWav(std::string_view bytes) {
    enum { Whole = 1, Float = 3, Extended = 0xFFFE };
    uint32_t format = 0, channels = 0, rate = 0, bits = 0;
    for (size_t at = 12; at + 8 <= bytes.size();) {
        std::string_view name = bytes.substr(at, 4);
        size_t size = Number(bytes, at + 4, 4);
        at += 8;
        // Comparing with what is left, instead of adding the size to the position, can't overflow.
        if (size > bytes.size() - at) Fail("the file is cut off");
        if (name == "fmt " && size >= 16) {
            format = Number(bytes, at, 2);
            channels = Number(bytes, at + 2, 2);
            rate = Number(bytes, at + 4, 4);
            bits = Number(bytes, at + 14, 2);
            // The extended form keeps the real format in the first two bytes of a longer
            // identifier at offset 24.
            if (format == Extended && size >= 26) format = Number(bytes, at + 24, 2);
        } else if (name == "data") {
            // Besides refusing unknown formats, this makes sure that the width below is one to
            // four bytes and never 0.
            bool fits =
                format == Whole ? bits == 8 || bits == 16 || bits == 24 || bits == 32 : format == Float && bits == 32;
            if (!fits) Fail("its sample format is unknown");
            size_t width = bits / 8;
            std::vector<int16_t> samples(size / width);
            for (size_t i = 0; i < samples.size(); ++i) {
                // Whole samples of more than one byte keep their upper 16 bits: 0x800000 in 24
                // bits becomes 0x8000, which is -32768.
                uint32_t sample = Number(bytes, at + i * width, static_cast<int>(width));
                if (format == Float)
                    samples[i] = Rounded(std::bit_cast<float>(sample));
                else if (width == 1)
                    samples[i] = static_cast<int16_t>((static_cast<int>(sample) - 128) * 256);
                else
                    samples[i] = static_cast<int16_t>(sample >> (bits - 16));
            }
            // An absurd rate is passed on as 0, so that FromSamples refuses it; a large one might
            // not fit into an int.
            return AudioClip::FromSamples(std::move(samples), static_cast<int>(channels),
                                          rate > 1'000'000 ? 0 : static_cast<int>(rate));
        }
        // Chunks begin at even positions: after one of 5 bytes comes a filler byte, so the step is
        // 6.
        at += size + size % 2;
    }
    Fail("it has no samples");
}

// The decoder trusts what it reads, so damage must be found before it: each page carries a checksum.
void CheckOggPages(std::string_view bytes) {
    // The remainders of all byte values for Ogg's checksum, highest bit first, made once at the
    // first call.
    static const auto table = [] {
        std::array<uint32_t, 256> made{};
        for (uint32_t i = 0; i < 256; ++i) {
            uint32_t value = i << 24;
            for (int bit = 0; bit < 8; ++bit) value = value << 1 ^ (value >> 31 ? 0x04C11DB7 : 0);
            made[i] = value;
        }
        return made;
    }();
    for (size_t at = 0; at < bytes.size();) {
        std::string_view page = bytes.substr(at);
        if (page.size() < 27 || !page.starts_with("OggS")) Fail("a page is damaged");
        // Byte 26 counts the segments, and as many length bytes follow the 27 of the header. Two
        // segments of 255 and 10 bytes make a page of 27 + 2 + 265 = 294 bytes.
        size_t segments = static_cast<uint8_t>(page[26]), size = 27 + segments;
        if (page.size() < size) Fail("the file is cut off");
        for (size_t i = 0; i < segments; ++i) size += static_cast<uint8_t>(page[27 + i]);
        if (page.size() < size) Fail("the file is cut off");
        uint32_t sum = 0;
        for (size_t i = 0; i < size; ++i) {
            // The checksum was made while its own four bytes were zero, so they count as zero here
            // too.
            uint8_t byte = i >= 22 && i < 26 ? 0 : static_cast<uint8_t>(page[i]);
            sum = sum << 8 ^ table[sum >> 24 ^ byte];
        }
        if (sum != Number(page, 22, 4)) Fail("a page is damaged");
        at += size;
    }
}

}  // namespace

// The channels are checked before they divide the number of samples. A lone sample at the end
// makes no frame: five samples in two channels are two frames.
std::shared_ptr<AudioClip> AudioClip::FromSamples(std::vector<int16_t> samples, int channels, int rate) {
    if (channels != 1 && channels != 2) Fail("it has " + std::to_string(channels) + " channels instead of one or two");
    if (rate < 1) Fail("its sample rate is " + std::to_string(rate));
    std::shared_ptr<AudioClip> clip(new AudioClip);
    clip->_channels = channels;
    clip->_rate = rate;
    clip->_frames = static_cast<int64_t>(samples.size()) / channels;
    clip->_samples = std::move(samples);
    return clip;
}

std::shared_ptr<AudioClip> AudioClip::Decode(std::string_view bytes) {
    if (bytes.size() >= 12 && bytes.starts_with("RIFF") && bytes.substr(8, 4) == "WAVE") return DecodeWav(bytes);
    if (!bytes.starts_with("OggS")) Fail("it is neither WAV nor Ogg Vorbis");
    if (bytes.size() > std::numeric_limits<int>::max()) Fail("it is too large");
    CheckOggPages(bytes);

    // Closes the decoder on every way out, also when a check below throws.
    std::unique_ptr<stb_vorbis, void (*)(stb_vorbis*)> unpacker(
        stb_vorbis_open_memory(reinterpret_cast<const unsigned char*>(bytes.data()), static_cast<int>(bytes.size()),
                               nullptr, nullptr),
        stb_vorbis_close);
    if (!unpacker) Fail("it is no Vorbis stream");
    stb_vorbis_info info = stb_vorbis_get_info(unpacker.get());
    auto rate = static_cast<int>(info.sample_rate);
    int64_t frames = stb_vorbis_stream_length_in_samples(unpacker.get());
    // At 44100 Hz this is the case above 441000 frames. FromSamples gets no samples but still
    // checks channels and rate; the frame count it worked out as 0 is then replaced.
    if (static_cast<double>(frames) > LongestUnpacked * rate) {
        std::shared_ptr<AudioClip> clip = FromSamples({}, info.channels, rate);
        clip->_frames = frames;
        clip->_packed = bytes;
        return clip;
    }
    // Called only for its exception, before memory is taken for samples that would be refused
    // anyway.
    if (info.channels > 2) FromSamples({}, info.channels, rate);
    std::vector<int16_t> samples(static_cast<size_t>(frames * info.channels));
    int unpacked = stb_vorbis_get_samples_short_interleaved(unpacker.get(), info.channels, samples.data(),
                                                            static_cast<int>(samples.size()));
    // The decoder returns frames, not samples, and may deliver fewer than the stream announced;
    // the silent rest is cut off.
    samples.resize(static_cast<size_t>(unpacked * info.channels));
    return FromSamples(std::move(samples), info.channels, rate);
}

}  // namespace Engine
