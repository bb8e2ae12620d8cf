// A sound that any number of sources can play at once. Short ones are kept unpacked; long ones, such as music, stay
// packed and are unpacked while they play.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Core/Fields.h"

namespace Engine {

class AudioClip : public Asset {
public:
    // WAV or Ogg Vorbis with one or two channels. Throws std::runtime_error with the reason.
    static std::shared_ptr<AudioClip> Decode(std::string_view bytes);
    // Samples from -32768 to 32767, left and right taking turns when there are two channels.
    static std::shared_ptr<AudioClip> FromSamples(std::vector<int16_t> samples, int channels, int rate);

    double Seconds() const { return static_cast<double>(_frames) / _rate; }
    int Rate() const { return _rate; }
    int Channels() const { return _channels; }

private:
    friend class ClipReader;
    AudioClip() = default;
    int _rate = 44100, _channels = 1;
    int64_t _frames = 0;  // one sample for each channel
    std::vector<int16_t> _samples;
    std::string _packed;  // a whole Ogg file; empty when _samples has it all
};

}  // namespace Engine
