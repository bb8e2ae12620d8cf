/*
 * Checks the restaurant table: stars, combo gold, music, cities and keys. Region 26 is an event's
 * restaurant with almost no values, which shows what the lookups do with missing lists. A region
 * that doesn't exist is answered from the first row by some lookups and with -1 by others. The key
 * count also reads the level table, which its test fills first.
 */
#include "Game/Restaurant/Model/RestaurantConfig.h"

#include "Game/Restaurant/Model/LevelConfig.h"
#include "Tests/Game/Restaurant/Model/TableWorld.h"

namespace Game {
namespace {

class RestaurantTable : public TableWorld {
protected:
    RestaurantTable() {
        Table = &Rows<RestaurantConfig>(R"(
each CityId=34001 Region=1
35001 UnLockStar=5 Combo=1,2,4 RandomMusic=Restaurant1 AmusementParkMusic=AmusementPark_1,AmusementPark_2
each CityId=34002 Region=2
35002 UnLockStar=9 RandomMusic=Restaurant1,Restaurant2
    StageRewards
        1 3
        2 12 1100100:5,1100200:7
each CityId=34003 Region=26
35026
)");
    }
    const RestaurantConfig* Table;
};

TEST_F(RestaurantTable, AnswersForTheFirstRestaurantWhenThereIsNoSuchOne) {
    EXPECT_EQ(Table->GetUnLockStarByRegionId(2), 9);
    // Region 7 has no row, so the 5 comes from region 1. A caller who must know the difference has
    // to ask CheckIsValidRegionId.
    EXPECT_EQ(Table->GetUnLockStarByRegionId(7), 5);
    EXPECT_FALSE(Table->CheckIsValidRegionId(7));
    EXPECT_FALSE(Log.Has("not exist")) << "silently";
    EXPECT_EQ(Table->GetIdByRegionId(7), -1);
    EXPECT_TRUE(Log.Has("[RestaurantData] GetIdByRestaurantId:7 is not exist!!!"));
    EXPECT_EQ(Table->GetMaxScoreByRegionId(2), 12);
}

TEST_F(RestaurantTable, PaysLongCombosLikeTheLongestListed) {
    // Combos pay from 3 on, so the list 1,2,4 stands for 3, 4 and 5. Longer ones stay at 4, and a
    // restaurant without a list gives -1.
    EXPECT_EQ(Table->GetComboGoldByRegionId(1, 3), 1);
    EXPECT_EQ(Table->GetComboGoldByRegionId(1, 5), 4);
    EXPECT_EQ(Table->GetComboGoldByRegionId(1, 50), 4);
    EXPECT_EQ(Table->GetComboGoldByRegionId(2, 3), -1);
}

TEST_F(RestaurantTable, NeverPlaysTheSameMusicTwiceUnlessItHasNoOther) {
    // The choice is random, so one call could be right by luck, and twenty make that unlikely.
    for (int i = 0; i < 20; ++i) {
        EXPECT_EQ(Table->GetMusicByRegionId(2, LevelType::Normal, "Restaurant1"), "Restaurant2");
        EXPECT_EQ(Table->GetMusicByRegionId(1, LevelType::Normal, "Restaurant1"), "Restaurant1");
        EXPECT_EQ(Table->GetMusicByRegionId(1, LevelType::HungerChallenge, "AmusementPark_1"), "AmusementPark_2");
    }
    // This restaurant lists no music, and the track passed in comes back.
    EXPECT_EQ(Table->GetMusicByRegionId(26, LevelType::Normal, "Restaurant2"), "Restaurant2");
}

TEST_F(RestaurantTable, KnowsTheRestaurantsOfCities) {
    EXPECT_EQ(Table->GetMaxRegionOnCity(34002), 2);
    EXPECT_EQ(Table->GetMaxRegionOnCity(34003), -1) << "an event's restaurant";
    EXPECT_EQ(Table->GetAllRestaurantsByCityId(34001, false).size(), 1u);
    EXPECT_EQ(Table->GetAllRestaurantsByCityId(34002, true).size(), 2u);
}

TEST_F(RestaurantTable, CountsTheKeysOfAllItsStars) {
    Rows<LevelConfig>(R"(
each Region=1
21001001
    Rewards
        1101800,1101800 2,9
        1100300 5
        1101800 1
21001002 Flag=-1
    Rewards
        1101800 4
)");
    // The first star gives 2, as the second amount for the same id is ignored, and the third gives
    // 1. The 4 of the placeholder level isn't counted.
    EXPECT_EQ(Table->GetMaxKeyByRegionId(1), 3);
    EXPECT_EQ(Table->GetMaxKeyByRegionId(2), 0);
}

}  // namespace
}  // namespace Game
