// Fourteen Windows: a window for each day on both sides of a street. On its own day a window gives something besides;
// one that was missed can still be opened later.
#pragma once

#include <vector>

#include "Game/Activity/BaseActivity.h"
#include "Game/Common/Prop/Granted.h"

namespace Game {

ENUM(BoxStatus, Undefined, Locked, CanOpen, SameDay, Opened)

class ChristmasCalendarProfile : public ServerActivity {
public:
    ChristmasCalendarProfile() { ActivityName = "general_advent_calendar"; }

    std::vector<int> LeftClaimedDays, RightClaimedDays;
    // By day, from the first. A day without one has a reward without an item.
    std::vector<Reward> LeftDailyRewards, LeftSameDayRewards, RightDailyRewards, RightSameDayRewards;

    int GetCurDayNum() const;  // 1 on the first day
    std::vector<Reward> GetReward(int day, bool isLeft) const;
    const std::vector<int>& ClaimedDays(bool isLeft) const { return isLeft ? LeftClaimedDays : RightClaimedDays; }
    BoxStatus StatusOf(int day, bool isLeft) const;
    int WaitingBoxes(bool isLeft) const;  // that can be opened now
    bool HasMissed(bool isLeft) const;    // one of an earlier day
    // What was in it is the player's from here on; nothing when it can't be opened.
    Granted Open(int day, bool isLeft, const std::string& channel);

    // A window that stayed closed was not reached.
    std::vector<Reward> TakeUncollected() override { return {}; }
    RedPointEventType GetRedPointEventType() const override;

    CLASS(ChristmasCalendarProfile, ServerActivity, LeftClaimedDays, RightClaimedDays, LeftDailyRewards,
          LeftSameDayRewards, RightDailyRewards, RightSameDayRewards)

protected:
    void UpdateLocalData(const InGameEvent& event) override;
    void ClearProfileData() override;
};

}  // namespace Game
