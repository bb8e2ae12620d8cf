// The player's account, and how he gets into it. Everything works without one; with it the progress is kept in the
// cloud too, and others can see him.
#pragma once

#include <string>

#include "Engine/Core/Task.h"
#include "Game/Common/Login/LoginBackendDelegate.h"
#include "Game/Common/Login/LoginWithDevice.h"
#include "Game/Common/Login/LoginWithService.h"
#include "Game/Common/Utilities/MonoSingleton.h"

namespace Game {

class UserLogin : public MonoSingleton<UserLogin> {
public:
    bool IsBackendLoggedIn() const;
    std::string BackendId() const;  // empty before the first login

    // Without asking the player; a failure is logged and ends it like a success. One at a time: a second call waits for
    // the first.
    Task<> Login();
    Task<> LoginDevice() { return _device.LoginPlatform(); }
    // Asks the player. The callback comes only after a success; of a failure he is told.
    Task<> LoginAsync(IdentityKind service, Callback onLoggedIn);
    Task<bool> Unlink(IdentityKind service) { return Of(service).Unlink(); }
    void LogOutFacebook() { _facebook.LogOut(); }  // the account stays open
    void LogOutApple() { _apple.LogOut(); }

    bool& IsLinked(IdentityKind kind) { return _isLinked[static_cast<int>(kind)]; }  // to the account
    bool IsFacebookAvailable() { return _facebook.IsPlatformAuthorized() && IsLinked(IdentityKind::Facebook); }
    bool IsAppleAvailable() { return _apple.IsPlatformAuthorized() && IsLinked(IdentityKind::Apple); }
    bool IsAppleLoginSupported() const { return _apple.IsSupported(); }

    LoginBackendDelegate& Delegate() { return _delegate; }

    CLASS(UserLogin, Component)

private:
    Task<> LoginOnce();
    LoginWithService& Of(IdentityKind service) { return service == IdentityKind::Apple ? _apple : _facebook; }

    Task<> _login;
    LoginBackendDelegate _delegate;
    LoginWithService _facebook{IdentityKind::Facebook}, _apple{IdentityKind::Apple};
    LoginWithDevice _device;
    bool _isLinked[3] = {};
};

}  // namespace Game
