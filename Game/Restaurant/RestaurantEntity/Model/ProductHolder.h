// A plate: which ingredients are on it, which dish they make, and how that looks. The dishes in the customers' bubbles
// are plates too.
#pragma once

#include <utility>
#include <vector>

#include "Engine/Stage/Component.h"
#include "Game/Engine.h"

namespace Game {

class AbstractProductCooking;
class ProductContainer;
class ProductIngredient;

class ProductHolder : public Component {
public:
    std::vector<int> Ingredients;  // as they came, twice what came twice
    int DishId = -1;               // -1: they make no dish
    int DishGroupId = 0;
    Handle<AbstractProductCooking> ProductCooking;
    bool HaveDeductedPoint = false;      // a fault with this plate was charged …
    bool HaveShowDeductedPoint = false;  // … and shown

    void Init(int dishGroupId, int indexOfContainer);
    void Dispose();  // destroys its object

    bool IsFinishedDish() const { return DishId != -1; }
    bool IsSingleFood() const { return Ingredients.size() == 1; }
    bool IsBurnt() const;
    bool IsReadyToServe() const;  // true also when nothing cooks on it
    bool IsAccepting() const;
    bool IsOverFoodCount(int count) const { return static_cast<int>(Ingredients.size()) > count; }
    void SetDishId(int id) { DishId = id; }

    // What it holds …
    void AddIngredient(int ingredientId);
    void AddIngredientsData(const std::vector<int>& ids);
    // … and what it shows. linkedId is the device, -1 in a bubble.
    void AddIngredients(const std::vector<int>& ids, bool isOrder, int linkedId);
    void AddCooking(Handle<ProductContainer> container, int linkedId);
    void CheckAndCreatePlate(int dishId);
    void InitIngredients(bool isOrder);

    bool OnSingleTapped();  // what cooks on it may wait for a tap

private:
    void UpdateDishId();
    std::vector<std::pair<int, std::vector<int>>> _dishGroups;  // the recipes it may become, in the group's order
    int _indexOfContainer = 0;
    std::vector<Handle<ProductIngredient>> _productIngredients;

    CLASS(ProductHolder, Component)
};

}  // namespace Game
