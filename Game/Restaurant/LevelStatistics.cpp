#include "Game/Restaurant/LevelStatistics.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

LevelStatistics::LevelStatistics() = default;

float LevelStatistics::ComboPerDish() const {
    NotBuilt("LevelStatistics::ComboPerDish");
    return 0;
}

}  // namespace Game
