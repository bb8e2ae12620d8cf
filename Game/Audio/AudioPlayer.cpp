/*
 * Plays one sound at a time as a small state machine: Play leads from Wait to Delay or straight to
 * Start, Update moves it on each frame, and Finish brings it back to Wait. What is heard is base
 * volume times rate times fade share, put together in ApplyVolume. A fade asked for during a delay
 * or a pause is only noted in _isFadePending, and Start or UnPause takes it up.
 */
#include "Game/Audio/AudioPlayer.h"

#include "Engine/Core/Frame.h"

namespace Game {

std::string_view PathToName(std::string_view audioPath) {
    // Without a slash rfind gives npos, and npos + 1 is 0, so a bare name such as "Bell" comes out
    // unchanged. The result points into the argument and must not outlive it.
    std::string_view name = audioPath.substr(audioPath.rfind('/') + 1);
    return name.substr(0, name.rfind('.'));
}

std::string_view AudioPlayer::CurrentAudioName() const {
    return _audioSource.Clip() ? PathToName(_audioSource.Clip()->Address) : "";
}

void AudioPlayer::Play(std::shared_ptr<AudioClip> clip, float baseVolume, SoundOptions options) {
    // Clears the old sound's callback and any pending fade before the new values go in. These must
    // all be set before Start, which works out the volume from them.
    Stop();
    _audioSource.SetClip(std::move(clip));
    _audioSource.SetPitch(options.Pitch);
    _audioSource.SetLoops(options.IsLoop);
    _baseVolume = baseVolume;
    _volumeRate = options.VolumeRate;
    _fadeShare = 1;
    _initialDelay = _currentDelay = options.Delay;
    _callback = std::move(options.OnComplete);
    _autoPause = options.AutoPause;
    if (options.Delay > 0)
        _currentState = State::Delay;
    else
        Start();
}

void AudioPlayer::Start() {
    _currentState = _isFadePending ? State::Fading : State::Playing;
    ApplyVolume();
    _audioSource.Play();
    _startTime = Clock::UnscaledTime();
}

double AudioPlayer::PlayedTime() const {
    return _currentState == State::Delay ? 0 : Clock::UnscaledTime() - _startTime;
}

void AudioPlayer::Stop() {
    // Dropped first, so that Finish has nothing to call: this is what sets a stop apart from an
    // end.
    _callback = nullptr;
    Finish();
}

void AudioPlayer::Finish() {
    _currentState = State::Wait;
    _audioSource.Stop();
    _audioSource.SetClip(nullptr);
    _initialDelay = _currentDelay = 0;
    _isFadePending = false;
    _fadeCallback = nullptr;
    // Last of all, and out of the member already: the callback may play a new sound on this very
    // voice, and nothing after it may touch that sound's state.
    if (Callback callback = std::exchange(_callback, nullptr)) callback();
}

void AudioPlayer::Pause() {
    if (!IsBusy()) return;
    _audioSource.Pause();
    _currentState = State::Pause;
}

void AudioPlayer::UnPause() {
    if (_currentState != State::Pause) return;
    if (!_audioSource.Clip()) return Finish();
    // A pause during the delay keeps the rest of it: of 2 seconds, paused after 0.5, there are 1.5
    // to go. Once the sound has begun the rest is 0 or less, and the source itself resumes.
    if (_currentDelay > 0) {
        _currentState = State::Delay;
        return;
    }
    _currentState = _isFadePending ? State::Fading : State::Playing;
    _audioSource.Resume();
}

void AudioPlayer::Fade(float duration, float from, float to, Callback callback) {
    // A paused voice can't be heard, so fading it out ends it at once, and neither its completion
    // nor this callback runs.
    if (to == 0 && _currentState == State::Pause) Stop();
    if (!IsBusy()) return;
    _fadeCallback = std::move(callback);
    _fadeProgress = 0;
    _fadeDuration = duration;
    // A fade from 1 on a voice that is at 0.3 begins at 0.3.
    _fadeFrom = _fadeShare = std::min(from, _fadeShare);  // one that is softer already doesn't jump up first
    _fadeTo = to;
    _isFadePending = true;
    if (_currentState == State::Playing) _currentState = State::Fading;
    if (_currentState == State::Fading) StepFade();
}

void AudioPlayer::StepFade() {
    _fadeProgress += static_cast<float>(Clock::DeltaTime());
    // A duration of 0 is done on the first step, so the division below never meets it. From 0 to 1
    // over 2 seconds, the share after 0.5 seconds is 0.25.
    bool isDone = _fadeProgress >= _fadeDuration;
    _fadeShare = isDone ? _fadeTo : Lerp(_fadeFrom, _fadeTo, _fadeProgress / _fadeDuration);
    ApplyVolume();
    if (!isDone) return;
    // Taken out before Finish, which would clear it, and called last, as it may start something
    // new on this voice.
    Callback faded = std::exchange(_fadeCallback, nullptr);
    _isFadePending = false;
    if (_fadeTo > 0)
        _currentState = State::Playing;
    else
        Finish();
    if (faded) faded();
}

void AudioPlayer::ApplyVolume() {
    _audioSource.SetVolume(_fadeShare * CurrentVolume());
}

void AudioPlayer::ChangeVolume(float baseVolume) {
    _baseVolume = baseVolume;
    ApplyVolume();
}
void AudioPlayer::ChangeVolumeRate(float volumeRate) {
    _volumeRate = volumeRate;
    ApplyVolume();
}

// Finish doesn't touch the remembered clip, so it outlasts a stop. Restoring it empties the cache
// and skips any delay.
void AudioPlayer::Cache() {
    _cache = _audioSource.Clip();
}
void AudioPlayer::RestoreCache() {
    _audioSource.SetClip(std::exchange(_cache, nullptr));
    Start();
}

void AudioPlayer::Update() {
    switch (_currentState) {
        case State::Delay:
            _currentDelay -= static_cast<float>(Clock::DeltaTime());
            if (_currentDelay > 0) return;
            Start();
            if (_currentState == State::Fading) StepFade();
            return;
        case State::Fading: return StepFade();
        case State::Playing:
            // Both must hold: a source that stands still in the middle of its clip keeps the voice
            // busy.
            if (!_audioSource.IsPlaying() && _audioSource.Position() == 0) Finish();
            return;
        default: return;
    }
}

void AudioPlayer::Stop(std::string_view name) {
    if (name == CurrentAudioName()) Stop();
}
void AudioPlayer::Pause(std::string_view name) {
    if (name == CurrentAudioName()) Pause();
}
void AudioPlayer::UnPause(std::string_view name) {
    if (name == CurrentAudioName()) UnPause();
}
void AudioPlayer::Fade(std::string_view name, float duration, float from, float to, Callback callback) {
    if (name == CurrentAudioName()) Fade(duration, from, to, std::move(callback));
}

}  // namespace Game
