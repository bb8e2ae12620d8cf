// The chests that a guild opens together.
#pragma once

#include "Game/Activity/BaseActivity.h"

namespace Game {

class GuildChestsProfile : public ServerActivity {
public:
    bool CanShowRedPoint() const;  // the next chest can be opened

    CLASS(GuildChestsProfile, ServerActivity)
};

}  // namespace Game
