// What the player has just been given, and what to show of it: bundles opened, pieces that completed a booster, pieces
// that became money. Only a grant makes one, so a window can't show anything else than what was given.
//
//     Granted present = RewardHelper::Grant(rewards, ClassViewName);  // the player's from here on
//     co_await RewardHelper::Show(present);
#pragma once

#include <string>
#include <utility>
#include <vector>

#include "Game/Common/CommonRewardUI/DisplayReward.h"
#include "Game/Common/Prop/Reward.h"

namespace Game {

class Granted;
namespace RewardHelper {
Granted Grant(const std::vector<Reward>& rewards, const std::string& channel, int petGiftId);
}

class Granted {
public:
    Granted() = default;  // nothing

    const std::vector<Reward>& Items() const& { return _items; }
    std::vector<Reward> Items() && { return std::move(_items); }
    const std::vector<DisplayReward>& Rows() const& { return _rows; }  // in the order in which windows show them
    std::vector<DisplayReward> Rows() && { return std::move(_rows); }
    bool IsEmpty() const { return _rows.empty(); }
    int AmountOf(int itemId) const;
    int BundleId() const { return _bundleId; }  // 0 unless it was one bundle and nothing else
    void Add(const Granted& more);              // of the same step, to be shown together

private:
    friend Granted RewardHelper::Grant(const std::vector<Reward>& rewards, const std::string& channel, int petGiftId);
    std::vector<Reward> _items, _shown;
    std::vector<DisplayReward> _rows;
    int _bundleId = 0;
};

}  // namespace Game
