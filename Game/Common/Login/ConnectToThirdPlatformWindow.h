// "Connected!" The first other service that an account is linked to brings gems, which the player gets as it closes.
#pragma once

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

ENUM(LoginType, IOS, FB)

struct ConnectToThirdPlatformWindowData {
    Game::LoginType LoginType = Game::LoginType::IOS;
    bool IsHaveReward = false;
    Callback CloseCallBack;
};

class ConnectToThirdPlatformWindow : public Window<ConnectToThirdPlatformWindowData>, public IClosableWindow {
public:
    Task<> Initialize(ConnectToThirdPlatformWindowData data) override;
    void CloseWindow() override;
    void OnHide() override;
    WINDOW(ConnectToThirdPlatformWindow)

private:
    ConnectToThirdPlatformWindowData _data;
    bool _isClosing = false;
};

}  // namespace Game
