// A champion's levels ask for all three stars at once: a good cook must be able to get them.
#include "Engine/Core/Random.h"
#include "Game/Restaurant/UI/GameWin/GameWinWindow.h"
#include "Game/ServerEvent/ChampionRank/ChampionRankProfile.h"
#include "Game/WorldMap/CityProfile.h"
#include "Tests/Game/Restaurant/ScriptedPlayer.h"

namespace Game {
namespace {

// Whoever has come so far has bought most upgrades of these restaurants.
void TakeOver(ScriptedPlayer& cook, int lastWon) {
    // Given to BuyUpgrades anew for each restaurant, not shared among them.
    constexpr int Spent = 9000;
    Profile<RestaurantProfile>()->LevelId = lastWon;
    // The first level of a region stands for its restaurant. The city is opened and made the
    // current one before the cook buys, as BuyUpgrades is not told which city is meant.
    for (const LevelEntry& first : Config<LevelConfig>().AllEntries()) {
        if (first.RegionLvl != 1 || first.Id > lastWon) continue;
        Profile<CityProfile>()->OpenCity(first.CityId);
        Profile<RestaurantProfile>()->SetCurCityId(first.CityId);
        cook.BuyUpgrades(Spent, first.Id + 9);
    }
}

// The parameter is the last normal level that the player has won, which decides the restaurants
// that TakeOver equips.
class Rounds : public testing::TestWithParam<int> {};

TEST_P(Rounds, CanBeWonByAGoodCook) {
    // Three full rounds have to be won, with at most 8 tries for each level and not for the whole
    // course.
    constexpr int Tries = 8, Wins = 3 * ChampionRankProfile::LevelsInRound;
    ScriptedPlayer cook;
    Random::Shared().Seed(4);
    cook.TouchesPerMinute = 60;
    TakeOver(cook, GetParam());
    Handle<ChampionRankProfile> event = Profile<ChampionRankProfile>();
    std::string course;
    for (int tries = 0; event->PassedLevelCount() < Wins; ++tries) {
        ASSERT_LT(tries, Tries) << event->PassedLevelCount() + 1 << course;
        cook.Enter(event->GetLevelId(), LevelType::ChampionRank);
        // Up to 20 taps, half a second apart, until the level runs; a level that runs at once gets
        // none.
        for (int i = 0; i < 20 && cook.Level() && !cook.Level()->IsRunning(); ++i) {
            cook.Tap(cook.Phone.ScreenSize / 2);  // a card tells of special guests
            cook.Pass(0.5);
        }
        // Noted before playing, because a win changes the offered level. The text is shown when
        // the tries run out.
        course += Format(" {0}:{1}", event->OfferedLevel().LevelId, event->OfferedLevel().GoalValue);
        const int before = event->PassedLevelCount();
        cook.PlayOn(400);
        cook.Pass(1);
        // The loop's own increment turns -1 into 0, so the next level starts with its full number
        // of tries.
        if (event->PassedLevelCount() > before) tries = -1;
    }
    cook.Pass(8);
    auto won = Windows().FindUIView<GameWinWindow>();
    ASSERT_TRUE(won);
    EXPECT_EQ(won->Content()->Need("CompPanel/BtnReplay")->Text(), Format("Level {0}", Wins + 1)) << "where it leads";
}
INSTANTIATE_TEST_SUITE_P(After, Rounds, testing::Values(21002010, 21006005));

}  // namespace
}  // namespace Game
