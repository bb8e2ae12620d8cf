#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/UserData/PlayerDataUploader.h"

#include "Game/Common/BasicInformation/PlayerBehaviorProfile.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Server/DataModels/PlayerData.h"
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
        for (const StatisticUpdate& each : PlayerDataUploader::ChangedPlayerData()) all += each.StatisticName + " ";
        return all;
    };
    EXPECT_EQ(names(), "");
    level->GameResult = GameResult::Win;
    EXPECT_EQ(names(), "Levels Stars Hearts ");
    PlayerDataUploader::LastUploadPlayerLevelsData = 1;
    PlayerDataUploader::LastUploadPlayerStarsData = 0;
    PlayerDataUploader::LastUploadPlayerCustomerHeartsData = 0;
    EXPECT_EQ(names(), "");
    Profile<PlayerBehaviorProfile>()->CollectCustomerHeart(4);
    EXPECT_EQ(names(), "Hearts ");
    PlayerDataUploader::LastUploadPlayerLevelsData = PlayerDataUploader::LastUploadPlayerStarsData =
        PlayerDataUploader::LastUploadPlayerCustomerHeartsData = -1;
}

}  // namespace
}  // namespace Game
