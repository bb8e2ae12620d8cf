// The ranking of champions, played in levels of its own.
#pragma once

#include <memory>

#include "Game/Activity/BaseActivity.h"

namespace Game {

struct LevelEntry;

class ChampionRankProfile : public ServerActivity {
public:
    int PassedLevelCount() const;
    std::shared_ptr<LevelEntry> GetLevelEntry() const;  // a copy that is the caller's; null while there is none

    CLASS(ChampionRankProfile, ServerActivity)
};

}  // namespace Game
