#include "Game/ServerEvent/ChampionRank/ChampionRankProfile.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

REGISTER_CLASS(ChampionRankProfile);

std::shared_ptr<LevelEntry> ChampionRankProfile::GetLevelEntry() const {
    NotBuilt("ChampionRankProfile::GetLevelEntry");
    return nullptr;
}

}  // namespace Game
