/*
 * Fills in a LevelController step by step: tips rate and density first, then the number of orders
 * and the spawn time, and finally the orders from a SimpleDishOrderGenerator. Create picks one
 * recipe of Preset, by the wave rules of the level type or else by the goal. Goals counted in
 * coins have their orders made first and take the totals from them, while the others mostly fix
 * the number of orders beforehand. The steps share the controller itself, so a field must be set
 * before a later step or the generator reads it.
 */
#include "Game/Restaurant/OrderGeneration/LevelControllerFactory.h"

#include <cmath>

#include "Engine/Core/Log.h"
#include "Engine/Data/Format.h"
#include "Game/Activity/AmusementPark/Model/AmusementParkConfig.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Restaurant/Manager/AmusementParkManager.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/LevelRules.h"
#include "Game/Restaurant/OrderGeneration/OrderGenerator.h"

namespace Game {

namespace {

int Nearest(float value) {
    return static_cast<int>(std::nearbyint(value));  // halves to the even neighbour
}
int RoundedUp(float value) {
    return static_cast<int>(std::ceil(value));
}

// Works out the numbers of one level, in an order that matters: each may build on those before it.
class Preset {
public:
    // Keeps references to the controller and its entry, so the controller must outlive the preset.
    // A spawn range counts only when both of its ends are set.
    explicit Preset(LevelController& level)
        : _level(level),
          _row(*level.LevelEntry()),
          _control(level.ControlPoint()),
          _seconds(static_cast<float>(_row.Limits.Timer)) {
        _isTimed = _row.HasTime();
        _hasSpawnRange = _row.Orders.MinSpawn != 0 && _row.Orders.MaxSpawn != 0;
    }

    void ForMoney() {
        Name("MoneyTime", "Money");
        _level.TipsRate = _isTimed ? _level.CalculateTips(1 - _control) : EasyTips();
        _level.TargetDensity = _level.CalculateDensity(_control, false);
        int costs = _row.Limits.Costs;
        // A cost limit of 1 or more replaces the goal as the amount of money to generate.
        // Otherwise the coins expected from combos are taken off the goal, as dishes need not
        // bring them.
        ForCoins(costs >= 1 ? costs : _row.GetGoalValue(2) - _level.TargetCombo);
    }

    // So much money that the tips on it reach the goal.
    void ForTips() {
        Name("Tips", "Tips");
        _level.TipsRate = EasyTips();
        _level.TargetDensity = _level.CalculateDensity(_control, false);
        float expected = _level.CalculateTipsExpectWithControlPoint(1 - _control);
        // Works back from the tips to the dish money: a goal of 60 with a rate of 0.25 and an
        // expectation of 1.5 needs 60 / 0.25 / 1.5 = 160 coins.
        ForCoins(RoundedUp(static_cast<float>(_level.GoalValue()) / _level.TipsRate / expected));
    }

    void ForComboMoney() {
        Name("ComboMoneyTime", "ComboMoney");
        _level.TipsRate = _level.CalculateTips(1 - _control);
        _level.TargetDensity = _level.CalculateDensity(_control, false);
        SpreadOut(Generator().CreateOrdersWithComboMoneyCpdAndDensity(_level.GoalValue(), _level.TargetComboPerDish,
                                                                      _level.TargetDensity));
    }

    void ForLike() {
        Name("LikeTime", "GoalLike");
        BeginWithOrders();
        // With a time limit and a spawn range, the goal only sets the spacing, and the time then
        // decides how many customers come. Otherwise the number of orders is worked out first and
        // the spacing follows from it.
        if (_isTimed && _hasSpawnRange) {
            _level.Spawn = SpawnFor(_level.GoalValue());
            _level.TargetOrderNum = _level.CalculateOrderNumWithSpawn(_seconds, _level.Spawn);
        } else {
            _level.TargetOrderNum = _level.CalculateGoalLike(_control);
            _level.Spawn = SpawnFor(_level.TargetOrderNum);
        }
        FinishWithOrders();
    }

    void ForHeart() {
        Name("HeartTime", "GoalHeart");
        BeginWithOrders();
        _level.TargetOrderNum = _level.CalculateOrderNumForGoalHeart(_control);
        _level.Spawn = SpawnFor(_level.TargetOrderNum);
        FinishWithOrders();
    }

    void ForDish() {
        Name("GoalDishTime", "GoalDish");
        _level.TipsRate = _isTimed && !_hasSpawnRange ? _level.CalculateTipsWithControlPoint(_control) : EasyTips();
        _level.TargetDensity = _level.CalculateDensity(_control, !_isTimed);
        if (_isTimed && _hasSpawnRange) {
            // The goal counts dishes but the spacing needs orders: 30 dishes at a density of 2
            // make 15 orders.
            _level.Spawn = SpawnFor(RoundedUp(static_cast<float>(_level.GoalValue()) / _level.TargetDensity));
            _level.TargetOrderNum = _level.CalculateOrderNumWithSpawn(_seconds, _level.Spawn);
            return FinishWithOrders();
        }
        _level.TargetDishNum = _level.CalculateGoalDish(_control);
        // The dish number is fixed before the orders here. FinishWithOrders would work it out
        // again from the rounded orders: 25 dishes at density 2 give 12 orders, and those would
        // give back only 24 dishes.
        _level.TargetOrderNum = Nearest(static_cast<float>(_level.TargetDishNum) / _level.TargetDensity);
        _level.Spawn = SpawnFor(_level.TargetOrderNum);
        _level.SetOrders(Generator().CreateOrdersWithDish(_level.TargetOrderNum, _level.TargetDishNum));
    }

