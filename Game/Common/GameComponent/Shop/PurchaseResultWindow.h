// Tells how a purchase with real money has gone. What was bought is the player's already.
#pragma once

#include <string>

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

struct PurchaseResultWindowData {
    bool Result = false;
    std::string ImgUrl;
    std::string ProductTextId;
    Callback CallBack;  // when it closes
};

class PurchaseResultWindow : public Window<PurchaseResultWindowData>, public IClosableWindow {
public:
    Task<> Initialize(PurchaseResultWindowData data) override;
    void CloseWindow() override;

private:
    Callback _callback;
    WINDOW(PurchaseResultWindow)
};

}  // namespace Game
