#include "Game/Common/Login/LoginWithService.h"

#include "Engine/Core/Log.h"
#include "Game/Backend/BackendAPICoroutines.h"
#include "Game/Common/Login/IdentityProvider.h"
#include "Game/Common/Login/UserLogin.h"

namespace Game {

static LoginBackendDelegate& Delegate() {
    return UserLogin::Instance()->Delegate();
}

IdentityProvider& LoginWithService::Provider() const {
    return IdentityProvider::Of(_kind);
}
bool LoginWithService::IsSupported() const {
    return Provider().IsSupported();
}
bool LoginWithService::IsPlatformAuthorized() const {
    return Provider().IsSignedIn();
}
void LoginWithService::LogOut() {
    Provider().SignOut();
}

Task<bool> LoginWithService::Unlink() {
    auto unlinked = co_await BackendAPICoroutines::Unlink(_kind);
    if (!unlinked) {
        Log::Info("[Login] " + EnumName(_kind) + " stays linked: " + unlinked.Error->ErrorMessage);
        Delegate().OnUnlinkFailed(*unlinked.Error);
        co_return false;
    }
    UserLogin::Instance()->IsLinked(_kind) = false;
    LogOut();
    co_return true;
}

Task<> LoginWithService::LoginPlatform() {
    _isFirstTime = _isLoggedIn = false;
    // A service that can't be asked is told at once; else the player would wait for nothing.
    if (!IsSupported()) co_return co_await Delegate().OnLoginFailed(_kind);
    if (co_await Provider().SignIn() != IdentityProvider::Outcome::SignedIn)
        co_return co_await Delegate().OnLoginFailed(_kind);
    Delegate().OnAuthorized(_kind);
    co_await Delegate().WillBeginLoginWithPlatform();
    co_await LoginBackend();
    if (!_isLoggedIn) co_return co_await Delegate().OnLoginFailed(_kind);
    co_await Delegate().OnLoginCompleted(_kind, _isFirstTime, _wasLinkedElsewhere);
}

Task<> LoginWithService::LoginBackend() {
    _isLoggedIn = _wasLinkedElsewhere = false;
    if (!IsPlatformAuthorized()) co_return;
    std::string before = UserLogin::Instance()->BackendId();
    auto login = co_await BackendAPICoroutines::Login(_kind, Provider().Token(), false);
    if (login) {
        _isLoggedIn = true;
        _wasLinkedElsewhere = !before.empty() && before != login.Result->PlayerId;
        co_return co_await Delegate().OnLoginBackendCompleted(*login.Result);
    }
    Log::Info("[Login] with " + EnumName(_kind) + ": " + login.Error->ErrorMessage);
    if (!login.Says(AccountErrorCodes::AccountNotFound)) co_return;
    if (!UserLogin::Instance()->IsBackendLoggedIn()) co_await UserLogin::Instance()->LoginDevice();
    if (UserLogin::Instance()->IsBackendLoggedIn()) co_await LinkToAccount();
}

Task<> LoginWithService::LinkToAccount() {
    bool& isLinked = UserLogin::Instance()->IsLinked(_kind);
    auto linked = co_await BackendAPICoroutines::Link(_kind, Provider().Token());
    if (!linked) {
        Log::Warn("[Login] " + EnumName(_kind) + " is not linked: " + linked.Error->ErrorMessage);
        co_return;
    }
    _isFirstTime = !isLinked;
    _isLoggedIn = isLinked = true;
    Delegate().OnLinkCompleted(_kind);
}

}  // namespace Game
