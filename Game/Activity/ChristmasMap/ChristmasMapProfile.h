// The holiday map, a town of its own.
#pragma once

#include "Game/Activity/BaseActivity.h"

namespace Game {

class ChristmasMapProfile : public ServerActivity {
public:
    ChristmasMapProfile() { ActivityName = "general_christmas_map"; }
    int FromCityId = 0;  // to which the player goes back

    void SetLevelPassed(int levelId);  // opens the next one

    CLASS(ChristmasMapProfile, ServerActivity, FromCityId)
};

}  // namespace Game
