#include "Game/Common/Login/UserLogin.h"

#include "Engine/Core/Log.h"
#include "Game/Backend/BackendSession.h"

namespace Game {

REGISTER_CLASS(UserLogin);

bool UserLogin::IsBackendLoggedIn() const {
    return !BackendSession::Instance().Ticket.empty();
}
std::string UserLogin::BackendId() const {
    return BackendSession::Instance().PlayerId;
}

Task<> UserLogin::Login() {
    if (_login.IsDone()) _login = LoginOnce();
    return _login;
}

Task<> UserLogin::LoginOnce() {
    try {
        if (_facebook.IsPlatformAuthorized()) co_await _facebook.LoginBackend();
        if (!_facebook.IsLoggedIn() && _device.IsPlatformAuthorized()) co_await _device.LoginBackend();
    } catch (const std::exception& error) {
        Log::Error(std::string("the login failed: ") + error.what(), "Login");
    }
}

Task<> UserLogin::LoginAsync(IdentityKind service, Callback onLoggedIn) {
    LoginWithService& login = Of(service);
    co_await login.LoginPlatform();
    if (login.IsLoggedIn() && onLoggedIn) onLoggedIn();
}

}  // namespace Game
