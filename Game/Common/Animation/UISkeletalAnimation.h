// The same for a skeleton on a canvas, which can be raised above its surroundings.
#pragma once

#include "Game/Common/Animation/SkeletalAnimation.h"

namespace Game {

class UISkeletalAnimation : public SkeletalAnimation {
public:
    void Initialize() {}  // nothing is left to do; calling it before the first use is harmless
    float GetTimeScale() const;
    void SetSortingOrder(int sortOrder, std::string_view layerName = "OvUILayer");

protected:
    void ReportMissing(std::string_view animClipName) const override;

    CLASS(UISkeletalAnimation, SkeletalAnimation)
};

}  // namespace Game
