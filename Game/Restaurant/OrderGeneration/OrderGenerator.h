// Turns what a level aims at into the list of its orders: a pool of dishes of the right number, price and difficulty,
// split into orders of one to three. Levels with fixed orders get those.
#pragma once

#include <functional>
#include <vector>

#include "Engine/Core/Random.h"
#include "Game/Restaurant/Manager/LevelController.h"

namespace Game {

// Which dishes a level has, and how often each is drawn.
class WeightedDishGenerator {
public:
    WeightedDishGenerator(const LevelEntry& levelInfo, bool enableAllDishes, int seed);  // seed below 1: by the clock

    // Dishes; 0 when the level has none.
    int RandomDishWithWeights();
    int RandomDishWithWeights(const std::vector<int>& pool);  // keeps the pool balanced
    std::vector<int> DishGroupPoolWithWeights(int size);      // groups, each as often as its share, rounded up
    std::vector<int> DishPoolWithWeights(int size);           // dishes of groups drawn from such a pool

    // The same dish when there is nothing simpler, or more complex.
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
    float RawWeightOf(const LevelEntry& levelInfo, int groupId);
    const Group* GroupOf(int dish) const;
    template <class T>
    const T* Draw(const std::vector<T>& list);
    int DrawDishOf(const Group* group);
    int ReplaceByAnyGroup(int dish, int (*pick)(const Group& group), bool isMoreComplex);
    static int Simplest(const Group& group);
    static int MostComplex(const Group& group);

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
    OrderList Split(std::vector<int> pool, int orderNum) const;
    std::vector<int> DrawDishes(const std::function<bool()>& isEnough, const std::function<int(int dish)>& addPrice);
    std::vector<int> DishPoolForComboPerDish(float targetCpd, int maxMoney);
    void FixComplexity(float target, std::vector<int>& pool);

    const LevelController& _levelController;
    const LevelEntry& _level;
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
