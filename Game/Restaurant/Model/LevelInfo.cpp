/*
 * Holds the chosen level as a table row and as a controller that is built from that row for the
 * player's current difficulty. SetLevelId finds the row by the rules of the current LevelType and
 * hands it to SetLevelEntry, which replaces the controller, the number of customers and the world
 * record together. The type must therefore be set before the id; changing it later doesn't load
 * another row. Plain facts are read from the row, worked-out numbers and orders come from the
 * controller, and both have a fallback while no level is set.
 */
#include "Game/Restaurant/Model/LevelInfo.h"

#include <algorithm>

#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/DebugProfile.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Restaurant/Manager/DynamicDifficulty.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/OrderGeneration/LevelControllerFactory.h"

namespace Game {

REGISTER_CLASS(LevelInfo);

LevelInfo& ChosenLevel() {
    return PersistentObjectLocator::Get<LevelInfo>();
}

// Spares the getters a null check: without a level they read the defaults, such as region 0. The
// empty row is static because a reference is returned. A reference to a real row can dangle once
// SetLevelEntry replaces that row.
const LevelEntry& LevelInfo::Row() const {
    static const Game::LevelEntry none;
    return _levelEntry ? *_levelEntry : none;
}

int LevelInfo::LevelId() const {
    return Row().Id;
}
int LevelInfo::Region() const {
    return Row().Region;
}
int LevelInfo::Diff() const {
    return Row().Diff;
}
int LevelInfo::Lvl() const {
    return Row().CityLvl;
}
int LevelInfo::RegionLvl() const {
    return Row().RegionLvl;
}
int LevelInfo::FirstLimitType() const {
    return Row().GetFirstLimitType();
}
bool LevelInfo::ThiefEnabled() const {
    return Row().ThiefEnabled;
}
// The row's number is turned round: 0 becomes true. Without a level this is true as well, since 0
// is the default.
bool LevelInfo::ExpenseSwitch() const {
    return Row().ExpenseSwitch == 0;
}
bool LevelInfo::NearestSeat() const {
    return Row().NearestSeat;
}
float LevelInfo::WalkSpeed() const {
    return Row().WalkSpeed;
}
float LevelInfo::ThiefProbability() const {
    return Row().ThiefProbability;
}
const std::vector<LevelReward>& LevelInfo::Rewards() const {
    return Row().Rewards;
}
LevelGoal LevelInfo::LevelGoal() const {
    return Row().LevelGoal();
}
std::vector<int> LevelInfo::LevelGoalValue() const {
    return Row().LevelGoalValue();
}
bool LevelInfo::NoAwayVisitors() const {
    return Row().Limits.NoAwayVistors;
}
bool LevelInfo::NoTrash() const {
    return Row().Limits.NoTrash;
}
bool LevelInfo::NoBurn() const {
    return Row().Limits.NoBurn;
}

void LevelInfo::SetLevelId(int id) {
    // A type may have no FindLevel, as its rows are made by the caller. If the search yields null,
    // SetLevelEntry clears the level.
    if (auto find = Rules().FindLevel) return SetLevelEntry(find(id));
    Log::Error("Levels of the type " + EnumName(LevelType) + " are in no table; set the row itself");
    // Clears the former level, so that it isn't played on under the new type.
    SetLevelEntry(nullptr);
}

void LevelInfo::SetLevelEntry(std::shared_ptr<Game::LevelEntry> value) {
    _levelEntry = std::move(value);
    // Dropped before the test, so that a null row doesn't leave the controller of the former level
    // behind.
    LevelController = nullptr;
    if (_levelEntry) {
        auto& difficulty = DynamicDifficulty::Instance();
        float controlPoint = difficulty.ControlPoint();
        bool simpleMode = difficulty.CheckIfNeedSimpleMode(*_levelEntry, LevelType);
        LevelController = LevelControllerFactory::Create(_levelEntry, controlPoint, simpleMode, LevelType);
    }
    // Has to follow the creation of the controller, which it asks for the number of orders. It
    // runs without a level too and then resets the count.
    Initialize();
    LevelWorldBestRecord.Reset();
}

void LevelInfo::Initialize() {
    // Easy play in debugging wins over everything and gives 1, even without a level. Otherwise a
    // controller with 12 orders gives 12, and no controller gives 0.
    CustomerNum = DebugProfile::IsEasilyPlay ? 1 : LevelController ? LevelController->OrderNum() : 0;
}

// The rows of activity levels carry their activity in the CityId column.
ActivityLevelType LevelInfo::ActivityLevelType() const {
    return static_cast<Game::ActivityLevelType>(Row().CityId);
}

bool LevelInfo::CheckIsMiniMap() const {
    using enum Game::ActivityLevelType;
    Game::ActivityLevelType city = ActivityLevelType();
    // MiniMap_1 is tested by itself because it isn't part of the range. A value put between
    // MiniMap_2 and MiniMap_9 in the enum would count as a mini map too.
    return city == MiniMap_1 || (city >= MiniMap_2 && city <= MiniMap_9);
}

std::vector<EffectType> LevelInfo::GetPropExcludeTypes() const {
    // With a timer below 1 the customers are counted and there is no clock to freeze. A timer of
    // 90 excludes nothing.
    if (SideGoalType() == SideGoal::Customer) return {EffectType::TimeFreezer};
    return {};
}

std::vector<const ConsumablesEntry*> LevelInfo::GetBoosters() const {
    std::vector<EffectType> excluded = GetPropExcludeTypes();
    auto boosters = Config<ConsumablesConfig>().GetItemsByTypes(ConsumableType::RestaurantTool);
    std::erase_if(boosters, [&](const ConsumablesEntry* booster) {
        // Keeps one booster of each kind by dropping the higher levels of it.
        return booster->Lv > 1 || std::ranges::find(excluded, booster->Effect) != excluded.end();
    });
    // Stable, so boosters with the same MinLevel keep the order in which the config returned them.
    std::ranges::stable_sort(boosters, {}, &ConsumablesEntry::MinLevel);
    return boosters;
}

float LevelInfo::StartWaitTIme() const {
    return LevelController ? LevelController->StartWaitTime() : 0;
}
float LevelInfo::WaitTime() const {
    return LevelController ? LevelController->WaitTime : 0;
}
float LevelInfo::Spawn() const {
    return LevelController ? LevelController->Spawn : 0;
}
float LevelInfo::TipsRate() const {
    return LevelController ? LevelController->TipsRate : 0;
}
int LevelInfo::LimitTimer() const {
    // The controller's timer comes first, and only without a controller does the row's count.
    // SideGoalType and HaveLimitOrTimer build on this value, and through them the choice of
    // boosters.
    return LevelController ? LevelController->Timer() : Row().Limits.Timer;
}

std::vector<int> LevelInfo::GenerateOrder() {
    return LevelController ? LevelController->Generate() : std::vector<int>();
}

// Without a controller the answer is -1, as 0 or more could be taken for a dish.
int LevelInfo::GenerateRandomDish(int orderId) {
    return LevelController ? LevelController->GenerateRandomDish(orderId) : -1;
}

std::vector<int> LevelInfo::GenerateOrderByType(int type, int count) {
    return LevelController ? LevelController->GenerateOrderByType(type, count) : std::vector<int>();
}

std::vector<int> LevelInfo::GenerateOrderByTypes(const std::vector<int>& types) {
    return LevelController ? LevelController->GenerateOrderByTypes(types) : std::vector<int>();
}

int LevelInfo::GetCheapestDishPrice() const {
    return LevelController ? LevelController->GetPriceThatTheCheapestDish() : 0;
}

}  // namespace Game