    // The goal is to hold out for so many seconds.
    void ForTime() {
        _level.Preset = "LevelControllerForTime";
        BeginWithOrders();
        _level.Spawn = _level.CalculateSpawn(_control, false);
        // The goal value takes the place of the time limit, so customers are planned for the whole
        // time to hold out.
        _level.TargetOrderNum = _level.CalculateOrderNumWithSpawn(static_cast<float>(_level.GoalValue()), _level.Spawn);
        FinishWithOrders();
    }

    void ForChallenge(LevelType type) {
        _level.Preset = "LevelControllerFor" + EnumName(type);
        BeginWithOrders();
        _level.Spawn = _level.CalculateSpawn(_control, false);
        // Must be set before FinishWithOrders, because the generator reads it when it is
        // constructed.
        _level.EnableAllDishes = true;
        Handle<AmusementParkManager> run = Level().As<AmusementParkManager>();
        const AmusementParkLevelEntry* wave =
            run ? Config<AmusementParkLevelConfig>().GetLevelEntry(AmusementParkConfig::GetEventIdByLevelType(type),
                                                                   run->RestaurantId, run->CurWave() + 1)
                : nullptr;
        // Without a running manager or a row for the wave, the level keeps its spacing but gets no
        // orders; Create still returns it.
        if (!wave) return Log::Error("There is no wave to make a level for " + EnumName(type));
        _level.TargetOrderNum = wave->WaveData.WaveOrder;
        FinishWithOrders();
    }

private:
    // Made anew for each use, so that it sees what the recipe has set so far.
    SimpleDishOrderGenerator Generator() const { return SimpleDishOrderGenerator(_level); }
    float EasyTips() const { return _level.CalculateTipsWithControlPoint(1 - _control); }

    // A timed money level with a spawn range becomes LevelControllerForMoneyTimeWithSpawn; an
    // untimed one is LevelControllerForMoney, whatever its range.
    void Name(const std::string& timed, const std::string& untimed) {
        const char* ending = _hasSpawnRange ? "WithSpawn" : "WithoutSpawn";
        _level.Preset = "LevelControllerFor" + (_isTimed ? timed + ending : untimed);
    }

    // Seconds between two customers. With a time limit all of them must fit into it.
    float SpawnFor(int orders) const {
        if (!_isTimed) return _level.CalculateSpawn(_control, false);
        float longest = _level.CalculateMaxSpawn(_seconds, orders);
        return _hasSpawnRange ? _level.CalculateSpawnWithMax(_control, longest) : longest;
    }

    void ForCoins(int coins) { SpreadOut(Generator().CreateOrdersWithMoneyAndDensity(coins, _level.TargetDensity)); }

    // The generator decides how many orders the coins need, so the totals are read back after
    // SetOrders, and the spacing of a timed level can only then be found. An untimed level leaves
    // both target numbers as they were.
    void SpreadOut(OrderList orders) {
        _level.SetOrders(std::move(orders));
        if (!_isTimed) {
            _level.Spawn = _level.CalculateSpawn(_control, true);
            return;
        }
        _level.TargetOrderNum = _level.OrderNum();
        _level.TargetDishNum = _level.DishNum();
        _level.Spawn = SpawnFor(_level.TargetOrderNum);
    }

    void BeginWithOrders() {
        _level.TipsRate = EasyTips();
        _level.TargetDensity = _level.CalculateDensity(_control, true);
    }
    // Needs TargetOrderNum and the density from BeginWithOrders: 10 orders at 2.5 dishes give 25
    // dishes.
    void FinishWithOrders() {
        _level.TargetDishNum = Nearest(_level.TargetDensity * static_cast<float>(_level.TargetOrderNum));
        _level.SetOrders(Generator().CreateOrdersWithOrder(_level.TargetOrderNum, _level.TargetDishNum));
    }

    LevelController& _level;
    const LevelEntry& _row;
    float _control;
    float _seconds;
    bool _isTimed = false, _hasSpawnRange = false;
};

}  // namespace

std::shared_ptr<LevelController> LevelControllerFactory::Create(std::shared_ptr<const LevelEntry> entry,
                                                                float controlPoint, bool simpleMode,
                                                                LevelType levelType) {
    // Has to come before the entry is moved into the controller, which leaves the pointer empty.
    if (simpleMode) Log::Debug(Format("Level {0} is made much easier for this player", entry->Id));
    auto level = std::make_shared<LevelController>(std::move(entry), controlPoint, simpleMode);
    Preset preset(*level);
    // Waves go before the goal: such a level never reaches the switch below.
    if (RulesOf(levelType).HasWaves) {
        preset.ForChallenge(levelType);
        return level;
    }
    switch (level->LevelGoal()) {
        case LevelGoal::Like: preset.ForLike(); break;
        case LevelGoal::Dish: preset.ForDish(); break;
        case LevelGoal::Heart: preset.ForHeart(); break;
        case LevelGoal::Tips: preset.ForTips(); break;
        case LevelGoal::Combo: preset.ForComboMoney(); break;
        case LevelGoal::GoalTime: preset.ForTime(); break;
        default: preset.ForMoney(); break;
    }
    return level;
}

}  // namespace Game
