#include "Game/Restaurant/Model/RestaurantProfile.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Game/Activity/ChristmasMap/ChristmasMapProfile.h"
#include "Game/BattlePass/BattlePassProfile.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Logging/Logger.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/DebugProfile.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/MainTown/BuildingProfile.h"
#include "Game/Restaurant/LevelMessages.h"
#include "Game/Restaurant/Model/ActivityLevelConfig.h"
#include "Game/Restaurant/Model/DeviceConfig.h"
#include "Game/Restaurant/Model/ExtraLevelConfig.h"
#include "Game/Restaurant/Model/IngredientConfig.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/WorldMap/CityConfig.h"
#include "Game/WorldMap/CityProfile.h"

namespace Game {

REGISTER_CLASS(RestaurantProfile);

namespace {

constexpr int FirstCity = 34001;
constexpr int HolidayMapCity = static_cast<int>(ActivityLevelType::Christmas);
constexpr int FirstEventCity = static_cast<int>(ActivityLevelType::MiniMap_1);
constexpr int LastTownRestaurant = 35900;  // events have the ids beyond
constexpr int FirstRestaurant = 35000;     // plus the region

const UpgradableEntry* RowOf(int entityId) {
    return PersistentObjectLocator::Get<GameConfig>().QueryById<UpgradableEntry>(entityId);
}

SlotType TypeOfEntity(int entityId) {
    return Config<DeviceConfig>().CheckIsDevice(entityId) ? SlotType::Device : SlotType::Ingredient;
}

}  // namespace

void RestaurantProfile::Store() {
    SaveToCache();
}

int RestaurantProfile::CurCityId() {
    if (_curCityId == 0) _curCityId = FirstCity;
    if (_curCityId == HolidayMapCity) _curCityId = Profile<ChristmasMapProfile>()->FromCityId;
    return _curCityId;
}

void RestaurantProfile::SetCurCityId(int cityId) {
    _curCityId = cityId;
    Store();
}

int RestaurantProfile::MaxPassRegionId() const {
    return Config<LevelConfig>().GetRegionById(LevelId);
}

int RestaurantProfile::MaxPassLvl() const {
    return Config<LevelConfig>().GetTotalLvById(LevelId);
}

int RestaurantProfile::MaxPassCityId() const {
    return Config<LevelConfig>().GetCityId(LevelId);
}

int RestaurantProfile::CurRegionId() const {
    if (LevelId < 1) return 1;
    const auto& levels = Config<LevelConfig>();
    int next = levels.GetNextLevelId(LevelId);
    return levels.GetRegionById(next == -1 ? LevelId : next);
}

int RestaurantProfile::GetNextLevelId(bool isForUnlock) {
    const auto& levels = Config<LevelConfig>();
    if (LevelId < 1) return levels.AllEntries().empty() ? -1 : levels.AllEntries().front().Id;
    int next = levels.GetNextLevelId(LevelId);
    if (isForUnlock) return next == -1 ? LevelId : next;
    if (next != -1 && levels.GetCityId(next) == CurCityId()) return next;
    const LevelEntry* last = levels.QueryById(LastLevelId);
    return last ? levels.GetMaxLevelIdByRegion(last->Region) : LevelId;
}

bool RestaurantProfile::IsPassedAllLevelByCity(int cityId) const {
    int last = Config<LevelConfig>().GetMaxLevelIdByCityId(cityId);
    return last != -1 && LevelId >= std::min(last, SharedConsts::UnlockedLevel);
}

bool RestaurantProfile::IsPassedAllLevelOnRegion(int region) const {
    int last = Config<LevelConfig>().GetMaxLevelIdByRegion(region);
    return last != -1 && LevelId >= last;
}

int RestaurantProfile::GetMaxPassedRegion() const {
    if (LevelId < 1) return 0;
    const auto& levels = Config<LevelConfig>();
    int region = levels.GetRegionById(LevelId);
    if (region < 1) return 0;
    return LevelId == levels.GetMaxLevelIdByRegion(region) ? region : region - 1;
}

bool RestaurantProfile::CheckRestaurantUnlock(int restaurantId) const {
    if (restaurantId > LastTownRestaurant) return true;
    const auto& restaurants = Config<RestaurantConfig>();
    return restaurants.CheckIsRestaurant(restaurantId) && restaurants.GetRegionId(restaurantId) <= GetMaxPassedRegion();
}

int RestaurantProfile::GetPassedMaxLevelIdByCity(int cityId) const {
    if (LevelId < 1) return 0;
    const auto& levels = Config<LevelConfig>();
    int city = levels.GetCityId(LevelId);
    if (cityId == city) return LevelId;
    return cityId < city ? levels.GetMaxLevelIdByCityId(cityId) : 0;
}

int RestaurantProfile::GetPassedMaxLvlByCity(int cityId) const {
    int level = GetPassedMaxLevelIdByCity(cityId);
    return level < 1 ? 0 : Config<LevelConfig>().GetCityLvlById(level);
}

void RestaurantProfile::SetLastLevelId(int lastLevelId) {
    LastLevelId = lastLevelId;
    Store();
}

std::shared_ptr<RestaurantEntry> RestaurantProfile::FindRestaurant(int regionId) const {
    return FindById(Restaurants, regionId);
}

std::shared_ptr<RestaurantEntry> RestaurantProfile::GetRestaurantEntryByRegionId(int id) {
    if (auto restaurant = FindRestaurant(id)) return restaurant;
    auto made = std::make_shared<RestaurantEntry>(id);
    Restaurants.push_back(made);
    Store();
    return made;
}

std::vector<std::shared_ptr<RestaurantEntry>> RestaurantProfile::RestaurantsOfCity(int cityId) const {
    std::vector<std::shared_ptr<RestaurantEntry>> found;
    for (const auto& restaurant : Restaurants)
        if (restaurant->CityId() == cityId) found.push_back(restaurant);
    return found;
}

void RestaurantProfile::UpdatePassedLevel(int levelUid, int levelScore, int levelRecord, int combo) {
    const auto& levels = Config<LevelConfig>();
    int region = levels.GetRegionById(levelUid);
    if (region == -1) return;
    auto restaurant = GetRestaurantEntryByRegionId(region);
    if (restaurant->UpdatePassedLevel(levels.GetRegionLvlById(levelUid), levelScore, levelRecord, combo)) {
        LevelId = std::max(LevelId, levelUid);
        if (levels.GetMaxLevelIdByCityId(levels.GetCityId(levelUid)) == LevelId)
            Profile<CityProfile>()->TryPreUnlockNextCity();
        Messages().DispatchMessage(MessageKey::RestaurantProfile_UpdatePassedLevel);
    }
    Store();
}

int RestaurantProfile::GetLevelScore(int levelUId) {
    const LevelEntry* level = Config<LevelConfig>().QueryById(levelUId);
    return level ? GetRestaurantEntryByRegionId(level->Region)->GetLevelScore(level->RegionLvl) : 0;
}

int RestaurantProfile::GetLevelGoal(int levelUId) {
    const LevelEntry* level = Config<LevelConfig>().QueryById(levelUId);
    return level ? GetRestaurantEntryByRegionId(level->Region)->GetLevelHistory(level->RegionLvl) : 0;
}

int RestaurantProfile::GetLevelCombo(int levelUId) {
    const LevelEntry* level = Config<LevelConfig>().QueryById(levelUId);
    return level ? GetRestaurantEntryByRegionId(level->Region)->GetLevelCombo(level->RegionLvl) : 0;
}

int RestaurantProfile::GetRestaurantsSumScore(int region) const {
    auto restaurant = FindRestaurant(region);
    return restaurant ? restaurant->GetSumScore() : 0;
}

int RestaurantProfile::GetPreSumStarByRegionId(int regionId) const {
    int stars = 0;
    for (const auto& restaurant : RestaurantsOfCity(Config<RestaurantConfig>().GetCityIdByRegionId(regionId)))
        if (restaurant->Id < regionId) stars += restaurant->GetSumScore();
    return stars;
}

int RestaurantProfile::GetSumStarByCityId(int cityId) const {
    int stars = 0;
    for (const auto& restaurant : RestaurantsOfCity(cityId)) stars += restaurant->GetSumScore();
    return stars;
}

int RestaurantProfile::GetSumStar() const {
    int stars = 0;
    for (const auto& restaurant : Restaurants) stars += restaurant->GetSumScore();
    return stars;
}

int RestaurantProfile::GetLackStarRegionId(int regionId) const {
    for (const auto& restaurant : RestaurantsOfCity(Config<RestaurantConfig>().GetCityIdByRegionId(regionId)))
        if (restaurant->Id < regionId && !restaurant->IsFullStar()) return restaurant->Id;
    return -1;
}

int RestaurantProfile::QueryKeyCountByRestaurantId(int restaurantId) {
    return QueryKeyCountByRegionId(Config<RestaurantConfig>().GetRegionId(restaurantId));
}

int RestaurantProfile::QueryKeyCountByCityId(int cityId) const {
    int keys = 0;
    for (const auto& restaurant : RestaurantsOfCity(cityId)) keys += restaurant->KeyCount();
    return keys;
}

int RestaurantProfile::GetLackKeyRegionId(int regionId, bool includingSelf) const {
    int last = -1;
    for (const auto& restaurant : RestaurantsOfCity(Config<RestaurantConfig>().GetCityIdByRegionId(regionId)))
        if (restaurant->Id < regionId + includingSelf && !restaurant->IsFullKey()) last = restaurant->Id;
    return last;
}

std::pair<int, int> RestaurantProfile::GetCanGetKeyLevelId(int regionId) const {
    for (const auto& restaurant : RestaurantsOfCity(Config<RestaurantConfig>().GetCityIdByRegionId(regionId)))
        if (!restaurant->IsFullKey()) return {restaurant->RestaurantId(), restaurant->GetCanGetKeyLevelId()};
    return {-1, -1};
}

int RestaurantProfile::GetShowComplateRestaurantId() {
    for (const auto& restaurant : RestaurantsOfCity(CurCityId())) {
        if (!std::exchange(restaurant->NeedShowComplateWindow, false)) continue;
        return restaurant->RestaurantId();
    }
    return -1;
}

int RestaurantProfile::GetExtraLevelOnRegion(int region) {
    auto restaurant = GetRestaurantEntryByRegionId(region);
    if (restaurant->ExtraLevelId <= 0) ReRandomExtraLevel(region);
    return restaurant->ExtraLevelId;
}

void RestaurantProfile::ReRandomExtraLevel(int region) {
    auto restaurant = GetRestaurantEntryByRegionId(region);
    const auto& levels = Config<ExtraLevelConfig>();
    restaurant->ExtraLevelId = DebugProfile::ExtraDontRandom
                                   ? levels.GetNextLevel(region, restaurant->ExtraLevelId)
                                   : levels.RandomLevelFromPool(region, restaurant->ExtraLevelId);
    Store();
}

void RestaurantProfile::OnExtraLevelWin(int region) {
    auto restaurant = GetRestaurantEntryByRegionId(region);
    if (++restaurant->VictoryTimes >= 2) {
        restaurant->CurDiffLimit = std::min(restaurant->CurDiffLimit + 1, SharedConsts::ExtraLimitDiff);
        restaurant->FailTimes = restaurant->VictoryTimes = 0;
    }
    Store();
}

void RestaurantProfile::OnExtraLevelFail(int region) {
    auto restaurant = GetRestaurantEntryByRegionId(region);
    if (++restaurant->FailTimes >= 3) {
        restaurant->CurDiffLimit = std::max(restaurant->CurDiffLimit - 1, 1);
        restaurant->FailTimes = restaurant->VictoryTimes = 0;
    }
    Store();
}

void RestaurantProfile::SetBalancePoints(double value) {
    BalancePoints = value;
    Store();
}

void RestaurantProfile::SetBasePoints(double value) {
    BasePoints = value;
    Store();
}

void RestaurantProfile::SetGameResult(bool state) {
    LastGameWin = state;
    Store();
}

std::shared_ptr<RestaurantEntry> RestaurantProfile::RestaurantOf(int entityId) {
    const UpgradableEntry* row = RowOf(entityId);
    return GetRestaurantEntryByRegionId(row ? row->Region : 0);
}

std::shared_ptr<UpgradableEntityEntry> RestaurantProfile::FindEntity(int entityId) const {
    const UpgradableEntry* row = RowOf(entityId);
    auto restaurant = row ? FindRestaurant(row->Region) : nullptr;
    if (!restaurant) return nullptr;
    return TypeOfEntity(entityId) == SlotType::Device ? restaurant->QueryDeviceEntity(entityId)
                                                      : restaurant->QueryIngredientEntity(entityId);
}

std::shared_ptr<UpgradableEntityEntry> RestaurantProfile::GetUpgradableEntryById(int uId) {
    // What no table has belongs to no restaurant, and its record would stay in the save for good.
    if (!RowOf(uId)) return std::make_shared<UpgradableEntityEntry>(uId);
    return RestaurantOf(uId)->GetOrCreateEntity(TypeOfEntity(uId), uId);
}

std::shared_ptr<UpgradableEntityEntry> RestaurantProfile::DebugGetUpgradableEntryById(int uId) {
    return RowOf(uId) ? GetUpgradableEntryById(uId) : nullptr;
}

bool RestaurantProfile::UpdateRestaurantEntity(int uId) {
    if (!RowOf(uId)) return false;
    bool hasRisen = RestaurantOf(uId)->UpdateEntity(TypeOfEntity(uId), uId);
    Store();
    return hasRisen;
}

bool RestaurantProfile::UpgradeEntityLevel(int uId) {
    return GetUpgradableEntryById(uId)->UpdateEntity();
}

int RestaurantProfile::GetWorkTableUpgradeGoldAndDiamond(int itemId, int level, int& costDiamond) const {
    const UpgradableEntry* row = RowOf(itemId);
    costDiamond = row ? AtLevel(row->UpgradeDiamond, level) : 0;
    return row ? AtLevel(row->UpgradeGold, level) : 0;
}

std::vector<int> RestaurantProfile::GetWorkTablesIdByRegion(SlotType type, int restaurantId) const {
    return type == SlotType::Device ? Config<DeviceConfig>().GetDevicesIdByRegion(restaurantId)
                                    : Config<IngredientConfig>().GetIngredientsIdByRegion(restaurantId);
}

std::string RestaurantProfile::GetWorkTableNameByRegionId(int itemId) const {
    const UpgradableEntry* row = RowOf(itemId);
    return row ? row->TextId : "";
}

bool RestaurantProfile::IsNewLockedItem(int itemId, int levelId, bool isInLevel) {
    const UpgradableEntry* row = RowOf(itemId);
    if (!row || (isInLevel && levelId != row->MinLevel)) return false;
    int first = row->CityId >= FirstEventCity ? Config<ActivityLevelConfig>().GetMinLevelIdByRegion(row->Region)
                                              : Config<LevelConfig>().GetMinLevelIdByRegion(row->Region);
    return row->MinLevel != first && RestaurantOf(itemId)->IsUnLockedItem(itemId, isInLevel);
}

void RestaurantProfile::AddUnLockedItem(int itemId, bool isInLevel) {
    RestaurantOf(itemId)->AddUnLockedItem(itemId, isInLevel);
    Store();
}

bool RestaurantProfile::CheckNeedPlayUpgradeAnimation(int entryId) const {
    auto entity = FindEntity(entryId);
    return entity && !entity->IsPlayedUpgradeAnimInLevel;
}

void RestaurantProfile::SetPlayedUpgradeEffectInRestaurant(int entryId) {
    if (auto entity = FindEntity(entryId)) entity->IsPlayedUpgradeAnimInLevel = true;
    Store();
}

bool RestaurantProfile::CheckNeedEnableTimer() {
    auto isDelivering = [](const auto& entity) { return entity->IsUpgrading; };
    auto restaurants = RestaurantsOfCity(CurCityId());
    return std::any_of(restaurants.begin(), restaurants.end(), [&](const auto& restaurant) {
        return std::any_of(restaurant->Devices.begin(), restaurant->Devices.end(), isDelivering) ||
               std::any_of(restaurant->Ingredients.begin(), restaurant->Ingredients.end(), isDelivering);
    });
}

RestaurantProfile::Entities RestaurantProfile::ArrivedIn(
    const std::vector<std::shared_ptr<RestaurantEntry>>& restaurants) {
    Entities arrived;
    for (const auto& restaurant : restaurants) {
        for (const Entities* entities : {&restaurant->Devices, &restaurant->Ingredients})
            std::copy_if(entities->begin(), entities->end(), std::back_inserter(arrived),
                         [](const auto& entity) { return entity->CheckCanReceive(); });
    }
    Store();
    return arrived;
}

RestaurantProfile::Entities RestaurantProfile::TryGetReceivingItemsByCurCityId() {
    return ArrivedIn(RestaurantsOfCity(CurCityId()));
}

RestaurantProfile::Entities RestaurantProfile::TryGetReceivingItemsByRegionId(int regionId) {
    auto restaurant = FindRestaurant(regionId);
    return restaurant ? ArrivedIn({restaurant}) : Entities();
}

void RestaurantProfile::UseInstantDeliveryProp(int propId, int count) {
    const ConsumablesEntry* prop = Config<ConsumablesConfig>().QueryById(propId);
    if (!prop || prop->Effect != EffectType::InstantDelivery) {
        Logger::Error(Format("[RestaurantProfile] {0} is no instant delivery", propId));
        return;
    }
    if (prop->DurationTime == -1)
        UnlimitedInstantDeliveryEventId = Profile<BattlePassProfile>()->EventId;
    else
        InstantDeliveryEndTime =
            std::max(InstantDeliveryEndTime, TimeKit::GetServerUnixTime()) + int64_t{count} * prop->DurationTime * 60;
    SetAllDevicesAndIngredientsInstantDelivery();
    Store();
}

bool RestaurantProfile::CheckIsUnlimitedInstantDelivery() const {
    if (UnlimitedInstantDeliveryEventId == 0) return false;
    Handle<BattlePassProfile> pass = Profile<BattlePassProfile>();
    return pass->CheckIsActiveStatus(true) && pass->EventId == UnlimitedInstantDeliveryEventId;
}

int64_t RestaurantProfile::GetInstantDeliveryRemainTime() const {
    if (CheckIsUnlimitedInstantDelivery())
        return static_cast<int64_t>(Profile<BattlePassProfile>()->GetEndRemainTime());
    return InstantDeliveryEndTime - TimeKit::GetServerUnixTime();
}

void RestaurantProfile::SetAllDevicesAndIngredientsInstantDelivery() {
    if (!CheckIsInstantDelivery()) return;
    for (const auto& restaurant : Restaurants) restaurant->SetAllInstantDelivery();
}

SlotType RestaurantProfile::GetLowestLevelTypeInRestaurant(int restaurantId) const {
    auto restaurant = FindRestaurant(restaurantId);
    if (!restaurant) return SlotType::Device;
    // One that has no record yet is still at level 1.
    auto lowest = [](const Entities& entities, const std::vector<int>& ids) {
        int level = 100;
        for (int id : ids) {
            auto entity = FindById(entities, id);
            if (!entity) return 1;
            if (!entity->IsMaxLevel()) level = std::min(level, entity->Level);
        }
        return level;
    };
    int device =
        lowest(restaurant->Devices, Config<DeviceConfig>().GetCanUpgradeDeviceIdsByRegion(restaurantId, LevelId));
    int ingredient = lowest(restaurant->Ingredients,
                            Config<IngredientConfig>().GetCanUpgradeIngredientIdsByRegion(restaurantId, LevelId));
    return ingredient < device ? SlotType::Ingredient : SlotType::Device;
}

bool RestaurantProfile::CheckIsAllMaxLevelInRestaurant(int restaurantId, bool isDevice) const {
    auto restaurant = FindRestaurant(restaurantId);
    if (!restaurant) return false;
    std::vector<int> ids = isDevice ? Config<DeviceConfig>().GetCanUpgradeDeviceIdsByRegion(restaurantId, -1)
                                    : Config<IngredientConfig>().GetCanUpgradeIngredientIdsByRegion(restaurantId, -1);
    return std::all_of(ids.begin(), ids.end(), [&](int id) {
        auto entity = isDevice ? restaurant->QueryDeviceEntity(id) : restaurant->QueryIngredientEntity(id);
        return entity && entity->IsMaxLevel();
    });
}

bool RestaurantProfile::CheckAnyDeviceOrIngredientCanUpgradeOnCity(int cityId, int currency) const {
    std::vector<int> regions = Config<CityConfig>().GetRestaurantById(cityId);
    return std::any_of(Restaurants.begin(), Restaurants.end(), [&](const auto& restaurant) {
        return std::find(regions.begin(), regions.end(), restaurant->Id) != regions.end() &&
               restaurant->CheckAnyEntryUpgradable(currency);
    });
}

bool RestaurantProfile::CheckAllEntityIsMax() const {
    auto areMax = [](const Entities& entities) {
        return std::all_of(entities.begin(), entities.end(), [](const auto& entity) { return entity->IsMaxLevel(); });
    };
    return std::all_of(Restaurants.begin(), Restaurants.end(), [&](const auto& restaurant) {
        return areMax(restaurant->Ingredients) || areMax(restaurant->Devices);
    });
}

void RestaurantProfile::FixErrorData() {
    bool hasChanged = std::erase(Restaurants, nullptr) > 0;
    for (const auto& restaurant : Restaurants) hasChanged |= FixRestaurant(*restaurant);
    for (int region : {1, 2, 3, 4}) FixLevelsBeyondContent(region);

    // This one was once sold beyond its highest level.
    if (auto entity = GetRestaurantEntryByRegionId(1)->QueryIngredientEntity(23000106);
        entity && entity->IsMaxLevel()) {
        entity->Level = entity->MaxLevel();
        entity->IsUpgrading = entity->IsNeedPlayUpgradeAnim = false;
        entity->IsPlayedUpgradeAnimInLevel = true;
        entity->LeftTime.clear();
    }
    if (hasChanged) Store();
}

// Things that have left their tables go, and lost scores come back.
bool RestaurantProfile::FixRestaurant(RestaurantEntry& restaurant) {
    const auto& devices = Config<DeviceConfig>();
    const auto& ingredients = Config<IngredientConfig>();
    size_t gone = std::erase(restaurant.LevelScores, nullptr);
    gone += std::erase_if(restaurant.Devices,
                          [&](const auto& entity) { return !entity || !devices.QueryById(entity->Id); });
    gone += std::erase_if(restaurant.Ingredients,
                          [&](const auto& entity) { return !entity || !ingredients.QueryById(entity->Id); });
    restaurant.CleanKeyCount();
    if (restaurant.PassedLv <= 0 || !restaurant.LevelScores.empty()) return gone > 0;
    restaurant.FixErrorData();
    return true;
}

void RestaurantProfile::FixLevelsBeyondContent(int region) {
    const auto& levels = Config<LevelConfig>();
    int count = levels.GetMaxRegionLvlByRegion(region);
    if (count == -1) return;
    auto restaurant = GetRestaurantEntryByRegionId(region);
    restaurant->PassedLv = std::min(restaurant->PassedLv, count);
    std::erase_if(restaurant->LevelScores, [=](const auto& score) { return score->Id > count; });

    int last = levels.GetMaxLevelIdByRegion(region), next = levels.GetMinLevelIdByRegion(region + 1);
    for (int* level : {&LevelId, &LastLevelId})
        if (*level > last && *level < next) *level = last;
}

bool RestaurantProfile::ClearInfo() {
    LastLevelId = LevelId = 0;
    ShowedFailReasons.clear();
    for (const auto& restaurant : Restaurants) restaurant->ClearInfo();
    Restaurants.clear();
    Store();
    return true;
}

void RestaurantProfile::ChangeLevelId(int newLevel) {
    int before = newLevel;
    for (const LevelEntry& level : Config<LevelConfig>().AllEntries()) {
        if (level.Flag == -1) continue;
        if (level.Id == newLevel) {
            newLevel = before;
            break;
        }
        before = level.Id;
    }
    LevelId = std::max(LevelId, newLevel);
    Store();
}

void RestaurantProfile::DebugPass(const std::vector<const LevelEntry*>& levels) {
    for (const LevelEntry* level : levels)
        GetRestaurantEntryByRegionId(level->Region)->UpdatePassedLevel(level->RegionLvl, 3, 0, 0);
}

void RestaurantProfile::DebugChangePassedLevel(int targetLevel) {
    const auto& all = Config<LevelConfig>().AllEntries();
    const LevelEntry* target = Config<LevelConfig>().QueryById(targetLevel);
    if (target && target->Flag == -1) target = nullptr;
    Logger::Error(Format("[DebugChangePassedLevel] {0} position {1}", targetLevel, target ? target - all.data() : -1));
    if (!target) return;
    LevelId = target == all.data() ? targetLevel : (target - 1)->Id;
    std::vector<const LevelEntry*> passed;
    for (const LevelEntry& level : all) {
        if (level.Flag != -1 && level.Id <= LevelId) passed.push_back(&level);
        if (level.Id <= targetLevel) Profile<BuildingProfile>()->DebugUnlock(FirstRestaurant + level.Region);
    }
    DebugPass(passed);
    Store();
}

void RestaurantProfile::DebugJumpCity(int targetCity) {
    int former = Config<CityConfig>().GetPreCityId(targetCity);
    LevelId = std::max(Config<LevelConfig>().GetMaxLevelIdByCityId(former), 0);
    std::vector<const LevelEntry*> passed;
    for (const LevelEntry& level : Config<LevelConfig>().AllEntries())
        if (level.Flag != -1 && level.CityId <= former) passed.push_back(&level);
    DebugPass(passed);
    for (int region : Config<CityConfig>().GetRestaurantById(targetCity))
        Profile<BuildingProfile>()->DebugUnlock(FirstRestaurant + region);
    for (int city = FirstCity; city < targetCity; ++city)
        Profile<CityProfile>()->GetCityEntityById(city)->State = CityState::Unlock;
    Store();
}

}  // namespace Game
