// Logs in with another service's account, and links it to the player's account when it is seen for the first time. The
// account service makes no account for such an identity: the device's account gets it.
#pragma once

#include "Game/Backend/Accounts.h"
#include "Game/Common/Login/ILogin.h"

namespace Game {

class IdentityProvider;

class LoginWithService : public ILogin {
public:
    explicit LoginWithService(IdentityKind kind) : _kind(kind) {}

    bool IsSupported() const;
    bool IsPlatformAuthorized() const override;
    bool IsLoggedIn() const override { return _isLoggedIn; }
    Task<> LoginPlatform() override;
    Task<> LoginBackend() override;
    void LogOut() override;
    Task<bool> Unlink();  // signs out as well; of a failure the player is told

private:
    IdentityProvider& Provider() const;
    Task<> LinkToAccount();

    IdentityKind _kind;
    bool _isLoggedIn = false;
    bool _isFirstTime = false;  // the account had none of this kind before
    bool _wasLinkedElsewhere = false;
    bool _mayAsk = false;      // the player is there and wants to sign in
    bool _hasRefused = false;  // to give up the sign-in that he had before
};

}  // namespace Game
