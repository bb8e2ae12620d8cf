/*
 * Keeps a plate's data and its pictures in two separate steps. Init loads the recipes of one dish
 * group, and each change through AddIngredient or AddIngredientsData is then matched against them
 * to set DishId. The pictures of ingredients, cooking food and plate are clones of templates from
 * the ProductManager, put under this object. Questions about cooking go to the product found among
 * the children, so the answer follows what hangs there and not the data.
 */
#include "Game/Restaurant/RestaurantEntity/Model/ProductHolder.h"

#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Utilities/ListExtensions.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Manager/ProductManager.h"
#include "Game/Restaurant/Model/DishConfig.h"
#include "Game/Restaurant/Model/DishGroupConfig.h"
#include "Game/Restaurant/RestaurantEntity/Base/ProductContainer.h"

namespace Game {

REGISTER_CLASS(ProductHolder);

void ProductHolder::Init(int dishGroupId, int indexOfContainer) {
    DishGroupId = dishGroupId;
    _indexOfContainer = indexOfContainer;
    Ingredients.clear();
    _productIngredients.clear();
    _dishGroups.clear();
    for (int dish : Config<DishGroupConfig>().QueryDishesById(dishGroupId))
        _dishGroups.emplace_back(dish, Config<DishConfig>().GetIngredients(dish));
}

void ProductHolder::Dispose() {
    for (const auto& timer : GetObject().GetAllInChildren<CookerTimer>()) timer->Dispose();
    GetObject().Destroy();
}

// Without a product the plate is not burnt, while the two questions below answer yes: an empty
// plate can be served and can take food.
bool ProductHolder::IsBurnt() const {
    auto product = GetObject().GetInChildren<AbstractProductCooking>();
    return product && product->IsBurnt();
}
bool ProductHolder::IsReadyToServe() const {
    auto product = GetObject().GetInChildren<AbstractProductCooking>();
    return !product || product->IsReadyToServe();
}
bool ProductHolder::IsAccepting() const {
    auto product = GetObject().GetInChildren<AbstractProductCooking>();
    return !product || product->IsAccepting();
}

void ProductHolder::AddIngredient(int ingredientId) {
    AddIngredientsData({ingredientId});
}
void ProductHolder::AddIngredientsData(const std::vector<int>& ids) {
    Ingredients.insert(Ingredients.end(), ids.begin(), ids.end());
    // Once for the whole batch, so no dish is set for a half-added list.
    UpdateDishId();
}

// Recipes that name an ingredient twice rely on the plain test: it counts once, and the number of ids does the rest.
void ProductHolder::UpdateDishId() {
    // Starts again from no dish, so one more ingredient can take a finished dish away. With the
    // recipes {1, 2} and {1, 2, 3}, the ids 1 and 2 give the first, a 3 then gives the second, and
    // a 4 leads back to -1. When several recipes fit, the first in the group's order wins.
    DishId = -1;
    for (const auto& [dish, recipe] : _dishGroups) {
        if (recipe.size() != Ingredients.size()) continue;
        if (!ListExtensions::IsContainsAll(Ingredients, recipe)) continue;
        DishId = dish;
        return;
    }
}

void ProductHolder::AddIngredients(const std::vector<int>& ids, bool isOrder, int linkedId) {
    for (int id : std::vector(ids)) {
        // The choice can depend on all that the plate holds, so ids already stored in Ingredients
        // count here. This method doesn't store them itself.
        auto prototype = Level()->ProductManager->GetIngredientTemplate(Ingredients, id, _indexOfContainer, linkedId);
        if (!prototype) continue;
        Handle<SceneObject> picture = prototype->GetObject().Clone(Owner());
        picture->SetLocalPosition({});
        auto ingredient = picture->Get<ProductIngredient>();
        ingredient->Initialize(isOrder, this);
        _productIngredients.push_back(ingredient);
        // The new picture is told of itself too, which lets it learn what was there before it. The
        // copy keeps the loop valid if a handler adds another picture.
        for (const auto& each : std::vector(_productIngredients))
            if (each) each->AddIngredient(ingredient->LinkedId);
    }
}

void ProductHolder::AddCooking(Handle<ProductContainer> container, int linkedId) {
    // The plate's own ids come first, then those of each target that has a plate: {1} with targets
    // holding {2, 3} and {4} asks for {1, 2, 3, 4}.
    std::vector<int> ids = Ingredients;
    if (container && container->TransferDependencies) {
        for (const auto& target : container->Targets()) {
            auto place = target.As<ProductContainer>();
            if (!place || !place->ProductHolder) continue;
            const std::vector<int>& there = place->ProductHolder->Ingredients;
            ids.insert(ids.end(), there.begin(), there.end());
        }
    }
    auto prototype = Level()->ProductManager->GetProductTemplate(ids, linkedId, _indexOfContainer);
    if (!prototype) return;
    Handle<SceneObject> food = prototype->GetObject().Clone(Owner());
    food->SetLocalPosition({});
    ProductCooking = food->Get<AbstractProductCooking>();
    ProductCooking->Initialize(container);
}

void ProductHolder::CheckAndCreatePlate(int dishId) {
    int group = Config<DishConfig>().GetDishGroup(dishId);
    auto prototype = Level()->ProductManager->GetPlateTemplate(dishId, group);
    if (!prototype) return;
    Handle<SceneObject> plate = prototype->GetObject().Clone(Owner());
    plate->SetLocalPosition({});
    auto visual = plate->Get<UpgradablePlateEntity>();
    visual->Initialize(Level()->GetEntityLevel(visual->LinkedId()));
}

void ProductHolder::InitIngredients(bool isOrder) {
    // With no holder, AddIngredient on these pictures returns at once, so they no longer react to
    // what comes later.
    for (const auto& ingredient : _productIngredients)
        if (ingredient) ingredient->Initialize(isOrder, nullptr);
}

bool ProductHolder::OnSingleTapped() {
    // The namespace is needed because the member ProductCooking hides the class of that name.
    auto product = GetObject().GetInChildren<Game::ProductCooking>();
    return product && product->FireTrigger(ProductTappedTrigger());
}

}  // namespace Game
