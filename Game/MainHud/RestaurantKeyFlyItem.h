// A new key: it shines in the middle of the screen, then flies to the restaurant that waits for it, or to the map when
// none does. Touch rests until it has landed.
//
//     co_await RestaurantKeyFlyItem::Fly();
#pragma once

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIButton.h"
#include "Game/Engine.h"

namespace Game {

class RestaurantBuilding;

class RestaurantKeyFlyItem : public UIComponent {
public:
    // From now on there is no new key any more. Ends when the place where it has landed is still again; it goes on
    // while windows come and go.
    static Task<> Fly();

private:
    Task<> Appear();
    Task<> FlyTo(Vec2 place, float seconds);  // its centre lands there
    static Task<> FlyToRestaurant(Handle<RestaurantKeyFlyItem> key, Handle<RestaurantBuilding> restaurant);
    static Task<> FlyToButton(Handle<RestaurantKeyFlyItem> key, Handle<UIButton> button);
};

}  // namespace Game
