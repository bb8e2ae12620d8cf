/*
 * Sets up the work table of a level and acts on many of its devices together. InitWorkTable
 * switches parts on or off, gives them their levels and fills two lists, of new and of upgraded
 * parts, which ShowUpgradeAnimation later plays out. The rules of the level decide what stands
 * there and how good it is. Messages from boosters and pets become calls on the fitting parts,
 * which are looked up in the scene afresh, so no list of devices has to be kept up to date.
 */
#include "Game/Restaurant/Manager/LevelKitchen.h"

#include <algorithm>

#include "Engine/Core/Guard.h"
#include "Engine/Core/Random.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/Deed.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/Prop/OneMoreTimeMessages.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/DeviceConfig.h"
#include "Game/Restaurant/Model/IngredientConfig.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Restaurant/RestaurantEntity/Base/TargetGroups.h"
#include "Game/Restaurant/RestaurantEntity/KitchenMessages.h"
#include "Game/Restaurant/RestaurantEntity/Model/CookerTimer.h"
#include "Game/Restaurant/RestaurantEntity/Model/NoBurntPan.h"
#include "Game/Restaurant/RestaurantEntity/Model/ProductCooking.h"
#include "Game/Restaurant/RestaurantEntity/Model/ProductHolder.h"
#include "Game/Restaurant/RestaurantEntity/UpgradableEntity.h"
#include "Game/Restaurant/RestaurantEntity/UpgradeAnimationEntity.h"
#include "Game/Restaurant/ThrownFoodMessages.h"
#include "Game/Restaurant/UI/Pet/PetSkillEffect.h"
#include "Game/Restaurant/UI/Pet/PetSkillMessages.h"

