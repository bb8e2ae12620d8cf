// The skill that a customer carries in a duel. The player gains it with the customer's last dish.
#pragma once

#include "Game/Common/Animation/SkeletalAnimation.h"

namespace Game {

class RestaurantPKMenuSkill : public Component {
public:
    Handle<SceneObject> ImageBg;
    Handle<SkeletalAnimation> SkeletonAnim;
    Vec2 InMenuPos;     // in the order bubble
    int SeatIndex = 0;  // of who carries it

    void InitializeUI();
    void Settle();
    Task<> PlayGetAnimation();  // it comes out of the bubble

    CLASS(RestaurantPKMenuSkill, Component, ImageBg, SkeletonAnim, InMenuPos)
};

}  // namespace Game
