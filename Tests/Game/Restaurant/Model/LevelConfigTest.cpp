/*
 * Checks what the level table says about order, place, goals, limits and rewards. The fixture
 * writes two restaurants whose rows, ids and numbers don't run in step, so that a lookup shows
 * which of them it goes by. Table points at the shared rows, so the test that changes a level
 * works on a copy. Failed lookups return a fallback, and some also leave a line in the log, which
 * tests use to tell cases apart.
 */
#include "Game/Restaurant/Model/LevelConfig.h"

#include "Game/Common/Persistence/DebugProfile.h"
#include "Game/Common/Prop/Reward.h"
#include "Game/Restaurant/Model/ExclusivePropConfig.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Tests/Game/Restaurant/Model/TableWorld.h"

namespace Game {
namespace {

class Levels : public TableWorld {
protected:
    Levels() {
        Rows<CurrencyConfig>("1100200 Type=DecorateCoin");
        // Row 21001003 stands before 21001002, and RegionLvl is 9 there but only 2 for the higher
        // id 21001009. Rows with Flag=-1 are placeholders.
        Table = &Rows<LevelConfig>(R"(
each CityId=34001 Region=1
21001001 RegionLvl=1 CityLvl=1 TotalLvl=1 Goal=Gold
    Goal Value=100,200,300
    Rewards
        1100300,1101800 50,1
        1100300 70
21001003 RegionLvl=9 CityLvl=2 TotalLvl=2 Goal=Like
    Goal Value=10,0,0
    Limits NoBurn=yes NoTrash=yes Timer=60
21001002 Flag=-1 RegionLvl=3 CityLvl=3 TotalLvl=3 Goal=Like
21001009 RegionLvl=2 CityLvl=4 TotalLvl=4 Goal=Dish LevelMusic=Jazz
each CityId=34002 Region=2
21025070 Flag=-1
21025071 RegionLvl=1 CityLvl=1 TotalLvl=5
)");
    }
    const LevelConfig* Table;
};

TEST_F(Levels, FollowOneAnotherInTheTablesOrderUpToTheLastOneOnOffer) {
    // The next row counts, not the next number, so 21001003 follows although 21001002 has the
    // smaller id.
    EXPECT_EQ(Table->GetNextLevelId(21001001), 21001003);
    EXPECT_EQ(Table->GetNextLevelId(21001003), 21001009) << "placeholders are skipped";
    EXPECT_EQ(Table->GetNextLevelId(21001009), 21025060) << "the next one lies beyond the game's end";
    EXPECT_FALSE(Log.Has("GetNextLevelId"));
    // Both the last level and an unknown one give -1, and only the log tells them apart. The clean
    // log therefore has to be checked before the unknown id is asked for.
    EXPECT_EQ(Table->GetNextLevelId(21025071), -1);
    EXPECT_FALSE(Log.Has("GetNextLevelId")) << "the last one is no mistake";
    EXPECT_EQ(Table->GetNextLevelId(21025072), -1);
    EXPECT_TRUE(Log.Has("[GetNextLevelId] LevelID:21025072 is not exist!!!"));
}

TEST_F(Levels, AnswerByIdAndByPlace) {
    EXPECT_EQ(Table->GetCityLvlById(21001009), 4);
    EXPECT_EQ(Table->GetRegionById(21025071), 2);
    EXPECT_EQ(Table->GetLevelGoal(21001003), LevelGoal::Like);
    EXPECT_EQ(Table->GetLevelGoal(7), LevelGoal::Undefined);
    EXPECT_EQ(Table->GetLevelMusic(21001009), "Jazz");
    EXPECT_EQ(Table->GetLevelIdByTotalLv(4), 21001009);
    EXPECT_EQ(Table->GetGoalValues(1, 1), (std::vector{100, 200, 300}));
    // Without such a level the thresholds 1, 2, 3 come back instead of an empty list, so a caller
    // still has three values.
    EXPECT_EQ(Table->GetGoalValues(9, 1), (std::vector{1, 2, 3}));
    EXPECT_EQ(Table->GetCityId(7), -1);
    EXPECT_TRUE(Log.Has("[GetRegionById] LevelID:7 is not exist!!!"));
    EXPECT_EQ(Table->GetDeepCopy(7), nullptr);
}

TEST_F(Levels, OfARestaurantOrCityLeaveOutPlaceholders) {
    EXPECT_EQ(Table->GetLevelsByRegion(1).size(), 3u);
    EXPECT_EQ(Table->GetLevelsByLevelGoal(LevelGoal::Like).size(), 2u) << "by goal they count";
    EXPECT_EQ(Table->GetMaxLevelIdByRegion(1), 21001009);
    // The highest id in the region is 21001009, whose RegionLvl is 2, while 21001003 with its 9 is
    // passed over.
    EXPECT_EQ(Table->GetMaxRegionLvlByRegion(1), 2) << "the number of the highest id, not the highest number";
    EXPECT_EQ(Table->GetMinLevelIdByCityId(34002), 21025071);
    EXPECT_EQ(Table->GetMaxCityLvlByCityId(34001), 4);
    EXPECT_EQ(Table->GetMaxLevelIdByRegion(9), -1);
}

TEST_F(Levels, PayForNewStarsOnly) {
    // Turns the rewards into pairs of id and amount, so that whole lists can be compared, order
    // included.
    auto rewards = [&](int before, int now) {
        std::vector<std::pair<int, int>> list;
        for (const Reward& reward : Table->GetRewardById(21001001, before, now))
            list.emplace_back(reward.Id, reward.Amount);
        return list;
    };
    using List = std::vector<std::pair<int, int>>;
    // Each new star pays one 1100200. Amounts of the same id are merged: 50 for the first star and
    // 70 for the second make 120. The third star has no row of its own and adds only its coin.
    EXPECT_EQ(rewards(0, 3), (List{{1100200, 3}, {1100300, 120}, {1101800, 1}}));
    EXPECT_EQ(rewards(1, 2), (List{{1100200, 1}, {1100300, 70}}));
    EXPECT_TRUE(Table->GetRewardById(7, 0, 3).empty());
}

TEST_F(Levels, AreBuiltForTheLastOfThreeThresholdsElseForTheFirst) {
    // Each case gives the thresholds, the goal and the value for five stars. With 100,200,0 the
    // goal is 100, as the second threshold is never used. Asking for five stars reads the third
    // value, even if it is 0, and an empty list gives 1 for both.
    const std::tuple<std::vector<int>, int, int> cases[] = {
        {{100, 0, 0}, 100, 0}, {{100, 200, 300}, 300, 300}, {{100, 200, 0}, 100, 0}, {{}, 1, 1}};
    for (const auto& [values, goal, fiveStars] : cases) {
        LevelEntry level;
        level.Goal.Value = values;
        EXPECT_EQ(level.GetLevelGoal(), goal);
        EXPECT_EQ(level.GetGoalValue(5), fiveStars);
    }
    // The flag is static and would change the thresholds in later tests too, so it is set back
    // right after the two checks.
    DebugProfile::IsEasilyPlay = true;
    EXPECT_EQ(Table->QueryById(21001001)->LevelGoalValue(), (std::vector{1, 2, 3}));
    EXPECT_EQ(Table->QueryById(21001001)->GetLevelGoal(), 3);
    DebugProfile::IsEasilyPlay = false;
    EXPECT_EQ(Table->QueryById(21001003)->GetFirstLimitType(), 11);
    EXPECT_EQ(Table->QueryById(21001001)->GetFirstLimitType(), -1);
}

TEST_F(Levels, AreChangedAsCopies) {
    auto copy = Table->GetDeepCopy(21001001);
    copy->SetLevelGoalValue({5});
    // Clearing a nested list shows that the copy is deep: with shared rewards, the table itself
    // would lose the amount checked below.
    copy->Rewards[0].Ids.clear();
    EXPECT_EQ(Table->QueryById(21001001)->Goal.Value, (std::vector{100, 200, 300}));
    EXPECT_EQ(Table->GetLevelRewards(21001001)[0].AmountOf(1101800), 1);
}

TEST_F(Levels, OfChallengesHavePropsThatNoIdFinds) {
    const auto& props =
        Rows<ExclusivePropConfig>("21000001 EventId=480001 Type=PeaceOfMind Param1=5\nAddValue 2\nComboRate 1 1.5");
    // A prop is found by its kind and its event together, so the same kind under another event
    // gives null.
    EXPECT_EQ(props.QueryByName(ExclusiveProp::PeaceOfMind, 480001)->Param1, 5);
    EXPECT_EQ(props.QueryByName(ExclusiveProp::PeaceOfMind, 480002), nullptr);
    EXPECT_EQ(props.ComboRate.size(), 2u);
    EXPECT_EQ(PersistentObjectLocator::Get<GameConfig>().QueryById(21000001), nullptr);
}

}  // namespace
}  // namespace Game
