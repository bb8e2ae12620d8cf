// What the level does for the kitchen: it sets up what stands on the work table, and answers its questions.
#include <algorithm>

#include "Engine/Core/Guard.h"
#include "Engine/Core/Random.h"
#include "Game/Achievement/AchievementsManager.h"
#include "Game/Activity/AmusementPark/Model/BuffType.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Restaurant/LevelMessages.h"
#include "Game/Restaurant/Manager/CustomerManager.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/DeviceConfig.h"
#include "Game/Restaurant/Model/IngredientConfig.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Restaurant/RestaurantEntity/Base/TargetGroups.h"
#include "Game/Restaurant/RestaurantEntity/Model/CookerTimer.h"
#include "Game/Restaurant/RestaurantEntity/Model/NoBurntPan.h"
#include "Game/Restaurant/RestaurantEntity/Model/ProductCooking.h"
#include "Game/Restaurant/RestaurantEntity/UpgradableEntity.h"
#include "Game/Restaurant/RestaurantEntity/UpgradeAnimationEntity.h"
#include "Game/Restaurant/UI/GameTarget/GameTargetHud.h"
#include "Game/Restaurant/UI/Pet/PetSkillMessages.h"

namespace Game {

// Inactive parts too. One that is broken doesn't keep the others from being set up.
template <class T, class SetUp>
static void ForEachPart(const SceneObject& workTable, SetUp setUp) {
    // The list is gathered before the first part is set up, so a part that is gone by the time its
    // turn comes is skipped.
    for (const Handle<T>& part : workTable.GetAllInChildren<T>(true))
        if (part) Guarded("setting up " + part->Name() + " on the work table", [&] { setUp(*part); });
}

// Sets up the parts in passes, by kind. The first two switch objects on or off by level, and the
// later ones look only at what is active after that, so the order matters. On the way it fills
// LockedItems and UpgradeItems, from which ShowUpgradeAnimation plays later. Both are cleared
// first, so that a second call doesn't list a part twice.
void LevelManager::InitWorkTable() {
    LockedItems.clear();
    UpgradeItems.clear();
    Handle<RestaurantProfile> progress = Profile<RestaurantProfile>();

    ForEachPart<UpgradableEntity>(*WorkTable, [&](UpgradableEntity& entity) {
        int id = entity.LinkedId();
        entity.SetActive(CheckEntityActivity(id));
        // A part with ForceInit is set up even while it is hidden; the others are left alone until
        // a level shows them.
        if (!entity.IsActiveAndEnabled() && !entity.ForceInit) return;
        if (progress->IsNewLockedItem(id, _levelInfo->LevelId(), true)) {
            LockedItems.push_back(&entity);
            // Noted as soon as it is listed, so that it doesn't count as new again the next time.
            progress->AddUnLockedItem(id, true);
        }
        entity.Initialize(GetEntityLevel(id));
    });
    ForEachPart<ContainerGroup>(*WorkTable, [&](ContainerGroup& device) {
        device.GetObject().SetActive(CheckEntityActivity(device.LinkedIdForUnLock()));
        if (device.IsActiveAndEnabled()) device.Init();
    });
    ForEachPart<ContainerPosition>(*WorkTable, [&](ContainerPosition& position) {
        if (position.IsActiveAndEnabled()) position.Init(GetEntityLevel(position.LinkedId));
    });
    ForEachPart<UpgradeAnimationEntity>(*WorkTable, [&](UpgradeAnimationEntity& upgrade) {
        if (!upgrade.IsActiveAndEnabled() || !progress->CheckNeedPlayUpgradeAnimation(upgrade.LinkedId)) return;
        UpgradeItems.push_back(&upgrade);
        upgrade.Initialize();
    });
    // Sent last, when all passes are through, so listeners find the table in its final state.
    Messages().DispatchMessage(MessageKey::LevelManager_InitWorkTable);
}

bool LevelManager::CheckEntityActivity(int linkId) const {
    if (Rules().HasAllDishes) return true;
    const auto* row = PersistentObjectLocator::Get<GameConfig>().QueryById<UpgradableEntry>(linkId);
    // A part without a row has no minimum level and is shown. With a MinLevel of 12 it is hidden
    // in level 11 and appears in level 12.
    return !row || _levelInfo->LevelId() >= row->MinLevel;
}

bool LevelManager::CheckNeedEmptyContainer(int, int ingredient) const {
    // The first argument plays no part; the ingredient's step alone decides.
    return Config<IngredientConfig>().GetStep(ingredient) == 1;
}

// The level comes from one of three places: the recommendation for this level, the highest level
// there is, or what the player has upgraded to.
int LevelManager::GetEntityLevel(int linkId) const {
    Handle<RestaurantProfile> progress = Profile<RestaurantProfile>();
    KitchenLevels kitchen = Rules().Kitchen;
    if (kitchen == KitchenLevels::Recommended) {
        std::vector<int> recommended = Config<DeviceConfig>().GetRecomLevels(linkId);
        for (int i = static_cast<int>(recommended.size()) - 1; i >= 0; --i)
            if (recommended[i] <= _levelInfo->LevelId()) return i + 2;
        // Below the first entry the part has its lowest level. Without any recommendation it goes
        // on to the next line and gets the highest.
        if (!recommended.empty()) return 1;
    }
    if (kitchen != KitchenLevels::OfPlayer) return progress->GetUpgradableEntryById(linkId)->MaxLevel();
    return progress->GetEntityLevel(linkId);
}

// Where a device is new and was upgraded too, the one follows the other.
Task<> LevelManager::ShowUpgradeAnimation() {
    // With nothing to show, the start isn't held up by the wait at the end.
    if (LockedItems.empty() && UpgradeItems.empty()) co_return;
    for (const Handle<UpgradeAnimationEntity>& upgrade : UpgradeItems) {
        auto unlocked = std::ranges::find_if(LockedItems, [&](const Handle<UpgradableEntity>& item) {
            return item && upgrade && item->LinkedId() == upgrade->LinkedId;
        });
        if (unlocked == LockedItems.end()) continue;
        // Copied before the erase, which makes the iterator unusable. Taking the item off the list
        // keeps the last loop from playing it a second time.
        Handle<UpgradableEntity> item = *unlocked;
        LockedItems.erase(unlocked);
        if (item->IsPlayUnLockAnimation)
            upgrade->AddCompleteAnimEvent(item.Life(), [item] { item->PlayUnLockAnimation(); });
    }
    // A loop of its own, so that every follow-up is attached before the first animation starts.
    // The animations are detached and run side by side.
    for (const Handle<UpgradeAnimationEntity>& upgrade : UpgradeItems) {
        if (!upgrade) continue;
        upgrade->PlayUpgradeAnimation().Detach();
        // Marked when it starts and not when it ends, so leaving early doesn't bring it back.
        Profile<RestaurantProfile>()->SetPlayedUpgradeEffectInRestaurant(upgrade->LinkedId);
    }
    if (!LockedItems.empty()) {
        for (const Handle<UpgradableEntity>& item : LockedItems)
            if (item) item->PlayUnLockAnimation();
        RecordUnlockUpgradableEntry();
    }
    // A fixed wait, which doesn't follow how long the animations really take.
    co_await Seconds(2);
}

void LevelManager::StartContainers() {
    for (const Handle<AbstractContainer>& container : WorkTable->GetAllInChildren<AbstractContainer>())
        if (container && container->IsActiveAndEnabled())
            Guarded("starting " + container->Name(), [&] { container->StartWork(); });
}

// The very first level of the game.
void LevelManager::SpecialOperation() {
    if (!Rules().FollowsTown || Config<LevelConfig>().GetTotalLvById(_levelInfo->LevelId()) != 1) return;
    RecordUnlockUpgradableEntry();
    auto& achievements = AchievementsManager::Instance();
    // Set only from 0, so a record that is already higher isn't lowered to 1.
    if (achievements.GetRecordNum(AchievementType::RestaurantKing) == 0)
        achievements.SetNum(AchievementType::RestaurantKing, 1);
}

void LevelManager::RecordUnlockUpgradableEntry() {
    // The higher of the two counts. In a replay of level 3 after level 20 was passed it stays at
    // 20; in the new level 21 it is already 21.
    int level = std::max(Profile<RestaurantProfile>()->MaxPassLevelId(), _levelInfo->LevelId());
    // The full count is set and not added to, so calling this several times does no harm to the
    // record.
    AchievementsManager::Instance().SetNum(
        AchievementType::DishesExpert,
        Config<IngredientConfig>().GetCountOfLessLevel(level) + Config<DeviceConfig>().GetCountOfLessLevel(level));
}

void LevelManager::RelieveLimit() {
    for (const Handle<CookerTimer>& timer : WorkTable->GetAllInChildren<CookerTimer>())
        if (timer->IsActiveAndEnabled()) timer->RelieveLimit();
}

void LevelManager::CheckCookingDevicesSpeedUp(Handle<SceneObject>, float count, float percentage) {
    std::vector<Handle<ProductCooking>> cooking = WorkTable->GetAllInChildren<ProductCooking>(true);
    // Leaves only what is cooking with a timer in view. Hidden parts were fetched too, so the
    // timer has to be checked for being active.
    std::erase_if(cooking, [](const Handle<ProductCooking>& product) {
        return product->CurrentState() != ProductState::Cooking || product->HideCookingTimerObj ||
               !product->CookingTimer || !product->CookingTimer->IsActiveAndEnabled();
    });
    Random::Shared().Shuffle(cooking);
    // Cutting a shuffled list picks at random without taking one twice. Of 5 dishes and a count of
    // 2, two are left; a count of 0 or less leaves none, and one above the size leaves all.
    if (count < static_cast<float>(cooking.size())) cooking.resize(static_cast<size_t>(std::max(0.0f, count)));
    for (const Handle<ProductCooking>& product : cooking) {
        // Runs when the listener calls it, so the product may be gone by then and is checked
        // again. A percentage of 50 gives a factor of 1.5.
        Callback speedUp = [product, percentage] {
            if (product) product->SpeedUp(1 + percentage / 100);
        };
        Messages().DispatchMessage(MessageKey::PetSkill_ShowPetSkillEffect, false, product->Owner(), speedUp);
    }
}

void LevelManager::ThrowProduct(Handle<ProductContainer> container) {
    // With the booster the product goes without the message for a double touch, and one use of the
    // booster is spent instead.
    if (_levelInfo->LevelBuffs.CheckBuffEnable(EffectType::NoThrowAway)) {
        ShowNoThrowAwayEffect(container->GetObject().Position()).Detach();
        container->RemoveProduct();
        _levelInfo->LevelBuffs.CostBuff(EffectType::NoThrowAway, true);
        return;
    }
    // Sent before the removal, so that listeners can still see what lies in the container.
    Messages().DispatchMessage(MessageKey::LevelManager_OnDoubleTouch, container->ProductHolder, 1, container->Owner());
    container->RemoveProduct();
}

// The place is taken by value, because this goes on after the caller has removed the product and
// returned.
Task<> LevelManager::ShowNoThrowAwayEffect(Vec3 place) {
    ConsumablesConfig::Rows boosters = Config<ConsumablesConfig>().GetItemsByTypes(EffectType::NoThrowAway);
    Handle<SceneObject> effect = co_await AssetsManager::Instance().LoadAndInstanceAsync(
        "Assets/Game/Effect/RestaurantEffect/prefab/Effect_UI_NoThrowAway.txt");
    if (!effect) co_return;
    effect->SetPosition(place);
    // Set before the animation is looked for, so the effect goes away even if it has no skeleton
    // to play.
    effect->DestroyAfter(1);
    if (auto skeleton = effect->GetInChildren<SkeletalAnimation>(); skeleton && !boosters.empty())
        skeleton->PlaySkeletonAnim("Show_" + std::to_string(boosters[0]->Id), false);
}

std::vector<Handle<ProductContainer>> LevelManager::GetAllFlashPotContainer() const {
    auto places = WorkTable->GetAllInChildren<ProductContainer>();
    std::erase_if(places, [](const auto& place) { return !place->IsEnabled() || !place->RespondFlashPot; });
    return places;
}

std::vector<Handle<ProductContainer>> LevelManager::GetAllBurntContainer() const {
    auto places = WorkTable->GetAllInChildren<ProductContainer>();
    std::erase_if(places, [](const auto& place) { return !place->IsEnabled() || !place->IsBurnt(); });
    return places;
}

std::vector<Handle<NoBurntPan>> LevelManager::GetAllNoBurntPan() const {
    return WorkTable->GetAllInChildren<NoBurntPan>(true);
}

bool LevelManager::CheckTimeScale(float& timeScale) {
    bool isDoneAtOnce = false;
    // The buff answers through both arguments: it may change the scale in place, and it tells
    // whether cooking is done at once, which is what this method returns.
    _levelInfo->LevelBuffs.CheckFlashPotEnable(timeScale, isDoneAtOnce);
    timeScale /= DeviceSpeedRate();
    if (float percentage = 0; CheckBaseDevicesSpeedUp(percentage)) timeScale += percentage / 100;
    return isDoneAtOnce;
}

bool LevelManager::CheckBaseDevicesSpeedUp(float& percentage) {
    return LevelStatistics->CheckBaseDevicesSpeedUp(percentage);
}

BuffType LevelManager::GetBuffTypeByEffectType(EffectType type) {
    // The two enums are matched by name and not by number, so an effect finds its buff only while
    // both are spelled alike. Renaming one of them alone turns the answer into None.
    return EnumValue<BuffType>(EnumName(type)).value_or(BuffType::None);
}

void LevelManager::DisableSeat(int index) {
    CustomerManager->DisableSeat(index);
}

void LevelManager::ForceChangePetLeftEnergy(int value) {
    TargetHud->ForceChangePetLeftEnergy(value);
}

}  // namespace Game
