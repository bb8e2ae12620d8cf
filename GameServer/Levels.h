// What the game's levels can bring, so that nobody claims more.
#pragma once

#include "Game/Restaurant/Model/LevelType.h"

namespace GameServer {

struct LevelFacts {
    Game::LevelGoal Goal = Game::LevelGoal::Undefined;
    int Best = 0;  // what the last star asks for
};

void LoadLevels();  // on the main thread, before anybody asks
const LevelFacts* FindLevel(int id);
int LevelCount();

}  // namespace GameServer
