// The account of everybody who has linked no other service: the device's identifier opens it, and makes it at first.
#pragma once

#include "Game/Common/Login/ILogin.h"

namespace Game {

class LoginWithDevice : public ILogin {
public:
    bool IsPlatformAuthorized() const override;
    bool IsLoggedIn() const override { return _isLoggedIn; }
    Task<> LoginPlatform() override { return LoginBackend(); }
    Task<> LoginBackend() override;
    void LogOut() override {}

private:
    bool _isLoggedIn = false;
};

}  // namespace Game
