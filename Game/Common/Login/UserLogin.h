// The player's account. Everything works without one; with it the progress is kept in the cloud too.
#pragma once

#include "Engine/Core/Task.h"
#include "Game/Common/Utilities/MonoSingleton.h"

namespace Game {

class UserLogin : public MonoSingleton<UserLogin> {
public:
    bool IsBackendLoggedIn() const;
    Task<> Login();  // without asking the player; a failure is logged and ends it like a success

    CLASS(UserLogin, Component)
};

}  // namespace Game
