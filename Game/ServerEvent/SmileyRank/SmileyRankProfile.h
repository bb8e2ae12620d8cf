// The ranking event for smiling customers.
#pragma once

#include "Game/Activity/LeaderBoardActivity.h"

namespace Game {

class SmileyRankProfile : public LeaderBoardActivity {
public:
    SmileyRankProfile() { ActivityName = "smiley_rank"; }
    CLASS(SmileyRankProfile, LeaderBoardActivity)
};

}  // namespace Game
