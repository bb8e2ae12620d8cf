// What a won level pays.
#pragma once

#include <vector>

namespace Game {

class LevelManager;
struct Reward;

// Saves the level's result, pays its coins and answers what else there is to be granted.
std::vector<Reward> SettleWin(LevelManager& level);

std::vector<Reward> GrantRewards(const std::vector<Reward>& rewards);  // answers what the player really got

}  // namespace Game
