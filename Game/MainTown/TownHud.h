// What lies over the town: the player's hearts and money, and a sign for each restaurant of the city. A tap on a sign
// opens the restaurant's levels, or says what it waits for.
#pragma once

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIList.h"
#include "Game/Engine.h"

namespace Game {

struct RestaurantDataEntry;

class RestaurantSign : public UIButton {
public:
    void Show(const RestaurantDataEntry& restaurant);
    void Swing();

protected:
    void Constructed() override;

private:
    void Enter();
    int _restaurantId = 0, _region = 0;
};

class TownHud : public UIComponent {
public:
    void Refresh();                  // the signs, after a door has opened
    void PointTo(int restaurantId);  // its sign swings

protected:
    void Constructed() override;

private:
    Handle<UIList> _signs;
};

}  // namespace Game
