/*
 * Plays sound effects on a shared set of voices and makes bursts of the same sound softer, or
 * leaves the newest copy out. A request by name first loads its clip, then goes through the same
 * volume check as a request that brings a clip. Level pauses act on the channel as a whole.
 * SoundLoop builds on this and keeps hold of a sound that may still be loading.
 */
#include "Game/Audio/SEManager.h"

#include "Game/Common/GameComponent/GameSetting/GameSettingProfile.h"
#include "Game/Common/Message/LevelPause.h"
#include "Game/Common/Persistence/GameSave.h"

namespace Game {

REGISTER_CLASS(SEManager);

namespace {

// How much softer a sound begins beside a copy of that age, in seconds. Bursts would add up to a bang.
float ShareBesideCopy(double age) {
    // With 0 the new copy is not played at all, so two within 25 milliseconds are heard as one.
    if (age <= 0.025) return 0;
    if (age <= 0.05) return 0.8f;
    return age <= 0.1 ? 0.9f : 1;
}

}  // namespace

void SEManager::Init() {
    AudioManager::Init();
    Reset();
    OnLevelPause(LifeId(this), [this](bool stands) { stands ? OnGamePause() : OnGameRunning(); });
}

void SEManager::Reset() {
    ChangeState(Profile<GameSettingProfile>()->SoundEffectEnabled);
}

void SEManager::OnGamePause() {
    // The reasons are asked at this moment alone; one that ends later in the same pause does not
    // silence the sounds after all.
    const auto& reasons = Registered<KeepsSounding>::All();
    if (std::ranges::any_of(reasons, [](const KeepsSounding& reason) { return reason.IsTrueNow(); })) return;
    Pause();
    GamePause = true;
}
void SEManager::OnGameRunning() {
    GamePause = false;
    UnPause();
}

// The shares multiply: beside copies 0.04 and 0.08 seconds old, a rate of 1 becomes 0.8 * 0.9 =
// 0.72. Silent copies don't count.
float SEManager::AdjustVolumeRate(float volumeRate, std::string_view name) const {
    for (const auto& player : AudioPlayerList) {
        if (player->CurrentAudioName() != name || player->CurrentVolume() <= 0) continue;
        double age = player->PlayedTime();
        if (player->CurrentState() == AudioPlayer::State::Delay) age += player->ElapsedDelay();
        volumeRate *= ShareBesideCopy(age);
    }
    return volumeRate;
}

Task<Handle<AudioPlayer>> SEManager::Play(SoundEffect effectType, SoundOptions options) {
    if (effectType == SoundEffect::None) co_return nullptr;
    int stops = _stops;
    std::shared_ptr<AudioClip> clip = co_await LoadClip(Data->GetSoundEffectAssetPathByEnum(effectType));
    // A stop came while the clip was loading, so the sound must not begin after it.
    if (_stops != stops) co_return nullptr;
    co_return Play(std::move(clip), std::move(options));
}

Handle<AudioPlayer> SEManager::Play(std::shared_ptr<AudioClip> clip, SoundOptions options) {
    if (!clip) {
        if (options.OnComplete) options.OnComplete();
        return nullptr;
    }
    options.VolumeRate = AdjustVolumeRate(options.VolumeRate, PathToName(clip->Address));
    return options.VolumeRate > 0 ? RunPlayer(std::move(clip), std::move(options)) : nullptr;
}

void SEManager::Stop(SoundEffect effectType, Handle<AudioPlayer> audioPlayer, bool isNeedFade) {
    if (!audioPlayer) return;
    std::string path = Data->GetSoundEffectAssetPathByEnum(effectType);
    if (isNeedFade)
        audioPlayer->Fade(PathToName(path), 0.5f, 1, 0);
    else
        audioPlayer->Stop(PathToName(path));
}

void SEManager::FadeOutLevel(float duration) {
    for (const auto& player : AudioPlayerList)
        if (player->AutoPause()) player->Fade(duration, 1, 0);
}

void SEManager::Cache() {
    // Has to come before Stop, since it picks the voices by their Playing state.
    for (const auto& player : AudioPlayerList)
        if (player->CurrentState() == AudioPlayer::State::Playing) player->Cache();
    Stop();
}
void SEManager::RestoreCache() {
    for (const auto& player : AudioPlayerList)
        if (player->IsCached()) player->RestoreCache();
}

void PlaySound(SoundEffect effect, SoundOptions options) {
    if (SEManager::IsPlaced()) SEManager::Instance()->Play(effect, std::move(options)).Detach();
}

// Shared by the loop and its coroutine, so that Run can finish when the loop is already gone.
struct SoundLoop::Wish {
    SoundEffect Effect;
    Handle<AudioPlayer> Player;
    bool IsOver = false;
};

void SoundLoop::Play(SoundEffect effect, SoundOptions options) {
    Stop();
    if (!SEManager::IsPlaced()) return;
    _wish = std::make_shared<Wish>(Wish{effect});
    Run(_wish, std::move(options)).Detach();
}

Task<> SoundLoop::Run(std::shared_ptr<Wish> wish, SoundOptions options) {
    wish->Player = co_await SEManager::Instance()->Play(wish->Effect, std::move(options));
    // Stop came during the load and had no voice to silence yet, so it is done here, without a
    // fade. A later Play has a Wish of its own and is not touched.
    if (wish->IsOver && wish->Player) wish->Player->Stop();
}

void SoundLoop::Stop(bool isNeedFade) {
    // Emptied first, so that a second Stop, such as the destructor's, finds nothing to do.
    std::shared_ptr<Wish> wish = std::exchange(_wish, nullptr);
    if (!wish) return;
    wish->IsOver = true;
    if (wish->Player && SEManager::IsPlaced()) SEManager::Instance()->Stop(wish->Effect, wish->Player, isNeedFade);
}

}  // namespace Game
