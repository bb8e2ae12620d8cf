/*
 * Plays a component's own clip through one of the two sound channels, on its own at the start if
 * IsAutoPlay is set. The channel's voice does the playing, so a sound doesn't depend on the
 * component that began it, and BGMAssistant has to end the music itself when it goes.
 */
#include "Game/Audio/AudioAssistant.h"

#include "Engine/Core/Log.h"
#include "Game/Audio/BGMManager.h"
#include "Game/Audio/SEManager.h"

namespace Game {

REGISTER_CLASS(SEAssistant);
REGISTER_CLASS(BGMAssistant);

void AudioAssistant::OnStart() {
    if (IsAutoPlay) Play();
}

void SEAssistant::Play(Callback callback) {
    if (!AudioClip) {
        Log::Warn(Name() + "的SEAssistant中没有设置AudioClip。", "Audio");
        if (callback) callback();
        return;
    }
    Handle<SEManager> effects = SEManager::Instance();
    effects->Play(AudioClip, {.VolumeRate = VolumeRate,
                              .Delay = Delay,
                              .Pitch = Pitch,
                              .IsLoop = IsLoop,
                              .OnComplete = std::move(callback)});
    if (FadeInDuration > 0) effects->FadeIn(PathToName(AudioClip->Address), FadeInDuration);
}

void BGMAssistant::Play() {
    if (!AudioClip) {
        Log::Warn(Name() + "的BGMAssistant中没有AudioClip。", "Audio");
        return;
    }
    Handle<BGMManager> music = BGMManager::Instance();
    music->Play(AudioClip, {.VolumeRate = VolumeRate,
                            .Delay = Delay,
                            .Pitch = Pitch,
                            .IsLoop = IsLoop,
                            .AllowsDuplicate = FadeInDuration > 0});
    // The fade finds its voice by the clip's name, so it must follow Play, which puts the clip on
    // a voice. With a Delay the fade waits until the clip really begins.
    if (FadeInDuration > 0) music->FadeIn(PathToName(AudioClip->Address), FadeInDuration);
}

void BGMAssistant::OnDestroy() {
    // The channel may be gone before this component is, hence the question before Instance.
    if (!IsAutoStop || !BGMManager::IsPlaced()) return;
    if (FadeOutDuration > 0)
        BGMManager::Instance()->FadeOut(FadeOutDuration);
    else
        BGMManager::Instance()->Stop();
}

}  // namespace Game
