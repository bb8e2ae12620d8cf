/*
 * Adapts particle effects to the level in three ways: pausing them with it, shortening their
 * duration by the cooking speed, or setting their simulation speed from the device's level. The
 * duration is refreshed on demand, as ClipAnimation does before each clip. The simulation speed is
 * set once, as soon as the level is there.
 */
#include "Game/Restaurant/RestaurantEntity/CookingParticles.h"

#include "Game/Common/Message/LevelPause.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/PersistentScene/PersistentObjectLocator.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/UpgradableConfig.h"

namespace Game {

REGISTER_CLASS(CookingParticle);
REGISTER_CLASS(CookingParticleTimeScale);
REGISTER_CLASS(CookingParticleSimulationSpeed);

void CookingParticle::OnCreate() {
    OnLevelPause(this, [this](bool stands) {
        if (Effect) stands ? Effect->Pause() : Effect->Play();
    });
}

void CookingParticleTimeScale::RefreshTimeScale() {
    // Durations are noted on the first call only, so that later calls divide the authored value
    // and not one already shortened. At speed 2 an effect of 4 seconds gets 2, and still 2 on the
    // next call.
    if (_durations.empty())
        for (const auto& particles : GetObject().GetAllInChildren<ParticleSystem>(true))
            _durations.emplace_back(particles, particles->Duration);
    float speed = 1;
    // Without a level the speed stays 1 and the authored durations apply.
    if (Handle<LevelManager> level = Level()) level->CheckTimeScale(speed);
    for (const auto& [particles, seconds] : _durations) {
        if (!particles) continue;
        // Each effect is stopped before its duration changes, and nothing here starts it again.
        particles->Stop();
        particles->SetDuration(seconds / speed);
    }
}

Task<> CookingParticleSimulationSpeed::SetSpeed() {
    // What belongs to the kitchen itself is there before the level.
    auto levelIsThere = [] { return Level() && Level()->LevelInfo(); };
    if (!levelIsThere()) co_await Until(levelIsThere);
    float factor;
    bool isDoneAtOnce;
    PersistentObjectLocator::Get<LevelInfo>().LevelBuffs.CheckFlashPotEnable(factor, isDoneAtOnce);
    TrySetActive(TargetParticle, !isDoneAtOnce);
    // Food that is done at once needs no cooking effect, so the target is hidden above and its
    // speed left alone.
    if (isDoneAtOnce || !TargetParticle || SimulationSpeeds.empty()) co_return;
    // If the list gives 1.5 for this level and the buff factor is 2, the particles run at 3.
    float speed = AtLevel(SimulationSpeeds, Level()->GetEntityLevel(DeviceId)) * factor;
    for (const auto& particles : TargetParticle->GetAllInChildren<ParticleSystem>(true))
        particles->SimulationSpeed = speed;
}

}  // namespace Game
