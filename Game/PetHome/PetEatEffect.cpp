/*
 * Loads two particle effects when they are first needed and starts them anew at each call, scaled
 * to the pet. One that couldn't be had is skipped, and the next call tries to load again.
 */
#include "Game/PetHome/PetEatEffect.h"

#include "Engine/Animation/ParticleSystem.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UITouchController.h"

namespace Game {

Task<> PetEatEffect::Play(int petSize) {
    if (!_particles[0] || !_particles[1]) co_await Load();
    // Sizes 1 and 2 give 0.9, 3 and 4 give 0.95, and larger ones 1.
    const float scale = petSize <= 2 ? 0.9f : petSize <= 4 ? 0.95f : 1;
    for (const auto& place : _places)
        if (place) place->SetScale(scale);
    PlaySound(SoundEffect::PetEatEffect);
    for (const auto& particles : _particles) {
        if (!particles) continue;
        // Stopped first, so that a meal soon after another starts the effect from its beginning.
        particles->Stop();
        particles->Play();
    }
}

Task<> PetEatEffect::Load() {
    constexpr float Size = 180;
    // Stays in scope until both loads are over.
    TouchHold hold;
    auto down = ToolkitUtils::CreateObjectToGGraph("Assets/Game/Effects/Effect_Weichongwu_hou.prefab", _places[0],
                                                   Size * _scale);
    auto up = ToolkitUtils::CreateObjectToGGraph("Assets/Game/Effects/Effect_Weichongwu_qian.prefab", _places[1],
                                                 Size * _scale);
    Handle<SceneObject> behind = co_await down, before = co_await up;
    if (behind) _particles[0] = behind->GetInChildren<ParticleSystem>();
    if (before) _particles[1] = before->GetInChildren<ParticleSystem>();
}

}  // namespace Game
