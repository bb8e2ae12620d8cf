// A wheel of fortune without its looks: what stands in its slots, and what a turn wins. The prize is the player's
// before the wheel has begun to turn.
//
//     float angle = 0;
//     Granted won = wheel.TryGetReward(angle);  // the wheel comes to rest at that angle
#pragma once

#include <optional>
#include <vector>

#include "Game/Activity/Wheel/WheelActivityConfig.h"
#include "Game/Common/Prop/Granted.h"

namespace Game {

struct Sale;

class BaseWheelDataController {
public:
    explicit BaseWheelDataController(int eventId);
    virtual ~BaseWheelDataController() = default;

    // Fills the slots, anew each time. Slot i of the pool is slot i of the wheel.
    const std::vector<WheelActivityReward>& InitCurrentRewardPool();
    const std::vector<WheelActivityReward>& QueryCurrentRewardPool() const { return _currentRewardPool; }
    // Empty when the player can't pay for the turn, who is told so, and when the wheel has no slots.
    Granted TryGetReward(float& targetAngle);

protected:
    virtual std::vector<WheelActivityReward> CreateRewardPool() const;
    virtual Sale Turn();  // what it costs and changes; the prize is added

    const int EventId;
    const std::vector<const WheelActivityEntry*> WheelDataList;

private:
    std::optional<size_t> DrawSlot() const;
    std::optional<Reward> RandomReward(float& targetAngle) const;
    std::vector<WheelActivityReward> _currentRewardPool;
};

// Between the waves of a challenge: one group of rows, drawn at random.
class AmusementParkActivityWheelDataController : public BaseWheelDataController {
public:
    AmusementParkActivityWheelDataController(int eventId, bool isFree)
        : BaseWheelDataController(eventId), IsFree(isFree) {}
    bool IsFree;  // else the turn was paid with an advert

protected:
    std::vector<WheelActivityReward> CreateRewardPool() const override;
};

}  // namespace Game
