// Gives the skeletons that decorate a map a life of their own: one animation after the other, chosen by chance.
//
//     MapSkeletonAnimCtrl IsAutoPlayAnimation=yes
//         AnimationWeightData Index=0 Weight=5
//         AnimationWeightData Index=2
#pragma once

#include <string_view>
#include <vector>

#include "Game/Common/Animation/SkeletalAnimation.h"

namespace Game {

struct AnimationWeight {
    int Index = 0;  // in the order of the skeleton's animations
    int Weight = 1;
    RECORD(AnimationWeight, Index, Weight)
};

class MapSkeletonAnimCtrl : public Component {
public:
    bool IsAutoPlayAnimation = false;
    std::vector<AnimationWeight> AnimationWeightData;

    void PlayAnimationByIndex(int index);  // these two loop
    void PlayAnimationByName(std::string_view animName);
    void RandowPlayAnimation();  // until something else is played

    void DoFadeAnim(float time);  // away and back again
    void DoShow(float time);
    void DoHide(float time);

protected:
    void OnCreate() override;
    void OnStart() override;

private:
    int PickIndex() const;
    Handle<SkeletalAnimation> _skeletalAnimation;

    CLASS(MapSkeletonAnimCtrl, Component, IsAutoPlayAnimation, AnimationWeightData)
};

}  // namespace Game
