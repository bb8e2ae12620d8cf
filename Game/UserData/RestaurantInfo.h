#pragma once

#include <string>
#include <vector>

#include "Engine/Core/Fields.h"
#include "Game/Engine.h"

namespace Game {

// The player's progress in one restaurant of the event map.
struct RestaurantInfo {
    int RegionId = 0;
    bool IsVip = false;  // its key is held, so that its rewards can be claimed
    std::string OpeningTime;
    std::string CloseTime;
    int RegionProgress = 0;
    std::vector<int> ClaimedRewards;  // steps of the progress
    int PlayAnimLevel = -1;           // whose growth is still to be shown; -1: none
    bool FristRewardTag = false;
    std::vector<int> ClothingRewards;
    bool NeedPlayUnlockAnim = false;
    bool UnLockAnimHasPlayed = false;
    bool NeedPlaylockAnim = false;
    bool LockAnimHasPlayed = false;

    RECORD(RestaurantInfo, RegionId, IsVip, OpeningTime, CloseTime, RegionProgress, ClaimedRewards, PlayAnimLevel,
           FristRewardTag, ClothingRewards, NeedPlayUnlockAnim, UnLockAnimHasPlayed, NeedPlaylockAnim,
           LockAnimHasPlayed)
};

}  // namespace Game
