// The magic wheel: one free turn in so many hours, and further ones for coins, each dearer than the last. Its price and
// its hours stand in the table of activities.
#pragma once

#include <cstdint>
#include <string>

#include "Game/Activity/Wheel/BaseWheelDataController.h"

namespace Game {

struct ActivityEntry;

class MagicActivityWheelDataController : public BaseWheelDataController {
public:
    static constexpr int MagicWheelActivityId = 410301;

    explicit MagicActivityWheelDataController(int eventId = MagicWheelActivityId);
    bool IsActivation() const;  // it is switched on
    bool CheckIsUnlock() const;
    int GetUnlockLvl() const;  // the level that unlocks it, as players count

    bool IsFree() const;
    int QueryCost() const;            // 0 for a free turn
    int QueryCostCurrencyId() const;  // a coin of cities: that of the highest one
    std::string QueryCostCurrencyUrl() const;
    int GetResetCountDown() const;  // seconds until the next free turn
    std::string GetResetCountDownString() const;

    static int PriceOf(int turnsSinceFree, int consume);

protected:
    std::vector<WheelActivityReward> CreateRewardPool() const override;
    Sale Turn() override;

private:
    const ActivityEntry* _activity;  // null without a row
};

}  // namespace Game
