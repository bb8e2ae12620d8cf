// Adds up what all sources play. The main thread adds tracks and changes their wishes, the audio thread answers with
// positions; they share nothing but atomic values, so neither ever waits for the other.
#pragma once

#include <atomic>
#include <functional>
#include <memory>
#include <span>
#include <vector>

#include "Engine/Audio/AudioClip.h"

struct stb_vorbis;

namespace Engine {

// Gives the frames of a clip, unpacking them where it must. Made for walking forward; a jump costs a search.
class ClipReader {
public:
    explicit ClipReader(std::shared_ptr<const AudioClip> clip);
    ~ClipReader();
    ClipReader(const ClipReader&) = delete;
    ClipReader& operator=(const ClipReader&) = delete;

    struct Frame {
        float Left = 0, Right = 0;
    };
    Frame At(int64_t index);  // silence beyond the end
    int64_t Count() const { return _count; }
    int Rate() const { return _clip->Rate(); }

private:
    void Unpack(int64_t index);
    std::shared_ptr<const AudioClip> _clip;
    int64_t _count;
    stb_vorbis* _unpacker = nullptr;
    std::vector<int16_t> _part;  // unpacked last, with the frame before it
    int64_t _partStart = 0, _partEnd = 0;
};

// One playing of a clip.
class AudioTrack {
public:
    AudioTrack(std::shared_ptr<const AudioClip> clip, double seconds);

    // Set by the main thread
    enum Wish { Play, Pause, Stop };
    std::atomic<Wish> Wanted = Play;
    std::atomic<float> Volume = 1, Pitch = 1;
    std::atomic<bool> Loops = false;

    // Set by the mixer
    std::atomic<double> Seconds = 0;
    std::atomic<bool> Ended = false;     // by itself
    std::atomic<bool> Released = false;  // the mixer has forgotten it

private:
    friend class Mixer;
    // False when it is over.
    bool Mix(std::span<float> stereo, int rate);
    bool Advance(double seconds);
    bool StaysInside();

    ClipReader _reader;
    double _at;       // in frames of the clip
    float _gain = 0;  // follows the volume without a jump, which would click
    bool _hasBegun = false;
    AudioTrack* _next = nullptr;
};

class Mixer {
public:
    static Mixer& Get();

    // On the main thread.
    void Add(std::shared_ptr<AudioTrack> track);
    void FreeReleased();

    // On the audio thread, or on the main thread while there is none.
    void Mix(std::span<float> stereo, int rate);
    void Advance(double seconds);
    // Without a loudspeaker, gets what would be heard, frame by frame, to measure it.
    std::function<void(std::span<const float> stereo, int rate)> Listener;

private:
    template <class Run>
    void ForEach(Run run);
    std::vector<std::shared_ptr<AudioTrack>> _all;  // keeps them while the mixer plays them
    std::atomic<AudioTrack*> _added = nullptr;
    AudioTrack* _playing = nullptr;
};

}  // namespace Engine
