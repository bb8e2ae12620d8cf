// Tells the game that a level has ended, as its manager does.
#pragma once

#include <memory>

namespace Game {

struct LevelInfo;
struct LevelStatistics;

void TellWon(const std::shared_ptr<LevelStatistics>& statistics, const std::shared_ptr<LevelInfo>& level);
void TellLost(const std::shared_ptr<LevelStatistics>& statistics, const std::shared_ptr<LevelInfo>& level);

}  // namespace Game
