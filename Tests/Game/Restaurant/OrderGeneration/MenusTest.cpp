// What guests really order in the game's own levels, however well somebody cooks.
#include <ranges>

#include "Game/Restaurant/Model/DishConfig.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/Places.h"
#include "Game/Restaurant/OrderGeneration/LevelControllerFactory.h"
#include "Tests/Game/RunningGame.h"

namespace Game {
namespace {

TEST(Menus, AreCookedWholeAtEachDifficulty) {
    RunningGame game;
    const auto& levels = Config<LevelConfig>();
    int seen = 0;
    for (int id = Levels::First; id != -1; id = levels.GetNextLevelId(id), ++seen) {
        const std::shared_ptr<const LevelEntry> level = levels.GetDeepCopy(id);
        const size_t menu = Config<DishConfig>().DishesForRegionAndLevel(level->Region, id).size();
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
            Random::Shared().Seed(1);
            for (int i = 0; i < 8; ++i) {
                const auto made = LevelControllerFactory::Create(level, control, isSimple, LevelType::Normal);
                for (auto order = made->GenerateFromOrders(); !order.empty(); order = made->GenerateFromOrders())
                    for (int dish : order) ++ordered[dish], ++dishes;
            }
            const int most = std::ranges::max(ordered | std::views::values);
            // Two dishes can't be equally frequent everywhere, and groups are weighed by their devices.
            const double share = menu == 2 || isSimple ? 0.7 : 0.6;
            EXPECT_LE(most, share * dishes) << id << " at " << control << (isSimple ? ", made easy" : "");
            EXPECT_GE(ordered.size(), std::min<size_t>(menu, 3)) << id << " at " << control;
        }
    }
    EXPECT_GT(seen, 200);
}

}  // namespace
}  // namespace Game
