/*
 * Draws the prize of a wheel by weight and turns it into a sale. InitCurrentRewardPool must run
 * first, since DrawSlot picks from the pool it stored and an empty pool wins nothing. Subclasses
 * change what fills the slots through CreateRewardPool and what a turn costs through Turn; the
 * draw and the angle are the same for all.
 */
#include "Game/Activity/Wheel/BaseWheelDataController.h"

#include <algorithm>

#include "Engine/Core/Log.h"
#include "Engine/Core/Random.h"
#include "Engine/Data/Format.h"
#include "Game/Common/CommonRewardUI/Sale.h"
#include "Game/Common/DataConfiguration/GameConfig.h"

namespace Game {

BaseWheelDataController::BaseWheelDataController(int eventId)
    : EventId(eventId), WheelDataList(Config<WheelActivityConfig>().QueryByEventId(eventId)) {}

const std::vector<WheelActivityReward>& BaseWheelDataController::InitCurrentRewardPool() {
    return _currentRewardPool = CreateRewardPool();
}

std::vector<WheelActivityReward> BaseWheelDataController::CreateRewardPool() const {
    std::vector<WheelActivityReward> pool;
    for (const WheelActivityEntry* row : WheelDataList) pool.push_back(row->Free);
    return pool;
}

std::optional<size_t> BaseWheelDataController::DrawSlot() const {
    int total = 0;
    for (const WheelActivityReward& slot : _currentRewardPool) total += slot.Probability;
    int left = Random::Shared().Range(0, total);
    // Takes each weight off the drawn number until it falls below zero. With weights 10, 30 and 60
    // a draw of 35 leaves 25, then -5, so slot 1 wins. If the weights add up to nothing, the first
    // slot does.
    for (size_t i = 0; i < _currentRewardPool.size(); ++i)
        if (left -= _currentRewardPool[i].Probability; left < 0 || total <= 0) return i;
    return std::nullopt;
}

std::optional<Reward> BaseWheelDataController::RandomReward(float& targetAngle) const {
    targetAngle = 0;
    std::optional<size_t> drawn = DrawSlot();
    if (!drawn) {
        Log::Error(Format("The wheel {0} has no slots to win from", EventId));
        return std::nullopt;
    }
    // Two numbers are a range with both ends included, hence the + 1; a single number is the
    // amount itself.
    const WheelActivityReward& slot = _currentRewardPool[*drawn];
    int amount =
        slot.Number.size() > 1 ? Random::Shared().Range(slot.Number[0], slot.Number[1] + 1) : slot.Number.front();
    // Slot 2 of 8 gives 360 - 45 * 2 = 270 degrees, and slot 0 gives a full 360.
    targetAngle = 360 - 360 / static_cast<float>(_currentRewardPool.size()) * static_cast<float>(*drawn);
    Log::Info(Format("The wheel {0} wins {1} of {2} in slot {3}", EventId, amount, slot.Booster, *drawn));
    return Reward(slot.Booster, amount);
}

Sale BaseWheelDataController::Turn() {
    return {};
}
// The angle is set before the sale, so it means nothing to the caller unless the result holds a
// prize.
Granted BaseWheelDataController::TryGetReward(float& targetAngle) {
    const std::optional<Reward> won = RandomReward(targetAngle);
    if (!won) return {};
    Sale turn = Turn();
    turn.Goods = {*won};
    turn.Channel = "WheelReward";
    return Sell(turn).value_or(Granted());
}

// Each group is listed once however many rows it has, so a long group is no likelier than a short
// one. IsFree is read here, and changing it later shows only when the pool is next filled.
std::vector<WheelActivityReward> AmusementParkActivityWheelDataController::CreateRewardPool() const {
    std::vector<int> groups;
    for (const WheelActivityEntry* row : WheelDataList)
        if (std::ranges::find(groups, row->GroupNum) == groups.end()) groups.push_back(row->GroupNum);
    std::vector<WheelActivityReward> pool;
    if (groups.empty()) return pool;
    int group = Random::Shared().Pick(groups);
    for (const WheelActivityEntry* row : WheelDataList)
        if (row->GroupNum == group) pool.push_back(IsFree ? row->Free : row->Pay);
    return pool;
}

}  // namespace Game
