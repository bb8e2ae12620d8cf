// A sound channel: a fixed number of voices that are made once and taken in turn. The game has two, SEManager for sound
// effects and BGMManager for music. A scene places them, and they live as long as the game.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Motion/Tween.h"
#include "Game/Audio/AudioData.h"
#include "Game/Audio/AudioPlayer.h"
#include "Game/Common/Utilities/MonoSingleton.h"

namespace Game {

namespace AudioManagerConfig {
inline constexpr int BgmAudioPlayerNum = 4;
inline constexpr int SeAudioPlayerNum = 25;
}  // namespace AudioManagerConfig

// Where an operation takes a name, it concerns the voices that play the clip of that name; an address will do as well.
template <class T>
class AudioManager : public SingletonComponent<T> {
public:
    std::shared_ptr<AudioData> Data;

    static bool IsPlaced() { return _placed > 0; }  // whether there is such a channel at all

    // Of all that plays, and of what will play. A change over time carries along what begins meanwhile.
    void ChangeBaseVolume(float baseVolume);
    void FadeChangeBaseVolume(float baseVolume, float duration = 0.5f);

    virtual int AudioPlayerNum() const = 0;                 // how many can sound at the same time
    std::vector<std::string> GetCurrentAudioNames() const;  // delayed and paused ones too
    bool IsPlaying() const;

    // Also what is still being loaded. No completion is called.
    void Stop();
    void Stop(std::string_view name);
    // The callback runs for each voice whose fade ends, and never when nothing plays.
    void Fade(float duration, float from, float to, Callback callback = {});
    void Fade(std::string_view name, float duration, float from, float to, Callback callback = {});
    void FadeOut(float duration = 1, Callback callback = {}) { Fade(duration, 1, 0, std::move(callback)); }
    void FadeIn(float duration = 1, Callback callback = {}) { Fade(duration, 0, 1, std::move(callback)); }
    void FadeOut(std::string_view name, float duration = 1, Callback callback = {}) {
        Fade(name, duration, 1, 0, std::move(callback));
    }
    void FadeIn(std::string_view name, float duration = 1, Callback callback = {}) {
        Fade(name, duration, 0, 1, std::move(callback));
    }
    void Pause();  // those that may be paused together
    void Pause(std::string_view name);
    void UnPause();  // all, unless the level is paused
    void UnPause(std::string_view name);
    void SetPitch(float pitch);
    void ResetPitch() { SetPitch(1); }

    void ChangeState(bool value);  // the player's switch for this channel
    virtual void Reset() {}        // takes the switch from the saved settings

protected:
    void Init() override;
    void OnCreate() override { ++_placed; }
    void OnDestroy() override { --_placed; }
    void OnUpdate() override;

    static Task<std::shared_ptr<AudioClip>> LoadClip(std::string audioPath);
    Handle<AudioPlayer> RunPlayer(std::shared_ptr<AudioClip> clip, SoundOptions options = {});
    Task<> RunPlayer(std::string audioPath, SoundOptions options = {});  // once the clip is loaded

    std::vector<std::unique_ptr<AudioPlayer>> AudioPlayerList;
    bool AudioState = true;  // switched on
    bool GamePause = false;
    int _stops = 0;  // how often everything was stopped; a sound that was asked for before that comes too late

private:
    AudioPlayer& GetNextAudioPlayer();
    AudioPlayer& GetNextEffectiveAudioPlayer();
    void SetBaseVolume(float baseVolume);
    void OnSceneUnloaded(const std::string& sceneName);

    static inline int _placed = 0;
    float _baseVolume = 1;
    size_t _nextAudioPlayerNo = 0;
    Tween _volumeChange;
};

}  // namespace Game
