/*
 * Runs the voices of a sound channel: Init makes them, RunPlayer picks one for each sound, and
 * OnUpdate moves the busy ones on every frame. Volume has two layers, the channel's base volume
 * kept here and each voice's own rate and fade. Operations without a name go to all voices, those
 * with a name let each voice compare it with its clip. Loading takes time, so _stops tells a sound
 * that arrives late whether everything was stopped meanwhile.
 */
#include "Game/Audio/AudioManager.h"

#include "Engine/Core/Guard.h"
#include "Engine/Stage/Scene.h"
#include "Game/Audio/BGMManager.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/Utilities/SharedConsts.h"

namespace Game {

template <class T>
void AudioManager<T>::Init() {
    if (!Data) {
        Log::Error("The sound channel on " + this->Name() + " has no audio table", "Audio");
        // An empty table keeps Data usable: a lookup then logs the missing clip instead of
        // following a null pointer.
        Data = std::make_shared<AudioData>();
    }
    Scene::Unloaded().AddOnce({this, &AudioManager::OnSceneUnloaded});
    AudioPlayerList.clear();
    for (int i = 0; i < AudioPlayerNum(); ++i) AudioPlayerList.push_back(std::make_unique<AudioPlayer>());
}

template <class T>
void AudioManager<T>::OnUpdate() {
    // A completion called from Update may start another sound. That is no danger to this loop,
    // because RunPlayer reuses voices and doesn't resize the list.
    for (const auto& player : AudioPlayerList)
        if (player->IsBusy()) Guarded("playing a sound", [&] { player->Update(); });
}

// Whoever paused the level or hushed the music went with the scene and can't take it back any more.
template <class T>
void AudioManager<T>::OnSceneUnloaded(const std::string& sceneName) {
    if (sceneName == SharedConsts::SceneNameLoading) return;
    GamePause = false;
    // A channel that is switched off keeps its base volume, such as the 0 from ChangeState, so a
    // change of scene doesn't make it heard.
    if (AudioState) ChangeBaseVolume(1);
}

template <class T>
AudioPlayer& AudioManager<T>::GetNextAudioPlayer() {
    AudioPlayer& player = *AudioPlayerList[_nextAudioPlayerNo];
    _nextAudioPlayerNo = (_nextAudioPlayerNo + 1) % AudioPlayerList.size();
    return player;
}

// Asks each voice once, beginning at the cursor: with 4 voices and the cursor at 3 the order is 3,
// 0, 1, 2. If all are busy the cursor is back at 3, and that voice is taken from its sound, whose
// completion is not called.
template <class T>
AudioPlayer& AudioManager<T>::GetNextEffectiveAudioPlayer() {
    for (size_t i = 0; i < AudioPlayerList.size(); ++i)
        if (AudioPlayer& player = GetNextAudioPlayer(); !player.IsBusy()) return player;
    Log::Info("---------- There is No CanUse AudioPlayer!!!!", "Audio");
    return GetNextAudioPlayer();  // the one that was handed out longest ago
}

template <class T>
Task<std::shared_ptr<AudioClip>> AudioManager<T>::LoadClip(std::string audioPath) {
    if (audioPath.empty()) co_return nullptr;
    co_return co_await AssetsManager::Instance().LoadAssetAsync<AudioClip>(std::move(audioPath));
}

template <class T>
Handle<AudioPlayer> AudioManager<T>::RunPlayer(std::shared_ptr<AudioClip> clip, SoundOptions options) {
    AudioPlayer& player = GetNextEffectiveAudioPlayer();
    player.Play(std::move(clip), _baseVolume, std::move(options));
    return &player;
}

template <class T>
Task<> AudioManager<T>::RunPlayer(std::string audioPath, SoundOptions options) {
    // The count is taken before the wait. If it is 2 here and Stop makes it 3 during the load, the
    // sound is dropped. A clip that wasn't found still goes to a voice, which ends it on an update
    // and so runs OnComplete; whoever waits for that isn't left hanging.
    int stops = _stops;
    std::shared_ptr<AudioClip> clip = co_await LoadClip(audioPath);
    if (!clip) Log::Error(audioPath + " not found", "Audio");
    if (_stops == stops) RunPlayer(std::move(clip), std::move(options));
}

template <class T>
void AudioManager<T>::SetBaseVolume(float baseVolume) {
    // Free voices are left out, since RunPlayer hands them the base volume with their next sound.
    _baseVolume = baseVolume;
    for (const auto& player : AudioPlayerList)
        if (player->IsBusy()) player->ChangeVolume(baseVolume);
}

template <class T>
void AudioManager<T>::ChangeBaseVolume(float baseVolume) {
    // A change still under way would overwrite this value at its next step. That is also why the
    // tween calls SetBaseVolume and not this method, which would kill it.
    _volumeChange.Kill();
    SetBaseVolume(baseVolume);
}

template <class T>
void AudioManager<T>::FadeChangeBaseVolume(float baseVolume, float duration) {
    _volumeChange.Kill();
    // It starts from the volume reached so far, so a change that cuts another short makes no jump.
    _volumeChange = Tween::FromTo<float>(this, _baseVolume, baseVolume, duration, [this](float now) {
                        SetBaseVolume(now);
                    }).SetEase(Ease::Linear);
}

template <class T>
std::vector<std::string> AudioManager<T>::GetCurrentAudioNames() const {
    std::vector<std::string> names;
    for (const auto& player : AudioPlayerList)
        if (player->IsBusy()) names.emplace_back(player->CurrentAudioName());
    return names;
}

template <class T>
bool AudioManager<T>::IsPlaying() const {
    return std::ranges::any_of(AudioPlayerList, [](const auto& player) { return player->IsBusy(); });
}

template <class T>
void AudioManager<T>::Stop() {
    ++_stops;
    for (const auto& player : AudioPlayerList) player->Stop();
}
template <class T>
void AudioManager<T>::Stop(std::string_view name) {
    for (const auto& player : AudioPlayerList) player->Stop(PathToName(name));
}

template <class T>
void AudioManager<T>::Fade(float duration, float from, float to, Callback callback) {
    // Each voice gets its own copy of the callback, so two voices that finish their fades call it
    // twice.
    for (const auto& player : AudioPlayerList) player->Fade(duration, from, to, callback);
}
template <class T>
void AudioManager<T>::Fade(std::string_view name, float duration, float from, float to, Callback callback) {
    for (const auto& player : AudioPlayerList) player->Fade(PathToName(name), duration, from, to, callback);
}

template <class T>
void AudioManager<T>::Pause() {
    // Sounds with AutoPause off run on here; only the pause by name stops them.
    for (const auto& player : AudioPlayerList)
        if (player->AutoPause()) player->Pause();
}
template <class T>
void AudioManager<T>::Pause(std::string_view name) {
    for (const auto& player : AudioPlayerList) player->Pause(PathToName(name));
}

template <class T>
void AudioManager<T>::UnPause() {
    // While GamePause is set nothing is resumed as a whole, but the form with a name doesn't ask
    // for it.
    if (GamePause) return;
    for (const auto& player : AudioPlayerList) player->UnPause();
}
template <class T>
void AudioManager<T>::UnPause(std::string_view name) {
    for (const auto& player : AudioPlayerList) player->UnPause(PathToName(name));
}

template <class T>
void AudioManager<T>::SetPitch(float pitch) {
    for (const auto& player : AudioPlayerList) player->SetPitch(pitch);
}

template <class T>
void AudioManager<T>::ChangeState(bool value) {
    AudioState = value;
    // Pausing alone wouldn't silence voices whose AutoPause is off, so the volume goes to 0 as
    // well.
    ChangeBaseVolume(value ? 1 : 0);
    if (value)
        UnPause();
    else
        Pause();
}

// The template's bodies are in this file, so a further channel class needs its own line here to
// link.
template class AudioManager<SEManager>;
template class AudioManager<BGMManager>;

}  // namespace Game
