// The curves of the story view. Unlike the engine's, some of them miss their ends by a hair.
#pragma once

#include "Engine/Core/Fields.h"
#include "Game/Engine.h"

namespace Game {

ENUM(EasingType, Linear, SmoothStep, Spring, EaseInQuad, EaseOutQuad, EaseInOutQuad, EaseInCubic, EaseOutCubic,
     EaseInOutCubic, EaseInQuart, EaseOutQuart, EaseInOutQuart, EaseInQuint, EaseOutQuint, EaseInOutQuint, EaseInSine,
     EaseOutSine, EaseInOutSine, EaseInExpo, EaseOutExpo, EaseInOutExpo, EaseInCirc, EaseOutCirc, EaseInOutCirc,
     EaseInBounce, EaseOutBounce, EaseInOutBounce, EaseInBack, EaseOutBack, EaseInOutBack, EaseInElastic,
     EaseOutElastic, EaseInOutElastic)

namespace EasingFunctions {

// The value between start and end. Throws std::invalid_argument for a type that doesn't exist.
float Tween(EasingType type, float start, float end, float value);

}  // namespace EasingFunctions
}  // namespace Game
