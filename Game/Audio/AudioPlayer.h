// One of the voices of a sound channel. A handle to it stays good as long as the channel lives, but the voice goes on
// to another sound once its own has ended: keep a SoundLoop where a sound must be stopped later.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "Engine/Audio/AudioSource.h"
#include "Engine/Core/Handle.h"
#include "Game/Engine.h"

namespace Game {

struct SoundOptions {
    bool AutoPause = true;  // it stands still while the level is paused
    float VolumeRate = 1;
    float Delay = 0;  // seconds of game time
    float Pitch = 1;
    bool IsLoop = false;
    Callback OnComplete;  // when the clip has ended by itself or faded to silence; never when it was stopped
};

class AudioPlayer : public Object {
public:
    enum class State {
        Wait,  // free for the next sound
        Delay,
        Playing,
        Pause,
        Fading
    };

    // Replaces what plays, without its completion. Without a clip it is over in the next frame.
    void Play(std::shared_ptr<AudioClip> clip, float baseVolume, SoundOptions options = {});
    void Stop();
    void Pause();  // one that waits stays free
    void UnPause();
    // From and to are shares of the volume. A fade to 0 ends the sound. While it is delayed or paused, the fade waits.
    void Fade(float duration, float from, float to, Callback callback = {});
    // The same, if it plays the clip of that name.
    void Stop(std::string_view name);
    void Pause(std::string_view name);
    void UnPause(std::string_view name);
    void Fade(std::string_view name, float duration, float from, float to, Callback callback = {});

    void ChangeVolume(float baseVolume);
    void ChangeVolumeRate(float volumeRate);
    void SetPitch(float pitch) { _audioSource.SetPitch(pitch); }

    void Cache();         // remembers the clip …
    void RestoreCache();  // … and plays it from the beginning
    bool IsCached() const { return _cache != nullptr; }

    void Update();  // once a frame, by the channel

    State CurrentState() const { return _currentState; }
    bool AutoPause() const { return _autoPause; }
    bool IsBusy() const { return _currentState != State::Wait; }
    double PlayedTime() const;  // seconds since it has begun, however often it has gone round
    float ElapsedDelay() const { return _initialDelay - _currentDelay; }
    float CurrentVolume() const { return _baseVolume * _volumeRate; }
    std::string_view CurrentAudioName() const;  // the clip's name; empty when there is none

private:
    void Start();
    void StepFade();
    void Finish();
    void ApplyVolume();

    AudioSource _audioSource;
    float _baseVolume = 0;
    float _volumeRate = 0;
    Callback _callback;
    Callback _fadeCallback;
    float _fadeProgress = 0;  // seconds
    float _fadeDuration = 0;
    float _fadeFrom = 0, _fadeTo = 0;
    float _fadeShare = 1;  // of the volume, now
    bool _isFadePending = false;
    double _startTime = 0;
    float _initialDelay = 0;
    float _currentDelay = 0;
    State _currentState = State::Wait;
    bool _autoPause = true;
    std::shared_ptr<AudioClip> _cache;
};

// "Assets/Game/Audio/Bell.wav" is the clip Bell.
std::string_view PathToName(std::string_view audioPath);

}  // namespace Game
