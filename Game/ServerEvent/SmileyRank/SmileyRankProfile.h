// The ranking event for smiling customers.
#pragma once

#include "Game/Activity/LeaderBoardActivity.h"

namespace Game {

class SmileyRankProfile : public LeaderBoardActivity {
public:
    SmileyRankProfile() { ActivityName = "smiley_rank"; }
    int ScoreTurn() const override { return 2; }
    CLASS(SmileyRankProfile, LeaderBoardActivity)
};

}  // namespace Game
