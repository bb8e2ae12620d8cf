#include "Game/Common/Login/StartSignIn.h"

#include "Engine/Canvas/CanvasText.h"
#include "Game/Common/Login/IdentityProvider.h"
#include "Game/Common/Login/SaveProgressWindow.h"
#include "Game/Common/Login/UserLogin.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/ButtonExtensions.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"

namespace Game {

REGISTER_CLASS(StartSignIn);

// He may have his kitchen on another device.
static bool IsNewHere() {
    return PersistentObjectLocator::Has<GameSave>() && Profile<RestaurantProfile>()->LevelId == 0;
}

static bool IsOffered() {
    Handle<UserLogin> login = UserLogin::Instance();
    if (login->IsFacebookAvailable() || login->IsAppleAvailable()) return false;
    return IdentityProvider::Of(IdentityKind::Facebook).IsSupported() ||
           IdentityProvider::Of(IdentityKind::Apple).IsSupported() || (login->IsBackendLoggedIn() && IsNewHere());
}

void StartSignIn::OnCreate() {
    ButtonExtensions::AddListener(Button->OnClick, *this, SignIn, SoundEffect::ClickButton);
}

void StartSignIn::OnUpdate() {
    bool isShown = PlayButton && PlayButton->GetObject().IsActive() && PlayButton->Interactable && IsOffered();
    if (isShown == Button->GetObject().IsActiveSelf()) return;
    Button->GetObject().Need<CanvasText>("Text")->Text = StringUtils::GetLocalizedString("ACCOUNT_SIGN_IN");
    Button->GetObject().SetActive(isShown);
}

void StartSignIn::SignIn() {
    Windows().Open<SaveProgressWindow>({.IsLoadLogin = true}).Detach();
}

}  // namespace Game
