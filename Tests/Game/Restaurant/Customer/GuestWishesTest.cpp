// Guests who want a certain kind of dish, in the game's own kitchens.
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Restaurant/Customer/SpecialCustomers.h"
#include "Game/Restaurant/Model/CustomerConfig.h"
#include "Game/Restaurant/Model/DishConfig.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/Places.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Tests/Game/RunningGame.h"

namespace Game {
namespace {

// Goes through the levels that admit special guests and checks that their kitchens have a dish of
// each kind such a guest may ask for.
TEST(GuestWishes, ConcernWhatTheKitchenHas) {
    RunningGame game;
    std::map<int, std::vector<int>> wishes;
    auto wishesOf = [&](int guest) -> const std::vector<int>& {
        // An empty entry is made at first sight, so a guest without wishes is not loaded again.
        // References into a map stay valid while it grows, which lets this one be returned.
        auto [known, isNew] = wishes.try_emplace(guest);
        if (!isNew) return known->second;
        auto loading = AssetsManager::Instance().LoadAssetAsync<Template>(
            Format("SpecialCustomer/Prefabs/Customer/Customer_{0}", guest));
        // Gives loading at most 1000 steps of 0.01, or 10 seconds.
        for (int i = 0; i < 1000 && !loading.IsDone(); ++i) game.Pass(0.01);
        Handle<SceneObject> body = loading.await_resume()->Instantiate();
        if (auto courier = body->Get<DeliveryMan>()) known->second = courier->LastOrderTypes;
        if (auto choosy = body->Get<SpecifiedOrderTypeCustomer>()) known->second = {choosy->SpecifiedOrderType};
        return known->second;
    };
    const auto& levels = Config<LevelConfig>();
    for (int id = Levels::First; id != -1; id = levels.GetNextLevelId(id)) {
        const LevelEntry& level = *levels.QueryById(id);
        if (level.SpecialCusProbability <= 0) continue;
        // Guests come from two lists, the region's and the level's own; ordinary ones are dropped
        // below.
        std::vector<int> guests = Config<RestaurantConfig>().QueryCustomerByRegionId(level.Region);
        for (const CustomerWeight& each : level.SpecialCusWeight) guests.push_back(each.CustomerId);
        for (int guest : guests) {
            if (!Config<CustomerConfig>().IsSpecial(guest)) continue;
            for (int kind : wishesOf(guest))
                EXPECT_FALSE(Config<DishConfig>().DishesForRegionAndLevelByType(level.Region, id, kind).empty())
                    << guest << " wants kind " << kind << " in " << id;
        }
    }
    // Keeps the test from passing because hardly a special guest was found.
    EXPECT_GE(wishes.size(), 5u);
}

}  // namespace
}  // namespace Game
