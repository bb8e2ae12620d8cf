// How kitchen parts play authored clips: once with a completion, at the level's speed, with the particles below keeping
// up.
#pragma once

#include "Engine/Animation/ClipPlayer.h"
#include "Engine/Motion/Tween.h"
#include "Game/Engine.h"

namespace Game {

class ClipAnimation : public Component {
public:
    void PlayAnimation(std::string_view name, bool isLoop, Callback complete = {});  // an unknown name is logged
    void SetTimeScale(float scale);

private:
    Tween _completeTween;
    CLASS(ClipAnimation, Component)
};

}  // namespace Game
