// Everything that can lie on a plate in this restaurant, as prototypes: inactive objects that are cloned when needed.
// The first one that fits is taken.
#pragma once

#include <memory>
#include <vector>

#include "Game/Restaurant/Model/OrderLayout.h"
#include "Game/Restaurant/Model/UpgradableConfig.h"
#include "Game/Restaurant/RestaurantEntity/Model/Dependency.h"
#include "Game/Restaurant/RestaurantEntity/Model/ProductCooking.h"
#include "Game/Restaurant/RestaurantEntity/Model/ProductIngredient.h"
#include "Game/Restaurant/RestaurantEntity/UpgradableEntity.h"

namespace Game {

class ProductHolder;

class ProductManager : public Component {
public:
    static constexpr int NormalOrder = 101;  // sorting order of the first dish in a bubble

    std::vector<Handle<ProductIngredient>> IngredientEntities;
    std::vector<Handle<AbstractProductCooking>> ProductEntities;
    std::vector<Handle<UpgradablePlateEntity>> PlateEntities;
    Handle<SceneObject> ProductHolder;  // an empty plate
    Handle<SceneObject> OrderNode;      // the frame of a dish in a bubble
    std::shared_ptr<Game::OrderLayout> OrderLayout;

    void Initialize() {}  // the templates are all there is
    // What the plate holds already, and the device, -1 in a bubble.
    Handle<ProductIngredient> GetIngredientTemplate(const std::vector<int>& ids, int ingredientId, int slotIndex,
                                                    int deviceId) const;
    Handle<AbstractProductCooking> GetProductTemplate(const std::vector<int>& ids, int deviceId, int slotIndex) const;
    Handle<UpgradablePlateEntity> GetPlateTemplate(int dishId, int dishGroup) const;
    Handle<Game::ProductHolder> CreateProductHolder(int dishGroup, Handle<SceneObject> parent, int slotIndex) const;
    Handle<SceneObject> CreateOrder(int dishId, int index, Handle<SceneObject> parent) const;
    static bool CheckDependency(std::vector<int> ids, int deviceId, const std::vector<Dependency>& dependencies);

    CLASS(ProductManager, Component, IngredientEntities, ProductEntities, PlateEntities, ProductHolder, OrderNode,
          OrderLayout)
};

// Gives the looks of devices and ingredients below an object, active ones only, the level of what they show.
void InitializeVisualsBelow(const SceneObject& root, int levelWithoutId);

// The element for both levels: each level of the ingredient has three of the device.
template <class T>
T AtLevels(const std::vector<T>& list, int ingredientLevel, int deviceLevel) {
    return AtLevel(list, (ingredientLevel - 1) * 3 + deviceLevel);
}

}  // namespace Game
