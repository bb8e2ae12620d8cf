/*
 * Turns a change in the food's state into a work or idle animation on the device.
 * OnProductStateChanged looks up the food, asks whether it is cooking and calls the matching
 * virtual method, which the subclasses fill in for a clip, one skeleton or several. Work
 * animations first fetch the level's cooking speed into _timeScale. Clip names may carry the
 * device's level, and a level pause sets the animation's time scale to 0.
 */
#include "Game/Restaurant/RestaurantEntity/CookingAnimation.h"

#include "Game/Common/Message/LevelPause.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/RestaurantEntity/Model/ProductCooking.h"

namespace Game {

REGISTER_CLASS(CookingAnimation);
REGISTER_CLASS(CookingAnimationWithAnimation);
REGISTER_CLASS(CookingAnimationWithSkeleton);
REGISTER_CLASS(CookingAnimationWithSkeletonList);

void CookingAnimation::OnCreate() {
    OnLevelPause(this, [this](bool stands) { stands ? OnGamePaused() : OnGameRunning(); });
}

void CookingAnimation::OnProductStateChanged() {
    if (IsCooking())
        PlayCookingAnimation();
    else
        PlayIdleAnimation();
}

// Searches for the food anew on each call, so no handle to an old plate is kept. Without any food
// the answer is false and the device goes idle.
bool CookingAnimation::IsCooking() const {
    const SceneObject& place = TargetTrans ? *TargetTrans : GetObject();
    auto product = place.GetInChildren<AbstractProductCooking>();
    return product && product->IsCooking();
}

void CookingAnimation::PlayCookingAnimation() {
    ReFreshSpeed();
}
void CookingAnimation::ReFreshSpeed() {
    Level()->CheckTimeScale(_timeScale);
}

// At level 2 "work" becomes "work2"; with ignoreLevel it stays "work". The level is read on each
// call, so an upgrade shows with the next animation.
std::string CookingAnimation::NameWithLevel(std::string name, bool ignoreLevel) const {
    if (!ignoreLevel) name += std::to_string(Level()->GetEntityLevel(LinkedId));
    return name;
}

void CookingAnimationWithAnimation::PlayCookingAnimation() {
    ReFreshSpeed();
    // PlayAnimation takes no speed, so it is set on the player beforehand.
    WorkAni->SetTimeScale(_timeScale);
    WorkAni->PlayAnimation(NameWithLevel("work", false), false);
}
void CookingAnimationWithAnimation::PlayIdleAnimation() {
    WorkAni->PlayAnimation(NameWithLevel("idle", false), true);
}
void CookingAnimationWithAnimation::OnGamePaused() {
    if (WorkAni) WorkAni->SetTimeScale(0);
}
void CookingAnimationWithAnimation::OnGameRunning() {
    // Brings back the stored cooking speed, which the pause replaced with 0.
    if (WorkAni) WorkAni->SetTimeScale(_timeScale);
}

void CookingAnimationWithSkeleton::PlayCookingAnimation() {
    ReFreshSpeed();
    // Plays once, unlike the list variant, which loops its work animation.
    WorkAni->PlaySkeletonAnim(NameWithLevel("work", IgnoreWorkLevel), false, _timeScale);
}
void CookingAnimationWithSkeleton::PlayIdleAnimation() {
    WorkAni->PlaySkeletonAnim(NameWithLevel("idle", IgnoreIdleLevel), true);
}
void CookingAnimationWithSkeleton::OnGamePaused() {
    if (WorkAni) WorkAni->SetTimeScale(0);
}
void CookingAnimationWithSkeleton::OnGameRunning() {
    // Goes back to 1 and not to _timeScale, because PlayCookingAnimation hands the cooking speed
    // over together with the animation.
    if (WorkAni) WorkAni->SetTimeScale(1);
}

void CookingAnimationWithSkeletonList::PlayCookingAnimation() {
    ReFreshSpeed();
    // Empty slots in the list are skipped here and in the methods below, so a device may leave
    // some unset.
    for (const auto& part : WorkAni)
        if (part) part->PlaySkeletonAnim(NameWithLevel("work", IgnoreWorkLevel), true, _timeScale);
}
void CookingAnimationWithSkeletonList::PlayIdleAnimation() {
    for (const auto& part : WorkAni)
        if (part) part->PlaySkeletonAnim(NameWithLevel("idle", IgnoreIdleLevel), true);
}
void CookingAnimationWithSkeletonList::OnGamePaused() {
    for (const auto& part : WorkAni)
        if (part) part->SetTimeScale(0);
}
void CookingAnimationWithSkeletonList::OnGameRunning() {
    for (const auto& part : WorkAni)
        if (part) part->SetTimeScale(1);
}

}  // namespace Game
