// Sends the player's public numbers, which rankings and player cards show, to the game server. Nothing is sent again by
// itself; whoever sends a batch keeps what the server has confirmed in the last values.
#pragma once

#include <string>
#include <vector>

#include "Engine/Core/Task.h"
#include "Game/Engine.h"

namespace Game {

struct StatisticUpdate;

namespace PlayerDataUploader {

// Of this run of the program; -1 differs from every real value.
inline int LastUploadPlayerLevelsData = -1;
inline int LastUploadPlayerStarsData = -1;
inline int LastUploadPlayerCustomerHeartsData = -1;

Task<bool> UploadPlayerData(std::string statisticName, int value);
Task<bool> UploadPlayerData(std::vector<StatisticUpdate> statistics);

void UploadPlayerAchievements();
void UploadPlayerLevels();
void UploadPlayerStars();
void UploadPlayerHearts();
void UploadPlayerParkChallenge();
void UpdateUserCurrencies();  // gems and dress coins

// What has changed since the server last confirmed it: achievements at any time, the others only after a won level. The
// town uploads it each time it has loaded.
std::vector<StatisticUpdate> ChangedPlayerData();
void UploadChangedPlayerData();
void ForgetUploads();  // another account, or another progress: all of it counts as changed

}  // namespace PlayerDataUploader
}  // namespace Game
