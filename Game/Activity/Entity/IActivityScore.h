// An event that shows what a level has earned for it when the level is won.
#pragma once

#include <vector>

#include "Game/Common/Prop/Reward.h"

namespace Game {

class IActivityScore {
public:
    virtual ~IActivityScore() = default;
    virtual bool ShowInGameWinWindow() const { return true; }
    virtual int ScoreInGame() const = 0;                   // of the level that was just played
    virtual std::vector<Reward> InGameReward() const = 0;  // the same as things; the player has them already
};

}  // namespace Game
