/*
 * Hands out the orders of a level: first the planned ones in turn, then repeats drawn by chance
 * from the same plan. SetOrders keeps the plan twice: Generate uses up one list, while the other
 * stays whole for the repeats, the counts, the complexity and the cheapest price. The remaining
 * generators draw from the dishes of the region and level, and fall back to a wider choice when a
 * type has none.
 */
#include "Game/Restaurant/OrderGeneration/PlannedOrders.h"

#include <algorithm>
#include <numeric>

#include "Engine/Core/Log.h"
#include "Engine/Core/Random.h"
#include "Engine/Data/Format.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Restaurant/Model/DishConfig.h"
#include "Game/Restaurant/OrderGeneration/OrderGenerator.h"

namespace Game {

static constexpr int MostDraws = 49;

void PlannedOrders::SetOrders(OrderList orders) {
    _orders = orders;
    _originOrders = std::move(orders);
}

int PlannedOrders::DishNum() const {
    size_t dishes = 0;
    for (const auto& order : _originOrders) dishes += order.size();
    return static_cast<int>(dishes);
}

float PlannedOrders::Complexity() const {
    return OrderGeneratorUtility::CalculateComplexityForOrders(_originOrders);
}

std::vector<int> PlannedOrders::Generate() {
    return _orders.empty() ? GenerateRandomOrder() : GenerateFromOrders();
}

std::vector<int> PlannedOrders::GenerateFromOrders() {
    if (_orders.empty()) return {};
    std::vector<int> next = std::move(_orders.front());
    _orders.erase(_orders.begin());
    return next;
}

std::vector<int> PlannedOrders::GenerateRandomOrder() const {
    return _originOrders.empty() ? std::vector<int>() : Random::Shared().Pick(_originOrders);
}

// Draws again as long as the result is otherThan. The bound on the draws ends the search when that
// is the only dish there is. Then, as when there are no dishes, the answer is -1, which a caller
// must not take for a dish.
int PlannedOrders::GenerateRandomDish(int otherThan) {
    std::vector<int> dishes = Config<DishConfig>().DishesForRegionAndLevel(_region, _levelId);
    for (int draw = 0; draw < MostDraws && !dishes.empty(); ++draw)
        if (int dish = Random::Shared().Pick(dishes); dish != otherThan) return dish;
    Log::Error("GenerateRandomOrder TimeOut!!");
    return -1;
}

std::vector<int> PlannedOrders::GenerateOrderByType(int type, int count) {
    std::vector<int> dishes = Config<DishConfig>().DishesForRegionAndLevelByType(_region, _levelId, type);
    if (dishes.empty()) {
        Log::Error(Format("Want Get Type {0} Order Failed,Return Generate!", type));
        // This uses up the next planned order if one is left, and count has no effect on it.
        return Generate();
    }
    if (count == -1) count = Random::Shared().Range(1, 4);
    std::vector<int> order;
    for (int i = 0; i < count; ++i) order.push_back(Random::Shared().Pick(dishes));
    return order;
}

int PlannedOrders::GenerateDishByType(int type) {
    std::vector<int> dishes = Config<DishConfig>().DishesForRegionAndLevelByType(_region, _levelId, type);
    if (!dishes.empty()) return Random::Shared().Pick(dishes);
    Log::Error(Format("Want Get Type {0} Dish Failed,Return GenerateRandomDish!", type));
    return GenerateRandomDish(-1);
}

std::vector<int> PlannedOrders::GenerateOrderByTypes(const std::vector<int>& types) {
    std::vector<int> order;
    for (int type : types) order.push_back(GenerateDishByType(type));
    return order;
}

int PlannedOrders::GetPriceThatTheCheapestDish() const {
    std::vector<int> prices;
    for (const auto& order : _originOrders)
        for (int dish : order) prices.push_back(Config<DishConfig>().GetDishPrice(dish));
    return prices.empty() ? 0 : *std::min_element(prices.begin(), prices.end());
}

// Weights 1, 2 and 1 add up to 4. A draw of 2.5 leaves 1.5 after the first weight and -0.5 after
// the second, so that order has two dishes. No order gets more dishes than there are weights, and
// without weights the result is 0.
int PlannedOrders::GetDishNumByOrderNumAndDishesWight(int orderNum, const std::vector<int>& weights) {
    auto sum = static_cast<float>(std::accumulate(weights.begin(), weights.end(), 0));
    int dishes = 0;
    for (int order = 0; order < orderNum; ++order) {
        float left = Random::Shared().Range(0.0f, sum);
        for (int weight : weights) {
            ++dishes;
            left -= static_cast<float>(weight);
            if (left <= 0) break;
        }
    }
    return dishes;
}

}  // namespace Game
