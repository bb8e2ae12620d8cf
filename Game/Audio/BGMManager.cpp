/*
 * Starts and changes the music, and holds it paused while the player has music switched off. Both
 * forms of Play first stop what is there, unless duplicates are allowed, and end in Begin; the one
 * that takes a Bgm loads its clip in between. BGMSwitcher relies on that one's result to fade in
 * only music that has really begun.
 */
#include "Game/Audio/BGMManager.h"

#include "Game/Common/GameComponent/GameSetting/GameSettingProfile.h"
#include "Game/Common/Persistence/GameSave.h"

namespace Game {

REGISTER_CLASS(BGMManager);

void BGMManager::Init() {
    AudioManager::Init();
    AudioState = Profile<GameSettingProfile>()->MusicEnabled;
}

void BGMManager::Reset() {
    AudioState = Profile<GameSettingProfile>()->MusicEnabled;
    if (AudioState)
        UnPause();
    else
        Pause();
}

Task<bool> BGMManager::Play(Bgm bgmType, MusicOptions options) {
    if (!options.AllowsDuplicate) Stop();
    // Read after the Stop above, which raises the count itself. If it is 5 here and another Play
    // makes it 6 during the load, this one gives up, and _lastAudio stays as it was.
    int stops = _stops;
    std::shared_ptr<AudioClip> clip = co_await LoadClip(Data->GetBgmAssetPathByEnum(bgmType));
    if (_stops != stops) co_return false;
    _lastAudio = bgmType;
    Begin(std::move(clip), options);
    co_return true;
}

void BGMManager::Play(std::shared_ptr<AudioClip> clip, MusicOptions options) {
    if (!options.AllowsDuplicate) Stop();
    Begin(std::move(clip), options);
}

void BGMManager::Begin(std::shared_ptr<AudioClip> clip, const MusicOptions& options) {
    RunPlayer(
        std::move(clip),
        {.VolumeRate = options.VolumeRate, .Delay = options.Delay, .Pitch = options.Pitch, .IsLoop = options.IsLoop});
    // The clip is put on a voice even with music off, so that switching it on later has something
    // to resume.
    if (!AudioState) Pause();
}

void BGMManager::RePlayBgm() {
    if (_lastAudio) Play(*_lastAudio).Detach();
}

namespace {

Task<> ChangeTo(Handle<BGMManager> music, Bgm audioType, float fadeInDuration, MusicOptions options,
                Callback callback) {
    // The fade-in below goes to all voices, so the new music must be alone on the channel. If Play
    // was overtaken, the callback doesn't run.
    options.AllowsDuplicate = false;
    if (co_await music->Play(audioType, options)) music->FadeIn(fadeInDuration, std::move(callback));
}

}  // namespace

void BGMSwitcher::FadeIn(Bgm audioType, float fadeInDuration, MusicOptions options, Callback callback) {
    if (BGMManager::IsPlaced())
        ChangeTo(BGMManager::Instance(), audioType, fadeInDuration, options, std::move(callback)).Detach();
}

void BGMSwitcher::FadeOutAndFadeIn(Bgm audioType, float fadeOutDuration, float fadeInDuration, MusicOptions options,
                                   Callback callback) {
    if (!BGMManager::IsPlaced()) return;
    Handle<BGMManager> music = BGMManager::Instance();
    // Everything is copied, because the fade-out may end many frames after this call has returned.
    auto next = [=] { FadeIn(audioType, fadeInDuration, options, callback); };
    music->FadeOut(fadeOutDuration, next);
    if (!music->IsPlaying()) next();  // there was none, or it was paused and ended at once
}

}  // namespace Game
