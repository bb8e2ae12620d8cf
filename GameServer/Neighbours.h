// The town's own cooks. To the game they are players like all others; the server knows how well they do.
#pragma once

#include <string>
#include <vector>

#include "Game/Server/DataModels/UserProfile.h"

namespace GameServer {

class Database;

struct Neighbour : Game::UserProfile {
    double Pace = 0;  // 1: reaches an event's last prize at its very end
    RECORD_FROM(Neighbour, Game::UserProfile, Pace)
};

const std::vector<Neighbour>& Neighbours();
void MoveNeighboursIn(Database& data);  // when a server begins, before anybody asks

}  // namespace GameServer
