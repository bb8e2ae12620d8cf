/*
 * Holds the player's identity and saves every change to the cache at once. Setters with an upload
 * flag save first and then send the value on, so that a value which came from the server can be
 * stored without being sent back. The avatar frame and the looks also carry marks that are saved
 * with the profile and tell whether the server has them. Finished levels add to the number of
 * customers served through a message.
 */
#include "Game/UserData/PlayerProfile.h"

#include "Engine/Core/Log.h"
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Persistence/UncountedProfile.h"
#include "Game/Common/Utilities/JsonUtils.h"
#include "Game/DressUp/Model/LookUpload.h"
#include "Game/Restaurant/LevelMessages.h"
#include "Game/Restaurant/LevelStatistics.h"
#include "Game/Server/DataModels/PlayerData.h"

namespace Game {

REGISTER_CLASS(PlayerProfile);
REGISTER(UncountedProfile{PlayerProfile::SimpleName});

namespace {

constexpr int CustomAvatar = 0;
constexpr int SocialAvatar = 1;

}  // namespace

void PlayerProfile::RegisterMessages() {
    Messages().RegisterMessage(MessageKey::LevelManager_LevelComplete, this, &PlayerProfile::UpdateServingCustomersNum);
}
// Has to name the same message and method as RegisterMessages, so that the two stay a pair.
void PlayerProfile::RemoveMessages() {
    Messages().RemoveMessage(MessageKey::LevelManager_LevelComplete, this, &PlayerProfile::UpdateServingCustomersNum);
}

void PlayerProfile::SetPlayerName(const std::string& name, bool upload) {
    PlayerName = name;
    SaveToCache();
    if (upload) LoginUtils::UpdateBackendDisplayName(PlayerName);
}
void PlayerProfile::SetCountryCode(const std::string& countryCode) {
    CountryCode = countryCode;
    SaveToCache();
}
void PlayerProfile::SetFacebookId(const std::string& id) {
    FacebookId = id;
    SaveToCache();
}
void PlayerProfile::SetBackendId(const std::string& id) {
    BackendId = id;
    SaveToCache();
}

// AvatarId decides which source counts: 0 gives the custom address, 1 the address made from the
// social network's id, and 7, for example, the text "7".
std::string PlayerProfile::GetAvatarUrl() const {
    switch (AvatarId) {
        case SocialAvatar: return LoginUtils::GetFacebookAvatarUrlFromFacebookUserId(LoginUtils::GetFaceBookId());
        case CustomAvatar: return CustomAvatarUrl;
        default: return std::to_string(AvatarId);
    }
}
void PlayerProfile::SetLocalAvatar(int avatarId, bool upload) {
    AvatarId = avatarId;
    SaveToCache();
    // AvatarId must be set by now, because GetAvatarUrl reads it.
    if (upload) LoginUtils::UpdatePlayerPersonalPhoto(GetAvatarUrl());
}
void PlayerProfile::SetCustomerAvatarUrl(const std::string& url, bool upload) {
    CustomAvatarUrl = url;
    SaveToCache();
    // The address is kept in any case, but it is only sent while the custom avatar is the chosen
    // one; otherwise it would replace the picture the player has picked.
    if (upload && AvatarId == CustomAvatar) LoginUtils::UpdatePlayerPersonalPhoto(url);
}

void PlayerProfile::SetAvatarFrame(int frameId, bool upload) {
    AvatarFrame = frameId;
    // Saved before the request starts, so the mark survives if the program ends before the server
    // answers. Without upload the mark is cleared, as there is nothing left to tell the server.
    IsAvatarFrameNew = upload;
    SaveToCache();
    if (upload) UploadAvatarFrame();
}
// Sends the frame that is set now and clears the mark once the server has confirmed it.
static Task<> SendFrame(Handle<PlayerProfile> player) {
    const int frame = player->AvatarFrame;
    UpdateUserDataRequest request;
    request.UserId = LoginUtils::GetBackendId();
    request.Data["avatarFrame"] = std::to_string(frame);
    // The mark stays if the request fails. After the wait the profile may be gone, or the player
    // may have picked another frame; a confirmation of the old frame must not clear the mark of
    // the new one.
    if (!co_await ServerHttpApi::UpdateUserData(request) || !player || player->AvatarFrame != frame) co_return;
    player->IsAvatarFrameNew = false;
    player->SaveToCache();
}
void PlayerProfile::UploadAvatarFrame() {
    SendFrame(this).Detach();
}

void PlayerProfile::SetHomePetId(int petId) {
    HomePetId = petId;
    SaveToCache();
    // The pet at home is part of the look that is uploaded; the level pet below is only saved.
    UploadLook({Look::Pet});
}
void PlayerProfile::SetLevelPetId(int petId) {
    LevelPetId = petId;
    SaveToCache();
}

void PlayerProfile::SetServingCustomersNum(int count, bool additional) {
    // With 40 served so far and a count of 5, additional makes it 45; without it the number
    // becomes 5.
    ServingCustomersNum = additional ? ServingCustomersNum + count : count;
    SaveToCache();
}
// Called through the LevelComplete message for each finished level, so its count is added to the
// total.
void PlayerProfile::UpdateServingCustomersNum(const std::shared_ptr<LevelStatistics>& statistics,
                                              const std::shared_ptr<LevelInfo>&) {
    SetServingCustomersNum(statistics->LeftCustomerCount, true);
}

void PlayerProfile::SetUploadCharacterDressUpSuccessStatus(bool success) {
    UploadCharacterDressUpSuccess = success;
    SaveToCache();
}
void PlayerProfile::SetUploadCharacterCustomizationSuccessStatus(bool success) {
    UploadCharacterCustomizationSuccess = success;
    SaveToCache();
}
void PlayerProfile::SetUploadPetDressUpSuccessStatus(bool success) {
    UploadPetDressUpSuccess = success;
    SaveToCache();
}
void PlayerProfile::SetUploadAvatarSuccessStatus(bool success) {
    UploadAvatarSuccess = success;
    SaveToCache();
}
// The avatar is not part of this answer; UploadAvatarSuccess has to be checked separately.
bool PlayerProfile::CheckUploadCharacterInfoSuccess() const {
    return UploadCharacterDressUpSuccess && UploadCharacterCustomizationSuccess && UploadPetDressUpSuccess;
}
void PlayerProfile::ShowLooksAnew() {
    // Clears one mark more than SetUploadCharacterInfoSuccess sets: the avatar's. That one is set
    // again only through SetUploadAvatarSuccessStatus.
    UploadCharacterDressUpSuccess = UploadCharacterCustomizationSuccess = UploadPetDressUpSuccess = false;
    UploadAvatarSuccess = false;
    SaveToCache();
}
void PlayerProfile::SetUploadCharacterInfoSuccess() {
    UploadCharacterDressUpSuccess = UploadCharacterCustomizationSuccess = UploadPetDressUpSuccess = true;
    SaveToCache();
}

}  // namespace Game
