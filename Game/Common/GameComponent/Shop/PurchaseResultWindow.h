// Tells how a purchase with real money has gone. What was bought is the player's already.
#pragma once

#include <string>

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

struct PurchaseResultWindowData {
    bool Result = false;
    std::string ImgUrl;
};

class PurchaseResultWindow : public Window<PurchaseResultWindowData>, public IClosableWindow {
public:
    Task<> Initialize(PurchaseResultWindowData data) override;
    void CloseWindow() override { Close(); }

    WINDOW(PurchaseResultWindow)
};

}  // namespace Game
