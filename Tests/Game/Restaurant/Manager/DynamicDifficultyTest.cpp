/*
 * Checks how the difficulty follows the player: points move with told wins and losses, device
 * levels are averaged, and simple mode is granted by chance. Outcomes reach the shared
 * DynamicDifficulty as messages that carry the statistics and the level info, so a level has to be
 * in play before one is told.
 */
#include "Game/Restaurant/Manager/DynamicDifficulty.h"

#include "Engine/Core/Random.h"
#include "Game/Common/BasicInformation/PlayerBehaviorProfile.h"
#include "Game/Restaurant/Model/DeviceConfig.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Tests/Game/Restaurant/LevelOutcome.h"
#include "Tests/Game/Restaurant/LevelWorld.h"

namespace Game {
namespace {

class Difficulty : public LevelWorld {
protected:
    // Player is bound by its member initializer before this body runs. Without the registration
    // the told outcomes would not reach it.
    Difficulty() { Player.RegisterMessages(); }

    void Win(int times = 1) {
        for (; times > 0; --times) TellWon(Level->LevelStatistics, Info);
    }
    void Lose() { TellLost(Level->LevelStatistics, Info); }
    // Starts a new level, so that the outcomes told afterwards belong to a row of this grade.
    void PlayGrade(int grade) {
        LevelEntry row;
        row.Diff = grade;
        Play(row);
    }

    DynamicDifficulty& Player = DynamicDifficulty::Instance();
};

TEST_F(Difficulty, RisesWithWinsAndFallsWithFailures) {
    EXPECT_EQ(Player.ControlPoint(), 0);
    Win();
    // Fits 10 balance points and 1 base point out of a hundred. Four wins would make 40 balance
    // points, but they stop at 25.
    EXPECT_NEAR(Player.ControlPoint(), 0.11f, 0.0001f);
    Win(3);
    EXPECT_EQ(Player.BalancePoints(), 25) << "it swings only so far";
    EXPECT_EQ(Player.BasePoints(), 4);
    Lose();
    EXPECT_EQ(Player.BalancePoints(), 15);
    EXPECT_EQ(Player.BasePoints(), 3);

    // At this grade a win adds 6 base points, 3 to 9, and a failure takes 3. The balance still
    // moves by 10, from 15 to 25 and back.
    PlayGrade(7);  // counts as the hardest
    Win();
    EXPECT_EQ(Player.BasePoints(), 9);
    Lose();
    EXPECT_EQ(Player.BasePoints(), 6);
    EXPECT_EQ(Player.BalancePoints(), 15);

    Player.SetBasePoints(500);
    EXPECT_EQ(Player.ControlPoint(), 1);
    Player.SetBasePoints(-1);
    Player.SetBalancePoints(-99);
    EXPECT_EQ(Player.ControlPoint(), 0);
}

TEST_F(Difficulty, KnowsHowFarTheDevicesOfALevelAreUpgraded) {
    Use<DeviceConfig>(R"(
        22000101 Region=1 MinLevel=21001001 MaxLevel=3
        22000102 Region=1 MinLevel=21001001 MaxLevel=3
        22000103 Region=1 MinLevel=21001009 MaxLevel=3)");
    Profile<RestaurantProfile>()->GetUpgradableEntryById(22000101)->Level = 2;
    Profile<RestaurantProfile>()->GetUpgradableEntryById(22000102)->Level = 3;
    LevelEntry row;
    row.Id = 21001001;
    EXPECT_EQ(Player.PlayerMachinesAvgLevel(row), 0) << "a region without devices";
    row.Region = 1;
    // The third device starts at level 21001009 and is left out: (2 + 3) / 2 = 2.5.
    EXPECT_EQ(Player.PlayerMachinesAvgLevel(row), 2.5f);
}

TEST_F(Difficulty, OnlyWhoIsStuckGetsSimpleMode) {
    LevelEntry row;
    row.Id = 21001001;
    auto share = [&](LevelType type) {
        int simple = 0;
        for (int i = 0; i < 1000; ++i) simple += Player.CheckIfNeedSimpleMode(row, type);
        return simple / 1000.0;
    };
    // A fixed seed makes the shares repeatable. Over 1000 draws a share of 0.2 strays by about
    // 0.013, so 0.05 leaves ample room.
    Random::Shared().Seed(1);
    EXPECT_EQ(share(LevelType::Normal), 0);
    // A reference into the profile, so each change below counts at the next call of share.
    MissionEntry& tries = *Profile<PlayerBehaviorProfile>()->QueryMissionById(row.Id);
    tries.MissionFailedCount = 5;
    tries.FirstDateTimeMissionFailed = DateTime::UtcNow().AddSeconds(-24.5 * 3600);
    EXPECT_EQ(share(LevelType::Normal), 0);
    tries.MissionFailedCount = 7;
    EXPECT_NEAR(share(LevelType::Normal), 0.2, 0.05);
    EXPECT_EQ(share(LevelType::Activity), 0);
    tries.PropUsedCount = 1;
    tries.FirstDateTimeMissionFailed = DateTime::UtcNow().AddSeconds(-44.5 * 3600);
    EXPECT_NEAR(share(LevelType::Extra), 0.6, 0.05);
}

}  // namespace
}  // namespace Game
