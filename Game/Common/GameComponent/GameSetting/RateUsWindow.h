// Asks for a rating in the store. The first one brings a present, wherever it begins.
#pragma once

#include "Game/Common/BasicInformation/RateUsData.h"
#include "Game/Common/UI/UIWindowView.h"

namespace Game {

struct RateUsParam {
    RateType OpenRateType = RateType::TwelfthLevel;  // why the player is asked now
};

class RateUsWindow : public Window<RateUsParam>, public IClosableWindow {
public:
    static bool HasPage();
    // Opens the store's page, or tells that there is no network: then false. `afterwards` runs once the player has his
    // present; at once when there is none.
    static bool Rate(const std::string& channel, Callback afterwards);

    Task<> Initialize(RateUsParam data) override;
    void CloseWindow() override;
    WINDOW(RateUsWindow)

private:
    void OnRate();
    void OnLater();
    void CheckNotPromptAgain();

    Handle<UIComponent> _panel;
};

}  // namespace Game
