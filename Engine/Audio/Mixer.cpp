/*
 * Mixes all tracks into one stereo stream. Add puts a track on a list that needs no lock; ForEach
 * takes it from there into the list of playing tracks, which belongs to whoever is mixing. That is
 * the audio device's thread through Mix, or the frame hook while no device is open. A track that
 * ends is unlinked and marked as released, and FreeReleased drops the mixer's hold on it later, so
 * that memory isn't freed while mixing.
 */
#include "Engine/Audio/Mixer.h"

#include <algorithm>
#include <cmath>
#include <utility>

#define STB_VORBIS_HEADER_ONLY
#include <stb/stb_vorbis.h>

#include "Engine/Audio/AudioDevice.h"
#include "Engine/Core/Frame.h"

namespace Engine {
namespace {

constexpr int PartFrames = 4096;
constexpr float FadeSeconds = 0.005f;

}  // namespace

ClipReader::ClipReader(std::shared_ptr<const AudioClip> clip) : _clip(std::move(clip)), _count(_clip->_frames) {
    const std::string& packed = _clip->_packed;
    if (packed.empty()) return;
    _unpacker = stb_vorbis_open_memory(reinterpret_cast<const unsigned char*>(packed.data()),
                                       static_cast<int>(packed.size()), nullptr, nullptr);
    // A stream that can't be opened counts as empty, so its track ends at once.
    if (!_unpacker) _count = 0;
    // One frame more than is unpacked at a time, for the one that Unpack keeps.
    _part.resize(static_cast<size_t>((PartFrames + 1) * _clip->_channels));
}

ClipReader::~ClipReader() {
    if (_unpacker) stb_vorbis_close(_unpacker);
}

// Fills the part so that it holds the given frame. When reading simply goes on, the last frame of
// the old part moves to the front, because At is asked for pairs of neighbours: at half speed,
// positions 4095 and 4095.5 both need frames 4095 and 4096. Without the kept frame the second
// would seek back. After the part from 0 to 4096, the next one runs from 4095 to 8192.
void ClipReader::Unpack(int64_t index) {
    auto channels = static_cast<size_t>(_clip->_channels);
    size_t kept = 0;
    if (index == _partEnd && _partEnd > _partStart) {
        std::copy_n(_part.begin() + static_cast<std::ptrdiff_t>((_partEnd - 1 - _partStart) * _clip->_channels),
                    channels, _part.begin());
        kept = 1;
    } else if (index == 0) {
        stb_vorbis_seek_start(_unpacker);
    } else if (index != _partEnd) {
        stb_vorbis_seek(_unpacker, static_cast<unsigned>(index));
    }
    int frames = stb_vorbis_get_samples_short_interleaved(_unpacker, _clip->_channels, _part.data() + kept * channels,
                                                          PartFrames * _clip->_channels);
    _partStart = index - static_cast<int64_t>(kept);
    _partEnd = index + frames;
    if (frames == 0) _count = std::min(_count, index);  // it promised more than it has
}

ClipReader::Frame ClipReader::At(int64_t index) {
    // Frames outside the clip are silence.
    if (index < 0 || index >= _count) return {};
    const int16_t* samples = _clip->_samples.data();
    if (_unpacker) {
        if (index < _partStart || index >= _partEnd) Unpack(index);
        if (index >= _partEnd) return {};
        samples = _part.data();
        index -= _partStart;
    }
    const int16_t* frame = samples + index * _clip->_channels;
    // With one channel both indices are 0, so left and right are the same.
    return {static_cast<float>(frame[0]) / 32768, static_cast<float>(frame[_clip->_channels - 1]) / 32768};
}

AudioTrack::AudioTrack(std::shared_ptr<const AudioClip> clip, double seconds) : _reader(std::move(clip)) {
    _at = std::clamp(seconds * _reader.Rate(), 0.0, static_cast<double>(_reader.Count()));
    Seconds = _at / _reader.Rate();
}

// Brings a looping track back to its beginning; false when it has reached its end.
bool AudioTrack::StaysInside() {
    auto count = static_cast<double>(_reader.Count());
    if (_at < count) return true;
    // An empty clip ends even when it loops, since there is no position to return to.
    if (!Loops || count == 0) return false;
    // Keeps what was overshot, so that loops stay in time: 1002.5 in a clip of 1000 frames goes on
    // at 2.5.
    _at = std::fmod(_at, count);
    return true;
}

// Moves the track by time alone, without making sound. A paused one stays in the list where it is.
bool AudioTrack::Advance(double seconds) {
    if (Wanted == Stop) return false;
    _hasBegun = true;
    _gain = 0;  // a device that opens meanwhile fades in what is under way
    if (Wanted == Play) _at += seconds * _reader.Rate() * Pitch;
    return StaysInside();
}

bool AudioTrack::Mix(std::span<float> stereo, int rate) {
    // Read once, so that a change from the main thread takes effect with the next buffer and not
    // in the middle of this one.
    Wish wish = Wanted;
    float volume = wish == Play ? Volume.load() : 0;
    // Only a clip's own beginning may set in at once.
    if (!std::exchange(_hasBegun, true) && _at == 0) _gain = volume;
    // At 48000 Hz a fade from 0 to 1 takes 240 frames, so the volume changes by at most 1/240 in
    // each.
    float fade = 1 / (FadeSeconds * static_cast<float>(rate));
    // Clip frames for each frame of output: a clip of 44100 Hz at pitch 1 moves by 0.91875 at
    // 48000 Hz.
    double step = static_cast<double>(_reader.Rate()) / rate * Pitch;
    for (size_t i = 0; i + 1 < stereo.size(); i += 2) {
        _gain += std::clamp(volume - _gain, -fade, fade);
        // Once it is faded out, a paused track stays in the list with its position, while a
        // stopped one leaves it.
        if (wish != Play && _gain <= 0) return wish == Pause;
        if (!StaysInside()) return false;
        auto index = static_cast<int64_t>(_at);
        auto between = static_cast<float>(_at - static_cast<double>(index));
        ClipReader::Frame from = _reader.At(index);
        // The last frame has no neighbour and is blended with itself.
        ClipReader::Frame to = index + 1 < _reader.Count() ? _reader.At(index + 1) : from;
        stereo[i] += std::lerp(from.Left, to.Left, between) * _gain;
        stereo[i + 1] += std::lerp(from.Right, to.Right, between) * _gain;
        _at += step;
    }
    return StaysInside();
}

Mixer& Mixer::Get() {
    // Never deleted, so that it outlasts other static objects and the last call from the audio
    // thread.
    static Mixer& mixer = *new Mixer;
    return mixer;
}

void Mixer::Add(std::shared_ptr<AudioTrack> track) {
    AudioTrack* added = track.get();
    // The mixer must own the track before the other thread can see the bare pointer to it.
    _all.push_back(std::move(track));
    added->_next = _added.load(std::memory_order_relaxed);
    // A failed exchange writes the current head into _next, so trying again needs nothing in the
    // body. The release order makes the track's settings visible to the thread that takes the list
    // over.
    while (!_added.compare_exchange_weak(added->_next, added, std::memory_order_release)) {
    }
}

void Mixer::FreeReleased() {
    std::erase_if(_all, [](const auto& track) { return track->Released.load(std::memory_order_acquire); });
}

// Takes all new tracks with a single exchange, then runs each playing one and unlinks those that
// return false. Two threads must not be in here at once, as the list of playing tracks has no
// lock.
template <class Run>
void Mixer::ForEach(Run run) {
    for (AudioTrack* track = _added.exchange(nullptr, std::memory_order_acquire); track;) {
        AudioTrack* next = std::exchange(track->_next, _playing);
        _playing = std::exchange(track, next);
    }
    // Pointing at the link instead of the track lets a track be taken out without knowing the one
    // before it.
    for (AudioTrack** link = &_playing; *link;) {
        AudioTrack* track = *link;
        if (run(*track)) {
            track->Seconds = track->_at / track->_reader.Rate();
            link = &track->_next;
        } else {
            *link = track->_next;
            track->Ended = true;
            track->Released.store(true, std::memory_order_release);  // the main thread may free it from here on
        }
    }
}

void Mixer::Mix(std::span<float> stereo, int rate) {
    std::ranges::fill(stereo, 0.0f);
    ForEach([&](AudioTrack& track) { return track.Mix(stereo, rate); });
    // Tracks are added up and may exceed the range: two at 0.8 make 1.6, which becomes 1.
    for (float& sample : stereo) sample = std::clamp(sample, -1.0f, 1.0f);
}

void Mixer::Advance(double seconds) {
    ForEach([&](AudioTrack& track) { return track.Advance(seconds); });
}

namespace {

void PassSilently(Mixer& mixer, double seconds) {
    constexpr int rate = 48000;
    if (!mixer.Listener) return mixer.Advance(seconds);
    // Whole frames only: 0.0101 seconds are 484.8 frames, so 484 are mixed, or 968 floats.
    std::vector<float> stereo(2 * static_cast<size_t>(seconds * rate));
    mixer.Mix(stereo, rate);
    mixer.Listener(stereo, rate);
}

const PhaseHook g_passSilently(Phase::Animation, [] {
    // With an open device its own thread moves the tracks; doing it here too would advance them
    // twice.
    if (!AudioDevice::IsOpen()) PassSilently(Mixer::Get(), Clock::UnscaledDeltaTime());
    Mixer::Get().FreeReleased();
});
}  // namespace

}  // namespace Engine
