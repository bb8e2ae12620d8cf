/*
 * Chooses prototypes for what lies on a plate and builds plates and the dishes shown in order
 * bubbles. Ingredients and cooking products share one search, which goes by linked id, slot and
 * dependencies; plates are chosen by dish group and dish. CreateOrder clones a frame, puts a
 * product holder into it, fills the holder with the dish's ingredients and then applies the layout
 * of the dish group. Dependencies compare levels with those of the current level's entities, so
 * that level must exist when they are checked.
 */
#include "Game/Restaurant/Manager/ProductManager.h"

#include <algorithm>

#include "Engine/Assets/AssetPackage.h"
#include "Engine/Canvas/CanvasRect.h"
#include "Engine/Data/Format.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Logging/Logger.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/DeviceConfig.h"
#include "Game/Restaurant/Model/DishConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Restaurant/RestaurantEntity/Model/ProductHolder.h"

namespace Game {

REGISTER_CLASS(ProductManager);

namespace {

constexpr int NoDevice = -1;

const AssetReader g_layouts(typeid(OrderLayout), [](const std::string& address, std::string bytes) {
    return std::static_pointer_cast<Asset>(DataObject::Read(bytes, address));
});

// The order of the prototypes decides: one without dependencies fits whatever the plate holds, so
// it hides later ones for the same id and slot. More specific prototypes must therefore come
// first. Empty handles are skipped.
template <class T>
Handle<T> FirstMatch(const std::vector<Handle<T>>& prototypes, int linkedId, int slotIndex, const std::vector<int>& ids,
                     int deviceId) {
    for (const Handle<T>& each : prototypes) {
        if (!each || each->LinkedId != linkedId) continue;
        // A DependIndex of 0 or less fits every slot. For slot 2, a prototype with 1 is passed
        // over, while one with 0 or 2 goes on to the dependency check.
        if (each->DependIndex > 0 && each->DependIndex != slotIndex) continue;
        if (ProductManager::CheckDependency(ids, deviceId, each->Dependencies)) return each;
    }
    return nullptr;
}

}  // namespace

Handle<ProductIngredient> ProductManager::GetIngredientTemplate(const std::vector<int>& ids, int ingredientId,
                                                                int slotIndex, int deviceId) const {
    return FirstMatch(IngredientEntities, ingredientId, slotIndex, ids, deviceId);
}

Handle<AbstractProductCooking> ProductManager::GetProductTemplate(const std::vector<int>& ids, int deviceId,
                                                                  int slotIndex) const {
    // The device serves twice here: as the id the prototype must be linked to and as an item its
    // dependencies may name.
    return FirstMatch(ProductEntities, deviceId, slotIndex, ids, deviceId);
}

Handle<UpgradablePlateEntity> ProductManager::GetPlateTemplate(int dishId, int dishGroup) const {
    std::vector<Handle<UpgradablePlateEntity>> plates;
    for (const auto& plate : PlateEntities)
        if (plate && plate->DishGroupId == dishGroup) plates.push_back(plate);
    // A group's only plate is taken without a look at its DishIds. As soon as a second plate joins
    // the group, each must list its dishes, or they get no plate.
    if (plates.size() == 1) return plates.front();
    for (const auto& plate : plates)
        if (std::ranges::count(plate->DishIds, dishId)) return plate;
    return nullptr;
}

bool ProductManager::CheckDependency(std::vector<int> ids, int deviceId, const std::vector<Dependency>& dependencies) {
    // The list is a copy, so the device can join it without changing what the caller's plate
    // holds.
    ids.push_back(deviceId);
    for (const Dependency& dependency : dependencies) {
        // A bubble stands on no device, so the device's level alone decides which look the player knows.
        bool onlyLevelCounts = deviceId == NoDevice && Config<DeviceConfig>().CheckIsDevice(dependency.Id);
        if (!onlyLevelCounts) {
            if (!std::ranges::count(ids, dependency.Id)) return false;
            if (dependency.IgnoreLevel) continue;
        }
        // Levels must be equal, not just reached: a dependency on level 2 fails at level 3.
        // IgnoreLevel skips this only for items that had to be in the list.
        if (Level()->GetEntityLevel(dependency.Id) != dependency.Level) return false;
    }
    return true;
}

Handle<ProductHolder> ProductManager::CreateProductHolder(int dishGroup, Handle<SceneObject> parent,
                                                          int slotIndex) const {
    Handle<SceneObject> plate = ProductHolder->Clone(parent);
    plate->SetLocalPosition({});
    plate->SetLocalRotation({});
    auto holder = plate->Get<Game::ProductHolder>();
    holder->Init(dishGroup, slotIndex);
    return holder;
}

Handle<SceneObject> ProductManager::CreateOrder(int dishId, int index, Handle<SceneObject> parent) const {
    Handle<SceneObject> frame = OrderNode->Clone(parent);
    const DishConfig& dishes = Config<DishConfig>();
    int group = dishes.GetDishGroup(dishId);
    // Each dish gets its own sorting order, so index 0 is drawn at 101 and index 2 at 103.
    if (auto sorting = frame->Get<SortingGroup>()) sorting->SortingOrder = NormalOrder + index;

    auto holder = CreateProductHolder(group, frame, 0);
    const std::vector<int>& ingredients = dishes.GetIngredients(dishId);
    holder->CheckAndCreatePlate(dishId);
    holder->AddIngredientsData(ingredients);
    holder->AddIngredients(ingredients, true, NoDevice);

    const OrderLayoutEntry* layout = OrderLayout ? OrderLayout->QueryById(group) : nullptr;
    if (!layout) {
        // The order still appears without a layout, but keeps the height, scale and position of
        // its prototypes.
        Logger::Error(Format("No order layout has an entry for dish group {0}", group));
        return frame;
    }
    if (auto rect = frame->Get<CanvasRect>()) rect->SetHeight(static_cast<float>(layout->Height));
    SceneObject& plate = holder->GetObject();
    plate.SetLocalScale(static_cast<float>(layout->Scale));
    // The offset is added to the position the plate already has instead of replacing it.
    plate.SetLocalPosition(plate.LocalPosition() + Vec3(layout->Offset));
    return frame;
}

void InitializeVisualsBelow(const SceneObject& root, int levelWithoutId) {
    for (const auto& visual : root.GetAllInChildren<UpgradableEntity>()) {
        int id = visual->LinkedId();
        // A linked id of 0 means that no entity sets the level, so the caller's value is used.
        visual->Initialize(id ? Level()->GetEntityLevel(id) : levelWithoutId);
    }
}

}  // namespace Game
