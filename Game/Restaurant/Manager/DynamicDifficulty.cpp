/*
 * Turns the player's results into a difficulty value from 0 to 1 and decides by chance when a
 * level needs its simple mode. A completed or failed level arrives as a message and moves two
 * numbers in RestaurantProfile: base points, in small steps, and balance points, in larger steps
 * within narrow limits. ControlPoint adds them up unless Mode fixes the value. Simple mode ignores
 * the points and goes by the record of the one level in PlayerBehaviorProfile.
 */
#include "Game/Restaurant/Manager/DynamicDifficulty.h"

#include <algorithm>

#include "Engine/Core/Log.h"
#include "Engine/Core/Random.h"
#include "Engine/Data/Format.h"
#include "Game/Common/BasicInformation/PlayerBehaviorProfile.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Restaurant/LevelFailMessages.h"
#include "Game/Restaurant/LevelMessages.h"
#include "Game/Restaurant/LevelStatistics.h"
#include "Game/Restaurant/Model/DeviceConfig.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"

namespace Game {

namespace {

// By the level's difficulty.
constexpr int BalanceIncreaseOnGameCompleted[] = {10, 15, 25};
constexpr int BalanceDecreaseOnGameFailed[] = {10, 10, 10};
constexpr int BaseIncreaseOnGameCompleted[] = {1, 2, 6};
// The decreases are positive numbers as well; ChangePoints applies the sign.
constexpr int BaseDecreaseOnGameFailed[] = {1, 2, 3};
constexpr float MaxPoints = 100;
constexpr float MaxBalance = 25;

// What makes simple mode likely.
constexpr double ForEachBooster = 0.1;
constexpr double ForEachHour = 0.015;  // since the first failure, after a day
constexpr double ForEachFailure = 0.1;
constexpr int HoursOfPatience = 24, FailuresOfPatience = 5;

}  // namespace

// Removing first keeps a repeated call from registering the handlers twice, which would count a
// result twice.
void DynamicDifficulty::RegisterMessages() {
    Messages().RemoveMessage(MessageKey::LevelManager_LevelComplete, this, &DynamicDifficulty::OnGameCompleted);
    Messages().RemoveMessage(MessageKey::LevelManager_GameFailed, this, &DynamicDifficulty::OnGameFailed);
    Messages().RegisterMessage(MessageKey::LevelManager_LevelComplete, this, &DynamicDifficulty::OnGameCompleted);
    Messages().RegisterMessage(MessageKey::LevelManager_GameFailed, this, &DynamicDifficulty::OnGameFailed);
}

float DynamicDifficulty::ControlPoint() const {
    switch (Mode) {
        case DifficultyMode::MinMode: return 0;
        case DifficultyMode::MidMode: return 0.5f;
        case DifficultyMode::MaxMode: return 1;
        // Base 60 and balance -10 give 0.5; base 95 and balance 25 add up to 120, which is cut to
        // 100 and gives 1.
        default: return std::clamp(BasePoints() + BalancePoints(), 0.0f, MaxPoints) / MaxPoints;
    }
}

float DynamicDifficulty::BasePoints() const {
    return static_cast<float>(Profile<RestaurantProfile>()->BasePoints);
}
float DynamicDifficulty::BalancePoints() const {
    return static_cast<float>(Profile<RestaurantProfile>()->BalancePoints);
}
void DynamicDifficulty::SetBasePoints(float points) {
    Profile<RestaurantProfile>()->SetBasePoints(std::clamp(points, 0.0f, MaxPoints));
}
void DynamicDifficulty::SetBalancePoints(float points) {
    Profile<RestaurantProfile>()->SetBalancePoints(std::clamp(points, -MaxBalance, MaxBalance));
}

void DynamicDifficulty::OnGameCompleted(const std::shared_ptr<LevelStatistics>&,
                                        const std::shared_ptr<LevelInfo>& level) {
    Log::Info(Format("Dynamic Difficulty: Level {0} Completed Received!", level->LevelId()));
    ChangePoints(*level, BalanceIncreaseOnGameCompleted, BaseIncreaseOnGameCompleted, 1);
}

void DynamicDifficulty::OnGameFailed(const std::shared_ptr<LevelStatistics>&, const std::shared_ptr<LevelInfo>& level) {
    Log::Info(Format("Dynamic Difficulty: Level {0} Failed Received!", level->LevelId()));
    ChangePoints(*level, BalanceDecreaseOnGameFailed, BaseDecreaseOnGameFailed, -1);
}

// A completed level of grade 1 adds 15 and 2: a balance of 20 would reach 35 and is cut to 25, a
// base of 40 becomes 42. The clamp keeps the index inside the tables, so a Diff of 5 counts as 2.
void DynamicDifficulty::ChangePoints(const LevelInfo& level, const int (&balance)[3], const int (&base)[3], int sign) {
    int grade = std::clamp(level.Diff(), 0, 2);
    SetBalancePoints(BalancePoints() + static_cast<float>(sign * balance[grade]));
    SetBasePoints(BasePoints() + static_cast<float>(sign * base[grade]));
    Log::Info(Format("Dynamic Difficulty: {0}:{1}", BasePoints(), BalancePoints()));
}

// Two boosters used, 34 hours since the first failure and 7 failures give 0.2 + 0.15 + 0.2 = 0.55.
// The first 24 hours and 5 failures add nothing, and a level without a record gets no simple mode.
bool DynamicDifficulty::CheckIfNeedSimpleMode(const LevelEntry& entry, LevelType type) const {
    if (!RulesOf(type).HelpsPlayer) return false;
    auto record = Profile<PlayerBehaviorProfile>()->GetMissionData(entry.Id);
    if (!record) return false;
    // Seconds are cut to whole hours, so 90000 make 25. Without a first failure the hours are 0.
    int hours = static_cast<int>(TimeSinceFirstFailedInLevel(entry.Id).value_or(0) / 3600);
    double chance = ForEachBooster * record->PropUsedCount + ForEachHour * std::max(0, hours - HoursOfPatience) +
                    ForEachFailure * std::max(0, record->MissionFailedCount - FailuresOfPatience);
    return Random::Shared().Ratio() < chance;
}

int DynamicDifficulty::FailedTimesInLevel(int levelId) const {
    auto record = Profile<PlayerBehaviorProfile>()->GetMissionData(levelId);
    return record ? record->MissionFailedCount : 0;
}

std::optional<double> DynamicDifficulty::TimeSinceFirstFailedInLevel(int levelId) const {
    auto record = Profile<PlayerBehaviorProfile>()->GetMissionData(levelId);
    if (!record || !record->FirstDateTimeMissionFailed) return {};
    DateTime first = *record->FirstDateTimeMissionFailed;
    // A default DateTime counts as no failure, or the span would reach back to that default.
    if (first == DateTime()) return {};
    return DateTime::UtcNow() - first;
}

// Levels 1, 2 and 2 give about 1.67. Without devices the result is 0, which avoids a division by
// zero.
float DynamicDifficulty::PlayerMachinesAvgLevel(const LevelEntry& entry) const {
    std::vector<int> devices = Config<DeviceConfig>().GetDevicesIdByRegionAndLevel(entry.Region, entry.Id);
    if (devices.empty()) return 0;
    int levels = 0;
    for (int device : devices) levels += Profile<RestaurantProfile>()->GetEntityLevel(device);
    return static_cast<float>(levels) / static_cast<float>(devices.size());
}

}  // namespace Game
