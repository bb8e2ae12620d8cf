// What follows a login. Every one brings the player's profile and his account into agreement and looks after the
// cloud's copy of the save. One with another service is also seen by the player: he waits, hears how it went, and may
// choose between two progresses.
#pragma once

#include "Engine/Core/Handle.h"
#include "Engine/Core/Task.h"
#include "Game/Backend/Accounts.h"
#include "Game/Engine.h"

namespace Game {

class LoginBackendDelegate : public Object {
public:
    Task<> OnLoginBackendCompleted(LoginResult result);

    void OnAuthorized(IdentityKind kind);  // the other service knows who he is; his account comes next
    Task<> WillBeginLoginWithPlatform();   // "please wait", until one of the next two
    Task<> OnLoginFailed(IdentityKind kind);
    // The identity may have opened another account than the one that the player was in.
    Task<> OnLoginCompleted(IdentityKind kind, bool isFirstTime, bool wasLinkedElsewhere);
    void OnUnlinkFailed(const ResultError& error);
    void OnLinkCompleted(IdentityKind kind);  // a player without a name or a picture gets the service's

private:
    Task<> UpdateUserProfile(LoginResult result);
    Task<> UpdateDisplayName(std::string onServer);
    Task<> DownloadUserAvatar(std::string playerId);
    Task<> UpdateAvatarUrl(std::string onServer);
    void UpdateCharacterInfo();
    void CheckAvatarFrame();
    void GetLinkedAccounts(const AccountProfile& account);
};

}  // namespace Game
