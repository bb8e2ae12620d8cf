// Another service that vouches for the player: what the game needs of its client. Here there is one that lets the
// player choose a name, as the local server accepts it; on a phone each service's own client takes its place.
#pragma once

#include <string>

#include "Engine/Core/Task.h"
#include "Game/Backend/Accounts.h"

namespace Game {

class IdentityProvider {
public:
    enum class Outcome { SignedIn, Cancelled, Failed };

    virtual ~IdentityProvider() = default;
    static IdentityProvider& Of(IdentityKind kind);

    virtual bool IsSupported() const = 0;  // on this device, by this build
    virtual bool IsSignedIn() const = 0;   // also from an earlier start
    virtual std::string UserId() const = 0;
    virtual std::string Name() const = 0;        // may be empty
    virtual std::string PictureUrl() const = 0;  // may be empty
    virtual std::string Token() const = 0;       // proves it to the account service; never logged
    virtual Task<Outcome> SignIn() = 0;          // asks the player; always ends
    virtual void SignOut() = 0;
};

}  // namespace Game
