// Copies of an item's icon fly over all windows to where the item counts. What follows from it happens in the callbacks,
// which come whether or not there is an icon to be seen. Touch is off until the last copy has landed.
//
//     IconFlyHelper::PlayIconFlyingAnim(gemIcon, buyButton, {.FlyCount = 5, .FirstFlightEndCallBack = [] { Pay(); }});
#pragma once

#include <optional>

#include "Engine/Core/Value.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIObject.h"
#include "Game/Engine.h"

namespace Game {

namespace IconFlySharedConsts {
// The middle of the way, as shares on each axis.
inline constexpr Vec2 ConvexCurveMidpoint{0.75f, 0.5f}, ConcaveCurveMidpoint{0.5f, 0.75f};
inline constexpr Vec2 DefaultFlyObjSize{150, 150};
}  // namespace IconFlySharedConsts

struct IconFlyConfig {
    // Corners of the copy, in the root's units; from the objects when left out.
    std::optional<Vec2> SourcePos, TargetPos;
    Value IconData;  // an item's id, a Reward, or the address of a picture; what the source shows when left out
    int FlyCount = 1;  // 1 to 10
    std::optional<Vec2> FlyObjSize;
    float FlyTime = 0.4f, FlyInterval = 0.1f;
    bool IsCurveMovement = true;
    Vec2 Midpoint = IconFlySharedConsts::ConvexCurveMidpoint, MidpointOffsetPos;
    Ease TweenMoveType = Ease::SineIn;
    float TweenToScale = 1;
    Callback FirstFlightEndCallBack, LastFlightEndCallBack, EveryFlightEndCallBack;
};

namespace IconFlyHelper {

void PlayIconFlyingAnim(Handle<UIObject> source, Handle<UIObject> target, IconFlyConfig config);
void PlayIconFlyingAnim(Vec2 source, Vec2 target, IconFlyConfig config);

}  // namespace IconFlyHelper
}  // namespace Game
