/*
 * Plays animations on a skeleton by weighted chance and fades it in and out. A random one plays
 * once, and its end picks the next. OnCreate has to fetch the SkeletalAnimation before the other
 * methods can use it.
 */
#include "Game/Common/Animation/MapSkeletonAnimCtrl.h"

#include "Engine/Core/Random.h"

namespace Game {

REGISTER_CLASS(MapSkeletonAnimCtrl);

void MapSkeletonAnimCtrl::OnCreate() {
    _skeletalAnimation = GetObject().GetOrAdd<SkeletalAnimation>();
}
void MapSkeletonAnimCtrl::OnStart() {
    if (IsAutoPlayAnimation) RandowPlayAnimation();
}

int MapSkeletonAnimCtrl::PickIndex() const {
    int total = 0;
    for (const AnimationWeight& each : AnimationWeightData) total += each.Weight;
    int rest = Random::Shared().Range(0, total);
    // With weights 5 and 1, a draw of 4 falls to -1 at the first entry and picks it; 5 falls to 0,
    // then to -1 at the second. Without entries the result is 0.
    for (const AnimationWeight& each : AnimationWeightData) {
        rest -= each.Weight;
        if (rest < 0) return each.Index;
    }
    return 0;
}

void MapSkeletonAnimCtrl::RandowPlayAnimation() {
    // The component may be gone when the animation ends, so the callback tests the handle first.
    Handle<MapSkeletonAnimCtrl> self = this;
    _skeletalAnimation->PlaySkeletonAnim(PickIndex(), false, [self] {
        if (self) self->RandowPlayAnimation();
    });
}

void MapSkeletonAnimCtrl::PlayAnimationByIndex(int index) {
    _skeletalAnimation->PlaySkeletonAnim(index, true);
}
void MapSkeletonAnimCtrl::PlayAnimationByName(std::string_view animName) {
    _skeletalAnimation->PlaySkeletonAnim(animName, true);
}

void MapSkeletonAnimCtrl::DoFadeAnim(float time) {
    Handle<SkeletalAnimation> skeleton = _skeletalAnimation;
    skeleton->DoSkeletonAlpha(0, time / 2, [=] { skeleton->DoSkeletonAlpha(1, time / 2); });
}
void MapSkeletonAnimCtrl::DoShow(float time) {
    _skeletalAnimation->SetSkeletonAlpha(0);
    _skeletalAnimation->DoSkeletonAlpha(1, time);
}
void MapSkeletonAnimCtrl::DoHide(float time) {
    _skeletalAnimation->DoSkeletonAlpha(0, time);
}

}  // namespace Game
