// How many of a restaurant's stars the player has, between the gifts that they bring.
#pragma once

#include <memory>
#include <vector>

#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Game {

class CommonGift;
struct RestaurantEntry;

class CompRewardProgressBar : public UIComponent {
public:
    void Initialize(std::shared_ptr<RestaurantEntry> restaurant);
    void CheckGetStageReward();  // all gifts that wait, in one window

private:
    static constexpr float MinX = 80, MaxX = 1124, GiftPosY = 30;  // of the gifts' left upper corners

    void AddGifts();
    float Share() const;  // of the bar, from 0 to 1

    std::shared_ptr<RestaurantEntry> _restaurant;
    std::vector<Handle<CommonGift>> _gifts;
};

}  // namespace Game
