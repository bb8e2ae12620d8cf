/*
 * Carries a login into the game: the server's answer goes into the player's profile, his local
 * name, picture and looks are sent the other way, and windows tell him how it went.
 * OnLoginBackendCompleted deals with the server's side: it settles the account id first, lets the
 * profile exchange run by itself and waits just for the saves. The later handlers follow the
 * identity service through authorising, linking and failing. OnLoginCompleted asks
 * SaveFileSynchronizer whether the player has to choose between two states of progress.
 */
#include "Game/Common/Login/LoginBackendDelegate.h"

#include "Engine/Core/Answered.h"
#include "Engine/Core/Log.h"
#include "Engine/Stage/Scene.h"
#include "Game/Backend/BackendAPICoroutines.h"
#include "Game/Common/Avatar/AvatarHelper.h"
#include "Game/Common/GameComponent/CommonTips/CommonTipsWindow.h"
#include "Game/Common/Login/ConnectToThirdPlatformWindow.h"
#include "Game/Common/Login/IdentityProvider.h"
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Common/Login/SaveFileSynchronizer.h"
#include "Game/Common/Login/UserLogin.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Persistence/SaveNotice.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/DeviceUtility.h"
#include "Game/Common/Utilities/JsonUtils.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/DressUp/Model/CharacterDressUpProfile.h"
#include "Game/DressUp/Model/PetDressUpProfile.h"
#include "Game/Server/DataModels/PlayerData.h"
#include "Game/UserData/PlayerDataUploader.h"
#include "Game/UserData/PlayerProfile.h"

