// What the windows of a new restaurant and of a finished one have in common: its building with decorations, colour
// belts, and fireworks that sound until the player goes on. A restaurant that no table has closes its window at once.
#pragma once

#include <string>

#include "Game/Audio/SEManager.h"
#include "Game/Common/UI/UIWindowView.h"

namespace Game {

struct RestaurantDataEntry;

struct RestaurantMilestone {
    int BuildId = 0;  // the restaurant's
};

class RestaurantMilestoneWindow : public Window<RestaurantMilestone>, public IClosableWindow {
protected:
    void OnHide() override;
    void DoShowAnimation() override;
    virtual void Refresh() = 0;  // what the restaurant's row says

    void FindRestaurant(int id);
    void ShowEffects();
    void ShowRestaurant(std::string name);
    Handle<UIComponent> Middle() const;  // building, decorations, name
    void EndFireworks();
    static constexpr int PicturedRegions = 3;  // later restaurants have the layout's decorations

    const RestaurantDataEntry* _data = nullptr;

private:
    Task<> ShowFireworks();

    bool _hasFireworks = true;
    SoundLoop _fireworksSound;
};

}  // namespace Game
