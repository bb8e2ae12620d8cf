// Every level of every event and every bonus level can be won by somebody who has bought nothing for that kitchen.
#include "Engine/Core/Random.h"
#include "Game/Restaurant/Manager/DynamicDifficulty.h"
#include "Game/Restaurant/Model/ActivityLevelConfig.h"
#include "Game/Restaurant/Model/ExtraLevelConfig.h"
#include "Tests/Game/Restaurant/ScriptedPlayer.h"

namespace Game {
namespace {

constexpr int Parts = 16;  // they run beside each other

struct Place {
    int Level, Region;
    LevelType Type;
};

bool Wins(const Place& place, uint64_t seed) {
    ScriptedPlayer cook;
    const auto& levels = Config<LevelConfig>();
    const int last = levels.GetMaxLevelIdByRegion(place.Region);
    Profile<RestaurantProfile>()->LevelId = last > 0 ? last : levels.GetLevelIdByTotalLv(20);
    DynamicDifficulty::Instance().SetBasePoints(
        static_cast<float>(levels.GetTotalLvById(Profile<RestaurantProfile>()->LevelId)));
    Random::Shared().Seed(seed);
    cook.TouchesPerMinute = 60;
    cook.Enter(place.Level, place.Type);
    for (int i = 0; i < 20 && cook.Level() && !cook.Level()->IsRunning(); ++i) {
        cook.Tap(cook.Phone.ScreenSize / 2);  // a card tells of special guests
        cook.Pass(0.5);
    }
    cook.PlayOn(400);
    if (!cook.Level()) return false;
    const LevelResult result = cook.Level()->Result();
    return result == LevelResult::TimeOverWin || result == LevelResult::CustomerOverWin;
}

// Every sixteenth row.
template <class Table>
std::vector<Place> Share(int part) {
    ScriptedPlayer reader;
    std::vector<Place> mine;
    int number = 0;
    for (const auto& row : Config<Table>().AllEntries())
        if (number++ % Parts == part)
            mine.push_back({row.LevelEntry.Id, row.LevelEntry.Region, row.LevelEntry.LevelType});
    return mine;
}

class EventLevels : public testing::TestWithParam<int> {
protected:
    static void CanAllBeWon(const std::vector<Place>& places) {
        EXPECT_FALSE(places.empty());
        for (const Place& place : places)
            EXPECT_TRUE(Wins(place, 1) || Wins(place, 2) || Wins(place, 3)) << place.Level;
    }
};

TEST_P(EventLevels, CanBeWonWithoutUpgrades) {
    CanAllBeWon(Share<ActivityLevelConfig>(GetParam()));
}
TEST_P(EventLevels, OfABonusCanBeWonWithoutUpgrades) {
    CanAllBeWon(Share<ExtraLevelConfig>(GetParam()));
}
INSTANTIATE_TEST_SUITE_P(Of, EventLevels, testing::Range(0, Parts));

}  // namespace
}  // namespace Game
