// The numbers that drive a level: how long customers wait, how often they come, how much they order. They lie between
// the bounds of the level's row, nearer to the hard end the better the player is; who is stuck may get an easy level.
// The orders themselves are planned from these numbers.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Game/Restaurant/OrderGeneration/PlannedOrders.h"

namespace Game {

enum class LevelGoal : int;
enum class LevelType : int;
struct LevelEntry;
struct MissionEntry;
struct Orders;

class LevelController : public PlannedOrders {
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

    // t is how hard it shall be, 0 to 1.
    float CalculateWaitTime(float t) const;
    float CalculateComplexity(float t) const;
    int CalculateCombo(float t) const;
    float CalculateComboPerDish(float t) const;
    float CalculateDensity(float t, bool positive) const;
    float CalculateSpawn(float t, bool positive) const;
    float CalculateSpawnWithMax(float t, float maxSpawn) const;
    float CalculateMaxSpawn(float seconds, int orders) const;
    int CalculateOrderNumWithSpawn(float seconds, float spawn) const;
    float CalculateTips(float t) const;
    float CalculateTipsExpectWithControlPoint(float t) const;
    int CalculateGoalDish(float t) const;
    int CalculateGoalLike(float t) const;
    int CalculateOrderNumForGoalHeart(float t) const;

    // The steps of these numbers. First each lies between the bounds of the row.
    float CalculateWaitTimeWithControlPoint(float t) const;
    float CalculateComplexityWithControlPoint(float t) const;
    int CalculateComboWithControlPoint(float t) const;
    float CalculateComboPerDishWithControlPoint(float t) const;
    float CalculateDensityWithControlPoint(float t, bool positive) const;
    float CalculateSpawnWithControlPoint(float t, bool positive) const;
    float CalculateSpawnWithMaxWithControlPoint(float t, float maxSpawn) const;
    float CalculateTipsWithControlPoint(float t) const;
    int CalculateGoalDishWithControlPoint(float t) const;
    int CalculateGoalLikeWithControlPoint(float t) const;
    int CalculateOrderNumForGoalHeartWithControlPoint(float t) const;

    // A player who is stuck then gets it easier than at the last failure; for others it stays.
    float CalculateWaitTimeSimpleMode(float seconds) const;
    float CalculateComplexitySimpleMode(float complexity) const;
    int CalculateComboSimpleMode(int combo) const;
    float CalculateComboPerDishSimpleMode(float coins) const;
    float CalculateDensitySimpleMode(float density, bool positive) const;
    float CalculateSpawnSimpleMode(float seconds, bool positive) const;
    float CalculateSpawnWithMaxSimpleMode(float seconds) const;
    float CalculateTipsSimpleMode(float rate) const;  // never lower than at the last failure, for anybody
    int CalculateGoalDishSimpleMode(int dishes) const;
    int CalculateGoalLikeSimpleMode(int orders) const;
    int CalculateOrderNumForGoalHeartSimpleMode(int orders) const;

    // At the end it is kept within what can be played at all.
    static float ClampWaitTime(float seconds);
    static float ClampComplexity(float complexity);
    int ClampCombo(int combo) const;
    static float ClampComboPerDish(float coins);
    static float ClampDensity(float density);
    static float ClampSpawn(float seconds);
    static float ClampTipsRate(float rate);
    int ClampGoalDish(int dishes) const;
    int ClampGoalLike(int orders) const;
    int ClampOrderNumForGoalHeart(int orders) const;

private:
    const Game::Orders& Ranges() const;
    int GoalStillMissing() const;  // beyond the player's best try
    int WithExtraGoal(int planned, float t) const;

    std::shared_ptr<const Game::LevelEntry> _levelEntry;
    std::shared_ptr<const MissionEntry> _record;  // of the player's tries; null when there is none
    float _controlPoint = 0;
    int _goalValue = 0;
};

}  // namespace Game
