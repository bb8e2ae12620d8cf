/*
 * Signs the player in with another service and opens the account that belongs to that identity, or
 * links the identity to the current account if the service knows none. LoginPlatform is the way
 * with the player present: it signs in, runs LoginBackend and reports the end to the delegate.
 * LoginBackend can also run alone, and then asks nothing. LoginBackend and LinkToAccount return no
 * value; they leave their outcome in the flags that LoginPlatform reads afterwards.
 */
#include "Game/Common/Login/LoginWithService.h"

#include "Engine/Core/Log.h"
#include "Game/Backend/BackendAPICoroutines.h"
#include "Game/Common/GameComponent/CommonTips/CommonTipsWindow.h"
#include "Game/Common/Login/IdentityProvider.h"
#include "Game/Common/Login/UserLogin.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/StringUtils.h"

namespace Game {

static LoginBackendDelegate& Delegate() {
    return UserLogin::Instance()->Delegate();
}

// Signing in as somebody new would silently shut out whoever opened this kitchen until now.
static Task<bool> WantsNewLink() {
    // The waiting display goes away for the question and comes back only after a yes, since the
    // linking then goes on. Closing the window without confirming counts as a no.
    co_await UIWindowHelper::DisplayBusynessWindow(false);
    auto isWanted = std::make_shared<bool>(false);
    auto window =
        co_await Windows().Open<CommonTipsWindow>({.Title = StringUtils::GetLocalizedString("ACCOUNT_RELINK"),
                                                   .Tips = StringUtils::GetLocalizedString("ACCOUNT_RELINK_TIPS"),
                                                   .ConfirmCallback = [isWanted] { *isWanted = true; },
                                                   .ShowQuitButton = true});
    while (window) co_await NextFrame();
    if (*isWanted) co_await UIWindowHelper::DisplayBusynessWindow(true);
    co_return *isWanted;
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
    // IsLinked gives a reference, so this writes the login's own record. It is cleared only once
    // the server has agreed; after a failure the link and the sign-in both stay.
    UserLogin::Instance()->IsLinked(_kind) = false;
    LogOut();
    co_return true;
}

Task<> LoginWithService::LoginPlatform() {
    _isFirstTime = _isLoggedIn = _hasRefused = false;
    // A service that can't be asked is told at once; else the player would wait for nothing.
    if (!IsSupported()) co_return co_await Delegate().OnLoginFailed(_kind);
    if (co_await Provider().SignIn() != IdentityProvider::Outcome::SignedIn)
        co_return co_await Delegate().OnLoginFailed(_kind);
    Delegate().OnAuthorized(_kind);
    co_await Delegate().WillBeginLoginWithPlatform();
    _mayAsk = true;
    co_await LoginBackend();
    _mayAsk = false;
    // A refusal is the player's own choice, so he is signed out without a failure message.
    // WantsNewLink has already taken the waiting display down.
    if (_hasRefused) co_return LogOut();
    if (!_isLoggedIn) co_return co_await Delegate().OnLoginFailed(_kind);
    co_await Delegate().OnLoginCompleted(_kind, _isFirstTime, _wasLinkedElsewhere);
}

Task<> LoginWithService::LoginBackend() {
    _isLoggedIn = _wasLinkedElsewhere = false;
    if (!IsPlatformAuthorized()) co_return;
    // Kept from before the login to compare with the account it opens: from "A" to "B" means
    // linked elsewhere, while from no account to "B" does not.
    std::string before = UserLogin::Instance()->BackendId();
    auto login = co_await BackendAPICoroutines::Login(_kind, Provider().Token(), false);
    if (login) {
        _isLoggedIn = true;
        _wasLinkedElsewhere = !before.empty() && before != login.Result->PlayerId;
        co_return co_await Delegate().OnLoginBackendCompleted(*login.Result);
    }
    Log::Info("[Login] with " + EnumName(_kind) + ": " + login.Error->ErrorMessage);
    // Only an unknown identity leads on to linking. Any other error ends here with _isLoggedIn
    // still false, which LoginPlatform reports as a failure.
    if (!login.Says(AccountErrorCodes::AccountNotFound)) co_return;
    // Linking needs an open account, so the device's is opened first if there is none.
    if (!UserLogin::Instance()->IsBackendLoggedIn()) co_await UserLogin::Instance()->LoginDevice();
    if (UserLogin::Instance()->IsBackendLoggedIn()) co_await LinkToAccount();
}

Task<> LoginWithService::LinkToAccount() {
    bool& isLinked = UserLogin::Instance()->IsLinked(_kind);
    // Replacing an existing link needs the player's consent, so without him nothing is changed.
    if (isLinked && !_mayAsk) co_return;
    _hasRefused = isLinked && !co_await WantsNewLink();
    if (_hasRefused) co_return;
    auto linked = co_await BackendAPICoroutines::Link(_kind, Provider().Token());
    if (!linked) {
        Log::Warn("[Login] " + EnumName(_kind) + " is not linked: " + linked.Error->ErrorMessage);
        co_return;
    }
    // Must come before the next line, which overwrites isLinked through the reference. A confirmed
    // relink therefore does not count as a first time.
    _isFirstTime = !isLinked;
    _isLoggedIn = isLinked = true;
    Delegate().OnLinkCompleted(_kind);
}

}  // namespace Game
