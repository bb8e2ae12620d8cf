// Who the player is: name, picture, pets, accounts. What other players see of it is sent to the servers by these
// operations; what the game server has not confirmed is marked, and the next login sends it again.
#pragma once

#include <memory>
#include <string>

#include "Game/Common/Persistence/PersistentScriptableObject.h"

namespace Game {

struct LevelInfo;
struct LevelStatistics;

class PlayerProfile : public PersistentScriptableObject, public IMessageReceiver {
public:
    std::string PlayerName;
    int AvatarId = 0;     // 0: the custom avatar, 1: the picture of the social network, else a built-in one
    int AvatarFrame = 0;  // any frame but 0 also turns the player's name golden
    std::string CustomAvatarUrl;
    int HomePetId = 0;  // 0: none
    int LevelPetId = 0;
    std::string FacebookId;
    std::string BackendId;
    bool DisableAds = false;  // no adverts are offered in the decoration window
    int ServingCustomersNum = 0;
    std::string CountryCode;
    // What has reached the game server
    bool UploadCharacterDressUpSuccess = false;
    bool UploadCharacterCustomizationSuccess = false;
    bool UploadPetDressUpSuccess = false;
    bool UploadAvatarSuccess = false;
    bool IsAvatarFrameNew = false;  // the server has yet to hear of it; else its word counts

    void RegisterMessages() override;
    void RemoveMessages() override;

    const std::string& GetPlayerName() const { return PlayerName; }
    bool HasPlayerName() const { return !PlayerName.empty(); }
    void SetPlayerName(const std::string& name, bool upload);
    void SetCountryCode(const std::string& countryCode);
    void SetFacebookId(const std::string& id);
    void SetBackendId(const std::string& id);

    std::string GetAvatarUrl() const;  // an address, or the number of a built-in picture
    void SetLocalAvatar(int avatarId, bool upload);
    void SetCustomerAvatarUrl(const std::string& url, bool upload);
    void SetAvatarFrame(int frameId, bool upload);
    void UploadAvatarFrame();

    void SetHomePetId(int petId);
    void SetLevelPetId(int petId);

    void SetServingCustomersNum(int count, bool additional);
    void UpdateServingCustomersNum(const std::shared_ptr<LevelStatistics>& statistics,
                                   const std::shared_ptr<LevelInfo>& level);

    void SetUploadCharacterDressUpSuccessStatus(bool success);
    void SetUploadCharacterCustomizationSuccessStatus(bool success);
    void SetUploadPetDressUpSuccessStatus(bool success);
    void SetUploadAvatarSuccessStatus(bool success);
    bool CheckUploadCharacterInfoSuccess() const;  // clothing, looks and pet
    void SetUploadCharacterInfoSuccess();
    void ShowLooksAnew();  // the next login sends all of it, the picture too

    CLASS(PlayerProfile, PersistentScriptableObject, PlayerName, AvatarId, AvatarFrame, CustomAvatarUrl, HomePetId,
          LevelPetId, FacebookId, BackendId, DisableAds, ServingCustomersNum, CountryCode,
          UploadCharacterDressUpSuccess, UploadCharacterCustomizationSuccess, UploadPetDressUpSuccess,
          UploadAvatarSuccess, IsAvatarFrameNew)
};

}  // namespace Game
