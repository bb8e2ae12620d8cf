// Components that play a clip of their own, for content that brings its sound along:
//
//     SEAssistant AudioClip=Assets/Game/Town/Bell.wav IsAutoPlay=yes
#pragma once

#include <memory>

#include "Engine/Audio/AudioClip.h"
#include "Engine/Stage/Component.h"
#include "Game/Engine.h"

namespace Game {

class AudioAssistant : public Component {
public:
    std::shared_ptr<Engine::AudioClip> AudioClip;
    bool IsAutoPlay = false;
    float VolumeRate = 1;
    float Delay = 0;
    float Pitch = 1;
    float FadeInDuration = 0;
    bool IsLoop = false;

    virtual void Play() = 0;

protected:
    void OnStart() override;

    CLASS(AudioAssistant, Component, AudioClip, IsAutoPlay, VolumeRate, Delay, Pitch, FadeInDuration, IsLoop)
    OPERATIONS(AudioAssistant, Play)
};

class SEAssistant : public AudioAssistant {
public:
    void Play() override { Play(nullptr); }
    void Play(Callback callback);  // at once when there is no clip
    CLASS(SEAssistant, AudioAssistant)
};

// With a fade-in the music before goes on beside the new one.
class BGMAssistant : public AudioAssistant {
public:
    float FadeOutDuration = 0;
    bool IsAutoStop = false;  // all music ends when this object goes, as it does with its scene

    void Play() override;

protected:
    void OnDestroy() override;

    CLASS(BGMAssistant, AudioAssistant, FadeOutDuration, IsAutoStop)
};

}  // namespace Game
