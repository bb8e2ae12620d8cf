// What the game server keeps of a player: for others to see, and for statistics.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "Game/Server/DataModels/ClientRequest.h"
#include "Game/Server/DataModels/UserProfile.h"
#include "Game/Server/Http/ServerOperation.h"

namespace Game {

// Which parts of a profile are wanted.
struct UserProfileConstraints {
    bool ShowDisplayName = false;
    bool ShowAvatarFrame = false;
    bool ShowAvatarUrl = false;
    bool ShowCountryCode = false;
    bool ShowAppearance = false;  // clothes, looks, the pet and its clothes
    bool ShowLevels = false;
    bool ShowStars = false;
    RECORD(UserProfileConstraints, ShowDisplayName, ShowAvatarFrame, ShowAvatarUrl, ShowCountryCode, ShowAppearance,
           ShowLevels, ShowStars)
};

// UserId names whose it is.
struct GetUserProfileRequest : ClientRequest {
    UserProfileConstraints ProfileConstraints;
    RECORD_FROM(GetUserProfileRequest, ClientRequest, ProfileConstraints)
};

struct GetUserProfileResult {
    Game::UserProfile UserProfile;
    RECORD(GetUserProfileResult, UserProfile)
};

namespace StatisticNames {
inline constexpr const char* Levels = "Levels";              // the highest one passed
inline constexpr const char* Stars = "Stars";                // of all restaurants
inline constexpr const char* Achievements = "Achievements";  // those completed
inline constexpr const char* CustomerHearts = "Hearts";
inline constexpr const char* ParkChallenges = "ParkChallenges";
inline constexpr const char* ArenaPoints = "ArenaPoints";  // of the duel
}  // namespace StatisticNames

struct StatisticUpdate {
    std::string StatisticName;
    int Value = 0;
    RECORD(StatisticUpdate, StatisticName, Value)
};

struct UpdateBackendStatisticsRequest : ClientRequest {
    std::vector<StatisticUpdate> Statistics;
    RECORD_FROM(UpdateBackendStatisticsRequest, ClientRequest, Statistics)
};

struct UpdateUserCurrenciesRequest : ClientRequest {
    int GemAmount = 0;
    int FashionCoinAmount = 0;
    RECORD_FROM(UpdateUserCurrenciesRequest, ClientRequest, GemAmount, FashionCoinAmount)
};

// "dressUps", "makeUps", "petId", "petDressUps", "avatarFrame": only what has changed. Lists are JSON texts.
struct UpdateUserDataRequest : ClientRequest {
    std::map<std::string, std::string> Data;
    RECORD_FROM(UpdateUserDataRequest, ClientRequest, Data)
};

// Which advert has led to the installation.
struct UpdateUserAttributionRequest : ClientRequest {
    std::string Network;
    std::string Campaign;
    double CostAmount = 0;
    std::string CostCurrency;
    RECORD_FROM(UpdateUserAttributionRequest, ClientRequest, Network, Campaign, CostAmount, CostCurrency)
};

struct RacePlayer {
    std::string UserId;
    std::string DisplayName;
    std::string AvatarUrl;
    RECORD(RacePlayer, UserId, DisplayName, AvatarUrl)
};

struct GetRacePlayersRequest : ClientRequest {
    int Levels = 0;
    int NumberOfPlayers = 0;
    RECORD_FROM(GetRacePlayersRequest, ClientRequest, Levels, NumberOfPlayers)
};

struct GetRacePlayerResult {
    std::vector<RacePlayer> RacePlayers;
    RECORD(GetRacePlayerResult, RacePlayers)
};

struct GetAvatarUploadUrlRequest : ClientRequest {
    RECORD_FROM(GetAvatarUploadUrlRequest, ClientRequest)
};

struct GetAvatarUploadUrlResult {
    std::string UploadUrl;  // takes one PUT; up to its "?" it is the picture's lasting address
    RECORD(GetAvatarUploadUrlResult, UploadUrl)
};

struct UploadAvatarRequest {
    std::string UploadUrl;  // as GetAvatarUploadUrl has given it
    std::string Payload;    // a JPEG picture
};
// The one operation that sends plain bytes, and to an address of its own. That takes one picture, so nobody needs an id.
struct AvatarUpload {
    using Request = UploadAvatarRequest;
    using Result = ResultEmpty;

    Task<ServerAnswer<Result>> operator()(const Request& request) const {
        return ServerExchange::Typed<Result>(ServerExchange::Put(request.UploadUrl, "image/jpeg", request.Payload));
    }
};

namespace ServerHttpApi {
inline constexpr ServerQuestion<GetUserProfileRequest, GetUserProfileResult> GetUserProfile{"/user/GetUserProfile"};
inline constexpr ServerOperation<UpdateBackendStatisticsRequest, ResultEmpty> UpdateBackendStatistics{
    "/user/UpdateBackendStatistics"};
inline constexpr ServerOperation<UpdateUserDataRequest, ResultEmpty> UpdateUserData{"/user/UpdateUserData"};
inline constexpr ServerOperation<UpdateUserAttributionRequest, ResultEmpty> UpdateUserAttribution{
    "/user/UpdateUserAttribution"};
inline constexpr ServerOperation<UpdateUserCurrenciesRequest, ResultEmpty> UpdateUserCurrencies{
    "/user/UpdateUserCurrencies"};
inline constexpr ServerQuestion<GetRacePlayersRequest, GetRacePlayerResult> GetRacePlayers{"/user/GetRacePlayers"};
inline constexpr ServerQuestion<GetAvatarUploadUrlRequest, GetAvatarUploadUrlResult> GetAvatarUploadUrl{
    "/file/GetAvatarUploadUrl"};
inline constexpr AvatarUpload UploadAvatar;
}  // namespace ServerHttpApi

}  // namespace Game
