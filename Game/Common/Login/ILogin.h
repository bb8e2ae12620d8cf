// A way to log in to the player's account.
#pragma once

#include "Engine/Core/Handle.h"
#include "Engine/Core/Task.h"
#include "Game/Engine.h"

namespace Game {

class ILogin : public Object {
public:
    virtual bool IsPlatformAuthorized() const = 0;  // it can log in without asking the player
    virtual bool IsLoggedIn() const = 0;            // its last attempt went well
    virtual Task<> LoginPlatform() = 0;             // asks the player where it must
    virtual Task<> LoginBackend() = 0;              // with what is known from earlier, and without a dialog
    virtual void LogOut() = 0;                      // forgets what is known; the account stays open
};

}  // namespace Game
