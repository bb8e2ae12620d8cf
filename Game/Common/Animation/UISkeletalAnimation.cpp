/*
 * Adapts the skeleton player to a canvas: a missing animation is logged as an error instead of a
 * warning, and the drawing order can be set for the whole object.
 */
#include "Game/Common/Animation/UISkeletalAnimation.h"

#include "Engine/Core/Log.h"

namespace Game {

REGISTER_CLASS(UISkeletalAnimation);

void UISkeletalAnimation::ReportMissing(std::string_view animClipName) const {
    Log::Error("播放动画错误:" + Name() + " has no animation " + std::string(animClipName), "Animation");
}

float UISkeletalAnimation::GetTimeScale() const {
    return SkeletonAnimation()->Player().TimeScale();
}

void UISkeletalAnimation::SetSortingOrder(int sortOrder, std::string_view layerName) {
    // The order goes to a group on the object, added on first use, and not to the skeleton's own
    // order, which SetSortingLayer changes.
    Handle<SortingGroup> group = GetObject().GetOrAdd<SortingGroup>();
    group->SortingLayer = SortingLayer::Named(layerName);
    group->SortingOrder = sortOrder;
}

}  // namespace Game
