// Plays one clip at a time. A source that has ended by itself or was stopped is not playing and stands at 0; a looping
// one never ends. Sounds follow the audio device's clock, or that of the frames while there is no device, so they also
// end in tests. They take no notice of the time scale.
#pragma once

#include <memory>

#include "Engine/Audio/AudioClip.h"

namespace Engine {

class AudioSource {
public:
    AudioSource() = default;
    ~AudioSource();
    AudioSource(const AudioSource&) = delete;
    AudioSource& operator=(const AudioSource&) = delete;

    const std::shared_ptr<AudioClip>& Clip() const { return _clip; }
    void SetClip(std::shared_ptr<AudioClip> clip);  // stops the old one; setting the same clip changes nothing
    float Volume() const { return _volume; }
    void SetVolume(float volume);  // 0 to 1
    float Pitch() const { return _pitch; }
    void SetPitch(float pitch);  // 2: twice as fast and an octave higher; 0 stands still
    bool Loops() const { return _loops; }
    void SetLoops(bool loops);

    void Play();  // from the beginning, also when it plays already; without a clip nothing happens
    void Stop();
    void Pause();
    void Resume();  // only what was paused
    bool IsPlaying() const;
    bool IsPaused() const;
    double Position() const;  // in seconds of the clip
    void SetPosition(double seconds);

private:
    void Begin(double seconds, bool paused);
    std::shared_ptr<AudioClip> _clip;
    float _volume = 1, _pitch = 1;
    bool _loops = false;
    std::shared_ptr<class AudioTrack> _track;  // what the mixer plays for this source
};

}  // namespace Engine
