#include "Game/ServerEvent/ChampionRank/ChampionRankProfile.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

REGISTER_CLASS(ChampionRankProfile);

int ChampionRankProfile::PassedLevelCount() const {
    NotBuilt("ChampionRankProfile::PassedLevelCount");
    return 0;
}

std::shared_ptr<LevelEntry> ChampionRankProfile::GetLevelEntry() const {
    NotBuilt("ChampionRankProfile::GetLevelEntry");
    return nullptr;
}

}  // namespace Game
