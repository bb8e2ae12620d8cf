/*
 * Opens the player's account with the device's identifier and hands the result to the login
 * delegate, which is awaited before the login counts as finished. A failure is logged and leaves
 * the login marked as not logged in.
 */
#include "Game/Common/Login/LoginWithDevice.h"

#include "Engine/Core/Log.h"
#include "Game/Backend/BackendAPICoroutines.h"
#include "Game/Common/Login/UserLogin.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Utilities/DeviceUtility.h"
#include "Game/UserData/PlayerProfile.h"

namespace Game {

bool LoginWithDevice::IsPlatformAuthorized() const {
    return !DeviceUtility::DeviceIdentifier().empty();
}

Task<> LoginWithDevice::LoginBackend() {
    // The last argument lets the service make an account for an unknown identifier;
    // LoginWithService passes false there.
    auto login = co_await BackendAPICoroutines::Login(IdentityKind::Device, DeviceUtility::DeviceIdentifier(), true);
    _isLoggedIn = static_cast<bool>(login);
    if (!login) {
        Log::Warn("[Login] with the device: " + login.Error->ErrorMessage);
        co_return;
    }
    Profile<PlayerProfile>()->SetCountryCode(login.Result->Profile.CountryCode);
    co_await UserLogin::Instance()->Delegate().OnLoginBackendCompleted(*login.Result);
}

}  // namespace Game
