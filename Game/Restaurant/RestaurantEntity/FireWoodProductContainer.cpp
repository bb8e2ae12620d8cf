/*
 * Lets food cook only while a fire burns. Serving the fuel ingredient fills _energy and starts the
 * tip skeleton's work animation, which is the fire's real clock: its completion calls BurnOut,
 * which empties _energy and halts the food. Nothing counts _energy down in between, so it only
 * tells burning from not burning.
 */
#include "Game/Restaurant/RestaurantEntity/FireWoodProductContainer.h"

#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/LevelPause.h"
#include "Game/Common/Utilities/ListExtensions.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Guide/Lessons.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/DeviceConfig.h"

namespace Game {

REGISTER_CLASS(FireWoodProductContainer);

void FireWoodProductContainer::OnCreate() {
    // A pause has to freeze the animation because its end puts the fire out. Going on needs
    // SetBurnSpeed, as the scale depends on the burning time and isn't simply 1.
    OnLevelPause(this, [this](bool stands) { stands ? TipsSkeleton->SetTimeScale(0) : SetBurnSpeed(); });
}

void FireWoodProductContainer::OnStart() {
    int level = Level()->GetEntityLevel(TimeCtrDeviceId);
    _fireTime = Config<DeviceConfig>().GetCookTime(TimeCtrDeviceId, level);
    TipsSkeleton->PlaySkeletonAnim("idle", true);
    FireSkeleton->PlaySkeletonAnim("step1", true);
}

void FireWoodProductContainer::SetBurnSpeed() {
    // The scale is the inverse of the time: a fire of 20 seconds plays at 0.05. A time of zero
    // would divide by zero and gets normal speed.
    TipsSkeleton->SetTimeScale(_fireTime > 0 ? 1 / _fireTime : 1);
}

bool FireWoodProductContainer::OnServed(Handle<IServeSource> source, bool serveAll) {
    // Fuel never reaches the base class as food. The answer is false even when it has fed the
    // fire.
    if (!ListExtensions::IsContainsAll(source->Ingredients(), {TimeCtrDeviceId}))
        return ProductContainer::OnServed(source, serveAll);
    if (GetObject().IsActive()) SupplementaryEnergy();
    return false;
}

void FireWoodProductContainer::OnReceived(const std::vector<int>& ingredients) {
    ProductContainer::OnReceived(ingredients);
    if (IsFireBurning()) return;
    SetFoodRunning(false);
    ExplainFire();  // who comes here in a feast may never have lit one
}

void FireWoodProductContainer::SupplementaryEnergy() {
    // Set, not added: fuel on a burning fire starts the full time again. It must come before
    // PlayProgressAni, which shows idle while _energy is 0.
    _energy = _fireTime;
    PlayProgressAni();
    SetFoodRunning(true);
    FireSkeleton->PlaySkeletonAnim("step2", true);
}

void FireWoodProductContainer::PlayProgressAni() {
    if (!IsFireBurning()) {
        TipsSkeleton->PlaySkeletonAnim("idle", true);
        return;
    }
    TipsSkeleton->ClearTracks();
    SetBurnSpeed();
    if (!_fireWoodSounds.empty())
        _fireSound.Play(SoundEffectTypeExtensions::Convert2SoundEffect(AtLevel(_fireWoodSounds, SoundLevel())));
    TipsSkeleton->PlaySkeletonAnim("work", false, [this] { BurnOut(); });
}

void FireWoodProductContainer::BurnOut() {
    _fireSound.Stop();
    _energy = 0;
    TipsSkeleton->PlaySkeletonAnim("idle", true);
    SetFoodRunning(false);
    FireSkeleton->PlaySkeletonAnim("step1", true);
    ExplainFire();
}

void FireWoodProductContainer::ExplainFire() {
    Guides().CheckGuideTrigger<TriggerGuideType::CustomCondition>(
        {FireGuideId.empty() ? std::to_string(Lessons::Firewood) : FireGuideId}, {}, FireWoodGO);
}

}  // namespace Game
