// The ranking of champions, played in levels of its own.
#pragma once

#include <memory>

#include "Game/Activity/LeaderBoardActivity.h"

namespace Game {

struct LevelEntry;

class ChampionRankProfile : public LeaderBoardActivity {
public:
    ChampionRankProfile() { ActivityName = "champion_rank"; }
    int ScoreTurn() const override { return 3; }
    int PassedLevelCount() const;
    std::shared_ptr<LevelEntry> GetLevelEntry() const;  // a copy that is the caller's; null while there is none

    CLASS(ChampionRankProfile, LeaderBoardActivity)
};

}  // namespace Game
