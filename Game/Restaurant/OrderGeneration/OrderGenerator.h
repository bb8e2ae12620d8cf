// Turns what a level aims at into the list of its orders: a pool of dishes of the right number, price and difficulty,
// split into orders of one to three. Levels with fixed orders get those.
#pragma once

#include <map>
#include <vector>

#include "Engine/Core/Random.h"
#include "Game/Restaurant/Manager/LevelController.h"

namespace Game {

// Which dishes a level has, and how often each is drawn.
class WeightedDishGenerator {
public:
    WeightedDishGenerator(const LevelEntry& levelInfo, bool enableAllDishes, int seed);  // seed below 1: by the clock

    int RandomDishWithWeights();
    int RandomDishWithWeights(const std::vector<int>& pool);  // keeps the pool balanced
    int ReplaceWithSimpleDishInSameDishGroup(int dish) const;
    int ReplaceWithComplexDishInSameDishGroup(int dish) const;
    int ReplaceWithSimpleDish(int dish);
    int ReplaceWithComplexDish(int dish);

private:
    struct Dish {
        int Id;
        float Weight;
    };
    struct Group {
        int Id;
        float Weight;
        std::vector<Dish> Dishes;
    };
    Random _random;
    std::vector<Group> _groups;  // in the table's order, which decides ties
};

class SimpleDishOrderGenerator {
public:
    explicit SimpleDishOrderGenerator(const LevelController& controller, int seed = -1);

    OrderList CreateFixedOrders() const;
    OrderList CreateOrdersWithOrder(int orderNum, int dishNum);
    OrderList CreateOrdersWithDish(int orderNum, int dishNum) { return CreateOrdersWithOrder(orderNum, dishNum); }
    OrderList CreateOrdersWithMoneyAndDensity(int targetMoney, float targetDensity);
    OrderList CreateOrdersWithComboMoneyCpdAndDensity(int targetComboMoney, float targetCpd, float targetDensity);
    OrderList CreateOrdersWithCpdAndDensity(float targetCpd, int maxMoney, float targetDensity);

    static std::vector<int> OrderNumAndQueue(int dishNum, int orderNum);  // the sizes of the orders
    static int MaxComboWithDishNum(int dishNum);
    static int MaxComboWithDishNum(int dishNum, int maxCombo);

private:
    void FixComplexity(float target, std::vector<int>& pool);
    const LevelController& _levelController;
    WeightedDishGenerator _weightedDishGenerator;
};

namespace OrderGeneratorUtility {

void Shuffle(std::vector<int>& list);
float CalculateComplexityForDishPool(const std::vector<int>& pool);
float CalculateComplexityForOrders(const OrderList& orders);
int ExpectedDishPrice(int levelId, int dishId);
int DishPriceByFoodLevel(int dishId, int foodLevel);

}  // namespace OrderGeneratorUtility
}  // namespace Game
