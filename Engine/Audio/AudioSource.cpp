/*
 * Steers one sound in the mixer through a shared AudioTrack. Each start makes a new track with the
 * current settings and hands it over; from then on the source writes its wishes into the track and
 * reads from it how far the sound is and whether it has ended.
 */
#include "Engine/Audio/AudioSource.h"

#include <algorithm>

#include "Engine/Audio/Mixer.h"

namespace Engine {

AudioSource::~AudioSource() {
    Stop();
}

void AudioSource::SetClip(std::shared_ptr<AudioClip> clip) {
    if (clip == _clip) return;
    Stop();
    _clip = std::move(clip);
}

void AudioSource::SetVolume(float volume) {
    // Written so that NaN fails the comparison and becomes 0.
    _volume = volume > 0 ? std::min(volume, 1.0f) : 0;
    if (_track) _track->Volume = _volume;
}

void AudioSource::SetPitch(float pitch) {
    _pitch = pitch > 0 ? std::min(pitch, 100.0f) : 0;
    if (_track) _track->Pitch = _pitch;
}

void AudioSource::SetLoops(bool loops) {
    _loops = loops;
    if (_track) _track->Loops = loops;
}

void AudioSource::Play() {
    Begin(0, false);
}

void AudioSource::Begin(double seconds, bool paused) {
    Stop();
    if (!_clip) return;
    _track = std::make_shared<AudioTrack>(_clip, seconds);
    // Everything is set before Add, since the mixer may play the track from then on.
    _track->Volume = _volume;
    _track->Pitch = _pitch;
    _track->Loops = _loops;
    _track->Wanted = paused ? AudioTrack::Pause : AudioTrack::Play;
    Mixer::Get().Add(_track);
}

void AudioSource::Stop() {
    // The mixer holds the track too, so it can still fade out after this source has let go.
    if (_track) _track->Wanted = AudioTrack::Stop;
    _track.reset();
}

void AudioSource::Pause() {
    if (IsPlaying()) _track->Wanted = AudioTrack::Pause;
}

void AudioSource::Resume() {
    if (IsPaused()) _track->Wanted = AudioTrack::Play;
}

bool AudioSource::IsPlaying() const {
    return _track && !_track->Ended && _track->Wanted == AudioTrack::Play;
}

bool AudioSource::IsPaused() const {
    return _track && !_track->Ended && _track->Wanted == AudioTrack::Pause;
}

double AudioSource::Position() const {
    return _track && !_track->Ended ? _track->Seconds.load() : 0;
}

void AudioSource::SetPosition(double seconds) {
    // IsPaused is asked before Begin stops the old track, so a paused source stays paused at its
    // new place.
    if (IsPlaying() || IsPaused()) Begin(seconds, IsPaused());
}

}  // namespace Engine
