// Celebrates a restaurant whose stars the player has all collected. A tap takes it away.
#pragma once

#include "Game/Restaurant/UI/UnlockReward/RestaurantMilestoneWindow.h"

namespace Game {

struct RestaurantComplateParam {
    int BuildId = 0;  // the restaurant's
};

class RestaurantComplateWindow : public RestaurantMilestoneWindow {
public:
    Task<> Initialize(Value data) override;
    void CloseWindow() override;
    WINDOW(RestaurantComplateWindow)

protected:
    void Refresh() override;

private:
    Task<> ShowStar();
};

}  // namespace Game
