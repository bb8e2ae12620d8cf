#pragma once

#include "Game/Activity/BaseActivity.h"

namespace Game {

class AdsTimesRewardProfile : public BaseActivity {
public:
    int AdsRewardTimeCount = 0;  // steps that were paid
    bool IsCooling = false;      // all of them, until it begins anew
    int RewardGold = 0;          // 0: not decided yet
    int AdsRewardTimePopCount = 0;

    AdsTimesRewardProfile() { ActivityName = "ads_times_reward"; }
    ActivityStatus GetStatus() const override;

    CLASS(AdsTimesRewardProfile, BaseActivity, AdsRewardTimeCount, IsCooling, RewardGold, AdsRewardTimePopCount)

protected:
    void ClearProfileData() override;
};

}  // namespace Game
