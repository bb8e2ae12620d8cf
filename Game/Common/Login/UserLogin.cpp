#include "Game/Common/Login/UserLogin.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

REGISTER_CLASS(UserLogin);

bool UserLogin::IsBackendLoggedIn() const {
    return false;
}

Task<> UserLogin::Login() {
    NotBuilt("UserLogin::Login");
    co_return;
}

}  // namespace Game
