// The boat race.
#pragma once

#include <memory>

#include "Game/Activity/BaseActivity.h"

namespace Game {

struct SailConfig {
    RECORD(SailConfig)
};

class SailingProfile : public ServerActivity {
public:
    std::shared_ptr<SailConfig> EventConfig;  // none until the server has sent it

    CLASS(SailingProfile, ServerActivity, EventConfig)
};

}  // namespace Game
