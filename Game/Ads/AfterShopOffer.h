// Two gems for an advert, offered to who leaves the shop with empty hands.
#pragma once

#include "Engine/Stage/Component.h"
#include "Game/Common/UI/UIWindowView.h"

namespace Game {

// In the town, where the offer comes up.
class AfterShopOffer : public Component {
protected:
    void OnCreate() override;

private:
    static Task<> Offer();
    CLASS(AfterShopOffer, Component)
};

class RewardAdWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override { Close(); }

private:
    void Watch();
    WINDOW(RewardAdWindow)
};

}  // namespace Game
