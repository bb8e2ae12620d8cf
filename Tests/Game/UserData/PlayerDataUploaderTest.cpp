/*
 * Checks which player statistics are offered for upload and when they count as sent. An offer
 * needs a won level and a value that differs from the last uploaded one. The second test sends
 * real requests, first without a network and then to a local server, and looks at what is still on
 * offer.
 */
#include "Game/UserData/PlayerDataUploader.h"

#include <thread>

#include "Engine/Data/Http.h"
#include "Game/Common/BasicInformation/PlayerBehaviorProfile.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Server/DataModels/PlayerData.h"
#include "Tests/Game/AnsweringServer.h"
#include "Tests/Game/EconomyWorld.h"

namespace Game {
namespace {

TEST_F(EconomyWorld, OnlyAWinOffersWhatHasChangedSinceTheLastUpload) {
    auto level = std::make_shared<LevelInfo>();
    PersistentObjectLocator::Register(level);
    Use<LevelConfig>("21001001 TotalLvl=1");
    Profile<RestaurantProfile>()->LevelId = 21001001;
    auto names = [] {
        std::string all;
        // The names are joined in the order offered, so the expectations check the order too.
        for (const StatisticUpdate& each : PlayerDataUploader::ChangedPlayerData()) all += each.StatisticName + " ";
        return all;
    };
    EXPECT_EQ(names(), "");
    level->GameResult = GameResult::Win;
    EXPECT_EQ(names(), "Levels Stars Hearts ");
    // These equal the player's present numbers, so nothing is left to offer. Four collected hearts
    // then differ from the 0, and only Hearts comes back.
    PlayerDataUploader::LastUploadPlayerLevelsData = 1;
    PlayerDataUploader::LastUploadPlayerStarsData = 0;
    PlayerDataUploader::LastUploadPlayerCustomerHeartsData = 0;
    EXPECT_EQ(names(), "");
    Profile<PlayerBehaviorProfile>()->CollectCustomerHeart(4);
    EXPECT_EQ(names(), "Hearts ");
    // The values are static and outlive the test. No count equals -1, so a later test finds all
    // three unsent again.
    PlayerDataUploader::LastUploadPlayerLevelsData = PlayerDataUploader::LastUploadPlayerStarsData =
        PlayerDataUploader::LastUploadPlayerCustomerHeartsData = -1;
}

TEST_F(EconomyWorld, WhatTheServerHasIsNotUploadedAgain) {
    auto level = std::make_shared<LevelInfo>();
    PersistentObjectLocator::Register(level);
    Use<LevelConfig>("21001001 TotalLvl=1");
    Profile<RestaurantProfile>()->LevelId = 21001001;
    level->GameResult = GameResult::Win;
    auto upload = [this] {
        PlayerDataUploader::UploadChangedPlayerData();
        // The answer arrives in real time, so this waits up to 2000 rounds of a millisecond, with
        // frames that add no game time.
        for (int i = 0; i < 2000 && !Http::IsQuiet(); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            Frame::Step(0);
        }
        Pass(0.1);
        return PlayerDataUploader::ChangedPlayerData().size();
    };
    Phone.NetworkNow = NetworkKind::None;
    // A failed upload must not move the last uploaded values, or these three would never be
    // offered again.
    EXPECT_EQ(upload(), 3u) << "nobody has heard it";
    Phone.NetworkNow = NetworkKind::Local;
    AnsweringServer server("{}");
    EXPECT_EQ(upload(), 0u);
}

}  // namespace
}  // namespace Game
