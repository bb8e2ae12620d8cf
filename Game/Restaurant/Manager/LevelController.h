// The numbers that drive a level: how long customers wait, how often they come, what they order. They lie between the
// bounds of the level's row, nearer to the hard end the better the player is; who is stuck may get an easy level.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Game/Engine.h"

namespace Game {

enum class LevelGoal : int;
enum class LevelType : int;
struct LevelEntry;
struct MissionEntry;
struct Orders;

using OrderList = std::vector<std::vector<int>>;  // the dishes of each order

class LevelController {
public:
    static constexpr float WalkTime = 6;

    LevelController(std::shared_ptr<const Game::LevelEntry> entry, float controlPoint, bool simpleMode);

    const std::shared_ptr<const Game::LevelEntry>& LevelEntry() const { return _levelEntry; }
    std::string Preset;  // which kind of level it was built for

    bool EnableAllDishes = false;
    bool SimpleMode = false;
    float WaitTime = 0;  // seconds
    float TipsRate = 0;
    float Spawn = 0;  // seconds between two customers
    int TargetOrderNum = 0, TargetDishNum = 0;
    float TargetDensity = 0;  // dishes in an order
    float TargetComplexity = 0;
    int TargetCombo = 0;
    float TargetComboPerDish = 0;

    float ControlPoint() const { return SimpleMode ? 0 : _controlPoint; }
    int GoalValue() const { return _goalValue; }

    // Of the row.
    Game::LevelGoal LevelGoal() const;
    std::vector<int> LevelGoalValue() const;
    bool NoAwayVisitors() const;
    bool NoTrash() const;
    bool NoBurn() const;
    float StartWaitTime() const;
    int Timer() const;  // seconds; 0 or less: no limit

    void SetOrders(OrderList orders);
    int OrderNum() const { return static_cast<int>(_originOrders.size()); }
    int DishNum() const;
    float Complexity() const;

    std::vector<int> Generate();  // the next order; later any one again
    int GenerateRandomDish(int otherThan);
    std::vector<int> GenerateOrderByType(int type, int count);  // -1: one to three
    std::vector<int> GenerateOrderByTypes(const std::vector<int>& types);
    int GetPriceThatTheCheapestDish() const;

    // t is how hard it shall be, 0 to 1.
    float CalculateWaitTime(float t) const;
    float CalculateComplexity(float t) const;
    int CalculateCombo(float t) const;
    float CalculateDensity(float t, bool positive) const;
    float CalculateSpawn(float t, bool positive) const;
    float CalculateSpawnWithMax(float t, float maxSpawn) const;
    float CalculateMaxSpawn(float seconds, int orders) const;
    int CalculateOrderNumWithSpawn(float seconds, float spawn) const;
    float CalculateTips(float t) const;
    float CalculateTipsWithControlPoint(float t) const;
    float CalculateTipsExpectWithControlPoint(float t) const;
    int CalculateGoalDish(float t) const;
    int CalculateGoalLike(float t) const;
    int CalculateOrderNumForGoalHeart(float t) const;

private:
    const Game::Orders& Ranges() const;
    int GoalStillMissing() const;  // beyond the player's best try
    int WithExtraGoal(int planned, float t) const;
    int WithinGoal(int count) const;

    std::shared_ptr<const Game::LevelEntry> _levelEntry;
    std::shared_ptr<const MissionEntry> _record;  // of the player's tries; null when there is none
    float _controlPoint = 0;
    int _goalValue = 0;
    OrderList _orders, _originOrders;
};

}  // namespace Game
