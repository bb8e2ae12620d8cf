// The jigsaw quest.
#pragma once

#include <memory>

#include "Game/Activity/BaseActivity.h"
#include "Game/Server/DataModels/SeasonalEvents.h"

namespace Game {

class PuzzleActivityProfile : public ServerActivity {
public:
    PuzzleActivityProfile() { ActivityName = "general_jigsaw_quest"; }
    std::shared_ptr<PuzzleConfig> EventConfig;  // none until the server has sent it

    CLASS(PuzzleActivityProfile, ServerActivity, EventConfig)
};

}  // namespace Game
