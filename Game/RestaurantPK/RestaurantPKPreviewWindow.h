// Announces the season in the town, once.
#pragma once

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class RestaurantPKProfile;

class RestaurantPKPreviewWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override { Close(); }
    WINDOW(RestaurantPKPreviewWindow)

private:
    void InitLevelTips();
    void OnPlayButtonClick();

    Handle<RestaurantPKProfile> _pkProfile;
};

}  // namespace Game
