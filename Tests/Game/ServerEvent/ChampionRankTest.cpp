// The levels that are made for champions.
#include "Engine/Core/Random.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/LevelRules.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/ServerEvent/ChampionRank/ChampionGuestConfig.h"
#include "Game/ServerEvent/ChampionRank/ChampionRankProfile.h"
#include "Tests/Game/ServerEvent/RankEvents.h"

namespace Game {
namespace {

// A small town made of table rows, with a running champion event. The three guests have weights of
// 33, 33 and 34, and the seed makes the choice of levels repeatable.
class Champions : public RankWorld {
protected:
    Champions() {
        Random::Shared().Seed(3);
        Use<ChampionGuestConfig>("490001 Goals=Gold,Dish\n    Guests\n        28103 33\n        28105 33\n        28101 34");
    }
    // In each restaurant a level for each rate.
    void Build(int restaurants, std::initializer_list<int> rates) {
        // Ids are built from region and number, so the second rate of region 2 becomes 21002002.
        // The total runs on across regions while the number starts again at 1.
        std::string rows;
        for (int region = 1, total = 0; region <= restaurants; ++region)
            for (int number = 1; int rate : rates)
                rows += Format("{0} CityId=34001 Region={1} RegionLvl={2} TotalLvl={3} FailureRate={4}\n"
                               "    Goal Gold 100,200,300\n",
                               21000000 + region * 1000 + number++, region, number, ++total, rate);
        Use<LevelConfig>(rows);
        // The last level built counts as won, so the whole table lies behind the player. The event
        // is announced after this, when table and progress are in place.
        Profile<RestaurantProfile>()->LevelId = 21000000 + restaurants * 1000 + static_cast<int>(rates.size());
        Announce(*Event());
    }
    static Handle<ChampionRankProfile> Event() { return Profile<ChampionRankProfile>(); }
    // The id is asked for first, though its value isn't used, so that a level has been chosen for
    // the present position before the entry is read.
    static std::shared_ptr<LevelEntry> Offered() {
        Event()->GetLevelId();
        return Event()->GetLevelEntry();
    }
    // Adds up flags, so the result is the number of limits, from 0 to 3.
    static int Limits(const LevelEntry& level) {
        return level.Limits.NoBurn + level.Limits.NoTrash + level.Limits.NoAwayVistors;
    }
};

TEST_F(Champions, ARoundGrowsHarderAndWandersThroughTheTown) {
    // The rate 34 and the first region are there to be passed over: offers must have at least 35
    // and come from region 2 or later.
    Build(5, {34, 35, 40, 52});
    int lastRegion = -1;
    for (int position = 1; position <= 10; ++position) {
        auto level = Offered();
        ASSERT_TRUE(level);
        EXPECT_EQ(level->Id, Event()->GetLevelId()) << "it waits for the player";
        EXPECT_NE(level->Region, lastRegion);
        EXPECT_GE(level->Region, 2);
        EXPECT_GE(level->FailureRate, 35);
        // The goals 100, 200 and 300 of the table become three times the highest, so one star
        // means all three.
        EXPECT_EQ(level->LevelGoalValue(), (std::vector{300, 300, 300}));
        EXPECT_EQ(level->LevelType, LevelType::ChampionRank);
        // A round has five positions: two without limits, one with two limits, one with three, and
        // a final that has special guests in place of limits.
        const bool isFinal = position % 5 == 0;
        EXPECT_EQ(Limits(*level), position % 5 == 3 ? 2 : position % 5 == 4 ? 3 : 0) << position;
        EXPECT_EQ(level->SpecialCusWeight.size(), isFinal ? 3u : 0u);
        EXPECT_EQ(level->SpecialCusProbability, isFinal ? 65 : 0);
        if (isFinal) EXPECT_EQ(level->FailureRate, 52) << "far above the round's first level";
        lastRegion = level->Region;
        Begin(LevelType::ChampionRank);
        Win(LevelType::ChampionRank);
        EXPECT_EQ(Event()->Score, position);
    }
    // The table still holds its own goals, so the offered entry has to be a changed copy.
    EXPECT_EQ(Config<LevelConfig>().AllEntries()[1].LevelGoalValue(), (std::vector{100, 200, 300}));
}

TEST_F(Champions, AHardRoundStaysHard) {
    // The rate 70 lies above the limit of 60 and must not be offered; in the final, which asks for
    // at least 55, that leaves 58.
    Build(4, {45, 50, 58, 70});
    for (int position = 1; position <= 15; ++position) {
        const int rate = Offered()->FailureRate;
        EXPECT_GE(rate, position % 5 == 0 ? 55 : 45) << position;
        EXPECT_LE(rate, 60);
        Win(LevelType::ChampionRank);
    }
}

TEST_F(Champions, SmallTownsStillHaveALevel) {
    // Too few levels for the usual rules: a single region, the same region twice running, or a
    // rate of 70. A level must be offered all the same.
    for (auto [restaurants, rate] : {std::pair{1, 35}, {2, 35}, {2, 50}, {3, 70}}) {
        Build(restaurants, {rate});
        // Each town gets an event id of its own, such as 145 and 155 for the first two, so that no
        // progress is carried over.
        Announce(*Event(), 100 + restaurants * 10 + rate);
        for (int position = 1; position <= 12; ++position) {
            ASSERT_TRUE(Offered()) << restaurants << rate << position;
            Win(LevelType::ChampionRank);
        }
    }
}

TEST_F(Champions, OnlyItsOwnWinsCount) {
    Build(3, {36, 40});
    const int offered = Event()->GetLevelId();
    Begin(LevelType::Normal);
    Win(LevelType::Normal);
    EXPECT_FALSE(Event()->CanAutoOpenMainWindow());
    // A start without a win after it. The score stays at 0 and the same level is offered again.
    Begin(LevelType::ChampionRank);  // and lost
    EXPECT_EQ(Event()->Score, 0);
    EXPECT_EQ(Event()->GetLevelId(), offered);
    EXPECT_TRUE(Event()->CanAutoOpenMainWindow()) << "the way back";
    Event()->SetShown();
    EXPECT_FALSE(Event()->CanAutoOpenMainWindow());

    Win(LevelType::ChampionRank);
    Win(LevelType::ChampionRank);
    const int next = Event()->GetLevelId();
    // The save is written before the restart. Build then sets up the table again and announces the
    // event under its usual id, 7, so the two wins and the offered level must come from the save;
    // id 8 is another event and starts from nothing.
    Frame::Step(0.02);
    GameSave::StoreCacheFile(true);
    Restart();
    Build(3, {36, 40});
    EXPECT_EQ(Event()->PassedLevelCount(), 2);
    EXPECT_EQ(Event()->GetLevelId(), next) << "also after the game was killed";
    Announce(*Event(), 8);
    EXPECT_EQ(Event()->PassedLevelCount(), 0);
    EXPECT_EQ(Event()->Score, 0);
    EXPECT_FALSE(RulesOf(LevelType::ChampionRank).IsOver(0));
    // Exactly as long as Announce lets the event run.
    PassTime(3 * 86400);
    EXPECT_TRUE(RulesOf(LevelType::ChampionRank).IsOver(0)) << "none begins any more";
}

}  // namespace
}  // namespace Game
