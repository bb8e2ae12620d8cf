#include "Game/UserData/PlayerDataUploader.h"

#include "Engine/Core/Log.h"
#include "Engine/Data/Format.h"
#include "Engine/Data/Numbers.h"
#include "Game/Achievement/AchievementProfile.h"
#include "Game/Common/BasicInformation/PlayerBehaviorProfile.h"
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Utilities/Session.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Server/DataModels/PlayerData.h"
#include "Game/UserData/CurrencyProfile.h"

namespace Game {

namespace {

bool HasWon() {
    return PersistentObjectLocator::Get<LevelInfo>().GameResult == GameResult::Win;
}
int Levels() {
    return Profile<RestaurantProfile>()->MaxPassLvl();
}
int Stars() {
    return Profile<RestaurantProfile>()->GetSumStar();
}
int Hearts() {
    return Profile<PlayerBehaviorProfile>()->CollectCustomerHearts;
}
int Achievements() {
    return Profile<AchievementProfile>()->GetCompleteNumOfAchievements();
}

}  // namespace

void PlayerDataUploader::UploadPlayerData(const std::string& statisticName, int value, Callback onSuccess,
                                          Callback onFailure) {
    UploadPlayerData(std::vector<StatisticUpdate>{{statisticName, value}}, std::move(onSuccess), std::move(onFailure));
}

void PlayerDataUploader::UploadPlayerData(const std::vector<StatisticUpdate>& statistics, Callback onSuccess,
                                          Callback onFailure) {
    UpdateBackendStatisticsRequest request;
    request.UserId = LoginUtils::GetBackendId();
    request.Statistics = statistics;
    std::string told;
    for (const StatisticUpdate& statistic : statistics)
        told += Format(" {0} = {1}", statistic.StatisticName, statistic.Value);
    ServerHttpApi::UpdateBackendStatistics(
        request,
        [told, onSuccess = std::move(onSuccess)](const auto&) {
            Log::Info("[Upload] done:" + told);
            if (onSuccess) onSuccess();
        },
        [told, onFailure = std::move(onFailure)](const ResultError& error) {
            Log::Warn("[Upload] " + error.ErrorMessage + ", not sent:" + told);
            if (onFailure) onFailure();
        });
}

void PlayerDataUploader::UploadPlayerAchievements() {
    UploadPlayerData("Achievements", Achievements());
}
void PlayerDataUploader::UploadPlayerLevels() {
    UploadPlayerData("Levels", Levels());
}
void PlayerDataUploader::UploadPlayerStars() {
    UploadPlayerData("Stars", Stars());
}
void PlayerDataUploader::UploadPlayerHearts() {
    UploadPlayerData("Hearts", Hearts());
}
void PlayerDataUploader::UploadPlayerParkChallenge() {
    UploadPlayerData("ParkChallenges", 0);
}

void PlayerDataUploader::UpdateUserCurrencies() {
    auto balance = [](CurrencyType type) {
        return TowardZero(static_cast<double>(Profile<CurrencyProfile>()->GetCurrencyNumByType(type)));
    };
    UpdateUserCurrenciesRequest request;
    request.UserId = LoginUtils::GetBackendId();
    request.GemAmount = balance(CurrencyType::Gem);
    request.FashionCoinAmount = balance(CurrencyType::DressCoin);
    Log::Info(Format("[Upload] {0} gems, {1} dress coins", request.GemAmount, request.FashionCoinAmount));
    ServerHttpApi::UpdateUserCurrencies(
        request, [](const auto&) { Log::Info("[Upload] the balances are there"); },
        [](const ResultError& error) { Log::Warn("[Upload] the balances: " + error.ErrorMessage); });
}

std::vector<StatisticUpdate> PlayerDataUploader::ChangedPlayerData() {
    std::vector<StatisticUpdate> changed;
    auto add = [&changed](const char* name, int value, int last) {
        if (value != last) changed.push_back({name, value});
    };
    if (HasWon()) {
        add("Levels", Levels(), LastUploadPlayerLevelsData);
        add("Stars", Stars(), LastUploadPlayerStarsData);
        add("Hearts", Hearts(), LastUploadPlayerCustomerHeartsData);
    }
    add("Achievements", Achievements(), Profile<AchievementProfile>()->LastUploadPlayerAchievementCount);
    return changed;
}

static void ForgetLevelUploads() {
    using namespace PlayerDataUploader;
    LastUploadPlayerLevelsData = LastUploadPlayerStarsData = LastUploadPlayerCustomerHeartsData = -1;
}
REGISTER(SessionEnd{ForgetLevelUploads});

void PlayerDataUploader::ForgetUploads() {
    ForgetLevelUploads();
    Profile<AchievementProfile>()->SetLastUploadPlayerAchievementCount(-1);
}

void PlayerDataUploader::UploadChangedPlayerData() {
    std::vector<StatisticUpdate> changed = ChangedPlayerData();
    if (changed.empty()) return;
    UploadPlayerData(changed, [hasWon = HasWon(), levels = Levels(), stars = Stars(), hearts = Hearts(),
                               achievements = Achievements()] {
        if (hasWon) {
            LastUploadPlayerLevelsData = levels;
            LastUploadPlayerStarsData = stars;
            LastUploadPlayerCustomerHeartsData = hearts;
        }
        Profile<AchievementProfile>()->SetLastUploadPlayerAchievementCount(achievements);
    });
}

}  // namespace Game
