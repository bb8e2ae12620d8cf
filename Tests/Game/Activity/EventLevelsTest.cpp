// Every level of every event can be won by somebody who has bought nothing for that kitchen.
#include "Engine/Core/Random.h"
#include "Game/Restaurant/Manager/DynamicDifficulty.h"
#include "Game/Restaurant/Model/ActivityLevelConfig.h"
#include "Tests/Game/Restaurant/ScriptedPlayer.h"

namespace Game {
namespace {

constexpr int Parts = 16;  // they run beside each other

bool Wins(int levelId, int region, uint64_t seed) {
    ScriptedPlayer cook;
    const auto& levels = Config<LevelConfig>();
    const int last = levels.GetMaxLevelIdByRegion(region);
    Profile<RestaurantProfile>()->LevelId = last > 0 ? last : levels.GetLevelIdByTotalLv(20);
    DynamicDifficulty::Instance().SetBasePoints(
        static_cast<float>(levels.GetTotalLvById(Profile<RestaurantProfile>()->LevelId)));
    Random::Shared().Seed(seed);
    cook.TouchesPerMinute = 60;
    cook.Enter(levelId, LevelType::Activity);
    for (int i = 0; i < 20 && cook.Level() && !cook.Level()->IsRunning(); ++i) {
        cook.Tap(cook.Phone.ScreenSize / 2);  // a card tells of special guests
        cook.Pass(0.5);
    }
    cook.PlayOn(400);
    if (!cook.Level()) return false;
    const LevelResult result = cook.Level()->Result();
    return result == LevelResult::TimeOverWin || result == LevelResult::CustomerOverWin;
}

class EventLevels : public testing::TestWithParam<int> {};

TEST_P(EventLevels, CanBeWonWithoutUpgrades) {
    std::vector<std::pair<int, int>> mine;  // with their restaurants
    {
        ScriptedPlayer reader;
        int number = 0;
        for (const ActivityLevelEntry& row : Config<ActivityLevelConfig>().AllEntries())
            if (number++ % Parts == GetParam()) mine.emplace_back(row.LevelEntry.Id, row.LevelEntry.Region);
    }
    EXPECT_FALSE(mine.empty());
    for (auto [level, region] : mine)
        EXPECT_TRUE(Wins(level, region, 1) || Wins(level, region, 2) || Wins(level, region, 3)) << level;
}
INSTANTIATE_TEST_SUITE_P(Of, EventLevels, testing::Range(0, Parts));

}  // namespace
}  // namespace Game
