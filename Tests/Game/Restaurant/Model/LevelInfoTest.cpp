/*
 * Checks how the level to be played is chosen and what it then says about its limits, side goal
 * and event. The type picks the table and the id picks the row, so the type has to be set before
 * the id. Wave challenges skip the tables and hand over an entry of their own. When no entry is
 * found, the level is left empty and its questions still have answers.
 */
#include "Game/Restaurant/Model/LevelInfo.h"

#include "Game/Restaurant/Model/ActivityLevelConfig.h"
#include "Game/Restaurant/Model/ExtraLevelConfig.h"
#include "Tests/Game/Restaurant/Model/TableWorld.h"

namespace Game {
namespace {

class LevelToPlay : public TableWorld {
protected:
    LevelToPlay() {
        Start();
        Rows<LevelConfig>("21001001 CityId=34001");
        Rows<ExtraLevelConfig>("1\n    LevelEntry 21901001");
        Rows<ActivityLevelConfig>("1\n    LevelEntry 21801001 CityId=34909");
    }
    void Choose(LevelType type, int id) {
        // SetLevelId searches the table that belongs to the current type, so with the old type it
        // would look in the wrong one.
        Level.LevelType = type;
        Level.SetLevelId(id);
    }
    // A level of its own making, as wave challenges have them.
    void Choose(LevelEntry level) { Level.SetLevelEntry(std::make_shared<LevelEntry>(std::move(level))); }
    LevelInfo Level;
};

TEST_F(LevelToPlay, ComesFromTheTableOfItsType) {
    Choose(LevelType::Normal, 21001001);
    EXPECT_EQ(Level.LevelId(), 21001001);
    // The addresses differ, so changing the level being played leaves the table's row as it was.
    EXPECT_NE(Level.LevelEntry().get(), Config<LevelConfig>().QueryById(21001001)) << "a copy";
    Choose(LevelType::Extra, 21901001);
    EXPECT_EQ(Level.LevelId(), 21901001);
    Choose(LevelType::VorazFishing, 21801001);
    EXPECT_EQ(Level.LevelId(), 21801001);
    EXPECT_TRUE(Level.CheckIsMiniMap());
}

TEST_F(LevelToPlay, IsAskedForWhatTheLevelThatItIsLikeAsksFor) {
    Rows<LevelConfig>("21003005\n    Goal Dish 5,7,9\n    Limits Timer=80\n    Orders MinWait=30\n        DishGroupWeight\n            1 30");
    Rows<ActivityLevelConfig>("1 Like=21003005\n    LevelEntry 21803001 DiffControl=4");
    // Goal, limits and order times come from 21003005, the level named by Like. DiffControl stays
    // the level's own, and the dish weights are dropped.
    Choose(LevelType::VorazFishing, 21803001);
    EXPECT_EQ(Level.LevelId(), 21803001);
    EXPECT_EQ(Level.LevelEntry()->LevelGoalValue(), (std::vector{5, 7, 9}));
    EXPECT_TRUE(Level.LevelEntry()->HasTime());
    EXPECT_EQ(Level.LevelEntry()->Orders.MinWait, 30);
    EXPECT_TRUE(Level.LevelEntry()->Orders.DishGroupWeight.empty()) << "the whole menu";
    EXPECT_EQ(Level.LevelEntry()->DiffControl, 4);
}

TEST_F(LevelToPlay, IsNoneWhenItsTableLacksIt) {
    // A good level and a set flag come first, so that the failed choice has something to clear.
    // Otherwise the old level or its record could live on unnoticed.
    Choose(LevelType::Normal, 21001001);
    Level.LevelWorldBestRecord.IsInitData = true;
    Choose(LevelType::Normal, 7);
    EXPECT_EQ(Level.LevelEntry(), nullptr);
    EXPECT_EQ(Level.LevelController, nullptr);
    EXPECT_FALSE(Level.LevelWorldBestRecord.IsInitData);
    EXPECT_TRUE(Level.GenerateOrder().empty());
    EXPECT_EQ(Level.ActivityLevelType(), ActivityLevelType::None);
    // The id exists in the normal table, but this type doesn't search it, so the level stays empty
    // and its id reads 0.
    Choose(LevelType::DeliveryChallenge, 21001001);
    EXPECT_EQ(Level.LevelId(), 0) << "challenges make their own";
}

TEST_F(LevelToPlay, KnowsItsLimits) {
    LevelEntry level;
    Choose(level);
    EXPECT_EQ(Level.SideGoalType(), SideGoal::Customer);
    EXPECT_FALSE(Level.HaveLimitOrTimer());
    EXPECT_TRUE(Level.ExpenseSwitch());
    // Without a timer there is nothing to freeze, so the time freezer is left out. With a timer it
    // is allowed again.
    EXPECT_EQ(Level.GetPropExcludeTypes(), std::vector{EffectType::TimeFreezer});
    level.Limits.Timer = 120;
    level.Limits.NoBurn = level.Limits.NoTrash = true;
    level.ExpenseSwitch = -1;
    // The entry is passed by value, so the changes above count only once it is chosen again.
    Choose(level);
    EXPECT_EQ(Level.SideGoalType(), SideGoal::Time);
    // NoBurn and NoTrash make 2, and the timer isn't counted among them.
    EXPECT_EQ(Level.GetLimitCount(), 2);
    EXPECT_FALSE(Level.ExpenseSwitch());
    EXPECT_TRUE(Level.GetPropExcludeTypes().empty());
}

TEST_F(LevelToPlay, BelongsToAnEventByItsCity) {
    // Cities at both ends, 34901 and 34916, count as maps, 34917 is already outside, and 34908 is
    // an exception in between.
    for (auto [city, isMap] : {std::pair{34901, true}, {34908, false}, {34909, true}, {34916, true}, {34917, false}}) {
        LevelEntry level;
        level.CityId = city;
        Choose(level);
        EXPECT_EQ(Level.CheckIsMiniMap(), isMap) << city;
    }
}

}  // namespace
}  // namespace Game
