// The channel of music. Scenes and windows change the music with a soft transition:
//
//     BGMSwitcher::FadeIn(Bgm::Town1);
#pragma once

#include <optional>

#include "Game/Audio/AudioManager.h"

namespace Game {

struct MusicOptions {
    float VolumeRate = 1;
    float Delay = 0;
    float Pitch = 1;
    bool IsLoop = true;
    bool AllowsDuplicate = false;  // plays beside the present music instead of ending it
};

class BGMManager : public AudioManager<BGMManager> {
public:
    // Ends when the music has begun; false when newer music, or a stop, came first. While music is switched off it
    // waits paused.
    Task<bool> Play(Bgm bgmType, MusicOptions options = {});
    void Play(std::shared_ptr<AudioClip> clip, MusicOptions options = {});
    void RePlayBgm();  // the last one that was played by name
    void Reset() override;
    int AudioPlayerNum() const override { return AudioManagerConfig::BgmAudioPlayerNum; }

protected:
    void Init() override;

private:
    void Begin(std::shared_ptr<AudioClip> clip, const MusicOptions& options);
    std::optional<Bgm> _lastAudio;

    CLASS(BGMManager, ComponentWithInit, Data)
};

// The callback runs when the new music has reached its full volume. Both are silent where there is no channel.
namespace BGMSwitcher {

void FadeIn(Bgm audioType, float fadeInDuration = 3, MusicOptions options = {}, Callback callback = {});
void FadeOutAndFadeIn(Bgm audioType, float fadeOutDuration = 1, float fadeInDuration = 1, MusicOptions options = {},
                      Callback callback = {});

}  // namespace BGMSwitcher
}  // namespace Game
