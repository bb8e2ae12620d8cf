// A day on which wins bring twice the season points: a comfort for players who have lost a level and have neither gems
// nor boosters to go on.
#pragma once

#include "Game/Activity/BaseActivity.h"

namespace Game {

class BattlePassDoubleScoreProfile : public BaseActivity {
public:
    BattlePassDoubleScoreProfile() { ActivityName = "double_season_pass_points"; }
    int DoubleScoreTimes = 0;  // so many of them in this season

    ActivityStatus GetStatus() const override;
    bool CanDisplayMenu() const override;
    bool CanAutoOpenWindow() override;
    void CheckOpenDoubleScore();  // after a lost level

    CLASS(BattlePassDoubleScoreProfile, BaseActivity, DoubleScoreTimes)

protected:
    void ClearProfileData() override;

private:
    bool MayOpen() const;
    void EndIn(double seconds);
};

}  // namespace Game
