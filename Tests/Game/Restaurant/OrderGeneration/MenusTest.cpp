// What guests really order in the game's own levels, however well somebody cooks.
#include <ranges>

#include "Game/Restaurant/Model/DishConfig.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/Places.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Restaurant/OrderGeneration/LevelControllerFactory.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Game/WorldMap/CityConfig.h"
#include "Tests/Game/RunningGame.h"

namespace Game {
namespace {

// Levels are followed along the chain of GetNextLevelId until it gives -1. For a checked level,
// the orders of eight runs are added up at each of six difficulties, so the limits apply to the
// sum and not to one lucky or unlucky run.
TEST(Menus, AreCookedWholeAtEachDifficulty) {
    RunningGame game;
    const auto& levels = Config<LevelConfig>();
    int seen = 0;
    for (int id = Levels::First; id != -1; id = levels.GetNextLevelId(id), ++seen) {
        const std::shared_ptr<const LevelEntry> level = levels.GetDeepCopy(id);
        const size_t menu = Config<DishConfig>().DishesForRegionAndLevel(level->Region, id).size();
        // A menu of one dish can't vary, and a level with its own DishGroupWeight has shares set
        // by hand, so the general limits would not fit either.
        const bool isMadeForOne = menu < 2 || !level->Orders.DishGroupWeight.empty();
        if (isMadeForOne) continue;
        struct Difficulty {
            float Control;
            bool IsSimple;
        };
        for (auto [control, isSimple] : {Difficulty{0, false}, Difficulty{0.25f, false}, Difficulty{0.5f, false},
                                         Difficulty{0.75f, false}, Difficulty{1, false}, Difficulty{0.5f, true}}) {
            std::map<int, int> ordered;
            int dishes = 0;
            // Seeding anew for each difficulty keeps a failure repeatable, whatever was cooked
            // before it.
            Random::Shared().Seed(1);
            for (int i = 0; i < 8; ++i) {
                const auto made = LevelControllerFactory::Create(level, control, isSimple, LevelType::Normal);
                // An empty order marks the end of a run, so the next run needs a new controller.
                for (auto order = made->GenerateFromOrders(); !order.empty(); order = made->GenerateFromOrders())
                    for (int dish : order) ++ordered[dish], ++dishes;
            }
            const int most = std::ranges::max(ordered | std::views::values);
            // Two dishes can't be equally frequent everywhere, and groups are weighed by their devices.
            const double share = menu == 2 || isSimple ? 0.7 : 0.6;
            EXPECT_LE(most, share * dishes) << id << " at " << control << (isSimple ? ", made easy" : "");
            // A menu of five must show at least three different dishes, a menu of two both of
            // them.
            EXPECT_GE(ordered.size(), std::min<size_t>(menu, 3)) << id << " at " << control;
        }
    }
    // Skipped levels count as well, since continue still runs the increment. A chain that broke
    // off early would otherwise pass unnoticed.
    EXPECT_GT(seen, 200);
}

// Whoever has won all levels before a restaurant has its keys, and nobody has them earlier.
TEST(Menus, TheLastKeyLiesOnTheLastLevelBeforeARestaurant) {
    RunningGame game;
    const auto& restaurants = Config<RestaurantConfig>();
    const auto& cities = Config<CityConfig>();
    int keys = 0, city = Cities::First, region = 0;
    for (int id = Levels::First; id != -1; id = Config<LevelConfig>().GetNextLevelId(id)) {
        const LevelEntry& level = *Config<LevelConfig>().QueryById(id);
        // The comparison comes before this level's own reward is added, so only keys from earlier
        // levels count. A new town starts again at zero, but a new restaurant in the same town
        // doesn't: its price is compared with all keys won since the town began.
        if (level.CityId != city) {
            EXPECT_EQ(cities.QueryById(level.CityId)->UnLockKey, keys) << "town " << level.CityId;
            city = level.CityId;
            keys = 0;
        } else if (level.Region != region && region) {
            EXPECT_EQ(restaurants.GetUnLockKeyByRegionId(level.Region), keys) << "restaurant " << level.Region;
        }
        region = level.Region;
        ASSERT_FALSE(level.Rewards.empty()) << id;
        keys += level.Rewards[0].AmountOf(CurrencyConfig::RestaurantKey);
        // Only the first reward is added to the keys, so one hidden in a later reward would be
        // missing from the sum.
        for (size_t star = 1; star < level.Rewards.size(); ++star)
            EXPECT_EQ(level.Rewards[star].AmountOf(CurrencyConfig::RestaurantKey), 0) << id;
    }
}

}  // namespace
}  // namespace Game
