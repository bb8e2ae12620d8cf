// Copies of an item's icon fly over all windows to where the item counts. What follows from it happens in the callbacks,
// which come whether or not there is an icon to be seen. Touch is off until the last copy has landed,
// unless HoldsTouch says otherwise.
//
//     IconFlyHelper::PlayIconFlyingAnim(gemIcon, buyButton, {.FlyCount = 5, .FirstFlightEndCallBack = [] { Pay(); }});
#pragma once

#include <optional>

#include "Engine/Core/Value.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIObject.h"
#include "Game/Engine.h"

namespace Game {

ENUM(IconFlyTrailingColor, Gold, Red, Blue, White, Heart)

namespace IconFlySharedConsts {
// The middle of the way, as shares on each axis.
inline constexpr Vec2 ConvexCurveMidpoint{0.75f, 0.5f}, ConcaveCurveMidpoint{0.5f, 0.75f};
inline constexpr Vec2 DefaultFlyObjSize{150, 150};
inline constexpr float DefaultFlyTime = 0.4f, DefaultFlyInterval = 0.1f;
Vec2 BagPosition();  // below the screen, where everything goes that has no display of its own
}  // namespace IconFlySharedConsts

struct IconFlyConfig {
    // Corners of the copy, in the root's units; from the objects when left out.
    std::optional<Vec2> SourcePos, TargetPos;
    // An item's id, a Reward, a picture (std::shared_ptr<Sprite>) or its address; what the source shows when left out.
    Value IconData;
    int FlyCount = 1;  // 1 to 10
    std::optional<Vec2> FlyObjSize;
    float FlyTime = IconFlySharedConsts::DefaultFlyTime, FlyInterval = IconFlySharedConsts::DefaultFlyInterval;
    bool IsCurveMovement = true;
    Vec2 Midpoint = IconFlySharedConsts::ConvexCurveMidpoint, MidpointOffsetPos;
    Ease TweenMoveType = Ease::SineIn;
    float TweenToScale = 1;
    bool IsTweenToTargetSize = false;  // ends as wide as the target, whatever TweenToScale says
    Ease TweenScaleType = Ease::Linear;
    float TweenToRotation = 0;
    Ease TweenRotateType = Ease::QuadInOut;
    bool IsShowTrailingEffect = true;
    float TrailingEffectScale = 1.5f;
    IconFlyTrailingColor TrailingEffectColor = IconFlyTrailingColor::White;
    bool IsShowEndEffect = false;
    float EndEffectScale = 0.5f;
    bool HoldsTouch = true;  // no: the player goes on meanwhile
    Callback OnShowCallBack;  // when the first one sets off
    // In this order, when one copy is all of them.
    Callback EveryFlightEndCallBack, FirstFlightEndCallBack, LastFlightEndCallBack;
    bool IsDestroyInFlyEnd = true;  // else what flew belongs to the caller
};

namespace IconFlyHelper {

void PlayIconFlyingAnim(Handle<UIObject> source, Handle<UIObject> target, IconFlyConfig config);
void PlayIconFlyingAnim(Vec2 source, Handle<UIObject> target, IconFlyConfig config);
void PlayIconFlyingAnim(Handle<UIObject> source, Vec2 target, IconFlyConfig config);
void PlayIconFlyingAnim(Vec2 source, Vec2 target, IconFlyConfig config);
// Flies the object itself from where it is. TargetPos counts in its parent.
void PlaySpecifyObjectFlyingAnim(Handle<UIObject> object, IconFlyConfig config);

// The two halves of the above: fills in what the config leaves open, and flies.
void OrganizeIconFlyConfig(const Handle<UIObject>& source, const Handle<UIObject>& target, IconFlyConfig& config);
void StartIconFly(IconFlyConfig config);

}  // namespace IconFlyHelper
}  // namespace Game
