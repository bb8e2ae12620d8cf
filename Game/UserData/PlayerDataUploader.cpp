/*
 * Reads the player's numbers from several profiles and sends them to the game server without
 * making the caller wait. Single uploads send one number as it is now and forget about the
 * outcome. The batch upload first compares the numbers with the last confirmed ones, sends those
 * that differ, and records them as confirmed only after the server has accepted them. The
 * confirmed level numbers live in variables of the program, the achievement count in the saved
 * AchievementProfile.
 */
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

Task<bool> PlayerDataUploader::UploadPlayerData(std::string statisticName, int value) {
    return UploadPlayerData({{std::move(statisticName), value}});
}

// The statistics are taken by value because this is a coroutine: its caller may be long gone while
// the request is under way.
Task<bool> PlayerDataUploader::UploadPlayerData(std::vector<StatisticUpdate> statistics) {
    UpdateBackendStatisticsRequest request;
    request.UserId = LoginUtils::GetBackendId();
    request.Statistics = std::move(statistics);
    // The text is built from the request, since the parameter has been moved from by now.
    std::string told;
    for (const StatisticUpdate& statistic : request.Statistics)
        told += Format(" {0} = {1}", statistic.StatisticName, statistic.Value);
    const bool isSent = bool(co_await ServerHttpApi::UpdateBackendStatistics(request));
    Log::Info((isSent ? "[Upload] done:" : "[Upload] not sent:") + told);
    co_return isSent;
}

// Like the single uploads below, this drops the result and leaves the last confirmed value alone,
// so the next batch may send the same number again.
void PlayerDataUploader::UploadPlayerAchievements() {
    UploadPlayerData("Achievements", Achievements()).Detach();
}
void PlayerDataUploader::UploadPlayerLevels() {
    UploadPlayerData("Levels", Levels()).Detach();
}
void PlayerDataUploader::UploadPlayerStars() {
    UploadPlayerData("Stars", Stars()).Detach();
}
void PlayerDataUploader::UploadPlayerHearts() {
    UploadPlayerData("Hearts", Hearts()).Detach();
}
void PlayerDataUploader::UploadPlayerParkChallenge() {
    UploadPlayerData("ParkChallenges", 0).Detach();
}

// Sends both balances each time it is called, without comparing them with anything sent before.
void PlayerDataUploader::UpdateUserCurrencies() {
    auto balance = [](CurrencyType type) {
        return TowardZero(static_cast<double>(Profile<CurrencyProfile>()->GetCurrencyNumByType(type)));
    };
    UpdateUserCurrenciesRequest request;
    request.UserId = LoginUtils::GetBackendId();
    request.GemAmount = balance(CurrencyType::Gem);
    request.FashionCoinAmount = balance(CurrencyType::DressCoin);
    Log::Info(Format("[Upload] {0} gems, {1} dress coins", request.GemAmount, request.FashionCoinAmount));
    ServerHttpApi::UpdateUserCurrencies(request).Detach();
}

std::vector<StatisticUpdate> PlayerDataUploader::ChangedPlayerData() {
    std::vector<StatisticUpdate> changed;
    // With 12 confirmed, 13 is added to the batch and 12 is not. With -1 as the last value, any
    // real count is added, even 0.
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

// These three outlive a session, so without the registration below the next session would be
// compared with the numbers of the one before.
static void ForgetLevelUploads() {
    using namespace PlayerDataUploader;
    LastUploadPlayerLevelsData = LastUploadPlayerStarsData = LastUploadPlayerCustomerHeartsData = -1;
}
REGISTER(SessionEnd{ForgetLevelUploads});

// The achievement count has to be reset separately, because it is kept in a profile and not in the
// variables above.
void PlayerDataUploader::ForgetUploads() {
    ForgetLevelUploads();
    Profile<AchievementProfile>()->SetLastUploadPlayerAchievementCount(-1);
}

// Sends a batch and, if the server accepts it, notes the numbers as confirmed. After a failure the
// last values stay as they were, so the next comparison finds the same differences again.
static Task<> Upload(std::vector<StatisticUpdate> changed) {
    using namespace PlayerDataUploader;
    // Everything is read before the wait. The player may go on playing meanwhile, and a number
    // read afterwards could be noted as confirmed though the server never got it.
    const bool hasWon = HasWon();
    const int levels = Levels(), stars = Stars(), hearts = Hearts(), achievements = Achievements();
    Handle<AchievementProfile> known = Profile<AchievementProfile>();
    // The profile may be gone after the wait, which the handle shows. Then nothing is noted, not
    // even the level numbers.
    if (!co_await UploadPlayerData(std::move(changed)) || !known) co_return;
    // Without a win the batch held no level numbers, so they must not be marked as confirmed.
    if (hasWon) {
        LastUploadPlayerLevelsData = levels;
        LastUploadPlayerStarsData = stars;
        LastUploadPlayerCustomerHeartsData = hearts;
    }
    known->SetLastUploadPlayerAchievementCount(achievements);
}
void PlayerDataUploader::UploadChangedPlayerData() {
    // An empty batch causes no request.
    if (auto changed = ChangedPlayerData(); !changed.empty()) Upload(std::move(changed)).Detach();
}

}  // namespace Game
