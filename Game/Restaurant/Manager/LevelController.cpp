/*
 * Turns the ranges planned for a level into values for one run. The usual chain is this: a point t
 * from 0 to 1 picks a value between the row's bounds, simple mode eases it with the player's
 * record of the level, and a last step clamps it. The constructor fixes the targets for wait,
 * complexity and combo; the other calculations run on call from t, the row, _record and
 * _goalValue. The record may be missing, and then the plan alone decides.
 */
#include "Game/Restaurant/Manager/LevelController.h"

#include <algorithm>
#include <cmath>

#include "Engine/Core/Math.h"
#include "Game/Common/BasicInformation/PlayerBehaviorProfile.h"
#include "Game/Common/Persistence/DebugProfile.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Restaurant/Model/LevelConfig.h"

namespace Game {

namespace {

constexpr int MaxPlusGoal[] = {1, 1, 0};  // by the level's difficulty
constexpr float DefaultTips = 0.2f;
constexpr float DefaultHeartsPerOrder = 0.5f;
constexpr int HeartsPerLike = 5;  // what a customer gives at most
constexpr float OneOrderInterval = 8;
constexpr int EasySeconds = 15;

// A step further than both what is planned and what the player had at the last failure.
float Beyond(float planned, float before, float step) {
    // A negative step starts from the smaller value, a positive one from the larger: 2.5 planned
    // and 2.2 before, with a step of -0.4, give 1.8.
    return (step < 0 ? std::min(planned, before) : std::max(planned, before)) + step;
}

// Rows may have their bounds crossed, and then the lower one is tested first; std::clamp must not see that.
template <class T>
T Within(T value, T from, T to) {
    return value < from ? from : value > to ? to : value;
}

float Between(double from, double to, float t) {
    float low = static_cast<float>(from), high = static_cast<float>(to);
    // A t outside 0 to 1 cannot leave the range: from 10 to 20, 0.3 gives 13 and 1.4 gives 20.
    return Within(Lerp(low, high, t), low, high);
}

float TipsBetween(double from, double to, float t) {
    // A bound of 0 counts as not filled in and takes the default, so a row with two zeros gives
    // 0.2 for any t.
    return std::max(0.0f, Between(from == 0 ? DefaultTips : from, to == 0 ? DefaultTips : to, t));
}

int Nearest(float value) {
    return static_cast<int>(std::nearbyint(value));  // halves to the even neighbour
}

}  // namespace

LevelController::LevelController(std::shared_ptr<const Game::LevelEntry> entry, float controlPoint, bool simpleMode)
    : PlannedOrders(entry->Region, entry->Id),
      SimpleMode(simpleMode),
      _levelEntry(std::move(entry)),
      _controlPoint(controlPoint) {
    // The record and the goal must be set before the calculations below, which read them: the
    // combo, for one, is clamped by the goal.
    _record = Profile<PlayerBehaviorProfile>()->GetMissionData(_levelEntry->Id);
    _goalValue = _levelEntry->GetLevelGoal();
    // Turned round, since patience shrinks with difficulty: a control point of 1 gives a t of 0
    // and so starts from MinWait.
    WaitTime = CalculateWaitTime(1 - ControlPoint());
    TargetComplexity = CalculateComplexity(controlPoint);
    TargetComboPerDish = _levelEntry->Limits.Combos;
    TargetCombo = CalculateCombo(controlPoint);
}

const Orders& LevelController::Ranges() const {
    return _levelEntry->Orders;
}

Game::LevelGoal LevelController::LevelGoal() const {
    return _levelEntry->LevelGoal();
}
std::vector<int> LevelController::LevelGoalValue() const {
    return _levelEntry->LevelGoalValue();
}
bool LevelController::NoAwayVisitors() const {
    return _levelEntry->Limits.NoAwayVistors;
}
bool LevelController::NoTrash() const {
    return _levelEntry->Limits.NoTrash;
}
bool LevelController::NoBurn() const {
    return _levelEntry->Limits.NoBurn;
}
float LevelController::StartWaitTime() const {
    return static_cast<float>(Ranges().StartWait);
}
int LevelController::Timer() const {
    int timer = _levelEntry->Limits.Timer;
    // A level without a timer stays without one, even in easy play.
    return timer > 0 && DebugProfile::IsEasilyPlay ? EasySeconds : timer;
}

float LevelController::CalculateWaitTime(float t) const {
    return ClampWaitTime(CalculateWaitTimeSimpleMode(CalculateWaitTimeWithControlPoint(t)));
}
float LevelController::CalculateWaitTimeWithControlPoint(float t) const {
    return Between(Ranges().MinWait, Ranges().MaxWait, t);
}
float LevelController::CalculateWaitTimeSimpleMode(float seconds) const {
    // 25 seconds planned and 28 in the record give 34. Without a record, the 0 loses against the
    // plan.
    return SimpleMode ? std::max(seconds, _record ? _record->WaitTime : 0) + 6 : seconds;
}
float LevelController::ClampWaitTime(float seconds) {
    return std::max(seconds, 8.0f);
}

float LevelController::CalculateComplexity(float t) const {
    return ClampComplexity(CalculateComplexitySimpleMode(CalculateComplexityWithControlPoint(t)));
}
float LevelController::CalculateComplexityWithControlPoint(float t) const {
    return Between(Ranges().MinCmplx, Ranges().MaxCmplx, t);
}
float LevelController::CalculateComplexitySimpleMode(float complexity) const {
    if (!SimpleMode) return complexity;
    // The simpler of plan and record is taken, and a plan of 0 gives way to the record. 5 planned
    // and 4 recorded give 3.5; 3 planned without a record gives 2.5, raised to 2.75.
    if (_record && (_record->Complexity < complexity || complexity == 0)) complexity = _record->Complexity;
    return std::max(complexity - 0.5f, 2.75f);
}
float LevelController::ClampComplexity(float complexity) {
    return std::clamp(complexity, 0.0f, 20.0f);
}

int LevelController::CalculateCombo(float t) const {
    return ClampCombo(CalculateComboSimpleMode(CalculateComboWithControlPoint(t)));
}
int LevelController::CalculateComboWithControlPoint(float t) const {
    return static_cast<int>(Between(Ranges().MinCombo, Ranges().MaxCombo, t));
}
int LevelController::CalculateComboSimpleMode(int combo) const {
    if (!SimpleMode) return combo;
    if (_record && _record->Combo != 0) combo = std::min(combo, _record->Combo);
    // The target also drops to at most minus the part of the goal still missing: with a goal of
    // 300, 200 reached and a combo of 100, the choice is between 50 and -100, so -100.
    return std::min(combo - 50, -GoalStillMissing());
}
int LevelController::ClampCombo(int combo) const {
    return Within(combo, -_goalValue, _goalValue);
}

float LevelController::CalculateComboPerDish(float t) const {
    return ClampComboPerDish(CalculateComboPerDishSimpleMode(CalculateComboPerDishWithControlPoint(t)));
}
float LevelController::CalculateComboPerDishWithControlPoint(float t) const {
    return ClampComboPerDish(Between(Ranges().MinCpd, Ranges().MaxCpd, t));
}
float LevelController::CalculateComboPerDishSimpleMode(float coins) const {
    if (!SimpleMode) return coins;
    if (_record && _record->ComboPerDish != 0) coins = std::min(coins, _record->ComboPerDish);
    return coins - 2.5f;
}
float LevelController::ClampComboPerDish(float coins) {
    return std::clamp(coins, 2.5f, 20.0f);
}

float LevelController::CalculateDensity(float t, bool positive) const {
    return ClampDensity(CalculateDensitySimpleMode(CalculateDensityWithControlPoint(t, positive), positive));
}
float LevelController::CalculateDensityWithControlPoint(float t, bool positive) const {
    // Without positive the scale runs backwards, and the step of simple mode changes its sign with
    // it.
    return Between(Ranges().MinDensity, Ranges().MaxDensity, positive ? t : 1 - t);
}
float LevelController::CalculateDensitySimpleMode(float density, bool positive) const {
    if (!SimpleMode) return density;
    // 2.0 planned and 2.5 recorded, with positive, give 1.6 and are held at 1.7. Without a record
    // the step applies to the plan alone.
    return std::clamp(Beyond(density, _record ? _record->Density : density, positive ? -0.4f : 0.4f), 1.7f, 2.9f);
}
float LevelController::ClampDensity(float density) {
    return std::clamp(density, 1.0f, 3.0f);
}

float LevelController::CalculateSpawn(float t, bool positive) const {
    return ClampSpawn(CalculateSpawnSimpleMode(CalculateSpawnWithControlPoint(t, positive), positive));
}
float LevelController::CalculateSpawnWithControlPoint(float t, bool positive) const {
    return Between(Ranges().MinSpawn, Ranges().MaxSpawn, positive ? t : 1 - t);
}
float LevelController::CalculateSpawnSimpleMode(float seconds, bool positive) const {
    if (!SimpleMode) return seconds;
    return std::clamp(Beyond(seconds, _record ? _record->Spawn : seconds, positive ? -0.5f : 0.5f), 3.0f, 4.0f);
}
float LevelController::ClampSpawn(float seconds) {
    return std::clamp(seconds, 2.5f, 8.0f);
}

float LevelController::CalculateSpawnWithMax(float t, float maxSpawn) const {
    return ClampSpawn(CalculateSpawnWithMaxSimpleMode(CalculateSpawnWithMaxWithControlPoint(t, maxSpawn)));
}
float LevelController::CalculateSpawnWithMaxWithControlPoint(float t, float maxSpawn) const {
    return Between(Ranges().MinSpawn, std::min(static_cast<float>(Ranges().MaxSpawn), maxSpawn), t);
}
float LevelController::CalculateSpawnWithMaxSimpleMode(float seconds) const {
    // Unlike CalculateSpawnSimpleMode, this always shortens the interval and does not hold it
    // between 3 and 4.
    return SimpleMode ? Beyond(seconds, _record ? _record->Spawn : seconds, -0.5f) : seconds;
}

float LevelController::CalculateMaxSpawn(float seconds, int orders) const {
    // A single customer has no next one to wait for; those that boosters add still come.
    if (orders < 2) return Ranges().MaxSpawn > 0 ? static_cast<float>(Ranges().MaxSpawn) : OneOrderInterval;
    // The first customer needs no interval: 60 seconds left after the waits and 11 orders make 10
    // gaps of 6 seconds.
    return (seconds - StartWaitTime() - WalkTime) / static_cast<float>(orders - 1);
}

int LevelController::CalculateOrderNumWithSpawn(float seconds, float spawn) const {
    // Only whole intervals count: 60 seconds at 7 give 8. The spawn must not be 0, which values
    // from ClampSpawn cannot be.
    return static_cast<int>(std::floor((seconds - StartWaitTime() - WalkTime) / spawn));
}

float LevelController::CalculateTips(float t) const {
    return ClampTipsRate(CalculateTipsSimpleMode(CalculateTipsWithControlPoint(t)));
}
float LevelController::CalculateTipsWithControlPoint(float t) const {
    return TipsBetween(Ranges().MinTips, Ranges().MaxTips, t);
}
float LevelController::CalculateTipsSimpleMode(float rate) const {
    // The record lifts the rate in every mode; only the extra 0.05 is kept for simple mode.
    if (_record) rate = std::max(rate, _record->TipsRate);
    return SimpleMode ? rate + 0.05f : rate;
}
float LevelController::ClampTipsRate(float rate) {
    return std::max(0.0f, rate);
}
float LevelController::CalculateTipsExpectWithControlPoint(float t) const {
    return TipsBetween(Ranges().MinTipsPerOrder, Ranges().MaxTipsPerOrder, t);
}

int LevelController::GoalStillMissing() const {
    // Runs from 0 to the whole goal: with a goal of 50, 42 reached leave 8, more than 50 leave 0,
    // and no record leaves 50.
    return _goalValue - std::min(_goalValue, _record ? _record->GoalReachedMax : 0);
}
// The plan stands if it covers the goal. Otherwise the goal itself is used, with an extra for a
// low t: a goal of 20 at difficulty 0 gives 21 for a t of 0.3 and 20 for 0.6. Clamping Diff keeps
// the index inside the table.
int LevelController::WithExtraGoal(int planned, float t) const {
    if (planned >= _goalValue) return planned;
    auto extra = static_cast<float>(MaxPlusGoal[std::clamp(_levelEntry->Diff, 0, 2)]);
    return _goalValue + Nearest(Within((1 - t) * extra, 0.0f, extra));
}

int LevelController::CalculateGoalDish(float t) const {
    return ClampGoalDish(CalculateGoalDishSimpleMode(CalculateGoalDishWithControlPoint(t)));
}
int LevelController::CalculateGoalDishWithControlPoint(float t) const {
    return WithExtraGoal(_levelEntry->Limits.Dishes, t);
}
int LevelController::CalculateGoalDishSimpleMode(int dishes) const {
    return SimpleMode ? std::max(dishes, _record ? _record->DishNum : 0) + 2 : dishes;
}
int LevelController::ClampGoalDish(int dishes) const {
    // The best attempt limits the surplus: with a goal of 50 and 42 reached, 50 to 58 are allowed.
    return Within(dishes, _goalValue, _goalValue + GoalStillMissing());
}

int LevelController::CalculateGoalLike(float t) const {
    return ClampGoalLike(CalculateGoalLikeSimpleMode(CalculateGoalLikeWithControlPoint(t)));
}
int LevelController::CalculateGoalLikeWithControlPoint(float t) const {
    return WithExtraGoal(_levelEntry->Limits.Visitors, t);
}
int LevelController::CalculateGoalLikeSimpleMode(int orders) const {
    return SimpleMode ? std::max(orders, _record ? _record->OrderNum : 0) + 2 : orders;
}
int LevelController::ClampGoalLike(int orders) const {
    return Within(orders, _goalValue, _goalValue + GoalStillMissing());
}

int LevelController::CalculateOrderNumForGoalHeart(float t) const {
    int orders = CalculateOrderNumForGoalHeartWithControlPoint(t);
    // As many visitors as the row plans stay as they are when they can bring all the hearts.
    if (_levelEntry->Limits.Visitors * HeartsPerLike >= _goalValue) return orders;
    return ClampOrderNumForGoalHeart(CalculateOrderNumForGoalHeartSimpleMode(orders));
}
int LevelController::CalculateOrderNumForGoalHeartWithControlPoint(float t) const {
    int visitors = _levelEntry->Limits.Visitors;
    if (visitors * HeartsPerLike >= _goalValue) return visitors;
    double least = Ranges().MinHeartPerOrder > 0 ? Ranges().MinHeartPerOrder : DefaultHeartsPerOrder;
    float hearts = Between(least, Ranges().MaxHeartPerOrder, t);
    // If MaxHeartPerOrder is 0, a t of 0 makes Between return 0; going back to the lower bound
    // keeps the division below from dividing by zero.
    if (hearts <= 0) hearts = static_cast<float>(least);
    // A goal of 100 at a rate of 0.5, so 2.5 hearts an order, needs 40 orders; rounding up keeps
    // the goal within reach.
    return static_cast<int>(std::ceil(static_cast<float>(_goalValue) / (hearts * HeartsPerLike)));
}
int LevelController::CalculateOrderNumForGoalHeartSimpleMode(int orders) const {
    return SimpleMode ? std::max(orders, _record ? _record->OrderNum : 0) + 2 : orders;
}
int LevelController::ClampOrderNumForGoalHeart(int orders) const {
    return Within(orders, _goalValue / HeartsPerLike, (_goalValue + GoalStillMissing()) / HeartsPerLike);
}

}  // namespace Game
