// What other services ask of the players' results.
#pragma once

#include "Game/Server/DataModels/Leaderboard.h"

namespace GameServer {

struct Call;

constexpr size_t MostWorn = 100;  // pieces; all who meet the player load them

int LevelsOf(Call& call, const std::string& player);  // that he has won; -1: he has told of none

// The best players by a statistic, as they stood a moment ago; an empty country stands for the world.
const std::vector<Game::UserLeaderboardEntry>& ReadLeaderboard(Call& call, const std::string& statistic,
                                                               const std::string& countryCode, int start, int count);

// A statistic that a feature keeps itself. It refuses what nobody can have reached.
struct OwnStatistic {
    const char* Name;
    void (*Take)(Call& call, int value);
};

}  // namespace GameServer
