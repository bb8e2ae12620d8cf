// The boat race.
#pragma once

#include <memory>

#include "Game/Activity/BaseActivity.h"
#include "Game/Server/DataModels/MiniGames.h"

namespace Game {

class SailingProfile : public ServerActivity {
public:
    std::shared_ptr<SailConfig> EventConfig;  // none until the server has sent it

    CLASS(SailingProfile, ServerActivity, EventConfig)
};

}  // namespace Game
