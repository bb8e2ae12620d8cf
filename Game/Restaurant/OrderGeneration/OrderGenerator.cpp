/*
 * Draws dishes into a pool until there are enough of them or they bring enough money, shuffles the
 * pool and cuts it into orders. CreateOrdersWithOrder is given the number of dishes and also
 * adjusts their complexity; the methods that aim at money go through DrawDishes, which asks after
 * each dish whether the sum is reached. Split takes the order sizes from OrderNumAndQueue, so the
 * number of orders asked for is a wish that the pool may bend. The prices, complexities and
 * ingredients come from the configuration tables.
 */
#include "Game/Restaurant/OrderGeneration/OrderGenerator.h"

#include <algorithm>
#include <cmath>

#include "Engine/Core/Log.h"
#include "Engine/Data/Format.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Restaurant/Model/DishConfig.h"
#include "Game/Restaurant/Model/IngredientConfig.h"
#include "Game/Restaurant/Model/LevelConfig.h"

namespace Game {

namespace {

constexpr int LargestOrder = 3;
constexpr int ComboIncrements[] = {1, 2, 3, 4, 6, 8, 11};  // coins of the third dish in a row, the fourth …
constexpr int ShortestCombo = 3;
constexpr int ComboCoins[] = {10, 20, 30, 45, 60, 80};  // of combos of three dishes, of four …
constexpr float TipsShare = 0.3f;
constexpr float LeastComboPerDish = 2.5f;
constexpr int MostFreeDishes = 50;  // drawn one after the other: then no dish of the level has a price

int RoundedUp(float value) {
    return static_cast<int>(std::ceil(value));
}
// Cuts down to a multiple of five: 17.5 becomes 17 and then 15.
int Round5(float value) {
    return static_cast<int>(value) / 5 * 5;
}

}  // namespace

// Holds references to the controller and its entry, so both must outlive it. The seed reaches only
// the drawing of dishes; shuffles and order sizes use the shared random numbers.
SimpleDishOrderGenerator::SimpleDishOrderGenerator(const LevelController& controller, int seed)
    : _levelController(controller),
      _level(*controller.LevelEntry()),
      _weightedDishGenerator(_level, controller.EnableAllDishes, seed) {}

OrderList SimpleDishOrderGenerator::CreateFixedOrders() const {
    OrderList orders;
    for (const Order& order : _level.Orders.FixedOrders) orders.push_back(order.Dishes);
    return orders;
}

OrderList SimpleDishOrderGenerator::CreateOrdersWithOrder(int orderNum, int dishNum) {
    if (_level.HasFixedOrders()) return CreateFixedOrders();
    std::vector<int> pool;
    while (static_cast<int>(pool.size()) < dishNum) {
        int dish = _weightedDishGenerator.RandomDishWithWeights(pool);
        // Without a dish the loop could never fill the pool, so it stops and goes on with what it
        // has.
        if (!dish) {
            Log::Error(Format("Level {0} has no dishes: look at the MinLevel of those of restaurant {1}", _level.Id,
                              _level.Region));
            break;
        }
        pool.push_back(dish);
    }
    // FixComplexity may return without touching the pool, so it has to be mixed here already.
    OrderGeneratorUtility::Shuffle(pool);
    FixComplexity(_levelController.TargetComplexity, pool);
    return Split(std::move(pool), orderNum);
}

OrderList SimpleDishOrderGenerator::CreateOrdersWithMoneyAndDensity(int targetMoney, float targetDensity) {
    if (_level.HasFixedOrders()) return CreateFixedOrders();
    int coins = 0;
    // The sum may overshoot by part of the last dish: for 100 coins and dishes at 30, four are
    // drawn for 120. At a density of 2 they make two orders.
    std::vector<int> pool = DrawDishes([&] { return coins >= targetMoney; },
                                       [&](int dish) {
                                           int price = OrderGeneratorUtility::ExpectedDishPrice(_level.Id, dish);
                                           coins += price;
                                           return price;
                                       });
    int orders = RoundedUp(static_cast<float>(pool.size()) / targetDensity);
    return Split(std::move(pool), orders);
}

OrderList SimpleDishOrderGenerator::CreateOrdersWithComboMoneyCpdAndDensity(int targetComboMoney, float targetCpd,
                                                                            float targetDensity) {
    if (_level.HasFixedOrders()) return CreateFixedOrders();
    // The value is a divisor below, so 0 must not get through.
    if (targetCpd <= 0) {
        Log::Error(Format("Level {0} needs Limits.Combos above 0", _level.Id));
        targetCpd = LeastComboPerDish;
    }
    // A goal of 100 at 2.5 coins per dish needs 40 dishes, and at a density of 2 that is 20
    // orders.
    int dishes = RoundedUp(static_cast<float>(targetComboMoney) / targetCpd);
    return CreateOrdersWithOrder(RoundedUp(static_cast<float>(dishes) / targetDensity), dishes);
}

OrderList SimpleDishOrderGenerator::CreateOrdersWithCpdAndDensity(float targetCpd, int maxMoney, float targetDensity) {
    if (_level.HasFixedOrders()) return CreateFixedOrders();
    std::vector<int> pool = DishPoolForComboPerDish(targetCpd, maxMoney);
    int orders = RoundedUp(static_cast<float>(pool.size()) / targetDensity);
    return Split(std::move(pool), orders);
}

// Enough dishes that a player who makes combos, at the upgrades he has or at those he should have, earns the money.
std::vector<int> SimpleDishOrderGenerator::DishPoolForComboPerDish(float targetCpd, int maxMoney) {
    int count = 0;
    float expected = 0, real = 0;  // dishes and tips
    float expectedTotal = 0, realTotal = 0, realMaxTotal = 0;
    auto money = static_cast<float>(maxMoney);
    // Enough when the player's present prices with the planned combos reach the money. It is also
    // enough when two sums both do: the recommended prices with the planned combos, and the
    // present prices with the best possible combo.
    return DrawDishes([&] { return realTotal >= money || std::min(expectedTotal, realMaxTotal) >= money; },
                      [&](int dish) {
                          int expectedPrice = OrderGeneratorUtility::ExpectedDishPrice(_level.Id, dish);
                          int realPrice = Config<DishConfig>().GetDishPrice(dish);
                          int most = MaxComboWithDishNum(++count);
                          // Planned combo coins are cut to a multiple of five and can't exceed one
                          // unbroken combo. Seven dishes at 2.5 give 17.5, so 15, below the
                          // possible 16; three dishes give 5 but are held to 1.
                          auto combos =
                              static_cast<float>(std::min(Round5(static_cast<float>(count) * targetCpd), most));
                          expected += static_cast<float>(expectedPrice) * (1 + TipsShare);
                          real += static_cast<float>(realPrice) * (1 + TipsShare);
                          expectedTotal = expected + combos;
                          realTotal = real + combos;
                          realMaxTotal = real + static_cast<float>(most);
                          // The larger price is returned, so a dish counts as free only when it
                          // brings nothing at either set of upgrades.
                          return std::max(expectedPrice, realPrice);
                      });
}

// The callbacks work as a pair: addPrice must raise the sum that isEnough reads. If that is enough
// from the start, the pool stays empty.
std::vector<int> SimpleDishOrderGenerator::DrawDishes(const std::function<bool()>& isEnough,
                                                      const std::function<int(int dish)>& addPrice) {
    std::vector<int> pool;
    for (int free = 0; !isEnough();) {
        int dish = _weightedDishGenerator.RandomDishWithWeights(pool);
        // Counts dishes without a price in a row; one with a price starts it again at 0. The 51st
        // in a row ends the drawing and is not added. A dish of 0 never reaches addPrice.
        free = dish && addPrice(dish) > 0 ? 0 : free + 1;
        if (!dish || free > MostFreeDishes) {
            Log::Error(Format("Level {0} has no dishes that bring money, so its goal can't be reached", _level.Id));
            break;
        }
        pool.push_back(dish);
    }
    OrderGeneratorUtility::Shuffle(pool);
    return pool;
}

// First within the groups, then across them, until the average is on the other side of the target.
void SimpleDishOrderGenerator::FixComplexity(float target, std::vector<int>& pool) {
    if (target == 0 || pool.empty()) return;
    const auto& table = Config<DishConfig>();
    WeightedDishGenerator& dishes = _weightedDishGenerator;
    // Sums are compared instead of averages: four dishes with a target of 2 want a sum of 8, so a
    // sum of 5 has to rise.
    float sum = OrderGeneratorUtility::CalculateComplexityForDishPool(pool);
    float wanted = static_cast<float>(pool.size()) * target;
    bool rises = sum < wanted;
    auto isReached = [&] { return rises ? sum >= wanted : sum <= wanted; };
    auto replace = [&](int& dish, int other) {
        // The difference must be taken before the dish is overwritten, as it needs the old
        // complexity.
        sum += table.GetDishCmplx(other) - table.GetDishCmplx(dish);
        dish = other;
    };

    // Puts the dishes with the most room for change first: the simplest when the sum must rise,
    // the most complex when it must fall.
    if (!isReached())
        std::ranges::sort(pool, [&](int a, int b) {
            return rises ? table.GetDishCmplx(a) < table.GetDishCmplx(b)
                         : table.GetDishCmplx(a) > table.GetDishCmplx(b);
        });
    for (size_t i = 0; i < pool.size() && !isReached(); ++i)
        replace(pool[i], rises ? dishes.ReplaceWithComplexDishInSameDishGroup(pool[i])
                               : dishes.ReplaceWithSimpleDishInSameDishGroup(pool[i]));
    // Starts again from the front. If this pass runs out of dishes too, the pool stays short of
    // the target.
    for (size_t i = 0; i < pool.size() && !isReached(); ++i)
        replace(pool[i], rises ? dishes.ReplaceWithComplexDish(pool[i]) : dishes.ReplaceWithSimpleDish(pool[i]));
    // Split cuts the pool in sequence, so a sorted pool would gather similar dishes in the same
    // orders.
    OrderGeneratorUtility::Shuffle(pool);
}

OrderList SimpleDishOrderGenerator::Split(std::vector<int> pool, int orderNum) const {
    OrderList orders;
    auto next = pool.begin();
    // The sizes add up to the size of the pool, so next ends exactly at its end.
    for (int size : OrderNumAndQueue(static_cast<int>(pool.size()), orderNum)) {
        orders.emplace_back(next, next + size);
        next += size;
    }
    return orders;
}

std::vector<int> SimpleDishOrderGenerator::OrderNumAndQueue(int dishNum, int orderNum) {
    if (dishNum < 1) return {};
    // Whoever divides by a density close to three may ask for fewer orders than can hold the dishes.
    orderNum = std::clamp(orderNum, (dishNum + LargestOrder - 1) / LargestOrder, dishNum);
    int more = dishNum - orderNum;  // dishes beyond the first of each order
    // The lower bound keeps the number of single orders from going negative, the upper one that of
    // the twos. Ten dishes in six orders leave four more; with one three there are two twos and
    // three ones, 3 + 4 + 3 = 10.
    int threes = Random::Shared().Range(std::max(0, more - orderNum), more / 2 + 1);
    int twos = more - 2 * threes;
    std::vector<int> sizes(static_cast<size_t>(orderNum - twos - threes), 1);
    sizes.insert(sizes.end(), static_cast<size_t>(twos), 2);
    sizes.insert(sizes.end(), static_cast<size_t>(threes), 3);
    OrderGeneratorUtility::Shuffle(sizes);
    return sizes;
}

// Treats all dishes as one unbroken combo. Five dishes earn 1 + 2 + 3 = 6 coins, fewer than three
// earn 0, and from the ninth on each adds 11.
int SimpleDishOrderGenerator::MaxComboWithDishNum(int dishNum) {
    int coins = 0;
    for (int i = 0; i <= dishNum - ShortestCombo; ++i)
        coins += ComboIncrements[std::min<size_t>(static_cast<size_t>(i), std::size(ComboIncrements) - 1)];
    return coins;
}

// Finds the best way to divide the dishes into combos of at most maxCombo, where leftover dishes
// earn nothing. Seven dishes with combos up to four give 10 + 20 = 30. A maxCombo below 3 or above
// 8 lies outside ComboCoins and gives 0.
int SimpleDishOrderGenerator::MaxComboWithDishNum(int dishNum, int maxCombo) {
    int lengths = maxCombo - ShortestCombo + 1;
    if (dishNum < 1 || lengths < 1 || lengths > static_cast<int>(std::size(ComboCoins))) return 0;
    std::vector<int> most(static_cast<size_t>(dishNum) + 1);  // by how many dishes there are
    for (int i = 0; i < lengths; ++i) {
        auto length = static_cast<size_t>(ShortestCombo + i);
        // Going upwards lets a length be used more than once, since the smaller entries already
        // include it.
        for (size_t dishes = length; dishes < most.size(); ++dishes)
            most[dishes] = std::max(most[dishes], most[dishes - length] + ComboCoins[i]);
    }
    return most.back();
}

namespace OrderGeneratorUtility {

void Shuffle(std::vector<int>& list) {
    Random::Shared().Shuffle(list);
}

float CalculateComplexityForDishPool(const std::vector<int>& pool) {
    float sum = 0;
    for (int dish : pool) sum += Config<DishConfig>().GetDishCmplx(dish);
    return sum;
}

// The average per dish, not per order, so large orders weigh more; no dishes give 0 instead of a
// division by zero.
float CalculateComplexityForOrders(const OrderList& orders) {
    float sum = 0;
    size_t dishes = 0;
    for (const auto& order : orders) {
        sum += CalculateComplexityForDishPool(order);
        dishes += order.size();
    }
    return dishes > 0 ? sum / static_cast<float>(dishes) : 0;
}

// Adds up the ingredients at the upgrade recommended for the level, whatever the player owns.
// Ingredients without a row add nothing.
int ExpectedDishPrice(int levelId, int dishId) {
    int price = 0;
    for (int ingredient : Config<DishConfig>().GetIngredients(dishId))
        if (const IngredientEntry* row = Config<IngredientConfig>().QueryById(ingredient))
            price += AtLevel(row->Gold, row->GetRecommendedLevel(levelId));
    return price;
}

// The same sum with one food level for all ingredients.
int DishPriceByFoodLevel(int dishId, int foodLevel) {
    int price = 0;
    for (int ingredient : Config<DishConfig>().GetIngredients(dishId))
        if (const IngredientEntry* row = Config<IngredientConfig>().QueryById(ingredient))
            price += AtLevel(row->Gold, foodLevel);
    return price;
}

}  // namespace OrderGeneratorUtility
}  // namespace Game
