// Tells what signing in with another service is good for, and starts it.
#pragma once

#include "Game/Common/Login/ConnectToThirdPlatformWindow.h"

namespace Game {

struct RemindToLoginThirdPlatformWindowData {
    Game::LoginType LoginType = Game::LoginType::IOS;
    Callback OnLoginCompleted;  // only after a success
};

class RemindToLoginThirdPlatformWindow : public Window<RemindToLoginThirdPlatformWindowData>, public IClosableWindow {
public:
    Task<> Initialize(RemindToLoginThirdPlatformWindowData data) override;
    void CloseWindow() override { Close(); }
    WINDOW(RemindToLoginThirdPlatformWindow)

private:
    void SignIn();
    RemindToLoginThirdPlatformWindowData _data;
};

}  // namespace Game
