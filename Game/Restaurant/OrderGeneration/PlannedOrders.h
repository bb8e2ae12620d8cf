// What the guests of a level order: its planned orders one by one, then any of them again.
#pragma once

#include <vector>

#include "Game/Engine.h"

namespace Game {

using OrderList = std::vector<std::vector<int>>;  // the dishes of each order

class PlannedOrders {
public:
    PlannedOrders(int region, int levelId) : _region(region), _levelId(levelId) {}

    void SetOrders(OrderList orders);
    int OrderNum() const { return static_cast<int>(_originOrders.size()); }
    int DishNum() const;
    float Complexity() const;

    std::vector<int> Generate();            // the next order; later any one again
    std::vector<int> GenerateFromOrders();  // the next one; empty after the last
    std::vector<int> GenerateRandomOrder() const;
    int GenerateRandomDish(int otherThan);
    int GenerateDishByType(int type);
    std::vector<int> GenerateOrderByType(int type, int count);  // -1: one to three
    std::vector<int> GenerateOrderByTypes(const std::vector<int>& types);
    int GetPriceThatTheCheapestDish() const;
    // Draws the sizes of the orders: the first weight is that of orders with one dish.
    static int GetDishNumByOrderNumAndDishesWight(int orderNum, const std::vector<int>& weights);

private:
    int _region, _levelId;
    OrderList _orders, _originOrders;
};

}  // namespace Game
