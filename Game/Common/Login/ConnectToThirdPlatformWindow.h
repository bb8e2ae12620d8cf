// "Connected!" The first other service that a player links his account to brings gems, which fly in as it closes.
#pragma once

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

ENUM(LoginType, IOS, FB)

struct ConnectToThirdPlatformWindowData {
    Game::LoginType LoginType = Game::LoginType::IOS;
    bool IsHaveReward = false;
    bool WasLinkedElsewhere = false;  // he is in another account now
    Callback CloseCallBack;
};

class ConnectToThirdPlatformWindow : public Window<ConnectToThirdPlatformWindowData>, public IClosableWindow {
public:
    static bool CanEarnReward();  // once, however often accounts are linked again

    Task<> Initialize(ConnectToThirdPlatformWindowData data) override;
    void CloseWindow() override;
    void OnHide() override;
    WINDOW(ConnectToThirdPlatformWindow)

private:
    Task<> GiveReward();

    ConnectToThirdPlatformWindowData _data;
    bool _isClosing = false;
};

}  // namespace Game
