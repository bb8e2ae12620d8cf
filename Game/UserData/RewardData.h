#pragma once

#include "Engine/Core/Fields.h"
#include "Game/Engine.h"

namespace Game {

ENUM(ClaimState, ClaimedNone, ClaimedFree, ClaimedGold, ClaimedBoth)

// What the player has claimed of one stage of the activity pass.
struct RewardData {
    int StagePoint = 0;
    ClaimState State = ClaimState::ClaimedNone;
    RECORD(RewardData, StagePoint, State)
};

}  // namespace Game
