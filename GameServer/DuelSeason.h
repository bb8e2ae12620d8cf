// The duels' season: who has which rating. The game works out its player's own and sends it; nobody gets a higher one
// than the matches that this server has led allow. The town's cooks stand among the players.
#pragma once

#include <string>
#include <vector>

#include "Game/RestaurantPK/DuelTypes.h"
#include "Game/Server/DataModels/Matchmaking.h"

namespace GameServer {

struct Call;
struct Neighbour;

struct DuelSeason {
    int Id = 0;         // 0: there is none, and ratings stay as they are
    double Passed = 0;  // 0 to 1

    static DuelSeason Now(const Call& call);
    int RatingOf(const Neighbour& cook) const;
    const Neighbour& CookNear(int rating) const;
    // Ranks count from 0; -1 without a match.
    Game::UserRankData RankOf(Call& call, const std::string& player) const;
    // A match has ended so for him: what he may claim from now on.
    void Settle(Call& call, const std::string& player, int opponentRating, Game::RestaurantPKResult result) const;
};

}  // namespace GameServer
