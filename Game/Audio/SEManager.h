// The channel of sound effects. Most callers want no more than
//
//     PlaySound(SoundEffect::ClickButton);
//
// and a sound that goes on until something has happened is a SoundLoop of whoever makes it.
#pragma once

#include "Game/Audio/AudioManager.h"
#include "Game/Common/Utilities/Registered.h"

namespace Game {

// A feature's reason why sounds go on although the level stands still: REGISTER(KeepsSounding{IsInLesson});
struct KeepsSounding {
    bool (*IsTrueNow)();
};

class SEManager : public AudioManager<SEManager> {
public:
    // The voice that plays it. None for SoundEffect::None, and when the same sound has only just begun. While effects
    // are switched off it runs silently, so that its completion comes all the same; a missing clip is complete at once.
    Task<Handle<AudioPlayer>> Play(SoundEffect effectType, SoundOptions options = {});
    Handle<AudioPlayer> Play(std::shared_ptr<AudioClip> clip, SoundOptions options = {});

    using AudioManager::Stop;
    // Only if the voice still plays that effect.
    void Stop(SoundEffect effectType, Handle<AudioPlayer> audioPlayer, bool isNeedFade = true);

    // What would stand still with the level. What is heard to its end tells how the level has ended.
    void FadeOutLevel(float duration);

    // Stops all effects and remembers the ones that were to be heard; later plays those from their beginning.
    void Cache();
    void RestoreCache();
    void Reset() override;
    int AudioPlayerNum() const override { return AudioManagerConfig::SeAudioPlayerNum; }

protected:
    void Init() override;

private:
    float AdjustVolumeRate(float volumeRate, std::string_view name) const;
    void OnGamePause();
    void OnGameRunning();

    CLASS(SEManager, ComponentWithInit, Data)
};

// Waits for nothing, and is silent where there is no channel, as in tests.
void PlaySound(SoundEffect effect, SoundOptions options = {});

// One sound at a time that runs until it is stopped or its owner goes, also when it had not begun yet. Whoever gives
// options of his own says in them whether it loops.
class SoundLoop {
public:
    SoundLoop() = default;
    ~SoundLoop() { Stop(); }
    SoundLoop(const SoundLoop&) = delete;
    SoundLoop& operator=(const SoundLoop&) = delete;

    void Play(SoundEffect effect, SoundOptions options = {.IsLoop = true});
    void Stop(bool isNeedFade = true);

private:
    struct Wish;
    static Task<> Run(std::shared_ptr<Wish> wish, SoundOptions options);
    std::shared_ptr<Wish> _wish;
};

}  // namespace Game
