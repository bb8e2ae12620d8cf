// Steam and sparks that keep in step with the level and its cooking speed.
#pragma once

#include <vector>

#include "Engine/Animation/ParticleSystem.h"
#include "Game/Engine.h"

namespace Game {

// Stands still while the level does.
class CookingParticle : public Component {
public:
    Handle<ParticleSystem> Effect;

protected:
    void OnCreate() override;
    CLASS(CookingParticle, Component, Effect)
};

// Shortens what lies below it to the cooking speed.
class CookingParticleTimeScale : public Component {
public:
    void RefreshTimeScale();

private:
    std::vector<std::pair<Handle<ParticleSystem>, float>> _durations;  // as authored, in seconds
    CLASS(CookingParticleTimeScale, Component)
};

class CookingParticleSimulationSpeed : public Component {
public:
    int DeviceId = 0;
    std::vector<float> SimulationSpeeds;  // by level
    Handle<SceneObject> TargetParticle;

protected:
    void OnCreate() override { SetSpeed().Detach(); }

private:
    Task<> SetSpeed();
    CLASS(CookingParticleSimulationSpeed, Component, DeviceId, SimulationSpeeds, TargetParticle)
};

}  // namespace Game
