// The chests that a guild opens together.
#pragma once

#include "Game/Activity/BaseActivity.h"

namespace Game {

class GuildChestsProfile : public ServerActivity {
public:
    void OnChangeTeam();           // the player's guild is another one
    bool CanShowRedPoint() const;  // the next chest can be opened

    CLASS(GuildChestsProfile, ServerActivity)
};

}  // namespace Game
