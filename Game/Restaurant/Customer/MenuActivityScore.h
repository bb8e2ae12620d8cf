// The badge of an event that a happy customer brings along. It is lost with the fifth heart.
#pragma once

#include <string>

#include "Game/Common/Animation/SkeletalAnimation.h"

namespace Game {

class MenuActivityScore : public Component {
public:
    std::string EventName;
    Handle<Game::SkeletalAnimation> SkeletalAnimation;  // show, fade
    Vec2 Pos;

    Task<> PlayGetAnimation();
    static Task<> PlayFadeAnimation(Handle<MenuActivityScore> badge);  // and away with it
    int SettleScore() const;
    void Settle();

    CLASS(MenuActivityScore, Component, EventName, SkeletalAnimation, Pos)
};

}  // namespace Game
