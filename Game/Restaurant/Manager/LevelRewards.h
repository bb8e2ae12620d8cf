// What a won level pays.
#pragma once

#include <vector>

namespace Game {

class Granted;
class LevelManager;
struct Reward;

// Saves the level's result, pays its coins and answers what else there is to be granted.
std::vector<Reward> SettleWin(LevelManager& level);

Granted GrantRewards(std::vector<Reward> rewards);

}  // namespace Game