namespace Game {

static constexpr const char* Channel = "Login";

Task<> LoginBackendDelegate::OnLoginBackendCompleted(LoginResult result) {
    Handle<PlayerProfile> player = Profile<PlayerProfile>();
    // The server made a new account although this device already knew one, so the player is told.
    if (result.NewlyCreated && !player->BackendId.empty()) ShowSaveNotice("TIPS_SERVICE_BEGAN_ANEW").Detach();
    // Must come before SetBackendId, after which both ids would be equal. A first login counts as
    // a change too, since the empty id differs.
    if (player->BackendId != result.PlayerId) {
        Log::Info("the player is on another account than before", Channel);
        player->ShowLooksAnew();
        PlayerDataUploader::ForgetUploads();
    }
    player->SetBackendId(result.PlayerId);
    GetLinkedAccounts(result.Profile);
    // Detached, so that names and pictures don't hold up the saves.
    UpdateUserProfile(result).Detach();
    co_await SaveFileSynchronizer::Instance().TrySynchronize();
}

void LoginBackendDelegate::GetLinkedAccounts(const AccountProfile& account) {
    // Both kinds are written, so one that is no longer linked goes back to false.
    for (IdentityKind kind : {IdentityKind::Facebook, IdentityKind::Apple})
        UserLogin::Instance()->IsLinked(kind) =
            std::ranges::count(account.LinkedAccounts, kind, &LinkedAccount::Platform) > 0;
}

// Takes the result by value, since it may run on after OnLoginBackendCompleted has ended.
Task<> LoginBackendDelegate::UpdateUserProfile(LoginResult result) {
    co_await UpdateDisplayName(result.Profile.DisplayName);
    co_await UpdateAvatarUrl(result.Profile.AvatarUrl);
    UpdateCharacterInfo();
    if (!Profile<PlayerProfile>()->UploadAvatarSuccess) AvatarHelper::UploadAvatar().Detach();
    CheckAvatarFrame();
    co_await DownloadUserAvatar(result.PlayerId);
    co_await BackendAPICoroutines::Link(IdentityKind::Device, DeviceUtility::DeviceIdentifier());
}

// A name on the device wins: with Ann here and Bob on the server, Ann is sent. With none here the
// server's is taken, or Rud when that is empty too, and just this fallback passes true.
Task<> LoginBackendDelegate::UpdateDisplayName(std::string onServer) {
    Handle<PlayerProfile> player = Profile<PlayerProfile>();
    if (!player->HasPlayerName())
        player->SetPlayerName(onServer.empty() ? "Rud" : onServer, onServer.empty());
    else if (player->PlayerName != onServer)
        co_await BackendAPICoroutines::UpdateUserTitleDisplayName(player->PlayerName);
}

Task<> LoginBackendDelegate::UpdateAvatarUrl(std::string onServer) {
    if (Profile<PlayerProfile>()->GetAvatarUrl().empty()) co_await AvatarHelper::TryGetAvatarUploadUrl(false);
    // Read again, as the wait above may have filled it in.
    std::string picture = Profile<PlayerProfile>()->GetAvatarUrl();
    if (!picture.empty() && picture != onServer) co_await BackendAPICoroutines::UpdateAvatarUrl(picture);
}

Task<> LoginBackendDelegate::DownloadUserAvatar(std::string playerId) {
    const std::string& id = Profile<PlayerProfile>()->FacebookId;
    // An empty id and "0" both count as no account, and the caller gets a task with nothing to do.
    if (id.empty() || id == "0") return {};
    return LoginUtils::DownloadAvatar(std::move(playerId), LoginUtils::GetFacebookAvatarUrlFromFacebookUserId(id));
}

static Task<> SendLooks(UpdateUserDataRequest request) {
    Handle<PlayerProfile> player = Profile<PlayerProfile>();
    // The mark is set just when the server accepted, so UpdateCharacterInfo tries a failed upload
    // again at a later login. The handle is tested after the wait, as the profile may have gone
    // meanwhile.
    if (co_await ServerHttpApi::UpdateUserData(request) && player) player->SetUploadCharacterInfoSuccess();
}

void LoginBackendDelegate::UpdateCharacterInfo() {
    Handle<PlayerProfile> player = Profile<PlayerProfile>();
    if (player->CheckUploadCharacterInfoSuccess()) return;
    UpdateUserDataRequest request;
    request.UserId = LoginUtils::GetBackendId();
    request.Data["dressUps"] = JsonUtils::SerializeObject(Profile<CharacterDressUpProfile>()->InUseItems);
    request.Data["makeUps"] = JsonUtils::SerializeObject(Profile<CharacterCustomizationProfile>()->InUseItems);
    // Without a pet both keys are left out rather than sent empty.
    if (int pet = player->HomePetId; pet > 0) {
        request.Data["petId"] = std::to_string(pet);
        request.Data["petDressUps"] =
            JsonUtils::SerializeObject(Profile<PetDressUpProfile>()->QueryUseItemsByPetId(pet));
    }
    SendLooks(std::move(request)).Detach();
}

static Task<> TakeAvatarFrame() {
    GetUserProfileRequest request;
    request.UserId = LoginUtils::GetBackendId();
    request.ProfileConstraints.ShowAvatarFrame = true;
    Handle<PlayerProfile> player = Profile<PlayerProfile>();
    auto found = co_await ServerHttpApi::GetUserProfile(request);
    // A frame that became new while the request was under way must not be overwritten by the
    // server's older one.
    if (player && found && !player->IsAvatarFrameNew) player->SetAvatarFrame(found->UserProfile.AvatarFrame, false);
}
void LoginBackendDelegate::CheckAvatarFrame() {
    // A new frame goes up, otherwise the server's comes down; never both.
    if (Profile<PlayerProfile>()->IsAvatarFrameNew)
        Profile<PlayerProfile>()->UploadAvatarFrame();
    else
        TakeAvatarFrame().Detach();
}

// What the player sees

void LoginBackendDelegate::OnAuthorized(IdentityKind kind) {
    // DownloadUserAvatar later builds the picture's address from this id.
    if (kind == IdentityKind::Facebook) Profile<PlayerProfile>()->SetFacebookId(IdentityProvider::Of(kind).UserId());
}

Task<> LoginBackendDelegate::WillBeginLoginWithPlatform() {
    return UIWindowHelper::DisplayBusynessWindow(true);
}

Task<> LoginBackendDelegate::OnLoginFailed(IdentityKind kind) {
    co_await UIWindowHelper::DisplayBusynessWindow(false);
    bool isApple = kind == IdentityKind::Apple;
    CommonTipsWindowData data;
    data.Title = StringUtils::GetLocalizedString(isApple ? "LOG_IN_TIPS_APPLE" : "FACEBOOK_TIPS_FACEBOOK");
    data.Tips =
        StringUtils::GetLocalizedString(isApple ? "LOG_IN_TIPS_APPLE_LOGIN_ERROR" : "FACEBOOK_TIPS_LOGIN_ERROR");
    co_await Windows().Open<CommonTipsWindow>(std::move(data));
}

// Elsewhere a choice that starts the game over would take something away from the player.
static bool CanShowProgressReplacePanel() {
    const std::string& scene = Scene::Active().Name();
    return scene == SharedConsts::SceneNameGameStart || scene == SharedConsts::SceneNameMainTown;
}

Task<> LoginBackendDelegate::OnLoginCompleted(IdentityKind kind, bool isFirstTime, bool wasLinkedElsewhere) {
    co_await UIWindowHelper::DisplayBusynessWindow(false);
    // The reward needs a first link with the other service unlinked: joining Apple while Facebook
    // is linked brings nothing.
    IdentityKind other = kind == IdentityKind::Apple ? IdentityKind::Facebook : IdentityKind::Apple;
    // Waits until the window is closed; otherwise the choice of progress could open while it is
    // still up.
    co_await Answered([&](TaskSource<> closed) {
        Windows()
            .Open<ConnectToThirdPlatformWindow>(
                {.LoginType = kind == IdentityKind::Apple ? LoginType::IOS : LoginType::FB,
                 .IsHaveReward = isFirstTime && !UserLogin::Instance()->IsLinked(other),
                 .WasLinkedElsewhere = wasLinkedElsewhere,
                 .CloseCallBack = [closed] { closed.Set(); }})
            .Detach();
    });
    SaveFileSynchronizer& saves = SaveFileSynchronizer::Instance();
    // Returning here leaves NeedToShowProgressWindow as it is.
    if (!saves.NeedToShowProgressWindow || !CanShowProgressReplacePanel()) co_return;
    co_await Answered(
        [&](TaskSource<> chosen) { saves.OpenProgressReplaceWindow([chosen] { chosen.Set(); }, true).Detach(); });
}

void LoginBackendDelegate::OnUnlinkFailed(const ResultError& error) {
    // This one code gets a text of its own, about the only way into the account; other errors are
    // told as a network problem.
    bool isOnlyWay = error.ErrorCode == static_cast<int>(ServerErrorCodes::RequirementNotMet);
    UIWindowHelper::ShowTips(
        StringUtils::GetLocalizedString(isOnlyWay ? "ACCOUNT_UNLINK_ONLY_WAY" : "TIPS_NETWORK_DISCONNECTED_5"));
}

// What the service knows just fills gaps: a name or picture that the player already has stays.
void LoginBackendDelegate::OnLinkCompleted(IdentityKind kind) {
    IdentityProvider& service = IdentityProvider::Of(kind);
    Handle<PlayerProfile> player = Profile<PlayerProfile>();
    if (!player->HasPlayerName() && !service.Name().empty()) player->SetPlayerName(service.Name(), true);
    if (kind != IdentityKind::Facebook) return;
    constexpr int SocialPicture = 1;
    if (player->GetAvatarUrl().empty() && !service.PictureUrl().empty()) player->SetLocalAvatar(SocialPicture, true);
    // Relies on the id that OnAuthorized stored; without it nothing is downloaded.
    DownloadUserAvatar(LoginUtils::GetBackendId()).Detach();
}

}  // namespace Game