namespace Game {

// Inactive parts too. One that is broken doesn't keep the others from being set up.
template <class T, class SetUp>
static void ForEachPart(const SceneObject& workTable, SetUp setUp) {
    for (const Handle<T>& part : workTable.GetAllInChildren<T>(true))
        if (part) Guarded("setting up " + part->Name() + " on the work table", [&] { setUp(*part); });
}

SceneObject& LevelKitchen::Table() const {
    return *_level.WorkTable;
}

// Both lists start empty, so a second call doesn't show old parts again. The message at the end
// goes out only when the table is complete, and its listeners can rely on that.
void LevelKitchen::InitWorkTable() {
    _unlocked.clear();
    _upgraded.clear();
    Handle<RestaurantProfile> progress = Profile<RestaurantProfile>();

    ForEachPart<UpgradableEntity>(Table(), [&](UpgradableEntity& entity) {
        int id = entity.LinkedId();
        // Has to come before the next check, which reads the state set here. A part with ForceInit
        // is initialized even when it is switched off.
        entity.SetActive(CheckEntityActivity(id));
        if (!entity.IsActiveAndEnabled() && !entity.ForceInit) return;
        // A new part is noted in the progress now, not when its animation plays. The list keeps it
        // for ShowUpgradeAnimation.
        if (progress->IsNewLockedItem(id, _level.LevelInfo()->LevelId(), true)) {
            _unlocked.push_back(&entity);
            progress->AddUnLockedItem(id, true);
        }
        entity.Initialize(GetEntityLevel(id));
    });
    ForEachPart<ContainerGroup>(Table(), [&](ContainerGroup& device) {
        device.GetObject().SetActive(CheckEntityActivity(device.LinkedIdForUnLock()));
        if (device.IsActiveAndEnabled()) device.Init();
    });
    ForEachPart<ContainerPosition>(Table(), [&](ContainerPosition& position) {
        if (position.IsActiveAndEnabled()) position.Init(GetEntityLevel(position.LinkedId));
    });
    ForEachPart<UpgradeAnimationEntity>(Table(), [&](UpgradeAnimationEntity& upgrade) {
        // The upgrade is marked as played only in ShowUpgradeAnimation. If the level is left
        // before that, the mark isn't set.
        if (!upgrade.IsActiveAndEnabled() || !progress->CheckNeedPlayUpgradeAnimation(upgrade.LinkedId)) return;
        _upgraded.push_back(&upgrade);
        upgrade.Initialize();
    });
    Messages().DispatchMessage(MessageKey::LevelManager_InitWorkTable);
}

// A part without a row has no minimum level and is there from the start. With a MinLevel of 5 a
// part is missing in level 4 and present from level 5 on.
bool LevelKitchen::CheckEntityActivity(int linkId) const {
    if (_level.Rules().HasAllDishes) return true;
    const auto* row = PersistentObjectLocator::Get<GameConfig>().QueryById<UpgradableEntry>(linkId);
    return !row || _level.LevelInfo()->LevelId() >= row->MinLevel;
}

bool LevelKitchen::CheckNeedEmptyContainer(int ingredient) {
    return Config<IngredientConfig>().GetStep(ingredient) == 1;
}

int LevelKitchen::GetEntityLevel(int linkId) const {
    Handle<RestaurantProfile> progress = Profile<RestaurantProfile>();
    KitchenLevels kitchen = _level.Rules().Kitchen;
    if (kitchen == KitchenLevels::Recommended) {
        // Entry i is the first level for which device level i + 2 is recommended, so the search
        // runs from the back to find the highest that applies. With {10, 25}, level 30 gives 3,
        // level 12 gives 2, and level 5 matches nothing and gives 1.
        std::vector<int> recommended = Config<DeviceConfig>().GetRecomLevels(linkId);
        for (int i = static_cast<int>(recommended.size()) - 1; i >= 0; --i)
            if (recommended[i] <= _level.LevelInfo()->LevelId()) return i + 2;
        if (!recommended.empty()) return 1;
    }
    // Also reached with recommended levels when the list for this device is empty: it then gets
    // its maximum.
    if (kitchen != KitchenLevels::OfPlayer) return progress->GetUpgradableEntryById(linkId)->MaxLevel();
    return progress->GetEntityLevel(linkId);
}

// Where a device is new and was upgraded too, the one follows the other.
Task<> LevelKitchen::ShowUpgradeAnimation() {
    if (_unlocked.empty() && _upgraded.empty()) co_return;
    // Pairs the two lists by id. A part found in both leaves _unlocked, so the loop below doesn't
    // play its unlocking at the same time as the upgrade.
    for (const Handle<UpgradeAnimationEntity>& upgrade : _upgraded) {
        auto unlocked = std::ranges::find_if(_unlocked, [&](const Handle<UpgradableEntity>& item) {
            return item && upgrade && item->LinkedId() == upgrade->LinkedId;
        });
        if (unlocked == _unlocked.end()) continue;
        Handle<UpgradableEntity> item = *unlocked;
        _unlocked.erase(unlocked);
        // Hung on the upgrade's end and bound to the life of the item, so that it isn't called on
        // one that has been destroyed meanwhile.
        if (item->IsPlayUnLockAnimation)
            upgrade->AddCompleteAnimEvent(item.Life(), [item] { item->PlayUnLockAnimation(); });
    }
    for (const Handle<UpgradeAnimationEntity>& upgrade : _upgraded) {
        if (!upgrade) continue;
        upgrade->PlayUpgradeAnimation().Detach();
        Profile<RestaurantProfile>()->SetPlayedUpgradeEffectInRestaurant(upgrade->LinkedId);
    }
    if (!_unlocked.empty()) {
        for (const Handle<UpgradableEntity>& item : _unlocked)
            if (item) item->PlayUnLockAnimation();
        RecordUnlockUpgradableEntry();
    }
    // The animations above run on their own and aren't awaited; this fixed pause gives them their
    // time before the level goes on.
    co_await Seconds(2);
}

void LevelKitchen::StartContainers() {
    for (const Handle<AbstractContainer>& container : Table().GetAllInChildren<AbstractContainer>())
        if (container && container->IsActiveAndEnabled())
            Guarded("starting " + container->Name(), [&] { container->StartWork(); });
}

// Counts ingredients and devices up to the highest level reached. With 11 passed and 12 being
// played in the town, 12 counts, because its new dishes are already on the table.
void LevelKitchen::RecordUnlockUpgradableEntry() const {
    int level = Profile<RestaurantProfile>()->MaxPassLevelId();
    // Ids of other levels, such as an event's, lie beyond all of the towns'.
    if (_level.Rules().FollowsTown) level = std::max(level, _level.LevelInfo()->LevelId());
    Did(Deed::LearntDishes, {.Count = Config<IngredientConfig>().GetCountOfLessLevel(level) +
                                      Config<DeviceConfig>().GetCountOfLessLevel(level)});
}

void LevelKitchen::RegisterMessages() {
    Messages().RegisterMessage(MessageKey::ConsumablesData_OneMoreTime, this, &LevelKitchen::RelieveLimit);
    Messages().RegisterMessage(MessageKey::PetSkill_CookingDevicesSpeedUp, this,
                               &LevelKitchen::CheckCookingDevicesSpeedUp);
}

void LevelKitchen::RelieveLimit() {
    for (const Handle<CookerTimer>& timer : Table().GetAllInChildren<CookerTimer>())
        if (timer->IsActiveAndEnabled()) timer->RelieveLimit();
}

void LevelKitchen::CheckCookingDevicesSpeedUp(Handle<SceneObject>, float count, float percentage) {
    std::vector<Handle<ProductCooking>> cooking = Table().GetAllInChildren<ProductCooking>(true);
    // Only what is cooking right now under a visible, active timer can be sped up. Inactive
    // objects were collected too, so they have to be sorted out here.
    std::erase_if(cooking, [](const Handle<ProductCooking>& product) {
        return product->CurrentState() != ProductState::Cooking || product->HideCookingTimerObj ||
               !product->CookingTimer || !product->CookingTimer->IsActiveAndEnabled();
    });
    // Shuffled before it is cut, so that chance picks the devices. A count of 2.5 with four
    // cooking leaves 2; a count of 4 or more leaves all four. A negative count is raised to 0
    // before the cast, which would be undefined otherwise.
    Random::Shared().Shuffle(cooking);
    if (count < static_cast<float>(cooking.size())) cooking.resize(static_cast<size_t>(std::max(0.0f, count)));
    for (const Handle<ProductCooking>& product : cooking) {
        // Handed to the effect instead of being run here, so the product may be gone when it is
        // called; hence the check of the handle. A percentage of 50 gives a factor of 1.5.
        Callback speedUp = [product, percentage] {
            if (product) product->SpeedUp(1 + percentage / 100);
        };
        ShowPetSkillEffect(product->Owner(), speedUp);
    }
}

static Task<> ShowNoThrowAwayEffect(Vec3 place) {
    ConsumablesConfig::Rows boosters = Config<ConsumablesConfig>().GetItemsByTypes(EffectType::NoThrowAway);
    Handle<SceneObject> effect = co_await AssetsManager::Instance().LoadAndInstanceAsync(
        "Assets/Game/Effect/RestaurantEffect/prefab/Effect_UI_NoThrowAway.txt");
    // Loading takes time and may yield nothing. The throw itself doesn't wait for this effect, so
    // giving up here loses only the picture.
    if (!effect) co_return;
    effect->SetPosition(place);
    effect->DestroyAfter(1);
    if (auto skeleton = effect->GetInChildren<SkeletalAnimation>(); skeleton && !boosters.empty())
        skeleton->PlaySkeletonAnim("Show_" + std::to_string(boosters[0]->Id), false);
}

void LevelKitchen::ThrowProduct(Handle<ProductContainer> container) {
    // Food whose points were already deducted doesn't use up a booster. Other food is removed at
    // the booster's cost and without the message below, so listeners don't hear of a throw.
    const bool isPaidFor = container->ProductHolder && container->ProductHolder->HaveDeductedPoint;
    if (!isPaidFor && _level.LevelInfo()->LevelBuffs.CheckBuffEnable(EffectType::NoThrowAway)) {
        ShowNoThrowAwayEffect(container->GetObject().Position()).Detach();
        container->RemoveProduct();
        _level.LevelInfo()->LevelBuffs.CostBuff(EffectType::NoThrowAway, true);
        return;
    }
    // Sent before the removal, while the product still lies in the container that the message
    // refers to.
    Messages().DispatchMessage(MessageKey::LevelManager_OnDoubleTouch, container->ProductHolder, 1, container->Owner());
    container->RemoveProduct();
}

std::vector<Handle<ProductContainer>> LevelKitchen::GetAllFlashPotContainer() const {
    auto places = Table().GetAllInChildren<ProductContainer>();
    std::erase_if(places, [](const auto& place) { return !place->IsEnabled() || !place->RespondFlashPot; });
    return places;
}

std::vector<Handle<ProductContainer>> LevelKitchen::GetAllBurntContainer() const {
    auto places = Table().GetAllInChildren<ProductContainer>();
    std::erase_if(places, [](const auto& place) { return !place->IsEnabled() || !place->IsBurnt(); });
    return places;
}

// Includes pans that are switched off, unlike the two lists above, which leave out disabled
// places.
std::vector<Handle<NoBurntPan>> LevelKitchen::GetAllNoBurntPan() const {
    return Table().GetAllInChildren<NoBurntPan>(true);
}

// Changes the caller's value in a fixed order: the flash pot first, then the division, then the
// pet's share on top, which the division therefore doesn't touch. From 1, with no flash pot, a
// rate of 0.5 and 20 percent, it becomes 2 and then 2.2.
bool LevelKitchen::CheckTimeScale(float& timeScale) const {
    bool isDoneAtOnce = false;
    _level.LevelInfo()->LevelBuffs.CheckFlashPotEnable(timeScale, isDoneAtOnce);
    timeScale /= _level.LevelStatistics->DeviceSpeedRate;
    if (float percentage = 0; _level.CheckBaseDevicesSpeedUp(percentage)) timeScale += percentage / 100;
    return isDoneAtOnce;
}

}  // namespace Game
