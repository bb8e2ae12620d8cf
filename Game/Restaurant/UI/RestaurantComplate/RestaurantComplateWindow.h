// Celebrates a restaurant whose stars the player has all collected. A tap takes it away.
#pragma once

#include "Game/Restaurant/UI/UnlockReward/RestaurantMilestoneWindow.h"

namespace Game {

using RestaurantComplateParam = RestaurantMilestone;

class RestaurantComplateWindow : public RestaurantMilestoneWindow {
public:
    Task<> Initialize(RestaurantComplateParam data) override;
    void CloseWindow() override;
    WINDOW(RestaurantComplateWindow)

protected:
    void Refresh() override;

private:
    Task<> ShowStar();
};

}  // namespace Game
